#include "host/server/samples/running_activity.h"

#include "host/server/samples/seasons.h"
#include "protocol/activity_schedule.h"
#include "protocol/requests/activities.h"

namespace {

std::map<u32, const RunningActivity*>& running() {
  static std::map<u32, const RunningActivity*> byId;
  return byId;
}

// Those with an icon of their own in the city.
const std::map<u32, Season> kSeasonOf{
    {44, kContests},  {57, kContests},  {5, kGifts},      {23, kGifts},    {25, kGifts},
    {27, kGifts},     {42, kGifts},     {52, kGifts},     {7, kFestivals}, {22, kFestivals},
    {26, kFestivals}, {68, kFestivals}, {76, kFestivals},
};

// Without a season, of those that always run.
void tellSchedules(Reply& reply, std::optional<Season> season) {
  for (const auto& [id, activity] : running()) {
    const auto later = kSeasonOf.find(id);
    if (season == (later == kSeasonOf.end() ? std::nullopt : std::optional(later->second)))
      activity->tellSchedule(reply);
  }
}

void append(std::vector<Reward>& offer, const std::vector<Reward>& more) {
  offer.insert(offer.end(), more.begin(), more.end());
}

// 100, [5000, 1], {"id": 101}, or a list of these.
std::vector<Reward> amountsOf(int kind, const Json::Value& value) {
  if (value.isNumeric()) return {{kind, 0, numberIn(value)}};
  if (value.isObject()) return {{kind, jsonInt(value, "id"), 1}};
  if (value[0u].isNumeric()) {
    const int flag = intIn(value[1u]);
    return {{.type = kind, .id = flag, .count = numberIn(value[0u]), .flag = flag}};
  }
  std::vector<Reward> offer;
  for (const Json::Value& each : value) append(offer, amountsOf(kind, each));
  return offer;
}

}  // namespace

RunningActivity::RunningActivity(u8 id, std::string name, std::string content, Value value)
    : RunningActivity(id, std::move(name), [content = std::move(content)](Reply&) { return content; }) {
  value_ = value;
}

RunningActivity::RunningActivity(u8 id, std::string name, std::function<std::string(Reply&)> content)
    : id_(id), name_(std::move(name)), content_(std::move(content)) {
  running()[id] = this;
}

Json::Value RunningActivity::terms(Reply& reply) const { return parseJson(content_(reply)); }

void RunningActivity::tellSchedule(Reply& reply) const {
  Packet_S2C_ActivityDay day;
  day.type = id_;
  day.name = name_;
  day.value = value_ ? value_(reply) : 0;
  day.endTime = reply.now() + kRunsFor;
  reply(day);
}

void RunningActivity::tellContent(Reply& reply) const {
  Packet_TEMP_ActivityInfo info;
  info.activityType = id_;
  info.startTime = reply.now();
  info.endTime = reply.now() + kRunsFor;
  info.content = content_(reply);
  reply.answer<Packet_TEMP_ActivityInfo>(info);
}

std::vector<Reward> offerIn(const Json::Value& written) {
  if (written.isString()) return rewards(textIn(written));
  if (written.isArray() && written[0u].isNumeric())
    return {{intIn(written[0u]), intIn(written[1u]), intIn(written[2u])}};
  std::vector<Reward> offer;
  for (auto entry = written.begin(); entry != written.end(); ++entry)
    append(offer, written.isObject() ? amountsOf(config::toInt(entry.name()), *entry) : offerIn(*entry));
  return offer;
}

AT_LOGIN { tellSchedules(reply, std::nullopt); }
IN_SEASON(kContests) { tellSchedules(reply, kContests); }
IN_SEASON(kGifts) { tellSchedules(reply, kGifts); }
IN_SEASON(kFestivals) { tellSchedules(reply, kFestivals); }

SAMPLE(Packet_C2S_ActivityInfo) {
  if (const auto found = running().find(request.activityId); found != running().end())
    found->second->tellContent(reply);
}
