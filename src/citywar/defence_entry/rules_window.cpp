#include "citywar/defence/battle_rules.h"
#include "ui/kit/with_files.h"

namespace citywar::defence {
namespace {

constexpr int kRuleTexts[] = {131, 155, 134, 135, 136, 137, 138};

constexpr Piece kLayout[] = {
    picture("UI/a/a495.png", kScreenCentre).scaled(1.5f, 1),
    picture("UI/a/a494.png", {400, 400}),
    label("cities.battle.text130", {400, 400}, 18, kCream),
    button("c48", "cities.battle.text139", {400, 130}, calls<&ModalLayer::menuCloseCallback>),
};

// The rules of the city defence battle.
class CityBattleIntroduce : public ModalLayer {
 public:
  CityBattleIntroduce() {
    withFiles(this, {{"UI/a/a399.png", "UI/a/a494.png", "UI/a/a495.png"}}, &CityBattleIntroduce::resourceCheck);
  }

  void resourceCheck(bool ok, int) {
    if (!loaded(this, ok, Fail::Remove)) return;
    addPieces(this, kLayout);
    for (int i = 0; i < std::ssize(kRuleTexts); ++i)
      label(this, numberedText(kRuleTexts[i]), {70, 350 - 25 * i}, 20, kPaleYellow, kLeft);
  }
};

const Door kDoor = door<CityBattleIntroduce>("CityBattleIntroduce");

}  // namespace
}  // namespace citywar::defence
