#pragma once

#include "generals/soldiers/reinforcement_detail.h"
#include "ui/generals/side_panel.h"
#include "ui/kit/list.h"

namespace generals {

// The kinds of soldier that can be reinforced, to choose from.
class GeneralReinforcedList : public ListView {
 public:
  explicit GeneralReinforcedList(Vec at);

  void setReinforcedInfo(GeneralReinforcedInfo* info) { info_ = info; }
  // Names by soldier. `select` is chosen if it is among them, else the first.
  void updateReinforcedList(const std::map<int, std::string>& candidates, int select);

 private:
  Node* makeRow(int row) const;
  void menuButtonCallback(int row);

  Weak<GeneralReinforcedInfo> info_;
  std::vector<std::pair<int, std::string>> rows_;
};

// Lies over the soldiers of the chosen general, and turns them into their stronger kinds.
class GeneralReinforcedPanel : public Layer, public GeneralSidePanel, public OnCancel, public GeneralStrengthCallback {
 public:
  GeneralReinforcedPanel(OnCancel* owner, int generalId);
  ~GeneralReinforcedPanel() override;

  void onGeneralChosen(u32 id, CCGeneralsPanel&) override {
    if (int(id) != generalId_) UpdateReinforcedPanel(id);
  }
  void UpdateReinforcedPanel(int generalId);
  void getReinforcedPanelMsg(int generalId);
  void setReinforced(const std::vector<int>& types);
  static bool findReinforcedInfo(int generalId);
  void Strength(int soldierId) override;
  void onCancel() override;

  void waitStrengRes(float);
  void waitReinforcedRes(float);

 private:
  int nextKindOf(int soldierId) const;  // 0 for none
  void showCandidates();

  Weak<OnCancel> owner_;
  const std::map<int, int> nextKinds_;
  std::map<int, std::string> candidates_;
  int generalId_ = 0;
  GeneralReinforcedList* list_;
};

}  // namespace generals
