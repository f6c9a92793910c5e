#pragma once

#include "config/activity_lookups.h"
#include "config/beauty_lookups.h"
#include "config/campaign_lookups.h"
#include "config/chat_lookups.h"
#include "config/city_defense_lookups.h"
#include "config/colours.h"
#include "config/equipment_lookups.h"
#include "config/fight_power.h"
#include "config/fixed_rules.h"
#include "config/general_lookups.h"
#include "config/json_settings.h"
#include "config/reward_lookups.h"
#include "config/state_lookups.h"
#include "config/store_lookups.h"
#include "config/texts.h"
#include "config/type_lookups.h"
#include "config/vip_lookups.h"
#include "config/warehouse_counters.h"
#include "config/world_lookups.h"
#include "ui/widgets/builders.h"
#include "ui/widgets/markup_text.h"

// Every question that a screen may put to the configuration, one base a topic. Rooms below ui/ call the topic itself.
struct CCDataTools : StoreLookups,  //
                     CityDefenseLookups,
                     TextTools,
                     ColourTools,
                     JsonSettings,
                     StateLookups,
                     FixedRules,
                     TypeLookups,
                     ActivityLookups,
                     BeautyLookups,
                     ChatLookups,
                     CampaignLookups,
                     EquipmentLookups,
                     FightPower,
                     RewardLookups,
                     GeneralLookups,
                     VipLookups,
                     WarehouseCounters,
                     WorldLookups,
                     MarkupTexts,
                     UiBuilders {
  CCDataTools() = delete;
};
