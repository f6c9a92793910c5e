#include "citywar/plots/plot_use.h"

#include "citywar/war_map/war_map.h"

namespace citywar {

namespace {

constexpr u32 kUsed = Packet_S2C_WorldCityUsePlot::kId, kError = Packet_S2C_WorldCityErrInfo::kId;
constexpr int kExtraGoldQuestion = 45, kPriceQuestion = 46;
constexpr int kErrorOfPlots = 7, kHitsForFood = 10, kSurcharge = 25;

bool checkPlotDailyLimit() {
  if (plots::usesLeft() == 0) tell("worldfight.label.text258");
  return plots::usesLeft() > 0;
}

std::string plotName(int id) { return plots::record(id).text("name"); }
bool changesWalls(int id) { return id == plots::kRepair || id == plots::kFire; }

}  // namespace

bool WarFightPlotUse::begin(int plotId, bool food, bool multiMode) {
  m_plotId = plotId;
  m_food = food;
  m_multiMode = multiMode;
  m_targetCityId = 0;
  m_usesLeft = 0;  // an earlier run that met with silence doesn't go on with this plot
  if (!checkPlotDailyLimit()) return false;
  if (multiMode && plots::needsNoCity(plotId)) {
    toast("worldfight.label.text157");
    return false;
  }
  return !showRedNotice() &&
         among(plots::record(plotId).integer("type"), {plots::kSingle, plots::kLasting, plots::kInstant});
}

bool WarFightPlotUse::showRedNotice() {
  const int stronger = plots::checkUsedPlotExt(m_plotId);
  if (stronger) toast(gameText("worldfight.label.text383", plotName(stronger), plotName(m_plotId)));
  return stronger != 0;
}

void WarFightPlotUse::useOnce(int plotId, bool food) {
  if (!begin(plotId, food, false)) return;
  if (plots::record(plotId).integer("type") != plots::kSingle) return checkPlotTimes();
  if (!plots::needsNoCity(plotId)) return chooseCity();
  if (plotId == plots::kRenewArmies) {
    if (ownArmies().empty()) return toast("worldfight.label.text265");
    if (findBy(ownArmies(), &WorldCityArmyInfo::state, kArmyInBattle)) return toast("worldfight.label.text335");
  }
  plots::checkPlotCanUse(plotId)
      ? checkPlotTimes()
      : toast(plotId == plots::kForcedMarch ? "worldfight.label.text158" : "worldfight.label.text159");
}

void WarFightPlotUse::useSeveralTimes(int plotId, bool food) {
  if (!begin(plotId, food, true)) return;
  if (plots::record(plotId).integer("type") == plots::kSingle) return chooseCity();
  Boxed<Callback<i64>> use({this, &WarFightPlotUse::usePlotMultiTimes});
  openWindow("WarFightPlotMultiUseDialog", {.p = jsonOf({{"plotId", plotId}, {"food", food}}), .with = &use});
}

void WarFightPlotUse::chooseCity() {
  const std::vector<int> candidates = WarFightMapLayer::getNowAllPath(plots::getMaptype(m_plotId));
  if (candidates.empty()) return toast("worldfight.label.text146");
  WarFightMapLayer::chooseToCity(candidates, parent(), [this](int cityId) { onCityChoose(cityId); });
}

int WarFightPlotUse::timesHit() const {
  const WorldCityInfo* city = changesWalls(m_plotId) ? listedCity(m_targetCityId) : nullptr;
  return !city ? 0 : m_plotId == plots::kFire ? city->defenceDownMarks : city->defenceUpMarks;
}

void WarFightPlotUse::onCityChoose(int cityId) {
  m_targetCityId = cityId;
  if (!m_food || timesHit() < kHitsForFood) return checkPlotTimes();
  parent()->setVisible(true);
  WarFightMapLayer::resetMap();
  toast("worldfight.label.text322", kToastYellow);
}

void WarFightPlotUse::askOnce(int kind, i64 gold, Saying text, std::function<void()> yes) {
  if (dontAskAgain(kind)) m_unaskedGold += gold;
  spend(this, {.kind = kind,
               .purse = Spend::kOwnTest,
               .pay = std::move(yes),
               .box = {.text = std::move(text), .form = Question::CentredBlock, .z = kWarWindowZ},
               .assignsTick = true});
}

void WarFightPlotUse::checkPlotTimes() {
  m_usedBefore = plots::usedToday();
  m_unaskedGold = 0;
  if (m_plotId == plots::kRenewArmies && !findIf(ownArmies(), [](const auto& army) { return army.battleNumOver < 2; }))
    return tell("worldfight.label.text264");
  if (plots::extraGold(1) == 0) return usePlot(0);
  if (!checkPlotDailyLimit()) return;
  askOnce(
      kExtraGoldQuestion, plots::extraGold(1), [] { return gameText("worldfight.label.text142", plots::extraGold(1)); },
      [this] {
        const i64 extra = plots::extraGold(1);
        player::gold() < extra ? tell("worldfight.label.text143") : usePlot(extra);
      });
}

void WarFightPlotUse::usePlot(i64 extraGold) {
  const auto price = [this] {
    return plots::price(m_plotId, m_food) + (!m_food && timesHit() > kHitsForFood ? kSurcharge : 0);
  };
  const auto pay = [=, this] { checkPurses(extraGold + (m_food ? 0 : price()), m_food ? price() : 0); };
  const auto offer = [=, this] {
    return gameText(m_food ? "worldfight.label.text126" : "worldfight.label.text127", price());
  };
  price() == 0 ? pay() : askOnce(kPriceQuestion, m_food ? 0 : price(), offer, pay);
}

void WarFightPlotUse::checkPurses(i64 gold, i64 food) {
  if (player::gold() < gold) return tell("worldfight.label.text144");
  if (warFood() < food) return tell("worldfight.label.text145");
  const int weaker = plots::checkUsedPlot(m_plotId);
  if (!weaker) return confirmCity();
  question(this, {.text = gameText("worldfight.label.text382", plotName(weaker), plotName(m_plotId)),
                  .z = kWarWindowZ,
                  .yes = [this](bool) { confirmCity(); }});
}

void WarFightPlotUse::confirmCity() {
  const auto use = [this] {
    // A late answer may have made this use a dearer one under the questions.
    if (m_usedBefore != plots::usedToday()) return checkPlotTimes();
    tellUnasked(dontAskAgain(kExtraGoldQuestion) ? kExtraGoldQuestion : kPriceQuestion, m_unaskedGold);
    usePlotMultiTimes(1);
  };
  if (m_targetCityId == 0 || m_multiMode) return use();
  confirm(this, gameText("worldfight.label.text147", cityName(m_targetCityId), plotName(m_plotId)), use);
}

void WarFightPlotUse::usePlotMultiTimes(i64 uses) {
  m_usesLeft = uses;
  if (uses > 0)
    ask(this, Packet_C2S_WorldCityUsePlot::of(m_plotId, m_food, m_targetCityId), {kError, kUsed},
        &WarFightPlotUse::waitUsePlot, {.layer = true});
}

void WarFightPlotUse::waitUsePlot(float) {
  // The server may send an error and its refusal together.
  const bool erred = arrived(this, kError), answered = arrived(this, kUsed);
  if (!take(this, {kError, kUsed}, {.any = true})) return;
  if (!answered) return;
  const auto& answer = GlobelValue::s_worldCityUsePlot;
  const int plotId = answer.kind;
  if (answer.result != 0) {
    if (changesWalls(plotId)) {
      toast("worldfight.label.text370", kToastYellow);
    } else if (!erred && GlobelValue::s_worldCityErrInfo.errorCode == kErrorOfPlots) {
      toastWarError();
    }
    return leaveMapIfAimed(plotId);
  }
  m_used();
  showSuccess(plotId, answer.target);
  usePlotMultiTimes(m_usesLeft - 1);
  if (!m_multiMode) leaveMapIfAimed(plotId);
}

void WarFightPlotUse::showSuccess(int plotId, int cityId) {
  if (const std::string text = plots::successText(plotId); !text.empty()) toast(text, kToastGreen);
  WarFightMapLayer* map = WarFightMapLayer::sharedFightMapLayer();
  if (!map) return;
  switch (plotId) {
    case plots::kFire: return map->cityFire(cityId);
    case plots::kRepair: return map->cityRepair(cityId);
    case plots::kPlunder: return map->cityPlunder();
    case plots::kForcedMarch: return map->cityFastmove();
    case plots::kHealAll: return map->cityFasthealth();
  }
}

void WarFightPlotUse::leaveMapIfAimed(int plotId) {
  if (plots::getMaptype(plotId) == 0) return;
  WarFightMapLayer::resetMap();
  parent()->removeFromParent();
}

}  // namespace citywar
