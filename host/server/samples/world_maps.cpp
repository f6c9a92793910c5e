// The world map, the cities of an area and its resource fields.

#include "config/development_price.h"
#include "config/field_yields.h"
#include "config/lookups/state_lookups.h"
#include "config/lookups/type_lookups.h"
#include "config/lookups/world_lookups.h"
#include "host/server/samples/looks.h"
#include "host/server/samples/own_guild.h"
#include "host/server/samples/renaming.h"
#include "host/server/samples/world_posts.h"
#include "protocol/area.h"
#include "protocol/battle.h"
#include "protocol/requests/account.h"
#include "protocol/requests/ancient_city.h"
#include "protocol/requests/city.h"
#include "protocol/requests/guild.h"
#include "protocol/requests/world.h"
#include "protocol/resource_field.h"
#include "protocol/secretary.h"
#include "state/containers.h"
#include "world/dialogs/area_rules.h"
#include "world/dialogs/development_dialog.h"

namespace {

using cost_type::kSilver;

constexpr u32 kVeteransArea = 8, kFarmArea = 30, kSilverArea = 27, kLastPlainArea = 33;
constexpr u32 kPages = 3, kCitiesOnPage = 11, kFields = 20, kHour = 3600, kOccupation = 3 * kHour;
constexpr u8 kDoubled = 1, kPatrolled = 2;
constexpr u32 kGuildId = 1;
constexpr const char* kGuild = "桃园";
constexpr const char* kNeighbours[] = {"白马义从", "江东小霸王", "北地枪王", "锦马超",   "周郎顾曲", "虎豹骑",
                                       "卧龙岗主", "锦帆游侠",   "鬼才奉孝", "凤雏先生", "吴下阿蒙", "古之恶来"};

struct Field {
  std::string owner;
  u8 flags = 0;
  u32 extensions = 0;
  i64 since = 0, paidUntil = 0;  // the lord's own
};

struct Holdings {
  std::string flag;  // by default the first letter of his name
  std::array<f64, 3> development{3200, 1800, 6400};
  std::map<u32, bool> doorClosed;
  u8 harvests = 0;
  std::set<u32> givenUp, attacked;
  std::map<std::tuple<u32, u32, u32>, Field> fields;  // by area, page and place

  bool holds(u32 area) const { return (area == kVeteransArea || area == kSilverArea) && !givenUp.contains(area); }
};

u32 numberOf(u32 page, u8 slot) { return slot + 3 * (page - 1); }
const char* neighbour(u32 number) { return kNeighbours[number % std::size(kNeighbours)]; }

const char* holderOf(Reply& reply, u32 area) {
  return reply.kept<Holdings>().holds(area) ? kGuild : area == kFarmArea ? "虎贲" : "";
}

AreaInfo_S2C cityAt(Reply& reply, u32 area, u32 page, u8 slot) {
  const Lord& lord = reply.lord;
  const u32 number = numberOf(page, slot);
  AreaInfo_S2C city{
      .slot = slot, .name = neighbour(number), .pictureSize = u8(1 + number % 5), .country = u8(1 + number % 3)};
  city.flag = city.name.substr(0, 3);
  city.attackCount = number * number / 3;
  city.protectLeft.seconds = slot == 7 ? kHour : 0;
  city.skinId = slot == 9;
  city.level = lord.isVeteran ? 190 - 4 * number : std::max(1, lord.cityLevel() + 8 - int(number));
  if (area == lord.character.worldAreaId && page == lord.character.areaPage && slot == kOwnSlot) {
    const std::string& own = reply.kept<Holdings>().flag;
    city = {slot, lord.name, own.empty() ? lord.name.substr(0, 3) : own, 0, 5, lord.character.country};
    city.skinId = reply.kept<OwnedLooks>().cityWorn;
    city.level = lord.cityLevel();
  }
  return city;
}

// Every third field is somebody's, and every other one of those is doubled.
template <class Request>
Field& fieldOf(Reply& reply, const Request& request, u32 place) {
  const Field untouched = place % 3 == 0 ? Field{neighbour(place / 3), place % 2 ? u8(0) : kDoubled} : Field{};
  return reply.kept<Holdings>().fields.try_emplace({request.worldId, request.page, place}, untouched).first->second;
}

int yieldIdent(u32 page, u32 place) { return (page == 1 ? kFieldsOfPage1 : kFieldsOfPage2)[place % kFields]; }
bool yieldsSilver(int yieldIdent) { return yieldIdent > 100; }

// What his fields have brought by the hour, and which of them he still holds.
void reapFields(Reply& reply) {
  Packet_S2C_UpdateResNums held;
  for (auto& [where, field] : reply.kept<Holdings>().fields) {
    if (field.owner != reply.lord.name) continue;
    const auto [area, page, place] = where;
    const int ident = yieldIdent(page, place);
    const i64 since = field.since, until = std::min<i64>(reply.now(), since + kOccupation);
    const i64 yield = TypeLookups::getResourceInfo(ident).integer("value") * (field.flags & kDoubled ? 2 : 1);
    const auto grownBy = [&](i64 time) { return yield * ((time - since) / 60) / 60; };
    reply.lord.gain(yieldsSilver(ident) ? kSilver : cost_type::kFood, grownBy(until) - grownBy(field.paidUntil));
    field.paidUntil = until;
    if (field.since + kOccupation <= reply.now()) {
      field = {};
      Packet_S2C_AreaResInfo freed;
      freed.worldId = area;
      freed.page = page;
      freed.fields = {{place}};
      reply(freed);
    } else {
      ++(yieldsSilver(ident) ? held.mineCount : held.fieldCount);
    }
  }
  reply(held);
}

template <class Request>
void tellFields(Reply& reply, const Request& request) {
  reapFields(reply);
  Packet_S2C_AreaResInfo page;
  page.worldId = request.worldId;
  page.page = request.page;
  for (u32 place = 0; place < kFields; ++place) {
    const Field& field = fieldOf(reply, request, place);
    const std::string guild = field.owner == reply.lord.name ? ownGuildName(reply) : field.owner.empty() ? "" : kGuild;
    page.fields.push_back({place, field.owner, guild, u8(field.flags & kDoubled)});
  }
  reply(page);
}

}  // namespace

