#pragma once

#include "protocol/activity_centre.h"
#include "protocol/activity_kinds.h"
#include "ui/items/rewards.h"

namespace Protocol {
struct Packet_S2C_ActivityInfo;
}

// What the dials and the special battle share: a draw yields the prize of one of ten slots, draws are bought at a
// rising price, and chests along the way hold more of them.
namespace activity {

using enum Protocol::ActivityKind::Type;
using DrawActivity = Protocol::ActivityKind::Type;
inline bool isLuckyDial(DrawActivity activity) { return activity == kLuckyBox || activity == kLuckyWheel; }
DrawActivity runningLuckyDial();

inline constexpr int kDrawSlots = 10, kMostDrawChests = 5;

// The lucky dial's own record is a part of this one.
using DrawState = Protocol::Packet_S2C_ActivityRotaryDrawThirdLoad;
DrawState storedDrawState(DrawActivity activity);
void storeDrawState(DrawActivity activity, const DrawState& state);

struct DrawChest {
  i64 draws = 0, threshold = 0;
};

struct DrawContent {
  enum Table { kNoTable, kSpendTable, kRechargeTable, kBothTables };

  i64 start = 0, end = 0;
  std::vector<std::vector<RewardRow>> slots;  // the options of each
  std::vector<DrawChest> chests;
  Table table = kNoTable;
  std::vector<std::string> fixedAwards;  // "name*count", given with every draw
  Price price;

  static DrawContent read(DrawActivity activity, const Protocol::Packet_S2C_ActivityInfo& info);
  static DrawContent ofDialInfo();  // from what answer 2919 has stored

  const RewardRow* prize(size_t slot, size_t option) const;  // null outside
  // The handlers of the results and the pop-ups know one content only: the one that was published last.
  void publish(DrawActivity activity, const DrawState& state) const;
};

// Of the content that was published last.
Price publishedDrawPrice();
std::vector<DrawChest> publishedDrawChests();

std::string joinedAwards(const std::vector<std::string>& awards);

// How far the player has come along the chests.
struct ChestProgress {
  ChestProgress(const DrawContent& content, const DrawState& state);

  bool waits(int chest) const { return chest < reached && (mask >> chest & 1); }
  bool anyWaits() const { return mask & ((1 << reached) - 1); }
  bool complete() const { return reached == count; }

  int count = 0, reached = 0;
  u8 mask = 0;
  i64 missing = 0;   // to the next chest
  float walked = 0;  // chests, with the share of the way to the next; nothing before the first
};

}  // namespace activity
