/*
 * Builds HorseStore from one row list that holds a single member for each packet type declared
 * below, plus the horse id and two summed effect tables. A new packet therefore needs both a
 * declaration and a row.
 */
#pragma once

#include "state/store/rows.h"

namespace Protocol {
struct Packet_S2C_HorseBuyTrainNum;
struct Packet_S2C_HorseFeedForage;
struct Packet_S2C_HorseInfo;
struct Packet_S2C_HorseInspire;
struct Packet_S2C_HorseLevelUp;
struct Packet_S2C_HorseSingleInfo;
struct Packet_S2C_HorseTrain;
struct Packet_S2C_HorseTrainRush;
struct Packet_S2C_HorseUnLock;
}  // namespace Protocol

// clang-format off
#define HORSE_MEMBERS(M) \
  M(s_horseId,          {},   fresh, i32) \
  M(s_horseUnLock,      {},   kept,  Protocol::Packet_S2C_HorseUnLock) \
  M(s_horseLevelUp,     {},   kept,  Protocol::Packet_S2C_HorseLevelUp) \
  M(s_horseTrain,       {},   kept,  Protocol::Packet_S2C_HorseTrain) \
  M(s_horseTrainRush,   {},   kept,  Protocol::Packet_S2C_HorseTrainRush) \
  M(s_horseInfo,        {},   kept,  Protocol::Packet_S2C_HorseInfo) \
  M(s_horseSingleInfo,  {},   kept,  Protocol::Packet_S2C_HorseSingleInfo) \
  M(s_horseBuyTrainNum, {},   kept,  Protocol::Packet_S2C_HorseBuyTrainNum) \
  M(s_horseInspire,     {},   kept,  Protocol::Packet_S2C_HorseInspire) \
  M(s_horseFeedForage,  {},   kept,  Protocol::Packet_S2C_HorseFeedForage) \
  M(s_horseSumEffect,   {},   kept,  std::map<i32, i32>) \
  M(s_horseSumAttrs,    {},   kept,  std::array<i32, 6>)
// clang-format on

struct HorseStore {
  // s_horseSumAttrs has six elements, so valid indexes run from 0 to 5 and operator[] does not
  // check them. s_horseId is the one row marked fresh; the others are kept.
  HORSE_MEMBERS(DECLARE_MEMBER)
};
