#pragma once

#include "items/smithy/bench.h"
#include "ui/kit/modal_layer.h"

namespace items {

// One row of stones for each attribute, in which many of a grade become one of the next.
class CCAttStoneSynthesisDialog : public ModalLayer {
 public:
  explicit CCAttStoneSynthesisDialog(Callback<> stonesChanged = {});

  void initShowInfo();
  void menuSelectCallback(int row);
  void menuStoneTypeCallback(int row, int stoneId);
  void menuSynthesisCallback(int row);

 private:
  struct Row {
    int stoneId;
    Label *name, *count;
  };

  void showCounts();
  void addRow(Node* board, Menu* buttons, int row);

  std::array<Row, bench::kAttributes> rows_{};
  Node* choices_;
  Menu* choiceMenu_;
  Callback<> stonesChanged_;
};

}  // namespace items
