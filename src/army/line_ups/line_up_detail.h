#pragma once

#include "engine/layer.h"

namespace army {

// Another player's line-up in full: who stood where, with which skill and how many soldiers.
class FormationLayer : public Layer {
 public:
  using General = std::map<std::string, int>;

  FormationLayer(int formationId, const std::vector<General>& generals);
  void menuCloseCallback() { removeFromParent(); }
  bool onTouchBegan(const Touch&) override { return true; }
};

}  // namespace army
