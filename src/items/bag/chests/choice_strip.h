#pragma once

#include "ui/kit/list.h"
#include "ui/kit/pieces.h"

namespace items {

inline constexpr Colour kChestTitleColour{255, 255, 176};

// One thing that a chest offers.
struct Choice {
  enum State { Open, Barred, Owned };  // the last two are veiled and can't be chosen

  std::string picture, caption;  // without a picture it leaves a gap
  State state = Open;
};

struct Strip {
  Vec pos;
  Size view;
  Vec first;  // the middle of the first entry, from the view's lower left corner
  float step = 110;
  Size entry{96, 96};
  float captionSize = 12, captionY = -9;
};

inline constexpr Looks kSureLooks{"c47_1.png", "c47_2.png", "c47_3.png"};

// The choices side by side, none chosen at first. Ask the result for `chosen()`.
ListView* choiceStrip(
    Node* parent, const Strip& strip, std::vector<Choice> choices, std::function<void(int)> picked = [](int) {});
inline bool hasChosen(const ListView* strip) { return strip && strip->chosen() != ListView::kNone; }

}  // namespace items
