#include "state/sign_in.h"

#include <bit>

#include "platform/log.h"
#include "protocol/festival.h"
#include "state/globel_value.h"

std::vector<SignInMonth::Day> SignInMonth::getCurMonthSignInfo() {
  const auto& info = GlobelValue::g_loadActivitySignInfo;
  const auto month = GlobelValue::g_signInActivityRewardInfo.find(strf("%d%02d", int(info.year), int(info.month)));
  if (month == GlobelValue::g_signInActivityRewardInfo.end()) return {};
  std::vector<Day> days;
  for (std::vector<i32> numbers : month->second) {
    numbers.resize(3);
    days.push_back({numbers[0], numbers[1], numbers[2]});
  }
  return days;
}

int SignInMonth::getHaveSignInDays() {
  const size_t days = std::min<size_t>(getCurMonthSignInfo().size(), 32);
  return std::popcount(GlobelValue::g_loadActivitySignInfo.signedDays & ((u64{1} << days) - 1));
}

bool SignInMonth::signedToday() {
  return GlobelValue::g_loadActivitySignInfo.today == GlobelValue::g_loadActivitySignInfo.lastSignedDay;
}

int SignInMonth::daysToMakeUp() {
  const i64 missed = i64{GlobelValue::g_loadActivitySignInfo.today} - getHaveSignInDays() - !signedToday();
  return int(std::max<i64>(std::min<i64>(missed, GlobelValue::g_activitySignInSginDay), 0));
}
