#pragma once

// What the two pages of daily activeness and the check-in share.

#include "config/xml_data.h"
#include "protocol/daily_rewards.h"
#include "ui/items/rewards.h"

namespace daily {

inline constexpr u32 kActivenessTold = Protocol::Packet_S2C_VitalityInfo::kId;
inline constexpr int kPointBoxes = 6;

Protocol::Packet_S2C_VitalityInfo& activeness();
int doneCount(XmlRecord task);  // 0 for one not begun today

// Boxes count from 1.
bool boxTaken(int box);
bool boxReached(int box);  // false for one that the table lacks
// No answer follows either, so they note the outcome themselves.
void takeBox(int box);
void checkIn();

// `groups` are idents of reward groups, between commas.
XmlRecords getVitalityRewards(int group);
RewardRow rowOf(XmlRecord reward, Shorten shorten = Shorten::From10000);  // as many as he gets
void ShowReward(const std::string& groups);
void DisplayReward(const std::string& groups);  // until `hideReward`
void hideReward();

}  // namespace daily
