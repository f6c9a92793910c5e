#pragma once

#include "config/xml_data.h"
#include "protocol/play_jar.h"

// Prices and wins of the jar lottery. Free and paid hits are shared by the three kinds of jars.
namespace shops::jars {

inline constexpr int kJars = 16;

int hitPrice();
int bombPrice(int standing);

// The server tells nothing of what a bomb breaks, so the game counts it as it would single hits.
void countHit();
Protocol::PlayJarRecord winOf(XmlRecord reward);
void noteOwnWin(const Protocol::PlayJarRecord& win);

}  // namespace shops::jars
