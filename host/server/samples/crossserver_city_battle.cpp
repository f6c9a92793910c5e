#include "config/lookups/state_lookups.h"
#include "config/texts.h"
#include "host/server/samples/running_activity.h"
#include "protocol/activity_kinds.h"
#include "protocol/cross_server_battle.h"
#include "protocol/requests/account.h"
#include "protocol/requests/cross_server.h"

namespace {

constexpr u8 kOk = 0, kCapitalOf[] = {1, 1, 3, 2}, kOwners[] = {1, 3, 2, 3, 2, 1, 0}, kCapitals = 3;
constexpr u32 kFullDefence = 60, kBlow = 20, kBattleSeconds = 1800, kOwnRank = 6;
enum Skill { kRushCar = 1, kFireBurn, kQuickWalk, kSuddenAttack, kRepair };

// A battle. Who leaves it may come back to it.
struct Field {
  Packet_S2C_CrossServerBattleFieldBegin begin;
  u32 endsAt = 0;
  bool isThere = false;
  Cell own;
  std::vector<Cell> enemies;
  std::set<u8> skills{kQuickWalk};
  u8 inspired = 0;
  u32 wins = 0;

  u8 attack() const { return (inspired + 1) / 2; }
  u8 defence() const { return inspired / 2; }
};

// What he has done for the tasks, in all battles of the day.
struct Deeds {
  u32 wins = 0, storms = 0;
  bool carriesNews = false, hasSpied = false;
  std::set<u8> claimed;
};

const RunningActivity kCountryWar{ActivityKind::kCountryWar, "跨服国战", "{}"};

bool isAt(const Cell& a, const Cell& b) { return a.mapId == b.mapId && a.row == b.row && a.column == b.column; }
bool isCamp(const Cell& cell) { return (cell.row == 5 || cell.row == 6) && cell.column == 6; }
bool isPost(const Cell& cell) { return cell.row == 8 && cell.column == 3; }
u32 creditOf(const Field& field) { return 120 + 30 * field.wins; }

void tellCells(Reply& reply, std::vector<Cell> cells) {
  Packet_S2C_CrossServerBattleFieldCell news;
  news.cells = std::move(cells);
  reply(news);
}

void spy(Reply& reply, const Cell& at) {
  if (at.mapId > kCapitals) return;
  Deeds& deeds = reply.kept<Deeds>();
  const bool atHome = reply.kept<Field>().begin.maps[at.mapId - 1].countryId == reply.lord.character.country;
  if (!atHome && isPost(at)) deeds.carriesNews = true;
  if (atHome && isCamp(at) && std::exchange(deeds.carriesNews, false)) deeds.hasSpied = true;
}

void place(Reply& reply, Cell to) {
  Cell& own = reply.kept<Field>().own;
  Cell left = own;
  left.armies = 0;
  own = {to.mapId, to.row, to.column, reply.lord.character.country, 1};
  reply.answer<Packet_S2C_CrossServerBattleUpdatePlayerResponse>(left.mapId, left.row, left.column, u32{0}, own.mapId,
                                                                 own.row, own.column, u32{1}, own.countryId, u8{1});
  tellCells(reply, {left, own});
  spy(reply, own);
}

// As the game names them.
void award(Reply& reply, u32 id, const CrossServerBattleGains& gains) {
  reply.lord.gain(cost_type::kGeneralSoul, gains.soul);
  reply.lord.gain(cost_type::kFeats, gains.politicalAchievement);
  reply.lord.gain(cost_type::kMerit, gains.bonus);
  reply(id, gains);
}

bool beat(Reply& reply, Cell cell) {
  Field& field = reply.kept<Field>();
  if (!std::erase_if(field.enemies, [&](const Cell& each) { return isAt(each, cell); })) return false;
  ++field.wins;
  ++reply.kept<Deeds>().wins;
  reply.answer<Packet_S2C_CrossServerBattleFightNotice>(Str<30>("1"), Str<36>(reply.lord.name), Str<30>("s2"),
                                                        Str<36>("夏侯元让"), u8{0},
                                                        reply.report({.enemy = "夏侯元让"}));
  award(reply, Packet_S2C_CrossServerBattleReward::kId, {.soul = 200, .politicalAchievement = 10, .bonus = 500});
  reply.answer<Packet_S2C_CrossServerBattleCountryCredit>(reply.lord.character.country, 3000 + creditOf(field));
  tellCells(reply, {cell});
  return true;
}

void endBattle(Reply& reply, bool won) {
  constexpr u8 kVictory = 1, kDraw = 2;
  Field& field = reply.kept<Field>();
  field.endsAt = 0;
  if (!std::exchange(field.isThere, false)) return;
  reply.answer<Packet_S2C_CrossServerBattleResult>(u8{1}, u8{1}, reply.lord.character.country, won ? kVictory : kDraw);
  const u32 share = won ? 2 : 1;
  award(reply, Packet_S2C_CrossServerBattleFinalReward::kId,
        {3000 + creditOf(field), creditOf(field), kOwnRank, field.wins, kOwnRank, 1000 * share, 75 * share,
         4000 * share});
}

// The battle ends with the first city that he takes.
void strike(Reply& reply, u8 mapId, bool repairs = false) {
  Field& field = reply.kept<Field>();
  CrossServerBattleMap& city = field.begin.maps[(mapId + 6) % 7];
  city.defenseVolumn = repairs ? kFullDefence : city.defenseVolumn - std::min(kBlow, city.defenseVolumn);
  if (city.defenseVolumn == 0) city.countryId = reply.lord.character.country;
  reply.answer<Packet_S2C_CrossServerBattleUpdateCity>(mapId, city.defenseVolumn, u8{0}, Str<36>(reply.lord.name),
                                                       city.countryId);
  if (!repairs) ++reply.kept<Deeds>().storms;
  if (city.defenseVolumn == 0) endBattle(reply, true);
}

}  // namespace

