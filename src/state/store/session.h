#pragma once

#include "state/store/rows.h"

namespace Protocol {
struct Packet_S2C_GameTimeUpdate;
struct Packet_S2C_KeepActive;
struct Packet_S2C_PeerLocalServerId;
}  // namespace Protocol

// clang-format off
#define SESSION_MEMBERS(M) \
  M(s_serverTimeDeltaT, {},   lasts, i32) /* server time minus device time */ \
  M(s_loginTime,        {},   lasts, i32) /* server time of the first keep-alive */ \
  M(s_keepActive,       {},   lasts, Protocol::Packet_S2C_KeepActive) /* its time is advanced every frame */ \
  M(gameTime,           {},   kept,  Protocol::Packet_S2C_GameTimeUpdate) \
  M(onlineTime,         {},   kept,  i32) \
  M(dayOnlineTime,      {},   kept,  i32) \
  M(localServerId,      {},   lasts, Protocol::Packet_S2C_PeerLocalServerId)
// clang-format on

// The server and its clock.
struct SessionStore {
  SESSION_MEMBERS(DECLARE_MEMBER)
};
