#pragma once

#include <string>
#include <vector>

#include "platform/types.h"

class Sprite;

enum WorldBossState { kWorldBossAsleep = 0, kWorldBossOpen = 1, kWorldBossSettling = 3 };

enum RedEnvelopeState {
  kEnvelopeNoSchedule = 0,
  kEnvelopeWaiting = 1,  // for the wave to start
  kEnvelopeOpen = 2,
  kEnvelopeGrabbed = 3,  // and the next wave is more than two minutes away
  kEnvelopeAllOver = 4,
};

// Rules that no table holds: limits by level, daily phases, and the waves of red envelopes.
struct FixedRules {
  // Sprite frames on a battle flag; empty for an unknown type.
  static std::string getBattleFlagSoldierPath(int soldierType);
  static std::string getBattleFlagEffectPath(int effectType);
  static int maxFlagNum();

  static int isNeedMultiply(int rewardType);        // 1 if its amounts scale with the main building's level
  static int getTrainNumByVIPLevel(int vipLevel);   // horse trainings
  static int getBusinessDiapatchMaxNum();           // caravans
  static int getMapidByMaterialid(int materialId);  // where a soldier material drops; 0 for nowhere
  static int CalCityDevelopMoney(int kind);
  static int getSoulPreLevel(int packedLevel);
  static int getBuildRewardValue(int rewardType, int amount);  // doubled during the matching activity
  static Sprite* getEquipmentNumIcon(int generalId);           // null for a general who wears nothing

  static WorldBossState getWorldBossState();
  // Whether now lies in the game day that begins at 04:00 on the day of that server time.
  static bool getStateIsHaveOneDay(i64 stamp);

  // The wave's three numbers and the seconds until it starts; empty without such a wave.
  static std::vector<int> getRedEnvelopeConfigByIndex(int index);
  // Sets `index` to the wave that the state is about, or to -1 when all are over.
  static RedEnvelopeState getRedEnvelopeState(int& index);
};
