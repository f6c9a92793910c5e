#pragma once

#include "platform/types.h"

// Passes on to whoever wears a piece by how much its three rebuild values have changed. His power is reckoned from
// them.
void changeRebuiltAttributes(u32 dbId, const std::array<f64, 3>& change);

// Adds to the lord's power what a change has brought, and shows it. It belongs into the handler of the answer that
// brings the change: he may have closed the window.
void addPower(i64 change);
