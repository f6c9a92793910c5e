#pragma once

#include "engine/node.h"

namespace pvp {

// The part of the knockout tree that the running stage is about. A tap on a match gives its node. The quarter that the
// player looks at is his host's, which outlives the bracket.
Node* makeBracket(Callback<int> openMatch, int* quarter);

}  // namespace pvp
