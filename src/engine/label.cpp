/*
 * Measures, wraps and draws text in the system's font. Each change runs layOut(): readLetters()
 * turns the text into letters with widths, breakLines() gives them lines, and the result is placed
 * in the box. draw() chooses a pixel size, has makeQuads() fetch the glyphs if that size is new,
 * and paints the quads. measureText() shares the first two steps, so it agrees with a Label
 * without markup.
 */
#include "engine/label.h"

#include "engine/fonts.h"
#include "engine/painter.h"
#include "engine/stand_ins.h"
#include "platform/log.h"
#include "platform/utf8.h"

namespace {

constexpr float kEmojiRoom = 1.4f;  // in font sizes
constexpr int kLargestGlyph = 128;  // in pixels; larger ones are stretched

struct Letter {
  char32_t character;
  float width;
  std::optional<Colour> colour;
  int emoji = 0;
  float x = 0;
  int line = 0;
};

struct Lines {
  std::vector<Letter> letters;
  std::vector<float> widths;

  float widest() const {
    // The small allowance keeps rounding noise from adding a point: 50.0004 stays 50 and doesn't
    // become 51.
    return widths.empty() ? 0 : std::ceil(*std::max_element(widths.begin(), widths.end()) - 1e-3f);
  }
};

float lineHeight(float fontSize) { return std::ceil(fontSize * fonts::lineHeight()); }

// The length of the piece of markup at the start of `rest`, or 0; a colour that it opens or closes goes to `colours`.
size_t readMarkup(std::string_view rest, std::vector<Colour>& colours) {
  for (std::string_view wrapper : {"begin@font @end", "begin@/font@end"}) {
    if (rest.starts_with(wrapper)) return wrapper.size();
  }
  constexpr std::string_view kClose = "</font>";
  if (rest.starts_with(kClose)) {
    if (!colours.empty()) colours.pop_back();
    return kClose.size();
  }
  if (!rest.starts_with("<font")) return 0;
  // Without a '>' in the first 64 bytes, npos + 1 wraps to 0 and the tag is empty, so the text is
  // shown as it is.
  std::string tag(rest.substr(0, rest.substr(0, 64).find('>') + 1));
  if (size_t hash = tag.find('#'); hash != tag.npos) {
    colours.push_back(Colour::hex(std::strtoul(tag.c_str() + hash + 1, nullptr, 16)));
  }
  return tag.size();
}

int emojiAt(std::string_view rest) {
  bool code = rest.size() >= 3 && rest[0] == '&' && (rest[1] == '1' || rest[1] == '2') && std::isdigit(u8(rest[2]));
  // "&17" gives 1 * 10 + 7 = 17. The lowest code is 10, so 0 is free to mean none.
  return code ? (rest[1] - '0') * 10 + rest[2] - '0' : 0;
}

std::vector<Letter> readLetters(std::string_view text, float size, bool bold, bool markup) {
  std::vector<Letter> letters;
  std::vector<Colour> colours;
  letters.reserve(text.size());
  for (size_t at = 0; at < text.size();) {
    if (size_t length = markup ? readMarkup(text.substr(at), colours) : 0) {
      at += length;
    } else if (int emoji = markup ? emojiAt(text.substr(at)) : 0) {
      // This character counts as outside any word, so a line may break on either side of an emoji.
      letters.push_back({0xFFFC, std::ceil(size * kEmojiRoom), {}, emoji});
      at += 3;
    } else {
      char32_t character = utf8::next(text, at);
      letters.push_back({character, fonts::advance(character, bold) * size});
      if (!colours.empty()) letters.back().colour = colours.back();
    }
  }
  return letters;
}

bool inWord(char32_t character) { return character > ' ' && character < 0x1100; }

bool mayBreakBetween(char32_t before, char32_t after) {
  constexpr std::u32string_view kNeverFirst = U"，。、！？：；）》」』】";
  return !(inWord(before) && inWord(after)) && kNeverFirst.find(after) == kNeverFirst.npos;
}

// Lines break between words, and anywhere in East Asian text or in a word that is too long for a line.
Lines breakLines(std::vector<Letter> letters, float wrapWidth) {
  Lines lines{std::move(letters)};
  auto& all = lines.letters;
  for (size_t begin = 0; begin < all.size();) {
    size_t end = begin, lastBreak = begin;
    float x = 0;
    for (; end < all.size() && all[end].character != '\n'; x += all[end++].width) {
      if (end > begin && mayBreakBetween(all[end - 1].character, all[end].character)) lastBreak = end;
      // Spaces may hang over the edge without causing a wrap. The test for end > begin leaves at
      // least one letter on each line, without which a width below one letter would loop for ever.
      if (wrapWidth > 0 && end > begin && all[end].character != ' ' && x + all[end].width > wrapWidth + 0.01f) {
        // With letters 1 wide and room for 5, "abc def" overflows at the "e" and goes back to the
        // "d". That letter already has a place on this line, but gets a new one in the next round.
        if (lastBreak > begin) end = lastBreak;
        break;
      }
      all[end].x = x;
      all[end].line = lines.widths.size();
    }
    bool wrapped = end < all.size() && all[end].character != '\n';
    // Spaces at a wrap don't count towards the width, or centred and right-aligned lines would
    // look shifted. Spaces before a newline or at the end of the text do count.
    size_t last = end;
    while (wrapped && last > begin && all[last - 1].character == ' ') --last;
    lines.widths.push_back(last > begin ? all[last - 1].x + all[last - 1].width : 0);
    begin = wrapped ? end : end + 1;
  }
  return lines;
}

void drawRims(Painter& painter, const auto& quads, const Label& label, float width) {
  for (const auto& [glyph, target, ownColour] : quads) {
    const auto rim = standIns::supplier()->rimOf(ownColour.value_or(label.colour()));
    for (Vec off : {Vec{-1, 0}, {1, 0}, {0, -1}, {0, 1}}) {
      if (!rim) break;
      painter.picture(*glyph.page, glyph.rect, {target.origin() + off * width, target.size()}, *rim, label.opacity());
    }
  }
}

}  // namespace

