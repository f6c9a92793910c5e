#include "engine/quick_taps.h"
#include "items/smelting/metal_prices.h"
#include "protocol/requests/equipment.h"
#include "protocol/smelting.h"
#include "state/globel_value.h"
#include "ui/dialog/window_bases.h"
#include "ui/kit/animations.h"
#include "ui/kit/kit.h"
#include "ui/kit/with_files.h"
#include "ui/resources/resource_manager.h"

using namespace Protocol;

namespace items {
namespace {

constexpr u32 kStateAnswer = Packet_S2C_LoadSmeltInfo::kId, kCritAnswer = Packet_S2C_SmeltSelectCrit::kId,
              kGoldModeAnswer = Packet_S2C_SmeltSelectGold::kId;
constexpr int kBuyQuestion = 63, kRunsDiscount = 35;
constexpr int kFireZ = 4096, kSaleBoxZ = 2048, kBuyBoxZ = 100031;
constexpr int kFireFrames = 19, kLargestFire = 3;
constexpr float kBarWidth = 253;
constexpr Colour kInk{255, 255, 176};
constexpr TextBox kLine{300, 20, Align::Left};

enum Metal : u8 { kIron, kGoldMetal };

// The iron's name changes with every fifty points of quality.
constexpr const char* kStageTexts[] = {"dialog.smelting.text7", "dialog.smelting.text18", "dialog.smelting.text19",
                                       "dialog.smelting.text20", "dialog.smelting.text5"};
int stageOf(u32 quality) { return std::min(quality, kGoldQuality) / 50; }
std::string getIronImgPath(u32 quality) { return strf("UI/a/YL%02d.png", stageOf(quality) + 1); }

Packet_S2C_LoadSmeltInfo& furnace() {
  auto& state = GlobelValue::s_loadSmeltInfo;
  state.amounts.resize(2);
  return state;
}

u32 qualityOf(Metal metal) { return metal == kIron ? furnace().quality : kGoldQuality; }
int runsPrice() { return GlobelValue::s_getDiscountedValue(kRunsDiscount, furnace().buyCost); }

// The furnace: each run yields iron or gold to sell, and makes the iron finer.
class CSmeltingDialog : public CCDialogBase1 {
 public:
  CSmeltingDialog() {
    withFiles(this, {{"UI/a/a580.png", "UI/a/a581.png", "UI/a/YL{01..05}.png", "Image/smeltingAnimal*"}},
              &CSmeltingDialog::loadRes);
  }

  void loadRes(bool ok, int) {
    if (!ok) return;
    sheets_.load("Image/smeltingAnimal.plist");
    board_ = picture(this, "UI/a/a580.png", kScreenCentre, kCentre, 1);
    static constexpr Piece kLayout[] = {
        label("dialog.smelting.text3", {640, 405}, 18, kInk).boxed(300, 20, Align::Left),
        label("dialog.smelting.text4", {640, 370}, 18, kInk).boxed(300, 20, Align::Left),
        picture("UI/a/a581.png", {400, 40}, kCentre, 100),
        label("dialog.smelting.text11", {400, 40}, 18, kRed).atZ(101),
    };
    addPieces(board_, kLayout);
    addQuality();
    Menu* buttons = addMenuTo(board_, 2);
    addRuns(buttons);
    addHeap(kGoldMetal, buttons, {.pictureY = 197, .amountY = 213, .valueY = 187, .buttonY = 200, .tag = 5});
    addHeap(kIron, buttons, {.pictureY = 112, .amountY = 133, .valueY = 103, .buttonY = 110, .tag = 6});
    showState();
    watchAnswers(this, {kStateAnswer, kCritAnswer, kGoldModeAnswer}, &CSmeltingDialog::msgReceiveCallBack);
    // Before that nobody knows how many runs are left, and what others cost.
    buttons->setEnabled(false);
    askThen<Packet_S2C_LoadSmeltInfo>(this, Packet_C2S_LoadSmeltInfo(), [buttons] { buttons->setEnabled(true); });
  }

  void msgReceiveCallBack(float) {
    if (take(this, {kStateAnswer, kCritAnswer, kGoldModeAnswer}, {.any = true})) showState();
  }

 private:
  struct HeapPlaces {
    float pictureY, amountY, valueY, buttonY;
    int tag;
  };
  struct Heap {
    Sprite* picture;
    Label *amount, *value;
    MenuItem* sell;
    int stage;
  };

  void addQuality() {
    quality_ = label(board_, {}, {200, 120}, 18, {102, 255, 0});
    Sprite* groove = picture(board_, "b31.png", {180, 90});
    bar_ = picture(groove, "b31_1.png", {29, groove->height() / 2}, {0.012f, 0.5f});
    progress_ = label(groove, {}, groove->contentSize().centre(), 18);
  }

  void addRuns(Menu* buttons) {
    critTick_ = addTick(buttons, {465, 405}, 1, [] { Packet_C2S_SmeltSelectCrit().send(); });
    goldTick_ = addTick(buttons, {465, 370}, 2, [] { Packet_C2S_SmeltSelectGold().send(); });
    button(buttons, {"c296", "dialog.smelting.text9", {460, 310}, 3, 24, kGold}, {this, &CSmeltingDialog::smelt});
    buyButton_ = button(buttons, {"c295", {}, {724, 305}, 4}, {this, &CSmeltingDialog::offerRuns});
    runs_ = label(board_, {}, {570, 310}, 22, kInk);
  }

  // The tick follows the server's word, not the tap.
  TickBox* addTick(Menu* buttons, Vec at, int tag, void (*send)()) {
    const auto tapped = [this, send] {
      showModes();
      send();
    };
    TickBox* tick = buttons->add(make<TickBox>(false, TapCallback{this, tapped}), at, 0, tag);
    tick->setScale(0.7f);
    return tick;
  }

