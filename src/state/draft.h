#pragma once

#include "platform/types.h"

// The rules of drafting soldiers. The request is Packet_C2S_Draft.
namespace draft {

enum Kind : u8 { kForFood = 0, kFree = 1 };
inline constexpr i64 kSoldiersPerFood = 4;

i32 room(i64 soldiers);            // what the barracks hold beyond so many; never below 0
i32 most(i64 soldiers, i64 food);  // what fits and can be fed
i32 most();                        // for the player as he stands

i64 freeBatch();  // the soldiers of one free draft
bool freeBatchFits();

bool allowed();  // not in a city defence battle, unless that lets him

}  // namespace draft
