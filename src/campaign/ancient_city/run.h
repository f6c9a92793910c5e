#pragma once

// What the three ways of exploring an ancient city share: by hand, automatically, and many runs with one key.

#include "config/xml_data.h"
#include "protocol/ancient_city.h"
#include "protocol/bag.h"
#include "protocol/battle.h"
#include "protocol/requests/ancient_city.h"
#include "ui/kit/rules.h"

namespace campaign::ancient {

using namespace Protocol;

enum AnswerId : u32 {
  kJadeCounts = Packet_S2C_ShowJadesNum::kId,
  kBattleReport = Packet_S2C_BattleRes::kId,
  kCities = Packet_S2C_EnterAncientCity::kId,
  kFloorEntered = Packet_S2C_EnterAncientCityScene::kId,
  kMoved = Packet_S2C_AncientCityMove::kId,
  kMetTroop = Packet_S2C_AncientCityMeetNpc::kId,
  kMetPlayer = Packet_S2C_AncientCityMeetPlayer::kId,
  kMetMerchant = Packet_S2C_AncientCityMeetMerchant::kId,
  kMetTreasure = Packet_S2C_AncientCityMeetTreasure::kId,
  kMetSecretRoom = Packet_S2C_AncientCityMeetSecretRoom::kId,
  kDetoured = Packet_S2C_DetourAncientCity::kId,
  kGuides = Packet_S2C_LookUpAncientCityGuide::kId,
  kInspired = Packet_S2C_AncientCityInspire::kId,
  kRewarded = Packet_S2C_AncientCityGetReward::kId,
  kSearched = Packet_S2C_AncientCityFindReward::kId,
  kExchanged = Packet_S2C_AncientCityExchange::kId,
  kFought = Packet_S2C_AncientCityBattleRes::kId,
  kRepaired = Packet_S2C_RepairSecretRoom::kId,
  kQuit = Packet_S2C_AncientCityQuestTimes::kId,
  kFirstPassClaimed = Packet_S2C_GetFirstPassReward::kId,
  kRobbed = Packet_S2C_GetLoseJade::kId,
  kMetGoldMerchant = Packet_S2C_AncientCityMeetGoldMerchant::kId,
  kSweepBegun = Packet_S2C_AncientCitySweep::kId,
  kGradeChanged = Packet_S2C_AncientCityChangeReward::kId,
  kRunBought = Packet_S2C_AncientCityBuyTimes::kId,
};

// The numbers of the "do not ask again" ticks.
enum CostQuestion {
  kPaidStartQuestion = 52,
  kDetourQuestion = 53,
  kRepairQuestion = 55,
  kSearchQuestion = 56,
  kAttackAgainQuestion = 57,
  kBuyRunQuestion = 70,
  kDearGradeQuestion = 71,
  kSweepQuestion = 72,
  kCheapGradeQuestion = 1107,
};

inline constexpr int kPaidStartPrice = 10, kRepairPrice = 5, kSearchPrice = 20, kSweepPrice = 5;
inline constexpr Price kDetourPrice{.base = 20, .step = 10}, kAttackAgainPrice{.base = 5, .step = 5, .cap = 20};
inline constexpr int kLastFloor = 6, kSecretFloor = 7;
// A server that knows of no run may not answer the wish to quit it, and the window then closes all the same.
inline constexpr float kQuitPatience = 5;
inline constexpr int kPageZ = 51, kEncounterZ = 53, kBoxZ = 2048;

// ---- Runs of the day.

int freeRuns(int vip);  // a day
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
