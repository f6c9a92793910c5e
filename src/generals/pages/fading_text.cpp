/*
 * Shows a line of text that removes itself after fading.
 */
#include "generals/pages/fading_text.h"

#include "ui/kit/navigation.h"

namespace generals {

void fadingText(Node* parent, const Text& text, Vec at, float size, Colour colour) {
  constexpr int kZ = 100;
  constexpr float kSeconds = 3;
  Label* line = labelOf(text, size, colour);
  line->runAction(act::sequence({act::fadeOut(kSeconds), act::remove()}));
  if (parent) {
    parent->add(line, at, kZ);
    return;
  }
  // Straight on the scene no parent supplies the screen's scale, so size and position both take it
  // here.
  const Vec scale = screenScale();
  line->setScaleXY(scale.x, scale.y);
  line->setPosition(at * scale);
  showOnScene(line, kZ);
}

}  // namespace generals
