// Military orders and the chat's echo: what the shared steps ask for.

#include "host/server/sample.h"
#include "protocol/chat.h"
#include "protocol/requests/campaign.h"
#include "protocol/requests/chat.h"
#include "protocol/requests/city.h"
#include "state/data_utils.h"

SAMPLE(Packet_C2S_BuyMilitryOrders) {
  auto& character = reply.lord.character;
  reply.pay(kGold, CCDataUitls::getOrderCost(character.ordersBought), Packet_S2C_BuyMilityOrderRes::kId, u8{1}, u32{0});
  ++character.ordersBought;
  ++character.orders;
  reply(Packet_S2C_BuyMilityOrderRes());
}
