#pragma once

// Shows a change of the fight power once, rolling from the total before it, and adds it to the total.
//
//   powerChanged(CCDataTools::formationAboutFightForce(id, 1));
//
// Where the whole list is worked out anew, `CCDataTools::refreshPower` does the same.
void powerChanged(int change);
// For taking something away: the panel shows a fall whatever the sign, also one of 0.
void powerFell(int change);
