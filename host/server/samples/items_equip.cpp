#include "host/server/samples/items_equip.h"

#include "config/lookups/equipment_lookups.h"
#include "host/server/samples/generals_soul.h"
#include "host/server/samples/generals_training.h"
#include "host/server/samples/generals_upbringing.h"
#include "host/server/samples/items_weapons.h"
#include "host/server/samples/talents.h"
#include "protocol/requests/equipment.h"
#include "state/item_tools.h"

namespace {

using practice::stock::kFirstEtch;
constexpr u32 kNone = ~u32{0};
constexpr u8 kPutOn = 0, kNotPutOn = 1, kTakenOff = 2, kError = 4;

constexpr size_t kFighting = 6;  // of the battle values; the next three come from rebuilding

void addPiece(SGeneralInfo& wearer, const practice::Item& piece) {
  constexpr size_t kPlaceOfType[] = {0, 1, 4, 2, 5, 3};
  const auto& detail = piece.detail;
  auto& values = wearer.battleAttrs;
  if (const size_t type = rowOf(piece).integer("type") - 1; type < std::size(kPlaceOfType))
    values[kPlaceOfType[type]] += u16(detail.mainValue);
  const f64 rebuilt[] = {detail.rebuildValue1, detail.rebuildValue2, detail.rebuildValue3};
  for (size_t i = 0; i < std::size(rebuilt); ++i) values[kFighting + i] += u16(std::max(rebuilt[i], 0.));
  const int attack = EquipmentLookups::getEtchValue(kFirstEtch, detail.etchStamp1),
            defence = EquipmentLookups::getEtchValue(kFirstEtch + 1, detail.etchStamp2);
  for (size_t place = 0; place < kFighting; ++place) values[place] += place % 2 ? defence : attack;
}

// Jades bring them, and so does each piece's third notch.
int soldiersOf(const practice::Item& piece) {
  constexpr int kJade = 7;
  const auto& detail = piece.detail;
  return EquipmentLookups::getEtchValue(kFirstEtch + 2, detail.etchStamp3) +
         (rowOf(piece).integer("type") == kJade ? int(detail.mainValue) : 0);
}

void addWeapon(SGeneralInfo& bearer, const exclusiveWeaponInfo& weapon) {
  constexpr std::pair<int, size_t> kPlaces[] = {{1, 0}, {8, 6}, {9, 7}, {10, 8}};  // by effect
  const int number = EquipmentLookups::getExclusiveWeaponByGeneral(int(weapon.generalId)).ident();
  auto effects = EquipmentLookups::getExclusiveWeaponEffects(number, weapon.rank, weapon.stage);
  for (auto [effect, place] : kPlaces) bearer.battleAttrs[place] += int(effects[effect]);
}

}  // namespace

u32 flagsInHouse(const Lord& lord) {
  return std::ranges::count_if(lord.bag, [](const practice::Item& flag) {
    return !flag.generalId && !flag.expireSeconds && rowOf(flag).integer("type") == ItemType::kBattleFlag;
  });
}

void dress(Lord& lord) {
  const int ofAll = 50 * pointsIn(lord, Talent::Troops) + soldiersOfRoc(lord);
  std::map<u32, int> soldiers;
  for (SGeneralInfo& general : lord.generals) general.battleAttrs.fill(0);
  for (const practice::Item& piece : lord.bag) {
    SGeneralInfo* wearer = lord.general(piece.generalId);
    if (!wearer) continue;
    addPiece(*wearer, piece);
    soldiers[piece.generalId] += soldiersOf(piece);
  }
  for (SGeneralInfo& general : lord.generals) {
    const bool wasFull = general.soldierCount == general.soldierMax;
    const int added = ofAll + soldiers[general.generalId],
              more = added - std::exchange(upbringingOf(lord, general.generalId).soldiersAdded, added);
    general.soldierMax += more;
    if (wasFull || general.soldierCount > general.soldierMax) fillUp(general);
  }
  for (const auto& [id, weapon] : lord.kept<Armoury>().weapons) {
    if (SGeneralInfo* bearer = lord.general(id)) addWeapon(*bearer, weapon);
  }
}

void tellSoldiers(Reply& reply) {
  std::map<u32, u32> before;
  for (const SGeneralInfo& general : reply.lord.generals) before[general.generalId] = general.soldierMax;
  dress(reply.lord);
  for (const SGeneralInfo& general : reply.lord.generals) {
    if (general.soldierMax != before[general.generalId]) reply.general(general.generalId);
  }
}

SAMPLE(Packet_C2S_EquipItem) {
  practice::Item* piece = reply.lord.item(request.uid);
  if (!piece)
    return reply.answer<Packet_S2C_ItemChangeRes>(kError, request.generalId, request.uid, u8{0}, kNone, u8{0});
  const SGeneralInfo* wearer = reply.lord.general(request.generalId);
  if (wearer && wearer->level < rowOf(*piece).integer("needLevel"))
    return reply.answer<Packet_S2C_ItemChangeRes>(kNotPutOn, request.generalId, request.uid, u8{0}, kNone, u8{0});
  u32 replaced = kNone;
  for (practice::Item& worn : reply.lord.bag) {
    if (worn.generalId != request.generalId || rowOf(worn).integer("type") != rowOf(*piece).integer("type")) continue;
    replaced = worn.dbId;
    worn.generalId = 0;
  }
  piece->generalId = request.generalId;
  reply.general(request.generalId);
  reply.answer<Packet_S2C_ItemChangeRes>(kPutOn, request.generalId, request.uid, u8{0}, replaced, u8{0});
}

static void takeOff(Reply& reply, u32 generalId, u32 uid) {
  for (practice::Item& worn : reply.lord.bag) {
    if (worn.generalId == generalId && (uid == kNone || worn.dbId == uid)) worn.generalId = 0;
  }
  reply.general(generalId);
  reply.answer<Packet_S2C_ItemChangeRes>(kTakenOff, generalId, uid, u8{0}, kNone, u8{0});
}

void undress(Reply& reply, u32 generalId) { takeOff(reply, generalId, kNone); }

SAMPLE(Packet_C2S_UnEquitItem) { takeOff(reply, request.generalId, request.uid); }

SAMPLE(Packet_C2S_ExchangeItem) {
  const u32 left = request.leftGeneralId, right = request.rightGeneralId;
  for (practice::Item& worn : reply.lord.bag) {
    if (rowOf(worn).integer("type") == ItemType::kBattleFlag && !request.includeBattleFlags) continue;
    if (worn.generalId == left || worn.generalId == right) worn.generalId = left + right - worn.generalId;
  }
  reply.general(left);
  reply.general(right);
  reply.answer<Packet_S2C_ExchangeItem>(u8{0});
}
