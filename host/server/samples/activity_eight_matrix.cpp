// The eight-matrix draw.

#include "host/server/samples/running_activity.h"
#include "platform/log.h"
#include "protocol/activity_centre.h"
#include "protocol/activity_kinds.h"
#include "protocol/requests/activities.h"

namespace {

constexpr u32 kCells = 16, kSilverPerCell = 1000, kGoldPerSlot = 20;

std::string boardContent() {
  std::string cells, slots;
  for (u32 cell = 1; cell <= kCells; ++cell) {
    const char* comma = cell > 1 ? "," : "";
    cells += strf(R"(%s{"rewards": [[1, 0, %u]]})", comma, kSilverPerCell * cell);
    if (cell <= kCells / 2) slots += strf("%s[[2, 0, %u]]", comma, kGoldPerSlot);
  }
  return R"({"common": [)" + cells + R"(], "extraRewards": [)" + slots + R"(], "greatRewards": [[[6, 102, 1]]]})";
}

const RunningActivity kBoard{ActivityKind::kEightMatrix, "八阵图", boardContent()};

struct Board {
  u32 draws = 3;
};

u32 cellOfDraw(u32 draw) { return draw * 7 % kCells + 1; }

void tellBoard(Reply& reply) {
  const u32 draws = reply.kept<Board>().draws;
  Packet_S2C_EightMatrixDiagramInfo board;
  board.status = draws < kCells ? 1 : 2;
  board.greatTaken = draws == kCells;
  for (u32 draw = 1; draw <= draws; ++draw) {
    board.wonCells.push_back(cellOfDraw(draw));
    if (draw % 2 == 0) board.wonSlots.push_back(draw / 2);
  }
  reply(board);
}

}  // namespace

SAMPLE(Packet_C2S_ActivityDailyEightMatrixDiagramInfo) { tellBoard(reply); }

// Every second draw opens an outer slot, and the last gives the great reward.
SAMPLE(Packet_C2S_ActivityDailyEightMatrixDiagramDrww) {
  u32& draws = reply.kept<Board>().draws;
  if (draws == kCells) return reply(Packet_S2C_EightMatrixDiagramDraw());
  const u32 cell = cellOfDraw(++draws), slot = draws % 2 == 0 ? draws / 2 : 0;
  reply.lord.character.silver += kSilverPerCell * cell;
  if (slot) reply.lord.character.gold += kGoldPerSlot;
  if (draws == kCells) reply.give(102);
  reply(request, cell, slot, u8{draws == kCells});
  if (draws == kCells) tellBoard(reply);
}
