#pragma once

#include "engine/director.h"
#include "ui/kit/notices.h"

struct QuitBox {
  const char* text = "notice.end.game";
  int z = 160;
  int tag = 19891005;
};

// What the back key does in a scene without the HUD: it asks, in one box at a time, whether to end the game.
inline void askToQuit(Object* owner, const QuitBox& box = {}) {
  if (!runningScene() || runningScene()->childByTag(box.tag)) return;
  question(owner, {.text = box.text, .form = Question::Line, .z = box.z, .tag = box.tag, .yes = [](bool) {
                     director().end();
                   }});
}
