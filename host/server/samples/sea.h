#pragma once

#include "host/server/sample.h"

// Of the first ship that he can't build yet. Gives the drawing, or 0.
u32 winDrawing(Reply& reply);
