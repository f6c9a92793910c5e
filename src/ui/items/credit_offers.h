#pragma once

#include "config/xml_data.h"
#include "engine/node.h"

// What the credit of the city battles buys.

i64 cityBattleCredit();
inline constexpr char kCreditTold[] = "3156";  // posted whenever the server tells it anew

// One thing on offer. It is bought in steps: a unit for its price, or, for cheap resources, many units for one point.
struct CreditOffer {
  enum Kind { kItem = 1, kResource, kEtch, kFamily };  // as in `getCityBattleExItems`

  static std::vector<CreditOffer> all(int kind);  // in the table's order, with those that have no picture
  static CreditOffer find(int kind, int id);

  explicit operator bool() const { return bool(record); }
  bool soldByThePoint() const { return kind == kResource && record.integer("value") >= 2; }
  i64 costOf(i64 steps) const;
  i64 amountOf(i64 steps) const;
  i64 stepsFor(i64 credit) const;
  i64 mostSteps() const;  // within the credit, and the cap of prestige
  // What the price plate shows: the price, or how much of a resource all the credit buys.
  i64 plateNumber() const { return kind == kResource ? amountOf(stepsFor(cityBattleCredit())) : price; }
  const char* refusal() const;  // the key of why not one can be bought, or null

  // Sends the purchase and shows the waiting layer; `answerId` ends the wait of `poll`.
  void buy(Node* window, i64 cost, TimerId poll) const;
  u32 answerId() const;
  void toastOutcome() const;  // after the answer; silent if it refused

  int kind = 0;
  int id = 0;  // of an etch: quality * 65536 + type
  XmlRecord record{};
  std::string name{}, picture{};
  i64 price = 0;
};
