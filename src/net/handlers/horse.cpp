// The stable.

#include "protocol/horse.h"
#include "config/fight_power.h"
#include "net/handlers/rows.h"
#include "protocol/requests/horses.h"
#include "state/containers.h"
#include "state/globel_value.h"
#include "state/wearer.h"

namespace Handlers {

namespace {

// A horse that outgrows its rank comes back under the next id, and goes on training if it was.
void noteGrownHorse(u32 horseId, i64 exp) {
  auto& horses = GlobelValue::s_horseInfo.horses;
  if (findBy(horses, &HorseInfo::ident, horseId)) return;
  const HorseInfo* before = findBy(horses, &HorseInfo::ident, horseId - 1);
  horses.push_back({horseId, exp, before ? before->isTraining : u8{0}});
  // He may be looking at another horse by now.
  i32& shown = GlobelValue::s_horseId;
  if (shown == 0 || u32(shown) + 1 == horseId) shown = horseId;
}

}  // namespace

KEEP(horse_unlock, s_horseUnLock)
KEEP(horse_train, s_horseTrain)
KEEP(horse_single_info, s_horseSingleInfo)
KEEP(horse_buy_train_num, s_horseBuyTrainNum)
KEEP(horse_inspire, s_horseInspire)

KEEP_THEN(horse_info, s_horseInfo) { addPower(FightPower::horseAboutForce()); }
// By its training, also while nobody looks at the stable.
KEEP_THEN(horse_level_up, s_horseLevelUp) { Packet_C2S_HorseInfo().send(); }

KEEP_THEN(horse_train_rush, s_horseTrainRush) { noteGrownHorse(m.ident, m.exp); }
KEEP_THEN(horse_feed_forage, s_horseFeedForage) { noteGrownHorse(m.ident, m.exp); }

RANGE(3837, 3856, horse_process) { raiseFlag(cmd); }

}  // namespace Handlers
