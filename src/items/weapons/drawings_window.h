#pragma once

#include "config/xml_data.h"
#include "ui/dialog/window_bases.h"
#include "ui/kit/screen_name.h"

class ListView;

namespace items {

// The player's weapon drawings and their pieces: to compose, take apart and sell.
class CExWeaponResDlg : public CCDialogBase1 {
 public:
  static constexpr const char* kName = "CExWeaponResDlg";
  static constexpr int kPieces = 4;

  CExWeaponResDlg();

  void waitRes(bool ok, int);
  void reload();
  void loadMaterial(float);
  void updateScroll();  // the list, and the chosen set
  void refresh();       // the chosen set
  void refreshAfterDownload(bool ok, int);

  void composeCallback();
  void deComposeCallback();
  void patchCallback(int slot);
  void activeCallback();
  void toAppointCallback();
  void composeTimer(float);
  void deComposeTimer(float);

 private:
  XmlRecord chosenDrawing() const;  // the first of the chosen group; none without one
  int groupAt(int index) const;
  i64 countOf(int group) const;
  void initUI();
  void clearDisplay();
  Node* groupCell(int group);
  void materialOnClick(int group);
  void showWhole(XmlRecord drawing);
  void showPieces(Node* title, Node* whole, int composite);
  bool addSlot(int slot);  // whether its piece is there
  void offerSubstitute(int slot, XmlRecord piece);

  ScreenName name_{kName, this};
  std::map<int, std::vector<int>> groups_;  // the drawings that he owns, by their "belong"
  int group_ = 0;
  std::array<bool, kPieces> replaced_{};
  Node *left_ = nullptr, *right_ = nullptr;
  // Refilled, never made anew: newer ones would take touches through a window that lies over this one.
  Menu* menu_ = nullptr;
  ListView* cells_ = nullptr;
};

}  // namespace items
