#pragma once

#include "engine/geometry.h"

namespace battle {

// The effects of the older skills, which the configuration doesn't describe, and those of the buffs.
// A factor is the duration in seconds at speed factor 1.
namespace builtIn {

using Skills = std::initializer_list<int>;

// Where an effect stands, from the usual point of its kind.
struct Offset {
  Vec onLeft, onRight;    // by the side of the general
  bool onScreen = false;  // from the screen's corner instead

  Vec from(Vec point, bool left) const { return (onScreen ? Vec() : point) + (left ? onLeft : onRight); }
};

// Plays along with the soldiers' attack.
struct Launch {
  const char* name;
  int frames;
  float raise;
  Skills skills;
};

// Plays on by itself, while the battle goes on.
struct Flourish {
  const char* name;
  int frames;
  float factor;
  Offset offset;
  Skills skills;
  float darkFactor = 0;  // how long the field is dark behind it
};

struct Trajectory {
  const char* name;
  int frames;
  float raiseStart, raiseEnd;
  Skills skills;
  float inPlaceFactor = 0;  // not 0: it doesn't fly, but plays this long in the middle of the screen
};

// On one target. A skill may have several, each placed from the one before.
struct Hit {
  enum On { kAnyone, kLeftSide, kRightSide, kFriend, kFoe };

  const char* name;
  int frames;
  float factor;
  Offset offset;
  Skills skills;
  int firstTag = 0;  // the target's index is added
  On on = kAnyone;
};

inline constexpr int kUpperHitTags = 25;

// Null or empty for a skill that has none.
const Launch* launch(int skill);
const Flourish* flourish(int skill);
const Trajectory* trajectory(int skill);
std::vector<const Hit*> hits(int skill);
const Hit* morale(int skill);

}  // namespace builtIn

// Buff types that the field itself knows of.
enum BuffType { kMoraleAura = 0, kDemonShield = 23, kExtraSoldiers = 40, kLastBuffType = 180 };

// By buff type; "" has no effect.
extern const std::array<const char*, kLastBuffType + 1> buffTxNames;
// The same for any number.
std::string buffEffectName(int buffType);

}  // namespace battle