SAMPLE(Packet_C2S_CrossServerBattleAttend) {
  Field& field = reply.kept<Field>();
  const u8 country = reply.lord.character.country % 4;
  if (field.endsAt <= reply.now()) {
    field = {.endsAt = reply.now() + kBattleSeconds};
    for (u8 map = 1; map <= 7; ++map) {
      field.begin.maps[map - 1] = {map, kOwners[map - 1], kFullDefence - map % kBlow};
      if (map != kCapitalOf[country]) field.enemies.push_back({map, 4, 4, u8(country % 3 + 1), 2});
    }
  }
  field.isThere = true;
  field.begin.battleLeftTime = field.endsAt - reply.now();
  field.own = {kCapitalOf[country], 8, 5};
  reply.answer<Packet_S2C_CrossServerBattleFieldBegin>(field.begin);
  tellCells(reply, field.enemies);
  place(reply, field.own);

  Packet_S2C_CrossServerBattleAttendResponse admitted;
  admitted.mapId = field.own.mapId;
  admitted.x = field.own.row;
  admitted.y = field.own.column;
  admitted.credit = creditOf(field);
  admitted.countryCredit = 3000 + creditOf(field);
  admitted.attackLevel = field.attack();
  admitted.defenseLevel = field.defence();
  admitted.skillIds.assign(field.skills.begin(), field.skills.end());
  reply(admitted);
}

SAMPLE(Packet_C2S_CrossServerBattleLeave) { reply.kept<Field>().isThere = false; }

SAMPLE(Packet_C2S_KeepActive) {
  const Field& field = reply.kept<Field>();
  if (field.isThere && field.endsAt <= reply.now()) endBattle(reply, false);
}

SAMPLE(Packet_C2S_CrossServerBattleDraftNOTICE) {}

SAMPLE(Packet_C2S_CrossServerBattleMove) {
  const Cell to{request.toMapId, request.toX, request.toY};
  const u8 holder = reply.kept<Field>().begin.maps[(to.mapId + 6) % 7].countryId;
  const bool storms = isCamp(to) && holder != reply.lord.character.country, fought = beat(reply, to);
  reply.answer<Packet_S2C_CrossServerBattleMoveResponse>(kOk, u8(fought || storms), u8{0}, Str<36>());
  storms ? strike(reply, to.mapId) : place(reply, to);
}

SAMPLE(Packet_C2S_CrossServerBattlePurchaseSkill) {
  reply.pay(kGold, 20);
  reply.kept<Field>().skills.insert(request.skillKind);
  reply.answer<Packet_S2C_CrossServerBattlePurchaseSkillResponse>(kOk, request.skillKind);
}

SAMPLE(Packet_C2S_CrossServerBattleUseSkill) {
  reply.kept<Field>().skills.erase(request.skillKind);
  Cell target;
  std::sscanf(request.parameter.c_str(), "%hhu;%hhu;%hhu", &target.mapId, &target.row, &target.column);
  reply.answer<Packet_S2C_CrossServerBattleUseSkillResponse>(kOk, request.skillKind, request.parameter);
  if (request.skillKind == kQuickWalk) return place(reply, target);
  if (request.skillKind == kSuddenAttack || request.skillKind == kFireBurn) {
    if (beat(reply, target)) return;
  }
  strike(reply, target.mapId, request.skillKind == kRepair);
}

SAMPLE(Packet_C2S_CrossServerBattleInspire) {
  request.kind ? reply.pay(kGold, 1) : reply.pay(1, 800000);
  Field& field = reply.kept<Field>();
  ++field.inspired;
  reply(request, kOk, field.attack(), field.defence());
}

SAMPLE(Packet_C2S_CrossServerBattleRank) {
  Packet_S2C_CrossServerBattleRankResponse ranks;
  for (u32 i = 0; const char* name : {"夏侯元让", "关云长", "甘兴霸", "张文远", "马孟起"}) {
    ranks.creditRank.push_back({900 - 130 * i, name, u8((i + 2) % 3 + 1)});
    ranks.beatRank.push_back({25 - 4 * i, name, u8((i + 2) % 3 + 1)});
    ++i;
  }
  ranks.credit = creditOf(reply.kept<Field>());
  ranks.beatNumber = reply.kept<Field>().wins;
  ranks.myCreditRank = ranks.myBeatRank = kOwnRank;
  reply(ranks);
}

SAMPLE(Packet_C2S_CrossServerBattleLoadTask) {
  const Deeds& deeds = reply.kept<Deeds>();
  const std::pair<u32, u32> done[] = {{deeds.wins, 1}, {deeds.storms, 3}, {deeds.wins, 10}, {deeds.hasSpied, 1}};
  Packet_S2C_CrossServerBattleTasks list;
  for (u8 task = 1; const auto& [times, wanted] : done) {
    list.tasks.push_back({task, u8(100 * std::min(times, wanted) / wanted), deeds.claimed.contains(task)});
    ++task;
  }
  reply(list);
}

SAMPLE(Packet_C2S_CrossServerBattleTakeTaskReward) {
  reply.kept<Deeds>().claimed.insert(request.taskNumber);
  reply.lord.gain(1, 10000 * request.taskNumber);
  reply.answer<Packet_S2C_CrossServerBattleTakeTaskRewardResponse>(request.taskNumber, kOk);
}
