#include "country/politics_page.h"
#include "country/start_time_window.h"
#include "protocol/character.h"
#include "protocol/country.h"
#include "protocol/plunder_war.h"
#include "protocol/requests/country.h"
#include "state/containers.h"
#include "state/data_utils.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/kit/figures.h"
#include "ui/kit/follow.h"
#include "ui/kit/kept.h"
#include "ui/widgets/paged_layer.h"

namespace country {
namespace {

using namespace Protocol;

constexpr u32 kListEndAnswer = Packet_S2C_LoadMilitaryEnd::kId, kWarNotice = Packet_S2C_PlunderWarStart::kId,
              kStartAnswer = Packet_S2C_PlunderWarStartRet::kId;
constexpr int kMembersAPage = 16, kColumns = 4, kMostMembers = 150, kLevelWithoutOffice = 130, kFirstLowPosition = 4;
constexpr int kJoinTimerSlot = 18, kCountries = 3, kPlayerCardZ = 100;
constexpr Vec kAboveJoin{525, 65}, kAboveInspect{666, 65};
constexpr Colour kWarTimeColour{51, 255, 255}, kWaitColour{102, 255, 255};
enum Action { kTarget, kPrevious, kNext, kJoin, kLeave, kStart, kFire, kInspect };

std::string shortName(int country) {
  constexpr std::array kKeys{"politics.country.shu", "politics.country.wu", "politics.country.wei"};
  return size_t(country - 1) < kKeys.size() ? gameText(kKeys[country - 1]) : "";
}

i64 joinWait() {
  return std::max(
      {GlobelValue::leaveSuperMenber.left(), GlobelValue::fireSuperMember.left(), cooldownLeft(Slot(kJoinTimerSlot))});
}

// One page of the super members.
class CCCoutryWarLayer : public Layer {
 public:
  CCCoutryWarLayer(int page, const std::function<void(u64 id)>& mark, const std::function<bool(u64 id)>& isMarked) {
    constexpr float kPitch = 185, kWidestButton = kPitch - 5;
    Menu* menu = addMenuTo<MyMenu>(this);
    const auto& members = GlobelValue::superMemberVec;
    for (size_t i = 0, index = page * kMembersAPage; i < kMembersAPage && index < members.size(); ++i, ++index) {
      const SuperMember& member = members[index];
      MenuItem* item = button(menu,
                              {.looks = {"c59_1.png", "c59_1.png", "c59_2.png"},
                               .text = member.smName,
                               .at = {114 + kPitch * (i % kColumns), 285 - 58.f * (i / kColumns)},
                               .colour = positionColour(member.officer)},
                              {});
      if (item->width() > kWidestButton) item->setScale(kWidestButton / item->width());
      item->setCallback({this, [mark, id = member.smAccId] { mark(id); }});
      item->enableWhile({this, [isMarked, id = member.smAccId] { return !isMarked(id); }});
    }
  }

  std::optional<Rect> clipRect() const override {
    return Rect{Vec{20, 0} * screenScale(), {760 * screenScale().x, winSize().height}};
  }
};

// The super members, who fight the country's wars, and the declaration of a war.
class CCCountryWar : public CCPoliticsDialog, public OnPageMoved {
  using Self = CCCountryWar;

 public:
  CCCountryWar() : CCPoliticsDialog(kWarPage) {
    addWarStrip();
    panel_ = picture(this, "UI/a/a172.png", {400, 206});
    countLabel_ = label(panel_, "", {panel_->width() / 2, panel_->height() - 12}, 14, kPaleYellow);
    addButtons();
    addTargetChoice();
    pageLabel_ = label(this, "", {255, 28}, 18, kPaleYellow, kBottomLeft);
    const float waitY = getHasRight(kDismiss) ? 0 : 26;  // clear of that button
    Label* caption = label(this, "politics.joincd", {600, waitY}, 19, kWaitColour, kBottomLeft);
    caption->showWhile({this, [] { return joinWait() > 0; }});
    BitmapLabel* wait = figureLabel(this, "", {603 + caption->width(), waitY + 2});
    wait->setAnchor(kBottomLeft);
    wait->setColour(kWaitColour);
    follow(wait, [] { return joinWait() > 0 ? CCDataUitls::getTimeMiniteStr(joinWait()) : ""; });

    Answers::clear(kWarNotice);  // of a war that was declared before
    watchAnswers(this, {kListEndAnswer, kStartAnswer, kWarNotice}, &Self::cheakRes);
    schedule(&Self::updataWarTime, 1);
    preLoadInfo();
  }

  void preLoadInfo() { Packet_C2S_LoadMilitary().send(); }

