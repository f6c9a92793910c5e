/*
 * Draws the battlefield picture and the formations of teams that have not yet entered a duel. Each
 * formation layer is turned as a whole, so icons are placed along its slanted axes and their parts
 * are turned back upright. updateTeams rebuilds the icons from the scene's teams, and the virtual
 * addIcons decides how they are arranged.
 */
#include "battle/group/field.h"

#include "battle/group/group_scene.h"
#include "platform/log.h"
#include "platform/utf8.h"
#include "ui/kit/pieces.h"

namespace battle {

CCGroupBattleBack::CCGroupBattleBack(const char* frame) {
  fitToScreen(this);
  picture(this, frame, {}, kBottomLeft);
}

CCGroupBattleLayer::CCGroupBattleLayer(bool defending, CCGroupBattleSence* scene)
    : defending_(defending), scene_(scene) {
  fitToScreen(this);
  // With the icon's own 20 degrees this makes 145 for defenders and -35 for attackers; upright()
  // adds 215 or 35, giving 360 or 0.
  setRotation(defending ? 180 - 55 : -55);
  if (defending) setPosition(kDesignSize.corner() * screenScale());
}

void CCGroupBattleLayer::updateTeams() {
  removeAllChildren();
  std::vector<const GroupTeam*> waiting;
  for (const auto& [key, team] : scene_->side(!defending_).teams) {
    if (!team.engaged && waiting.size() < kMostIcons) waiting.push_back(&team);
  }
  addIcons(waiting);
}

void CCGroupBattleLayer::addIcons(const std::vector<const GroupTeam*>& waiting) {
  int row = 1, place = 0;
  for (const GroupTeam* team : waiting) {
    addIcon(*team, {50 * row + 23, 31 * row - 50 * place - 16});
    // Row r holds 2r + 1 icons, so three rows of 3, 5 and 7 take exactly kMostIcons.
    if (++place == 2 * row + 1) ++row, place = 0;
  }
}

Node* CCGroupBattleLayer::addIcon(const GroupTeam& team, Vec at) {
  Node* icon = add(make<Sprite>(), at);
  icon->setRotation(20);
  if (scene_->hasSecondPictures()) {
    picture(icon, defending_ ? "TZ07_1_2_01.png" : "TZ07_1_1_01.png", {29.5, 10});
  } else {
    // Four rows of four figures, each row 10 higher and 3.5 further left: j = 5 lands at (7.5,
    // 10).
    for (int j = 0; j < 16; ++j)
      picture(icon, defending_ ? "TZBH_2.png" : "TZBB_1.png", {j / 4 * -3.5f + j % 4 * 11, j / 4 * 10});
  }
  label(icon, utf8::shortened(team.name, 12, 3), {10, 15}, 15);
  for (Node* part : icon->children()) part->setRotation(upright());
  return icon;
}

void CCGroupBattleLayerNew::addIcons(const std::vector<const GroupTeam*>& waiting) {
  std::array<int, CCGroupBattleSence::kLanes> queued{};
  for (const GroupTeam* team : waiting) {
    logDebug("player pos = %d, name = %s", team->key, team->name.c_str());
    // Keys 2 and 7 share row 2; if both wait, 2 stands at x = 115 and 7 behind it at 55.
    const int row = team->key % queued.size();
    Node* icon = addIcon(*team, {115 - 60 * queued[row]++, defending_ ? 50 * row - 140 : 40 - 50 * row});
    addBadge(icon, "d666.png", team->mark1, {40, 25});
    addBadge(icon, "d392.png", team->mark2, {18, 40});
  }
}

void CCGroupBattleLayerNew::addBadge(Node* icon, const char* frame, int value, Vec at) {
  if (value <= 0) return;
  Sprite* badge = picture(icon, frame, at);
  // addIcon has already turned its parts by now, so a badge added later needs its own turn; the
  // number inherits it.
  badge->setRotation(upright());
  label(badge, std::to_string(value), {badge->width() + 6, badge->height() / 2}, 15);
}

}  // namespace battle
