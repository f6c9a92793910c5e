#pragma once

// The player's own numbers: what he holds, what he waits for, and the game's calendar.

#include "protocol/wire.h"

namespace Protocol {

// The character record.
struct Packet_S2C_CharInfo : Answer<Packet_S2C_CharInfo, 2162> {
  u64 charId{};
  u8 country{};
  u8 worldAreaId{};  // where the city stands
  u16 areaPage{};
  u32 spare1{};
  u8 spare2{};
  u32 headPortraitId{};
  u32 currentInstanceId{};      // the normal campaign last loaded
  u32 currentHardInstanceId{};  // at sea
  u32 guildId{};                // none = 0, or all bits set after leaving
  u8 guildState{};              // 2 = member
  u64 spare3{};
  u64 silver{};
  u32 gold{};
  u64 food{};
  u32 soldiers{};  // drafted and not yet given to a general
  u32 merit{};
  u32 prestige{};
  u64 generalSoul{};
  u32 orders{};
  u32 ordersBought{};  // today
  u32 towerPoints{};
  u8 spare4{};
  u8 vipLevel{};
  u32 specialTechLevel{};  // of technology 40
  u32 spare5{};
  u16 spare6{};
  u32 levelGiftValue{};
  u32 bagCapacity{};
  u32 bagUsed{};
  u32 battleFlagCount{};
  u8 trainSlots{};
  u8 trainingCount{};
  u8 seaTrainingCount{};
  u8 harvestLeft{};
  u8 talkCount{};
  u8 tavernRefreshCount{};
  u32 tavernRefreshValue{};
  u32 plunderCount{};
  u8 spare7{};
  u8 extraGeneralSlots{};
  u32 spare8{};
  std::array<u32, 5> utensilIds{};  // bag keys, the first two being the composite slots
  u32 feats{};
  u32 incomeFindValue{};
  u8 battleRewardFlag{};
  u32 cityBattleCredit{};  // at the login
  u32 silverIngot{};
  u32 spare10{};
  u32 appointStage{};
  std::vector<u16> openInstanceIds;  // the campaigns opened so far
  void wire(auto& io) {
    io(charId, country, worldAreaId, areaPage, spare1, spare2, headPortraitId, currentInstanceId, currentHardInstanceId,
       guildId, guildState, spare3, silver, gold, food, soldiers, merit, prestige, generalSoul, orders, ordersBought,
       towerPoints, spare4, vipLevel, specialTechLevel, spare5, spare6, levelGiftValue, bagCapacity, bagUsed,
       battleFlagCount, trainSlots, trainingCount, seaTrainingCount, harvestLeft, talkCount, tavernRefreshCount,
       tavernRefreshValue, plunderCount, spare7, extraGeneralSlots, spare8, utensilIds, feats, incomeFindValue,
       battleRewardFlag, cityBattleCredit, silverIngot, spare10, appointStage, list16(openInstanceIds));
  }
};

// The player's cool-downs, by the slots of state/cooldowns.h.
struct Packet_S2C_CharTimeInfo : Answer<Packet_S2C_CharTimeInfo, 2163> {
  std::array<Countdown, 25> slots{};
  u32 valueA{};
  u32 valueB{};
  void wire(auto& io) {
    constexpr size_t kSlotsBeforeValues = 22;
    for (size_t slot = 0; slot < slots.size(); ++slot) {
      if (slot == kSlotsBeforeValues) io(valueA, valueB);
      io(slots[slot]);
    }
  }
};

// The player's resources after any change.
struct Packet_S2C_UpdateBenefit : Answer<Packet_S2C_UpdateBenefit, 2165> {
  u64 silver{};
  u32 gold{};
  u32 merit{};
  u32 prestige{};
  u32 orders{};
  u64 food{};
  u32 soldiers{};
  u32 towerPoints{};
  u64 generalSoul{};
  u32 feats{};
  u32 silverIngot{};
  u32 benefitExtra{};
  void wire(auto& io) {
    io(silver, gold, merit, prestige, orders, food, soldiers, towerPoints, generalSoul, feats, silverIngot,
       benefitExtra);
  }
};

// How many resource fields and mines the player holds.
struct Packet_S2C_UpdateResNums : Answer<Packet_S2C_UpdateResNums, 2166> {
  u8 fieldCount{};
  u8 mineCount{};
  void wire(auto& io) { io(fieldCount, mineCount); }
};

// A military order was bought.
struct Packet_S2C_BuyMilityOrderRes : Answer<Packet_S2C_BuyMilityOrderRes, 2168> {
  u8 result{};  // 0 = success
  u32 value{};
  void wire(auto& io) { io(result, value); }
};

// A change of the extra military orders.
struct Packet_S2C_ExtraOrdersChange : Answer<Packet_S2C_ExtraOrdersChange, 2169> {
  std::vector<std::pair<u32, u32>> changes;
  void wire(auto& io) { io(list32(changes)); }
};

// The game's calendar.
struct Packet_S2C_GameTimeUpdate : Answer<Packet_S2C_GameTimeUpdate, 2202> {
  u32 year{};
  u8 season{};  // 0 spring to 3 winter
  void wire(auto& io) { io(year, season); }
};

// A red dot to show on a button.
struct Packet_S2C_RedPointTip : Answer<Packet_S2C_RedPointTip, 2458> {
  u32 tipId{};
  u32 value{};
  void wire(auto& io) { io(tipId, value); }
};

// The two month cards.
struct Packet_S2C_MonthCardInfo : Answer<Packet_S2C_MonthCardInfo, 2352> {
  std::array<u32, 2> claimed{};  // 1 = today's reward is taken
  std::array<i32, 2> endTime{};  // server clock, 0 or less = never bought
  void wire(auto& io) { io(claimed, endTime); }
};

// A month card's reward was taken.
struct Packet_S2C_MonthCardDrawReward : Answer<Packet_S2C_MonthCardDrawReward, 2353> {
  u32 result{};  // the card
  void wire(auto& io) { io(result); }
};

// A cool-down was bought off.
struct Packet_S2C_DeleteCDTime : Answer<Packet_S2C_DeleteCDTime, 2357> {
  u8 result{};  // 0 = done
  u8 kind{};
  u8 index{};  // the building queue, for kind 0
  void wire(auto& io) { io(result, kind, index); }
};

// The wait before the next guild application.
struct Packet_S2C_GetCdTime : Answer<Packet_S2C_GetCdTime, 2330> {
  u32 spare{};
  u32 cooldown{};
  void wire(auto& io) { io(spare, cooldown); }
};

// The role is loaded.
struct Packet_S2C_CharLoadEnd : Answer<Packet_S2C_CharLoadEnd, 2164> {};

}  // namespace Protocol
