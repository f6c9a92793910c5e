#pragma once

#include "engine/director.h"
#include "ui/kit/notices.h"

// What the back key does in a scene without the HUD: it asks, in one box at a time, whether to end the game.
inline void askToQuit(Object* owner) {
  constexpr int kTag = 19891005, kZ = 160;
  if (!runningScene() || runningScene()->childByTag(kTag)) return;
  question(owner, {.text = "notice.end.game", .form = Question::Line, .z = kZ, .tag = kTag, .yes = [](bool) {
                     director().end();
                   }});
}
