#include "ui/flows/clear_wait.h"

#include "protocol/character.h"
#include "protocol/city.h"
#include "protocol/requests/city.h"
#include "state/data_utils.h"
#include "state/globel_value.h"
#include "state/player.h"

i64 ClearWait::secondsLeft() const {
  if (left) return left();
  if (kind == kBuildQueueKind) return GlobelValue::buildTime.getBuildTeamTime(index);
  const std::optional<Slot> slot = slotOfKind(kind);
  return slot ? player::left(*slot) : 0;
}

i64 ClearWait::price() const {
  const i64 seconds = std::clamp<i64>(secondsLeft(), 0, std::numeric_limits<int>::max());
  return CCDataUitls::killCDGold(rule < 0 ? kind : rule, int(seconds));
}

bool mustWait(Slot slot) {
  const u32 seconds = GlobelValue::charTimeInfo.slots[size_t(slot)].seconds;
  return player::left(slot) > 0 && seconds >> 31 == 0;
}

bool offerToClear(Node* owner, ClearWait wait) {
  if (wait.secondsLeft() <= 0) return false;
  Spend payment = wait.ask;
  if (!payment.price) payment.price = [wait] { return wait.price(); };
  payment.pay = [owner, wait] {
    const bool runs = wait.secondsLeft() > 0;
    if (runs) {
      askThen(owner, Protocol::Packet_C2S_DeleteCDTime::of(wait.kind, wait.index), wait.answered, wait.locks);
    }
    if (wait.sent) wait.sent();
    if (!runs && wait.answered) wait.answered();
  };
  spend(owner, std::move(payment));
  return true;
}
