/*
 * Keeps a scene's pop-ups in one queue, whose front takes the place of a shown layer that is
 * removed; `shownLayer` and `queue` have to change together.
 */
#include "ui/dialog/top_overlay.h"

#include "engine/director.h"

CTopShowLayer* CTopShowLayer::getInstance(Node* scene) {
  if (!scene) scene = runningScene();
  if (auto* overlay = scene ? scene->child<CTopShowLayer>(kTag) : nullptr) return overlay;
  auto* overlay = make<CTopShowLayer>();
  if (scene) scene->addChild(overlay, kZ, kTag);
  return overlay;
}

void CTopShowLayer::addLayer(Node* layer) {
  if (!layer) return;
  queue.push_back(layer);
  if (shownLayer) {
    layer->setVisible(false);
  } else {
    shownLayer = layer;
  }
  addChild(layer);
}

void CTopShowLayer::removeLayer(Node* layer) {
  // Entries whose layer has died go as well, so the front taken below is alive.
  std::erase_if(queue, [&](const Weak<Node>& each) { return !each || each == layer; });
  // Removing a waiting layer leaves the shown one alone.
  if (shownLayer && shownLayer != layer) return;
  shownLayer = queue.empty() ? nullptr : queue.front().get();
  if (shownLayer) shownLayer->setVisible(true);
}

void CTopShowLayer::removeChild(Node* child, bool cleanup) {
  removeLayer(child);
  Node::removeChild(child, cleanup);
}
