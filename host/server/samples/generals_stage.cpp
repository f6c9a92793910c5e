// The appointment stage.

#include "config/lookups/general_lookups.h"
#include "generals/stage/stage_data.h"
#include "host/server/sample.h"
#include "protocol/appointment_stage.h"
#include "protocol/requests/generals.h"
#include "protocol/training.h"

namespace {

constexpr u32 kPositions = 3, kWaitSeconds = 1800;

struct Positions {
  std::map<std::pair<u32, u32>, InheritGeneralCell> cells;
  std::map<std::pair<u32, u32>, SGeneralInfo> before;  // as the generals came

  InheritGeneralCell& at(u32 type, u32 index) {
    return cells.try_emplace({type, index}, InheritGeneralCell{type, index}).first->second;
  }
};

// What the stage lends.
SGeneralInfo loan() {
  SGeneralInfo lent;
  lent.level = 180;
  lent.reincarnationTimes = 24;
  lent.rebirthLevel = 180;
  lent.leader = lent.strength = lent.intellect = 360;
  lent.soldierMax = 5200;
  lent.skillLevel = 5;
  return lent;
}

void inherit(SGeneralInfo& general, const SGeneralInfo& from) {
  general.level = from.level;
  general.reincarnationTimes = from.reincarnationTimes;
  general.rebirthLevel = from.rebirthLevel;
  general.leader = from.leader;
  general.strength = from.strength;
  general.intellect = from.intellect;
  general.soldierMax = from.soldierMax;
  general.soldierCount = std::min(general.soldierCount, general.soldierMax);
  general.skillLevel = from.skillLevel;
}

}  // namespace

SAMPLE(Packet_C2S_GeneralExtraAppointmentStageEntry) {
  Packet_S2C_GeneralAppointmentStage stage;
  stage.qualityType = 4;
  const SGeneralInfo lent = loan();
  stage.inheritLevel = lent.level;
  stage.attr3Value = lent.reincarnationTimes;
  stage.attr4Value = lent.leader;
  stage.attr5Value = lent.strength;
  stage.attr6Value = lent.intellect;
  stage.attr7Value = lent.soldierMax;
  stage.attr8Value = lent.skillLevel;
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
  Positions& positions = reply.kept<Positions>();
  SGeneralInfo& general = reply.lord.addGeneral(request.generalId);
  InheritGeneralCell& cell = positions.at(request.posType, request.posIndex);
  cell.generalId = cell.originGeneralId = general.generalId;
  cell.originLevel = general.level;
  positions.before[{request.posType, request.posIndex}] = general;
  inherit(general, loan());
  general.appointmentMark = 1;
  const auto endTraining = [&](u8 navy, u32& left, u8& trainees) {
    if (std::exchange(left, 0) == 0) return;
    --trainees;
    reply.answer<Packet_S2C_OverGeneralRes>(general.generalId, navy, u8{0});
  };
  endTraining(0, general.trainLeftSeconds, reply.lord.character.trainingCount);
  endTraining(1, general.navyTrainLeftSeconds, reply.lord.character.seaTrainingCount);
  reply(request, cell, general);
}

SAMPLE(Packet_C2S_GeneralAppointStageDown) {
  Positions& positions = reply.kept<Positions>();
  InheritGeneralCell& cell = positions.at(request.posType, request.posIndex);
  SGeneralInfo* general = reply.lord.general(std::exchange(cell.generalId, 0));
  if (!general) return;
  cell.cdEndTime = reply.now() + kWaitSeconds;
  // Feasts and skill cards that he has had meanwhile were paid for.
  SGeneralInfo& own = positions.before[{request.posType, request.posIndex}];
  own.soldierMax += general->soldierMax - loan().soldierMax;
  own.skillLevel += general->skillLevel - loan().skillLevel;
  inherit(*general, own);
  general->appointmentMark = 0;
  reply(request, cell.posType, cell.posIndex, cell.cdEndTime, general->generalId, *general);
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
