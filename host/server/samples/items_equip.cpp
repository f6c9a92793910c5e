#include "host/server/samples/items_equip.h"

#include "protocol/requests/equipment.h"
#include "state/item_tools.h"

namespace {

constexpr u32 kNone = ~u32{0};
constexpr u8 kPutOn = 0, kTakenOff = 2, kError = 4;

void handTo(Lord& lord, practice::Item& piece, u32 generalId) {
  strengthenWearer(lord, piece, -int(piece.detail.mainValue));
  piece.generalId = generalId;
  strengthenWearer(lord, piece, int(piece.detail.mainValue));
}

}  // namespace

SAMPLE(Packet_C2S_EquipItem) {
  practice::Item* piece = reply.lord.item(request.uid);
  if (!piece)
    return reply.answer<Packet_S2C_ItemChangeRes>(kError, request.generalId, request.uid, u8{0}, kNone, u8{0});
  u32 replaced = kNone;
  for (practice::Item& worn : reply.lord.bag) {
    if (worn.generalId != request.generalId || rowOf(worn).integer("type") != rowOf(*piece).integer("type")) continue;
    replaced = worn.dbId;
    handTo(reply.lord, worn, 0);
  }
  handTo(reply.lord, *piece, request.generalId);
  reply.general(request.generalId);
  reply.answer<Packet_S2C_ItemChangeRes>(kPutOn, request.generalId, request.uid, u8{0}, replaced, u8{0});
}

SAMPLE(Packet_C2S_UnEquitItem) {
  for (practice::Item& worn : reply.lord.bag) {
    if (worn.generalId == request.generalId && (request.uid == kNone || worn.dbId == request.uid))
      handTo(reply.lord, worn, 0);
  }
  reply.general(request.generalId);
  reply.answer<Packet_S2C_ItemChangeRes>(kTakenOff, request.generalId, request.uid, u8{0}, kNone, u8{0});
}

SAMPLE(Packet_C2S_ExchangeItem) {
  const u32 left = request.leftGeneralId, right = request.rightGeneralId;
  for (practice::Item& worn : reply.lord.bag) {
    if (rowOf(worn).integer("type") == ItemType::kBattleFlag && !request.includeBattleFlags) continue;
    if (worn.generalId == left || worn.generalId == right) handTo(reply.lord, worn, left + right - worn.generalId);
  }
  reply.general(left);
  reply.general(right);
  reply.answer<Packet_S2C_ExchangeItem>(u8{0});
}
