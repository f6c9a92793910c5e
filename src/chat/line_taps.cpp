// Taps on a line, and the links that invite the player somewhere or ask for his help.

#include "chat/chat_window.h"
#include "chat/line_list.h"
#include "config/entity_manager.h"
#include "config/lookups/activity_lookups.h"
#include "config/lookups/store_lookups.h"
#include "config/lookups/tower_lookups.h"
#include "engine/director.h"
#include "protocol/city_defense.h"
#include "protocol/npc_teams.h"
#include "protocol/requests/activities.h"
#include "protocol/requests/campaign.h"
#include "protocol/wishes.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "state/raid_entry.h"
#include "state/window_statics.h"
#include "ui/entries/entries.h"
#include "ui/kit/door_names.h"

using namespace Protocol;

namespace chat {
namespace {

constexpr int kPrisonCampaign = 19, kLevelToHelp = 100;
constexpr u32 kPaidHelps = 6;
constexpr const char *kCampaignScene = "CCGameCampainSence"_door, *kWorldScene = "CWorldScene"_door,
                     *kTeamHall = "CCArmyGroupFightDialog"_door;

enum TeamStatus { kTeamFull = 0, kLevelTooLow = 2, kTeamClosed = 3 };
enum InvitationField { kPlace = 1, kLeader = 2, kTeamId = 3, kStage = 4, kAtSea = 7 };

const Label* hiddenText(Object* sender, int tag) {
  const auto* item = dynamic_cast<Node*>(sender);
  return item ? item->child<Label>(tag) : nullptr;
}

XmlRecord stageOf(XmlRecord campaign, int stage) {
  if (!campaign) return {};
  CCGameEntityManager& store = *CCGameEntityManager::gameEntityManager;
  store.initCampaignCfg(campaign.ident(), true);
  const auto map = store.campaignMaps.find(campaign.integer("mapId"));
  return map == store.campaignMaps.end() ? XmlRecord() : map->second.object(stage);
}

void askForCampaignTeam(const Link& link, LinkHost& host) {
  // A team stands in its hall; who has left that by another link is in none.
  if (GlobelValue::createId != 0 && catalogue::isOpen(kTeamHall)) return toast("dialog.af.error1");
  if (auto* lines = dynamic_cast<CotentPanel*>(&host)) lines->askForTeam(link);
}

void joinPrisonTeam(const Link& link, LinkHost&) {
  if (GlobelValue::s_isInKnight) return toast("milleniumprison.error2");
  if (!player::pass(kPrisonCampaign)) return toast("lk.campass.text8");
  const XmlRecord boss = TowerLookups::getKingTowerBossXML(link.integer(kPlace));
  if (!boss) return;
  if (player::cityLevel() < boss.integer("lvLimit")) return toast("lk.campass.text4");
  GlobelValue::m_chatAutoJoinTeamStr[kTeamId] = std::to_string(link.integer64(kTeamId));
  GlobelValue::knightTowerTeamVec.clear();
  GlobelValue::m_chatAutoJoinTeam = true;
  GlobelValue::KnightTowerNumInfo.bossIdent = link.integer(kPlace);
  go("CCMilleniumPrisonScene"_door, {.fade = 0});
}

void joinRaidTeam(const Link& link, LinkHost& host) {
  const int raid = link.integer(kPlace);
  int needLevel = 0;
  if (!CBMgr::getInstance()->canEnter(raid, needLevel)) return toast(gameText("crossBattle.text45", needLevel));
  if (CBMgr::getInstance()->hasTeam()) return toast("crossBattle.text16");
  if (findNamed<Object>("CreateTeamDialog")) return;
  host.closeChat();
  if (runningSceneIs(kWorldScene)) return RaidRequests::inviteReq(raid, link.integer64(kTeamId));
  RaidRequests::m_pendingInvite = Packet_C2S_CrossBattle_Invite_Req::of(raid, link.integer64(kTeamId));
  enter(Feature::WorldMap, host.linkNode());
}

void showWarCity(const Link& link, LinkHost& host) {
  const bool overMap = runningSceneIs("WarFightResScene");
  if (!overMap && !runningSceneIs("WarFightScene")) return toast("worldfight.label.text269", kToastYellow);
  WarMapStatics::s_needOpenCity = link.integer(1);
  if (overMap) goBack();
  host.closeChat();
}

void helpWithWish(const Link& link, LinkHost& host) {
  auto refuse = [](const char* why) { toast(ActivityLookups::getActivitiesText(why)); };
  const u64 wisher = link.integer64(1);
  if (player::cityLevel() < kLevelToHelp) return refuse("activities.latern.helpLevelLimit");
  if (wisher == player::myId()) return refuse("activities.latern.cantHelpMyself");
  if (auto* lines = dynamic_cast<CotentPanel*>(&host))
    ask(lines, Packet_C2S_WishHelp::of(wisher, link.text(3)), &CotentPanel::waitWishLantern);
}

void joinDefenceTeam(const Link&, LinkHost& host) {
  if (auto* lines = dynamic_cast<CotentPanel*>(&host))
    enter(Feature::CityBattle, lines, {lines, &CotentPanel::cityBattleResource});
}

const LinkRule kRules[] = {
    linkRule({.kind = 18, .event = false, .fields = 8, .numbers = {1, 3, 4, 7}, .tap = askForCampaignTeam}),
    linkRule({.kind = 19, .event = false, .fields = 4, .numbers = {1, 3}, .tap = joinPrisonTeam}),
    linkRule({.kind = 20, .event = false, .fields = 2, .numbers = {1}, .tap = joinDefenceTeam}),
    linkRule({.kind = 24, .event = false, .fields = 6, .numbers = {1, 3}, .tap = joinRaidTeam}),
    linkRule({.kind = 325, .fields = 2, .numbers = {1}, .tap = showWarCity}),
    linkRule({.kind = 37, .fields = 3, .numbers = {1}, .tap = helpWithWish}),
};

}  // namespace

void CotentPanel::menuLinkCallback(Object* sender) {
  const Label* link = hiddenText(sender, kLinkTag);
  if (!link) return;
  logDebug("onClick Link=%s", link->text().c_str());
  followLink(link->text(), *this);
}

void CotentPanel::menuNameCallback(Object* sender) {
  const Label* name = hiddenText(sender, kSpeakerTag);
  if (!name) return;
  logDebug("Click Player Name is %s", name->text().c_str());
  if (CCChatDialog* dialog = CCChatDialog::sharedChatDialog()) dialog->whisperTo(name->text());
}

void CotentPanel::closeChat() {
  if (auto* dialog = ancestor<CCChatDialog>()) dialog->menuCloseCallback();
}

void CotentPanel::askForTeam(const Link& invitation) {
  invitation_ = invitation;
  const i64 team = i32(invitation.integer64(kTeamId));
  ask(this,
      Packet_C2S_QueryMutiNpcBattle::of(invitation.integer(kStage), invitation.integer(kPlace), team,
                                        invitation.text(kLeader)),
      &CotentPanel::waitMutiNpcBattleQuery);
}

void CotentPanel::waitMutiNpcBattleQuery(float) {
  if (!take<Packet_S2C_QueryNpcMutiBattle>(this)) return;
  switch (const auto& team = GlobelValue::m_queryNpcMutiBattle; team.status) {
    case kTeamFull: return toast("lk.campass.text5");
    case kLevelTooLow: return toast("lk.campass.text4");
    case kTeamClosed: return toast("lk.campass.text9");
    default: return joinCampaignTeam(team.members);
  }
}

void CotentPanel::joinCampaignTeam(int members) {
  const int campaign = invitation_.integer(kPlace);
  const XmlRecord legion = stageOf(StoreLookups::getCampaginCfg(campaign), invitation_.integer(kStage)).child("Legion");
  if (!legion) return toast("lk.campass.text6");
  if (members >= legion.integer("maxPlayer")) return toast("lk.campass.text5");
  GlobelValue::m_chatAutoJoinTeamStr = invitation_.f;  // another link may have been tapped meanwhile
  GlobelValue::m_chatAutoJoinTeam = true;
  GlobelValue::teamInfoList.clear();
  const int kind = invitation_.integer(kAtSea) != 0 ? CampaignSceneKind::kSea : CampaignSceneKind::kNormal;
  go(kCampaignScene, {.fade = runningSceneIs(kCampaignScene) ? 0 : kSceneFade,
                      .open = {.p = jsonOf({{"campaignId", campaign}, {"type", kind}, {"value", -1}})}});
}

void CotentPanel::waitWishLantern(float) {
  if (!take<Packet_S2C_WishHelp>(this)) return;
  const auto& help = GlobelValue::s_WishHelp;
  const char* outcome = help.result != 0           ? "activities.latern.helpFail"
                        : help.count >= kPaidHelps ? "activities.latern.justHelp"
                                                   : "activities.latern.helpHasGold";
  toast(ActivityLookups::getActivitiesText(outcome), kToastGreen);
}

// The entry joins the inviting team, unless the player waits with one already.
void CotentPanel::cityBattleResource(bool ok, int) {
  GlobelValue::m_chatAutoJoinTeam = ok && GlobelValue::s_cityBattleWaitPlayerList.players.empty();
  afterFiles(Feature::CityBattle, this, ok);
}

}  // namespace chat
