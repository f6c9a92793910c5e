#include "minigames/travel/pop_ups.h"

#include "minigames/travel/board_rules.h"
#include "ui/items/item_cells.h"
#include "ui/kit/list.h"
#include "ui/kit/replay.h"

namespace minigames {

namespace {

constexpr Size kListView{505, 160};
constexpr int kCardTag = 199;

void addWayOut(ModalLayer* window, Menu* menu, const char* caption, Vec at, float size = 18) {
  button(menu, {.looks = "c47", .text = caption, .at = at, .size = size, .colour = kTravelYellow},
         {window, &ModalLayer::menuCloseCallback});
}

Node* rowOf(const PromptLine& line, Object* owner) {
  auto* row = make<Node>();
  textBlock(row, line.text, {}, 15, kTravelYellow, {kListView.width, 0, Align::Left}, kLeft);
  if (!line.report) return row;
  const TapCallback reportMenuCallBack{owner, [key = *line.report] { playReport({reportId(key)}); }};
  listMenu(row)
      ->add(make<LabelItem>(labelOf("milleniumprison.attackboss4", 15), reportMenuCallBack), {454, 0})
      ->setAnchor(kLeft);
  return row;
}

}  // namespace

CTravelPromptLayer::CTravelPromptLayer(const Text& title, const std::vector<PromptLine>& lines)
    : ModalLayer({.back = "UI/a/a145.png", .close = nullptr}) {
  picture(this, "UI/a/a327.png", kScreenCentre, kCentre, -1)->stretchTo(kDesignSize);
  label(this, title, {400, 360}, 15, kTravelYellow);
  addWayOut(this, menu, "tower.enter.notice16", background->boundingBox().origin() + Vec{260, 30});
  list(this, {.pos = {155, 170},
              .view = kListView,
              .grid = {1, 0, 30, 0, 15},
              .count = int(lines.size()),
              .cell = [this, lines](int i) { return rowOf(lines[i], this); }});
}

CTravelOverResult::CTravelOverResult(const std::vector<std::string>& lines)
    : ModalLayer({.back = "UI/a/a463.png", .close = nullptr}) {
  picture(this, "d886.png", {400, 370}, kCentre, 2);
  for (int i = 0; i < int(lines.size()); ++i) label(this, lines[i], {400, 330 - 30 * i}, 18, kGreen);
  addWayOut(this, menu, "plunder.sure", {400, 110});
}

showLayer2::showLayer2(const std::string& icon, const std::string& name, const std::string& speech)
    : ModalLayer({.back = "UI/a/a326.png", .close = nullptr}) {
  setTag(kCardTag);
  Sprite* frame = picture(background, "UI/a/a113.png", {80, 90});
  frame->setScale(1.1f);
  frame->add(iconOf(icon), frame->contentSize().centre())->setScale(0.8f);
  label(background, name, {80, 23}, 16, kTravelYellow);
  textBlock(background, speech, {150, 140}, 16, kTravelYellow, {310, 0, Align::Left}, kTopLeft);
  addWayOut(this, menu, "plunder.sure", background->boundingBox().origin() + Vec{420, 50}, 15);
}

}  // namespace minigames
