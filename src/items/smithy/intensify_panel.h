#pragma once

#include "state/bag.h"
#include "ui/kit/kit.h"

namespace items {

class CCIntensifyDialog;

// What the chosen piece's next level costs and what a step back returns; for a battle flag, its chances.
class IntensifyPanel : public Layer {
 public:
  explicit IntensifyPanel(CCIntensifyDialog* dialog);

  void updateCost(u32 uid);
  void updateFlagCost();
  void waitCloth(float);
  void downLvlCallback();
  void fastDownCallback();
  void flagIntensifyCallback();

  u32 selectedUid = 0;  // 0 for none
  i64 silverCost = 0, downGet = 0;
  MenuItem* intensifyButton;  // the dialog's touches run it, so that it can be held

 private:
  struct Chance {
    Label* label;
    ProgressTimer* bar;
  };

  int level() const;  // of the chosen piece; 0 without one
  void addNormalPage(float middle);
  void addFlagPage();
  void showCost(const bag::Detail& piece);
  bool mayDegrade();

  CCIntensifyDialog* dialog_;
  ScreenName name_{"IntensifyPanel", this};
  Node *normalPage_, *flagPage_, *flagCanRise_, *flagAtTop_;
  TextNode *costLabel_, *jadeLabel_, *downGetLabel_;
  Chance success_, injure_;
  Label *clothLabel_, *clothCostLabel_, *effectNameLabel_, *effectValueLabel_;
};

}  // namespace items
