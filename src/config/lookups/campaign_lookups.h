#pragma once

#include "config/xml_data.h"

// What the tables say about campaigns. A hard campaign hangs on a normal one, and follows the order of those.
struct CampaignLookups {
  static int getCampainMapId(int campaignId);  // 0 for an unknown campaign
  static std::string getCampaginTitle(int campaignId);
  static std::string getTroopBackImage(int campaignId, std::string_view troopName);

  static XmlRecords getNextCampagins(int campaignId);      // the normal ones that follow
  static XmlRecords getNextHardCampagins(int campaignId);  // empty unless it is a hard one
  static XmlRecord getPreCampagins(int campaignId);        // the one before, of the same kind

  // What a campaign shows of the enemy before the fight: the sum of these.
  enum Exhibits { kShowsSoldiers = 1, kShowsSkills = 2 };
  static int getCampainIsHaveSoldierOrSkillInfo(int campaignId);
  static XmlRecords getCampinSoldierOrSkilInfo(int campaignId, bool soldiers);

  static int getCurMaxLvl();                      // the level cap by the player's progress; 0 when none applies
  static XmlRecord getLevelLimitInfo(int level);  // the first limit above the level

  // The elite campaign and its cards.
  static XmlRecords getSuperCampaigns();
  static XmlRecord getEliteCfg(int layer);
  static int getEliteMapId(int layer);
  static XmlRecords getCardInfos();
  static int getCardPriceById(int cardId);

  // The ancient battles.
  static XmlRecord getRewardByLvlAndNum(int level, int stage);  // stages count from 0
  static XmlRecords getAncientBattleSpecialRewardInfo();
};
