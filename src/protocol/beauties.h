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

// All beauties.
struct Packet_S2C_BosomFriendInfo : Answer<Packet_S2C_BosomFriendInfo, 3187> {
  u32 placeId{};
  u32 searchCooldown{};
  u32 talksUsed{};
  u32 highSearchesUsed{};
  std::vector<u32> found;
  u32 highSearchesLeft{};
  std::vector<BosomFriendInfo> friends;
  void wire(auto& io) {
    io(placeId, searchCooldown, talksUsed, highSearchesUsed, list32(found, 4), highSearchesLeft, list32(friends));
  }
};

// A talk with an ordinary person.
struct Packet_S2C_BosomFriendNpcReward : Answer<Packet_S2C_BosomFriendNpcReward, 3188> {
  u32 personId{};
  u32 eventId{};
  void wire(auto& io) { io(personId, eventId); }
};

// One beauty's page.
struct Packet_S2C_BosomFriendPersonalInfo : Answer<Packet_S2C_BosomFriendPersonalInfo, 3189> {
  u32 npcId{};
  u32 level{};
  u32 points{};
  u32 happyLv{};
  u32 tie{};  // all bits set: she cannot be dismissed
  void wire(auto& io) { io(npcId, level, points, happyLv, tie); }
};

// The player's gifts.
struct Packet_S2C_BosomFriendFamousInfo : Answer<Packet_S2C_BosomFriendFamousInfo, 3190> {
  std::vector<BosomFriendFamous> famous;
  void wire(auto& io) { io(list32(famous)); }
};

// A beauty became an intimate, or was dismissed.
struct Packet_S2C_BosomFriendDearWith : Answer<Packet_S2C_BosomFriendDearWith, 3191> {
  u32 npcId{};
  u32 kind{};
  void wire(auto& io) { io(npcId, kind); }
};

// A talk with a beauty.
struct Packet_S2C_BosomFriendTalk : Answer<Packet_S2C_BosomFriendTalk, 3192> {
  u32 npcId{};
  u32 talkType{};  // above 2 it used up gifts
  u32 famousId{};  // after a plain talk, its "IntimacyType"
  u32 happyLv{};
  u32 cost{};      // how many gifts
  u16 critical{};  // bit 0 says so; the bits above it are the points
  void wire(auto& io) { io(npcId, talkType, famousId, happyLv, cost, critical); }
};

// A wedding.
struct Packet_S2C_BosomFriendMarry : Answer<Packet_S2C_BosomFriendMarry, 3193> {
  u32 result{};
  u32 wifeId{};
  u64 battleId{};
  void wire(auto& io) { io(result, wifeId, battleId); }
};

// The player's wife and children.
struct Packet_S2C_BosomFriendSysInfo : Answer<Packet_S2C_BosomFriendSysInfo, 3195> {
  u32 wifeId{};
  u32 childMark{};  // changes with each birth
  void wire(auto& io) { io(wifeId, childMark); }
};

// A promise of marriage.
struct Packet_S2C_BosomFriendMarryPromise : Answer<Packet_S2C_BosomFriendMarryPromise, 3196> {
  u32 accepted{};
  u32 promiseB{};
  void wire(auto& io) { io(accepted, promiseB); }
};

// The wives' levels.
struct Packet_S2C_BosomFriendNpcInfo : Answer<Packet_S2C_BosomFriendNpcInfo, 3197> {
  std::string levels;  // "id,value;id,value", the level in a value's low byte and the experience above it
  void wire(auto& io) { io(text(levels, 1024)); }
};

// The beauties bound to generals.
struct Packet_S2C_BosomFriendBindGeneral : Answer<Packet_S2C_BosomFriendBindGeneral, 3201> {
  std::vector<BosomFriendBind> binds;
  void wire(auto& io) { io(list32(binds)); }
};

// How many may be bound.
struct Packet_S2C_BosomFriendBindGeneralNum : Answer<Packet_S2C_BosomFriendBindGeneralNum, 3202> {
  u32 bindNum{};
  void wire(auto& io) { io(bindNum); }
};

// The player's red gifts.
struct Packet_S2C_BosomFriendRedFamousInfo : Answer<Packet_S2C_BosomFriendRedFamousInfo, 3203> {
  std::vector<BosomFriendFamous> famous;
  void wire(auto& io) { io(list32(famous)); }
};

// The wife was reset.
struct Packet_S2C_BosomFriendWifeReset : Answer<Packet_S2C_BosomFriendWifeReset, 3204> {
  u32 resetValue{};
  void wire(auto& io) { io(resetValue); }
};

// The welcome was set.
struct Packet_S2C_BosomFriendSetWelcome : Answer<Packet_S2C_BosomFriendSetWelcome, 3205> {
  u32 welcomeSet{};
  void wire(auto& io) { io(welcomeSet); }
};

// The welcomes sent.
struct Packet_S2C_BosomFriendSendWelcome : Answer<Packet_S2C_BosomFriendSendWelcome, 3206> {
  u32 greeterId{};
  std::vector<u32> welcomes;
  void wire(auto& io) { io(greeterId, list16(welcomes)); }
};

struct Packet_S2C_BosomFriendPregnancy : Answer<Packet_S2C_BosomFriendPregnancy, 3194> {};

struct Packet_S2C_BosomFriendDivorce : Answer<Packet_S2C_BosomFriendDivorce, 3198> {};

}  // namespace Protocol
