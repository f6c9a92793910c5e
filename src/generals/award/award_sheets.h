#pragma once

#include "engine/label.h"
#include "engine/sprite.h"
#include "platform/types.h"

namespace generals {

inline constexpr int kLastSeniorLevel = 300;

// Three materials, then pellets.
using SeniorAmounts = std::array<i64, 4>;
SeniorAmounts seniorCostOf(int level);

// What both stages of the award show: the general, on their common ground.
class AwardSheet : public Node {
 public:
  void showGeneral(int generalId, const std::string& name);

 protected:
  AwardSheet();
  // The four stocks along the lower edge.
  Label* addStock(int place, int icon, const char* family, Colour ink);
  static Label* addValueAfter(Node* parent, const std::string& key, Vec at, Colour captionInk, Colour ink);

 private:
  Label* name_;
};

// The levels up to 200, which food fills.
class NormalAwardSheet : public AwardSheet {
 public:
  static constexpr int kStocks = 4;

  NormalAwardSheet();
  void showLevel(int level, i64 exp, i64 needed, bool last);
  void showStock(int place, u32 count) { stocks_[place]->setText(std::to_string(count)); }

  Sprite* bar;

 private:
  Sprite* fill_;
  Label *level_, *troops_, *nextTroops_, *progress_;
  std::array<Label*, kStocks> stocks_;
};

// The levels from 200 on, which are bought one by one.
class SeniorAwardSheet : public AwardSheet {
 public:
  explicit SeniorAwardSheet(int lastStockIcon);
  void showLevel(int level);
  void showStocks(const SeniorAmounts& owned);

  Node* nextLevel;  // all that concerns the step to it; hidden at the last level

 private:
  using Rows = std::array<Label*, 4>;
  static Rows addRows(Node* parent, Vec first);
  static void showRows(const Rows& rows, int level);

  Label* level_;
  Rows now_, next_, costs_, stocks_;
  Sprite* lastLevelMark_;
};

}  // namespace generals
