#include "host/server/samples/items_equip.h"
#include "protocol/requests/equipment.h"
#include "state/item_tools.h"

namespace {

constexpr u32 kFirstWorn = 2;

void fill(Reply& reply, u32 answer, u32 slot, u32 uid) {
  auto& uids = reply.lord.character.utensilIds;
  if (slot < uids.size()) uids[slot] = uid;
  reply(answer, u8{slot >= uids.size()});
}

bool composes(const practice::Item& item) {
  const int type = rowOf(item).integer("type");
  return type > ItemType::kLastEquipment && type <= ItemType::kLastUtensil &&
         StoreLookups::getItemInfo(item.itemId + 1);
}

u32 compose(Lord& lord, u32 first, u32 second) {
  const u32 better = lord.item(first)->itemId + 1;
  lord.removeItem(first);
  lord.removeItem(second);
  return lord.addItem(better).dbId;
}

}  // namespace

VETERAN {
  for (u32 twin : {801, 901}) lord.addItem(twin);
}

SAMPLE(Packet_C2S_CompositePutInItem) { fill(reply, Packet_S2C_CompositePutInItem::kId, request.slot, request.uid); }
SAMPLE(Packet_C2S_CompositeTakeOutItem) { fill(reply, Packet_S2C_CompositeTakeOutItem::kId, request.slot, 0); }
SAMPLE(Packet_C2S_EquipGFItem) { fill(reply, Packet_S2C_EquipGFItem::kId, kFirstWorn + request.slot, request.uid); }
SAMPLE(Packet_C2S_UnEquipGFItem) { fill(reply, Packet_S2C_UnEquipGFItem::kId, kFirstWorn + request.slot, 0); }

SAMPLE(Packet_C2S_CompositeItem) {
  const practice::Item* first = reply.lord.item(request.firstUid);
  if (!first || !composes(*first)) return reply(request, u8{1}, u32{0});
  auto& uids = reply.lord.character.utensilIds;
  uids[0] = compose(reply.lord, request.firstUid, request.secondUid);
  uids[1] = 0;
  reply(request, u8{0}, uids[0]);
}

SAMPLE(Packet_C2S_OneKeyCompositeItem) {
  std::map<u32, std::vector<u32>> spare;
  for (const practice::Item& item : reply.lord.bag) {
    if (composes(item) && !std::ranges::count(reply.lord.character.utensilIds, item.dbId))
      spare[item.itemId].push_back(item.dbId);
  }
  std::string used, made;
  for (const auto& [kind, uids] : spare) {
    for (size_t i = 0; i + 1 < uids.size(); i += 2) {
      used += std::to_string(uids[i]) + "," + std::to_string(uids[i + 1]) + ",";
      made += std::to_string(compose(reply.lord, uids[i], uids[i + 1])) + "," + std::to_string(kind + 1) + ",";
    }
  }
  Packet_S2C_UpdateOneKeyCompositeItem account;
  account.packetNum = 255;
  account.text = used + ";" + made;
  reply(account);
}
