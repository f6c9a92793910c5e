#pragma once

// The country's king, officers, affairs, super members and treasury.

#include "protocol/wire.h"

namespace Protocol {

// An officer on the country's main page.
struct MainInfoOfficer {
  Str<36> playerName;
  u32 officer{};   // the post
  u8 isHasAuth{};  // set once he has issued the day's order
  void wire(auto& io) { io(playerName, officer, isHasAuth); }
};

// A row of the officer list.
struct OfficerInfo {
  Str<36> playerName;
  u32 officer{};  // the post, 0 for none
  u32 feat{};
  u32 rank{};
  void wire(auto& io) { io(playerName, officer, feat, rank); }
};

// One of the country's elite members.
struct SuperMember {
  u64 smAccId{};
  Str<36> smName;
  u32 officer{};  // the post
  u8 isOnline{};
  void wire(auto& io) { io(smAccId, smName, officer, isOnline); }
};

// 2827: The country's main page.
struct Packet_S2C_LoadMainInfo : Answer<Packet_S2C_LoadMainInfo> {
  u8 ret{};
  u32 officer{};
  std::vector<MainInfoOfficer> officers;
  void wire(auto& io) { io(ret, officer, list8(officers)); }
};

// 2828: The king's largess was handed out.
struct Packet_S2C_LargessPlayers : Answer<Packet_S2C_LargessPlayers> {
  u8 largerssRet{};
  u32 resourceVal{};
  void wire(auto& io) { io(largerssRet, resourceVal); }
};

// 2829: An officer's order was issued.
struct Packet_S2C_OfficerIssueOrder : Answer<Packet_S2C_OfficerIssueOrder> {
  u8 officerIssueRet{};
  void wire(auto& io) { io(officerIssueRet); }
};

// 2830: The four affair funds, each sent 10000 too high.
struct Packet_S2C_LoadAffairs : Answer<Packet_S2C_LoadAffairs> {
  u8 doubleId{};  // the affair that pays double
  double security{};
  double water{};
  double cast{};
  double fete{};
  void wire(auto& io) { io(doubleId, security, water, cast, fete); }
};

// 2831: A contribution to an affair.
struct Packet_S2C_ContributeAffairs : Answer<Packet_S2C_ContributeAffairs> {
  u8 devoteRet{};
  u8 affairType{};    // 0 security, 1 water, 2 cast, 3 fete
  i64 affairValue{};  // the fund, 10000 too high
  u32 gainFeat{};
  void wire(auto& io) { io(devoteRet, affairType, affairValue, gainFeat); }
};

// 2843: Opens the list of super members.
struct Packet_S2C_LoadMilitaryBegin : Answer<Packet_S2C_LoadMilitaryBegin> {
  u8 countryId{};
  u32 time{};  // from the top byte down: first country, its status, second country, its status
  void wire(auto& io) { io(countryId, time); }
};

// 2832: A page of super members.
struct Packet_S2C_LoadMilitary : Answer<Packet_S2C_LoadMilitary> {
  std::vector<SuperMember> members;
  void wire(auto& io) { io(block<1800>(members)); }
};

// 2833: The wish to become a super member was answered.
struct Packet_S2C_JoinSuperMember : Answer<Packet_S2C_JoinSuperMember> {
  u8 joinRet{};
  void wire(auto& io) { io(joinRet); }
};

// 2834: A super member was dismissed.
struct Packet_S2C_FireSuperMember : Answer<Packet_S2C_FireSuperMember> {
  u8 fireRet{};
  u8 fireKind{};
  u64 playerId{};
  u32 seconds{};
  Stamp receivedAt;
  void wire(auto& io) { io(fireRet, fireKind, playerId, seconds, receivedAt); }
  i64 left() const { return Countdown{seconds, receivedAt}.left(); }
};

// 2835: The player left the super members.
struct Packet_S2C_LeaveSuperMember : Answer<Packet_S2C_LeaveSuperMember> {
  u8 leaveRet{};
  u32 seconds{};
  Stamp receivedAt;
  void wire(auto& io) { io(leaveRet, seconds, receivedAt); }
  i64 left() const { return Countdown{seconds, receivedAt}.left(); }
};

// 2836: Opens the officer list with the player's own standing.
struct Packet_S2C_LoadKingOfficerInfoBegin : Answer<Packet_S2C_LoadKingOfficerInfoBegin> {
  u32 politicsSelfFeat{};
  u32 selfFeatRank{};
  u8 isDrawSalary{};
  void wire(auto& io) { io(politicsSelfFeat, selfFeatRank, isDrawSalary); }
};

// 2837: A page of the officer list.
struct Packet_S2C_LoadKingOfficerInfo : Answer<Packet_S2C_LoadKingOfficerInfo> {
  std::vector<OfficerInfo> officers;
  void wire(auto& io) { io(block<1900>(officers)); }
};

// 2839: The salary was drawn.
struct Packet_S2C_GetSalary : Answer<Packet_S2C_GetSalary> {
  u8 getSalaryRet{};
  void wire(auto& io) { io(getSalaryRet); }
};

// 2840: Funds were paid into the treasury.
struct Packet_S2C_InjectFunds : Answer<Packet_S2C_InjectFunds> {
  u8 ret{};
  u32 val{};
  void wire(auto& io) { io(ret, val); }
};

// 2841: The player's share of a largess.
struct Packet_S2C_LargessBenifit : Answer<Packet_S2C_LargessBenifit> {
  u32 benefit1{};
  u32 benefit2{};
  u32 benefit3{};
  u32 benefit4{};
  void wire(auto& io) { io(benefit1, benefit2, benefit3, benefit4); }
};

// 2842: The treasury.
struct Packet_S2C_LoadTreasury : Answer<Packet_S2C_LoadTreasury> {
  u8 isCanLargess{};
  u32 autoLargess{};  // not 0 while largess is automatic
  u32 resourceVal{};  // in thousandths of the goal
  u32 money{};
  u32 wealthGoal{};
  u32 food{};
  u32 soul{};
  void wire(auto& io) { io(isCanLargess, autoLargess, resourceVal, money, wealthGoal, food, soul); }
};

// 2859: The state of the king cup.
struct Packet_S2C_KingCupState : Answer<Packet_S2C_KingCupState> {
  u8 kingCupStatus{};
  void wire(auto& io) { io(kingCupStatus); }
};

// 2860: The king announces a largess.
struct Packet_S2C_KingLargess : Answer<Packet_S2C_KingLargess> {
  u32 amount{};
  u8 season{};
  void wire(auto& io) { io(amount, season); }
};

// 2862: Automatic largess was switched.
struct Packet_S2C_AutoLargess : Answer<Packet_S2C_AutoLargess> {
  u32 autoLargess{};
  void wire(auto& io) { io(autoLargess); }
};

}  // namespace Protocol
