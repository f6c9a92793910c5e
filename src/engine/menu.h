#pragma once

#include "engine/layer.h"

class TextNode;

// Gets the tapped item as its sender, or takes nothing. Code may call it with any node, or null.
using TapCallback = Callback<Object*>;

// A button. Its content size is its hit area; by itself it has no picture.
class MenuItem : public Node {
 public:
  explicit MenuItem(TapCallback callback = {});

  const TapCallback& callback() const { return callback_; }
  void setCallback(TapCallback callback) { callback_ = std::move(callback); }
  virtual void activate();  // nothing while disabled

  bool isSelected() const { return selected_; }  // it looks pressed
  virtual void selected() { selected_ = true; }
  virtual void unselected() { selected_ = false; }
  bool enabled() const { return enabled_ && (!enabledWhile_ || enabledWhile_.holds()); }
  void setEnabled(bool enabled) { enabled_ = enabled; }
  // Asked whenever it is drawn or touched; whoever switches it by hand, too, lets it work only while both agree.
  void enableWhile(Condition condition) { enabledWhile_ = std::move(condition); }

 private:
  TapCallback callback_;
  Condition enabledWhile_;
  bool selected_ = false, enabled_ = true;
};

// A button of up to three pictures, as large as the normal one. A missing look falls back to the normal one.
class SpriteItem : public MenuItem {
 public:
  enum LookTag { kNormalTag = 1, kSelectedTag = 2, kDisabledTag = 3 };

  explicit SpriteItem(Node* normal = nullptr, Node* selected = nullptr, Node* disabled = nullptr,
                      TapCallback callback = {});
  // Null without a normal picture.
  static SpriteItem* create(Node* normal, Node* selected = nullptr, Node* disabled = nullptr,
                            TapCallback callback = {});

  Node* normalImage() const { return looks_[0]; }
  Node* selectedImage() const { return looks_[1]; }
  Node* disabledImage() const { return looks_[2]; }
  void setNormalImage(Node* image);
  void setSelectedImage(Node* image) { setLook(kSelectedTag, image); }
  void setDisabledImage(Node* image) { setLook(kDisabledTag, image); }

  // These two reach the pictures, and no other child.
  void setOpacity(u8 opacity) override;
  void setColour(Colour colour) override;

 protected:
  bool showsChild(const Node& child) const override;
  virtual Node* shownLook() const { return !enabled() ? disabledImage() : isSelected() ? selectedImage() : nullptr; }

 private:
  void setLook(LookTag tag, Node* image);

  Weak<Node> looks_[3];
};

// A button that is a text: grey while disabled, a little larger while pressed.
class LabelItem : public MenuItem {
 public:
  explicit LabelItem(TextNode* label, TapCallback callback = {});

  TextNode* label() const { return label_; }
  void setText(std::string text);
  void setGrowsWhenPressed(bool grows) { grows_ = grows; }

  void selected() override;
  void unselected() override;
  void setOpacity(u8 opacity) override;
  void setColour(Colour colour) override;
  void visit(Painter& painter) override;

 private:
  Weak<TextNode> label_;
  std::optional<Vec> restingScale_;
  bool grows_ = true;
};

// Holds buttons and hands them the touches. A plain one sits at (0,0), has priority -128 and swallows.
class Menu : public Layer {
 public:
  static constexpr int kPriority = -128;

  explicit Menu(std::initializer_list<MenuItem*> items = {});

  bool enabled() const { return enabled_; }
  void setEnabled(bool enabled) { enabled_ = enabled; }
  MenuItem* currentItem() const { return current_; }  // stays until the next touch
  MenuItem* itemAt(Vec screenPoint) const;            // visible and enabled

  // If set, asked when a finger comes to a button. That touch then does nothing, also if it is lifted later.
  static inline bool (*isDead)(const MenuItem& item) = nullptr;
  static bool tapping();  // a finger is activating a button

  void registerTouches() override;
  bool onTouchBegan(const Touch& touch) override;
  void onTouchMoved(const Touch& touch) override;
  void onTouchEnded(const Touch& touch) override;
  void onTouchCancelled(const Touch& touch) override;
  void onLeave() override;

 protected:
  void activate(MenuItem* item);  // for a finger
  // Shows the current item unselected and waits for the next touch, without activating anything.
  void letGo();

  Weak<MenuItem> current_;
  bool tracking_ = false;

 private:
  bool enabled_ = true;
  bool held_ = false;  // the finger has come to a dead button
  bool told_ = false;  // an item has been activated for this touch, and hears of its end, too
};
