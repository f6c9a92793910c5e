#pragma once

// What happens when an answer comes: one row for each. A row defines the handler under its name and registers it for
// the id of its record. Rows stand in `namespace Handlers`, where the names of `Protocol` and `Buffer` need no prefix.
//
//   KEEP(skill_Card_Info, s_skillCardInfo)           reads a zeroed record, stores it in GlobelValue, raises the flag
//   KEEP_THEN(skill_Up, s_skillUp) { ... }           the same; the body runs before the flag, `m` is the member
//   IN_PLACE(load_sign_info, g_signInfo)             reads over the member: a short message keeps the old fields
//   ON(add_slot, Packet_S2C_AddSlot) { ... }         the body gets the record `m` and `cmd`; then the flag is raised
//   ON_QUIET(upgrade, Packet_S2C_Up) { ... }         the same, but the body raises what it wants: raiseFlag(cmd)
//   DEFERRED(tower_move, Packet_S2C_Move) {...}      queues the record; the body is `int tower_move_continue(m)`,
//                                                    which returns 0 for "offer it again later" and 1 for "applied"
//   TOLD(Packet_S2C_HorseOmen)                       whoever has asked gets the record (`askFor`); it is not kept
//   LAYOUT(Packet_S2C_ClearCd)                       the record is read by a HANDLER or a screen
//
// These are for any id, given as Packet_S2C_X::kId or, if nobody else names it, as a number:
//
//   HANDLER(2711, battle_start) { ... }              the body gets `cmd` and `buf` and does everything itself
//   FLAG(3194, bosom_friend_pregnancy)               only raises the flag. If a request names the answer as its own,
//                                                    write ON(name, Packet_S2C_X) {}, which makes the id known to it
//   EMPTY(2888, vitality_reward_remind)              does nothing; dialogs are still told that the id came
//   RANGE(3837, 3856, horse_process) { ... }         a HANDLER for those ids of the range that have no row

#include "protocol/wire.h"
#include "state/answers.h"
#include "state/kept_answers.h"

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

template <class Answer>
bool addLayout(SampleWriter layout, Rewriter rewriter) {
  idOfAnswer<Answer> = Answer::kId;
  return addLayout(Answer::kId, layout, rewriter);
}

// The record that a handler keeps is where askers look for it.
template <class Answer>
bool keepIn(const Answer& member) {
  keptAnswer<Answer> = &member;
  return true;
}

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

#define LAYOUT(Type) LAYOUT_(Type, Type)
#define LAYOUT_(name, ...)                           \
  [[maybe_unused]] static const bool name##_layout = \
      ::Handlers::addLayout<__VA_ARGS__>(::Handlers::writeSample<__VA_ARGS__>, ::Handlers::rewrite<__VA_ARGS__>);

#define HANDLER(id, name)                                                       \
  ROW_HEAD_(name);                                                              \
  [[maybe_unused]] static const bool name##_row = ::Handlers::addRow(id, name); \
  ROW_HEAD_(name)

#define RANGE(first, last, name)                                                           \
  ROW_HEAD_(name);                                                                         \
  [[maybe_unused]] static const bool name##_row = ::Handlers::addRange(first, last, name); \
  ROW_HEAD_(name)

#define EMPTY(id, name) \
  HANDLER(id, name) {}

#define FLAG(id, name) \
  HANDLER(id, name) { ::Handlers::raiseFlag(cmd); }

// A handler for a record, which the parameters behind the name give.
#define RECORD_ROW_(name, ...) \
  LAYOUT_(name, __VA_ARGS__)   \
  HANDLER(__VA_ARGS__::kId, name)

#define TOLD(Type) \
  LAYOUT(Type)     \
  FLAG(Type::kId, Type##_told)

// The same for a record that stays in a member.
#define MEMBER_ROW_(name, member)                                                             \
  [[maybe_unused]] static const bool name##_kept = ::Handlers::keepIn(::GlobelValue::member); \
  RECORD_ROW_(name, ROW_MEMBER_(member))

#define KEEP(name, member)                                            \
  MEMBER_ROW_(name, member) {                                         \
    GlobelValue::member = ::Protocol::read<ROW_MEMBER_(member)>(buf); \
    ::Handlers::raiseFlag(cmd);                                       \
  }

#define KEEP_THEN(name, member)                                       \
  static void name##_then(ROW_MEMBER_(member) & m);                   \
  MEMBER_ROW_(name, member) {                                         \
    GlobelValue::member = ::Protocol::read<ROW_MEMBER_(member)>(buf); \
    name##_then(GlobelValue::member);                                 \
    ::Handlers::raiseFlag(cmd);                                       \
  }                                                                   \
  static void name##_then([[maybe_unused]] ROW_MEMBER_(member) & m)

#define IN_PLACE(name, member)                  \
  MEMBER_ROW_(name, member) {                   \
    ::Protocol::read(buf, GlobelValue::member); \
    ::Handlers::raiseFlag(cmd);                 \
  }

#define ROW_WITH_RECORD_(name, raises, Type)          \
  static void name##_with(unsigned int cmd, Type& m); \
  RECORD_ROW_(name, Type) {                           \
    auto m = ::Protocol::read<Type>(buf);             \
    name##_with(cmd, m);                              \
    if (raises) ::Handlers::raiseFlag(cmd);           \
  }                                                   \
  static void name##_with([[maybe_unused]] unsigned int cmd, [[maybe_unused]] Type& m)

#define ON(name, Type) ROW_WITH_RECORD_(name, true, Type)
#define ON_QUIET(name, Type) ROW_WITH_RECORD_(name, false, Type)

#define DEFERRED(name, Type)                                                                            \
  int name##_continue(Type& m);                                                                         \
  RECORD_ROW_(name, Type) {                                                                             \
    ::Handlers::defer(cmd, [m = ::Protocol::read<Type>(buf)]() mutable { return name##_continue(m); }); \
  }                                                                                                     \
  int name##_continue(Type& m)
