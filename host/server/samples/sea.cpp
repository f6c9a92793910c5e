#include "host/server/samples/sea.h"

#include "config/lookups/ship_lookups.h"
#include "host/server/samples/buildings.h"
#include "host/server/samples/daily_hub.h"
#include "host/server/samples/generals_recruit.h"
#include "host/server/samples/management_chores.h"
#include "protocol/play_jar.h"
#include "protocol/requests/account.h"
#include "protocol/requests/sea.h"
#include "protocol/sea_aggression.h"
#include "protocol/sea_trade.h"
#include "protocol/ships.h"
#include "sea/ships/ship_prices.h"
#include "sea/trade/hold.h"
#include "state/containers.h"
#include "state/player.h"

namespace {

constexpr u32 kBooty = 3000, kRestSeconds = 600;  // of a robbery
constexpr u32 kSpeedUpRestSeconds = 30, kPiratesRank = 4;
constexpr int kPiratesWait = 25;  // its kind

struct Navy {
  std::vector<ShipInfo> ships{{1, 2000}, {2, 1300}};
  std::map<u16, u32> techs{{25, 4}, {26, 3}, {27, 2}, {28, 1}, {29, 0}, {30, 0}};
  std::vector<FormationMember> crew;  // as the army stands, unless he has parted the two
  std::map<u8, u32> shipAt{{2, 2}};   // by place; elsewhere the first
  u8 syncOff = 0;
};

Navy& muster(Reply& reply) {
  Navy& navy = reply.kept<Navy>();
  const Formation_Info* army = reply.lord.formation(reply.lord.formations.defaultFormationId);
  if (army && !navy.syncOff) navy.crew = army->members;
  for (FormationMember& member : navy.crew) member.generalId = presentNumber(reply.lord, member.generalId);
  std::erase_if(navy.crew, [](const FormationMember& member) { return member.generalId == 0; });
  return navy;
}

struct Fleet {
  static constexpr u32 kVoyageSeconds = 600;
  i16 port = 0;
  u32 voyagesLeft = 8, speedUpsLeft = 5, robberiesLeft = 5, homeAt = 0, voyage = kVoyageSeconds;
  std::vector<Reward> proceeds;       // of the cargo, once it is home
  std::map<u64, u32> protectedUntil;  // whom he has robbed
};

// The wharf names a good by the place that it has in the harbour, all else by its ident.
XmlRecord goodOf(Reply& reply, u32 id) {
  const int level = reply.lord.levels[player::kHarbour];
  const XmlRecords offered = ShipLookups::getSeaTradeInfo(level);
  for (int place = 0; place < offered.count(); ++place) {
    if (sea::Hold::goodId(place, level) == id) return offered[place];
  }
  return offered.byIdent(id);
}

void comeHome(Reply& reply) {
  Fleet& fleet = reply.kept<Fleet>();
  if (fleet.homeAt <= reply.now()) reply.grant(std::exchange(fleet.proceeds, {}));
}

u32 secondsAtSea(Reply& reply) { return std::max(reply.kept<Fleet>().homeAt, reply.now()) - reply.now(); }

SeaShip shipOf(u64 id, std::string owner, u32 level, u8 country, u8 lane, u32 secondsLeft,
               u32 voyage = Fleet::kVoyageSeconds) {
  const u32 progress = 820 - 820 * secondsLeft / voyage;
  return {id, secondsLeft, level, 0, std::move(owner), progress, country, lane, 0, {}};
}

SeaShip ownShip(Reply& reply) {
  const Lord& lord = reply.lord;
  return shipOf(lord.character.charId, lord.name, lord.cityLevel(), lord.character.country, 2, secondsAtSea(reply),
                reply.kept<Fleet>().voyage);
}

std::vector<SeaShip> traders(Reply& reply) {
  constexpr u64 kFirstId = 0x1'0000'0101;
  std::vector ships{shipOf(kFirstId, "糜竺", 120, 1, 0, 420), shipOf(kFirstId + 1, "鲁肃", 135, 2, 1, 300),
                    shipOf(kFirstId + 2, "卫兹", 110, 3, 3, 500), shipOf(kFirstId + 3, "士燮", 150, 2, 4, 200)};
  for (SeaShip& ship : ships) {
    const u32 end = reply.kept<Fleet>().protectedUntil[ship.ownerId];
    ship.secondsProtected = std::max(end, reply.now()) - reply.now();
  }
  return ships;
}

SeaShip trader(Reply& reply, u64 id) {
  for (const SeaShip& ship : traders(reply)) {
    if (ship.ownerId == id) return ship;
  }
  return traders(reply).front();
}

struct Raid {
  static constexpr u32 kSeconds = 180;
  u32 endsAt = 0, rows = 0, grade = 0, byPrestige = 0, byGold = 0;
};

struct Share {
  bool taken = false, won = false;  // of the raid that he has missed, and of today's
};

WareInfo nextRow(Raid& raid, u32 crossingSeconds) {
  WareInfo row{++raid.rows, crossingSeconds, {1286, 1287, 1288, 1287, 1286}};
  row.shipIds[raid.rows % row.shipIds.size()] = 0;
  return row;
}

void sendWave(Reply& reply, std::initializer_list<u32> crossingSeconds) {
  Packet_S2C_SeaAggressionWareInfo wave;
  for (u32 seconds : crossingSeconds) wave.wares.push_back(nextRow(reply.kept<Raid>(), seconds));
  reply(wave);
}

// Whoever has only looked on gets nothing, and only one raid a day pays.
void endRaid(Reply& reply, bool missed) {
  constexpr u32 kSilverWon = 50000, kPrize = 1051;
  Packet_S2C_SeaAggressionResult result;
  const u32 grade = std::exchange(reply.kept<Raid>(), {}).grade;
  const bool pays = missed || (grade > 0 && !std::exchange(reply.kept<Share>().won, true));
  result.figures = {grade, kPiratesRank, pays ? kSilverWon : 0};
  if (!pays) return reply(result);
  result.prizes = {{{2, kPrize}, {1, kPrize}}};
  reply.lord.gain(kSilver, kSilverWon);
  reply.give(kPrize, 3);
  reply(result);
}

}  // namespace

