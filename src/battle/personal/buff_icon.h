#pragma once

#include "engine/node.h"

namespace battle {

// A buff on the general's panel: its picture in an outline, yellow or red.
class NodeBuff : public Node {
 public:
  // `isBuff` is the buff's group in its table, 0 to 4.
  static NodeBuff* create(std::string file, int isBuff);
  void initUI();

  std::string file;
  int isBuff = 0;
};

}  // namespace battle
