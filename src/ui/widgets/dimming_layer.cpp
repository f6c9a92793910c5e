/*
 * Sets up a screen-sized, touchable dim and asks sceneLayer for it by its tag.
 */
#include "ui/widgets/dimming_layer.h"

#include "ui/dialog/scene_layer.h"
#include "ui/kit/modal_layer.h"

CCAnimLayer::CCAnimLayer() {
  fitToScreen(this);
  setTouchEnabled(true);
  addDim(this, 140);
}

CCAnimLayer* CCAnimLayer::sharedNoticeLayer(int z) { return sceneLayer<CCAnimLayer>("CCNoticeLayer", kTag, z); }
