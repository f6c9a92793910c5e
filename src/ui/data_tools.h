#pragma once

#include "config/activity_lookups.h"
#include "config/army_lookups.h"
#include "config/beauty_lookups.h"
#include "config/campaign_lookups.h"
#include "config/chat_lookups.h"
#include "config/child_lookups.h"
#include "config/city_defense_lookups.h"
#include "config/city_lookups.h"
#include "config/colours.h"
#include "config/contest_lookups.h"
#include "config/cross_server_lookups.h"
#include "config/equipment_lookups.h"
#include "config/fight_power.h"
#include "config/fixed_rules.h"
#include "config/general_lookups.h"
#include "config/guide_lookups.h"
#include "config/horse_lookups.h"
#include "config/json_settings.h"
#include "config/master_lookups.h"
#include "config/patrol_lookups.h"
#include "config/power_bonuses.h"
#include "config/reward_lookups.h"
#include "config/ship_lookups.h"
#include "config/shop_lookups.h"
#include "config/skill_lookups.h"
#include "config/soul_lookups.h"
#include "config/state_lookups.h"
#include "config/store_lookups.h"
#include "config/texts.h"
#include "config/tower_lookups.h"
#include "config/type_lookups.h"
#include "config/vip_lookups.h"
#include "config/war_routes.h"
#include "config/warehouse_counters.h"
#include "config/world_lookups.h"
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
