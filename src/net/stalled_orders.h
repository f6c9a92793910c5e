#pragma once

#include "protocol/wire.h"

namespace Protocol {

// A server that has fallen silent may only have stalled, and would carry out the same order twice. So an order does not
// go out again while the server has said nothing for some seconds since the first time: `send` leaves it to that one.
bool standsStalled(const Packet& order);

// Told of each order that a tap has sent.
inline void (*whenTapSends)(const Packet& order) = nullptr;

}  // namespace Protocol
