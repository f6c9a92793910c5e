// What the list of generals and the panels beside it ask for.

#include "config/lookups/store_lookups.h"
#include "config/lookups/type_lookups.h"
#include "generals/training/merit.h"
#include "host/server/samples/generals_training.h"
#include "host/server/samples/generals_upbringing.h"
#include "protocol/requests/account.h"
#include "protocol/requests/generals.h"
#include "protocol/training.h"
#include "state/player.h"
#include "ui/generals/navy_breakthrough.h"
#include "ui/generals/training_panels.h"

namespace {

constexpr u32 kTrainingSeconds = Packet_S2C_AddGeneralRes::kTrainingSeconds, kDearestBreakthrough = 10;

u8& traineesOf(Lord& lord, bool navy) { return navy ? lord.character.seaTrainingCount : lord.character.trainingCount; }

void setTraining(Lord& lord, u32 generalId, bool navy, u32 seconds) {
  if (SGeneralInfo* general = lord.general(generalId))
    (navy ? general->navyTrainLeftSeconds : general->trainLeftSeconds) = seconds;
}

Upbringing::Drill& drillOf(Lord& lord, u32 generalId, bool navy) {
  Upbringing& past = upbringingOf(lord, generalId);
  return navy ? past.navyDrill : past.drill;
}

void gainNavyExperience(Reply& reply, SGeneralInfo& general, i64 gained) {
  i64 experience = general.navyExp + gained;
  for (i64 need;
       i64{general.navyLevel} < reply.lord.cityLevel() && experience >= (need = navyExperienceOf(general.navyLevel));
       ++general.navyLevel)
    experience -= need;
  general.navyExp = experience;
  reply.general(general.generalId);
}

i64 breakthroughMerit(const SGeneralInfo& general, const Packet_C2S_SuddenFlight& request) {
  if (!request.navy) return generals::meritNeeded(general);
  return request.levels == 1 ? navyMeritNeeded(general) : navyMeritNeeded(general, general.navyLevel + request.levels);
}

}  // namespace

SAMPLE(Packet_C2S_AddGeneralNums) {
  u8& limit = reply.lord.character.extraGeneralSlots;
  reply.pay(kGold, limit < 30 ? 1000 : limit < 40 ? 3000 : 5000);
  limit = std::max(20, limit + 10);
  reply(request, u32{limit});
}

FALLBACK(Packet_C2S_GeneralBattleDemo) { reply.battle({.enemy = "演武场"}); }

SAMPLE(Packet_C2S_AddTrainGeneral) {
  setTraining(reply.lord, request.generalId, request.kind, kTrainingSeconds);
  const int mode = request.intensity != 0
                       ? request.intensity
                       : TrainingPanel::getTrainLevel(reply.lord.character.vipLevel, reply.lord.cityLevel());
  const double effect = TypeLookups::getTrainTypeInfo(mode).real("effect");
  drillOf(reply.lord, request.generalId, request.kind) = {reply.now(), 0, std::max(effect, 1.0)};
  reply.answer<Packet_S2C_AddGeneralRes>(request.generalId, request.kind, u8{0},
                                         ++traineesOf(reply.lord, request.kind));
}

SAMPLE(Packet_C2S_KeepActive) {
  const int ground = reply.lord.levels[player::kTrainingGround];
  for (SGeneralInfo& general : reply.lord.generals) {
    for (bool navy : {false, true}) {
      u32& left = navy ? general.navyTrainLeftSeconds : general.trainLeftSeconds;
      Upbringing::Drill& drill = drillOf(reply.lord, general.generalId, navy);
      const i64 minutes = std::min<i64>(reply.now() - drill.since, kTrainingSeconds) / 60;
      if (left == 0 || drill.since == 0 || minutes <= drill.minutes) continue;
      const i64 gained = drill.earnedIn(minutes, ground) - drill.earnedIn(drill.minutes, ground);
      drill.minutes = minutes;
      left = std::max<i64>(drill.since + kTrainingSeconds - reply.now(), 0);
      navy ? gainNavyExperience(reply, general, gained) : gainExperience(reply, general, gained);
    }
  }
}

// The purse holds the count of trainees too, and the game counts down by itself: so the purse goes out last.
SAMPLE(Packet_C2S_OverGeneralTrain) {
  setTraining(reply.lord, request.generalId, request.kind, 0);
  reply.answer<Packet_S2C_OverGeneralRes>(request.generalId, request.kind, u8{0});
  u8& trainees = traineesOf(reply.lord, request.kind);
  if (trainees > 0) --trainees;
  reply.purse();
}

FALLBACK(Packet_C2S_SuddenFlight) {
  if (SGeneralInfo* general = reply.lord.general(request.generalId)) {
    u32& gold = reply.lord.breakthroughGold;
    if (request.gold) {
      reply.pay(kGold, std::min(gold + 1, kDearestBreakthrough));
      gold = std::min(gold + 1, kDearestBreakthrough);
    } else {
      reply.pay(kMerit, breakthroughMerit(*general, request));
    }
    if (request.navy) {
      general->navyLevel += request.levels;
      general->navyExp = 0;
    } else {
      setLevel(*general, general->level + request.levels);
    }
    reply.general(request.generalId);
  }
  reply(Packet_S2C_SuddlenRes());
}
