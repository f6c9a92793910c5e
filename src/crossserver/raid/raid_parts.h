#pragma once

#include <bit>

#include "crossserver/raid/raid_messages.h"
#include "ui/kit/kit.h"

// What the team room and the raid's screens show alike.
namespace crossserver::raid {

inline constexpr Colour kCaption{255, 255, 176}, kPlain{233, 231, 207}, kBrightGreen{0, 255, 24}, kAway{220, 220, 220};

inline Colour objectColour(int raidId, size_t object) {
  return CBMgr::hasBit(raidState().getProgress(raidId), object) ? kCream : Colour{1, 190, 125};
}

// "2/6"
inline std::string clearedText(u32 mask, int raidId) {
  return std::to_string(std::popcount(mask)) + "/" + std::to_string(raidMap(raidId).objects.size());
}

inline std::string repeatsText() {
  return gameText("crossBattle.text71") + std::to_string(raidState().m_progress.repeatCount) + "/4";
}

inline void askToKick(
    Node* owner, const CBMgr::Member& member, std::function<void()> then = [] {}) {
  auto kick = [id = member.playerId, server = member.server, then](bool) {
    CBMsg::kickMemberReq(id, server);
    then();
  };
  question(owner, {.text = gameText("crossBattle.text25", member.name), .yes = kick});
}

}  // namespace crossserver::raid
