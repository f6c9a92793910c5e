// The appointment draws: the prizes come in a fixed round.

#include "config/lookups/equipment_lookups.h"
#include "host/server/sample.h"
#include "host/server/samples/items_weapons.h"
#include "protocol/exclusive_weapon.h"
#include "protocol/requests/account.h"
#include "protocol/requests/equipment.h"
#include "protocol/requests/generals.h"

namespace {

constexpr u32 kSilverDraw = 1, kGoldDraw = 2, kExclusiveDraw = 3;
constexpr AppointItem kPrizes[] = {
    {kItem, 101, 1}, {kItem, 202, 1, 1}, {kMerit, 0, 5000}, {kItem, 301, 1}, {kSilver, 0, 8000},
};

struct Draws {
  Packet_S2C_LoadAppointInfo today;
  u32 drawn = 0;
};

constexpr int kLargeDrawLevel = 200;  // of the city, from which on silver buys fifty at once

u32 drawsOf(Reply& reply, u32 kind, bool multiple) {
  return !multiple ? 1 : kind == kSilverDraw && reply.lord.cityLevel() >= kLargeDrawLevel ? 50 : 10;
}

void charge(Reply& reply, u32 kind, bool multiple) {
  auto& today = reply.kept<Draws>().today;
  u32& used = kind == kSilverDraw ? today.silverDrawsUsed
              : kind == kGoldDraw ? today.goldDrawsUsed
                                  : today.exclusiveFreeUsed;
  const u32 free = kind == kGoldDraw ? 1 : 3;
  if (!multiple && used < free) return void(++used);
  if (kind == kExclusiveDraw) {
    // What is left of the free draws, and pellets for the others, if they cover all.
    const u32 draws = drawsOf(reply, kind, multiple), freeLeft = free - std::min(used, free);
    if (reply.lord.pay(practice::stock::kDrawPellet, draws - freeLeft)) {
      used += freeLeft;
      return;
    }
  }
  if (kind == kSilverDraw) return reply.pay(kSilver, !multiple ? 50'000 : 45'000 * i64{drawsOf(reply, kind, multiple)});
  reply.pay(kGold, (kind == kGoldDraw ? 50 : 200) * (multiple ? 9 : 1));
}

// Pieces of the weapon that he aims at, in turns.
AppointItem winPiece(Reply& reply, u32 turn) {
  Packet_S2C_LoadAppointInfo& today = reply.kept<Draws>().today;
  ++today.exclusiveDrawCount;
  const u32 bearer = today.supGeneralId ? today.supGeneralId : kGuanYu;
  const std::vector<u32> pieces =
      piecesOf(EquipmentLookups::getExclusiveWeaponByGeneral(int(bearer)).integer("drawingId"));
  const AppointItem piece{practice::stock::kDrawing, pieces.at(turn % pieces.size()), 1};
  reply.lord.gain(piece.type, piece.count, piece.id);
  return piece;
}

AppointItem win(Reply& reply, u32 kind) {
  const u32 turn = reply.kept<Draws>().drawn++;
  if (kind == kExclusiveDraw) return winPiece(reply, turn);
  AppointItem prize = kPrizes[turn % std::size(kPrizes)];
  if (prize.type == kItem) {
    prize.id = reply.give(prize.id).dbId;
  } else {
    reply.lord.gain(prize.type, prize.count);
  }
  return prize;
}

}  // namespace

SAMPLE(Packet_C2S_LoadAppointInfo) { reply(request, reply.kept<Draws>().today); }

SAMPLE(Packet_C2S_AppointItem) {
  charge(reply, request.drawKind, request.multiple);
  Packet_S2C_AppointItem_Result result;
  for (u32 left = drawsOf(reply, request.drawKind, request.multiple); left > 0; --left)
    result.items.push_back(win(reply, request.drawKind));
  auto& today = reply.kept<Draws>().today;
  if (request.drawKind == kExclusiveDraw)
    today.exclusiveMeter = (today.exclusiveMeter + (request.multiple ? 11 : 1)) % 100;
  result.silverDrawsUsed = today.silverDrawsUsed;
  result.goldDrawsUsed = today.goldDrawsUsed;
  result.exclusiveFreeUsed = today.exclusiveFreeUsed;
  result.exclusiveMeter = today.exclusiveMeter;
  result.exclusiveDrawCount = today.exclusiveDrawCount;
  reply(result);
  if (request.drawKind != kExclusiveDraw) return;
  Packet_S2C_AppointExWeapon news;
  news.appointments = {{reply.lord.name, result.items.front().id, 1}};
  reply(news);
}

SAMPLE(Packet_C2S_ExWeaponAppoint_General) { reply.kept<Draws>().today.supGeneralId = request.generalId; }
