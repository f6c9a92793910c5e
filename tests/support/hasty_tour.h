#pragma once

struct TourStop;

// Opens a window and taps as a player does who doesn't wait. A tap has to mean what the screen says:
//
//   two taps     before the answer to one order has come, he taps every other button. What that orders must be, and
//                cost, what it would have been had he waited;
//   a stall      the server is silent for half a minute, so he taps again. He pays once;
//   no question  whoever has ticked all questions away taps twice, the second time right after the answer. That costs
//                what the first tap has cost, or nothing. Later he reads a dearer price near the button, or in a toast;
//   a quick tap  the second of two taps orders nothing through a button that has come up under his finger;
//   a cover      another window lies over it, and its news come again. What that builds anew below feels no tap;
//   a next row   the order is done, and he chooses again. No button or text is missing that the window has for this row
//                when it is opened anew.
void visitHastily(const TourStop& stop);
