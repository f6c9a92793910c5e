/*
 * Shows the player's VIP progress and, below it, a panel that can be leafed through from level 0
 * to 15. Once the pictures are loaded, initUI builds the fixed parts, starts a timer that follows
 * the account and opens the panel at the player's own level. The progress and the shown level hang
 * under separate nodes, so each can be cleared and rebuilt without touching the other. The gift
 * comes from CVIPGiftShopDialog and the privileges from CVIPInfoView, both made anew for every
 * page.
 */
#include "config/lookups/vip_lookups.h"
#include "protocol/account.h"
#include "recharge/parts.h"
#include "recharge/vip/gift_panel.h"
#include "recharge/vip/vip_digits.h"
#include "state/globel_value.h"
#include "ui/dialog/dialog_view.h"
#include "ui/items/label_line.h"
#include "ui/kit/door_names.h"
#include "ui/kit/with_files.h"

namespace recharge {
namespace {

constexpr int kTopLevel = 15, kNameDialogZ = 55;
constexpr Vec kDisplays[] = {{225, 300}, {63, 132}};
constexpr float kDigitScale = 0.6f, kFollowSeconds = 0.2f;

i64 requirementOf(int level) { return VipLookups::getVipConfig(level).integer64("pay"); }
std::string nameOfLevel(int level) { return gameText(strf("vippay.upgradestar%d", level)); }

// The privileges of one level, a line each.
class CVIPInfoView : public CCDialogViewUiExt {
 public:
  explicit CVIPInfoView(int level) : level_(level) {}
  static CVIPInfoView* create(int level) {
    auto* view = make<CVIPInfoView>(level);
    // The view gets its place, size and direction before InitUi builds it.
    view->setInitInfo(false, {}, {120, 170}, {550, 130}, kVertical);
    view->InitUi();
    return view;
  }

  using CCDialogViewUiExt::OnInit;
  void OnInit(float& extent, bool&) override {
    for (XmlRecord line : VipLookups::getVipConfig(level_).children("Item")) {
      // The first line starts below the heading that stands on the view's top edge.
      addLabel(m_pContentNode, line.content(), {470, 105 - extent}, {255, 255, 144}, Align::Left, 18);
      extent += 20;
    }
    extent += 15;
  }

 private:
  int level_;
};

// The player's VIP level and the way to the next; the privileges and the gift of every level.
class CVIPPay : public PaysOnOk<ModalLayer> {
 public:
  CVIPPay() {
    withFiles(this, {{"UI/a/a413.png", "UI/a/a868.png", "UI/a/a868_{1..3}.png", "UI/a/a554.png", "UI/a/oneline.png"}},
              &CVIPPay::vipPayResource);
  }

  void vipPayResource(bool ok, int) {
    // The window is built only after a successful load, so the pointers below stay null until
    // then.
    if (loaded(this, ok, Fail::Remove)) initUI();
  }

  void initUI() {
    addFrame({.back = "UI/a/a413.png", .title = "vippay.name", .titleSize = 22, .close = "UI/c01", .closeInset = 20});
    static constexpr Piece kLayout[] = {
        picture("UI/a/a868_3.png", {60, 390}),
        picture("d757.png", {90, 360}),
        picture("d921.png", {190, 300}, kCentre, 2).scaled(kDigitScale),
        label("vippay.consume", {360, 300}, 18, kPaleYellow),
        button("c48", "vippay.buttontext", {580, 380}, calls<&CVIPPay::menuCallbackPay>),
        button("c48", "vippay.buttonChangeName", {580, 335}, calls<&CVIPPay::menuCallbackChangeName>).font(15),
    };
    // Made before addPieces and addPanel, since the layout's buttons and the two turn buttons are
    // all put into this menu.
    buttons_ = addMenuTo(background, 20);
    addPieces(background, kLayout, {.owner = this, .menu = buttons_});
    progress_ = background->add(make<Node>(), {});
    // Creates shown_, which onPageMoved clears and fills, so it has to come before the first page.
    addPanel();
    schedule(&CVIPPay::followAccount, kFollowSeconds);
    // Called once by hand, so the progress is there at once and not only after the first interval.
    followAccount(0);
    // A level above the top one opens the last page.
    onPageMoved(std::min<int>(GlobelValue::accinfo.vipLevel, kTopLevel));
  }

  void onPageMoved(int level) {
    page_ = level;
    shown_->removeAllChildren();
    // The position is a copy, so moving it along for each digit leaves kDisplays unchanged. The
    // same number is spelled at both places.
    for (Vec at : kDisplays) {
      for (const std::string& digit : vipDigits(level)) {
        Sprite* sprite = picture(shown_, digit, at);
        sprite->setScale(kDigitScale);
        // Each digit starts where the scaled one before it ends: a picture 30 wide moves the next
        // by 18.
        at.x += sprite->width() * kDigitScale;
      }
    }
    shown_->add(make<CVIPGiftShopDialog>(level, this), {60, 70});
    shown_->addChild(CVIPInfoView::create(level), 10);
  }

