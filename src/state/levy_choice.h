#pragma once

#include "state/for_player.h"

// Whether the server took the last choice in a levy event.
inline ForPlayer<bool> levyChoiceTaken;
