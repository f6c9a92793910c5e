#include "protocol/ancient_city.h"

#include "net/handlers/rows.h"
#include "state/find_marks.h"
#include "state/globel_value.h"

namespace Handlers {

KEEP_THEN(ancient_city_enter, s_enterAncientCity) { markFound(Found::AncientCity); }
KEEP(ancient_city_enter_scene, s_enterAncientCityScene)
KEEP(ancient_city_move, s_ancientCityMove)
KEEP(ancient_city_meet_npc, s_ancientCityMeetNpc)
KEEP(ancient_city_meet_player, s_ancientCityMeetPlayer)
KEEP(ancient_city_treasure, s_ancientCityMeetTreasure)
KEEP(ancient_city_secret_room, s_ancientCityMeetSecretRoom)
KEEP(ancient_city_detour, s_detourAncientCity)
KEEP(ancient_city_lookup_guide, s_lookUpAncientCityGuide)
KEEP(ancient_city_inspire, s_ancientCityInspire)
KEEP(ancient_city_get_reward, s_ancientCityGetReward)
KEEP(ancient_city_exchange, s_ancientCityExchange)
KEEP(ancient_city_battle_res, s_ancientCityBattleRes)
KEEP(ancient_city_quest_times, s_ancientCityQuestTimes)
KEEP(ancient_city_get_first_pass_reward, s_getFirstPassReward)
KEEP(ancient_city_get_lost_jade, s_getLoseJade)
KEEP(ancient_city_change_reward, s_ancientCityChangeReward)
KEEP(ancient_city_buy_times, s_ancientCityBuyTimes)

FLAG(Packet_S2C_AncientCityMeetMerchant::kId, ancient_city_meet_merchant)
FLAG(Packet_S2C_AncientCityFindReward::kId, ancient_city_find_reward)
ON(ancient_city_repair_secret_room, Packet_S2C_RepairSecretRoom) {}
ON(ancient_city_gold_merchant_buy_all, Packet_S2C_AncientCityGoldMerchantBuyAll) {}
FLAG(Packet_S2C_AncientCityMeetGoldMerchant::kId, ancient_city_meet_gold_merchant)
FLAG(Packet_S2C_AncientCitySweep::kId, ancient_city_sweep)

}  // namespace Handlers
