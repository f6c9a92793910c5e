// Military orders and the chat's echo: what the shared steps ask for.

#include "host/server/sample.h"
#include "protocol/chat.h"
#include "protocol/requests/campaign.h"
#include "protocol/requests/chat.h"
#include "protocol/requests/city.h"

namespace {

constexpr int kGold = 2, kOrderPrice = 5;

}  // namespace

SAMPLE(Packet_C2S_BuyMilitryOrders) {
  reply.lord.pay(kGold, kOrderPrice);
  ++reply.lord.character.orders;
  reply(2168, Packet_S2C_BuyMilityOrderRes());
}
