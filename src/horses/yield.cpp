#include "horses/yield.h"

#include "config/lookups/store_lookups.h"
#include "config/numbers.h"

namespace horses {
namespace {

i64 byAchievements(float points) {
  const float perSecond = points <= 3000   ? points * 0.01
                          : points <= 5000 ? 30 + (points - 3000) * 0.02
                                           : 70 + (points - 5000) * 0.05;
  return i64(perSecond * 60);
}

}  // namespace

Yield yieldOf(const Protocol::Packet_S2C_HorseInfo& stable, int cityLevel) {
  const XmlRecord training = StoreLookups::getHorseTrainingCfg();
  double byCity = 0;
  for (XmlRecord step : training.section("MainCityAdds", "Type")) {
    if (step.integer("level") > cityLevel) break;
    byCity = step.number("percentage");
  }
  return {config::wholePart(training.number("commonExp") * 60 * (byCity + 1)),
          std::min(training.real("perRushAddsCommonExp") * 60 * stable.rushBonusCount,
                   training.real("commonExpAddLimit") * 60),
          byAchievements(stable.achieve)};
}

}  // namespace horses
