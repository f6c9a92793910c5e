#include "crossserver/plunder/battlefield.h"

#include "crossserver/plunder/panels.h"
#include "state/data_utils.h"
#include "ui/data_tools.h"
#include "ui/kit/animations.h"

namespace crossserver {
namespace {

using namespace plunder;
using namespace Protocol;
using Field = CCCrossPlunderBattlefieldDialog;
using G = GlobelValue;

constexpr int kAllPlayers = Packet_S2C_CrossServerPlunderWarSendAllPlayer::kId,
              kWaiting = Packet_S2C_CrossServerPlunderWarSendWaitList::kId,
              kMoving = Packet_S2C_CrossServerPlunderWarSendMoveList::kId,
              kFightsDecided = Packet_S2C_CrossServerPlunderWarBattleRes::kId,
              kPlundered = Packet_S2C_CrossServerPlunderWarPlunderRes::kId,
              kJoinAnswer = Packet_S2C_CrossServerPlunderWarJoinBattle::kId,
              kSkillAnswer = Packet_S2C_CrossServerPlunderWarReleaseSkill::kId,
              kBattleOver = Packet_S2C_CrossServerPlunderWarFightResult::kId,
              kHistory = Packet_S2C_CrossServerPlunderWarLoadWarHistory::kId,
              kJoined = Packet_S2C_CrossServerPlunderWarNewJoinPlayer::kId,
              kCredit = Packet_S2C_CrossServerPlunderWarSynCredit::kId,
              kTimes = Packet_S2C_CrossServerPlunderWarGetServerTimer::kId,
              kReachedEnd = Packet_S2C_CrossServerPlunderWarReachEndPlayers::kId,
              kSkillUsed = Packet_S2C_CrossServerPlunderWarSendSkillPlayer::kId,
              kPointsBack = Packet_S2C_CrossServerPlunderWarResUpdate::kId,
              kPoints = Packet_S2C_CrossServerPlunderWarResState::kId;
enum Skill { kAimAtLane = 1, kMarkOwnFighter, kEndCoolDown };
constexpr float kPatience = 30;
constexpr int kLanes = 5, kNoLane = 255, kLastPart = 255, kBattleSeconds = 600, kRespawnSeconds = 30;

constexpr Vec kCircles[] = {{150, 255}, {210, 205}, {275, 160}, {340, 120}, {410, 75},
                            {480, 430}, {540, 390}, {600, 350}, {660, 310}, {720, 270}};

Vec placeOfPoint(int index) {
  const int i = index % kLanes;
  return index < kLanes ? Vec{95 + 70 * i, 240 - 50 * i} : Vec{500 + 65 * i, 450 - 35 * i};
}

i64 secondsToEnd() { return G::s_crossServerPlunderWarGetServerTimer.battleEnd - player::serverNow(); }

i64 opensAt() { return i64(G::s_crossServerPlunderWarGetServerTimer.battleEnd) - kBattleSeconds; }

void refuseSkill(const char* reason = nullptr) {
  if (reason) toast(reason);
  if (auto* panel = CCCrossPlunderInformationDialog::pThis) panel->hideSkillHighlight();
}

template <class Panel>
void refreshPanel(const Json::Value& state) {
  if (!Panel::pThis) return;
  Panel::pThis->m_json = state;
  Panel::pThis->Refresh();
}

template <class Panel>
void closePanel() {
  if (Panel::pThis && Panel::pThis->onStage()) Panel::pThis->Close();
}

const Door kDoor = door<Field>("CCCrossPlunderBattlefieldDialog");

}  // namespace

// ---- Building.

void Field::OnInit() {
  G::s_crossServerPlunderNeedShowTip = false;
  AddCmdIdObserver(kAllPlayers, kWaiting, kMoving, kHistory, kCredit, kTimes, kJoined, kReachedEnd, kSkillAnswer,
                   kJoinAnswer, kPlundered, kFightsDecided, kBattleOver, kSkillUsed, kPointsBack, kPoints);
  m_pMaskLayer->setVisible(false);
  picture(this, "KFLD_01.png", kScreenCentre);
  const bool timesKnown = m_json.isMember("end_timestamp");
  if (timesKnown) addAllWidgets();
  Menu* menu = addMenuTo(this, kMenuZ);
  button(menu, {"c232", "crossplunder.battlefield2", {60, 285}, kLeave, 16, kSand}, getHandler());
  if (!timesKnown) {
    // The server may leave empty lists out, and those of the last battle would keep him in its queue.
    G::s_crossServerPlunderWarSendWaitList = {};
    G::s_crossServerPlunderWarSendMoveList = {};
    Packet_C2S_CrossServerPlunderWarReEnter().send();
    Packet_C2S_CrossServerPlunderWarGetServerTimer().send();
    return;
  }
  button(menu, {"c208", "crossplunder.battlefield1", {60, 340}, kRanking, 16, kSand}, getHandler());
  beginAndEndPostion();
  addLanes();
  addResourcePoints();
}

void Field::addLanes() {
  lanes_ = add(make<PlunderLanes>(opensAt()), {}, 100);
  lanes_->fought = [this](Str winner, Str loser, u64 reportId) {
    addHistoryRecord(winner, loser, reportId);
    refreshPanel<CCCrossPlunderHistoryDialog>(m_json);
  };
  lanes_->ownRunEnded = [this] { m_inQueue = m_skillTwoUsed = lanes_->showsFighters = false; };
  for (const auto& joiner : std::exchange(earlyJoins_, {})) lanes_->enqueue(joiner);
  lanes_->expectResults(std::exchange(earlyResults_, {}));
  const std::optional<int> ownLane = lanes_->ownChannel();
  m_inQueue = ownLane.has_value();
  m_chosenCircle = ownLane.value_or(0);
  lanes_->showsFighters = m_skillTwoUsed = m_skillTwoUsed && m_inQueue;
}

void Field::beginAndEndPostion() {
  const PlunderWarPlayer* own = ownPlayer();
  if (!own) return;
  m_ownerCamp = own->camp;
  Menu* menu = addMenuTo(this, kMenuZ);
  for (int tag = 0; tag < int(std::size(kCircles)); ++tag) {
    SpriteItem* circle = button(menu, {.looks = {"LD_CSZ_01.png", "LD_CSZ_02.png"}, .at = kCircles[tag], .tag = tag},
                                {this, &Field::calLBackTouchCsz});
    circle->normalImage()->runAction(act::forever(Frames{"LD_CSZ_%02d.png", 10, 1}.action()));
    const bool isOwn = (tag >= kLanes) == (m_ownerCamp == 2);
    circle->setEnabled(isOwn);
    if (isOwn) playForever(this, {"LD_JT_%02d.png", 8, 0.8f}, kCircles[tag] + Vec{-10, 40});
  }
}

void Field::addResourcePoints() {
  const auto& state = G::s_crossServerPlunderWarResState;
  m_resourcePoints.clear();
  for (int index = 0; index < 2 * kLanes; ++index) {
    const bool first = index < kLanes;
    m_resourcePoints.push_back({playForever(this, {"QT141_00%02d.png", 12, 1.2f}, placeOfPoint(index)),
                                label(this, "0:30", placeOfPoint(index), 16, kPureGreen),
                                (first ? state.campOneRespawn : state.campTwoRespawn)[index % kLanes],
                                (first ? state.campOneAvailable : state.campTwoAvailable)[index % kLanes] != 0});
  }
}

void Field::OnTick() {
  for (const BattleResInfo& point : m_resourcePoints) {
    const i64 left = point.m_available ? 0 : point.m_respawnTime - player::serverNow();
    point.m_icon->setVisible(point.m_available);
    point.m_label->setVisible(left > 0);
    if (left > 0) point.m_label->setText(CCDataUitls::getTimeMiniteStr(left));
  }
}

void Field::addAllWidgets() {
  refreshAllWidgets();
  CCCrossPlunderInformationDialog::addDialogToScene(this, m_json);
  CCCrossPlunderHistoryDialog::addDialogToScene(this, m_json);
}

void Field::refreshAllWidgets() {
  refreshPanel<CCCrossPlunderInformationDialog>(m_json);
  refreshPanel<CCCrossPlunderHistoryDialog>(m_json);
}

void Field::closeAllWidgets() {
  closePanel<CCCrossPlunderInformationDialog>();
  closePanel<CCCrossPlunderHistoryDialog>();
}

// ---- The player's moves.

void Field::OnClick(int tag) {
  if (tag == kRanking) return void(ranking_ = openWindow("CCCrossPlunderRankDialog", {.opener = this}));
  if (ranking_) ranking_->removeFromParent();
  closeAllWidgets();
  Close();
  lanes_ = nullptr;
  if (auto* mainWindow = dynamic_cast<DialogCore*>(m_pOpener.get())) mainWindow->Close();
}

bool Field::coolsDown() const { return jsonInt64(m_json, "colddown_timestamp") > player::serverNow(); }

void Field::calLBackTouchCsz(Object* circle) {
  const int tag = static_cast<Node*>(circle)->tag();
  if (releasing_ || (tag < kLanes) != (m_ownerCamp == 1)) return;
  if (std::exchange(m_laneSkillArmed, false)) {
    release(kAimAtLane, kNoLane, tag % kLanes);
    ++G::s_crossServerPlunderWarSynCredit.integral;
    return refreshPanel<CCCrossPlunderInformationDialog>(m_json);
  }
  if (m_inQueue) return toast("plunder.alreadyinqueue");
  if (coolsDown() && secondsToEnd() < kBattleSeconds) return toast("plunder.cooldowning");
  m_chosenCircle = tag;
  m_inQueue = true;
  Packet_C2S_CrossServerPlunderWarJoinBattle::of(tag % kLanes).send();
  scheduleOnce("answerLost", kPatience, [this] { m_inQueue = lanes_ && lanes_->ownChannel(); });
  toast("crossplunder.battlefield20", kToastGreen);
}

int Field::armedSkill() const { return m_laneSkillArmed ? kAimAtLane : 0; }

// The icons are no buttons, so nothing else holds a second tap back.
void Field::release(int skill, int ownLane, int aimedLane) {
  askThen(this, Packet_C2S_CrossServerPlunderWarReleaseSkill::of(skill, ownLane, aimedLane), nullptr,
          {.busy = &releasing_, .giveUp = 5});
}

void Field::OnSkillRelease(int skill) {
  if (releasing_) return refuseSkill();
  const int cost = CCDataTools::getPlunderSkillCostById(skill);
  if (cost < 0) return;
  if (jsonInt64(m_json, "fury") < cost) return refuseSkill("crossplunder.battlefield17");
  if (skill == kAimAtLane) {
    m_laneSkillArmed = !m_laneSkillArmed;
    m_laneSkillArmed ? toast("crossplunder.battlefield16") : refuseSkill();
  } else if (skill == kMarkOwnFighter) {
    if (!m_inQueue || m_skillTwoUsed) return refuseSkill("crossplunder.battlefield19");
    release(skill, m_chosenCircle % kLanes, kNoLane);
  } else if (skill == kEndCoolDown) {
    if (secondsToEnd() > kBattleSeconds) return refuseSkill();
    if (!coolsDown()) return refuseSkill("crossplunder.battlefield18");
    release(skill, kNoLane, kNoLane);
  }
}

void Field::releaseSkillEnd(int skill) {
  if (skill == kMarkOwnFighter && lanes_) {
    lanes_->showsFighters = m_skillTwoUsed = true;
    if (const PlunderWarPlayer* own = ownPlayer()) lanes_->addSkillInHero(own->playerId, own->serverName);
  } else if (skill == kEndCoolDown) {
    m_json["fury"] = G::s_crossServerPlunderWarReleaseSkill.furyLeft;
    m_json["colddown_timestamp"] = Json::Int64(player::serverNow());
  }
}

// ---- The server's news.

// Two notices within one poll would merge into the later one, so none is queued. Only the result waits for the end of
// a replay: it would open on the replay's scene and go with it.
bool Field::OnCmdIdObserverImmediately(int cmd) { return (cmd != kBattleOver || onStage()) && OnCmdIdObserver(cmd); }

bool Field::OnCmdIdObserver(int cmd) {
  lanes_ ? takeLaneNews(cmd) : keepForLanes(cmd);
  switch (cmd) {
    case kJoined:
    case kFightsDecided: return true;
    case kAllPlayers: m_json["battle_id"] = int(G::s_crossServerPlunderWarSendAllPlayer.battleId); break;
    case kPlundered:
      if (G::s_crossServerPlunderWarPlunderRes.pageFlag != kLastPart) return true;
      for (const auto& plunder : G::s_crossServerPlunderWarPlunderRes.entries) showPlunder(plunder);
      break;
    case kJoinAnswer:
      if (G::s_crossServerPlunderWarJoinBattle.result == 0) m_inQueue = false;
      break;
    case kSkillAnswer:
      if (G::s_crossServerPlunderWarReleaseSkill.result == 1)
        releaseSkillEnd(G::s_crossServerPlunderWarReleaseSkill.skillId);
      break;
    case kBattleOver:
      openWindow("CCCrossPlunderResultDialog", {.p = lastFightResult(jsonInt(m_json, "battle_id")), .opener = this});
      return true;
    case kHistory: takeHistory(); break;
    case kCredit: takeCredit(); break;
    case kTimes: takeTimes(); break;
    case kPointsBack: restorePoints(); break;
  }
  refreshAllWidgets();
  return true;
}

void Field::takeLaneNews(int cmd) {
  if (cmd == kJoined) {
    const auto& joiner = G::s_crossServerPlunderWarNewJoinPlayer;
    if (!joiner.isRobot && PlunderLanes::checkPlayerIsOwner(joiner.playerId, joiner.serverName)) m_inQueue = true;
    lanes_->enqueue(joiner);
  } else if (cmd == kFightsDecided) {
    lanes_->expectResults(G::s_crossServerPlunderWarBattleRes.entries);
  } else if (cmd == kReachedEnd) {
    for (const auto& arrived : G::s_crossServerPlunderWarReachEndPlayers.entries) lanes_->removeItem(arrived);
  } else if (cmd == kSkillUsed) {
    const auto& user = G::s_crossServerPlunderWarSendSkillPlayer;
    lanes_->addSkillInHero(user.playerId, user.serverName, user.channel);
  }
}

void Field::keepForLanes(int cmd) {
  const auto& results = G::s_crossServerPlunderWarBattleRes.entries;
  if (cmd == kJoined) earlyJoins_.push_back(G::s_crossServerPlunderWarNewJoinPlayer);
  if (cmd == kWaiting) earlyJoins_.clear();  // the list has them
  if (cmd == kFightsDecided) earlyResults_.insert(earlyResults_.end(), results.begin(), results.end());
}

void Field::takeTimes() {
  if (opensAt() > player::serverNow()) m_json["colddown_timestamp"] = opensAt();
  m_json["end_timestamp"] = G::s_crossServerPlunderWarGetServerTimer.battleEnd;
  Refresh();
}

void Field::takeCredit() {
  const auto& credit = G::s_crossServerPlunderWarSynCredit;
  m_json["han_res"] = credit.hanRes;
  m_json["han_streak_num"] = credit.hanStreak;
  m_json["pan_res"] = credit.panRes;
  m_json["pan_streak_num"] = credit.panStreak;
  m_json["streak_num"] = credit.streak;
  m_json["integral"] = credit.integral;
  m_json["colddown_timestamp"] = credit.coolDownEnd;
  m_json["fury"] = credit.fury;
}

void Field::takeHistory() {
  auto fights = G::s_crossServerPlunderWarLoadWarHistory.battles;
  std::stable_sort(fights.begin(), fights.end(), [](const auto& a, const auto& b) { return a.order < b.order; });
  for (const auto& fight : fights) addHistoryRecord(nameOf(fight.winner), nameOf(fight.loser), fight.reportId);
}

void Field::addHistoryRecord(Str winner, Str loser, u64 reportId) {
  m_json["history"].append(jsonOf({{"winner", winner}, {"loser", loser}, {"battle_id", to_str(reportId)}}));
}

// A camp plunders the other one's half.
void Field::showPlunder(const PlunderWarPlunderEntry& plunder) {
  const bool bySecond = plunder.camp == 2;
  const char* news = bySecond ? "crossplunder.battlefield14" : "crossplunder.battlefield13";
  if (onStage()) toast(gameText(news, nameOf(plunder.player), plunder.amount), kToastGreen);
  if (plunder.point >= kLanes || m_resourcePoints.empty()) return;
  const int index = plunder.point + (bySecond ? 0 : kLanes);
  playOnce(this, {"QT142_00%02d.png", 12, 1.2f}, placeOfPoint(index) + Vec{0, bySecond ? 30 : 20});
  m_resourcePoints[index].m_available = false;
  m_resourcePoints[index].m_respawnTime = player::serverNow() + kRespawnSeconds;
  OnTick();
}

void Field::restorePoints() {
  const auto& back = G::s_crossServerPlunderWarResUpdate;
  auto& state = G::s_crossServerPlunderWarResState;
  for (size_t index = 0; index < 2 * kLanes; ++index) {
    const bool first = index < kLanes;
    if (!((first ? back.campOneMask : back.campTwoMask) >> index % kLanes & 1)) continue;
    (first ? state.campOneAvailable : state.campTwoAvailable)[index % kLanes] = 1;
    if (index < m_resourcePoints.size()) m_resourcePoints[index].m_available = true;
  }
  OnTick();
}

}  // namespace crossserver
