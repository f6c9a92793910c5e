#include "config/lookups/store_lookups.h"
#include "medals/senior/senior_medals.h"
#include "protocol/requests/player.h"
#include "state/answers.h"
#include "state/store/medal.h"
#include "ui/kit/countdown.h"
#include "ui/kit/kit.h"
#include "ui/resources/resource_manager.h"

namespace medals {

namespace {

constexpr int kPercentReturned = 85, kWindowZ = 50;
constexpr Colour kNameCyan{40, 225, 243}, kSand{255, 255, 176};

}  // namespace

// Takes a senior medal back to level 1, for most of the feats that went into it.
class CDemotionLayer : public ModalLayer {
 public:
  explicit CDemotionLayer(int id) : ModalLayer({.back = "UI/a/a173.png", .close = "c272", .closeInset = 0}), id_(id) {
    const Rect area = background->boundingBox();
    closeButton->setPosition({area.right() - 2, area.top() - 25});
    button(menu, {"c47", "secondMedal.label.demotion", {400, area.y + 28}, kNoTag, 14, kSand},
           {this, &CDemotionLayer::demoteCallback});
    initUI();
    Answers::clear(Packet_S2C_MedalRebuild::kId);  // of an earlier demotion
    watchAnswers<Packet_S2C_MedalRebuild>(this, &CDemotionLayer::recMsg_2664_medalRebuild);
  }

  void demoteCallback(Object*) {
    CCOKDialog* box =
        question(this, {.z = kQuestionOverAllZ, .yes = [this](bool) { Packet_C2S_MedalRebuild::of(id_).send(); }});
    box->setStrs(
        {gameText("secondMedal.label.demotion.confirm", name()), gameText("secondMedal.label.demotion.confirm1")},
        {kWhite, {255, 0, 0}}, 18);
  }

  void recMsg_2664_medalRebuild(float) {
    if (take<Packet_S2C_MedalRebuild>(this)) removeFromParent();
  }

 private:
  std::string name() const { return StoreLookups::getSeniorMedalById(id_).text("name"); }

  void initUI() {
    Sprite* change = picture(background, "UI/a/a773.png", {330, 300});
    Sprite* yield = picture(background, "UI/a/a774.png", {background->width() / 2, 145});
    picture(background, "UI/a/a113.png", {85, 285});
    picture(change, "UI/a/a591.png", change->contentSize().centre());
    if (!StoreLookups::getSeniorMedalById(id_)) return;

    const int level = std::max(CSecondMedalDialog::getMedalLevel(id_), 0);
    picture(background, iconOf(id_), {85, 285});
    for (const auto& [x, shownLevel] : {std::pair{100, level}, {280, 1}}) {
      Label* title = label(change, name(), {x, 35}, 18, kNameCyan);
      label(title, gameText("secondMedal.label.level", shownLevel), {title->width() / 2, -12}, 16, kNameCyan);
    }
    label(background, gameText("secondMedal.label.demoteproportion", kPercentReturned), {250, 253}, 18, {255, 192, 1});

    const Vec middle = yield->contentSize().centre();
    const i64 returned = i64(StoreLookups::getJunYinEXPByLevel(level)) * kPercentReturned / 100;
    label(yield, "secondMedal.label.get", {75, 140}, 16, kSand);
    yield->add(CCReourceManager::sharedReourceManager()->spriteWithFile("Image/Item/SP0022.png"), middle - Vec{120, 0})
        ->setScale(0.7f);
    label(yield, gameText("secondMedal.label.gongji", returned), middle, 16, kSand);
  }

  int id_;
};

void CSecondMedalDialog::demotionMenuCallback(Object*) {
  // Held, the button would open one window then and another at the release.
  if (!idle() || longPress_->getIsLong()) return;
  const int level = getMedalLevel(selected_);
  if (level == kNotOwned) return toast("secondMedal.label.tips3");
  if (level == 1) return toast("secondMedal.label.demotion.err1");
  showOnScene(make<CDemotionLayer>(selected_), kWindowZ);
}

// Also when the window above has closed meanwhile.
void CSecondMedalDialog::demotionMsgCallBack(float) {
  if (!take<Packet_S2C_MedalRebuild>(this)) return;
  toast(gameText("secondMedal.label.demotion.get", MedalStore::s_medalRebuild.featsReturned), kToastGreen);
  createPanel();
  refreseCountDownUI();
}

void CSecondMedalDialog::refreseCountDownUI() {
  const i64 left = MedalStore::s_medalCdTime == 0 ? 0 : u32(MedalStore::s_medalCdTime) - now(Clock::Server);
  demote_->setEnabled(left <= 0);
  if (Label* caption = demote_->child<Label>(kCaptionTag)) caption->setVisible(left <= 0);
  if (countDown_) countDown_->removeFromParent();
  if (left > 0) countDown_ = demote_->add(CountDownLab::node(left, this), demote_->contentSize().centre(), 20);
}

void CSecondMedalDialog::OnCountEnd() {
  MedalStore::s_medalCdTime = 0;
  refreseCountDownUI();
}

static const Door kDoor = door(
    "CDemotionLayer", [](const Open& o) -> Node* { return make<CDemotionLayer>(jsonInt(o.p, "medal")); },
    R"({"medal": 103})");

}  // namespace medals
