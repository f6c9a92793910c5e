#pragma once

// What arena points buy. The arena's own shop and the tab among the exchanges differ only in their frames.

#include "protocol/arena.h"
#include "ui/kit/pieces.h"

class CCGeneralInfoPanelNew;

namespace arenaShop {

inline constexpr u32 kPointsAnswer = Protocol::Packet_S2C_AthleticsGetIntegral::kId,
                     kTakenGeneralsAnswer = Protocol::Packet_S2C_AthleticsGetExchangedGeneral::kId,
                     kExchangedAnswer = Protocol::Packet_S2C_AthleticsExchangeItem::kId;
inline constexpr int kGeneralReward = 7;
inline constexpr Vec kNoticeAt{295, 230};

struct exchangeItem {
  int id;
  std::string name, picture;
  int amount, cost;
  std::string description;
  int type, value;

  bool isGeneral() const { return type == kGeneralReward; }
  bool operator==(const exchangeItem& other) const { return name == other.name; }
};

const char* refusal(const exchangeItem& good);       // the key of the reason; null if he can have it
std::string noteExchange(const exchangeItem& good);  // books the answer, and gives the line that tells of it
std::string timesText();

struct GridLook {
  Vec at;
  Size view;
  int columns;
  float firstX, pitch;
  const char* bar;  // above each group
  float barX;
  bool firstGroupOpen = false;  // even if the city is too low for it
};

// The goods, grouped by the city level that opens them. The first is chosen from the start, without a call.
class CCAthleticsExchangeInfoView : public Node {
 public:
  CCAthleticsExchangeInfoView(const GridLook& look, Callback<> picked);

  const exchangeItem* chosen() const { return cells_.empty() ? nullptr : &cells_[chosen_].good; }
  bool chosenIsLocked() const { return cells_.empty() || cells_[chosen_].locked; }
  void lockTaken();  // the generals that he has bought

 private:
  struct Cell {
    exchangeItem good;
    MenuItem* button;
    bool locked = false;

    void lock();
  };

  Cell& addCell(Menu* buttons, const exchangeItem& good, Vec at);
  void choose(int index);

  Callback<> picked_;
  std::vector<Cell> cells_;
  int chosen_ = 0;
};

struct PanelLook {
  const char *back, *row;
  float firstRowY, captionSize;
};

// Tells of a good that is no general.
class AthleticsItemInfoPanel : public Node {
 public:
  explicit AthleticsItemInfoPanel(const PanelLook& look);
  void updateLocalInfos(const exchangeItem& good);

 private:
  Sprite* frame_;
  Label *name_, *amount_, *description_;
};

// Shows the good on the one of the two panels that suits it. The general's may be null.
void describe(const exchangeItem& good, AthleticsItemInfoPanel* goodPanel, CCGeneralInfoPanelNew* generalPanel);

}  // namespace arenaShop
