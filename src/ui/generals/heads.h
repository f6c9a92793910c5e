#pragma once

#include "config/xml_data.h"
#include "engine/menu.h"
#include "engine/sprite.h"

// The portraits of generals and soldiers. All are placed by their centre, and none is null: a picture that is still
// on its way shows the stand-by, and is fitted to the stand-by's size when it comes.
//
//   add(generalHead(id, {.scale = 0.6f, .name = false}), {80, 300});
//   menu->add(generalHeadButton(id, {}, {this, &Roster::onHead}), {80, 300});   // tagged with the id

struct Head {
  static constexpr int kAnyQuality = 1000;
  static constexpr int kMarkTag = 1008, kNameTag = 1009;

  float scale = 0.75f;
  int fit = 0;         // instead of `scale`: the longer side, in points
  int mark = 6;        // the highest quality that gets a mark; 0 = none
  bool frame = false;  // on the plate "UI/a/a113.png"
  bool name = true;    // under the picture, in the quality's colour
  int nameSize = 15;   // as seen, whatever the scale
  bool grey = false;
  bool asOwned = true;  // with the skin and the name that the player's own general of this id has
};

Node* generalHead(int id, Head look = {});
Node* generalHead(XmlRecord generalOrSkin, Head look = {});
MenuItem* generalHeadButton(int id, Head look, TapCallback tap);

// Replaces the quality mark in the middle of any portrait. Null where that quality gets none.
Sprite* setQualityMark(Node* portrait, int quality, int highest = 6, int z = 0);

std::string soldierPicture(int id);  // the file; empty for an unknown soldier
Node* soldierHead(int id, Head look = {});
