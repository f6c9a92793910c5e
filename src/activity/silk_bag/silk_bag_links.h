#pragma once

#include "engine/node.h"
#include "state/for_player.h"

namespace activity {

// An activity on the web that the game links to.
struct ActivityJinNangInfo {
  std::string name, description, img, url;
  int startTime = 0, endTime = 0;
};

struct ActivityJinNangData {
  static void initData();
  static const ActivityJinNangInfo* at(int index);  // null outside the list

  static inline ForPlayer<std::vector<ActivityJinNangInfo>> infos;
};

// When it runs and what it is about. The captions stand at `x`, and the description is that wide.
void addLinkDetails(Node* panel, const ActivityJinNangInfo& link, float x, float width);
// Nothing for a link that has started.
void addNotStartedBadge(Node* tab, const ActivityJinNangInfo& link, Vec at, Vec anchor);

}  // namespace activity
