#pragma once

#include "engine/sprite.h"

// Pictures that move: the frames that `format` names from 1 to `count`, such as "hgjt_%02d.png", in `seconds`.
struct Frames {
  std::string format;
  int count;
  float seconds;

  Action action() const;  // once; missing frames are skipped
};

Sprite* playForever(Node* parent, const Frames& frames, Vec at, int z = 0);
// `then` gets the sprite at the end; without it the sprite removes itself.
Sprite* playOnce(Node* parent, const Frames& frames, Vec at, int z = 0, Callback<Node*> then = {});
