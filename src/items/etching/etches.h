#pragma once

#include "config/xml_data.h"
#include "engine/menu.h"
#include "state/bag.h"

namespace items {

inline constexpr int kNotches = 3, kFirstEtchKind = 29, kFirstHighEtchKind = 53;
inline constexpr int kPlainQuality = 1, kHighQuality = 2;
inline constexpr char kEtchDoneGreen[] = "0x33cc00";

// An etch is named by its kind and the ident of its level.
struct Etch {
  int etchType = 0, etchId = 0;

  int notch() const;        // that it fits, from 0; -1 for an unknown kind
  XmlRecord level() const;  // none for an empty notch
  int value() const { return level().integer("value"); }
  std::string picture() const;
  // One of three texts that are numbered in the order of the notches; empty for an unknown kind.
  std::string word(const char* keyStem, int firstNumber) const;
};

u64 idOf(Etch etch, u32 uid = 0);  // in a list; equal etches of one piece, or of the store, are the same there

Etch etchIn(const bag::Detail& piece, int notch);
void setNotch(bag::Detail& piece, int notch, int etchId);

std::vector<Etch> singleEtches();  // of the store, one for each that is held
std::vector<u32> notchedPieces();
MenuItem* etchCell(Etch etch);  // placed by its centre

}  // namespace items
