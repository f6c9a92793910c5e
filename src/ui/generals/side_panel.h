#pragma once

#include "engine/object.h"
#include "platform/types.h"

class CCGeneralsPanel;

// What a panel inherits to be attached to the list of generals (generals_panel.h). It is held weakly.
class GeneralSidePanel : public virtual Alive {
 public:
  // A row was chosen, or the chosen general has changed. In a list of beauties the id is a beauty's.
  virtual void onGeneralChosen(u32 id, CCGeneralsPanel& list) = 0;

 protected:
  ~GeneralSidePanel() = default;
};
