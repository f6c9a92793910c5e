#include "host/server/samples/running_activity.h"

#include "protocol/activity_schedule.h"
#include "protocol/requests/activities.h"

namespace {

std::map<u32, const RunningActivity*>& running() {
  static std::map<u32, const RunningActivity*> byId;
  return byId;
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

void RunningActivity::tellSchedule(Reply& reply) const {
  Packet_S2C_ActivityDay day;
  day.type = id_;
  day.name = name_;
  day.value = value_ ? value_(reply) : 0;
  day.endTime = reply.now() + kRunsFor;
  reply(2908, day);
}

void RunningActivity::tellContent(Reply& reply) const {
  Packet_TEMP_ActivityInfo info;
  info.activityType = id_;
  info.startTime = reply.now();
  info.endTime = reply.now() + kRunsFor;
  info.content = content_(reply);
  reply(2922, info);
}

AT_LOGIN {
  for (const auto& [id, activity] : running()) activity->tellSchedule(reply);
}

SAMPLE(Packet_C2S_ActivityInfo) {
  if (const auto found = running().find(request.activityId); found != running().end())
    found->second->tellContent(reply);
}
