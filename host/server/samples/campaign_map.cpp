// The campaigns that the veteran has still before him, by land and by sea, and battles in a row.

#include "campaign/attack/army.h"
#include "host/server/samples/campaign_attack.h"
#include "protocol/activity_centre.h"
#include "protocol/requests/activities.h"
#include "protocol/requests/campaign.h"
#include "protocol/window_answers.h"

namespace {

constexpr u8 kGoOn = 1, kBrokenOff = 2, kWon = 3, kLost = 4;
constexpr u32 kMostRuns = 5;

}  // namespace

VETERAN {
  lord.passed[36] = {2001};
  lord.passed[54] = {541};
  lord.passed.erase(37);
  lord.passed.erase(55);
}

// Any activity plays the campaign that he is in.
FALLBACK(Packet_C2S_ActivityInstanceInfo) {
  const u32 campaign = reply.lord.character.currentInstanceId;
  reply.answer<Packet_S2C_ActivityInsPass>(campaign, list8(reply.lord.passed[campaign]));
}

SAMPLE(Packet_C2S_Repeated_Battle_PVE) {
  const auto& character = reply.lord.character;
  const u32 orders = campaign::ordersOf(request.mode);
  Packet_S2C_RepeatedPveBattleRes batch;
  batch.result = kGoOn;
  std::map<u32, u32> dropped;
  const Attempts::Army& today = attemptsOn(reply, request.campaignId, request.stageId);
  while (batch.result == kGoOn && batch.runs.size() < std::min(request.count, kMostRuns) &&
         character.orders >= orders && (request.mode != campaign::kHardBattle || today.made < kAttacksADay)) {
    const practice::Battle battle = fightAt(reply, request.campaignId, request.stageId, orders);
    if (battle.won) winSkillCard(reply, request.campaignId, request.stageId);
    if (battle.drop) ++dropped[battle.drop];
    SinglePveBattleRes& run = batch.runs.emplace_back();
    run.battleId = reply.report(battle);
    run.shownValue = battle.merit;
    run.outcome = battle.won ? kWon : kLost;
    if (!battle.won) batch.result = kBrokenOff;
  }
  reply(batch);
  for (const auto& [item, count] : dropped) receive(reply, item, count);
}
