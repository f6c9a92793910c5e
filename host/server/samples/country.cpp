// The veteran is his country's king.

#include "protocol/country.h"

#include "config/lookups/master_lookups.h"
#include "host/server/sample.h"
#include "protocol/area.h"
#include "protocol/plunder_war.h"
#include "protocol/requests/city.h"
#include "protocol/requests/country.h"

namespace {

constexpr u32 kKing = 1, kOffices = 7, kFundOffset = 10'000, kLeastForLargess = 200;
constexpr u8 kTooLittle = 2, kDoubledAffair = 2;

struct Country {
  Country() {
    constexpr std::array kNames{"卧龙", "凤雏", "美髯公", "常山赵", "锦马超", "黄汉升", "姜伯约", "法孝直", "魏文长"};
    for (u32 i = 0; i < 2 * kNames.size(); ++i) {
      const std::string name = std::string(i < kNames.size() ? "" : "小") + kNames[i % kNames.size()];
      subjects.push_back({1000 + i, name, i + 2 <= kOffices ? i + 2 : 0, 1});
    }
  }

  std::vector<SuperMember> subjects;
  std::set<u64> dismissed;
  std::array<i64, 4> affairs{860'000, 420'000, 1'250'000, 90'000};
  u32 merit = 260, wealth = 640, automatic = 0;
  u8 orderIssued = 0, salaryDrawn = 0;
  bool joined = false;
};

// What everybody gets when the treasury is opened.
struct Largess {
  explicit Largess(u32 wealth) : silver(wealth * 500), gold(wealth / 10), food(wealth * 20), souls(wealth * 2) {}
  u32 silver, gold, food, souls;
};

// The king may reach every grade.
int salaryFor(u32 merit) {
  int salary = 0;
  for (int grade = 1; const int needed = MasterLookups::getOfficerSalary(grade); ++grade) {
    if (i64{merit} >= needed) salary = MasterLookups::getMaxSalary(grade);
  }
  return salary;
}

void tellTreasury(Reply& reply) {
  const Country& country = reply.kept<Country>();
  const Largess share(country.wealth);
  reply.answer<Packet_S2C_LoadTreasury>(u8{1}, country.automatic, country.wealth, share.silver, share.gold, share.food,
                                        share.souls);
}

void tellWar(Reply& reply, u8 attacker, u8 attacked, u32 untilStart) {
  reply.answer<Packet_S2C_PlunderWarStart>(attacker, attacked, untilStart, untilStart + 1800, untilStart + 1800);
}

}  // namespace

// At court he also hears of the wars: his own country is being plundered, and the plunderers are next.
SAMPLE(Packet_C2S_LoadMainInfo) {
  const Country& country = reply.kept<Country>();
  Packet_S2C_LoadMainInfo court;
  court.officer = kKing;
  court.officers.push_back({reply.lord.name, kKing, country.orderIssued});
  for (const SuperMember& subject : country.subjects) {
    if (subject.officer != 0) court.officers.push_back({subject.smName, subject.officer, 0});
  }
  reply(court);
  const u8 own = reply.lord.character.country, attacker = (own + 1) % 3 + 1;
  tellWar(reply, attacker, own, 0);
  tellWar(reply, own % 3 + 1, attacker, 3600);
}

SAMPLE(Packet_C2S_OfficerIssueOrder) {
  reply.kept<Country>().orderIssued = 1;
  reply.answer<Packet_S2C_OfficerIssueOrder>(u8{0});
}

SAMPLE(Packet_C2S_LargessPlayers) {
  Country& country = reply.kept<Country>();
  if (country.wealth < kLeastForLargess) return reply(request, kTooLittle, country.wealth);
  const Largess share(std::exchange(country.wealth, 0));
  reply.lord.character.silver += share.silver;
  reply.lord.character.gold += share.gold;
  reply.lord.character.food += share.food;
  reply.lord.character.generalSoul += share.souls;
  reply(request, u8{0}, country.wealth);
  reply.answer<Packet_S2C_LargessBenifit>(share.silver, share.gold, share.food, share.souls);
}

SAMPLE(Packet_C2S_LoadAffairs) {
  const auto fund = [&](int affair) { return double(reply.kept<Country>().affairs[affair] + kFundOffset); };
  reply.answer<Packet_S2C_LoadAffairs>(kDoubledAffair, fund(0), fund(1), fund(2), fund(3));
}

SAMPLE(Packet_C2S_ContributeAffairs) {
  const u32 thousands = request.amount / 1000;
  const u32 feats = thousands / 100 * (request.typeId == kDoubledAffair ? 2 : 1);
  reply.pay(kSilver, request.amount);
  reply.lord.gain(kFeats, feats);
  reply.kept<Country>().merit += feats;
  const i64 fund = reply.kept<Country>().affairs[request.typeId % 4] += thousands;
  reply.answer<Packet_S2C_ContributeAffairs>(u8{0}, request.typeId, fund + kFundOffset, feats);
}

SAMPLE(Packet_C2S_LoadTreasury) { tellTreasury(reply); }
SAMPLE(Packet_C2S_AutoLargess) { reply(request, reply.kept<Country>().automatic ^= 1); }

SAMPLE(Packet_C2S_InjectFunds) {
  constexpr u32 kFullTreasury = 1000;
  u32& wealth = reply.kept<Country>().wealth;
  if (wealth >= kFullTreasury) return reply.answer<Packet_S2C_InjectFunds>(u8{1}, wealth);
  reply.pay(kGold, 2);
  reply.answer<Packet_S2C_InjectFunds>(u8{0}, ++wealth);
  tellTreasury(reply);
}

SAMPLE(Packet_C2S_LoadKingOfficerInfo) {
  constexpr u32 kOthersMerit = 260;
  const Country& country = reply.kept<Country>();
  Packet_S2C_LoadKingOfficerInfo list;
  list.officers.push_back({reply.lord.name, kKing, country.merit, 1});
  for (const SuperMember& subject : country.subjects) {
    if (subject.officer != 0)
      list.officers.push_back({subject.smName, subject.officer, kOthersMerit - 20 * subject.officer, subject.officer});
  }
  reply.answer<Packet_S2C_LoadKingOfficerInfoBegin>(country.merit, u32{1}, country.salaryDrawn);
  reply(list);
  reply.answer<Packet_S2C_LoadKingOfficerInfoEnd>();
}

SAMPLE(Packet_C2S_GetSalary) {
  Country& country = reply.kept<Country>();
  country.salaryDrawn = 1;
  reply.lord.gain(kGold, salaryFor(country.merit));
  reply(request, u8{0});
}

SAMPLE(Packet_C2S_LoadMilitary) {
  constexpr u32 kPlundered = 1;
  const u8 own = reply.lord.character.country;
  const u32 first = own == 1 ? 2 : 1, second = own == 3 ? 2 : 3;
  const Country& country = reply.kept<Country>();
  Packet_S2C_LoadMilitary list;
  list.members = country.subjects;
  if (country.joined) list.members.push_back({reply.lord.character.charId, reply.lord.name, kKing, 1});
  std::erase_if(list.members, [&](const SuperMember& member) { return country.dismissed.contains(member.smAccId); });
  reply.answer<Packet_S2C_LoadMilitaryBegin>(own, first << 24 | second << 8 | kPlundered);
  reply(list);
  reply.answer<Packet_S2C_LoadMilitaryEnd>();
}

SAMPLE(Packet_C2S_JoinSuperMember) {
  reply.kept<Country>().joined = true;
  reply(request, u8{0});
}

SAMPLE(Packet_C2S_LeaveSuperMember) {
  reply.kept<Country>().joined = false;
  reply(request, u8{0}, u32{300});
}

SAMPLE(Packet_C2S_FireSuperMember) {
  reply.kept<Country>().dismissed.insert(request.memberId);
  reply(request, u8{0}, u8{0}, request.memberId, u32{0});
}

SAMPLE(Packet_C2S_StartPlunderWar) {
  tellWar(reply, reply.lord.character.country, request.targetCountryId, request.startChoice == 0 ? 600 : 3600);
}

SAMPLE(Packet_C2S_SelectCountry) {
  reply.lord.character.country = request.choice != 0 ? request.choice : 1;
  if (request.choice == 0) reply.lord.gain(kGold, 280);
  reply(request, u8{0}, reply.lord.character.country);
}
