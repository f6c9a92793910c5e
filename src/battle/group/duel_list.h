#pragma once

#include "engine/layer.h"

namespace battle {

struct GroupDuel;

// The duels of a group battle in two columns. A tap plays one as a personal battle.
class BattleReportScroll : public Layer {
 public:
  explicit BattleReportScroll(const std::vector<GroupDuel>& duels) : BattleReportScroll(duels, {0, 0, 800, 430}, 30) {}
  void menuCallback(Object* sender);  // whose tag is the duel's number

 protected:
  BattleReportScroll(const std::vector<GroupDuel>& duels, Rect view, float firstRowFromTop);

 private:
  const std::vector<GroupDuel>& duels_;
};

class BattleReportScrollNew : public BattleReportScroll {
 public:
  explicit BattleReportScrollNew(const std::vector<GroupDuel>& duels)
      : BattleReportScroll(duels, {6, 0, 780, 430}, 65) {}
};

// The grey curtain that carries the list. It starts hidden.
class BattleReportLayer : public Layer {
 public:
  explicit BattleReportLayer(const std::vector<GroupDuel>& duels)
      : BattleReportLayer(make<BattleReportScroll>(duels)) {}

  void slide(bool in, Callback<Node*> then);
  bool isShown() const { return shown_; }  // or on its way in

 protected:
  explicit BattleReportLayer(BattleReportScroll* scroll);

 private:
  bool shown_ = false;
};

class BattleReportLayerNew : public BattleReportLayer {
 public:
  explicit BattleReportLayerNew(const std::vector<GroupDuel>& duels)
      : BattleReportLayer(make<BattleReportScrollNew>(duels)) {}
};

}  // namespace battle
