#pragma once

#include <json/forwards.h>

#include "state/answers.h"
#include "state/store/activity.h"
#include "state/store/ancient_city.h"
#include "state/store/arena.h"
#include "state/store/bag.h"
#include "state/store/battle.h"
#include "state/store/campaign.h"
#include "state/store/challenge_cup.h"
#include "state/store/chat.h"
#include "state/store/city_defense.h"
#include "state/store/competition.h"
#include "state/store/country.h"
#include "state/store/cross_battle.h"
#include "state/store/cross_server.h"
#include "state/store/device.h"
#include "state/store/economy.h"
#include "state/store/event.h"
#include "state/store/family.h"
#include "state/store/general.h"
#include "state/store/general_growth.h"
#include "state/store/guide.h"
#include "state/store/guild.h"
#include "state/store/horse.h"
#include "state/store/login.h"
#include "state/store/mail.h"
#include "state/store/medal.h"
#include "state/store/minigame.h"
#include "state/store/patrol.h"
#include "state/store/pay_activity.h"
#include "state/store/player.h"
#include "state/store/rank.h"
#include "state/store/red_child.h"
#include "state/store/sea.h"
#include "state/store/session.h"
#include "state/store/shop.h"
#include "state/store/task.h"
#include "state/store/tavern.h"
#include "state/store/tower.h"
#include "state/store/world.h"
#include "state/store/world_city.h"

class Label;
class XmlRecord;
namespace Protocol {
struct GeneralEvaluateInfo;
}

// Everything the client knows about the player, the server and the running game. Handlers write it, screens read it.
// state/player.h gives the most used values by their meaning.
struct GlobelValue : ArrivalFlags,
                     ActivityStore,
                     AncientCityStore,
                     ArenaStore,
                     BagStore,
                     BattleStore,
                     CampaignStore,
                     ChallengeCupStore,
                     ChatStore,
                     CityDefenseStore,
                     CompetitionStore,
                     CountryStore,
                     CrossBattleStore,
                     CrossServerStore,
                     DeviceStore,
                     EconomyStore,
                     EventStore,
                     FamilyStore,
                     GeneralStore,
                     GeneralGrowthStore,
                     GuideStore,
                     GuildStore,
                     HorseStore,
                     LoginStore,
                     MailStore,
                     MedalStore,
                     MinigameStore,
                     PatrolStore,
                     PayActivityStore,
                     PlayerStore,
                     RankStore,
                     RedChildStore,
                     SeaStore,
                     SessionStore,
                     ShopStore,
                     TaskStore,
                     TavernStore,
                     TowerStore,
                     WorldStore,
                     WorldCityStore {
  GlobelValue() = delete;

  // Items for the workshop screens, in bag order. Items with time left to run are for no workshop.
  using Items = std::vector<ItemData*>;
  static Items getEqItems();  // equipment that no general wears
  static Items getEqItemsSameType(int type);
  static Items getIntensifyItems();
  static Items getIntensifyItemsWithoutRebuild(int excludeDbId1, int excludeDbId2);
  static Items getEnchantItems();
  static Items getCanCastItems();
  static Items getUtensilsItems();
  static Items getEtchedHouseItems();
  static Items getGeneralItems(unsigned generalId);
  static Items getGeneralItemsWithoutBattleFlag(unsigned generalId);
  static Items getBattleFlags();   // those that no general carries, sorted
  static Items getStorageItems();  // what the store room shows, chests first
  static int getStorageItemsNumById(int itemId);
  static std::vector<int> getStorageDBIdById(int itemId);
  static void correctStoreageNums();  // counts the used places of the bag anew
  // False if the player should be warned that the current formation is short of generals or equipment.
  static bool isFormationHaveItem(bool force);

  // Sort orders: true if a comes before b. All are in state/sort_orders.cpp.
  static bool eqComp(const ItemData* a, const ItemData* b);
  static bool battleFlagCmp(const ItemData* a, const ItemData* b);
  static bool generalCmp(const Protocol::SGeneralInfo* a, const Protocol::SGeneralInfo* b);
  static bool generalSuperCmp(const Protocol::SGeneralInfo* a, const Protocol::SGeneralInfo* b);
  static bool generalHealthCmp(const Protocol::SGeneralInfo* a, const Protocol::SGeneralInfo* b);
  static bool generalXMLCmp(XmlRecord a, XmlRecord b);
  static bool generalCmpExt(const Protocol::GeneralUsedInfo& a, const Protocol::GeneralUsedInfo& b);
  static bool generalEvaluateCmp(const Protocol::GeneralEvaluateInfo& a, const Protocol::GeneralEvaluateInfo& b);
  static bool taskCmp(const Protocol::TaskInfo& a, const Protocol::TaskInfo& b);
  static bool supmerMenberComp(const Protocol::SuperMember& a, const Protocol::SuperMember& b);
  static bool KnightTeamComp(const Protocol::NpcMutiBattleTeamInfo& a, const Protocol::NpcMutiBattleTeamInfo& b);
  static bool battleTeamComp(const Protocol::NpcMutiBattleTeamInfo& a, const Protocol::NpcMutiBattleTeamInfo& b);
  static bool medalComp(const Protocol::MedalInfo* a, const Protocol::MedalInfo* b);

  static int s_getDiscountedValue(int activityItemId, int cost);  // a price in gold after the running discount
  static int s_getFestivalAddValue(int id, int value);            // a yield with the festival's bonus
  static bool isCanBuyOrder();
  static int getBuyOrderCost();  // gold for the next military order

  static bool isPassInstance(int campaignId);
  // Counts one showing of a general, horse, beauty or medal in the chat; true if it must be refused as too frequent.
  static bool g_isShowCd();

  // The search for missed income: whether an entry is still unclaimed, claiming it, and whether any is worth showing.
  static bool getInComeFindState(int entry);
  static u32 setInComeFindState(int entry);
  static bool getInComeFindNeedShow();

  // The automatic settings, which the server keeps for the player as one JSON text.
  static std::string getGameConfigStr();
  static void sendGameConfig();
  static Json::Value getChallengeCupJsonValue();
  static Json::Value getPatrolJsonValue();

  static int getResType(int slot);
  static int getResYield(int slot);
  static int getMaxResPage(int worldId);  // -1 for an unknown world
  static void deletePlotById(int plotId);

  // Puts the animated faces of a chat line on its label, which reports their places as "id,x,y|id,x,y".
  static void createChatEmoji(Label* label);
  static Label* createColorLabel(const std::string&, const std::string&, int) { return nullptr; }
};