u32 winDrawing(Reply& reply) {
  constexpr u32 kKinds = 9;
  for (u32 ship = 1; ship <= kKinds; ++ship) {
    const int drawing = ShipLookups::getShipTypeId(ship);
    if (findBy(reply.kept<Navy>().ships, &ShipInfo::shipId, ship) ||
        reply.lord.owns(practice::stock::kMaterial, drawing))
      continue;
    reply.lord.gain(practice::stock::kMaterial, 1, drawing);
    return drawing;
  }
  return 0;
}

AT_LOGIN { comeHome(reply); }
SAMPLE(Packet_C2S_KeepActive) { comeHome(reply); }

// ---- Ships.

SAMPLE(Packet_C2S_ShipLoadInfo) { reply(request, list16(reply.kept<Navy>().ships)); }

SAMPLE(Packet_C2S_ShipManufacture) {
  constexpr u32 kForGold = 2;
  const auto held = [&](int material) { return reply.lord.owns(practice::stock::kMaterial, material); };
  const bool forGold = request.buildMode == kForGold;
  reply.pay(forGold ? kGold : kSilver,
            forGold ? sea::goldBuildPrice(request.shipId, held) : ShipLookups::getShipCost(request.shipId),
            Packet_S2C_ShipManufacture::kId, u8{1}, request.shipId, u32{0});
  for (XmlRecord material : ShipLookups::getShipMaterial(request.shipId)) {
    const int type = material.integer("type");
    const i64 needed = material.integer("num");
    reply.payThing(practice::stock::kMaterial, type, forGold ? std::min<i64>(needed, held(type)) : needed);
  }
  reply.kept<Navy>().ships.push_back({request.shipId, sea::kFullDurability});
  reply(request, u8{0}, request.shipId, u32{0});
}

SAMPLE(Packet_C2S_ShipRepair) {
  for (ShipInfo& ship : reply.kept<Navy>().ships) {
    if (ship.shipId != request.shipId) continue;
    reply.pay(kSilver, i64(sea::repairCost(ship.shipId, ship.durability, levelOf(reply.lord, sea::kRepairYard))),
              Packet_S2C_ShipRepair::kId, u8{1}, request.shipId);
    ship.durability = sea::kFullDurability;
  }
  reply(request, u8{0}, request.shipId);
}

SAMPLE(Packet_C2S_ShipAutoRepair) {}

SAMPLE(Packet_C2S_ShipTechLoadInfo) {
  Packet_S2C_ShipTechLoadInfo info;
  for (auto [id, level] : reply.kept<Navy>().techs) info.techs.push_back({id, level});
  reply(request, info);
}

SAMPLE(Packet_C2S_ShipTechLevelUp) {
  u32& level = reply.kept<Navy>().techs[request.technologyId];
  reply.pay(kMerit, 100 * (level + 1));
  ++level;
  reply(request, request.technologyId, level);
}

