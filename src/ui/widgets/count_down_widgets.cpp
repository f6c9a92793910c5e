/*
 * Runs two countdowns: a label that reports its end to a listener, and a wait that blocks a
 * button. Both store the moment of the end and work out the rest anew at each one-second tick, so
 * late ticks add no drift.
 */
#include "ui/widgets/count_down_widgets.h"

#include "config/texts.h"
#include "ui/kit/countdown.h"
#include "ui/widgets/builders.h"

CountDownLab* CountDownLab::node(i64 seconds, OnCount* listener) {
  auto* counter = make<CountDownLab>();
  counter->endsAt_ = now() + seconds;
  counter->listener_ = listener;
  counter->setAnchor(kCentre);
  // Must follow the end time and the listener, because initUI already runs the first tick.
  counter->initUI();
  return counter;
}

Label* CountDownLab::createLab(std::string text, Colour colour, int fontSize, Vec at) {
  return UiBuilders::createLab(std::move(text), colour, at, fontSize);
}

void CountDownLab::initUI() {
  label_ = add(createLab("", kWhite, 18, {}), {});
  schedule(&CountDownLab::tickTime, 1);
  tickTime(0);
}

void CountDownLab::tickTime(float) {
  const i64 left = endsAt_ - now();
  if (left >= 0) return label_->setText(clockText(left));
  // One that starts below zero ends before it has a parent, and leaves that at its next tick.
  if (OnCount* listener = std::exchange(listener_, nullptr)) listener->OnCountEnd();
  removeFromParent();
}

PBWaitNode::PBWaitNode(MenuItem* item, int seconds) : item_(item), endsAt_(now() + seconds) {
  // Runs before the countdown's own label is added, which would be hidden too. Captions that are
  // already invisible are not collected, so finish does not reveal them.
  for (Node* child : item->children()) {
    auto* caption = dynamic_cast<Label*>(child);
    if (!caption || !caption->visible()) continue;
    caption->setVisible(false);
    hidden_.emplace_back(caption);
  }
  label_ = item->add(make<Label>("", 14), item->contentSize().centre(), 11);
  tick(0);
  item->setEnabled(false);
  schedule(&PBWaitNode::tick, 1);
}

PBWaitNode* PBWaitNode::addWait(MenuItem* item, int seconds) {
  if (!item) return nullptr;
  // Ending the earlier wait first shows its captions again for the new one to collect, and keeps
  // it from enabling the button too early.
  if (auto* running = item->child<PBWaitNode>()) running->finish();
  return item->add(make<PBWaitNode>(item, seconds), {});
}

void PBWaitNode::tick(float) {
  const i64 left = endsAt_ - now();
  if (label_) label_->setText(gameText("button.wait") + "(" + std::to_string(left) + ")");
  if (left <= 0) finish();
}

void PBWaitNode::finish() {
  if (item_) item_->setEnabled(true);
  if (label_) label_->removeFromParent();
  for (Label* caption : hidden_) {
    if (caption) caption->setVisible(true);
  }
  // Comes last, as it may free this node.
  removeFromParent();
}
