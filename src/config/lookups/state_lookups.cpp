/*
 * Answers questions about what the player holds right now, from the shared state in GlobelValue.
 * Amounts go through getResourceNum, which maps a cost type to its counter; the other amount
 * checks build on it or on growthMaterial(). Records are searched by id with entryOf, and most of
 * those lookups hand out pointers into the shared lists, so don't keep them across a change of the
 * list. ResetFormations is the exception that clears state and asks the server for it again.
 */
#include "config/lookups/state_lookups.h"

#include "config/fixed_rules.h"
#include "config/texts.h"
#include "engine/files.h"
#include "protocol/beauties.h"
#include "protocol/character.h"
#include "protocol/city_defense.h"
#include "protocol/formation.h"
#include "protocol/general.h"
#include "protocol/horse.h"
#include "protocol/red_envelopes.h"
#include "protocol/requests/formations.h"
#include "protocol/shop_auction.h"
#include "protocol/training.h"
#include "protocol/warehouse.h"
#include "protocol/world_boss.h"
#include "protocol/world_city.h"
#include "state/containers.h"
#include "state/generals.h"
#include "state/globel_value.h"

using namespace Protocol;

namespace {

constexpr const char* kServiceMM = "ServiceMM";

// The cost types of the ten counts in g_RewardGeneralResourceInfo.
constexpr std::array kGrowthMaterials{26, 27, 28, 36, 39, 40, 41, 55, 56, 57};
// getResourceNum counts this type like the rest, but getEpiphanyMaterialNumById refuses it.
constexpr int kNotFedToGenerals = 36;
// Among the epiphany materials; sapphire and jade follow. Only a real server can confirm the place.
constexpr int kAmberSlot = 6;

// A type's position in kGrowthMaterials is its index in counts, so the array's order must match
// that of the counts: type 36 stands fourth and reads counts[3].
std::optional<u32> growthMaterial(int costType) {
  auto type = std::find(kGrowthMaterials.begin(), kGrowthMaterials.end(), costType);
  if (type == kGrowthMaterials.end()) return std::nullopt;
  return GlobelValue::g_RewardGeneralResourceInfo.counts[type - kGrowthMaterials.begin()];
}

// The key is a pointer to the member that holds the id, so one search serves every kind of entry.
// Both sides are compared as int, which lets unsigned ids match. The first match wins and null
// means none; the pointer dies when the vector is cleared or reallocates.
template <class Entry, class Id>
Entry* entryOf(std::vector<Entry>& list, Id Entry::*key, int id) {
  auto found = std::find_if(list.begin(), list.end(), [&](const Entry& entry) { return int(entry.*key) == id; });
  return found != list.end() ? &*found : nullptr;
}

}  // namespace

// The item id matters for kItem alone; other types ignore it.
i64 StateLookups::getResourceNum(int costType, int itemId) {
  const auto& player = GlobelValue::charInfo;
  // clang-format off
  switch (costType) {
    case cost_type::kSilver:           return player.silver;
    case cost_type::kGold:             return player.gold;
    case cost_type::kMerit:            return player.merit;
    case cost_type::kPrestige:         return player.prestige;
    case cost_type::kItem:             return GlobelValue::getStorageItemsNumById(itemId);
    case cost_type::kFood:             return player.food;
    case cost_type::kGeneralSoul:      return player.generalSoul;
    // Read as signed 32 bits before it is widened, so a stored 0xFFFFFFFF gives -1 and not
    // 4294967295. The purple and orange counts below are read as unsigned and can't come out
    // negative.
    case cost_type::kTowerPoints:      return i32(player.towerPoints);
    case cost_type::kOrders:           return i32(player.orders);
    case cost_type::kPurple:           return u32(GlobelValue::clientPurpleNum);
    case cost_type::kOrange:           return u32(GlobelValue::clientOrangeNum);
    case cost_type::kCityBattleCredit: return GlobelValue::s_cityBattleShowCredit.credit;
    case cost_type::kFeats:            return player.feats;
    case cost_type::kAmber:
    case cost_type::kSapphire:
    // Relies on the three cost types being consecutive numbers, in the same order as their slots:
    // amber reads slot 6, the next type slot 7.
    case cost_type::kLangyaJade:       return i32(GlobelValue::epiphanyInfo.count[kAmberSlot + costType - cost_type::kAmber]);
    // An unknown type counts as 0, so getCostInfoEnough refuses a positive price in it but accepts
    // a price of 0.
    default:                      return growthMaterial(costType).value_or(0);
  }
  // clang-format on
}

u64 StateLookups::getCostValueByCostType(int costType) {
  using namespace cost_type;
  // Gives 0 for other types even when the player has some, gold included; use getResourceNum for
  // those.
  const bool known = costType == kSilver || costType == kMerit || costType == kPrestige || costType == kFood;
  return known ? getResourceNum(costType) : 0;
}

