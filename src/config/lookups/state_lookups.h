#pragma once

#include <string>
#include <vector>

#include "config/cost_types.h"
#include "platform/types.h"

namespace Protocol {
struct AuctionOtherInfo;
struct AuctionSelfBid;
struct BosomFriendInfo;
struct HorseInfo;
struct SwornCondition;
struct WorldCityInfo;
}  // namespace Protocol

// What the player has, as the last answers left it. An entry is null when it isn't listed, and valid only until its
// list arrives anew.
struct StateLookups {
  // The amount of a kind of cost; `itemId` counts for items only. 0 for a kind that nobody holds.
  static i64 getResourceNum(int costType, int itemId = 0);
  static u64 getCostValueByCostType(int costType);  // silver, merit, prestige and food only
  static bool getCostInfoEnough(int costType, i64 needed, int itemId = 0);
  static int getEpiphanyMaterialNumById(int costType);  // -1 for what generals are not fed with
  static bool canIncreaseFlagWareHouse();

  static int getRedEnvelopeRewardInfoByIndex(int envelope);  // 0 unless the player has grabbed it
  static int getRedEnvelopeInfoNumByIndex(int envelope);     // how many have been grabbed
  static Protocol::BosomFriendInfo* getBosomFriendInfoByIdent(int ident);
  static bool isHaveHorse(int horseId);
  static Protocol::HorseInfo* getHorseInfoByIdent(int horseId);
  static int getDeityStonesNumById(int stoneId);
  static Protocol::AuctionOtherInfo* getAuctionOtherInfoById(int auctionId);
  static Protocol::AuctionSelfBid* getAuctionSelfInfoById(int auctionId);
  static Protocol::SwornCondition* getSwornCondition(int conditionId);
  static bool judgeIsGetAchieveRewardByIdent(int ident);        // of the world boss
  static Protocol::WorldCityInfo getWorldCityInfo(int cityId);  // with the id kNoWorldCity when it isn't listed
  static constexpr u16 kNoWorldCity = u16(-1);

  static int judegeIsHaveGeneral(std::string_view generalId);  // the id, or -1 when the player doesn't have him
  static bool isGeneralIdOnFormation(unsigned generalId);
  static int getEquipmenNumByGeneralId(int generalId);
  // Forgets the formations and asks the server for them again.
  static void ResetFormations();

  // The stored preference "ServiceMM".
  static bool getServerMMinfo();
  static void setServerMMinfo(bool on);

  // The server keeps the guide's progress, so these have no effect.
  static int createNewGuideIdent(int, int) { return 0; }
  static int getNewGuideIdent(const std::string&) { return 0; }
  static int setNewGuideIdent(const std::string&, int) { return 0; }
};
