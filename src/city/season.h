#pragma once

#include "protocol/character.h"
#include "state/globel_value.h"

namespace city {

enum class Season { Spring, Summer, Autumn, Winter };

inline Season season() { return Season(GlobelValue::gameTime.season); }

// As the names of sheets spell it. Null for a season that the game doesn't know.
inline const char* seasonName() {
  constexpr const char* kNames[] = {"Spring", "Summer", "Autum", "Winter"};
  return size_t(season()) < std::size(kNames) ? kNames[size_t(season())] : nullptr;
}

}  // namespace city
