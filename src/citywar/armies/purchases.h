#pragma once
// The ways into buying statuses. Each refuses with a toast where nothing can be bought.
#include "citywar/war_map/war_pieces.h"

namespace citywar {

void offerStatus(u32 generalId, bool reserve, int kind, Callback<> done);
// For all armies or all reserves: their levels, or else both their stocks.
void offerStatusesForAll(bool reserves, bool levels, Callback<> done = {});

void askForStatus(Node* self, bool reserve, u32 generalId, int kind, bool gold, i64 count, std::function<void()> then);

}  // namespace citywar
