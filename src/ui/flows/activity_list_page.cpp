#include "ui/flows/activity_list_page.h"

#include "state/data_utils.h"
#include "ui/items/label_line.h"
#include "ui/kit/kit.h"
#include "ui/kit/list.h"

namespace {

// Within the centre a part is scaled with it; opened alone it scales itself.
void fitIfAlone(Node* part, const Open& open) {
  if (!open.opener) fitToScreen(part);
}

// Where a list stood before a claim, for the one that takes its place.
struct {
  Weak<ActivityList> centre;
  int type = 0;
  float scrolled = 0;
} former;

}  // namespace

ActivityListFrame::ActivityListFrame(const Open& open, const Look& look, i64 startTime, i64 endTime) {
  constexpr Colour kHeading{255, 200, 100}, kTime{255, 255, 176};
  constexpr float kColumns[] = {298, 458, 658};
  fitIfAlone(this, open);
  picture(this, "UI/a/a518.png", {480, 222})->stretchTo({512, 392});
  picture(this, "UI/a/a519.png", {479, 136})->stretchTo({502, 217});
  picture(this, look.banner, {479, 366});
  for (size_t i = 0; i < look.headings.size(); ++i) label(this, look.headings[i], {kColumns[i], 232}, 18, kHeading);

  addLabelLine(this,
               {{look.timeKey, kGold},
                {CCDataUitls::getTimeYearStr(startTime), kTime},
                {"allactivity.to", kTime},
                {CCDataUitls::getTimeYearStr(endTime), kTime}},
               {kTextLeft, 306}, 18, 2);
}

ActivityListRows::ActivityListRows(const Open& open)
    : type_(jsonInt(open.p, "type")),
      at_{jsonInt(open.p, "x", 230), jsonInt(open.p, "y", 28)},
      centre_(dynamic_cast<ActivityList*>(open.opener)),
      frame_(dynamic_cast<Node*>(open.with)) {
  fitIfAlone(this, open);
}

void ActivityListRows::removeLastLayer() {
  former = {centre_, type_, rows_ ? scrolled(*rows_) : 0};
  if (frame_) frame_->removeFromParent();
  removeFromParent();
  if (centre_) centre_->getContentInfo(type_);
}

void ActivityListRows::showRows(int count, std::function<Node*(int)> row) {
  rows_ = list(this, {.pos = at_,
                      .view = {497, 195},
                      .grid = {1, 0, kRow.height, kRow.width / 2, kRow.height / 2},
                      .count = count,
                      .cell = std::move(row)});
  if (centre_ && former.centre == centre_ && former.type == type_) scrollTo(*rows_, former.scrolled);
  former = {};
}

Node* ActivityListRows::rowGround(bool shaded) {
  Node* row = make<Node>();
  row->setAnchor(kCentre);
  row->setContentSize(kRow);
  picture(row, shaded ? "UI/a/a519_2.png" : "UI/a/a519_1.png", kRow.centre())->stretchTo(kRow);
  return row;
}

MenuItem* ActivityListRows::addClaimButton(Node* row, const Text& caption, int tag, TapCallback claim) {
  return button(listMenu(row),
                {{"c68_1.png", "c68_2.png", "c68_3.png"}, caption, {430, kRow.height / 2}, tag, 18, kCream},
                std::move(claim));
}
