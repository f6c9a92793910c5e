#include "state/cups.h"

#include "state/globel_value.h"

std::optional<Cup> Cup::of(int type) {
  if (type != kChallenge && type != kKing) return std::nullopt;
  const auto pick = [type](auto& challenge, auto& king) -> auto& { return type == kKing ? king : challenge; };
  using G = GlobelValue;
  return Cup{
      .type = Type(type),
      .running = pick(G::s_isChallenge, G::s_isKingFight),
      .knockedOut = pick(G::isOutChallenge, G::isOutKingChallenge),
      .roundsFought = pick(G::nativeCupBattle, G::nativeKingCupBattle),
      .rounds = {&pick(G::challengeBattles32, G::challengeKingBattles32),
                 &pick(G::challengeBattles16, G::challengeKingBattles16),
                 &pick(G::challengeBattles8, G::challengeKingBattles8),
                 &pick(G::challengeBattles4, G::challengeKingBattles4),
                 &pick(G::challengeBattles2, G::challengeKingBattles2)},
      .final = pick(G::challengeBattles1, G::challengeKingBattles1),
      .top64 = pick(G::challengeTop64, G::challengeKingTop64),
      .players = pick(G::challengePlayers, G::challengeKingPlayers),
      .places = pick(G::challengePlayerPos, G::challengeKingPlayerPos),
      .placeWaits = pick(G::challengeCdTime, G::challengeKingCdTime),
      .placeWaitStamps = pick(G::challengeCdTimeStamp, G::challengeKingCdTimeStamp),
      .dare = pick(G::challengeDareChallenger, G::challengeDareKingChallenger),
      .daredPlace = pick(G::challengeDarePos, G::challengeKingDarePos),
      .dareWait = pick(G::challengeDareTime, G::challengeKingDareTime),
      .dareStamp = pick(G::challengeDareTimeStamp, G::challengeKingDareTimeStamp),
      .chips = pick(G::challengeChipPlayers, G::challengeKingChipPlayers),
      .reward = pick(G::challengeCupReward, G::challengeCupKingReward),
  };
}
