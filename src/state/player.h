#pragma once

// The player's own values by their meaning, for screens that need no whole record.

#include "platform/types.h"
#include "state/cooldowns.h"

namespace player {

u64 myId();
const std::string& name();
int country();  // 0 before he has chosen one
int ownArea();  // the world area where his city stands
int areaPage();
int lastStage();  // the campaign last loaded
int lastSeaStage();
int guildId();  // 0 or -1 without a guild
int guildState();
inline bool hasGuild() { return guildId() > 0; }

i64 silver();
i64 gold();
i64 food();
i64 soldiers();  // drafted and not yet given to a general
i64 merit();
i64 prestige();
i64 soul();
i64 feats();
i64 silverIngot();
int cityCredit();    // as it was at login
int orders();        // military orders
int ordersBought();  // today
int towerPoints();
int harvestLeft();
i64 amount(int costType, int itemId = 0);  // of any kind of cost; the item counts for type 6 only
i64 power();

int vip();
int accountVip();  // the same in play, but told by another answer
int vipGiftSeen();
int battleReward();
int appointStage();

int bagSize();
int bagUsed();
int battleFlags();
const std::array<u32, 5>& utensils();  // the bag keys of what the lord himself wears

// Ids of the buildings whose level rules depend on.
enum Building {
  kMainBuilding = 0,
  kTrainingGround = 6,
  kBarracks = 7,
  kResearch = 8,
  kSmithy = 9,
  kMarket = 10,
  kFarm = 17,
  kWorkshop = 18,
  kHarbour = 21,  // also raises the caps of silver and food
  kMilitaryOffice = 30,
};
bool hasBuilding(int buildingId);
int buildingLevel(int buildingId);  // 0 for one that he doesn't have
inline int cityLevel() { return buildingLevel(kMainBuilding); }

bool pass(int stage);  // whether he has passed a campaign

inline i64 left(Slot slot) { return cooldownLeft(slot); }
// Asks to buy a wait off. `index` is the queue, for the kind of the building queues.
bool clearWait(int kind, int index = 0);

// The server's clock, in seconds since 1970.
i64 serverNow();

}  // namespace player
