#include "citywar/defence/battle_rules.h"

#include "state/client_records.h"
#include "state/containers.h"
#include "state/globel_value.h"
#include "state/own_player.h"
#include "state/player.h"
#include "ui/data_tools.h"
#include "ui/flows/quit_box.h"
#include "ui/kit/countdown.h"

namespace citywar::defence {
namespace {

auto& lineUp() { return GlobelValue::s_cityBattleFormation.players; }

bool standsOn(std::vector<std::string> (*cellsOfSide)(bool firstSide)) {
  const Protocol::Player* own = ownFighter();
  return own && holds(autoplay::cellsOf(cellsOfSide(own->side == 1)), cellOf(*own));
}

}  // namespace

std::vector<Cell> campOf(int side) { return autoplay::cellsOf(CCDataTools::getCityBattleHomes(side == 1)); }

const Protocol::Player* fighterOf(u64 playerId, std::string_view serverName) {
  return findIf(lineUp(), [&](const auto& each) { return each.playerId == playerId && each.serverName == serverName; });
}

const Protocol::Player* ownFighter() {
  return findIf(lineUp(), [](const auto& each) { return isMeByServerName(each.playerName, each.serverName); });
}

std::string nameOf(u64 playerId, std::string_view serverName) {
  const Protocol::Player* fighter = fighterOf(playerId, serverName);
  return fighter ? std::string(fighter->playerName) : "";
}

bool isOnOwnCampCell() { return standsOn(CCDataTools::getCityBattleHomes); }
bool isOnOwnRebornCell() { return standsOn(CCDataTools::getCityBattleReborns); }

i64 battlePoints() {
  return GlobelValue::s_cityBattleField.coin + (now() - GlobelValue::s_cityBattleMoveCDTimes.fieldStamp);
}

i64 oneKeyPrice(int vip, int cityLevel) {
  constexpr int kFreeVip = 8, kFreeLevel = 150;
  return vip >= kFreeVip || cityLevel >= kFreeLevel ? 0 : 20;
}

int sellValue(int itemId) {
  int paid = 0;
  for (int level = itemId / kLevelsPerChain * kLevelsPerChain + 1; level <= itemId; ++level)
    paid += CCDataTools::getCityBattleItem(level).integer("cost");
  return paid * 4 / 5;
}

int gateHealth(int gateId) {
  const auto gate = GlobelValue::s_cityBattleHealth.find(gateId);
  return gate == GlobelValue::s_cityBattleHealth.end() ? 0 : gate->second;
}

FightNews newsOf(const Protocol::Packet_S2C_CityDefenseBattleFightResult& fight) {
  constexpr int kAttackerWon = 3, kDrawn = 5, kAgainstRobber = 52, kAttacking = 55, kAttacked = 58;
  if (fight.result < kAttackerWon || fight.result > kDrawn) return {};
  const int first = fight.serverName.empty() ? kAgainstRobber : fight.kind == 1 ? kAttacking : kAttacked;
  const bool won = (fight.result == kAttackerWon) != (first == kAttacked);
  const char* colour = won ? kToastGreen : kToastRed;
  return {config::fillMarkers(numberedText(first + fight.result - kAttackerWon),
                              {nameOf(fight.playerId, fight.serverName)}),
          fight.result == kDrawn ? kToastYellow : colour};
}

std::string numberedText(int number) { return TextTools::getGameString(strf("cities.battle.text%d", number)); }

std::string equipmentPicture(int itemId) { return "Image/" + CCDataTools::getCityBattleItem(itemId).text("icon"); }

void leaveForCity() { go(kCityScene, {.fade = 0.5f}); }

void askToEndGame(Object* owner) { askToQuit(owner, {.z = 1011, .tag = 1000287}); }

}  // namespace citywar::defence
