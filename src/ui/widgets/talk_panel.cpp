#include "ui/widgets/talk_panel.h"

#include "config/lookups/store_lookups.h"
#include "engine/quick_taps.h"
#include "ui/dialog/top_overlay.h"
#include "ui/kit/animations.h"
#include "ui/kit/kit.h"
#include "ui/resources/resource_manager.h"

namespace {

constexpr int kHintZ = 2, kArrowZ = 2, kMenuZ = 10, kWordsZ = 100, kBoxZ = 1011;

const MenuItem* buttonAt(const Node& node, Vec screenPoint) {
  if (!node.visible()) return nullptr;
  const auto* menu = dynamic_cast<const Menu*>(&node);
  const MenuItem* found = menu && menu->enabled() ? menu->itemAt(screenPoint) : nullptr;
  for (const Node* child : node.children()) {
    if (const MenuItem* above = buttonAt(*child, screenPoint)) found = above;
  }
  return found;
}

}  // namespace

TalkPanel::TalkPanel(const Look& look, Menu* skipMenu, TapCallback skip) {
  setAnchor(kCentre);
  setContentSize(picture(this, "UI/a/a326.png", {}, kBottomLeft)->contentSize());
  frame_ = picture(this, "UI/a/a113.png", {80, 90});
  frame_->setScale(1.1f);
  name_ = label(this, {}, {80, 23}, 16);
  words_ = textBlock(this, {}, look.textAt, 16, look.ink, {look.textWidth, 0, Align::Left}, kTopLeft, kWordsZ);
  button(add(skipMenu, {}, kMenuZ), {.looks = "c212", .at = contentSize().corner()}, std::move(skip));
  if (const XmlRecord general = StoreLookups::getGeneralInfo(look.speaker))
    setSpeaker(general.text("icon"), general.text("name"), qualityColour(general.integer("qualityType")));
}

void TalkPanel::setSpeaker(const std::string& icon, const std::string& name, Colour colour) {
  frame_->removeAllChildren();
  Sprite* portrait = resources().spriteWithFile("Image/" + icon, CCReourceManager::kStandByPicture);
  frame_->add(portrait, frame_->contentSize().centre())->setScale(0.8f);
  name_->setText(name);
  name_->setColour(colour);
}

Sprite* TalkPanel::addTapHint() {
  constexpr Vec kBob{-20, 15};
  frames::loadSheet("UI/XSZYSZ.plist");
  Sprite* hand = picture(this, "QT012_4_01.png", {420, -15}, kBottom, kHintZ);
  hand->setScale(0.8f);
  hand->setVisible(false);
  hand->runAction(act::forever(act::sequence({act::moveBy(0.3f, kBob), act::moveBy(0.3f, -kBob)})));
  return hand;
}

void TalkPanel::say(XmlRecord step) {
  speech_ = step.child("Talk").content();
  words_->setText({});
}

bool TalkPanel::showCharacters(int count) {
  std::string shown;
  for (const std::string& character : TextTools::parseUTF8String(speech_)) {
    if (count-- <= 0) {
      words_->setText(shown);
      return false;
    }
    shown += character;
  }
  showAll();
  return true;
}

void TalkPanel::showBytes(size_t count) {
  if (count >= speech_.size()) return showAll();
  words_->setText(speech_.substr(0, TextTools::cutStrSize(speech_, count)));
}

Sprite* addGuideArrow(Node* overlay, float secondsATurn) {
  Sprite* arrow = playForever(overlay, {"QT012_1_%02d.png", 13, secondsATurn}, kScreenCentre, kArrowZ);
  arrow->setFrameNamed("QT012_1_01.png");  // its height is asked for before the animation has begun
  arrow->setAnchor(kBottom);
  arrow->setVisible(false);
  return arrow;
}

void askToSkipGuide(Object* overlay, std::function<void()> skip) {
  question(overlay,
           {.text = "NewBieGuideLayer.ignore", .form = Question::Line, .z = kBoxZ, .yes = [skip](bool) { skip(); }});
}

bool guideWaits(Vec screenPoint) {
  const MenuItem* button = buttonAt(*runningScene(), screenPoint);
  return button && (!quickTaps::mayPress(*button) || (Menu::isDead && Menu::isDead(*button)));
}

bool guideLetsTouchesPass() {
  const auto* popUps = runningScene()->child<CTopShowLayer>(CTopShowLayer::kTag);
  const Node* popUp = popUps ? popUps->shownLayer.get() : nullptr;
  const bool popUpIsSeen = popUp && !popUp->children().empty();  // its pictures may still be on their way
  return popUpIsSeen || catalogue::isOpen("CCCrossPlunderDialog") || catalogue::isOpen("CCMedalGetNotice");
}
