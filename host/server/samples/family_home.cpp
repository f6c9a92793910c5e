// The home: searches, talks, gifts and the wedding.

#include "host/server/samples/family_home.h"

#include "config/lookups/beauty_lookups.h"
#include "config/power_bonuses.h"
#include "family/prices.h"
#include "family/talk/beauty.h"
#include "host/server/samples/chat.h"
#include "host/server/samples/daily_hub.h"
#include "host/server/samples/family_children.h"
#include "platform/log.h"
#include "protocol/children_city.h"
#include "protocol/requests/chat.h"
#include "protocol/requests/family.h"
#include "state/containers.h"

namespace {

constexpr u32 kPlainTalk = 0, kFarewell = u32(-1), kBecomeIntimate = 1, kReset = u32(-2), kPaidParting = u32(-1);
constexpr u32 kSmallTalk = 1, kGiftGiven = 3, kFreeTalks = 10, kLevelAfterReset = 15, kMarriageFrom = 40;
using practice::stock::kGift;
constexpr int kSilk = 4;

const std::vector<u32> kCrowds[] = {{7, 24}, {5, 24, 39, 93}, {2, 93, 7}, {1, 6, 105}};

std::vector<BosomFriendInfo> intimatesOf(Home& home) {
  std::vector<BosomFriendInfo> intimates;
  for (u32 id : home.intimates) intimates.push_back({id, home.loves[id].level, 0});
  return intimates;
}

void tellBeauties(Reply& reply) {
  Home& home = reply.kept<Home>();
  Packet_S2C_BosomFriendInfo info = home.search;
  info.searchCooldown = reply.lord.secondsLeft(Slot::Visit);
  info.friends = intimatesOf(home);
  reply(info);
}

void searchOn(Reply& reply) {
  Home& home = reply.kept<Home>();
  home.search.found = kCrowds[++home.searches % std::size(kCrowds)];
  home.search.placeId = home.searches % 2 + 1;
  tellBeauties(reply);
}

void tellGifts(Reply& reply, u32 answer, int famousType) {
  Packet_S2C_BosomFriendFamousInfo owned;
  for (const auto& [id, count] : reply.lord.things(kGift)) {
    if (BeautyLookups::getFamousProperty(id).integer("famousType") == famousType)
      owned.famous.push_back({u32(id), count});
  }
  reply(answer, owned);
}

void countTalk(Reply& reply) {
  u32& used = reply.kept<Home>().search.talksUsed;
  if (used >= kFreeTalks) reply.pay(kGold, std::min(2 * (used - 7), 50u));
  ++used;
}

void grow(Home::Love& love, XmlRecord beauty, u32 gain) {
  love.points += gain;
  for (u32 need; (need = config::toInt(BeautyLookups::getExpByLvl(love.level + 1, beauty.integer("iconType"))));) {
    if (love.points < need) break;
    love.points -= need;
    ++love.level;
  }
}

void reset(Reply& reply, u32 beautyId) {
  Home::Love& love = reply.kept<Home>().loves[beautyId];
  reply.lord.gain(kGift, family::silkReturned(family::Beauty(beautyId), {int(love.level), love.points}), kSilk);
  love = {kLevelAfterReset, 0};
}

}  // namespace

VETERAN {
  Home& home = lord.kept<Home>();
  home.wifeId = 6;
  home.children = 1;
  home.loves = {{1, {40, 0}}, {2, {30, 0}}, {3, {20, 0}}, {4, {16, 0}}, {5, {15, 170}}, {6, {43, 10}}};
  home.intimates = {1, 2, 3, 4};
  home.search.found = kCrowds[0];
}

static void reckonLove(Reply& reply) {
  Home& home = reply.kept<Home>();
  reply.lord.bonuses.bosomFriendValue = PowerBonuses::ofIntimates(intimatesOf(home));
  reply.lord.bonuses.bosomFriendRate =
      home.wifeId ? PowerBonuses::ofWife(home.wifeId, home.loves[home.wifeId].level) : 0;
}

AT_LOGIN { reckonLove(reply); }

SAMPLE(Packet_C2S_BosomFriendInfo) { tellBeauties(reply); }
SAMPLE(Packet_C2S_BosomFriendSysInfo) {
  bearChild(reply);
  reply(request, reply.kept<Home>().wifeId, reply.kept<Home>().children);
}
SAMPLE(Packet_C2S_BosomFriendFamousInfo) { tellGifts(reply, Packet_S2C_BosomFriendFamousInfo::kId, 0); }
SAMPLE(Packet_C2S_BosomFriendRedFamousInfo) { tellGifts(reply, Packet_S2C_BosomFriendRedFamousInfo::kId, 1); }
SAMPLE(Packet_C2S_BosomFriendSetWelcome) {
  reply.answer<Packet_S2C_BosomFriendSetWelcome>(reply.kept<Home>().greeterId = request.beautyId);
}

// Only a famous beauty greets him.
AT_EVERY_LOGIN {
  const Home& home = reply.kept<Home>();
  Packet_S2C_BosomFriendSendWelcome greeting;
  for (const auto& [id, love] : home.loves) {
    if (family::Beauty(id).isFamous() && (id == home.wifeId || holds(home.intimates, id)))
      greeting.welcomes.push_back(id);
  }
  if (greeting.welcomes.empty()) return;
  greeting.greeterId = holds(greeting.welcomes, home.greeterId) ? home.greeterId : greeting.welcomes.front();
  reply(greeting);
}

