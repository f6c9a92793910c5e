#pragma once

// What the three ways of exploring an ancient city share: by hand, automatically, and many runs with one key.

#include "config/xml_data.h"
#include "protocol/ancient_city.h"
#include "protocol/requests/ancient_city.h"
#include "ui/kit/rules.h"

namespace campaign::ancient {

using namespace Protocol;

enum AnswerId : u32 {
  kJadeCounts = 2232,
  kBattleReport = 2263,
  kCities = 3468,
  kFloorEntered = 3469,
  kMoved = 3470,
  kMetTroop = 3471,
  kMetPlayer = 3472,
  kMetMerchant = 3473,
  kMetTreasure = 3474,
  kMetSecretRoom = 3475,
  kDetoured = 3476,
  kGuides = 3477,
  kInspired = 3478,
  kRewarded = 3479,
  kSearched = 3480,
  kExchanged = 3481,
  kFought = 3482,
  kRepaired = 3483,
  kQuit = 3484,
  kFirstPassClaimed = 3485,
  kRobbed = 3486,
  kBoughtAll = 3487,
  kMetGoldMerchant = 3488,
  kSweepBegun = 3489,
  kGradeChanged = 3490,
  kRunBought = 3491,
};

// The numbers of the "do not ask again" ticks.
enum CostQuestion {
  kPaidStartQuestion = 52,
  kDetourQuestion = 53,
  kRepairQuestion = 55,
  kSearchQuestion = 56,
  kAttackAgainQuestion = 57,
  kBuyRunQuestion = 70,
  kGradeQuestion = 71,
  kSweepQuestion = 72,
};

inline constexpr int kPaidStartPrice = 10, kRepairPrice = 5, kSearchPrice = 20, kSweepPrice = 5;
inline constexpr Price kDetourPrice{.base = 20, .step = 10}, kAttackAgainPrice{.base = 5, .step = 5, .cap = 20};
inline constexpr int kLastFloor = 6, kSecretFloor = 7;
// A server that knows of no run may not answer the wish to quit it, and the window then closes all the same.
inline constexpr float kQuitPatience = 5;
inline constexpr int kPageZ = 51, kEncounterZ = 53, kBoxZ = 2048;

// ---- Runs of the day.

i64 runsLeft();
i64 purchasesLeft();
int nextRunPrice();

// ---- Where the player is.

XmlRecord cityRecord(int cityId);
const PassCityInfo* progressIn(int cityId);  // null for a city that he has never entered
int currentFloor();
XmlRecord floorRecord(int cityId);
XmlRecord troopRecord(int cityId);  // the one met last on this floor
bool secretRoomIsOpen();

// ---- The walk. Several answers may follow one step, so its polls read the flags themselves.

void forgetEncounters();
void sendStep(u8 secretRoom);
void sendChallenge(bool accept);

// ---- Rewards.

using Bag = std::vector<AncientCityReward>;

struct GradeChange {
  u8 cheap;
  int price;
};
inline constexpr GradeChange kCheapChange{1, 20}, kDearChange{0, 100};
inline constexpr int kBestGrade = 5;
int answeredGrade();  // 1 to 5

const Bag& treasure();  // all that the run has brought, as the server last told it
const Bag& lastRewards();
bool lastRewardsAreChest();
Bag challengeLoot();  // empty unless the last fight was won against a player

void addToBag(Bag& bag, const Bag& rewards, int times = 1);
void takeOneFromBag(Bag& bag, int rewardType);

std::string rewardName(int rewardType);
std::string rewardsLine(const Bag& rewards);  // " name*count name*count"
void toastGain(int rewardType, i64 count);
void toastGains(const Bag& rewards);
void toastRobbery();

}  // namespace campaign::ancient
