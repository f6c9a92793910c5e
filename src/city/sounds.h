/*
 * Puts the resource root straight before a sound's name, adding no separator.
 */
#pragma once

#include "engine/audio.h"
#include "state/globel_value.h"

namespace city {

inline std::string soundFile(const char* name) { return GlobelValue::game_resource_root_path + name; }

}  // namespace city
