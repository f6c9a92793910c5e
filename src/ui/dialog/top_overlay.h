#pragma once

#include "engine/layer.h"

// A scene's queue of pop-ups that open by themselves: one shows at a time, the next when that one is removed.
class CTopShowLayer : public Node {
 public:
  static constexpr int kTag = 2011201113, kZ = 255;
  static CTopShowLayer* getInstance(Node* scene = nullptr);  // null means the running scene

  void addLayer(Node* layer);
  void removeLayer(Node* layer);  // from the queue only
  void removeChild(Node* child, bool cleanup = true) override;

  Weak<Node> shownLayer;
  std::vector<Weak<Node>> queue;  // the shown one included
};
