/*
 * Gathers what the prison screens have in common: a base page with its chat and exit buttons, and
 * free functions about the chosen boss. That choice is kept in PrisonStatics::preBossIdent, and
 * the boss's record, portrait and animation are derived from it anew at each call, so a screen
 * that changes it has to redraw. Other functions fix the level of a fight, price the attacks and
 * turn a chat link into an invitation.
 */
#include "campaign/prison/prison_page.h"

#include "campaign/group_fight/teams.h"
#include "config/lookups/tower_lookups.h"
#include "protocol/requests/towers.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/entries/entries.h"
#include "ui/flows/links.h"
#include "ui/flows/quit_box.h"
#include "ui/kit/door_names.h"
#include "ui/kit/rules.h"

namespace campaign {
namespace {

constexpr int kQuitZ = 1005, kChatZ = 55;
constexpr size_t kLinkBoss = 1, kLinkTeam = 3;

}  // namespace

PrisonPage::PrisonPage() { setBackKeyEnabled(true); }

void PrisonPage::onBackKey() { askToQuit(this, {.text = "newlogin.zadexit", .z = kQuitZ}); }

void PrisonPage::addChatAndExit() {
  button(menu, {.looks = "c210", .text = "milleniumprison.chat", .at = {45, 45}, .colour = kCream},
         {this, [] { openWindow("CCChatDialog"_door, {.z = kChatZ}); }});
  button(menu, {.looks = "c210", .text = "milleniumprison.exit", .at = {755, 45}, .colour = kCream},
         {this, &PrisonPage::menuCloseCallback});
}

void PrisonPage::menuCloseCallback(Object*) {
  GlobelValue::m_chatAutoJoinTeam = false;  // an invitation that he has followed in vain
  Protocol::Packet_C2S_KnightTowerTeamLeave().send();
  enter(Feature::WorldMap, this);
}

XmlRecord chosenBoss() { return TowerLookups::getKingTowerBossXML(PrisonStatics::preBossIdent); }

std::string bossPortrait() { return strf("knighttower%d.png", int(PrisonStatics::preBossIdent)); }

// Boss 2 stands outside the pattern: boss 1 gives BZ6022 and boss 3 gives BZ6024, but boss 2 gives
// BZ6031.
std::string bossAnimation() {
  const i64 boss = PrisonStatics::preBossIdent;
  return boss == 2 ? "BZ6031" : "BZ602" + std::to_string(boss + 1);
}

Files fightFiles() {
  return {{"Image/PlunderWar/LD_BLUE*", "Image/PlunderWar/LD_CSZ*", "UI/a/a461.png",
           "Image/Anim/" + bossAnimation() + "*"}};
}

// The tag is the level's position among the boss's troops. With troops of levels 10, 20 and 30,
// level 20 gives tag 1. A level that is not listed, such as 25, falls back to tag 0, while
// m_bossLvl still keeps 25.
void setFightLevel(int level) {
  const std::vector<int> levels = chosenBoss().children("Troop").integers("level");
  const auto found = std::find(levels.begin(), levels.end(), level);
  PrisonPage::cur_boosLevelTag = found == levels.end() ? 0 : found - levels.begin();
  PrisonStatics::m_bossLvl = level;
}

// Ordinals count from 1. Attacks 1 to 3 cost nothing, attack 4 takes the first price,
// kPrice.at(0), and attack 5 takes kPrice.at(1).
i64 attackPrice(i64 ordinal) {
  constexpr int kFreeAttacks = 3;
  constexpr Price kPrice{.base = 5, .step = 5, .cap = 20};
  return ordinal > kFreeAttacks ? kPrice.at(ordinal - kFreeAttacks - 1) : 0;
}

bool isMe(const std::string& name, const std::string& serverId) {
  return name == player::name() && isOwnServer(serverId);
}

// A link without numeric boss and team fields, or with a boss that the configuration lacks, clears
// the flag, so later calls return nothing too. A good invitation is not used up by reading it,
// which lets the prison scene ask twice: first for the boss, then for the team.
std::optional<PrisonInvitation> prisonInvitation() {
  const Link link{.f = GlobelValue::m_chatAutoJoinTeamStr};
  if (!link.isNumber(kLinkBoss) || !link.isNumber(kLinkTeam) ||
      !TowerLookups::getKingTowerBossXML(link.integer(kLinkBoss))) {
    GlobelValue::m_chatAutoJoinTeam = false;
  }
  if (!GlobelValue::m_chatAutoJoinTeam) return {};
  return PrisonInvitation{link.integer(kLinkBoss), u64(link.integer64(kLinkTeam))};
}

int prisonTeamIndex(u64 teamId) {
  const auto& teams = GlobelValue::knightTowerTeamVec;
  const auto found = std::find_if(teams.begin(), teams.end(), [&](const auto& team) { return team.teamId == teamId; });
  return found == teams.end() ? -1 : found - teams.begin();
}

}  // namespace campaign
