#pragma once

// What the windows of the appointment draws share: the draws on offer, their results, and the automatic sale.

#include "config/xml_data.h"
#include "protocol/bag.h"
#include "protocol/requests/equipment.h"
#include "protocol/requests/generals.h"
#include "state/for_player.h"
#include "ui/kit/kit.h"

namespace generals {

// The value of the automatic sale: 0 for none, else items up to the quality above it are sold.
inline ForPlayer<int> s_autoSellQuality;
inline constexpr int kSellFeature = 21, kSellSlot = 2;  // its place among the assistant's settings
inline ForPlayer<int> s_supGeneralId;                   // at whose weapon the exclusive draws aim; 0 for nobody's

inline constexpr int kDrawWindowZ = 60, kDrawQuestionZ = 100;
inline constexpr size_t kLeastOfMultiple = 10;

// The player's own level decides some prices, so an offer is worked out when it is needed.
struct Draw {
  enum Kind { kSilver = 1, kGold = 2, kExclusive = 3 };

  Kind kind;
  bool multiple;

  static bool silverIsLarger();  // the multiple silver draw of a high city
  static i64 exclusiveLeft();    // before the cap

  int question() const;  // the number of its "do not ask again" tick
  i64 price() const;
  i64 freeLeft() const;    // of its kind, today
  bool isCovered() const;  // by free draws and pellets
  bool exceedsCap() const { return kind == kExclusive && exclusiveLeft() < i64(multiple ? kLeastOfMultiple : 1); }

  // Goes on at once if the player has ticked the question away.
  void confirm(Object* owner, std::function<void(bool ticked)> then) const;
  bool affordable(CCNoticeLayer* toasts) const;  // if not, tells the player
  void pay() const;                              // until the server tells the purse
  Protocol::Packet_C2S_AppointItem request() const { return Protocol::Packet_C2S_AppointItem::of(kind, multiple); }
};

i64 pellets();

// One result, kept by its kind: the item itself may be sold at once.
struct Drawn {
  int type = 0, id = 0;
  u32 count = 0;
  bool special = false;
  std::optional<u32> uid;  // of an item that has reached the bag

  static std::vector<Drawn> ofLastAnswer();

  XmlRecord item() const;
  std::string name() const;
  std::string icon() const;
  std::string colour() const;
  bool isSoldAutomatically() const;

  void announce(CCNoticeLayer* on, float y) const;
  Protocol::Packet_C2S_SaleEquipmentFromWareHouse sale() const;
  void announceSale(CCNoticeLayer* on, float y, bool sold) const;
};

}  // namespace generals
