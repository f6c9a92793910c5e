// The etch store: branding, composing, breaking down and upgrading.

#include "config/lookups/equipment_lookups.h"
#include "host/server/samples/items_equip.h"
#include "protocol/etching.h"
#include "protocol/requests/ancient_city.h"
#include "protocol/requests/equipment.h"

namespace {

using practice::stock::kFirstEtch;
constexpr int kAttack = kFirstEtch, kDefence = kAttack + 1, kToHighKind = 24;

void change(Lord& lord, int kind, int ident, int by) {
  if (ident > 0) lord.gain(kind, by, ident);
}

void tellStore(Reply& reply) {
  Packet_S2C_EtchedHouseMix store;
  for (int kind = kFirstEtch; kind < kFirstEtch + 3; ++kind) {
    for (const auto& [ident, count] : reply.lord.things(kind)) store.etcheds.push_back({kind, ident, int(count)});
  }
  reply.answer<Packet_S2C_EtchedHouseMix>(store);
}

// Returns what was in the notch.
int putInto(Lord& lord, u32 uid, int kind, int ident) {
  practice::Item* piece = lord.item(uid);
  if (!piece) return 0;
  auto& detail = piece->detail;
  return std::exchange(kind == kAttack    ? detail.etchStamp1
                       : kind == kDefence ? detail.etchStamp2
                                          : detail.etchStamp3,
                       ident);
}

void split(Reply& reply, int kind, int ident) {
  change(reply.lord, kind, ident, -1);
  change(reply.lord, kind, ident - 1, 2);
}

}  // namespace

SAMPLE(Packet_C2S_Show_jades_num) { reply.stocks(); }
SAMPLE(Packet_C2S_EtchedHouseInfo) { tellStore(reply); }

SAMPLE(Packet_C2S_EtchedHouseBrand) {
  change(reply.lord, request.etchType, request.etchId, -1);
  change(reply.lord, request.etchType, putInto(reply.lord, request.uid, request.etchType, request.etchId), 1);
  tellSoldiers(reply);
  reply(request, request.uid, request.etchType, request.etchId);
}

SAMPLE(Packet_C2S_EtchedHouseUnBrand) {
  change(reply.lord, request.notchKind, putInto(reply.lord, request.uid, request.notchKind, 0), 1);
  tellSoldiers(reply);
  reply(request, request.uid, request.notchKind);
}

SAMPLE(Packet_C2S_EtchedHouseDecompose) {
  split(reply, request.etchType, request.etchId);
  tellStore(reply);
}

SAMPLE(Packet_C2S_EtchedHouseStampDegrade) {
  const int level = EquipmentLookups::getEtchXmlInfo(request.etchType, request.etchId).integer("level");
  const auto jadeAt = [&](int at) {
    return EquipmentLookups::getEtchXmlInfoByTypeAndLvl(request.etchType, at).integer("jade");
  };
  reply.pay(kOrange, 2 * jadeAt(level - 1) - jadeAt(level));
  split(reply, request.etchType, request.etchId);
  reply(Packet_S2C_EtchedHouseStampDegrade());
}

SAMPLE(Packet_C2S_EtchedHouseAutoUpgrade) {
  for (int kind = kFirstEtch; kind < kFirstEtch + 3; ++kind) {
    for (const auto& [ident, count] : reply.lord.things(kind)) {
      if (EquipmentLookups::getEtchXmlInfo(kind, ident + 1).integer("quality") != request.quality) continue;
      change(reply.lord, kind, ident, -int(count) / 2 * 2);
      change(reply.lord, kind, ident + 1, count / 2);
    }
  }
  reply(request, u32{0});
}

SAMPLE(Packet_C2S_EtchedHouseStampUpgrade) {
  const int kind = request.etchType;
  const XmlRecord plain = EquipmentLookups::getEtchXmlInfo(kind, request.etchId);
  const int high = EquipmentLookups::getEtchXmlInfoByTypeAndLvl(kind + kToHighKind, plain.integer("level")).ident();
  reply.pay(kSilver, plain.integer("coin"));
  reply.pay(kOrange, plain.integer("jade"));
  if (request.uid != 0) {
    putInto(reply.lord, request.uid, kind, high);
    tellSoldiers(reply);
  } else {
    change(reply.lord, kind, request.etchId, -1);
    change(reply.lord, kind, high, 1);
  }
  reply(request, request.uid, kind, high);
}
