#include "battle/report/downloads.h"
#include "battle/report/group_report.h"
#include "campaign/attack/army.h"
#include "campaign/group_fight/army_panel.h"
#include "campaign/group_fight/member_panel.h"
#include "campaign/group_fight/team_list.h"
#include "config/lookups/store_lookups.h"
#include "protocol/battle.h"
#include "protocol/campaign.h"
#include "protocol/requests/campaign.h"
#include "state/containers.h"
#include "state/globel_value.h"
#include "ui/flows/battle_gate.h"
#include "ui/flows/chat_sending.h"
#include "ui/flows/links.h"
#include "ui/kit/door_names.h"
#include "ui/kit/kit.h"
#include "ui/kit/rules.h"
#include "ui/kit/sounds.h"
#include "ui/widgets/count_down_widgets.h"

using namespace Protocol;

namespace campaign {
namespace {

constexpr u32 kTeamsAdded = Packet_S2C_NpcMutiBattleTeamInfo::kId, kOwnTeam = Packet_S2C_NpcMutiBattlePlayerInfo::kId,
              kLeft = Packet_S2C_MutiNpcBattleLeave::kId, kDismissed = Packet_S2C_DismissNpcMutiBattle::kId,
              kCountChanged = Packet_S2C_NpcMutiBattlePlayerCount::kId;
constexpr AnswerIds kNews = {kArmyStateAnswer, kTeamsAdded, kDismissed, kCountChanged, kOwnTeam, kLeft};
constexpr int kChatZ = 55, kResultZ = 60, kRewardZ = 260;
constexpr int kInvitationKind = 18, kLastYoungCampaign = 4, kKickedPlace = 1;
constexpr int kInviteWait = 10, kInviteGap = 5;  // seconds
enum LinkField { kLinkInstance = 1, kLinkTeam = 3, kLinkArmy = 4, kLinkFields = 8 };

enum Tag { kDismiss = 1, kKick = 2, kGo = 3, kCreate = 4, kLeave = 5, kChat = 6, kInvite = 7 };
enum Role { kAlone = 1, kLeader = 2, kMember = 4 };

struct HallButton {
  Tag tag;
  const char* key;
  float x;
  int roles;  // that see it
};
constexpr HallButton kButtons[] = {
    {kChat, "dialog.af.chat", 80, kAlone | kLeader | kMember},
    {kDismiss, "dialog.af.dismiss", 195, kLeader},
    {kInvite, "dialog.af.info10", 502, kLeader},
    {kKick, "dialog.af.kick", 590, kLeader},
    {kGo, "dialog.af.go", 705, kLeader},
    {kCreate, "dialog.af.text1", 705, kAlone},
    {kLeave, "dialog.af.text2", 705, kMember},
};

// The invitation that the player has followed from the chat. Another player wrote it: a broken one is dropped.
std::optional<Link> followedInvitation() {
  const Link link{.f = GlobelValue::m_chatAutoJoinTeamStr};
  if (link.f.size() < kLinkFields || !link.isNumber(kLinkInstance) || !link.isNumber(kLinkTeam) ||
      !link.isNumber(kLinkArmy))
    GlobelValue::m_chatAutoJoinTeam = false;
  return GlobelValue::m_chatAutoJoinTeam ? std::optional(link) : std::nullopt;
}

void releaseGroupReport() {
  for (const battle::PersonalBattleData* duel : std::exchange(GlobelValue::groupData, {})) delete duel;
  delete std::exchange(GlobelValue::groupBattleData, nullptr);
}

// The hall where players form teams against an army that none can beat alone.
class CCArmyGroupFightDialog : public ModalLayer, public OnComfirm {
 public:
  explicit CCArmyGroupFightDialog(int instanceId)
      : ModalLayer({.back = "UI/a/a325.png", .title = "dialog.af.title", .titleAt = Vec{400, 464}}),
        instanceId_(instanceId),
        army_(GlobelValue::army) {
    forgetTeam();
    add(make<ArmyGroupInfo>(), {30, 70});
    list_ = add(make<ArmyGroupList>(instanceId), {230, 70});
    members_ = add(make<ArmyGroupMember>(), {547, 70});
    for (const HallButton& each : kButtons) {
      button(menu, {each.x > 700 ? "c57" : "c58", each.key, {each.x, 39}, each.tag},
             {this, &CCArmyGroupFightDialog::menuCallback});
    }
    addPageButtons();
    showRole(kAlone);

    schedule(&CCArmyGroupFightDialog::preLoadVoice, 0.05f);
    for (u32 id : {gate::kFought, gate::kRefused, kTeamsAdded, kOwnTeam, kLeft, kDismissed}) Answers::clear(id);
    watchAnswers(this, kNews, &CCArmyGroupFightDialog::updateInfos);
    watchAnswers(this, {gate::kFought, gate::kRefused}, &CCArmyGroupFightDialog::waitBattle);
  }

