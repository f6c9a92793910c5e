#pragma once

#include "protocol/warehouse.h"
#include "state/globel_value.h"

namespace items {

// What battle flags are made of and raised with.
inline i64 clothHeld() { return GlobelValue::s_AddPelletNum.pelletValues[3]; }

}  // namespace items
