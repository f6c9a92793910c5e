#include <numbers>

#include "activity/draws/dial_board.h"
#include "state/activity_logs.h"
#include "state/globel_value.h"
#include "ui/dialog/activity_page.h"
#include "ui/kit/countdown.h"
#include "ui/kit/kit.h"
#include "ui/kit/with_files.h"

namespace activity {

// The centre's page of the seven-day wheel.
class NewActivitySevenSpin : public NewActivityDialogBaseEx<NewActivitySevenSpin>, public SevenSpinLog {
 public:
  void addDownloadFiles() override {
    withFiles(this,
              {{"UI/a/a471.png", "UI/a/a{1202..1204}.png", "UI/a/a1203_1.png", "Image/Activity/spinwin/spinWinSeven*",
                "Image/Anim/QT108*"}},
              &NewActivitySevenSpin::resCheck);
  }
  void resCheck(bool ok, int code) override;
  void initUI() override;
  void onShown() override {
    if (board_) board_->comeBack();
  }

 private:
  enum Tag { kRules, kDraw, kBuy, kAuto, kExchange, kFirstChest };
  static constexpr Vec kWheelAt{178, 230};

  static Vec getRewardPosition(int slot);
  void addWheel(Node* back, Menu* menu);
  void addPurses(Node* back, Menu* menu);

  Sheets sheets_;
  DialBoard* board_ = nullptr;
};

void NewActivitySevenSpin::resCheck(bool ok, int) {
  if (!loaded(this, ok, Fail::Remove)) return;
  sheets_.load("Image/Activity/spinwin/spinWinSeven.plist");
  sheets_.load("Image/Anim/QT108.plist");
  board_ = add(make<DialBoard>(kSevenWheel, DialBoard::Ways{"lucydial.seven.text3", 256, 1156, 256, true}), {});
  board_->onContent = {this, [this] {
                         if (board_->content().end > now()) initUI();
                       }};
  board_->load();
}

void NewActivitySevenSpin::initUI() {
  Sprite* back = picture(this, "UI/a/a1202.png", {});
  Menu* menu = addMenuTo(back, 258);
  board_->showTimeIn(label(back, {}, {178, 370}, 16, kGold));
  button(menu, {.looks = "c423", .at = {320, 365}, .tag = kRules}, {board_, &DialBoard::trasShow});
  board_->addAutoButton(menu, {.looks = "c350", .at = {300, 120}, .tag = kAuto, .size = 16});
  addWheel(back, menu);
  addPurses(back, menu);
  board_->addChestTrack(back, {.frameAt = {back->width() / 2, 60},
                               .barInset = 5,
                               .firstChestX = 100,
                               .firstTag = kFirstChest,
                               .hintAt = {200, 10}});
  auto* log = back->add(make<DrawPageLog>(Size{225, 100}, spin_logs, 0), {370, 195});
  board_->addToLog = {log, [log](const std::string& caption, const std::string& won) { log->addLine(caption + won); }};
}

Vec NewActivitySevenSpin::getRewardPosition(int slot) {
  constexpr float kRadius = 85;
  const float angle = 2 * std::numbers::pi_v<float> * slot / kDrawSlots;
  return kWheelAt + Vec{kRadius * std::sin(angle), kRadius * std::cos(angle)};
}

void NewActivitySevenSpin::addWheel(Node* back, Menu* menu) {
  picture(back, "UI/a/a1203_1.png", kWheelAt);
  Sprite* disc = picture(back, "UI/a/a1203.png", kWheelAt, kCentre, 256);
  board_->pointer = DialPointer::addTo(disc, {"d1277.png", "c301_%02d_%d.png", 1, {}, 0.9f, 257});
  Node* draw = button(menu, {.looks = "c461", .at = kWheelAt, .tag = kDraw}, {board_, &DialBoard::dialBegin});
  picture(draw, "d1278.png", draw->contentSize().centre(), kCentre, 1);
  board_->addSlotIcons({back, getRewardPosition, 40, 255});
}

void NewActivitySevenSpin::addPurses(Node* back, Menu* menu) {
  constexpr TextBox kBox{100, 0, Align::Left};
  Sprite* keys = picture(back, "c76_1.png", {400, 340});
  board_->countLabel = textBlock(keys, {}, {110, keys->height() / 2}, 16, kPaleYellow, kBox);
  button(menu, {"c235", "lucydial.buybox", {550, 340}, kBuy}, {board_, &DialBoard::buyBox});

  Sprite* points = picture(back, "d914.png", {400, 140});
  board_->pointsLabel = textBlock(points, "0", {110, points->height() / 2}, 14, {255, 255, 176}, kBox);
  button(menu, {"c235", "lucydial.exchange.integral", {550, 140}, kExchange}, {board_, &DialBoard::integralCallback})
      ->showWhile({this, [] { return bool(GlobelValue::g_sevenSpinWinExchangeState); }});
}

static const Door kDoor = activityPage<NewActivitySevenSpin>("NewActivitySevenSpin");

}  // namespace activity
