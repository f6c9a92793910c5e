#pragma once

#include "engine/layer.h"
#include "platform/types.h"
#include "state/window_statics.h"

namespace management {

// The unseen assistant below the HUD, who sends the fleet out again whenever it is home.
class CAssistantListennerLayer : public Layer, public AssistantListenerStatics {
 public:
  CAssistantListennerLayer();
  void onEntranceFinished() override;

  void scheduleCollection(float);
  void sendSeaTradeLoadSelfInfo();
  void seaTradeLoadSelfInfo(float);
  void sendSeaTradeStart(float);
  void seaTradeStart(float);

  // The other chores, each a timer with those that wait for its answers. The layer starts none of them.
  void levy(float), levyProcess(float);
  void levyProcessEvent(float), levyProcessEndEvent(float);
  void farmHarvest(float), farmHarvestProcess(float);
  void freeDraft(float), freeDraftProcess(float);
  void foodDraft(float), foodDraftRes(float);
  void talk2npc(float), talk2npcProcess(float);
  void patrol(float), loadPatrolInfo(float), patrolInfoReWard(float);
  void product(float);
  void drawSalary(float), cheakRes(float), drawSalaryProcess(float);
  void sendPoliticsLoadMessage();
  void sendPerDatContribute(), waitPerPayContribute(float);
  void waitCrops(float), waitCropsTech(float);
  void autoRepairShip(float);
  void autoSmelt(float), autoSmeltListenner(float);
  void autoBusiness(float), autoBusinessListenner(float);
  void autoApointInfo(float);
  void autoCityDevelop(float);

 private:
  void awaitState();
  void toastDraft() const;

  // While an answer is out.
  bool levying_ = false, choosing_ = false, harvesting_ = false, drafting_ = false, talking_ = false;
  bool patrolling_ = false, producing_ = false, donating_ = false, smelting_ = false;
  bool drawingSalary_ = false, drawingOfficeSalary_ = false;
  i64 soldiersBefore_ = 0;
  double expectedLevy_ = 0;
};

}  // namespace management
