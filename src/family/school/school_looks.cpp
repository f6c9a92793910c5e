/*
 * Drawing helpers shared by the children's screens: buttons, portraits, lines of text and the
 * bubble that explains a skill. They keep no state of their own; a flashed bubble is found again
 * by its tag under the parent that the caller gave. The last two functions pack a child's position
 * into the parameters of a window and read it back.
 */
#include "family/school/school_looks.h"

#include "ui/resources/resource_manager.h"
#include "ui/widgets/button_factories.h"

namespace family {
namespace {

constexpr int kTipTag = 679, kTipZ = 1000;
constexpr float kTipSeconds = 3, kTipFontSize = 15;

}  // namespace

SpriteItem* schoolButton(Menu* menu, Looks looks, const Text& text, Vec at, TapCallback tap) {
  return button(menu, {.looks = looks, .text = text, .at = at, .size = 20, .colour = kWhite, .z = 10}, std::move(tap));
}

void markChoice(SpriteItem* item, const std::string& looks, bool chosen) {
  // The name comes without its ending: "UI/a/a472" becomes "UI/a/a472_2.png" when chosen and
  // "UI/a/a472_1.png" when not.
  item->setNormalImage(spriteOf(looks + (chosen ? "_2.png" : "_1.png")));
}

Sprite* schoolIcon(Node* parent, const std::string& file, Vec at, float scale, int z) {
  Sprite* icon = CCReourceManager::sharedReourceManager()->spriteWithFile(file, CCReourceManager::kStandByPicture);
  icon->setScale(scale);
  return parent->add(icon, at, z);
}

Sprite* framedPortrait(Node* parent, const Child& child, Vec at) {
  Sprite* frame = picture(parent, "d745.png", at, kCentre, 2);
  // The portrait is a child of the frame, so what a caller adds to the returned sprite shrinks to
  // 0.65 with it.
  return schoolIcon(frame, childPortraitFile(child), frame->contentSize().centre(), 0.65f);
}

void addGeneralTagExt(Node* portrait, const Child& child) {
  // A child without a general's record gets no tag.
  if (const XmlRecord general = CCDataTools::getGeneralInfo(child.generalId))
    CDialogButtonWidget::addGeneralTag(portrait, general.integer("qualityType"));
}

void addCardLines(Node* parent, std::initializer_list<CardLine> lines, float size) {
  for (const CardLine& line : lines) label(parent, line.text, line.at, size, line.colour);
}

Node* childSkillTip(int skillId, float widest) {
  const std::string text =
      CCDataTools::getSkillTotalDesByIdAndLvl(skillId, 0, CCDataTools::getSkillInfo(skillId).text("tooltip"));
  Node* tip = make<Node>();
  const Label* words = textBlock(tip, text, {5, 0}, kTipFontSize, kPaleYellow, {widest, 0, Align::Left}, kLeft, 11);
  // The width is that of the unwrapped text, up to the limit: a text 180 wide gets a bubble of
  // 190, one of 620 gets 510. The height comes from the wrapped words, so they are made first and
  // the bubble is put behind them by its lower z.
  const float width = std::min(measureText(text, kTipFontSize).width, widest);
  picture(tip, "d679.png", {}, kLeft, 10)->stretchTo({width + 10, words->height() + 20});
  return tip;
}

void flashSkillTip(Node* parent, int skillId, Vec at) {
  // Keeps one bubble at most under a parent; each call starts a new three seconds.
  parent->removeChildByTag(kTipTag);
  parent->add(childSkillTip(skillId), at, kTipZ, kTipTag)
      ->runAction(act::sequence({act::delay(kTipSeconds), act::remove()}));
}

// Sees only a bubble put up by flashSkillTip, as childSkillTip sets no tag itself.
bool showsSkillTip(const Node* parent) { return parent->childByTag(kTipTag); }

// The key must be the one that forChild writes.
int childIndexOf(const Open& open) { return jsonInt(open.p, "child"); }

Open forChild(int position, int z, Object* opener) {
  return {.z = z, .p = jsonOf({{"child", position}}), .opener = opener};
}

}  // namespace family
