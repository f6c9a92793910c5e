#pragma once

// What players say of generals and formations in the handbook.

#include "protocol/wire.h"

namespace Protocol {

// How many players use a general.
struct GeneralUsedInfo {
  u32 generalId{};
  u32 usedCount{};
  void wire(auto& io) { io(generalId, usedCount); }
};

// How often a tag was given.
struct GeneralEvaluateInfo {
  u32 tagId{};
  u32 tagCount{};
  void wire(auto& io) { io(tagId, tagCount); }
};

// One comment on a formation.
struct FormationComment {
  i64 commentId{};
  u32 praiseCount{};
  u32 praised{};  // 1 = by this player
  Str<86> writerName;
  Str<150> text;
  void wire(auto& io) { io(commentId, praiseCount, praised, writerName, text); }
};

// One page of the usage list.
struct Packet_S2C_GeneralUsedInfo : Answer<Packet_S2C_GeneralUsedInfo, 3857> {
  i32 pageMark{};  // -1 = the last page
  std::vector<GeneralUsedInfo> usage;
  void wire(auto& io) { io(pageMark, list32(usage)); }
};

// The player has tagged a general.
struct Packet_S2C_GeneralEvaluateAdd : Answer<Packet_S2C_GeneralEvaluateAdd, 3858> {
  u32 generalId{};
  u32 tagId{};
  void wire(auto& io) { io(generalId, tagId); }
};

// The tags of a general.
struct Packet_S2C_GeneralEvaluateInfo : Answer<Packet_S2C_GeneralEvaluateInfo, 3859> {
  std::vector<GeneralEvaluateInfo> tags;
  void wire(auto& io) { io(list32(tags)); }
};

// The generals that the player has tagged.
struct Packet_S2C_GeneralEvaluate : Answer<Packet_S2C_GeneralEvaluate, 3860> {
  std::vector<u32> generalIds;
  void wire(auto& io) { io(list32(generalIds)); }
};

// How many players were counted.
struct Packet_S2C_GeneralUserNum : Answer<Packet_S2C_GeneralUserNum, 3861> {
  u32 userNum{};
  void wire(auto& io) { io(userNum); }
};

// A comment was posted.
struct Packet_S2C_FormationEvaluateBack : Answer<Packet_S2C_FormationEvaluateBack, 3862> {
  u32 evaluateValue1{};
  u32 evaluateValue2{};
  void wire(auto& io) { io(evaluateValue1, evaluateValue2); }
};

// A comment was praised.
struct Packet_S2C_FormationEvaluatePraiseBack : Answer<Packet_S2C_FormationEvaluatePraiseBack, 3863> {
  u32 praiseValue{};
  Raw<8> praiseData{};
  void wire(auto& io) { io(praiseValue, praiseData); }
};

// One page of comments.
struct Packet_S2C_FormationEvaluateRequestBack : Answer<Packet_S2C_FormationEvaluateRequestBack, 3864> {
  u32 requestValue1{};
  u32 evaluated{};  // 1 = this player has written one
  u32 total{};
  u32 hotCount{};  // so many of the first comments are the hot ones
  std::vector<FormationComment> comments;
  void wire(auto& io) { io(requestValue1, evaluated, total, hotCount, list32(comments)); }
};

}  // namespace Protocol
