/*
 * Brings the whole protocol types together with one list of all the stores' rows, so that a single
 * expansion can define or reset the members of every store named in it. ALL_MEMBERS hands the same
 * M to each table in turn, and the rows come out in the order of the tables. The table names
 * inside it are looked up only when it is expanded, so they must be defined by then, not earlier.
 * A new store has to be added to the list by hand: its struct would still declare the members, but
 * code working from the list would pass them over.
 */
#pragma once

// Every member of the store with its whole type. Slow to compile: only for defining and resetting them.

#include "config/field_yields.h"
#include "config/patrol_combination.h"
#include "engine/geometry.h"
#include "protocol/account.h"
#include "protocol/activity_centre.h"
#include "protocol/activity_schedule.h"
#include "protocol/ancient_city.h"
#include "protocol/appointment_stage.h"
#include "protocol/area.h"
#include "protocol/arena.h"
#include "protocol/assistant.h"
#include "protocol/bag.h"
#include "protocol/battle.h"
#include "protocol/beauties.h"
#include "protocol/borrow_arrows.h"
#include "protocol/campaign.h"
#include "protocol/challenge_cup.h"
#include "protocol/character.h"
#include "protocol/chat.h"
#include "protocol/children.h"
#include "protocol/children_city.h"
#include "protocol/city.h"
#include "protocol/city_defense.h"
#include "protocol/competition.h"
#include "protocol/country.h"
#include "protocol/cross_instance.h"
#include "protocol/cross_server_battle.h"
#include "protocol/cross_server_corps.h"
#include "protocol/cross_server_plunder_war.h"
#include "protocol/daily_rewards.h"
#include "protocol/elite_instance.h"
#include "protocol/etching.h"
#include "protocol/evaluation.h"
#include "protocol/exclusive_weapon.h"
#include "protocol/festival.h"
#include "protocol/formation.h"
#include "protocol/general.h"
#include "protocol/general_soul.h"
#include "protocol/guild.h"
#include "protocol/guild_war.h"
#include "protocol/horse.h"
#include "protocol/hunting.h"
#include "protocol/item.h"
#include "protocol/keep_alive.h"
#include "protocol/levy.h"
#include "protocol/mail.h"
#include "protocol/master.h"
#include "protocol/medals.h"
#include "protocol/npc_teams.h"
#include "protocol/official.h"
#include "protocol/patrol.h"
#include "protocol/pay_activities.h"
#include "protocol/play_jar.h"
#include "protocol/plunder_war.h"
#include "protocol/ranking.h"
#include "protocol/rebuild.h"
#include "protocol/red_envelopes.h"
#include "protocol/resource_field.h"
#include "protocol/sea_aggression.h"
#include "protocol/sea_trade.h"
#include "protocol/season_pass.h"
#include "protocol/secretary.h"
#include "protocol/ships.h"
#include "protocol/shop.h"
#include "protocol/shop_auction.h"
#include "protocol/skin.h"
#include "protocol/smelting.h"
#include "protocol/tasks.h"
#include "protocol/tavern.h"
#include "protocol/tournament.h"
#include "protocol/training.h"
#include "protocol/travel.h"
#include "protocol/trials_tower.h"
#include "protocol/unfilled.h"
#include "protocol/warehouse.h"
#include "protocol/window_answers.h"
#include "protocol/wishes.h"
#include "protocol/workshop.h"
#include "protocol/world_boss.h"
#include "protocol/world_city.h"
#include "protocol/world_city_battle.h"
#include "state/client_records.h"
#include "state/contest_status.h"
#include "state/globel_value.h"

// First values that are too long for their rows.
inline constexpr const char* kDefaultApkPath = "/sdcard/zad_download/apk/zad_vorn.apk";
// Needs a name for more than its length: braces do not shield commas from the preprocessor, so
// {-1, -1} written in a row would split into "{-1" and "-1}" and push the mark and the type one
// place along. A constant goes through as one argument.
inline constexpr Vec kNowhere = {-1, -1};

// Builds a first value in which a single field differs from the default; the other fields stay as
// the packet's own construction leaves them. With -1 in kind, the state before any reward can be
// told from a reward of kind 0. Being inline, the function may sit in a header that several source
// files include.
inline Protocol::Packet_S2C_CrossServerCorpsBattleReward noCorpsRewardYet() {
  Protocol::Packet_S2C_CrossServerCorpsBattleReward reward;
  reward.kind = -1;
  return reward;
}

// Works like noCorpsRewardYet, with -1 in status, so that a war whose status has not come in yet
// does not read as status 0.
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
