#include "guide/advice/power_list.h"

#include "config/lookups/horse_lookups.h"
#include "protocol/ranking.h"
#include "protocol/requests/player.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/entries/entries.h"
#include "ui/kit/door_names.h"
#include "ui/kit/kit.h"
#include "ui/kit/list.h"

namespace guide {

namespace {

struct Source {
  PowerRow row;
  int level;             // of the city, from which it can be raised
  int tab = 0, tag = 0;  // of its window, if that has tabs
  bool twoBars = false;
};
// clang-format off
constexpr Source kSources[] = {
    {kGeneralsRow,  20,  13, 6, true}, {kTrainingRow, 0,   14, 6},
    {kFormationRow, 60,  15, 6},       {kResearchRow, 9,   7,  8},
    {kEquipmentRow, 5,   5,  9, true}, {kAwardRow,    120, 53, 6},
    {kMedalRow,     80,  17, 6},       {kBeautyRow,   120},
    {kWifeRow,      140},              {kHorseRow,    160},
    {kSoulRow,      120},
};
// clang-format on
enum HomeEntrance { kNoEntrance, kFindBeauties, kWifesRoom };

int percent(float rating) { return int(std::clamp(rating * 100, -1e9f, 1e9f)); }

// `caption` is the title and the bars' names, with "{}" between them.
Sprite* createSpriteItem(const std::string& caption, const std::vector<int>& values, const std::string& icon) {
  Sprite* cell = spriteOf("UI/a/a1164.png");
  picture(cell, icon, {48, 48})->setScale(0.66f);
  std::vector<std::string> pieces = TextTools::mySplitStr(caption, "{}");
  pieces.resize(values.size() + 1);
  textBlock(cell, pieces[0], {120, 103}, 18, kCream, {200, 20, Align::Left});
  for (size_t k = 0; k < values.size(); ++k) {
    Sprite* bar = picture(cell, "UI/a/a1165.png", {150, 50 + 27 * (values.size() - 1 - k)});
    label(bar, pieces[k + 1], {5, bar->height() / 2}, 18, kCream, kLeft);
    label(bar, strf("%d%%", values[k]), {100, bar->height() / 2}, 18, {32, 239, 76});
  }
  return cell;
}

bool showError(int minLevel) {
  if (player::cityLevel() >= minLevel) return false;
  toast("fight.force.text21");
  return true;
}

}  // namespace

float horseRating() {
  constexpr int kHorseLevels = 12;  // their place in the server's sums
  const int full = HorseLookups::getHorseAllLevel();
  return full > 0 ? float(GlobelValue::rankPowerProress.values[kHorseLevels]) / full : 0;
}

CCFightForceList::CCFightForceList(Vec position, ModalLayer* owner, Ratings rates)
    : owner_(owner), rates_(std::move(rates)) {
  cells_ = list(this, {.pos = position,
                       .view = {700, 375},
                       .grid = {2, 340, 125, 170, 82, 750},
                       .count = int(std::size(kSources)),
                       .cell = [this](int index) { return createCell(index); }});
}

Node* CCFightForceList::createCell(int index) {
  const Source& source = kSources[index];
  const Rating rating = rates_[source.row];
  std::vector values{std::min(percent(rating.first), 100)};
  if (source.twoBars) values.push_back(percent(rating.second));
  Sprite* cell = createSpriteItem(gameText(strf("fight.force.text%d", source.row)), values,
                                  strf("Image/ZhanLi/ZL_%02d.png", source.row - 1));
  const Vec at = cell->contentSize().centre() + Vec{100, -10};
  button(listMenu(cell), {{"c48_1.png", "c48_2.png", "c47_3.png"}, "fight.force.text20", at, source.row, 18, kCream},
         {this, &CCFightForceList::clickCallBack});
  return cell;
}

void CCFightForceList::clickCallBack(Object* sender) {
  const int row = static_cast<Node*>(sender)->tag();
  const Source& source = *std::find_if(std::begin(kSources), std::end(kSources), [&](auto& s) { return s.row == row; });
  if (showError(source.level)) return;
  switch (source.row) {
    case kBeautyRow:
    case kWifeRow: GlobelValue::upForceFlag = row == kBeautyRow ? kFindBeauties : kWifesRoom; return loadHomeRes();
    case kHorseRow: return openStable();
    case kSoulRow: openWindow("CCNewGeneralSoulDialog"_door); break;
    default: openTab(source.tab, {.tag = source.tag});
  }
  owner_->menuCloseCallback();
}

// It lies over the list, which he sees again when he has fed his horses.
void CCFightForceList::openStable() {
  const auto follow = [this] {
    rates_[kHorseRow].first = horseRating();
    cells_->reload(cells_->count());
  };
  pollUntil(
      this, [stable = Weak(openWindow("HorseDialog"_door))] { return !stable; },
      [this, follow] { askThen(this, Protocol::Packet_C2S_LoadRankPowerProress(), follow); });
}

void CCFightForceList::loadHomeRes() { enter(Feature::Home, this, {this, &CCFightForceList::enterHomeDialog}); }

void CCFightForceList::enterHomeDialog(bool ok, int) {
  if (!ok) GlobelValue::upForceFlag = kNoEntrance;
  afterFiles(Feature::Home, this, ok);
  if (ok) owner_->menuCloseCallback();
}

}  // namespace guide
