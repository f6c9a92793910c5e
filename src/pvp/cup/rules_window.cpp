#include "pvp/parts.h"

namespace pvp {
namespace {

constexpr Piece kPage[] = {
    picture("d610.png", {150, 420}),
    label("dialog.challenge.intro.text1", {200, 420}, 18, kPaleYellow),
    label("dialog.challenge.intro.text2", {380, 395}, 18, kCream),
    label("dialog.challenge.intro.text3", {255, 375}, 18, kCream),
    picture("d699.png", {400, 260}).scaled(1.2f, 1),
    picture("d610.png", {150, 140}),
    label("dialog.challenge.intro.text4", {200, 140}, 18, kPaleYellow),
    label("dialog.challenge.intro.text5", {403, 104}, 18, kCream).boxed(480, 40, Align::Left),
    label("dialog.challenge.intro.text6", {398, 78}, 18, kCream),
    label("dialog.challenge.intro.text7", {128, 53}, 18, kCream, kLeft),
    label("dialog.challenge.intro.text8", {128, 33}, 18, kCream, kLeft),
};
constexpr int kFirstCell = 60, kColumns = 6, kLines = 8;

// The cup's rules, with its table of prizes.
class CCChallengeIntroDialog : public ModalLayer {
 public:
  CCChallengeIntroDialog() : ModalLayer({.back = "UI/a/a366.png"}) {
    addPieces(this, kPage);
    for (int i = 0; i < kColumns * kLines; ++i) {
      const std::string key = strf("dialog.challenge.intro.text%d", kFirstCell + i);
      label(this, gameText(key), {200 + 80 * (i / kLines), 347 - 25 * (i % kLines)}, 18,
            colourOf(TextTools::getGameStringColor(key)));
    }
  }
};

const Door kDoor = door<CCChallengeIntroDialog>("CCChallengeIntroDialog");

}  // namespace
}  // namespace pvp
