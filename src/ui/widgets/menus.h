#pragma once

#include "engine/menu.h"

// The game's menus. They differ in touch priority, in whether a touch goes on, and in when an item is activated.
// Make one with `make<MyMenu>()` or `MyMenu::menuWithItems(a, b)`.

// A parent of menus that zooms on a double tap. A tap on one of their buttons must not count as the first of two.
class DoubleTapWatcher {
 public:
  virtual void forgetFirstTap() = 0;

 protected:
  ~DoubleTapWatcher() = default;
};

// What they all share.
class GameMenu : public Menu {
 public:
  void setPriority(int priority);        // for the menu of a window that is itself asked before priority 0
  static bool isDrag(Vec from, Vec to);  // a finger that taps trembles
  MenuItem* getOnSelectItem() const { return currentItem(); }
  void registerTouches() override;

 protected:
  GameMenu(int priority, bool swallows) : priority_(priority), swallows_(swallows) {}
  void addItems(std::initializer_list<MenuItem*> items);  // up to the first null
  void releaseAsTap(const Touch& touch);

 private:
  int priority_;
  bool swallows_;
};

template <class Self, int Priority, bool Swallows>
class MenuKind : public GameMenu {
 public:
  MenuKind() : GameMenu(Priority, Swallows) {}
  template <class... Items>
  static Self* menuWithItems(Items... items) {
    Self* menu = make<Self>();
    menu->addItems({items...});
    return menu;
  }
};

// For buttons in lists and on maps: the touch goes on, and a drag activates nothing.
class MyMenu : public MenuKind<MyMenu, 0, false> {
 public:
  bool getIsMoved() const { return moved_; }
  void setIsMoved(bool moved) { moved_ = moved; }

  bool onTouchBegan(const Touch& touch) override;
  void onTouchMoved(const Touch& touch) override;
  void onTouchEnded(const Touch& touch) override;

 private:
  Vec down_;
  bool moved_ = false;
};

// For the buttons of a window: it keeps the touch to itself.
class MyMenuNotPass : public MenuKind<MyMenuNotPass, 0, true> {};

// For the buttons of boxes: asked before every window and the waiting layer.
class MyMenuHighProperty : public MenuKind<MyMenuHighProperty, -256, true> {};

// Like MyMenu, and may also activate an item that has been held for a second.
class MyMenuLongPress : public MenuKind<MyMenuLongPress, 0, false> {
 public:
  void setNeedLong(bool need) { needLong_ = need; }
  void setIsNeedRelseaseLong(bool need) { needReleaseLong_ = need; }  // the release then activates once more
  bool getIsLong() const { return long_; }                            // this activation comes from holding
  bool getIsReleaseLong() const { return releaseLong_; }              // ... from letting go after that
  bool getIsMoved() const { return moved_; }
  void setIsMoved(bool moved) { moved_ = moved; }
  static i64 millisecondNow();

  bool onTouchBegan(const Touch& touch) override;
  void onTouchMoved(const Touch& touch) override;
  void onTouchEnded(const Touch& touch) override;
  void onTouchCancelled(const Touch& touch) override;

 private:
  void heldLongEnough(float);

  Vec down_;
  bool moved_ = false, long_ = false, releaseLong_ = false, needLong_ = false, needReleaseLong_ = false;
};

// Activates at touch-down and again at the release, for pop-ups that show while the finger is down.
class MyTouchEventMenu : public MenuKind<MyTouchEventMenu, 0, false> {
 public:
  bool getIsTouchBegin() const { return touchBegin_; }

  bool onTouchBegan(const Touch& touch) override;
  void onTouchEnded(const Touch& touch) override;
  void onTouchCancelled(const Touch& touch) override;

 private:
  Weak<MenuItem> kept_;
  bool touchBegin_ = false;
};

// Radio buttons: the item activated last keeps its pressed look.
class MyRadioMenu : public MenuKind<MyRadioMenu, 0, false> {
 public:
  void setOnSelectItem(MenuItem* item) { current_ = kept_ = item; }  // changes no look
  void resetMenu() { setOnSelectItem(nullptr); }

  void onTouchEnded(const Touch& touch) override;

 private:
  Weak<MenuItem> kept_;
};

// Radio buttons that also activate at touch-down, so that a tip can show while the finger is down.
class MyRadioAndTipMenu : public MyRadioMenu {
 public:
  template <class... Items>
  static MyRadioAndTipMenu* menuWithItems(Items... items) {
    auto* menu = make<MyRadioAndTipMenu>();
    menu->addItems({items...});
    return menu;
  }
  bool getIsTouchBegin() const { return touchBegin_; }

  bool onTouchBegan(const Touch& touch) override;
  void onTouchEnded(const Touch& touch) override;

 private:
  bool touchBegin_ = false;
};
