// The tavern: the same few visitors take turns, and every talk succeeds.

#include "config/lookups/store_lookups.h"
#include "generals/tavern/rules.h"
#include "host/server/samples/daily_hub.h"
#include "host/server/samples/generals_epiphany.h"
#include "host/server/samples/generals_recruit.h"
#include "host/server/samples/generals_training.h"
#include "protocol/general_soul.h"
#include "protocol/requests/account.h"
#include "protocol/requests/city.h"
#include "protocol/requests/generals.h"
#include "protocol/tavern.h"
#include "protocol/training.h"

namespace {

constexpr int kFirstPoints = 43, kSoldierPoints = 46;
constexpr u8 kRewardNpc = 1, kGeneral = 2, kAttributeNpc = 3, kSpecial = 5, kEmptySeat = 255;
constexpr u32 kSpecialGuest = 113, kFreeTalks = 6, kCities = 3;

const std::vector<TavernNpcInfo> kRounds[] = {
    {{kRewardNpc, 11}, {kAttributeNpc, 106}, {kGeneral, 13}},
    {{kAttributeNpc, 105}, {kRewardNpc, 12}, {kAttributeNpc, 108}},
    {{kGeneral, 22}, {kAttributeNpc, 107}, {kAttributeNpc, 109}},
};

struct Tavern {
  Packet_S2C_TavernLoadTavernInfo info = opening();
  Packet_S2C_TavernFreeExpireTime used;
  size_t round = 0;

  static Packet_S2C_TavernLoadTavernInfo opening() {
    Packet_S2C_TavernLoadTavernInfo info;
    info.progress = 60;
    info.cityId = 1;
    info.immortals = {{kSpecialGuest, 37, 0}};
    info.npcs = kRounds[0];
    return info;
  }

  void nextRound(u32 progress) {
    info.npcs = kRounds[++round % std::size(kRounds)];
    info.progress += progress;
  }

  void seeOff(Reply& reply, u32 id) {
    if (info.talkTimes >= kFreeTalks) reply.pay(kGold, std::min<u32>(5 * (info.talkTimes + 1 - kFreeTalks), 50));
    reply.lord.character.talkCount = ++info.talkTimes;
    for (TavernNpcInfo& visitor : info.npcs) {
      if (visitor.npcId == id) visitor = {kEmptySeat, ~u32{0}};
    }
  }
};

// The points that no general has got yet, by the attribute that they raise.
int bankOf(u32 attribute) { return attribute == 7 ? kSoldierPoints : kFirstPoints + attribute - 27; }

// The game adds the points by itself, so his record with the new soldiers goes out before.
u32 addPoints(Reply& reply, u32 generalId, u32 kind, u32 points) {
  SGeneralInfo* general = reply.lord.general(generalId);
  if (!general) return 0;
  const size_t slot = kind == 29 ? 1 : kind == 27 ? 2 : kind == 28 ? 3 : 0;
  if (slot == 0) {
    general->soldierMax += points;
    fillUp(*general);
    reply.general(generalId);
  }
  return general->tavernAttrPoints[slot] += points;
}

}  // namespace

VETERAN {
  for (auto [attribute, points] : {std::pair{27u, 6}, {28u, 4}, {7u, 1250}}) lord.gain(bankOf(attribute), points);
}

SAMPLE(Packet_C2S_loadTavernInfo) {
  Tavern& tavern = reply.kept<Tavern>();
  if (reply.lord.general(StoreLookups::getGameNPCDialog(kSpecialGuest).integer("generalLink")))
    tavern.info.immortals.front().immortalState = 1;
  reply.answer<Packet_S2C_TavernFreeExpireTime>(tavern.used);
  reply.answer<Packet_S2C_TavernLoadTavernInfo>(tavern.info);
  const auto banked = [&](u32 attribute) { return i32(reply.lord.owns(bankOf(attribute))); };
  reply.answer<Packet_S2C_GeneralSoulTavernAttri>(banked(27), banked(28), banked(29), banked(7));
}

