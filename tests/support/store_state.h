#pragma once

#include "platform/types.h"

// Every member of the store, and the arrival flags, as a text by its name. The few records that only the client knows,
// and that hold texts or lists, are told as nothing.
using StoreState = std::map<std::string, std::string>;
StoreState storeState();

// Members whose rows say that they outlive the player.
const std::set<std::string>& lastingMembers();

// Puts something else than its first value into every member. Pointers stay as they are.
void fillStore();
