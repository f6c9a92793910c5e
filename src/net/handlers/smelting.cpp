// The smelting furnace.

#include "protocol/smelting.h"
#include "net/handlers/rows.h"
#include "state/find_marks.h"
#include "state/globel_value.h"

namespace Handlers {

KEEP(do_smelt, s_doSmelt)
KEEP(smelt_buy_times, s_smeltBuyTimes)
KEEP(sell_smelt, s_sellSmelt)

KEEP_THEN(load_smelt_info, s_loadSmeltInfo) { markFound(Found::Smelting); }

KEEP_THEN(smelt_select_crit, s_smeltSelectCrit) { GlobelValue::s_loadSmeltInfo.critSelected = m.critSelected; }
KEEP_THEN(smelt_select_gold, s_smeltSelectGold) { GlobelValue::s_loadSmeltInfo.goldSelected = m.goldSelected; }

}  // namespace Handlers
