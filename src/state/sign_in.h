#pragma once

// The month's sign-in, for its own window and for the activity centre's page.
struct SignInMonth {
  struct Day {
    int type = 0, value = 0;
    int doubledFromVip = 0;  // 0: for nobody
  };

  static std::vector<Day> getCurMonthSignInfo();  // empty for a month that the activity doesn't know
  static int getHaveSignInDays();
  static bool signedToday();
  static int daysToMakeUp();
};
