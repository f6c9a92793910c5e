#include "campaign/group_fight/team_list.h"

#include "campaign/attack/army.h"
#include "config/lookups/type_lookups.h"
#include "protocol/requests/campaign.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/flows/battle_gate.h"
#include "ui/kit/figures.h"
#include "ui/kit/kit.h"
#include "ui/resources/resource_manager.h"

using namespace Protocol;

namespace campaign {
namespace {

constexpr Colour kOwnTeam{51, 204, 255}, kJoinCaption{255, 255, 164};

std::string restrictionOf(const NpcMutiBattleTeamInfo& team) {
  if (team.ownServerOnly && !isOwnServer(team.serverId)) return gameText("dialog.af.text4");
  if (team.cropsId != 0) return team.guildName;
  if (team.countryLimit == 0) return gameText("dialog.af.text3");
  return TypeLookups::getCountryTypeXml(team.countryLimit).text("name");
}

// Tells the player why not.
bool mayJoin(XmlRecord army, i32 teamId) {
  auto refuse = [](const char* why) {
    refuseInHall(why);
    return false;
  };
  if (GlobelValue::createId != 0) return refuse("dialog.af.error1");
  const NpcMutiBattleTeamInfo* team = findTeam(teamId);
  if (!team) return false;
  if (i64(team->playerCount) >= army.child("Legion").integer("maxPlayer")) return refuse("lk.campass.text5");
  const bool foreign = !isOwnServer(team->serverId);
  if (team->ownServerOnly && foreign) return refuse("dialog.af.error2");
  if (team->countryLimit != 0 && int(team->countryLimit) != player::country()) return refuse("dialog.af.error3");
  if (team->cropsId != 0 && (foreign || int(team->cropsId) != player::guildId())) return refuse("dialog.af.error4");
  return true;
}

Label* addFact(Node* plate, const char* caption, float y) {
  Sprite* strip = picture(plate, "UI/a/a130.png", {91, y});
  label(strip, caption, {45, strip->height() / 2}, 15);
  return label(strip, {}, {128, strip->height() / 2}, 15, kPaleYellow);
}

}  // namespace

ArmyGroupList::ArmyGroupList(int instanceId) : instanceId_(instanceId), army_(GlobelValue::army) {
  const float middle = picture(this, "UI/a/a140.png", {}, kBottomLeft)->width() / 2;
  empty_ = add(make<Node>(), {});
  picture(empty_, "UI/a/a132.png", {middle, 290});
  picture(empty_, "UI/a/a133.png", {middle, 192});
  label(empty_, "dialog.af.nogroup", {middle, 192}, 15);
  Menu* menu = addMenuTo(this, 1);
  for (int i = 0; i < kRows; ++i) rows_.push_back(addRow(menu, i));
  updataTeamList(1);
}

ArmyGroupList::Row ArmyGroupList::addRow(Menu* menu, int index) {
  Sprite* plate = picture(this, "UI/a/a131.png", {157, 330 - 94 * index});
  TextNode* count = figureLabel(plate, "", {});
  count->setAnchor(kLeft);
  return {plate,
          label(plate, {}, {64, 78}, 15, kPaleYellow, kLeft),
          count,
          addFact(plate, "dialog.af.lvllimit", 54),
          addFact(plate, "dialog.af.teamlimit", 29),
          button(menu, {"c58", "dialog.af.join", {242, 326 - 94 * index}, 0, 18, kJoinCaption},
                 {this, &ArmyGroupList::menuCallback})};
}

void ArmyGroupList::updataTeamList(int page) {
  if (std::exchange(page_, page) != page) teams_.clear();
  const auto& teams = GlobelValue::teamInfoList;
  empty_->setVisible(teams.empty());
  auto team = std::next(teams.begin(), std::clamp<i64>((i64(page) - 1) * kRows, 0, teams.size()));
  for (size_t i = 0; i < rows_.size(); ++i) {
    const Row& row = rows_[i];
    const bool filled = team != teams.end();
    teams_.put(i, filled ? i32(team->teamId) : 0);
    row.plate->setVisible(filled);
    row.join->setVisible(filled);
    row.join->setTag(filled ? i32(team->teamId) : 0);
    if (filled) show(row, *team++);
  }
  updataTeamPlayerNums();
}

void ArmyGroupList::show(const Row& row, const NpcMutiBattleTeamInfo& team) {
  const std::string mark = team.passed == 1 ? "(" + gameText("dialog.af.info9") + ")" : "";
  row.name->setText(withServer(team.serverId, team.leaderName) + mark);
  row.count->setPosition({row.name->width() + 71, 78});
  row.level->setText(std::to_string(team.levelLimit));
  row.restriction->setText(restrictionOf(team));
  for (TextNode* text : {row.name, row.count, row.restriction})
    text->setColour(i32(team.teamId) == GlobelValue::createId ? kOwnTeam : kPaleYellow);
}

void ArmyGroupList::updataTeamPlayerNums() {
  for (const Row& row : rows_) {
    if (const auto* team = findTeam(row.join->tag())) row.count->setText(headCount(army_, team->playerCount));
  }
}

void ArmyGroupList::menuCallback(Object* joinButton) {
  const auto* item = dynamic_cast<Node*>(joinButton);
  if (const i32 team = item ? teams_.meant(item->tag()) : 0) join(team);
}

void ArmyGroupList::join(i32 teamId) {
  if (teamIsOut()) return;
  if (!CCReourceManager::getIsCanBattle()) return void(notice("sysset.notice.text17"));
  // Asked before the gate too, so that nothing is paid for a team that won't have him.
  if (!mayJoin(army_, teamId)) return;
  const int orders = findTeam(teamId)->passed ? 0 : 1;
  gate::pass(
      this, {gate::wait(), gate::orders({.needed = orders}), gate::soldiers({.text = "lk.attack.error5"})},
      [this, teamId] {
        if (!mayJoin(army_, teamId)) return;
        const NpcMutiBattleTeamInfo& team = *findTeam(teamId);
        GlobelValue::isCreateTeam = false;  // a founding that the server never answered has left it set
        ask(this,
            Packet_C2S_JionMutiNpcBattle::of(army_.ident(), team.teamId, instanceOrCurrent(instanceId_), team.serverId),
            kTeamAnswers, &ArmyGroupList::waitTeam);
      });
}

}  // namespace campaign
