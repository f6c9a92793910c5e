#include "management/assistant/options.h"
#include "management/captions.h"
#include "protocol/etching.h"
#include "protocol/requests/city.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/data_tools.h"
#include "ui/dialog/window_bases.h"
#include "ui/kit/animations.h"
#include "ui/kit/kit.h"
#include "ui/kit/sounds.h"
#include "ui/kit/with_files.h"
#include "ui/resources/resource_manager.h"

using namespace Protocol;

namespace management {
namespace {

constexpr u32 kFreeDispatches = 30;
constexpr int kRefreshQuestion = 23, kRefreshDiscount = 14, kBatchDiscount = 15, kRefreshGold = 20;
constexpr int kAutoVip = 8, kBoxZ = 500;
constexpr Looks kActionLooks{"c48_1.png", "c48_2.png", "c47_3.png"};

struct Caravan {
  const char *active, *idle, *name;
  float x;
};
constexpr int kCaravanCount = 4;
constexpr Caravan kCaravans[kCaravanCount] = {{"d788_1.png", "d788_2.png", "dialog.travel.text6", 105},
                                              {"d789_1.png", "d789_2.png", "dialog.travel.text7", 248},
                                              {"d790_1.png", "d790_2.png", "dialog.travel.text8", 392},
                                              {"d791_1.png", "d791_2.png", "dialog.travel.text9", 534}};

const auto& state() { return GlobelValue::etchedHouseCaravanInfo; }
u32 readyMask() { return state().activeMask & ((1u << kCaravanCount) - 1); }
bool allReady() { return std::popcount(readyMask()) == kCaravanCount; }
int refreshPrice() { return GlobelValue::s_getDiscountedValue(kRefreshDiscount, kRefreshGold); }
Colour etchColour(u32 type) {
  return type == 29   ? Colour{255, 255, 238}
         : type == 30 ? Colour{102, 255, 255}
         : type == 31 ? Colour{89, 255, 89}
                      : kWhite;
}

// Asks before the caravans are refreshed until all four stand ready.
class AutoRefreshDialog : public ModalLayer {
 public:
  explicit AutoRefreshDialog(Callback<> confirmed)
      : ModalLayer({.back = "UI/a/a145.png", .dim = 180, .close = nullptr}), confirmed_(confirmed) {
    constexpr Colour kCaption{198, 195, 117};
    static constexpr Piece kLayout[] = {
        label("dialog.travel.text17", {400, 362}, 13, {241, 242, 146}),
        label("dialog.travel.text20", {400, 210}, 18, {194, 202, 124}),
        button("c48", "seatrade.sure", {288, 160}, calls<&AutoRefreshDialog::confirm>).font(18, kCaption),
        button("c47", "seatrade.nosure", {520, 160}, calls<&AutoRefreshDialog::menuCloseCallback>).font(18, kCaption),
    };
    addPieces(this, kLayout, {.menu = menu});
    textBlock(this, gameText("dialog.travel.text19", refreshPrice()), {400, 290}, 18, {241, 243, 194}, {522, 36});
  }

 private:
  void confirm() {
    removeFromParent();
    confirmed_();
  }

  Callback<> confirmed_;
};

// The merchant caravans, which are sent out for etches.
class CTravelDialog : public CCDialogBase1 {
 public:
  CTravelDialog() {
    static constexpr Piece kLayout[] = {
        label("dialog.travel.text1", {250, 385}, 18, kPaleYellow, kLeft),
        label("dialog.travel.text2", {250, 335}, 18, kCream, {0, 0}).boxed(380, 0, Align::Left),
        label("dialog.travel.text5", {280, 45}, 18, kCream),
    };
    sheets_.load("Image/Anim/shanglv.plist");
    arrival_.preload();
    add(resources().spriteWithFile("UI/a/a405.png", "d756.png"), {13, 16})->setAnchor({0, 0});
    addPieces(this, kLayout);
    count_ = label(this, {}, {250, 280}, 18, {0, 255, 255}, kLeft);
    hint_ = textBlock(this, {}, {380, 65}, 18, {255, 188, 66}, {600, 0, Align::Left});
    caravans_ = add(make<Node>(), {});
    Sprite* side = picture(this, "UI/a/a109.png", {712, 244});
    label(side, "dialog.travel.text10", {side->width() / 2, side->height() - 12}, 16, kCream);
    results_ = side->add(make<Node>(), {});

    Menu* buttons = addMenuTo(this, 1);
    dispatch_ =
        button(buttons, {kActionLooks, "dialog.travel.text3", {510, 310}}, {this, [this] { menuDispatchCallBack(); }});
    dispatch_->enableWhile({this, [this] { return told_ && !dispatching_ && !automatic_; }});
    button(buttons, {kActionLooks, "dialog.travel.text4", {400, 310}}, {this, [this] { menuRefreshCallBack(); }})
        ->enableWhile({this, [this] { return told_ && !asking_ && !allReady(); }});
    auto_ = button(buttons, {{"c47_1.png", "c47_2.png", "c47_3.png"}, "dialog.travel.text17", {510, 310}},
                   {this, [this] { menuAutoRefreshCallback(); }});
    // Below the dispatch button, which would otherwise lie under its corner.
    auto_->setAnchor(kTopLeft);
    auto_->setY(310 - dispatch_->height() / 2);
    auto_->setVisible(player::vip() >= kAutoVip);
    auto_->enableWhile({this, [] { return !allReady(); }});
    askState(Packet_C2S_EtchedHouseCaravanDispatchInfo(), true);
  }

