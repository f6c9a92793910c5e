#include "crossserver/raid/raid_messages.h"

#include "crossserver/raid/team_room.h"
#include "crossserver/raid_battle/drop_pop_ups.h"
#include "crossserver/raid_battle/raid_hud.h"
#include "crossserver/raid_battle/raid_map.h"
#include "crossserver/raid_battle/team_formation.h"
#include "engine/notifications.h"
#include "net/receive_queue.h"
#include "protocol/requests/world.h"
#include "state/answers.h"
#include "state/events.h"
#include "ui/data_tools.h"
#include "ui/flows/chat_sending.h"
#include "ui/kit/door_names.h"
#include "ui/kit/replay.h"
#include "ui/kit/with_files.h"

namespace crossserver {
namespace {

using namespace Protocol;

constexpr const char *kWorldScene = "CWorldScene"_door, *kRaidScene = "CBScene"_door;
constexpr u32 kCannotJoin = 110, kHardRaidLocked = 136, kFighting = 1, kMostRepeats = 4;
constexpr int kGeneralsWindowTag = 12345, kRaidLink = 24, kRoomZ = 50, kRoomInNewWorldZ = 55;
enum Change { kReady = 1, kLeft, kKicked, kNewSlot, kLeads, kStatus };

// Calls the screen if it is open.
template <class Screen, class... Args>
void tell(void (Screen::*redraw)(Args...), Args... args) {
  if (auto* screen = findNamed<Screen>(Screen::kName)) (screen->*redraw)(args...);
}

// Also while a replay covers it.
bool inRaidScene() { return findNamed<Object>(kRaidScene); }
bool isOwnTeam(i64 teamId) { return raidState().hasTeam() && teamId == raidState().m_team.teamId; }
void showMembers() { tell(&CreateTeamDialog::tryRefreshPlayerList); }

void showMembersEverywhere() {
  showMembers();
  tell(&TeamFormation::refresh);
  tell(&BattleLayerUI::refresh, raidState().m_raidId);
  tell(&BattleLayer::refresh);
}

void takeTeam(const auto& m) {
  raidState().m_team = m.team;
  raidState().m_members = m.players;
  showMembers();
}

void loseTeam() {
  raidState().m_team.teamId = -1;
  raidState().m_members.clear();
  showMembers();
}

void createTeamAck(const Packet_S2C_CrossBattle_CreateTeam_Ack& m) {
  if (m.result == 0 && int(m.raidId) == raidState().m_raidId) takeTeam(m);
}

void joinTeamAck(const Packet_S2C_CrossBattle_JoinTeam_Ack& m) {
  if (m.result == kCannotJoin) toast("crossBattle.text91");
  if (m.result == 0 && int(m.raidId) == raidState().m_raidId) takeTeam(m);
}

void leaveTeamAck(const Packet_S2C_CrossBattle_LeaveTeam_Ack& m) {
  if (m.result != 0) return;
  if (!inRaidScene()) return loseTeam();
  raidState().reset();
  CBMsg::returnToWorld();
}

void kickMemberAck(const Packet_S2C_CrossBattle_Ready_Ack& m) {
  if (m.result != 0) return;
  showMembers();
  tell(&BattleLayerUI::refreshGeneral);
}

void readyAck(const Packet_S2C_CrossBattle_Ready_Ack& m) { m.result == 0 ? showMembers() : settleOrders(); }

// What these orders change comes as a notice, and a refusal brings none.
template <class Ack>
void orderAck(const Ack& m) {
  if (m.result != 0) settleOrders();
}

void buyTimesAck(const Packet_S2C_CrossBattle_Buy_Ack& m) {
  Answers::shared().raise(CBMsg::kTimesBought);
  if (m.result != 0) return;
  for (const auto& entry : m.attackCounts) raidState().updateNpcAttackNum(m.raidId, entry);
  raidState().updateProgress(m.raidId, raidState().getProgress(m.raidId), 1);  // once a day
  tell(&CreateTeamDialog::refreashProgress);
}

void selectGeneralAck(const Packet_S2C_CrossBattle_SelectGeneral_Ack& m) {
  if (m.result == 0 && runningScene()) runningScene()->removeChildByTag(kGeneralsWindowTag);
}

void openFormationAck(const Packet_S2C_CrossBattle_OpenFormation_Ack& m) {
  if (m.result != 0) return;
  raidState().m_formationIdent = m.formationIdent;
  tell(&TeamFormation::refresh);
}

void inspireGeneralAck(const Packet_S2C_CrossBattle_Inspire_Ack& m) {
  m.result == 0 ? toast("crossBattle.text82", kToastGreen) : toast("crossBattle.text81");
}

void newTeamNtf(const Packet_S2C_CrossBattle_NewTeam_Ntf& m) {
  for (const auto& team : m.teams) raidState().addTeam(team);
  tell(&CreateTeamDialog::refreshTeamList);
}

void teamStatusChangeNtf(const Packet_S2C_CrossBattle_TeamStatus_Ntf& m) {
  if (int(m.raidId) != raidState().m_raidId) return;
  for (const auto& status : m.statuses) {
    status.gone ? raidState().removeTeam(status.teamId) : raidState().onTeamStatus(status);
  }
  tell(&CreateTeamDialog::refreshTeamList);
}

void leaveTeamNtf(const Packet_S2C_CrossBattle_LeaveTeam_Ntf&) {
  raidState().m_members.clear();
  showMembers();
  if (inRaidScene()) CBMsg::returnToWorld();
}

void teamInfoNtf(const Packet_S2C_CrossBattle_TeamInfo_Ntf& m) {
  takeTeam(m);
  // After a reconnect the map may stand before the team is told.
  showMembersEverywhere();
}

void progressNtf(const Packet_S2C_CrossBattle_Progress_Ntf& m) {
  raidState().m_progress = m;
  tell(&CreateTeamDialog::refreashProgress);
}

void newMemberNtf(const Packet_S2C_CrossBattle_NewMember_Ntf& m) {
  if (!isOwnTeam(m.teamId)) return;
  auto& members = raidState().m_members;
  for (const auto& joiner : m.players) {
    std::erase_if(members,
                  [&](const auto& each) { return each.playerId == joiner.playerId && each.server == joiner.server; });
    members.push_back(joiner);
  }
  showMembersEverywhere();
}

void changeMember(const CrossBattlePlayerStatus& change) {
  auto& members = raidState().m_members;
  const auto member =
      std::find_if(members.begin(), members.end(), [&](const auto& each) { return each.slot == change.slot; });
  if (member == members.end()) return;
  CBMgr::Team& team = raidState().m_team;
  switch (change.type) {
    case kReady: member->ready = change.value; break;
    case kLeft:
    case kKicked:
      raidState().isSelf(member->playerId, member->server) ? members.clear() : void(members.erase(member));
      break;
    case kNewSlot: member->slot = change.value; break;
    case kLeads:
      team.leaderId = member->playerId;
      team.leaderName = member->name;
      team.leaderServer = member->server;
      break;
    case kStatus: member->status = change.value; break;
  }
}

void memberStatusChangeNtf(const Packet_S2C_CrossBattle_MemberStatusChagne_Ntf& m) {
  if (!isOwnTeam(m.teamId)) return;
  for (const auto& change : m.changes) changeMember(change);
  showMembersEverywhere();
}

void dismissNtf(const Packet_S2C_CrossBattle_Dismiss_Ntf& m) {
  if (m.teamId == raidState().m_team.teamId) loseTeam();
}

void markNtf(const Packet_S2C_CrossBattle_Mark_Ntf& m) {
  if (m.objectIndex >= CBMgr::kMostObjects) return;
  raidState().m_team.markIndex = m.objectIndex;
  tell(&BattleLayer::refresh);
  tell(&TeamFormation::refresh);
}

void attackNumNtf(const Packet_S2C_CrossBattle_AttackNum_Ntf& m) {
  for (const auto& entry : m.attackCounts) raidState().updateNpcAttackNum(raidState().m_raidId, entry);
}

void generalNtf(const Packet_S2C_CrossBattle_General_Ntf& m) {
  auto& members = raidState().m_members;
  for (const auto& general : m.generals) {
    const auto owner = std::find_if(members.begin(), members.end(), [&](const auto& each) {
      return each.playerId == general.ownerId && each.server == general.ownerServer;
    });
    if (owner != members.end()) owner->general = general;
  }
  raidState().m_formationIdent = m.formationIdent;
  tell(&BattleLayerUI::refreshGeneral);
  tell(&TeamFormation::refresh);
}

void askMemberReadyNtf(const Packet_S2C_CrossBattle_AskMemberReady_Ntf&) {
  const CBMgr::Member* self = raidState().getSelfPlayer();
  if (self && !self->ready) tell(&CreateTeamDialog::askWhetherReady);
}

[[maybe_unused]] const bool kHub = ReadBufferBank::addHub([] { raidHub().registMsgHandle(); });

}  // namespace

CBMsg* CBMsg::getInstance() {
  static CBMsg instance;
  return &instance;
}

template <class Message>
void CBMsg::on(u32 id, void (*observer)(const Message&)) {
  auto hear = [observer](Object* buffer) { observer(read<Message>(dynamic_cast<Dedude::Buffer&>(*buffer))); };
  notifications::observe(std::to_string(id), {this, hear});
}

template <class Message>
void CBMsg::on(u32 id, void (CBMsg::*observer)(const Message&)) {
  auto hear = [=, this](Object* buffer) { (this->*observer)(read<Message>(dynamic_cast<Dedude::Buffer&>(*buffer))); };
  notifications::observe(std::to_string(id), {this, hear});
}

// The raid's other answers only acknowledge; what they change comes as a notice.
void CBMsg::registMsgHandle() {
  on(Packet_S2C_CrossBattle_CreateTeam_Ack::kId, createTeamAck);
  on(Packet_S2C_CrossBattle_TeamInfo_Ack::kId, &CBMsg::teamInfoAck);
  on(Packet_S2C_CrossBattle_JoinTeam_Ack::kId, joinTeamAck);
  on(Packet_S2C_CrossBattle_LeaveTeam_Ack::kId, leaveTeamAck);
  on(Packet_S2C_CrossBattle_Invite_Ack::kId, &CBMsg::inviteAck);
  on(Packet_S2C_CrossBattle_KickMember_Ack::kId, kickMemberAck);
  on(Packet_S2C_CrossBattle_Ready_Ack::kId, readyAck);
  on(Packet_S2C_CrossBattle_Mark_Ack::kId, orderAck<Packet_S2C_CrossBattle_Mark_Ack>);
  on(Packet_S2C_CrossBattle_StartFight_Ack::kId, orderAck<Packet_S2C_CrossBattle_StartFight_Ack>);
  on(Packet_S2C_CrossBattle_QuickOnFormation_Ack::kId, orderAck<Packet_S2C_CrossBattle_QuickOnFormation_Ack>);
  on(Packet_S2C_CrossBattle_Reconnect_Ack::kId, &CBMsg::reconnectAck);
  on(Packet_S2C_CrossBattle_Drop_Ack::kId, &CBMsg::dropAck);
  on(CBMsg::kTimesBought, buyTimesAck);
  on(Packet_S2C_CrossBattle_SelectGeneral_Ack::kId, selectGeneralAck);
  on(Packet_S2C_CrossBattle_OpenFormation_Ack::kId, openFormationAck);
  on(Packet_S2C_CrossBattle_Inspire_Ack::kId, inspireGeneralAck);
  on(Packet_S2C_CrossBattle_NewTeam_Ntf::kId, newTeamNtf);
  on(Packet_S2C_CrossBattle_TeamStatus_Ntf::kId, teamStatusChangeNtf);
  on(Packet_S2C_CrossBattle_TeamList_Ntf::kId, &CBMsg::teamListNtf);
  on(Packet_S2C_CrossBattle_LeaveTeam_Ntf::kId, leaveTeamNtf);
  on(Packet_S2C_CrossBattle_TeamInfo_Ntf::kId, teamInfoNtf);
  on(Packet_S2C_CrossBattle_Progress_Ntf::kId, progressNtf);
  on(Packet_S2C_CrossBattle_NewMember_Ntf::kId, newMemberNtf);
  on(Packet_S2C_CrossBattle_MemberStatusChagne_Ntf::kId, memberStatusChangeNtf);
  on(Packet_S2C_CrossBattle_Dismiss_Ntf::kId, dismissNtf);
  on(Packet_S2C_CrossBattle_Fight_Ntf::kId, &CBMsg::fightNtf);
  on(Packet_S2C_CrossBattle_Mark_Ntf::kId, markNtf);
  on(Packet_S2C_CrossBattle_AttackNum_Ntf::kId, attackNumNtf);
  on(Packet_S2C_CrossBattle_General_Ntf::kId, generalNtf);
  on(Packet_S2C_CrossBattle_OpenFormation_Ntf::kId, openFormationAck);
  on(Packet_S2C_CrossBattle_BattleResult_Ntf::kId, &CBMsg::battleResultNtf);
  on(Packet_S2C_CrossBattle_AskMemberReady_Ntf::kId, askMemberReadyNtf);
  auto resume = [this] {
    if (std::exchange(m_reconnectPending, false)) reconnectReq();
  };
  notifications::observe(events::kCityEntered, {this, resume});
}

void CBMsg::teamInfoReq(long long teamId) {
  askedTeams_.push_back(teamId);
  Packet_C2S_CrossBattle_TeamInfo_Req::of(teamId).send();
}

void CBMsg::teamInfoAck(const Packet_S2C_CrossBattle_TeamInfo_Ack& m) {
  for (const auto& team : m.teams) raidState().addTeam(team);
  if (!askedTeams_.empty()) {
    // A team that the server no longer knows would be asked for again and again.
    if (!raidState().getTeam(askedTeams_.front())) raidState().removeTeam(askedTeams_.front());
    askedTeams_.pop_front();
  }
  tell(&CreateTeamDialog::refreshTeamList);
}

void CBMsg::inviteAck(const Packet_S2C_CrossBattle_Invite_Ack& m) {
  if (m.result != 0) return toast(m.result == kHardRaidLocked ? "crossBattle.text92" : "crossBattle.text100");
  raidState().m_raidId = m.raidId;
  takeTeam(m);
  if (m.team.state == kFighting) startDownRes();
}

void CBMsg::reconnectAck(const Packet_S2C_CrossBattle_Reconnect_Ack& m) {
  if (m.result != 0) return;
  raidState().m_raidId = m.raidId;
  startDownRes();
}

void CBMsg::dropAck(const CBMgr::Drop& m) {
  if (m.result != 0) return;
  CBMgr& raid = raidState();
  raid.addDrop(m);
  auto* map = findNamed<BattleLayer>(BattleLayer::kName);
  if (!map) return;
  const size_t objects = raidMap().objects.size();
  if (m_allDropsShown || size_t(std::popcount(raid.m_team.passMask)) != objects) {
    return map->showDrops(make<DropDlg>(m, m_dropFromResult));
  }
  map->showDrops(nullptr);
  if (raid.m_drops.size() < objects) {
    u32 missing = 0;
    while (raid.findDrop(missing)) ++missing;
    return dropReq(missing);
  }
  map->showDrops(make<DropAllDlg>(raid.m_drops));
  m_allDropsShown = true;
}

void CBMsg::teamListNtf(const Packet_S2C_CrossBattle_TeamList_Ntf& m) {
  listedIds_.insert(listedIds_.end(), m.teamIds.begin(), m.teamIds.end());
  listedTeams_.insert(listedTeams_.end(), m.teams.begin(), m.teams.end());
  if (m.more) return;

  CCProgress::closeProgress();
  CBMgr& raid = raidState();
  raid.reset();
  raid.m_raidId = m.raidId;
  for (const auto& team : listedTeams_) raid.addTeam(team);
  for (i64 id : listedIds_) raid.addTeam(id);
  listedTeams_.clear();
  listedIds_.clear();
  askedTeams_.clear();

  if (auto* former = findNamed<CreateTeamDialog>(CreateTeamDialog::kName)) former->removeFromParent();
  const int z = runningSceneIs(kWorldScene) ? kRoomZ : kRoomInNewWorldZ;
  returnToWorld();
  Node* room = makeWindow(CreateTeamDialog::kName, {.p = jsonOf({{"raidId", raid.m_raidId}})});
  if (Scene* world = director().nextScene(); world && room) world->addChild(room, z);
}

void CBMsg::fightNtf(const Packet_S2C_CrossBattle_Fight_Ntf& m) {
  if (!isOwnTeam(m.teamId)) return;
  raidState().m_team.state = kFighting;
  m_allDropsShown = false;
  startDownRes();
}

void CBMsg::battleResultNtf(const Result& m) {
  if (m.objectIndex >= CBMgr::kMostObjects || !raidState().hasTeam()) return;
  m_storedResult = m;
  if (m.won) noteVictory(m);
  tell(&BattleLayerUI::refresh, raidState().m_raidId);
  tell(&BattleLayer::refresh);
  tell(&TeamFormation::refresh);
  // The raid scene starts the stored battle when it is uncovered.
  runningSceneIs("CCPersonerBattleScene") ? goBack() : tryBattle();
}

void CBMsg::noteVictory(const Result& m) {
  CBMgr& raid = raidState();
  const u32 bit = 1u << m.objectIndex, prior = raid.getProgress(raid.m_raidId);
  if ((prior & bit) && raid.m_progress.repeatCount < kMostRepeats) ++raid.m_progress.repeatCount;
  raid.updateProgress(raid.m_raidId, prior | bit, 0);
  raid.m_team.passMask |= bit;
  raid.m_team.markIndex = m.nextMarkIndex;
  for (auto& member : raid.m_members) member.firstClearMask |= bit;
  m_pendingDropObject = m.objectIndex;
  m_rewards.insert(m_rewards.end(), m.rewards.begin(), m.rewards.end());  // he may still watch the last fight
}

void CBMsg::tryBattle() {
  if (const auto result = std::exchange(m_storedResult, std::nullopt)) {
    playReport({.id = reportId(result->reportId), .host = result->reportServer});
  }
}

void CBMsg::showReward() {
  for (const auto& reward : std::exchange(m_rewards, {})) {
    const auto shown = CCDataTools::getRewardIconPathAndNameAndCount(reward.rewardType, reward.rewardIdent);
    if (shown.size() > 2) toast(gameText("notice.get") + shown[1] + "*" + shown[2], kToastGreen);
  }
}

void CBMsg::returnToWorld() {
  go(kWorldScene, {.unlessThere = true, .then = [] { Packet_C2S_WorldData().send(); }});
}

// A fight that he left during a replay would show its rewards and drops in the next one.
void CBMsg::forgetLastFight() {
  m_pendingDropObject = -1;
  m_allDropsShown = false;
  m_rewards.clear();
  m_storedResult.reset();
  raidState().m_drops.clear();
}

void CBMsg::startDownRes() {
  if (!inRaidScene()) forgetLastFight();
  const Files files{{"Image/CrossBattle/QT204_1*",
                     "Image/CrossBattle/QT204_2*",
                     "UI/b51_3.png",
                     "UI/a/a127_1.png",
                     "UI/a/a978.png",
                     "UI/a/a979_{1..2}.png",
                     "UI/a/a972.png",
                     "UI/a/d1161.png",
                     "UI/a/a202_1.png",
                     "UI/a/a980_1.png",
                     "UI/a/a641.png",
                     "UI/a/a982_1.png",
                     "UI/a/a981_1.png",
                     "UI/a/a129_1.png",
                     "UI/a/d{1142..1143}.png",
                     "UI/a/a1015_{1..2}.png",
                     "UI/a/a965.png",
                     "UI/a/a928.png",
                     "UI/a/a{1024..1028}.png",
                     "UI/a/a1031.png",
                     "UI/a/a1025_{1..7}.png",
                     "UI/a/a1120.png"}};
  withFiles(this, files, &CBMsg::resCheck);
}

void CBMsg::resCheck(bool ok, int) {
  if (loaded(runningScene(), ok, Fail::Say) && !inRaidScene()) go(kRaidScene);
}

void CBMsg::sendInvite() {
  const CBMgr& raid = raidState();
  if (!raid.hasTeam()) return;
  if (raid.isTeamPass()) return toast("crossBattle.text103");
  const CBMgr::Team& team = raid.m_team;
  const std::string objects = std::to_string(raidMap().objects.size());
  std::string sentence = raidLayer().name;
  if (team.firstClearFlag == 1) sentence += "(" + gameText("crossBattle.text109") + ")";
  sentence += gameText("crossBattle.text42") + std::to_string(i64(team.markIndex) + 1) + "/" + objects +
              gameText("crossBattle.text43") + std::to_string(raid.m_members.size()) + gameText("crossBattle.text44");
  const u8 channel = team.countryLimit ? chat::kCountry : team.corpsLimit ? chat::kGuild : chat::kAll;
  chat::sendInvitation(channel, sentence, kRaidLink,
                       {std::to_string(raid.m_raidId), team.leaderServer, std::to_string(team.teamId), "0",
                        std::to_string(team.markIndex), objects, "1"});
}

}  // namespace crossserver
