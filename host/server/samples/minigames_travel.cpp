#include "config/lookups/state_lookups.h"
#include "config/lookups/store_lookups.h"
#include "config/xml_config.h"
#include "host/server/samples/renaming.h"
#include "minigames/travel/board_rules.h"
#include "minigames/travel/hero.h"
#include "protocol/requests/mini_games.h"
#include "protocol/travel.h"

namespace {

constexpr int kMeritOrders = 36, kBlackInnToll = 5000;
constexpr u32 kDay = 86400;
constexpr int kCells = 20;  // whose ids count from 1 along the path
constexpr u32 kRivalsInn = 13, kRivalsBlackInn = 8;
constexpr u8 kDoubleToll = 4;  // the one buff that he meets

struct Inn {
  std::string owner;
  u16 level = 0;    // rises with every change of owner
  u32 takenAt = 0;  // 0 for one that a rival has had for long
};

struct Journey {
  u16 position = 0;
  i16 diceLeft = 12;
  bool settled = false;  // what awaits him on this cell has happened
  int throws = 0;
  int buffSteps = 0;  // that are left of it
  u32 bought = 0, forced = 0;
  std::map<u32, Inn> inns{{kRivalsInn, {"糜竺", 1}}, {kRivalsBlackInn, {"张燕", 1}}};

  u32 cellId() const { return position + 1; }
  Inn inn() const { return inns.contains(cellId()) ? inns.at(cellId()) : Inn(); }
};

void payFor(Reply& reply, u32& times) {
  reply.pay(kGold, minigames::throwPrice(times), Packet_S2C_TravelBuyTimes::kId, u8{0});
  ++times;
}

u8 walk(Reply& reply, u8 steps) {
  Journey& journey = reply.kept<Journey>();
  journey.position = (journey.position + steps) % kCells;
  journey.settled = false;
  journey.buffSteps = std::max(journey.buffSteps - steps, 0);
  if (journey.diceLeft > 0) --journey.diceLeft;
  return steps;
}

void takeOver(Reply& reply) {
  Journey& journey = reply.kept<Journey>();
  Inn& inn = journey.inns[journey.cellId()];
  inn = {reply.lord.name, u16(inn.level + 1), reply.now()};
  reply.answer<Packet_S2C_TravelChangeOwner>(journey.cellId(), Str<36>(inn.owner));
}

const FollowsHisName kInns{[](Reply& reply, const std::string& former) {
  for (auto& [cell, inn] : reply.kept<Journey>().inns) {
    if (inn.owner == former) inn.owner = reply.lord.name;
  }
}};

bool isBlackInn(u32 cellId) { return minigames::cellRecord(cellId).tag() == "BlackInn"; }

// Nobody has two of them.
void giveUpBlackInn(Reply& reply) {
  std::erase_if(reply.kept<Journey>().inns, [&](const auto& each) {
    const auto& [cell, inn] = each;
    if (inn.owner != reply.lord.name || !isBlackInn(cell)) return false;
    reply.answer<Packet_S2C_TravelChangeOwner>(cell, Str<36>());
    return true;
  });
}

// He who has too little pays what he has.
void payToll(Reply& reply, XmlRecord cell) {
  const Journey& journey = reply.kept<Journey>();
  const Inn inn = journey.inn();
  const bool black = isBlackInn(journey.cellId());
  const int times = journey.buffSteps > 0 ? 2 : 1;  // the game doubles what it is told
  const i64 full = inn.level == 0 ? 0 : black ? kBlackInnToll : minigames::innToll(cell.integer("size"));
  const i32 toll = std::min<i64>(full, reply.lord.owns(kSilver) / times);
  reply.pay(kSilver, times * toll);
  reply.answer<Packet_S2C_PayTaxes>(u8{black}, journey.cellId(), i32{inn.level}, -toll, Str<36>(inn.owner));
}

}  // namespace

SAMPLE(Packet_C2S_EnterTravelWorld) {
  const Journey& journey = reply.kept<Journey>();
  Packet_S2C_EnterTravelWorld board;
  board.position = journey.position;
  if (journey.buffSteps > 0) board.buff = kDoubleToll | (minigames::TravelHero::kBuffSteps - journey.buffSteps) << 4;
  board.diceLeft = journey.diceLeft;
  board.boughtThrows = journey.bought;
  board.forceForwardCount = journey.forced;
  for (const auto& [cell, inn] : journey.inns)
    board.hotels.push_back(inn.takenAt ? TravelHotelInfo{cell, inn.takenAt + kDay, 0, inn.level, inn.owner}
                                       : TravelHotelInfo{cell, reply.now() + 7200, 15000, inn.level, inn.owner});
  reply.answer<Packet_S2C_EnterTravelWorld>(board);
}

