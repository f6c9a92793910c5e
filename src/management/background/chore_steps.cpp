#include "management/background/chore_steps.h"

#include "config/seasons.h"
#include "management/levy/income.h"
#include "protocol/assistant.h"
#include "protocol/bag.h"
#include "protocol/character.h"
#include "protocol/country.h"
#include "protocol/guild.h"
#include "protocol/item.h"
#include "protocol/levy.h"
#include "protocol/official.h"
#include "protocol/requests/city.h"
#include "protocol/requests/world.h"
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

bool silverFits(double more) {
  return double(player::silver()) + more <= double(CCDataUitls::getMaxCoin(player::buildingLevel(kStorage)));
}

int leviesLeft() { return G::collectionInfo.perDayCollectionTotalNum - G::collectionInfo.perDayCollectionNum; }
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

int harvestsPerDay() { return harvestsADay(G::gameTime.season); }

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

i64 donationLimit() { return 200 * player::cityLevel(); }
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
