#include "generals/tavern/general_table.h"

#include "protocol/general.h"
#include "state/generals.h"
#include "state/globel_value.h"
#include "ui/kit/animations.h"
#include "ui/widgets/general_tools.h"

using Protocol::SGeneralInfo;

namespace generals {
namespace {

constexpr int kHighlightTag = 666;

std::string pointsText(const PointKind& kind, const SGeneralInfo& general, i64 planned = 0) {
  return std::to_string(kind.total(general)) + "(+" + std::to_string(kind.added(general) + planned) + ")";
}

}  // namespace

Frame GeneralTable::frame() { return {.back = "UI/a/a566.png"}; }

void GeneralTable::addHeadings(Node* dialog) const {
  constexpr const char* kCaptions[] = {"dialog.tavern.Hero",       "dialog.tavern.captain",
                                       "dialog.tavern.force",      "dialog.tavern.Intelligence",
                                       "dialog.tavern.soliderNum", "dialog.tavern.rebornNum"};
  textBlock(dialog, "dialog.tavern.selectHero", {520, 460}, 18, kTavernCaption, {380, 60, Align::Left});
  picture(dialog, header, {middle, 340});
  for (size_t i = 0; i < captionX.size(); ++i) label(dialog, kCaptions[i], {captionX[i], 340}, 16, kTavernCaption);
  picture(dialog, "UI/a/a571.png", {400, noticeY});
  label(dialog, "dialog.tavern.notice", {400, noticeY}, 16, {255, 0, 0});
}

List GeneralTable::list() const {
  return {.pos = {0, 125},
          .view = {std::min(2 * middle, 788.f), 196},
          .grid = {.dy = 50, .x0 = middle, .y0 = 30},
          .mark = highlight,
          .markScale = 1,
          .markTag = kHighlightTag};
}

MenuItem* GeneralTable::row(const SGeneralInfo& general, bool odd, Colour pointsInk) const {
  MenuItem* item = button(nullptr, {.looks = odd ? oddRow : evenRow, .tag = int(general.generalId)}, {});
  const float y = item->height() / 2;
  textBlock(item, GeneralTools::getGeneralName(general.generalId), {valueX.front(), y}, 16, kWhite, {70, 49});
  for (size_t i = 0; i < std::size(kPointKinds); ++i) {
    label(item, {}, {valueX[i + 1], y}, 16, pointsInk)->setTag(kPointKinds[i].effect);
  }
  label(item, std::to_string(general.reincarnationTimes), {valueX.back(), y}, 16);
  return item;
}

const GeneralTable CCTavernGeneralList::kTable{
    .header = "UI/a/a570_1.png",
    .oddRow = "UI/a/a588_1.png",
    .evenRow = "UI/a/a588_2.png",
    .highlight = "UI/a/a588_3.png",
    .middle = 400,
    .noticeY = 100,
    .captionX = {85, 200, 320, 440, 560, 705},
    .valueX = {50, 200, 320, 440, 560, 705},
};

CCTavernGeneralList::CCTavernGeneralList(int effect) : kind_(PointKind::of(effect)) {
  List spec = kTable.list();
  spec.id = [this](int i) { return ids_[i]; };
  spec.cell = [this](int i) { return createListBoxItem(*roster::findListed(ids_[i]), i % 2 != 0); };
  spec.picked = [](int) {};
  rows_ = list(this, spec);
  refill();
}

void CCTavernGeneralList::refill() {
  ids_.clear();
  for (const SGeneralInfo* general : GlobelValue::generalList) {
    if (!kind_ || kind_->room(*general) > 0) ids_.push_back(general->generalId);
  }
  rows_->reload(ids_.size());
}

MenuItem* CCTavernGeneralList::createListBoxItem(const SGeneralInfo& general, bool odd) {
  MenuItem* item = kTable.row(general, odd, kWhite);
  for (const PointKind& kind : kPointKinds) item->child<Label>(kind.effect)->setText(pointsText(kind, general));
  return item;
}

const SGeneralInfo* CCTavernGeneralList::selected() const {
  return rows_->chosen() == ListView::kNone ? nullptr : roster::findListed(ids_[rows_->chosen()]);
}

Label* CCTavernGeneralList::getSelAttrLable() const {
  const Node* row = rows_->cell(rows_->chosen());
  return row && kind_ ? row->child<Label>(kind_->effect) : nullptr;
}

void CCTavernGeneralList::RefreshInfo(i64 planned) {
  Label* points = getSelAttrLable();
  if (points && selected()) points->setText(pointsText(*kind_, *selected(), planned));
}

void GrantFlash::runOnceAnimation(Node* dialog, Callback<Node*> then) {
  if (sprite_) sprite_->removeFromParent();
  sheets_.load("Image/travernAnimal.plist");
  sprite_ = playOnce(dialog, {"QT099_%02d.png", 12, 0.6f}, kScreenCentre - Vec{0, 200}, 4096, then);
}

}  // namespace generals
