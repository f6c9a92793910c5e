#include "host/server/samples/management_chores.h"

#include "config/lookups/store_lookups.h"
#include "config/xml_config.h"
#include "host/server/samples/buildings.h"
#include "host/server/samples/daily_hub.h"
#include "host/server/samples/deeds.h"
#include "host/server/samples/looks.h"
#include "host/server/samples/talents.h"
#include "host/server/samples/world_posts.h"
#include "management/background/chore_steps.h"
#include "management/levy/income.h"
#include "platform/json_values.h"
#include "protocol/activity_kinds.h"
#include "protocol/activity_schedule.h"
#include "protocol/city.h"
#include "protocol/levy.h"
#include "protocol/patrol.h"
#include "protocol/requests/activities.h"
#include "protocol/requests/city.h"
#include "protocol/requests/sea.h"
#include "protocol/ships.h"
#include "protocol/workshop.h"
#include "state/player.h"

namespace {

constexpr u32 kWeek = 7 * 24 * 3600;
constexpr u32 kHouses = 3, kCountingHouse = 22;

struct Levy : Packet_S2C_LoadCollectionInfo {
  Levy() {
    percent = 80;
    bonusB = 30;
    displayValue = 60;
    perDayCollectionTotalNum = 12;
    scaleValue = 1500;  // the furnace's prices rest on it
    forceValue = 2;
    growthValue = 250;
  }
};

Levy& levyOf(Reply& reply) {
  Levy& levy = reply.kept<Levy>();
  // More houses and a better counting house bring more.
  levy.baseValue = 120 + reply.lord.levels[kHouses];
  levy.bonusA = 20 + levelOf(reply.lord, kCountingHouse);
  levy.rateB = 0.01 * pointsIn(reply.lord, Talent::Levy);
  return levy;
}

i64 incomeOf(Reply& reply) { return i64(management::levyIncome(levyOf(reply), reply.lord.cityLevel())); }
void collect(Reply& reply) { reply.lord.gain(kSilver, incomeOf(reply)); }

struct Patrol {
  Packet_S2C_PatrolInfo state() const {
    Packet_S2C_PatrolInfo info;
    info.areaId = drawn[0];
    info.locationId = drawn[1];
    info.personId = drawn[2];
    info.patrolPrice = price;
    info.leftTimes = left;
    return info;
  }
  u32 redraw(u32 slot) { return drawn[slot] = drawn[slot] % 2 + 1; }
  XmlRecord bonus() const {
    return StoreLookups::getPatrolPersonInfo(drawn[2]).children("Bonus").find("areaId", int(drawn[0]), "locationId",
                                                                              int(drawn[1]));
  }

  std::array<u32, 3> drawn{1, 2, 1};
  u32 left = 16, price = 20;
  bool walkerCame = false;
};

int patrolIncomeOf(const Reply& reply) { return 50 * reply.lord.cityLevel(); }

constexpr char kSkinTerms[] = R"({"3": {"cost_gold": 500, "keep_time": 604800, "1": 100000, "3": 5000}})";

std::string announcement(const std::string& title, const std::string& text) {
  const std::string line(105, '-');
  return "1$$" + title + line + "<p><span style=\"color: #ffcc00\">" + title + "</span></p><p><span>" + text +
         "</span></p>" + line;
}

}  // namespace

SAMPLE(Packet_C2S_BuyBuildList) {
  constexpr u8 kBought = 0, kRefused = 1;
  size_t& queues = reply.lord.buildQueues;
  if (queues >= Lord::kMostBuildQueues) return reply(request, kRefused, u8(queues));
  reply.pay(kGold, 50 * (queues - 1), Packet_S2C_BuyBuildListNumsRes::kId, kRefused, u8(queues));
  reply(request, kBought, u8(++queues));
}

// ---- Tax. Every levy brings an event.

SAMPLE(Packet_C2S_LoadCollectionInfo) { reply(Packet_S2C_LoadCollectionInfo(levyOf(reply))); }

