#pragma once

namespace bench {

// The time of one frame of what is on stage now: timers, actions, drawing, and the renderer's work.
double frameSeconds();

// Prints that time against handing the very same quads to SDL directly. In both, every quad is shrunk to 2 x 2
// pixels, so that the engine shows and not the filling.
void frameAgainstQuads(const char* name, double limit);

}  // namespace bench
