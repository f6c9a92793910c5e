/*
 * Fills a window with a scrollable column of explanatory lines about three capitals, followed by a
 * closing section. The background image is requested first, and the text is built only once that
 * request has succeeded.
 */
#include "ui/kit/kit.h"
#include "ui/kit/with_files.h"
#include "ui/widgets/scroll_views.h"

namespace family {
namespace {

// What the cities are good for.
class RedChildCityListLayer : public ModalLayer {
 public:
  RedChildCityListLayer() { withFiles(this, {{"UI/a/a661.png"}}, &RedChildCityListLayer::resCheck); }

 private:
  void resCheck(bool ok, int) {
    if (!loaded(this, ok, Fail::Remove)) return;
    addFrame({.back = "UI/a/a661.png", .close = "c272", .closeInset = 10});
    PBScrollView* view = background->add(PBScrollView::create({540, 350}), {10, 20});
    view->setDirection(ScrollView::kVertical);
    const auto line = [view](const std::string& key, Colour colour = kWhite) {
      view->addBottomContent(labelOf(gameText("wifeandson.advance." + key), 16, colour, {500, 0, Align::Left}));
    };
    // Each capital gets four lines, the coloured heading first. For capital 1 the keys end in
    // city.detail1, detail1_2, detail4 and detail1_1; detail4 is the same text each time.
    for (int capital = 1; capital <= 3; ++capital) {
      line(strf("city.detail%d", capital), {153, 0, 255});
      line(strf("detail%d_2", capital));
      line("detail4");
      line(strf("detail%d_1", capital));
    }
    line("detail5", {51, 204, 255});
    line("detail4");
    line("detail6");
    line("detail4");
    view->scrollToStart();
  }
};

const Door kDoor = door<RedChildCityListLayer>("RedChildCityListLayer");

}  // namespace
}  // namespace family
