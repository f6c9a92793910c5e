#pragma once

#include "engine/label.h"
#include "engine/sprite.h"

// A stretch of text with the attributes that the elements around it give it.
struct RichText {
  std::vector<std::string> names;  // tag and attribute, such as "font_color"
  std::vector<std::string> values;
  std::string text;
  float width = 0;  // 0: as wide as the text
  bool lineBreak = false;

  std::string attribute(std::string_view name) const;  // empty if it has none
};

// An element that gives its text attributes.
struct HtmlNode {
  std::vector<std::string> names;
  std::vector<std::string> values;  // "true": text in nested elements has the attribute too
  std::string tag;
};

struct HtmlRichText {
  int lineCount() const { return lines.size(); }

  std::vector<std::vector<RichText>> lines;
};

// Turns an XML text into runs.
class HtmlChattingParser {
 public:
  explicit HtmlChattingParser(std::string markup) : markup_(std::move(markup)) {}

  const std::vector<HtmlNode>& getSensltiveHtmlNodes() const { return definitions_; }
  void setSensltiveHtmlNodes(std::vector<HtmlNode> definitions) { definitions_ = std::move(definitions); }
  bool parserFile();  // false for empty markup
  const std::vector<RichText>& runs() const { return runs_; }

 private:
  friend class HtmlChattingHandler;

  std::vector<RichText> runs_;
  std::string markup_;
  std::vector<HtmlNode> definitions_;
};

// Knows the base font and the elements, and breaks markup into lines.
class HtmlChattingManager {
 public:
  static HtmlChattingManager* sharedChattingManager();

  void setRichTextFont(std::string name) { font_ = std::move(name); }
  void setRichTextSize(float size) { size_ = size; }
  // "tag,attribute:inherited,…;tag,…". What is said of a known tag is merged in.
  void addHtmlDefinition(std::string_view definitions);

  HtmlRichText getHtmlRichTexts(std::string markup, float maxWidth) const;
  // The pieces of a run: the first for the `remaining` width (0: a whole line), each further one for a new line.
  static std::vector<RichText> getRichTexts(const RichText& run, float remaining, float maxWidth, std::string_view font,
                                            float fontSize);

 private:
  float size_ = 16;
  std::string font_ = "HelveticaNeue-CondensedBold";
  std::vector<HtmlNode> definitions_;
};

// Text with `font`, `a`, `img`, `widget` and `br` elements as wrapped lines of coloured labels. Links can't be tapped.
class HtmlLabel : public Sprite {
 public:
  // Only the width of `size` counts; 0 means 800.
  HtmlLabel(std::string markup, const std::string& font, float fontSize, Size size = {}, Align unused = Align::Left);
};
