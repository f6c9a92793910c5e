#include "config/xml_config.h"
#include "ui/kit/kit.h"

namespace generals {
namespace {

constexpr Colour kInk{204, 255, 153};

// What a recommended formation is good for.
class CCNewHandBookFormationIntroduceLayer : public ModalLayer {
 public:
  explicit CCNewHandBookFormationIntroduceLayer(int formationId)
      : ModalLayer({.back = "UI/a/a317.png", .close = nullptr}) {
    const XmlRecords lines = config::table(XML_NAME::ManualText)
                                 .children("HyperText")
                                 .find("ident", strf("main.formation.formationDesc%d", formationId))
                                 .children("String");
    std::string body;
    for (int i = 1; i < lines.count(); ++i) body += lines[i].content();

    const Vec middle = background->contentSize().centre();
    label(background, "newhandbook.formation4", {middle.x, background->height() - 2}, 18, kWhite, kTop);
    textBlock(background, lines.first().content(), middle + Vec{0, 40}, 20, kInk, {300});
    // A long one grows downwards, not over its heading.
    textBlock(background, body, middle + Vec{0, 12}, 20, kInk, {300, 0, Align::Left}, kTop);
    button(addMenuTo(background), {"c47", "newhandbook.formation5", {middle.x, 30}},
           {this, &CCNewHandBookFormationIntroduceLayer::CloseCallBack});
  }

  void CloseCallBack(Object*) { removeFromParent(); }
};

const Door kDoor = door(
    "CCNewHandBookFormationIntroduceLayer",
    [](const Open& o) -> Node* { return make<CCNewHandBookFormationIntroduceLayer>(jsonInt(o.p, "formationId")); },
    R"({"formationId": 1})");

}  // namespace
}  // namespace generals
