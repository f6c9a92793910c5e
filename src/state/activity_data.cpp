#include "state/activity_data.h"

#include "platform/clock.h"
#include "platform/json_values.h"
#include "protocol/requests/activities.h"
#include "state/containers.h"
#include "state/for_player.h"
#include "state/player.h"

namespace {
constexpr int kWishLanternLevel = 100;
}

bool ActivityDataBase::getActivityIsOpen() const {
  const bool isDue = activityId != ActivityData::kWishLantern || player::cityLevel() >= kWishLanternLevel;
  return isDue && day.type == activityId && day.endTime > clocks::now();
}

void ActivityDataBase::clearData() { info.activityType = day.type = 0; }

std::map<int, ActivityDataBase* (*)()>& ActivityData::offers() {
  static std::map<int, ActivityDataBase* (*)()> offered;
  return offered;
}

ActivityData::ActivityData() {
  addOffers();
  atPlayerChange([this] {
    for (const auto& [id, activity] : registry) {
      if (activity) activity->day = {}, activity->info = {};
    }
    specialGenerals.clear();
  });
}

void ActivityData::addOffers() {
  for (const auto& [id, create] : offers()) {
    if (!registry.contains(id)) addData(id, create());
  }
}

ActivityData* ActivityData::getInstance() {
  static ActivityData instance;
  return &instance;
}

void ActivityData::addData(int id, ActivityDataBase* activity) {
  registry[id] = activity;
  if (activity) activity->activityId = id;
}

void ActivityData::initData(const Protocol::Packet_S2C_ActivityDay& day) {
  addOffers();
  if (day.type == kTavern) {
    tavernDay = day;
    getActivityInfo(kTavern);
  } else if (auto* activity = findOwned(registry, day.type)) {
    activity->day = day;
    if (activity->requestInfo) getActivityInfo(day.type);
  }
}

void ActivityData::initActivityInfo(const Protocol::Packet_S2C_ActivityInfo& info) {
  if (info.activityType == kTavern) {
    tavernInfo = info;
    readSpecialGenerals();
  } else if (auto* activity = findOwned(registry, info.activityType)) {
    activity->info = info;
    activity->initData();
  }
}

void ActivityData::readSpecialGenerals() {
  const Json::Value content = parseJson(tavernInfo.content);
  if (!content.isObject()) return;
  specialGenerals.clear();
  for (const Json::Value& id : content)
    if (id.isInt()) specialGenerals.push_back(id.asInt());
}

void ActivityData::getActivityInfo(int id) { Protocol::Packet_C2S_ActivityInfo::of(id).send(); }

bool ActivityData::getActivityIsOpen(int id) const {
  const auto* activity = findOwned(registry, id);
  return activity && activity->getActivityIsOpen();
}

bool ActivityData::getIsSpecialGeneral(int generalId) const { return holds(specialGenerals, generalId); }

void ActivityData::clearData() {
  idMap.clear();
  joined = {};
  spareDay.type = tavernDay.type = 0;
  spareInfo.activityType = tavernInfo.activityType = 0;
  for (const auto& [id, activity] : registry)
    if (activity) activity->clearData();
}
