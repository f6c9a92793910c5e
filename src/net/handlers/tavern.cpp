// The tavern.

#include "protocol/tavern.h"
#include "config/fight_power.h"
#include "config/texts.h"
#include "net/handlers/rows.h"
#include "protocol/character.h"
#include "protocol/general.h"
#include "protocol/result.h"
#include "state/containers.h"
#include "state/events.h"
#include "state/generals.h"
#include "state/globel_value.h"
#include "state/wearer.h"

namespace Handlers {

namespace {

// A general's tavern points of one attribute kind; null for an unknown kind or a general who is not in the roster.
u32* pointsOf(u32 generalId, u32 attrKind) {
  constexpr u32 kKinds[] = {7, 29, 27, 28};
  SGeneralInfo* general = roster::findListed(generalId);
  for (size_t i = 0; general && i < std::size(kKinds); ++i) {
    if (kKinds[i] == attrKind) return &general->tavernAttrPoints[i];
  }
  return nullptr;
}

// The talks made today. The login tells them in the character record, the tavern in its own.
void setTalks(i64 made) {
  GlobelValue::s_tavernLoadTavernInfo.talkTimes = u32(std::max<i64>(made, 0));
  GlobelValue::charInfo.talkCount = u8(std::clamp<i64>(made, 0, UINT8_MAX));
}

}  // namespace

KEEP_THEN(tavern_Load_Tavern_Info, s_tavernLoadTavernInfo) { setTalks(m.talkTimes); }
KEEP(tavern_Look_For_Other_City, s_tavernLookForOtherCity)
KEEP(tavern_Invite_For_Drink, s_tavernInviteForDrink)
KEEP(tavern_Free_Expire_Time, s_tavernFreeExpireTime)
KEEP(tavern_Request_Immortal, s_tavernRequestImmortal)

ON(tavern_flash_res, Packet_S2C_TavernFlashRes) {
  GlobelValue::charInfo.tavernRefreshCount = m.flashCount;
  GlobelValue::charInfo.tavernRefreshValue = m.flashValue;
}

ON_QUIET(tavern_task_res, Packet_S2C_TavernTalkRes) {
  if (m.result != 0) return;
  setTalks(m.talkCount);
  raiseFlag(cmd);
}

KEEP_THEN(tavern_Talk_With_Npc, s_tavernTalkWithNpc) {
  constexpr TavernNpcInfo kEmptySeat{255, kNoId};
  if (auto* guest = findBy(GlobelValue::s_tavernLoadTavernInfo.npcs, &TavernNpcInfo::npcId, m.npcId))
    *guest = kEmptySeat;
  setTalks(m.talkTimes);
}

KEEP_THEN(tavern_Allocate_Points, s_tavernAllocatePoints) {
  if (u32* points = pointsOf(m.generalId, m.attrKind)) *points = m.points;
  addPower(FightPower::soliderAboutFightForce(int(m.generalId)));
  setTalks(m.talkTimes);
}

KEEP_THEN(tavern_Attri_Add, s_tavernAttriAdd) {
  u32* points = pointsOf(m.generalId, m.attrKind);
  if (!points) return;
  *points += m.points;
  addPower(FightPower::soliderAboutFightForce(int(m.generalId)));
  if (const auto pool = GlobelValue::s_mapGeneralAttAdd.find(m.attrKind);
      pool != GlobelValue::s_mapGeneralAttAdd.end()) {
    pool->second = static_cast<i32>(std::max<i64>(pool->second - i64{m.points}, 0));
  }
}

KEEP_THEN(extra_tavern_general_state, s_extraTavernGeneralState) {
  auto& immortals = GlobelValue::s_tavernLoadTavernInfo.immortals;
  TavernImmortalNpcInfo* visited = findBy(immortals, &TavernImmortalNpcInfo::generalId, m.generalId);
  if (!visited) visited = &immortals.emplace_back(TavernImmortalNpcInfo{.generalId = m.generalId});
  visited->immortalState = (visited->immortalState & ~0xffu) | m.immortalState;
  ++visited->visitTimes;
  if (m.immortalState == 0)
    events::post(events::kToast, events::Toast{gameText("dialog.tavern.special.fail"), "0x00ff00"});
  events::post(events::kSpecialGeneralsChanged);
}

}  // namespace Handlers
