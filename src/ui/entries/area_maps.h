#pragma once

#include "ui/kit/door_names.h"

// The ways to the two maps of a world area. `enter` takes them to the player's own area.

inline constexpr const char *kAreaScene = "CAreaScene"_door, *kResourceScene = "CResourceScene"_door;

void openAreaMap(int area, int page);
void openResourceMap(int area);
// Brings the page of fields that GlobelValue::currWorldId and resourcePage name: from the cache, or else the server.
void fetchResourcePage();
