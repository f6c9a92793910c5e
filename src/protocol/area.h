#pragma once

// The world map: its areas, their pages, and the cities on them.

#include "protocol/result.h"

namespace Protocol {

// One city on an area page.
struct AreaInfo_S2C {
  u8 slot{};  // its place, 0 to 15
  Str<36> name;
  Str<9> flag;  // one character
  u8 spare1{};
  u8 pictureSize{};  // 1 to 5
  u8 country{};
  u32 attackCount{};
  Countdown protectLeft;
  u8 spare2{};
  u32 skinId{};
  u32 level{};
  void wire(auto& io) {
    io(slot, name, flag, spare1, pictureSize, country, attackCount, protectLeft, spare2, skinId, level);
  }
};

// One page of an area.
struct Packet_S2C_AreaPartInfo : Answer<Packet_S2C_AreaPartInfo, 2143> {
  u8 worldId{};
  u32 page{};
  std::vector<AreaInfo_S2C> cities;
  void wire(auto& io) { io(worldId, page, list8(cities)); }
};

// How many pages an area has.
struct Packet_S2C_AreaMaxSeqNo : Answer<Packet_S2C_AreaMaxSeqNo, 2144> {
  u8 worldId{};
  u32 seqNo{};  // the last page
  void wire(auto& io) { io(worldId, seqNo); }
};

// A city has left a page.
struct Packet_S2C_AreaPlayerDel : Answer<Packet_S2C_AreaPlayerDel, 2147> {
  u8 worldId{};
  u32 page{};
  u8 slot{};
  void wire(auto& io) { io(worldId, page, slot); }
};

// A city has come to a page, or has changed.
struct Packet_S2C_AreaZoneAdd : Answer<Packet_S2C_AreaZoneAdd, 2148> {
  u8 worldId{};
  u32 page{};
  AreaInfo_S2C entry;
  void wire(auto& io) { io(worldId, page, entry); }
};

// The details of a tapped city.
struct Packet_S2C_AreaZoneInfo : Answer<Packet_S2C_AreaZoneInfo, 2149> {
  Str<90> leaveMessage;  // the owner's message to visitors
  u32 spare1{};
  u32 spare2{};
  u8 spare3{};
  u16 cityLevel{};
  Str<36> suzerainName;                  // whose vassal the city is
  std::array<Str<36>, 5> vassalNames{};  // its own vassals
  u32 spare4{};
  u8 headKind{};
  u32 headId{};
  void wire(auto& io) {
    io(leaveMessage, spare1, spare2, spare3, cityLevel, suzerainName, vassalNames, spare4, headKind, headId);
  }
};

// The details of a city that is looked up by name.
struct Packet_S2C_FollowerInfo : Answer<Packet_S2C_FollowerInfo, 2150> {
  Str<36> name;
  u16 level{};
  u32 prestige{};
  u32 spare{};
  u32 worldArea{};
  u32 page{};
  u8 headKind{};
  u32 headId{};
  Str<30> guildName;
  void wire(auto& io) { io(name, level, prestige, spare, worldArea, page, headKind, headId, guildName); }
};

// One opened world area. Only a real server can confirm that there is no padding between the fields.
struct WorldData {
  u32 areaId{};
  u8 country{};
  Str<9> name;  // of the guild that holds it
  u8 highlight{};
  void wire(auto& io) { io(areaId, country, name, highlight); }
};

// The opened world areas.
struct Packet_S2C_WorldArea_Opend : Answer<Packet_S2C_WorldArea_Opend, 2192> {
  std::vector<WorldData> areas;
  void wire(auto& io) { io(list8(areas)); }
};

// The details of a world area.
struct Packet_S2C_WorldAreaInfo : Answer<Packet_S2C_WorldAreaInfo, 2193> {
  u8 areaId{};
  u8 doorState{};  // 1 = open
  u32 spare{};
  u32 guildId{};  // its holder, 0 for none
  u32 level{};
  i64 prosperity{};
  f64 prosperityFactor{};
  Str<30> name;                      // of its holder
  std::array<f64, 3> development{};  // business, production, military
  void wire(auto& io) { io(areaId, doorState, spare, guildId, level, prosperity, prosperityFactor, name, development); }
};

// The city was moved.
struct Packet_S2C_MoveinRes : Answer<Packet_S2C_MoveinRes, 2196> {
  u8 result{};
  u32 worldId{};
  u32 page{};
  u8 spare{};
  u32 cooldown{};
  void wire(auto& io) { io(result, worldId, page, spare, cooldown); }
};

// What an investment in an area gave.
struct Packet_S2C_InvestRes : Answer<Packet_S2C_InvestRes, 2199> {
  u32 spare1{};
  u32 cooldown{};
  Raw<24> spare2{};
  u64 spare3{};
  i32 prestige{};
  i32 soul{};
  std::array<i32, 12> rewards{};
  void wire(auto& io) { io(spare1, cooldown, spare2, spare3, prestige, soul, rewards); }
};

// Whether a city can be conquered.
struct Packet_S2C_ConquerRes : ResultAnswer<Packet_S2C_ConquerRes, 2200> {};

// Whether a city was driven out of the area.
struct Packet_S2C_KickPlayer : ResultAnswer<Packet_S2C_KickPlayer, 2181> {};

// The gate of an area was opened or closed.
struct Packet_S2C_CityDoor : ResultAnswer<Packet_S2C_CityDoor, 2170> {};

// The player has joined a country.
struct Packet_S2C_SelectCountryRes : Answer<Packet_S2C_SelectCountryRes, 2156> {
  u8 result{};
  u8 country{};
  void wire(auto& io) { io(result, country); }
};

// An area's benefit was harvested.
struct Packet_S2C_GainWorldResBenefit : Answer<Packet_S2C_GainWorldResBenefit, 2178> {
  u8 result{};  // 0 = success
  u8 kind{};
  u32 amount{};
  void wire(auto& io) { io(result, kind, amount); }
};

// The state of an area's benefit.
struct Packet_S2C_LoadResBenefitInfo : Answer<Packet_S2C_LoadResBenefitInfo, 2180> {
  u32 spare1{};
  u32 spare2{};
  u8 harvestsTaken{};
  void wire(auto& io) { io(spare1, spare2, harvestsTaken); }
};

}  // namespace Protocol
