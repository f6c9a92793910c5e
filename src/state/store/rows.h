#pragma once

#include "platform/types.h"

// A topic lists each of its members in one row: M(name, first value, at a new login, type).
// The same rows declare the members, define them (members.cpp) and reset them (state/reset.cpp).
//
// At a new login of the same player a member is
//   kept          left as it is
//   fresh         set to its first value
//   freed         emptied, and the records that it owns are deleted
//   to(value)     set to that value
//   only(code)    changed by the code, which knows it as `it`; its other fields stay
//   with(group)   cleared together with the rest of that group, and only if the group was loaded
// For another player every member takes its first value, unless its row says
//   lasts         it belongs to the device or the server, or is told before a role enters; nobody resets it by its row
//
// Flags are u8, since many of them carry a code of the server. What a worker thread writes is atomic, or is read only
// after an atomic flag says that it is complete.
// Records are only named here: include the header of protocol/ that declares the one you read.
#define DECLARE_MEMBER(name, first, atNewLogin, ...) static __VA_ARGS__ name;
