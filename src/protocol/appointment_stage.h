#pragma once

// The appointment stage, whose cells lift a general to a higher form.

#include "protocol/general.h"
#include "protocol/wire.h"

namespace Protocol {

// One of the five generals on whom the stage rests.
struct BaseGeneralCell {
  u32 slot{};
  u32 generalId{};
  void wire(auto& io) { io(slot, generalId); }
};

// One place on the stage.
struct InheritGeneralCell {
  u32 posType{};
  u32 posIndex{};
  u32 generalId{};
  u32 cdEndTime{};
  u32 originGeneralId{};
  u32 originLevel{};
  void wire(auto& io) { io(posType, posIndex, generalId, cdEndTime, originGeneralId, originLevel); }
};

// The state of the stage.
struct Packet_S2C_GeneralAppointmentStage : Answer<Packet_S2C_GeneralAppointmentStage, 4029> {
  u32 qualityType{};
  u32 inheritLevel{};
  u32 attr3Value{};
  u32 attr7Value{};
  u16 attr4Value{};
  u16 attr5Value{};
  u16 attr6Value{};
  u32 purpleCount{};
  i32 stageLevel{};  // -1 until the stage is activated
  u32 attr8Value{};
  std::vector<BaseGeneralCell> baseGenerals;
  std::vector<InheritGeneralCell> inheritCells;
  void wire(auto& io) {
    io(qualityType, inheritLevel, attr3Value, attr7Value, attr4Value, attr5Value, attr6Value, purpleCount, stageLevel,
       attr8Value, list16(baseGenerals), list16(inheritCells));
  }
};

// A general has stepped onto a cell.
struct Packet_S2C_GeneralAppointStageUp : Answer<Packet_S2C_GeneralAppointStageUp, 4030> {
  InheritGeneralCell cell;
  SGeneralInfo general;
  void wire(auto& io) { io(cell, general); }
};

// A general has left a cell.
struct Packet_S2C_GeneralAppointStageDown : Answer<Packet_S2C_GeneralAppointStageDown, 4031> {
  u32 posType{};
  u32 posIndex{};
  u32 cdEndTime{};
  u32 oldGeneralId{};
  SGeneralInfo general;
  void wire(auto& io) { io(posType, posIndex, cdEndTime, oldGeneralId, general); }
};

// The stage was raised.
struct Packet_S2C_GeneralAppointStageUpgrade : Answer<Packet_S2C_GeneralAppointStageUpgrade, 4032> {
  i32 stageLevel{};     // -1 until the stage is activated
  u32 upgradeResult{};  // 1 = too few materials
  void wire(auto& io) { io(stageLevel, upgradeResult); }
};

// The new wait of a cell.
struct Packet_S2C_GeneralAppointStageCd : Answer<Packet_S2C_GeneralAppointStageCd, 4045> {
  u32 posType{};
  u32 posIndex{};
  u32 cdEndTime{};
  void wire(auto& io) { io(posType, posIndex, cdEndTime); }
};

}  // namespace Protocol
