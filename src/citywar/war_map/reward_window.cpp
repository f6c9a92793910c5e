#include "citywar/war_map/war_bar.h"
#include "citywar/war_map/war_guide.h"
#include "citywar/war_map/war_map.h"

namespace citywar {

namespace {

std::string figureOrDashes(u32 number) { return number ? figure(number) : "--"; }

// What the war has brought the player.
class WarFightReward : public ModalLayer {
 public:
  WarFightReward() : ModalLayer({.back = "UI/a/a495.png", .close = nullptr}) {
    noteWarEnded();
    background->setScaleX(1.3f);
    button(menu, {"c48", "worldfight.label.text323", {400, 140}}, {this, &ModalLayer::menuCloseCallback});
    if (GlobelValue::s_worldCityOver.winnerMaster != 0) {
      picture(this, sideEmblem(ownSide()), {200, 340});
      picture(this, GlobelValue::s_worldCityOver.winnerMaster == ownSide() ? "d778_1.png" : "d778_3.png", {300, 385});
    } else {
      label(this, "worldfight.label.text329", {400, 370}, 26, kGreen);
    }
    const Run rows[] = {{"112", kGold},
                        {figureOrDashes(GlobelValue::s_wordCityRankList.ownRank), kGold},
                        {figureOrDashes(GlobelValue::s_worldCityOver.overValue), {255, 153, 204}},
                        {figure(warFood()), {104, 204, 255}},
                        {figure(standing().contribution), {104, 204, 153}}};
    BitmapLabel* values[std::size(rows)];
    for (int i = 0; const Run& row : rows) {
      const Vec at{350 - 20 * i, 330 - 30 * i};
      label(this, numberedText(342 + i), at, 18, kCream);
      values[i] = digits(this, row.text.str(), kWhiteDigits, 0.4f, at + Vec{100, 0}, kLeft);
      values[i++]->setColour(row.colour);
    }
    // So far it is the one with which he came to the map, or that of the list which he read last.
    askThen(this, Packet_C2S_WorldCityRankList::of(ownSide(), 1),
            [rank = values[1]] { rank->setText(figureOrDashes(GlobelValue::s_wordCityRankList.ownRank)); });
  }

  // The covered map watches for the war's end too, and leads on to the city.
  void menuCloseCallback(Object*) override {
    if (runningSceneIs(kWarMapScene)) return WarFightUILayer::backToMainCity();
    if (!runningSceneIs("WarFightResScene") && !runningSceneIs("WarFightBattleFieldScene")) return removeFromParent();
    WarFightUILayer::s_warRewardShown = true;
    goBack();
  }
};

const Door kDoor = door<WarFightReward>("WarFightReward");

}  // namespace

}  // namespace citywar
