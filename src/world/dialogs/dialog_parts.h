#pragma once

#include "state/cooldowns.h"
#include "ui/kit/kit.h"
#include "ui/widgets/property_row.h"

// What the dialogs over the maps are put together from.
namespace world {

inline constexpr Colour kRowNameColour{204, 255, 153}, kClockColour{102, 255, 255};
inline constexpr Looks kPlainButton{"c47_1.png", "c47_2.png", "c47_3.png"},
    kMainButton{"c57_1.png", "c57_2.png", "c72_3.png"};

// Placed by its top left corner.
SpriteItem* cornerButton(Menu* menu, Looks looks, const Text& caption, Vec at, TapCallback tap);

// Strips with a name and a value, one below the other.
struct RowLayout {
  const char* strip;
  Vec first;  // top left corner
  float step;
  int z = 20;
  Colour nameColour = kRowNameColour;
  int fontSize = 0;  // given for the narrow strips of the cards that show a player
};
using PropertyRows = std::vector<CDialogProPertyWidget>;
PropertyRows addPropertyRows(Node* parent, const RowLayout& layout, std::initializer_list<const char*> nameKeys);

// The frame for a player's portrait, and what goes into it.
Sprite* addPortraitFrame(Node* parent, Vec at);
void showPortrait(Sprite* frame, int headKind, int headId);

// A name that can be tapped.
LabelItem* addNameLink(Menu* menu, const std::string& text, Vec at, TapCallback tap, Colour colour = kWhite);
void openPlayerCard(const std::string& name, int z = 100);

// The running time inside a property row.
TextNode* addRowClock(const CDialogProPertyWidget& row);

// A caption and the time that the player still has to wait; hidden when there is none.
Node* waitLine(const char* captionKey, Slot slot);

}  // namespace world
