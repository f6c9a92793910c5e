#pragma once

#include "config/xml_data.h"
#include "platform/types.h"

class Node;

namespace daily {

// The task tables are long, so a worker parses them when they are first needed. `then` runs when they can be read: at
// once, or later under the waiting layer if `self` still lives.
void withTaskTables(Node* self, std::function<void()> then);

std::string taskTitle(XmlRecord task);
std::string taskDescription(XmlRecord task);
std::string taskRewardText(XmlRecord task);  // name*value of its first reward; empty for an unknown kind

// Whether the stores would overflow with that much more.
bool tooMuchSilver(i64 more);
bool tooMuchFood(i64 more);

}  // namespace daily
