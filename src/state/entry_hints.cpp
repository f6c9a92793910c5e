#include "state/entry_hints.h"

#include "config/lookups/activity_lookups.h"
#include "platform/java_tools.h"
#include "protocol/daily_rewards.h"
#include "protocol/keep_alive.h"
#include "state/globel_value.h"
#include "state/player.h"

bool CompetitionStanding::isOpen() { return hasStatus && closeTime >= GlobelValue::s_keepActive.serverTime; }

bool CompetitionStanding::canCheer() {
  constexpr int kFirstKnockoutStage = 5;  // the stages count down to the final
  if (stage == 0 || stage > kFirstKnockoutStage) return false;
  countRounds();
  for (const auto& cheer : cheerRecords) {
    if (cheer.stage == stage) return round < 1 || round > 8 || !(cheer.roundBits >> (round - 1) & 1);
  }
  return true;
}

int SevenDayTasks::getSevenDayTaskProgressValueByIdent(int ident) {
  for (const auto& task : GlobelValue::s_drawSevenTaskInfo.tasks) {
    if (int(task.ident) == ident) return int(task.progress);
  }
  return 0;
}

bool SevenDayTasks::hasFinishedTask() {
  int taken = 0;
  for (int day = 1; day <= 7; ++day) {
    for (XmlRecord task : ActivityLookups::getDrawSevenDayRewardByDay(day)) {
      const int progress = getSevenDayTaskProgressValueByIdent(task.ident());
      if (progress >= task.integer("taskData")) return true;
      taken += progress == kRewardTaken;
    }
  }
  return !ActivityLookups::getDrawSevenTaskRewards().upTo("taskNum", taken).empty();
}

bool PictureNoticeStatics::checkShowStatus() {
  constexpr int kDay = 86400;
  return !thisLoginHasShow && player::serverNow() / kDay != JavaTools::jniGetValue("patFace1") / kDay;
}
