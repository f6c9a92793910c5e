#pragma once

#include "engine/menu.h"

class CCMenuItemCheckBox;
struct ItemData;

namespace items {

// Narrows the spare battle flags down to one effect, one kind of soldier, or both. Placed by its lower right corner.
class FlagFilter : public Node {
 public:
  explicit FlagFilter(Callback<> changed);

  std::vector<ItemData*> flags() const;

  void effectOrderCallback(Object* box) { choose(effect_, box); }
  void soldierOrderCallback(Object* box) { choose(soldier_, box); }

 private:
  struct Group {
    int chosen = 0;  // 0 lets all pass
    std::vector<CCMenuItemCheckBox*> boxes;

    bool passes(int value) const { return chosen == 0 || chosen == value; }
  };

  void initFlagOrder();
  void choose(Group& group, Object* box);

  Group effect_, soldier_;
  Callback<> changed_;
};

}  // namespace items
