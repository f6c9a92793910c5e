#include "crossserver/plunder/war.h"

#include "state/own_player.h"

namespace crossserver::plunder {

using Protocol::PlunderWarPlayer;

const PlunderWarPlayer* findPlayer(u64 id, std::string_view serverName) {
  for (const PlunderWarPlayer& player : GlobelValue::s_crossServerPlunderWarSendAllPlayer.entries) {
    if (player.playerId == id && player.serverName == serverName) return &player;
  }
  return nullptr;
}

const PlunderWarPlayer* ownPlayer() {
  for (const PlunderWarPlayer& player : GlobelValue::s_crossServerPlunderWarSendAllPlayer.entries) {
    if (isMeByServerName(player.playerName, player.serverName)) return &player;
  }
  return nullptr;
}

std::string nameOf(const Protocol::PlunderWarPlayerId& player) {
  const PlunderWarPlayer* found = findPlayer(player.playerId, player.serverName);
  return found ? std::string(found->playerName) : "";
}

bool hasFought() { return GlobelValue::s_crossServerPlunderWarFightResult.alliance != 0; }

Json::Value lastFightResult(int battleId) {
  const auto& fight = GlobelValue::s_crossServerPlunderWarFightResult;
  return jsonOf({{"battle_id", battleId},
                 {"alliance", fight.alliance},
                 {"result", fight.alliance == 1      ? fight.winningCamp
                            : fight.winningCamp == 1 ? 2
                                                     : 1},
                 {"credit", fight.credit},
                 {"integral", fight.integral},
                 {"integral_rank", fight.integralRank},
                 {"insignia", fight.insignia},
                 {"insignia_rank", fight.insigniaRank},
                 {"soul", fight.soul},
                 {"rate", std::max(GlobelValue::s_crossServerPlunderWarChangeReward.rate, 1.0)}});
}

Colour colourOfRank(int rank) {
  constexpr Colour kFirstThree[] = {{250, 157, 47}, {185, 0, 255}, {131, 3, 0}};
  return rank >= 1 && rank <= 3 ? kFirstThree[rank - 1] : kWhite;
}

void addRankingToggle(Menu* menu, const char* arrow, int tag, TapCallback tap) {
  MenuItem* item =
      button(menu, {"UI/a/a710.png", "crossplunder.rank1", {730, 400}, tag, 16, {255, 204, 102}, 0, {-15, -5}},
             std::move(tap));
  picture(item, arrow, {item->width() - 40, item->height() / 2 - 5}, kCentre, 1);
}

}  // namespace crossserver::plunder
