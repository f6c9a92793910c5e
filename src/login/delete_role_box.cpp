#include "login/delete_role_box.h"

#include "login/form_rows.h"
#include "ui/kit/kit.h"

namespace login {
namespace {

enum ButtonTag { kDeleteTag, kKeepTag };

constexpr Colour kOlive{198, 195, 117};
constexpr Vec kFieldAt{247, 223};

constexpr Piece kLayout[] = {
    picture("UI/a/a138.png", kScreenCentre).atZ(1),
    label("dialog.delete.role1", {400, 332}, 16, {195, 200, 122}).atZ(2),
    label("dialog.delete.role2", {400, 292}, 18, {194, 199, 161}).atZ(2),
    button("c48", "seatrade.sure", {288, 180}).font(18, kOlive).tagged(kDeleteTag),
    button("c47", "seatrade.nosure", {518, 180}).font(18, kOlive).tagged(kKeepTag),
};

const Door kDoor = door("CCDeleteRoleConfirm", [](const Open& open) -> Node* {
  return make<CCDeleteRoleConfirm>(dynamic_cast<OnCancel*>(open.opener));
});

}  // namespace

CCDeleteRoleConfirm::CCDeleteRoleConfirm(OnCancel* receiver)
    : ModalLayer({.back = "UI/a/a317.png", .dim = 180, .close = nullptr}), receiver_(receiver) {
  addPieces(this, kLayout, {.menu = menu, .byTag = {this, &CCDeleteRoleConfirm::menuMenuItemCallback}});
  field_ = add(make<TextFieldTTFDefaultTest>(26), {}, 2);
  field_->place(kFieldAt, kBottomLeft, {kFieldAt, {320, 42}});
  field_->field()->setColour(kOlive);
}

void CCDeleteRoleConfirm::menuMenuItemCallback(Object* sender) {
  if (senderTag(sender) == kDeleteTag) {
    if (inLowerCase(field_->text()) != "delete" || !receiver_) return;
    receiver_->onCancel();
  }
  removeFromParent();
}

}  // namespace login
