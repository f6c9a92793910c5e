#include "ui/widgets/count_down_widgets.h"

#include "config/texts.h"
#include "ui/kit/countdown.h"
#include "ui/widgets/builders.h"

CountDownLab* CountDownLab::node(i64 seconds, OnCount* listener) {
  auto* counter = make<CountDownLab>();
  counter->seconds_ = seconds;
  counter->listener_ = listener;
  counter->setAnchor(kCentre);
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
  if (seconds_ >= 0) return label_->setText(clockText(seconds_--));
  // One that starts below zero ends before it has a parent, and leaves that at its next tick.
  if (OnCount* listener = std::exchange(listener_, nullptr)) listener->OnCountEnd();
  removeFromParent();
}

PBWaitNode::PBWaitNode(MenuItem* item, int seconds) : item_(item), seconds_(seconds) {
  for (Node* child : item->children()) {
    auto* caption = dynamic_cast<Label*>(child);
    if (!caption || !caption->visible()) continue;
    caption->setVisible(false);
    hidden_.emplace_back(caption);
  }
  label_ = item->add(make<Label>("", 14), item->contentSize().centre(), 11);
  showSeconds();
  item->setEnabled(false);
  schedule(&PBWaitNode::tick, 1);
}

PBWaitNode* PBWaitNode::addWait(MenuItem* item, int seconds) {
  if (!item) return nullptr;
  if (auto* running = item->child<PBWaitNode>()) running->finish();
  return item->add(make<PBWaitNode>(item, seconds), {});
}

void PBWaitNode::showSeconds() {
  if (label_) label_->setText(gameText("button.wait") + "(" + std::to_string(seconds_) + ")");
}

void PBWaitNode::tick(float) {
  --seconds_;
  showSeconds();
  if (seconds_ <= 0) finish();
}

void PBWaitNode::finish() {
  if (item_) item_->setEnabled(true);
  if (label_) label_->removeFromParent();
  for (Label* caption : hidden_) {
    if (caption) caption->setVisible(true);
  }
  removeFromParent();
}