void tellOwnCity(Reply& reply) {
  const Packet_S2C_CharInfo& at = reply.lord.character;
  reply.answer<Packet_S2C_AreaZoneAdd>(u8(at.worldAreaId), u32{at.areaPage},
                                       cityAt(reply, at.worldAreaId, at.areaPage, kOwnSlot));
}

void developArea(Reply& reply, u32 branch, u32 strength) {
  f64& developed = reply.kept<Holdings>().development[branch % 3];
  developed += world::CWorldDevDialog::getDevValue(reply.lord.cityLevel(), developed, strength);
}

VETERAN {
  lord.character.worldAreaId = kVeteransArea;
  lord.kept<Holdings>().flag = "赵";
}

// ---- The world map.

SAMPLE(Packet_C2S_WorldData) {
  Packet_S2C_WorldArea_Opend opened;
  for (XmlRecord row : WorldLookups::getWorldItems()) {
    const u32 area = row.ident();
    if (area > kLastPlainArea) continue;
    const u8 country =
        reply.kept<Holdings>().holds(area) ? reply.lord.character.country : row.integer("initCountryType");
    opened.areas.push_back({area, country, holderOf(reply, area), area == kVeteransArea + 1});
  }
  reply(opened);
}

SAMPLE(Packet_C2S_WorldAreaInfo) {
  Holdings& holdings = reply.kept<Holdings>();
  Packet_S2C_WorldAreaInfo area;
  area.areaId = request.areaId;
  area.doorState = !holdings.doorClosed[request.areaId];
  area.guildId = holdings.holds(request.areaId) ? kGuildId : request.areaId == kFarmArea ? 2 : 0;
  area.level = 6;
  area.prosperity = 8600;
  area.prosperityFactor = 0;  // it would raise the levy, but only for a player who has looked
  area.name = holderOf(reply, request.areaId);
  area.development = holdings.development;
  reply(area);
}

SAMPLE(Packet_C2S_LoadResBenefitInfo) {
  reply.answer<Packet_S2C_LoadResBenefitInfo>(u32{0}, u32{0}, reply.kept<Holdings>().harvests);
}

SAMPLE(Packet_C2S_GainWorldResBenefit) {
  constexpr u32 kHarvest = 81'800;
  ++reply.kept<Holdings>().harvests;
  reply.lord.gain(kSilver, kHarvest);
  reply(request, u8{0}, u8{3}, kHarvest);
}

SAMPLE(Packet_C2S_GiveupWorldRes) {
  reply.kept<Holdings>().givenUp.insert(request.areaId);
  reply(request, u8{0});
}

SAMPLE(Packet_C2S_CityDoor) {
  reply.kept<Holdings>().doorClosed[request.areaId] = request.doorState != 0;
  reply(request, u8{0});
}

SAMPLE(Packet_C2S_RequestMutiBattle_PVP) {
  constexpr u8 kDeclared = 0, kAlreadyDeclared = 4;
  reply(request, reply.kept<Holdings>().attacked.insert(request.areaId).second ? kDeclared : kAlreadyDeclared);
}

