/*
 * Asks for a new name for one role, sends it and, once the server agrees, passes it to the dialog
 * that listed the role. makeSure checks and sends the name, and waitInfo handles the answer. A
 * random name takes a similar way, through menuRandomCallBack and waitRandNameRes.
 */
#include "login/roles/name_change_dialog.h"

#include "login/roles/role_choice_dialog.h"
#include "login/roles/role_names.h"
#include "protocol/account.h"
#include "protocol/requests/account.h"
#include "state/store/login.h"
#include "ui/kit/kit.h"

using namespace Protocol;

namespace login {
namespace {

constexpr int kFieldTag = 10;

const Door kDoor = door(
    "NameChangeDialog",
    [](const Open& open) -> Node* {
      // Any other opener gives a null owner; the name is then changed, but no list is updated and
      // no game entered.
      auto* owner = dynamic_cast<CCMultiLoginDialog*>(open.opener);
      return make<NameChangeDialog>(jsonInt(open.p, "roleId"), owner, jsonText(open.p, "name"));
    },
    R"({"roleId": 7, "name": "赵子龙--12"})");

}  // namespace

NameChangeDialog::NameChangeDialog(u64 roleId, CCMultiLoginDialog* owner, const std::string& currentName)
    : roleId(roleId), owner_(owner) {
  frames::loadSheet(kCreationSheet);
  setBackKeyEnabled(true);  // only to keep the key from the loading screen

  Sprite* panel = picture(this, "UI/a/a224.png", kScreenCentre, kCentre, 101);
  Menu* buttons = addMenuTo<MyMenu>(panel, 102);
  const auto addButton = [&](const char* looks, const char* key, float offset, TapCallback tap) {
    label(button(buttons, {.looks = looks, .at = {panel->width() / 2 + offset, 50}, .z = 2}, tap), key, {60, 27}, 18);
  };
  addButton("c47", "seatrade.sure", -100, {this, &NameChangeDialog::makeSure});
  addButton("c48", "seatrade.nosure", 100, {this, &NameChangeDialog::dialogCloseCallback});
  button(buttons, {.looks = "c211", .at = {400, 150}, .z = 10}, {this, &NameChangeDialog::menuRandomCallBack});

  picture(panel, "UI/a/a318.png", {200, 150}, kCentre, 10);
  field_ =
      addField(panel, make<InputField>(),
               {.textAt = {200, 150}, .touch = {{66, 120}, {281, 46}}, .limit = kRoleNameLimit, .anchor = kCentre}, 10);
  field_->setTag(kFieldTag);
  field_->setText(currentName);
}

void NameChangeDialog::makeSure(Object*) {
  if (!acceptsChangedRoleName(field_)) return;
  // Kept apart from the field, whose text may change before the answer comes.
  sentName_ = field_->text();
  ask(this, Packet_C2S_AccountChangeName::of(roleId, sentName_), &NameChangeDialog::waitInfo, {.layer = true});
}

void NameChangeDialog::waitInfo(float) {
  if (!take<Packet_S2C_ChangeNameResult>(this)) return;
  // A refusal returns before the dialog closes, so another name can be tried.
  if (LoginStore::changeNameInfo.result == kNameRefused) return sayNameIsTaken();
  toast("hefudenglu.success", kToastGreen, kNameToastAt);
  removeFromParent();
  if (!owner_) return;
  // The owner first shows the new name in its list, then hides its rename button and enters the
  // game with that name.
  owner_->changeNameShow(roleId, sentName_, sentName_.size());
  owner_->changeNameButton(false);
  owner_->enterAs(sentName_);
}

void NameChangeDialog::menuRandomCallBack(Object*) {
  nameBefore_ = field_->text();
  askForRandomName(this, &NameChangeDialog::waitRandNameRes);
}

// The answer is taken even if the text has changed meanwhile; its name is then dropped.
void NameChangeDialog::waitRandNameRes(float) {
  if (take<Packet_S2C_RandName>(this) && field_->text() == nameBefore_) field_->setText(LoginStore::randName.name);
}

void NameChangeDialog::dialogCloseCallback(Object*) { removeFromParent(); }

}  // namespace login
