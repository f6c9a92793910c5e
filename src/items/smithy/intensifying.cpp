// The work window's requests that raise and lower a piece's level, and their answer.

#include "config/colours.h"
#include "items/intensify_curve.h"
#include "items/smithy/work_list.h"
#include "items/smithy/work_window.h"
#include "protocol/bag.h"
#include "protocol/requests/ancient_city.h"
#include "protocol/requests/equipment.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/items/item_cells.h"

using namespace Protocol;

namespace items {
namespace {

constexpr int kJadeQuestion = 101;
constexpr const char* kDoneGreen = "0x33cc00";

}  // namespace

bool CCIntensifyDialog::refuse(const char* key) {
  toast(key, kToastRed, {490, 200}, toasts_);
  return false;
}

bool CCIntensifyDialog::mayAct() const { return !scroll_->busy && !waitingAction_; }

void CCIntensifyDialog::waitLongPressCheck(float) {
  unschedule(&CCIntensifyDialog::waitLongPressCheck);
  longPressMode_ = intensify_->intensifyButton->isSelected();
  if (longPressMode_) longPressQH();
}

void CCIntensifyDialog::stopHolding() {
  longPressMode_ = false;
  unschedule(&CCIntensifyDialog::waitLongPressCheck);
}

void CCIntensifyDialog::longPressQH() {
  const u32 uid = intensify_->selectedUid;
  const bag::Detail* piece = bag::findDetail(uid);
  if (!piece || jadeQuestion_) return;
  const int level = piece->level;
  if (player::silver() < intensify_->silverCost) return void(refuse("dialog.intensify.error2"));
  if (!mayAct()) return;
  if (level >= player::buildingLevel(player::kSmithy)) return void(refuse("dialog.intensify.error5"));
  if (level < kJadeLevel) return sendAction(kIntensify, uid);
  if (GlobelValue::clientOrangeNum <= level) return void(refuse("superbusiness.orangelack"));
  jadeQuestion_ =
      spend(this, {.kind = kJadeQuestion,
                   .purse = Spend::kOwnTest,
                   .pay = [this, uid] { sendAction(kIntensify, uid); },
                   .box = {.text = [this, uid] {
                     const bag::Detail* now = bag::findDetail(uid);
                     return gameText("dialog.intensify.equip200up", intensify_->silverCost, now ? now->level + 1 : 0);
                   }}});
}

void CCIntensifyDialog::sendAction(EquipmentAction action, u32 uid) {
  if (!mayAct() || !bag::findItem(uid)) return;
  ask(this, Packet_C2S_EquipmentAction::of(uid, action, 0, action == kIntensify ? 1 : 0), &CCIntensifyDialog::waitRes,
      {.busy = &waitingAction_});
}

void CCIntensifyDialog::waitRes(float) {
  if (!take<Packet_S2C_EquipmentAction>(this)) return;
  const auto& answer = GlobelValue::eqAct;
  const XmlRecord kind = kindOfItem(answer.dbId);
  if (!kind) return logDebug("the piece %u that was worked on is not in the bag", answer.dbId);
  reportAction(kind);
  scroll_->RefreshSingleItem(answer.dbId);
  if (tab_ == kIntensifyTab) scroll_->updateItem();
  if (answer.actionType != kIntensify) return;
  Packet_C2S_Show_jades_num().send();
  if (longPressMode_ && intensify_->intensifyButton->isSelected()) longPressQH();
}

void CCIntensifyDialog::reportAction(XmlRecord kind) {
  const auto& answer = GlobelValue::eqAct;
  const auto announce = [&](const char* lead, const char* tail, const char* colour) {
    toasts_->Intensify(lead, tail, "[" + kind.text("name") + "]", colour,
                       ColourTools::getQualityColor(kind.integer("qualityType")));
  };

  if (answer.actionType == kIntensify && answer.result != 0) {
    failureSound_.play();
    announce("dialog.intensify.text2", "dialog.intensify.text4", kToastRed);
  } else if (answer.actionType == kIntensify) {
    successSound_.play();
    announce("dialog.intensify.text2", "dialog.intensify.text3", kDoneGreen);
  } else if (answer.result == 0 && (answer.actionType == kDegrade || answer.actionType == kFastDegrade)) {
    announce("dialog.intensify.text5", "dialog.intensify.text6", kDoneGreen);
    toasts_->Intensify("dialog.intensify.text20", "dialog.intensify.text21", std::to_string(answer.coins), kDoneGreen,
                       "0xFFFFFF");
  }
}

}  // namespace items
