#pragma once

#include "host/server/sample.h"
#include "protocol/warehouse.h"

// Nine stocks of several features, which the server only ever tells together.
struct PelletCounters {
  std::array<u32, 9> counts{80, 0, 120, 300, 0, 0, 0, 200, 5};

  void tell(Reply& reply) const { reply(3643, counts); }
};
