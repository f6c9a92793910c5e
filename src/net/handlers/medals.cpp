#include "protocol/medals.h"

#include "config/fight_power.h"
#include "net/handlers/rows.h"
#include "platform/log.h"
#include "protocol/requests/player.h"
#include "state/containers.h"
#include "state/events.h"
#include "state/globel_value.h"
#include "state/wearer.h"

namespace Handlers {

namespace {

bool isSlot(u8 slot) { return slot >= 1 && slot <= GlobelValue::newMedalPos.size(); }

void addMedal(const MedalInfo& medal) { GlobelValue::medalList.push_back(new MedalInfo(medal)); }

MedalInfo* firstMedal(u16 medalId) { return findBy(GlobelValue::medalList, &MedalInfo::medalId, i16(medalId)); }

void dropMedal(u16 medalId) {
  MedalInfo* medal = firstMedal(medalId);
  eraseFirst(GlobelValue::medalList, medal);
  delete medal;
}

void indexMedals() {
  GlobelValue::medalMap.clear();
  for (MedalInfo* medal : GlobelValue::medalList) GlobelValue::medalMap[medal->medalId] = medal;
}

void sortMedals() {
  std::stable_sort(GlobelValue::medalList.begin(), GlobelValue::medalList.end(), GlobelValue::medalComp);
}

void setSlotOf(i32 medalId, u8 slot) {
  if (MedalInfo* medal = findOwned(GlobelValue::medalMap, i16(medalId))) medal->slot = slot;
}

void takeOff(i32 medalId) {
  setSlotOf(medalId, 0);
  std::replace(GlobelValue::newMedalPos.begin(), GlobelValue::newMedalPos.end(), medalId, 0);
}

// The medal that was in the slot goes to where the new one came from: another slot, or the shelf.
void putOn(i32 medalId, u8 slot) {
  auto& worn = GlobelValue::newMedalPos;
  const i32 displaced = worn[slot - 1];
  const auto from = std::find(worn.begin(), worn.end(), medalId);
  if (from != worn.end()) *from = displaced;
  if (displaced != 0) setSlotOf(displaced, from == worn.end() ? 0 : u8(from - worn.begin() + 1));
  worn[slot - 1] = medalId;
  setSlotOf(medalId, slot);
}

void countMedals() { addPower(FightPower::medalAboutFightForce()); }

}  // namespace

ON(medal_info, Packet_S2C_MedalInfo) {
  clearOwned(GlobelValue::medalList);
  GlobelValue::medalPos = {};
  GlobelValue::newMedalPos = {};
  GlobelValue::s_totalMedalNum = m.slotCount;
  GlobelValue::s_medalCdTime = m.cdTime;
  for (const auto& medal : m.firstMedals) addMedal({i16(medal.medalId), medal.slot, i32(medal.progress), 0});
  for (const auto& medal : m.secondMedals) addMedal({i16(medal.medalId), medal.slot, 0, i16(medal.level)});
  for (const MedalInfo* medal : GlobelValue::medalList) {
    if (isSlot(medal->slot)) GlobelValue::newMedalPos[medal->slot - 1] = u16(medal->medalId);
  }
  indexMedals();
  sortMedals();
}

ON(medal_handle, Packet_S2C_HandleMedal) {
  const auto slot = u8(m.slot);
  if (slot == 0) takeOff(m.medalId);
  if (isSlot(slot)) putOn(m.medalId, slot);
  countMedals();
}

ON_QUIET(medal_get, Packet_S2C_GetMedal) {
  GlobelValue::s_getMedal = m;
  logDebug("medalId=%d", m.medalId);
  raiseFlag(cmd);
  Packet_C2S_LoadMedalInfo().send();
  events::post(events::kMedalObtained);
}

KEEP_THEN(medal_Combine, medalCombine) {
  dropMedal(m.medalIdA);
  dropMedal(m.medalIdB);
  addMedal({i16(m.newMedalId), 0, 0, 1});
  sortMedals();
  indexMedals();
  countMedals();
}

KEEP_THEN(medal_Intensify, medalIntensify) {
  if (MedalInfo* medal = firstMedal(m.medalId)) medal->level = i16(m.level);
  countMedals();
}

KEEP_THEN(medal_rebuild, s_medalRebuild) {
  GlobelValue::s_medalCdTime = m.cdTime;
  if (MedalInfo* medal = firstMedal(m.medalId)) medal->level = i16(m.level);
  countMedals();
}

// Else he could buy it again until the list has come anew.
KEEP_THEN(medal_Buy, s_buyMedal) {
  if (m.result == m.kBought) setSlotOf(m.medalId, 0);
}

ON(buy_Medal_Pos, Packet_S2C_BuyMedalPos) { GlobelValue::s_totalMedalNum = m.slotCount; }

}  // namespace Handlers
