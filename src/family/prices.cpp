#include "family/prices.h"

#include "family/awakening/awakening_panel.h"
#include "family/talk/beauty.h"
#include "protocol/beauties.h"
#include "protocol/children.h"
#include "state/globel_value.h"
#include "state/red_child_data.h"

namespace family {

using G = GlobelValue;

namespace {

i64 paidTrainings() { return i64{G::generalSchoolProjectInfo.trainedToday} - kFreeTrainings; }

}  // namespace

int highSearchPrice() { return std::min<u32>(G::bosomFriendInfo.highSearchesUsed, 1'000'000) + 2; }

int testedTrainingPrice() { return 20 + 5 * std::clamp<i64>(paidTrainings(), 0, 6); }
int quotedTrainingPrice(i64 trainedToday) { return std::min<i64>((trainedToday - kFreeTrainings) / 12 * 10 + 20, 50); }

int studyPrice() {
  const auto& awakening = G::generalSchoolAwakeInfo;
  return awakening.studiesUsed < kFreeStudies ? 0 : 20 + 10 * std::min<u32>(awakening.paidStudies / 12, 3);
}

std::array<i64, 6> awakeningRefunds(u32 progress) {
  std::array<i64, 6> refunds{500, 200, 50, 670, 270, 110};  // of a whole one
  for (i64& each : refunds) each = each * progress / kFullAwakening;
  return refunds;
}

int digPrice(Dig dig, int paidDigs) {
  return dig == kPaidDig ? 250 + 50 * std::clamp(paidDigs, 0, 5) : dig == kGoldDig ? 100 : 0;
}

i64 broughtHome(i64 seasonCost, u32 season) {
  const i64 seasons = std::min(season, RedChildData::kSeasons);
  return (seasonCost * seasons * (19 - seasons) + 50) / 100;
}

i64 silkReturned(const Beauty& woman, const Intimacy& now) {
  i64 points = now.points + woman.pointsToLeave(kIntimateFrom);
  for (int level = kIntimateFrom + 1; level < now.level; ++level) points += woman.pointsToLeave(level);
  return (i64(0.8f * points) + 500) / 50;
}

}  // namespace family
