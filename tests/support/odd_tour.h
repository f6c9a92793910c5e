#pragma once

struct TourStop;

// Opens a window again and again, and taps in it, while the server answers
//
//   out of step  refused, never, twice, or in reverse order;
//   bent         with its samples, one field changed;
//   odd          with edge numbers, lists of 0 to 40 and hostile texts, also to what has no sample;
//   odd state    likewise with every answer there is, before the window opens.
//
// Nothing may crash, hang, leak or be asked for without end. After 40 seconds no waiting layer stands, and the player
// has a way out. Other folders' windows stay shut: they have tours of their own. ODD_SEED=n throws other dice.
void visitOddly(const TourStop& stop);
