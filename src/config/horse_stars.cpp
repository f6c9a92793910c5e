#include "config/horse_stars.h"

StarProgress::StarProgress(XmlRecord stage, i64 exp)
    : stars(std::max(stage.integer("star"), 0)),
      perStar(std::max(stage.integer("starExp"), 0)),
      earned(perStar > 0 && exp > 0 ? exp / perStar : 0),
      lit(int(std::min<i64>(earned, stars))),
      rest(perStar > 0 && exp > 0 && !full() ? exp % perStar : 0) {}

float StarProgress::ratio() const {
  if (full()) return 1;
  return perStar > 0 ? float(double(rest) / perStar) : 0;
}

std::string StarProgress::text() const {
  return std::to_string(full() ? perStar : rest) + "/" + std::to_string(perStar);
}

std::array<i64, 6> horseAttributes(XmlRecord stage, i64 litStars) {
  static constexpr struct {
    const char *base, *perStar;
  } kNames[] = {
      {"baseLeaderAtk", "addRateLeaderAtk"},       {"baseLeaderDef", "addRateLeaderDef"},
      {"baseIntellectAtk", "addRateIntellectAtk"}, {"baseIntellectDef", "addRateIntellectDef"},
      {"baseStrengthAtk", "addRateStrengthAtk"},   {"baseStrengthDef", "addRateStrengthDef"},
  };
  const XmlRecord attributes = stage.child("Attrs");
  std::array<i64, 6> values;
  for (size_t i = 0; i < values.size(); ++i)
    values[i] = attributes.integer(kNames[i].base) + litStars * attributes.integer(kNames[i].perStar);
  return values;
}
