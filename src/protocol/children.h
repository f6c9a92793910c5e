#pragma once

// The school, in which children grow into generals.

#include "protocol/wire.h"

namespace Protocol {

struct GeneralSchoolChild {
  Str<36> name;
  u8 slot{};  // its number in the family; not its position in the list
  u8 sex{};   // 0 for a daughter, which only a real server can confirm
  u32 temperamentId{};
  u32 hobbyId{};
  u32 teacherId{};
  double leader{};
  double strength{};
  double intellect{};
  double leaderIncrease{};
  double strengthIncrease{};
  double intellectIncrease{};
  u32 trainCount{};
  u32 stage{};      // how far it has come, from 0 (just born) to 12 (back from its city)
  u32 generalId{};  // the general it becomes
  u32 occupationType{};
  u32 skillId{};
  u32 oldOccupationType{};  // 0 unless it is being schooled anew
  u32 oldSkillId{};
  u32 birthSecondsLeft{};
  u32 lockFlag{};  // it may neither study anew, awaken nor travel
  u32 awakenedBonus{};
  u8 cityFlags{};
  u8 homecoming{};
  void wire(auto& io) {
    io(name, slot, sex, temperamentId, hobbyId, teacherId, leader, strength, intellect, leaderIncrease,
       strengthIncrease, intellectIncrease, trainCount, stage, generalId, occupationType, skillId, oldOccupationType,
       oldSkillId, birthSecondsLeft, lockFlag, awakenedBonus, cityFlags, homecoming);
  }
};

// All children.
struct Packet_S2C_GeneralSchoolChildren : Answer<Packet_S2C_GeneralSchoolChildren, 3207> {
  std::vector<GeneralSchoolChild> children;
  void wire(auto& io) { io(list32(children)); }
};

// A name is suggested.
struct Packet_S2C_GeneralSchoolChildName : Answer<Packet_S2C_GeneralSchoolChildName, 3208> {
  u32 nameKey{};
  Str<36> childName;
  void wire(auto& io) { io(nameKey, childName); }
};

// A child was named.
struct Packet_S2C_GeneralSchoolChildCreate : Answer<Packet_S2C_GeneralSchoolChildCreate, 3209> {
  u32 result{};
  u32 childIndex{};
  Str<36> childName;
  void wire(auto& io) { io(result, childIndex, childName); }
};

// The lessons on offer.
struct Packet_S2C_GeneralSchoolProjectInfo : Answer<Packet_S2C_GeneralSchoolProjectInfo, 3210> {
  u32 teacherId{};
  u32 refreshCharged{};
  u32 projectC{};
  u32 trainedToday{};
  u32 childIndex{};
  u32 blessOn{};
  std::vector<u32> projectIds;
  void wire(auto& io) {
    io(teacherId, refreshCharged, projectC, trainedToday, childIndex, blessOn, list32(projectIds, 4));
  }
};

// A lesson was taken.
struct Packet_S2C_GeneralSchoolProjectTrain : Answer<Packet_S2C_GeneralSchoolProjectTrain, 3211> {
  u32 success{};
  u32 projectTrainB{};
  u32 outcome{};
  u32 projectIndex{};
  void wire(auto& io) { io(success, projectTrainB, outcome, projectIndex); }
};

// A child's portrait was chosen.
struct Packet_S2C_GeneralSchoolChildHead : Answer<Packet_S2C_GeneralSchoolChildHead, 3212> {
  u32 childIndex{};
  u32 headB{};
  u32 headId{};
  void wire(auto& io) { io(childIndex, headB, headId); }
};

// One child changed.
struct Packet_S2C_GeneralSchoolChildInfo : Answer<Packet_S2C_GeneralSchoolChildInfo, 3213> {
  GeneralSchoolChild child;
  void wire(auto& io) { io(child); }
};

// A child starts anew.
struct Packet_S2C_GeneralSchoolRebuild : Answer<Packet_S2C_GeneralSchoolRebuild, 3214> {
  u32 childIndex{};
  u32 generalId{};
  void wire(auto& io) { io(childIndex, generalId); }
};

// A child's attributes before it started anew.
struct Packet_S2C_GeneralSchoolChildOldInfo : Answer<Packet_S2C_GeneralSchoolChildOldInfo, 3215> {
  u8 slot{};
  double leader{};
  double strength{};
  double intellect{};
  double leaderIncrease{};
  double strengthIncrease{};
  double intellectIncrease{};
  void wire(auto& io) { io(slot, leader, strength, intellect, leaderIncrease, strengthIncrease, intellectIncrease); }
};

// A child was renamed.
struct Packet_S2C_GeneralSchoolChildRename : Answer<Packet_S2C_GeneralSchoolChildRename, 3216> {
  u32 result{};
  u32 childIndex{};
  void wire(auto& io) { io(result, childIndex); }
};

// A child's awakening.
struct Packet_S2C_GeneralSchoolAwakeInfo : Answer<Packet_S2C_GeneralSchoolAwakeInfo, 3217> {
  u32 awakeA{};
  u32 progress{};
  u32 freeRefreshUsed{};
  u32 studiesUsed{};
  u32 paidStudies{};
  u32 awakeF{};
  u16 eventCount{};
  std::array<u32, 5> events{};  // always five, whatever the count says
  u16 studyCount{};
  std::array<u32, 3> studies{};  // always three
  u32 specialSlot{};             // a skill on offer; 0 for no such slot, all bits set while it is locked
  std::vector<u32> skills;
  void wire(auto& io) {
    io(awakeA, progress, freeRefreshUsed, studiesUsed, paidStudies, awakeF, eventCount, events, studyCount, studies,
       specialSlot, list16(skills));
  }
};

// Training towards the awakening.
struct Packet_S2C_GeneralSchoolAwakeTrain : Answer<Packet_S2C_GeneralSchoolAwakeTrain, 3218> {
  u32 trainA{};
  u32 trainB{};
  u32 combination{};
  u32 specialEvent{};
  u32 trainE{};
  void wire(auto& io) { io(trainA, trainB, combination, specialEvent, trainE); }
};

}  // namespace Protocol
