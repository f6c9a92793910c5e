#pragma once

// What the arena's windows share: its two forms, its settings, its replays and its players' cards.

#include "config/xml_data.h"
#include "protocol/requests/arena.h"
#include "pvp/parts.h"
#include "state/contest_status.h"
#include "state/globel_value.h"

namespace pvp::arena {

inline constexpr int kPageZ = 58;
inline constexpr char kChallengeClosed[] = "CChallengeBattleSence::menuCloseCallback";

inline Protocol::Packet_S2C_LoadAthleticsInfo& info() { return GlobelValue::s_loadAthleticsInfo; }
inline bool isLocal() { return GlobelValue::s_athleticsStatus.isLocal(); }
bool isFromElsewhere(const Protocol::AthleticsPlayerId& player);

template <class Local, class Across, class... Fields>
EitherForm<Local, Across> request(const Fields&... fields) {
  return EitherForm<Local, Across>(isLocal(), fields...);
}

Json::Value settings(std::string_view section);

// Challenges beyond the day's free ones are bought singly.
i64 challengePrice(i64 bought);  // of the next one, in gold
int purchasesAllowed(int vip);   // a day

// What a general brings to the duel before a battle; 0 for one that the player doesn't have.
i64 duelStrength(u32 generalId, i64 bonus);
int equipmentBonus();
i64 duelBonus();  // the server's, if it has told one

// How the fighters' duel went.
enum class Duel { Unknown, Won, None, Lost };
Duel duelOf(const Protocol::AthleticsBattleInfo& battle);

// A part of a rank's daily reward.
struct rewardItem {
  int type = 0, count = 0;
  bool timesLevel = false;

  std::string name() const;
  i64 amount() const;
  std::string text() const { return name() + "*" + std::to_string(amount()); }
  bool operator==(const rewardItem&) const = default;
};

void playDuel(u64 challengeReport, const std::string& result = {}, const char* whenClosed = kChallengeClosed);
void playBattle(u64 personalReport);
// Plays the battle once a duel's replay has posted `whenClosed`.
void playBattleAfterDuel(Node* owner, const char* whenClosed, u64 challengeReport, u64 personalReport);
void pairReports(u64 challengeReport, u64 personalReport);  // so that sharing the battle shares its duel too

using Card = Protocol::Packet_S2C_LoadAthleticsRankPlayerInfo;
enum class CardKind { Own, Other, WhileTouched };

void askForCard(Node* owner, const Protocol::AthleticsPlayerId& player, std::function<void(const Card&)> then);
Node* showCard(const Card& card, CardKind kind);
void askAndShowCard(Node* owner, const Protocol::AthleticsPlayerId& player);

Node* portrait(XmlRecord whom, int side);  // with its quality mark
void addCountryFlag(Node* parent, int country, Vec at, Vec anchor);

}  // namespace pvp::arena