SAMPLE(Packet_C2S_Collection) {
  constexpr u32 kSeconds = 600;
  Levy& levy = reply.kept<Levy>();
  levy.itemIds.push_back(levy.perDayCollectionNum++ % 2 + 1);
  collect(reply);
  reply.lord.wait(Slot::Levy, kSeconds);
  reply(request, levy.percent, u8(levy.bonusB), u8{1}, u8{1}, kSeconds, levy.itemIds.back(), u32{0});
}

SAMPLE(Packet_C2S_ForceCollection) {
  Levy& levy = reply.kept<Levy>();
  reply.pay(kGold, levy.forceValue);
  collect(reply);
  reply.answer<Packet_S2C_ForceCollection>(levy.percent, u8(levy.bonusB), u8{1}, u8{1}, u32{0}, levy.forceValue += 2,
                                           u32{0}, u32{0});
}

SAMPLE(Packet_C2S_EventSelect) {
  auto& events = reply.kept<Levy>().itemIds;
  const bool unknown = request.eventIndex >= events.size();
  if (!unknown) {
    const XmlRecord event = StoreLookups::getCollectionEventInfo(events[request.eventIndex]);
    reply.grant(event.children("Option")[request.option - 1], Show::Levy);
    events.erase(events.begin() + request.eventIndex);
  }
  reply(request, u8{unknown});
}

// ---- Patrol. The first one brings a walker into the streets.

SAMPLE(Packet_C2S_LoadPatrolInfo) { reply(request, reply.kept<Patrol>().state()); }

SAMPLE(Packet_C2S_PatrolRefresh) {
  reply.pay(kSilver, 5000);
  reply(request, request.slot, reply.kept<Patrol>().redraw(request.slot % 3), u32{0});
}

SAMPLE(Packet_C2S_PatorlOK) {
  Patrol& patrol = reply.kept<Patrol>();
  if (patrol.left > 0) {
    --patrol.left;
  } else {
    reply.pay(kGold, patrol.price);
    patrol.price = std::min(patrol.price + 5, 50u);
  }
  Packet_S2C_PatrolReward gains;
  gains.rewards = {{kSilver, 50}};
  reply.lord.gain(kSilver, patrolIncomeOf(reply));
  if (const XmlRecord bonus = patrol.bonus()) {
    reply.grant(bonus, Show::Patrol);
    const XmlRecord reward = bonus.child("Reward");
    gains.rewards.push_back({u32(reward.integer("costType")), u32(reward.integer("value"))});
  }
  patrol.redraw(0);
  reply(gains);
  reply.answer<Packet_S2C_PatrolInfo>(patrol.state());
  if (!std::exchange(patrol.walkerCame, true)) reply.answer<Packet_S2C_PatrolNpcAdd>(PatrolNpcInfo{1, 1, 0});
}

SAMPLE(Packet_C2S_PartolNpcReward) {
  const PatrolGain gain{u32(request.choice == 1 ? kSilver : kMerit), 20};
  reply.lord.gain(gain.rewardType, gain.rewardValue * reply.lord.cityLevel());
  reply.answer<Packet_S2C_PatrolNPCChoose>(request.npcId, request.choice);
  reply(request, u32{1}, gain);
}

const Reclaimed kBack[] = {
    {reclaiming::kLevy, [](Reply& reply, int uses) { reply.kept<Levy>().perDayCollectionTotalNum += uses; }},
    {reclaiming::kWorkshop, [](Reply& reply, int uses) { reply.kept<Workshop>().left += uses; }},
    {reclaiming::kPatrol, [](Reply& reply, int uses) { reply.kept<Patrol>().left = uses; }}};

u32 finishLevies(Reply& reply) {
  Levy& levy = levyOf(reply);
  const u32 all = levy.perDayCollectionTotalNum;
  const u32 levies = all - std::min<u32>(std::exchange(levy.perDayCollectionNum, all), all);
  for (u32 i = 0; i < levies; ++i) count(reply, Deed::Levy);
  return incomeOf(reply) * levies;
}
u32 finishPatrols(Reply& reply) { return std::exchange(reply.kept<Patrol>().left, 0) * patrolIncomeOf(reply); }
u32 finishProductions(Reply& reply) { return std::exchange(reply.kept<Workshop>().left, 0) * Workshop::kPrice; }

