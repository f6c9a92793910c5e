#pragma once

// Records that the store has a member for, but that no answer of the server fills.

#include "protocol/wire.h"

namespace Protocol {

// The tower as its second entry dialog shows it.
struct Packet_S2C_LoadTrialsTowerInfoNew : Answer<Packet_S2C_LoadTrialsTowerInfoNew> {
  struct Entry {
    u32 value{};
    Str<36> name;
    u8 country{};
    void wire(auto& io) { io(value, name, country); }
  };
  u32 towerLayer{};  // the highest floor passed
  u32 canAutoRush{};
  std::vector<Entry> ranking;
  void wire(auto& io) { io(towerLayer, canAutoRush, list32(ranking)); }
};

struct Packet_S2C_AutoRushTowerExchangeNew : Answer<Packet_S2C_AutoRushTowerExchangeNew> {};
struct Packet_S2C_CompetitionCloseSignup : Answer<Packet_S2C_CompetitionCloseSignup> {};
struct Packet_S2C_CompetitionConfig : Answer<Packet_S2C_CompetitionConfig> {};
struct Packet_S2C_CompetitionInspireRes : Answer<Packet_S2C_CompetitionInspireRes> {};
struct Packet_S2C_CompetitionOpenSignup : Answer<Packet_S2C_CompetitionOpenSignup> {};
struct Packet_S2C_CompetitionOpponentNotice : Answer<Packet_S2C_CompetitionOpponentNotice> {};
struct Packet_S2C_ResourcesInfo : Answer<Packet_S2C_ResourcesInfo> {};
struct Packet_S2C_TencentVipInfo : Answer<Packet_S2C_TencentVipInfo> {};
struct Packet_S2C_TencentVipReward : Answer<Packet_S2C_TencentVipReward> {};

}  // namespace Protocol
