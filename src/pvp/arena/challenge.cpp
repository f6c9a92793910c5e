// The arena window's way from a tap on an opponent to the replay of the fight.

#include "pvp/arena/arena_window.h"
#include "state/player.h"
#include "ui/kit/countdown.h"
#include "ui/kit/rules.h"

using namespace Protocol;

namespace pvp {
namespace {

using arena::info, arena::request;

constexpr int kBuyQuestion = 85, kCoolDownQuestion = 86;
constexpr int kCoolDownPrice = 10;
constexpr u8 kRankHasMoved = 1;

bool mustCoolDown() { return info().coolDownEnd >= now(Clock::Arena); }
const AthleticsBattleInfo& lastBattle() { return GlobelValue::s_AthleticsBattleData.battle; }

}  // namespace

i64 arena::challengePrice(i64 bought) { return Price{10, 10, 50}.at(bought); }

int arena::purchasesAllowed(int vip) {
  static constexpr int kByVip[] = {0, 1, 3, 3, 6, 6, 6, 10};
  return kByVip[std::min<size_t>(vip, std::size(kByVip) - 1)];
}

void CCAthleticsDialog::doChallenge(int slot) {
  if (slot >= std::ssize(info().opponents)) return;
  // Whoever was to be fought once the wait was paid for: he has waited too long for that, and chooses anew.
  stopAsking(this, {Packet_S2C_AthleticsCoolDown::kId});
  target_ = info().opponents[slot];
  if (u32(fightGeneralId_) == info().fightGeneralId && !GlobelValue::s_isAthleticsNeedSave) return checkFighter();
  question(this, {.text = "athletics.res.text32", .form = Question::Line, .yes = [this](bool) { checkFighter(); }});
}

void CCAthleticsDialog::checkFighter() {
  if (info().fightGeneralId > 0) return checkChallengesLeft();
  question(this, {.text = "athletics.res.text28", .yes = [this](bool) { checkChallengesLeft(); }});
}

void CCAthleticsDialog::checkChallengesLeft() {
  if (info().usedTimes < kChallengesADay) return checkCoolDown();
  const auto price = [] { return i64{arena::challengePrice(info().boughtTimes)}; };
  if (dontAskAgain(kBuyQuestion)) return buyChallenge(price());
  question(this, {.text = [price] { return gameText("athletics.res.text33", price(), info().boughtTimes); },
                  .yes = [this, price](bool) { buyChallenge(price()); }});
}

void CCAthleticsDialog::buyChallenge(i64 price) {
  if (info().usedTimes < kChallengesADay) return checkCoolDown();  // a new day has begun under the question
  if (player::gold() < price) return toast("athletics.res.text30");
  if (info().boughtTimes >= arena::purchasesAllowed(player::vip())) return toast("athletics.res.text31");
  tellUnasked(kBuyQuestion, price);
  const auto bought = [this] {
    info().usedTimes = GlobelValue::s_AthleticsBuyTimes.usedTimes;
    info().coolDownEnd = GlobelValue::s_AthleticsBuyTimes.coolDownEnd;
    toast("athletics.res.text34", kToastGreen);
    showChallengesLeft();
  };
  askThen<Packet_S2C_AthleticsBuyTimes>(
      this, request<Packet_C2S_AthleticsBuyTimes, Packet_C2S_CrossServerAthleticsBuyTimes>(), bought, {.layer = true});
}

void CCAthleticsDialog::checkCoolDown() {
  if (!mustCoolDown()) return startChallenge();
  const auto clear = [this] {
    if (!mustCoolDown()) return startChallenge();  // it has run out under the question
    askThen<Packet_S2C_AthleticsCoolDown>(
        this, request<Packet_C2S_AthleticsCoolDown, Packet_C2S_CrossServerAthleticsCoolDown>(),
        [this] { startChallenge(); });
  };
  spend(this, {.kind = kCoolDownQuestion,
               .price = [] { return mustCoolDown() ? kCoolDownPrice : 0; },
               .pay = clear,
               .fill = [](CCOKDialog& box) { box.buyNotice("athletics.res.text29", kCoolDownPrice); },
               .lackText = "athletics.res.text30"});
}

void CCAthleticsDialog::startChallenge() {
  const auto answered = [this, earlier = lastBattle().personalReport] {
    const auto& answer = GlobelValue::s_athleticsChallengePlayer;
    if (answer.usedTimes == info().usedTimes) {
      question(this, {.text = answer.refusal == kRankHasMoved ? "athletics.res.text41" : "athletics.res.text42",
                      .yes = [this](bool) { enterFirstRequest(); }});
      return;
    }
    info().usedTimes = answer.usedTimes;
    showChallengesLeft();
    // The battle's record is a message of its own; until it is here, the stored one is an old fight, or one in which
    // somebody has challenged him.
    pollUntil(
        this, [earlier] { return lastBattle().attacked == 1 && lastBattle().personalReport != earlier; },
        [this] { showFight(); });
  };
  askThen<Packet_S2C_AthleticsChallengePlayer>(
      this,
      request<Packet_C2S_AthleticsChallengePlayer, Packet_C2S_CrossServerAthleticsChallengePlayer>(
          target_.playerId, target_.serverName, target_.playerName),
      answered, {.layer = true});
}

void CCAthleticsDialog::showFight() {
  const AthleticsBattleInfo& battle = lastBattle();
  arena::playBattleAfterDuel(this, arena::kChallengeClosed, battle.challengeReport, battle.personalReport);
  const arena::Duel duel = arena::duelOf(battle);
  if (duel == arena::Duel::Unknown) return;
  const char* result = duel == arena::Duel::Won    ? "athletics.res.text38"
                       : duel == arena::Duel::Lost ? "athletics.res.text39"
                                                   : "athletics.res.text40";
  arena::playDuel(battle.challengeReport, gameText(result, battle.duelNumber));
}

}  // namespace pvp
