#include "activity/draws/dial_parts.h"
#include "activity/special_battle/rebel_board.h"
#include "state/activity_logs.h"
#include "ui/dialog/activity_page.h"
#include "ui/kit/kit.h"
#include "ui/kit/with_files.h"

namespace activity {

// The centre's page of the special battle: orders are spent on fights with the rebels.
class NewActivityAttackYellowTurban : public NewActivityDialogBaseEx<NewActivityAttackYellowTurban>,
                                      public YellowTurbanLog {
 public:
  void addDownloadFiles() override {
    withFiles(this,
              {{"Image/TowerPicture*", "UI/a/a733.png", "UI/a/a736.png", "UI/a/a741.png", "UI/a/a{1191..1196}.png"}},
              &NewActivityAttackYellowTurban::resCheck);
  }
  void resCheck(bool ok, int code) override;
  void initUI() override;
  void onShown() override {
    if (board_) board_->comeBack();
  }

 private:
  enum Tag { kRules, kBattle, kStop, kBuy };
  static constexpr int kPopUpZ = 260;

  void addBattlefield(Node* back, Menu* menu);
  void addChestRow(Node* back, Menu* menu);
  void addPrizesAndLog(Node* back);

  Sheets sheets_;
  RebelBoard* board_ = nullptr;
};

void NewActivityAttackYellowTurban::resCheck(bool ok, int) {
  if (!loaded(this, ok, Fail::Remove)) return;
  sheets_.load("Image/TowerPicture.plist");
  board_ = add(make<RebelBoard>(nullptr, kPopUpZ), {0, 130}, 2555);
  board_->onContent = {this, &NewActivityAttackYellowTurban::initUI};
  board_->load();
}

void NewActivityAttackYellowTurban::initUI() {
  Sprite* back = picture(this, "UI/a/a1191.png", {});
  Menu* menu = addMenuTo<MyMenu>(back, 255);
  addBattlefield(back, menu);
  addChestRow(back, menu);
  addPrizesAndLog(back);
}

void NewActivityAttackYellowTurban::addBattlefield(Node* back, Menu* menu) {
  const auto [width, height] = back->contentSize();
  picture(back, "UI/a/a1192.png", {width / 2, height}, kTop);
  picture(back, "UI/a/a741.png", {width / 2, height - 55});
  Sprite* story = picture(back, "UI/a/a1193.png", {width / 2 - 70, height - 110});
  board_->storyLabel = label(story, "dialog.specialBattle.text0", story->contentSize().centre(), 20);
  button(menu, {.looks = "c423", .at = {width - 25, height - 25}, .tag = kRules}, {board_, &RebelBoard::showRules});
  const Vec at{width - 80, height - 105};
  board_->addBattleButtons(menu, {.looks = "c334", .at = at, .tag = kBattle}, kStop);
}

void NewActivityAttackYellowTurban::addChestRow(Node* back, Menu* menu) {
  Sprite* row = picture(back, "UI/a/a1194.png", {back->width() / 2, 160}, kBottom);
  Sprite* frame = picture(row, "b47.png", {430, 80});
  Sprite* bar = picture(frame, "b46.png", {0, frame->height() / 2}, kLeft);
  board_->showBar = {bar, [bar](float share) { bar->setScaleX(share); }};
  board_->chests = {addMenuTo<MyMenu>(row, 255), {350, 45}};
  board_->nextChestLabel = label(row, {}, {430, 10}, 18);

  Sprite* orders = picture(row, "UI/a/a1195.png", {10, 48}, kLeft);
  picture(orders, "d957.png", {90, orders->height() / 2});
  label(orders, "dialog.specialBattle.text7", {10, orders->height() / 2}, 20, kWhite, kLeft);
  board_->countLabel = label(orders, std::string("X0"), {140, orders->height() / 2}, 20);
  button(menu, {"c235", "dialog.specialBattle.text4", {250, 208}, kBuy}, {board_, &RebelBoard::buyOrders});
}

void NewActivityAttackYellowTurban::addPrizesAndLog(Node* back) {
  Sprite* prizes = picture(back, "UI/a/a736.png", {}, kBottomLeft);
  Sprite* title = picture(prizes, "UI/a/a733.png", {170, 155});
  label(title, "dialog.specialBattle.text3", title->contentSize().centre(), 20);
  board_->slots = {addMenuTo<MyMenu>(prizes, 1), {40, 105}};

  Sprite* logPanel = picture(back, "UI/a/a1196.png", {back->width(), 0}, kBottomRight);
  auto* log = logPanel->add(make<DrawPageLog>(Size{250, 140}, rewardsGet, 10), {5, 5});
  board_->addToLog = {log, &DrawPageLog::addLine};
}

static const Door kDoor = activityPage<NewActivityAttackYellowTurban>("NewActivityAttackYellowTurban");

}  // namespace activity
