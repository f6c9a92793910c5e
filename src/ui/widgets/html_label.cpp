/*
 * Turns a small markup into rows of coloured labels. The HtmlLabel constructor hands its font,
 * size and known elements to the shared manager, which parses the markup into runs of text, each
 * with the attributes of its surrounding elements. The manager then cuts the runs into lines that
 * fit the width, and the constructor makes a label of each piece and stacks the lines. Font and
 * size live in the manager and are overwritten by each label, so they must be set before the
 * markup is laid out.
 */
#include "ui/widgets/html_label.h"

#include <tinyxml2.h>

#include "platform/log.h"
#include "platform/utf8.h"
#include "ui/kit/text.h"
#include "ui/widgets/string_utils.h"
#include "ui/widgets/text_fit.h"
#include "ui/widgets/xml_tree.h"

using DL::StringUtils;

namespace {

constexpr float kUsualWidth = 800;
// Elements are split by semicolons, and a tag from its attributes by commas. An attribute marked
// true also reaches text in nested elements; one marked false counts only for text directly inside
// its element.
constexpr const char* kElements =
    "font,color:true,size:true;a,href:true;img,href:false,width:false;widget,name:false,param:false,width:false";

RichText withText(const RichText& run, std::string_view text) {
  // The width is reset to 0, so that a piece does not count as a run of fixed width.
  return {run.names, run.values, std::string(text), 0, run.lineBreak};
}

Label* labelOfRun(const RichText& run, const std::string& font, float fontSize) {
  logDebug("rich text:%s", run.text.c_str());
  auto* label = make<Label>(run.text, fontSize, Size{}, Align::Left, font);
  bool widget = !run.attribute("widget_name").empty() && !run.attribute("widget_param").empty();
  // A run with both a widget name and a parameter keeps the label's default colour.
  if (!widget) label->setColour(colourOf(run.attribute("font_color")));
  label->setAnchor(kLeft);
  return label;
}

}  // namespace

std::string RichText::attribute(std::string_view name) const {
  // Names and values are parallel lists. An unknown name gives an index past the end and so an
  // empty text.
  size_t at = std::find(names.begin(), names.end(), name) - names.begin();
  return at < values.size() ? values[at] : "";
}

// Collects a parser's runs.
class HtmlChattingHandler : public tinyxml2::XMLVisitor {
 public:
  explicit HtmlChattingHandler(HtmlChattingParser& parser) : parser_(parser) {}

  bool VisitEnter(const tinyxml2::XMLElement& element, const tinyxml2::XMLAttribute*) override {
    open_.emplace_front(element);
    return true;
  }

  bool VisitExit(const tinyxml2::XMLElement&) override {
    if (open_.front().getName() == "br") parser_.runs_.push_back({.lineBreak = true});
    open_.pop_front();
    return true;
  }

  bool Visit(const tinyxml2::XMLText& text) override {
    if (open_.empty()) return true;
    RichText& run = parser_.runs_.emplace_back();
    run.text = DL::withoutBreaksAndTabs(text);
    for (const HtmlNode& definition : parser_.definitions_) {
      // Goes from the innermost element outwards, and takeAttributes skips a key that is already
      // set, so the nearest value wins. In a green font inside a red one, the text is green.
      for (const DL::XMLNode& element : open_) {
        if (element.getName() == definition.tag) takeAttributes(run, definition, element);
      }
    }
    return true;
  }

 private:
  void takeAttributes(RichText& run, const HtmlNode& definition, const DL::XMLNode& element) const {
    const bool innermost = &element == &open_.front();
    for (size_t i = 0; i < definition.names.size(); ++i) {
      // Keys join tag and attribute, such as "font_color", so equal attributes of different tags
      // stay apart.
      std::string key = definition.tag + "_" + definition.names[i];
      std::string value = element.getPropertyByName(definition.names[i]);
      if (value.empty() || !run.attribute(key).empty() || !(innermost || definition.values[i] == "true")) continue;
      if (innermost && definition.names[i] == "width") run.width = std::atof(value.c_str());
      run.names.push_back(std::move(key));
      run.values.push_back(std::move(value));
    }
  }

  HtmlChattingParser& parser_;
  std::list<DL::XMLNode> open_;  // innermost first
};

bool HtmlChattingParser::parserFile() {
  runs_.clear();
  if (markup_.empty()) return false;
  HtmlChattingHandler handler(*this);
  DL::visitXml(markup_, handler);
  return true;
}

HtmlChattingManager* HtmlChattingManager::sharedChattingManager() {
  static HtmlChattingManager manager;
  return &manager;
}

