#include "protocol/sea_aggression.h"
#include "state/globel_value.h"
#include "ui/data_tools.h"
#include "ui/items/label_line.h"
#include "ui/kit/kit.h"

namespace sea {
namespace {

constexpr Colour kFigureColour{255, 255, 51};

// What the player has won against the pirates.
class CCKjhdResultLayer : public ModalLayer {
 public:
  CCKjhdResultLayer() : ModalLayer({.back = "UI/a/a399.png", .at = {400, 220}, .close = nullptr}) {
    picture(this, "d778_1.png", {400, 320}, kCentre, 1);
    button(menu, {.looks = "c47", .text = "dialog.dynamic.text2", .at = {400, 120}, .colour = {255, 255, 102}},
           {this, &ModalLayer::menuCloseCallback});
    int row = 0;
    for (u32 figure : GlobelValue::seaResult.figures)
      label(this, std::to_string(figure), addCaption(row++), 16, kFigureColour, kLeft);
    for (const auto& prize : GlobelValue::seaResult.prizes) {
      const Vec at = addCaption(row++);
      const XmlRecord item = CCDataTools::getItemInfo(prize.itemId);
      if (!item) continue;
      Label* name = label(this, item.text("name"), at, 16, qualityColour(item.integer("qualityType")), kLeft);
      labelAfter(name, std::to_string(prize.count), 16, kFigureColour);
    }
    setY(kDesignSize.height * screenScale().y);
    runAction(act::elasticOut(act::moveTo(2, {})));
  }

 private:
  // Returns where the row's value starts.
  Vec addCaption(int row) {
    const Vec at{row % 2 ? 520 : 290, 285 - 25 * (row / 2)};
    label(this, gameText(strf("kjhd.text%d", 103 + row)), at, 16, kCream, kRight);
    return at;
  }
};

const Door kDoor = door<CCKjhdResultLayer>("CCKjhdResultLayer");

}  // namespace
}  // namespace sea
