#pragma once

// The automatic run of draws at the dials and the special battle. They share one count, so there is one run at a time:
// its window plays it, and the HUD goes on with what is left when the window closes.
namespace draw_run {

void begin(bool ofLuckyDial, int draws);
void end();
// Called with each draw that the run asks for, since an answer may be lost after the server has counted the draw.
void countDraw();

}  // namespace draw_run
