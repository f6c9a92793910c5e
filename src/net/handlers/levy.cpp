// Levies, their events, and the harvest.

#include "protocol/levy.h"
#include "net/handlers/rows.h"
#include "protocol/character.h"
#include "state/client_records.h"
#include "state/containers.h"
#include "state/cooldowns.h"
#include "state/globel_value.h"
#include "state/levy_choice.h"

namespace Handlers {

namespace {

constexpr int kRaisesRating = 5, kGivesLevyBack = 9;  // outcomes of an event
constexpr int kBestRating = 100;

// What a plain and a forced levy have in common.
void takeLevy(const auto& m) {
  if (m.itemId != 0) GlobelValue::collectionInfo.itemIds.push_back(m.itemId);
  GlobelValue::collectionInfo.percent = m.percent;
  GlobelValue::collectionInfo.bonusB = m.bonusB;
  GlobelValue::isHaveContribute = m.noContribute == 0;
  GlobelValue::isHaveGoldenCoins = m.noGold == 0;
}

}  // namespace

KEEP(load_collection_info, collectionInfo)

ON(collection, Packet_S2C_Collection) {
  takeLevy(m);
  ++GlobelValue::collectionInfo.perDayCollectionNum;
  setCooldown(Slot::Levy, m.cooldown);
}

ON(force_collection, Packet_S2C_ForceCollection) {
  takeLevy(m);
  GlobelValue::collectionInfo.forceValue = m.forceValue;
}

ON(event_select, Packet_S2C_EventSelect) {
  levyChoiceTaken = m.result == 0;
  if (!levyChoiceTaken) return;
  auto& levy = GlobelValue::collectionInfo;
  for (const CollectionReward& outcome : GlobelValue::collectionRewards) {
    if (outcome.kind == kRaisesRating) {
      levy.percent = static_cast<u8>(std::clamp<i64>(levy.percent + i64{outcome.value}, 0, kBestRating));
    } else if (outcome.kind == kGivesLevyBack) {
      countDown(levy.perDayCollectionNum);
    }
  }
}

KEEP_THEN(fram_harvest, harvest) {
  if (m.result != 0) return;
  setCooldown(Slot::Harvest, m.cooldown);
  countDown(GlobelValue::charInfo.harvestLeft);
}

}  // namespace Handlers
