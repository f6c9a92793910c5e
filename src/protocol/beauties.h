#pragma once

// The beauties that the player courts and marries.

#include "protocol/wire.h"

namespace Protocol {

// A beauty.
struct BosomFriendInfo {
  u32 npcId{};
  u32 favour{};
  u32 happyLv{};
  void wire(auto& io) { io(npcId, favour, happyLv); }
};

// A gift, and how many the player has.
struct BosomFriendFamous {
  u32 famousId{};
  u32 count{};
  void wire(auto& io) { io(famousId, count); }
};

// A beauty bound to a general.
struct BosomFriendBind {
  u32 generalId{};
  u32 beautyId{};
  void wire(auto& io) { io(generalId, beautyId); }
};

// 3187: All beauties.
struct Packet_S2C_BosomFriendInfo : Answer<Packet_S2C_BosomFriendInfo> {
  u32 infoA{};
  u32 infoB{};
  u32 infoC{};
  u32 infoD{};
  std::vector<u32> slots;
  u32 infoE{};
  std::vector<BosomFriendInfo> friends;
  void wire(auto& io) { io(infoA, infoB, infoC, infoD, list32(slots, 4), infoE, list32(friends)); }
};

// 3188: A beauty's reward.
struct Packet_S2C_BosomFriendNpcReward : Answer<Packet_S2C_BosomFriendNpcReward> {
  u32 rewardA{};
  u32 rewardB{};
  void wire(auto& io) { io(rewardA, rewardB); }
};

// 3189: One beauty's page.
struct Packet_S2C_BosomFriendPersonalInfo : Answer<Packet_S2C_BosomFriendPersonalInfo> {
  u32 npcId{};
  u32 personalA{};
  u32 personalB{};
  u32 happyLv{};
  u32 personalC{};
  void wire(auto& io) { io(npcId, personalA, personalB, happyLv, personalC); }
};

// 3190: The player's gifts.
struct Packet_S2C_BosomFriendFamousInfo : Answer<Packet_S2C_BosomFriendFamousInfo> {
  std::vector<BosomFriendFamous> famous;
  void wire(auto& io) { io(list32(famous)); }
};

// 3191: Gifts were traded.
struct Packet_S2C_BosomFriendDearWith : Answer<Packet_S2C_BosomFriendDearWith> {
  u32 dealA{};
  u32 dealB{};
  void wire(auto& io) { io(dealA, dealB); }
};

// 3192: A talk with a beauty.
struct Packet_S2C_BosomFriendTalk : Answer<Packet_S2C_BosomFriendTalk> {
  u32 npcId{};
  u32 talkType{};  // above 2 it used up gifts
  u32 famousId{};
  u32 happyLv{};
  u32 cost{};
  u16 talkExtra{};
  void wire(auto& io) { io(npcId, talkType, famousId, happyLv, cost, talkExtra); }
};

// 3193: A wedding.
struct Packet_S2C_BosomFriendMarry : Answer<Packet_S2C_BosomFriendMarry> {
  u32 marryA{};
  u32 marryB{};
  u64 marryC{};
  void wire(auto& io) { io(marryA, marryB, marryC); }
};

// 3195: The player's wife and children.
struct Packet_S2C_BosomFriendSysInfo : Answer<Packet_S2C_BosomFriendSysInfo> {
  u32 wifeId{};
  u32 childMark{};  // changes with each birth
  void wire(auto& io) { io(wifeId, childMark); }
};

// 3196: A promise of marriage.
struct Packet_S2C_BosomFriendMarryPromise : Answer<Packet_S2C_BosomFriendMarryPromise> {
  u32 promiseA{};
  u32 promiseB{};
  void wire(auto& io) { io(promiseA, promiseB); }
};

// 3197: The wives' levels.
struct Packet_S2C_BosomFriendNpcInfo : Answer<Packet_S2C_BosomFriendNpcInfo> {
  std::string levels;  // "id,value;id,value", the level in a value's low byte and the experience above it
  void wire(auto& io) { io(text(levels, 1024)); }
};

// 3201: The beauties bound to generals.
struct Packet_S2C_BosomFriendBindGeneral : Answer<Packet_S2C_BosomFriendBindGeneral> {
  std::vector<BosomFriendBind> binds;
  void wire(auto& io) { io(list32(binds)); }
};

// 3202: How many may be bound.
struct Packet_S2C_BosomFriendBindGeneralNum : Answer<Packet_S2C_BosomFriendBindGeneralNum> {
  u32 bindNum{};
  void wire(auto& io) { io(bindNum); }
};

// 3203: The player's red gifts.
struct Packet_S2C_BosomFriendRedFamousInfo : Answer<Packet_S2C_BosomFriendRedFamousInfo> {
  std::vector<BosomFriendFamous> famous;
  void wire(auto& io) { io(list32(famous)); }
};

// 3204: The wife was reset.
struct Packet_S2C_BosomFriendWifeReset : Answer<Packet_S2C_BosomFriendWifeReset> {
  u32 resetValue{};
  void wire(auto& io) { io(resetValue); }
};

// 3205: The welcome was set.
struct Packet_S2C_BosomFriendSetWelcome : Answer<Packet_S2C_BosomFriendSetWelcome> {
  u32 welcomeSet{};
  void wire(auto& io) { io(welcomeSet); }
};

// 3206: The welcomes sent.
struct Packet_S2C_BosomFriendSendWelcome : Answer<Packet_S2C_BosomFriendSendWelcome> {
  u32 welcomeA{};
  std::vector<u32> welcomes;
  void wire(auto& io) { io(welcomeA, list16(welcomes)); }
};

}  // namespace Protocol
