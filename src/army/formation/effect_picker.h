#pragma once

#include "engine/menu.h"

namespace army {

// Six buttons under the list of beauties, which narrow it to those who give one effect.
class BosomEffectSelcetNode : public Node {
 public:
  static BosomEffectSelcetNode* create();
  void resCheck(bool ok, int);
  void initUI();

  void checkAllBosom();
  void resetBosom();
  void chooseNone();  // the window lists them all again
  static void setChooseState(Node* button, bool chosen);
  static bool getChooseState(const Node* button);
  void ItemEffectCallback(Object* sender);

 private:
  std::vector<MenuItem*> buttons_;  // each tagged with its effect
};

}  // namespace army
