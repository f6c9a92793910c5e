#pragma once

#include "engine/menu.h"

// What a player sees: nodes that are on stage, visible, and not wholly clipped away. A `word` is a text as he reads
// it, the key of such a text, or the name of a picture.
namespace sight {

std::vector<Node*> everyNode();    // on stage, seen or not, in the order of drawing
Rect shownPart(const Node* node);  // what the window and the clips above it leave, in screen points
bool shown(const Node* node);
std::string pictureOf(const Node* node);  // empty for a node without one

std::vector<MenuItem*> buttons();  // enabled ones, in the order in which they are offered a touch

// Each is null if there is none.
Node* find(std::string_view word);        // the topmost that shows it, also as a part of a longer text
MenuItem* button(std::string_view word);  // the first that shows just this
Node* toTap(std::string_view word);       // the button that shows it, else the place where it stands

}  // namespace sight
