#pragma once

#include "management/assistant/option_chooser.h"
#include "management/assistant/options.h"
#include "ui/dialog/dialog_view.h"

class CountField;

namespace management {

// A tab of the simple mode: strips with a title, and switches below them.
class GameSimpleView : public CCDialogViewUiExt {
 protected:
  using Switched = std::function<void(OptionSwitch&)>;

  Label* addStrip(const char* title, float y);
  OptionSwitch* addSwitch(Vec at, const Text& text, int tag, bool on, Switched tapped);
  void addChoreSwitch(int chore, float y, int tag);
  Menu* buttons();
  TapCallback clicks(int tag) {
    return {this, [this, tag] { OnClick(tag); }};
  }
  OptionSwitch& switchOf(int tag) { return *buttons()->child<OptionSwitch>(tag); }

 private:
  Menu* menu_ = nullptr;
};

// The daily chores.
class GameSimpleRiChangView : public GameSimpleView {
 public:
  void OnInit(float& extent, bool& showArea) override;
  void OnClick(int tag) override;

  void RefreshLeftTimes();
  void setTowerFloor(i64 floor);
  int getTowerFloor();
  int getTowerNum();

 private:
  void addOptionButtons();
  void addOptionSwitches();
  CountField* addTowerField(const char* caption, float x, int minusTag, Count rule);
  float addHardStages();
  float addPirates(float y);
  float addElites(float y);
  void addSlotSwitch(Vec at, const Text& text, int tag, int chore, int slot);
  void SwitchCallBackFenglu(OptionSwitch& box);
  void ChooseHuntItem(ChooseItemLayer* chooser, int kind);
  void ChooseCCKFItem(ChooseItemLayer* chooser, int type);
  void showOptions();

  std::map<int, Label*> titles_, captions_;  // by chore, by tag
  Label *costKind_ = nullptr, *cost_ = nullptr;
  CountField *floor_ = nullptr, *runs_ = nullptr;
};

// Whom the tavern chore looks for.
class GameSimpleJiuguanView : public GameSimpleView {
 public:
  void OnInit(float& extent, bool& showArea) override;
  void OnClick(int tag) override;

 private:
  void ResetConfig();
  void CreateGenerels();

  OptionSwitch* all_ = nullptr;
  std::vector<OptionSwitch*> visitors_;
  std::vector<Label*> generals_;
};

// The city battle and its rate.
class GameSimpleChengzhanView : public GameSimpleView {
 public:
  void OnInit(float& extent, bool& showArea) override;

 private:
  void SetRate(int rate);
};

}  // namespace management
