#pragma once

#include "engine/director.h"
#include "engine/label.h"
#include "engine/sprite.h"
#include "ui/kit/with_files.h"
#include "ui/widgets/menus.h"

struct PBDialogTools {
  static void setVisible(Node* node, bool visible) {
    if (node) node->setVisible(visible);
  }
};

// A small dialog that builds itself only when its pictures are on the device, and goes away if they can't be fetched.
//
//   void Chest::addDownloadFiles() { withFiles(this, {{"UI/a/a966_1.png"}}, &Chest::resCheck); }
//   void Chest::initUI() { addBackGround("UI/a/a966_1.png", true, true); … }
class PBDialogBase : public Layer, public PBDialogTools {
 public:
  enum MenuKindId { kPassingMenu, kKeepingMenu };
  static constexpr int kZ = 255;

  PBDialogBase();
  using Layer::setVisible;
  using PBDialogTools::setVisible;

  virtual void addDownloadFiles() { initUI(); }
  virtual void initUI() = 0;
  virtual void ItemCloseCallBack(Object* sender) { removeFromParent(); }
  void resCheck(bool ok, int code);

  static GameMenu* addMenu(int kind);  // a MyMenu or a MyMenuNotPass, not yet added anywhere
  // Null when the normal or the selected frame is missing.
  static SpriteItem* addMenuItem(std::string_view normal, std::string_view selected, TapCallback tap,
                                 const char* disabled = nullptr);
  // A file or a frame, in the middle. The close button is shown only with the menu.
  void addBackGround(std::string_view picture, bool withClose, bool withMenu);
  Label* addTitle(const std::string& text, float fontSize);  // null without a background
  Label* addTitle(const char* text, float fontSize) { return text ? addTitle(std::string(text), fontSize) : nullptr; }
  void addBlackBg();

  void registerTouches() override { claimTouches(0, true); }
  bool onTouchBegan(const Touch&) override { return visible(); }

  Weak<MenuItem> m_pCloseItem;
  Sprite* m_pBackground = nullptr;
  MyMenuNotPass* m_pMenu = nullptr;
  Size m_bgSize;
  bool m_bResOk = false;
};

template <class T>
class PBDialogBaseEX : public PBDialogBase {
 public:
  static T* addToScene(Node* scene = nullptr) {
    T* dialog = make<T>();
    static_cast<PBDialogBase*>(dialog)->addDownloadFiles();
    (scene ? scene : runningScene())->addChild(dialog, kZ);
    return dialog;
  }
};
