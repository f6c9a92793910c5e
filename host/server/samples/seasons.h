#pragma once

#include "host/server/sample.h"

// All activities at once would bury the veteran's city under their icons. These begin when he reads the letter that
// announces them, and go on at every later login.
enum Season : u8 { kContests, kGifts, kFestivals, kSeasons };

struct Seasons {
  std::array<bool, kSeasons> begun{};
};

void beginSeason(Season season, Reply& reply);

// What an AT_LOGIN tells, once the season has begun.
#define IN_SEASON(season) SEASON_ROW_(season, SAMPLE_NAME_(__COUNTER__))
#define SEASON_ROW_(season, name)                  \
  static void name(Reply&);                        \
  SAMPLE_ADDED_(name) = addToSeason(season, name); \
  static void name(Reply& reply)

bool addToSeason(Season season, void (*tell)(Reply&));
