#pragma once

// When the timed activities run, and their content.

#include "platform/clock.h"
#include "protocol/wire.h"

namespace Protocol {

// One activity's schedule.
struct Packet_S2C_ActivityDay : Answer<Packet_S2C_ActivityDay, 2908> {
  u8 type{};  // the activity type
  Str<99> name;
  i32 value{};  // below 0 when closed, and some pages keep their reward state here
  u32 param{};
  u32 endTime{};  // seconds since 1970
  void wire(auto& io) { io(type, name, value, param, endTime); }
  // Seconds until the activity ends by the device clock, at least 0.
  i64 getLeftTime() const { return std::max<i64>(0, endTime - clocks::now()); }
};

// A piece of an activity's content.
struct Packet_TEMP_ActivityInfo : Answer<Packet_TEMP_ActivityInfo, 2922> {
  u32 index{};  // pieces still to come
  u32 activityType{};
  u64 startTime{};
  u64 endTime{};
  std::string content;
  void wire(auto& io) { io(index, activityType, startTime, endTime, content); }
};

// An activity's content, joined from its pieces. It never travels in this form.
struct Packet_S2C_ActivityInfo {
  u32 activityType{};
  u64 startTime{};
  u64 endTime{};
  u16 contentLength{};
  std::string content;
  // Seconds until the activity ends by the device clock, at least 0.
  i64 getLeftTime() const { return std::max<i64>(0, i64(endTime - u64(clocks::now()))); }
};

// An activity's reward state changed.
struct Packet_S2C_ActivityStatusInfo : Answer<Packet_S2C_ActivityStatusInfo, 2923> {
  u32 status{};
  u8 type{};
  void wire(auto& io) { io(status, type); }
};

}  // namespace Protocol
