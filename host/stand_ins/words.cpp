// Words are drawn upright and in the window's own pixels, however their picture is stretched, turned or mirrored.
#include "engine/fonts.h"
#include "engine/painter.h"
#include "host/stand_ins/painter.h"
#include "platform/utf8.h"

namespace standIns {
namespace {

// In pixels; larger letters are stretched from this size.
constexpr int kLargestGlyph = 160;

// The room that words may take, as shares of their picture.
struct Lettering {
  // across and high limit the size by the picture's width and height, largest limits it in points
  // before zoom, and down is the middle of the words, measured from the top.
  float across = 0.86f, high = 0.62f, largest = 22, down = 0.5f;
};

Lettering letteringOf(Kind kind) {
  switch (kind) {
    case Kind::Scene: return {0.6f, 0.2f, 96};
    case Kind::Building: return {0.9f, 0.26f, 30, 0.9f};
    case Kind::Figure: return {1.2f, 0.3f, 26, 0.72f};
    case Kind::Icon: return {0.66f, 0.44f, 40};
    case Kind::Head: return {0.7f, 0.52f, 64};
    case Kind::Item: return {0.6f, 0.42f, 64, 0.46f};  // the game writes counts and names round it
    case Kind::Title: return {1.05f, 0.88f, 60};
    case Kind::Mark: return {0.8f, 0.7f, 30};
    case Kind::Button: return {0.8f, 0.5f, 26};
    default: return {};
  }
}

// Arrows and troops use their words for painting, and icons and marks paint their signs, so
// writing these too would show them twice.
bool areWritten(const Subject& s) {
  const bool signsArePainted = s.kind == Kind::Icon || s.kind == Kind::Mark;
  return !s.words.empty() && s.kind != Kind::Arrow && s.kind != Kind::Troop && !(signsArePainted && isSign(s.words));
}

float emsOf(std::string_view text) {
  float ems = 0;
  for (size_t at = 0; at < text.size();) ems += fonts::advance(utf8::next(text, at), true);
  return ems;
}

void writeLine(Painter& painter, std::string_view text, Vec middle, float size, Colour colour, u8 opacity) {
  // Large letters come in steps, so that zooming doesn't flood the atlas.
  const int pixelSize = std::clamp<int>(size < 32 ? std::lround(size) : std::lround(size / 4) * 4, 1, kLargestGlyph);
  const float zoom = size < 32 ? 1 : size / pixelSize;
  size = pixelSize * zoom;
  // The pen stands at the upper left of the line, and y grows upwards here, unlike in the
  // painters' canvas.
  Vec pen(middle.x - emsOf(text) * size / 2, std::round(middle.y + size * fonts::lineHeight() / 2));
  for (size_t at = 0; at < text.size();) {
    const char32_t letter = utf8::next(text, at);
    if (const fonts::Glyph& glyph = fonts::glyph(letter, pixelSize, true); glyph.page) {
      const Size shown(glyph.rect.width * zoom, glyph.rect.height * zoom);
      // Only the drawn position is rounded; the pen keeps its fractions, so that rounding errors
      // don't add up along the line.
      painter.picture(*glyph.page, glyph.rect, {{std::round(pen.x), pen.y - shown.height}, shown}, colour, opacity);
    }
    pen.x += fonts::advance(letter, true) * size;
  }
}

void writeOutlined(Painter& painter, std::string_view text, Vec middle, float size, Colour colour, u8 opacity) {
  const float edge = std::max(1.f, std::round(size / 24));
  // Dark, fainter copies go underneath, so the letters themselves must be written last.
  for (Vec off : {Vec{-1, 0}, {1, 0}, {0, 1}, {-1, -1}, {1, -1}}) {
    writeLine(painter, text, middle + off * edge, size, {26, 16, 10}, opacity * 3 / 4);
  }
  writeLine(painter, text, middle, size, colour, opacity);
}

void writeWords(Painter& painter, const Subject& s, const Rect& window, float zoom, Colour colour, u8 opacity) {
  const Lettering room = letteringOf(s.kind);
  // Only a title's words take the row's colour. In other kinds that colour belongs to the picture,
  // and words in it would vanish into their ground.
  const Tint ink = s.kind == Kind::Title ? s.tintOr(0xFFE08CFF) : s.kind == Kind::Scene ? Tint(0xFFE08CFF) : kPaper;
  colour = {ink.r * colour.r, ink.g * colour.g, ink.b * colour.b};
  const Vec middle(window.centre().x, window.top() - window.height * s.look.down.value_or(room.down));
  // The lower bound keeps the division below away from zero.
  const float ems = std::max(emsOf(s.words), 0.5f);
  // Judged by the look's own shape, so that stretching a picture doesn't switch the direction of
  // its words.
  const bool downwards = s.look.height > 2 * s.look.width && ems >= 2;
  const auto [along, across] = downwards ? Vec(window.height, window.width) : window.size().corner();
  // The tightest limit wins. A button of 200 by 60 at zoom 1 with 4 ems of words allows 200 * 0.8
  // / 4 = 40 across, 60 * 0.5 = 30 in height and 26 at most, so the size is 26.
  const float size = std::min({along * room.across / ems, across * room.high, room.largest * zoom});
  if (!downwards) return writeOutlined(painter, s.words, middle, size, colour, opacity);

  // Starts above the middle by half the column: with 3 ems the letters stand one size above it, on
  // it and one below.
  Vec pen = middle + Vec(0, (ems - 1) * size / 2);
  for (size_t at = 0; at < s.words.size(); pen.y -= size) {
    const size_t from = at;
    utf8::next(s.words, at);
    writeOutlined(painter, s.words.substr(from, at - from), pen, size, colour, opacity);
  }
}

}  // namespace

void drawWords(Painter& painter, const Subject& subject, const Rect& area, Colour colour, u8 opacity) {
  // Looked up once, so the variable must be set before the first words are drawn.
  static const bool showsNames = std::getenv("PICTURE_NAMES");
  if (opacity == 0 || !(showsNames || areWritten(subject))) return;
  // With the transform taken away, everything below works in window pixels. It must be put back at
  // the end, so nothing in between may return early.
  const Transform view = std::exchange(painter.transform, {});
  if (const Rect window = view(area); !window.empty()) {
    // The smaller stretch of the two axes counts, so words on a picture widened 3 times and
    // heightened 2 times grow by 2.
    const float zoom = std::min(std::hypot(view.a, view.b), std::hypot(view.c, view.d));
    if (areWritten(subject)) writeWords(painter, subject, window, zoom, colour, opacity);
    if (showsNames) {
      constexpr float kSize = 11;
      const Vec middle(window.x + emsOf(subject.stem) * kSize / 2 + 2, window.top() - kSize * 0.6f);
      writeOutlined(painter, subject.stem, middle, kSize, kWhite, opacity);
    }
  }
  painter.transform = view;
}

}  // namespace standIns
