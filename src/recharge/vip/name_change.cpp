/*
 * Lets the player pick a new name and pay for it in gold. The name is typed or fetched from the
 * server, checked for forbidden characters, confirmed against the price and only then sent. A
 * granted change leads to the login scene, while a refused one shows a message. The cost, the
 * drawn name and the result of the change are all read from GlobelValue.
 */
#include "protocol/account.h"
#include "protocol/requests/account.h"
#include "recharge/parts.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/dialog/socket_error_layer.h"
#include "ui/widgets/text_input.h"

using namespace Protocol;

namespace recharge {
namespace {

constexpr int kLongestName = 8, kFieldTag = 10, kQuestionZ = 100, kRefusalZ = 160, kGranted = 1;

// A new name for the player, typed or drawn, for gold. He then logs in again.
class CChangeNameDialog : public ModalLayer {
 public:
  CChangeNameDialog() : ModalLayer({.back = "UI/a/a537.png", .close = nullptr}) {
    static constexpr Piece kLayout[] = {
        button("f179", "", {350, 120}, calls<&CChangeNameDialog::menuRandomCallBack>),
        button("c48", "wifeandson.onekeysendgift.text4", {130, 50}, calls<&CChangeNameDialog::menuOKCallBack>)
            .font(18, kSand)
            .tagged(1),
        button("c47", "wifeandson.onekeysendgift.text5", {260, 50}, calls<&CChangeNameDialog::menuCancelCallBack>)
            .font(18, kSand)
            .tagged(2),
        picture("UI/a/a536.png", {163, 120}),
    };
    addPieces(background, kLayout, {.owner = this});
    label(background, "createAccount.notice.changeName", {background->width() / 2, 200}, 16, kCream);
    field_ = add(make<TextFieldTTFDefaultTest>(25, ""), {}, 5, kFieldTag);
    field_->place({353, 238}, kCentre, {205, 217, 281, 46});
    field_->setTextCount(kLongestName);
    // The field begins empty and gets a drawn name as soon as the answer arrives.
    menuRandomCallBack();
  }

  void menuRandomCallBack() {
    askThen(this, Packet_C2S_RandName(), [this, before = field_->text()] {
      // The drawn name is used only if the field is unchanged since the request, so what the
      // player types while waiting is not overwritten.
      if (field_->text() == before) field_->setText(GlobelValue::randName.name);
    });
  }

  void menuCancelCallBack() { removeFromParent(); }

  void menuOKCallBack() {
    std::string name = field_->text();
    const bool hasDashes = name.find("--") != std::string::npos;
    if (hasDashes || name.find_first_of("<>&'\" ,") != std::string::npos) {
      // A name with two dashes in a row stays in the field to be corrected, even if it also has
      // another forbidden character. Without such dashes the field is emptied: "a--b" stays, "a b"
      // goes.
      if (!hasDashes) field_->setText("");
      notice("player.role.named.error", zOver(this, kRefusalZ));
    } else if (TextTools::trim(name).empty()) {
      // No yes handler is given, so answering this question sends nothing.
      question(this, {.text = "newlogin.zadexittext", .z = zOver(this, kRefusalZ)});
    } else {
      // The name is captured by value, so the one confirmed is the one sent, whatever the field
      // holds by then.
      question(this, {.text = [] { return gameText("createAccount.notice.changeNameNotice", price()); },
                      .z = zOver(this, kQuestionZ),
                      .yes = [this, name](bool) { rename(name); }});
    }
  }

 private:
  static i64 price() { return GlobelValue::s_modifyAccountNameCost.cost; }

  void rename(const std::string& name) {
    // Checked after the confirmation, with the gold and the price of that moment. Too little gold
    // or an unchanged name ends here without a request.
    if (player::gold() < price()) return toast("politics.notgoal");
    if (name == std::string(GlobelValue::accinfo.roleName)) return toast("createAccount.notice.name");
    // Captures nothing of the dialog, so it can still run after the dialog is gone.
    const auto logInAnew = [] {
      if (GlobelValue::s_modifyAccountName.result != kGranted)
        return toast("createAccount.notice.name", kToastRed, {400, 220});
      go(kReloginScene, {.fade = 0});
    };
    // By the scene: without a login he would not see the name that he has paid for, and he may have left by then.
    askThen(runningScene(), Packet_C2S_ModifyAccountName::of(name), logInAnew, {.layer = true});
  }

  TextFieldTTFDefaultTest* field_;
};

const Door kDoor = door<CChangeNameDialog>("CChangeNameDialog");

}  // namespace
}  // namespace recharge
