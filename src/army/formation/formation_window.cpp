#include "army/formation/formation_window.h"

#include "army/formation/binding_view.h"
#include "army/formation/effect_picker.h"
#include "army/formation/formation_grid.h"
#include "army/formation/formation_list.h"
#include "protocol/beauties.h"
#include "protocol/general.h"
#include "protocol/requests/family.h"
#include "protocol/requests/generals.h"
#include "state/generals.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/data_tools.h"
#include "ui/dialog/file_checked_dialog.h"
#include "ui/generals/beauty_card.h"
#include "ui/generals/info_column.h"
#include "ui/kit/follow.h"
#include "ui/kit/kit.h"

using namespace Protocol;

namespace army {
namespace {

constexpr int kCardZ = 5, kTipZ = 6, kButtonsZ = 10, kPickerZ = 111;
constexpr float kLoadPoll = 0.1f;
constexpr Vec kLeftListAt{12, 11}, kRightListAt{650, 11}, kTipAt{400, 417}, kWarningAt{400, 320};
constexpr char kPutIn[] = "dialog.formation.formation.on", kTakeOut[] = "dialog.formation.formation.off";

bool offersBeauties() {
  return player::cityLevel() >= kBeautiesFromLevel && !GlobelValue::bosomFriendInfo.friends.empty();
}

const Door kDoor = door<CCFormationDialog>("CCFormationDialog");

}  // namespace

CCFormationDialog::CCFormationDialog() {
  s_formation_type = kGenerals;
  s_bosomFriendFomationOpen = true;
  CCDataTools::changeFormationAboutForce();

  const int firstRow = GlobelValue::formationGenerlIndex;
  left_ = add(make<CCGeneralsPanel>(kLeftListAt, firstRow, em_GeneralType::Formation, true, true), kLeftListAt);
  generalCard_ = add(make<CCGeneralInfoPanelNew>(false, this, CCGeneralInfoPanelNew::kRestricted), {143, 11}, kCardZ);
  left_->setInfoPanel(generalCard_);
  formations_ = add(make<FormationList>(), {660, 11});
  grid_ = add(make<FormationArrangement>(), {302, 11});
  grid_->setGeneralPanel(generalCard_.get());
  formations_->setArrangement(grid_);
  onOffButton_ = button(addMenuTo(this, kButtonsZ), {"c47", kPutIn, {220, 35}, kNoTag, 18, kCream},
                        {this, &CCFormationDialog::menuCallback});
  if (Label* caption = captionOf(onOffButton_))
    follow(caption, [this] { return gameText(isChosenPlaced().value_or(false) ? kTakeOut : kPutIn); });
  addBeautyParts();
  tipBack_ = picture(this, "d680.png", kTipAt, kCentre, kTipZ);
  tipBack_->setScaleY(0.5f);
  tipText_ = label(this, {}, kTipAt, 18, {51, 204, 0}, kCentre, kTipZ);
  showTip();
  showByMode();

  if (!GlobelValue::isloadGenerals) Packet_C2S_AllGeneralInfo().send();
  if (!GlobelValue::isloadFormationInfo) Packet_C2S_AllFormationInfo().send();
  ask(this, Packet_C2S_BosomFriendBindNumInfo(), &CCFormationDialog::loadBosmFriendFormation, {.every = kLoadPoll});
  schedule(&CCFormationDialog::loadGenerals, kLoadPoll);
  schedule(&CCFormationDialog::loadFormaitions, kLoadPoll);
  // An epiphany has them all told anew.
  notifications::observe(std::to_string(Packet_S2C_AllFormationInfo::kId),
                         {this, [this](Object*) {
                            Packet_C2S_BosomFriendBindNumInfo().send();
                            if (s_formation_type != kGenerals) return;
                            grid_->refreshUI();
                            left_->setGeneralInFormation();
                          }});
  // Watched, as the player may ask for the next change before the last one is answered.
  watchAnswers(this, {kGeneralMovedAnswer}, &CCFormationDialog::waitRes);
  watchAnswers(this, {kBeautiesSeatedAnswer}, &CCFormationDialog::waitChangeBosomFriendFormation);
}

void CCFormationDialog::addBeautyParts() {
  effectPicker_ = add(BosomEffectSelcetNode::create(), kLeftListAt, kPickerZ);
  beautyCard_ = add(make<CCBosomFriendInfoPanel>(), {143, 140}, kCardZ);
  left_->setBosomFriendInfoPanel(beautyCard_);
  grid_->setBosomFriendInfoPanel(beautyCard_);
  bindings_ = add(BosmFriendFormation::create(), {143, 11}, kCardZ);
  right_ = add(
      make<CCGeneralsPanel>(kRightListAt, GlobelValue::formationGenerlIndex, em_GeneralType::BeautyColumn, false, true),
      kRightListAt);

  auto* buttons = onOffButton_->ancestor<Menu>();
  bindingButton_ = button(buttons, {"c47", "bosm.friend.formation.list.text02", {220, 85}, 1, 18, kCream},
                          {this, &CCFormationDialog::menuBosmFirendFormationSetCallback});
  backButton_ = button(buttons, {"c47", "bosm.friend.formation.list.text04", {400, 41}, 1, 18, kCream},
                       {this, &CCFormationDialog::menuBosmFirendFormationSetBackCallback});
  addKindTabs();
}

void CCFormationDialog::addKindTabs() {
  constexpr Looks kLooks{"c49_2.png", "c49_1.png"};
  const TapCallback tap{this, &CCFormationDialog::menuFormationTypeCallback};
  auto* radio = addMenuTo<MyRadioMenu>(this, kTipZ);
  MenuItem* first = button(radio, {kLooks, "dialog.formation.formation.general.type", {350, 417}, kGenerals}, tap);
  first->selected();
  radio->setOnSelectItem(first);
  // A tab that only refuses must not take the selection.
  Menu* second = offersBeauties() ? static_cast<Menu*>(radio) : addMenuTo(this, kTipZ);
  button(second, {kLooks, "dialog.formation.formation.bosom.type", {460, 417}, kBeauties}, tap);
}

void CCFormationDialog::onLeave() {
  GlobelValue::isloadBosomFormationInfo = false;
  GlobelValue::formationGenerlIndex = left_->selectIndex;
  CCDialogBase1::onLeave();
}

// ---- Loading.

void CCFormationDialog::loadGenerals(float) {
  if (!GlobelValue::isloadGenerals) return;
  unschedule(&CCFormationDialog::loadGenerals);
  if (s_formation_type != kGenerals) return;  // the generals' tab fills the list when it is chosen
  showGenerals(left_);
  left_->updateExWeaponStar();
}

void CCFormationDialog::showGenerals(CCGeneralsPanel* panel) {
  panel->updateGenerals(GlobelValue::generalList, false);
  panel->setMainGeneral(GlobelValue::allGeneralInfo.mainGeneralId);
}

void CCFormationDialog::showBeauties() {
  if (effectPicker_) effectPicker_->chooseNone();
  left_->updateBosomFriend(GlobelValue::bosomFriendInfo);
}

void CCFormationDialog::loadFormaitions(float) {
  if (!GlobelValue::isloadFormationInfo) return;
  unschedule(&CCFormationDialog::loadFormaitions);
  placedSound_.preload();
  formations_->updateFormationList(FormationList::kDefault);
  left_->setGeneralInFormation();
}

void CCFormationDialog::loadBosmFriendFormation(float) {
  if (take<Packet_S2C_BosomFriendBindGeneral>(this)) bindings_->updateBosmInfo();
}

void CCFormationDialog::waitLoadBosomFriendsFormations(float) {
  if (!GlobelValue::isloadBosomFormationInfo) return;
  unschedule(&CCFormationDialog::waitLoadBosomFriendsFormations);
  formations_->updateBosomFriendFormationList();
}

// ---- Modes.

void CCFormationDialog::showByMode() {
  const auto showWhile = [this](std::initializer_list<Node*> parts, bool (*shows)(int mode)) {
    for (Node* part : parts) part->showWhile({this, [shows] { return shows(s_formation_type); }});
  };
  showWhile({generalCard_}, [](int mode) { return mode == kGenerals; });
  showWhile({effectPicker_, beautyCard_}, [](int mode) { return mode != kGenerals; });
  showWhile({grid_, formations_, onOffButton_}, [](int mode) { return mode != kBinding; });
  showWhile({bindings_, right_, backButton_}, [](int mode) { return mode == kBinding; });
  showWhile({bindingButton_}, [](int mode) { return mode == kBeauties; });
}

void CCFormationDialog::menuFormationTypeCallback(Object* tab) {
  const int mode = static_cast<Node*>(tab)->tag();
  if (mode == kBeauties && !offersBeauties())
    return toast("dialog.formation.formation.bosom.error1", kToastGreen, kWarningAt);
  if (mode == s_formation_type) return;
  s_formation_type = mode;
  if (mode == kGenerals) {
    left_->updateGenerals(GlobelValue::generalList, true);
    formations_->updateFormationList(formations_->currentId());
    return;
  }
  left_->RememberGeneralListOffset();
  showBeauties();
  if (!GlobelValue::isloadBosomFormationInfo) Packet_C2S_LoadAllBosomFriendBattle().send();
  schedule(&CCFormationDialog::waitLoadBosomFriendsFormations, kLoadPoll);
}

void CCFormationDialog::menuBosmFirendFormationSetCallback() {
  s_formation_type = kBinding;
  showBeauties();
  showGenerals(right_);
}

void CCFormationDialog::menuBosmFirendFormationSetBackCallback() { s_formation_type = kBeauties; }

// ---- The on/off button.

std::optional<bool> CCFormationDialog::isChosenPlaced() const {
  const u32 id = left_->selectGeneralId;
  if (id == 0) return std::nullopt;
  if (s_formation_type == kBeauties) return isBosomFriendInFormation(formations_->currentId(), id);
  const Formation_Info* formation = roster::findFormation(formations_->currentId());
  return formation ? std::optional(holds(formation->members, id)) : std::nullopt;
}

void CCFormationDialog::menuCallback() {
  const auto placed = isChosenPlaced();
  const int position = grid_->selectedPosition();
  if (!placed || (!*placed && !isPosition(position))) return;
  const u32 id = left_->selectGeneralId;
  *placed ? takeOut(id) : place(id, position);
}

// ---- Changes.

void CCFormationDialog::place(u32 id, int position) {
  if (!isPosition(position)) return;
  if (s_formation_type == kBeauties) return addBosomFriendToFormation(formations_->currentId(), id, position);
  sameNameTip(formations_->currentId(), id, position);
  Packet_C2S_FormationGenaralBattle::of(formations_->currentId(), id, position).send();
}

void CCFormationDialog::takeOut(u32 id) {
  logDebug("general %d off", int(id));
  if (s_formation_type == kBeauties) return removeBosomFriendToFormation(formations_->currentId(), id);
  Packet_C2S_FormationRemoveGenaral::of(formations_->currentId(), id, 0xFFFFFFFF).send();
}

void CCFormationDialog::waitRes(float) {
  if (!take(this, {kGeneralMovedAnswer})) return;
  placedSound_.play();
  grid_->refreshUI();
  // Whoever has lost his place leaves the card, too.
  const Formation_Info* formation = roster::findFormation(formations_->currentId());
  const bool stands = formation && generalCard_ && holds(formation->members, generalCard_->generalId);
  stands ? left_->updateGeneralInfo() : left_->showChosen();
  const bool isDefault = u32(formations_->currentId()) == GlobelValue::allFormationInfo.defaultFormationId;
  if (isDefault && s_formation_type == kGenerals) left_->setGeneralInFormation();
}

bool CCFormationDialog::isBosomFriendInFormation(int formationId, int friendId) const {
  const auto* formation = beautiesOf(formationId);
  return formation && holds(formation->members, friendId);
}

void CCFormationDialog::addBosomFriendToFormation(int formationId, int friendId, int position) {
  if (auto* formation = beautiesOf(formationId))
    formation->members = withBeauty(formation->members, friendId, position);
  sendBosomFriendFormation(formationId);
}

void CCFormationDialog::removeBosomFriendToFormation(int formationId, int friendId) {
  if (auto* formation = beautiesOf(formationId)) formation->members = withoutBeauty(formation->members, friendId);
  sendBosomFriendFormation(formationId);
}

void CCFormationDialog::sendBosomFriendFormation(int formationId) {
  if (const auto* formation = beautiesOf(formationId)) seatingRequest(formationId, formation->members).send();
}

void CCFormationDialog::waitChangeBosomFriendFormation(float) {
  if (take(this, {kBeautiesSeatedAnswer})) grid_->refreshUI();
}

}  // namespace army
