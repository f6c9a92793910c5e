#pragma once

#include "host/server/sample.h"
#include "protocol/assistant.h"
#include "protocol/etching.h"

// How a feature says what is left of it today, which the game is told at every login:
//
//   const TodaysCount kVoyages{[](Reply& reply, Packet_S2C_AssistantSetting& today) { today.voyage_nums = …; }};
struct TodaysCount {
  using Count = void (*)(Reply&, Packet_S2C_AssistantSetting& today);
  explicit TodaysCount(Count count);
};

// For the assistant, who does all that is left of them today. Each gives the silver that they bring.
u32 finishLevies(Reply& reply);
u32 finishPatrols(Reply& reply);
u32 finishProductions(Reply& reply);

// The city's caravans. The assistant sends them out too.
struct Caravans {
  static constexpr u32 kInBatch = 12;

  void tell(Reply& reply) const {
    reply.answer<Packet_S2C_EtchedHouseCaravanInfo>(ready, refreshed, dispatched, bought);
  }

  u32 ready = 0b0001, refreshed = 0, dispatched = 0, bought = 0;  // bought are batches
};

// It makes silk, which it sells, or he takes along to sea.
struct Workshop {
  static constexpr u32 kSilk = 3, kPrice = 800;
  u8 left = 5, option = 0;
  u32 stock = 0, level = 1, exp = 0;

  void make(u32 goods, u32 highestLevel = UINT32_MAX) {
    stock += goods;
    if (level >= highestLevel) return;
    exp += goods;
    if (exp >= 2 * level) exp -= 2 * level++;
  }
  u32 take(u32 goods) {
    goods = std::min(goods, stock);
    stock -= goods;
    return goods;
  }
};
