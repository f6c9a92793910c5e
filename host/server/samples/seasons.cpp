#include "host/server/samples/seasons.h"

namespace {

auto& news() {
  static std::array<std::vector<void (*)(Reply&)>, kSeasons> bySeason;
  return bySeason;
}

}  // namespace

bool addToSeason(Season season, void (*tell)(Reply&)) {
  news()[season].push_back(tell);
  return true;
}

void beginSeason(Season season, Reply& reply) {
  if (std::exchange(reply.kept<Seasons>().begun[season], true)) return;
  for (const auto tell : news()[season]) tell(reply);
}

AT_LOGIN {
  for (size_t season = 0; season < kSeasons; ++season) {
    if (!reply.kept<Seasons>().begun[season]) continue;
    for (const auto tell : news()[season]) tell(reply);
  }
}
