#pragma once

#include "host/stand_ins/canvas.h"
#include "host/stand_ins/rows.h"

class Painter;

namespace standIns {

// A picture as its name and its rows describe it.
struct Subject {
  Subject(std::string_view name, const Look& look);

  Tint tintOr(Tint usual) const { return look.rgba ? Tint(*look.rgba) : usual; }
  Tint ownTint() const;  // its row's, or one of the palette's that all its looks and frames share
  bool mentions(std::string_view letter) const { return words.find(letter) != words.npos; }

  Look look;
  Kind kind;
  std::string stem, words;
  int number = 0;  // behind the last "_": the frame of an animation, or the state of a button
  u32 seed = 0;
};

inline constexpr Tint kGold = 0xD8B068FF, kInk = 0x1A130EFF, kPaper = 0xFFF2D0FF, kShadow = 0x00000050;

// The picture without its words, which are drawn over it at the window's scale.
Pixels painted(const Subject& subject);
void drawWords(Painter& painter, const Subject& subject, const Rect& area, Colour colour, u8 opacity);

bool isSign(std::string_view words);  // painted as a shape, not written

// landscapes.cpp
void paintScene(Canvas&, const Subject&);
void paintMap(Canvas&, const Subject&);
void paintTown(Canvas&, const Subject&);
void paintField(Canvas&, const Subject&);
void paintWater(Canvas&, const Subject&);
void paintTree(Canvas&, Vec foot, float height, Tint leaves);

// figures.cpp
void paintBuilding(Canvas&, const Subject&);
void paintFlag(Canvas&, const Subject&);
void paintFigure(Canvas&, const Subject&);
void paintTroop(Canvas&, const Subject&);

}  // namespace standIns
