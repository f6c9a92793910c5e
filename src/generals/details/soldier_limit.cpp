#include "engine/text_field.h"
#include "protocol/general.h"
#include "protocol/requests/generals.h"
#include "ui/dialog/dialog_template.h"
#include "ui/generals/generals_panel.h"
#include "ui/kit/kit.h"

namespace generals {

// The player caps the soldiers that one general takes along.
class CCGeneralLockDialog : public CCDialogUiExt<CCGeneralLockDialog> {
 public:
  void OnInit() override;
  void OnClick(int tag) override;
  void OnOKDialog(int id, bool ticked, bool cancelled) override;
  bool OnCmdIdObserver(int cmdId) override;
  void TextFieldSoldierNumCallback(int number);

 private:
  static constexpr int kLimitAnswer = Protocol::Packet_S2C_GeneralLimitSoldierNum::kId;
  static constexpr int kCloseTag = 0, kConfirmTag = 1, kConfirmBox = 1, kLimitQuestion = 95;
  static constexpr int kNoLimit = 0;

  int most() const { return jsonInt(m_json, "max_soldiers"); }

  Weak<TextField> field_;
};

static const Door kDoor = door<CCGeneralLockDialog>(
    "CCGeneralLockDialog",
    R"({"general_id": 1, "current_soldiers": 800, "max_soldiers": 1000, "limit_soldier_num": 1000})");

void CCGeneralLockDialog::OnInit() {
  AddCmdIdObserver(kLimitAnswer);
  Sprite* back = picture(this, "UI/a/a141.png", kScreenCentre);
  const Vec middle = back->contentSize().centre();
  label(back, "dialog.general.soldierLock1", {middle.x, back->height() - 20}, 16);
  label(back, gameText("dialog.general.soldierLock2", jsonInt(m_json, "current_soldiers"), most()), middle + Vec{0, 55},
        16);
  label(back, "dialog.general.soldierLock3", middle - Vec{45, 0}, 16);
  field_ = addTextField(picture(back, "d938.png", middle + Vec{45, 0}), to_str(jsonInt(m_json, "limit_soldier_num")),
                        {43, 15}, {{}, {108, 35}}, kCentre, true, 20,
                        {this, &CCGeneralLockDialog::TextFieldSoldierNumCallback}, "", 500);

  static constexpr Colour kInk{255, 255, 176};
  static constexpr Piece kButtons[] = {
      button("c232", "dialog.general.soldierLock4", {300, 140}).font(16, kInk).tagged(kConfirmTag),
      button("c232", "dialog.general.soldierLock5", {500, 140}).font(16, kInk).tagged(kCloseTag),
  };
  addPieces(this, kButtons, {.menu = addMenuTo(this, 50), .byTag = getHandler()});
}

void CCGeneralLockDialog::TextFieldSoldierNumCallback(int number) {
  if (field_) field_->setText(to_str(std::max(1, std::min(number, most()))));
}

void CCGeneralLockDialog::OnClick(int tag) {
  if (tag == kCloseTag) Close();
  if (tag != kConfirmTag) return;
  if (dontAskAgain(kLimitQuestion)) return OnOKDialog(kConfirmBox, true, false);
  addOkDialogToScene(kConfirmBox, gameText("dialog.general.soldierLock6"), true);
}

void CCGeneralLockDialog::OnOKDialog(int id, bool ticked, bool cancelled) {
  if (id != kConfirmBox || cancelled || !field_) return;
  if (ticked) setDontAskAgain(kLimitQuestion);
  // The keyboard may still be open, and the number not yet brought into range.
  const i64 typed = to_ll(field_->text());
  const int limit = typed < 1 || typed >= most() ? kNoLimit : typed;
  Protocol::Packet_C2S_GeneralLimitSoldierNum::of(jsonInt(m_json, "general_id"), limit).send();
}

bool CCGeneralLockDialog::OnCmdIdObserver(int cmdId) {
  if (cmdId != kLimitAnswer) return true;
  if (CCGeneralsPanel::pThis) CCGeneralsPanel::pThis->updateGeneralInfo();
  Close();
  return true;
}

}  // namespace generals
