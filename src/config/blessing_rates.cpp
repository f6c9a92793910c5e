#include "config/blessing_rates.h"

namespace blessing {
namespace {

// Here and below, the divisions of whole numbers are meant to drop the rest.
double cityPart(int level) {
  if (level <= 150) return 0.8;
  if (level <= 210) return 120.0 / level;
  if (level <= 270) {
    const int decade = (level - 1) / 10, bonus = ((level - 141) / 10 + 1) * 500;
    return 120.0 / level + 1.2 * bonus / (1600 * decade + bonus);
  }
  const double beyond = 0.5 * (level - 270);
  return (7800 - 1.2 * beyond) / (48100 - beyond) + 4.0 / 9;
}

double blessingPart(i64 level) {
  const i64 stars = level + 1;
  const int span = level % 10 == 9 ? 11 : 10;  // a tier's last star still counts as that tier's
  if (level < 30) return 0.002 * stars + 0.012 * (1 - stars / span);
  if (level < 70) return 0.003 * stars - 0.02 - 0.003 * ((level - 30) / span) - 0.005 * ((level - 29) / span);
  return level < 100 ? 0.003 * (level - 69) + 0.166 : 0.256;
}

}  // namespace

double calcReduceRate(int cityLevel, i64 level) { return std::max(cityPart(cityLevel), 0.0) + blessingPart(level); }

int getKradd(i64 total, i64 level) {
  const int base = level + 1 < 30 ? 3 : level + 1 < 70 ? 2 : 1;
  const int steps = total < 50 ? 0 : std::min<i64>(total / 50 + 1, 8);
  return (steps + base) * 100;
}

u32 weeklyCap(i64 level) { return level > 70 ? 3000 : level > 30 ? 2000 : 1000; }

}  // namespace blessing
