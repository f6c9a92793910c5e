#pragma once

#include "engine/texture.h"
#include "host/stand_ins/rows.h"

namespace standIns {

Pixels painted(std::string_view name, const Look& look);

}  // namespace standIns
