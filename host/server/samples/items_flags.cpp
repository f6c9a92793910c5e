#include "config/lookups/equipment_lookups.h"
#include "host/server/samples/items_equip.h"
#include "protocol/requests/equipment.h"
#include "protocol/window_answers.h"

namespace {

using practice::stock::kCloth;
constexpr u32 kThreeDays = 72 * 3600;

}  // namespace

// The last two are newly won and still to be taken out.
VETERAN {
  for (u32 kind = 1151; kind <= 1156; ++kind) {
    practice::Item& flag = lord.addItem(kind);
    flag.detail.extraAttrs = {{kind % 6 + 1, 0.05}};
    flag.newFlag = kind >= 1155;
    flag.expireSeconds = flag.newFlag ? kThreeDays : 0;
  }
}

SAMPLE(Packet_C2S_EquipmentChangeNew) {
  if (practice::Item* item = reply.lord.item(request.uid)) item->newFlag = 0;
}

SAMPLE(Packet_C2S_DrawEquipment) {
  practice::Item* flag = reply.lord.item(request.uid);
  if (flag) flag->expireSeconds = 0;
  reply(request, u8{!flag}, request.uid);
}

SAMPLE(Packet_C2S_SellFlag) {
  const practice::Item* flag = reply.lord.item(request.uid);
  if (!flag) return reply(request, u32{1}, request.uid, u32{0});
  reply.lord.gain(kCloth, rowOf(*flag).integer("sell") * (flag->level + 1));
  reply.lord.removeItem(request.uid);
  reply(request, u32{0}, request.uid, u32{0});
}

SAMPLE(Packet_C2S_Compose_BattleFlag_Req) {
  const XmlRecord recipe = EquipmentLookups::getBattleFlagComposeInfos().byIdent(request.compositionId);
  const XmlRecords flags = recipe.children("Flag");
  if (flags.empty()) return;
  const u32 kind = flags[reply.lord.lastItemKey % flags.size()].integer("value");
  reply.pay(kCloth, recipe.integer("cost"));
  reply.give(kind);
  reply.answer<Packet_S2C_ComposeBattleFlag>(u32{0}, kind, u32{0});
}

SAMPLE(Packet_C2S_LevelUpFlag) {
  practice::Item* flag = reply.lord.item(request.uid);
  if (!flag) return;
  reply.pay(kCloth, EquipmentLookups::getBattleFlagUpgrade(flag->level + 1).integer("costCloth"));
  ++flag->level;
  reply.answer<Packet_S2C_LevelUpFlag>(u32{0}, request.uid, u32{flag->level});
}
