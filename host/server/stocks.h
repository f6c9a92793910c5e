#pragma once

#include "platform/types.h"

namespace practice {

class Reply;

// Kinds of cost and reward that no purse, bag or roster holds. Those of the purse are in
// config/cost_types.h.
namespace stock {
enum Kind : int {
  kMaterial = 24,  // by its id
  kBun = 26,
  kMeat = 27,
  kWine = 28,
  kFirstEtch = 29,  // by its id, as the two that follow
  kGift = 32,       // for a beauty, by its id
  kAttributeStone = 50,
  kArenaPoints = 51,
  kSkillCard = 53,
  kSnowLotus = 55,  // the two that follow are the child city's too
  kCashGift = 58,
  kAwardPellet = 60,
  kDrawing = 61,
  kTrainingPellet = 62,
  kCloth = 65,
  kQuenchStone = 71,
  kDrawPellet = 72,
  kToken = 80,
};

// Materials go by several kinds and share one stock; all other kinds are their own.
int placeOf(int kind);
// All answers that hold a kind with news. What has no answer of its own is told when the game asks.
void tell(Reply& reply, const std::function<bool(int kind)>& isNews);
}  // namespace stock

}  // namespace practice
