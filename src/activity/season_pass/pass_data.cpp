#include "activity/season_pass/pass_data.h"

#include "config/xml_config.h"
#include "protocol/activity_schedule.h"
#include "protocol/season_pass.h"
#include "state/activity_hooks.h"
#include "state/globel_value.h"

namespace activity {
namespace {

using Data = PassportTZData;

[[maybe_unused]] const bool kHooked = ActivityHooks::passportContent.fill(Data::initData);

// A claim mark is twice the level claimed, plus 1 if the special track was claimed too.
i32 claimMark() { return GlobelValue::s_passportInfo.rewardMark; }
int claimedLevel(Data::Track track) { return track == Data::kSpecial && !(claimMark() & 1) ? 0 : claimMark() / 2; }

void append(Data::Rewards& list, const Data::Rewards& more) { list.insert(list.end(), more.begin(), more.end()); }

void readLevel(const Json::Value& row) {
  const int level = jsonInt(row, "level", Data::kOrderKey);
  if (!jsonMember(row, "level").isNull()) Data::allLv.push_back(level);
  Data::o_rewards[level] = rewardTriples(jsonList(row, "ordinaryReward"));
  Data::s_rewards[level] = rewardTriples(jsonList(row, "specialRewards"));
  if (jsonInt(row, "key") == 1) Data::specialRewards[level] = Data::s_rewards[level];
}

void readOverLevels(const Json::Value& rows, int key) {
  int featured = 0;
  for (const Json::Value& row : rows) {
    const auto special = rewardTriples(jsonList(row, "specialRewards"));
    append(Data::s_rewards[key], special);
    append(Data::o_rewards[key], rewardTriples(jsonList(row, "ordinaryReward")));
    featured = jsonInt(row, "key", featured);
    if (featured == 1) Data::specialRewards[key] = special;
  }
}

// How many of the over-levels `first` to `last` give the reward of this key. `first` is positive.
// Only a real server can confirm which levels give the big one.
i64 overLevelsOf(int key, i64 first, i64 last) {
  if (last < first) return 0;
  const i64 big = last / Data::kBigEvery - (first - 1) / Data::kBigEvery;
  return key == Data::kBigKey ? big : last - first + 1 - big;
}

// There is at least one.
int nextFeaturedKey() {
  const auto& featured = Data::specialRewards;
  if (Data::level() > Data::maxLv) {
    for (int key : {Data::kSmallKey, Data::kBigKey}) {
      if (featured.contains(key)) return key;
    }
  } else if (const auto next = featured.upper_bound(Data::level()); next != featured.end()) {
    return next->first;
  }
  return featured.rbegin()->first;
}

XmlRecord taskIn(std::string_view list, int id) {
  return config::table(XML_NAME::PassPortData).section(list, "Task").byIdent(id);
}

}  // namespace

void PassportTZData::initData() {
  for (auto* rewards : {&o_rewards, &s_rewards, &specialRewards}) rewards->clear();
  allLv.clear();
  const Json::Value content = parseJson(GlobelValue::s_activityPassportInfo.content);
  cost_gold = jsonInt(content, "costgold");
  cost_mark = jsonText(content, "costmark");
  const Json::Value& levels = jsonList(content, "limitLevel");
  lv_num = levels.size();
  for (const Json::Value& row : levels) readLevel(row);
  s_rewards[kOrderKey] = rewardTriples(jsonList(content, "level"));
  readOverLevels(jsonList(content, "specialSmallLevel"), kSmallKey);
  readOverLevels(jsonList(content, "specialBigLevel"), kBigKey);

  std::sort(allLv.begin(), allLv.end());
  maxLv = allLv.empty() ? 0 : std::max(allLv.back(), 0);
  allLv.insert(allLv.end(), {kSmallKey, kBigKey});
}

i64 PassportTZData::level() { return i32(GlobelValue::s_passportInfo.level); }
bool PassportTZData::advanced() { return GlobelValue::s_passportInfo.upgraded != 0; }

int PassportTZData::getLv(int index) { return size_t(index) < allLv.size() ? allLv[index] : kNoLevel; }

int PassportTZData::getCurIdent() { return std::lower_bound(allLv.begin(), allLv.end() - 2, level()) - allLv.begin(); }

const Data::Rewards& PassportTZData::getRewards(Track track, int key) {
  return (track == kSpecial ? s_rewards : o_rewards)[key];
}

Data::Rewards PassportTZData::getAllRewards(Track track) {
  Rewards all;
  for (const auto& [key, rewards] : track == kSpecial ? s_rewards : o_rewards) {
    if (key > 0) append(all, rewards);
  }
  return summedRewards(all);
}

i64 PassportTZData::getNextOverLv(Track track, int key) {
  const i64 base = std::max(claimedLevel(track), int(maxLv));
  return key == kSmallKey ? base + 1 : key == kBigKey ? (base / kBigEvery + 1) * kBigEvery : base;
}

Data::State PassportTZData::getGetState(Track track, int key) {
  if (key < 0) return getOverLvRewardNum(track, key) > 0 ? kClaimable : kAhead;
  if (level() < key) return kAhead;
  return claimedLevel(track) >= key ? kClaimed : kClaimable;
}

i64 PassportTZData::getOverLvRewardNum(Track track, int key) {
  return overLevelsOf(key, getNextOverLv(track, key), level());
}

i64 PassportTZData::getNextSpecialLv() {
  if (specialRewards.empty()) return kNoSpecialLevel;
  const int key = nextFeaturedKey();
  if (key > 0) return key;
  return key == kSmallKey ? std::max<i64>(level(), maxLv) + 1 : getNextOverLv(kSpecial, key);
}

const SingleReward* PassportTZData::getNextSpecialReward() {
  if (specialRewards.empty()) return nullptr;
  const Rewards& rewards = specialRewards[nextFeaturedKey()];
  return rewards.empty() ? nullptr : &rewards.front();
}

std::map<std::string, i64> PassportTZData::gainsBetween(i32 oldMark, i32 newMark) {
  std::map<std::string, i64> totals;
  const auto integrateRewards = [&](Track track, i64 claimedBefore) {
    const i64 last = newMark / 2;
    for (const auto& [key, rewards] : track == kSpecial ? s_rewards : o_rewards) {
      const bool over = key == kSmallKey || key == kBigKey;
      const i64 times = over ? overLevelsOf(key, std::max<i64>(claimedBefore, maxLv) + 1, last)
                             : key > 0 && key > claimedBefore && key <= last;
      for (const SingleReward& reward : rewards) {
        const RewardRow row = lookedUp(reward);
        if (row && times > 0)
          totals[row.name] = cappedSum(totals[row.name], cappedProduct(config::toInt64(row.count), times));
      }
    }
  };
  integrateRewards(kOrdinary, oldMark / 2);
  if (newMark & 1) integrateRewards(kSpecial, oldMark & 1 ? oldMark / 2 : 0);
  return totals;
}

XmlRecord PassportTZData::getDayTaskInfo(int id) { return taskIn("DayTasks", id); }
XmlRecord PassportTZData::getWeekTaskInfo(int id) { return taskIn("WeekTasks", id); }

}  // namespace activity
