#pragma once

// What the children's screens are drawn with.

#include "family/school/children.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/data_tools.h"
#include "ui/kit/kit.h"

namespace family {

inline constexpr Colour kSchoolInk{255, 255, 176};
inline constexpr Vec kSchoolPanelAt{520, 250};
inline constexpr int kSchoolZ = 56;

// The usual button of these screens, as a row of a table and as a call.
constexpr Piece schoolButton(Looks looks, const char* key, Vec at, Piece::Tap tap, Colour ink = kWhite) {
  return button(looks, key, at, tap).font(20, ink).atZ(10);
}
SpriteItem* schoolButton(Menu* menu, Looks looks, const Text& text, Vec at, TapCallback tap);
// Keeps a button in its pressed look, and still tappable.
void markChoice(SpriteItem* item, const std::string& looks, bool chosen);

// A picture that may still have to be downloaded.
Sprite* schoolIcon(Node* parent, const std::string& file, Vec at, float scale = 1, int z = 1);
Sprite* framedPortrait(Node* parent, const Child& child, Vec at);  // returns the portrait
void addGeneralTagExt(Node* portrait, const Child& child);

struct CardLine {
  Text text;
  Vec at;
  Colour colour = kWhite;
};
void addCardLines(Node* parent, std::initializer_list<CardLine> lines, float size = 16);

// What a skill does, in a bubble that starts at the node's position.
Node* childSkillTip(int skillId, float widest = 500);
// Shows it for three seconds, in place of an earlier one.
void flashSkillTip(Node* parent, int skillId, Vec at);
bool showsSkillTip(const Node* parent);

int childIndexOf(const Open& open);
Open forChild(int position, int z = kSchoolZ, Object* opener = nullptr);

}  // namespace family