SAMPLE(Packet_C2S_ShipFormationLoadInfo) {
  const Navy& navy = muster(reply);
  std::vector<ShipFormationPosInfo> places;
  for (const auto& [position, general] : navy.crew) {
    const auto ship = navy.shipAt.find(position);
    places.push_back({position, general, ship != navy.shipAt.end() ? ship->second : 1});
  }
  reply(request, navy.syncOff, list16(places));
}

SAMPLE(Packet_C2S_ShipFormationChooseShip) {
  reply.kept<Navy>().shipAt[request.position] = request.shipId;
  reply(request, u8{0}, request.position, request.shipId);
}

SAMPLE(Packet_C2S_ShipFormationSync) { muster(reply).syncOff = request.sync; }

// ---- Trade.

SAMPLE(Packet_C2S_SeaTradeEnter) {
  constexpr i16 kAtHome = -1;
  reply(request, secondsAtSea(reply) > 0 ? reply.kept<Fleet>().port : kAtHome);
}
SAMPLE(Packet_C2S_SeaTradeEnterPort) { reply(request, u8{0}); }
SAMPLE(Packet_C2S_SeaTradeLeavePort) {}

SAMPLE(Packet_C2S_SeaTradeLoadSelfInfo) {
  comeHome(reply);
  const Fleet& fleet = reply.kept<Fleet>();
  const u32 seconds = secondsAtSea(reply);
  reply.answer<Packet_S2C_SeaTradeLoadSelfInfo>(seconds > 0 ? reply.lord.character.charId : u64{0}, seconds,
                                                fleet.speedUpsLeft, fleet.robberiesLeft, fleet.voyagesLeft, u32{0});
  Packet_S2C_SeaTradeLoadShips page;
  page.ships = traders(reply);
  if (seconds > 0) page.ships.push_back(ownShip(reply));
  reply.answer<Packet_S2C_SeaTradeLoadShipsBegin>();
  reply(page);
  reply.answer<Packet_S2C_SeaTradeLoadShipsEnd>();
}

SAMPLE(Packet_C2S_SeaTradeStart) {
  constexpr int kWithTheWind = 5;
  Fleet& fleet = reply.kept<Fleet>();
  if (secondsAtSea(reply) > 0) return reply(request, u8{1});
  comeHome(reply);
  if (request.sailMode != 0) reply.pay(kGold, kWithTheWind);
  std::vector<Reward> proceeds;
  for (const auto& [id, units] : request.goods) {
    if (id == Workshop::kSilk) {
      proceeds.push_back({kSilver, 0, i64{Workshop::kPrice} * reply.kept<Workshop>().take(units)});
      continue;
    }
    const XmlRecord good = goodOf(reply, id);
    if (!good) continue;
    reply.pay(good.integer("costType"), i64{good.integer("costValue")} * units);
    proceeds.push_back({good.integer("toType"), 0, i64{good.integer("toValue")} * units});
  }
  fleet.port = request.portIndex;
  fleet.proceeds = proceeds;
  fleet.voyagesLeft -= fleet.voyagesLeft > 0;
  fleet.voyage = Fleet::kVoyageSeconds / (request.sailMode != 0 ? 2 : 1);
  fleet.homeAt = reply.now() + fleet.voyage;
  reply(request, u8{0});
  reply.answer<Packet_S2C_SeaTradeShipInfo>(ownShip(reply));
}

const Reclaimed kVoyagesBack{reclaiming::kVoyages,
                             [](Reply& reply, int uses) { reply.kept<Fleet>().voyagesLeft += uses; }};
const TodaysCount kVoyages{
    [](Reply& reply, Packet_S2C_AssistantSetting& today) { today.voyage_nums = reply.kept<Fleet>().voyagesLeft; }};

SAMPLE(Packet_C2S_SeaTradeAccelerate) {
  constexpr u8 kRests = 1, kNoneLeft = 2;
  Fleet& fleet = reply.kept<Fleet>();
  if (fleet.speedUpsLeft == 0) return reply(request, kNoneLeft, 0u);
  if (reply.lord.secondsLeft(Slot::Voyage) > 0) return reply(request, kRests, 0u);
  --fleet.speedUpsLeft;
  reply.lord.wait(Slot::Voyage, kSpeedUpRestSeconds);
  reply.lord.gain(kSilver, 100 * reply.lord.cityLevel());
  reply(request, u8{0}, kSpeedUpRestSeconds);
  SeaShip ship = trader(reply, request.shipId);
  ship.spedUp = 1;
  ship.secondsAtSea /= 2;
  reply.answer<Packet_S2C_SeaTradeShipInfo>(ship);
}

