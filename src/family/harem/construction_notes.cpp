#include "ui/kit/kit.h"

namespace family {

// What there is to know about building up the home.
class MerryConstructionLayer : public ModalLayer {
 public:
  MerryConstructionLayer() : ModalLayer({.back = "UI/a/a158.png", .close = nullptr}) {
    Sprite* sheet = picture(background, "UI/a/a804.png", background->contentSize().centre(), kCentre, 2);
    button(addMenuTo(sheet, 10), {.looks = "c52", .at = sheet->contentSize().corner()},
           {this, &ModalLayer::menuCloseCallback});
    label(sheet, "wifeandson.headconstruction", {sheet->width() / 2, sheet->height() + 5}, 18, kCream);
    for (int i = 0; i < kLines; ++i) {
      const float y = 330 - 33 * i;
      picture(sheet, "UI/a/a513.png", {40, y});
      textBlock(sheet, gameText(strf("wifeandson.homeconstruction%d", i + 1)), {60, y - 5}, 16, kWhite,
                {700, 0, Align::Left}, kBottomLeft);
    }
  }

 private:
  static constexpr int kLines = 11;
};

static const Door kDoor = door<MerryConstructionLayer>("MerryConstructionLayer");

}  // namespace family
