#include "activity/draws/dial_board.h"
#include "state/activity_logs.h"
#include "ui/dialog/activity_page.h"
#include "ui/kit/kit.h"
#include "ui/kit/with_files.h"

namespace activity {

// The centre's page of the seven-star chest.
class NewActivitySevenStarChestDialog : public NewActivityDialogBaseEx<NewActivitySevenStarChestDialog>,
                                        public SevenStarChestLog {
 public:
  void addDownloadFiles() override {
    withFiles(this,
              {{"UI/a/a471.png", "UI/a/a{1184..1186}.png", "Image/Anim/QT108*", "Image/Activity/QT080_1*",
                "Image/Activity/QT080_2*", "Image/Activity/QT080_3*"}},
              &NewActivitySevenStarChestDialog::resCheck);
  }
  void resCheck(bool ok, int code) override;
  void initUI() override;
  void onShown() override {
    if (board_) board_->comeBack();
  }

 private:
  enum Tag { kRules, kBuy, kDraw, kAuto };

  void addPanels(Node* back);

  Sheets sheets_;
  DialBoard* board_ = nullptr;
};

void NewActivitySevenStarChestDialog::resCheck(bool ok, int) {
  if (!loaded(this, ok, Fail::Remove)) return;
  sheets_.load("Image/Anim/QT108.plist");
  for (const std::string sheet : DialTreasureBox::kSheets) sheets_.load(sheet + ".plist");
  board_ = add(make<DialBoard>(kSevenStarChest, DialBoard::Ways{"lucydial.newseven.text1", 255, 255, 256, true}), {});
  board_->onContent = {this, &NewActivitySevenStarChestDialog::initUI};
  board_->load();
}

void NewActivitySevenStarChestDialog::initUI() {
  constexpr Vec kChestAt{130, 270};
  Sprite* back = picture(this, "UI/a/a1184.png", {});
  const auto [width, height] = back->contentSize();
  Menu* menu = addMenuTo(back, 255);
  board_->showTimeIn(label(back, {}, {width / 2, height - 15}, 18, {255, 236, 26}));
  Node* rules = button(menu, {.looks = "c423", .tag = kRules}, {board_, &DialBoard::trasShow});
  rules->setPosition(Vec{width, height + 5} - rules->contentSize().centre());

  board_->treasureBox = back->add(make<DialTreasureBox>(), kChestAt, 4);
  board_->treasureBox->setScale(0.6f);
  menu->add(board_->makeBoxButton(), kChestAt, 10, kDraw);
  Sprite* keys = picture(back, "c319_1.png", {270, 320});
  board_->countLabel = textBlock(keys, {}, {160, keys->height() / 2}, 18, {255, 255, 176}, {200, 0, Align::Left});
  button(menu, {"c232", "button.buy", {295, 270}, kBuy}, {board_, &DialBoard::buyBox});
  board_->addAutoButton(menu, {.looks = "c232", .at = {295, 230}, .tag = kAuto});
  addPanels(back);
  board_->addChestTrack(back, {.frameAt = {width / 2, 60},
                               .firstChestX = 135,
                               .chestScale = 0.8f,
                               .hintAt = {180, 10},
                               .hintSize = 14,
                               .firstOpensEarly = false});
}

void NewActivitySevenStarChestDialog::addPanels(Node* back) {
  Sprite* logPanel = picture(back, "UI/a/a1186.png", {back->width() - 5, 220}, kRight);
  const Size inside{std::max(logPanel->width() - 20, 0.f), std::max(logPanel->height() - 20, 0.f)};
  auto* log = logPanel->add(make<DrawPageLog>(inside, rewards_get, 0), {10, 10});
  board_->addToLog = {log, [log](const std::string& caption, const std::string& won) { log->addLine(caption + won); }};

  Sprite* prizes = picture(back, "UI/a/a1185.png", {10, 150}, kLeft);
  board_->addSlotIcons({prizes, [](int slot) { return Vec{slot % 5 * 55 + 60, 80 - slot / 5 * 50}; }, 45});
}

static const Door kDoor = activityPage<NewActivitySevenStarChestDialog>("NewActivitySevenStarChestDialog");

}  // namespace activity
