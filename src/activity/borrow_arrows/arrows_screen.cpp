#include "activity/borrow_arrows/count_choosers.h"
#include "activity/borrow_arrows/sea.h"
#include "activity/borrow_arrows/voyages.h"
#include "protocol/borrow_arrows.h"
#include "state/client_records.h"
#include "state/globel_value.h"
#include "ui/kit/countdown.h"
#include "ui/kit/door_names.h"
#include "ui/kit/figures.h"
#include "ui/kit/kit.h"
#include "ui/kit/list.h"
#include "ui/kit/with_files.h"

namespace activity {

namespace {

constexpr int kChatZ = 55, kCaptionPicture = 5;
constexpr float kLogWidth = 340, kSlideSeconds = 0.6f;
constexpr Colour kIvory{245, 245, 196}, kPointsGold{255, 218, 0}, kOrange{255, 153, 0};

// The log of voyages, which slides in from the left.
class CCBorrowArrowRecord : public Layer {
 public:
  CCBorrowArrowRecord() {
    Sprite* panel = picture(this, "UI/a/a651_1.png", {170, 230});
    Sprite* title = picture(panel, "d726_1.png", {panel->width() / 2, panel->height()});
    label(title, "borrow.arrow.record.text1", title->contentSize().centre(), 20, kYellow);
    lines_ = list(this, {.pos = {0, 28}, .view = {360, 360}, .grid = {1, 0, 120, 140, 60}, .cell = createItemNew});
    Node* tab = button(addMenuTo(this, 12), {.looks = "d933_1.png", .at = {369, 372}},
                       {this, &CCBorrowArrowRecord::menuCallBack});
    arrow_ = picture(tab, "c316_1.png", tab->contentSize().centre() - Vec{3, 0}, kCentre, 1);
    arrow_->setScale(-1);
  }

  void updateUI() { lines_->reload(GlobelValue::g_SailRecordStr.size()); }

 private:
  static Node* createItemNew(int fromNewest) {
    auto* row = make<Node>();
    textBlock(row, GlobelValue::g_SailRecordStr.rbegin()[fromNewest], {}, 18, kWhite, {240, 0, Align::Left});
    label(row, "-------------------------------", {0, -50}, 18);
    return row;
  }

  void menuCallBack() {
    open_ = !open_;
    stopAllActions();
    runAction(act::moveTo(kSlideSeconds, {open_ ? 0 : -kLogWidth, 0}));
    arrow_->runAction(act::scaleTo(kSlideSeconds, open_ ? 1 : -1, 1));
  }

  ListView* lines_;
  Sprite* arrow_;
  bool open_ = false;
};

// The whole screen of the event in which a straw boat borrows the enemy's arrows.
class CCBorrowArrow : public ModalLayer, public VoyageView {
 public:
  CCBorrowArrow() { withFiles(this, {arrows::files()}, &CCBorrowArrow::resCheck); }

 private:
  void resCheck(bool ok, int) {
    if (!loaded(this, ok)) return;
    for (const std::string& sheet : arrows::sheets()) sheets_.load(sheet);
    initUI();
  }

  void initUI() {
    addFrame({.back = "UI/a/a1020_1.png", .close = nullptr, .menuZ = 1});
    Sprite* ribbon = picture(background, "d691_2.png", {420, 450});
    picture(ribbon, "d1176.png", ribbon->contentSize().centre());
    label(this, arrows::isActOver() ? "borrow.arrow.count.down1" : "borrow.arrow.count.down", {600, 460}, 18,
          {255, 255, 155});
    countdown(
        label(this, {}, {600, 440}, 22), arrows::sailingSecondsLeft,
        [](i64 seconds) { return arrows::isActOver() ? "" : clockText(seconds); }, {}, 0.5f);
    banner_ = picture(this, "d1188_1.png", {520, 260}, kCentre, 2);
    banner_->setVisible(false);
    voyages_ = add(make<Voyages>(this), {});
    createInfosLayer();
    createBottomLayer();
    log_ = add(make<CCBorrowArrowRecord>(), {-kLogWidth, 0}, 1);
  }

