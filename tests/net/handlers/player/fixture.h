#pragma once

#include "platform/clock.h"
#include "protocol/character.h"
#include "protocol/city.h"
#include "state/answers.h"
#include "state/cooldowns.h"
#include "state/events.h"
#include "state/globel_value.h"
#include "support/robot_link.h"
#include "support/tables.h"

using namespace Protocol;
using G = GlobelValue;
using Ids = std::vector<u32>;

// Answers go straight to their handlers, while the clock stands still. Most are spelled out field by field, so that a
// wrong width in a record shows.
class Handled : public testing::Test {
 protected:
  Handled() {
    clocks::freeze(1'700'000'000);
    tables::loadSampleWorld();
  }

  // Whether the flag was raised since the last time that this was asked.
  static bool came(u32 id) { return std::exchange(G::s2c_msg[id], false); }

  static void build(u32 buildingId, u16 level) { deliver(2152, u16{0}, u8{1}, buildingId, u16{0}, level); }

  // Everything that is posted under that name from now on.
  template <class T>
  const std::vector<T>& heard(const char* name) {
    auto all = std::make_shared<std::vector<T>>();
    notifications::observe(name, {&listener_, [all](Object* posted) { all->push_back(events::payload<T>(posted)); }});
    return *all;
  }

  RobotLink link;

 private:
  Object listener_;
};

// One field of every entry, or of what the entries point at.
template <class List, class T, class Field>
Ids each(const List& list, Field T::*field) {
  Ids values;
  for (const auto& entry : list) values.push_back(static_cast<u32>(std::invoke(field, entry)));
  return values;
}
