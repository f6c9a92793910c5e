#pragma once

// Who sits in the tavern, what he gives, and how much of it a general can take.

#include "config/xml_data.h"
#include "platform/types.h"

namespace Protocol {
struct SGeneralInfo;
}

namespace generals {

// Every kind from kSpecialVisitor up to the empty seat is a special visitor.
enum VisitorKind {
  kRewardNpc = 1,
  kVisitingGeneral = 2,
  kAttributeNpc = 3,
  kActivityNpc = 4,
  kSpecialVisitor = 5,
  kEmptySeat = 255,
};
XmlRecord visitorRecord(int kind, int id);  // none for an empty seat

// How often a day new visitors come in for nothing.
int freeLooksADay(int cityLevel);    // those of another city
int freeInvitesADay(int cityLevel);  // others of this one

// ---- Attribute points.

enum PointEffect { kSoldierPoints = 7, kCaptainPoints = 27, kForcePoints = 28, kIntelligencePoints = 29 };

struct PointKind {
  int effect;
  int step;  // of the bank
  int capPerRebirth;
  int iconReward;
  int slot;  // in a general's `tavernAttrPoints`

  static const PointKind* of(int effect);  // null for an effect that is no kind of points

  i64 added(const Protocol::SGeneralInfo& general) const;
  i64 room(const Protocol::SGeneralInfo& general) const;  // below his cap; 0 or less when he is full
  i64 total(const Protocol::SGeneralInfo& general) const;
  i64 banked() const;
};

inline constexpr PointKind kPointKinds[] = {
    {kCaptainPoints, 1, 2, 43, 2},
    {kForcePoints, 1, 2, 44, 3},
    {kIntelligencePoints, 1, 2, 45, 1},
    {kSoldierPoints, 100, 4000, 46, 0},
};

struct Grant {
  int effect = 0, value = 0;

  static Grant of(XmlRecord npc);
  std::string name() const;
  std::string text() const;  // "name+value"
};

// ---- The tavern's activity.

struct CCTavernActivityRewardInfo {
  static constexpr int kItem = 6, kGrant = 7;
  int type = 0, first = 0, second = 0;
};

struct CCTavernActivityInfo {
  int npcId = 0;
  std::vector<CCTavernActivityRewardInfo> rewards;
};

// By NPC. Rewards of the wrong shape are left out.
std::map<int, CCTavernActivityInfo> activityNpcsIn(std::string_view json);

}  // namespace generals
