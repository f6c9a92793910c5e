#include "platform/java_tools.h"
#include "protocol/account.h"
#include "protocol/requests/tasks.h"
#include "state/channel.h"
#include "state/globel_value.h"
#include "ui/kit/kit.h"
#include "ui/widgets/text_input.h"

namespace lord {
namespace {

constexpr size_t kLongestWholeCode = 49, kShortenedCode = 40;
constexpr const char* kRewardGreen = "0x33cc00";
constexpr Vec kAboveField{400, 320}, kFieldAt{219, 291};
constexpr Size kFieldSize{270, 35};

// In the order in which they are told.
constexpr struct {
  int slot, text;
} kRewards[] = {{0, 5}, {1, 6},   {10, 29}, {3, 11},  {4, 12},  {5, 13},  {6, 14},  {7, 15},  {8, 16}, {9, 17},
                {2, 7}, {11, 18}, {12, 19}, {13, 20}, {14, 21}, {15, 22}, {16, 23}, {17, 24}, {18, 25}};

// A field for a code, with buttons to paste and to redeem it.
class CodeWindow : public ModalLayer {
 public:
  void menuCopyCallback() {
    field->setText(JavaTools::getInfo("getClipInfo"));
    toast("dialog.gift.text9", kRewardGreen, kAboveField);
  }

  void listener(float) { field->field()->setShownPart({{}, kFieldSize}); }
  virtual void menuOkCallback() = 0;

 protected:
  CodeWindow(const Text& prompt, float promptX)
      : ModalLayer({.back = "UI/a/a328.png", .at = {400, 290}, .closeAt = {609, 369}}) {
    label(this, prompt, {promptX, 347}, 18, kPaleYellow);
    picture(this, "UI/a/a356.png", {360, 305});
    field = add(make<TextFieldTTFDefaultTest>(24, ""), {});
    field->place(kFieldAt, kBottomLeft, {kFieldAt, kFieldSize});
    paste = button(menu, {"c65", "dialog.gift.text2", {545, 305}}, {this, &CodeWindow::menuCopyCallback});
    button(menu, {"c48", "dialog.gift.text3", {400, 250}}, {this, &CodeWindow::menuOkCallback});
    schedule(&CodeWindow::listener, 0.1f);
  }

  TextFieldTTFDefaultTest* field;
  MenuItem* paste;
};

// Redeems a gift code with the game server.
class CCGiftDrawDialog : public CodeWindow {
 public:
  CCGiftDrawDialog() : CodeWindow("dialog.gift.text1", 280) { paste->setVisible(!onChannel({"zadTV"})); }

  void menuOkCallback() override {
    Protocol::Packet_C2S_ExternalAccountGiftPay request;
    request.code = field->text();
    if (request.code.size() > kLongestWholeCode) request.code.resize(kShortenedCode);
    ask(this, request, &CCGiftDrawDialog::waitRes);
  }

  void waitRes(float) {
    if (!take<Protocol::Packet_S2C_ExternalAccountGiftPay>(this)) return;
    const auto& gift = GlobelValue::giftPay;
    if (gift.result != 0) return toast(gameText(strf("dialog.gift.error%d", gift.result)), kToastRed, kAboveField);
    for (const auto [slot, text] : kRewards) {
      if (gift.amounts[slot] != 0) showRewardStr(gameText(strf("dialog.gift.text%d", text)), gift.amounts[slot]);
    }
  }

  static void showRewardStr(const std::string& text, int amount) { toast(text + std::to_string(amount), kRewardGreen); }
};

// Redeems a coupon of the messenger platform, through the phone.
class CCActivationCodeDialog : public CodeWindow {
 public:
  CCActivationCodeDialog() : CodeWindow(std::string("쿠폰 번호를 입력해 주세요"), 300) {}

  void menuOkCallback() override {
    JavaTools::setInfo("kaKaoGetActivationCode", field->text());
    schedule(&CCActivationCodeDialog::waitRes);
  }

  void waitRes(float) {
    const std::string verdict = JavaTools::getInfo("getActivationCodeJson");
    if (verdict.empty()) return;
    unschedule(&CCActivationCodeDialog::waitRes);
    logDebug("%s", verdict.c_str());
    notice(verdict);
  }
};

const Door kGiftDoor = door<CCGiftDrawDialog>("CCGiftDrawDialog");
const Door kCouponDoor = door<CCActivationCodeDialog>("CCActivationCodeDialog");

}  // namespace
}  // namespace lord
