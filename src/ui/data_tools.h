#pragma once

#include "config/colours.h"
#include "config/fight_power.h"
#include "config/fixed_rules.h"
#include "config/json_settings.h"
#include "config/lookups/activity_lookups.h"
#include "config/lookups/army_lookups.h"
#include "config/lookups/beauty_lookups.h"
#include "config/lookups/campaign_lookups.h"
#include "config/lookups/chat_lookups.h"
#include "config/lookups/child_lookups.h"
#include "config/lookups/city_defense_lookups.h"
#include "config/lookups/city_lookups.h"
#include "config/lookups/contest_lookups.h"
#include "config/lookups/cross_server_lookups.h"
#include "config/lookups/equipment_lookups.h"
#include "config/lookups/general_lookups.h"
#include "config/lookups/guide_lookups.h"
#include "config/lookups/horse_lookups.h"
#include "config/lookups/master_lookups.h"
#include "config/lookups/patrol_lookups.h"
#include "config/lookups/reward_lookups.h"
#include "config/lookups/ship_lookups.h"
#include "config/lookups/shop_lookups.h"
#include "config/lookups/skill_lookups.h"
#include "config/lookups/soul_lookups.h"
#include "config/lookups/state_lookups.h"
#include "config/lookups/store_lookups.h"
#include "config/lookups/tower_lookups.h"
#include "config/lookups/type_lookups.h"
#include "config/lookups/vip_lookups.h"
#include "config/lookups/world_lookups.h"
#include "config/power_bonuses.h"
#include "config/texts.h"
#include "config/war_routes.h"
#include "config/warehouse_counters.h"
#include "ui/widgets/builders.h"
#include "ui/widgets/markup_text.h"

// Every question that a screen may put to the configuration, one base a topic. Rooms below ui/ call the topic itself.
struct CCDataTools : ActivityLookups,
                     ArmyLookups,
                     BeautyLookups,
                     CampaignLookups,
                     ChatLookups,
                     ChildLookups,
                     CityDefenseLookups,
                     CityLookups,
                     ColourTools,
                     ContestLookups,
                     CrossServerLookups,
                     EquipmentLookups,
                     FightPower,
                     FixedRules,
                     GeneralLookups,
                     GuideLookups,
                     HorseLookups,
                     JsonSettings,
                     MasterLookups,
                     PatrolLookups,
                     PowerBonuses,
                     RewardLookups,
                     ShipLookups,
                     ShopLookups,
                     SkillLookups,
                     SoulLookups,
                     StateLookups,
                     StoreLookups,
                     TextTools,
                     TowerLookups,
                     TypeLookups,
                     VipLookups,
                     WarRoutes,
                     WarehouseCounters,
                     WorldLookups,
                     MarkupTexts,
                     UiBuilders {
  CCDataTools() = delete;
};
