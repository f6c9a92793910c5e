#include "protocol/hunting.h"

#include "config/cost_types.h"
#include "config/fixed_rules.h"
#include "net/handlers/rows.h"
#include "state/globel_value.h"

namespace Handlers {

ON(hunting_start, Packet_S2C_HuntingStart) { GlobelValue::animalIds.assign(m.animalIds.begin(), m.animalIds.end()); }

IN_PLACE(hunting_exp, huntingExp)
IN_PLACE(hunting_count_info, huntingCountInfo)
KEEP(hunting_select_hunter, huntinghunterid)

KEEP_THEN(hunting_finish, huntingFinished) {
  m.zgValue = FixedRules::getBuildRewardValue(cost_type::kMerit, m.zgValue);
  GlobelValue::huntingMoney += m.money;
  GlobelValue::huntingZG += m.zgValue;
  GlobelValue::huntingJL += m.jlValue;
}

}  // namespace Handlers
