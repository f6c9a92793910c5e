#include "config/development_price.h"
#include "host/server/samples/management_chores.h"
#include "host/server/samples/world_posts.h"
#include "management/assistant/chores.h"
#include "management/assistant/options.h"
#include "protocol/requests/account.h"
#include "protocol/requests/city.h"
#include "protocol/secretary.h"

namespace {

struct Settings {
  std::string text, automaticRuns;
};

std::vector<TodaysCount::Count>& counts() {
  static std::vector<TodaysCount::Count> ofAllFeatures;
  return ofAllFeatures;
}

struct ChoresOfToday {
  std::set<u32> done;
};

constexpr u32 kPay = 8000;

// Only the section of its type travels.
Packet_S2C_SecretaryNew outcomeOf(u32 type) {
  Packet_S2C_SecretaryNew m;
  m.type = type;
  const std::vector<SecrtaryAward> awards{{kSilver, kPay}, {kMerit, 600}, {kPrestige, 200}};
  m.huntAwards = m.developmentAwards = m.awards27 = m.worldBossAwards = m.awards33 = m.tavernTalk.awards = awards;
  m.levy = {kPay, 10, {{kMerit, 600}}};
  m.harvest = {5000, 0};
  m.workshop = {0, kPay};
  m.salary = m.values36 = {kPay, 5, 10};
  m.smelting = {3, 1, kPay};
  m.jar.values = {0, 1};
  m.appointItems = {{6, 101, 1}};
  m.pirate = {kPay, 600, 20, 1, 101};
  m.patrol.entries = {{kSilver, kPay}};
  m.tower.entries = {{kSilver, kPay}};
  m.cityBusiness.entries = {{kSilver, kPay}};
  m.cityBattleCredit = m.value34 = m.value35 = 5;
  return m;
}

// Only these two name their price, where he sets them.
void payFor(Reply& reply, const Packet_C2S_SecretaryNew& chore) {
  constexpr u32 kLacksGold = 2;
  const auto field = [&](size_t i) { return i < chore.choreFields.size() ? chore.choreFields[i] : 0; };
  Packet_S2C_SecretaryNew refusal;
  refusal.type = chore.choreType;
  refusal.value = kLacksGold;
  if (chore.choreType == assistant::kDevelopment) {
    const u32 strength = field(1);
    const int price = developmentPrice(strength, reply.lord.cityLevel());
    strength ? reply.pay(cost_type::kGold, price, refusal) : reply.pay(kSilver, price);
  } else if (chore.choreType == assistant::kCaravans) {
    u32& bought = reply.kept<Caravans>().bought;
    const u32 batches = field(2) / Caravans::kInBatch;
    reply.pay(cost_type::kGold, management::kCaravanBatchPrice.sum(bought, batches), refusal);
    bought += batches;
  }
}

}  // namespace

TodaysCount::TodaysCount(Count count) { counts().push_back(count); }

SAMPLE(Packet_C2S_AssistantSetting) { reply.kept<Settings>().text = request.settings; }
SAMPLE(Packet_C2S_GameConfig) { reply.kept<Settings>().automaticRuns = request.text; }
AT_EVERY_LOGIN {
  Packet_S2C_GameConfig runs;
  runs.json = reply.kept<Settings>().automaticRuns;
  if (!runs.json.empty()) reply(runs);
  Packet_S2C_AssistantSetting saved;
  saved.settingInfo = reply.kept<Settings>().text;
  saved.talk_counts = reply.lord.character.talkCount;
  for (const auto count : counts()) count(reply, saved);
  reply(saved);
}

SAMPLE(Packet_C2S_SecretaryNew) {
  payFor(reply, request);
  if (request.choreType == assistant::kDevelopment && request.choreFields.size() >= 2)
    developArea(reply, request.choreFields[0], request.choreFields[1]);
  reply.kept<ChoresOfToday>().done.insert(request.choreType);
  constexpr int kLastKind = 1000;  // those above are counted elsewhere
  Packet_S2C_SecretaryNew outcome = outcomeOf(request.choreType);
  if (request.choreType == assistant::kLevy) outcome.levy.silver = finishLevies(reply);
  if (request.choreType == assistant::kPatrol) outcome.patrol.entries = {{kSilver, finishPatrols(reply)}};
  if (request.choreType == assistant::kWorkshop) outcome.workshop[1] = finishProductions(reply);
  if (request.choreType == assistant::kCaravans && request.choreFields.size() > 2)
    outcome.cityBusiness.entries = {{kSilver, kPay * (1 + request.choreFields[2] / Caravans::kInBatch)}};
  if (request.choreType == assistant::kElite) {
    outcome.elite.entries.clear();
    for (size_t i = 1; i < request.choreFields.size(); ++i)
      outcome.elite.entries.push_back({request.choreFields[i], 600, 2});
  }
  for (const auto& [type, amount, count] : management::rewardsIn(outcome, request.choreType, reply.lord.cityLevel())) {
    if (type <= kLastKind && (amount > 0 || count > 0))
      reply.grant({count ? Reward{type, amount, count} : Reward{type, 0, amount}});
  }
  reply.answer<Packet_S2C_SecretaryNew>(outcome);
}

SAMPLE(Packet_C2S_SecretaryNewCheck) {
  Packet_S2C_SecretaryNewCheck check;
  for (u32 type : request.choreTypes) check.done.push_back(reply.kept<ChoresOfToday>().done.contains(type));
  reply(check);
}