  void onEnter() override {
    ModalLayer::onEnter();
    const std::optional<Link> invitation = followedInvitation();
    if (invitation) invitation_ = invitation->f;
    Answers::clear(kArmyStateAnswer);
    Packet_C2S_ShowMutiNpcBattle::of(invitation ? invitation->integer(kLinkInstance) : instance(),
                                     invitation ? invitation->integer(kLinkArmy) : army_.ident())
        .send();
  }

  void onLeave() override {
    // Else the next hall would follow it. One that he has tapped meanwhile leads elsewhere.
    if (GlobelValue::m_chatAutoJoinTeamStr == invitation_) GlobelValue::m_chatAutoJoinTeam = false;
    Packet_C2S_CloseMutiNpcBattle::of(army_.ident()).send();
    GlobelValue::teamInfoList.clear();
    ModalLayer::onLeave();
  }

  void preLoadVoice(float) {
    unschedule(&CCArmyGroupFightDialog::preLoadVoice);
    drums_.preload();
  }

  void updateInfos(float) {
    while (const u32 news = take(this, kNews, {.any = true})) {
      news == kCountChanged ? list_->updataTeamPlayerNums() : updateAllInfo();
      if (news == kTeamsAdded) onTeamsAdded();
      if (news == kOwnTeam) {
        if (std::exchange(members_->reorderPending, false)) kicked_.clear();  // he has put them so
        kicked_.put(0, idToKick());
        showRole(GlobelValue::isCreateTeam ? kLeader : kMember);
      }
      // Somebody else's team may break up while the player's own is being founded.
      if (news == kLeft || (news == kDismissed && GlobelValue::createId == 0 && !teamIsOut())) {
        forgetTeam();
        showRole(kAlone);
      }
    }
  }

  void updateAllInfo() {
    for (const auto& team : GlobelValue::teamInfoList) logDebug("Team Name=%s", std::string(team.leaderName).c_str());
    updatePages();
  }

  void updatePages() {
    pager_.setCount(int(GlobelValue::teamInfoList.size()));
    pages_->setVisible(pager_.count > 0);
    pageLabel_->setText(pager_.text());
    list_->updataTeamList(pager_.page + 1);
  }

  void menuPageCallback(Object* sender) {
    pager_.turn(static_cast<Node*>(sender)->tag() == 1 ? -1 : 1);
    updatePages();
  }

  void menuCallback(Object* sender) {
    switch (static_cast<Node*>(sender)->tag()) {
      case kCreate: return create();
      case kGo: return start();
      case kKick: return kick();
      case kInvite: return invite();
      case kChat: openWindow("CCChatDialog"_door, {.z = kChatZ}); return;
      case kDismiss:
      case kLeave: return leave();
    }
  }

  void waitCall(float) { unschedule(&CCArmyGroupFightDialog::waitCall); }

  void waitTeam(float) { take(this, kTeamAnswers, {.any = true}); }
  void waitStart(float) { take(this, {gate::kFought, gate::kRefused}, {.any = true}); }

