/*
 * Generates MailStore from rows for mail packets, counters and lookup containers. mailIdTypes,
 * mailIdTypesMap and mailInfoMap share the policy with(mail), so a change to one of these rows has
 * to be weighed for all three.
 */
#pragma once

#include "state/store/rows.h"

namespace Protocol {
// Held by pointer in a vector and in a map keyed by u64; an object present in both must leave both
// before it is deleted.
struct MailIdTypes;
// mailInfos stores these by value, and growing that vector can move them, so a pointer to an
// element must not outlive an insertion.
struct MailInfo;
struct Packet_S2C_DelMailRes;
struct Packet_S2C_GetRewardReply;
struct Packet_S2C_MailInfo;
struct Packet_S2C_MailListIds;
struct Packet_S2C_NewMail;
}  // namespace Protocol

// clang-format off
#define MAIL_MEMBERS(M) \
  M(isHasNewMail,       {},   kept,  u8) \
  M(isOpenMasterAction, {},   kept,  i32) \
  M(timeCoff,           {},   kept,  float) \
  M(newMailFlag,        {},   kept,  u8) \
  M(delMailType,        {},   kept,  i32) \
  M(newMailNums,        {},   kept,  i32) \
  M(mailPageIndex,      1,    kept,  i32) \
  M(mailListIds,        {},   kept,  Protocol::Packet_S2C_MailListIds) \
  M(mailInfo,           {},   kept,  Protocol::Packet_S2C_MailInfo) \
  M(delMailRes,         {},   kept,  Protocol::Packet_S2C_DelMailRes) \
  M(newMail,            {},   kept,  Protocol::Packet_S2C_NewMail) \
  M(s_mailRewardReply,  {},   kept,  Protocol::Packet_S2C_GetRewardReply) \
  M(mailIdTypes,        {},   with(mail), std::vector<Protocol::MailIdTypes*>) \
  M(mailIdTypesMap,     {},   with(mail), std::map<u64, Protocol::MailIdTypes*>) \
  M(mailInfoMap,        {},   with(mail), std::map<u64, Protocol::MailInfo*>) \
  M(mailInfos,          {},   kept,  std::vector<Protocol::MailInfo>) \
  M(mailPageFlag,       {},   kept,  std::map<i32, bool>) \
// clang-format on

// Letters and their rewards.
struct MailStore {
  MAIL_MEMBERS(DECLARE_MEMBER)
};
