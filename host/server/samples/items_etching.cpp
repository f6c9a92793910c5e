// The etch store: branding, composing, breaking down and upgrading.

#include "config/lookups/equipment_lookups.h"
#include "host/server/samples/jades.h"
#include "protocol/etching.h"
#include "protocol/requests/ancient_city.h"
#include "protocol/requests/equipment.h"

namespace {

constexpr int kAttack = 29, kDefence = 30, kTroops = 31, kToHighKind = 24;
constexpr int kSilver = 1;

struct EtchStore {
  // By kind and ident.
  std::map<std::pair<int, int>, int> held{{{kAttack, 3}, 3},  {{kAttack, 8}, 1}, {{kAttack, 17}, 2}, {{kDefence, 1}, 4},
                                          {{kDefence, 9}, 1}, {{kTroops, 2}, 2}, {{kTroops, 8}, 1}};

  void change(int kind, int ident, int by) {
    if (ident > 0 && (held[{kind, ident}] += by) <= 0) held.erase({kind, ident});
  }
  void tell(Reply& reply) const {
    Packet_S2C_EtchedHouseMix store;
    for (const auto& [etch, count] : held) store.etcheds.push_back({etch.first, etch.second, count});
    reply(3089, store);
  }
};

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
  reply.kept<EtchStore>().change(kind, ident, -1);
  reply.kept<EtchStore>().change(kind, ident - 1, 2);
}

}  // namespace

SAMPLE(Packet_C2S_Show_jades_num) { (reply.lord.isVeteran ? reply.kept<Jades>() : Jades{0, 0}).tell(reply); }
SAMPLE(Packet_C2S_EtchedHouseInfo) { reply.kept<EtchStore>().tell(reply); }

SAMPLE(Packet_C2S_EtchedHouseBrand) {
  EtchStore& store = reply.kept<EtchStore>();
  store.change(request.etchType, request.etchId, -1);
  store.change(request.etchType, putInto(reply.lord, request.uid, request.etchType, request.etchId), 1);
  reply(3090, request.uid, request.etchType, request.etchId);
}

SAMPLE(Packet_C2S_EtchedHouseUnBrand) {
  reply.kept<EtchStore>().change(request.notchKind, putInto(reply.lord, request.uid, request.notchKind, 0), 1);
  reply(3091, request.uid, request.notchKind);
}

SAMPLE(Packet_C2S_EtchedHouseDecompose) {
  split(reply, request.etchType, request.etchId);
  reply.kept<EtchStore>().tell(reply);
}

SAMPLE(Packet_C2S_EtchedHouseStampDegrade) {
  split(reply, request.etchType, request.etchId);
  reply(3094, Packet_S2C_EtchedHouseStampDegrade());
}

SAMPLE(Packet_C2S_EtchedHouseAutoUpgrade) {
  EtchStore& store = reply.kept<EtchStore>();
  for (const auto& [etch, count] : std::map(store.held)) {
    const auto [kind, ident] = etch;
    if (EquipmentLookups::getEtchXmlInfo(kind, ident + 1).integer("quality") != request.quality) continue;
    store.change(kind, ident, -count / 2 * 2);
    store.change(kind, ident + 1, count / 2);
  }
  reply(3095, u32{0});
}

SAMPLE(Packet_C2S_EtchedHouseStampUpgrade) {
  const int kind = request.etchType;
  const XmlRecord plain = EquipmentLookups::getEtchXmlInfo(kind, request.etchId);
  const int high = EquipmentLookups::getEtchXmlInfoByTypeAndLvl(kind + kToHighKind, plain.integer("level")).ident();
  reply.lord.pay(kSilver, plain.integer("coin"));
  reply.kept<Jades>().pay(Jades::kOrange, plain.integer("jade"));
  if (request.uid != 0) {
    putInto(reply.lord, request.uid, kind, high);
  } else {
    reply.kept<EtchStore>().change(kind, request.etchId, -1);
    reply.kept<EtchStore>().change(kind, high, 1);
  }
  reply(3093, request.uid, kind, high);
}
