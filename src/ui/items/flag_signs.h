#pragma once

#include "config/xml_data.h"

class Node;

// Puts a battle flag's effect and kind of soldier into the lower corners of its picture. Other items get nothing.
void addFlagSigns(Node* icon, XmlRecord kind);
