#include "state/draft.h"

#include "config/lookups/type_lookups.h"
#include "protocol/city_defense.h"
#include "state/data_utils.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "state/window_statics.h"

namespace draft {
namespace {

constexpr int kFreeDraftLimit = 18;

int barracksLevel() { return player::buildingLevel(player::kBarracks); }
i64 armyCap() { return CCDataUitls::getMaxArmyCount(barracksLevel()); }

}  // namespace

i32 room(i64 soldiers) { return std::clamp<i64>(armyCap() - soldiers, 0, INT32_MAX); }

i32 most(i64 soldiers, i64 food) {
  return std::min<i64>(room(soldiers), kSoldiersPerFood * std::clamp<i64>(food, 0, INT32_MAX));
}

i32 most() { return most(player::soldiers(), player::food()); }

i64 freeBatch() { return i64(barracksLevel()) * std::max(TypeLookups::GetMaxLimitBase(kFreeDraftLimit), 0); }
bool freeBatchFits() { return freeBatch() + player::soldiers() <= armyCap(); }

bool allowed() { return GlobelValue::s_cityDefenseBattleStatus.status != 0 || CityBattleMenuStatics::isCanZB; }

}  // namespace draft
