#pragma once

#include "config/xml_data.h"
#include "protocol/medals.h"
#include "ui/kit/with_files.h"

class MenuItem;

// What the medal pages share.
namespace medals {

using namespace Protocol;

inline constexpr u8 kFree = 0, kOnOffer = 255;  // slots that are none
inline constexpr u8 kFaint = 100;               // the opacity of what he doesn't own
inline constexpr int kMedalTab = 17;

const MedalInfo* medalOf(int id);  // null for one that the server has not listed
bool checkMedalIsOwner(int id);
bool isWorn(int id);
std::string iconOf(int id);   // the name of its frame
std::string titleOf(int id);  // its name, with its level if it has one
i64 priceOf(int id);          // of an ordinary medal, in gold
i64 priceOf(int id, i64 progress);
// What the place after so many costs, and from which level of the city it can be had.
struct SlotOffer {
  int price, cityLevel;
};
SlotOffer slotOffer(u32 slots);

// Buys an ordinary medal if the gold suffices; `then` runs when the list has come anew.
void buyMedal(Node* screen, int id, i64 price, bool waitingLayer, std::function<void()> then);

// Keeps the medals' pictures loaded, also against the notice of a new medal, while any page holds one of these.
class MedalSheets : public Sheets {
 public:
  ~MedalSheets();
  void loadIcons();

 private:
  static inline int holders_ = 0;
  bool holds_ = false;
};

}  // namespace medals
