#include "protocol/red_envelopes.h"

#include "net/handlers/rows.h"
#include "state/globel_value.h"

namespace Handlers {

RANGE(3817, 3836, red_packet_process) { raiseFlag(cmd); }

KEEP(red_packets_info, s_redPacketsInfo)
KEEP(red_packets_grab, s_redPacketsGrab)
KEEP(red_packets_reward_info, s_redPacketsRewardInfo)

}  // namespace Handlers
