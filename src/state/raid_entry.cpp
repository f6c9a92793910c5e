#include "state/raid_entry.h"

#include <bit>

#include "config/raid_config.h"
#include "protocol/account.h"
#include "state/for_player.h"
#include "state/globel_value.h"
#include "state/player.h"

namespace {

template <class List, class Test>
auto firstOf(List& list, Test test) {
  const auto found = std::find_if(list.begin(), list.end(), test);
  return found == list.end() ? nullptr : &*found;
}

auto ofRaid(int raidId) {
  return [raidId](const Protocol::CrossBattleProgress& each) { return int(each.raidId) == raidId; };
}

bool coversMap(u32 mask, int raidId) {
  return size_t(std::popcount(mask)) == RaidCfg::getInstance()->getRaidMapByID(raidId).objects.size();
}

}  // namespace

CBMgr* CBMgr::getInstance() {
  static ForPlayer<CBMgr> instance;
  return &instance;
}

void CBMgr::reset() {
  m_raidId = -1;
  m_drops.clear();
  m_teams.clear();
  m_members.clear();
}

bool CBMgr::canEnter(int raidId, int& needLevel) const {
  needLevel = RaidCfg::getInstance()->getRaidLayerByID(raidId).needLevel;
  return player::cityLevel() >= needLevel;
}

const CBMgr::Team* CBMgr::getTeam(int index, long long& id) const {
  if (index < 0 || index >= teamSize()) return nullptr;
  id = std::next(m_teams.rbegin(), index)->first;
  return getTeam(id);
}

const CBMgr::Team* CBMgr::getTeam(long long id) const {
  const auto found = m_teams.find(id);
  return found != m_teams.end() && found->second ? &*found->second : nullptr;
}

void CBMgr::onTeamStatus(const Protocol::CrossBattleTeamStatus& status) {
  if (!getTeam(status.teamId)) return;
  Team& team = *m_teams[status.teamId];
  team.state = status.gone;
  team.memberCount = status.memberCount;
}

const Protocol::CrossBattleProgress* CBMgr::progressOf(int raidId) const {
  return firstOf(m_progress.raids, ofRaid(raidId));
}

u32 CBMgr::getProgress(int raidId) const { return progressOf(raidId) ? progressOf(raidId)->passMask : 0; }

void CBMgr::updateProgress(int raidId, u32 mask, int reset) {
  auto* progress = firstOf(m_progress.raids, ofRaid(raidId));
  if (!progress) {
    progress = &m_progress.raids.emplace_back();
    progress->raidId = raidId;
  } else if (reset == 1) {
    progress->resetFlag = 1;
  }
  progress->passMask = mask;
}

bool CBMgr::isPass(int raidId) const { return progressOf(raidId) && coversMap(getProgress(raidId), raidId); }

bool CBMgr::isReset(int raidId) const { return progressOf(raidId) && progressOf(raidId)->resetFlag != 0; }

bool CBMgr::canCreateTeam(int raidId) const {
  return firstOf(m_progress.raids, [&](const auto& raid) {
    return ofRaid(raidId)(raid) && firstOf(raid.attackCounts, [](const auto& left) { return left.count > 0; });
  });
}

int CBMgr::getNpcAttackNum(int raidId, int npcIdent) const {
  for (const auto& raid : m_progress.raids) {
    const auto* left = firstOf(raid.attackCounts, [&](const auto& each) { return each.npcIdent == npcIdent; });
    if (left && ofRaid(raidId)(raid)) return left->count;
  }
  return 0;
}

void CBMgr::updateNpcAttackNum(int raidId, const Protocol::CrossBattleAttackNum& entry) {
  for (auto& raid : m_progress.raids) {
    for (auto& left : raid.attackCounts) {
      if (ofRaid(raidId)(raid) && left.npcIdent == entry.npcIdent) left.count = entry.count;
    }
  }
}

bool CBMgr::isTeamPass() const { return hasTeam() && coversMap(m_team.passMask, m_raidId); }

bool CBMgr::isLeader(const Member& member) const {
  return member.playerId == m_team.leaderId && member.server == m_team.leaderServer;
}

const CBMgr::Member* CBMgr::getTeamLeader() const {
  return firstOf(m_members, [this](const Member& each) { return isLeader(each); });
}

bool CBMgr::isSelf(long long id, const std::string& server) const {
  return u64(id) == player::myId() && server == GlobelValue::localServerId.serverName;
}

const CBMgr::Member* CBMgr::getSelfPlayer() const {
  return firstOf(m_members, [this](const Member& each) { return isSelf(each.playerId, each.server); });
}

void CBMgr::addDrop(const Drop& drop) {
  if (!findDrop(drop.objectIndex)) m_drops.push_back(drop);
}

const CBMgr::Drop* CBMgr::findDrop(u32 objectIndex) const {
  return firstOf(m_drops, [&](const Drop& each) { return each.objectIndex == objectIndex; });
}

static void forgetPages() {
  RaidRequests::listedIds_.clear();
  RaidRequests::listedTeams_.clear();
}

void RaidRequests::enterBattleReq(int raidId) {
  forgetPages();
  Protocol::Packet_C2S_CrossBattle_EnterBattle_Req::of(raidId).send();
}

void RaidRequests::inviteReq(int raidId, long long teamId) {
  forgetPages();
  Protocol::Packet_C2S_CrossBattle_Invite_Req::of(raidId, teamId).send();
}

void RaidRequests::sendPendingInvite() {
  if (const auto invite = std::exchange(m_pendingInvite, std::nullopt)) inviteReq(invite->raidId, invite->teamId);
}
