#include "management/background/chore_steps.h"

#include "config/seasons.h"
#include "management/levy/income.h"
#include "protocol/assistant.h"
#include "protocol/bag.h"
#include "protocol/character.h"
#include "protocol/country.h"
#include "protocol/etching.h"
#include "protocol/guild.h"
#include "protocol/hunting.h"
#include "protocol/item.h"
#include "protocol/levy.h"
#include "protocol/official.h"
#include "protocol/patrol.h"
#include "protocol/play_jar.h"
#include "protocol/requests/city.h"
#include "protocol/requests/world.h"
#include "protocol/sea_trade.h"
#include "protocol/smelting.h"
#include "protocol/workshop.h"
#include "state/client_records.h"
#include "state/data_utils.h"
#include "state/globel_value.h"
#include "state/levy_choice.h"
#include "state/player.h"
#include "ui/data_tools.h"

using namespace Protocol;
using namespace assistant;
using G = GlobelValue;

namespace management::steps {

constexpr int kStorage = 1, kSalaryRight = 0x100;

static i64 donationLimit() { return 200 * player::cityLevel(); }

Today today(int chore) {
  const auto of = [](i64 left, i64 all) { return Today{left, std::to_string(left) + "/" + std::to_string(all)}; };
  const auto& levy = G::collectionInfo;
  switch (chore) {
    case kLevy: return of(levy.perDayCollectionTotalNum - levy.perDayCollectionNum, levy.perDayCollectionTotalNum);
    case kHarvest: return of(player::harvestLeft(), harvestsADay(G::gameTime.season));
    case kDraft: return of(G::freeDraftTimes, 24);
    case kTalk: return of(6 - G::charInfo.talkCount, 6);
    case kPatrol: return of(G::patrolInfo.leftTimes, 16);
    case kWorkshop: return of(G::workShopInfo.produceCount, 10);
    case kSeaTrade: return of(G::tradeLoadSelfInfo.voyagesLeft, 8);
    case kSalary: return of(salaryDue() + (officeSalaryDue() && officeHasSalary()), 1 + officeHasSalary());
    case kHunt: return of(G::huntingCountInfo.huntsLeft, 3);
    case kJars: return {G::jarInfo.freeHits, std::to_string(G::jarInfo.freeHits)};
    case kDonation: return of(donationLeft(), donationLimit());
    case kSmelting: return of(G::s_loadSmeltInfo.runsLeft, 8);
    case kDevelopment: return of(player::left(Slot::Invest) == 0, 1);
    case kOldCaravans: return of(std::max<i64>(30 - i64{G::etchedHouseCaravanInfo.dispatchCount}, 0), 30);
    default: return {};
  }
}

bool silverFits(double more) {
  return double(player::silver()) + more <= double(CCDataUitls::getMaxCoin(player::buildingLevel(kStorage)));
}

bool levyFits() { return silverFits(expectedLevyIncome()); }
bool levyEventWaits() { return !G::collectionInfo.itemIds.empty(); }

void chooseInLevyEvent(Copy settings) {
  const int choice = option(kLevy, 0, settings) != 0;
  const XmlRecord event = CCDataTools::getCollectionEventInfo(G::collectionInfo.itemIds.front());
  const XmlRecords outcomes = event.children("Option")[choice].children("Reward");
  for (int i : {0, 1}) G::collectionRewards[i] = {outcomes[i].integer("costType"), outcomes[i].integer("value")};
  Packet_C2S_EventSelect::of(choice + 1, 0).send();
}

bool settleLevyEvent() {
  auto& waiting = G::collectionInfo.itemIds;
  if (levyChoiceTaken && !waiting.empty()) waiting.erase(waiting.begin());
  return levyChoiceTaken;
}

bool harvestFits() {
  const i64 limit = CCDataUitls::getMaxFood(player::buildingLevel(kStorage));
  return player::food() <= limit - 1000 * player::buildingLevel(player::kFarm);
}

u8 workshopOption() {
  const u8 chosen = G::workShopInfo.critSelect;
  return chosen < std::size(kWorkshopOptionGold) && player::gold() < kWorkshopOptionGold[chosen] ? 0 : chosen;
}

bool salaryDue() { return G::officialPosition.salaryDrawn != 1; }
bool salaryFits() { return silverFits(CCDataTools::getPrestigeInfo(player::prestige()).integer("salary")); }

bool officeHasSalary() {
  const auto& court = G::loadmainInfo;
  return court.ret == 0 && court.officer != 0 && (CCDataTools::getOfficerRight(court.officer) & kSalaryRight);
}

bool officeSalaryDue() { return G::assistantInfo.isOfficerSelectDay != 1; }

void settleOfficeSalary() {
  if (G::getSalaryRet == 0) G::assistantInfo.isOfficerSelectDay = 1;
}

i64 donationLeft() { return std::max<i64>(donationLimit() - G::perDatContribute.silver, 0); }

bool guildTechnologyFull() {
  return std::any_of(G::cropsTech.techs.begin(), G::cropsTech.techs.end(), [](const CropsTechEntry& tech) {
    return tech.techId == G::cropsTech.defaultTech && tech.techLevel >= 100 && tech.techExp >= 2'000'000;
  });
}

void settleSmelting() {
  auto& furnace = G::s_loadSmeltInfo;
  furnace.runsLeft = G::s_doSmelt.runsLeft;
  furnace.progress = G::s_doSmelt.progress;
  furnace.quality = G::s_doSmelt.quality;
  furnace.amounts = G::s_doSmelt.amounts;
}

Reward drawnReward(const AppointItem& drawn) {
  if (drawn.type != kItemReward) return {int(drawn.type), drawn.id, drawn.count};
  const auto inBag = G::itemMap.find(drawn.id);
  return {kItemReward, inBag != G::itemMap.end() && inBag->second ? inBag->second->itemId : 0, drawn.count};
}

void develop(Copy settings) {
  Packet_C2S_WorldInvest::of(player::ownArea(), option(kDevelopment, 0, settings), option(kDevelopment, 1, settings))
      .send();
}

}  // namespace management::steps
