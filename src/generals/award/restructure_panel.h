#pragma once

#include "engine/label.h"
#include "engine/layer.h"
#include "ui/generals/side_panel.h"

namespace generals {

// How often the chosen general has begun anew, and at which level he may do so next.
class GeneralRestructionPanel : public Layer, public GeneralSidePanel {
 public:
  GeneralRestructionPanel();

  void onGeneralChosen(u32 id, CCGeneralsPanel&) override { updateRestructionInfo(id); }
  void updateRestructionInfo(unsigned generalId);

 private:
  TextNode* addRow(const char* key, float y);

  TextNode *count_, *level_;
};

}  // namespace generals
