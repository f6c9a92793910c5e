#pragma once

// The school, in which children grow into generals.

#include "protocol/wire.h"

namespace Protocol {

struct GeneralSchoolChild {
  Str<36> name;
  u8 childId{};
  u8 childB{};
  u32 childC{};
  u32 childD{};
  u32 childE{};
  double leader{};
  double strength{};
  double intellect{};
  double leaderIncrease{};
  double strengthIncrease{};
  double intellectIncrease{};
  u32 childValueA{};
  u32 cityState{};  // in the children's city, 10 after its info and 11 after a choice
  u32 generalId{};  // the general it becomes
  u32 occupationType{};
  u32 childValueE{};  // its skill
  u32 childValueF{};
  u32 childValueG{};
  u32 childValueH{};
  u32 childValueI{};
  u32 childValueJ{};
  u8 childFlagA{};
  u8 childFlagB{};
  void wire(auto& io) {
    io(name, childId, childB, childC, childD, childE, leader, strength, intellect, leaderIncrease, strengthIncrease,
       intellectIncrease, childValueA, cityState, generalId, occupationType, childValueE, childValueF, childValueG,
       childValueH, childValueI, childValueJ, childFlagA, childFlagB);
  }
};

// 3207: All children.
struct Packet_S2C_GeneralSchoolChildren : Answer<Packet_S2C_GeneralSchoolChildren> {
  std::vector<GeneralSchoolChild> children;
  void wire(auto& io) { io(list32(children)); }
};

// 3208: A child was named.
struct Packet_S2C_GeneralSchoolChildName : Answer<Packet_S2C_GeneralSchoolChildName> {
  u32 nameKey{};
  Str<36> childName;
  void wire(auto& io) { io(nameKey, childName); }
};

// 3209: A child was born.
struct Packet_S2C_GeneralSchoolChildCreate : Answer<Packet_S2C_GeneralSchoolChildCreate> {
  u32 createA{};
  u32 createB{};
  Str<36> childName;
  void wire(auto& io) { io(createA, createB, childName); }
};

// 3210: The lessons on offer.
struct Packet_S2C_GeneralSchoolProjectInfo : Answer<Packet_S2C_GeneralSchoolProjectInfo> {
  u32 projectA{};
  u32 projectB{};
  u32 projectC{};
  u32 projectD{};
  u32 projectE{};
  u32 projectF{};
  std::vector<u32> values;
  void wire(auto& io) { io(projectA, projectB, projectC, projectD, projectE, projectF, list32(values, 4)); }
};

// 3211: A lesson was taken.
struct Packet_S2C_GeneralSchoolProjectTrain : Answer<Packet_S2C_GeneralSchoolProjectTrain> {
  u32 projectTrainA{};
  u32 projectTrainB{};
  u32 projectTrainC{};
  u32 projectTrainD{};
  void wire(auto& io) { io(projectTrainA, projectTrainB, projectTrainC, projectTrainD); }
};

// 3212: A child's portrait was chosen.
struct Packet_S2C_GeneralSchoolChildHead : Answer<Packet_S2C_GeneralSchoolChildHead> {
  u32 headA{};
  u32 headB{};
  u32 headC{};
  void wire(auto& io) { io(headA, headB, headC); }
};

// 3213: One child changed.
struct Packet_S2C_GeneralSchoolChildInfo : Answer<Packet_S2C_GeneralSchoolChildInfo> {
  GeneralSchoolChild child;
  void wire(auto& io) { io(child); }
};

// 3214: A child starts anew.
struct Packet_S2C_GeneralSchoolRebuild : Answer<Packet_S2C_GeneralSchoolRebuild> {
  u32 rebuildA{};
  u32 rebuildB{};
  void wire(auto& io) { io(rebuildA, rebuildB); }
};

// 3215: A child's attributes before it started anew.
struct Packet_S2C_GeneralSchoolChildOldInfo : Answer<Packet_S2C_GeneralSchoolChildOldInfo> {
  u8 childId{};
  double leader{};
  double strength{};
  double intellect{};
  double leaderIncrease{};
  double strengthIncrease{};
  double intellectIncrease{};
  void wire(auto& io) { io(childId, leader, strength, intellect, leaderIncrease, strengthIncrease, intellectIncrease); }
};

// 3216: A child was renamed.
struct Packet_S2C_GeneralSchoolChildRename : Answer<Packet_S2C_GeneralSchoolChildRename> {
  u32 renameA{};
  u32 renameB{};
  void wire(auto& io) { io(renameA, renameB); }
};

// 3217: A child's awakening.
struct Packet_S2C_GeneralSchoolAwakeInfo : Answer<Packet_S2C_GeneralSchoolAwakeInfo> {
  u32 awakeA{};
  u32 awakeB{};
  u32 awakeC{};
  u32 awakeD{};
  u32 awakeE{};
  u32 awakeF{};
  u16 awakeCountA{};
  std::array<u32, 5> awakeValuesA{};  // always five, whatever the count says
  u16 awakeCountB{};
  std::array<u32, 3> awakeValuesB{};  // always three
  u32 awakeG{};
  std::vector<u32> awakeList;
  void wire(auto& io) {
    io(awakeA, awakeB, awakeC, awakeD, awakeE, awakeF, awakeCountA, awakeValuesA, awakeCountB, awakeValuesB, awakeG,
       list16(awakeList));
  }
};

// 3218: Training towards the awakening.
struct Packet_S2C_GeneralSchoolAwakeTrain : Answer<Packet_S2C_GeneralSchoolAwakeTrain> {
  u32 trainA{};
  u32 trainB{};
  u32 trainC{};
  u32 trainD{};
  u32 trainE{};
  void wire(auto& io) { io(trainA, trainB, trainC, trainD, trainE); }
};

}  // namespace Protocol
