#include "citywar/cities/message_input.h"

#include "platform/java_tools.h"
#include "ui/dialog/window_bases.h"
#include "ui/widgets/button_factories.h"
#include "ui/widgets/text_input.h"

namespace citywar {

namespace {

constexpr int kMostCharacters = 28, kRefusalZ = 100;

// Where the player writes a short message.
class CCMsgInputBox : public CCDialogBase2 {
 public:
  CCMsgInputBox(const std::string& title, const std::string& text, Callback<std::string> entered)
      : callback(std::move(entered)) {
    setTitle(title);
    label(this, "area.msg.prompt", {85, 407}, 22, {240, 240, 153}, kTopLeft, 1);
    picture(this, "UI/a/a166.png", {82, 380}, kTopLeft, 2);
    Menu* buttons = addMenuTo(this, 3);
    const auto addButton = [&](const char* caption, float x, TapCallback tap) {
      buttons
          ->add(CDialogButtonWidget::getButtonItem("c57_1.png", "c57_2.png", "c72_3.png", gameText(caption), 0, 0, 22),
                {x, 120})
          ->setCallback(std::move(tap));
    };
    addButton("comfirm", 200, {this, &CCMsgInputBox::menuOkCallBack});
    addButton("cancel", 450, {this, &ModalLayer::menuCloseCallback});
    textField = add(make<TextFieldTTFDefaultTest>(Size{600, 0}, Align::Left, 24), {}, 4);
    textField->place({90, 370}, kTopLeft, {90, 160, 630, 217});
    textField->setTextCount(kMostCharacters);
    textField->setText(text);
  }

 private:
  void menuOkCallBack() {
    if (GlobelValue::s_isSpecialVersion && JavaTools::userJavaMethodEx("getWordsIsIn", textField->text()) == "true") {
      notice("char.error", kRefusalZ);
      return;
    }
    callback(textField->text());
    removeFromParent();
  }

  Callback<std::string> callback;
  TextFieldTTFDefaultTest* textField;
};

const Door kDoor = door("CCMsgInputBox", [](const Open& open) -> Node* {
  const auto* entered = open.carried<Callback<std::string>>();
  return make<CCMsgInputBox>(jsonText(open.p, "title"), jsonText(open.p, "text"), entered ? *entered : nullptr);
});

}  // namespace

void openMessageInput(const Text& title, const std::string& text, Callback<std::string> entered) {
  Boxed<Callback<std::string>> carried(std::move(entered));
  openWindow("CCMsgInputBox", {.p = jsonOf({{"title", title.str()}, {"text", text}}), .with = &carried});
}

}  // namespace citywar
