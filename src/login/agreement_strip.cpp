#include "net/sdk_calls.h"
#include "ui/kit/kit.h"

namespace login {

// The line with the links to the user agreement and the privacy policy.
class VornAgreement : public Layer {
 public:
  static inline bool Vorn_Agree = true;

  VornAgreement(bool showChoice, bool showPrivacy);

  void ItemChooseCallback(Object*) { mark_->setVisible(Vorn_Agree = !Vorn_Agree); }
  void ItemLinkCallback(Object*) { SdkCalls::toPay("file:///android_asset/xieyi.html"); }
  void ItemLinkCallback2(Object*) { SdkCalls::toPay("file:///android_asset/zadPrivacy.html"); }

 private:
  Sprite* mark_;
};

VornAgreement::VornAgreement(bool showChoice, bool showPrivacy) {
  Menu* menu = addMenuTo<MyMenu>(this);
  Node* box = button(menu, {.looks = "c206_1.png", .z = 1}, {this, &VornAgreement::ItemChooseCallback});
  box->setScale(0.5f);
  box->setVisible(showChoice);
  mark_ = picture(box, "d603.png", box->contentSize().centre());
  mark_->setVisible(Vorn_Agree);

  Label* lead = label(this, "newlogin.license.tip1", {box->width() / 2, 0}, 12, kWhite, kLeft);
  lead->setVisible(showChoice);
  float x = lead->boundingBox().right();
  const auto addLink = [&](const char* key, TapCallback tap) {
    auto* link = make<LabelItem>(labelOf(key, 12, kGreen), tap);
    x += menu->add(link, {x + link->width() / 2, 0})->width() + 50;
  };
  addLink("newlogin.license.tip2", {this, &VornAgreement::ItemLinkCallback});
  if (showPrivacy) addLink("newlogin.license.tip.privacy", {this, &VornAgreement::ItemLinkCallback2});
}

// A part of other windows: made with `makeWindow`, and placed by its maker.
static const Door kDoor = door(
    "VornAgreement",
    [](const Open& open) -> Node* {
      auto* strip = make<VornAgreement>(jsonBool(open.p, "showChoice"), jsonBool(open.p, "showPrivacy"));
      strip->setPosition({100, 35});
      return strip;
    },
    R"({"showChoice": true, "showPrivacy": true})");

}  // namespace login
