#pragma once

#include <array>

#include "platform/types.h"

// What the fields of a world area yield, by their places on its two pages: idents in the types of yield.
inline constexpr std::array<i32, 20> kFieldsOfPage1 = {111, 109, 108, 107, 106, 104, 6,   4,   6, 5,
                                                       3,   8,   8,   8,   101, 102, 103, 105, 2, 1};
inline constexpr std::array<i32, 20> kFieldsOfPage2 = {120, 119, 118, 117, 116, 114, 7,   8,   8, 8,
                                                       8,   8,   8,   8,   103, 105, 113, 115, 5, 4};
