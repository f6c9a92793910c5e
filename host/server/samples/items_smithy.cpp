#include "config/lookups/equipment_lookups.h"
#include "host/server/samples/items_equip.h"
#include "items/intensify_curve.h"
#include "items/smithy/bench.h"
#include "protocol/rebuild.h"
#include "protocol/requests/equipment.h"
#include "state/bag.h"

namespace {

using practice::stock::kAttributeStone;
constexpr int kFirstAttribute = 8;
constexpr u8 kDone = 0, kRefused = 1, kByGold = 3, kByMaterial = 4;

using Three = std::array<f64, 3>;
constexpr Three kNoRoll{kNothingPending, kNothingPending, kNothingPending};
constexpr Three kRolls[] = {{5, -3, 2}, {4, 0, 6}, {-1, 0, -2}};

struct Bench {
  u32 main = 0, material = 0, rolls = 0, freeUsed = 0;
  u8 kind = kByGold;
  Three roll = kNoRoll;
};

std::array<f64*, 3> attributesOf(practice::Item& piece) {
  return {&piece.detail.rebuildValue1, &piece.detail.rebuildValue2, &piece.detail.rebuildValue3};
}

void tellStones(Reply& reply) {
  Packet_S2C_BuyBussinessMan held;
  for (const auto& [id, count] : reply.lord.things(kAttributeStone)) held.stones.push_back({u32(id), count});
  reply.answer<Packet_S2C_BuyBussinessMan>(held);
}

}  // namespace

VETERAN {
  for (u32 kind : {151, 152, 251}) {
    auto& detail = lord.addItem(kind).detail;
    std::tie(detail.rebuildValue1, detail.rebuildValue2, detail.rebuildValue3) = std::tuple(18, 24, 12);
  }
}

SAMPLE(Packet_C2S_EquipmentAction) {
  practice::Item* piece = reply.lord.item(request.uid);
  if (!piece) return reply(request, kRefused, request.uid, request.action, u32{0}, u32{0}, u64{0});
  const XmlRecord row = rowOf(*piece);
  const int before = piece->level, after = request.action == 1 ? before + 1 : request.action == 2 ? before - 1 : 1;
  const float price = items::levelCost(row, before, reply.lord.cityLevel());
  const i64 returned = after > before        ? 0
                       : request.action == 2 ? items::refundOf(row, before, reply.lord.cityLevel())
                                             : items::wholeSilver(price * 0.8f);
  if (after > before) {
    reply.pay(kSilver, items::wholeSilver(price), Packet_S2C_EquipmentAction::kId, kRefused, request.uid,
              request.action, u32{0}, u32(before), u64{0});
    if (before >= items::kJadeLevel) reply.pay(kOrange, before + 1);
  }
  reply.lord.gain(kSilver, returned);

  piece->level = after;
  bag::detailValues(piece->detail, piece->itemId, after);
  tellSoldiers(reply);
  reply(request, kDone, request.uid, request.action, u32{0}, u32(after), u64(returned));
}

SAMPLE(Packet_C2S_LoadRebuildInfo) {
  Bench& bench = reply.kept<Bench>();
  if (!reply.lord.item(bench.main)) bench.main = 0, bench.roll = kNoRoll;  // sold, and its roll with it
  reply(request, u64{bench.main}, bench.kind, u64{bench.material}, bench.roll, u32{0}, bench.freeUsed);
}

SAMPLE(Packet_C2S_RebuildPutEquipment) {
  (request.slot == 1 ? reply.kept<Bench>().main : reply.kept<Bench>().material) = request.uid;
  reply(request, kDone);
}

SAMPLE(Packet_C2S_RebuildEquipUnload) {
  (request.slot == 1 ? reply.kept<Bench>().main : reply.kept<Bench>().material) = 0;
  reply(request, kDone);
}

SAMPLE(Packet_C2S_RebuildChangeType) {
  Bench& bench = reply.kept<Bench>();
  bench.kind = request.type;
  if (bench.kind != kByMaterial) bench.material = 0;
  reply(request, kDone);
}

SAMPLE(Packet_C2S_RebuildEquip) {
  Bench& bench = reply.kept<Bench>();
  if (request.type == kByGold) {
    const int locks = (request.lockA != 0) + (request.lockB != 0);
    const bool free = locks == 0 && bench.freeUsed < items::bench::freeRebuilds(reply.lord.character.vipLevel);
    free ? void(++bench.freeUsed) : reply.pay(kGold, 100 * (locks + 1));
  }
  reply.lord.removeItem(std::exchange(bench.material, 0));
  bench.roll = kRolls[bench.rolls++ % std::size(kRolls)];
  for (u32 lock : {request.lockA, request.lockB}) {
    if (lock - kFirstAttribute < bench.roll.size()) bench.roll[lock - kFirstAttribute] = 0;
  }
  reply(request, kDone, bench.roll, u32{0}, u32{0}, bench.freeUsed);
}

SAMPLE(Packet_C2S_ResetRebuild) {
  reply.kept<Bench>().roll = kNoRoll;
  reply(request, kDone);
}

SAMPLE(Packet_C2S_UpdateRebuildResult) {
  const Three roll = std::exchange(reply.kept<Bench>().roll, kNoRoll);
  practice::Item* piece = reply.lord.item(reply.kept<Bench>().main);
  if (!piece || roll == kNoRoll) return reply(request, kRefused);
  for (size_t i = 0; i < roll.size(); ++i) *attributesOf(*piece)[i] += roll[i];
  reply(request, kDone);
}

SAMPLE(Packet_C2S_NormalRebuildEq_Req) {
  practice::Item* piece = reply.lord.item(request.mainUid);
  const size_t raised = request.typeCode - kFirstAttribute;
  if (!piece || raised >= kNoRoll.size()) return reply(request, kRefused, Three{});
  const auto values = attributesOf(*piece);
  const f64 reached = *values[raised] + request.points;
  if (reached > items::bench::kHighestValue) return reply(request, kRefused, Three{});
  reply.pay(kSilver, i64{10'000} * (items::bench::silverOf(reached) - items::bench::silverOf(*values[raised])));
  for (size_t i = 0; i < values.size(); ++i) *values[i] = i == raised ? reached : std::floor(reached * 0.8);
  reply(request, kDone, *values[0], *values[1], *values[2]);
}

SAMPLE(Packet_C2S_BuyBussinessMan) { tellStones(reply); }

SAMPLE(Packet_C2S_RebuildEqAttStone) {
  Bench& bench = reply.kept<Bench>();
  practice::Item* piece = reply.lord.item(bench.main);
  const size_t raised = EquipmentLookups::getAttStoneInfoById(request.stoneId).integer("effectType") - kFirstAttribute;
  if (piece && raised < kNoRoll.size()) {
    reply.payThing(kAttributeStone, request.stoneId, 1);
    ++*attributesOf(*piece)[raised];
  }
  reply(request, bench.main, request.stoneId);
}

SAMPLE(Packet_C2S_AttStone) {
  reply.payThing(kAttributeStone, request.stoneId,
                 i64{request.count} * EquipmentLookups::getAttStoneInfoById(request.stoneId).integer("compNum"));
  reply.lord.gain(kAttributeStone, request.count, request.stoneId + 1);
  tellStones(reply);
}
