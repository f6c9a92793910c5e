#include "pvp/mass_field/formation.h"

#include "protocol/guild_war.h"
#include "state/globel_value.h"
#include "state/own_player.h"
#include "ui/kit/animations.h"
#include "ui/kit/figures.h"

namespace pvp {
namespace {

constexpr int kMarksZ = 100;

// Row r holds 2r + 1 groups.
Vec placeOfGroup(int index) {
  int row = 1;
  for (; index > 2 * row; ++row) index -= 2 * row + 1;
  return {50 * row + 23, 31 * (row - 1) - 50 * index + 15};
}

}  // namespace

CCPVPBattleTeamLayer::CCPVPBattleTeamLayer(bool right) : right_(right) {
  setRotation(right ? -235 : -55);
  if (right) setPosition(kDesignSize.corner());
  updateBattleTeam(0);
  schedule(&CCPVPBattleTeamLayer::updateBattleTeam, 0.5f);
}

float CCPVPBattleTeamLayer::upright() const { return -rotation(); }

Node* CCPVPBattleTeamLayer::getBattleTeam() const {
  Node* block = make<Node>();
  for (int i = 0; i < 16; ++i) {
    picture(block, right_ ? "TZBH_2.png" : "TZBB_1.png", {i / 4 * -3.5f + i % 4 * 11, i / 4 * 10})
        ->setRotation(right_ ? 215 : 35);
  }
  return block;
}

// All soldiers lie below all names, so that they are drawn in one batch.
CCPVPBattleTeamLayer::Group CCPVPBattleTeamLayer::makeGroup(int index) {
  const Vec at = placeOfGroup(index);
  Node* marks = add(make<Node>(), at + Vec{11, 15}, kMarksZ);
  marks->setRotation(upright());
  const auto badge = [marks](const char* icon, float x) {
    const Badge made{picture(marks, icon, {x, -6}), figureLabel(marks, "", {x + 13, -6}, 1)};
    made.count->setScale(0.8f);
    return made;
  };
  return {add(getBattleTeam(), at, right_ ? kMostGroups - index : index), marks, label(marks, {}, {0, 12}, 15),
          badge("d391.png", -20), badge("d392.png", 8)};
}

void CCPVPBattleTeamLayer::Badge::show(int value) const {
  icon->setVisible(value != 0);
  count->setVisible(value != 0);
  count->setText(std::to_string(value));
}

void CCPVPBattleTeamLayer::updateBattleTeam(float) {
  ownGroup_ = -1;
  int shown = 0;
  for (const auto& member : right_ ? GlobelValue::defenseTeams : GlobelValue::attackTeams) {
    if (shown == kMostGroups) break;
    if (shown == int(groups_.size())) groups_.push_back(makeGroup(shown));
    const Group& group = groups_[shown];
    group.name->setText(member.playerName);
    group.attack.show(member.attackBoost);
    group.defence.show(member.defenceBoost);
    if (isMe(member.playerName)) ownGroup_ = shown;
    ++shown;
  }
  for (int i = 0; i < int(groups_.size()); ++i) {
    groups_[i].troop->setVisible(i < shown);
    groups_[i].marks->setVisible(i < shown);
  }
}

void CCPVPBattleTeamLayer::runTXAction() {
  if (ownGroup_ >= 0) playOnce(groups_[ownGroup_].marks, {"TZGW%02d.png", 10, 0.8f}, {}, -1);
}

}  // namespace pvp
