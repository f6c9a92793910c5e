#pragma once

#include "protocol/exclusive_weapon.h"

inline constexpr u32 kGuanYu = 601, kZhaoYun = 602;

// By general. Zhao Yun's spear is in use; Guan Yu's blade lies in its four pieces.
struct Armoury {
  std::map<u32, Protocol::exclusiveWeaponInfo> weapons{{kZhaoYun, {kZhaoYun, 1, 7, 1}}};
};

std::vector<u32> piecesOf(u32 drawing);
