#include "generals/soul/soul_sub_dialog.h"
#include "protocol/requests/generals.h"
#include "state/for_player.h"
#include "state/player.h"
#include "ui/kit/count_field.h"

namespace generals {
namespace {

enum { kInjectTag = 1, kCancelTag, kPlusTag, kMinusTag, kMostTag };
constexpr int kOutcomeBox = 1;
constexpr int kSoulPerUnit = 5, kStep = 1000;
constexpr i64 kLargestRequest = 2'100'000'000;
constexpr Looks kWideButton{"c47_1.png", "c47_2.png", "c47_3.png"};

// Asks how much soul is to go into the beasts.
class CCNewGeneralSoulInjectDialog : public SoulSubDialog<CCNewGeneralSoulInjectDialog> {
 public:
  void OnInit() override {
    static constexpr Piece kButtons[] = {
        button("c62", "generalsoul.inject1", {625, 300}).font(16, kWhite).tagged(kMostTag),
        button(kWideButton, "generalsoul.inject4", {500, 150}).font(16, kWhite).tagged(kCancelTag),
    };
    Menu* menu = beginBuild();
    AddCmdIdObserver(kOutcomeAnswer);
    Sprite* background = picture(this, "UI/a/a145.png", kScreenCentre);
    addPieces(this, kButtons, {.menu = menu, .byTag = getHandler()});
    addStepButton(menu, kMinusTag, "d386.png", {470, 300});
    addStepButton(menu, kPlusTag, "d388.png", {545, 300});
    button(menu, {kWideButton, "generalsoul.inject3", {300, 150}, kInjectTag, 16, kWhite}, getHandler())
        ->enableWhile({this, [this] { return m_injectAmount != 0; }});
    addAmountField();
    amount_->showLineIn(label(background, {}, {background->width() / 2, 112}, 18));
  }

  void OnClick(int tag) override {
    switch (tag) {
      case kInjectTag: return inject();
      case kCancelTag: return Close();
      case kPlusTag: return amount_->set(std::min(amount_->value() + kStep, kLargestRequest));
      case kMinusTag: return amount_->set(amount_->value() - kStep);
      case kMostTag: return amount_->set(kLargestRequest);
    }
  }

  bool OnCmdIdObserver(int cmdId) override {
    if (cmdId == kOutcomeAnswer) closeWithOutcome(kOutcomeBox, "generalsoul.text15_1", injected_ * kSoulPerUnit);
    return true;
  }

  void TextFieldWuHunNumCallback(int num) {
    logDebug(" CCNewGeneralSoulInjectDialog::TextFieldWuHunNumCallback num=%d", num);
    m_injectAmount = amount_->rule().clamp(num);
  }

 private:
  void addStepButton(Menu* menu, int tag, const char* sign, Vec at) {
    SpriteItem* item = button(menu, {.looks = "c63", .at = at, .tag = tag}, getHandler());
    picture(item, sign, item->contentSize().centre(), kCentre, 1);
  }

  void addAmountField() {
    constexpr Rect kBox{170, 272.5, 260, 55};
    picture(this, "UI/a/a318.png", {300, 300})->stretchTo(kBox.size());
    amount_ = countField(
        this, {.start = 0,
               .least = 0,
               .most = [] { return player::soul() / kSoulPerUnit; },
               .digits = 500,
               .line = [](i64 amount) { return gameText("generalsoul.inject2", amount * kSoulPerUnit, amount); }});
    amount_->addInput({300, 300}, kBox, 20, kCentre);
    amount_->whenTyped = [this](i64 typed) {
      TextFieldWuHunNumCallback(int(std::min<i64>(typed, std::numeric_limits<int>::max())));
      return m_injectAmount;
    };
    amount_->onChange({this, &CCNewGeneralSoulInjectDialog::onAmount});
  }

  void onAmount(i64 amount) { m_injectAmount = amount; }

  void inject() {
    injected_ = std::min(amount_->value(), kLargestRequest);
    if (injected_ == 0) return;
    Protocol::Packet_C2S_GeneralSoulLevelUp::of(u32(injected_)).send();
  }

  static inline ForPlayer<i64> injected_;  // the answer may come to the next dialog
  i64 m_injectAmount = 0;
  CountField* amount_ = nullptr;
};

const Door kDoor = door<CCNewGeneralSoulInjectDialog>("CCNewGeneralSoulInjectDialog");

}  // namespace
}  // namespace generals
