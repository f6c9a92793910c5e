#pragma once

#include "state/store/rows.h"

struct Vec;

namespace Protocol {
struct Packet_S2C_BroadMsg;
struct Packet_S2C_ChatMsg;
}  // namespace Protocol

// clang-format off
#define CHAT_MEMBERS(M) \
  M(newChatMsg,            {},   kept,  u8) \
  M(broadMsgNums,          {},   fresh, i32) \
  M(broadMsgInterval,      {},   kept,  i32) \
  M(broadMsgTimeStamp,     {},   kept,  i32) \
  M(chatType,              4,    to(1), i32) \
  M(chatMsg,               {},   kept,  Protocol::Packet_S2C_ChatMsg) \
  M(broadMsgs,             {},   fresh, std::list<Protocol::Packet_S2C_BroadMsg>) \
  M(chatMsgs,              {},   fresh, std::list<Protocol::Packet_S2C_ChatMsg>) \
  M(disabledChatTypes,     {},   fresh, std::vector<i32>) \
  M(broadPoint,            {},   fresh, Vec) \
  M(m_chatAutoJoinTeam,    {},   fresh, u8) \
  M(m_chatAutoJoinTeamStr, {},   fresh, std::vector<std::string>) \
  M(g_showTimes,           {},   fresh, i32) /* times shown in chat lately */ \
  M(g_showFirstTime,       {},   fresh, i32) /* when that count began */ \
  M(g_showCdTime,          {},   fresh, i32) /* seconds of the ban, 0 = none */
// clang-format on

// Chat lines and the broadcasts that run across the screen.
struct ChatStore {
  CHAT_MEMBERS(DECLARE_MEMBER)
};
