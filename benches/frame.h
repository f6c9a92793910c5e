#pragma once

#include "engine/texture.h"

namespace bench {

inline constexpr double kMostFrameToQuads = 1.25;

// The time of one frame of what is on stage now: timers, actions, drawing, and the renderer's work. Every quad is
// shrunk to 2 x 2 pixels, so that the engine shows and not the filling.
double frameSeconds();

// That time, and the time of handing the very same quads to OpenGL directly.
std::pair<double, double> frameAndQuads(int runs = 200);
void frameAgainstQuads(const char* name);

// Draws with such quads until the renderer is done, and gives the textures that it took.
std::vector<Ref<Texture>> drawShrunk();

}  // namespace bench
