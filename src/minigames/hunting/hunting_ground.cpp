#include "minigames/hunting/hunting_field.h"
#include "minigames/hunting/hunts.h"
#include "protocol/general.h"
#include "protocol/hunting.h"
#include "protocol/requests/mini_games.h"
#include "state/containers.h"
#include "state/generals.h"
#include "state/globel_value.h"
#include "state/open_requests.h"
#include "state/player.h"
#include "ui/data_tools.h"
#include "ui/items/item_cells.h"
#include "ui/kit/door_names.h"
#include "ui/kit/figures.h"
#include "ui/kit/kit.h"
#include "ui/kit/with_files.h"
#include "ui/widgets/general_tools.h"

namespace minigames {

namespace {

using namespace Protocol;
using G = GlobelValue;

constexpr u32 kStarted = Packet_S2C_HuntingStart::kId, kFinished = Packet_S2C_HuntingFinish::kId;
constexpr int kShots = 70, kBoxZ = 60, kPickerZ = 100, kPickHunter = 1;
constexpr float kPatience = 10;
constexpr char kTimeOut[] = "time-out", kNextRound[] = "next round", kAmber[] = "0xffcc00";
constexpr const char* kSheets[] = {"DL_bear",   "DL_chicken", "DL_deer", "DL_pig",
                                   "DL_rabbit", "DL_tiger",   "DL_sj",   "AnimalHP"};

struct Start {
  const char *picture, *caption, *question = "";
};
constexpr Start kStarts[] = {{"d683.png", "dialog.hunting.text7"},
                             {"d893.png", "dialog.hunting.text16", "dialog.hunting.text22"},
                             {"d684.png", "dialog.hunting.text17", "dialog.hunting.text25"},
                             {"d685.png", "dialog.hunting.text27", "dialog.hunting.text28"}};

void wordQuestion(CCOKDialog& box, Hunt hunt) {
  const i64 price = huntPrice(hunt);
  if (hunt != kFast) return box.buyNoticeExt(kStarts[hunt].question, "dialog.hunting.text26", price);
  price == 0 ? box.setStr(gameText("dialog.hunting.text30")) : box.buyNotice(kStarts[hunt].question, price);
  box.OkNoticeExt1("dialog.hunting.text29");
}

// The hunting ground: a general hunts a few times a day, with the player's own bow or at once for gold.
class CCHuntingDialog : public ModalLayer {
 public:
  CCHuntingDialog() {
    Files files;
    for (const char* sheet : kSheets) files.list.push_back(strf("Image/Anim/hunting/%s*", sheet));
    files.list.insert(files.list.end(), {"UI/a/a364.png", "UI/a/a221.png", "UI/a/a111.png"});
    withFiles(this, files, &CCHuntingDialog::resCheckRes);
  }

  bool onTouchBegan(const Touch& touch) override {
    const bool hunts = isScheduled(std::string(kTimeOut));  // the field may come any moment
    if (!hunts && hunterIcon_ && hunterIcon_->containsWorldPoint(touch.location)) ToChooseHunter();
    return true;
  }

  void menuCloseCallback(Object*) override {
    if (!field_) return removeFromParent();
    question(this, {.text = "dialog.hunting.text9", .form = Question::Line, .z = kBoxZ, .yes = [this](bool) {
                      if (field_ && shotsLeft_ == 0) CCProgress::closeProgress();
                      removeFromParent();
                    }});
  }

 private:
  void resCheckRes(bool ok, int) {
    if (!loaded(this, ok)) return;
    for (const char* sheet : kSheets) sheets_.load(strf("Image/Anim/hunting/%s.plist", sheet));
    addFrame({.back = "UI/a/a364.png", .closeAt = {764, 444}});
    Sprite* quiver = picture(this, "UI/a/a221.png", {50, 430});
    picture(quiver, "d682.png", quiver->contentSize().centre());
    picture(this, "UI/a/a111.png", {170, 430});
    shots_ = addFigure("dialog.hunting.text1", {102, 430});
    showShots(kShots);
    picture(this, "d681.png", {400, 40});
    addStartButtons();
    hunterName_ = label(this, {}, {115, 102}, 18, kWhite, kLeft);
    hunterLevel_ = label(this, {}, {115, 82}, 14, kWhite, kLeft);
    hunterCap_ = label(this, {}, {115, 64}, 14, kWhite, kLeft);
    ask(this, Packet_C2S_HuntingCountInfo(), &CCHuntingDialog::loadInfo, {.layer = true, .giveUp = kPatience});
    scheduleOnce(kTimeOut, kPatience, tellDelay);
  }

