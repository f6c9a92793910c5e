#pragma once

// The workbench that rebuilding and appending share. The server holds it; GlobelValue::rebuildEqInfo mirrors it.

#include "engine/menu.h"
#include "state/bag.h"

namespace items::bench {

enum Slot { kMain = 1, kMaterial = 2 };

// A piece has three attributes that can be rebuilt; requests and tables call them 8, 9 and 10.
inline constexpr int kAttributes = 3, kFirstAttributeCode = 8, kHighestValue = 110;
inline constexpr Vec kToastAt{400, 200};

u32 pieceIn(Slot slot);  // 0 for none
void setPiece(Slot slot, u32 uid);

std::array<f64*, kAttributes> pendingChanges();
bool resultPending();  // a rebuild waits to be applied or dropped; an appended point is none

std::array<int, kAttributes> attributesOf(const bag::Detail& piece);
int attributeCap();
int silverOf(int value);              // the price of all points up to a value, in units of 10,000 silver
int reachableValue(int smithyLevel);  // for silver
u32 freeRebuilds(int vip);            // of those for gold
bool hasAdvancedLock(u32 uid);

// Replaces what a slot's button shows.
void showPiece(MenuItem* slot, u32 uid, float scale);

int stonesHeld(int stoneId);

}  // namespace items::bench
