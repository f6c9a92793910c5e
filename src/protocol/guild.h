#pragma once

// Guilds ("crops"): the server's list of them, and the player's own with its members and technologies.

#include "protocol/wire.h"

namespace Protocol {

// A guild in the list of all.
struct CropsIdName {
  u32 cropsId{};
  Str<30> name;
  void wire(auto& io) { io(cropsId, name); }
};

// The details of a guild.
struct CropsInfo {
  u32 cropsId{};
  Str<36> cropOwnerName;
  u32 level{};
  u32 country{};
  u32 listFigure{};
  u32 memberCount{};
  u32 memberLimit{};
  Str<108> declaration;  // for everybody
  Str<135> board;        // for the members
  void wire(auto& io) {
    io(cropsId, cropOwnerName, level, country, listFigure, memberCount, memberLimit, declaration, board);
  }
};

// One member.
struct CropsMemberInfo {
  u64 playerId{};
  Str<36> name;
  u8 position{};
  u32 level{};
  u64 contribution{};
  u32 rank{};
  u32 memberExtra{};
  u32 worldId{};
  u32 areaIndex{};
  u32 memberExtra2{};
  void wire(auto& io) {
    io(playerId, name, position, level, contribution, rank, memberExtra, worldId, areaIndex, memberExtra2);
  }
};

// One applicant.
struct CropsApplyMemberInfo {
  u64 playerId{};
  Str<36> name;
  u32 level{};
  u32 prestige{};
  u64 power{};
  u32 worldId{};
  u32 areaIndex{};
  void wire(auto& io) { io(playerId, name, level, prestige, power, worldId, areaIndex); }
};

// One guild technology.
struct CropsTechEntry {
  u32 techId{};
  u32 techLevel{};
  u32 techExp{};  // donated within the level
  void wire(auto& io) { io(techId, techLevel, techExp); }
};

// A part of the list of all guilds.
struct Packet_S2C_LoadAllCropsIdName : Answer<Packet_S2C_LoadAllCropsIdName, 2287> {
  std::vector<CropsIdName> guilds;
  void wire(auto& io) { io(block<1800, u32>(guilds)); }
};

// The members of the own guild.
struct Packet_S2C_LoadAllCropsMemberId : Answer<Packet_S2C_LoadAllCropsMemberId, 2288> {
  u64 selfId{};
  std::vector<u64> memberIds;
  void wire(auto& io) { io(selfId, list32(memberIds)); }
};

// The applicants to the own guild.
struct Packet_S2C_LoadAllCropsApplyMemberId : Answer<Packet_S2C_LoadAllCropsApplyMemberId, 2289> {
  u32 count{};  // those who still wait: a confirmation lowers it and leaves the ids
  std::vector<u64> applicantIds;
  void wire(auto& io) { io(listOf(count, applicantIds)); }
};

// The details of some guilds.
struct Packet_S2C_LoadCropsInfoPerPage : Answer<Packet_S2C_LoadCropsInfoPerPage, 2290> {
  std::vector<CropsInfo> guilds;
  void wire(auto& io) { io(block<1800, u32>(guilds)); }
};

// The details of some members.
struct Packet_S2C_LoadCropsMemberInfoPerPage : Answer<Packet_S2C_LoadCropsMemberInfoPerPage, 2291> {
  u32 pageValue{};
  std::vector<CropsMemberInfo> members;
  void wire(auto& io) { io(pageValue, list32(members)); }
};

// The details of some applicants.
struct Packet_S2C_LoadCropsApplyMemberInfoPerPage : Answer<Packet_S2C_LoadCropsApplyMemberInfoPerPage, 2292> {
  std::vector<CropsApplyMemberInfo> applicants;
  void wire(auto& io) { io(list32(applicants)); }
};

// The technologies of the own guild.
struct Packet_S2C_LoadCropsTechnology : Answer<Packet_S2C_LoadCropsTechnology, 2293> {
  u32 defaultTech{};
  std::vector<CropsTechEntry> techs;
  void wire(auto& io) { io(defaultTech, list32(techs)); }
};

// A text that takes N bytes after a u32 length.
template <size_t N>
auto longText(std::string& value) {
  return Form{[&value](Wire& io) {
    io.inBlock(sizeof(u32), N, [&] {
      value.resize(io.reading() ? io.left() : std::min(value.size(), N));
      io.bytes(value.data(), value.size());
    });
  }};
}

// Somebody has founded a guild.
struct Packet_S2C_CreateCrops : Answer<Packet_S2C_CreateCrops, 2296> {
  u32 skipped{};
  Str<30> name;
  u32 cropsId{};
  Str<36> ownerName;
  u32 level{};
  u32 country{};
  u32 listFigure{};
  u32 memberCount{};
  u32 memberLimit{};
  std::string declaration;
  std::string board;
  void wire(auto& io) {
    io(skipped, name, cropsId, ownerName, level, country, listFigure, memberCount, memberLimit,
       longText<108>(declaration), longText<135>(board));
  }
};

// An applicant was taken in.
struct Packet_S2C_ConfirmApply : Answer<Packet_S2C_ConfirmApply, 2304> {
  u32 result{};
  u32 cropsId{};
  u32 confirmValue{};
  CropsMemberInfo member;
  void wire(auto& io) { io(result, cropsId, confirmValue, member); }
};

// An application was withdrawn or refused.
struct Packet_S2C_ApplyExitCrops : Answer<Packet_S2C_ApplyExitCrops, 2314> {
  u8 result{};
  u8 exitKind{};
  u64 playerId{};
  void wire(auto& io) { io(result, exitKind, playerId); }
};

// The player has left his guild.
struct Packet_S2C_ExitCrops : Answer<Packet_S2C_ExitCrops, 2297> {
  u8 reason{};  // 0 of his own will, 1 thrown out
  u8 result{};
  u32 cooldownSeconds{};
  void wire(auto& io) { io(reason, result, cooldownSeconds); }
};

// A member is gone.
struct Packet_S2C_DeleteCropsMember : Answer<Packet_S2C_DeleteCropsMember, 2316> {
  u64 playerId{};
  void wire(auto& io) { io(playerId); }
};

// A member was thrown out.
struct Packet_S2C_FireMember : Answer<Packet_S2C_FireMember, 2299> {
  u64 playerId{};
  void wire(auto& io) { io(playerId); }
};

// Two members have new positions.
struct Packet_S2C_AdvancePosition : Answer<Packet_S2C_AdvancePosition, 2301> {
  u64 playerIdA{};
  u8 positionA{};
  u64 playerIdB{};
  u8 positionB{};
  void wire(auto& io) { io(playerIdA, positionA, playerIdB, positionB); }
};

// The leader and another member have changed places.
struct Packet_S2C_TransferCropsPosition : Answer<Packet_S2C_TransferCropsPosition, 2300> {
  u64 newHolderId{};  // of `position`: the former leader
  u64 oldHolderId{};  // who leads now
  u8 position{};
  void wire(auto& io) { io(newHolderId, oldHolderId, position); }
};

// A guild is no more.
struct Packet_S2C_DisbandCrops : Answer<Packet_S2C_DisbandCrops, 2311> {
  u32 cropsId{};
  void wire(auto& io) { io(cropsId); }
};

// The player's standing in his guild.
struct Packet_S2C_LoadCropsPersonInfo : Answer<Packet_S2C_LoadCropsPersonInfo, 2308> {
  u8 cropsState{};  // 2 = member
  u8 position{};
  u32 personValue{};
  void wire(auto& io) { io(cropsState, position, personValue); }
};

// How long until the guild is disbanded.
struct Packet_S2C_UpdateDisbandInfo : Answer<Packet_S2C_UpdateDisbandInfo, 2307> {
  u8 disbandState{};
  u8 disbandFlag{};
  u32 secondsLeft{};
  Stamp receivedAt;
  void wire(auto& io) { io(disbandState, disbandFlag, secondsLeft, receivedAt); }
};

// Today's donations.
struct Packet_S2C_PerDayContribute : Answer<Packet_S2C_PerDayContribute, 2306> {
  u32 silver{};
  u32 gold{};
  void wire(auto& io) { io(silver, gold); }
};

// The technology that donations go to.
struct Packet_S2C_DefaultContribute : Answer<Packet_S2C_DefaultContribute, 2303> {
  u32 defaultTech{};
  void wire(auto& io) { io(defaultTech); }
};

// A technology after a donation.
struct Packet_S2C_Contribute : Answer<Packet_S2C_Contribute, 2302> {
  u32 techId{};
  u32 techLevel{};
  u32 techExp{};
  void wire(auto& io) { io(techId, techLevel, techExp); }
};

// Whom the guild takes in without asking.
struct Packet_S2C_CropsAutoJionSetting : Answer<Packet_S2C_CropsAutoJionSetting, 2324> {
  std::string setting;
  void wire(auto& io) { io(text(setting, 210)); }
};

// How far the guild is in its activity.
struct Packet_S2C_CropsRewardStatus : Answer<Packet_S2C_CropsRewardStatus, 2325> {
  u32 status{};
  u32 value1{};
  u16 value2{};
  void wire(auto& io) { io(status, value1, value2); }
};

// A reward of the guild activity was taken.
struct Packet_S2C_CropsRewardGet : Answer<Packet_S2C_CropsRewardGet, 2326> {
  u32 index{};
  void wire(auto& io) { io(index); }
};

// The name of a guild.
struct Packet_S2C_GetCropsName : Answer<Packet_S2C_GetCropsName, 2329> {
  Str<30> name;
  void wire(auto& io) { io(name); }
};

// An application was made.
struct Packet_S2C_ApplyJoinCrops : Answer<Packet_S2C_ApplyJoinCrops, 2295> {};

// An application was refused.
struct Packet_S2C_RefuseApply : Answer<Packet_S2C_RefuseApply, 2305> {};

// Around the list of all guilds.
struct Packet_S2C_LoadAllCropsIdNameBegin : Answer<Packet_S2C_LoadAllCropsIdNameBegin, 2309> {};

struct Packet_S2C_LoadAllCropsIdNameEnd : Answer<Packet_S2C_LoadAllCropsIdNameEnd, 2310> {};

// A page of guilds is complete.
struct Packet_S2C_LoadCropsInfoPerPageEnd : Answer<Packet_S2C_LoadCropsInfoPerPageEnd, 2313> {};

}  // namespace Protocol
