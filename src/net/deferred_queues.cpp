#include "net/deferred_queues.h"

#include "engine/scheduler.h"
#include "net/handlers/rows.h"
#include "net/my_thread.h"
#include "net/receive_queue.h"
#include "platform/log.h"
#include "protocol/city_defense.h"
#include "protocol/cross_server_battle.h"
#include "protocol/npc_teams.h"
#include "protocol/sea_aggression.h"
#include "protocol/world_city_battle.h"

namespace {

constexpr float kPumpPeriod = 0.1f;

// The answers that are deferred, in the order in which their queues get their turn.
using namespace Protocol;
constexpr std::array<u32, 13> kIds = {
    Packet_S2C_KnightTowerPlayerMove::kId,         Packet_S2C_SeaAggressionAttackBattleResult::kId,
    Packet_S2C_SeaAggressionWareInfo::kId,         Packet_S2C_KnightTowerPlayerAttack::kId,
    Packet_S2C_CityDefenseBattlePlayerMoved::kId,  Packet_S2C_CityDefenseBattleFightResult::kId,
    Packet_S2C_CityDefenseBattleGateUpdated::kId,  Packet_S2C_CityDefenseBattleCampUpdated::kId,
    Packet_S2C_CityDefenseBattleRobberStatus::kId, Packet_S2C_CrossServerBattleUpdatePlayerResponse::kId,
    Packet_S2C_CrossServerBattleMoveResponse::kId, Packet_S2C_CrossServerBattleUseSkillResponse::kId,
    Packet_S2C_WorldCityBattleApplyNotify::kId,
};

}  // namespace

void Handlers::defer(u32 id, std::function<int()> offer) { MyThread::s_ProcessFix.push(id, std::move(offer)); }

void CCCmdS_2_CProcessFix::init() {
  scheduler().scheduleUpdate(this, ReadBufferBank::kUpdatePriority, [this](float dt) { update(dt); });
}

void CCCmdS_2_CProcessFix::update(float dt) {
  if (pumpTime < kPumpPeriod) {
    pumpTime += dt;
    return;
  }
  pumpTime = 0;
  for (auto& queue : queues_) {
    do {
      if (queue.empty() || !queue.front()()) break;
      queue.pop_front();
    } while (queue.size() > kShownSingly);
  }
}

size_t CCCmdS_2_CProcessFix::queueOf(u32 id) { return std::find(kIds.begin(), kIds.end(), id) - kIds.begin(); }

void CCCmdS_2_CProcessFix::push(u32 id, Offer offer) {
  if (queueOf(id) == kIds.size()) return logError("answer %u has no deferred queue", id);
  queues_[queueOf(id)].push_back(std::move(offer));
}

size_t CCCmdS_2_CProcessFix::waiting(u32 id) const {
  return queueOf(id) < kIds.size() ? queues_[queueOf(id)].size() : 0;
}

void CCCmdS_2_CProcessFix::clear() {
  for (auto& queue : queues_) queue.clear();
}
