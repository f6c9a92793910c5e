#pragma once

#include "config/xml_data.h"

class Node;

namespace minigames {

// Tells of a tapped cell in a tip, or of a building on a panel. The next touch takes either off the map.
void sieveCallback(Node* map, XmlRecord record);

}  // namespace minigames
