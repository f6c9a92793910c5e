#pragma once

#include "ui/kit/modal_layer.h"

// The full-screen window with a close button and a row of tabs along its top.
class CCDialogBase1 : public ModalLayer {
 public:
  CCDialogBase1();
  explicit CCDialogBase1(bool flag);  // never asks for the news of the general rebuild
  ~CCDialogBase1() override;

  virtual int getUserDefTag() { return 12345; }
  // Shows the tabs of these menu ids, or of the default row that holds `current`. `openTab` calls it.
  virtual void setDialogTopTag(std::vector<std::string> ids, std::string current);
  void menuItemCallback(Object* tab);  // opens that tab's window in place of this one
  void menuCloseCallback(Object* sender = nullptr) override;
  void reloadView();  // opens the generals' window anew in place of this one

  // Windows made between the first two calls are closed together by the third.
  static void beginRecordDlg();
  static void endRecordDlg();
  static void destroyRecordDlgs();
  static inline bool s_bNeedRecordDlg = false;
  static std::map<CCDialogBase1*, bool> s_recordDlgMap;  // whether it still lives

  std::string m_strCurTagId;
  int m_nOpenZOrder = 0;  // of windows opened from a tab, if above 50
  bool m_bCtorFlag;
  std::vector<std::string> m_vecTagIds;
  MyMenuNotPass* m_pCloseMenu;
};

// A small window with a title.
class CCDialogBase2 : public ModalLayer {
 public:
  CCDialogBase2();

  Label* getTitle() const { return m_pTitle; }
  void setTitle(const std::string& text) { m_pTitle->setText(text); }

 protected:
  Label* m_pTitle;
};

// A plain window that is asked for touches before the other windows and the game's menus.
class CCDialogLayer : public ModalLayer {
 public:
  CCDialogLayer();
};

// A coloured layer that swallows the touches inside a rectangle, given in design points of the screen.
class BlockTouchLayer : public ColourLayer {
 public:
  BlockTouchLayer(Colour colour, u8 opacity, Size size, Rect touchArea);
  bool onTouchBegan(const Touch& touch) override;

 private:
  Rect m_rcTouch;
};
