// Rolling a general's kinds of soldier anew.

#include "config/lookups/store_lookups.h"
#include "host/server/sample.h"
#include "host/server/samples/looks.h"
#include "protocol/requests/generals.h"

namespace {

constexpr std::pair<u16, u16> kRolls[] = {{7, 8}, {91, 10}, {145, 6}, {2, 5}};  // 91 and 145 are skins

struct Rolls {
  u32 made = 0;
};

}  // namespace

SAMPLE(Packet_C2S_RebuildSoldier) {
  SGeneralInfo* general = reply.lord.general(request.generalId);
  if (!general) return;
  Lord& lord = reply.lord;
  const bool isFree = lord.freeRebuilds > 0;
  reply.pay(kGold, (isFree ? 0 : std::min(5 * (lord.paidRebuilds + 1), 20u)) + (general->soldierLock ? 80 : 0));
  isFree ? void(--lord.freeRebuilds) : void(++lord.paidRebuilds);
  auto [first, second] = kRolls[reply.kept<Rolls>().made++ % std::size(kRolls)];
  if (general->soldierLock) second = general->soldierLock;
  general->rebuildSoldierId1 = first;
  general->rebuildSoldierId2 = second;
  reply.answer<Packet_S2C_RebuildSoldierIds>(request.generalId, first, second);
}

SAMPLE(Packet_C2S_RebuildSoldier_Res) {
  SGeneralInfo* general = reply.lord.general(request.generalId);
  if (!general || general->rebuildSoldierId1 == 0)
    return reply.answer<Packet_S2C_RebuildRes>(request.generalId, u8{1}, u16{0}, u16{0});
  const bool firstLeads = general->activeSoldierId == general->soldierId1;
  general->soldierId1 = std::exchange(general->rebuildSoldierId1, 0);
  general->soldierId2 = std::exchange(general->rebuildSoldierId2, 0);
  general->activeSoldierId = firstLeads ? general->soldierId1 : general->soldierId2;
  auto& skins = reply.kept<OwnedLooks>().soldierSkins;
  if (StoreLookups::getSoldierInfo(general->soldierId1).integer("isSkin") &&
      !std::ranges::count(skins, general->soldierId1))
    skins.push_back(general->soldierId1);
  reply.answer<Packet_S2C_RebuildRes>(request.generalId, u8{0}, u16(general->soldierId1), u16(general->soldierId2));
}

SAMPLE(Packet_C2S_GeneralSetSoldierLock) {
  if (SGeneralInfo* general = reply.lord.general(request.generalId)) {
    general->soldierLock = request.unlock ? 0 : request.soldierType;
  }
  reply(request, request.generalId, request.soldierType, request.unlock);
}
