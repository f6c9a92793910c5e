#pragma once

#include "engine/node.h"
#include "engine/texture.h"

enum class Align { Left, Centre, Right };

inline constexpr const char* kBoldFont = "DroidSans-Bold";  // any other name means the default font

// The size that a Label of this text would have; with a `wrapWidth`, that of its wrapped lines.
Size measureText(std::string_view text, float fontSize, std::string_view font = kBoldFont, float wrapWidth = 0);

// What all kinds of label share. The size is right at once after every change, also off stage.
class TextNode : public Node {
 public:
  const std::string& text() const { return text_; }
  virtual void setText(std::string text);

 protected:
  virtual void layOut() = 0;

  std::string text_;
};

// Text in the system's font, placed by its centre.
class Label : public TextNode {
 public:
  struct Emoji {
    int id;  // 10 to 29
    Vec at;  // the top left corner of its room, from the label's top left corner, y downwards
  };

  // In a `box` the text wraps at its width and is centred in its height; a height of 0 means as needed.
  Label(std::string text, float fontSize, Size box = {}, Align align = Align::Centre,
        std::string_view font = kBoldFont);
  ~Label() override;

  float fontSize() const { return fontSize_; }
  void setFontSize(float size);
  Size box() const { return box_; }
  void setBox(Size box, Align align);
  Rect textArea() const;                // what the lines cover, in the label's own points
  void setShownPart(Rect fromTopLeft);  // cuts the label to this part, which becomes its size

  // Chat: the text may hold <font color='#RRGGBB'> runs, the wrapper "begin@font @end" … "begin@/font@end", and the
  // emoji codes "&10" to "&29", for which room is left.
  void setChatMarkup(bool on);
  const std::vector<Emoji>& emojis() const;
  std::string emojiReport() const;  // "id,x,y|id,x,y"

  void draw(Painter& painter) override;
  Rect drawnArea() const override;

 protected:
  void layOut() override;
  virtual const std::string& shownText() const { return text_; }

 private:
  struct Layout;

  void makeQuads(int pixelSize);

  std::unique_ptr<Layout> layout_;
  std::optional<Rect> shownPart_;
  float fontSize_;
  Size box_;
  Align align_;
  bool bold_, chatMarkup_ = false;
};

// Text in a bitmap font ("fonts/x.fnt"), placed by its centre. Without its font it is empty.
class BitmapLabel : public TextNode {
 public:
  struct Font;

  BitmapLabel(std::string text, std::string_view fontFile);
  void draw(Painter& painter) override;

 private:
  void layOut() override;

  std::shared_ptr<const Font> font_;
};

// Text from a picture of equal cells, placed by its lower left corner.
class DigitLabel : public TextNode {
 public:
  DigitLabel(std::string text, std::string_view pictureFile, Size cell, char first = '0');
  void draw(Painter& painter) override;

 private:
  void layOut() override;

  Ref<Texture> texture_;
  Size cell_;
  char first_;
};
