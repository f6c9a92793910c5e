// Wearing, locking and intensifying pieces of equipment.

#include "config/colours.h"
#include "config/fight_power.h"
#include "config/lookups/equipment_lookups.h"
#include "config/lookups/store_lookups.h"
#include "config/texts.h"
#include "config/warehouse_counters.h"
#include "net/handlers/rows.h"
#include "platform/log.h"
#include "protocol/bag.h"
#include "state/bag.h"
#include "state/containers.h"
#include "state/cooldowns.h"
#include "state/events.h"
#include "state/generals.h"
#include "state/globel_value.h"
#include "state/item_tools.h"
#include "state/wearer.h"

namespace Handlers {

using namespace bag;

namespace {

enum ChangeResult : u8 { kPutOn = 0, kTakenOff = 2 };

void takeOff(ItemData& item) {
  item.generalId = 0;
  WarehouseCounters::increaseWareHouse(item.itemId);
}

// What a general wears, by item type.
using Outfit = std::array<ItemData*, ItemType::kBattleFlag + 1>;

Outfit outfitOf(u32 generalId) {
  Outfit outfit{};
  for (ItemData* item : GlobelValue::getGeneralItems(generalId)) {
    const size_t type = StoreLookups::getItemInfo(item->itemId).integer("type");
    if (type < outfit.size()) outfit[type] = item;
  }
  return outfit;
}

// His new attributes have come before the answer.
void countOutfit(u32 generalId) { addPower(FightPower::equipAboutFightForce(int(generalId))); }

void swapOutfits(i32 leftId, i32 rightId, bool withFlags) {
  if (leftId <= 0 || rightId <= 0 || !roster::findGeneral(leftId) || !roster::findGeneral(rightId)) {
    return logDebug("exchange_item maybe has something wrong");
  }
  const Outfit left = outfitOf(leftId), right = outfitOf(rightId);
  for (size_t type = 0; type < left.size(); ++type) {
    if (type == ItemType::kBattleFlag && !withFlags) continue;
    if (left[type]) left[type]->generalId = static_cast<u16>(rightId);
    if (right[type]) right[type]->generalId = static_cast<u16>(leftId);
  }
  for (i32 general : {leftId, rightId}) countOutfit(general);
}

void announceIntensify(u32 outcome, XmlRecord kind) {
  constexpr std::pair<const char*, const char*> kOutcomes[] = {
      {"dialog.intensify.text3", "0x33cc00"},
      {"dialog.intensify.text4", "0xff0000"},
      {"dialog.intensify.text29", "0xff0000"},
  };
  const auto [key, colour] = kOutcomes[std::min(outcome, 2u)];
  events::post(events::kRowToast, events::RowToast{gameText("dialog.intensify.text2"), gameText(key), kind.text("name"),
                                                   colour, ColourTools::getQualityColor(kind.integer("qualityType"))});
}

// The levels that a worn piece gains or loses change its wearer, and with him the lord's power.
void changeWearer(const ItemData& piece, int levels) {
  const XmlRecord kind = StoreLookups::getItemInfo(piece.itemId);
  const int type = kind.integer("type");
  const int step = int(EquipmentLookups::getIntensifyIncreace(kind.integer("qualityType"), type));
  addPower(FightPower::resetGeneralEquipAttr(piece.dbId, type, step * levels));
}

}  // namespace

KEEP(equip_gf_item, equipGFItem)
KEEP(unequip_gf_item, unEquipGFItem)

ON_QUIET(update_intersify_rate, Packet_S2C_UpdateIntersifyRate) { GlobelValue::intensifyRate = m; }
ON(load_single_equipment_info, Packet_S2C_LoadSingleEquipmentInfo) { storeDetail(std::move(m)); }

ON(item_chage_res, Packet_S2C_ItemChangeRes) {
  GlobelValue::eqChangeRes = m.result;
  ItemData* item = findItem(m.dbId);
  if (m.result == kPutOn && item) {
    item->generalId = static_cast<u16>(m.generalId);
    if (m.replacedDbId == kNoId) {
      WarehouseCounters::reduceWareHouse(item->itemId);
    } else if (ItemData* replaced = findItem(m.replacedDbId)) {
      replaced->generalId = 0;
    }
  } else if (m.result == kTakenOff && m.dbId == kNoId && m.generalId != 0) {
    for (ItemData* worn : GlobelValue::getGeneralItems(m.generalId)) takeOff(*worn);
  } else if (m.result == kTakenOff && item) {
    takeOff(*item);
  }
  if (m.result == kPutOn || m.result == kTakenOff) countOutfit(m.generalId);
}

ON(exchange_item, Packet_S2C_ExchangeItem) {
  if (m.result == 0) swapOutfits(GlobelValue::epGeneralLeft, GlobelValue::epGeneralRight, GlobelValue::exchangeFlag);
  GlobelValue::isExchangeSucess = true;
  GlobelValue::exchangeResult = m.result;
  GlobelValue::epGeneralLeft = GlobelValue::epGeneralRight = 0;
}

ON(equip_bind, Packet_S2C_EquipBind) {
  replaceOwned(GlobelValue::itemEquipmentBindInfoMap, m.dbId, m);
  if (Detail* detail = findDetail(m.dbId)) {
    detail->bindSeconds = m.bindSeconds;
    detail->bindTime.setNow();
    detail->bindType = m.bindState;  // the next unlock names it
  }
  if (ItemData* item = findItem(m.dbId)) item->bindState = m.bindState;
}

KEEP_THEN(equipment_action, eqAct) {
  constexpr u8 kIntensify = 1, kLastThatChangesLevel = 3;
  ItemData* item = findItem(m.dbId);
  Detail* detail = findDetail(m.dbId);
  const int before = detail ? detail->level : item ? item->level : 0;
  if (m.actionType == kIntensify) {
    setCooldown(Slot::Intensify, m.coolDownSeconds);
    if (item) item->level = static_cast<u16>(m.newLevel);
  }
  if (m.result != 0 || m.actionType < kIntensify || m.actionType > kLastThatChangesLevel || !item) return;
  item->level = static_cast<u16>(m.newLevel);
  if (detail) detailValues(*detail, item->itemId, m.newLevel);
  changeWearer(*item, item->level - before);
}

ON_QUIET(levelUpFlag, Packet_S2C_LevelUpFlag) {
  XmlRecord kind;
  if (Detail* detail = findDetail(m.dbId)) detail->level = static_cast<u16>(m.newLevel);
  if (ItemData* item = findItem(m.dbId)) {
    item->level = static_cast<u16>(m.newLevel);
    kind = StoreLookups::getItemInfo(item->itemId);
  }
  events::post(events::kFlagIntensified);
  announceIntensify(m.outcome, kind);
}

}  // namespace Handlers
