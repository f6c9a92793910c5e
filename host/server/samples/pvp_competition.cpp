#include <bit>

#include "host/server/samples/seasons.h"
#include "host/server/samples/twin_requests.h"
#include "platform/log.h"
#include "protocol/activity_kinds.h"
#include "protocol/activity_schedule.h"
#include "protocol/competition.h"
#include "protocol/requests/account.h"
#include "protocol/requests/activities.h"
#include "protocol/requests/competition.h"

namespace {

constexpr const char* kSurnames[] = {"赵", "钱", "孙", "李", "周", "吴", "郑", "王"};
constexpr const char* kTitles[] = {"将军", "都督", "校尉", "太守"};
constexpr char kHome[] = "桃园结义";
constexpr u8 kStage = 4, kIntegralShop = ActivityKind::kIntegralShop, kPointShop = ActivityKind::kPointShop;
constexpr u32 kRoundSeconds = 1200, kRounds = 3;
constexpr u32 kDay = 24 * 3600, kFirstId = 5000, kOwnPosition = 3, kEntrants = 32, kHeroes = 16;

struct Contest {
  u32 openedAt = 0, startedAt = 0;  // the competition, and its stage
  bool autoSignUp = false, signedUp = false, attacks = false;
  u32 points = 2400, integral = 1800;
  std::optional<CheerRecord> cheer, lastCheer;  // in this stage, and in the one before
  std::map<std::array<u32, 3>, u32> bought;     // by shop, page and place
  std::array<u32, 2> likesUsed{};
  std::set<u64> liked[2], beaten;
};

bool stageIsOver(Reply& reply) {
  const u32 startedAt = reply.kept<Contest>().startedAt;
  return startedAt != 0 && reply.now() >= startedAt + kRounds * kRoundSeconds;
}

template <class Player>
Player entrant(Reply& reply, u32 position) {
  Player player;
  const bool own = position == kOwnPosition;
  player.name = own ? reply.lord.name : std::string(kSurnames[position % 8]) + kTitles[position / 8 % 4];
  player.server = kHome;
  player.playerId = own ? reply.lord.character.charId : kFirstId + position;
  return player;
}

// The odd positions have won the first stage.
Packet_S2C_CompetitionFightPair duel(Reply& reply, u32 first, u32 second, bool over) {
  const Contest& contest = reply.kept<Contest>();
  const auto fighter = [&](u32 position, bool leads) {
    auto side = entrant<PlayerDetail>(reply, position);
    const Lord::Profile own = reply.lord.profile();
    const bool isOwn = position == kOwnPosition;
    side.level = isOwn ? own.level : 190 + position;
    side.camp = isOwn ? own.country : position % 3 + 1;
    side.power = isOwn ? own.power : 2'400 + 30 * position;
    side.wins = 6;
    side.losses = 2;
    side.resultStage = over && !leads ? kStage + 1 : 0;
    side.roundsPlayed = over ? 3 : 1;
    side.roundsWon = over ? (leads ? 0b101 : 0b010) : leads;
    side.robCount = second == kOwnPosition && contest.attacks;
    side.isAttacker = leads != side.robCount;
    side.cheerCount = over ? -1 : 20 + position + (contest.cheer && contest.cheer->playerId == side.playerId);
    return side;
  };
  Packet_S2C_CompetitionFightPair pair;
  pair.first = fighter(first, true);
  pair.second = fighter(second, false);
  for (int round = 0; round < pair.first.roundsPlayed; ++round) {
    const bool won = pair.first.roundsWon >> round & 1;
    pair.reportIds.push_back(reply.report({.enemy = pair.second.name, .won = won, .attacker = pair.first.name}));
  }
  return pair;
}

u32 positionOf(Reply& reply, u64 playerId) {
  return playerId == reply.lord.character.charId ? kOwnPosition : (playerId - kFirstId) % kEntrants;
}

// The first of the two whose duel is his to cheer at: that in which he has cheered last.
u32 cheeredPosition(Reply& reply) {
  constexpr u32 kByDefault = 5, kPlaces = 4;  // of a duel: the winners of the first stage stand two apart
  const auto& cheer = reply.kept<Contest>().cheer;
  return cheer ? (positionOf(reply, cheer->playerId) - 1) / kPlaces * kPlaces + 1 : kByDefault;
}

// Of each pair the first wins.
void settleCheer(Reply& reply) {
  constexpr u8 kHeLost = 1, kHeWon = 2;
  constexpr u32 kGain = 150;
  Contest& contest = reply.kept<Contest>();
  if (!contest.cheer) return;
  const bool won = positionOf(reply, contest.cheer->playerId) % 4 == 1;
  if (won) contest.points += kGain * std::popcount(contest.cheer->roundBits);
  contest.lastCheer = std::exchange(contest.cheer, std::nullopt);
  contest.lastCheer->stage = kStage + 1;
  contest.lastCheer->result = won ? kHeWon : kHeLost;
}

// He comes to the last sixteen as their second round begins. Once it is over, the stage is played anew.
Packet_S2C_CompetitionStatus tellStage(Reply& reply) {
  Contest& contest = reply.kept<Contest>();
  if (contest.startedAt == 0) {
    contest.startedAt = reply.now() - kRoundSeconds - 30;
    contest.openedAt = reply.now() - 4 * kDay;
  } else if (stageIsOver(reply)) {
    contest.startedAt = reply.now();
    settleCheer(reply);
    contest.attacks = false;
  }
  Packet_S2C_CompetitionStatus status;
  status.isLocal = status.signedUp = true;
  status.stage = kStage;
  status.scheduleTime = contest.startedAt;
  status.openTime = contest.openedAt;
  status.closeTime = reply.now() + 4 * kDay;
  reply(status);
  return status;
}

void tellShop(Reply& reply, u32 shop) {
  Packet_S2C_CompetitionExchangeInfo info;
  info.rank = 5;
  for (const auto& [good, times] : reply.kept<Contest>().bought) {
    if (good[0] != shop) continue;
    ItemExchangeInfo& row = info.goods.emplace_back();
    row.groupKey = good[1];
    row.index = good[2];
    row.exchanged = times;
  }
  reply(info);
}

struct Offer {
  u32 price, rank;
  int type, id, count;
};
const std::map<u32, std::vector<Offer>> kOffers = {
    {80, {{200, 0, 1, 0, 50000}, {300, 0, 6, 1011, 2}, {500, 0, 6, 1021, 1}, {900, 3, 2, 0, 200}, {1500, 0, 64, 2, 1}}},
    {250, {{800, 0, 3, 0, 9000}}},
};

void sell(Reply& reply, u32 shop, u32 page, u32 index) {
  Contest& contest = reply.kept<Contest>();
  if (const auto offers = kOffers.find(page); offers != kOffers.end() && index < offers->second.size()) {
    const Offer& offer = offers->second[index];
    u32& purse = shop == kIntegralShop ? contest.integral : contest.points;
    if (purse < offer.price) return;
    purse -= offer.price;
    reply.grant({{offer.type, offer.id, offer.count}});
    ++contest.bought[{shop, page, index}];
  }
  reply.answer<Packet_S2C_CompetitionPointsInfo>(contest.integral, contest.points);
  reply.answer<Packet_S2C_CompetitionExchange>(shop, page, index, u32{0});
}

using practice::answerLike;
[[maybe_unused]] const bool kAcrossServers[] = {
    answerLike<Packet_C2S_CrossServerCompetitionGetFightPair, Packet_C2S_CompetitionGetFightPair>(),
    answerLike<Packet_C2S_CrossServerCompetitionGet32FightPair, Packet_C2S_CompetitionGet32FightPair>(),
    answerLike<Packet_C2S_CrossServerCompetitionSave, Packet_C2S_CompetitionSave>(),
    answerLike<Packet_C2S_CrossServerCompetitionRobAttackSide, Packet_C2S_CompetitionRobAttackSide>(),
    answerLike<Packet_C2S_CrossServerCompetitionCheer, Packet_C2S_CompetitionCheer>(),
    answerLike<Packet_C2S_CrossServerCompetitionChangeFightPair, Packet_C2S_CompetitionChangeFightPair>(),
    answerLike<Packet_C2S_CrossServerCompetitionGetCheerHistory, Packet_C2S_CompetitionGetCheerHistory>(),
    answerLike<Packet_C2S_CrossServerCompetitionGetSignupNum, Packet_C2S_CompetitionGetSignupNum>(),
    answerLike<Packet_C2S_CrossServerCompetitionGetCheerPair, Packet_C2S_CompetitionGetCheerPair>(),
    answerLike<Packet_C2S_CrossServerCompetitionGetBattleRecord, Packet_C2S_CompetitionGetBattleRecord>(),
    answerLike<Packet_C2S_CrossServerCompetitionGetSelfFightHistory, Packet_C2S_CompetitionGetSelfFightHistory>(),
};

}  // namespace

