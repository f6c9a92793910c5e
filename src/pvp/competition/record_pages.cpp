#include "pvp/competition/record_pages.h"

namespace pvp {

CompetitionPage::CompetitionPage(int titleText, Colour shade)
    : ModalLayer({.back = "UI/a/a566.png", .close = nullptr}) {
  addDim(this, kDim)->setColour(shade);
  label(this, competitionText(titleText), {400, 457}, 21, kSand);
  button(menu, {.looks = "c48", .text = competitionText(49), .at = {400, 31}, .size = 14, .colour = kSand},
         {this, &ModalLayer::menuCloseCallback});
}

RecordPage::RecordPage(int titleText, std::initializer_list<Column> columns) : CompetitionPage(titleText) {
  picture(this, "UI/a/a570_1.png", {400, 415});
  picture(this, "UI/a/a571.png", {400, 80});
  for (const Column& column : columns) label(this, competitionText(column.text), {15 + column.x, 415}, 18, kSand);
}

void RecordPage::showRows(int count, std::function<void(Sprite*, int)> fill) {
  fill_ = std::move(fill);
  const auto row = [this](int index) {
    Sprite* bar = spriteOf(index % 2 ? "UI/a/a570_3.png" : "UI/a/a570_2.png");
    fill_(bar, index);
    return bar;
  };
  if (!rows_)
    rows_ = list(this, {.pos = {15, 106}, .view = {770, 284}, .grid = {.dy = 63, .x0 = 385, .y0 = 32}, .cell = row});
  rows_->reload(count);
}

}  // namespace pvp
