#include "host/server/sample.h"
#include "protocol/requests/city.h"
#include "protocol/secretary.h"

namespace {

struct ChoresOfToday {
  std::set<u32> done;
};

constexpr u32 kSilver = 1, kMerit = 3, kPrestige = 4, kPay = 8000;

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
  m.elite.entries = {{1, 600, 2}};
  m.cityBattleCredit = m.value34 = m.value35 = 5;
  return m;
}

}  // namespace

SAMPLE(Packet_C2S_SecretaryNew) {
  reply.kept<ChoresOfToday>().done.insert(request.choreType);
  reply.lord.gain(kSilver, kPay);
  reply(4147, outcomeOf(request.choreType));
}

SAMPLE(Packet_C2S_SecretaryNewCheck) {
  Packet_S2C_SecretaryNewCheck check;
  for (u32 type : request.choreTypes) check.done.push_back(reply.kept<ChoresOfToday>().done.contains(type));
  reply(4148, check);
}
