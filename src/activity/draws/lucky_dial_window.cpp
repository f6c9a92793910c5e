#include "activity/draws/dial_board.h"
#include "state/globel_value.h"
#include "ui/items/item_cells.h"
#include "ui/kit/kit.h"
#include "ui/kit/with_files.h"

namespace activity {

// The lucky dial: boxes are spent on a wheel of ten prizes, or on a treasure box that holds as many.
class LucyDialDialog : public ModalLayer, public OnOk {
 public:
  explicit LucyDialDialog(std::string backgroundPath);

  void resCheckRes(bool ok, int code);
  using OnOk::onOk;
  void onOk(bool remember) override;  // buys one box
  bool onTouchBegan(const Touch& touch) override;
  void onTouchEnded(const Touch&) override { hideRewardList(); }
  void onTouchCancelled(const Touch&) override { hideRewardList(); }

 private:
  static constexpr int kOneBoxQuestion = 32;
  static constexpr Size kRewardListSize{230, 266};
  static constexpr Vec kDialAt{280, 270};
  static constexpr Vec itemPosition[kDrawSlots] = {{218, 130}, {200, 82}, {158, 50},  {108, 50},  {67, 82},
                                                   {47, 130},  {62, 180}, {106, 215}, {161, 215}, {204, 180}};

  bool boxMode() const { return activity_ == kLuckyBox; }
  std::vector<std::string> sheetNames() const;
  void init();
  void addWheel();
  void addTreasureBox();
  void showPrizes();
  void showWonIcon(const RewardRow& prize);
  void hideRewardList();

