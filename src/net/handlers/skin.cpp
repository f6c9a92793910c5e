// Skins of soldiers and of generals.

#include "protocol/skin.h"
#include "config/lookups/reward_lookups.h"
#include "config/lookups/store_lookups.h"
#include "config/texts.h"
#include "net/handlers/rows.h"
#include "protocol/general.h"
#include "protocol/requests/generals.h"
#include "state/containers.h"
#include "state/events.h"
#include "state/general_data.h"
#include "state/generals.h"
#include "state/globel_value.h"

namespace Handlers {

namespace {

enum SkinAction : u32 { kTakenOff = 0, kPutOn = 1 };

// 0 is no soldier type: an empty place stays empty.
void replaceSoldier(u32& place, u32 from, u32 to) {
  if (place != 0 && place == from) place = to;
}

// What a skin that was already owned has been turned into, as "name*count,name*count".
std::string rewardsInPlaceOf(u32 skinId) {
  std::string text;
  for (XmlRecord row : XmlRecord(GeneralData::getGeneralSkinInfo(static_cast<int>(skinId))).children("Reward")) {
    const auto reward = RewardLookups::getRewardIconPathAndNameAndCount1(row.integer("costType"), row.integer("value"),
                                                                         row.integer("num"));
    text += (text.empty() ? "" : ",") + reward[1] + "*" + reward[2];
  }
  return text;
}

}  // namespace

KEEP(generalextrasoldierskinsinfo, s_generalExtraSoldierSkinsInfo)
KEEP(soldier_skins_chest_use, s_soldierSkinsChestUse)
KEEP(generalextrasoldierallskinsinfo, s_generalExtraSoldierAllSkins)

KEEP_THEN(generalextrasoldieractiveskin, s_generalExtraSoldierActiveSkin) {
  auto& worn = GlobelValue::s_generalExtraSoldierSkinsInfo.soldierSkinIds;
  SGeneralInfo* general = roster::findGeneral(m.generalId);
  if (m.action == kTakenOff) {
    eraseFirst(worn, m.oldSoldierId);
    if (!general) return;
    replaceSoldier(general->soldierId1, m.oldSoldierId, m.newSoldierId);
    replaceSoldier(general->soldierId2, m.oldSoldierId, m.newSoldierId);
    replaceSoldier(general->activeSoldierId, m.oldActiveSoldierId, m.newSoldierId);
    replaceSoldier(general->soldierLock, m.oldSoldierId, m.newSoldierId);
  } else if (m.action == kPutOn) {
    if (!holds(worn, m.newSoldierId)) worn.push_back(m.newSoldierId);
    if (m.oldSoldierId != 0) eraseFirst(worn, m.oldSoldierId);
    if (!general) return;
    const u32 plainSoldier = StoreLookups::getSoldierInfo(static_cast<int>(m.newSoldierId)).integer("connectSoldier");
    for (u32* place : {&general->soldierId1, &general->soldierId2, &general->activeSoldierId, &general->soldierLock}) {
      replaceSoldier(*place, plainSoldier, m.newSoldierId);
      replaceSoldier(*place, m.oldSoldierId, m.newSoldierId);
    }
  }
}

ON_QUIET(generalExtraSkinActive, Packet_S2C_ExtraGeneralSkinActivite) {
  GeneralData::s_extraGeneralSkinActive = m;
  raiseFlag(cmd);
  if (m.isNew) {
    auto& owned = GeneralData::s_extraGeneralAllSkinList.skinIds;
    if (!holds(owned, m.skinId)) owned.push_back(m.skinId);
    return events::post(events::kSkinGained, m.skinId);
  }
  events::post(events::kToast,
               events::Toast{gameText("allactivity.haixian.exchange.text5", rewardsInPlaceOf(m.skinId)), "0x00ff00"});
}

ON(generalExtraSkinUse, Packet_S2C_ExtraGeneralSkinUse) {
  GeneralData::s_extraGeneralSkinUse = m;
  Packet_C2S_ExtraGeneralSkinList request;
  request.generalId = m.generalId;
  request.send();
}

ON_QUIET(generalExtraSkinList, Packet_S2C_ExtraGeneralSkinList) {
  GeneralData::s_extraGeneralSkinList[m.generalId] = m;
  raiseFlag(cmd);
  events::post(events::kSkinListCame);
}

ON(generalExtraSkinLink, Packet_S2C_ExtraGeneralSkinLink) { GeneralData::s_extraGeneralSkinLink = m; }
ON(generalExtraAllSkinList, Packet_S2C_ExtraGeneralAllSkinList) { GeneralData::s_extraGeneralAllSkinList = m; }

}  // namespace Handlers
