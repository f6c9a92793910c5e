#pragma once

#include "pvp/parts.h"

namespace pvp {

// A fight of the plunder war, as its line reads: one name, "plunder.beaten", the name of him who leaves the field.
struct PlunderFight {
  std::string first, second, reportId;
  auto operator<=>(const PlunderFight&) const = default;
};
using PlunderFights = std::set<PlunderFight>;

inline constexpr Colour kFighterName{0, 204, 51};

}  // namespace pvp
