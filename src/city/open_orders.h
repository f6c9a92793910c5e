#pragma once

#include "platform/types.h"

namespace city {

// Orders that the server has not answered yet, each known by the id of its answer. A button that spends or claims
// rests meanwhile, also in a window that is opened anew, so that a stalled server never gets one order twice.
namespace openOrders {

// It is out until that answer comes, be it a refusal; until the next login; or for half a minute.
void add(u32 answer);
bool any(std::initializer_list<u32> answers);

}  // namespace openOrders

}  // namespace city