SAMPLE(Packet_C2S_ShowBosomFriend) {
  constexpr int kWifesCard = 11, kIntimatesCard = 12;
  const u32 id = request.beautyId;
  if (!reply.kept<Home>().loves.contains(id)) return;
  const int card = id == reply.kept<Home>().wifeId ? kWifesCard : kIntimatesCard;
  showInChat(reply, request.channel, strf("%d,%u, ,%u,0", card, id, reply.kept<Home>().loves[id].level),
             "[" + BeautyLookups::getGirlProperty(std::to_string(id)).text("name") + "]");
}

SAMPLE(Packet_C2S_BosomFriendNpcInfo) {
  Packet_S2C_BosomFriendNpcInfo met;
  for (const auto& [id, love] : reply.kept<Home>().loves) {
    met.levels += std::to_string(id) + "," + std::to_string(love.points * 256 + love.level) + ";";
  }
  reply(request, met);
}

SAMPLE(Packet_C2S_BosomFriendPersonalInfo) {
  const auto& loves = reply.kept<Home>().loves;
  const Home::Love love = loves.contains(request.beautyId) ? loves.at(request.beautyId) : Home::Love();
  reply(request, request.beautyId, love.level, love.points, 0u, 0u);
}

SAMPLE(Packet_C2S_BosomFriendSearch) {
  reply.lord.wait(Slot::Visit, 600);
  searchOn(reply);
}

SAMPLE(Packet_C2S_BosomFriendAdvancedSearch) {
  auto& search = reply.kept<Home>().search;
  reply.pay(kGold, std::min(search.highSearchesUsed + 2, 20u));
  ++search.highSearchesUsed;
  search.highSearchesLeft -= search.highSearchesLeft > 0;
  searchOn(reply);
}

SAMPLE(Packet_C2S_BosomFriendNpcReward) {
  countTalk(reply);
  std::erase(reply.kept<Home>().search.found, request.personId);
  const XmlRecord reward =
      BeautyLookups::getGirlProperty(std::to_string(request.personId)).child("Event").child("Reward");
  if (reward.integer("multiplyLv")) {
    reply.lord.gain(reward.integer("costType"), reward.integer("value") * reply.lord.cityLevel());
  } else {
    reply.lord.gain(kGift, 1, reward.integer("value"));
  }
  reply(request, request.personId, 1u);
}

SAMPLE(Packet_C2S_BosomFriendTalk) {
  Home& home = reply.kept<Home>();
  const XmlRecord beauty = BeautyLookups::getGirlProperty(std::to_string(request.beautyId));
  if (request.kind == kFarewell) {
    std::erase(home.search.found, request.beautyId);
    return reply.answer<Packet_S2C_BosomFriendTalk>(request.beautyId, 0u, 0u, 0u, 0u, u16{0});
  }
  Home::Love& love = home.loves[request.beautyId];
  if (request.kind == kPlainTalk) {
    countTalk(reply);
    grow(love, beauty, BeautyLookups::getIntimacyScoreById(kSmallTalk));
    reply.answer<Packet_S2C_BosomFriendTalk>(request.beautyId, 1u, kSmallTalk, 0u, 0u, u16{0});
  } else {
    const u32 effect = BeautyLookups::getFamousProperty(request.kind).integer("effect") * request.count;
    reply.payThing(kGift, request.kind, request.count);
    grow(love, beauty, u32(beauty.integer("famousType")) == request.kind ? effect * 6 / 5 : effect);
    reply.answer<Packet_S2C_BosomFriendTalk>(request.beautyId, kGiftGiven, request.kind, 0u, request.count, u16{0});
  }
  reckonLove(reply);
  if (request.beautyId == home.wifeId && int(love.level) >= family::kChildrenFrom) expectChild(reply);
  if (home.wifeId != 0 || love.level < kMarriageFrom) return;
  home.courted = request.beautyId;
  reply.answer<Packet_S2C_BosomFriendMarryPromise>(1u, 0u);
}

const Reclaimed kTalksBack{reclaiming::kBeauties, [](Reply& reply, int uses) {
                             u32& used = reply.kept<Home>().search.talksUsed;
                             used -= std::min<u32>(used, uses);
                             tellBeauties(reply);
                           }};

SAMPLE(Packet_C2S_BosomFriendMarry) {
  Home& home = reply.kept<Home>();
  std::erase(home.intimates, home.wifeId = home.courted);
  reckonLove(reply);
  const XmlRecord wife = BeautyLookups::getGirlProperty(std::to_string(home.wifeId));
  reply(request, 1u, home.wifeId, reply.challengeReport({.enemy = wife.text("name")}));
}

SAMPLE(Packet_C2S_BosomFriendDearWith) {
  Home& home = reply.kept<Home>();
  std::erase(home.intimates, request.beautyId);
  Home::Love& love = home.loves[request.beautyId];
  switch (request.kind) {
    case kBecomeIntimate: home.intimates.push_back(request.beautyId); break;
    case kPaidParting: reply.pay(kGold, 100); break;
    case kReset: reset(reply, request.beautyId); break;
    default: love.level -= love.level > 0;
  }
  reckonLove(reply);
  reply(request, request.beautyId, request.kind);
}

SAMPLE(Packet_C2S_BosomFriendDivorce) {
  constexpr u32 kPlain = 0, kLevelsLost = 5;
  reply.pay(kGold, request.mode == kPlain ? 200 : 700);
  Home& home = reply.kept<Home>();
  Home::Love& love = home.loves[std::exchange(home.wifeId, 0)];
  love = {love.level - (request.mode == kPlain ? std::min(love.level, kLevelsLost) : 0), 0};
  reckonLove(reply);
  reply(request);
}

SAMPLE(Packet_C2S_BosomFriendWifeReset) {
  Home& home = reply.kept<Home>();
  reset(reply, std::exchange(home.wifeId, 0));
  reckonLove(reply);
  reply(request, 1u);
}
