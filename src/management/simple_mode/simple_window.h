#pragma once

#include "management/simple_mode/views.h"
#include "ui/dialog/dialog_template.h"

namespace management {

// The city's routine in one window: the player ticks chores, and the client performs them one after the other.
class GameSimpleLayer : public CCDialogUiExt<GameSimpleLayer> {
 public:
  GameSimpleLayer() { beginEditing(); }
  ~GameSimpleLayer() override;

  void OnInit() override;
  void OnInitScrollView(std::vector<InitViewStu>& views) override;
  void OnClick(int tag) override;
  bool OnCmdIdObserver(int id) override;

  void ChooseLayer(int tab);
  GameSimpleView* getChooseLayer(int index) const;
  GameSimpleRiChangView* dailyChores() const { return static_cast<GameSimpleRiChangView*>(getChooseLayer(0)); }
  void RefreshTimes();

 private:
  std::vector<MenuItem*> tabs_;
  std::array<Weak<GameSimpleView>, 3> views_;
  int tab_ = 1;
};

enum RunScope { kEverything = 0, kDailyChores = 1 };  // or the number of another tab

void openRunLog(int scope, GameSimpleLayer* window);

}  // namespace management
