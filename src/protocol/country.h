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

// The country's main page.
struct Packet_S2C_LoadMainInfo : Answer<Packet_S2C_LoadMainInfo, 2827> {
  u8 ret{};
  u32 officer{};
  std::vector<MainInfoOfficer> officers;
  void wire(auto& io) { io(ret, officer, list8(officers)); }
};

// The king's largess was handed out.
struct Packet_S2C_LargessPlayers : Answer<Packet_S2C_LargessPlayers, 2828> {
  u8 largerssRet{};
  u32 resourceVal{};
  void wire(auto& io) { io(largerssRet, resourceVal); }
};

// An officer's order was issued.
struct Packet_S2C_OfficerIssueOrder : Answer<Packet_S2C_OfficerIssueOrder, 2829> {
  u8 officerIssueRet{};
  void wire(auto& io) { io(officerIssueRet); }
};

// The four affair funds, each sent 10000 too high.
struct Packet_S2C_LoadAffairs : Answer<Packet_S2C_LoadAffairs, 2830> {
  u8 doubleId{};  // the affair that pays double
  double security{};
  double water{};
  double cast{};
  double fete{};
  void wire(auto& io) { io(doubleId, security, water, cast, fete); }
};

// A contribution to an affair.
struct Packet_S2C_ContributeAffairs : Answer<Packet_S2C_ContributeAffairs, 2831> {
  u8 devoteRet{};
  u8 affairType{};    // 0 security, 1 water, 2 cast, 3 fete
  i64 affairValue{};  // the fund, 10000 too high
  u32 gainFeat{};
  void wire(auto& io) { io(devoteRet, affairType, affairValue, gainFeat); }
};

// Opens the list of super members.
struct Packet_S2C_LoadMilitaryBegin : Answer<Packet_S2C_LoadMilitaryBegin, 2843> {
  u8 countryId{};
  u32 time{};  // from the top byte down: first country, its status, second country, its status
  void wire(auto& io) { io(countryId, time); }
};

// A page of super members.
struct Packet_S2C_LoadMilitary : Answer<Packet_S2C_LoadMilitary, 2832> {
  std::vector<SuperMember> members;
  void wire(auto& io) { io(block<1800>(members)); }
};

// The wish to become a super member was answered.
struct Packet_S2C_JoinSuperMember : Answer<Packet_S2C_JoinSuperMember, 2833> {
  u8 joinRet{};
  void wire(auto& io) { io(joinRet); }
};

// A super member was dismissed.
struct Packet_S2C_FireSuperMember : Answer<Packet_S2C_FireSuperMember, 2834> {
  u8 fireRet{};
  u8 fireKind{};
  u64 playerId{};
  u32 seconds{};
  Stamp receivedAt;
  void wire(auto& io) { io(fireRet, fireKind, playerId, seconds, receivedAt); }
  i64 left() const { return Countdown{seconds, receivedAt}.left(); }
};

// The player left the super members.
struct Packet_S2C_LeaveSuperMember : Answer<Packet_S2C_LeaveSuperMember, 2835> {
  u8 leaveRet{};
  u32 seconds{};
  Stamp receivedAt;
  void wire(auto& io) { io(leaveRet, seconds, receivedAt); }
  i64 left() const { return Countdown{seconds, receivedAt}.left(); }
};

// Opens the officer list with the player's own standing.
struct Packet_S2C_LoadKingOfficerInfoBegin : Answer<Packet_S2C_LoadKingOfficerInfoBegin, 2836> {
  u32 politicsSelfFeat{};
  u32 selfFeatRank{};
  u8 isDrawSalary{};
  void wire(auto& io) { io(politicsSelfFeat, selfFeatRank, isDrawSalary); }
};

// A page of the officer list.
struct Packet_S2C_LoadKingOfficerInfo : Answer<Packet_S2C_LoadKingOfficerInfo, 2837> {
  std::vector<OfficerInfo> officers;
  void wire(auto& io) { io(block<1900>(officers)); }
};

// The salary was drawn.
struct Packet_S2C_GetSalary : Answer<Packet_S2C_GetSalary, 2839> {
  u8 getSalaryRet{};
  void wire(auto& io) { io(getSalaryRet); }
};

// Funds were paid into the treasury.
struct Packet_S2C_InjectFunds : Answer<Packet_S2C_InjectFunds, 2840> {
  u8 ret{};
  u32 val{};
  void wire(auto& io) { io(ret, val); }
};

// The player's share of a largess.
struct Packet_S2C_LargessBenifit : Answer<Packet_S2C_LargessBenifit, 2841> {
  u32 benefit1{};
  u32 benefit2{};
  u32 benefit3{};
  u32 benefit4{};
  void wire(auto& io) { io(benefit1, benefit2, benefit3, benefit4); }
};

// The treasury.
struct Packet_S2C_LoadTreasury : Answer<Packet_S2C_LoadTreasury, 2842> {
  u8 isCanLargess{};
  u32 autoLargess{};  // not 0 while largess is automatic
  u32 resourceVal{};  // in thousandths of the goal
  u32 money{};
  u32 wealthGoal{};
  u32 food{};
  u32 soul{};
  void wire(auto& io) { io(isCanLargess, autoLargess, resourceVal, money, wealthGoal, food, soul); }
};

// The state of the king cup.
struct Packet_S2C_KingCupState : Answer<Packet_S2C_KingCupState, 2859> {
  u8 kingCupStatus{};
  void wire(auto& io) { io(kingCupStatus); }
};

// The king announces a largess.
struct Packet_S2C_KingLargess : Answer<Packet_S2C_KingLargess, 2860> {
  u32 amount{};
  u8 season{};
  void wire(auto& io) { io(amount, season); }
};

// Automatic largess was switched.
struct Packet_S2C_AutoLargess : Answer<Packet_S2C_AutoLargess, 2862> {
  u32 autoLargess{};
  void wire(auto& io) { io(autoLargess); }
};

// All officers have come.
struct Packet_S2C_LoadKingOfficerInfoEnd : Answer<Packet_S2C_LoadKingOfficerInfoEnd, 2838> {};

// All members of the army have come.
struct Packet_S2C_LoadMilitaryEnd : Answer<Packet_S2C_LoadMilitaryEnd, 2844> {};

}  // namespace Protocol
