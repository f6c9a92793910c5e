#pragma once

#include "config/horse_stars.h"
#include "engine/geometry.h"

// What the bonuses of horses are called.
namespace horses {

inline constexpr int kAttributeCount = 6;
// The effects that are shown, in their order: six flat ones, then six rates.
inline constexpr std::array kShownEffects{8, 9, 10, 27, 28, 29, 11, 12, 13, 14, 15, 16};

std::string attributeName(int index);
std::string effectName(int index);  // into kShownEffects
std::string effectText(int effectType, int value);
inline std::string bonusText(i64 value) { return "+" + std::to_string(value); }

Colour lineColour(XmlRecord bloodLine);  // of its quality

}  // namespace horses
