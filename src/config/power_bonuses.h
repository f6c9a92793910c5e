#pragma once

#include "platform/types.h"

namespace Protocol {
struct BosomFriendInfo;
struct Packet_S2C_GeneralSoulInfo;
}  // namespace Protocol

// What rank, research, medals, beauties and soul beasts add to the fighting power, worked out from what the player has
// now.
struct PowerBonuses {
  static double resetForceOfficialRate();
  static double resetForceTechRate();
  static double resetForceMedalRate();
  static int resetForceMadalVal();
  static int resetForceBosomFriendVal();      // of all confidants
  static double resetForceBosomFriendRate();  // of the wife

  // The same of whom you name.
  static int ofIntimates(const std::vector<Protocol::BosomFriendInfo>& intimates);
  static double ofWife(u32 id, u32 level);
  static int ofSoulBeasts(const Protocol::Packet_S2C_GeneralSoulInfo& beasts);
};
