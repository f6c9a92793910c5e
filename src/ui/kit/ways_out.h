#pragma once

class MenuItem;

// Whether a button leads out of its window: the one that the window names, a cross, or one that says "cancel", "close"
// or "back".
bool isWayOut(const MenuItem& item);
