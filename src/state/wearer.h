#pragma once

#include "platform/types.h"

// Passes on to whoever wears a piece by how much its three rebuild values have changed. His power is reckoned from
// them.
void changeRebuiltAttributes(u32 dbId, const std::array<f64, 3>& change);

// Adds to the lord's power what a general has gained or lost, and shows it.
void addPower(i64 change);
