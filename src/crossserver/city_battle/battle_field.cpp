#include "crossserver/city_battle/battle_field.h"

#include "config/lookups/cross_server_lookups.h"
#include "protocol/requests/cross_server.h"
#include "state/client_records.h"
#include "state/globel_value.h"
#include "state/own_player.h"
#include "state/player.h"
#include "ui/kit/kit.h"

namespace crossserver::field {
namespace {

using G = GlobelValue;
using Tables = CrossServerLookups;

constexpr CountryLooks kLooks[] = {
    {"GZ012_1_1.png", "GZ024.png", "GZ012_2_%02d.png", "d773_1.png", "d880_2.png", "cs.battle.text55",
     "GZ023_%02d.png"},
    {"GZ010_1_1.png", "GZ026.png", "GZ010_2_%02d.png", "d773_3.png", "d880_3.png", "cs.battle.text56",
     "GZ021_%02d.png"},
    {"GZ011_1_1.png", "GZ025.png", "GZ011_2_%02d.png", "d773_4.png", "d880_1.png", "cs.battle.text57",
     "GZ022_%02d.png"},
};
constexpr std::pair<std::string_view, Tile> kDirections[] = {
    {"left", {-1, 0}}, {"right", {1, 0}}, {"top", {0, -1}}, {"bottom", {0, 1}}};

int valueOf(const std::map<i32, i32>& byMap, int mapId) { return byMap.contains(mapId) ? byMap.at(mapId) : 0; }

}  // namespace

City::City(int mapId)
    : id(mapId),
      name(Tables::getSmallMapInfo(mapId).text("name")),
      movable(autoplay::cellsOf(Tables::getCSBattleMoveAbleTile(mapId))),
      water(autoplay::cellsOf(Tables::getCSBattleWaterTile(mapId))),
      camp(autoplay::cellsOf(Tables::getCSBattleCamp(mapId))),
      reborn(autoplay::cellsOf(Tables::getCSBattleReborns(mapId))),
      observe(autoplay::cellsOf(Tables::getCSBattleObserve(mapId))) {
  for (XmlRecord row : Tables::getCSBattleGateInfo(mapId)) {
    Gate gate{{row.integer("x"), row.integer("y")}, {row.integer("toX"), row.integer("toY")}, row.integer("toMapId")};
    if (!isOnField(gate.at) || !isMap(gate.toMapId)) continue;
    for (auto [word, step] : kDirections) {
      if (row.text("dir") == word) gate.exit = {gate.at.x + step.x, gate.at.y + step.y};
    }
    gates.push_back(gate);
  }
}

bool City::isOwn() const { return isOwnMap(id); }

bool City::holdsEnemies(Tile tile) const {
  const Protocol::Cell cell = armiesOn(id, tile);
  return cell.armies != 0 && cell.countryId != player::country();
}

const Gate* City::gateAt(Tile tile) const {
  const auto found = std::find_if(gates.begin(), gates.end(), [&](const Gate& gate) { return gate.at == tile; });
  return found == gates.end() ? nullptr : &*found;
}

const std::vector<Tile>& allTiles() {
  static const std::vector<Tile> tiles = [] {
    std::vector<Tile> all;
    for (int i = 0; i < kSide * kSide; ++i) all.push_back({i / kSide, i % kSide});
    return all;
  }();
  return tiles;
}

Protocol::Cell armiesOn(int mapId, Tile tile) {
  return isMap(mapId) && isOnField(tile) ? G::s_csMapCells[(mapId * kSide + tile.x) * kSide + tile.y]
                                         : Protocol::Cell{};
}

int ownerOf(int mapId) { return valueOf(G::s_csMapIdAndBelongToCountryId, mapId); }
bool isOwnMap(int mapId) { return ownerOf(mapId) == player::country(); }
int defenceOf(int mapId) { return valueOf(G::s_csCityLifeNumMap, mapId); }
int fullDefenceOf(int mapId) { return Tables::getSmallMapInfo(mapId).integer("defCount"); }

const CountryLooks* looksOf(int country) { return country >= 1 && country <= 3 ? &kLooks[country - 1] : nullptr; }

bool owns(int skill) { return skill >= 1 && size_t(skill) <= G::cs_curSkills.size() && G::cs_curSkills[skill - 1]; }

void setOwned(int skill, bool owned) {
  G::cs_curSkills.resize(std::size(kSkills));
  if (skill >= kRushCar && skill <= kRepair) G::cs_curSkills[skill - 1] = owned;
}

bool restsAfterMove() {
  if (G::cs_battleMoveCDTimes.getMoveLeftTime() < 1) return false;
  toast("cs.battle.text19", kToastYellow);
  return true;
}

std::vector<std::string> fightTexts(const Protocol::Packet_S2C_CrossServerBattleFightNotice& fight) {
  constexpr const char* kAsAttacker[] = {"cs.battle.text41", "cs.battle.text42", "cs.battle.text43"};
  constexpr const char* kAsDefender[] = {"cs.battle.text44", "cs.battle.text45", "cs.battle.text46"};
  std::vector<std::string> texts;
  if (fight.fightResult >= std::size(kAsAttacker)) return texts;
  if (isMe(fight.attackerName)) texts.push_back(gameText(kAsAttacker[fight.fightResult], fight.defenserName));
  if (isMe(fight.defenserName)) texts.push_back(gameText(kAsDefender[fight.fightResult], fight.attackerName));
  return texts;
}

void sendMove(int mapId, Tile from, int toMapId, Tile to) {
  logDebug("Send move package!");
  logDebug("Move package data!\nfromMapId=%d\nfromX=%d,fromY=%d\ntoMapId=%d\ntoX=%d,toY=%d\n", mapId, from.x, from.y,
           toMapId, to.x, to.y);
  Protocol::Packet_C2S_CrossServerBattleMove::of(mapId, from.x, from.y, toMapId, to.x, to.y).send();
}

void sendSkill(Skill skill, int mapId, std::optional<Tile> target) {
  constexpr const char* kLogLines[] = {"RushCar send package!", "Enter send fire burn package!",
                                       "Enter send quick walk package!", "Enter send sudden attack package!",
                                       "RepairCity send package!"};
  logDebug("%s", kLogLines[skill - kRushCar]);
  const std::string parameter = target ? strf("%d;%d;%d", mapId, target->x, target->y) : std::to_string(mapId);
  if (skill == kFireBurn)
    logDebug("useSkill.skillParam=%s\nuseSkill.skillParamLen=%d", parameter.c_str(), int(parameter.size()));
  Protocol::Packet_C2S_CrossServerBattleUseSkill::of(int(skill), parameter).send();
}

void leaveBattle() {
  Protocol::Packet_C2S_CrossServerBattleLeave().send();
  G::s_isLeave = true;
  G::s_isStartCSBattleHangUp = G::s_csIsSelfAttackCityCamp = G::s_isInCSBattle = false;
  G::s_csCurInfoTaskAniCountryId = 0;
  go(kCityScene, {.fade = 0});
}

}  // namespace crossserver::field
