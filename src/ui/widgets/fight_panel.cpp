/*
 * Keeps the pieces of each line in four parallel columns of text and rebuilds its labels from them
 * after each addition. Colours are not stored, so the older lines also take on those of the latest
 * call.
 */
#include "ui/widgets/fight_panel.h"

#include "ui/kit/pieces.h"

constexpr size_t kMostLines = 6;
constexpr float kLineHeight = 18;

void FightPanel::addContent(std::string first, std::string second, std::string third, int r, int g, int b) {
  // The empty fourth piece keeps the columns equally long, which showLines relies on when it uses
  // one line index for them all.
  addLine({std::move(first), std::move(second), std::move(third), ""});
  showContent(r, g, b);
}

void FightPanel::addContent2(std::string first, std::string second, std::string third, std::string fourth) {
  addLine({std::move(first), std::move(second), std::move(third), std::move(fourth)});
  showContent2();
}

void FightPanel::showContent(int r, int g, int b) { showLines({{r, g, b}, kCream, {r, g, b}}); }
void FightPanel::showContent2() { showLines({{0, 204, 51}, kCream, kGold, kCream}); }

void FightPanel::addLine(std::array<std::string, 4> pieces) {
  for (size_t i = 0; i < pieces.size(); ++i) {
    std::vector<std::string>& column = *columns()[i];
    column.push_back(std::move(pieces[i]));
    if (column.size() > kMostLines) column.erase(column.begin());
  }
}

void FightPanel::showLines(std::initializer_list<Colour> colours) {
  removeAllChildren();
  const size_t lines = firstTexts.size();
  for (size_t line = 0; line < lines; ++line) {
    // Of six lines the oldest sits at 90 and the newest at 0.
    Vec at{0, (lines - 1 - line) * kLineHeight};
    size_t column = 0;
    // Each label's width moves x to the start of the next piece. With three colours the fourth
    // column is not read.
    for (Colour colour : colours) at.x += label(this, (*columns()[column++])[line], at, 18, colour, kLeft, 2)->width();
  }
}
