#pragma once

#include "ui/kit/modal_layer.h"

namespace campaign {

class CTowerLayer;

// The end of the fighting on a floor: its rewards, or after a defeat the offer to go on.
class CTowerFinishedDialog : public ModalLayer {
 public:
  // `defeats`: those before this one.
  CTowerFinishedDialog(bool passed, int defeats, CTowerLayer* layer);

  void loadInfo(float);
  void itemCon();
  void askToContinue();
  void waitConRes(float);
  void exitScene();

 private:
  void addRow(int row, const std::string& name, u32 amount);

  const int defeats_;
  CTowerLayer* layer_;
};

}  // namespace campaign
