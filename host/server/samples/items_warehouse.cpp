// The warehouse, and its tokens.

#include "host/server/sample.h"
#include "platform/log.h"
#include "protocol/requests/equipment.h"
#include "protocol/requests/generals.h"
#include "protocol/warehouse.h"

namespace {
struct Stock {
  std::map<u32, u32> tokens{{1, 60}, {2, 18}};
  u32 cashGift = 100;

  void spend(u32 token, u32 count) { tokens[token] -= std::min(tokens[token], count); }
};
}  // namespace

SAMPLE(Packet_C2S_Load_Resourece_Warehouse) {
  Stock& stock = reply.kept<Stock>();
  const Packet_S2C_CharInfo& purse = reply.lord.character;
  Packet_S2C_LoadResourceWarehouse account;
  account.warehouseText = strf(
      R"({"12": %lld, "13": %lld, "15": 320, "16": 45, "26": 80, "27": 60, "28": 40, "36": 12, "51": 2400, "58": %u,)"
      R"( "24": [[3, 25]], "50": [[11, 6], [21, 3]], "53": [[1, 8]], "64": [1], "80": [[1, %u], [2, %u]]})",
      static_cast<long long>(purse.generalSoul), static_cast<long long>(purse.towerPoints), stock.cashGift,
      stock.tokens[1], stock.tokens[2]);
  reply(3640, account);
}

SAMPLE(Packet_C2S_UseCashGift) {
  reply(3231, std::exchange(reply.kept<Stock>().cashGift, 0), u32{reply.lord.character.vipLevel});
}

SAMPLE(Packet_C2S_TokenExchangeGeneral_Req) {
  reply.kept<Stock>().spend(request.tokenId, 50);
  reply(4026, request.tokenId, u32{0});
}

SAMPLE(Packet_C2S_TokenSell_Req) {
  reply.kept<Stock>().spend(request.tokenId, request.amount);
  reply(4027, request.tokenId, request.amount);
}
