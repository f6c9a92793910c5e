#include "ui/kit/follow.h"

#include "support/robot.h"
#include "ui/kit/figures.h"
#include "ui/kit/kit.h"

namespace {

TEST(Follow, EveryKindOfLabelShowsWhatIsTrueNow) {
  Robot r;
  auto* window = make<Layer>();
  TextNode* const kinds[] = {
      label(window, "notice", {100, 100}, 18), textBlock(window, "notice", {300, 100}, 18, kWhite, {200}),
      figureLabel(window, "0", {500, 100}), captionOf(button(addMenuTo(window), {"c47", "notice", {700, 100}}, {}))};
  int stock = 1;
  for (TextNode* kind : kinds) follow(kind, [&stock] { return std::to_string(stock); });
  const auto allShow = [&](const char* words) {
    return std::all_of(std::begin(kinds), std::end(kinds), [words](TextNode* kind) { return kind->text() == words; });
  };
  EXPECT_TRUE(allShow("1"));  // before it is on stage
  r.show(window);
  stock = 20;
  r.frame();
  EXPECT_TRUE(allShow("20"));
  for (TextNode* kind : kinds) follow(kind, [] { return "sold"; });
  r.frame();
  EXPECT_TRUE(allShow("sold"));
}

}  // namespace
