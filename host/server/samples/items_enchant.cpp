// Enchanting and washing.

#include "config/lookups/equipment_lookups.h"
#include "config/lookups/store_lookups.h"
#include "host/server/sample.h"
#include "protocol/requests/equipment.h"
#include "protocol/window_answers.h"

namespace {

constexpr u32 kSword = 150, kJade = 750, kMaterial = 763;

// The game takes it off by itself. Before the piece is looked up, which moves in the bag when a stack ends.
void useMaterial(Lord& lord) {
  if (const practice::Item* stack = lord.itemOfKind(kMaterial)) lord.removeItem(stack->dbId);
}

// The first of its type's enchants that the piece lacks.
u32 roll(const practice::Item& piece) {
  const Enchants& has = piece.detail.enchants;
  for (XmlRecord each :
       EquipmentLookups::getEnchantByEquipmentType(StoreLookups::getItemInfo(piece.itemId).integer("type"))) {
    const u32 type = each.integer("effectType");
    if (type != has.enchant1 && type != has.enchant2) return type;
  }
  return 0;
}

void change(Reply& reply, u32 uid, void (*how)(practice::Item&, Enchants&)) {
  practice::Item* piece = reply.lord.item(uid);
  if (piece) how(*piece, piece->detail.enchants);
  reply.answer<Packet_S2C_EquipmentEnchanting>(uid, piece ? piece->detail.enchants : Enchants{});
}

}  // namespace

VETERAN {
  lord.addItem(kSword);
  Enchants& jade = lord.addItem(kJade).detail.enchants;
  jade.enchant1 = 11;
  jade.enchant2 = 12;
  lord.addItem(kMaterial, 20);
}

SAMPLE(Packet_C2S_EquipmentEnchanting) {
  useMaterial(reply.lord);
  change(reply, request.itemId,
         [](practice::Item& piece, Enchants& has) { (has.enchant1 == 0 ? has.enchant1 : has.enchant2) = roll(piece); });
}

SAMPLE(Packet_C2S_EquipmentWashing) {
  useMaterial(reply.lord);
  change(reply, request.itemId, [](practice::Item& piece, Enchants& has) { has.washResult = roll(piece); });
}

SAMPLE(Packet_C2S_EquipmentWashingHold) {
  change(reply, request.itemId, [](practice::Item&, Enchants& has) { has.washResult = 0; });
}

SAMPLE(Packet_C2S_EquipmentWashingRepalce) {
  change(reply, request.itemId, [](practice::Item&, Enchants& has) {
    (has.washLock == 1 ? has.enchant2 : has.enchant1) = std::exchange(has.washResult, 0);
  });
}

SAMPLE(Packet_C2S_EquipmentWashingLock) {
  if (practice::Item* piece = reply.lord.item(request.itemId)) piece->detail.enchants.washLock = request.slot;
  reply.answer<Packet_S2C_EquipmentWashingLock>(request.itemId, request.slot);
}
