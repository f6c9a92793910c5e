#pragma once

#include "engine/label.h"
#include "engine/layer.h"
#include "engine/sprite.h"

class TextField;

// The widgets of the card payment and the older account forms. They are no nodes: each puts a few on the layer that
// it is given, and must not be used once that layer is gone. The layer's owner hands them the touches.
// Their points count from the top left of the 800 x 480 design, y downwards.

inline constexpr float kOffScreen = -1000;  // an x at which a widget is out of sight and reach

// Which point of a widget stands at its position.
enum KitAlign {
  kAlignTopLeft,
  kAlignLeft,
  kAlignBottomLeft,
  kAlignTop,
  kAlignCentre,
  kAlignBottom,
  kAlignTopRight,
  kAlignRight,
  kAlignBottomRight,
};

Vec kitPoint(const Touch& touch);
bool strictlyInside(const Rect& area, Vec point);

class KitWidget {
 public:
  using Str = const std::string&;

  KitWidget() = default;
  KitWidget(const KitWidget&) = delete;
  virtual ~KitWidget() = default;

  void setPosition(float x, float y);
  void setPosition(Vec at) { setPosition(at.x, at.y); }
  void move(float dx, float dy) { setPosition(at_.x + dx, at_.y + dy); }
  void hide() { setPosition(kOffScreen, 0); }
  Vec position() const { return at_; }
  float getX() const { return at_.x; }
  float getY() const { return at_.y; }
  void remove(Node* layer);
  void reorderChild(Node* layer, int z);

 protected:
  virtual void place();  // by default all nodes stand at the position
  Sprite* addPicture(Node* layer, bool isFrame, Str name);
  Label* addLabel(Node* layer, Str text, Str font, float size, Colour colour);
  Rect areaOf(const Node* picture) const;  // centred on the position

  std::vector<Node*> nodes_;

 private:
  Vec at_;
};

class MyImage : public KitWidget {
 public:
  MyImage(Node* layer, bool isFrame, Str picture) : sprite_(addPicture(layer, isFrame, picture)) {}

  void setAnchor(int align);
  void setScale(float x, float y) { sprite_->setScaleXY(x, y); }
  float getWidth() const { return sprite_->width(); }
  float getHeight() const { return sprite_->height(); }
  Rect area() const { return areaOf(sprite_); }

 private:
  Sprite* sprite_;
};

class MyLabel : public KitWidget {
 public:
  MyLabel(Node* layer, Str text, Str font, float size, Colour colour, int align);

  void setText(Str text) { label_->setText(text); }
  void setAlpha(int alpha) { label_->setOpacity(alpha & 255); }
  float getWidth() const { return label_->width(); }
  float getHeight() const { return label_->height(); }

 private:
  Label* label_;
};

class MyButton : public KitWidget {
 public:
  MyButton(Node* layer, bool areFrames, Str normal, Str pressed, Str disabled, Str caption, Str font, float size,
           Colour colour);

  bool isTouch(float x, float y) const;
  bool setTouch(float x, float y);  // looks pressed while the point is on it; (-1, -1) lets go
  void setNoTouch(bool disabled);
  void setScale(float x, float y);  // of the pictures, not of the caption

 private:
  void showLook();

  Sprite *normal_, *pressed_, *disabled_;
  bool noTouch = false, isPressed = false;
};

class MyCheckBox : public KitWidget {
 public:
  MyCheckBox(Node* layer, bool areFrames, Str selected, Str unselected, Str caption, Str font, float size,
             Colour colour);

  bool isSelected() const { return selected_->visible(); }
  void setSelect(bool selected);
  bool isTouch(float x, float y) const;  // on the box or its caption

 private:
  void place() override;

  Sprite *selected_, *unselected_;
  Label* caption_;
};

// A text that changes colour under the finger.
class MyLink : public KitWidget {
 public:
  MyLink(Node* layer, Str text, Str font, float size, Colour colour, Colour pressedColour, int align);

  void setText(Str text) { label_->setText(text); }
  void setAlpha(int alpha) { label_->setOpacity(alpha & 255); }
  bool isTouch(float x, float y) const;
  bool setTouch(float x, float y);

 private:
  Label* label_;
  Colour colour_, pressedColour_;
};

// Keeps a field's text from running out of it sideways.
class MyTextLab : public Node {
 public:
  std::optional<Rect> clipRect() const override;

  float left = 0, clipWidth = 0;
};

// A text field.
class MyText : public KitWidget {
 public:
  MyText(Node* layer, bool isFrame, Str background, Str font, float size, Colour colour, bool password);
  // One of several lines.
  MyText(Node* layer, bool isFrame, Str background, Str font, float size, Colour colour, float width, float height);

  void setText(Str text);
  const std::string& getText() const { return text_; }  // as of the last refresh
  void openEditer(int limit = 0);
  void flush();  // once a frame; refreshes now and then
  void refresh();
  Rect area() const { return areaOf(background_); }
  bool isTouch(float x, float y) const { return strictlyInside(area(), {x, y}); }

 private:
  void place() override;

  TextField* input_;
  Sprite* background_;
  MyTextLab* clip_;
  Label* label_;
  std::string text_;
  int framesSinceRefresh_ = 0;
  bool isPassword, isMultiline = false;
};

// Named rows of pictures, of which one plays.
class MyAnim {
 public:
  using Str = const std::string&;

  void defineAction(Str name, Str picture, bool isFrame, Node* layer);  // adds a picture to the action
  void setAction(Str name, bool loop);
  void setSpeed(int ticksPerPicture) { speed = ticksPerPicture; }
  void tick();
  bool isEnd() const;

  void setPosition(float x, float y);
  void move(float dx, float dy) { setPosition(at_.x + dx, at_.y + dy); }
  float getX() const { return at_.x; }
  float getY() const { return at_.y; }
  void remove(Node* layer);
  void reorderChild(Node* layer, int z);

  static bool equals(std::string_view a, std::string_view b) { return a == b; }
  static bool isInString(std::string_view text, std::string_view part) { return text.find(part) != text.npos; }
  static int abs(int number) { return std::abs(number); }

 private:
  using Pictures = std::deque<MyImage>;

  void show(Pictures* action, size_t index);

  std::map<std::string, Pictures> actions_;
  Pictures* action_ = nullptr;
  size_t index_ = 0;
  Vec at_;
  int speed = 1, ticks_ = 0;
  bool isLoop = false;
};
