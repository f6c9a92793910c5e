#pragma once

#include "protocol/cross_server_battle.h"
#include "ui/flows/auto_play.h"

// The rules and requests that the map, the panel and the automatic player of the city battle share.
namespace crossserver::field {

using Tile = autoplay::Cell;

inline constexpr int kSide = 12, kMaps = 7, kCapitals = 3, kSkillGold = 20;
// Clockwise, from the one straight above.
inline constexpr Tile kAround[] = {{1, -1}, {1, 0}, {1, 1}, {0, 1}, {-1, 1}, {-1, 0}, {-1, -1}, {0, -1}};

enum Skill { kNoSkill, kRushCar, kFireBurn, kQuickWalk, kSuddenAttack, kRepair };
inline constexpr Skill kSkills[] = {kRushCar, kFireBurn, kQuickWalk, kSuddenAttack, kRepair};

struct Gate {
  Tile at, to;
  int toMapId;
  std::optional<Tile> exit;  // the tile that is tapped to pass it
};

struct CountryLooks {
  const char *army, *boat, *walk, *emblem, *cityIcon, *name, *news;
};

// One of the seven cities as its table has it, and who stands there now.
struct City {
  explicit City(int mapId);

  bool isOwn() const;
  bool isCamp(Tile tile) const { return has(camp, tile); }
  bool isReborn(Tile tile) const { return has(reborn, tile); }
  bool isWater(Tile tile) const { return has(water, tile); }
  bool isObserve(Tile tile) const { return has(observe, tile); }
  bool isOpenGround(Tile tile) const { return has(movable, tile) || isWater(tile); }
  bool isEnemyCamp(Tile tile) const { return isCamp(tile) && !isOwn(); }
  bool holdsEnemies(Tile tile) const;
  bool holdsTarget(Tile tile) const { return holdsEnemies(tile) && !isReborn(tile); }
  const Gate* gateAt(Tile tile) const;

  int id;
  std::string name;
  std::vector<Tile> movable, water, camp, reborn, observe;
  std::vector<Gate> gates;

 private:
  static bool has(const std::vector<Tile>& tiles, Tile tile) { return std::count(tiles.begin(), tiles.end(), tile); }
};

inline bool isMap(int mapId) { return mapId >= 1 && mapId <= kMaps; }
inline bool isOnField(Tile tile) { return tile.x >= 0 && tile.x < kSide && tile.y >= 0 && tile.y < kSide; }
inline int distance(Tile a, Tile b) { return std::max(std::abs(a.x - b.x), std::abs(a.y - b.y)); }
const std::vector<Tile>& allTiles();  // column by column

Protocol::Cell armiesOn(int mapId, Tile tile);  // none off the field
int ownerOf(int mapId);
inline int countryOfCapital(int mapId) { return mapId == 1 ? 1 : mapId == 2 ? 3 : mapId == 3 ? 2 : -1; }
bool isOwnMap(int mapId);
int defenceOf(int mapId);
int fullDefenceOf(int mapId);
const CountryLooks* looksOf(int country);  // null for anything but the three

bool owns(int skill);
void setOwned(int skill, bool owned);
bool restsAfterMove();  // and tells the player so

// What a fight means to the player, on either side that he was on.
std::vector<std::string> fightTexts(const Protocol::Packet_S2C_CrossServerBattleFightNotice& fight);

void sendMove(int mapId, Tile from, int toMapId, Tile to);
void sendSkill(Skill skill, int mapId, std::optional<Tile> target = {});
void leaveBattle();

}  // namespace crossserver::field
