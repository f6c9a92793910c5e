#pragma once

#include "platform/types.h"

// Rules that screens share and that need no nodes. Sums and products stop at the largest number instead of wrapping.

inline constexpr i64 kLargestAmount = std::numeric_limits<i64>::max();

i64 cappedSum(i64 a, i64 b);
i64 cappedProduct(i64 a, i64 b);

// A price that rises with every purchase of the day, up to a cap. No part of it is negative.
struct Price {
  i64 base = 0, step = 0, cap = kLargestAmount;

  i64 at(i64 bought) const;                    // of the next one
  i64 sum(i64 bought, i64 count) const;        // of the next `count`
  i64 affordable(i64 gold, i64 bought) const;  // how many more; kLargestAmount if they are free
};

// A number that the player chooses within limits that may move. Where `most` falls below `least`, `most` holds, but
// never below 0.
struct Count {
  i64 start = 1, least = 1;
  std::function<i64()> most{};
  int step = 1;
  bool hold = false;  // plus and minus repeat every 0.1 s while held
  int digits = 10;
  std::function<std::string(i64)> line{};  // what that many cost or bring
  std::function<void(i64)> ok{};

  i64 clamp(i64 count) const;
  i64 plus(i64 count) const { return clamp(cappedSum(count, step)); }
  i64 minus(i64 count) const { return clamp(cappedSum(count, -step)); }
  i64 typed(std::string_view text) const;  // its leading digits, clamped
};

i64 leadingDigits(std::string_view text);  // 0 without any

// Pages count from 0.
struct Pager {
  int count = 0, per = 1, page = 0;

  int pages() const;  // at least one
  int first() const { return page * per; }
  int end() const { return std::min(first() + per, count); }  // past the page's last entry
  void setCount(int entries);                                 // after every refresh; the page stays in range
  bool turn(int by);                                          // false if there is no such page
  std::string text() const;                                   // "1/3"
};

// ---- Rewards. The look-ups give picture and name; how many the player is told differs by screen.

// From three numbers [type, id, count], or from a table record: "costType", "value" (id and count), "multiplyLv" (flag)
// and "num".
struct Reward {
  int type = 0;
  i64 id = 0, count = 0;
  i64 flag = 0, num = 0;
  bool item = false;  // the look-up calls it an item

  bool operator==(const Reward&) const = default;
};

inline constexpr int kItemReward = 6;
bool isThing(int rewardType);  // it is told apart by its id, unlike a resource

// Entries "type x id x count" or "type x count" between any of the separators. Others are skipped.
std::vector<Reward> rewards(std::string_view text, std::string_view separators = ",|;#");
// From the numbers of a step of the board games, where some types have the count before the id.
Reward stepReward(std::span<const int> numbers);

// "Scaled" means times the city's level.
enum class Show {
  Plain,       // count
  Scaled,      // count, scaled
  Dial,        // count; a resource with id 1 scaled
  MonthCard,   // count; scaled for id 1
  Exchange,    // a listed resource: id, scaled if count is 1 or more; else count
  Rank,        // count; 1 of a listed resource means the level
  Record,      // count; scaled if flagged
  RecordN,     // num if there is one; else count, scaled for flag 1, times any other flag
  FlagOne,     // count; scaled for flag 1
  MultiDay,    // the same; an item counts 1
  City,        // count; types 1, 3, 4 and 10 scaled
  Levy,        // count; types 1, 3 and 4 scaled
  Patrol,      // count; type 1 scaled
  Event,       // num of an item, else count; scaled if flagged
  Online,      // 1 of type 6; count of other items; else id, scaled if there is a count
  Offers,      // count of types 6, 25 and 29 to 32; else id, scaled if there is a count
  OfferToast,  // the same, with types 50 and 53 counted too
  Recharge,    // count; scaled if it has an id and is no item
  Instance,    // 1 of type 6; num if there is one; else count, scaled if flagged
};
i64 shownCount(const Reward& reward, Show rule, int cityLevel);
