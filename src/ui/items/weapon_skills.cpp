// The two skill slots of the weapon panel, with their switches and tooltips.

#include "config/lookups/store_lookups.h"
#include "protocol/requests/generals.h"
#include "ui/items/item_cells.h"
#include "ui/items/label_line.h"
#include "ui/items/weapon_panel.h"
#include "ui/old_kit/check_box_item.h"

namespace {

constexpr int kTipTag = 1, kTipZ = 20;
constexpr float kTipWidth = 280;
constexpr Colour kNameGreen{72, 255, 0};

Sprite* greyed(Sprite* sprite) {
  Sprite* grey = sprite->frame() ? sprite->greyCopy() : nullptr;
  return grey ? grey : sprite;
}

Node* switchLook(const std::string& frame, bool locked) {
  Sprite* look = locked ? greyed(spriteOf("Image/" + frame)) : spriteOf(frame);
  const float y = look->height() / 2;
  label(look, "dialog.af.text5", {25, y}, 14, locked ? Colour{246, 246, 246} : Colour{255, 255, 176});
  label(look, "dialog.af.text6", {62, y}, 14, locked ? Colour{147, 147, 147} : Colour{150, 150, 120});
  return look;
}

void addUnlockStep(Node* panel, Vec at, WeaponStep step) {
  addLabelLine(
      panel,
      {{std::to_string(step.rank), kRed}, {"exWeapon.text16"}, {std::to_string(step.stage), kRed}, {"exWeapon.text17"}},
      at, 16);
}

Node* tipOf(const Node* icon) { return icon->parent()->childByTag(kTipTag); }

}  // namespace

std::vector<WeaponSkill> CExWeaponDetail::getSkillInfo() const { return weapon::slotsAt(record(), reached()); }

void CExWeaponDetail::showSkills() {
  skillIcons_.clear();
  skills_->removeAllChildren();
  switches_->removeAllChildren();
  for (const WeaponSkill& skill : getSkillInfo()) {
    const bool locked = isAnimated() && skill.lockedAt(step_);
    Sprite* frame = picture(skills_, "UI/a/a634.png", {100.0 * skill.slot - 65, -80}, kBottomLeft);
    const Size size = frame->contentSize();
    Sprite* icon = iconOf(skill.icon);
    skillIcons_.push_back(frame->add(locked ? greyed(icon) : icon, size.centre()));
    label(frame, StoreLookups::getSkillInfo(skill.skillId).text("name"), {size.width / 2, -10}, 14);
    if (mode_ == kWeaponManaged) addSwitch(frame, skill, locked);

    Node* tip = NineSlice::fromFile("UI/a/a1120.png", {3, 3, 194, 49});
    tip = frame->add(tip ? tip : make<Node>(), {size.width, size.height - 14}, kTipZ, kTipTag);
    tip->setAnchor(kBottomRight);
    tip->setVisible(false);
    addTips(int(skillIcons_.size()) - 1, tip);
  }
}

void CExWeaponDetail::addSwitch(Node* frame, const WeaponSkill& skill, bool locked) {
  auto* box =
      CCMenuItemCheckBox::itemFromNormalSprite(switchLook("c488_2.png", locked), switchLook("c489_2.png", locked),
                                               TapCallback(this, &CExWeaponDetail::skillOnOffClick));
  switches_->add(box, frame->position() + Vec{frame->width() / 2, -40}, 0, skill.skillId)->setScale(0.9f);
  const auto* own = getWeaponInfo(general_);
  box->setEnabled(!locked);
  box->setIsChecked(own && (own->skillId1 == u32(skill.skillId) || own->skillId2 == u32(skill.skillId)));
}

void CExWeaponDetail::skillOnOffClick(Object* sender) {
  const auto* box = dynamic_cast<CCMenuItemCheckBox*>(sender);
  if (box) Protocol::Packet_C2S_GeneralSetWeapon::of(general_, box->tag(), !box->getIsChecked()).send();
}

void CExWeaponDetail::addTips(int slot, Node* panel) {
  const std::vector<WeaponSkill> entries = weapon::outlookOf(record(), slot + 1, reached());
  std::vector<Label*> descriptions;
  float height = 18;
  for (const WeaponSkill& entry : entries) {
    const std::string text = StoreLookups::getSkillInfo(entry.skillId).text("tooltip");
    descriptions.push_back(textBlock(panel, text, {}, 18, kWhite, {kTipWidth - 10, 0, Align::Left}, kTopLeft));
    height += 17 + descriptions.back()->height();
  }
  panel->setContentSize({kTipWidth, height});

  float y = height - 19;
  for (size_t i = 0; i < entries.size(); ++i) {
    const std::string name = StoreLookups::getSkillInfo(entries[i].skillId).text("name");
    const float width = label(panel, name, {5, y}, 16, kNameGreen, kLeft)->width();
    if (!getWeaponInfo(general_) || entries[i].lockedAt(step_))
      addUnlockStep(panel, {width + 10, y}, entries[i].unlock);
    descriptions[i]->setPosition({5, y - 10});
    y -= descriptions[i]->height() + 18;
  }
}

bool CExWeaponDetail::onTouchBegan(const Touch& touch) {
  for (Node* icon : skillIcons_) {
    if (!icon->containsWorldPoint(touch.location)) continue;
    tipOf(icon)->setVisible(true);
    break;
  }
  return true;
}

void CExWeaponDetail::onTouchEnded(const Touch&) {
  for (Node* icon : skillIcons_) tipOf(icon)->setVisible(false);
}
