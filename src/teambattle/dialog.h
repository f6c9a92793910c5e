#pragma once

#include "ui/dialog/dialog_template.h"
#include "ui/kit/kit.h"

namespace teambattle {

using CCMultiBattleDialogUiTools = CCDialogUiExtTools;
using CCMultiBattleViewUi = CCDialogViewUiExt;

// What the dialogs of the team battle add to the dialog core.
//
// Their answers come in bursts of which each one rebuilds the screen. So toasts go to the scene's layer, where the next
// rebuild doesn't wipe them.
class TeamDialog : public DialogCore {
 public:
  ~TeamDialog() override;

 protected:
  static constexpr int kMenuZ = 50;

  TeamDialog();

  // The opener puts off its rebuilds until this dialog is gone.
  void holdOpener();
  // A rebuilt screen's buttons would take the touches of whatever lies over it, so rebuilds wait while `covered` holds.
  void holdWhile(std::function<bool()> covered);
  // For a build that has nothing to show yet: the waiting layer stands in, and the dialog closes if nothing comes.
  void awaitScreen();
  void screenArrived() { unschedule(&TeamDialog::giveUp); }

  Menu* addButtons(std::span<const Piece> buttons, Menu* menu = nullptr);  // they report to `OnClick`
  void openChild(const char* door, const Json::Value& param = {});

 private:
  void giveUp(float) { Close(); }

  bool holdsOpener_ = false;
};

// The base of every dialog of the team battle. Each opening makes a new one.
template <class T>
class CCMultiBattleDialogUi : public TeamDialog, public LiveInstance<T> {
 public:
  using LiveInstance<T>::pThis;

  static T* addDialogToScene(CCMultiBattleDialogUiTools* opener, const Json::Value& param, int z) {
    T* dialog = make<T>();
    dialog->openOnScene(opener, param, z);
    return dialog;
  }
  static T* openedBy(Object* opener, const Json::Value& param, int z) {
    return addDialogToScene(toolsOf(opener), param, z);
  }

  static CCOKDialog* addOkDialogToScene(int id, Str text, bool withCheckBox = false) {
    return openOkBox(pThis, id, text, withCheckBox);
  }
  static CCComfirmDialog* addConfirmDialogToScene(int id, Str text) {
    return openConfirmBox(pThis, id, text, false, 0);
  }
};

}  // namespace teambattle
