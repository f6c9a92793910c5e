#pragma once

#include "family/talk/beauty.h"
#include "state/for_player.h"
#include "ui/kit/pieces.h"

namespace family {

// The place where the player looks for beauties, merchants and rich families to talk with.
class TalkFindLayer : public Layer {
 public:
  static constexpr int kTag = 198875;
  static inline ForPlayer<bool> noticeHaozu;  // a rich family may be left behind without a warning

  // Puts a new search on the window, in the place of an older one and of `screen`. Null without a window.
  static TalkFindLayer* replace(Node* screen, Node* window);

  TalkFindLayer();
  ~TalkFindLayer() override;

  void findOtherCallback();
  void hightFindCallback();
  void BronzeSparrowCallback();
  void countDownCallback();
  void talkWithMan(int personId);
  void oneKeyFindFun();
  void goOnWithRun();  // after a talk: to the next one found, or to the next search

 private:
  enum class Kind { Beauty, Merchant, RichFamily };

  static bool isFound(Kind kind);
  bool warnsOfLosing(Kind kind, std::function<void()> then);
  void hideTerrace();
  void search();
  void offerHighSearch();
  void highSearch(bool ticked);
  void findManSchedule(float);
  void talkWithManSchedule(float);
  void talkWithNormalManSchedule(float);
  void womenInfoListen(float);
  void countDown(float);

  void showPlace();
  void showPeople(bool askForLevels);
  void addPerson(const Beauty& person, Vec at);
  void showCounts();

  Sprite* panel_;
  Menu* people_;
  Label* coolDown_;
  Weak<Node> place_, counts_, terrace_;
  std::map<int, Label*> levels_;
  int selected_ = 0;
  bool asking_ = false;  // the one-key run orders by itself, and he may stop it before the answer
};

}  // namespace family
