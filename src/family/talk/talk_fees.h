#pragma once

#include "ui/kit/notices.h"

namespace family {

// The run of searches and talks that goes on by itself.
namespace oneKeyRun {

bool active();
void start(std::vector<int> wanted, int talks);
void stop();
void countTalk();  // the last one ends the run

}  // namespace oneKeyRun

int talksUsed();
void countTalk();
std::string talksLeftText();
int talkFee(int most = 50);  // before any discount

// The box of the search and of the talks, whose tick keeps it away from then on.
Question warningBox(Saying text);
// Says so and ends a run when the gold is short.
bool canPay(i64 gold);
// Talks at once while that is free. A run pays without a question, and leaves the player's tick alone.
void payForTalk(Object* owner, i64 goldNeeded, std::function<void()> talk);

// The player's gold, kept up to date.
void addGoldDisplay(Node* screen);

}  // namespace family