SAMPLE(Packet_C2S_AreaMoveCity) {
  Packet_S2C_CharInfo& lord = reply.lord.character;
  const std::pair<u32, u32> from{lord.worldAreaId, lord.areaPage}, to{request.targetWorldId, 2};
  std::tie(lord.worldAreaId, lord.areaPage) = to;
  for (auto [area, page] : {from, to})
    reply.answer<Packet_S2C_AreaZoneAdd>(u8(area), page, cityAt(reply, area, page, kOwnSlot));
  reply.lord.wait(Slot::MoveCity, 120);
  reply(request, u8{0}, request.targetWorldId, u32{2}, u8{0}, u32{120});
}

SAMPLE(Packet_C2S_WorldInvest) {
  const bool withGold = request.developmentStrength != 0;
  reply.pay(withGold ? cost_type::kGold : kSilver,
            developmentPrice(request.developmentStrength, reply.lord.cityLevel()));
  developArea(reply, request.developmentType, request.developmentStrength);
  Packet_S2C_InvestRes gain;
  gain.cooldown = 60;
  gain.prestige = 500;
  gain.soul = 20;
  gain.rewards[2] = 3000;
  reply.lord.character.prestige += gain.prestige;
  reply.lord.character.generalSoul += gain.soul;
  reply.lord.character.merit += gain.rewards[2];
  reply.lord.wait(Slot::Invest, gain.cooldown);
  reply(gain);
}

// ---- The cities of an area.

SAMPLE(Packet_C2S_AreaGetMaxSeqNo) { reply.answer<Packet_S2C_AreaMaxSeqNo>(u8(request.worldId), kPages); }

SAMPLE(Packet_C2S_AreaPartLoad) {
  Packet_S2C_AreaPartInfo page;
  page.worldId = request.worldId;
  page.page = request.page;
  for (u8 slot = 0; slot < kCitiesOnPage; ++slot)
    page.cities.push_back(cityAt(reply, request.worldId, request.page, slot));
  reply(page);
}

SAMPLE(Packet_C2S_AreaCityInfo) {
  Packet_S2C_AreaZoneInfo city;
  const AreaInfo_S2C shown = cityAt(reply, request.worldId, request.page, request.slot);
  city.cityLevel = shown.level;
  if (shown.name == reply.lord.name) {
    const Allegiance& own = reply.kept<Allegiance>();
    city.suzerainName = own.overlord;
    for (size_t i = 0; i < std::min(own.vassals.size(), city.vassalNames.size()); ++i)
      city.vassalNames[i] = own.vassals[i].name;
    std::tie(city.headKind, city.headId) = std::tuple(reply.lord.head[0], reply.lord.head[1]);
    return reply(city);
  }
  const bool isVassal = findBy(reply.kept<Allegiance>().vassals, &FollowerInfo::name, shown.name);
  city.suzerainName = isVassal ? reply.lord.name : neighbour(request.slot + 1);
  for (u32 i = 0; i < 3; ++i) city.vassalNames[i] = neighbour(request.slot + 6 + i);
  city.headKind = 1;
  city.headId = 27 + request.slot % 3;
  reply(city);
}

SAMPLE(Packet_C2S_FollowerInfo) {
  Packet_S2C_FollowerInfo card;
  const Lord::Profile own = reply.lord.profile();
  card.name = request.playerName;
  card.level = 186;
  card.prestige = card.name == own.name ? own.prestige : 240'000;
  card.worldArea = reply.lord.character.worldAreaId;
  card.page = 1;
  for (u32 page = kPages; page > 0; --page) {  // as the map has him
    for (u8 slot = 0; slot < kCitiesOnPage; ++slot) {
      const AreaInfo_S2C city = cityAt(reply, card.worldArea, page, slot);
      if (city.name == card.name) std::tie(card.level, card.page) = std::tuple(city.level, page);
    }
  }
  const bool isOwn = card.name == own.name;
  card.headKind = isOwn ? reply.lord.head[0] : 1;
  card.headId = isOwn ? reply.lord.head[1] : 28;
  card.guildName = isOwn ? ownGuildName(reply) : "虎贲";
  reply(card);
}

SAMPLE(Packet_C2S_RequestBattle_PVP) {
  reply.pay(cost_type::kOrders, 1);
  reply.battle({.enemy = request.targetName}, 120);
}

SAMPLE(Packet_C2S_Conquer) {
  constexpr int kLevels[] = {120, 180, 240};  // of his city, for each vassal
  constexpr u64 kFirstConquered = 9100;
  constexpr u8 kCannotConquer = 1;
  auto& vassals = reply.kept<Allegiance>().vassals;
  const auto isOpen = [&](int level) { return reply.lord.cityLevel() >= level; };
  if (std::ssize(vassals) >= std::ranges::count_if(kLevels, isOpen) ||
      findBy(vassals, &FollowerInfo::name, request.ownerName))
    return reply.answer<Packet_S2C_ConquerRes>(kCannotConquer);
  reply.pay(cost_type::kOrders, 1);
  const u32 level = cityAt(reply, request.worldId, request.page, request.slot).level;
  vassals.push_back({kFirstConquered + numberOf(request.page, request.slot), request.ownerName, level, request.worldId,
                     request.page});
  reply.battle({.enemy = request.ownerName}, 120);
}

