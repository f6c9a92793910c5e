// The search for income that the player has missed: an entry is offered once today's own turns are used up.

#include "config/xml_config.h"
#include "protocol/ancient_city.h"
#include "protocol/assistant.h"
#include "protocol/beauties.h"
#include "protocol/character.h"
#include "protocol/city_defense.h"
#include "protocol/elite_instance.h"
#include "protocol/levy.h"
#include "protocol/patrol.h"
#include "protocol/play_jar.h"
#include "protocol/sea_trade.h"
#include "protocol/smelting.h"
#include "protocol/tasks.h"
#include "protocol/tavern.h"
#include "protocol/workshop.h"
#include "protocol/world_city.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "state/reclaiming.h"

namespace {

// Kept out of the table below because it takes a walk over the stages to tell whether they are
// used up, and no place of s_findInfoState is asked for it.
constexpr size_t kEliteEntry = 11;

// By which it is reclaimed. Only a real server can confirm that this is also the bit by which it tells so.
int kindOf(size_t entry) { return int(entry) + 1; }
// Shifting a 32-bit value by 32 or more is undefined, so an entry outside 0 to 31 gets no bit, and
// marking it changes nothing.
u32 bitOf(int entry) { return entry >= 0 && entry < 32 ? 1u << entry : 0; }

// With 3 stages held and 4 layers within the city level this is false, as a stage not yet held
// still has turns. Otherwise one cleared stage with attempts left makes it false; ids outside 1 to
// the number of stages are passed over.
bool eliteStagesUsedUp() {
  const auto& stages = GlobelValue::s_eliteInstanceInfos;
  const auto open = config::table(XML_NAME::EliteCfg).children("Layer").upTo("needLevel", player::cityLevel());
  if (stages.size() < open.size()) return false;
  return std::none_of(stages.begin(), stages.end(), [&](const auto& entry) {
    const auto& [id, stage] = entry;
    return id >= 1 && size_t(id) <= stages.size() && stage.clearedFlag != 0 && stage.attemptsLeft > 0;
  });
}

}  // namespace

// Bit 0 switches the whole search on; an entry's own bit, once set, means claimed. Table entry 12
// is asked for as 13.
bool GlobelValue::getInComeFindState(int entry) {
  return (s_incomeFind.kind & bitOf(0)) && !(s_incomeFind.kind & bitOf(entry));
}

u32 GlobelValue::setInComeFindState(int entry) { return s_incomeFind.kind |= bitOf(entry); }

bool GlobelValue::getInComeFindNeedShow() {
  // Some counters run down to 0, others run up: talkCount is used up from 6.
  const struct {
    size_t entry;
    size_t answer;  // its place in s_findInfoState
    bool usedUp;
  } incomes[] = {
      {0, 0, collectionInfo.perDayCollectionNum == collectionInfo.perDayCollectionTotalNum},
      {1, 1, player::harvestLeft() == 0},
      {2, 2, workShopInfo.produceCount == 0},
      {3, 3, charInfo.talkCount > 5},
      {4, 4, jarInfo.freeHits == 0},
      {5, 5, tradeLoadSelfInfo.voyagesLeft == 0},
      {6, 6, bosomFriendInfo.talksUsed > 9},
      {7, 7, int(s_enterAncientCity.usedToday) >= reclaiming::usesOf(reclaiming::kAncientCity).second},
      {8, 8, s_cityBattleChallengeNum.count != 0},
      {9, 9, s_worldCityPlayerInfo.plotUseCount > 2},
      {10, 10, dayTask.leftTimes == 0},
      {12, 13, s_loadSmeltInfo.runsLeft == 0},
      {13, 14, patrolInfo.leftTimes == 0},
  };
  bool any = false;
  // No early exit, since the loop must also refresh the show flag of each row.
  for (const auto& income : incomes) {
    const bool shown = s_findInfoState[income.answer] == 1 && income.usedUp && getInComeFindState(kindOf(income.entry));
    s_findInfoShowState[income.entry] = shown;
    any |= shown;
  }
  s_findInfoShowState[kEliteEntry] = eliteStagesUsedUp() && getInComeFindState(kindOf(kEliteEntry));
  return any;
}
