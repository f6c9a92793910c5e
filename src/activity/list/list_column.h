#pragma once

#include "ui/widgets/scroll_views.h"

namespace activity {

class allActivityDialog;

// The column with a button for each open activity.
class activityListScroll : public CCScrollViewFix {
 public:
  explicit activityListScroll(allActivityDialog* dialog);

  void updateListScroll(const std::map<i32, std::string>& titles);

 private:
  void buttonCallback(Object* sender);

  allActivityDialog* dialog_;  // its parent
  Menu* menu_;
};

}  // namespace activity
