#include "minigames/red_envelopes/envelopes.h"
#include "ui/kit/kit.h"
#include "ui/kit/with_files.h"

namespace minigames {

namespace {

constexpr int kRules = 6;
constexpr Piece kLayout[] = {
    picture("UI/a/a495.png", kScreenCentre).scaled(1.5f, 1),
    picture("UI/a/a494.png", {400, 400}),
    label("redEnvelopeIntroduce.title", {400, 400}, 18, kCream),
    button("c48", "redEnvelopeIntroduce.quick", {400, 130}, calls<&ModalLayer::menuCloseCallback>).scaled(0.9f),
};

// The rules of the red envelopes.
class RedEnvelopeIntroduce : public ModalLayer {
 public:
  RedEnvelopeIntroduce() {
    withFiles(this, {{"UI/a/a399.png", "UI/a/a494.png", "UI/a/a495.png"}}, &RedEnvelopeIntroduce::resourceCheck);
  }

 private:
  void resourceCheck(bool ok, int) {
    if (!loaded(this, ok)) return;
    addPieces(this, kLayout);
    for (int rule = 0; rule < kRules; ++rule) {
      textBlock(this, gameText(strf("redEnvelopeIntroduce.text%02d", rule + 1)), {200, 350 - 30 * rule}, 20,
                kPaleYellow, {700, 0, Align::Left}, kBottomLeft);
    }
    closeRedEnvelope(this);
  }
};

const Door kDoor = door<RedEnvelopeIntroduce>("RedEnvelopeIntroduce");

}  // namespace

}  // namespace minigames
