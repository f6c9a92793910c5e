#include "crossserver/city_battle/battle_field.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/kit/kit.h"

namespace crossserver {
namespace {

// How the city battle ended for the player's country, and what it brought him.
class CSBattleResultLayer : public ModalLayer {
 public:
  CSBattleResultLayer() : ModalLayer({.back = "UI/a/a495.png", .close = nullptr}) {
    if (const auto* own = field::looksOf(player::country())) picture(this, own->emblem, {319, 327});
    const int result = GlobelValue::s_csResult;
    picture(this, result == 2 ? "d778_2.png" : result == 3 ? "d778_3.png" : "d778_1.png", {435, 336});
    button(addMenuTo(this), {"c208", "cs.battle.text17", {401, 86}}, {this, [] { field::leaveBattle(); }});

    const auto& gains = GlobelValue::s_csFinalReward;
    auto ranked = [](const char* key, u32 rank) {
      return gameText(key) + std::to_string(rank) + gameText("cs.battle.text13");
    };
    addLine(269, "cs.battle.text11", gains.countryCredit);
    addLine(244, ranked("cs.battle.text12", gains.creditRank), gains.playerCredit);
    addLine(214, ranked("cs.battle.text14", gains.beatRank), gains.winningNumber);
    addLine(184, "cs.battle.text15", gains.soul);
    addLine(154, "cs.battle.text16", gains.politicalAchievement);
    addLine(124, "cs.battle.text61", gains.bonus);
  }

 private:
  void addLine(float y, const Text& caption, u32 value) {
    add(make<MultiColourLabel>(std::vector<Run>{{caption, kCream}, {std::to_string(value), kGold}}, 18), {326, y})
        ->setAnchor(kLeft);
  }
};

const Door kDoor = door<CSBattleResultLayer>("CSBattleResultLayer");

}  // namespace
}  // namespace crossserver