  void waitBattle(float) {
    if (gate::takeBattle(this) != gate::kFought) return;
    forgetTeam();
    showRole(kAlone);
    if (GlobelValue::isSeeReport) return replay(false);
    CCProgress::openProgress();
    download_.emplace(battle::ReportKind::Group).start();
    schedule(&CCArmyGroupFightDialog::waitBattleDownload, 0.1f);
  }

  void waitBattleDownload(float) {
    if (!download_ || !download_->ended()) return;
    unschedule(&CCArmyGroupFightDialog::waitBattleDownload);
    CCProgress::closeProgress();
    const battle::GroupBattleData* report = GlobelValue::groupBattleData;
    if (!report) {
      notice("battle.download.error", kResultZ);
    } else if (report->result == battle::kBattleLost || report->result == battle::kBattleDrawn) {
      question(this,
               {.text = gameText("dialog.af.text8") + "[" + army_.text("name") + "]" + gameText("dialog.af.text9"),
                .z = kResultZ,
                .yes = [this](bool) { replay(true); }});
    } else {
      auto* box = make<CCComfirmDialog>(this);
      box->showGroupBattleReward();
      showOnScene(box, kRewardZ);
      releaseGroupReport();
    }
  }

  void onComfirm() override {
    ask(this, Packet_C2S_LookUpInstanceNpcInfo::of(instance(), army_.ident()), &CCArmyGroupFightDialog::waitNpcInfo,
        {.layer = true});
  }

  void waitNpcInfo(float) { take(this, {kArmyStateAnswer}); }

 private:
  int instance() const { return instanceOrCurrent(instanceId_); }
  MenuItem* item(Tag tag) const { return menu->child<MenuItem>(tag); }

  void addPageButtons() {
    pages_ = add(make<Node>(), {});
    Menu* arrows = addMenuTo(pages_);
    const TapCallback turn{this, &CCArmyGroupFightDialog::menuPageCallback};
    button(arrows, {"c63", "<", {320, 39}, 1}, turn);
    button(arrows, {"c63", ">", {440, 39}, 2}, turn);
    pageLabel_ = label(pages_, {}, {380, 39}, 18, kPaleYellow);
    updatePages();
  }

  static void forgetTeam() {
    GlobelValue::battlePlayerInfo.players.clear();
    GlobelValue::createId = 0;
    GlobelValue::isCreateTeam = false;
  }

  void showRole(Role role) {
    for (const HallButton& each : kButtons) item(each.tag)->setVisible(each.roles & role);
    closeButton->setVisible(role == kAlone);  // who is in a team leaves that first
    members_->updateInfos();
  }

  void onTeamsAdded() {
    if (std::exchange(drumsDue_, false)) drums_.play();
    if (const std::optional<Link> invitation = followedInvitation()) {
      GlobelValue::m_chatAutoJoinTeam = false;
      invitation_.clear();  // he may tap the same line again
      list_->join(i32(invitation->integer64(kLinkTeam)));
    }
  }

  void create() {
    if (teamIsOut()) return;
    const auto& state = GlobelValue::npcInfo;
    if (state.npcId == u32(army_.ident()) && state.blocked == 1) return refuseInHall("dialog.af.error5");
    const int orders = passStatusOf(army_) == kTarget ? 0 : 1;
    gate::pass(this, {gate::wait(), gate::orders({.needed = orders}), gate::soldiers({.text = "lk.attack.error5"})},
               [this] {
                 GlobelValue::isCreateTeam = drumsDue_ = true;
                 ask(this,
                     Packet_C2S_CreateNpcMutiBattle::of(army_.ident(), instance(), members_->teamType, 0,
                                                        members_->secondOption),
                     kTeamAnswers, &CCArmyGroupFightDialog::waitTeam);
               });
  }

  void start() {
    if (std::ssize(GlobelValue::battlePlayerInfo.players) < army_.child("Legion").integer("minPlayer"))
      return refuseInHall("dialog.af.error6");
    gate::askBattle(this, Packet_C2S_StartMutiNpcBattle::of(instanceId_ != 0 ? 8 : 1),
                    &CCArmyGroupFightDialog::waitStart);
  }

