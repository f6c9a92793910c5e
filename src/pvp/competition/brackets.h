#pragma once

#include "engine/node.h"

namespace pvp {

// The part of the knockout tree that the running stage is about. A tap on a match gives its node.
Node* makeBracket(Callback<int> openMatch);

}  // namespace pvp
