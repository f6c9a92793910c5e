#include "ui/widgets/dimming_layer.h"

#include "engine/director.h"
#include "platform/log.h"
#include "ui/kit/modal_layer.h"

CCAnimLayer::CCAnimLayer() {
  fitToScreen(this);
  setTouchEnabled(true);
  addDim(this, 140);
}

CCAnimLayer* CCAnimLayer::sharedNoticeLayer(int z) {
  Scene* scene = runningScene();
  if (!scene) return make<CCAnimLayer>();
  Node* tagged = scene->childByTag(kTag);
  if (auto* layer = dynamic_cast<CCAnimLayer*>(tagged)) {
    layer->setVisible(true);
    return layer;
  }
  if (tagged) {
    logDebug("node != NULL and is not CCNoticeLayer,Maybe tag has something wrong");
    tagged->removeFromParent();
  } else {
    logDebug("node == NULL and create it");
  }
  return scene->add(make<CCAnimLayer>(), {}, z, kTag);
}
