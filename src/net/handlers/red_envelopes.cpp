#include "protocol/red_envelopes.h"

#include "net/handlers/rows.h"
#include "state/globel_value.h"

namespace Handlers {

RANGE(3817, 3836, red_packet_process) { raiseFlag(cmd); }

KEEP(3817, red_packets_info, s_redPacketsInfo)
KEEP(3818, red_packets_grab, s_redPacketsGrab)
KEEP(3819, red_packets_reward_info, s_redPacketsRewardInfo)

}  // namespace Handlers
