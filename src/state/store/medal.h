/*
 * Declares the state for medals and etched stamps as one row list and expands it into MedalStore.
 * Results of single operations sit in packet members, while the owned items sit in containers
 * beside them. Every row is marked kept, so a member that needs other treatment must have its
 * policy changed in its own row.
 */
#pragma once

#include "state/store/rows.h"

namespace Protocol {
struct EtchedInfo;
// medalMap finds a medal by an i16 key, so keys must lie between -32768 and 32767. When a medal is
// deleted through medalList, a matching pointer in medalMap has to go as well, or it would be left
// pointing at freed memory.
struct MedalInfo;
struct Packet_S2C_BuyMedal;
struct Packet_S2C_EtchedHouseAutoUpgrade;
struct Packet_S2C_EtchedHouseBrand;
// Used by two rows: one member holds a single packet and etchedDispatchList holds its own elements
// by value. Writing to the single member later does not alter what is already in the list.
struct Packet_S2C_EtchedHouseCaravanDispatch;
struct Packet_S2C_EtchedHouseCaravanInfo;
struct Packet_S2C_EtchedHouseMix;
struct Packet_S2C_EtchedHouseStampCombine;
struct Packet_S2C_EtchedHouseStampDegrade;
struct Packet_S2C_EtchedHouseStampUpgrade;
struct Packet_S2C_EtchedHouseUnBrand;
struct Packet_S2C_GetMedal;
struct Packet_S2C_MedalCombine;
struct Packet_S2C_MedalIntensify;
struct Packet_S2C_MedalRebuild;
}  // namespace Protocol

// clang-format off
#define MEDAL_MEMBERS(M) \
  M(s_etchedHouseStampUpgrade,  {},   kept,  Protocol::Packet_S2C_EtchedHouseStampUpgrade) \
  M(s_etchedHouseStampDegrade,  {},   kept,  Protocol::Packet_S2C_EtchedHouseStampDegrade) \
  M(s_etchedHouseAutoUpgrade,   {},   kept,  Protocol::Packet_S2C_EtchedHouseAutoUpgrade) \
  M(s_etchedHouseStampCombine,  {},   kept,  Protocol::Packet_S2C_EtchedHouseStampCombine) \
  M(etchedHouseMix,             {},   kept,  Protocol::Packet_S2C_EtchedHouseMix) \
  M(etchedHouseUnBrand,         {},   kept,  Protocol::Packet_S2C_EtchedHouseUnBrand) \
  M(etchedHouseBrand,           {},   kept,  Protocol::Packet_S2C_EtchedHouseBrand) \
  M(etchedHouseCaravanInfo,     {},   kept,  Protocol::Packet_S2C_EtchedHouseCaravanInfo) \
  M(etchedHouseCaravanDispatch, {},   kept,  Protocol::Packet_S2C_EtchedHouseCaravanDispatch) \
  M(etchedsStorageAll,          {},   kept,  std::vector<Protocol::EtchedInfo>) \
  M(etchedDispatchList,         {},   kept,  std::list<Protocol::Packet_S2C_EtchedHouseCaravanDispatch>) \
  M(medalListIndex,             {},   kept,  i32) \
  M(s_totalMedalNum,            {},   kept,  i32) \
  M(s_medalCdTime,              {},   kept,  i32) \
  M(s_getMedal,                 {},   kept,  Protocol::Packet_S2C_GetMedal) \
  M(s_buyMedal,                 {},   kept,  Protocol::Packet_S2C_BuyMedal) \
  M(s_medalRebuild,             {},   kept,  Protocol::Packet_S2C_MedalRebuild) \
  M(medalCombine,               {},   kept,  Protocol::Packet_S2C_MedalCombine) \
  M(medalIntensify,             {},   kept,  Protocol::Packet_S2C_MedalIntensify) \
  M(medalMap,                   {},   kept,  std::map<i16, Protocol::MedalInfo*>) \
  M(medalList,                  {},   kept,  std::vector<Protocol::MedalInfo*>) /* owns the medals */ \
  M(medalPos,                   {},   kept,  std::array<i32, 5>) \
  M(newMedalPos,                {},   kept,  std::array<i32, 9>) /* medal id of each slot */
// clang-format on

// Medals and etched stamps.
struct MedalStore {
  // The two slot arrays differ in length: medalPos takes indexes 0 to 4 and newMedalPos 0 to 8.
  // Index 7 fits the second but runs past the end of the first.
  MEDAL_MEMBERS(DECLARE_MEMBER)
};
