#include "activity/list/page_header.h"

#include "activity/list/days_left.h"
#include "activity/list/list_window.h"
#include "activity/looked_up.h"
#include "config/lookups/store_lookups.h"
#include "protocol/activity_schedule.h"
#include "protocol/guild.h"
#include "protocol/pay_activities.h"
#include "protocol/requests/guild.h"
#include "state/containers.h"
#include "state/data_utils.h"
#include "state/globel_value.h"
#include "ui/items/label_line.h"

namespace activity {
namespace {

using namespace Protocol;
using G = GlobelValue;

constexpr Size kPanel{512, 392}, kFrame{502, 217};
constexpr float kTimeY = 280, kTitlesY = 205;
constexpr Colour kTitleInk{200, 200, 100}, kPale{255, 255, 176}, kWarning{255, 0, 0}, kFigure{255, 255, 0};

const std::pair<int, const Packet_S2C_ActivityDay*> kCountdowns[] = {
    {kLevelTargets, &G::activityUpLevel},
    {kPrestigeTargets, &G::activityadvancement},
    {kLevelRanks, &G::activitybubugaosheng},
    {kTowerRanks, &G::activityshilianta},
    {kLoginDays, &G::activityloadreward},
    {kGuildRewards, &G::g_activityCrop},
    {kSpending, &G::g_activityCost},
    {kSmeltingTiers, &G::g_activitySmelting},
    {kEpiphanyGifts, &G::s_epiphqny},
    {kLordTargets, &G::g_activityMasterUpLvl},
    {kSpendingExt, &G::g_activityCostExt},
    {kOrdersSpent, &G::g_activityOrderConsume},
    {kFindsOfAll, &G::s_activityOtherBroadCast},
};

std::vector<Run> rankRules() {
  return {{"allactivity.bubugaoshengcontent2", kWarning},
          {"allactivity.bubugaoshengcontent3", kCream},
          {"allactivity.bubugaoshengcontent4", kWarning}};
}

std::vector<int> generalsToDemote() {
  std::set<int> ids;
  const Json::Value root = parseJson(G::s_demoteInfo.content);
  for (const Json::Value& group : listIn(root)) {
    if (!group.isObject()) continue;
    for (const std::string& id : group.getMemberNames()) {
      if (isJsonInteger(group[id])) ids.insert(config::toInt(id));
    }
  }
  return {ids.begin(), ids.end()};
}

}  // namespace

std::optional<int> reachedGuildTier() {
  std::optional<int> reached;
  for (int level : G::g_cropsRewardInfoQueue) {
    if (level <= i64{G::loadCropsPersonInfo.personValue}) reached = level;
  }
  return reached;
}

activityContent::activityContent(int type, int tiers, allActivityDialog* dialog) : type_(type), dialog_(dialog) {
  const bool finds = type == kFindsOfAll;
  panel_ = picture(this, "UI/a/a518.png", {480, 222});
  panel_->setContentSize(kPanel);
  picture(panel_, finds ? "UI/a/a870.png" : "UI/a/a517.png", {255, 340});
  frame_ = picture(panel_, finds ? "UI/a/a872.png" : "UI/a/a519.png", {255, 110});
  frame_->setContentSize(kFrame);
  addColumnTitles();
  explain(tiers);
  addTimes();
}

void activityContent::addColumnTitles() {
  if (among<int>(type_, {kDemotion, kRebuilding, kFindsOfAll})) return;
  const auto addTitle = [this](const Text& text, float x) { label(frame_, text, {x, kTitlesY}, 18, kTitleInk); };
  if (type_ == kDiscounts) return addTitle(std::string(G::s_activityDiscount.name), 70);
  const bool exchange = type_ == kSeafoodExchange;
  addTitle(exchange ? "allactivity.exchangegift" : "allactivity.getcondition", 70);
  addTitle(exchange ? "allactivity.exchangeneed" : "allactivity.bonuscontent", 230);
  addTitle("allactivity.operation", 430);
}

void activityContent::addTimes() {
  const auto periodOf = [](const auto& info) { return std::pair<u32, u32>(info.startTime, info.endTime); };
  const auto [start, end] = type_ == kDemotion     ? periodOf(G::s_demoteInfo)
                            : type_ == kRebuilding ? periodOf(G::s_demoteInfoExt)
                                                   : dialog_->period();
  const std::string range =
      CCDataUitls::getTimeYearStr(start) + gameText("allactivity.to") + CCDataUitls::getTimeYearStr(end);
  if (type_ == kClearedStages || type_ == kDiscounts)
    addLabelLine(panel_, {{"more.login.reward.text01", kGold}, {range, kPale}}, {10, kTimeY}, 18);
  if (among<int>(type_, {kSpendingGifts, kVipGifts, kSeafoodExchange, kDemotion, kRebuilding}))
    addLabelLine(panel_, {{"allactivity.chargetime", kGold}, {range, kPale}}, {10, kTimeY}, 18);

  for (const auto& [type, day] : kCountdowns) {
    if (type != type_) continue;
    const DaysLeftLine::Look look{{kPanel.width / 2 - 170, kTimeY}, {kPanel.width / 2 - 60, kTimeY}};
    panel_->add(make<DaysLeftLine>(look, [day = day] { return day->getLeftTime(); }), {}, kLabelZ);
  }
}

void activityContent::describe(const Text& text) {
  textBlock(panel_, text, kPanel.centre() + Vec{5, 45}, 18, kCream, {497, 55, Align::Left});
}

void activityContent::addBelow(const std::vector<Run>& runs) { addLabelLine(panel_, runs, {13, 224}, 13); }

void activityContent::describeUnderHeading(const Text& text, float size) {
  label(panel_, "allactivity.chargecontent", {kPanel.width / 2 - 180, 246}, 21, kGold);
  textBlock(panel_, text, {128, 246}, size, kCream, {380, 0, Align::Left}, kLeft);
}

void activityContent::explain(int tiers) {
  switch (type_) {
    case kDiscounts: return describe("activity.label.discount.content");
    case kLevelTargets: return describe("allactivity.uplevelcontent1");
    case kLordTargets: return describe("allactivity.masterUpLvl");
    case kPrestigeTargets: return describe("allactivity.advancementcontent1");
    case kSpendingGifts: return describe("allactivity.xiaofeijisong");
    case kLoginDays:
      return describe(gameText("allactivity.loadreward3") + std::to_string(tiers) +
                      gameText("allactivity.loadreward2"));
    case kLevelRanks: describe("allactivity.bubugaoshengcontent1"); return addBelow(rankRules());
    case kTowerRanks:
      describe(gameText("allactivity.shiliantacontent1") + gameText("allactivity.shiliantacontent2"));
      return addBelow(rankRules());
    case kSpending:
    case kSpendingExt:
      describe("allactivity.xiaofeihuodong");
      return addBelow(
          {{gameText("allactivity.activityAllreadyCost", G::g_activityLoadConsumeReward.costCoins), kFigure}});
    case kOrdersSpent:
      describe("allactivity.orderActivty");
      return addBelow(
          {{gameText("allactivity.activityAllreadyCostOrder", G::g_activityOrderConsume.value & 0xff), kFigure}});
    case kVipGifts:
      describe("allactivity.viplevel1");
      return addBelow({{"allactivity.viplevel2", kWarning},
                       {"allactivity.viplevel3", kCream},
                       {"allactivity.viplevel4", kWarning}});
    case kSmeltingTiers:
      describe("allactivity.smelting");
      return addBelow({{gameText("allactivity.smelting3", G::s_smeltInfo1.smelted), kFigure}});
    case kSeafoodExchange: return describeUnderHeading("allactivity.haixian.exchange.text1", 15);
    case kEpiphanyGifts: return describeUnderHeading("allactivity.epiphqny.hero.text1", 15);
    case kDemotion: describeUnderHeading("allactivity.demote.hero.text1", 15); return addPortraits(generalsToDemote());
    case kGuildRewards: return explainGuildRewards();
    case kRebuilding: return explainRebuilding();
    case kFindsOfAll: return addFinds();
    case kClearedStages:
      textBlock(panel_, "allactivity.passMaps", kPanel.centre() + Vec{5, 48}, 14, kCream, {500, 0, Align::Left});
  }
}

void activityContent::explainGuildRewards() {
  std::string levels;
  for (int level : G::g_cropsRewardInfoQueue) levels += std::to_string(level) + gameText("ship.attr1.level");
  describe(gameText("allactivity.cropsactivity", levels));

  const auto tier = reachedGuildTier();
  const bool leader = G::loadCropsPersonInfo.position == 0;
  if (!leader || !tier || i64{G::g_cropsReardStatus.status} >= *tier) return;
  button(addMenuTo(panel_, 10),
         {.looks = "c64", .text = "allactivity.cropsactivity.get", .at = {450, kTimeY}, .size = 16},
         {this, &activityContent::getCropsRewardsCallback})
      ->setScale(0.8f);
}

void activityContent::getCropsRewardsCallback() {
  ask(this, Packet_C2S_Crops_reward_gain(), &activityContent::waitGetCropsRewards);
}

void activityContent::waitGetCropsRewards(float) {
  if (take<Packet_S2C_CropsRewardStatus>(this)) dialog_->reloadPage();
}

void activityContent::explainRebuilding() {
  std::string terms = gameText("dialog.decompose.text28");
  const auto& done = G::s_rebuildGeneralInfo;
  if (G::s_demoteNeedPayNum > 0)
    terms += gameText("dialog.decompose.text29", G::s_demoteNeedPayNum, done.goldRecharged);
  if (G::s_demoteNeedCostNum > 0) terms += gameText("dialog.decompose.text30", G::s_demoteNeedCostNum, done.goldSpent);
  describeUnderHeading(terms, 13);
  addPortraits(G::s_totalGenerals);
}

void activityContent::addPortraits(const std::vector<int>& generalIds) {
  int shown = 0;
  for (int id : generalIds) {
    const XmlRecord general = StoreLookups::getGeneralInfo(id);
    if (!general) continue;
    const RewardRow face{.picture = "Image/" + general.text("icon"), .name = general.text("name")};
    const CellStyle style{
        .count = CellStyle::Nowhere, .nameSize = 15, .nameColour = qualityColour(general.integer("qualityType"))};
    frame_->add(rewardCell(face, {66, 66}, style), {shown % 4 * 80 + 70, 150 - shown / 4 * 90});
    ++shown;
  }
}

void activityContent::addFinds() {
  picture(frame_, "UI/a/a871.png", {kFrame.width - 50, 40});
  label(frame_, "allactivity.titlename1", {kFrame.width / 2, kTitlesY}, 16, kPale);
  describeUnderHeading("allactivity.tjqz.content", 16);

  const Json::Value root = parseJson(G::s_activityOtherBroadCastInfo.content);
  if (!root.isObject()) return;
  int number = 0;
  for (const std::string& key : root.getMemberNames()) {
    ++number;
    if (!root[key].isArray()) continue;
    std::vector<RewardRow> rows;
    for (const RewardData& reward : rewardTriples(root[key])) {
      if (RewardRow row = lookedUp(reward)) rows.push_back(row);
    }
    const std::string deed = gameText("activity.tjqz.content" + std::to_string(config::toInt(key)));
    const float y = 165 - 25 * (number - 1);
    const float x = addLabelLine(frame_, {{strf("%d.%s", number, deed.c_str())}}, {15, y}, 14);
    label(frame_, rewardsText(rows), {x + 5, y}, 14, {255, 255, 51}, kLeft);
  }
}

}  // namespace activity
