#pragma once

#include "family/talk/beauty.h"

namespace family {

// What a wife gives at this level and at the next.
Sprite* wifeEffectPanel(const Beauty& wife, int level, Colour values = kWhite);

// The same of an intimate. Only the player's own show what they add to the formation.
Sprite* beautyEffectPanel(const Beauty& beauty, int level, int happiness, Colour values, bool withFormation);

// The picture of her attribute, 47 points square, with a number on it if one is given.
Node* happinessIcon(const Beauty& beauty, std::optional<int> number, u8 opacity);

}  // namespace family
