/*
 * Sends a request for each missing detail and then polls the bag from a scheduled callback on the
 * node until nothing is missing. A piece that leaves the bag no longer counts as missing, so it
 * can't hold up the wait.
 */
#include "ui/items/piece_detail.h"

#include "protocol/requests/equipment.h"

namespace {

const std::string kWait = "piece detail";

bool lacksDetail(u32 uid) { return bag::findItem(uid) && !bag::findDetail(uid); }

}  // namespace

void withDetail(Node* self, u32 uid, std::function<void(const bag::Detail&)> then) {
  withDetails(self, {uid}, [uid, then] {
    // The wait also ends when the piece has left the bag, so both lookups are made again before
    // `then` runs.
    if (const bag::Detail* detail = bag::findDetail(uid); detail && bag::findItem(uid)) then(*detail);
  });
}

void withDetails(Node* self, std::vector<u32> uids, std::function<void()> then) {
  stopWaitingForDetail(self);
  std::erase_if(uids, std::not_fn(lacksDetail));
  if (uids.empty()) return then();

  for (u32 uid : uids) Protocol::Packet_C2S_LoadSingleEquipmentInfo::of(uid).send();
  self->schedule(kWait, 0, [self, uids, then](float) {
    if (std::any_of(uids.begin(), uids.end(), lacksDetail)) return;
    const auto finish = then;  // it may begin the next wait, in this closure's place
    stopWaitingForDetail(self);
    finish();
  });
}

void stopWaitingForDetail(Node* self) { self->unschedule(kWait); }
