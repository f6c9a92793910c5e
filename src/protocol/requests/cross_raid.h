#pragma once

// Requests about the cross-server raid.

#include "protocol/wire.h"

namespace Protocol {

struct Packet_C2S_CrossBattle_EnterBattle_Req : Quick<Packet_C2S_CrossBattle_EnterBattle_Req, 1829> {
  u32 raidId{};
  void wire(auto& io) { io(raidId); }
};

struct Packet_C2S_CrossBattle_CreateTeam_Req
    : Request<Packet_C2S_CrossBattle_CreateTeam_Req, 1830, struct Packet_S2C_CrossBattle_CreateTeam_Ack> {
  u32 joinLimit{};
  void wire(auto& io) { io(joinLimit); }
};

struct Packet_C2S_CrossBattle_TeamInfo_Req : Quick<Packet_C2S_CrossBattle_TeamInfo_Req, 1831> {
  i64 teamId{};
  void wire(auto& io) { io(teamId); }
};

struct Packet_C2S_CrossBattle_JoinTeam_Req
    : Request<Packet_C2S_CrossBattle_JoinTeam_Req, 1832, struct Packet_S2C_CrossBattle_JoinTeam_Ack> {
  i64 teamId{};
  void wire(auto& io) { io(teamId); }
};

BARE(Packet_C2S_CrossBattle_LeaveTeam_Req, 1833, struct Packet_S2C_CrossBattle_LeaveTeam_Ack);
BARE(Packet_C2S_CrossBattle_LeaveBattle_Req, 1834, struct Packet_S2C_CrossBattle_LeaveBattle_Ack);

struct Packet_C2S_CrossBattle_Invite_Req
    : Request<Packet_C2S_CrossBattle_Invite_Req, 1835, struct Packet_S2C_CrossBattle_Invite_Ack> {
  u32 raidId{};
  i64 teamId{};
  void wire(auto& io) { io(raidId, teamId); }
};

struct Packet_C2S_CrossBattle_KickMember_Req
    : Request<Packet_C2S_CrossBattle_KickMember_Req, 1836, struct Packet_S2C_CrossBattle_KickMember_Ack> {
  i64 playerId{};
  Str<48> server;
  void wire(auto& io) { io(playerId, server); }
};

struct Packet_C2S_CrossBattle_Ready_Req
    : Request<Packet_C2S_CrossBattle_Ready_Req, 1837, struct Packet_S2C_CrossBattle_MemberStatusChagne_Ntf> {
  u32 ready{};
  void wire(auto& io) { io(ready); }
};

BARE_QUICK(Packet_C2S_CrossBattle_Fight_UI_Req, 1838);

struct Packet_C2S_CrossBattle_Mark_Req
    : Request<Packet_C2S_CrossBattle_Mark_Req, 1839, struct Packet_S2C_CrossBattle_Mark_Ntf> {
  u32 objectIndex{};
  void wire(auto& io) { io(objectIndex); }
};

BARE_QUICK(Packet_C2S_CrossBattle_Reconnect_Req, 1840);

// Asks who has got what from a beaten army.
struct Packet_C2S_CrossBattle_Drop_Req : Quick<Packet_C2S_CrossBattle_Drop_Req, 1841> {
  u32 objectIndex{};
  void wire(auto& io) { io(objectIndex); }
};

BARE(Packet_C2S_CrossBattle_Buy_Req, 1842, struct Packet_S2C_CrossBattle_Buy_Ack);

struct Packet_C2S_CrossBattle_SelectGeneral_Req
    : Request<Packet_C2S_CrossBattle_SelectGeneral_Req, 1843, struct Packet_S2C_CrossBattle_SelectGeneral_Ack> {
  u32 generalChoice{};
  void wire(auto& io) { io(generalChoice); }
};

BARE_QUICK(Packet_C2S_CrossBattle_OpenFormation_Req, 1844);

struct Packet_C2S_CrossBattle_MoveGeneral_Req : Quick<Packet_C2S_CrossBattle_MoveGeneral_Req, 1845> {
  u32 slot{};
  u32 targetCell{};
  void wire(auto& io) { io(slot, targetCell); }
};

BARE(Packet_C2S_CrossBattle_Inspire_Req, 1846, struct Packet_S2C_CrossBattle_Inspire_Ack);
BARE(Packet_C2S_CrossBattle_StartFight_Req, 1847, struct Packet_S2C_CrossBattle_BattleResult_Ntf);

struct Packet_C2S_CrossBattle_ChangeLeader_Req : Request<Packet_C2S_CrossBattle_ChangeLeader_Req, 1848> {
  u32 value{};
  void wire(auto& io) { io(value); }
};

BARE_QUICK(Packet_C2S_CrossBattle_AskMemberReady_Req, 1849);
BARE(Packet_C2S_CrossBattle_QuickOnFormation_Req, 1850, struct Packet_S2C_CrossBattle_General_Ntf);

}  // namespace Protocol
