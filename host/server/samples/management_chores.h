#pragma once

#include "host/server/sample.h"
#include "protocol/etching.h"

// The city's caravans. The assistant sends them out too.
struct Caravans {
  void tell(Reply& reply) const {
    reply.answer<Packet_S2C_EtchedHouseCaravanInfo>(ready, refreshed, dispatched, bought);
  }

  u32 ready = 0b0001, refreshed = 0, dispatched = 0, bought = 0;  // bought are batches
};
