#include "config/table_files.h"
#include "pvp/parts.h"
#include "ui/data_tools.h"

namespace pvp {
namespace {

constexpr int kBytesALine = 120;

// What the blessing is and how it grows.
class CCBlessCommand : public ModalLayer {
 public:
  CCBlessCommand() : ModalLayer({.back = "UI/a/a1063.png", .close = nullptr}) {
    const float middle = background->width() / 2;
    label(background, CCDataTools::getNobilityText("nobility.btn.explain"), {middle, background->height() - 35}, 16,
          kPaleYellow);
    button(addMenuTo(background, 12),
           {.looks = "c48",
            .text = CCDataTools::getNobilityText("nobility.btn.close"),
            .at = {middle, 0},
            .colour = kSand},
           {this, &ModalLayer::menuCloseCallback});

    const XmlRecord page = CCDataTools::getXMLRootData(XML_NAME::NobilityText)
                               .children("HyperText")
                               .find("ident", "nobility.lebel.explain");
    for (int line = 0; XmlRecord paragraph : page.children("String")) {
      const int wraps = paragraph.content().size() / kBytesALine;
      textBlock(background, paragraph.content(), {300, 290 - 22 * (line + wraps)}, 16, {255, 253, 212}, {480});
      line += 1 + 2 * wraps;
    }
  }
};

const Door kDoor = door<CCBlessCommand>("CCBlessCommand");

}  // namespace
}  // namespace pvp
