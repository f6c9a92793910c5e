#include "protocol/ancient_city.h"

#include "net/handlers/rows.h"
#include "state/find_marks.h"
#include "state/globel_value.h"

namespace Handlers {

KEEP_THEN(3468, ancient_city_enter, s_enterAncientCity) { markFound(Found::AncientCity); }
KEEP(3469, ancient_city_enter_scene, s_enterAncientCityScene)
KEEP(3470, ancient_city_move, s_ancientCityMove)
KEEP(3471, ancient_city_meet_npc, s_ancientCityMeetNpc)
KEEP(3472, ancient_city_meet_player, s_ancientCityMeetPlayer)
KEEP(3474, ancient_city_treasure, s_ancientCityMeetTreasure)
KEEP(3475, ancient_city_secret_room, s_ancientCityMeetSecretRoom)
KEEP(3476, ancient_city_detour, s_detourAncientCity)
KEEP(3477, ancient_city_lookup_guide, s_lookUpAncientCityGuide)
KEEP(3478, ancient_city_inspire, s_ancientCityInspire)
KEEP(3479, ancient_city_get_reward, s_ancientCityGetReward)
KEEP(3481, ancient_city_exchange, s_ancientCityExchange)
KEEP(3482, ancient_city_battle_res, s_ancientCityBattleRes)
KEEP(3484, ancient_city_quest_times, s_ancientCityQuestTimes)
KEEP(3485, ancient_city_get_first_pass_reward, s_getFirstPassReward)
KEEP(3486, ancient_city_get_lost_jade, s_getLoseJade)
KEEP(3490, ancient_city_change_reward, s_ancientCityChangeReward)
KEEP(3491, ancient_city_buy_times, s_ancientCityBuyTimes)

FLAG(3473, ancient_city_meet_merchant)
FLAG(3480, ancient_city_find_reward)
FLAG(3483, ancient_city_repair_secret_room)
FLAG(3487, ancient_city_gold_merchant_buy_all)
FLAG(3488, ancient_city_meet_gold_merchant)
FLAG(3489, ancient_city_sweep)

}  // namespace Handlers
