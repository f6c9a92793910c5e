#pragma once

#include "family/talk/talk_screen.h"
#include "ui/dialog/window_bases.h"
#include "ui/kit/list.h"

namespace family {

// What the three tabs share: a list of women on the left, and on the right the search or one of them.
class BeautyTab : public CCDialogBase1 {
 public:
  static bool isDirectory(Node* window);

  virtual void chooseWoman(int womanId) = 0;
  virtual void refreshWoman() = 0;
  void backCallback();
  void turnTo(int womanId);  // whom the buttons mean from now on

 protected:
  void addHelpAndBack(float helpX, float backX);
  void addInfoToggle();
  Sprite* addListFrame();  // in the place of the former one, with all that was on it
  // The heads of these women. The one who was chosen stays marked, and the player where he had scrolled to.
  ListView* showHeads(const std::vector<int>& womenIds, List heads, int z);
  void markSelected();
  void meet(int womanId, Meeting meeting);
  // With her level and attribute, where the player has asked for them.
  static MenuItem* headOf(const Beauty& beauty, int level, float scale, bool mayShowInfo);

  Menu* buttons = addMenuTo(this, 10);
  int selected = 0;

 private:
  Weak<Sprite> listFrame_;
  Weak<ListView> heads_;
  std::vector<int> women_;
  bool marking_ = false;
};

// A tab that lists the intimates. From it they are dismissed, and the one-key run starts.
class WonBeautiesTab : public BeautyTab {
 public:
  enum Parting : i32 { kPlain = 0, kPaid = -1, kReset = -2 };

  void chooseWoman(int womanId) override;
  void refreshWoman() override;
  void byeCallback() { askToPart(kPlain); }
  void byeCallbackExt1() { askToPart(kPaid); }
  void oneKeyFindCallback();
  void part(Parting parting);
  void leaveHer(int womanId);

 protected:
  static constexpr int kOneKeyVip = 8;

  explicit WonBeautiesTab(bool withInfo);
  virtual void init() = 0;  // when the intimates have come
  virtual Node* belowHeads() { return nullptr; }
  virtual void choiceMade() {}
  bool somebodyIsChosen();  // says so if not
  void addOneKeyButton();

 private:
  void askToPart(Parting parting);

  bool withInfo_;
};

}  // namespace family
