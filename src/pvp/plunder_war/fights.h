#pragma once

#include "pvp/parts.h"

namespace pvp {

// A fight of the plunder war, in the order in which its line reads.
struct PlunderFight {
  std::string winner, loser, reportId;
  bool operator<(const PlunderFight& other) const {
    return std::tie(winner, loser, reportId) < std::tie(other.winner, other.loser, other.reportId);
  }
};
using PlunderFights = std::set<PlunderFight>;

inline constexpr Colour kFighterName{0, 204, 51};

}  // namespace pvp
