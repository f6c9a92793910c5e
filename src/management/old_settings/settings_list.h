#pragma once

#include "management/assistant/options.h"
#include "ui/kit/with_files.h"
#include "ui/widgets/scroll_views.h"

namespace management {

// The older settings: a row for each chore with its switch, what is left of it today, and its options.
class CCAssistantScroll : public CCScrollViewFix {
 public:
  CCAssistantScroll();

  bool saved = true;  // nothing would be lost by closing

  void scheduleCollection(float);
  void updateSmeltInfo(float);
  void waitCityDevelopInfo(float);
  void levyProcess(float);
  void levyProcessEnd(float);

  void updateCityDevelopInfoInfo(int kind, int value);
  void updateCityDevelopMoneyLable();
  void setGoods(int slot, int goods);
  void setAmount(int slot, int amount);

  struct Row;

 private:
  void addRow(const Row& row);
  void addOptions(int chore);
  void addWorkshop();
  void addSeaTrade();
  void addDevelopment();
  Vec inRow(float x, float down) const { return {x, -height_ - down}; }
  Label* addChoice(const std::string& text, Vec at, int tag, std::function<void()> tapped);
  OptionSwitch* addBox(const char* key, Vec at, int tag, bool on, std::function<void(OptionSwitch&)> tapped);
  void addSlotBox(const char* key, Vec at, int tag, int chore, int slot, bool marksChanged);
  void openCloseSwitch(int id);
  void showCargo();

  Sheets sheets_;
  Node* rows_;
  Menu* menu_;
  float height_ = 0;
  std::map<int, Label*> switchLabels_, countLabels_;
  std::vector<Label*> goodsLabels_, amountLabels_;
  Label *levyChoice_, *product_, *port_, *developmentType_, *strength_, *cost_;
  std::array<OptionSwitch*, 2> crits_{}, smeltBoxes_{};
};

enum DevelopmentChoice { kDevelopmentType = 1, kDevelopmentStrength = 2 };

void openGoodsPicker(CCAssistantScroll* list, int slot);
void openAmountPicker(CCAssistantScroll* list, int slot);
void openDevelopmentPicker(CCAssistantScroll* list, DevelopmentChoice kind);
std::vector<std::string> developmentTexts(int kind);  // by value

}  // namespace management
