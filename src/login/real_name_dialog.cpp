/*
 * Collects a name and an identity number, sends them to the account service and polls for its
 * verdict. A tap on the sure button starts the request through CCGameHttp and schedules
 * waitAuthentication(), which reads the shared status once the response flag is up. A refusal
 * leaves the dialog open for another try. Success removes it and hands over to GameTimeLimit,
 * which may then stop a minor.
 */
#include "login/form_rows.h"
#include "login/play_time.h"
#include "net/web/game_http.h"
#include "platform/clock.h"
#include "ui/kit/kit.h"

namespace login {

// Asks for the player's real name and identity-card number, which the law requires.
class TrueAuthenticationDialog : public ModalLayer {
 public:
  static TrueAuthenticationDialog* create(std::string account) {
    return make<TrueAuthenticationDialog>(std::move(account));
  }
  explicit TrueAuthenticationDialog(std::string account);

  void ItemMenuCallback(Object* sender);
  void waitAuthentication(float);

 private:
  MyTxField* addRow(const char* caption, float y);

  std::string account_;
  MyTxField *name_, *number_;
};

namespace {

enum ButtonTag { kCancelTag, kOkTag };

constexpr int kPriority = -120;
constexpr Colour kMint{184, 255, 227};

// The days of grace in which the dialog could be put off.
bool mayPutOff() {
  const std::tm today = clocks::local(clocks::now());
  return today.tm_year + 1900 <= 2019 && today.tm_mday <= 30;
}

// The account services differ in their word for yes. Only a real server can confirm that neither is one for no.
bool registered(int status) { return status == 0 || status == 1; }

const Door kDoor = door(
    "TrueAuthenticationDialog",
    [](const Open& open) -> Node* { return TrueAuthenticationDialog::create(jsonText(open.p, "account")); },
    R"({"account": "liubei"})");

}  // namespace

TrueAuthenticationDialog::TrueAuthenticationDialog(std::string account)
    : ModalLayer({.back = "UI/a/a1342.png", .touch = kPriority, .close = nullptr}), account_(std::move(account)) {
  const Size frame = background->contentSize();
  textBlock(background, "auth.text1", {frame.width / 2, frame.height - 40}, 14, kMint,
            {frame.width - 80, 0, Align::Left}, kTop);
  name_ = addRow("auth.name", 140);
  number_ = addRow("auth.account", 90);

  Menu* buttons = addMenuTo<MyMenuHighProperty>(background);
  // Both buttons share this callback, which tells them apart by their tags.
  const TapCallback tap{this, &TrueAuthenticationDialog::ItemMenuCallback};
  button(buttons, {"c48", "auth.sure", {frame.width * 0.25, 40}, kOkTag, 16, kPaleYellow, 1}, tap);
  button(buttons, {"c47", "cancel", {frame.width * 0.75, 40}, kCancelTag, 16, kPaleYellow, 1}, tap);
}

MyTxField* TrueAuthenticationDialog::addRow(const char* caption, float y) {
  Sprite* row = picture(background, "UI/a/a1352.png", {background->width() / 2, y});
  label(row, caption, {50, row->height() / 2}, 14, kMint);
  // Caption and field are children of the row's picture, so their positions are relative to it.
  auto* field = row->add(make<MyTxField>(18, ""), {});
  field->place({120, row->height() / 2}, kLeft, {100, 0, 270, row->height()});
  return field;
}

void TrueAuthenticationDialog::ItemMenuCallback(Object* sender) {
  if (senderTag(sender) == kCancelTag) {
    // When mayPutOff() is false this button does nothing, and the dialog stays until the check
    // succeeds.
    if (mayPutOff()) removeFromParent();
  } else if (CCGameHttp::sharedGameHttp()->AuthenticationName(account_, name_->text(), number_->text())) {
    // A true result means the request is under way, not that the name was accepted; the verdict is
    // awaited by polling.
    schedule(&TrueAuthenticationDialog::waitAuthentication);
  } else {
    toast("net.busy");
  }
}

void TrueAuthenticationDialog::waitAuthentication(float) {
  if (!CCGameHttp::s_AuthenticationResponse) return;
  // Stops the polling before the status is read, so a response is handled once whatever the
  // result.
  unschedule(&TrueAuthenticationDialog::waitAuthentication);
  const int status = CCGameHttp::s_AuthenticationStatus;
  if (!registered(status)) {
    // A status from the service adds a text of its own: 3 shows auth.fail followed by auth.fail3.
    // kNoStatus shows the general text alone.
    const bool answered = status != CCGameHttp::kNoStatus;
    return toast(gameText("auth.fail") + (answered ? gameText(strf("auth.fail%d", status)) : ""));
  }
  toast("auth.suc");
  removeFromParent();
  // Static, so it needs nothing of the dialog just removed, and its own message goes to the
  // running scene.
  GameTimeLimit::limitTime();
}

}  // namespace login