SAMPLE(Packet_C2S_PlayDice) {
  constexpr u8 kThrows[] = {2, 2, 6, 3, 5, 1, 4};
  reply(request, walk(reply, kThrows[reply.kept<Journey>().throws++ % std::size(kThrows)]), 0u);
}

SAMPLE(Packet_C2S_ForceForward) {
  payFor(reply, reply.kept<Journey>().forced);
  reply(request, walk(reply, request.face));
}

SAMPLE(Packet_C2S_TravelBuyTimes) {
  payFor(reply, reply.kept<Journey>().bought);
  reply(request, u8{1});
}

SAMPLE(Packet_C2S_GetTravelResult) {
  Journey& journey = reply.kept<Journey>();
  if (std::exchange(journey.settled, true)) return;
  const XmlRecord cell = config::table(XML_NAME::RichMap142).children().find("id", journey.cellId());
  const std::string kind = cell.tag();
  if (kind == "Inn" || kind == "BlackInn") payToll(reply, cell);
  if (kind == "Adventure") {
    constexpr u32 kHermit = 1;
    reply.grantOne(StoreLookups::getTravelNPCInfoById(kHermit).child("Reward"));
    reply.answer<Packet_S2C_MeetAdventrue>(kHermit);
  }
  if (kind == "Buff") {
    journey.buffSteps = minigames::TravelHero::kBuffSteps;
    reply.answer<Packet_S2C_MeetBuff>(kDoubleToll);
  }
  if (kind == "KaoShang") {
    reply.lord.gain(kMeritOrders, cell.integer("value"));
    reply.answer<Packet_S2C_MeetRewardOrder>(cell.integer("value"));
  }
  if (kind == "Relay") {
    journey.diceLeft += cell.integer("times");
    reply.answer<Packet_S2C_ArriveStage>(cell.integer("times"));
  }
  if (kind == "Treasure") {
    const int amount = cell.integer("value") * (cell.has("multy") ? reply.lord.cityLevel() : 1);
    reply.lord.gain(cell.integer("costType"), amount);
    reply.answer<Packet_S2C_MeetTreasure>(cell.integer("costType"), amount);
  }
}

SAMPLE(Packet_C2S_BuyHotel) {
  reply.pay(kSilver, minigames::innPrice(reply.kept<Journey>().inn().level));
  reply(request, u8{1});
  takeOver(reply);
}

SAMPLE(Packet_C2S_TravelBattle) {
  constexpr u8 kRobber = 4, kAnimal = 7;
  constexpr int kMeritPerLevel = 50, kSpoils = 3;
  const bool awaitsHim = request.battle == kRobber || request.battle == kAnimal;
  if (awaitsHim && std::exchange(reply.kept<Journey>().settled, true)) return;
  const u32 merit = request.battle == kRobber ? kMeritPerLevel * reply.lord.cityLevel() : 0;
  reply.battle({.enemy = request.battle == kRobber   ? "山贼"
                         : request.battle == kAnimal ? "猛兽"
                                                     : "黑店掌柜",
                .merit = merit});
  if (request.battle == kRobber) {
    reply.lord.gain(cost_type::kMerit, merit);
    return reply.answer<Packet_S2C_TravelGetRobberResult>();
  }
  if (request.battle == kAnimal) {
    reply.lord.gain(practice::stock::kMeat, kSpoils);
    return reply.answer<Packet_S2C_GetAnimalReward>(u16{1}, AnimalRewardInfo{practice::stock::kMeat, kSpoils});
  }
  giveUpBlackInn(reply);
  takeOver(reply);
}

SAMPLE(Packet_C2S_Gamble) {
  bool& settled = reply.kept<Journey>().settled;
  if (request.choice == 0) {
    if (!settled) reply(request, u8{0}, std::array<u8, 3>{2, 3, 3}, 0u);
    return;
  }
  settled = true;
  reply(request, u8{1}, std::array<u8, 3>{4, 5, 6}, 0u);
  reply.answer<Packet_S2C_WinGamble>(u8{0}, 200000);
}

SAMPLE(Packet_C2S_GetCambleCash) {
  reply.lord.gain(kSilver, 200000);
  reply(request, u8{0}, 200000);
}

SAMPLE(Packet_C2S_GetTerminalReward) {
  reply.lord.gain(kSilver, 50000);
  reply.lord.gain(kMeritOrders, 10);
  reply(request, u16{2}, TravelRewardInfo{kSilver, 50000}, TravelRewardInfo{kMeritOrders, 10});
}

SAMPLE(Packet_C2S_BlackShopMsg) {
  Packet_S2C_TravelBlackShopMsg record;
  record.entries = {{"张燕", 1, 1, 8000, reply.report({.enemy = "张燕", .won = false})},
                    {"周仓", 0, 0, 0, reply.report({.enemy = "周仓"})}};
  reply(record);
}
