#include "management/levy/income.h"

#include "config/lookups/general_lookups.h"
#include "protocol/area.h"
#include "state/globel_value.h"
#include "state/player.h"

namespace management {
namespace {

constexpr int kLevyFestival = 0, kLevyCollection = 4;

// The server's factors may be anything, even no number.
double within(double value, double most) { return value > 0 ? std::min(value, most) : 0; }

}  // namespace

// Single and double precision alternate as on the server, so that both arrive at the same coin.
double levyIncome(const Protocol::Packet_S2C_LoadCollectionInfo& levy, int cityLevel, double prosperityFactor,
                  int collected, const std::function<int(int)>& festive) {
  const u32 squared = u32(u64{levy.baseValue} * levy.baseValue);
  const double base = (2.f * cityLevel + float(levy.baseValue) + squared / 400.0) * 10 + 150;
  const double rated = base * (1 + 0.005f * levy.bonusB) * (1 + 0.007f * levy.bonusA) * (levy.percent / 250.f + 0.6f);
  const double growth = 1 + 0.0004 * levy.growthValue + prosperityFactor / 3000;
  const int plain = int(within(rated * (std::trunc(growth * 20000) / 20000), 1e9));
  const double raised = festive ? festive(plain) : plain;
  const double scaled = std::trunc(collected * raised * (levy.scaleValue / 700.f));
  return within(scaled * (1 + levy.rateB) * (1 + levy.rateA), 1e18);
}

double expectedLevyIncome() {
  const auto& area = GlobelValue::worldAreaInfo;  // the one that he has looked at last
  const double factor = int(area.areaId) == player::ownArea() ? area.prosperityFactor : 0;
  return levyIncome(GlobelValue::collectionInfo, player::cityLevel(), factor,
                    GeneralLookups::getExPowerByConfig(kLevyCollection) / 100 + 1,
                    [](int plain) { return GlobelValue::s_getFestivalAddValue(kLevyFestival, plain); });
}

}  // namespace management