const TodaysCount kLeft{[](Reply& reply, Packet_S2C_AssistantSetting& today) {
  const Levy& levy = reply.kept<Levy>();
  today.perDayCollectionTotalNum = levy.perDayCollectionTotalNum;
  today.perDayCollectionNum = levy.perDayCollectionNum;
  today.patrol_nums = reply.kept<Patrol>().left;
  today.produce_nums = reply.kept<Workshop>().left;
}};

// ---- Research.

static void reckonResearch(Lord& lord) {
  constexpr u16 kLastOfCombat = 6;
  double& rate = lord.bonuses.techRate = 0;
  for (const auto& [art, level] : lord.technologies) {
    if (art <= kLastOfCombat) rate += StoreLookups::getGameTech(art).child("Effect").real("increase") * level;
  }
}

AT_LOGIN { reckonResearch(reply.lord); }

SAMPLE(Packet_C2S_TechnologyIntersify) {
  u16& level = reply.lord.technologies[request.technologyId];
  reply.pay(kMerit, StoreLookups::getGameTech(request.technologyId).child("Cost").integer("increase") * (level + 1));
  ++level;
  // A formation is as good as its art, and comes with it.
  if (const XmlRecord formation =
          config::table(XML_NAME::Formation).children("Formation").where("techId", request.technologyId).first()) {
    if (!reply.lord.formation(formation.ident())) reply.lord.addFormation(formation.ident(), level);
    Formation_Info& own = *reply.lord.formation(formation.ident());
    own.formationLevel = own.formationByte = level;
  }
  reckonResearch(reply.lord);
  const u32 seconds = level % 5 == 0 ? 300 : 0;
  reply.lord.wait(Slot::Technology, seconds);
  reply(request, request.technologyId, level, seconds);
}

SAMPLE(Packet_C2S_ShipUpgrade) {
  u32& level = reply.lord.character.specialTechLevel;
  reply.pay(kMerit, i64{60} * level * level);
  reply(request, ++level);
}

// ---- Workshop.

VETERAN {
  lord.kept<Patrol>().left = 4;
  Workshop& shop = lord.kept<Workshop>();
  shop.stock = 6;
  shop.level = 12;
  shop.exp = 9;
}

SAMPLE(Packet_C2S_WorkShopInfo) {
  const Workshop& shop = reply.kept<Workshop>();
  const WorkShopItemInfo silk{Workshop::kSilk, shop.level, shop.stock, Workshop::kPrice, shop.exp};
  reply.answer<Packet_S2C_WorkShopInfo>(shop.left, u32{10}, shop.option, u8{1}, silk);
}

SAMPLE(Packet_C2S_WorkShopProduce) {
  Workshop& shop = reply.kept<Workshop>();
  const u8 option = request.option % 3;  // none if he can't pay for the chosen one
  reply.pay(kGold, management::steps::kWorkshopOptionGold[option]);
  const u8 yield = option + 1;
  shop.make(yield);
  shop.left -= shop.left > 0;
  reply(request, u8{0}, yield, Workshop::kPrice, u32{0});
}

SAMPLE(Packet_C2S_WorkShopForceProduce) {
  reply.pay(kGold, 10);
  reply.kept<Workshop>().make(1, reply.lord.levels[player::kWorkshop]);
  reply(request, u8{0}, u8{1}, Workshop::kPrice, u32{10});
}

SAMPLE(Packet_C2S_WorkShopSale) {
  reply.lord.gain(kSilver, std::exchange(reply.kept<Workshop>().stock, 0) * Workshop::kPrice);
  reply(request, u8{0}, u8{0});
}

