#pragma once

#include "net/deferred_queues.h"
#include "net/my_thread.h"
#include "platform/clock.h"
#include "protocol/account.h"
#include "protocol/character.h"
#include "protocol/chat.h"
#include "state/answers.h"
#include "state/globel_value.h"
#include "support/robot_link.h"
#include "support/tables.h"

using namespace Protocol;
using G = GlobelValue;
using Name = Str<36>;
using ServerId = Str<30>;
using ServerName = Str<48>;
using Ints = std::vector<i64>;

// Liu of country 1 on the server "East", at a time that stands still.
struct Server : testing::Test {
  static constexpr i64 kNow = 1'700'000'000;

  Server() {
    clocks::freeze(kNow);
    G::accinfo.roleName = "Liu";
    G::charInfo.country = 1;
    G::localServerId.serverId = "s1";
    G::localServerId.serverName = "East";
  }

  // Whether the flag was raised; clears it as a screen would.
  static bool took(u32 id) {
    const bool raised = Answers::isRaised(id);
    Answers::clear(id);
    return raised;
  }
  // Lets every deferred queue offer its oldest entry.
  static void pump() {
    MyThread::s_ProcessFix.pumpTime = 1;
    MyThread::s_ProcessFix.update(0);
  }
  static std::string lastChat() { return G::chatMsgs.empty() ? "" : G::chatMsgs.back().content.text; }

  RobotLink link;
};

template <class List, class Field>
Ints column(const List& list, Field field) {
  Ints values;
  for (const auto& entry : list) values.push_back(std::invoke(field, entry));
  return values;
}

// Delivers the fields, followed by a list with a count of the given width.
template <class Count, class Entry, class... Fields>
void deliverList(u32 id, std::vector<Entry> entries, const Fields&... head) {
  deliver(id, head..., list<Count>(entries));
}

inline void putTexts(const std::map<std::string, std::string>& texts) {
  for (const auto& [key, text] : texts) tables::putText(key, text);
}
