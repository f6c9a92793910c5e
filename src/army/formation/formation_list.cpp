#include "army/formation/formation_list.h"

#include "army/formation/formation_grid.h"
#include "army/formation/formation_window.h"
#include "state/globel_value.h"
#include "ui/kit/kit.h"

using namespace Protocol;

namespace army {
namespace {

int defaultId() { return GlobelValue::allFormationInfo.defaultFormationId; }
bool showsGenerals() { return CCFormationDialog::s_formation_type == CCFormationDialog::kGenerals; }

}  // namespace

FormationList::FormationList() {
  const Size back = picture(this, "UI/a/a108.png", {}, kBottomLeft)->contentSize();
  label(this, "dialog.formation.formationlist.title", {back.width / 2, back.height - 10}, 14, kPaleYellow);
  Menu* menu = addMenuTo<MyMenu>(this);  // the window shows a tip while a button is held
  for (int i = 0; i < kFormations; ++i) {
    buttons_[i] = formationButton(menu, i + 1, i, 360, {this, &FormationList::menuCallback});
    buttons_[i]->setTag(i);
    buttons_[i]->setVisible(false);
  }
  button(menu, {"c47", "dialog.formation.formation.default", {66, 30}, 2, 18, kCream},
         {this, &FormationList::menuDefaultCallback})
      ->showWhile({this, [this] { return showsGenerals() && currentId_ != 0 && currentId_ != defaultId(); }});
  button(menu, {"c47", "dialog.formation.formation.auto.alloc", {66, 30}, kNoTag, 18, kCream},
         {this, &FormationList::menuAutoAllocCallback})
      ->showWhile({this, [] { return !showsGenerals(); }});
}

MenuItem* FormationList::buttonOf(u32 formationId) const {
  return formationId >= 1 && formationId <= kFormations ? buttons_[formationId - 1] : nullptr;
}

void FormationList::updateFormationList(int formationId) {
  for (const auto& formation : GlobelValue::allFormationInfo.formationList) {
    if (MenuItem* item = buttonOf(formation.formationId)) item->setVisible(true);
  }
  show(formationId == kDefault ? defaultId() : formationId);
}

void FormationList::updateBosomFriendFormationList() {
  for (const auto& formation : GlobelValue::s_allBosomFriendBattle.formations) {
    if (MenuItem* item = buttonOf(formation.formationId)) item->setVisible(true);
  }
  show(currentId_);
}

void FormationList::show(int formationId) {
  moveFormationMark(buttonOf(currentId_), buttonOf(formationId));
  currentId_ = formationId;
  showsGenerals() ? grid_->updateFormationArrangement(formationId)
                  : grid_->updateBosomFriendFormationArrangement(formationId);
}

int FormationList::getOnTouchFomationId() const {
  for (const MenuItem* item : buttons_) {
    if (item->visible() && item->isSelected()) return item->tag() + 1;
  }
  return 0;
}

void FormationList::menuCallback(Object* sender) { show(static_cast<Node*>(sender)->tag() + 1); }

void FormationList::menuDefaultCallback() {
  made_ = currentId_;
  ask(this, Packet_C2S_SetDafaultFormation::of(currentId_), &FormationList::waitRes, {.every = 0.05f});
}

void FormationList::waitRes(float) {
  if (!take<Packet_S2C_SetDefaultFormationRes>(this)) return;
  updateFormationList(currentId_ == made_ ? kDefault : currentId_);  // he may have turned to another since
  if (auto* window = ancestor<CCFormationDialog>()) window->generalsPanel()->setGeneralInFormation();
}

void FormationList::menuAutoAllocCallback() {
  ask(this, Packet_C2S_AutoBosomFriendBattle::of(currentId_), &FormationList::waitAutoAllocRes);
}

void FormationList::waitAutoAllocRes(float) {
  if (take(this, {kBeautiesSeatedAnswer})) grid_->refreshUI();
}

}  // namespace army
