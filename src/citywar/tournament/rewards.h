#pragma once

#include "config/xml_data.h"
#include "engine/node.h"

// What the tournament pays, and what of it the player may claim.
namespace citywar::tournament {

enum class Claim { Ready, NotReached, Taken };  // in the order in which they are listed

XmlRecords matchRewards();
std::optional<i64> matchesFor(XmlRecord matchReward);  // the count that it goes by; none for an unknown type
Claim claimOfMatchReward(XmlRecord entry);
Claim claimOfScoreReward(XmlRecord entry);

void showReward(Node* slot, XmlRecord reward, Colour countColour);  // in place of what the slot showed
std::string rewardList(const XmlRecords& rewards);

i64 meritLimit(int score, int cityLevel);  // of a day

}  // namespace citywar::tournament
