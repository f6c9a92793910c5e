#pragma once

#include "activity/draws/draw_rules.h"

namespace activity {

// For a window that closes at once; the desk hears of the new state.
void buyDraws(DrawActivity activity, i64 draws);

// The child of a screen that deals with the server for one draw activity. It keeps that activity's content and state,
// because several pages of the centre live side by side and hear each other's answers.
class DrawDesk : public Node {
 public:
  void load();      // asks for content and state
  void comeBack();  // its page is shown again
  void getRewardVector(float);
  void getInfo(float);
  void getResult(float);

  DrawActivity activity() const { return activity_; }
  const DrawContent& content() const { return content_; }
  const DrawState& state() const { return state_; }
  int drawsLeft() const { return std::max(i32(state_.ordersLeft), 0); }
  const RewardRow* chosenPrize(int slot) const { return content_.prize(slot, state_.rewardChoices[slot]); }

  Callback<> onContent;  // the first one has come

 protected:
  explicit DrawDesk(DrawActivity activity) : activity_(activity) {}

  virtual void showState(int gained) = 0;  // once content and state are both there
  virtual void showResult(int slot, const RewardRow& prize) = 0;
  virtual void drawFailed() = 0;  // its answer is lost, or names no prize
  virtual void displaced() {}     // another activity's screen has come to the front

  bool ready() const { return hasContent_ && hasState_; }
  bool inFront() const { return front_ == this; }
  static bool anyDrawOut() { return drawing_ && drawing_->onStage(); }
  void sendDraw();
  void buyOneDraw();
  void openChest(int chest, std::function<void()> opened = {});
  bool choose(int slot, int option);  // false if that changes nothing
  void sendChoices();
  void setShopPoints(u32 points) { state_.shopPoints = points; }  // he has been to the shop

 private:
  void comeToFront();
  void publish();
  void takeContent(DrawContent content);
  void refresh(int gained);
  void noticeLostDraw(float);
  u32 stateAnswer() const;
  u32 resultAnswer() const;

  static inline Weak<DrawDesk> front_, drawing_;

  DrawActivity activity_;
  DrawContent content_;
  DrawState state_;
  bool hasContent_ = false, hasState_ = false, drawOut_ = false, buying_ = false;
  bool hasChosen_ = false;  // since the last state came
};

}  // namespace activity