  void cheakRes(float) {
    if (take(this, {kListEndAnswer})) showMembers();
    if (take(this, {kStartAnswer})) tellRefusedStart();
    if (take(this, {kWarNotice})) say("politics.lootedstart", kToastPale);
  }

  void menuCallback(Object* sender) {
    switch (static_cast<Node*>(sender)->tag()) {
      case kTarget: return targetChoice_->setVisible(!targetChoice_->visible());
      case kPrevious: return turn(-1);
      case kNext: return turn(1);
      case kJoin: return join();
      case kLeave: return confirm("politics.military.leave", [this] { leave(); });
      case kStart: return showOnScene(make<CCChoiceStartTime>(target_), kBoxZ);
      case kFire: return confirm("politics.firemember", [this, id = markedId_] { fire(id); });
      case kInspect: return inspect();
    }
  }

  void menuSeleteCountryCallback(Object* sender) {
    setTarget(static_cast<Node*>(sender)->tag());
    targetChoice_->setVisible(false);
  }

  void onPageMoved(int page) override { pageLabel_->setText(strf("%d/%d", page, std::max(pages_->pageCount(), 1))); }

  void fireRes(float) {
    if (!take<Packet_S2C_FireSuperMember>(this)) return;
    if (GlobelValue::fireSuperMember.fireRet != 0) return say("politics.failth", kToastRed, kAboveInspect);
    if (ownPosition() < kFirstLowPosition) {
      say("politics.firesuccess", "0xffff66");
    } else {
      say("politics.befired");
      isMember_ = false;
    }
    preLoadInfo();
  }

  void updataWarTime(float) {
    const auto& war = GlobelValue::pluderwarStart;
    const i64 untilStart = std::max(war.temp.left(), GlobelValue::pluderWarStartRet.left());
    const i64 plunder = war.plunderLastTime.left(), dare = war.dareTime.left();
    if (untilStart > 0) return showWarTime("politics.wartime", CCDataUitls::getTimeHourStr(untilStart));
    if (plunder > 0 && plunder < 60) return showWarTime("politics.lootedwait");
    if (dare > 0 && dare < 600) return showWarTime("politics.lootedlast");
    if (plunder == 0 && dare == 0) showWarTime("politics.wartime");
  }

 private:
  void addWarStrip() {
    Sprite* strip = picture(this, "UI/a/a390.png", {400, 390});
    MenuItem* target =
        button(menu, {.looks = "UI/a/a169.png", .at = {240, 386}, .tag = kTarget}, {this, &Self::menuCallback});
    const float middle = target->height() / 2;
    picture(target, "d361.png", {380, middle});
    label(target, "politics.des", {55, middle}, 21, {102, 255, 51});
    targetLabel_ = label(target, "", {250, middle}, 21);
    const int own = player::country();
    setTarget(own == 1 ? 2 : own == 2 || own == 3 ? 1 : 0);

    const bool mayStart = getHasRight(kStartWar);
    if (mayStart)
      button(menu, {"c48", "politics.beat", {505, 386}, kStart}, {this, &Self::menuCallback})->setScale(0.9f);
    warCaption_ = label(strip, "politics.wartime", {mayStart ? 615 : 538, 45}, 21, kWarTimeColour);
    warTime_ = label(strip, "", warCaption_->position() + Vec{warCaption_->width() / 2 + (mayStart ? 40 : 43), -1}, 21,
                     kWarTimeColour);
  }

  void addButtons() {
    const TapCallback tap{this, &Self::menuCallback};
    addPageTurners(tap, kPrevious, kNext);
    // For an officer who may dismiss, these two would lie under that button.
    const Vec membershipAt{getHasRight(kDismiss) ? 110 : 525, 41};
    const auto may = [](Right right) { return getHasRight(right) || player::cityLevel() >= kLevelWithoutOffice; };
    MenuItem* join = button(menu, {kWideButton, "politics.join", membershipAt, kJoin}, tap);
    join->showWhile({this, [=, this] { return !isMember_ && may(kJoinWar); }});
    join->enableWhile({this, [] { return joinWait() == 0; }});
    MenuItem* leave = button(menu, {kWideButton, "politics.leave", membershipAt, kLeave}, tap);
    leave->showWhile({this, [=, this] { return isMember_ && may(kLeaveWar); }});
    if (!getHasRight(kDismiss)) return;
    for (MenuItem* item : {button(menu, {kWideButton, "politics.fire", {525, 41}, kFire}, tap),
                           button(menu, {kWideButton, "politics.cheak", {670, 41}, kInspect}, tap)})
      item->enableWhile({this, [this] { return markedId_ != 0; }});
  }

