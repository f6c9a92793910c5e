#pragma once

#include "host/server/sample.h"
#include "platform/json_values.h"

// An activity that runs for the veteran: its schedule is told at the login, and its content whenever it is asked for.
//
//   const RunningActivity kSteps{ActivityKind::kEveryStep, "步步惊喜", R"({"cost": [10, 20]})"};
//   const RunningActivity kDays{ActivityKind::kChargeDays, "连续充值", kTerms,
//                               [](Reply& reply) { return reply.kept<Days>().state; }};
class RunningActivity {
 public:
  using Value = i32 (*)(Reply&);  // of the schedule, where it is not 0
  static constexpr u32 kRunsFor = 6 * 24 * 3600;

  RunningActivity(u8 id, std::string name, std::string content, Value value = nullptr);
  RunningActivity(u8 id, std::string name, std::function<std::string(Reply&)> content);  // where it names times
  RunningActivity(const RunningActivity&) = delete;

  u8 id() const { return id_; }
  Json::Value terms(Reply& reply) const;  // the content, read

  void tellSchedule(Reply& reply) const;
  void tellContent(Reply& reply) const;

 private:
  u8 id_;
  std::string name_;
  std::function<std::string(Reply&)> content_;
  Value value_ = nullptr;
};

// An offer as activities write it: "6x101x2", [6, 101, 2], a list of these, or {"1": [5000, 1], "6": [{"id": 101}]},
// where the second number of a resource is its `id` and its `flag`.
std::vector<Reward> offerIn(const Json::Value& written);
