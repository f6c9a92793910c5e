// The bag: its cells, and selling, using and opening what lies in it.

#include "config/lookups/store_lookups.h"
#include "host/server/sample.h"
#include "host/server/samples/looks.h"
#include "items/bag/bag_cells.h"
#include "protocol/activity_centre.h"
#include "protocol/city.h"
#include "protocol/master.h"
#include "protocol/requests/activities.h"
#include "protocol/requests/city.h"
#include "protocol/requests/equipment.h"
#include "protocol/requests/generals.h"
#include "protocol/requests/player.h"
#include "protocol/shop.h"
#include "protocol/skin.h"
#include "protocol/warehouse.h"
#include "protocol/window_answers.h"
#include "state/general_data.h"
#include "state/item_tools.h"

namespace {

constexpr u32 kSold = ~u32{0}, kYes = 1;

XmlRecord kindOf(Reply& reply, u32 uid) {
  const practice::Item* item = reply.lord.item(uid);
  return item ? StoreLookups::getItemInfo(item->itemId) : nullptr;
}

PatrolReward payOut(Reply& reply, XmlRecord reward) {
  const Reward got = reply.grantOne(reward);
  return {u32(got.type), got.item ? u32(got.id) : 0, u32(got.count)};
}

// Takes the chest away, and gives the reward that was picked from it, or its price.
XmlRecord open(Reply& reply, u32 uid, u32 entry) {
  const XmlRecord chest = kindOf(reply, uid);
  if (entry == kSold) {
    const ItemTools::Price price = ItemTools::getItemSellPrice(chest.ident());
    reply.lord.gain(price.currency, price.amount);
  }
  reply.take(uid);
  return chest.children("Reward")[entry];
}

}  // namespace

VETERAN {
  for (u32 chest : {1012, 1081, 1082, 1103, 1111}) lord.addItem(chest, 2);
}

SAMPLE(Packet_C2S_AddWareHouseNum) {
  reply.pay(kGold, items::BagCells::getAddCellCost(reply.lord.character.bagCapacity));
  ++reply.lord.character.bagCapacity;
  reply.answer<Packet_S2C_AddWareHouseNum_Result>(u8{0});
}

SAMPLE(Packet_C2S_Accelerate_Warehouse_Cell) {
  reply.pay(kGold, 10);
  reply.answer<Packet_S2C_AccelerateWarehouseCell>(kYes);
}

SAMPLE(Packet_C2S_Unbind_Warehouse_Cell) {
  ++reply.lord.character.bagCapacity;
  reply.answer<Packet_S2C_UnbindWarehouseCell>(u32{2});
}

SAMPLE(Packet_C2S_SaleEquipmentFromWareHouse) {
  const ItemTools::Price each = ItemTools::getItemSellPrice(kindOf(reply, request.uid).ident());
  reply.lord.gain(each.currency, i64{each.amount} * request.count);
  reply(request, u8{0}, request.uid, reply.lord.removeItem(request.uid, request.count));
}

SAMPLE(Packet_C2S_UseChest) {
  const XmlRecord chest = kindOf(reply, request.uid);
  Packet_S2C_ActivityChest opened;
  reply.take(request.uid, request.count);
  for (u32 i = 0; i < request.count; ++i) {
    for (XmlRecord reward : chest.children("Reward")) opened.rewards.push_back(payOut(reply, reward));
  }
  reply(opened);
}

SAMPLE(Packet_C2S_UseStoneChest) {
  payOut(reply, open(reply, request.uid, request.rewardIndex));
  reply(request, kYes, request.rewardIndex);
}

// A look that he has turns into what its row names.
SAMPLE(Packet_C2S_UseGeneralSkinChest) {
  const u32 skin = open(reply, request.uid, request.skinIndex).integer("value");
  auto& owned = reply.kept<OwnedLooks>().generalSkins;
  const bool isNew = !std::ranges::count(owned, skin);
  if (isNew) {
    owned.push_back(skin);
  } else {
    for (XmlRecord instead : GeneralData::getGeneralSkinInfo(skin).children("Reward"))
      reply.grant({{instead.integer("costType"), instead.integer("value"), instead.integer("num")}});
  }
  reply.answer<Packet_S2C_UseGeneralSkinChest>(kYes, request.skinIndex);
  reply.answer<Packet_S2C_ExtraGeneralSkinActivite>(skin, u8{isNew});
}

SAMPLE(Packet_C2S_UseTokenBox_Req) {
  payOut(reply, open(reply, request.uid, request.choiceIndex));
  reply.answer<Packet_S2C_UseTokenBox_Ack>(kYes, request.choiceIndex);
}

SAMPLE(Packet_C2S_MasterHeadChest) {
  const i32 head = open(reply, request.uid, request.chosenEntry).integerOr("value", -1);
  if (head > 0) reply.kept<OwnedLooks>().heads.push_back(head);
  reply.answer<Packet_S2C_MasterHeadpicChestUse>(kYes, request.chosenEntry, head);
}

SAMPLE(Packet_C2S_GetSkinGift) {
  if (const XmlRecord skin = open(reply, request.giftUid, request.chosenEntry))
    reply.kept<OwnedLooks>().city += "," + skin.text("value") + ";0";
  reply.answer<Packet_S2C_CityGetSkinGift>(kYes, request.chosenEntry);
}

SAMPLE(Packet_C2S_SoldierSkinsChestUse) {
  auto& owned = reply.kept<OwnedLooks>().soldierSkins;
  const u32 offered = kindOf(reply, request.uid).child("Reward").integer("value");
  if (request.mode != kSold && std::ranges::count(owned, offered))
    return reply(request, request.uid, request.mode, u32{0});
  if (open(reply, request.uid, request.mode)) {
    owned.push_back(offered);
    wearSoldierSkin(reply, request.generalId, offered);
  }
  reply(request, request.uid, request.mode, kYes);
}
