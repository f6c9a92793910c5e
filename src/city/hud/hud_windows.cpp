/*
 * Opens a named window on the running scene, on a parent, or behind queued pop-ups; only the first
 * two ways use the stored depth and tag.
 */
#include "city/hud/hud_windows.h"

#include "ui/dialog/top_overlay.h"

namespace city {

Node* HudWindow::open(Json::Value parameters) const { return open(Open{.p = std::move(parameters)}); }

Node* HudWindow::open(Open how) const {
  how.z = z;
  how.tag = tag;
  return openWindow(name, how);
}

Node* HudWindow::openOn(Node* parent, Json::Value parameters) const {
  Node* window = parent ? makeWindow(name, {.z = z, .tag = tag, .p = parameters, .opener = parent}) : nullptr;
  // A window that already has a parent stays where it is.
  if (window && !window->parent()) parent->addChild(window, z);
  return window;
}

void HudWindow::queueOn(Node* scene) const {
  if (Node* window = makeWindow(name)) CTopShowLayer::getInstance(scene)->addLayer(window);
}

}  // namespace city
