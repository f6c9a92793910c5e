#include "ui/widgets/markup_text.h"

#include "config/lookups/chat_lookups.h"
#include "config/texts.h"
#include "engine/sprite.h"
#include "platform/log.h"
#include "platform/utf8.h"
#include "state/chat_markup.h"
#include "ui/kit/text.h"
#include "ui/widgets/menus.h"
#include "ui/widgets/scroll_views.h"
#include "ui/widgets/text_fit.h"

namespace {

constexpr int kArenaTopThreeEvent = 27;
constexpr size_t kFieldsWithRank = 6;
constexpr float kLinkFontSize = 15;
constexpr const char *kNameColour = "#20EF4C", *kWordColour = "#FFFFFF", *kErrorColour = "#FF0000";

// A piece of a run. It knows whom its link goes to, so that nothing is left behind when it is gone.
struct RunItem : LabelItem {
  explicit RunItem(Label* label) : LabelItem(label, TapCallback::unowned(hrefDispatcher::menuItemCallback)) {}
  // Text that is no link keeps its colour, though it can't be tapped.
  void visit(Painter& painter) override { MenuItem::visit(painter); }
  LinkCallback onLink;
};
using Line = std::vector<RunItem*>;

RunItem* itemOf(std::string_view piece, const ChatCont& run, float fontSize, const LinkCallback& onLink, Colour usual) {
  auto* label = make<Label>(std::string(piece), fontSize);
  auto* item = make<RunItem>(label);
  if (run.link.empty()) {
    item->setEnabled(false);
  } else {
    item->add(make<Label>(run.link, kLinkFontSize), {}, 0, MarkupTexts::kLinkTag)->setVisible(false);
    item->onLink = onLink;
  }
  label->setColour(run.colour.empty() ? usual : colourOf("0x" + run.colour.substr(1, 6)));
  return item;
}

Sprite* stackUpwards(const std::vector<Line>& lines, float lineGap) {
  auto* container = make<Sprite>();
  Menu* menu = container->add(make<InScrollView<MyMenu>>(), {});
  menu->setAnchor(kBottomLeft);
  Size size;
  for (auto line = lines.rbegin(); line != lines.rend(); ++line) {
    if (line->empty()) continue;
    float x = 0;
    for (RunItem* item : *line) {
      item->setAnchor(kBottomLeft);
      x += menu->add(item, {x, size.height})->width();
    }
    size = {std::max(size.width, x), size.height + lineGap + line->front()->height()};
  }
  container->setContentSize(size);
  return container;
}

std::string inColour(const char* colour, const std::string& text) {
  return strf("<font color='%s'>%s</font>", colour, text.c_str());
}

std::string rankText(const std::string& rank) {
  if (rank == "1") return gameText("athletics.topthree.text2");
  if (rank == "2") return gameText("athletics.topthree.text3");
  return rank == "3" ? gameText("athletics.topthree.text4") : "";
}

std::string reportLine(std::vector<std::string> fields, int event) {
  const bool arena = event == kArenaTopThreeEvent;
  const bool ranked = arena && fields.size() == kFieldsWithRank;
  fields.resize(std::max(fields.size(), kFieldsWithRank));
  const std::string& first = fields[arena ? 3 : 2];
  const std::string& second = fields[arena ? 4 : 3];
  const std::string argument = arena ? fields[1] + "," + fields[2] : fields[1];
  const char* linkKey = ranked ? "athletics.topthree.text5" : arena ? "tower.enter.notice38" : "tower.enter.notice34";

  std::string line = (ranked ? "" : fields[0]) + "[" + inColour(kNameColour, first) +
                     inColour(kWordColour, gameText(ranked ? "athletics.topthree.text1" : "chat.battle")) +
                     inColour(kNameColour, second);
  if (ranked) line += inColour(kWordColour, "," + rankText(fields[5]));
  line += "]" + strf("<a href='event:%d,%s'>", event, argument.c_str()) + gameText(linkKey) + "</a>";
  if (first.empty() || second.empty()) line += "(" + inColour(kErrorColour, gameText("chat.battleerror")) + ")";
  return line;
}

}  // namespace

std::vector<ChatCont> MarkupTexts::getChatXmlData(std::string_view markup) {
  std::string text(markup);
  logDebug("getChatXmlData=%s", text.c_str());
  return config::markupRuns(text);
}

std::vector<ChatCont> MarkupTexts::getReportData(std::string_view descriptor, int, int event) {
  std::string text = chat::escaped(std::string(descriptor));
  logDebug("report descriptor=%s", text.c_str());
  auto fields = TextTools::mySplit(text, ',');
  if (fields.size() < 2) return config::markupRuns(text);
  std::string line = reportLine(std::move(fields), event);
  logDebug("getReportData=%s", line.c_str());
  return config::markupRuns(line);
}

Sprite* MarkupTexts::getChatSprite(const std::vector<ChatCont>& runs, float fontSize, LinkCallback onLink,
                                   float maxWidth, float lineGap, Colour defaultColour) {
  std::vector<Line> lines(1);
  float x = 0;
  for (const ChatCont& run : runs) {
    for (std::string_view rest = run.text; !rest.empty();) {
      std::string_view piece = fittingStart(rest, maxWidth - x, fontSize);
      if (piece.empty() && !lines.back().empty()) {
        lines.emplace_back();
        x = 0;
        continue;
      }
      if (piece.empty()) piece = utf8::substr(rest, 0, 1);  // a line too narrow for one character
      x += lines.back().emplace_back(itemOf(piece, run, fontSize, onLink, defaultColour))->width();
      rest.remove_prefix(piece.size());
    }
  }
  return stackUpwards(lines, lineGap);
}

void hrefDispatcher::menuItemCallback(Object* sender) {
  auto* item = dynamic_cast<RunItem*>(sender);
  if (auto* link = item ? item->child<Label>(MarkupTexts::kLinkTag) : nullptr) item->onLink(link->text());
}
