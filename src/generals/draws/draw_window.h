/*
 * Declares the window with the three draw boxes: callbacks for its timer, buttons and server
 * answers, around widgets that are null until loadRes fills them. Other windows find it through
 * openDrawWindow and can borrow its notice layer for messages that have to outlast them.
 */
#pragma once

#include "generals/draws/draws.h"
#include "ui/dialog/window_bases.h"
#include "ui/kit/with_files.h"

namespace generals {

class AppointLogLayer;
class CCNew10Choose;

// Three boxes to draw from: for silver, for gold, and for exclusive weapons.
class CCNewAppointDialog : public CCDialogBase1 {
 public:
  CCNewAppointDialog();
  ~CCNewAppointDialog() override;
  int getUserDefTag() override { return 12346; }

  void loadRes(bool ok, int code);
  void tickTime(float);
  void menuBtnCallback(Object* sender);
  void waitAppointInfo(float);
  void waitResponse(float);
  void waitSaleResponse(float);
  void setSupId(int generalId);
  CCNoticeLayer* shareNoticeLayer() const { return notices_; }

 private:
  struct Panel {
    Sprite *back = nullptr, *box = nullptr;
    // singlePrice is null where no price has to be rewritten.
    Label *freeText = nullptr, *singlePrice = nullptr;
  };

  // Kinds count from 1 and the array from 0: kExclusive, 3, is panels_[2].
  Panel& panelOf(Draw::Kind kind) { return panels_[kind - Draw::kSilver]; }
  Panel& addPanel(Draw::Kind kind);
  MenuItem* addButton(Button look);
  void addSilverPanel();
  void addGoldPanel();
  void addExclusivePanel();
  void addMeter(Node* panel);
  void addBottomRow();
  void addLog();
  void showLog(bool shown);
  void offerSale(bool offered);

  void refuse(const char* key) const;
  bool isInformed() const;
  void openChooser();
  void onDraw(Draw draw);
  void onOk(Draw draw, bool doNotRemind);
  void showSingles(const std::vector<Drawn>& results);
  void runAnimationOnce(Draw::Kind kind);
  void onSell();
  void sell(const Drawn& item);

  // Empty until loadRes has built the panels.
  std::optional<ScreenName> name_;
  Sheets sheets_;
  Draw lastDraw_{Draw::kSilver, false};
  // The newest result shown here, and the item whose sale awaits its answer.
  Drawn lastSingle_, onSale_;

  CCNoticeLayer* notices_;
  Menu* buttons_ = nullptr;
  std::array<Panel, 3> panels_;
  Sprite *boxAnimation_ = nullptr, *badge_ = nullptr;
  ProgressTimer* meter_ = nullptr;
  Label *meterText_ = nullptr, *drawsLeft_ = nullptr, *pellets_ = nullptr, *silver_ = nullptr, *gold_ = nullptr;
  MenuItem *sellButton_ = nullptr, *showLogButton_ = nullptr, *hideLogButton_ = nullptr;
  AppointLogLayer* log_ = nullptr;
  // Weak, because the player may close that window before this one.
  Weak<CCNew10Choose> tenWindow_;
};

// Callers have to allow for null, as the window may be closed.
inline CCNewAppointDialog* openDrawWindow() { return findNamed<CCNewAppointDialog>("CCNewAppointDialog"); }

}  // namespace generals
