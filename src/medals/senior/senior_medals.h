#pragma once

#include "medals/rules.h"
#include "ui/dialog/window_bases.h"
#include "ui/widgets/count_down_widgets.h"

namespace medals {

inline constexpr Colour kHintYellow{255, 247, 28}, kReachedGreen{102, 255, 0};
inline constexpr int kLevelsPerStep = 10, kQuestionOverAllZ = 6666;

// Every senior medal; beside the list the chosen one is intensified, or made from two ordinary ones.
class CSecondMedalDialog : public CCDialogBase1, public OnCount {
 public:
  static constexpr int kNotOwned = -1;
  static int getMedalLevel(int id);

  CSecondMedalDialog();

  void resCheck(bool ok, int code);
  void createPanel(bool showChosen = false);  // else the list stays where he has scrolled to
  void resetMedalInfo(int id);
  void menuCallback(Object* tab);
  void showMedalInfo(Object* sender);
  void showMedalInfo2(Object* sender);
  bool idle() const { return !waiting_ && !animation_; }

  // ---- Intensifying.
  void strengthenMenuCallback(Object* sender);
  void autoStrength(float);
  void strengthjy();
  void strengthen(int id, bool payGold);
  void startspending(Object* sender);
  void uninstallMedal(int id, bool thenIntensify);
  void waitStrengthen(float);

  // ---- Synthesis.
  void synthesisMenuCallback(Object* sender);
  void synthesis(int first, int second);
  void waitSynthesis(float);
  void synthesisAnimal1(Node* finished);
  void synthesisAnimal(Node* finished);
  void showMedalInfo1(Object* sender);

  // ---- Demotion.
  void demotionMenuCallback(Object* sender);
  void demotionMsgCallBack(float);
  void refreseCountDownUI();
  void OnCountEnd() override;

 private:
  enum Tab { kIntensify = 1, kSynthesis, kReturn };

  Menu* newPage(const char* back);
  void createStrengthenPanel(int id, int level);
  void createMedalInfoSprite(int id, int level);
  void createSynthesisPanel(int id);
  void showTip(const std::string& line, Object* sender);
  void offerIngredient(int id);

  MedalSheets sheets_;
  int selected_ = 0;
  Tab tab_ = kIntensify;
  bool waiting_ = false;  // the held button goes on by itself
  bool payGold_ = false;
  Weak<Node> listPanel_, page_, animation_, countDown_;
  std::vector<Weak<Node>> ingredients_;
  MyMenuLongPress* longPress_ = nullptr;
  MenuItem *intensify_ = nullptr, *demote_ = nullptr;
};

}  // namespace medals
