#include "activity/draws/draw_rules.h"

#include "config/numbers.h"
#include "config/texts.h"
#include "platform/json_values.h"
#include "platform/log.h"
#include "protocol/activity_schedule.h"
#include "state/globel_value.h"

namespace activity {

namespace {

using G = GlobelValue;
using Texts = std::vector<std::string>;
using Numbers = std::vector<i64>;

Numbers numbersOf(const Texts& texts) {
  Numbers numbers;
  for (const std::string& text : texts) numbers.push_back(config::toInt(text));
  return numbers;
}

// An entry is written [1, 2] or "1,2".
Numbers numbersOf(const Json::Value& entry) {
  if (!entry.isArray()) return numbersOf(TextTools::mySplit(textIn(entry), ','));
  Numbers numbers;
  for (const Json::Value& number : entry) numbers.push_back(intIn(number));
  return numbers;
}

i64 priceIn(const Json::Value& root, std::string_view key) {
  const Numbers numbers = numbersOf(jsonMember(root, key));
  return numbers.empty() ? 0 : std::max<i64>(numbers[0], 0);
}

RewardRow tripleRow(Numbers triple) {
  triple.resize(3);
  for (int i = 0; i64 number : triple) logDebug("tempNum%d:%d", i++, int(number));
  return rewardRow({int(triple[0]), triple[1], triple[2]}, Show::Dial);
}

// The lucky dial gives silver and merit by the city's level.
RewardRow pairRow(Numbers pair) {
  pair.resize(2);
  return rewardRow({int(pair[0]), pair[0] == 1 || pair[0] == 3, pair[1]}, Show::Dial);
}

std::vector<RewardRow> optionsOf(const Json::Value& slot) {
  std::vector<RewardRow> options;
  if (!slot.isObject()) return options;
  for (const std::string& key : slot.getMemberNames()) {
    logDebug("getTimeKey:%s", key.c_str());
    if (!slot[key].isArray()) continue;
    logDebug("size:%d", int(slot[key].size()));
    for (const Json::Value& triple : slot[key]) {
      if (triple.isArray()) {
        options.push_back(tripleRow(numbersOf(triple)));
      } else {
        logDebug("tempNum:%d", int(intIn(triple)));
      }
    }
  }
  return options;
}

void addChest(std::vector<DrawChest>& chests, const Numbers& entry) {
  if (entry.size() >= 2) chests.push_back({entry[0], entry[1]});
}

void readChests(DrawContent& content, const Json::Value& root, bool joinsTables) {
  const bool spends = !jsonMember(root, "expend_num").isNull();
  const bool recharges = !jsonMember(root, "pay_num").isNull() && (joinsTables || !spends);
  for (const Json::Value& entry : jsonList(root, "expend_num")) addChest(content.chests, numbersOf(entry));
  if (recharges) {
    for (const Json::Value& entry : jsonList(root, "pay_num")) addChest(content.chests, numbersOf(entry));
  }
  content.table = DrawContent::Table(spends * DrawContent::kSpendTable + recharges * DrawContent::kRechargeTable);
}

}  // namespace

DrawActivity runningLuckyDial() { return G::g_activitySpinWin.type == kLuckyBox ? kLuckyBox : kLuckyWheel; }

DrawState storedDrawState(DrawActivity activity) {
  if (!isLuckyDial(activity)) return G::g_activityRotaryDrawThirdLoad;
  const auto& dial = G::spinRotaryDrawLoad;
  DrawState state;
  state.activityId = activity;
  state.ordersLeft = dial.boxesLeft;
  state.points = dial.spent;
  state.recharged = dial.recharged;
  state.boughtTimes = dial.boughtCount;
  state.chestMask = dial.chestMask;
  state.rechargeChestMask = dial.rechargeChestMask;
  return state;
}

void storeDrawState(DrawActivity activity, const DrawState& state) {
  if (isLuckyDial(activity)) {
    G::spinRotaryDrawLoad.boxesLeft = state.ordersLeft;
  } else {
    G::g_activityRotaryDrawThirdLoad = state;
  }
}

DrawContent DrawContent::read(DrawActivity activity, const Protocol::Packet_S2C_ActivityInfo& info) {
  logDebug("drawInfo : %s", info.content.c_str());
  const Json::Value root = parseJson(info.content);
  DrawContent content;
  content.start = u32(info.startTime);
  content.end = u32(info.endTime);
  logDebug("test : %d", int(jsonList(root, "costlimit").size()));
  content.price = {priceIn(root, "cost_golden"), priceIn(root, "cost_golden_increase"), priceIn(root, "costlimit")};
  for (const Json::Value& slot : jsonList(root, "reward")) {
    if (content.slots.size() == kDrawSlots) break;
    content.slots.push_back(isLuckyDial(activity) ? std::vector{pairRow(numbersOf(slot))} : optionsOf(slot));
  }
  readChests(content, root, isLuckyDial(activity) || activity == kRebels);
  // The special battle's chests count battles, under whichever key they stand.
  if (activity == kRebels) content.table = kSpendTable;
  if (activity != kSevenStarChest && activity != kRebels) return content;
  for (const Json::Value& entry : jsonList(root, "fixedaward")) {
    const Numbers triple = numbersOf(entry);
    if (const RewardRow row = tripleRow(triple); row && triple.size() >= 3) content.fixedAwards.push_back(row.text());
  }
  return content;
}

DrawContent DrawContent::ofDialInfo() {
  DrawContent content;
  content.start = u32(G::spinStartTime);
  content.end = u32(G::spinEndTime);
  content.price = publishedDrawPrice();
  content.chests = publishedDrawChests();
  for (const Texts& pair : G::spinReward) {
    if (content.slots.size() < kDrawSlots) content.slots.push_back({pairRow(numbersOf(pair))});
  }
  return content;
}

const RewardRow* DrawContent::prize(size_t slot, size_t option) const {
  return slot < slots.size() && option < slots[slot].size() ? &slots[slot][option] : nullptr;
}

void DrawContent::publish(DrawActivity activity, const DrawState& state) const {
  G::spinStartTime = start;
  G::spinEndTime = end;
  G::costgolden = price.base;
  G::costgoldenincrease = price.step;
  G::costlimit = price.cap;
  G::s_getRewardExt = fixedAwards;
  G::spinExpendNum.clear();
  for (const DrawChest& chest : chests)
    G::spinExpendNum.push_back({std::to_string(chest.draws), std::to_string(chest.threshold)});
  G::s_sevenSpinReward.clear();
  for (const auto& options : slots) {
    auto& rows = G::s_sevenSpinReward.emplace_back();
    for (const RewardRow& row : options) rows.push_back({row.picture, row.name, row.count});
  }
  if (!isLuckyDial(activity)) return;
  // A result of the lucky dial may come while another activity's screen is open, so its names stay.
  G::saveReword.clear();
  for (size_t slot = 0; slot < slots.size(); ++slot) {
    const RewardRow* chosen = prize(slot, state.rewardChoices[slot]);
    G::saveReword.push_back(chosen ? Texts{chosen->name, chosen->count} : Texts(2));
  }
}

Price publishedDrawPrice() {
  return {std::max(G::costgolden, 0), std::max(G::costgoldenincrease, 0), std::max(G::costlimit, 0)};
}

std::vector<DrawChest> publishedDrawChests() {
  std::vector<DrawChest> chests;
  for (const Texts& entry : G::spinExpendNum) addChest(chests, numbersOf(entry));
  return chests;
}

std::string joinedAwards(const Texts& awards) {
  std::string joined;
  for (const std::string& award : awards) joined += (joined.empty() ? "" : ",") + award;
  return joined;
}

ChestProgress::ChestProgress(const DrawContent& content, const DrawState& state)
    : count(std::min<int>(content.chests.size(), kMostDrawChests)) {
  const bool byRecharge = content.table == DrawContent::kRechargeTable;
  const i64 progress = byRecharge ? state.recharged : state.points;
  mask = byRecharge ? state.rechargeChestMask : state.chestMask;
  while (reached < count && progress >= content.chests[reached].threshold) ++reached;
  walked = reached;
  if (complete()) return;
  const i64 next = content.chests[reached].threshold;
  missing = next - progress;
  if (reached > 0) walked += 1 - float(missing) / float(next - content.chests[reached - 1].threshold);
}

}  // namespace activity
