#include "campaign/ancient_city/run.h"

#include "config/lookups/store_lookups.h"
#include "config/lookups/type_lookups.h"
#include "config/texts.h"
#include "state/answers.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/kit/notices.h"

namespace campaign::ancient {
namespace {

constexpr u8 kLootOfPlayer = 3, kLootOfChest = 4;

i64 runsBought() { return GlobelValue::s_enterAncientCity.boughtToday; }

Bag::iterator findIn(Bag& bag, int rewardType) {
  return std::find_if(bag.begin(), bag.end(), [=](const auto& held) { return held.rewardType == rewardType; });
}

}  // namespace

int freeRuns(int vip) { return vip >= 14 ? 6 : vip >= 12 ? 5 : vip >= 5 ? 4 : 3; }
i64 runsLeft() { return freeRuns(player::vip()) + runsBought() - GlobelValue::s_enterAncientCity.usedToday; }
i64 purchasesLeft() { return std::max<i64>(0, 2 * player::vip() + 5 - runsBought()); }
int nextRunPrice() { return runsBought() < 5 ? 10 : runsBought() < 10 ? 15 : 20; }

XmlRecord cityRecord(int cityId) { return StoreLookups::getAncientCityInfoByCityId(cityId); }

const PassCityInfo* progressIn(int cityId) {
  for (const PassCityInfo& city : GlobelValue::s_enterAncientCity.cities) {
    if (city.cityId == u32(cityId)) return &city;
  }
  return nullptr;
}

int currentFloor() { return GlobelValue::s_enterAncientCityScene.floor; }
XmlRecord floorRecord(int cityId) { return cityRecord(cityId).children("Layer")[currentFloor() - 1]; }

XmlRecord troopRecord(int cityId) {
  return floorRecord(cityId).children("Troop")[GlobelValue::s_ancientCityMeetNpc.troopIndex];
}

bool secretRoomIsOpen() { return GlobelValue::s_ancientCityMeetSecretRoom.state == 1; }

void forgetEncounters() {
  for (u32 answer : {kMoved, kMetTroop, kMetPlayer, kMetMerchant, kMetTreasure, kMetSecretRoom, kMetGoldMerchant,
                     kRewarded, kRobbed}) {
    Answers::clear(answer);
  }
}

void sendStep(u8 secretRoom) {
  forgetEncounters();
  Packet_C2S_AncientCityMove::of(secretRoom).send();
}

void sendChallenge(bool accept) {
  for (u32 answer : {kBattleReport, kFought, kRobbed}) Answers::clear(answer);
  GlobelValue::s_ancientCityGetReward = {};  // else the last one's loot would count again if this one has none
  Packet_C2S_AncientCityChallenge::of(accept).send();
}

int answeredGrade() { return std::clamp<u32>(GlobelValue::s_ancientCityChangeReward.grade, 1, kBestGrade); }

const Bag& treasure() { return GlobelValue::s_ancientCityMeetTreasure.rewards; }
const Bag& lastRewards() { return GlobelValue::s_ancientCityGetReward.rewards; }
bool lastRewardsAreChest() { return GlobelValue::s_ancientCityGetReward.kind == kLootOfChest; }

Bag challengeLoot() {
  const auto& fight = GlobelValue::s_ancientCityBattleRes;
  const bool won = fight.opponent == 1 && fight.outcome == 1;
  return won && GlobelValue::s_ancientCityGetReward.kind == kLootOfPlayer ? lastRewards() : Bag();
}

void addToBag(Bag& bag, const Bag& rewards, int times) {
  for (const AncientCityReward& reward : rewards) {
    auto held = findIn(bag, reward.rewardType);
    if (held == bag.end()) held = bag.insert(held, {reward.rewardType, reward.rewardId, 0});
    held->count = std::min<i64>(held->count + i64(reward.count) * times, std::numeric_limits<u32>::max());
  }
}

void takeOneFromBag(Bag& bag, int rewardType) {
  const auto held = findIn(bag, rewardType);
  if (held == bag.end()) return;
  if (held->count > 1) {
    --held->count;
  } else {
    bag.erase(held);
  }
}

std::string rewardName(int rewardType) { return TypeLookups::getRewardInfo(rewardType).text("name"); }

std::string rewardsLine(const Bag& rewards) {
  std::string line;
  for (const AncientCityReward& reward : rewards) {
    const std::string name = rewardName(reward.rewardType);
    if (!name.empty()) line += " " + name + "*" + std::to_string(reward.count);
  }
  return line;
}

void toastGain(int rewardType, i64 count) {
  const std::string name = rewardName(rewardType);
  if (!name.empty()) toast(gameText("dialog.ancientCity.text47", name, count), kToastGreen);
}

void toastGains(const Bag& rewards) {
  for (const AncientCityReward& reward : rewards) toastGain(reward.rewardType, reward.count);
}

void toastRobbery() {
  toast(gameText("dialog.ancientCity.text64", rewardName(GlobelValue::s_getLoseJade.rewardType), 1));
}

}  // namespace campaign::ancient
