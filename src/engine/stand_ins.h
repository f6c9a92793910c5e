#pragma once

#include "engine/texture.h"

// Labelled boxes in the place of missing pictures. The file "stand_ins.txt" gives their sizes and looks by name.
namespace standIns {

Size sizeOf(std::string_view name);
Pixels paint(std::string_view name);

}  // namespace standIns
