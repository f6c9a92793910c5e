// A general's kinds of soldier: which one leads, upgrades, reinforcement and skins.

#include "config/lookups/army_lookups.h"
#include "config/lookups/store_lookups.h"
#include "generals/soldiers/reinforced_kinds.h"
#include "host/server/samples/generals_upbringing.h"
#include "host/server/samples/looks.h"
#include "protocol/requests/generals.h"
#include "protocol/skin.h"

namespace {

constexpr u32 kGuards = 141, kFlyingCorps = 143, kWhiteHorses = 151, kCrossbows = 161, kTowers = 171, kSages = 181;
constexpr u8 kLeadingSoldier = 7;

void giveSoldiers(SGeneralInfo* general, u32 first, u32 second) {
  if (!general) return;
  general->activeSoldierId = general->activeSoldierId == general->soldierId1 ? first : second;
  if (general->soldierLock == general->soldierId1) general->soldierLock = first;
  general->soldierId1 = first;
  general->soldierId2 = second;
}

void replaceSoldier(SGeneralInfo* general, u32 from, u32 to) {
  if (!general) return;
  for (u32* place : {&general->soldierId1, &general->soldierId2, &general->activeSoldierId, &general->soldierLock}) {
    if (*place == from) *place = to;
  }
}

u32 plainKindOf(u32 skin) { return StoreLookups::getSoldierInfo(skin).integer("connectSoldier"); }

// Soldiers of this kind come to him in the skin that he has chosen for them.
u32 lookOf(Lord& lord, u32 generalId, u32 kind) {
  const auto& worn = upbringingOf(lord, generalId).soldierSkins;
  const auto skin = std::ranges::find(worn, kind, plainKindOf);
  return skin == worn.end() ? kind : *skin;
}

}  // namespace

VETERAN {
  giveSoldiers(lord.general(3), kGuards, kWhiteHorses);
  giveSoldiers(lord.general(4), kFlyingCorps, kWhiteHorses);
  upbringingOf(lord, 4).reinforced = "141,143";
}

SAMPLE(Packet_C2S_SetGenaralBattleSoldier) {
  if (SGeneralInfo* general = reply.lord.general(request.generalId)) general->activeSoldierId = request.soldierId;
  reply(request, u8{1}, request.generalId, kLeadingSoldier, request.soldierId);
}

SAMPLE(Packet_C2S_TransferSoldier) {
  SGeneralInfo* general = reply.lord.general(request.generalId);
  if (!general) return;
  constexpr u32 kBestOfType[] = {kGuards, kWhiteHorses, kCrossbows, kTowers, kSages};
  const size_t type = StoreLookups::getSoldierInfo(general->soldierId1).integer("type") - 1;
  if (type >= std::size(kBestOfType)) return;
  u32 best = kBestOfType[type];
  const auto stronger = ArmyLookups::getReinforcedSoldierIds();
  for (int kind : generals::reinforcedKinds(upbringingOf(reply.lord, request.generalId).reinforced))
    if (u32(kind) == best) best = stronger.at(kind);
  ++general->transferTimes;
  giveSoldiers(general, lookOf(reply.lord, request.generalId, best), general->soldierId2);
  reply(request, u8{0}, u8{0}, request.generalId, general->soldierId1, general->soldierId2);
}

SAMPLE(Packet_C2S_ReinforcedSoldierInfo) {
  Packet_S2C_ReinforcedSoldierInfo info;
  info.generalId = request.generalId;
  info.soldiers = upbringingOf(reply.lord, request.generalId).reinforced;
  reply(info);
}

SAMPLE(Packet_C2S_ReinforcedSoldier) {
  const u32 base = request.baseSoldierId, stronger = ArmyLookups::getReinforcedSoldierIds()[base];
  for (XmlRecord need : ArmyLookups::getReinforcedMaterials(base))
    reply.payThing(practice::stock::kMaterial, need.ident(), need.integer("num"));
  upbringingOf(reply.lord, request.generalId).reinforced += "|" + std::to_string(base) + "," + std::to_string(stronger);
  const u32 look = lookOf(reply.lord, request.generalId, stronger);
  replaceSoldier(reply.lord.general(request.generalId), base, look);
  reply(request, request.generalId, base, stronger, look);
}

SAMPLE(Packet_C2S_GeneralExtraSoldierSkinsInfo) {
  Packet_S2C_GeneralExtraSoldierSkinsInfo worn;
  worn.ownerValue = request.generalId;
  worn.soldierSkinIds = upbringingOf(reply.lord, request.generalId).soldierSkins;
  reply(worn);
  Packet_S2C_GeneralExtraSoldierAllSkinsInfo owned;
  owned.soldierSkinIds = reply.kept<OwnedLooks>().soldierSkins;
  reply(owned);
}

// It takes the place of another one for the same soldiers.
void wearSoldierSkin(Reply& reply, u32 generalId, u32 skin) {
  const u32 plain = plainKindOf(skin);
  auto& worn = upbringingOf(reply.lord, generalId).soldierSkins;
  const auto former = std::ranges::find(worn, plain, plainKindOf);
  const u32 before = former == worn.end() ? 0 : *former;
  std::erase(worn, before);
  worn.push_back(skin);
  for (u32 kind : {plain, before})
    if (kind) replaceSoldier(reply.lord.general(generalId), kind, skin);
  reply.answer<Packet_S2C_GeneralExtraSoldierACTIVESkin>(generalId, skin, before, before, u32{1});
}

SAMPLE(Packet_C2S_GeneralExtraSoldierActiveSkin) { wearSoldierSkin(reply, request.generalId, request.skinSoldierId); }

SAMPLE(Packet_C2S_GeneralExtraSoldierUnActiveSkin) {
  const u32 skin = request.skinSoldierId;
  std::erase(upbringingOf(reply.lord, request.generalId).soldierSkins, skin);
  replaceSoldier(reply.lord.general(request.generalId), skin, plainKindOf(skin));
  reply.answer<Packet_S2C_GeneralExtraSoldierACTIVESkin>(request.generalId, plainKindOf(skin), skin, skin, u32{0});
}
