#pragma once

#include "engine/object.h"

// The list-style activity centre, as the pages of other features see it. It makes such a page in two parts, each by
// name and with itself as the opener, and adds both at its own origin, in design points:
//
//   the frame   no parameters
//   the list    {"type": the activity, "x": 230, "y": 28}; `Open::with` is the frame
//
// The page's data has come by then. After a claim the list removes both parts and calls `getContentInfo`:
//
//   Weak<ActivityList> centre_ = dynamic_cast<ActivityList*>(open.opener);  // null when opened on its own
class ActivityList : public virtual Alive {
 public:
  virtual void getContentInfo(int type) = 0;  // asks for that activity's page anew, and builds it

 protected:
  ~ActivityList() = default;
};
