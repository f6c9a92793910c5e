#pragma once

#include "ui/kit/kit.h"

class ListView;

namespace management {

// The chores that the assistant can do: the player switches them on, sets them up and starts a run.
class GameAssistantDialogNew : public ModalLayer {
 public:
  static constexpr const char* kName = "GameAssistantDialogNew";

  GameAssistantDialogNew();
  ~GameAssistantDialogNew() override;

  void resCheck(bool ok, int);
  void CheckState();
  void waitCheckState(float);

 private:
  void initUI();
  Node* createAssistItem(int type);
  void ItemSwitchCallback(Object* sender);
  void ItemSettingCallback(Object* sender);
  void ItemMenuCallback(Object* sender);

  ScreenName name_{kName, this};
  std::vector<int> shown_;
  ListView* rows_ = nullptr;
};

enum class OutcomeMode { Run = 1, Log = 2 };

}  // namespace management
