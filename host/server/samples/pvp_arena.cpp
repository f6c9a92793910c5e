#include "config/lookups/state_lookups.h"
#include "host/server/sample.h"
#include "host/server/samples/generals_recruit.h"
#include "host/server/samples/own_guild.h"
#include "host/server/samples/own_server.h"
#include "host/server/samples/twin_requests.h"
#include "platform/clock.h"
#include "protocol/arena.h"
#include "protocol/requests/account.h"
#include "protocol/requests/activities.h"
#include "protocol/requests/arena.h"
#include "protocol/wishes.h"
#include "pvp/arena/arena.h"

namespace {

constexpr const char* kRivals[] = {"江东猛虎", "卧龙传人", "白马将军", "西凉铁骑",
                                   "北地枪王", "锦帆游侠", "河内名士", "颍川书生"};
constexpr u32 kRanked = 63, kLord = 58;  // Players have the number of the rank with which they begin.
constexpr u32 kPerPage = 10, kHour = 3600, kCoolDown = 300, kWinPoints = 20, kDailyPoints = 300, kGoalPoints = 100;
using practice::stock::kArenaPoints;

// What a rank brings: the first, the next nine, the others.
constexpr struct {
  u32 pointsAnHour, dailyGold, dailySilver;  // the silver for each level of his city
} kBands[] = {{120, 200, 500}, {80, 100, 300}, {40, 30, 100}};
const auto& bandOf(u32 rank) { return kBands[(rank > 1) + (rank > 10)]; }

struct Ladder {
  std::vector<u32> players;  // by rank
  u32 fighter = 6, coolDownEnd = 0, yieldsSince = 0, draws = 0, wins = 5;
  u16 used = 0, bought = 0;
  i64 rewardFrom = 0;        // when the next daily reward waits for him
  u32 rewardedRank = kLord;  // with which he has earned it
  std::set<u32> claimedGoals;
  std::vector<AthleticsBattleInfo> battles;

