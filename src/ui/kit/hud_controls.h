#pragma once

#include "engine/layer.h"

// What other features may ask of the HUD. A scene without one gives null.
//
//   if (auto* hud = HudControls::on(runningScene())) hud->openMenu();
class HudControls : public Layer {
 public:
  static constexpr int kTag = 20;  // on its scene

  static HudControls* on(const Node* scene) { return scene ? scene->child<HudControls>(kTag) : nullptr; }

  virtual void openTopMenu(bool open) = 0;  // the icons
  virtual void openMenu() = 0;              // the tool bar
  virtual void closeMenu() = 0;
  virtual void closeRecuriteNotice(Object* sender = nullptr) = 0;
  // On the HUD's own scene, so it may follow a `go`: HudControls::on(director().nextScene())->enterDailyMission().
  virtual void enterDailyMission(Object* sender = nullptr) = 0;

  bool showsRecruits = true;  // the newbie guide clears it, since the notice would cover what it points at
};
