#include "management/announcements/markup.h"

#include "config/texts.h"
#include "ui/kit/text.h"

namespace management {
namespace {

constexpr size_t kSeparatorLength = 105, kLongestPiece = 120, kNowhere = std::string_view::npos;
constexpr Colour kPlain{255, 255, 176};

std::string getWord(std::string text) {
  for (size_t open, close; (close = text.find('>')) != kNowhere && (open = text.find('<')) < close;) {
    text.erase(open, close - open + 1);
  }
  TextTools::replaceStr(text, "nbsp;", "   ");
  return text;
}

Colour getColor(std::string_view run) {
  const size_t mark = run.find("color:");
  if (mark == kNowhere || mark + 14 > run.size()) return kPlain;
  const std::string digits(run.substr(mark + 8, 6));
  return digits.find_first_not_of("0123456789abcdefABCDEF") == kNowhere ? colourOf("0x" + digits) : kPlain;
}

Announcement::Paragraph paragraphOf(std::string_view markup) {
  Announcement::Paragraph paragraph;
  for (size_t open, close; (close = markup.find("</span>")) != kNowhere && (open = markup.find("<span")) < close;) {
    const std::string_view run = markup.substr(open, close - open);
    for (std::string text = getWord(std::string(run)); !text.empty();) {
      const size_t cut =
          text.size() > kLongestPiece ? std::max(1, TextTools::cutStrSize(text, kLongestPiece)) : text.size();
      paragraph.texts.push_back(text.substr(0, cut));
      paragraph.colours.push_back(getColor(run));
      text.erase(0, cut);
    }
    markup.remove_prefix(close + 1);
  }
  return paragraph;
}

}  // namespace

std::vector<Announcement> readAnnouncements(std::string_view content) {
  const auto pieces = TextTools::mySplitStr(content.substr(0, content.find('\0')), std::string(kSeparatorLength, '-'));
  std::vector<Announcement> all;
  for (size_t i = 0; i + 1 < pieces.size(); i += 2) {
    Announcement& one = all.emplace_back();
    if (const auto header = TextTools::mySplitStr(pieces[i], "$$"); header.size() > 1) one.title = header[1];
    one.markup = pieces[i + 1];
    const auto body = TextTools::mySplitStr(one.markup, "<p>");
    for (size_t p = 1; p < body.size(); ++p) one.paragraphs.push_back(paragraphOf(body[p]));
  }
  return all;
}

}  // namespace management
