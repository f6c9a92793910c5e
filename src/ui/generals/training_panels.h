#pragma once

// To embed them:
//
//   training_ = add(make<TrainInfoPanel>(), {301, 195});               // the navy's: CSeaTrainInfoPanel at (142, 11)
//   generals_->setTrainInfoPanel(training_);                           // setSeaTrainInfoPanel
//   training_->setTrainDialog({this, [this] { menuCallback(nullptr); }});       // buys a training place
//   training_->breakthroughPanel = {breakthrough, &SuddenFightPanel::updateInfo};
//
// Keep them as Weak: they remove themselves when their pictures can't be fetched. The window's timer calls
// `updateTrainTime` and `updateExp`.

#include "engine/label.h"
#include "engine/layer.h"
#include "engine/sprite.h"
#include "state/player.h"
#include "ui/dialog/receivers.h"
#include "ui/generals/side_panel.h"

namespace Protocol {
struct SGeneralInfo;
}

// What "CCAKeyTrainDialog" is opened with, besides {"navy"}: `open.carried<OneKeyTraining>()`.
// It takes the generals' ids, the time type and the intensity.
using OneKeyTraining = Callback<std::vector<int>, int, int>;

// What land and navy training share: the player's training mode, and the button that starts or ends a training.
class TrainingPanel : public Layer, public OnOk, public GeneralSidePanel {
 public:
  static int getTrainLevel(int vip = player::vip(), int cityLevel = player::cityLevel());

  virtual void updateInfo(int id);
  void onGeneralChosen(u32 id, CCGeneralsPanel&) override { updateInfo(id); }
  void updateTrainTime(i64 secondsLeft);

  void menuTrainCallBack(Object* sender = nullptr);
  void onOk(bool) override;
  void waitTrainRes(float);

  void menuAutoTrainCallback(Object* sender = nullptr);
  void loadRes(bool ok, int code);
  void initTrainHeroInfo(std::vector<int> ids, int timeType, int intensity);
  void autoTrain150();

  void showTrainLevel(int level, Node* parent) const;
  virtual void showError(std::string key) = 0;
  virtual void loadWidget(float) = 0;

  int generalId = -1;
  bool isLoaded = false;

 protected:
  enum Kind : u8 { kLand, kNavy };
  enum OkAction { kNothing, kEndTraining = 1, kBuyPlace = 3 };

  explicit TrainingPanel(Kind kind) : kind_(kind) {}
  void finishWidgets(Vec buttonAt);
  void askPlayer(const char* key, int z, OkAction action);
  virtual void noFreePlace() = 0;

  Callback<> trainDialog;

 private:
  i64 secondsLeft(const Protocol::SGeneralInfo& general) const;
  bool belowCityLevel(const Protocol::SGeneralInfo& general) const;
  bool hasFreePlace() const;
  void showTimeLeft();
  void start(u32 id);
  void endRun();

  const Kind kind_;
  u32 timeType = 0, intensity = 0, started_ = 0;
  bool isAutoTrain = false;
  bool isWaiting = false;  // the orders of a run hold no buttons
  OkAction okAction = kNothing;
  Label* trainBtnLabel = nullptr;
  std::vector<u32> autoGenerals;
};

// Training on land, with the general's reincarnations and experience.
class TrainInfoPanel : public TrainingPanel {
 public:
  TrainInfoPanel();

  void setTrainDialog(Callback<> buyPlace) { trainDialog = std::move(buyPlace); }
  void updateInfo(int id) override;
  void updateExp(int id);
  void showError(std::string key) override;
  void resCheck(bool ok, int code);
  void loadWidget(float) override;

  Callback<int> breakthroughPanel;  // is told each general that is shown

 private:
  void noFreePlace() override;

  TextNode *rebirthLabel = nullptr, *expLabel = nullptr;
};

// Training in the navy.
class CSeaTrainInfoPanel : public TrainingPanel {
 public:
  CSeaTrainInfoPanel();

  void showError(std::string key) override;
  void resCheck(bool ok, int code);
  void loadWidget(float) override;

 private:
  void noFreePlace() override { showError("error.train.error8"); }

  Node* face_;
};
