#pragma once

#include "ui/kit/animations.h"
#include "ui/kit/notices.h"
#include "ui/kit/rules.h"

class ItemInfoPanel;
namespace Protocol {
struct Packet_S2C_ActivityDay;
struct Packet_S2C_ActivityInfo;
}  // namespace Protocol

namespace activity {

// Twelve rewards that are bought one by one for gold; the server decides which is next. A child of the window or the
// page that shows them.
class StepBoard : public Node {
 public:
  // Where a tapped reward is told of.
  struct Details {
    Node* panelOn = nullptr;
    Vec panelAt{};
    Vec tipAt{};  // on the board's parent
    int z = 3;
    bool tipHasAmount = true;
  };

  void takeStep();
  void revActivityDrawRewardMsg(float);
  void menuPanelCloseCallBack();
  void showTimeIn(Label* label, std::function<void()> atEnd = {});  // nothing if the activity is over

  int vipLimit() const { return vipLimit_; }
  int goldCost() const { return goldCost_.value_or(0); }
  int getLeftBattleNum() const;

  Details details;
  Question::Form questionForm = Question::CentredBlock;

 protected:
  struct Activity {
    const Protocol::Packet_S2C_ActivityInfo& info;
    const Protocol::Packet_S2C_ActivityDay& schedule;  // its value has a bit for each step taken
    const char *question, *gained;
  };

  explicit StepBoard(const Activity& activity);

  virtual void playStep(int step, Callback<Node*> done) = 0;
  virtual void showTaken(int step) = 0;

  int steps() const { return steps_; }
  bool taken(int step) const;
  // Tagged with the step's number from 1. Its one child is the icon.
  MenuItem* addRewardButton(Menu* menu, int step, Vec at, float size);

 private:
  void changeButtonState(int step);
  void showRewardInfo(int step);

  static inline Weak<StepBoard> ordering_;  // the last one: pages lie side by side, and the answer names no activity

  Activity activity_;
  std::map<int, std::vector<int>> rewards_;  // by step, from 0
  std::optional<int> goldCost_;
  int vipLimit_ = 1, steps_ = 0;
  bool playing_ = false;
  Weak<ItemInfoPanel> itemPanel_;
};

// The steps as a ring of glittering cells.
class StepRing : public StepBoard {
 public:
  static constexpr const char* kSheet = "Image/Anim/QT093QT094.plist";

  StepRing();
  void addCells(Node* parent, Vec start);  // the first cell is one step to the right of `start`

 private:
  void playStep(int step, Callback<Node*> done) override;
  void showTaken(int step) override;

  std::vector<MenuItem*> cells_;
};

// The steps as battles: a grid of rewards beside a grid of armies.
class StepBattles : public StepBoard {
 public:
  struct Rows {
    Node* parent;
    Vec first, pitch;
    int columns;
    Vec at(int index) const { return first + Vec{index % columns * pitch.x, -(index / columns) * pitch.y}; }
  };

  StepBattles();
  void addRewards(const Rows& rows, float size);
  void addArmies(const Rows& rows);
  void showLeftIn(Label* label, std::string prefix = {});

 private:
  void playStep(int step, Callback<Node*> done) override;
  void showTaken(int step) override;
  Sprite* createArmy(int step);
  void markClaimed(int step);
  void updateLeftNum();

  std::vector<MenuItem*> cells_;
  std::vector<Sprite*> armies_;
  Rows armyRows_{};
  Label* leftLabel_ = nullptr;
  std::string leftPrefix_;
};

}  // namespace activity