 private:
  void askState(const Packet& request, bool layer = false) {
    askThen<Packet_S2C_EtchedHouseCaravanInfo>(this, request, [this] { loadInfo(); },
                                               {.layer = layer, .busy = &asking_});
  }

  void loadInfo() {
    told_ = true;
    arrival_.play();
    caravans_->removeAllChildren();
    for (int i = 0; i < kCaravanCount; ++i) {
      const Caravan& caravan = kCaravans[i];
      const bool active = readyMask() >> i & 1;
      picture(caravans_, active ? caravan.active : caravan.idle, {caravan.x, 164});
      label(caravans_, caravan.name, {caravan.x, 97}, 18, active ? kCream : Colour{179, 179, 179});
      if (active) playOnce(caravans_, {"SXSR_%02d.png", 10, 1}, {caravan.x, 164}, 20);
    }
    const int ready = std::popcount(readyMask());
    hint_->setText(gameText("dialog.travel.text21", ready, allReady() ? 6 : ready));
    updateRewards();
    if (!automatic_) return;
    // A refusal is the unchanged state again, and would be so for ever.
    const bool refreshed = state().refreshCount > refreshesBefore_;
    refreshed && !allReady() ? onComfirm() : stopAutoRefresh();
  }

  void updateRewards() {
    results_->removeAllChildren();
    float y = 340;
    for (const auto& result : GlobelValue::etchedDispatchList) {
      const auto& [type, ident, count] = result.dispatch;
      const Label* caption = label(results_, gameText("dialog.travel.text14") + ":", {7, y}, 16, kPaleYellow, kLeft);
      label(results_, CCDataTools::getEtchName(type, ident) + "*" + std::to_string(count), {17 + caption->width(), y},
            16, etchColour(type), kLeft);
      y -= 23;
    }
    const u32 left = kFreeDispatches - std::min(state().dispatchCount, kFreeDispatches);
    count_->setText(gameText("dialog.travel.text11") + std::to_string(left) + "/30");
    setCaption(dispatch_, gameText(left > 0 ? "dialog.travel.text3" : "dialog.travel.text16"));
  }

  // One tap goes on until the day's allowance is used.
  void menuDispatchCallBack() {
    if (state().dispatchCount >= kFreeDispatches) return offerBatch();
    const auto then = [this] {
      playOnce(this, {"QT022_%02d.png", 20, 1.5f}, kScreenCentre, 1000);
      updateRewards();
      if (state().dispatchCount < kFreeDispatches) menuDispatchCallBack();
    };
    askThen(this, Packet_C2S_EtchedHouseCaravanDispatch(), then, {.busy = &dispatching_});
  }

  void offerBatch() {
    if (i64{state().batchesBought} >= CCDataTools::getBusinessDiapatchMaxNum()) return toast("dialog.travel.text22");
    const auto price = [] {
      return GlobelValue::s_getDiscountedValue(kBatchDiscount, int(kCaravanBatchPrice.at(state().batchesBought)));
    };
    if (player::gold() < price()) return toast("error.train.error3");
    const auto offer = [price] { return gameText("dialog.travel.text23") + std::to_string(price()); };
    question(this, {.text = offer, .z = kBoxZ, .yes = [this](bool) {
                      askState(Packet_C2S_EtchedHouseCaravanDispatchBuy());
                    }});
  }

  void menuRefreshCallBack() {
    if (automatic_) stopAutoRefresh();
    const auto refresh = [this] { askState(Packet_C2S_EtchedHouseCaravanRefresh()); };
    const auto offer = [] {
      return state().refreshCount == 0 ? gameText("dialog.travel.text12")
                                       : gameText("dialog.travel.text13", refreshPrice());
    };
    if (state().refreshCount == 0) {
      question(this, {.text = offer, .z = kBoxZ, .yes = [refresh](bool) { refresh(); }});
      return;
    }
    if (player::gold() < refreshPrice()) return toast("error.train.error3");
    spend(this, {.kind = kRefreshQuestion,
                 .price = refreshPrice,
                 .pay = refresh,
                 .box = {.text = offer, .z = kBoxZ},
                 .lackText = "error.train.error3",
                 .spent = "sysset.notice.text25"});
  }

  void menuAutoRefreshCallback() {
    if (automatic_) return stopAutoRefresh();
    runningScene()->addChild(make<AutoRefreshDialog>(Callback<>{this, [this] { onComfirm(); }}), std::max(50, z()));
  }

  void onComfirm() {
    if (state().refreshCount != 0 && player::gold() < refreshPrice()) {
      toast("error.train.error3");
      return stopAutoRefresh();
    }
    automatic_ = true;
    refreshesBefore_ = state().refreshCount;
    setCaption(auto_, gameText("dialog.travel.text18"));
    setDontAskAgain(kRefreshQuestion);
    askState(Packet_C2S_EtchedHouseCaravanRefresh());
  }

  void stopAutoRefresh() {
    automatic_ = false;
    setCaption(auto_, gameText("dialog.travel.text17"));
  }

  Sheets sheets_;
  ScreenSound arrival_{"Sound/20-Reincarnation.mp3"};
  Label *count_, *hint_;
  Node *caravans_, *results_;
  MenuItem *dispatch_, *auto_;
  bool told_ = false;                          // how the caravans stand
  bool asking_ = false, dispatching_ = false;  // both go on by themselves
  bool automatic_ = false;
  u32 refreshesBefore_ = 0;  // the day's count when the automatic refresh last asked
};

const Door kDoor = door<CTravelDialog>("CTravelDialog");

}  // namespace
}  // namespace management
