#pragma once

// The experience with which the lord himself leaves this level.
inline int lordLevelExperience(int level) {
  if (level > 2800) return 6 * level + 1700;
  if (level > 800) return 8 * level - 3900;
  return std::min(20 * (level + 1) + 50 * (level / 10), 2500);
}