  TextNode* addFigure(const char* caption, Vec at) {
    const float width = label(this, caption, at, 18, kWhite, kLeft)->width();
    TextNode* figure = figureLabel(this, {}, at + Vec{width + 5, 0}, kLabelZ);
    figure->setAnchor(kLeft);
    figure->setScale(1.1f);
    return figure;
  }

  void addStartButtons() {
    constexpr float kThree[] = {200, 400, 600}, kFour[] = {170, 320, 470, 620};
    Menu* starts = addMenuTo(this, 1);
    starts->showWhile({this, [this] { return mayHunt_ && G::huntingCountInfo.huntsLeft > 0; }});
    for (int mode = kPlayed; mode <= dearestHunt(); ++mode) {
      Node* item = button(starts,
                          {.looks = "c55",
                           .text = kStarts[mode].caption,
                           .at = {dearestHunt() == kTriple ? kFour[mode] : kThree[mode], 240},
                           .off = {0, -32}},
                          {this, [this, mode] { menuBeginCallback(Hunt(mode)); }});
      picture(item, kStarts[mode].picture, item->contentSize().centre() + Vec{0, 12}, kCentre, 1);
    }
  }

  // What comes later still counts.
  static void tellDelay() { toast("notice.socket.error3", kAmber, {400, 320}); }

  void loadInfo(float) {
    if (!take<Packet_S2C_HuntingCountInfo>(this)) return;
    unschedule(kTimeOut);
    setHunter(G::huntingCountInfo.hunterId);
    watchAnswers<Packet_S2C_HuntingExp>(this, &CCHuntingDialog::hunterHasLearnt);
    const auto hunts = [this] { return bool(field_); };
    const auto hasHadAll = [this] { return mayHunt_ && G::huntingCountInfo.huntsLeft == 0; };
    label(this, "dialog.hunting.text2", {115, 37}, 18, kYellow, kLeft)->showWhile({this, hunts});
    money_ = addFigure("dialog.hunting.text3", {220, 37});
    merit_ = addFigure("dialog.hunting.text4", {380, 37});
    orders_ = addFigure("dialog.hunting.text5", {530, 37});
    huntsLeft_ = addFigure("dialog.hunting.text6", {650, 37});
    label(this, "dialog.hunting.text8", kScreenCentre, 18)->showWhile({this, hasHadAll});
    updateBenefit();
    nextRound();
  }

  void updateBenefit() {
    money_->setText(std::to_string(G::huntingMoney));
    merit_->setText(std::to_string(G::huntingZG));
    orders_->setText(std::to_string(G::huntingJL));
    huntsLeft_->setText(std::to_string(G::huntingCountInfo.huntsLeft));
  }

  void nextRound() { mayHunt_ = true; }

  // ---- The hunter.

  void ToChooseHunter() {
    Boxed<Callback<int>> chosen(Callback<int>{this, &CCHuntingDialog::ChooseHunter});
    openWindow("CCAthleticsChooseDialog"_door,
               {.z = kPickerZ, .p = jsonOf({{"mode", kPickHunter}}), .opener = this, .with = &chosen});
  }

  void ChooseHunter(int generalId) {
    ask(this, Packet_C2S_HuntingSelectHunter::of(generalId), &CCHuntingDialog::waitChooseHunter);
  }

  void waitChooseHunter(float) {
    if (take<Packet_S2C_HuntingSelectHunter>(this)) setHunter(G::huntinghunterid.hunterId);
  }

  void setHunter(u32 generalId) {
    if (hunterIcon_) hunterIcon_->removeFromParent();
    const SGeneralInfo* general = roster::findGeneral(generalId);
    const XmlRecord kind = CCDataTools::getGeneralInfo(generalId);
    const bool chosen = general && kind;
    hunterLevel_->setVisible(chosen);
    hunterCap_->setVisible(chosen);
    hunterName_->setText(chosen ? GeneralTools::getGeneralName(generalId) : gameText("dialog.hunting.text31"));
    hunterName_->setColour(chosen ? qualityColour(kind.integer("qualityType")) : Colour{255, 255, 51});
    if (!chosen) {
      hunterIcon_ = picture(this, "c295_1.png", {55, 40});
      return;
    }
    hunterIcon_ = add(iconOf(GeneralTools::getGeneralHeadIconPath(generalId)), {75, 60});
    hunterIcon_->setScale(0.7f);
    hunterLevel_->setText(gameText("dialog.hunting.text32", general->level));
    hunterCap_->setText(gameText("dialog.hunting.text33", "{0}", general->rebirthLevel));
  }

