#include "host/server/stocks.h"

#include "config/lookups/state_lookups.h"
#include "host/server/reply.h"
#include "protocol/city_defense.h"
#include "protocol/training.h"
#include "protocol/warehouse.h"

using namespace Protocol;

namespace practice::stock {
namespace {

// In the order of their answers; 0 stands for a count that nobody has named.
constexpr std::array kJades{+cost_type::kPurple, +cost_type::kOrange};
constexpr std::array kFoods{+kBun, +kMeat, +kWine, 36, 39, 40, 41, 55, 56, 57};
constexpr std::array<int, 9> kPellets{kAwardPellet, 0, kTrainingPellet, kCloth, 0, 0, 0, kQuenchStone, kDrawPellet};

template <size_t N>
std::array<u32, N> countsOf(Reply& reply, const std::array<int, N>& kinds) {
  std::array<u32, N> counts{};
  std::transform(kinds.begin(), kinds.end(), counts.begin(),
                 [&](int kind) { return kind ? reply.lord.owns(kind) : 0; });
  return counts;
}

void tellThings(Reply& reply, u32 answer, int kind) {
  std::vector<MaterialCount> held;
  for (const auto& [id, count] : reply.lord.things(kind)) held.push_back({u16(id), count});
  reply(answer, list16(held));
}

}  // namespace

int placeOf(int kind) {
  constexpr int kMaterials[] = {25, 34, 42, 59, 82, 83, 84};
  return std::count(std::begin(kMaterials), std::end(kMaterials), kind) ? +kMaterial : kind;
}

void tell(Reply& reply, const std::function<bool(int)>& isNews) {
  const auto areNews = [&](const auto& kinds) { return std::any_of(kinds.begin(), kinds.end(), isNews); };
  if (areNews(kJades)) reply.answer<Packet_S2C_ShowJadesNum>(u32{kJades.size()}, countsOf(reply, kJades));
  if (areNews(kFoods)) reply.answer<Packet_S2C_LoadRewardGeneralResourceInfo>(countsOf(reply, kFoods));
  if (areNews(kPellets)) reply.answer<Packet_S2C_CrossBattle_AddPellet>(countsOf(reply, kPellets));
  if (isNews(kMaterial)) tellThings(reply, 2947, kMaterial);
  if (isNews(kSkillCard)) tellThings(reply, 2949, kSkillCard);
  if (isNews(cost_type::kCityBattleCredit))
    reply.answer<Packet_S2C_CityDefenseBattleShowCredit>(u32(reply.lord.owns(cost_type::kCityBattleCredit)));
}

}  // namespace practice::stock
