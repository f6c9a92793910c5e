#include "teambattle/common.h"

#include "config/texts.h"
#include "protocol/activity_schedule.h"
#include "state/globel_value.h"

namespace teambattle {

int challengesLeft(i64 sinceBegin) {
  return std::end(kChallengeEnds) - std::upper_bound(std::begin(kChallengeEnds), std::end(kChallengeEnds), sinceBegin);
}

std::string teamName(const std::string& leader) { return leader + gameText("multibattle.text14"); }
std::string withServer(const std::string& server, const std::string& name) { return "[" + server + "]" + name; }
std::string headCount(i64 members) { return std::to_string(members) + "/" + std::to_string(kTeamSize); }

void addPanelTitle(Node* panel, const Text& title, float belowTop, Colour colour) {
  label(panel, title, {panel->width() / 2, panel->height() - belowTop}, 16, colour);
}

SpriteItem* pageButton(Menu* menu, bool next, Vec at, int tag, TapCallback tap) {
  SpriteItem* item = button(menu, {.looks = "c209", .at = at, .tag = tag}, std::move(tap));
  picture(item, next ? "d725.png" : "d724.png", {35, 35}, kCentre, 1);
  return item;
}

std::vector<ItemRangeStu> rewardRanges() {
  constexpr const char *kRibbons = "33", *kAchievement = "37";
  const Json::Value table = parseJson(GlobelValue::s_crossServerCorpsInfoStu.content);
  if (!table.isObject()) return {};
  std::vector<ItemRangeStu> ranges;
  for (const std::string& lastRank : table.getMemberNames()) {
    const Json::Value &leader = jsonList(table, lastRank)[0], &member = jsonList(table, lastRank)[1];
    ranges.push_back({0, intIn(lastRank), jsonInt(member, kRibbons), jsonInt(member, kAchievement),
                      jsonInt(leader, kRibbons), jsonInt(leader, kAchievement)});
  }
  std::stable_sort(ranges.begin(), ranges.end(), [](const auto& a, const auto& b) { return a.last < b.last; });
  i64 previous = 0;
  for (ItemRangeStu& range : ranges) range.first = std::exchange(previous, range.last) + 1;
  return ranges;
}

ItemRangeStu rewardOfRank(i64 rank) {
  for (const ItemRangeStu& range : rewardRanges()) {
    if (range.first <= rank && rank <= range.last) return range;
  }
  return {};
}

}  // namespace teambattle