// Merges into what is known: a repeated tag is extended and a repeated attribute gets the new
// value. Each HtmlLabel can therefore pass the same text again without making duplicates.
void HtmlChattingManager::addHtmlDefinition(std::string_view definitions) {
  for (const std::string& definition : StringUtils::split(definitions, ";")) {
    auto parts = StringUtils::split(definition, ",");
    auto known =
        std::find_if(definitions_.begin(), definitions_.end(), [&](auto& each) { return each.tag == parts[0]; });
    HtmlNode& element = known != definitions_.end() ? *known : definitions_.emplace_back(HtmlNode{.tag = parts[0]});
    for (const std::string& part : std::span(parts).subspan(1)) {
      auto pair = StringUtils::split(part, ":");
      if (pair.size() != 2) continue;
      size_t at = std::find(element.names.begin(), element.names.end(), pair[0]) - element.names.begin();
      if (at == element.names.size()) element.names.push_back(pair[0]);
      // Keeps the values as long as the names, so the index is valid for a new attribute too.
      element.values.resize(element.names.size());
      element.values[at] = pair[1];
    }
  }
}

// The first piece belongs to the current line, and each later one starts a new line.
std::vector<RichText> HtmlChattingManager::getRichTexts(const RichText& run, float remaining, float maxWidth,
                                                        std::string_view font, float fontSize) {
  if (remaining == 0) remaining = maxWidth;
  // A run of fixed width is not cut. If it does not fit, an empty piece stays on this line and the
  // run moves to the next.
  if (run.width > 0) return remaining < run.width ? std::vector{withText(run, ""), run} : std::vector{run};

  std::vector<RichText> pieces;
  std::string_view rest = run.text;
  for (std::string_view fitting; (fitting = fittingStart(rest, remaining, fontSize, font)).size() < rest.size();) {
    if (fitting.empty()) logInfo("warning. tempWidth = %f is too low", remaining);
    // A line ends one character early, but a whole line takes at least one.
    int characters = fitting.empty() ? 1 : std::max<int>(utf8::length(fitting) - 1, remaining >= maxWidth);
    // Characters are counted in UTF-8, but the view is shortened by the piece's bytes.
    rest.remove_prefix(pieces.emplace_back(withText(run, utf8::substr(rest, 0, characters))).text.size());
    remaining = maxWidth;
  }
  pieces.push_back(withText(run, rest));
  return pieces;
}

HtmlRichText HtmlChattingManager::getHtmlRichTexts(std::string markup, float maxWidth) const {
  StringUtils::replaceStr(markup, "\n", "<br/>");
  // XML needs a single root, and with this one loose text also has an element around it.
  HtmlChattingParser parser("<?xml version='1.0' encoding='UTF-8'?><ChatCont>" + markup + "</ChatCont>");
  parser.setSensltiveHtmlNodes(definitions_);
  parser.parserFile();

  HtmlRichText result;
  float used = 0;
  for (const RichText& run : parser.runs()) {
    std::string ownSize = run.attribute("font_size"), ownFont = run.attribute("font_name");
    float size = ownSize.empty() ? size_ : std::atoi(ownSize.c_str());
    const std::string& font = ownFont.empty() ? font_ : ownFont;
    // The empty run after a break opens the new line, even if no text follows.
    auto pieces =
        run.lineBreak ? std::vector{run, RichText{}} : getRichTexts(run, maxWidth - used, maxWidth, font, size);
    for (const RichText& piece : pieces) {
      if (result.lines.empty() || &piece != &pieces.front()) result.lines.emplace_back();
      result.lines.back().push_back(piece);
    }
    // After a cut only the last piece is on the current line. At 200 used, an uncut run 80 wide
    // gives 280, while a cut one whose last piece is 80 wide gives 80.
    used = (pieces.size() > 1 ? 0 : used) + measureText(pieces.back().text, size, font).width;
  }
  return result;
}

HtmlLabel::HtmlLabel(std::string markup, const std::string& font, float fontSize, Size size, Align) {
  auto* manager = HtmlChattingManager::sharedChattingManager();
  manager->setRichTextFont(font);
  manager->setRichTextSize(fontSize);
  manager->addHtmlDefinition(kElements);
  const float width = size.width > 0 ? size.width : kUsualWidth;
  HtmlRichText text = manager->getHtmlRichTexts(std::move(markup), width);
  logDebug("line:%d", text.lineCount());

  // Downwards from 0 at first, since the height is known only at the end.
  int height = 0;
  for (const auto& line : text.lines) {
    std::vector<Label*> labels;
    int lineHeight = 0, x = 0;
    for (const RichText& run : line) {
      // All labels of a line are made before any is placed, because the tallest decides where the
      // line's middle is.
      lineHeight = std::max<int>(lineHeight, labels.emplace_back(labelOfRun(run, font, fontSize))->height());
    }
    for (Label* label : labels) x += add(label, {x, -height - lineHeight / 2})->width();
    height += lineHeight;
  }
  for (Node* label : children()) label->setY(label->position().y + height);
  setContentSize({width, height});
}
