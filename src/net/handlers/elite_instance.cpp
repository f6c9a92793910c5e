#include "protocol/elite_instance.h"

#include "net/handlers/rows.h"
#include "state/find_marks.h"
#include "state/globel_value.h"

namespace Handlers {

KEEP(elite_instance_process, s_eliteInstacenProcess)
KEEP(elite_card_info, s_eliteCardsInfo)
KEEP(elite_card_use, s_eliteCardUse)
KEEP(getInstanceNpcNum, s_getInstanceNpcNum)
ON(elite_card_buy, Packet_S2C_EliteCardBuy) {}
ON(elite_attack_num, Packet_S2C_EliteAttackNum) {}

KEEP_THEN(elite_instance_info, s_eliteInstanceInfo) {
  Packet_S2C_EliteInstanceInfo* const ofKind[] = {
      &GlobelValue::s_eliteInstaceInfo_id1, &GlobelValue::s_eliteInstaceInfo_id2, &GlobelValue::s_eliteInstaceInfo_id3,
      &GlobelValue::s_eliteInstaceInfo_id4, &GlobelValue::s_eliteInstaceInfo_id5};
  GlobelValue::s_eliteInstanceInfos[m.eliteType] = m;
  if (m.eliteType >= 1 && m.eliteType <= std::size(ofKind)) *ofKind[m.eliteType - 1] = m;
  if (m.eliteType == 1) markFound(Found::FirstElite);
  if (m.eliteType == 2) markFound(Found::SecondElite);
}

KEEP_THEN(elite_instance_attack, s_eliteAttckRes) { GlobelValue::s_eliteInstacenProcess.processTotal += m.attackGain; }

KEEP_THEN(elite_instance_auto_attack, s_eliteAutoAttack) {
  i32& left = GlobelValue::s_eliteInstanceInfos[m.eliteType].attemptsLeft;
  left = static_cast<i32>(std::max<i64>(0, i64{left} - m.rewardFactor));
}

}  // namespace Handlers
