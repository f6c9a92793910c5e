// Casting equipment.

#include "config/lookups/store_lookups.h"
#include "host/server/samples/items_equip.h"
#include "items/casting/cast_rules.h"
#include "protocol/etching.h"
#include "protocol/requests/equipment.h"
#include "state/bag.h"

namespace {

constexpr u32 kDarkIron = 361;

}  // namespace

VETERAN { lord.addItem(kDarkIron, 5); }

// The game changes its bag by itself.
SAMPLE(Packet_C2S_EtchedHouseCasting) {
  Lord& lord = reply.lord;
  const practice::Item* target = lord.item(request.targetUid);
  if (!target) return;
  const practice::Item old = *target;
  const XmlRecord cast = StoreLookups::getItemCastXml(old.itemId);
  reply.pay(cast.integer("costType"), cast.integer("jugValue"));
  for (u32 uid : {request.targetUid, request.firstMaterialUid, request.secondMaterialUid}) lord.removeItem(uid);

  practice::Item& piece = lord.addItem(cast.integer("toItemId"));
  piece.generalId = old.generalId;
  piece.level = items::levelAfterCast(rowOf(old), rowOf(piece), old.level);
  piece.detail = old.detail;
  piece.detail.bindSeconds = 0;  // the game shows it unlocked
  bag::detailValues(piece.detail, piece.itemId, piece.level);
  lord.gain(kOrange, items::worthOfLostLevels(old.level, piece.level));  // in jades, as they were paid
  if (piece.generalId != 0) reply.general(piece.generalId);
  reply(request, request.targetUid, request.firstMaterialUid, request.secondMaterialUid, piece.dbId, u32{piece.itemId},
        piece.level);
}
