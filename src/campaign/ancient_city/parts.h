#pragma once

// What several screens of the ancient city show alike.

#include "campaign/ancient_city/run.h"
#include "ui/kit/kit.h"
#include "ui/kit/list.h"

namespace campaign::ancient {

inline constexpr Colour kBrightYellow{255, 247, 28}, kPurpleJade{211, 99, 239};
inline constexpr size_t kMostCells = 6;

TextNode* addDigits(Node* parent, std::string text, Vec at, Vec anchor = kCentre);
void addPortrait(Node* parent, const std::string& icon, Vec at);
void addHeading(Node* parent, const char* words, Vec at);    // `words` is a picture
void addDeadArrow(Node* parent, const char* arrow, Vec at);  // looks like a page button, and is none

// A record that the tables lack gives an empty node.
Node* rewardIcon(int rewardType, float size);
Sprite* createRewardItem(Node* parent, int rewardType, i64 count, Vec at);

// The player just met, and what is at stake.
void addChallengerCard(Node* parent, int cityId, TapCallback challenge, TapCallback refuse);
void addSecretRoom(Node* parent, Vec at, TapCallback repair, TapCallback leave);
// The frame in which the secret room, a chest and the choice after it stand. Returns its inner plate.
Sprite* addRoomPanel(Node* parent, Vec at);

// A list to which rows are added one by one, downwards.
class GrowingList : public CCScrollViewFix {
 protected:
  GrowingList(Vec at, Size view, Grid grid);
  void append(Node* row);

 private:
  Grid grid_;
  Node* rows_;
};

}  // namespace campaign::ancient
