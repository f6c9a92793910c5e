#pragma once

#include "ui/kit/activity_list.h"
#include "ui/kit/catalogue.h"
#include "ui/kit/pieces.h"

class ListView;

// The two parts of a page that a feature lends to the list-style activity centre.

// The panels, the banner, the activity's time and the headings of the list.
class ActivityListFrame : public Node {
 protected:
  struct Look {
    const char *banner, *timeKey;
    std::array<const char*, 3> headings;
  };
  static constexpr float kTextLeft = 238, kTermsTop = 295;  // where the activity's terms begin

  ActivityListFrame(const Open& open, const Look& look, i64 startTime, i64 endTime);
};

// The rows, each with a button that claims.
class ActivityListRows : public Node {
 public:
  void removeLastLayer();  // both parts go, and the centre loads the page anew

 protected:
  static constexpr Size kRow{496, 65};

  explicit ActivityListRows(const Open& open);
  void showRows(int count, std::function<Node*(int)> row);
  static Node* rowGround(bool shaded = false);
  static MenuItem* addClaimButton(Node* row, const Text& caption, int tag, TapCallback claim);

 private:
  int type_;
  Vec at_;
  ListView* rows_ = nullptr;
  Weak<ActivityList> centre_;
  Weak<Node> frame_;
};
