#pragma once

#include "protocol/tournament.h"
#include "ui/dialog/dialog_view.h"

namespace citywar::tournament {

class NewCityBattle;

// The player's last matches, the newest first, each with its replay.
class NewCityBattleListView : public CCDialogViewUiExt {
 public:
  explicit NewCityBattleListView(NewCityBattle* owner) : owner_(owner) {}

  void OnInit(float& extent, bool& mask) override;
  void OnClick(int tag) override;

 private:
  void addRow(Node* row, const Protocol::TournamentLog& match, int tag);

  NewCityBattle* owner_;  // an ancestor
};

}  // namespace citywar::tournament
