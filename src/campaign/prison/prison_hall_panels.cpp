#include "campaign/prison/prison_hall_panels.h"

#include "campaign/group_fight/teams.h"
#include "campaign/prison/prison_page.h"
#include "state/globel_value.h"

using namespace Protocol;

namespace campaign {
namespace {

constexpr float kRowLeft = 171, kFirstRowY = 400, kRowStep = 94;
constexpr float kMembersX = 655;

std::string headCountOf(size_t players) { return std::to_string(players) + "/" + std::to_string(kPrisonTeamSize); }

std::string limitOf(const NpcMutiBattleTeamInfo& team) {
  constexpr const char* kCountries[] = {"milleniumprison.shuguo", "milleniumprison.wuguo", "milleniumprison.weiguo"};
  if (team.countryLimit >= 1 && team.countryLimit <= std::size(kCountries)) {
    return gameText(kCountries[team.countryLimit - 1]);
  }
  return team.cropsId != 0 ? std::string(team.guildName) : gameText("milleniumprison.nolimit");
}

Vec slotPlace(size_t slot) { return {kMembersX, 408 - 42.f * slot}; }

}  // namespace

PrisonTeamList::PrisonTeamList(Callback<u64> join) : rows_(add(make<Node>(), {})), menu_(addMenuTo(this, 1)) {
  for (int row = 0; row < kRows; ++row) {
    joins_[row] = button(menu_, {"c58", "dialog.af.join", {452, 403 - kRowStep * row}, row, 18, {255, 255, 164}},
                         {this, [this, row, join] {
                            if (const u64 team = teams_.meant(shownIds_[row])) join(team);
                          }});
  }
  for (int side : {0, 1}) {
    MenuItem* arrow = arrows_[side] =
        button(menu_, {.looks = "c73", .at = {256 + 160 * side, 125}}, {this, [this, side] {
                                                                          if (!pager_.turn(side == 0 ? -1 : 1)) return;
                                                                          teams_.clear();
                                                                          updataTeamList();
                                                                        }});
    picture(arrow, side == 0 ? "d724.png" : "d725.png", arrow->contentSize().centre(), kCentre, 1);
  }
}

void PrisonTeamList::updataTeamList() {
  const auto& teams = GlobelValue::knightTowerTeamVec;
  pager_.setCount(teams.size());
  rows_->removeAllChildren();
  for (MenuItem* arrow : arrows_) arrow->setVisible(!teams.empty());
  for (int row = 0; row < kRows; ++row) {
    const int index = pager_.first() + row;
    joins_[row]->setVisible(index < pager_.end());
    shownIds_[row] = index < pager_.end() ? teams[index].teamId : 0;
    teams_.put(row, shownIds_[row]);
    if (index < pager_.end()) addRow(row, teams[index]);
  }
  if (teams.empty()) {
    picture(rows_, "UI/a/a133.png", {336, 300});
    label(rows_, "dialog.af.nogroup", {336, 300}, 18, kPaleYellow);
  } else {
    label(rows_, pager_.text(), {336, 125}, 19);
  }
}

void PrisonTeamList::addRow(int row, const NpcMutiBattleTeamInfo& team) {
  const float x = kRowLeft + 16, y = kFirstRowY - kRowStep * row;
  picture(rows_, "UI/a/a131.png", {kRowLeft, y}, kLeft)->stretchTo({330, 90});
  label(rows_, withServer(team.serverId, team.leaderName), {x, y + 25}, 15, kPaleYellow, kLeft);
  label(rows_, gameText("milleniumprison.bosslvl1") + std::to_string(team.levelLimit), {x, y}, 15, kWhite, kLeft);
  label(rows_, gameText("dialog.af.teamlimit") + " " + limitOf(team), {x, y - 25}, 15, kWhite, kLeft);
  label(rows_, headCountOf(team.playerCount), {380, y}, 15);
}

PrisonMemberList::PrisonMemberList() : names_(add(make<Node>(), {}, 1)), slots_(addMenuTo(this)) {
  for (size_t slot = 0; slot < kPrisonTeamSize; ++slot) {
    button(slots_, {.looks = {"c59_1.png", "c59_2.png", "c59_2.png"}, .at = slotPlace(slot), .tag = int(slot)},
           {this, &PrisonMemberList::menuPlayerSelectedCallback})
        ->stretchTo({250, 38});
  }
}

// Kept by name, since the list shifts when somebody leaves. If that was he himself, "kick" meets nobody.
const NpcMutiBattlePlayerInfo* PrisonMemberList::selected() const {
  const auto& players = GlobelValue::knightTeamPlayerVec;
  for (size_t i = 1; i < players.size(); ++i) {
    if (players[i].playerName == selected_.playerName && players[i].serverId == selected_.serverId) return &players[i];
  }
  return nullptr;
}

void PrisonMemberList::updataTeamPlayersList() {
  const auto& players = GlobelValue::knightTeamPlayerVec;
  setVisible(!players.empty());
  if (players.size() < 2) selected_ = {};
  if (players.size() > 1 && selected_.playerName.empty()) selected_ = players[1];
  names_->removeAllChildren();
  label(names_, gameText("dialog.af.title1") + "  " + headCountOf(players.size()), {kMembersX, 445}, 15, {51, 204, 0});
  for (size_t slot = 0; slot < kPrisonTeamSize; ++slot) {
    const NpcMutiBattlePlayerInfo* member = slot < players.size() ? &players[slot] : nullptr;
    const bool chosen = member && member == selected();
    slots_->child<MenuItem>(slot)->setEnabled(!chosen);
    if (!member) continue;
    label(names_, withServer(member->serverId, member->playerName) + "  Lv" + std::to_string(member->level),
          slotPlace(slot), 16, chosen ? kGold : kWhite);
  }
}

void PrisonMemberList::menuPlayerSelectedCallback(Object* sender) {
  const size_t slot = static_cast<Node*>(sender)->tag();
  if (slot == 0 || slot >= GlobelValue::knightTeamPlayerVec.size()) return;
  selected_ = GlobelValue::knightTeamPlayerVec[slot];
  updataTeamPlayersList();
}

}  // namespace campaign
