#include "config/fixed_rules.h"

#include "config/development_price.h"
#include "config/lookups/state_lookups.h"
#include "config/texts.h"
#include "engine/sprite.h"
#include "platform/clock.h"
#include "protocol/activity_centre.h"
#include "state/player.h"
#include "state/store/event.h"
#include "state/store/minigame.h"

namespace {

constexpr int kGameDayStartHour = 4;
constexpr i64 kWaveSeconds = 600;
constexpr i64 kNextWaveSoonSeconds = 120;

// The value of the last step that `n` has reached; below all of them, of the first.
template <class Value>
Value stepAt(int n, std::initializer_list<std::pair<int, Value>> fromAndValue) {
  Value value = fromAndValue.begin()->second;
  for (const auto& step : fromAndValue) {
    if (n >= step.first) value = step.second;
  }
  return value;
}

std::string frameOfType(int type, std::initializer_list<const char*> frames) {
  return type >= 1 && type <= int(frames.size()) ? frames.begin()[type - 1] : "";
}

}  // namespace

std::string FixedRules::getBattleFlagSoldierPath(int soldierType) {
  return frameOfType(soldierType, {"d1274_1.png", "d1274_2.png", "d1274_4.png", "d1274_3.png", "d1274_5.png"});
}

std::string FixedRules::getBattleFlagEffectPath(int effectType) {
  return frameOfType(effectType,
                     {"d1275_1.png", "d1275_2.png", "d1275_5.png", "d1275_6.png", "d1275_3.png", "d1275_4.png"});
}

int FixedRules::maxFlagNum() { return 50 + std::max(0, player::cityLevel() - 220) / 5 * 5; }

int FixedRules::isNeedMultiply(int rewardType) {
  static constexpr int kScaled[] = {1,  2,  3,  4,  10, 12, 13, 14, 15, 16, 18, 19, 20, 21, 26, 27, 28,
                                    33, 36, 37, 38, 39, 40, 41, 43, 44, 45, 46, 47, 49, 55, 56, 57, 60};
  return std::binary_search(std::begin(kScaled), std::end(kScaled), rewardType);
}

int FixedRules::getTrainNumByVIPLevel(int vipLevel) {
  static constexpr int kTrainings[] = {3, 5, 7, 9, 12, 15, 20, 25, 30, 40, 99999};
  return kTrainings[std::clamp<int>(vipLevel, 0, std::size(kTrainings) - 1)];
}

int FixedRules::getBusinessDiapatchMaxNum() { return stepAt<int>(player::vip(), {{0, 1}, {1, 10}, {6, 20}, {10, 30}}); }

int FixedRules::getMapidByMaterialid(int materialId) {
  static constexpr std::array kMaterialOfMap{20, 32, 50, 51, 52, 54};
  auto found = std::find(kMaterialOfMap.begin(), kMaterialOfMap.end(), materialId);
  return found != kMaterialOfMap.end() ? int(found - kMaterialOfMap.begin()) + 1 : 0;
}

int FixedRules::CalCityDevelopMoney(int kind) { return developmentPrice(kind, player::cityLevel()); }

int developmentPrice(int strength, int cityLevel) {
  if (strength != 0) return strength == 1 ? 100 : 0;
  return stepAt<int>(cityLevel, {{0, 50000}, {81, 100000}, {151, 200000}, {181, 500000}});
}

int FixedRules::getSoulPreLevel(int packedLevel) { return packedLevel & 0xFF; }

int FixedRules::getBuildRewardValue(int rewardType, int amount) {
  const int activity = EventStore::ActInfo.kind;
  const bool doubled = (activity == 3 && (rewardType == cost_type::kMerit || rewardType == 24)) ||
                       (activity == 2 && rewardType == cost_type::kPurple);
  return doubled ? int(i64{amount} * 2) : amount;
}

Sprite* FixedRules::getEquipmentNumIcon(int generalId) {
  const int worn = StateLookups::getEquipmenNumByGeneralId(generalId);
  if (worn == 0) return nullptr;
  return Sprite::fromFrame(stepAt<const char*>(worn, {{1, "d1061_1.png"}, {3, "d1061_2.png"}, {6, "d1061_3.png"}}));
}

WorldBossState FixedRules::getWorldBossState() {
  const std::tm now = TextTools::getCurDate();
  return stepAt<WorldBossState>(now.tm_hour * 100 + now.tm_min,
                                {{0, kWorldBossAsleep}, {800, kWorldBossOpen}, {2355, kWorldBossSettling}});
}

bool FixedRules::getStateIsHaveOneDay(i64 stamp) {
  const std::tm today = clocks::local(player::serverNow() - kGameDayStartHour * 3600), then = clocks::local(stamp);
  return today.tm_year == then.tm_year && today.tm_yday == then.tm_yday;
}

std::vector<int> FixedRules::getRedEnvelopeConfigByIndex(int index) {
  const auto& waves = MinigameStore::s_redPacketsConfigInfo;
  if (std::size_t(index) >= waves.size()) return {};
  auto [start, numbers] = *std::next(waves.begin(), index);
  numbers.resize(3);  // callers find the seconds in the fourth place, whatever the server sent
  numbers.push_back(int(start - player::serverNow()));
  return numbers;
}

RedEnvelopeState FixedRules::getRedEnvelopeState(int& index) {
  const auto& waves = MinigameStore::s_redPacketsConfigInfo;
  if (waves.empty()) return kEnvelopeNoSchedule;

  const i64 now = player::serverNow();
  index = 0;
  for (auto wave = waves.begin(); wave != waves.end(); ++wave, ++index) {
    const i64 startsIn = wave->first - now;
    if (startsIn >= 0) return kEnvelopeWaiting;
    if (startsIn <= -kWaveSeconds) continue;

    if (StateLookups::getRedEnvelopeRewardInfoByIndex(index) == 0) {
      const auto& numbers = wave->second;
      const bool allGone = numbers.size() > 2 && numbers[2] == StateLookups::getRedEnvelopeInfoNumByIndex(index);
      if (allGone) continue;
      return kEnvelopeOpen;
    }

    const auto next = std::next(wave);
    if (next == waves.end()) break;
    const i64 nextStartsIn = next->first - now;
    if (next->second.empty() || nextStartsIn > kNextWaveSoonSeconds) return kEnvelopeGrabbed;
    if (nextStartsIn >= 0) {
      ++index;
      return kEnvelopeWaiting;
    }
  }
  index = -1;
  return kEnvelopeAllOver;
}
