#include "family/talk/speech_bubble.h"

#include "ui/kit/kit.h"
#include "ui/resources/resource_manager.h"

namespace family {

namespace {
constexpr int kBubbleTag = 199, kStoryZ = 56;
}

void fillBubble(Node* bubble, Sprite* head, float frameScale, const std::string& words) {
  Sprite* frame = picture(bubble, "UI/a/a113.png", {80, 90});
  frame->setScale(frameScale);
  frame->add(head, frame->contentSize().centre())->setScale(0.8f);
  if (!words.empty()) textBlock(bubble, words, {150, 140}, 16, kWhite, {310, 0, Align::Left}, kTopLeft, 100);
}

showLayer1* showLayer1::say(const Beauty& speaker, const std::string& words, Callback<> then, float frameScale) {
  dismiss();
  return runningScene()->add(make<showLayer1>(speaker, words, std::move(then), frameScale), {}, kStoryZ, kBubbleTag);
}

void showLayer1::dismiss() {
  if (auto* shown = runningScene()->child<showLayer1>()) shown->removeFromParent();
}

showLayer1::showLayer1(const Beauty& speaker, const std::string& words, Callback<> then, float frameScale)
    : ModalLayer({.back = "UI/a/a326.png", .close = nullptr}), then_(std::move(then)) {
  fillBubble(background, speaker.portrait(), frameScale, words);
  label(background, speaker.name(), {80, 23}, 16);
  scheduleOnce("closeSchedule", 2, [this] { closeCallback(); });
}

void showLayer1::closeCallback() {
  removeFromParent();
  std::exchange(then_, {})();
}

MerryAnimationLayer::MerryAnimationLayer(const std::string& file) : ModalLayer({.close = nullptr}) {
  setTag(kTag);
  Sprite* scene = add(resources().spriteWithFile(file), kScreenCentre, 2);
  scene->setOpacity(0);
  scene->runAction(
      act::sequence({act::fadeIn(3), act::fadeOut(10), act::call({this, [this] { removeFromParent(); }})}));
}

}  // namespace family
