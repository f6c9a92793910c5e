/*
 * Lays out what arena points buy, judges whether an exchange is allowed and books it. goodsByLevel
 * sorts the shop's records into groups, the info view turns them into cells of a scrolling list
 * and keeps the chosen one, and describe shows that good on a panel. The points, the day's count
 * and the generals already taken are shared through GlobelValue: noteExchange writes them, and
 * refusal, timesText and lockTaken read them.
 */
#include "ui/items/arena_shop.h"

#include "platform/log.h"
#include "protocol/arena.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/data_tools.h"
#include "ui/generals/info_column.h"
#include "ui/items/item_cells.h"
#include "ui/kit/list.h"
#include "ui/widgets/stretched.h"

namespace arenaShop {
namespace {

// The count of exchanges stops at 10, which is above both daily limits, so a capped count is still
// refused.
constexpr int kMostCounted = 10, kVipForMore = 13, kHighlightTag = 321;
constexpr int kRowHeight = 85, kSectionHead = 35;
constexpr Colour kSand{255, 255, 176}, kLockedGrey{153, 153, 153};

// By the city level that unlocks them; 0 holds what is open, of each name only the latest.
std::map<int, std::vector<exchangeItem>> goodsByLevel() {
  std::map<int, std::vector<exchangeItem>> groups;
  for (XmlRecord record : CCDataTools::getAllArenaShopItem()) {
    const int type = record.integer("resourceType"), value = record.integer("value"),
              level = record.integer("openLevel");
    const auto texts = CCDataTools::getRewardIconPathAndNameAndCount2(type, value);
    if (texts[1].empty()) continue;
    const exchangeItem good{record.ident(), texts[1], texts[0], record.integer("num"), record.integer("buyCost"),
                            texts[3],       type,     value};
    const bool open = level <= player::cityLevel();
    // Goods are equal if their names are. In a city of level 50, a good of level 10 and a later
    // record of the same name at level 40 become one cell, in the first one's place with the
    // second one's price. A third at level 60 is still locked, so it goes to group 60 and replaces
    // nothing.
    auto& group = groups[open ? 0 : level];
    if (const auto older = std::find(group.begin(), group.end(), good); open && older != group.end()) {
      *older = good;
    } else {
      group.push_back(good);
    }
  }
  return groups;
}

u32 dailyLimit() { return player::vip() >= kVipForMore ? 6 : 3; }

bool isTaken(const exchangeItem& good) {
  const auto& ids = GlobelValue::s_athleticsGetExchangedGeneral.generalIds;
  return good.isGeneral() && std::count(ids.begin(), ids.end(), u32(good.value));
}

}  // namespace

// The daily limit is checked first, so its reason is given even when the points are short too.
// Points equal to the cost are enough.
const char* refusal(const exchangeItem& good) {
  const auto& purse = GlobelValue::s_athleticsGetIntegral;
  if (purse.exchangesToday >= dailyLimit()) return "athletics.exchange.text11";
  return i64{purse.points} < good.cost ? "athletics.exchange.text12" : nullptr;
}

// Call it once per answer, after the answer has been stored: the points left are taken from there,
// not worked out here, and the day's count goes up by one. A general's id is added so that the
// next lockTaken finds it.
std::string noteExchange(const exchangeItem& good) {
  auto& purse = GlobelValue::s_athleticsGetIntegral;
  purse.exchangesToday = std::min<i64>(i64{purse.exchangesToday} + 1, kMostCounted);
  GlobelValue::s_loadAthleticsInfo.integral = purse.points = GlobelValue::s_athleticsExchangeItem.pointsLeft;
  if (good.isGeneral()) GlobelValue::s_athleticsGetExchangedGeneral.generalIds.push_back(good.value);
  return gameText("athletics.exchange.text13", good.name, good.amount);
}

std::string timesText() {
  return gameText("athletics.exchange.text5") +
         strf("%u/%u", GlobelValue::s_athleticsGetIntegral.exchangesToday, dailyLimit());
}

// Greys the cell but leaves it tappable, so a locked good can still be looked at. Nothing here
// unlocks it again.
void CCAthleticsExchangeInfoView::Cell::lock() {
  locked = true;
  button->setColour(kLockedGrey);
}

CCAthleticsExchangeInfoView::CCAthleticsExchangeInfoView(const GridLook& look, Callback<> picked)
    : picked_(std::move(picked)) {
  const auto groups = goodsByLevel();
  const auto lengthOf = [&look](const auto& goods) {
    // The rows are rounded up: 7 goods in 3 columns take (7 + 2) / 3 = 3 rows, so 35 + 3 * 85 =
    // 290. The same sum moves `top` down after each group, which keeps the layout in step with the
    // total length.
    return kSectionHead + kRowHeight * int((goods.size() + look.columns - 1) / look.columns);
  };
  float length = 0;
  for (const auto& group : groups) length += lengthOf(group.second);

  float top = std::max(length, look.view.height);
  Node* content =
      ScrollViewControl::scrollLayerCreate(this, look.view, {look.view.width, top}, look.at, ScrollView::kVertical);
  Menu* buttons = listMenu(content);
  for (const auto& [level, goods] : groups) {
    Sprite* bar = picture(content, look.bar, {look.barX, top - 3}, kTopLeft);
    label(bar, gameText(level ? "athletics.exchange.text10" : "athletics.exchange.text9", level),
          bar->contentSize().centre() - Vec{0, 2}, 16, kSand);
    // Group 0 sorts first when it exists. If the city is too low for everything and the groups are
    // 30 and 40, firstGroupOpen opens group 30.
    const bool open = level == (look.firstGroupOpen ? groups.begin()->first : 0);
    for (int i = 0; i < std::ssize(goods); ++i) {
      Cell& cell = addCell(buttons, goods[i],
                           {look.firstX + i % look.columns * look.pitch, top - 78 - i / look.columns * kRowHeight});
      if (!open) cell.lock();
    }
    top -= lengthOf(goods);
  }
  lockTaken();
  if (!cells_.empty()) choose(0);
}

void CCAthleticsExchangeInfoView::lockTaken() {
  for (Cell& cell : cells_) {
    if (isTaken(cell.good)) cell.lock();
  }
}

CCAthleticsExchangeInfoView::Cell& CCAthleticsExchangeInfoView::addCell(Menu* buttons, const exchangeItem& good,
                                                                        Vec at) {
  // The tap keeps the index and not the cell, because cells_ may move its contents as it grows.
  // For the same reason the returned reference holds only until the next cell is added.
  const int index = cells_.size();
  auto* item = make<SpriteItem>(iconOf(good.picture), nullptr, nullptr, TapCallback{this, [this, index] {
                                                                                      choose(index);
                                                                                      picked_();
                                                                                    }});
  buttons->add(fitWidth(item, 72), at, 0, index + 1);
  // The amount is laid out for an icon 96 wide. A width of 48 gives 0.5, so it stands at (42.5,
  // 7.5) at half scale.
  const float unit = item->width() / 96;
  label(item, std::to_string(good.amount), {85 * unit, 15 * unit}, 20, kSand, kRight)->setScale(unit);
  return cells_.emplace_back(Cell{good, item});
}

void CCAthleticsExchangeInfoView::choose(int index) {
  // Taken off first, so choosing the same cell again doesn't stack a second highlight.
  cells_[chosen_].button->removeChildByTag(kHighlightTag);
  MenuItem* item = cells_[chosen_ = index].button;
  // The highlight is a child of the icon and is scaled with it, so the icon's scale is divided
  // out: at 0.5 it is made 172.8 wide and shows as 86.4.
  item->add(fitWidth(spriteOf("d473.png"), 86.4f / item->scale()), item->contentSize().centre(), 1, kHighlightTag);
}

AthleticsItemInfoPanel::AthleticsItemInfoPanel(const PanelLook& look) {
  const Size size = picture(this, look.back, {}, kBottomLeft)->contentSize();
  frame_ = picture(this, "UI/a/a113.png", {size.width / 2, size.height - 67});
  const auto addRow = [&](const char* caption, int row, Colour colour) {
    Sprite* bar = picture(this, look.row, {6, look.firstRowY - 35 * row}, kBottomLeft);
    label(bar, caption, {21, 12}, look.captionSize);
    return label(bar, {}, {80, 12}, 14, colour);
  };
  name_ = addRow("athletics.exchange.text6", 0, {255, 153, 0});
  amount_ = addRow("athletics.exchange.text7", 1, kWhite);
  description_ = addRow("athletics.exchange.text8", 2, kRed);
}

void AthleticsItemInfoPanel::updateLocalInfos(const exchangeItem& good) {
  name_->setText(good.name);
  amount_->setText(std::to_string(good.amount));
  description_->setText(good.description);
  // The parent is the row's bar, so a good without a description loses the whole row, caption
  // included.
  description_->parent()->setVisible(!good.description.empty());
  frame_->removeAllChildren();
  frame_->add(fitWidth(iconOf(good.picture), 80), frame_->contentSize().centre());
}

void describe(const exchangeItem& good, AthleticsItemInfoPanel* goodPanel, CCGeneralInfoPanelNew* generalPanel) {
  goodPanel->setVisible(!good.isGeneral());
  goodPanel->updateLocalInfos(good);
  if (!generalPanel) return;
  generalPanel->setVisible(good.isGeneral());
  if (good.isGeneral()) generalPanel->updateGeneralInfo(good.value, false, nullptr);
}

}  // namespace arenaShop