  Ladder() : players(kRanked) { std::iota(players.begin(), players.end(), 1); }
  u32 rank() const { return std::ranges::find(players, kLord) - players.begin() + 1; }
};

// The time that the window counts down to.
i64 nextEvening(i64 now) {
  const auto evening = [now](int daysOn) {
    std::tm day = clocks::local(now);
    day.tm_mday += daysOn;
    day.tm_hour = 21;
    day.tm_min = 30;
    day.tm_sec = 0;
    day.tm_isdst = -1;
    return i64{std::mktime(&day)};
  };
  return evening(0) > now ? evening(0) : evening(1);
}

u32 fighterOf(Reply& reply) { return presentNumber(reply.lord, reply.kept<Ladder>().fighter); }

struct Blessing : Packet_S2C_Bless_Infos {
  Blessing() {
    level = 14;
    awardedLevel = 12;
    experience = 180;
    weekExperience = 420;
    values = {60, 45, 30};
  }
};

AthleticsPlayerInfo playerOfRank(Reply& reply, u32 rank) {
  const u32 number = reply.kept<Ladder>().players.at(rank - 1);
  if (number != kLord) {
    const AthleticsPlayerId who{1000 + number, kOwnServerName, kRivals[number % std::size(kRivals)]};
    return {who, 5'000 - number * 40, rank, 1, u16(number % 30 + 1), u8(number % 3 + 1), u16(230 - number / 2)};
  }
  const Lord::Profile own = reply.lord.profile();
  const AthleticsPlayerId self{reply.lord.character.charId, kOwnServerName, own.name};
  return {self, own.power, rank, 1, u16(fighterOf(reply)), own.country, own.level};
}

// The list of the top three names players without their ids.
AthleticsPlayerInfo playerOf(Reply& reply, u64 id, const std::string& name) {
  for (u32 rank = 1; rank <= kRanked; ++rank) {
    const AthleticsPlayerInfo player = playerOfRank(reply, rank);
    if (id ? player.playerId == id : std::string(player.playerName) == name) return player;
  }
  return playerOfRank(reply, 1);
}

// At the top also those who follow him.
std::vector<AthleticsPlayerInfo> opponents(Reply& reply) {
  const Ladder& ladder = reply.kept<Ladder>();
  const int own = ladder.rank(), from = own - int(ladder.draws % 4);
  std::vector<AthleticsPlayerInfo> players;
  for (int best = 1; int above : {9, 4, 2}) {
    const int place = std::max(from - above, best++);
    players.push_back(playerOfRank(reply, place + (place >= own)));
  }
  return players;
}

AthleticsBattleInfo battleWith(Reply& reply, const AthleticsPlayerInfo& rival, u32 time, bool attacked,
                               i32 placesGained) {
  const u32 fighter = fighterOf(reply);
  const SGeneralInfo* sent = reply.lord.general(fighter);
  return {time,
          10,
          placesGained,
          attacked,
          attacked,
          3,
          attacked,
          reply.challengeReport({.enemy = rival.playerName,
                                 .won = attacked,
                                 .general = fighter,
                                 .enemyGeneral = rival.headId,
                                 .strength = sent ? u32(sent->strength) : 0,
                                 .enemyLevel = rival.level}),
          reply.report({.enemy = rival.playerName, .won = attacked}),
          rival};
}

using practice::answerLike;
[[maybe_unused]] const bool kAcrossServers[] = {
    answerLike<Packet_C2S_EnterCrossServerAthletics, Packet_C2S_EnterAthletics>(),
    answerLike<Packet_C2S_LoadCrossServerAthleticsRank, Packet_C2S_LoadAthleticsRank>(),
    answerLike<Packet_C2S_CrossServerAthleticsChangePlayer, Packet_C2S_AthleticsChangePlayer>(),
    answerLike<Packet_C2S_CrossServerAthleticsChallengePlayer, Packet_C2S_AthleticsChallengePlayer>(),
    answerLike<Packet_C2S_CrossServerAthleticsBuyTimes, Packet_C2S_AthleticsBuyTimes>(),
    answerLike<Packet_C2S_CrossServerAthleticsCoolDown, Packet_C2S_AthleticsCoolDown>(),
    answerLike<Packet_C2S_CrossServerAthleticsSave, Packet_C2S_AthleticsSave>(),
    answerLike<Packet_C2S_CrossServerAthleticsDrawReward, Packet_C2S_AthleticsDrawReward>(),
    answerLike<Packet_C2S_CrossServerAthleticsLoadRankPlayerInfo, Packet_C2S_AthleticsLoadRankPlayerInfo>(),
    answerLike<Packet_C2S_CrossServerAthleticsGetServerTime, Packet_C2S_AthleticsGetServerTime>(),
    answerLike<Packet_C2S_CrossServerAthleticsViewReward, Packet_C2S_AthleticsViewReward>(),
    answerLike<Packet_C2S_CrossServerAthleticsGetConfig, Packet_C2S_AthleticsGetConfig>(),
};

}  // namespace

AT_LOGIN { reply.answer<Packet_S2C_AthleticsStatus>(u8{1}, u8{0}, Str<60>()); }

SAMPLE(Packet_C2S_AthleticsGetConfig) {
  std::string points, rewards;
  for (int number = 1; const auto& band : kBands) {
    const std::string key = strf(R"(%s"%d": )", number > 1 ? ", " : "", number);
    points += key + std::to_string(band.pointsAnHour);
    rewards += key + strf("[[2, %u, 0], [1, %u, 1]]", band.dailyGold, band.dailySilver);
    ++number;
  }
  reply.answer<Packet_S2C_GetAthleticsConfig>(Str<1000>(
      R"({"integral": {)" + points + R"(}, "free_integral": {"win": 20, "failed": 5}, "reward": {)" + rewards + "}}"));
}

SAMPLE(Packet_C2S_EnterAthletics) {
  Ladder& ladder = reply.kept<Ladder>();
  if (ladder.battles.empty())
    ladder.battles.push_back(battleWith(reply, playerOfRank(reply, 55), reply.now() - 7200, false, -3));
  Packet_S2C_AthleticsBattleSaveList top;
  for (u32 place : {1, 2, 3}) {
    const auto winner = playerOfRank(reply, place), loser = playerOfRank(reply, place + 3);
    top.results.push_back({ladder.battles[0].personalReport, ladder.battles[0].challengeReport, place,
                           reply.now() - 900 * place, winner.playerId, winner.playerName, winner.serverName,
                           loser.playerId, loser.playerName, loser.serverName});
  }
  reply(top);

  Packet_S2C_LoadAthleticsInfo info;
  info.boughtTimes = ladder.bought;
  info.usedTimes = ladder.used;
  info.rank = ladder.rank();
  info.coolDownEnd = ladder.coolDownEnd;
  info.integral = reply.lord.owns(kArenaPoints);
  info.fightGeneralId = fighterOf(reply);
  info.opponents = opponents(reply);
  info.battles = ladder.battles;
  reply(info);
}

SAMPLE(Packet_C2S_KeepActive) {
  constexpr int kOpenFrom = 50;
  if (reply.lord.cityLevel() < kOpenFrom) return;
  Ladder& ladder = reply.kept<Ladder>();
  if (ladder.yieldsSince == 0) ladder.yieldsSince = reply.now();
  for (; ladder.yieldsSince + kHour <= reply.now(); ladder.yieldsSince += kHour)
    reply.lord.gain(kArenaPoints, bandOf(ladder.rank()).pointsAnHour);
}

SAMPLE(Packet_C2S_AthleticsGetServerTime) { reply.answer<Packet_S2C_AthleticsGetServerTime>(reply.now()); }

SAMPLE(Packet_C2S_AthleticsLoadRankPlayerInfo) {
  const bool own = request.name == reply.lord.name;
  const AthleticsPlayerInfo who = playerOf(reply, own ? 0 : request.playerId, request.name);
  Packet_S2C_LoadAthleticsRankPlayerInfo card;
  card.guildName = "虎贲营";
  card.player = {request.playerId, request.server, request.name};
  card.rank = who.rank;
  card.generalId = who.headId;
  card.formationId = 1;
  card.power = who.power;
  card.level = who.level;
  card.entries = {{2, 21, 0}, {4, 22, 0}, {5, 11, 0}, {6, 12, 0}};
  if (own) {
    card.guildName = ownGuildName(reply);
    card.formationId = reply.lord.formations.defaultFormationId;
    card.entries.clear();
    for (const FormationMember& member : reply.lord.formation(card.formationId)->members)
      card.entries.push_back({member.position, member.generalId, 0});
  }
  reply(card);
}

SAMPLE(Packet_C2S_LoadAthleticsRank) {
  Packet_S2C_LoadAthleticsRank page;
  page.pageCount = (kRanked + kPerPage - 1) / kPerPage;
  page.page = std::max<u16>(request.page, 1);
  for (u32 rank = (page.page - 1) * kPerPage + 1; rank <= std::min(page.page * kPerPage, kRanked); ++rank)
    page.players.push_back(playerOfRank(reply, rank));
  reply(page);
}

SAMPLE(Packet_C2S_AthleticsChangePlayer) {
  ++reply.kept<Ladder>().draws;
  Packet_S2C_AthleticsChangePlayer others;
  others.players = opponents(reply);
  reply(others);
}

SAMPLE(Packet_C2S_AthleticsChallengePlayer) {
  Ladder& ladder = reply.kept<Ladder>();
  const AthleticsPlayerInfo rival = playerOf(reply, request.playerId, request.name);
  const u32 before = ladder.rank(), rank = std::min(before, rival.rank);
  ladder.battles.push_back(battleWith(reply, rival, reply.now(), true, before - rank));
  std::swap(ladder.players[before - 1], ladder.players[rank - 1]);
  if (reply.now() < ladder.rewardFrom) ladder.rewardedRank = rank;
  ladder.coolDownEnd = reply.now() + kCoolDown;
  ++ladder.wins;
  reply.lord.gain(kArenaPoints, kWinPoints);
  reply.answer<Packet_S2C_AthleticsBattleData>(u32{0}, ladder.battles.back());
  reply.answer<Packet_S2C_AthleticsChallengePlayer>(u8(++ladder.used), u8{0}, u32{0});
}

SAMPLE(Packet_C2S_AthleticsBuyTimes) {
  Ladder& ladder = reply.kept<Ladder>();
  reply.pay(cost_type::kGold, pvp::arena::challengePrice(ladder.bought));
  ++ladder.bought;
  ladder.used -= ladder.used > 0;
  reply(request, u8(ladder.used), ladder.coolDownEnd = 0);
}

SAMPLE(Packet_C2S_AthleticsCoolDown) {
  reply.pay(cost_type::kGold, 10);
  reply.answer<Packet_S2C_AthleticsCoolDown>(reply.kept<Ladder>().coolDownEnd = 0);
}

SAMPLE(Packet_C2S_AthleticsSave) {
  reply.answer<Packet_S2C_AthleticsSave>(reply.kept<Ladder>().fighter = request.generalId);
}

SAMPLE(Packet_C2S_AthleticsViewReward) {
  const Ladder& ladder = reply.kept<Ladder>();
  const auto& band = bandOf(ladder.rewardedRank);
  const std::string reward =
      strf("%u,%u:2,%u,0;1,%u,1", ladder.rewardedRank, kDailyPoints, band.dailyGold, band.dailySilver);
  reply.answer<Packet_S2C_AthleticsViewReward>(Str<1000>(reply.now() >= ladder.rewardFrom ? reward : ""));
}

SAMPLE(Packet_C2S_AthleticsDrawReward) {
  Ladder& ladder = reply.kept<Ladder>();
  const auto& band = bandOf(std::exchange(ladder.rewardedRank, ladder.rank()));
  ladder.rewardFrom = nextEvening(reply.now());
  reply.lord.gain(kArenaPoints, kDailyPoints);
  reply.lord.gain(cost_type::kGold, band.dailyGold);
  reply.lord.gain(kSilver, i64{band.dailySilver} * reply.lord.cityLevel());
  reply.answer<Packet_S2C_DrawReward>(u8{1});
}

SAMPLE(Packet_C2S_AthleticsIntergralSystem) {
  const Ladder& ladder = reply.kept<Ladder>();
  Packet_S2C_LoadAthleticsAchievementInfo goals;
  goals.progress = ladder.wins;
  const auto add = [&](u32 kind, u32 index, u32 target, bool reached) {
    goals.achievements.push_back({kind, index, target, kGoalPoints,
                                  ladder.claimedGoals.contains(kind * 10 + index) ? 3u
                                  : reached                                       ? 2u
                                                                                  : 1u});
  };
  for (u32 index = 0; u32 wins : {5, 20, 50}) add(1, index++, wins, ladder.wins >= wins);
  for (u32 index = 0; u32 rank : {100, 10}) add(2, index++, rank, ladder.rank() <= rank);
  reply(goals);
}

SAMPLE(Packet_C2S_AthleticsRewardAchievement) {
  reply.kept<Ladder>().claimedGoals.insert(request.kind * 10 + request.index);
  reply.lord.gain(kArenaPoints, kGoalPoints);
  reply(request, request.kind, request.index, u32(reply.lord.owns(kArenaPoints)));
}

SAMPLE(Packet_C2S_Bless_Infos) { reply(request, static_cast<const Packet_S2C_Bless_Infos&>(reply.kept<Blessing>())); }

SAMPLE(Packet_C2S_Bless_Week_Award) {
  reply.kept<Blessing>().weekAwardClaimed = true;
  constexpr u32 kSilverGift = 20'000, kJadeGift = 5, kGift = 1011, kGifts = 2;
  reply.lord.gain(kSilver, kSilverGift);
  reply.lord.gain(kOrange, kJadeGift);
  reply.give(kGift, kGifts);
  reply(request, kSilverGift, kJadeGift, kGift, kGifts);
}

SAMPLE(Packet_C2S_Bless_Lvl_Award) {
  Blessing& blessing = reply.kept<Blessing>();
  reply.lord.gain(kSilver, 27'000);
  blessing.awardedLevel = blessing.level;
  reply(request, blessing.level, blessing.level);
}
