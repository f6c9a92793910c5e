#pragma once

#include "battle/battle_tools.h"
#include "battle/report/downloads.h"
#include "engine/layer.h"

namespace battle {

class BattleUILayer;
class CCPersonerBattleLayer;
struct PersonalBattleData;

// The replay of a personal battle: it waits for the report, then holds the field, the chat line and the controls.
// Other features open it with `playReport` (ui/kit/replay.h).
class CCPersonerBattleScene : public Scene {
 public:
  static constexpr int kBattleLayerTag = 10, kUiLayerTag = 20, kChatTag = 30;

  // Downloads the report that GlobelValue::reportId names.
  CCPersonerBattleScene();
  // For a report that outlives the scene. The music is left alone.
  explicit CCPersonerBattleScene(PersonalBattleData* data);
  CCPersonerBattleScene(PersonalBattleData* data, bool owns);
  ~CCPersonerBattleScene() override;

  // Called once, when the scene dies, with the report's result or -1 if none came.
  template <class T>
  void setResultCallback(T* target, void (T::*selector)(int)) {
    resultSelector = {target, selector};
  }
  void download(float);
  void menuCallback(Object* sender);

  BattleUILayer* uiLayer = nullptr;
  CCPersonerBattleLayer* battleLayer = nullptr;
  PersonalBattleData* battleData = nullptr;
  bool isLookupReport = false;  // another player's report, opened from a list of line-ups
  std::string lookupId;         // the line-up that the forum is then told of
  bool ownsData = false;
  std::string uiSheet;
  Callback<int> resultSelector;  // holds its target

 private:
  void play(PersonalBattleData* data);

  std::optional<ReportDownload> download_;
  std::optional<BattleMusic> music_;
};

}  // namespace battle
