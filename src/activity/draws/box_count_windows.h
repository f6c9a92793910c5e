#pragma once

#include "activity/draws/draw_rules.h"
#include "ui/kit/count_field.h"

namespace activity {

// The pop-up in which a number of boxes is chosen.
class BoxCountWindow : public ModalLayer {
 protected:
  explicit BoxCountWindow(Count rule);
  virtual void makeSure() = 0;

  CountField* count;
};

// Buys boxes for any of the dials.
class CCBuyBox : public BoxCountWindow {
 public:
  explicit CCBuyBox(DrawActivity activity);

  static i64 getTotalPrices(DrawActivity activity, i64 boxes);
  static i64 getMaxBox(DrawActivity activity);

 private:
  void makeSure() override;

  DrawActivity activity_;
};

// Starts an automatic run of the lucky dial.
class CCAutoOpenBox : public BoxCountWindow {
 public:
  CCAutoOpenBox();

 protected:
  explicit CCAutoOpenBox(DrawActivity activity);

 private:
  void makeSure() override;

  DrawActivity activity_;
};

// The same for the seven-day dials, which share one switch.
class CCAutoOpenSevenBox : public CCAutoOpenBox {
 public:
  CCAutoOpenSevenBox();
};

}  // namespace activity
