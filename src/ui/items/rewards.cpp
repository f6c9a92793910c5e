/*
 * Turns a reward's numbers into what is drawn or said of it. A reward is looked up in the tables,
 * its amount is settled by the screen's rule, and the resulting row feeds the cells, the buttons,
 * the joined text and the toasts. A row without a name stands for an unknown reward: lists leave
 * it out, while a cell still draws its frame and icon.
 */
#include "ui/items/rewards.h"

#include "config/lookups/reward_lookups.h"
#include "config/lookups/store_lookups.h"
#include "config/texts.h"
#include "state/player.h"
#include "ui/items/item_cells.h"
#include "ui/kit/notices.h"

namespace {

constexpr int kGeneralReward = 7, kCountedItem = 23, kSingleItem = 81;
constexpr i64 kWan = 10000;

bool isItem(int type) { return type == kItemReward || type == kCountedItem || type == kSingleItem; }

// Picture, name, and whether it is a thing.
RewardRow lookUp(int type, i64 id) {
  if (type == kGeneralReward) {
    const auto texts = RewardLookups::getRewardIconPathAndNameAndCount2(type, int(id));
    const int quality = StoreLookups::getGeneralInfo(int(id)).integer("qualityType");
    return {.picture = texts[0], .name = texts[1], .thing = true, .quality = quality};
  }
  // The three item types share the tables of the plain item type. Quality is read for items only;
  // for other types here it stays 0.
  const auto texts = RewardLookups::getRewardIconPathAndNameAndCount3(isItem(type) ? kItemReward : type, id, true);
  const int quality = isItem(type) ? StoreLookups::getItemInfo(int(id)).integer("qualityType") : 0;
  return {.picture = texts[0], .name = texts[1], .thing = texts[3] == "1", .quality = quality};
}

// Looks it up with its amount, and gives a thing that was written with two numbers its id. Empty for what the tables
// don't know.
RewardRow settle(Reward& reward, Show rule, int cityLevel) {
  RewardRow row = lookUp(reward.type, reward.id);
  // With two numbers the id was read as the amount. A general with id 0 and count 305 has no name
  // under id 0, so it becomes id 305 with count 1 and is looked up again.
  if (row.thing && !row && reward.id == 0) {
    reward.id = std::exchange(reward.count, 1);
    row = lookUp(reward.type, reward.id);
  }
  if (!row) return {};
  reward.item = row.thing;
  // Read after the swap above, so that an id is not taken for an amount. A thing then counts at
  // least 1, whatever the rule gives.
  row.amount = shownCount(reward, rule, cityLevel);
  if (row.thing) row.amount = std::max<i64>(row.amount, 1);
  return row;
}

std::string amountText(i64 amount, Shorten shorten) {
  // Exactly 10000 is "1W" with From10000 and "10000" with Above10000. The division drops the rest,
  // so 19999 is "1W" too.
  const bool isLong = shorten == Shorten::From10000 ? amount >= kWan : shorten == Shorten::Above10000 && amount > kWan;
  return isLong ? std::to_string(amount / kWan) + "W" : std::to_string(amount);
}

template <class Cell>
Cell* fill(Cell* cell, const RewardRow& row, Size size, const CellStyle& style) {
  cell->setContentSize(size);
  cell->setAnchor(kCentre);
  if (style.frame) picture(cell, style.frame, size.centre(), kCentre, -1);

  // A picture that comes late is fitted to its unscaled stand-by, so the scale goes on a node around it.
  Sprite* icon = iconOf(row.picture);
  // An icon without a size takes the cell's, so that the scale below has something to divide by.
  if (icon->width() <= 0 || icon->height() <= 0) icon->setContentSize(size);
  Node* holder = cell->add(make<Node>(), size.centre(), 0, CellStyle::kIconTag);
  holder->add(icon, {});
  if (icon->width() > 0 && icon->height() > 0)
    holder->setScale(std::min(size.width / icon->width(), size.height / icon->height()));
  if (!row) return cell;

  if (style.name) {
    const Colour colour = style.nameColour.value_or(row.quality > 0 ? qualityColour(row.quality) : kPaleYellow);
    const std::string name = style.count == CellStyle::AfterName ? row.text() : row.name;
    label(cell, name, {size.width / 2, -2}, style.nameSize, colour, kTop)->setTag(CellStyle::kNameTag);
  }
  if (style.count == CellStyle::Corner) {
    label(cell, style.countPrefix + row.count, {size.width - 2, 1}, style.countSize, style.countColour, kBottomRight)
        ->setTag(CellStyle::kCountTag);
  }
  return cell;
}

}  // namespace

Reward rewardOf(XmlRecord record) {
  const i64 value = record.integer64("value");
  // "value" is an id for a thing and an amount for a resource, so it fills both places until the
  // lookup tells which it is. With value 500 and num 0, a resource counts 500, and a thing has id
  // 500 and counts 1.
  Reward reward{record.integer("costType"), value, value, record.integer("multiplyLv"), record.integer64("num")};
  reward.item = lookUp(reward.type, value).thing;
  if (reward.item) reward.count = reward.num = std::max<i64>(reward.num, 1);
  return reward;
}

std::vector<Reward> rewardsOf(XmlRecord owner, std::string_view tag) {
  std::vector<Reward> found;
  for (XmlRecord record : owner.children(tag)) found.push_back(rewardOf(record));
  return found;
}

Reward settled(Reward reward, Show rule, int cityLevel) {
  // `settle` corrects the id and the thing flag in this copy. For an unknown reward it returns an
  // empty row, whose amount is 0.
  reward.count = settle(reward, rule, cityLevel).amount;
  return reward;
}

RewardRow rewardRow(Reward reward, Show rule, Shorten shorten) {
  RewardRow row = settle(reward, rule, player::cityLevel());
  // Things are counted in full: 12000 of an item stay "12000", where a resource would by default
  // be "1W".
  if (row) row.count = amountText(row.amount, row.thing ? Shorten::Never : shorten);
  return row;
}

std::vector<RewardRow> rewardRows(const std::vector<Reward>& rewards, Show rule, Shorten shorten) {
  std::vector<RewardRow> rows;
  for (const Reward& reward : rewards) {
    if (RewardRow row = rewardRow(reward, rule, shorten)) rows.push_back(std::move(row));
  }
  return rows;
}

Node* rewardCell(const RewardRow& row, Size icon, CellStyle style) { return fill(make<Node>(), row, icon, style); }

MenuItem* rewardButton(const RewardRow& row, Size icon, CellStyle style, TapCallback tap) {
  return fill(make<MenuItem>(std::move(tap)), row, icon, style);
}

std::string rewardsText(const std::vector<RewardRow>& rows, std::string_view separator) {
  std::string text;
  for (const RewardRow& row : rows) text.append(text.empty() ? "" : separator).append(row.text());
  return text;
}

void rewardToasts(const std::vector<Reward>& rewards, Show rule, const Text& prefix, ToastStyle style) {
  const std::vector<RewardRow> rows = rewardRows(rewards, rule, style.shorten);
  if (rows.empty()) return;
  if (style.oneLine) return toast(prefix.str() + rewardsText(rows), style.colour, style.at, style.on);

  // {0} alone decides. Without it the row's "name*count" is put after the prefix.
  const bool hasMarkers = prefix.str().find("{0}") != std::string::npos;
  for (const RewardRow& row : rows) {
    toast(hasMarkers ? config::fillMarkers(prefix.str(), {row.name, row.count}) : prefix.str() + row.text(),
          style.colour, style.at, style.on);
  }
}