  // ---- A hunt.

  void menuBeginCallback(Hunt mode) {
    if (mode == kPlayed) return start(mode);
    spend(this, {.price = [mode] { return huntPrice(mode); },
                 .pay = [this, mode] { start(mode); },
                 .box = {.z = kBoxZ},
                 .fill = [mode](CCOKDialog& box) { wordQuestion(box, mode); },
                 .lack = Spend::Box,
                 .lackText = "dialog.hunting.text24"});
  }

  void start(Hunt mode) {
    if (field_) return;  // a late answer has opened it behind the question
    unschedule(kNextRound);
    showShots(kShots);
    const auto order = Packet_C2S_HuntingStart::of(mode);
    if (!OpenRequests::shared().standsStalled(order))
      countDown(G::huntingCountInfo.huntsLeft);  // else the last one still stands
    updateBenefit();
    mayHunt_ = false;
    ask(this, order, {kStarted, kFinished}, &CCHuntingDialog::waitRes);
    scheduleOnce(kTimeOut, kPatience, [this] {
      tellDelay();
      nextRound();
    });
  }

  void waitRes(float) {
    const u32 answer = take(this, {kStarted, kFinished}, {.any = true});
    if (!answer) return;
    unschedule(kTimeOut);
    answer == kStarted ? openField() : showBag();
  }

  void hunterHasLearnt(float) {
    if (!take<Packet_S2C_HuntingExp>(this)) return;
    setHunter(G::huntingExp.generalId);
    const XmlRecord hunter = CCDataTools::getGeneralInfo(G::huntingExp.generalId);
    if (!hunter) return;
    const u32 gained = G::huntingExp.experience;
    const std::string name = hunter.text("name");
    toast(gained < 1
              ? gameText("dialog.hunting.text12") + name + gameText("dialog.hunting.text13")
              : name + gameText("dialog.hunting.text10") + std::to_string(gained) + gameText("dialog.hunting.text11"),
          "0x33cc00", {400, 380});
  }

  void showBag() {
    const auto& bag = G::huntingFinished;
    updateBenefit();
    toast(gameText("dialog.hunting.text18") + std::to_string(bag.money) + gameText("dialog.hunting.text19") + "," +
              std::to_string(bag.zgValue) + gameText("dialog.hunting.text20") + "," + std::to_string(bag.jlValue) +
              gameText("dialog.hunting.text21"),
          kAmber, {400, 380});
    scheduleOnce(kNextRound, 2, [this] { nextRound(); });
  }

  void openField() {
    field_ = make<CCHuntingAnimalLayer>(Callback<int>{this, &CCHuntingDialog::reduceJS},
                                        Callback<>{this, &CCHuntingDialog::updateBenefit});
    addChild(field_.get());
    menu->setPriority(0);  // anew, or the field would take a tap on the close button for a shot
    mayHunt_ = false;
  }

  void showShots(int left) { shots_->setText(std::to_string(shotsLeft_ = left)); }

  void reduceJS(int shots) {
    if (shotsLeft_ == 0) return;
    showShots(std::max(shotsLeft_ - shots, 0));
    if (shotsLeft_ > 0) return;
    CCProgress::openProgress();
    field_->unscheduleAll();
    scheduleOnce("end", 3, [this] { reduceEnd(); });
  }

  void reduceEnd() {
    CCProgress::closeProgress();
    field_->removeFromParent();
    field_ = nullptr;
    toast("dialog.hunting.text14", "0x33cc00");
    nextRound();
  }

  Sheets sheets_;
  Weak<CCHuntingAnimalLayer> field_;
  Weak<Sprite> hunterIcon_;
  TextNode *hunterName_{}, *hunterLevel_{}, *hunterCap_{};
  TextNode *shots_{}, *money_{}, *merit_{}, *orders_{}, *huntsLeft_{};
  int shotsLeft_ = kShots;
  bool mayHunt_ = false;  // no hunt runs or is ordered
};

const Door kDoor = door<CCHuntingDialog>("CCHuntingDialog");

}  // namespace

}  // namespace minigames