IN_SEASON(kContests) {
  const Packet_S2C_CompetitionStatus status = tellStage(reply);
  for (u8 shop : {kIntegralShop, kPointShop}) {
    Packet_S2C_ActivityDay day;
    day.type = shop;
    day.name = "争霸兑换";
    day.endTime = status.closeTime;
    reply(day);
  }
}

// Whom he has once had, the shops don't sell to him again.
AT_EVERY_LOGIN {
  Packet_S2C_CrossBattle_ItemInfo specials;
  for (const auto& [id, count] : reply.lord.things(cost_type::kSpecialGeneral)) specials.goods.emplace_back().id = id;
  reply(specials);
}

SAMPLE(Packet_C2S_ActivityInfo) {
  if (request.activityId != kIntegralShop && request.activityId != kPointShop) return;
  Packet_TEMP_ActivityInfo info;
  info.activityType = request.activityId;
  std::string pages;
  for (const auto& [level, offers] : kOffers) {
    std::string goods;
    for (const Offer& offer : offers) {
      goods += strf(R"(%s{"price": %u, "repeatNum": 3, "rank": %u, "reward": [%d, %d, %d]})", goods.empty() ? "" : ",",
                    offer.price, offer.rank, offer.type, offer.id, offer.count);
    }
    pages += strf(R"(%s"%u": [%s])", pages.empty() ? "" : ",", level, goods.c_str());
  }
  info.content = "{" + pages + "}";
  reply.answer<Packet_TEMP_ActivityInfo>(info);
}

