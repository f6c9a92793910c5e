#include "generals/handbook/evaluations.h"
#include "platform/java_tools.h"
#include "protocol/requests/generals.h"
#include "ui/kit/kit.h"
#include "ui/widgets/text_input.h"

namespace generals {
namespace {

enum Tag { kClose, kSubmit };
constexpr size_t kMostBytes = 150;
constexpr int kNoticeZ = 333;

// Where the player writes what he thinks of a formation.
class CCNewHandBookMakeEvaluateLayer : public ModalLayer {
 public:
  CCNewHandBookMakeEvaluateLayer(int formationId, CCNewHandBookFormationEvaluateLayer* page)
      : ModalLayer({.back = "UI/a/a848.png", .close = nullptr}), formationId_(formationId), page_(page) {
    const Vec corner = background->contentSize().corner();
    label(background, "newhandbook.evaluate6", {corner.x / 2, corner.y - 4}, 16, kCream, kTop);
    label(background, "newhandbook.evaluate7", {20, 85}, 16, kCream, kLeft);

    Sprite* box = picture(background, "UI/a/a953.png", corner / 2 + Vec{0, 20});
    input_ = box->add(make<TextFieldTTFDefaultTest>(20, ""), {});
    input_->field()->setBox({350, 0}, Align::Left);
    input_->place({20, box->height() - 20}, kTopLeft, {{}, box->contentSize()});

    Menu* buttons = addMenuTo(background, 1);
    const TapCallback byTag{this, &CCNewHandBookMakeEvaluateLayer::MenuItemCallBack};
    button(buttons, {.looks = "c52", .at = corner - Vec{10, 10}, .tag = kClose}, byTag);
    button(buttons, {"c47", "newhandbook.evaluate8", {corner.x / 2, 40}, kSubmit}, byTag);
  }

  void MenuItemCallBack(Object* sender) {
    static_cast<Node*>(sender)->tag() == kSubmit ? submit() : removeFromParent();
  }

  void waitMakeEvaluate(float) {
    if (!take<Protocol::Packet_S2C_FormationEvaluateBack>(this)) return;
    if (page_) page_->RequestInfo();
    removeFromParent();
  }

 private:
  void submit() {
    const std::string text = input_->text();
    if (JavaTools::userJavaMethodEx("getWordsIsIn", text) == "true") {
      notice("player.role.named.error", kNoticeZ);
    } else if (text.size() > kMostBytes) {
      notice("newhandbook.evaluate9", kNoticeZ);
    } else {
      ask(this, Protocol::Packet_C2S_FormationEvaluate::of(formationId_, text),
          &CCNewHandBookMakeEvaluateLayer::waitMakeEvaluate);
    }
  }

  int formationId_;
  Weak<CCNewHandBookFormationEvaluateLayer> page_;
  TextFieldTTFDefaultTest* input_;
};

const Door kDoor = door(
    "CCNewHandBookMakeEvaluateLayer",
    [](const Open& o) -> Node* {
      return make<CCNewHandBookMakeEvaluateLayer>(jsonInt(o.p, "formationId"),
                                                  dynamic_cast<CCNewHandBookFormationEvaluateLayer*>(o.opener));
    },
    R"({"formationId": 1})");

}  // namespace
}  // namespace generals
