#include "generals/training/merit.h"

#include "state/data_utils.h"

namespace generals {
namespace {

constexpr int kExperiencePerMerit = 120;

i64 sumOfSquares(i64 k) { return k * (k + 1) * (2 * k + 1) / 6; }

}  // namespace

i64 missingExperience(const Protocol::SGeneralInfo& general) {
  return std::max<i64>(0, CCDataUitls::getGeneralLvlUpExp(general.level) - general.exp);
}

i64 meritNeeded(const Protocol::SGeneralInfo& general) { return missingExperience(general) / kExperiencePerMerit; }

float reincarnationCost(int level, int count, int targetLevel, int targetCount) {
  if (targetCount < count) return 0;
  float sum = 0;
  for (int reached = count; reached < targetCount; ++reached) sum += sumOfSquares(levelAfter(reached + 1) - 1);
  sum += sumOfSquares(targetLevel - 1);
  return std::max(sum - sumOfSquares(level - 1), 0.f);
}

}  // namespace generals
