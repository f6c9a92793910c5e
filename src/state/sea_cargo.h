#pragma once

#include "platform/types.h"
#include "state/assistant_settings.h"

// What a voyage carries: (goods ident, count) for each slot.
using Cargo = std::vector<std::pair<int, int>>;

struct SeaTradeData {
  static constexpr int kSlots = 4, kMostCount = 4, kUnitsPerCount = 5;

  static Cargo storedCargo(assistant::Copy copy);  // empty if none was ever chosen
  static Cargo editedCargo();                      // of the working copy; always four slots, none of them empty
  static void setEditedCargo(const Cargo& cargo);
  static std::map<int, i64> priceOf(const Cargo& cargo);  // by cost type

  // True if the request went out. A refusal is toasted.
  static bool StartSeaTrade(int port, char mode, const Cargo& cargo);
};

namespace events {
// Nothing: CAssistantListennerLayer::scheduleCollection.
inline constexpr char kSeaTradeSwitchedOn[] = "assistant.seaTrade";
}  // namespace events
