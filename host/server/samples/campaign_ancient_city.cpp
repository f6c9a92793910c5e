#include "campaign/ancient_city/run.h"
#include "config/lookups/store_lookups.h"
#include "host/server/samples/daily_hub.h"
#include "protocol/ancient_city.h"
#include "protocol/bag.h"
#include "protocol/requests/ancient_city.h"

namespace {

using namespace campaign::ancient;
// What each floor holds, a letter a step: nothing, a troop, a player, a merchant, a gold merchant, the chest.
constexpr std::string_view kFloors[] = {"tmc", "-ptc", "gtc", "tc", "tc", "tc", "tc"};
constexpr u8 kFloorOfSecretRoom = 6;
constexpr u16 kFinds[][2] = {{1, 39}, {40, 26}, {41, 39}, {1, 55}, {40, 26}, {1, 41}, {55, 39}};
enum RewardKind : u8 { kTaken = 1, kFromPlayer = 3, kFromChest = 4 };

struct Run {
  u16 city = 1;
  u8 floor = 1, step = 0, inspirations = 0;
  i16 detours = 0;
  u32 grade = 1;
  bool automatic = false;  // its one price covers the detours
  bool repaired = false, metGoldMerchant = false;
  std::vector<AncientCityReward> bag;
  std::map<int, u32> soldForGold;  // by good

  void keep(const std::vector<AncientCityReward>& found) {
    for (const AncientCityReward& each : found) {
      auto held = std::find_if(bag.begin(), bag.end(), [&](auto& old) { return old.rewardType == each.rewardType; });
      held == bag.end() ? bag.push_back(each) : void(held->count += each.count);
    }
  }
};

struct Explorer {
  u32 used = 0, bought = 0;
  bool sweepPaid = false;
  std::vector<PassCityInfo> cities;
  Run run;
};

Run& runOf(Reply& reply) { return reply.kept<Explorer>().run; }
void charge(Reply& reply, i64 gold) { reply.pay(kGold, gold); }

void tellRewards(Reply& reply, RewardKind kind, std::vector<AncientCityReward> rewards) {
  Packet_S2C_AncientCityGetReward answer;
  answer.kind = kind;
  answer.rewards = std::move(rewards);
  reply(answer);
}

void openChest(Reply& reply) {
  Run& run = runOf(reply);
  std::vector<AncientCityReward> found;
  for (u16 type : kFinds[run.floor - 1]) found.push_back({type, 0, u32(run.floor * (type == 1 ? 500 : 2))});
  run.keep(found);
  if (run.floor == kFloorOfSecretRoom) reply.answer<Packet_S2C_AncientCityMeetSecretRoom>(u8{1});
  Packet_S2C_AncientCityMeetTreasure all;
  all.rewards = run.bag;
  reply(all);
  tellRewards(reply, kFromChest, found);
}

void noteFloor(std::vector<PassCityInfo>& cities, const Run& run) {
  auto city = std::ranges::find(cities, run.city, &PassCityInfo::cityId);
  if (city == cities.end()) city = cities.insert(city, {run.city});
  if (city->floorReached < kFloorOfSecretRoom && run.floor >= kFloorOfSecretRoom) city->firstPassState = 1;
  city->floorReached = std::max(city->floorReached, run.floor);
}

void payOut(Reply& reply) {
  Run& run = runOf(reply);
  noteFloor(reply.kept<Explorer>().cities, run);
  for (AncientCityReward& reward : run.bag) reply.lord.gain(reward.rewardType, reward.count *= run.grade);
  tellRewards(reply, kTaken, std::exchange(run.bag, {}));
}

i64 priceOf(XmlRecord good, i64 count) { return good.integer("cost") * count / std::max(good.integer("exchange"), 1); }

}  // namespace

VETERAN { lord.kept<Explorer>().cities = {{1, 7, 0}, {2, 6, 1}, {3, 6, 0}}; }

SAMPLE(Packet_C2S_AncientCityEnter) {
  const Explorer& explorer = reply.kept<Explorer>();
  Packet_S2C_EnterAncientCity answer;
  answer.usedToday = explorer.used;
  answer.boughtToday = explorer.bought;
  answer.cities = explorer.cities;
  reply(answer);
}

SAMPLE(Packet_C2S_AncientCityBuyTimes) {
  u32& bought = reply.kept<Explorer>().bought;
  charge(reply, bought < 5 ? 10 : bought < 10 ? 15 : 20);
  ++reply.kept<TriesToday>().explorations;
  reply.answer<Packet_S2C_AncientCityBuyTimes>(++bought);
}

const Reclaimed kRunsBack{reclaiming::kAncientCity, [](Reply& reply, int uses) {
                            u32& used = reply.kept<Explorer>().used;
                            const u32 back = std::min<u32>(used, uses);
                            used -= back;
                            reply.kept<TriesToday>().explorations += back;
                          }};

SAMPLE(Packet_C2S_GetFirstPassReward) {
  reply.grant(StoreLookups::getAncientCityInfoByCityId(request.cityId));
  for (PassCityInfo& city : reply.kept<Explorer>().cities) {
    if (city.cityId == request.cityId) city.firstPassState = 0;
  }
  reply(request, request.cityId);
}

SAMPLE(Packet_C2S_AncientCitySweep) {
  charge(reply, kSweepPrice);
  reply.kept<Explorer>().sweepPaid = true;
  reply.answer<Packet_S2C_AncientCitySweep>();
}

