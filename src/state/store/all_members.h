#pragma once

// Every member of the store with its whole type. Slow to compile: only for defining and resetting them.

#include "config/patrol_combination.h"
#include "engine/geometry.h"
#include "net/protocol/account.h"
#include "net/protocol/activity_centre.h"
#include "net/protocol/activity_schedule.h"
#include "net/protocol/ancient_city.h"
#include "net/protocol/appointment_stage.h"
#include "net/protocol/area.h"
#include "net/protocol/arena.h"
#include "net/protocol/assistant.h"
#include "net/protocol/bag.h"
#include "net/protocol/battle.h"
#include "net/protocol/beauties.h"
#include "net/protocol/borrow_arrows.h"
#include "net/protocol/campaign.h"
#include "net/protocol/challenge_cup.h"
#include "net/protocol/character.h"
#include "net/protocol/chat.h"
#include "net/protocol/children.h"
#include "net/protocol/children_city.h"
#include "net/protocol/city.h"
#include "net/protocol/city_defense.h"
#include "net/protocol/competition.h"
#include "net/protocol/country.h"
#include "net/protocol/cross_instance.h"
#include "net/protocol/cross_server_battle.h"
#include "net/protocol/cross_server_corps.h"
#include "net/protocol/cross_server_plunder_war.h"
#include "net/protocol/daily_rewards.h"
#include "net/protocol/elite_instance.h"
#include "net/protocol/etching.h"
#include "net/protocol/evaluation.h"
#include "net/protocol/exclusive_weapon.h"
#include "net/protocol/festival.h"
#include "net/protocol/formation.h"
#include "net/protocol/general.h"
#include "net/protocol/general_soul.h"
#include "net/protocol/guild.h"
#include "net/protocol/guild_war.h"
#include "net/protocol/horse.h"
#include "net/protocol/hunting.h"
#include "net/protocol/item.h"
#include "net/protocol/keep_alive.h"
#include "net/protocol/levy.h"
#include "net/protocol/mail.h"
#include "net/protocol/master.h"
#include "net/protocol/medals.h"
#include "net/protocol/npc_teams.h"
#include "net/protocol/official.h"
#include "net/protocol/patrol.h"
#include "net/protocol/pay_activities.h"
#include "net/protocol/play_jar.h"
#include "net/protocol/plunder_war.h"
#include "net/protocol/ranking.h"
#include "net/protocol/rebuild.h"
#include "net/protocol/red_envelopes.h"
#include "net/protocol/resource_field.h"
#include "net/protocol/sea_aggression.h"
#include "net/protocol/sea_trade.h"
#include "net/protocol/season_pass.h"
#include "net/protocol/secretary.h"
#include "net/protocol/ships.h"
#include "net/protocol/shop.h"
#include "net/protocol/shop_auction.h"
#include "net/protocol/skin.h"
#include "net/protocol/smelting.h"
#include "net/protocol/tasks.h"
#include "net/protocol/tavern.h"
#include "net/protocol/tournament.h"
#include "net/protocol/training.h"
#include "net/protocol/travel.h"
#include "net/protocol/trials_tower.h"
#include "net/protocol/unfilled.h"
#include "net/protocol/warehouse.h"
#include "net/protocol/window_answers.h"
#include "net/protocol/wishes.h"
#include "net/protocol/workshop.h"
#include "net/protocol/world_boss.h"
#include "net/protocol/world_city.h"
#include "net/protocol/world_city_battle.h"
#include "state/client_records.h"
#include "state/contest_status.h"
#include "state/globel_value.h"

// First values that are too long for their rows.
inline constexpr const char* kDefaultApkPath = "/sdcard/zad_download/apk/zad_vorn.apk";
inline constexpr std::array<i32, 20> kFieldsOfPage1 = {111, 109, 108, 107, 106, 104, 6,   4,   6, 5,
                                                       3,   8,   8,   8,   101, 102, 103, 105, 2, 1};
inline constexpr std::array<i32, 20> kFieldsOfPage2 = {120, 119, 118, 117, 116, 114, 7,   8,   8, 8,
                                                       8,   8,   8,   8,   103, 105, 113, 115, 5, 4};
inline constexpr Vec kNowhere = {-1, -1};

inline Protocol::Packet_S2C_CrossServerCorpsBattleReward noCorpsRewardYet() {
  Protocol::Packet_S2C_CrossServerCorpsBattleReward reward;
  reward.value1 = -1;
  return reward;
}

inline Protocol::Packet_S2C_CrossServerPlunderWarStatus noPlunderStatusYet() {
  Protocol::Packet_S2C_CrossServerPlunderWarStatus status;
  status.status = -1;
  return status;
}

// clang-format off
#define ALL_MEMBERS(M) \
  ACTIVITY_MEMBERS(M) ANCIENT_CITY_MEMBERS(M) ARENA_MEMBERS(M) BAG_MEMBERS(M) \
  BATTLE_MEMBERS(M) CAMPAIGN_MEMBERS(M) CHALLENGE_CUP_MEMBERS(M) CHAT_MEMBERS(M) \
  CITY_DEFENSE_MEMBERS(M) COMPETITION_MEMBERS(M) COUNTRY_MEMBERS(M) CROSS_BATTLE_MEMBERS(M) \
  CROSS_SERVER_MEMBERS(M) DEVICE_MEMBERS(M) ECONOMY_MEMBERS(M) EVENT_MEMBERS(M) \
  FAMILY_MEMBERS(M) GENERAL_MEMBERS(M) GENERAL_GROWTH_MEMBERS(M) GUIDE_MEMBERS(M) \
  GUILD_MEMBERS(M) HORSE_MEMBERS(M) LOGIN_MEMBERS(M) MAIL_MEMBERS(M) \
  MEDAL_MEMBERS(M) MINIGAME_MEMBERS(M) PATROL_MEMBERS(M) PAY_ACTIVITY_MEMBERS(M) \
  PLAYER_MEMBERS(M) RANK_MEMBERS(M) RED_CHILD_MEMBERS(M) SEA_MEMBERS(M) \
  SESSION_MEMBERS(M) SHOP_MEMBERS(M) TASK_MEMBERS(M) TAVERN_MEMBERS(M) \
  TOWER_MEMBERS(M) WORLD_MEMBERS(M) WORLD_CITY_MEMBERS(M)
// clang-format on
