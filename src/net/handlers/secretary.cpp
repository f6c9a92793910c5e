#include "protocol/secretary.h"

#include "net/handlers/rows.h"
#include "protocol/character.h"
#include "state/assistant_settings.h"
#include "state/globel_value.h"
#include "state/window_statics.h"

namespace Handlers {

LAYOUT(Packet_S2C_SecretaryNew)
HANDLER(Packet_S2C_SecretaryNew::kId, secretaryNew) {
  constexpr u32 kBuyOrder = 34;
  auto& result = GlobelValue::s_secretNewData;
  read(buf, result);
  // Within one run the first result of each action counts.
  AssistantResults::assistResults.emplace(result.type, result.value);
  AssistantResults::assistLog.emplace(result.type, result.value);
  if (result.type == kBuyOrder && result.value == 0) ++GlobelValue::charInfo.ordersBought;
  if (result.type == assistant::kWorkshop) GlobelValue::isLoadWorkShop = false;  // its window then asks anew
  raiseFlag(cmd);
}

KEEP(secretaryNewCheck, s_s_secretNewCheck)
KEEP(resOccupAncyInfo, s_OccupPancyInfo)

}  // namespace Handlers
