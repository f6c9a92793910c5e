// The appointment stage.

#include "config/lookups/general_lookups.h"
#include "generals/stage/stage_data.h"
#include "host/server/sample.h"
#include "protocol/appointment_stage.h"
#include "protocol/requests/generals.h"

namespace {

constexpr u32 kPositions = 3, kWaitSeconds = 1800;
constexpr int kGold = 2;

// What the stage lends to whoever is placed on it.
struct Rank {
  u16 level = 180, leader = 360, strength = 360, intellect = 360;
  u8 reincarnations = 24;
  u32 soldiers = 5200, skillLevel = 5;

  static Rank of(const SGeneralInfo& general) {
    return {general.level,      general.leader,    general.strength, general.intellect, general.reincarnationTimes,
            general.soldierMax, general.skillLevel};
  }
  void giveTo(SGeneralInfo& general) const {
    general.level = level;
    general.leader = leader;
    general.strength = strength;
    general.intellect = intellect;
    general.reincarnationTimes = reincarnations;
    general.soldierMax = general.soldierCount = soldiers;
    general.skillLevel = skillLevel;
  }
};

struct Positions {
  std::map<std::pair<u32, u32>, InheritGeneralCell> cells;
  std::map<u32, Rank> own;  // of the placed

  InheritGeneralCell& at(u32 type, u32 index) {
    return cells.try_emplace({type, index}, InheritGeneralCell{type, index}).first->second;
  }
};

SGeneralInfo ranked(Lord& lord, u32 generalId, const Rank& rank, bool appointed) {
  SGeneralInfo& general = lord.addGeneral(generalId);
  rank.giveTo(general);
  general.appointmentMark = appointed;
  return general;
}

}  // namespace

SAMPLE(Packet_C2S_GeneralExtraAppointmentStageEntry) {
  Packet_S2C_GeneralAppointmentStage stage;
  stage.qualityType = 4;
  const Rank lent;
  stage.inheritLevel = lent.level;
  stage.attr3Value = lent.reincarnations;
  stage.attr4Value = lent.leader;
  stage.attr5Value = lent.strength;
  stage.attr6Value = lent.intellect;
  stage.attr7Value = lent.soldiers;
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
  InheritGeneralCell& cell = reply.kept<Positions>().at(request.posType, request.posIndex);
  cell.generalId = cell.originGeneralId = request.generalId;
  const Rank own = Rank::of(reply.lord.addGeneral(request.generalId));
  reply.kept<Positions>().own[request.generalId] = own;
  cell.originLevel = own.level;
  reply(request, cell, ranked(reply.lord, request.generalId, Rank(), true));
}

SAMPLE(Packet_C2S_GeneralAppointStageDown) {
  InheritGeneralCell& cell = reply.kept<Positions>().at(request.posType, request.posIndex);
  const u32 generalId = std::exchange(cell.generalId, 0);
  cell.cdEndTime = reply.now() + kWaitSeconds;
  reply(request, cell.posType, cell.posIndex, cell.cdEndTime, generalId,
        generalId ? ranked(reply.lord, generalId, reply.kept<Positions>().own[generalId], false) : SGeneralInfo());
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
