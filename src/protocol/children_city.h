#pragma once

// The city that a child governs.

#include "protocol/wire.h"

namespace Protocol {

// A building.
struct RedChildBuild {
  u32 buildId{};
  u32 buildLevel{};
  void wire(auto& io) { io(buildId, buildLevel); }
};

struct RedChildEvent {
  u32 eventId{};
  u32 eventState{};  // 1 once finished
  void wire(auto& io) { io(eventId, eventState); }
};

// An affair of state.
struct RedChildAffairInfo {
  u32 affairId{};
  u32 affairValue{};
  void wire(auto& io) { io(affairId, affairValue); }
};

// The cities to choose from.
struct Packet_S2C_RedChildCityInfo : Answer<Packet_S2C_RedChildCityInfo, 3917> {
  u32 childIndex{};  // position in the list of children
  u32 refreshCharged{};
  std::vector<u32> cityIds;
  void wire(auto& io) { io(childIndex, refreshCharged, list32(cityIds)); }
};

// A city was chosen.
struct Packet_S2C_RedChildChooseResult : Answer<Packet_S2C_RedChildChooseResult, 3918> {
  u32 childIndex{};
  u32 choice{};
  void wire(auto& io) { io(childIndex, choice); }
};

// What exploring found.
struct Packet_S2C_RedChildExploreReturn : Answer<Packet_S2C_RedChildExploreReturn, 3919> {
  u32 childKey{};
  u32 eventId{};  // 0 for nothing
  void wire(auto& io) { io(childKey, eventId); }
};

// An event was finished.
struct Packet_S2C_RedChildEventFinish : Answer<Packet_S2C_RedChildEventFinish, 3920> {
  u32 childKey{};
  u32 eventId{};
  void wire(auto& io) { io(childKey, eventId); }
};

// Buildings changed.
struct Packet_S2C_RedChildBuildingInfo : Answer<Packet_S2C_RedChildBuildingInfo, 3921> {
  u32 childKey{};
  std::vector<RedChildBuild> builds;
  void wire(auto& io) { io(childKey, list32(builds)); }
};

// The easy events.
struct Packet_S2C_RedChildLowDifficultyEventInfo : Answer<Packet_S2C_RedChildLowDifficultyEventInfo, 3922> {
  u32 childKey{};
  std::vector<RedChildEvent> events;
  void wire(auto& io) { io(childKey, list32(events)); }
};

// Affairs changed.
struct Packet_S2C_RedChildPolicyInfo : Answer<Packet_S2C_RedChildPolicyInfo, 3923> {
  u32 childKey{};
  std::vector<RedChildAffairInfo> affairs;
  void wire(auto& io) { io(childKey, list32(affairs)); }
};

// The events that help was asked for.
struct Packet_S2C_RedChildAskForHelpEvent : Answer<Packet_S2C_RedChildAskForHelpEvent, 3924> {
  u32 childKey{};
  std::vector<u32> helpEvents;
  void wire(auto& io) { io(childKey, list32(helpEvents)); }
};

// The guide went on.
struct Packet_S2C_RedChildGuideReturn : Answer<Packet_S2C_RedChildGuideReturn, 3925> {
  u32 childKey{};
  u32 guideValue{};
  void wire(auto& io) { io(childKey, guideValue); }
};

// The next season began.
struct Packet_S2C_RedChildEnterNextSeason : Answer<Packet_S2C_RedChildEnterNextSeason, 3926> {
  u32 childKey{};
  u32 season{};
  void wire(auto& io) { io(childKey, season); }
};

// A treasure was found.
struct Packet_S2C_RedChildTreatureReturn : Answer<Packet_S2C_RedChildTreatureReturn, 3927> {
  u32 childKey{};
  u32 digId{};
  void wire(auto& io) { io(childKey, digId); }
};

// A treasure taught a skill.
struct Packet_S2C_RedChildTreatureSkillReturn : Answer<Packet_S2C_RedChildTreatureSkillReturn, 3928> {
  u32 childKey{};
  u32 skillId{};
  void wire(auto& io) { io(childKey, skillId); }
};

// All skills.
struct Packet_S2C_RedChildSkillInfo : Answer<Packet_S2C_RedChildSkillInfo, 3929> {
  u32 childKey{};
  std::vector<u32> skills;
  void wire(auto& io) { io(childKey, list32(skills)); }
};

// All events.
struct Packet_S2C_RedChildEventInfo : Answer<Packet_S2C_RedChildEventInfo, 3930> {
  u32 childKey{};
  std::vector<RedChildEvent> events;
  void wire(auto& io) { io(childKey, list32(events)); }
};

// The state of the city.
struct Packet_S2C_RedChildInfoReturn : Answer<Packet_S2C_RedChildInfoReturn, 3931> {
  u32 childKey{};
  u32 cityId{};
  u32 season{};
  u32 infoD{};
  void wire(auto& io) { io(childKey, cityId, season, infoD); }
};

// All achievements.
struct Packet_S2C_RedChildAchivements : Answer<Packet_S2C_RedChildAchivements, 3932> {
  u32 childKey{};
  std::vector<u32> achievements;
  void wire(auto& io) { io(childKey, list32(achievements)); }
};

// A skill was chosen.
struct Packet_S2C_RedChildSkillChooseReturn : Answer<Packet_S2C_RedChildSkillChooseReturn, 3933> {
  u32 childKey{};
  u32 chosenSkill{};
  void wire(auto& io) { io(childKey, chosenSkill); }
};

// A policy was set.
struct Packet_S2C_RedChildPolicyReturn : Answer<Packet_S2C_RedChildPolicyReturn, 3934> {
  u32 gain{};
  u32 policyNumber{};
  void wire(auto& io) { io(gain, policyNumber); }
};

// An item was used.
struct Packet_S2C_RedChildUseitemReturn : Answer<Packet_S2C_RedChildUseitemReturn, 3935> {
  u32 result{};  // 1: it was used
  u32 itemA{};
  u32 itemB{};
  void wire(auto& io) { io(result, itemA, itemB); }
};

// What a child in training can still become.
struct Packet_S2C_RedChildPreviewReturn : Answer<Packet_S2C_RedChildPreviewReturn, 3936> {
  u32 previewA{};
  std::array<i32, 4> occupations{};  // -1 for none
  std::vector<u32> skills;
  void wire(auto& io) { io(previewA, occupations, list32(skills)); }
};

// The reign was finished in one go.
struct Packet_S2C_RedChildOnekeyReturn : Answer<Packet_S2C_RedChildOnekeyReturn, 3937> {
  u32 onekeyValue{};
  void wire(auto& io) { io(onekeyValue); }
};

struct Packet_S2C_RedChildAdvanceLimit : Answer<Packet_S2C_RedChildAdvanceLimit, 7000> {};

}  // namespace Protocol