Size measureText(std::string_view text, float fontSize, std::string_view font, float wrapWidth) {
  Lines lines = breakLines(readLetters(text, fontSize, font == kBoldFont, false), wrapWidth);
  return {lines.widest(), lines.widths.size() * lineHeight(fontSize)};
}

void TextNode::setText(std::string text) {
  // Laying out would also discard the shown part, so setting the same text again keeps it.
  if (text == text_) return;
  text_ = std::move(text);
  layOut();
}

// Texts are measured at once, but only turned into quads when they are first drawn.
struct Label::Layout {
  struct Quad {
    fonts::Glyph glyph;
    Rect target;
    std::optional<Colour> colour;
  };

  Lines lines;
  Size whole;
  Rect textArea;
  std::vector<Emoji> emojis;
  std::vector<Quad> quads;
  int quadsPixelSize = 0;
};

Label::Label(std::string text, float fontSize, Size box, Align align, std::string_view font)
    : layout_(std::make_unique<Layout>()), fontSize_(fontSize), box_(box), align_(align), bold_(font == kBoldFont) {
  text_ = std::move(text);
  setAnchor(kCentre);
  // During construction a subclass's shownText() isn't in effect yet; a subclass that overrides it
  // has to lay out again itself.
  Label::layOut();
}

Label::~Label() = default;

void Label::setFontSize(float size) { fontSize_ = size, layOut(); }
void Label::setBox(Size box, Align align) { box_ = box, align_ = align, layOut(); }
void Label::setChatMarkup(bool on) { chatMarkup_ = on, layOut(); }
Rect Label::textArea() const { return layout_->textArea; }
const std::vector<Label::Emoji>& Label::emojis() const { return layout_->emojis; }

void Label::setShownPart(Rect fromTopLeft) {
  shownPart_ = fromTopLeft;
  // No drawn size is 0, so the next draw() makes the quads anew. The part lasts until the next
  // layOut().
  layout_->quadsPixelSize = 0;
  setContentSize(fromTopLeft.size());
}

std::string Label::emojiReport() const {
  std::string report;
  for (auto [id, at] : emojis()) report += strf("%s%d,%d,%d", report.empty() ? "" : "|", id, int(at.x), int(at.y));
  return report;
}

