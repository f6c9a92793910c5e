/*
 * Applies changes that have already been worked out to the stored generals and to the lord's
 * power. Both functions hold the result within its range before they narrow it.
 */
#include "state/wearer.h"

#include "protocol/general.h"
#include "protocol/item.h"
#include "protocol/ranking.h"
#include "state/bag.h"
#include "state/events.h"
#include "state/generals.h"
#include "state/globel_value.h"

void changeRebuiltAttributes(u32 dbId, const std::array<f64, 3>& change) {
  constexpr size_t kFirstRebuiltAttr = 6;  // of a general's `battleAttrs`
  const ItemData* piece = bag::findItem(dbId);
  Protocol::SGeneralInfo* wearer = piece && piece->generalId ? roster::findGeneral(piece->generalId) : nullptr;
  if (!wearer) return;
  for (size_t i = 0; i < change.size(); ++i) {
    u16& attr = wearer->battleAttrs[kFirstRebuiltAttr + i];
    const f64 sum = attr + change[i];
    // The limit comes before the cast because converting an f64 beyond the range of u16 is
    // undefined. Fractions are cut off: 100 + 2.7 is stored as 102.
    attr = sum > 0 ? static_cast<u16>(std::min<f64>(sum, UINT16_MAX)) : 0;  // 0 also for what is no number
  }
}

void addPower(i64 change) {
  if (change == 0) return;
  constexpr i64 kMost = std::numeric_limits<int>::max();
  // The sum is formed in i64 and limited before it becomes an int.
  const int before = GlobelValue::rankPowerAtriInfo.power, after = int(std::clamp(before + change, -kMost, kMost));
  GlobelValue::rankPowerAtriInfo.power = after;
  events::post(events::kPowerChanged, events::PowerChange{before, after});
}
