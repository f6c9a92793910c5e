#pragma once

#include "engine/geometry.h"

namespace lord {

inline constexpr Colour kParchment{232, 226, 181};  // figures and the captions of small buttons
inline constexpr Colour kStraw{255, 255, 176};      // headings

}  // namespace lord