SAMPLE(Packet_C2S_KickPlayer) {
  for (u32 page = 1; page <= kPages; ++page) {
    for (u8 slot = 0; slot < kCitiesOnPage; ++slot) {
      if (cityAt(reply, request.worldId, page, slot).name == request.ownerName)
        reply.answer<Packet_S2C_AreaPlayerDel>(u8(request.worldId), page, slot);
    }
  }
  reply(request, u8{0});
}

SAMPLE(Packet_C2S_ChangePlayerFlag) { reply.kept<Holdings>().flag = request.text; }

// ---- Resource fields.

const FollowsHisName kFieldsOfHis{[](Reply& reply, const std::string& former) {
  for (auto& [where, field] : reply.kept<Holdings>().fields) {
    if (field.owner == former) field.owner = reply.lord.name;
  }
}};

FALLBACK(Packet_C2S_Occupancy_Info) { reply(Packet_S2C_OccuppancyInfo()); }

SAMPLE(Packet_C2S_AreaResInfo) { tellFields(reply, request); }

SAMPLE(Packet_C2S_ResOwnerInfo) {
  reapFields(reply);
  const Field& field = fieldOf(reply, request, request.index);
  Packet_S2C_ResOwnerInfo info;
  info.worldId = request.worldId;
  info.page = request.page;
  info.resId = request.index;
  info.ownerName = field.owner;
  info.ownerLevel = field.owner == reply.lord.name ? reply.lord.cityLevel() : 175;
  info.occupyLeft.seconds = field.owner.empty() ? 0 : kOccupation;
  if (field.owner == reply.lord.name) {
    const i64 held = reply.now() - field.since, shield = 600 * (1 + i64{field.extensions});
    info.occupyLeft.seconds = std::max<i64>(kOccupation - held, 0);
    info.protectLeft.seconds = std::max<i64>(shield - held, 0);
  }
  info.extensions = field.extensions;
  info.flags = field.flags;
  reply(info);
}

SAMPLE(Packet_C2S_KeepActive) {
  const auto isOwn = [&](const auto& entry) { return entry.second.owner == reply.lord.name; };
  if (std::ranges::any_of(reply.kept<Holdings>().fields, isOwn)) reapFields(reply);
}

SAMPLE(Packet_C2S_OccupyRes) {
  const Field former = std::exchange(fieldOf(reply, request, request.index),
                                     {.owner = reply.lord.name, .since = reply.now(), .paidUntil = reply.now()});
  tellFields(reply, request);
  reply.battle({.enemy = former.owner.empty() ? "当地守军" : former.owner});
}

SAMPLE(Packet_C2S_AbandonRes) {
  reapFields(reply);
  fieldOf(reply, request, request.index) = {};
  tellFields(reply, request);
}

SAMPLE(Packet_C2S_DoubleResProduct) {
  reply.pay(kSilver, world::doublePrice(reply.lord.cityLevel()).silver);
  fieldOf(reply, request, request.index).flags |= kDoubled;
  tellFields(reply, request);
  reply.answer<Packet_S2C_DoubleResProduct>(u8{0});
}

SAMPLE(Packet_C2S_PatrolRes) {
  reply.pay(cost_type::kGold, world::fieldPatrolGold(reply.lord.character.vipLevel));
  fieldOf(reply, request, request.index).flags |= kPatrolled;
  reply.answer<Packet_S2C_PatrolRes>(u8{0});
}

SAMPLE(Packet_C2S_PLunderResTimeAdd) {
  reply.pay(cost_type::kGold, world::extensionGold(reply.lord.cityLevel()));
  ++fieldOf(reply, request, request.index).extensions;
  reply.answer<Packet_S2C_PLunderResTimeAdd>(request.worldId, request.page, request.index, u32{0}, u32{1});
}

SAMPLE(Packet_C2S_PlunderRes) {
  constexpr u32 kLoot = 12'000, kWait = 60;
  constexpr u8 kFoodTaken = 2, kSilverTaken = 3;
  const bool mine = yieldsSilver(yieldIdent(request.page, request.index));
  reply.lord.gain(mine ? kSilver : cost_type::kFood, kLoot);
  reply.lord.wait(Slot::Plunder, kWait);
  reply.answer<Packet_S2C_PlunderRes>(u8{0}, mine ? kSilverTaken : kFoodTaken, kWait,
                                      ++reply.lord.character.plunderCount, kLoot);
}
