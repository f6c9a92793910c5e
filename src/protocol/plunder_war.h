#pragma once

// One country (the sponsor) raids another over five channels.

#include "protocol/wire.h"

namespace Protocol {

// One channel of the raid and who is in it.
struct ChannelInfo {
  u8 attackerFront{};
  u8 defenderFront{};
  std::array<Str<36>, 10> names{};
  void wire(auto& io) { io(attackerFront, defenderFront, names); }
};

// A raid is announced.
struct Packet_S2C_PlunderWarStart : Answer<Packet_S2C_PlunderWarStart, 2845> {
  u8 sponsorCountryId{};
  u8 enemyCountryId{};
  Countdown temp;             // until the war opens
  Countdown plunderLastTime;  // until it closes
  Countdown dareTime;
  void wire(auto& io) { io(sponsorCountryId, enemyCountryId, temp, plunderLastTime, dareTime); }
};

// The channels of a running raid.
struct Packet_S2C_LoadPlunderWarInfo : Answer<Packet_S2C_LoadPlunderWarInfo, 2846> {
  u8 sponsorCountryId{};
  u8 enemyCountryId{};
  std::array<ChannelInfo, 5> channels{};
  void wire(auto& io) { io(sponsorCountryId, enemyCountryId, channels); }
};

// Two players fought in a channel.
struct Packet_S2C_PlunderWarBattle : Answer<Packet_S2C_PlunderWarBattle, 2847> {
  u8 sponsorCountryId{};
  u8 channelIndex{};
  u8 isAtkWin{};  // a result code: 0 = the attacker won; only a real server can confirm it
  Str<36> atkName;
  Str<36> defName;
  u64 reportId{};
  void wire(auto& io) { io(sponsorCountryId, channelIndex, isAtkWin, atkName, defName, reportId); }
};

// A player plundered.
struct Packet_S2C_PlunderWarRes : Answer<Packet_S2C_PlunderWarRes, 2848> {
  u8 sponsorCountryId{};
  u8 channelIndex{};
  u8 isAtk{};
  Str<36> playerName;
  u32 plunderResVal{};
  void wire(auto& io) { io(sponsorCountryId, channelIndex, isAtk, playerName, plunderResVal); }
};

// What the raid brought the player.
struct Packet_S2C_PlunderWarResult : Answer<Packet_S2C_PlunderWarResult, 2849> {
  u8 sponsorCountryId{};
  u8 isWin{};  // a result code: 0 = won; only a real server can confirm it
  u32 plunderResVal{};
  u32 atkEnemyCount{};
  u32 gainSoul{};
  u32 gainFear{};
  u32 gainRes{};
  void wire(auto& io) { io(sponsorCountryId, isWin, plunderResVal, atkEnemyCount, gainSoul, gainFear, gainRes); }
};

// The wish to join was answered.
struct Packet_S2C_JoinPlunderWar : Answer<Packet_S2C_JoinPlunderWar, 2850> {
  u8 sponsorCountryId{};
  u8 ret{};
  void wire(auto& io) { io(sponsorCountryId, ret); }
};

// The score, as the war window opens.
struct Packet_S2C_OpenWarWindow : Answer<Packet_S2C_OpenWarWindow, 2851> {
  u8 sponsorCountryId{};
  u8 ret{};
  u8 isInWar{};
  u32 sponsorIntegal{};
  u32 enemyIntegal{};
  u32 atkCount{};
  u32 resourceVal{};
  void wire(auto& io) { io(sponsorCountryId, ret, isInWar, sponsorIntegal, enemyIntegal, atkCount, resourceVal); }
};

// The player is out and must wait.
struct Packet_S2C_DeleteWarPlayer : Answer<Packet_S2C_DeleteWarPlayer, 2852> {
  u32 cdTime{};
  void wire(auto& io) { io(cdTime); }
};

// A country's score changed.
struct Packet_S2C_UpdatePlunderWarInteger : Answer<Packet_S2C_UpdatePlunderWarInteger, 2853> {
  u8 sponsorCountryId{};
  u8 countryId{};
  u32 integal{};
  u32 resourceVal{};
  void wire(auto& io) { io(sponsorCountryId, countryId, integal, resourceVal); }
};

// The raid is over.
struct Packet_S2C_PlunderWarEnd : Answer<Packet_S2C_PlunderWarEnd, 2854> {
  u8 sponsorCountryId{};
  void wire(auto& io) { io(sponsorCountryId); }
};

// The wish to start a raid was answered.
struct Packet_S2C_PlunderWarStartRet : Answer<Packet_S2C_PlunderWarStartRet, 2855> {
  u8 startRet{};
  u32 seconds{};
  Stamp receivedAt;
  void wire(auto& io) { io(startRet, seconds, receivedAt); }
  i64 left() const { return Countdown{seconds, receivedAt}.left(); }
};

}  // namespace Protocol
