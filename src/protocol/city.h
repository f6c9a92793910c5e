#pragma once

// The player's own city: buildings, queues, skins, technologies, market and draft.

#include "protocol/result.h"

namespace Protocol {

// One building.
struct CityBuilding {
  u32 buildingId{};  // 0 = the main building
  u16 value{};
  u16 level{};
  void wire(auto& io) { io(buildingId, value, level); }
};

// Buildings of the city.
struct Packet_S2C_CitysInfo : Answer<Packet_S2C_CitysInfo, 2152> {
  u16 value{};
  std::vector<CityBuilding> buildings;
  std::array<CityBuilding, 3> sharedLevels{};  // for the buildings that take their level from another
  void wire(auto& io) { io(value, list8(buildings)); }
};

// The building queues.
struct Packet_S2C_CityBuildTime : Answer<Packet_S2C_CityBuildTime, 2154> {
  u8 queueCount{};
  std::array<Countdown, 8> queues{};
  void wire(auto& io) { io(queueCount, queues); }
  // Seconds until that queue is free. The top bit marks one that takes more work.
  i64 getBuildTeamTime(size_t queue) const {
    return queue < queues.size() ? Countdown{queues[queue].seconds & 0x7fffffff, queues[queue].stamp}.left() : 0;
  }
};

// A building queue was bought.
struct Packet_S2C_BuyBuildListNumsRes : Answer<Packet_S2C_BuyBuildListNumsRes, 2167> {
  u8 result{};  // 0 = success
  u8 queueCount{};
  void wire(auto& io) { io(result, queueCount); }
};

// A building was raised.
struct Packet_S2C_CityLvlUp : Answer<Packet_S2C_CityLvlUp, 2155> {
  u8 spare1{};
  u16 level{};
  u16 spare2{};
  u32 buildingId{};
  u8 result{};  // 0 = success
  void wire(auto& io) { io(spare1, level, spare2, buildingId, result); }
};

struct Packet_S2C_MainCityLock : Answer<Packet_S2C_MainCityLock, 2354> {
  u32 state{};       // 1 = locked
  u32 switchTime{};  // server clock
  void wire(auto& io) { io(state, switchTime); }
};

// A city skin was bought.
struct Packet_S2C_CitySkinAdd : Answer<Packet_S2C_CitySkinAdd, 2159> {
  u32 skinId{};
  u32 endTime{};
  void wire(auto& io) { io(skinId, endTime); }
};

// A city on the area page has changed its skin.
struct Packet_S2C_CitySkinSelect : Answer<Packet_S2C_CitySkinSelect, 2160> {
  u64 playerId{};
  u32 skinId{};
  u32 spare1{};
  u32 spare2{};
  u8 slot{};
  void wire(auto& io) { io(playerId, skinId, spare1, spare2, slot); }
};

// The player's city skins.
struct Packet_S2C_CitySkinInfo : Answer<Packet_S2C_CitySkinInfo, 2161> {
  u32 skinId{};       // the one in use
  std::string owned;  // separated by ",": a skin id, or id ";" end time
  void wire(auto& io) { io(skinId, text(owned, 1024)); }
};

// A city skin gift was opened.
struct Packet_S2C_CityGetSkinGift : Answer<Packet_S2C_CityGetSkinGift, 2386> {
  u32 result{};  // 0 = failed
  i32 entry{};   // -1 = sold
  void wire(auto& io) { io(result, entry); }
};

// One technology.
struct TechnologyInfo {
  u16 techId{};
  u16 level{};
  void wire(auto& io) { io(techId, level); }
};

// All technologies.
struct Packet_S2C_TechnologyLoad : Answer<Packet_S2C_TechnologyLoad, 2267> {
  u16 count{};
  std::vector<TechnologyInfo> techs;
  void wire(auto& io) { io(count, padded<1800>(items(techs, count, 450))); }
};

// A technology was raised.
struct Packet_S2C_TechnologyIntersify : Answer<Packet_S2C_TechnologyIntersify, 2268> {
  u16 techId{};
  u16 level{};
  u32 cooldown{};
  void wire(auto& io) { io(techId, level, cooldown); }
};

// Technologies that have become available.
struct Packet_S2C_TechnologyAppear : Answer<Packet_S2C_TechnologyAppear, 2269> {
  u16 count{};
  std::vector<u16> techIds;
  void wire(auto& io) { io(count, padded<20>(items(techIds, count, 10))); }
};

// The food market.
struct Packet_S2C_LoadMarketInfo : Answer<Packet_S2C_LoadMarketInfo, 2347> {
  f64 price{};  // of one unit
  u32 tradedToday{};
  u8 trend{};  // 1 = rising
  void wire(auto& io) { io(price, tradedToday, trend); }
};

// Food was bought.
struct Packet_S2C_BuyFood : Answer<Packet_S2C_BuyFood, 2348> {
  u32 tradedToday{};
  void wire(auto& io) { io(tradedToday); }
};

// Food was sold.
struct Packet_S2C_SaleFood : Answer<Packet_S2C_SaleFood, 2349> {
  u32 tradedToday{};
  void wire(auto& io) { io(tradedToday); }
};

// Whether the black market sold.
struct Packet_S2C_BuyIllegalMarketFood : ResultAnswer<Packet_S2C_BuyIllegalMarketFood, 2350> {};

// Soldiers were drafted.
struct Packet_S2C_DraftRes : Answer<Packet_S2C_DraftRes, 2332> {
  u32 soldiers{};  // now in reserve
  u64 food{};
  u8 spare{};
  void wire(auto& io) { io(soldiers, food, spare); }
};

// The free drafts left today.
struct Packet_S2C_DraftInfo : Answer<Packet_S2C_DraftInfo, 2333> {
  u8 freeDraftTimes{};
  u32 spare{};
  void wire(auto& io) { io(freeDraftTimes, spare); }
};

// Soldiers were drafted for free.
struct Packet_S2C_DraftFreeSoldierRes : Answer<Packet_S2C_DraftFreeSoldierRes, 2334> {
  u8 freeDraftTimes{};
  u32 soldiers{};
  u32 cooldown{};
  void wire(auto& io) { io(freeDraftTimes, soldiers, cooldown); }
};

}  // namespace Protocol