  void leave() {
    Packet_C2S_LeaveMutiNpcBattle().send();
    closeButton->setVisible(true);  // at once, so that a lost answer can't lock him in
  }

  void kick() {
    const auto& players = GlobelValue::battlePlayerInfo.players;
    if (players.size() <= kKickedPlace || kicked_.rests(idToKick())) return;
    Packet_C2S_KickMutiNpcBattlePlayer::of(players[kKickedPlace].playerName, players[kKickedPlace].serverId).send();
  }

  // 0 for nobody.
  static u64 idToKick() {
    const auto& players = GlobelValue::battlePlayerInfo.players;
    if (players.size() <= kKickedPlace) return 0;
    return std::hash<std::string>()(players[kKickedPlace].serverId + "," + players[kKickedPlace].playerName);
  }

  void invite() {
    PBWaitNode::addWait(item(kInvite), kInviteWait);
    if (isScheduled(&CCArmyGroupFightDialog::waitCall)) return refuseInHall("dialog.af.info11");
    const NpcMutiBattleTeamInfo* team = findTeam(GlobelValue::createId);
    if (!team) return;
    const u8 channel = members_->teamType == 1 ? chat::kAll : team->cropsId != 0 ? chat::kGuild : chat::kCountry;
    chat::sendInvitation(channel, invitingSentence(*team), kInvitationKind, linkFields(*team));
    toast("dialog.af.info15", "0x33cc00", kHallToastPlace);
    schedule(&CCArmyGroupFightDialog::waitCall, kInviteGap);
  }

  std::string invitingSentence(const NpcMutiBattleTeamInfo& team) const {
    std::string sentence = army_.text("name");
    if (team.passed == 1) {
      sentence += "(" + gameText("dialog.af.info9") + ")" + gameText("dialog.af.info12");
      if (GlobelValue::instanceinfo.instanceId <= kLastYoungCampaign) sentence += gameText("dialog.af.info16");
    } else {
      sentence += gameText("dialog.af.info14");
    }
    sentence += std::to_string(GlobelValue::battlePlayerInfo.players.size()) + gameText("dialog.af.info13");
    logDebug("tempStr=%s", sentence.c_str());
    return sentence;
  }

  std::vector<std::string> linkFields(const NpcMutiBattleTeamInfo& team) const {
    const XmlRecord campaign = StoreLookups::getCampaginCfg(instance());
    const XmlRecord bound = campaign.integer("bindObjectId") != 0 ? campaign : XmlRecord();
    const int type = campaign.integer("type");
    return {std::to_string(instance()),          GlobelValue::battlePlayerInfo.serverId, std::to_string(team.teamId),
            std::to_string(army_.ident()),       std::to_string(bound.integer("mapId")), std::to_string(bound.ident()),
            std::to_string(type == 2 ? 1 : type)};
  }

  void replay(bool downloaded) {
    removeFromParent();
    drums_.play();
    Replay report = Replay::announced(Replay::Group);
    report.fade = kSceneFade;
    report.downloaded = downloaded;
    playReport(report);
  }

  const int instanceId_;
  const XmlRecord army_;
  ArmyGroupList* list_;
  ArmyGroupMember* members_;
  Node* pages_ = nullptr;
  Label* pageLabel_ = nullptr;
  Pager pager_{.per = ArmyGroupList::kRows};
  ScreenSound drums_{"Sound/33-Attack1.mp3"};
  std::vector<std::string> invitation_;  // that this hall may have been opened for
  MovingRows kicked_;
  bool drumsDue_ = false;
  std::optional<battle::ReportDownload> download_;
};

const Door kDoor = door(
    "CCArmyGroupFightDialog",
    [](const Open& open) -> Node* {
      chooseArmy(open);
      return make<CCArmyGroupFightDialog>(jsonInt(open.p, "instanceId"));
    },
    R"({"instanceId": 2, "armyId": 206})");

}  // namespace
}  // namespace campaign
