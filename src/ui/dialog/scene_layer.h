#pragma once

#include "engine/director.h"
#include "platform/log.h"
#include "ui/kit/pieces.h"

// The running scene's layer under a tag, made on first use and shown. Another class under the tag has to go.
// Without a scene the layer is made all the same, and gone with the frame.
template <class T, class... Args>
T* sceneLayer(const char* className, int tag, int z, Args... args) {
  Scene* scene = runningScene();
  Node* there = scene ? scene->childByTag(tag) : nullptr;
  if (auto* layer = dynamic_cast<T*>(there)) {
    layer->setVisible(true);
    return layer;
  }
  if (there) {
    logDebug("node != NULL and is not %s,Maybe tag has something wrong", className);
    there->removeFromParent();
  } else {
    logDebug("node == NULL and create it");
  }
  T* layer = make<T>(args...);
  fitToScreen(layer);
  if (scene) scene->addChild(layer, z, tag);
  return layer;
}