SAMPLE(Packet_C2S_WorkshopSelectCrit) { reply(request, reply.kept<Workshop>().option = request.option % 3); }

// ---- Caravans. Every sixth refresh readies all four.

SAMPLE(Packet_C2S_EtchedHouseCaravanDispatchInfo) { reply.kept<Caravans>().tell(reply); }

SAMPLE(Packet_C2S_EtchedHouseCaravanRefresh) {
  Caravans& caravans = reply.kept<Caravans>();
  if (caravans.refreshed > 0) reply.pay(kGold, 20);
  ++caravans.refreshed;
  caravans.ready = caravans.refreshed % 6 == 0 ? 0b1111 : caravans.refreshed % 14 + 1;
  caravans.tell(reply);
}

SAMPLE(Packet_C2S_EtchedHouseCaravanDispatch) {
  Caravans& caravans = reply.kept<Caravans>();
  const u32 etch = practice::stock::kFirstEtch + caravans.dispatched++ % 3;
  const u32 ready = std::popcount(caravans.ready), load = ready == 4 ? 6 : ready;
  reply.lord.gain(etch, load, 1);
  reply(request, etch, u32{1}, load);
}

SAMPLE(Packet_C2S_EtchedHouseCaravanDispatchBuy) {
  Caravans& caravans = reply.kept<Caravans>();
  reply.pay(kGold, std::min(20 * (caravans.bought + 1), 100u));
  ++caravans.bought;
  caravans.dispatched -= std::min(caravans.dispatched, Caravans::kInBatch);
  caravans.tell(reply);
}

// ---- Skins and notices.

SAMPLE(Packet_C2S_CitySkinInfo) {
  Packet_S2C_CitySkinInfo skins;
  skins.skinId = reply.kept<OwnedLooks>().cityWorn;
  skins.owned = reply.kept<OwnedLooks>().city;
  reply(skins);
}

SAMPLE(Packet_C2S_CitySkinSelect) {
  Packet_S2C_CitySkinSelect worn;
  worn.playerId = reply.lord.character.charId;
  worn.skinId = reply.kept<OwnedLooks>().cityWorn = request.skinId;
  worn.slot = kOwnSlot;
  reply(worn);
}

SAMPLE(Packet_C2S_CitySkinCost) {
  const Json::Value terms = parseJson(kSkinTerms)[std::to_string(request.skinId)];
  reply.pay(kGold, intIn(terms["cost_gold"]));
  for (int kind : {kSilver, kMerit}) reply.lord.gain(kind, intIn(terms[std::to_string(kind)]));
  reply.kept<OwnedLooks>().city += "," + std::to_string(request.skinId) + ";" + std::to_string(reply.now() + kWeek);
  reply(request, request.skinId, reply.now() + kWeek);
}

AT_LOGIN {
  for (u8 type : {ActivityKind::kAnnouncement, ActivityKind::kCitySkins, ActivityKind::kPictureNotices}) {
    Packet_S2C_ActivityDay day;
    day.type = type;
    day.endTime = reply.now() + kWeek;
    reply(day);
  }
}

// Announcements and picture notices come with no time left, so that they don't cover the city at every login.
SAMPLE(Packet_C2S_ActivityInfo) {
  Packet_TEMP_ActivityInfo info;
  info.activityType = request.activityId;
  if (request.activityId == ActivityKind::kCitySkins) {
    info.endTime = reply.now() + kWeek;
    info.content = kSkinTerms;
  } else if (request.activityId == ActivityKind::kAnnouncement) {
    info.content = announcement("开服公告", "群雄并起，恭迎主公。每日征收、巡查，可得银币与军功。") +
                   announcement("维护通知", "每周四清晨例行维护一小时，请主公提前安排。");
  } else if (request.activityId == ActivityKind::kPictureNotices) {
    info.content = R"([{"imgId": "notice_spring", "url": "spring", "starttime": 0, "endtime": 4102444800000}])";
  } else {
    return;
  }
  reply.answer<Packet_TEMP_ActivityInfo>(info);
}
