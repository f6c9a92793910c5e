#pragma once

// First values that are too long for their rows. Only for the files that define and reset the members.

#include "platform/types.h"

inline constexpr const char* kDefaultApkPath = "/sdcard/zad_download/apk/zad_vorn.apk";
inline constexpr std::array<i32, 20> kFieldsOfPage1 = {111, 109, 108, 107, 106, 104, 6,   4,   6, 5,
                                                       3,   8,   8,   8,   101, 102, 103, 105, 2, 1};
inline constexpr std::array<i32, 20> kFieldsOfPage2 = {120, 119, 118, 117, 116, 114, 7,   8,   8, 8,
                                                       8,   8,   8,   8,   103, 105, 113, 115, 5, 4};
