#pragma once

#include "config/colours.h"
#include "config/xml_data.h"
#include "engine/label.h"
#include "engine/sprite.h"

namespace Protocol {
struct EliteForceSoldier;
}

// What every view of a kind of soldier shows: its picture, its six rates with their grades, and its description.
// Each view has places of its own for them.
//
//   const SoldierRates rates = ratesOf(CCDataTools::getSoldierInfo(id));
//   for (int i = 0; i < kSoldierRates; ++i) showGrade(grades_[i], i, rates[i]);

// Attack and defence by leadership, then by strength, then by intellect.
inline constexpr int kSoldierRates = 6;
using SoldierRates = std::array<double, kSoldierRates>;

SoldierRates ratesOf(XmlRecord soldierOrEliteLevel);  // zeros without a record
SoldierRates ratesOf(const Protocol::EliteForceSoldier& force);
std::string rateName(int index);
// Its letter, in its colour, which is returned. A grade whose colour can't be read takes that of the row before.
ColourTriple showGrade(TextNode* label, int index, double rate, ColourTriple before = {});

// The kind that wears this skin, or the kind itself.
u32 plainKind(u32 soldierId);

std::string soldierDescription(XmlRecord soldierOrEliteForce);

// Puts the soldier's picture on a button or card, a little above its middle, in place of the one before.
// Without a record there is none, and the result is null.
inline constexpr int kSoldierPictureTag = 654;
Sprite* showSoldierOn(Node* card, XmlRecord soldier);