  void menuCallbackPay() { openRecharge(); }
  void menuCallbackChangeName() { withFiles(this, {{"UI/a/a536.png", "UI/a/a537.png"}}, &CVIPPay::loadChangeNameRes); }
  void loadChangeNameRes(bool ok, int) {
    // If the pictures fail to load, no dialog opens and this page stays as it is.
    if (ok) openWindow("CChangeNameDialog"_door, {.z = zOver(this, kNameDialogZ)});
  }

 private:
  // A recharge arrives while the page is open.
  void followAccount(float) {
    const std::pair<int, i64> account{GlobelValue::accinfo.vipLevel, GlobelValue::accinfo.rechargeTotal};
    // Stores the new pair and compares the old one in a single step. The first call finds no
    // stored pair and so always draws; later calls draw only when the level or the total has
    // changed.
    if (std::exchange(shownAccount_, account) == account) return;
    progress_->removeAllChildren();
    addProgress();
  }

  void addProgress() {
    const int level = GlobelValue::accinfo.vipLevel;
    const bool atTop = level >= kTopLevel;
    // At the top there is no next level to look up, so the top level's own requirement is shown
    // instead.
    const i64 total = GlobelValue::accinfo.rechargeTotal, needed = requirementOf(atTop ? kTopLevel : level + 1);
    addLabelLine(progress_, {{"vippay.viplevel", kPaleYellow}, {nameOfLevel(level), kGold}}, {150, 385}, 18);
    if (atTop) {
      addLabelLine(progress_, {{"vippay.maxlevel", kPaleYellow}}, {150, 360}, 18);
    } else {
      addLabelLine(progress_,
                   {{"vippay.repay", kPaleYellow},
                    {std::to_string(needed - total) + gameText("vippay.gold"), kGold},
                    {"vippay.upgradeto", kPaleYellow},
                    {nameOfLevel(level + 1), kGold}},
                   {150, 360}, 18);
    }

    Sprite* bar = picture(progress_, "b54_1.png", {240, 345}, kTop);
    // The cast keeps the fraction: 300 of 1200 fills 0.25 of the bar, where whole numbers would
    // give 0. The cap stops the bar from growing past its frame, and a requirement of 0 is handled
    // apart to avoid dividing by it: full with any recharge, empty without.
    const double filled = atTop ? 1 : needed > 0 ? std::min(double(total) / needed, 1.0) : total > 0;
    picture(bar, "b54_2.png", {0, bar->height() / 2}, kLeft)->setScaleX(filled);
    label(bar, std::to_string(total) + "/" + std::to_string(needed), bar->contentSize().centre(), 16);
  }

  void addPanel() {
    static constexpr Piece kDecorations[] = {
        picture("UI/a/a868_2.png", {350, 300}),
        picture("UI/a/a868_1.png", {350, 160}),
        picture("d1059.png", {135, 132}).scaled(0.65f),
        picture("d921.png", {30, 132}).scaled(kDigitScale),
    };
    // The box is in the coordinates of background, the same in which the turn buttons are placed
    // 30 inside its edges.
    const Rect panel = picture(background, "UI/a/a868.png", {350, 165})->boundingBox();
    addPieces(background, kDecorations);
    label(background, std::string(" / 10"), {85, 112}, 14, kPaleYellow);
    const float y = panel.centre().y + 40;
    addTurnButton("c344.png", "d724.png", {panel.origin().x + 30, y}, -1);
    addTurnButton("c344_1.png", "d725.png", {panel.right() - 30, y}, 1);
    shown_ = background->add(make<Node>(), {}, 3);
  }

  void addTurnButton(const char* look, const char* arrow, Vec at, int by) {
    const auto turn = [this, by] {
      // At either end the turn does nothing: from page 0 there is no step to -1, from 15 none to
      // 16.
      if (page_ + by >= 0 && page_ + by <= kTopLevel) onPageMoved(page_ + by);
    };
    MenuItem* item = button(buttons_, {.looks = look, .at = at}, {this, turn});
    item->setScale(0.7f);
    picture(item, arrow, item->contentSize().centre(), kCentre, 1);
  }

  int page_ = 0;
  // Empty until followAccount has run for the first time.
  std::optional<std::pair<int, i64>> shownAccount_;
  Node* progress_ = nullptr;
  Menu* buttons_ = nullptr;
  Node* shown_ = nullptr;  // all that belongs to the shown level
};

const Door kDoor = door<CVIPPay>("CVIPPay");

}  // namespace
}  // namespace recharge