  void addTargetChoice() {
    constexpr float kWidestChoice = 264;
    targetChoice_ = picture(this, "UI/a/a171.png", {305, 280}, kCentre, 127);
    targetChoice_->setScale(0.6f);
    targetChoice_->setVisible(false);
    // Before the member pages, which are made later.
    auto* choices = addMenuTo(targetChoice_);
    choices->setPriority(-1);
    float y = 195;
    for (int country = 1; country <= kCountries && y > 0; ++country) {
      if (country == player::country()) continue;
      MenuItem* choice =
          button(choices, {"c59", shortName(country), {140, y}, country}, {this, &Self::menuSeleteCountryCallback});
      choice->setScale(std::min(5.f / 3, kWidestChoice / choice->width()));
      y -= 115;
    }
  }

  void setTarget(int country) {
    target_ = country;
    targetLabel_->setText(shortName(country));
  }

  void showWarTime(const char* caption, const std::string& time = "") {
    warCaption_->setText(gameText(caption));
    warTime_->setText(time);
  }

  void showMembers() {
    const auto& members = GlobelValue::superMemberVec;
    const int marked = choice_.among(members, &SuperMember::smAccId), page = pages_ ? pages_->currentPage() : 1;
    markedId_ = marked == Choice::kNone ? 0 : members[marked].smAccId;
    if (markedId_ != 0) choice_.set(markedId_);
    std::vector<Node*> pages;
    while (pages.size() * kMembersAPage < members.size()) {
      pages.push_back(make<CCCoutryWarLayer>(
          pages.size(), [this](u64 id) { choice_.set(markedId_ = id); }, [this](u64 id) { return markedId_ == id; }));
    }
    if (pages_) pages_->removeFromParent();
    pages_ = add(CCScrollLayer::layerWithLayers(pages), {}, 10);
    pages_->setLayerRect(panel_->boundingBox());
    pages_->setPageMoveListener(this);
    onPageMoved(1);
    if (page > 1 && page <= pages_->pageCount()) pages_->moveToPage(page, false);
    countLabel_->setText(strf("%s %d/150", gameText("politics.supermenbernums").c_str(), int(members.size())));
    isMember_ = findBy(members, &SuperMember::smName, player::name());
  }

  void turn(int by) {
    const int page = pages_ ? pages_->currentPage() + by : 0;
    if (page >= 1 && page <= pages_->pageCount()) pages_->moveToPage(page, true);
  }

  void confirm(const char* text, std::function<void()> yes) {
    question(this, {.text = text, .z = kBoxZ, .yes = [yes](bool) { yes(); }});
  }

  void join() {
    if (GlobelValue::superMemberVec.size() >= kMostMembers)
      return say("politics.fullmember", "0x00ffff", kAboveInspect);
    askThen(this, Packet_C2S_JoinSuperMember(), [this] {
      if (GlobelValue::joinSuperMenberRet != 0) return say("politics.failth", kToastRed, kAboveInspect);
      isMember_ = true;
      say("politics.joinsuccess", kToastPale, kAboveJoin);
      preLoadInfo();
    });
  }

  void leave() {
    askThen(this, Packet_C2S_LeaveSuperMember(), [this] {
      if (GlobelValue::leaveSuperMenber.leaveRet != 0) return say("politics.failth", kToastRed, kAboveJoin);
      say("politics.military.leave1", kToastPale, kAboveJoin);
      isMember_ = false;
      preLoadInfo();
    });
  }

  static const SuperMember* memberOf(u64 id) { return findBy(GlobelValue::superMemberVec, &SuperMember::smAccId, id); }

  void fire(u64 id) {
    if (memberOf(id)) ask(this, Packet_C2S_FireSuperMember::of(id), &Self::fireRes);
  }

  void inspect() {
    if (const SuperMember* member = memberOf(markedId_))
      openWindow("CFeudatoryInfoDialog", {.z = kPlayerCardZ, .p = jsonOf({{"name", std::string(member->smName)}})});
  }

  void tellRefusedStart() {
    settleOrders();
    const auto& answer = GlobelValue::pluderWarStartRet;
    switch (answer.startRet) {
      case 0: return say("politics.enemylackres");
      case 1: return say("politics.hasbeatenemy");
      case 2: return say(CCDataUitls::getTimeMiniteStr(answer.left()) + gameText("politics.countdownstart"));
      case 3: return say("nation.plunder.requestendtime");
    }
  }

  Sprite *panel_, *targetChoice_;
  CCScrollLayer* pages_ = nullptr;
  Label *countLabel_, *pageLabel_, *targetLabel_, *warCaption_, *warTime_;
  bool isMember_ = false;
  u64 markedId_ = 0;  // the list is emptied, refilled and sorted under the mark
  Choice choice_;
  int target_ = 0;
};

const Door kDoor = door<CCCountryWar>("CCCountryWar");

}  // namespace
}  // namespace country