  std::string backgroundPath_;
  DrawActivity activity_ = runningLuckyDial();
  Sheets sheets_;
  DialBoard* board_ = nullptr;
  Node *wheel_ = nullptr, *rewardList_ = nullptr;
};

LucyDialDialog::LucyDialDialog(std::string backgroundPath) : backgroundPath_(std::move(backgroundPath)) {
  Files files{{"UI/a/a468.png", "UI/a/a471.png"}};
  for (const std::string& sheet : sheetNames()) files.list.push_back(sheet + "*");
  if (!boxMode()) files.list.push_back("UI/a/a469.png");
  withFiles(this, files, &LucyDialDialog::resCheckRes);
}

std::vector<std::string> LucyDialDialog::sheetNames() const {
  if (boxMode()) return {std::begin(DialTreasureBox::kSheets), std::end(DialTreasureBox::kSheets)};
  return {"Image/Activity/spinwin/spinwin"};
}

void LucyDialDialog::resCheckRes(bool ok, int) {
  if (!loaded(this, ok, Fail::Remove)) return;
  for (const std::string& sheet : sheetNames()) sheets_.load(sheet + ".plist");
  init();
  board_->load();
}

void LucyDialDialog::init() {
  addFrame({.back = backgroundPath_.c_str(), .menuZ = 10});
  closeButton->setPosition(kScreenCentre + background->contentSize().centre() - Vec{50, 40});
  board_ = add(make<DialBoard>(activity_, DialBoard::Ways{}), {});
  board_->onContent = {this, &LucyDialDialog::showPrizes};
  boxMode() ? addTreasureBox() : addWheel();

  button(menu, {.looks = "c235", .text = "lucydial.buybox", .at = {500, 360}, .colour = {255, 255, 0}},
         {board_, &DialBoard::buyBox});
  picture(this, "c76_1.png", {600, 360}, kCentre, 4);
  board_->countLabel = label(this, {}, {650, 360}, 16);
  board_->addChestTrack(this, {.frameAt = {400, 80},
                               .barCorner = Vec{130, 74},
                               .firstChestX = 220,
                               .hintAt = {225, 25},
                               .hintAnchor = kLeft,
                               .alwaysFive = true});
  board_->addAutoButton(menu, {.looks = "c47", .at = boxMode() ? Vec{325, 382} : Vec{145, 155}, .size = 20});
  const Vec rulesAt = boxMode() ? Vec{490, 412} : Vec{386, 155};
  button(menu, {.looks = "c63", .text = "lucydial.shuoming", .at = rulesAt, .size = 20}, {board_, &DialBoard::trasShow})
      ->setScale(boxMode() ? 0.8f : 1);
  auto* talk = make<TalkList>();
  addChild(talk, 100);
  board_->addToLog = {talk, &TalkList::addText};
}

void LucyDialDialog::addWheel() {
  wheel_ = picture(this, "UI/a/a469.png", kDialAt, kCentre, 3);
  board_->pointer = DialPointer::addTo(wheel_, {"d846.png", "d848_%d_%d.png", 0, Vec{132, 131}});
  board_->pointer->setRotation(GlobelValue::spinWinRotate % 360);
  button(addMenuTo(board_->pointer, 1), {.looks = "c262"}, {board_, &DialBoard::dialBegin});
  picture(wheel_, "d847.png", wheel_->contentSize().centre(), kCentre, 10);
  picture(this, "d845.png", {400, 425}, kCentre, 3);
}

void LucyDialDialog::addTreasureBox() {
  button(menu, {.looks = "c47", .text = "lucydial.open.box", .at = {280, 190}, .size = 20},
         {board_, &DialBoard::dialBegin});
  label(this, "lucydial.openbox.acitivity", {400, 425}, 30, kGold);
  board_->treasureBox = add(make<DialTreasureBox>(), kDialAt, 3);
  board_->onPrize = {this, &LucyDialDialog::showWonIcon};
  rewardList_ = add(make<Node>(), {}, 10);
  rewardList_->setContentSize(kRewardListSize);
  rewardList_->setAnchor(kTopLeft);
  picture(rewardList_, "UI/a/a144.png", kRewardListSize.centre())->stretchTo(kRewardListSize);
  rewardList_->setVisible(false);
  label(rewardList_, "lucydial.rand.box.reward", {rewardList_->width() / 2, rewardList_->height() - 35}, 20,
        {0, 255, 0});
}

void LucyDialDialog::showPrizes() {
  constexpr CellStyle kBare{.name = false, .count = CellStyle::Nowhere};
  for (int slot = 0; slot < kDrawSlots; ++slot) {
    const RewardRow* prize = board_->chosenPrize(slot);
    if (!prize || !*prize) continue;
    if (wheel_) {
      wheel_->add(rewardCell(*prize, {28, 28}, kBare), itemPosition[slot], 4);
      continue;
    }
    const Vec at{slot % 2 ? 135 : 25, 200 - 45 * (slot / 2)};
    rewardList_->add(rewardCell(*prize, {30, 30}, kBare), at);
    label(rewardList_, prize->text(), at + Vec{20, 0}, 14, kWhite, kLeft);
  }
}

void LucyDialDialog::showWonIcon(const RewardRow& prize) {
  Sprite* icon = add(iconOf(prize.picture), kDialAt, 5);
  icon->setScale(0.8f);
  icon->runAction(act::sequence({act::fadeOut(2), act::remove()}));
}

void LucyDialDialog::onOk(bool remember) {
  if (remember) setDontAskAgain(kOneBoxQuestion);
  if (board_) board_->buyOneBox();
}

bool LucyDialDialog::onTouchBegan(const Touch& touch) {
  if (!rewardList_) return ModalLayer::onTouchBegan(touch);
  constexpr float kGlowAboveLid = 35;
  const Vec at = fromWorld(touch.location);
  Rect box = board_->treasureBox->boundingBox();
  box.height -= kGlowAboveLid;
  rewardList_->setPosition(at + Vec{10, 0});
  rewardList_->setVisible(box.contains(at));
  return true;
}

void LucyDialDialog::hideRewardList() {
  if (rewardList_) rewardList_->setVisible(false);
}

static const Door kDoor = door("LucyDialDialog", [](const Open& open) -> Node* {
  auto* dial = make<LucyDialDialog>(jsonText(open.p, "background", "UI/a/a468.png"));
  showOnScene(dial, open.z);
  return dial;
});

}  // namespace activity
