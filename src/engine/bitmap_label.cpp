#include "engine/files.h"
#include "engine/fonts.h"
#include "engine/label.h"
#include "engine/painter.h"
#include "engine/stand_ins.h"
#include "platform/log.h"
#include "platform/utf8.h"

struct BitmapLabel::Font {
  struct Character {
    Rect rect;
    Vec offset;  // from the pen at the top of the line, y downwards
    float advance;
  };

  float lineHeight = 0;
  Ref<Texture> page;  // none in a stand-in, which borrows the system's font
  std::unordered_map<char32_t, Character> characters;
};

namespace {

using Font = BitmapLabel::Font;

// The text after `key=` in a line of a font file.
std::string field(std::string_view line, const std::string& key) {
  size_t at = line.find(" " + key + "=");
  if (at == line.npos) return "";
  line.remove_prefix(at + key.size() + 2);
  return std::string(line.starts_with('"') ? line.substr(1, line.find('"', 1) - 1) : line.substr(0, line.find(' ')));
}

// Lines of words and key=value pairs: "common", one "page" that names the picture, and a "char" for each character.
std::shared_ptr<Font> decodeFont(std::string_view text, const std::string& folder) {
  auto font = std::make_shared<Font>();
  for (size_t at = 0, end; at < text.size(); at = end + 1) {
    end = std::min(text.find('\n', at), text.size());
    std::string_view line = text.substr(at, end - at);
    auto number = [&](const char* key) { return std::clamp(std::atol(field(line, key).c_str()), -9999L, 0x10FFFFL); };
    if (line.starts_with("common ")) font->lineHeight = number("lineHeight");
    if (line.starts_with("page ") && !font->page) font->page = textures::load(folder + field(line, "file"));
    if (line.starts_with("char ")) {
      font->characters[number("id")] = {{number("x"), number("y"), number("width"), number("height")},
                                        {number("xoffset"), number("yoffset")},
                                        float(number("xadvance"))};
    }
  }
  return font->page && font->lineHeight > 0 ? font : nullptr;
}

std::shared_ptr<const Font> loadFont(const std::string& file) {
  static auto& loaded = *new std::map<std::string, std::shared_ptr<Font>>;
  auto& font = loaded[file];
  if (font) return font;
  if (auto text = files::read(file)) font = decodeFont(*text, file.substr(0, file.rfind('/') + 1));
  if (font) return font;
  if (standIns::supplier()) return std::make_shared<Font>(Font{standIns::supplier()->sizeOf(file).height});
  logInfo("%s is no bitmap font", file.c_str());
  return nullptr;
}

void drawSystemGlyph(Painter& painter, char32_t character, float size, Vec topLeft, const Node& look) {
  const fonts::Glyph& glyph = fonts::glyph(character, size * 2, true);
  if (!glyph.page) return;
  Rect target(topLeft.x, topLeft.y - glyph.rect.height / 2, glyph.rect.width / 2, glyph.rect.height / 2);
  // The real figures have a dark rim, and the game counts on it to be read on any ground.
  const float rim = size / 14;
  for (Vec off : {Vec{-rim, rim}, {rim, rim}, {-rim, -rim}, {rim, -rim}}) {
    painter.picture(*glyph.page, glyph.rect, {target.origin() + off, target.size()}, kBlack, look.opacity() * 2 / 3);
  }
  painter.picture(*glyph.page, glyph.rect, target, look.colour(), look.opacity());
}

// Calls `visit` with each character and its pen, from the top left downwards; returns the size of the text.
Size walk(const Font& font, std::string_view text, const std::function<void(char32_t, Vec)>& visit) {
  Vec pen;
  float widest = 0;
  for (size_t at = 0; at < text.size();) {
    char32_t character = utf8::next(text, at);
    auto known = font.characters.find(character);
    if (character == '\n') {
      pen = {0, pen.y + font.lineHeight};
    } else if (!font.page || known != font.characters.end()) {
      if (visit) visit(character, pen);
      pen.x +=
          font.page ? known->second.advance : std::round(fonts::advance(character, true) * font.lineHeight * 0.85f);
      widest = std::max(widest, pen.x);
    }
  }
  return {widest, text.empty() ? 0 : pen.y + font.lineHeight};
}

}  // namespace

BitmapLabel::BitmapLabel(std::string text, std::string_view fontFile) : font_(loadFont(std::string(fontFile))) {
  text_ = std::move(text);
  setAnchor(kCentre);
  BitmapLabel::layOut();
}

void BitmapLabel::layOut() { setContentSize(font_ ? walk(*font_, text_, {}) : Size{}); }

void BitmapLabel::draw(Painter& painter) {
  if (!font_) return;
  walk(*font_, text_, [&](char32_t character, Vec pen) {
    Vec topLeft(pen.x, height() - pen.y);
    if (!font_->page) return drawSystemGlyph(painter, character, font_->lineHeight * 0.85f, topLeft, *this);
    auto& [rect, offset, advance] = font_->characters.at(character);
    Rect target({topLeft.x + offset.x, topLeft.y - offset.y - rect.height}, rect.size());
    painter.picture(*font_->page, rect, target, colour(), opacity());
  });
}

DigitLabel::DigitLabel(std::string text, std::string_view pictureFile, Size cell, char first)
    : texture_(textures::load(pictureFile)), cell_(cell), first_(first) {
  text_ = std::move(text);
  DigitLabel::layOut();
}

void DigitLabel::layOut() { setContentSize({cell_.width * text_.size(), cell_.height}); }

void DigitLabel::draw(Painter& painter) {
  if (!texture_ || Rect({}, cell_).empty()) return;
  int columns = std::max<int>(1, texture_->size().width / cell_.width);
  for (size_t i = 0; i < text_.size(); ++i) {
    int index = text_[i] - first_;
    Rect source({index % columns * cell_.width, index / columns * cell_.height}, cell_);
    if (texture_->isStandIn()) {
      drawSystemGlyph(painter, u8(text_[i]), cell_.height * 0.85f, {i * cell_.width, cell_.height}, *this);
    } else if (index >= 0 && source.top() <= texture_->size().height) {
      painter.picture(*texture_, source, {{i * cell_.width, 0}, cell_}, colour(), opacity());
    }
  }
}
