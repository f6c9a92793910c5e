#pragma once

#include "ui/kit/pieces.h"

namespace generals {

// A line that fades away where it stands. Without a parent it lies on the running scene, over the windows.
void fadingText(Node* parent, const Text& text, Vec at, float size, Colour colour);

}  // namespace generals
