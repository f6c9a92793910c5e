#pragma once

#include "config/xml_data.h"
#include "engine/node.h"

// What a campaign map says in the middle of the screen. Both go by themselves.
namespace campaign {

void showEntryBanner(Node* scene, const std::string& name, double percentPassed);
void showCompletionBanner(Node* scene, XmlRecord reward);  // nothing for a kind of reward that it can't name

}  // namespace campaign
