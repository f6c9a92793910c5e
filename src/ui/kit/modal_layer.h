#pragma once

#include "ui/kit/pieces.h"

// The shell of a pop-up or a page.
struct Frame {
  enum Claim { All, Inside, None };  // which touches it keeps from what lies below; Inside = on the background

  const char* back = nullptr;  // the background picture
  Vec at = kScreenCentre;
  u8 dim = 0;  // opacity of the black behind it
  Text title{};
  std::optional<Vec> titleAt{};  // by default 20 below the middle of the background's top edge
  float titleSize = 20;
  int touch = 0;  // priority, also of `menu`
  Claim claim = All;
  const char* close = "c52";  // null: no close button
  Vec closeAt{769, 449};
  std::optional<float> closeInset{};  // instead: this far in from the background's top right corner
  int menuZ = 10000;
};

// A window in design points that takes touches while it is visible. Its own menus are asked before it.
class ModalLayer : public Layer {
 public:
  // What the close button does: the window leaves its parent.
  virtual void menuCloseCallback(Object* sender = nullptr);
  const MenuItem* wayOut() const { return closeButton; }
  bool onTouchBegan(const Touch& touch) override;

 protected:
  ModalLayer();  // an empty shell, for a window that calls `addFrame` once its files are there
  explicit ModalLayer(const Frame& frame);
  void addFrame(const Frame& frame);

  // Made by the frame; null where it has none.
  MyMenuNotPass* menu = nullptr;
  Sprite* background = nullptr;
  Label* titleLabel = nullptr;
  MenuItem* closeButton = nullptr;

 private:
  Frame::Claim claim_ = Frame::All;
};

// For a window that is asked for touches before others: none of those may hide it, whichever came first.
void keepInSight(Node* window);

ColourLayer* addDim(Node* parent, u8 opacity, int z = -1);  // black over the whole screen
