#include "crossserver/instance/map_window.h"

#include "protocol/requests/cross_server.h"
#include "state/data_utils.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/kit/door_names.h"
#include "ui/kit/kit.h"

namespace crossserver::instance {
namespace {

using namespace Protocol;

enum { kRulesTag = 3, kFormationTag, kIntensifyTag, kSoulTag, kEtchTag, kFirstStageTag = 10 };
constexpr int kFormationTab = 15, kIntensifyTab = 5, kEtchTab = 39;
constexpr int kIntensifyLevel = 110, kSoulLevel = 120, kEtchLevel = 100, kEtchCampaign = 19;

constexpr Vec kStagePlaces[kStages] = {{80, 120}, {190, 230}, {330, 170}, {440, 280}, {580, 210}, {688, 300}};
constexpr Vec kRoadPlaces[kStages - 1] = {{130, 150}, {260, 200}, {380, 200}, {510, 250}, {628, 230}};
constexpr Vec kMemberPlaces[kSeats] = {{0, 10}, {30, -20}, {-30, -20}};  // from the middle of a stage's top

const CrossInsPlayerInfo* ownMember() {
  for (const CrossInsPlayerInfo& member : team().players) {
    if (isOwn(member.playerId, member.serverId)) return &member;
  }
  return nullptr;
}

void removeAll(std::vector<Node*>& nodes) {
  for (Node* node : std::exchange(nodes, {})) node->removeFromParent();
}

bool hasLevel(int level) {
  if (player::cityLevel() < level) toast("fight.force.text21");
  return player::cityLevel() >= level;
}

const Door kDoor = door<CCAncientBattleDialog>("CCAncientBattleDialog");

}  // namespace

CCAncientBattleDialog::CCAncientBattleDialog() {
  sheets_.load(kSheet);
  sheets_.load(kRewardSheet);
}

void CCAncientBattleDialog::OnInit() {
  AddCmdIdObserver(kEnemiesTold, kTeamTold, kOwnBattle, kBattleNotice);
  m_stageButtons = m_roadSprites = m_memberRows = {};
  m_background = picture(this, "UI/a/a757.png", kScreenCentre);
  const Vec top{m_background->width() / 2, m_background->height()};
  picture(m_background, "d966.png", top - Vec{0, 30});
  Sprite* progress = picture(m_background, "d967.png", top + Vec{15, -60});
  m_progressLabel = label(progress, {}, progress->contentSize().centre(), 15, kYellow);
  m_timeLabel = label(m_background, {}, {410, 400}, 16, kGreen);
  m_currentMarker = picture(this, "d970_2.png", {80, 119}, kCentre, 100);
  addButtons();
  addRewardPanel();
  showTeam();
}

void CCAncientBattleDialog::addButtons() {
  m_menu = addMenuTo(this, 8);
  button(m_menu, {"c52", {}, {765, 448}, kCloseTag}, getHandler());
  button(m_menu, {"c322", {}, {40, 40}, kRulesTag}, getHandler());
  for (int i = 0; i <= kEtchTag - kFormationTag; ++i) {
    Node* shortcut = button(m_menu, {strf("c%d", 286 + i), {}, {200 + 128 * i, 50}, kFormationTag + i}, getHandler());
    picture(shortcut, strf("d%d.png", 900 + i), {54, 20}, kBottom);
  }
}

void CCAncientBattleDialog::showTeam() {
  createBattleItems();
  updateNumLable();
  removeAll(m_memberRows);
  m_vacantRows.clear();
  for (int number = 1; number <= kSeats; ++number) m_memberRows.push_back(createDesInfo(number));
  const i64 unclaimed = kSeats - i64{i32(team().pendingSeatCount)} - std::ssize(team().players);
  for (int i = 0; i < std::min<i64>(unclaimed, kSeats); ++i) addAttackNumTag();
}

void CCAncientBattleDialog::createBattleItems() {
  removeAll(m_stageButtons);
  removeAll(m_roadSprites);
  for (int i = 0; i < kStages; ++i) {
    const bool cleared = i < teamProgress();
    const Looks looks{cleared ? "d970_1.png" : "d970.png", "d970_2.png"};
    m_stageButtons.push_back(button(m_menu, {looks, {}, kStagePlaces[i], kFirstStageTag + i}, getHandler()));
    if (i < std::ssize(kRoadPlaces))
      m_roadSprites.push_back(picture(m_background, strf("d%d.png", (cleared ? 971 : 973) + i % 2), kRoadPlaces[i]));
  }
  battleItemTag();
}

void CCAncientBattleDialog::battleItemTag() {
  Node* reached = m_stageButtons[std::max(teamProgress() - 1, 0)];
  const auto& members = team().players;
  for (int i = 0; i < std::min<int>(members.size(), kSeats); ++i) {
    createTagSprite(reached, isOwn(members[i].playerId, members[i].serverId), i + 1,
                    Vec{reached->width() / 2, reached->height()} + kMemberPlaces[i]);
  }
  if (ownMember()) m_currentMarker->setPosition(kStagePlaces[std::min(teamProgress(), kStages - 1)] - Vec{15, 0});
}

Node* CCAncientBattleDialog::createDesInfo(int number) {
  const CrossInsPlayerInfo* member = number <= std::ssize(team().players) ? &team().players[number - 1] : nullptr;
  const bool vacant = !member || (member->seatExpiry != -1 && member->seatExpiry <= player::serverNow());
  Sprite* row = createTagSprite(m_background, member && isOwn(member->playerId, member->serverId), number,
                                {20, 500 - 40 * number});
  picture(row, "UI/a/a752.png", {180, row->height() / 2}, kCentre, -1);
  const std::string text = vacant
                               ? gameText("dialog.ancientBattle.text7")
                               : " Lv" + to_str(member->level) + " [" + member->serverName + "]" + member->playerName +
                                     " " + gameText("dialog.ancientBattle.text6") + to_str(member->rowValue);
  addLabel(row, text, {400, row->height() / 2}, {0, 255, 255}, Align::Left, 15);
  if (vacant) m_vacantRows.push_back(row);
  return row;
}

void CCAncientBattleDialog::addAttackNumTag() {
  if (m_vacantRows.empty()) return;
  label(m_vacantRows.back(), "dialog.ancientBattle.text21", {200, 30}, 16, kPaleYellow);
  m_vacantRows.pop_back();
}

void CCAncientBattleDialog::updateNumLable() { m_progressLabel->setText(strf("%d/%d", teamProgress(), kStages)); }

int CCAncientBattleDialog::curProcessNum() {
  const CrossInsPlayerInfo* own = ownMember();
  return own ? std::min<u32>(own->memberProgress, kStages) : 0;
}

void CCAncientBattleDialog::OnTick() {
  const i64 remaining = team().closeTime - player::serverNow();
  if (remaining <= 0) {
    if (stage_) stage_->removeFromParent();
    return Close();
  }
  m_timeLabel->setText(gameText("dialog.ancientBattle.text11") + CCDataUitls::getTimeHourStr(remaining));
}

void CCAncientBattleDialog::OnClick(int tag) {
  switch (tag) {
    case kCloseTag: Packet_C2S_CrossInstanceLeave().send(); return Close();
    case kRulesTag: openWindow("CCAncientBattleInstructionDialog"_door, {.opener = this}); return;
    case kFormationTag: openTab(kFormationTab, {.z = 60}); return;
    case kIntensifyTag:
      if (hasLevel(kIntensifyLevel)) openTab(kIntensifyTab, {.tag = 9, .row = {1, 63, 3, 5, 6, 4}});
      return;
    case kSoulTag:
      if (hasLevel(kSoulLevel)) openWindow("CCNewGeneralSoulDialog"_door);
      return;
    case kEtchTag:
      if (player::cityLevel() >= kEtchLevel && player::pass(kEtchCampaign)) {
        openTab(kEtchTab, {.tag = 11, .row = {37, 38, 39}});
      } else {
        notice("targettask.tips100", 301);
      }
      return;
    default:
      // One at a time: the stage's window shows the last that was told.
      if (tag - kFirstStageTag <= curProcessNum())
        askThen(this, Packet_C2S_CrossInstanceLookUp::of(tag - kFirstStageTag), {kEnemiesTold}, nullptr,
                {.busy = &lookingUp_, .giveUp = 5});
  }
}

bool CCAncientBattleDialog::OnCmdIdObserverImmediately(int cmdId) {
  if (cmdId == kBattleNotice) notices_.push_back(GlobelValue::s_crossInstanceBattleResultNotice);
  return false;
}

bool CCAncientBattleDialog::OnCmdIdObserver(int cmdId) {
  switch (cmdId) {
    case kTeamTold: showTeam(); break;
    case kEnemiesTold:
      stage_ =
          openWindow("CCAncientBattleItemDialog"_door, {.p = jsonOf({{"curIndex", curProcessNum()}}), .opener = this});
      break;
    case kOwnBattle:
      team().teamProgress = std::max(team().teamProgress, GlobelValue::s_crossInstanceBattleResult.teamProgress);
      updateNumLable();
      break;
    case kBattleNotice:
      for (const Notice& each : std::exchange(notices_, {})) takeNotice(each);
      break;
  }
  return true;
}

}  // namespace crossserver::instance