SAMPLE(Packet_C2S_CompetitionGetConfig) {
  std::string days;
  for (int stage = 8; stage >= 1; --stage) {
    const std::time_t time = reply.kept<Contest>().startedAt + i64{kDay} * (kStage - stage);
    char date[24];
    std::strftime(date, sizeof date, "%Y-%m-%d %H:%M:%S", std::localtime(&time));
    days += strf(R"(%s"%d": "%s")", days.empty() ? "" : ",", stage, date);
  }
  reply.answer<Packet_S2C_CompetitionConfigJson>(i32{0}, std::string(R"({"schedule": {)"));
  reply.answer<Packet_S2C_CompetitionConfigJson>(i32{-1}, days + "}}");
}

SAMPLE(Packet_C2S_CompetitionGet32FightPair) {
  Packet_S2C_CompetitionFightPlayers bracket;
  const u32 cheered = cheeredPosition(reply);
  for (u32 position = 1; position <= kEntrants; ++position) {
    SimplePlayerData& player = bracket.players.emplace_back(entrant<SimplePlayerData>(reply, position));
    player.position = position;
    player.outStage = position % 2 ? 0 : kStage + 1;
    player.fightRef = position == cheered || position == cheered + 2 ? 1 : -1;
  }
  reply(bracket);
  reply.answer<Packet_S2C_CompetitionFightPlayersEnd>();
}