bool StateLookups::getCostInfoEnough(int costType, i64 needed, int itemId) {
  return getResourceNum(costType, itemId) >= needed;
}

// -1 says that the type is no such material, while 0 says that the player has none of it.
int StateLookups::getEpiphanyMaterialNumById(int costType) {
  const auto count = growthMaterial(costType);
  return count && costType != kNotFedToGenerals ? int(*count) : -1;
}

bool StateLookups::canIncreaseFlagWareHouse() {
  // Strictly less: at the maximum there is no room for another flag.
  return int(GlobelValue::charInfo.battleFlagCount) < FixedRules::maxFlagNum();
}

int StateLookups::getRedEnvelopeRewardInfoByIndex(int envelope) {
  const auto* grabbed = entryOf(GlobelValue::s_redPacketsRewardInfo.rewards, &RedPacketReward::index, envelope);
  return grabbed ? grabbed->value : 0;
}

int StateLookups::getRedEnvelopeInfoNumByIndex(int envelope) {
  const auto& packets = GlobelValue::s_redPacketsInfo.packets;
  // Here the envelope is a position in the list, not a key to search for. A negative one turns
  // into a huge size_t and fails the same check as one past the end.
  return std::size_t(envelope) < packets.size() ? packets[envelope].count : 0;
}

BosomFriendInfo* StateLookups::getBosomFriendInfoByIdent(int ident) {
  return entryOf(GlobelValue::bosomFriendInfo.friends, &BosomFriendInfo::npcId, ident);
}

bool StateLookups::isHaveHorse(int horseId) { return getHorseInfoByIdent(horseId) != nullptr; }

HorseInfo* StateLookups::getHorseInfoByIdent(int horseId) {
  return entryOf(GlobelValue::s_horseInfo.horses, &HorseInfo::ident, horseId);
}

int StateLookups::getDeityStonesNumById(int stoneId) {
  const auto* stones = entryOf(GlobelValue::s_MaterialsDeityStonesInfo.stones, &MaterialCount::materialId, stoneId);
  return stones ? stones->materialCount : 0;
}

AuctionOtherInfo* StateLookups::getAuctionOtherInfoById(int auctionId) {
  return entryOf(GlobelValue::s_crossServerShopAuctionOtherInfo.entries, &AuctionOtherInfo::entryId, auctionId);
}

// The player's own bids are matched by offerId, whereas getAuctionOtherInfoById goes by entryId.
AuctionSelfBid* StateLookups::getAuctionSelfInfoById(int auctionId) {
  return entryOf(GlobelValue::s_crossServerShopAuctionSelfInfo.bids, &AuctionSelfBid::offerId, auctionId);
}

SwornCondition* StateLookups::getSwornCondition(int conditionId) {
  return entryOf(GlobelValue::s_swornConditionInfo.links, &SwornCondition::linkId, conditionId);
}

bool StateLookups::judgeIsGetAchieveRewardByIdent(int ident) {
  const auto& rewarded = GlobelValue::s_crossServerWorldBossPlayerInfo.achievementIds;
  return holds(rewarded, u32(ident));
}

// Returns a copy, so changes to it don't reach the list. An unknown city is told by its cityId of
// kNoWorldCity, as there is no null to test.
WorldCityInfo StateLookups::getWorldCityInfo(int cityId) {
  const auto* city = entryOf(GlobelValue::s_worldCityList.cities, &WorldCityInfo::cityId, cityId);
  return city ? *city : WorldCityInfo{.cityId = kNoWorldCity};
}

// The answer is the id itself or -1, so compare it with -1: used as a condition, -1 would count as
// true.
int StateLookups::judegeIsHaveGeneral(std::string_view generalId) {
  int id = 0;
  TextTools::str2int(id, generalId);
  return roster::findListed(id) ? id : -1;
}

bool StateLookups::isGeneralIdOnFormation(unsigned generalId) {
  Formation_Info* formation = roster::defaultFormation();
  // Only the default formation is searched; without one the answer is false.
  return formation && entryOf(formation->members, &FormationMember::generalId, int(generalId));
}

int StateLookups::getEquipmenNumByGeneralId(int generalId) { return GlobelValue::getGeneralItems(generalId).size(); }

// The loaded flag falls first and the request goes out last, after both lists are empty. Formation
// pointers taken before this call are dangling afterwards.
void StateLookups::ResetFormations() {
  GlobelValue::isloadFormationInfo = false;
  GlobelValue::allFormationInfo.formationList.clear();
  GlobelValue::formations.clear();  // they point into that list
  Packet_C2S_AllFormationInfo().send();
}

// Off until it has been set once.
bool StateLookups::getServerMMinfo() { return files::preference(kServiceMM, false); }
void StateLookups::setServerMMinfo(bool on) { files::setPreference(kServiceMM, on); }
