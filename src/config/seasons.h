#pragma once

enum { kSpring, kSummer, kAutumn, kWinter };

constexpr int harvestsADay(int season) { return season == kAutumn ? 7 : 5; }
