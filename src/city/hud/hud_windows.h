#pragma once

#include "ui/kit/catalogue.h"
#include "ui/kit/door_names.h"

namespace city {

// A window of another feature, and where the HUD puts it.
struct HudWindow {
  const char* name;
  int z = 50, tag = 0;

  Node* open(Json::Value parameters = {}) const;  // on the running scene
  Node* open(Open how) const;
  Node* openOn(Node* parent, Json::Value parameters = {}) const;  // the parent is its opener too
  void queueOn(Node* scene) const;                                // behind the other pop-ups that open by themselves
};

// The same for a window with tabs.
struct HudTab {
  int menuId, tag = 0;

  Node* open() const { return openTab(menuId, {.tag = tag}); }
};

}  // namespace city
