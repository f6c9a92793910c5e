// The item pop-up: locking, and showing an item in chat.

#include "host/server/sample.h"
#include "protocol/requests/chat.h"
#include "protocol/requests/equipment.h"

// One request locks, begins the unlocking, and calls that off.
SAMPLE(Packet_C2S_EquipBind) {
  constexpr u32 kLocked = ~u32{0}, kUnlockingSeconds = 3 * 24 * 3600;
  practice::Item* item = reply.lord.item(request.itemId);
  if (!item) return;
  item->detail.bindSeconds = item->detail.bindSeconds == kLocked ? kUnlockingSeconds : kLocked;
  item->detail.bindType = item->bindState = request.lockMode;
  reply(request, item->dbId, item->detail.bindSeconds, item->bindState);
}
