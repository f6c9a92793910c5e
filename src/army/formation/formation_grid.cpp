#include "army/formation/formation_grid.h"

#include "state/events.h"
#include "state/generals.h"
#include "ui/data_tools.h"
#include "ui/generals/beauty_card.h"
#include "ui/generals/heads.h"
#include "ui/generals/info_card.h"
#include "ui/generals/info_column.h"
#include "ui/kit/kit.h"
#include "ui/widgets/general_tools.h"

namespace army {
namespace {

constexpr int kMemberTag = 777, kLockTag = 778;
constexpr int kHighestMark = 5;
constexpr float kHeadScale = 0.68f;
constexpr Colour kGreenInk{51, 204, 0};

constexpr Piece kSummary[] = {
    picture("UI/a/a210.png", {95, 53}),
    picture("UI/a/a210.png", {260, 53}),
    picture("UI/a/a210.png", {95, 22}),
    picture("UI/a/a210.png", {260, 22}),
    label("dialog.formation.formationarrangement.text1", {50, 53}, 16, kCream),
    label("dialog.formation.formationarrangement.text2", {220, 53}, 16, kCream),
    label("dialog.formation.formationarrangement.text3", {50, 21}, 16, kCream),
    label("dialog.formation.formationarrangement.text4", {220, 21}, 16, kCream),
};

}  // namespace

FormationArrangement::FormationArrangement() {
  const Size back = picture(this, "UI/a/a208_1.png", {}, kBottomLeft)->contentSize();
  label(this, "dialog.formation.formationarrangement.title", {back.width / 2, back.height - 10}, 14, kPaleYellow);
  label(this, "dialog.formation.formationarrangement.text5", {back.width / 2, 73}, 15, kGreenInk);
  addPieces(this, kSummary);
  nameLabel_ = label(this, {}, {120, 53}, 16);
  levelLabel_ = label(this, {}, {290, 53}, 16);
  effectLabel_ = label(this, {}, {120, 21}, 16, kGreenInk);
  countLabel_ = label(this, {}, {290, 21}, 16);

  Menu* menu = addMenuTo<MyMenu>(this);
  for (int i = 0; i < kSlots; ++i) {
    slots_[i] = button(menu, {.looks = "c202", .at = {80 + 100 * (i % 3), 325 - 100 * (i / 3)}, .tag = 0, .z = i},
                       {this, &FormationArrangement::menuCallback});
    slots_[i]->enableWhile({this, [this, i] { return open_[i] && selected_ != i; }});
  }
  notifications::observe(events::kGeneralRenewed, {this, &FormationArrangement::refreshUI});
}

void FormationArrangement::setGeneralPanel(CCGeneralInfoPanel* card) {
  oldCard_ = card;
  newCard_ = nullptr;
}

void FormationArrangement::setGeneralPanel(CCGeneralInfoPanelNew* card) {
  newCard_ = card;
  oldCard_ = nullptr;
}

void FormationArrangement::setBosomFriendInfoPanel(CCBosomFriendInfoPanel* card) { beautyCard_ = card; }

void FormationArrangement::updateFormationArrangement(unsigned formationId) {
  showsBeauties_ = false;
  const auto* formation = roster::findFormation(formationId);
  formation ? fill(formationId, formation->formationByte, formation->members) : fill(formationId, 0, {});
}

void FormationArrangement::updateBosomFriendFormationArrangement(int formationId) {
  showsBeauties_ = true;
  const auto* formation = beautiesOf(formationId);
  formation ? fill(formationId, formation->formationByte, formation->members) : fill(formationId, 0, {});
}

void FormationArrangement::refreshUI() {
  if (formationId_ == kNone) return;
  showsBeauties_ ? updateBosomFriendFormationArrangement(formationId_) : updateFormationArrangement(formationId_);
}

void FormationArrangement::fill(int formationId, int level, const Members& members) {
  if (std::exchange(formationId_, formationId) != formationId) selected_ = kNone;
  showSummary(level, members.size());
  open_ = openSlots(formationId, level);
  for (int i = 0; i < kSlots; ++i) {
    SpriteItem* slot = slots_[i];
    slot->removeChildByTag(kMemberTag);
    slot->removeChildByTag(kLockTag);
    slot->setTag(0);
    slot->setDisabledImage(spriteOf(open_[i] ? "c202_2.png" : "c202_1.png"));
    if (!open_[i]) slot->add(spriteOf("UI/a/a209.png"), slot->contentSize().centre(), 1, kLockTag);
  }
  for (const auto& [position, id] : members) {
    Node* head = isPosition(position) && slots_[position - 1]->tag() == 0 ? headOf(id) : nullptr;
    if (!head) continue;
    SpriteItem* slot = slots_[position - 1];
    slot->add(head, slot->contentSize().centre(), 2, kMemberTag)->setScale(kHeadScale);
    slot->setTag(id);
  }

  if (selected_ != kNone && !open_[selected_]) selected_ = kNone;
  for (int i = 0; i < kSlots && selected_ == kNone; ++i) {
    if (open_[i]) selected_ = i;
  }
}

void FormationArrangement::showSummary(int level, int members) {
  const XmlRecord technology = technologyOf(formationId_);
  const XmlRecord effect = technology.child("Effect");
  nameLabel_->setText(technology.text("name"));
  levelLabel_->setText(std::to_string(level));
  effectLabel_->setText(strf("%1.3f", effect.real("baseValue") + effect.real("increase") * level));
  countLabel_->setText(std::to_string(members));
}

Node* FormationArrangement::headOf(u32 id) const {
  if (showsBeauties_) return beautyPicture(id).empty() ? nullptr : createBeautyHeadpg(id);
  const XmlRecord general = CCDataTools::getGeneralInfo(id);
  if (!general) return nullptr;
  Node* head = generalHead(id, {.mark = 0, .name = false});
  addGeneralTag(head, general);
  label(head, GeneralTools::getGeneralName(id), {head->width() / 2, 10}, 18,
        qualityColour(general.integer("qualityType")));
  return head;
}

void FormationArrangement::addGeneralTag(Node* picture, XmlRecord general) {
  if (picture && general) setQualityMark(picture, general.integer("qualityType"), kHighestMark);
}

void FormationArrangement::menuCallback(Object* sender) {
  const int slot = std::find(slots_.begin(), slots_.end(), sender) - slots_.begin();
  if (slot == kSlots) return;
  selected_ = slot;
  const u32 id = selectedId();
  if (id == 0) return;
  if (showsBeauties_) {
    if (beautyCard_) beautyCard_->updateInfo(id);
  } else if (oldCard_) {
    oldCard_->updateGeneralInfo(id, false, nullptr);
  } else if (newCard_) {
    newCard_->updateGeneralInfo(id, true, newCard_->generalsPanel.get());
  }
}

int FormationArrangement::openPositionAt(Vec screenPoint) const {
  for (int i = 0; i < kSlots; ++i) {
    if (open_[i] && slots_[i]->containsWorldPoint(screenPoint)) return i + 1;
  }
  return 0;
}

u32 FormationArrangement::getSelectGeneralId() const {
  for (const MenuItem* slot : slots_) {
    if (slot->isSelected()) return slot->tag();
  }
  return 0;
}

}  // namespace army