  void addHeap(Metal metal, Menu* buttons, HeapPlaces at) {
    heaps_[metal] = {
        .picture = picture(board_, getIronImgPath(qualityOf(metal)), {440, at.pictureY}, kCentre, 3),
        .amount = textBlock(board_, {}, {640, at.amountY}, 18, kInk, kLine),
        .value = textBlock(board_, {}, {640, at.valueY}, 18, kInk, kLine),
        .sell = button(
            buttons, {{"c48_1.png", "c48_2.png", "c48_2.png"}, "dialog.smelting.text8", {705, at.buttonY}, at.tag, 20},
            {this, [this, metal] { offerSale(metal); }}),
        .stage = stageOf(qualityOf(metal))};
    heaps_[metal].picture->setScale(0.7f);
  }

  void showState() {
    const auto& state = furnace();
    const u64 full = 2 * u64{state.quality};
    const float share = full == 0 ? 0 : std::min(float(state.progress) / float(full), 1.f);
    quality_->setText(gameText("dialog.smelting.text10", state.quality));
    progress_->setText(std::to_string(state.progress) + "/" + std::to_string(full));
    bar_->setScaleX(share * kBarWidth / std::max(bar_->width(), 1.f));
    showRuns();
    showModes();
    showHeap(kIron);
    showHeap(kGoldMetal);
  }

  void showRuns() {
    runs_->setText(gameText("dialog.smelting.text2", furnace().runsLeft));
    buyButton_->setVisible(furnace().runsLeft == 0);
  }

  void showModes() {
    critTick_->setTicked(furnace().critSelected);
    goldTick_->setTicked(furnace().goldSelected);
  }

  void showHeap(Metal metal) {
    Heap& heap = heaps_[metal];
    const u32 amount = furnace().amounts[metal], quality = qualityOf(metal);
    if (std::exchange(heap.stage, stageOf(quality)) != stageOf(quality))
      resources().spriteChangeFile(heap.picture, getIronImgPath(quality));
    heap.amount->setText(gameText(kStageTexts[heap.stage], amount));
    heap.value->setText(gameText("dialog.smelting.text6", metalValue(quality, amount)));
    heap.sell->setEnabled(amount != 0);
  }

  void smelt() {
    if (furnace().runsLeft == 0) return offerRuns();
    askThen(this, Packet_C2S_DoSmelt(), [this] { onSmelted(); });
  }

  // The state changes at once, so that the next tap reckons with it; most labels follow when the fire is out.
  void onSmelted() {
    const Packet_S2C_DoSmelt& run = GlobelValue::s_doSmelt;
    if (run.result == 0) return toast("rider.label.goldNotEnough");
    auto& state = furnace();
    i64 yield = 0;
    for (size_t i = 0; i < std::min(run.amounts.size(), state.amounts.size()); ++i)
      yield += std::max<i64>(0, i64{run.amounts[i]} - std::exchange(state.amounts[i], run.amounts[i]));
    state.runsLeft = run.runsLeft;
    state.progress = run.progress;
    state.quality = run.quality;
    showRuns();
    if (state.runsLeft == 0) quickTaps::cameUp();  // from now on the same button buys runs

    if (fire_) fire_->removeFromParent();
    if (yield < 1 || yield > kLargestFire) return showState();
    fire_ = playOnce(board_, {strf("QT105_%d_%%02d.png", int(yield)), kFireFrames, kFireFrames * 0.05f},
                     board_->contentSize().centre() - Vec{200, 0}, kFireZ, {this, &CSmeltingDialog::animalEnd});
  }

  void animalEnd(Node* fire) {
    fire->removeFromParent();
    showState();
  }

  void offerRuns() {
    const auto bought = [this] {
      furnace().runsLeft = GlobelValue::s_smeltBuyTimes.runsLeft;
      furnace().buyCost = u16(GlobelValue::s_smeltBuyTimes.buyCost);
      showState();
    };
    spend(this, {.kind = kBuyQuestion,
                 .price = runsPrice,
                 .pay = [this, bought] { askThen(this, Packet_C2S_SmeltBuy_Times(), bought); },
                 .box = {.z = kBuyBoxZ, .caption = "wifeandson.nonoitce222"},
                 .fill = [](CCOKDialog& box) { box.costNotice1("dialog.smelting.text13", runsPrice(), 1); },
                 .lackText = "rider.label.goldNotEnough",
                 .assignsTick = true});
  }

  void offerSale(Metal metal) {
    const auto offer = [metal] {
      return gameText(metal == kIron ? "dialog.smelting.text15" : "dialog.smelting.text14",
                      metalOffer(qualityOf(metal), furnace().amounts[metal]));
    };
    question(this, {.text = offer, .z = kSaleBoxZ, .yes = [this, metal](bool) {
                      askThen(this, Packet_C2S_SellSmelt::of(u8(metal)), [this] { onSold(); });
                    }});
  }

  void onSold() {
    const Packet_S2C_SellSmelt& sale = GlobelValue::s_sellSmelt;
    toast(gameText("dialog.smelting.text16", sale.gained));
    if (sale.what <= kGoldMetal) furnace().amounts[sale.what] = 0;
    showState();
  }

  Sheets sheets_;
  Sprite *board_ = nullptr, *bar_ = nullptr;
  Label *quality_ = nullptr, *progress_ = nullptr, *runs_ = nullptr;
  TickBox *critTick_ = nullptr, *goldTick_ = nullptr;
  MenuItem* buyButton_ = nullptr;
  std::array<Heap, 2> heaps_{};
  Weak<Sprite> fire_;
};

const Door kDoor = door<CSmeltingDialog>("CSmeltingDialog");

}  // namespace
}  // namespace items
