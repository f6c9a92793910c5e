/*
 * Gathers country selection, character naming, game entry, notices and automatic settings into
 * LoginStore, generated from one row list. The policy column sorts the rows into kept, fresh and
 * lasts, so a new row needs a deliberate choice among the three.
 */
#pragma once

#include "state/store/rows.h"

// Declared outside Protocol because the s_confidantConfig row names it without that prefix; moving
// it inside would leave the row naming another type.
struct ConfidantNode;

namespace Protocol {
struct Packet_S2C_AccountMultiInfo;
struct Packet_S2C_ChangeNameResult;
struct Packet_S2C_CreateNameResult;
struct Packet_S2C_CreateResult;
struct Packet_S2C_EnterGame;
struct Packet_S2C_RandName;
struct Packet_S2C_UpdateDefaultAccount;
}  // namespace Protocol

// clang-format off
#define LOGIN_MEMBERS(M) \
  M(morenRole,                {},   lasts, i32) /* default character */ \
  M(s_selectMidCountry,       -1,   kept,  i32) \
  M(s_selectCountry,          -1,   kept,  i32) \
  M(createNameResult,         {},   kept,  Protocol::Packet_S2C_CreateNameResult) \
  M(createResult,             {},   kept,  Protocol::Packet_S2C_CreateResult) \
  M(randName,                 {},   kept,  Protocol::Packet_S2C_RandName) \
  M(multiInfo,                {},   lasts, Protocol::Packet_S2C_AccountMultiInfo) \
  M(enterGameInfo,            {},   kept,  Protocol::Packet_S2C_EnterGame) \
  M(updateAccount,            {},   kept,  Protocol::Packet_S2C_UpdateDefaultAccount) \
  M(changeNameInfo,           {},   kept,  Protocol::Packet_S2C_ChangeNameResult) \
  M(s_isMoneyMaxNotice,       {},   kept,  u8) \
  M(s_isGesteNotice,          {},   kept,  u8) \
  M(s_isFoodNotice,           {},   kept,  u8) \
  M(s_isClassicVersion,       {},   lasts, u8) \
  M(s_isSpecialVersion,       {},   lasts, u8) \
  M(s_isShowVipUPLvl,         {},   fresh, u8) \
  M(s_isSelectChildIdReset,   {},   kept,  u8) \
  M(s_isSelectBosmReset,      {},   kept,  u8) \
  M(s_randomNum,              {},   kept,  i32) \
  M(s_lastVipLvl,             {},   kept,  i32) \
  M(s_isGetGameNoticeOver,    -1,   lasts, std::atomic<i32>) \
  M(s_isGetGameActivityOver,  -1,   lasts, std::atomic<i32>) \
  M(s_getGameActivityContent, {},   lasts, std::string) \
  M(s_getGameNoticeContent,   {},   lasts, std::string) \
  M(s_autoPatrolConfig,       {},   fresh, std::map<std::string, i32>) /* "area", "location", "person", "count" */ \
  M(s_confidantConfig,        {},   fresh, ConfidantNode)
// clang-format on

// Creating a character and entering the game; notices and automatic settings.
struct LoginStore {
  // Both std::atomic<i32> rows start at -1, which keeps 0 distinct from the starting value. An
  // atomic covers only itself: if another thread fills a content string, it must write the text
  // before storing the flag, and the reader must load the flag before the text.
  LOGIN_MEMBERS(DECLARE_MEMBER)
};
