#pragma once

// Requests about the ancient city.

#include "protocol/wire.h"

namespace Protocol {

BARE_QUICK(Packet_C2S_RequestDailyinfo, 97);
BARE_QUICK(Packet_C2S_Show_jades_num, 215);
BARE_QUICK(Packet_C2S_AncientCityEnter, 1200);

struct Packet_C2S_EnterAncientCityScene : Request<Packet_C2S_EnterAncientCityScene, 1201> {
  u16 cityId{};
  u8 floor{};
  u8 paidEntry{};
  void wire(auto& io) { io(cityId, floor, paidEntry); }
};

struct Packet_C2S_AncientCityMove : Quick<Packet_C2S_AncientCityMove, 1202> {
  u8 secretRoom{};
  void wire(auto& io) { io(secretRoom); }
};

BARE(Packet_C2S_AncientCityDetour, 1203);
BARE(Packet_C2S_AncientCityAttack, 1204);
BARE(Packet_C2S_AncientCityEscape, 1205);

struct Packet_C2S_AncientCityLookUpGuide
    : Quick<Packet_C2S_AncientCityLookUpGuide, 1206, struct Packet_S2C_LookUpAncientCityGuide> {
  u8 country{};
  void wire(auto& io) { io(country); }
};

BARE(Packet_C2S_AncientCityInspire, 1207);
BARE(Packet_C2S_AncientCityRepairSecretRoom, 1208, struct Packet_S2C_RepairSecretRoom);

struct Packet_C2S_AncientCityChallenge : Request<Packet_C2S_AncientCityChallenge, 1209> {
  u8 accept{};
  void wire(auto& io) { io(accept); }
};

BARE(Packet_C2S_AncientCityFindReward, 1210);

struct Packet_C2S_AncientCityGetReward
    : Request<Packet_C2S_AncientCityGetReward, 1211, struct Packet_S2C_AncientCityGetReward> {
  u8 doubled{};
  void wire(auto& io) { io(doubled); }
};

struct Packet_C2S_AncientCityExchange
    : Request<Packet_C2S_AncientCityExchange, 1212, struct Packet_S2C_AncientCityExchange> {
  u32 goodId{};
  u32 count{};
  void wire(auto& io) { io(goodId, count); }
};

BARE(Packet_C2S_AncientCityQuitScene, 1213, struct Packet_S2C_AncientCityQuestTimes);

struct Packet_C2S_GetFirstPassReward
    : Request<Packet_C2S_GetFirstPassReward, 1214, struct Packet_S2C_GetFirstPassReward> {
  u32 cityId{};
  void wire(auto& io) { io(cityId); }
};

BARE(Packet_C2S_AncientCityGoldMerchantBuyAll, 1215, struct Packet_S2C_AncientCityGoldMerchantBuyAll);

// It names no answer, so that the run can be stopped at once.
struct Packet_C2S_AncientCitySweep : Request<Packet_C2S_AncientCitySweep, 1216> {
  u32 cityId{};
  u32 oneKey{};
  void wire(auto& io) { io(cityId, oneKey); }
};

struct Packet_C2S_AncientCityChangeReward
    : NewOffer<Packet_C2S_AncientCityChangeReward, 1217, struct Packet_S2C_AncientCityChangeReward> {
  u8 cheapChange{};
  void wire(auto& io) { io(cheapChange); }
};

BARE_NEW_OFFER(Packet_C2S_AncientCityBuyTimes, 1218);

}  // namespace Protocol
