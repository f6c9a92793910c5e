#include "state/player.h"

#include "config/lookups/state_lookups.h"
#include "platform/clock.h"
#include "protocol/account.h"
#include "protocol/character.h"
#include "protocol/city.h"
#include "protocol/ranking.h"
#include "protocol/requests/city.h"
#include "state/globel_value.h"

namespace player {
namespace {
const Protocol::Packet_S2C_CharInfo& me() { return GlobelValue::charInfo; }
}  // namespace

u64 myId() { return me().charId; }
const std::string& name() { return GlobelValue::accinfo.roleName; }
int country() { return me().country; }
int ownArea() { return me().worldAreaId; }
int areaPage() { return me().areaPage; }
int lastStage() { return me().currentInstanceId; }
int lastSeaStage() { return me().currentHardInstanceId; }
int guildId() { return me().guildId; }
int guildState() { return me().guildState; }

i64 silver() { return me().silver; }
i64 gold() { return me().gold; }
i64 food() { return me().food; }
i64 soldiers() { return me().soldiers; }
i64 merit() { return me().merit; }
i64 prestige() { return me().prestige; }
i64 soul() { return me().generalSoul; }
i64 feats() { return me().feats; }
i64 silverIngot() { return me().silverIngot; }
int cityCredit() { return me().cityBattleCredit; }
int orders() { return me().orders; }
int ordersBought() { return me().ordersBought; }
int towerPoints() { return me().towerPoints; }
int harvestLeft() { return me().harvestLeft; }

int vip() { return me().vipLevel; }
int vipGiftSeen() { return me().levelGiftValue; }
int battleReward() { return me().battleRewardFlag; }
int appointStage() { return me().appointStage; }

int bagSize() { return me().bagCapacity; }
int bagUsed() { return me().bagUsed; }
int battleFlags() { return me().battleFlagCount; }
const std::array<u32, 5>& utensils() { return me().utensilIds; }

i64 amount(int costType, int itemId) { return StateLookups::getResourceNum(costType, itemId); }
i64 power() { return GlobelValue::rankPowerAtriInfo.power; }
int accountVip() { return GlobelValue::accinfo.vipLevel; }

bool hasBuilding(int buildingId) {
  return size_t(buildingId) < GlobelValue::buildings.size() && GlobelValue::buildings[buildingId];
}

int buildingLevel(int buildingId) { return hasBuilding(buildingId) ? GlobelValue::buildings[buildingId]->level : 0; }

bool pass(int stage) { return GlobelValue::isPassInstance(stage); }

bool clearWait(int kind, int index) { return Protocol::Packet_C2S_DeleteCDTime::of(kind, index).send(); }

i64 serverNow() { return clocks::now() + GlobelValue::s_serverTimeDeltaT; }

}  // namespace player
