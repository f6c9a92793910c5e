#include "net/web/game_http.h"
#include "platform/clock.h"
#include "state/globel_value.h"
#include "state/user_data.h"
#include "ui/kit/kit.h"
#include "ui/kit/web_asking.h"
#include "ui/widgets/text_input.h"

namespace lord {
namespace {

constexpr i64 kSecondsBetweenCodes = 60;
enum Action { kAskForCode = 1, kBind = 2 };

// On the panel.
constexpr Piece kLayout[] = {
    picture("d890_1.png", {}, kBottomLeft),
    picture("d890_2.png", {260, 180}),
    label("accountmanager.noticebind1", {125, 99}, 19).boxed(200, 60),
    label("mobile.bind.explain.title", {328, 345}, 18, kWhite, kLeft),
    label("mobile.bind.explain1", {268, 265}, 16, kWhite, kLeft).boxed(340, 90, Align::Left),
    label("mobile.bind.explain2", {268, 200}, 16, kWhite, kLeft).boxed(340, 50, Align::Left),
    label("mobile.bind.explain3", {268, 128}, 16, kWhite, kLeft),
    label("mobile.bind.explain4", {268, 104}, 16, kWhite, kLeft),
    label("mobile.bind.explain5", {268, 80}, 16, kWhite, kLeft),
};

// Binds a phone number to the account, proved by a code that is sent to it.
class CCMobileBindDialog : public ModalLayer {
  using Self = CCMobileBindDialog;

 public:
  CCMobileBindDialog()
      : ModalLayer({.back = "UI/a/a158.png", .dim = 180, .title = "mobile.bind", .closeInset = 0, .menuZ = 10}) {
    addPieces(background, kLayout);
    Sprite* account = addRow("mobile.bind.account", 315);
    label(account, GameUserData::s_vornId, account->contentSize().centre(), 18);
    phone_ = addField(addRow("mobile.bind.mobilenum", 229));
    code_ = addField(addRow("mobile.bind.captchanum", 143));

    const Vec corner = background->boundingBox().origin();
    button(menu, {"c207", "mobile.bind.getcaptchanum", corner + Vec{115, 40}, kAskForCode, 18, {255, 247, 28}},
           {this, &Self::menuItemCallback});
    button(menu, {"c232", "mobile.bind.bind", corner + Vec{435, 40}, kBind}, {this, &Self::menuItemCallback});
    countDown_ = label(background, "", {115, 80}, 18);
    startCountDown();
  }

  void menuItemCallback(Object* sender) {
    if (phone_->text().empty()) return toast("mobile.bind.error3");
    static_cast<Node*>(sender)->tag() == kAskForCode ? askForCode() : bind();
  }

  static int getCaptchaCDtime() {
    const i64 begin = GlobelValue::s_mobileBindTimeCountBegin;
    return begin == 0 ? 0 : std::max<i64>(begin + kSecondsBetweenCodes - clocks::now(), 0);
  }

  void timeCountDown(float) {
    const int left = getCaptchaCDtime();
    countDown_->setVisible(left > 0);
    countDown_->setText(strf("00:00:%02d", left));
    if (left > 0) return;
    GlobelValue::s_mobileBindTimeCountBegin = 0;
    unschedule(&Self::timeCountDown);
  }

  void waitGetBindPhoneCaptcha(float) {
    if (!answered(&Self::waitGetBindPhoneCaptcha) || CCGameHttp::s_BindStatus == 0) return;
    GlobelValue::s_mobileBindTimeCountBegin = 0;
    toast("mobile.bind.error1");
  }

  void waitBindPhoneNum(float) {
    if (!answered(&Self::waitBindPhoneNum)) return;
    if (CCGameHttp::s_BindStatus != 0) return toast("mobile.bind.error2");
    toast("mobile.bind.notice2");
    removeFromParent();
  }

 private:
  Sprite* addRow(const char* caption, float y) {
    label(background, caption, {10, y}, 18, kWhite, kLeft);
    return picture(background, "d890_3.png", {170, y});
  }

  static TextFieldTTFDefaultTest* addField(Sprite* box) {
    auto* field = box->add(make<TextFieldTTFDefaultTest>(18, ""), {});
    field->place({10, box->height() / 2}, kLeft, {{10, 10}, {150, 35}});
    field->setIsOnlyNum(true);
    return field;
  }

  void askForCode() {
    if (getCaptchaCDtime() > 0) return toast("mobile.bind.error6");
    const auto request = [phone = phone_->text()] { return CCGameHttp::sharedGameHttp()->getBindPhoneCaptcha(phone); };
    askWeb(this, request, [this] {
      await(&Self::waitGetBindPhoneCaptcha);
      GlobelValue::s_mobileBindTimeCountBegin = clocks::now();
      startCountDown();
    });
  }

  void bind() {
    if (code_->text().empty()) return toast("mobile.bind.error4");
    if (CCGameHttp::s_mobileBindSmsid.empty()) return toast("mobile.bind.error5");
    const auto request = [phone = phone_->text(), code = code_->text(), smsId = CCGameHttp::s_mobileBindSmsid] {
      return CCGameHttp::sharedGameHttp()->bindPhoneNum(phone, code, smsId);
    };
    askWeb(this, request, [this] { await(&Self::waitBindPhoneNum); });
  }

  // An answer that came after an earlier window had closed must not pass for this one's.
  void await(void (Self::*poll)(float)) {
    CCGameHttp::s_BindResponse = false;
    schedule(poll);
  }

  bool answered(const TimerId& poll) {
    if (!std::exchange(CCGameHttp::s_BindResponse, false)) return false;
    unschedule(poll);
    return true;
  }

  void startCountDown() {
    schedule(&Self::timeCountDown);
    timeCountDown(0);
  }

  TextFieldTTFDefaultTest *phone_, *code_;
  Label* countDown_;
};

const Door kDoor = door<CCMobileBindDialog>("CCMobileBindDialog");

}  // namespace
}  // namespace lord
