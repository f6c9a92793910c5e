#pragma once

#include "platform/types.h"

namespace Protocol {
struct AthleticsBattleResult;
}

// Small calculations and texts that many screens and handlers share.
struct CCDataUitls {
  static std::string convertReportIdToStr(i64 reportId);  // as the report service names it

  static std::string getTimeYearStr(i64 time);                              // 2024-3-9 08:05, local time
  static std::string getTimeDayStr(i64 seconds);                            // days to seconds, with their units
  static std::string getTimeHourStr(i64 seconds, bool withSeconds = true);  // 25:01:01 or 25:01
  static std::string getTimeMiniteStr(i64 seconds);                         // 60:05
  // Local time as std::tm counts it: years since 1900, months from 0.
  static i64 getTimeStampByDay(int year, int month, int day, int hour, int minute, int second);

  static i64 getGeneralLvlUpExp(int level);
  static i64 StrideNeedExploit(int n);  // merit that pushing a general's training ahead costs
  static i64 StrideGainExperience(int n);

  // What the player can hold at a level of the main building.
  static i64 getMaxCoin1(i64 level);  // what one building gives
  static i64 getMaxCoin(int level);
  static i64 getMaxFood(int level);
  static i64 getMaxArmyCount(int level);
  static int getEnlargeStoreCost(int n);
  static int getOrderCost(i64 boughtToday);  // of the next military order

  // How many generals, vassals, fields and mines a prestige allows.
  static int getRecruitNums(int prestige);
  static int getVassalNums(int prestige);
  static int getFieldNums(int prestige);
  static int getOreNums(int prestige);
  static int getVipBuildTeamNum(int vip);  // building queues

  static int killCDGold(int cdType, int seconds);  // gold that ends a wait

  // Lines that only this player's chat shows.
  static void addSystemChatMsg(const std::string& text);
  static void addAthleticsChatMsg(const Protocol::AthleticsBattleResult& result);
  static void addSelfBattleReport(int, int kind, const std::string& reportId, const std::string& name1,
                                  const std::string& name2);
  // Shares a link to a battle report in a channel.
  static void sendReportChat(int channel, int kind, const std::string& reportId, std::string name1, std::string name2);
};
