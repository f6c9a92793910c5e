#pragma once

#include "platform/types.h"

namespace Protocol {
struct SwornCondition;
}

// How far the links of a general are.
std::vector<Protocol::SwornCondition> linksOf(u32 generalId);
