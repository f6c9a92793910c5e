#pragma once

#include "generals/draws/draws.h"
#include "protocol/exclusive_weapon.h"
#include "state/for_player.h"
#include "ui/widgets/scroll_views.h"

namespace generals {

// A panel at the edge of the draw window with lines that grow downwards. It keeps the touches that fall on it.
class DrawLogPanel : public Layer {
 public:
  bool onTouchBegan(const Touch& touch) override { return visible() && panel_->containsWorldPoint(touch.location); }

 protected:
  DrawLogPanel();
  void addView(Vec at, Size size);
  void advance(float height);  // past the line that was just added

  Sprite* panel_;
  CCScrollViewFix* view_ = nullptr;
  Node* lines_ = nullptr;
  float y_ = 0;
};

// All that the player has drawn since the game was started.
class AppointLogLayer : public DrawLogPanel {
 public:
  static inline ForPlayer<std::vector<Drawn>> itemsGet;

  AppointLogLayer();
  void ShowLog() { setVisible(true); }
  void HideLog() { setVisible(false); }
  void waitNewItemGet(float);

 private:
  void addLog(const Drawn& result);

  size_t s_shownLogCount = 0;
};

// Who has won a piece of an exclusive weapon while the draw window was open.
class FinalAppointLogLayer : public DrawLogPanel {
 public:
  static inline ForPlayer<std::vector<Protocol::AppointExWeaponInfo>> s_appointMsgs;

  FinalAppointLogLayer();
  static FinalAppointLogLayer* node() { return make<FinalAppointLogLayer>(); }
  static void addMsg(const Protocol::AppointExWeaponInfo& win);
  void arrowOnClick();

 private:
  void insertMsg(const Protocol::AppointExWeaponInfo& win);

  ScreenName name_{"FinalAppointLogLayer", this};
  Sprite *openArrow_, *shutArrow_;
};

}  // namespace generals
