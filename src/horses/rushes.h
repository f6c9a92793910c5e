#pragma once

#include "platform/types.h"

// The day's rushes.
namespace horses {

i64 rushesLeft();                    // below 0 if the server counts more than the VIP level allows
std::string rushesText(i64 rushes);  // the number, or "no limit"
i64 rushPrice();                     // of the next rush or inspire

}  // namespace horses
