#pragma once

// What happens when an answer comes: one row for each command id. A row defines the handler under its name and
// registers it. Rows stand in `namespace Handlers`, where the names of `Protocol` and `Buffer` need no prefix.
//
//   KEEP(2949, skill_Card_Info, s_skillCardInfo)       reads a zeroed record, stores it in GlobelValue, raises the flag
//   KEEP_THEN(2948, skill_Up, s_skillUp) { ... }       the same; the body runs before the flag, `m` is the member
//   IN_PLACE(3074, load_sign_info, g_signInfo)         reads over the member: a short message keeps the old fields
//   FLAG(3194, bosom_friend_pregnancy)                 only raises the flag
//   EMPTY(2888, vitality_reward_remind)                does nothing; dialogs are still told that the id came
//   ON(2240, add_slot, Packet_S2C_AddSlot) { ... }     the body gets the record `m` and `cmd`; then the flag is raised
//   ON_QUIET(2155, upgrade, Packet_S2C_Up) { ... }     the same, but the body raises what it wants: raiseFlag(cmd)
//   HANDLER(2357, clear_cd) { ... }                    the body gets `cmd` and `buf` and does everything itself
//   ALSO(2358, clear_cd)                               a second id for a handler
//   RANGE(3837, 3856, horse_process) { ... }           a HANDLER for those ids of the range that have no row
//   DEFERRED(3115, tower_move, Packet_S2C_Move) {...}  queues the record; the body is `int tower_move_continue(m)`,
//                                                      which returns 0 for "offer it again later" and 1 for "applied"
//   LAYOUT(2357, Packet_S2C_ClearCd)                   names the record that a HANDLER or a screen reads for an id

#include "protocol/wire.h"
#include "state/answers.h"

namespace Handlers {

using namespace Protocol;
using Dedude::Buffer;
using Handler = void (*)(unsigned int cmd, Buffer& buf);
// Writes the fields of a made-up answer with `entries` entries in its lists.
using SampleWriter = void (*)(Wire& out, size_t entries);
// Reads the fields of an answer and writes them again.
using Rewriter = void (*)(Buffer& in, Wire& out);

bool addRow(u32 id, Handler handler);
bool addRange(u32 first, u32 last, Handler handler);
bool addLayout(u32 id, SampleWriter layout, Rewriter rewriter);
// Every answer whose record is known.
const std::map<u32, SampleWriter>& layouts();
Rewriter rewriterOf(u32 id);  // null for the others

// Tells the screens that wait for `id` that it has come.
inline void raiseFlag(u32 id) { Answers::shared().raise(id); }

// Appends to the deferred queue of `id`. `offer` is called every 0.1 s, once it is first in line, until it is not 0.
void defer(u32 id, std::function<int()> offer);

template <class T>
void writeSample(Wire& out, size_t entries) {
  out(sample<T>(entries));
}

template <class T>
void rewrite(Buffer& in, Wire& out) {
  out(read<T>(in));
}

}  // namespace Handlers

#define ROW_MEMBER_(member) decltype(GlobelValue::member)
#define ROW_HEAD_(name) void name([[maybe_unused]] unsigned int cmd, [[maybe_unused]] ::Dedude::Buffer& buf)

#define ALSO(id, name) [[maybe_unused]] static const bool row##id = ::Handlers::addRow(id, name);

#define LAYOUT(id, ...)                           \
  [[maybe_unused]] static const bool layout##id = \
      ::Handlers::addLayout(id, ::Handlers::writeSample<__VA_ARGS__>, ::Handlers::rewrite<__VA_ARGS__>);

#define HANDLER(id, name) \
  ROW_HEAD_(name);        \
  ALSO(id, name)          \
  ROW_HEAD_(name)

#define RANGE(first, last, name)                                                             \
  ROW_HEAD_(name);                                                                           \
  [[maybe_unused]] static const bool range##first = ::Handlers::addRange(first, last, name); \
  ROW_HEAD_(name)

#define EMPTY(id, name) \
  HANDLER(id, name) {}

#define FLAG(id, name) \
  HANDLER(id, name) { ::Handlers::raiseFlag(cmd); }

#define KEEP(id, name, member)                                        \
  LAYOUT(id, ROW_MEMBER_(member))                                     \
  HANDLER(id, name) {                                                 \
    GlobelValue::member = ::Protocol::read<ROW_MEMBER_(member)>(buf); \
    ::Handlers::raiseFlag(cmd);                                       \
  }

#define KEEP_THEN(id, name, member)                                   \
  static void name##_then(ROW_MEMBER_(member) & m);                   \
  LAYOUT(id, ROW_MEMBER_(member))                                     \
  HANDLER(id, name) {                                                 \
    GlobelValue::member = ::Protocol::read<ROW_MEMBER_(member)>(buf); \
    name##_then(GlobelValue::member);                                 \
    ::Handlers::raiseFlag(cmd);                                       \
  }                                                                   \
  static void name##_then([[maybe_unused]] ROW_MEMBER_(member) & m)

#define IN_PLACE(id, name, member)              \
  LAYOUT(id, ROW_MEMBER_(member))               \
  HANDLER(id, name) {                           \
    ::Protocol::read(buf, GlobelValue::member); \
    ::Handlers::raiseFlag(cmd);                 \
  }

#define ROW_WITH_RECORD_(id, name, raises, ...)              \
  static void name##_with(unsigned int cmd, __VA_ARGS__& m); \
  LAYOUT(id, __VA_ARGS__)                                    \
  HANDLER(id, name) {                                        \
    auto m = ::Protocol::read<__VA_ARGS__>(buf);             \
    name##_with(cmd, m);                                     \
    if (raises) ::Handlers::raiseFlag(cmd);                  \
  }                                                          \
  static void name##_with([[maybe_unused]] unsigned int cmd, [[maybe_unused]] __VA_ARGS__& m)

#define ON(id, name, ...) ROW_WITH_RECORD_(id, name, true, __VA_ARGS__)
#define ON_QUIET(id, name, ...) ROW_WITH_RECORD_(id, name, false, __VA_ARGS__)

#define DEFERRED(id, name, Type)                                                                       \
  int name##_continue(Type& m);                                                                        \
  LAYOUT(id, Type)                                                                                     \
  HANDLER(id, name) {                                                                                  \
    ::Handlers::defer(id, [m = ::Protocol::read<Type>(buf)]() mutable { return name##_continue(m); }); \
  }                                                                                                    \
  int name##_continue(Type& m)
