// Turns a screen's script into the overlay that plays it.

#include "ui/flows/guide_script.h"
#include "ui/flows/scripted_guide.h"
#include "ui/kit/catalogue.h"

namespace guide {

namespace {

void addMark(CCNewBieGuide& overlay, const GuideScript::Mark& mark) {
  switch (mark.kind) {
    case GuideScript::Mark::Rectangle: return overlay.showRect(mark.at, mark.scale.x, mark.scale.y, mark.clickable);
    case GuideScript::Mark::Circle: return overlay.showCircle(mark.at, mark.scale.x, mark.clickable);
    case GuideScript::Mark::Arrow: return overlay.showJT(mark.at, mark.angle);
  }
}

Node* overlayFor(const Open& open) {
  const GuideScript* script = open.carried<GuideScript>();
  if (!script) return nullptr;
  auto* overlay = make<CCNewBieGuide>(script->scaleToScreen);
  for (const GuideScript::Step& step : script->steps) {
    if (!overlay->loadStep(script->guide, 0, step.step, step.talkAt, script->talkScale)) continue;
    for (const GuideScript::Mark& mark : step.marks) addMark(*overlay, mark);
  }
  overlay->beginShow(script->then);
  return overlay->visible() ? overlay : nullptr;
}

void example(Open& open) {
  using Mark = GuideScript::Mark;
  open.with = make<Boxed<GuideScript>>(
      GuideScript{.guide = "77",
                  .scaleToScreen = true,
                  .steps = {{7, {{Mark::Rectangle, {200, 40}, {1.2f, 0.6f}, true}, {Mark::Arrow, {200, 60}}}}, {11}}});
}

const Door kDoor = door("CCNewBieGuide", overlayFor, example);

}  // namespace

}  // namespace guide
