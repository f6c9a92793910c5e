// The appointment stage.

#include "config/lookups/general_lookups.h"
#include "generals/stage/stage_data.h"
#include "host/server/sample.h"
#include "protocol/appointment_stage.h"
#include "protocol/requests/generals.h"

namespace {

constexpr u32 kStageLevel = 180, kPositions = 3, kWaitSeconds = 1800;
constexpr int kGold = 2;

struct Positions {
  std::map<std::pair<u32, u32>, InheritGeneralCell> cells;

  InheritGeneralCell& at(u32 type, u32 index) {
    return cells.try_emplace({type, index}, InheritGeneralCell{type, index}).first->second;
  }
};

SGeneralInfo withLevel(Lord& lord, u32 generalId, u32 level, bool appointed) {
  SGeneralInfo& general = lord.addGeneral(generalId);
  general.level = level;
  general.appointmentMark = appointed;
  return general;
}

}  // namespace

SAMPLE(Packet_C2S_GeneralExtraAppointmentStageEntry) {
  Packet_S2C_GeneralAppointmentStage stage;
  stage.qualityType = 4;
  stage.inheritLevel = kStageLevel;
  stage.attr3Value = 24;
  stage.attr4Value = stage.attr5Value = stage.attr6Value = 360;
  stage.attr7Value = 5200;
  stage.attr8Value = 5;
  stage.purpleCount = 6;
  stage.stageLevel = reply.lord.character.appointStage;
  for (u32 slot = 0; slot < std::min<size_t>(5, reply.lord.generals.size()); ++slot)
    stage.baseGenerals.push_back({slot, reply.lord.generals[slot].generalId});
  for (u32 type : {1, 2}) {
    for (u32 index = 0; index < kPositions; ++index)
      stage.inheritCells.push_back(reply.kept<Positions>().at(type, index));
  }
  reply(stage);
}

SAMPLE(Packet_C2S_GeneralAppointStageUp) {
  InheritGeneralCell& cell = reply.kept<Positions>().at(request.posType, request.posIndex);
  cell.generalId = cell.originGeneralId = request.generalId;
  cell.originLevel = reply.lord.addGeneral(request.generalId).level;
  reply(request, cell, withLevel(reply.lord, request.generalId, kStageLevel, true));
}

SAMPLE(Packet_C2S_GeneralAppointStageDown) {
  InheritGeneralCell& cell = reply.kept<Positions>().at(request.posType, request.posIndex);
  const u32 generalId = std::exchange(cell.generalId, 0);
  cell.cdEndTime = reply.now() + kWaitSeconds;
  reply(request, cell.posType, cell.posIndex, cell.cdEndTime, generalId,
        generalId ? withLevel(reply.lord, generalId, cell.originLevel, false) : SGeneralInfo());
}

SAMPLE(Packet_C2S_GeneralAppointStageCd) {
  InheritGeneralCell& cell = reply.kept<Positions>().at(request.posType, request.posIndex);
  reply.pay(kGold, generals::GeneralAppointData::getClearCDCost(std::max<i64>(cell.cdEndTime - reply.now(), 0)));
  cell.cdEndTime = 0;
  reply(request, cell.posType, cell.posIndex, cell.cdEndTime);
}

SAMPLE(Packet_C2S_GeneralAppointStageUpgrade) {
  constexpr u32 kDone = 0, kLacksMaterials = 1;
  auto& level = reply.lord.character.appointStage;
  for (XmlRecord price : GeneralLookups::getGeneralAppointData(int(level) + 1).children("Reward"))
    reply.pay(price.integer("costType"), price.integer("value"), Packet_S2C_GeneralAppointStageUpgrade::kId, i32(level),
              kLacksMaterials);
  reply(request, i32(++level), kDone);
}
