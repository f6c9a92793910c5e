#pragma once

// What the client does for the player by itself: the assistant, stored automation settings, income find.

#include "protocol/wire.h"

namespace Protocol {

// The assistant's settings and today's counters.
struct Packet_S2C_AssistantSetting : Answer<Packet_S2C_AssistantSetting, 2129> {
  Str<1800> settingInfo;
  u8 isDrawSalary{};
  u32 patrol_nums{};
  u32 voyage_nums{};
  u32 produce_nums{};
  u32 talk_counts{};
  u32 free_soldier_nums{};
  u32 perDayCollectionTotalNum{};
  u32 perDayCollectionNum{};
  u32 huntingNum{};
  u32 towerOrderNum{};
  u32 playJarNum{};
  u32 dayTaskNum{};
  u32 dispatchNum{};
  u32 perDayContribute{};
  u32 isOfficerSelectDay{};
  u32 questTimes{};
  u32 spare{};
  u32 autoRepair{};
  u32 cityBattle{};
  std::array<u32, 5> furtherCounters{};
  void wire(auto& io) {
    io(settingInfo, isDrawSalary, patrol_nums, voyage_nums, produce_nums, talk_counts, free_soldier_nums,
       perDayCollectionTotalNum, perDayCollectionNum, huntingNum, towerOrderNum, playJarNum, dayTaskNum, dispatchNum,
       perDayContribute, isOfficerSelectDay, questTimes, spare, autoRepair, cityBattle, furtherCounters);
  }
};

// The tavern, patrol, beauty and reminder settings that the server stores.
struct Packet_S2C_GameConfig : Answer<Packet_S2C_GameConfig, 2139> {
  std::string json;
  void wire(auto& io) { io(text(json, 2048)); }
};

// Income that was missed and found again.
struct Packet_S2C_IncomeFind : Answer<Packet_S2C_IncomeFind, 2137> {
  u32 kind{};  // in `s_incomeFind`: one bit for each entry that is settled
  u32 form{};
  void wire(auto& io) { io(kind, form); }
};

// What the daily hub shows of other features.
struct Packet_S2C_DailyinfoReturn : Answer<Packet_S2C_DailyinfoReturn, 2384> {
  i32 cupState{};  // -1 = show the time below
  i32 cupSeconds{};
  u8 cupEntered{};
  u8 cupRewardWaits{};
  u8 cupBetPlaced{};
  u32 spare{};
  u32 bossState{};  // 1 = show the count
  u32 bossCount{};
  u32 ancientCityCount{};
  std::array<u32, 2> superCampaignCounts{};  // left, of how many; only a real server can confirm the order
  void wire(auto& io) {
    io(cupState, cupSeconds, cupEntered, cupRewardWaits, cupBetPlaced, spare, bossState, bossCount, ancientCityCount,
       superCampaignCounts);
  }
};

}  // namespace Protocol
