#pragma once

#include "engine/touch.h"

class MenuItem;
class Node;

// Whoever taps twice in a hurry has not seen what came up under his finger after the first tap, at once or with an
// answer. So a button rests there for half a second, unless it stood there before. It need not be the same object: a
// list that is built anew after each answer brings the same button back, if it and its row show what they showed,
// figures aside.
namespace quickTaps {

inline constexpr double kRest = 0.5;  // seconds

bool rests(const MenuItem& item);

// For buttons that look as before and now do something else, such as "dismiss" when another man has been chosen by
// itself: what lies under the finger has come up only now.
void cameUp();

// A finger lies on the screen, and has come down only now. What news would build anew under it waits until it has gone,
// or until it has stayed for longer than a tap or a drag takes.
bool isTouching();
// When he chose what he is tapping: a hand takes its time.
double aimedAt();

inline double touchedAt = 0;  // on the steady clock; a slow frame serves a touch later

// Touches, menus and nodes report here. A menu asks for the button that a new touch has found.
void fingerDown(const Touch& touch);
bool mayPress(const MenuItem& item);
void fingerUp(const Touch& touch);
void entered(const Node& node);  // the stage

}  // namespace quickTaps
