#include "protocol/medals.h"
#include "config/lookups/store_lookups.h"
#include "config/medal_power.h"
#include "config/xml_config.h"
#include "host/server/samples/chat.h"
#include "host/server/samples/guide.h"
#include "medals/rules.h"
#include "platform/log.h"
#include "protocol/requests/campaign.h"
#include "protocol/requests/chat.h"
#include "protocol/requests/player.h"
#include "state/containers.h"

namespace {

constexpr u8 kOnOffer = 255;

struct Cabinet {
  u32 slots = 5, demotionFreeAt = 0;
  std::vector<MedalInfo> medals;

  MedalInfo* find(u32 id) { return findBy(medals, &MedalInfo::medalId, id); }
};

void reckonWorn(Reply& reply) {
  std::vector<MedalInfo> worn = reply.kept<Cabinet>().medals;
  std::erase_if(worn, [&](const MedalInfo& medal) {
    return medal.slot == 0 || medal.slot == kOnOffer || reply.lord.cityLevel() < medal_power::kFromCityLevel;
  });
  reply.lord.bonuses.medalRate = medal_power::rateOf(worn);
  reply.lord.bonuses.medalValue = medal_power::valueOf(worn);
  u32& levels = reply.kept<PowerLevels>().medals = 0;
  for (const MedalInfo& medal : worn) levels += medal.level;
}

}  // namespace

VETERAN {
  lord.kept<Cabinet>().medals = {{1, 0}, {2, kOnOffer, 100}, {3, kOnOffer, 90}, {4, 0}, {5, 2}, {103, 1, 0, 9}};
}

AT_LOGIN { reckonWorn(reply); }

SAMPLE(Packet_C2S_LoadMedalInfo) {
  const Cabinet& cabinet = reply.kept<Cabinet>();
  Packet_S2C_MedalInfo all;
  all.slotCount = cabinet.slots;
  all.cdTime = cabinet.demotionFreeAt;
  for (const MedalInfo& medal : cabinet.medals) {
    if (medal.level == 0) all.firstMedals.push_back({u16(medal.medalId), medal.slot, u32(medal.progress)});
    if (medal.level > 0) all.secondMedals.push_back({u16(medal.medalId), u16(medal.level), medal.slot});
  }
  reply(all);
}

// The first reward of an achievement comes with a medal.
SAMPLE(Packet_C2S_DrawAchievementReward) {
  constexpr i16 kHonour = 3;
  Cabinet& cabinet = reply.kept<Cabinet>();
  const MedalInfo* known = cabinet.find(kHonour);
  if (known && known->slot != kOnOffer) return;
  upsert(cabinet.medals, &MedalInfo::medalId, {kHonour});
  reply.answer<Packet_S2C_GetMedal>(u32{kHonour});
}

SAMPLE(Packet_C2S_HandleMedal) {
  for (MedalInfo& medal : reply.kept<Cabinet>().medals) {
    if (medal.slot == request.slot) medal.slot = 0;
    if (u32(medal.medalId) == request.medalId) medal.slot = request.slot;
  }
  reckonWorn(reply);
  reply(request, request.medalId, request.slot);
}

SAMPLE(Packet_C2S_BuyMedalPos) {
  reply.pay(kGold, medals::slotOffer(reply.kept<Cabinet>().slots).price);
  reply(request, ++reply.kept<Cabinet>().slots);
}

SAMPLE(Packet_C2S_BuyMedal) {
  const MedalInfo* offered = reply.kept<Cabinet>().find(request.medalId);
  reply.pay(kGold, medals::priceOf(request.medalId, offered ? offered->progress : 0));
  upsert(reply.kept<Cabinet>().medals, &MedalInfo::medalId, {i16(request.medalId)});
  reply(request, request.medalId, u8{1});
}

SAMPLE(Packet_C2S_MedalCombine) {
  reply.pay(kFeats, 1000);
  Cabinet& cabinet = reply.kept<Cabinet>();
  const u16 made = StoreLookups::getXMLRootData(XML_NAME::SeniorMedal2)
                       .children("SeniorMedal")
                       .find("mm1", request.firstMedalId, "mm2", request.secondMedalId)
                       .ident();
  for (u16 used : {request.firstMedalId, request.secondMedalId}) eraseEntry(cabinet.medals, cabinet.find(used));
  cabinet.medals.push_back({i16(made), 0, 0, 1});
  reckonWorn(reply);
  reply(request, request.firstMedalId, request.secondMedalId, made);
}

SAMPLE(Packet_C2S_MedalIntensify) {
  MedalInfo* medal = reply.kept<Cabinet>().find(request.medalId);
  if (!medal) return;
  const XmlRecord step = StoreLookups::getJunYinEXPById(medal->level);
  reply.pay(kFeats, step.integer("exp"));
  if (request.payGold) {
    reply.pay(kGold, 30);
    reply.lord.gain(kFeats, step.integer("retrn"));
  }
  ++medal->level;
  reckonWorn(reply);
  reply(request, request.medalId, u16(medal->level));
}

SAMPLE(Packet_C2S_MedalRebuild) {
  Cabinet& cabinet = reply.kept<Cabinet>();
  MedalInfo* medal = cabinet.find(request.medalId);
  if (!medal) return;
  const u32 returned = StoreLookups::getJunYinEXPByLevel(std::exchange(medal->level, 1)) * 85 / 100;
  reply.lord.character.feats += returned;
  reckonWorn(reply);
  reply(request, request.medalId, u16{1}, returned, cabinet.demotionFreeAt = reply.now() + 30);
}

SAMPLE(Packet_C2S_ShowMedal) {
  if (const MedalInfo* medal = reply.kept<Cabinet>().find(request.medalId))
    showInChat(reply, request.channel, strf("25,%u,%d", medal->medalId, medal->level));
}
