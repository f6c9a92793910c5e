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

// 3917: The cities to choose from.
struct Packet_S2C_RedChildCityInfo : Answer<Packet_S2C_RedChildCityInfo> {
  u32 childIndex{};  // position in the list of children
  u32 refreshCharged{};
  std::vector<u32> cityIds;
  void wire(auto& io) { io(childIndex, refreshCharged, list32(cityIds)); }
};

// 3918: A city was chosen.
struct Packet_S2C_RedChildChooseResult : Answer<Packet_S2C_RedChildChooseResult> {
  u32 childIndex{};
  u32 choice{};
  void wire(auto& io) { io(childIndex, choice); }
};

// 3919: What exploring found.
struct Packet_S2C_RedChildExploreReturn : Answer<Packet_S2C_RedChildExploreReturn> {
  u32 childKey{};
  u32 eventId{};  // 0 for nothing
  void wire(auto& io) { io(childKey, eventId); }
};

// 3920: An event was finished.
struct Packet_S2C_RedChildEventFinish : Answer<Packet_S2C_RedChildEventFinish> {
  u32 childKey{};
  u32 eventId{};
  void wire(auto& io) { io(childKey, eventId); }
};

// 3921: Buildings changed.
struct Packet_S2C_RedChildBuildingInfo : Answer<Packet_S2C_RedChildBuildingInfo> {
  u32 childKey{};
  std::vector<RedChildBuild> builds;
  void wire(auto& io) { io(childKey, list32(builds)); }
};

// 3922: The easy events.
struct Packet_S2C_RedChildLowDifficultyEventInfo : Answer<Packet_S2C_RedChildLowDifficultyEventInfo> {
  u32 childKey{};
  std::vector<RedChildEvent> events;
  void wire(auto& io) { io(childKey, list32(events)); }
};

// 3923: Affairs changed.
struct Packet_S2C_RedChildPolicyInfo : Answer<Packet_S2C_RedChildPolicyInfo> {
  u32 childKey{};
  std::vector<RedChildAffairInfo> affairs;
  void wire(auto& io) { io(childKey, list32(affairs)); }
};

// 3924: The events that help was asked for.
struct Packet_S2C_RedChildAskForHelpEvent : Answer<Packet_S2C_RedChildAskForHelpEvent> {
  u32 childKey{};
  std::vector<u32> helpEvents;
  void wire(auto& io) { io(childKey, list32(helpEvents)); }
};

// 3925: The guide went on.
struct Packet_S2C_RedChildGuideReturn : Answer<Packet_S2C_RedChildGuideReturn> {
  u32 childKey{};
  u32 guideValue{};
  void wire(auto& io) { io(childKey, guideValue); }
};

// 3926: The next season began.
struct Packet_S2C_RedChildEnterNextSeason : Answer<Packet_S2C_RedChildEnterNextSeason> {
  u32 childKey{};
  u32 season{};
  void wire(auto& io) { io(childKey, season); }
};

// 3927: A treasure was found.
struct Packet_S2C_RedChildTreatureReturn : Answer<Packet_S2C_RedChildTreatureReturn> {
  u32 childKey{};
  u32 digId{};
  void wire(auto& io) { io(childKey, digId); }
};

// 3928: A treasure taught a skill.
struct Packet_S2C_RedChildTreatureSkillReturn : Answer<Packet_S2C_RedChildTreatureSkillReturn> {
  u32 childKey{};
  u32 skillId{};
  void wire(auto& io) { io(childKey, skillId); }
};

// 3929: All skills.
struct Packet_S2C_RedChildSkillInfo : Answer<Packet_S2C_RedChildSkillInfo> {
  u32 childKey{};
  std::vector<u32> skills;
  void wire(auto& io) { io(childKey, list32(skills)); }
};

// 3930: All events.
struct Packet_S2C_RedChildEventInfo : Answer<Packet_S2C_RedChildEventInfo> {
  u32 childKey{};
  std::vector<RedChildEvent> events;
  void wire(auto& io) { io(childKey, list32(events)); }
};

// 3931: The state of the city.
struct Packet_S2C_RedChildInfoReturn : Answer<Packet_S2C_RedChildInfoReturn> {
  u32 childKey{};
  u32 cityId{};
  u32 season{};
  u32 infoD{};
  void wire(auto& io) { io(childKey, cityId, season, infoD); }
};

// 3932: All achievements.
struct Packet_S2C_RedChildAchivements : Answer<Packet_S2C_RedChildAchivements> {
  u32 childKey{};
  std::vector<u32> achievements;
  void wire(auto& io) { io(childKey, list32(achievements)); }
};

// 3933: A skill was chosen.
struct Packet_S2C_RedChildSkillChooseReturn : Answer<Packet_S2C_RedChildSkillChooseReturn> {
  u32 childKey{};
  u32 chosenSkill{};
  void wire(auto& io) { io(childKey, chosenSkill); }
};

// 3934: A policy was set.
struct Packet_S2C_RedChildPolicyReturn : Answer<Packet_S2C_RedChildPolicyReturn> {
  u32 gain{};
  u32 policyNumber{};
  void wire(auto& io) { io(gain, policyNumber); }
};

// 3935: An item was used.
struct Packet_S2C_RedChildUseitemReturn : Answer<Packet_S2C_RedChildUseitemReturn> {
  u32 result{};  // 1: it was used
  u32 itemA{};
  u32 itemB{};
  void wire(auto& io) { io(result, itemA, itemB); }
};

// 3936: What a child in training can still become.
struct Packet_S2C_RedChildPreviewReturn : Answer<Packet_S2C_RedChildPreviewReturn> {
  u32 previewA{};
  std::array<i32, 4> occupations{};  // -1 for none
  std::vector<u32> skills;
  void wire(auto& io) { io(previewA, occupations, list32(skills)); }
};

// 3937: The reign was finished in one go.
struct Packet_S2C_RedChildOnekeyReturn : Answer<Packet_S2C_RedChildOnekeyReturn> {
  u32 onekeyValue{};
  void wire(auto& io) { io(onekeyValue); }
};

}  // namespace Protocol