SAMPLE(Packet_C2S_CompetitionGetFightPair) { reply(duel(reply, 1, kOwnPosition, false)); }
SAMPLE(Packet_C2S_CompetitionGetCheerPair) {
  const u32 cheered = cheeredPosition(reply);
  reply(duel(reply, cheered, cheered + 2, false));
}
SAMPLE(Packet_C2S_CompetitionChangeFightPair) {
  const u32 position = (request.playerId - kFirstId - 1) % kEntrants + 1;
  reply.answer<Packet_S2C_CompetitionFightPair>(position % 2 ? duel(reply, position, position + 2, false)
                                                             : duel(reply, position - 1, position, true));
}

SAMPLE(Packet_C2S_CompetitionSignup) {
  reply.answer<Packet_S2C_CompetitionSignupRes>(u8(reply.kept<Contest>().signedUp = true));
}
SAMPLE(Packet_C2S_CompetitionGetSignupNum) {
  reply.answer<Packet_S2C_CompetitionSignupNum>(u32{86}, u32(41 + reply.kept<Contest>().signedUp), u32{17});
}
SAMPLE(Packet_C2S_CompetitionAutoSignUpReq) {
  reply.answer<Packet_S2C_CompetitionAutoSignUpAck>(u8(reply.kept<Contest>().autoSignUp ^= 1));
}
SAMPLE(Packet_C2S_CompetitionAutoSignUpInfo) {
  reply.answer<Packet_S2C_CompetitionAutoSignUpInfo>(u8{reply.kept<Contest>().autoSignUp});
}
SAMPLE(Packet_C2S_CompetitionSave) { reply.answer<Packet_S2C_CompetitionSaveRes>(u8{1}); }
SAMPLE(Packet_C2S_CompetitionPointsInfo) {
  reply.answer<Packet_S2C_CompetitionPointsInfo>(reply.kept<Contest>().integral, reply.kept<Contest>().points);
}
SAMPLE(Packet_C2S_CompetitionExchangeInfo) { tellShop(reply, kPointShop); }
SAMPLE(Packet_C2S_CompetitionExchangeIntergralInfo) { tellShop(reply, kIntegralShop); }
SAMPLE(Packet_C2S_CompetitionPointExchange) { sell(reply, kPointShop, request.groupKey, request.index); }
SAMPLE(Packet_C2S_CompetitionIntergralExchange) { sell(reply, kIntegralShop, request.groupKey, request.index); }

SAMPLE(Packet_C2S_CompetitionRobAttackSide) {
  reply.kept<Contest>().attacks = true;
  reply.answer<Packet_S2C_CompetitionRobAttackSideNotice>(u64(reply.lord.character.charId), Str<48>(kHome));
}

SAMPLE(Packet_C2S_KeepActive) {
  if (stageIsOver(reply)) tellStage(reply);
}

// Only the first round's is free.
SAMPLE(Packet_C2S_CompetitionCheer) {
  Contest& contest = reply.kept<Contest>();
  const u32 round = (reply.now() - contest.startedAt) / kRoundSeconds, price = round == 0 ? 0 : 75;
  if (contest.points < price) return;
  contest.points -= price;
  reply.answer<Packet_S2C_CompetitionPointsInfo>(contest.integral, contest.points);
  const u8 earlier = contest.cheer ? contest.cheer->roundBits : 0;
  auto& cheer = contest.cheer = entrant<CheerRecord>(reply, positionOf(reply, request.playerId));
  cheer->stage = kStage;
  cheer->roundBits = earlier | 1 << round;
  reply.answer<Packet_S2C_CompetitionCheerRes>(u32{cheer->roundBits});
}

SAMPLE(Packet_C2S_CompetitionGetCheerHistory) {
  const Contest& contest = reply.kept<Contest>();
  Packet_S2C_CompetitionCheerHistory history;
  CheerRecord& earlier = history.records.emplace_back(entrant<CheerRecord>(reply, 9));
  earlier.stage = kStage + 1;
  earlier.roundBits = 0b011;
  earlier.result = 2;
  if (contest.lastCheer) earlier = *contest.lastCheer;
  if (contest.cheer) history.records.push_back(*contest.cheer);
  reply(history);
}

