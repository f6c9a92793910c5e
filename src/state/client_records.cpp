#include "state/client_records.h"

#include "platform/clock.h"

i32 CSBattleCDTimes::getMoveLeftTime() const {
  return static_cast<i32>(std::max<i64>(0, moveWait - (clocks::now() - moveStamp)));
}
