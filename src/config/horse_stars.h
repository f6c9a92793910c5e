#pragma once

#include "config/xml_data.h"
#include "platform/types.h"

// How far a horse's experience reaches within its stage. Where a star costs nothing, none is lit.
struct StarProgress {
  StarProgress(XmlRecord stage, i64 exp);

  bool full() const { return lit >= stars; }
  i64 total() const { return i64(stars) * perStar; }  // the experience that lights them all
  float ratio() const;                                // towards the next star; 1 when full
  std::string text() const;                           // "234/500"

  int stars, perStar;
  i64 earned;  // the stars that the experience is worth, also beyond the stage's
  int lit;
  i64 rest;  // towards the next star
};

// What a stage gives with so many stars: attack and defence by leadership, by intellect and by strength.
std::array<i64, 6> horseAttributes(XmlRecord stage, i64 litStars);

// Whether the table holds this effect as a fraction, which players read as a percentage.
inline bool isHorseRate(int effectType) { return effectType >= 11 && effectType <= 16; }
