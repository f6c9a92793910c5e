#pragma once

// What the HUD's own files share.

#include "city/amounts.h"
#include "city/hud/hud.h"
#include "city/hud/hud_windows.h"
#include "state/answers.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "state/window_statics.h"
#include "ui/kit/animations.h"
#include "ui/kit/kit.h"

namespace city {

namespace hud {

using Hud = CCGamePublicWidget;
using G = GlobelValue;

inline constexpr const char* kToastDarkGreen = "0x33cc00";

// `take` for a poll that may also have been scheduled without `ask`.
inline bool answered(Hud* hud, u32 id, void (Hud::*poll)(float)) {
  if (!take(hud, {id})) return false;
  hud->unschedule(poll);
  return true;
}

inline bool standsOn(const Hud& hud, std::string_view scene) {
  return hud.parent() == runningScene() && runningSceneIs(scene);
}

// The kind of the campaign map that carries the HUD, if it is one.
inline std::optional<int> campaignKindUnder(const Hud& hud) {
  auto* map = dynamic_cast<const CampaignSceneKind*>(hud.parent());
  return map ? std::optional(map->campaignKind) : std::nullopt;
}

// A button that is placed by its top left corner.
inline SpriteItem* cornerButton(Looks looks, Vec at, TapCallback tap) {
  SpriteItem* item = button(nullptr, {.looks = looks, .at = at}, std::move(tap));
  item->setAnchor(kTopLeft);
  return item;
}

void buildTopBar(Hud& hud);
void forgetTeamBattleReward();
std::vector<std::string> crossBattleSheets();

}  // namespace hud

}  // namespace city
