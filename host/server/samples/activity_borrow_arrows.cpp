#include "activity/borrow_arrows/voyages.h"
#include "config/lookups/activity_lookups.h"
#include "host/server/samples/running_activity.h"
#include "protocol/activity_kinds.h"
#include "protocol/borrow_arrows.h"
#include "protocol/requests/mini_games.h"

namespace {

const RunningActivity kBorrowArrows{ActivityKind::kBorrowArrows, "草船借箭", R"({
  "rank": [{"rank": 1, "limitPoints": 5000, "rewards": [[2, 0, 2000], [6, 1051, 3]]},
           {"rank": 2, "limitPoints": 3000, "rewards": [[2, 0, 1000], [6, 1051, 2]]},
           {"rank": 3, "limitPoints": 1000, "rewards": [[2, 0, 500], [6, 1051, 1]]},
           {"rank": 5, "rewards": [[2, 0, 200]]}, {"rank": 10, "rewards": [[2, 0, 100]]}],
  "exchange": [{"rewards": [[6, 1011, 1]], "exchangeCount": 5, "military": 100},
               {"rewards": [[6, 1021, 10]], "exchangeCount": 10, "military": 60},
               {"rewards": [[1, 0, 5000]], "exchangeCount": 50, "military": 20},
               {"rewards": [[3, 0, 500]], "exchangeCount": 50, "military": 30},
               {"rewards": [[29, 1, 1]], "exchangeCount": 3, "military": 150},
               {"rewards": [[32, 1, 1]], "exchangeCount": 2, "military": 300},
               {"rewards": [[53, 1, 1]], "exchangeCount": 20, "military": 80},
               {"rewards": [[61, 2, 1]], "exchangeCount": 1, "military": 200}]})"};

struct Boat {
  Boat() { infos.boatExp = 320, infos.points = 1200; }
  Packet_S2C_Borrow_Arrows_Infos infos;
  std::map<u32, u32> exchanged;
};

u32 catchAt(u32 cloud) { return 50 + activity::arrows::kCloudBonuses[cloud % 3] / 1000; }

u32 capacityOf(const Packet_S2C_Borrow_Arrows_Infos& boat) {
  return ActivityLookups::getBoatInfoByLevel(activity::arrows::getBoatLevel(boat.boatExp)).integer("loadage");
}

void comeHome(Reply& reply, u32 arrows) {
  using namespace activity::arrows;
  auto& boat = reply.kept<Boat>().infos;
  boat.sailingValue = 0;
  if (const int level = getBoatLevel(boat.boatExp + arrows); level > getBoatLevel(boat.boatExp)) {
    const auto [silver, merit, prestige] = prizeOf(level);
    reply.grant({{kSilver, 0, silver}, {kMerit, 0, merit}, {kPrestige, 0, prestige}});
  }
  reply.answer<Packet_S2C_Borrow_Arrows_Back>(0u, ++boat.sailCount, boat.points += arrows, boat.boatExp += arrows,
                                              arrows, 0u, 0u, 0u);
}

}  // namespace

SAMPLE(Packet_C2S_BorrowArrows_Infos) { reply(request, reply.kept<Boat>().infos); }

SAMPLE(Packet_C2S_BorrowArrows_Calcul) {
  reply.pay(kGold, 10, Packet_S2C_Borrow_Arrows_Calcul::kId, 0u);
  reply(request, reply.kept<Boat>().infos.forecast = 1);
}

SAMPLE(Packet_C2S_BorrowArrows_Sail) {
  auto& boat = reply.kept<Boat>().infos;
  boat.forecast = 0;
  const u32 capacity = capacityOf(boat);
  boat.sailingValue = std::min(boat.sailingValue + catchAt(request.position), capacity);
  reply(request, boat.sailingValue, 0u);
  if (boat.sailingValue + catchAt(0) > capacity) comeHome(reply, boat.sailingValue);
}

SAMPLE(Packet_C2S_BorrowArrows_Auto) {
  reply.pay(kGold, activity::arrows::kAutoSailPrice);
  comeHome(reply, capacityOf(reply.kept<Boat>().infos));
}

SAMPLE(Packet_C2S_BorrowArrows_Buy_Times) {
  auto& bought = reply.kept<Boat>().infos.boughtTimes;
  reply.pay(kGold, activity::arrows::kVoyagePrice.sum(bought, request.count));
  reply.answer<Packet_S2C_Borrow_Arrows_Buy_Times>(bought += request.count);
}

SAMPLE(Packet_C2S_BorrowArrows_Exchange_Infos) {
  Packet_S2C_Borrow_Arrows_ExchangeInfo made;
  made.points = reply.kept<Boat>().infos.points;
  for (auto [good, count] : reply.kept<Boat>().exchanged) made.exchanges.push_back({good, count});
  reply(request, made);
}

SAMPLE(Packet_C2S_BorrowArrows_Exchange_Award) {
  const Json::Value good = kBorrowArrows.terms(reply)["exchange"][Json::ArrayIndex(request.goodIndex)];
  Boat& boat = reply.kept<Boat>();
  const u32 price = intIn(good["military"]) * request.count;
  if (!good || price > boat.infos.points) return;
  boat.infos.points -= price;
  for (u32 times = 0; times < request.count; ++times) reply.grant(offerIn(good["rewards"]));
  reply(request, request.goodIndex, boat.exchanged[request.goodIndex] += request.count, boat.infos.points);
}

SAMPLE(Packet_C2S_BorrowArrows_Rank) {
  Packet_S2C_Borrow_Arrows_Rank ranking;
  ranking.myPoints = reply.kept<Boat>().infos.points;
  ranking.ranks = {{0, 8200, "卧龙", "赤壁"},
                   {0, 4100, "子敬", "江东"},
                   {0, i32(ranking.myPoints), reply.lord.name, "桃园"},
                   {0, 640, "蒋干", "许都"}};
  std::ranges::stable_sort(ranking.ranks, std::greater(), &CrossRankInfo::points);
  for (u32 rank = 0; CrossRankInfo & lord : ranking.ranks) {
    lord.rank = ++rank;
    if (lord.roleName == reply.lord.name) ranking.myRank = rank;
  }
  reply(ranking);
}
