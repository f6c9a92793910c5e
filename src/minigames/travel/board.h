#pragma once

#include "engine/layer.h"
#include "minigames/travel/board_rules.h"
#include "ui/kit/with_files.h"

class MapLayer;
class Menu;

namespace minigames {

class CTravelButtonLayer;
class TravelCasino;
class TravelHero;

// The board round which the hero travels. The server decides what each cell brings.
class CTravelLayer : public Layer {
 public:
  explicit CTravelLayer(CTravelButtonLayer* controls);

  void ProcessReward(int steps);  // walks
  void leaveCell();               // also stops waiting for the cell's event
  void onEntranceFinished() override;

 private:
  using Poll = void (CTravelLayer::*)(float);

  // ---- board.cpp
  void createAndAppendNode(XmlRecord record);
  void createHero();
  void checkNextStep();
  const TravelPathStep* currentStep() const;  // null if the path has none at the hero's position

  // ---- cell_events.cpp
  void sendGetRewardCmd();
  void askEvent(const Protocol::Packet& request, std::initializer_list<u32> answers, Poll poll);
  bool takeEvent(u32 answer);
  bool takeBattle();
  void ProcessInn(float);
  void ProcessUnscrupulous(float);
  void ProcessTreasure(float);
  void ProcessRandomRes(float);
  void ProcessMove(float);
  void ProcessBuffer(float);
  void ProcessToken(float);
  void ProcessGambling(float);
  void ProcessBattlePirate(float);
  void ProcessBattleAnimal(float);
  void waitDownLoadAnimalReport(float);
  void getAnimalReward(float);
  void getRobberBattleReward(float);
  void sendMoveOverCmd();
  void ProcessEmpty(float);

  // ---- inns.cpp
  void toastToll(const char* key);
  void addButton(int cellId);
  void removeRandomButton();  // the offer to buy or take an inn
  void buyInn();
  void buyInnCallback(float);
  void ClickBattleScrupulous();
  void battleScrupulous();
  void battleScrupulousCallback(float);
  void changeHotelOwner(Object* message);
  void createBuildFlag(int buildingId);

  Sheets sheets_;
  CTravelButtonLayer* controls_;
  MapLayer* map_ = nullptr;
  Menu* cellMenu_ = nullptr;
  TravelHero* hero_ = nullptr;  // null without a current step
  TravelCasino* casino_ = nullptr;
  Weak<Menu> randomButton_;
  std::vector<TravelPathStep> path_;
  size_t position_;
  int stepsLeft_ = 0;
  Poll awaited_ = nullptr;
  bool entered_ = false;
  bool firstEnter_ = true;  // the event asked for on entering may have been settled before, and then gets no answer
};

}  // namespace minigames