void Label::layOut() {
  // The fresh Layout also drops the old emojis and quads. `share` is 0, 0.5 or 1 of the free
  // width, for left, centre and right.
  Layout& layout = *layout_ = {breakLines(readLetters(shownText(), fontSize_, bold_, chatMarkup_), box_.width)};
  float line = lineHeight(fontSize_), share = int(align_) / 2.f;
  Size text(layout.lines.widest(), layout.lines.widths.size() * line);
  layout.whole = {box_.width > 0 ? box_.width : text.width, box_.height > 0 ? box_.height : text.height};
  // A text too high for its box starts at the top and runs over below.
  float fromTop = std::max(0.f, std::floor((layout.whole.height - text.height) / 2));
  // Two lines of 24 in a box 100 high leave 26 above and below. Text that is too high gets a
  // negative y.
  layout.textArea = {{(layout.whole.width - text.width) * share, layout.whole.height - fromTop - text.height}, text};
  for (Letter& letter : layout.lines.letters) {
    letter.x += std::floor((layout.whole.width - layout.lines.widths[letter.line]) * share);
    if (letter.emoji) layout.emojis.push_back({letter.emoji, {letter.x, fromTop + letter.line * line}});
  }
  shownPart_.reset();
  setContentSize(layout.whole);
}

Rect Label::drawnArea() const { return shownPart_ ? Rect({}, shownPart_->size()) : layout_->textArea; }

void Label::makeQuads(int pixelSize) {
  Layout& layout = *layout_;
  layout.quads.clear();
  layout.quadsPixelSize = pixelSize;
  float perPixel = fontSize_ / pixelSize, line = lineHeight(fontSize_);
  // The part is measured downwards, so its top() is its lower edge. For a part from 0 to 30 of a
  // label 100 high, y shifts by 30 - 100 = -70, which brings that edge to 0.
  Vec shift = shownPart_ ? Vec(-shownPart_->x, shownPart_->top() - layout.whole.height) : Vec{};
  for (const Letter& letter : layout.lines.letters) {
    if (letter.emoji) continue;
    // A copy, because the reference is good only until the next call; it also holds on to the
    // page.
    fonts::Glyph glyph = fonts::glyph(letter.character, pixelSize, bold_);
    Size size(glyph.rect.width * perPixel, glyph.rect.height * perPixel);
    Vec corner(letter.x, layout.textArea.top() - letter.line * line - (line + size.height) / 2);
    Rect whole(corner + shift, size), target = shownPart_ ? whole.cutWith(drawnArea()) : whole;
    if (target.empty()) continue;
    // Cuts the picture as the target was cut, in pixels and from the top. At 0.5 points per pixel,
    // losing 4 points at the top skips 8 rows.
    glyph.rect = {glyph.rect.x + (target.x - whole.x) / perPixel,
                  glyph.rect.y + (whole.top() - target.top()) / perPixel, target.width / perPixel,
                  target.height / perPixel};
    layout.quads.push_back({glyph, target, letter.colour});
  }
}

void Label::draw(Painter& painter) {
  if (opacity() == 0 || !(fontSize_ > 0)) return;
  // Glyphs are rendered near the size they have on the screen, in steps, so that zooming doesn't flood the atlas.
  const Transform& view = painter.transform;
  // The longer of the two transformed axes, so uneven scaling doesn't blur the text.
  float zoom = std::sqrt(std::max(view.a * view.a + view.b * view.b, view.c * view.c + view.d * view.d));
  // Steps of a quarter from 1 to 4: a zoom of 1.6 becomes 1.5, so a font size of 20 is rendered at
  // 30 pixels.
  zoom = zoom > 1 ? std::min(std::round(zoom * 4) / 4, 4.f) : 1;
  int pixelSize = std::clamp<float>(std::round(fontSize_ * zoom), 1, kLargestGlyph);
  if (pixelSize != layout_->quadsPixelSize) makeQuads(pixelSize);
  // All rims come before all letters, or a rim would cover part of the letter before it. They are
  // one glyph pixel wide up to 16 pixels, and a sixteenth of the font size above.
  if (standIns::supplier()) drawRims(painter, layout_->quads, *this, fontSize_ / std::min(pixelSize, 16));
  for (auto& [glyph, target, ownColour] : layout_->quads) {
    painter.picture(*glyph.page, glyph.rect, target, ownColour.value_or(colour()), opacity());
  }
}