  void createInfosLayer() {
    Sprite* panel = picture(this, "UI/a/a1033.png", {20, 200}, kBottomLeft);
    auto row = [panel](const char* caption, float y, Colour captionColour, Colour colour) {
      label(panel, caption, {73, y}, 18, captionColour);
      return label(panel, {}, {133, y}, 18, colour, kLeft);
    };
    points_ = row("borrow.arrow.top", 170, kPointsGold, kPointsGold);
    level_ = row("borrow.arrow.level", 140, kIvory, kOrange);
    voyagesLeft_ = row("borrow.arrow.times", 90, kIvory, {102, 255, 0});
    progress_ = figureLabel(panel, "100/100", {panel->width() / 2, 120});
    progress_->setColour(kOrange);
    button(addMenuTo<MyMenu>(panel),
           {.looks = "c235",
            .text = "borrow.arrow.buyTimes",
            .at = {panel->width() / 2, 45},
            .size = 22,
            .colour = kYellow},
           {this, [this] { showOnScene(make<HandleTimeLayer>(HandleTimeLayer::kBuy), popUpZ()); }});
  }

  void createBottomLayer() {
    auto small = [this](const char* caption, float x, TapCallback tap) {
      MenuItem* item = button(menu, {.looks = "c210", .at = {x, 40}}, std::move(tap));
      picture(item, caption, item->contentSize().centre(), kCentre, 1);
      return item;
    };
    auto large = [this](Looks looks, const char* caption, float x, TapCallback tap) {
      Node* item = button(menu, {.looks = looks, .at = {x, 50}}, std::move(tap));
      return item->add(spriteOf(caption), {item->width() / 2, 20}, 1, kCaptionPicture);
    };
    auto opens = [this](const char* name) {
      return TapCallback{this, [this, name] { openWindow(name, {.z = popUpZ()}); }};
    };
    small("d668.png", 47, {this, [] { openWindow("CCChatDialog"_door, {.z = kChatZ}); }});
    small("d668_1.png", 680, opens("CCBorrowArrowCommand"_door));
    closeButton = small("d667.png", 760, {this, &ModalLayer::menuCloseCallback});
    large({"c418_1_1.png", "c418_2_1.png"}, "d1168.png", 330, opens("CCBorrowArrowExchangeDialog"_door));
    large({"c419_1_1.png", "c419_2_1.png"}, "d1169.png", 450, opens("CCBorrowArrowRank"_door));
    autoCaption_ = large({"c420_1_1.png", "c420_2_1.png"}, "d1186.png", 570,
                         {this, [this] { voyages_->toggleAutoSail(popUpZ()); }});
  }

  // The screen's own place is z 10; it may be opened higher.
  int popUpZ() const { return std::max(20, z()); }

  void loadBorrowArrowInfo() override { sea_ = add(make<CCBorrowArrowSail>(voyages_), {240, 100}); }

  void updateInfos() override {
    points_->setText(std::to_string(GlobelValue::s_borrowArrowsInfos.points));
    level_->setText(std::to_string(arrows::boatLevel()));
    voyagesLeft_->setText(std::to_string(arrows::voyagesLeft()));
    progress_->setText(arrows::progressText());
    log_->updateUI();
    if (sea_) sea_->updateNums();
  }

  bool playSailAction(int cloud) override { return sea_->playSailAction(cloud); }

  void setAutoSailStaus(bool on) override {
    banner_->setVisible(on);
    autoCaption_->setFrameNamed(on ? "d1187.png" : "d1186.png");
  }

  Sheets sheets_;
  Voyages* voyages_ = nullptr;
  CCBorrowArrowSail* sea_ = nullptr;
  CCBorrowArrowRecord* log_ = nullptr;
  TextNode *points_{}, *level_{}, *voyagesLeft_{}, *progress_{};
  Sprite *banner_{}, *autoCaption_{};
};

const Door kDoor = door<CCBorrowArrow>("CCBorrowArrow");

}  // namespace

}  // namespace activity