SAMPLE(Packet_C2S_CompetitionGetSelfFightHistory) {
  Packet_S2C_CompetitionFightHistory history;
  for (u8 stage = kStage + 1; stage <= 8; ++stage) {
    FightRecord& match = history.records.emplace_back();
    match.stage = stage;
    match.name = entrant<PlayerDetail>(reply, stage * 2).name;
    match.server = kHome;
    for (int round = 0; round < 3; ++round) {
      const bool won = round != stage % 3;
      match.games[round].result = won ? 3 : 4;
      match.games[round].reportId = reply.report({.enemy = match.name, .won = won});
    }
  }
  reply(history);
}

SAMPLE(Packet_C2S_CompetitionGetBattleRecord) {
  Packet_S2C_CompetitionBattleRecord list;
  for (u32 position = 1; position < kEntrants; position += 2) {
    BattleRecord& battle = list.records.emplace_back();
    battle.stage = position < 8 ? kStage : kStage + 1;
    battle.round = battle.firstCountry = 1;
    battle.secondCountry = 3;
    battle.firstName = entrant<PlayerDetail>(reply, position).name;
    battle.secondName = entrant<PlayerDetail>(reply, position + 1).name;
    battle.firstServer = battle.secondServer = kHome;
    battle.reportId = reply.report({.enemy = battle.secondName, .attacker = battle.firstName});
  }
  reply(list);
  reply.answer<Packet_S2C_CompetitionBattleRecordEnd>();
}

SAMPLE(Packet_C2S_CompetitionChallenge16FightID) {
  const Contest& contest = reply.kept<Contest>();
  Packet_S2C_CompetitionChallengeID own;
  own.likesFirst = contest.likesUsed[0];
  own.likesSecond = contest.likesUsed[1];
  for (u64 id : contest.beaten) {
    own.beaten.emplace_back().playerId = id;
    own.beaten.back().server = kHome;
  }
  reply(own);
  Packet_S2C_CompetitionChallengeInfos sixteen;
  for (u32 place = 0; place < kHeroes; ++place) {
    auto& hero = sixteen.heroes.emplace_back(entrant<HeroStoryPlayerData>(reply, place + 4));
    hero.headId = place + 1;
    hero.group = std::bit_width(place);
  }
  reply(sixteen);
}

SAMPLE(Packet_C2S_CompetitionChallenge16FightInfo) {
  const Contest& contest = reply.kept<Contest>();
  Packet_S2C_CompetitionChallengeInfo hero;
  hero.server = request.server;
  hero.playerId = request.playerId;
  hero.level = 240;
  hero.power = 3'800;
  hero.liked = contest.liked[0].contains(request.playerId);
  hero.goldLiked = contest.liked[1].contains(request.playerId);
  hero.beaten = contest.beaten.contains(request.playerId);
  hero.bonus = hero.liked + hero.goldLiked;
  hero.likes = 36 + hero.bonus;
  hero.formationId = 1;
  for (u8 place : {2, 4, 5, 6}) {
    hero.generals.emplace_back().place = place;
    hero.generals.back().generalId = 20 + place;
  }
  reply(hero);
}

SAMPLE(Packet_C2S_CompetitionLike16Fight) {
  Contest& contest = reply.kept<Contest>();
  const bool withGold = request.goldLike;
  if (withGold) reply.pay(2, 20 * (contest.likesUsed[withGold] + 1));
  contest.liked[withGold].insert(request.playerId);
  reply.lord.gain(1, 5000);
  reply.answer<Packet_S2C_CompetitionLike>(request.goldLike, ++contest.likesUsed[withGold], u32{1}, u32{5000}, u32{0},
                                           request.playerId, request.server);
}

SAMPLE(Packet_C2S_CompetitionChallenge16Fight) {
  reply.kept<Contest>().beaten.insert(request.playerId);
  const std::string hero = entrant<PlayerDetail>(reply, request.playerId - kFirstId).name;
  reply.answer<Packet_S2C_CompetitionChallenge>(u32{1}, reply.report({.enemy = hero}), request.playerId,
                                                request.server);
}
