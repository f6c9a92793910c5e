#pragma once

// The player's official post, his vassals and his own lord.

#include "protocol/result.h"

namespace Protocol {

// The post.
struct Packet_S2C_LoadOfficialPosition : Answer<Packet_S2C_LoadOfficialPosition, 2337> {
  u8 salaryDrawn{};
  u32 positionId{};
  void wire(auto& io) { io(salaryDrawn, positionId); }
};

// Whether the salary was drawn.
struct Packet_S2C_DrawSalary : ResultAnswer<Packet_S2C_DrawSalary, 2338> {};

// Merit was turned into prestige.
struct Packet_S2C_GesteToPrestige : Answer<Packet_S2C_GesteToPrestige, 2339> {
  u32 spare{};
  u32 cooldown{};
  void wire(auto& io) { io(spare, cooldown); }
};

// A vassal in the short list.
struct FollowerIDName {
  u64 followerId{};
  Str<36> name;
  void wire(auto& io) { io(followerId, name); }
};

// A vassal.
struct FollowerInfo {
  u64 followerId{};
  Str<36> name;
  u32 level{};
  u32 worldArea{};
  u32 page{};
  void wire(auto& io) { io(followerId, name, level, worldArea, page); }
};

// The player's vassals.
struct Packet_S2C_LoadFollowerInfoById : Answer<Packet_S2C_LoadFollowerInfoById, 2340> {
  u32 subCityReward{};  // waiting to be drawn
  std::vector<FollowerInfo> followers;
  void wire(auto& io) { io(subCityReward, list32(followers)); }
};

// Whether a vassal was set free.
struct Packet_S2C_GiveUpFollower : ResultAnswer<Packet_S2C_GiveUpFollower, 2341> {};

// The vassals' tribute was drawn.
struct Packet_S2C_SubCityRewardDraw : Answer<Packet_S2C_SubCityRewardDraw, 2345> {
  u32 amount{};
  u32 subCityReward{};  // still waiting
  void wire(auto& io) { io(amount, subCityReward); }
};

// The player's lord.
struct Packet_S2C_MajestyInfo : Answer<Packet_S2C_MajestyInfo, 2355> {
  i64 id{};  // 0 or less = none
  Str<36> name;
  u32 level{};
  u32 rate{};
  u32 prestige{};
  u32 progress0{};
  u32 progress1{};
  u32 draws0{};
  u32 draws1{};
  u32 worldArea{};
  u32 page{};
  void wire(auto& io) { io(id, name, level, rate, prestige, progress0, progress1, draws0, draws1, worldArea, page); }
};

// One of the lord's two rewards was drawn.
struct Packet_S2C_MajestyRewardDraw : Answer<Packet_S2C_MajestyRewardDraw, 2346> {
  u32 kind{};
  u32 amount{};
  u32 drawsLeft{};
  void wire(auto& io) { io(kind, amount, drawsLeft); }
};

}  // namespace Protocol