SAMPLE(Packet_C2S_lookForOtherCity) {
  Tavern& tavern = reply.kept<Tavern>();
  if (tavern.used.looksUsed >= u32(generals::freeLooksADay(reply.lord.cityLevel()))) reply.pay(kGold, 10);
  ++tavern.used.looksUsed;
  tavern.nextRound(5);
  Packet_S2C_TavernLookForOtherCity city;
  city.progress = tavern.info.progress;
  city.cityId = tavern.info.cityId = tavern.info.cityId % kCities + 1;
  city.npcs = tavern.info.npcs;
  reply.answer<Packet_S2C_TavernFreeExpireTime>(tavern.used);
  reply(city);
}

SAMPLE(Packet_C2S_InviteForDrink) {
  Tavern& tavern = reply.kept<Tavern>();
  if (tavern.used.invitesUsed >= u32(generals::freeInvitesADay(reply.lord.cityLevel()))) reply.pay(kGold, 50);
  ++tavern.used.invitesUsed;
  tavern.nextRound(20);
  Packet_S2C_TavernInviteForDrink guests;
  guests.progress = tavern.info.progress;
  guests.npcs = tavern.info.npcs;
  reply.answer<Packet_S2C_TavernFreeExpireTime>(tavern.used);
  reply(guests);
}

SAMPLE(Packet_C2S_TavernRequestImmortal) {
  auto& info = reply.kept<Tavern>().info;
  Packet_S2C_TavernRequestImmortal guests;
  guests.progress = info.progress = 0;
  const bool serves = info.immortals.front().immortalState != 0;
  guests.npcs = info.npcs = {serves ? TavernNpcInfo{kAttributeNpc, 108} : TavernNpcInfo{kSpecial, kSpecialGuest},
                             {kAttributeNpc, 109},
                             {kRewardNpc, 11}};
  reply(guests);
}

// An attribute NPC stays until his points are given.
SAMPLE(Packet_C2S_TavernTalkWithNpc) {
  Tavern& tavern = reply.kept<Tavern>();
  if (request.visitorKind != kAttributeNpc) tavern.seeOff(reply, request.visitorId);
  if (request.visitorKind == kRewardNpc) {
    reply.grant(StoreLookups::getGameNPCDialog(request.visitorId), Show::Levy);
  }
  reply.answer<Packet_S2C_TavernTalkWithNpc>(u8{0}, i16(tavern.info.talkTimes), request.visitorKind, request.visitorId);
  if (request.visitorKind == kGeneral && presentNumber(reply.lord, request.visitorId) == 0)
    reply.answer<Packet_S2C_AddCruitedGenaral>(request.visitorId);
  if (request.visitorKind == kSpecial) {
    reply.answer<Packet_S2C_ExtraTavernGeneralState>(u8{1}, request.visitorId, u32{0});
    TavernImmortalNpcInfo& guest = tavern.info.immortals.front();
    ++guest.visitTimes;
    guest.immortalState = 1;
    const u32 general = StoreLookups::getGameNPCDialog(request.visitorId).integer("generalLink");
    reply.kept<SpecialGenerals>().guests.insert(general);
    reply.answer<Packet_S2C_AddCruitedGenaral>(general);
  }
}

SAMPLE(Packet_C2S_TavernAllocatePoints) {
  Tavern& tavern = reply.kept<Tavern>();
  tavern.seeOff(reply, request.npcId);
  const XmlRecord grant = StoreLookups::getGameNPCDialog(request.npcId).child("Effect").child("Attr");
  const u8 kind = grant.integer("effectType");
  reply.answer<Packet_S2C_TavernAllocatePoints>(request.generalId, kind,
                                                addPoints(reply, request.generalId, kind, grant.integer("effectValue")),
                                                tavern.info.talkTimes);
}

SAMPLE(Packet_C2S_TavernAttriAdd) {
  reply.pay(bankOf(request.pointKind), request.amount);
  addPoints(reply, request.generalId, request.pointKind, request.amount);
  reply(request, request.generalId, request.pointKind, request.amount);
}

const Reclaimed kTalksBack{reclaiming::kTalks, [](Reply& reply, int uses) {
                             reply.lord.character.talkCount = reply.kept<Tavern>().info.talkTimes = kFreeTalks - uses;
                           }};