SAMPLE(Packet_C2S_EnterAncientCityScene) {
  Explorer& explorer = reply.kept<Explorer>();
  Run& run = explorer.run;
  if (request.floor == 1) {
    charge(reply, kPaidStartPrice * request.paidEntry);
    run = {};
    run.automatic = std::exchange(explorer.sweepPaid, false);
    run.city = request.cityId;
    ++explorer.used;
    explorer.bought += request.paidEntry;
    reply.kept<TriesToday>().explorations += request.paidEntry - 1;
  }
  // The automatic walk asks for the secret floor before the player has chosen to repair its way in.
  if (request.floor < 1 || request.floor > kFloorOfSecretRoom + run.repaired) return;
  run.floor = request.floor;
  run.step = 0;
  reply.answer<Packet_S2C_EnterAncientCityScene>(run.detours, run.floor);
}

SAMPLE(Packet_C2S_AncientCityMove) {
  Run& run = runOf(reply);
  const std::string_view steps = kFloors[run.floor - 1];
  const char met = steps[std::min<size_t>(run.step++, steps.size() - 1)];
  run.metGoldMerchant = met == 'g';
  run.soldForGold.clear();
  switch (met) {
    case 't': return reply.answer<Packet_S2C_AncientCityMeetNpc>(u8{0});
    case 'p':
      return reply.answer<Packet_S2C_AncientCityMeetPlayer>(Str<36>("江东小霸王"), u16{168}, u32{4200}, u32{11});
    case 'm': return reply.answer<Packet_S2C_AncientCityMeetMerchant>();
    case 'g': return reply.answer<Packet_S2C_AncientCityMeetGoldMerchant>();
    case 'c': return openChest(reply);
    default: return reply.answer<Packet_S2C_AncientCityMove>(u8{0});
  }
}

SAMPLE(Packet_C2S_AncientCityDetour) {
  Run& run = runOf(reply);
  if (!run.automatic) charge(reply, kDetourPrice.at(run.detours));
  reply.answer<Packet_S2C_DetourAncientCity>(u32(++run.detours));
}

SAMPLE(Packet_C2S_AncientCityAttack) {
  reply.battle({.enemy = "古城守军"});
  reply.answer<Packet_S2C_AncientCityBattleRes>(u8{0}, u8{1});
}

SAMPLE(Packet_C2S_AncientCityChallenge) {
  if (!request.accept) return;
  const std::vector<AncientCityReward> loot{{39, 0, 2}};
  runOf(reply).keep(loot);
  tellRewards(reply, kFromPlayer, loot);
  reply.battle({.enemy = "江东小霸王"});
  reply.answer<Packet_S2C_AncientCityBattleRes>(u8{1}, u8{1});
}

SAMPLE(Packet_C2S_AncientCityInspire) {
  charge(reply, 1);
  const u8 bought = runOf(reply).inspirations++;
  reply.answer<Packet_S2C_AncientCityInspire>(u8{1}, u8(bought % 2), u8(bought / 2 + 1));
}

SAMPLE(Packet_C2S_AncientCityLookUpGuide) {
  constexpr const char* kNames[][3] = {{"常山赵子龙", "卧龙岗散人", "西凉锦马超"},
                                       {"江东小霸王", "锦帆游侠", "赤壁周郎"},
                                       {"许都虎痴", "逍遥津守将", "颍川鬼才"}};
  Packet_S2C_LookUpAncientCityGuide answer;
  u16 level = 180;
  for (const char* name : kNames[(request.country + 2) % 3])
    answer.guides.push_back({name, level -= 7, reply.report({.enemy = "古城守军", .attacker = name})});
  reply(answer);
}

SAMPLE(Packet_C2S_AncientCityRepairSecretRoom) {
  charge(reply, kRepairPrice);
  runOf(reply).repaired = true;
  reply(request);
}

SAMPLE(Packet_C2S_AncientCityFindReward) {
  charge(reply, kSearchPrice);
  reply.answer<Packet_S2C_AncientCityFindReward>();
}

SAMPLE(Packet_C2S_AncientCityChangeReward) {
  charge(reply, (request.cheapChange ? kCheapChange : kDearChange).price);
  u32& grade = runOf(reply).grade;
  grade = std::min<u32>(grade + (request.cheapChange ? 1 : 2), kBestGrade);
  reply(request, grade);
}

SAMPLE(Packet_C2S_AncientCityGetReward) { payOut(reply); }
SAMPLE(Packet_C2S_AncientCityEscape) { payOut(reply); }
SAMPLE(Packet_C2S_AncientCityQuitScene) { reply(Packet_S2C_AncientCityQuestTimes()); }

SAMPLE(Packet_C2S_AncientCityExchange) {
  const bool forGold = runOf(reply).metGoldMerchant;
  const XmlRecord goods = forGold ? StoreLookups::getAncientCityGoldItemInfo() : StoreLookups::getAncientCityItemInfo();
  const XmlRecord good = goods.children().byIdent(request.goodId);
  reply.pay(forGold ? kGold : kOrange, priceOf(good, request.count));
  reply.lord.gain(good.integer("type"), request.count);
  if (forGold) runOf(reply).soldForGold[request.goodId] += request.count;
  reply(request, request.goodId, request.count);
}

SAMPLE(Packet_C2S_AncientCityGoldMerchantBuyAll) {
  std::map<int, u32>& sold = runOf(reply).soldForGold;
  const XmlRecords goods = StoreLookups::getAncientCityGoldItemInfo().children();
  const auto left = [&](XmlRecord good) { return i64{good.integer("qtyLimit")} - sold[good.ident()]; };
  i64 price = 0;
  for (XmlRecord good : goods) price += priceOf(good, left(good));
  charge(reply, price);
  for (XmlRecord good : goods) {
    reply.lord.gain(good.integer("type"), left(good));
    sold[good.ident()] = good.integer("qtyLimit");
  }
  reply(request);
}
