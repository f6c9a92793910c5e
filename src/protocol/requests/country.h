#pragma once

// Requests about the country: officers, affairs, treasury and plunder wars.

#include "protocol/wire.h"

namespace Protocol {

BARE_QUICK(Packet_C2S_LoadMainInfo, 639);
BARE(Packet_C2S_LargessPlayers, 640, struct Packet_S2C_LargessPlayers);

struct Packet_C2S_OfficerIssueOrder : Request<Packet_C2S_OfficerIssueOrder, 641> {
  u8 reserved{1};
  void wire(auto& io) { io(reserved); }
};

BARE_QUICK(Packet_C2S_LoadAffairs, 642);

struct Packet_C2S_ContributeAffairs : Request<Packet_C2S_ContributeAffairs, 643> {
  u8 typeId{};
  u64 amount{};
  void wire(auto& io) { io(typeId, amount); }
};

BARE_QUICK(Packet_C2S_LoadMilitary, 644);
BARE(Packet_C2S_JoinSuperMember, 645, struct Packet_S2C_JoinSuperMember);

struct Packet_C2S_FireSuperMember : Request<Packet_C2S_FireSuperMember, 646, struct Packet_S2C_FireSuperMember> {
  u64 memberId{};
  void wire(auto& io) { io(memberId); }
};

BARE(Packet_C2S_LeaveSuperMember, 647, struct Packet_S2C_LeaveSuperMember);
BARE_QUICK(Packet_C2S_LoadKingOfficerInfo, 648);
BARE(Packet_C2S_GetSalary, 649, struct Packet_S2C_GetSalary);
BARE(Packet_C2S_InjectFunds, 650, struct Packet_S2C_InjectFunds);
BARE_QUICK(Packet_C2S_LoadTreasury, 651);

struct Packet_C2S_StartPlunderWar : Request<Packet_C2S_StartPlunderWar, 652, struct Packet_S2C_PlunderWarStart> {
  u8 targetCountryId{};
  u32 startChoice{};
  void wire(auto& io) { io(targetCountryId, startChoice); }
};

struct Packet_C2S_JoinPlunderWar : Request<Packet_C2S_JoinPlunderWar, 653, struct Packet_S2C_JoinPlunderWar> {
  u8 sponsorCountryId{};
  u8 channel{};
  void wire(auto& io) { io(sponsorCountryId, channel); }
};

struct Packet_C2S_OpenWarWindow : Quick<Packet_C2S_OpenWarWindow, 654, struct Packet_S2C_OpenWarWindow> {
  u8 sponsorCountryId{};
  void wire(auto& io) { io(sponsorCountryId); }
};

struct Packet_C2S_CloseWarWindow : Quick<Packet_C2S_CloseWarWindow, 655> {
  u8 sponsorCountryId{};
  void wire(auto& io) { io(sponsorCountryId); }
};

BARE(Packet_C2S_DrawLargessReward, 656, struct Packet_S2C_LargessBenifit);
BARE(Packet_C2S_AutoLargess, 658, struct Packet_S2C_AutoLargess);

}  // namespace Protocol