SAMPLE(Packet_C2S_SeaTradeRob) {
  constexpr u8 kRests = 1, kNoneLeft = 3;
  Fleet& fleet = reply.kept<Fleet>();
  Packet_S2C_SeaTradeRob refusal;
  refusal.result = fleet.robberiesLeft == 0 ? kNoneLeft : reply.lord.secondsLeft(Slot::SeaRob) > 0 ? kRests : 0;
  if (refusal.result != 0) return reply(refusal);
  --fleet.robberiesLeft;
  const SeaShip prey = trader(reply, request.shipId);
  fleet.protectedUntil[prey.ownerId] = reply.now() + kRestSeconds;  // as long as he himself rests
  reply.lord.gain(kSilver, kBooty);
  reply.lord.wait(Slot::SeaRob, kRestSeconds);
  reply(request, u8{0}, u8{0}, kRestSeconds, prey.ownerName, reply.report({.enemy = prey.ownerName}), i32{3},
        u32{kSilver}, kBooty);
}

SAMPLE(Packet_C2S_SeaTradeOtherInfo) {
  const SeaShip ship = request.shipId == reply.lord.character.charId ? ownShip(reply) : trader(reply, request.shipId);
  reply(request, ship.ownerName, ship.ownerLevel, ship.secondsProtected);
}

// ---- Pirates. One raid has passed without the lord, and he may still claim his share. The next begins when he first
// looks, and moves on with his requests for the ranks.

SAMPLE(Packet_C2S_SeaAggressionHangUpInfo) {
  constexpr u8 kRuns = 1, kOver = 2;
  reply.answer<Packet_S2C_SeaAggressionState>(reply.kept<Share>().taken ? kRuns : kOver);
  reply(request, u8{0});
}

SAMPLE(Packet_C2S_SeaAggressionHangUp) {
  endRaid(reply, true);
  reply.kept<Share>().taken = true;
}

SAMPLE(Packet_C2S_SeaAggressionCloseMainInfo) {}
SAMPLE(Packet_C2S_SeaAggressionLoadCountryDefRank) {
  reply.answer<Packet_S2C_SeaAggressionLoadCountryDefRank>(0.92, 0.85, 0.78);
}

SAMPLE(Packet_C2S_SeaAggressionLoadMainInfo) {
  Raid& raid = reply.kept<Raid>();
  if (raid.endsAt <= reply.now()) raid = {.endsAt = reply.now() + Raid::kSeconds};
  const u32 wait = std::max<i64>(reply.lord.otherWaitsUntil[kPiratesWait] - reply.now(), 0);
  reply(request, raid.endsAt - reply.now(), wait, u32{0}, raid.grade, raid.grade ? kPiratesRank : 0, raid.byPrestige,
        raid.byGold);
  sendWave(reply, {8, 13});
}

SAMPLE(Packet_C2S_SeaAggressionLoadPlayerGradeRank) {
  const u32 endsAt = reply.kept<Raid>().endsAt;
  Packet_S2C_SeaAggressionLoadPlayerGradeRank ranks;
  ranks.grades = {{"甘宁", 960}, {"周泰", 720}, {"蒋钦", 480}};
  reply(ranks);
  if (endsAt > reply.now()) return sendWave(reply, {18, 23});
  if (endsAt != 0) endRaid(reply, false);
}

SAMPLE(Packet_C2S_SeaAggressionAttackPirate) {
  constexpr u32 kWait = 30;
  reply.lord.otherWaitsUntil[kPiratesWait] = reply.now() + kWait;
  reply.answer<Packet_S2C_SeaAggressionAttackBattleResult>(u8{0}, request.row, request.lane, u8{0}, kWait, u32{2},
                                                           Str<36>(reply.lord.name), reply.report({.enemy = "海盗"}));
  reply.answer<Packet_S2C_SeaAggressionUpdateGrade>(reply.kept<Raid>().grade += 40, kPiratesRank);
}

SAMPLE(Packet_C2S_SeaAggressionInspire) {
  constexpr u32 kHighest = 5;
  constexpr u8 kInspired = 0, kRefused = 1;
  Raid& raid = reply.kept<Raid>();
  u32& level = request.kind == 0 ? raid.byPrestige : raid.byGold;
  if (level >= kHighest || raid.endsAt <= reply.now())
    return reply(request, kRefused, raid.byPrestige, raid.byGold);
  if (request.kind != 0) reply.pay(kGold, 1, request, kRefused, raid.byPrestige, raid.byGold);
  ++level;
  reply(request, kInspired, raid.byPrestige, raid.byGold);
}
