#pragma once

// The appointment stage, whose cells lift a general to a higher form.

#include "protocol/general.h"
#include "protocol/wire.h"

namespace Protocol {

// One place on the stage.
struct InheritGeneralCell {
  u32 stageId{};
  u32 cellId{};
  u32 cellState{};
  u32 cellCd{};
  u32 cellGeneralId{};
  u32 cellValue{};
  void wire(auto& io) { io(stageId, cellId, cellState, cellCd, cellGeneralId, cellValue); }
};

// The state of the stage.
struct Packet_S2C_GeneralAppointmentStage : Answer<Packet_S2C_GeneralAppointmentStage> {
  u32 stageValue1{};
  u32 stageValue2{};
  u32 stageValue3{};
  u32 stageValue4{};
  u16 stageShort1{};
  u16 stageShort2{};
  u16 stageShort3{};
  u32 stageValue5{};
  u32 stageLevel{};
  u32 stageValue6{};
  std::vector<std::pair<u32, u32>> pairs;
  std::vector<InheritGeneralCell> cells;
  void wire(auto& io) {
    io(stageValue1, stageValue2, stageValue3, stageValue4, stageShort1, stageShort2, stageShort3, stageValue5,
       stageLevel, stageValue6, list16(pairs), list16(cells));
  }
};

// A general has stepped onto a cell.
struct Packet_S2C_GeneralAppointStageUp : Answer<Packet_S2C_GeneralAppointStageUp> {
  InheritGeneralCell cell;
  SGeneralInfo general;
  void wire(auto& io) { io(cell, general); }
};

// A general has left a cell.
struct Packet_S2C_GeneralAppointStageDown : Answer<Packet_S2C_GeneralAppointStageDown> {
  u32 stageId{};
  u32 cellId{};
  u32 cellCd{};
  u32 oldGeneralId{};
  SGeneralInfo general;
  void wire(auto& io) { io(stageId, cellId, cellCd, oldGeneralId, general); }
};

// The stage was raised.
struct Packet_S2C_GeneralAppointStageUpgrade : Answer<Packet_S2C_GeneralAppointStageUpgrade> {
  u32 stageLevel{};
  u32 value{};
  void wire(auto& io) { io(stageLevel, value); }
};

// The new wait of a cell.
struct Packet_S2C_GeneralAppointStageCd : Answer<Packet_S2C_GeneralAppointStageCd> {
  u32 stageId{};
  u32 cellId{};
  u32 cellCd{};
  void wire(auto& io) { io(stageId, cellId, cellCd); }
};

}  // namespace Protocol
