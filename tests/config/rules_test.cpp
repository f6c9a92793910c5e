#include <json/json.h>

#include "config/colours.h"
#include "config/fixed_rules.h"
#include "config/json_settings.h"
#include "config/lookups/state_lookups.h"
#include "config/lookups/type_lookups.h"
#include "fixture.h"
#include "platform/clock.h"
#include "protocol/activity_centre.h"
#include "protocol/character.h"
#include "protocol/city.h"
#include "protocol/city_defense.h"
#include "protocol/formation.h"
#include "protocol/red_envelopes.h"
#include "protocol/requests/formations.h"
#include "protocol/training.h"
#include "protocol/world_city.h"
#include "state/generals.h"
#include "state/globel_value.h"
#include "state/reset.h"
#include "support/robot_link.h"

namespace {

struct Rules : ConfigTest, TypeLookups, ColourTools, StateLookups, FixedRules, JsonSettings {
  Protocol::Packet_S2C_CharInfo& player = GlobelValue::charInfo;
  std::remove_pointer_t<decltype(GlobelValue::buildings)::value_type> mainBuilding{};

  Rules() { GlobelValue::buildings[0] = &mainBuilding; }
  ~Rules() override { GlobelValue::buildings[0] = nullptr; }

  static void putTypes(const std::string& categories) { tables::put(XML_NAME::Types, "<R>" + categories + "</R>"); }

  static i64 inJune(int day, int hour, int minute = 0) {
    std::tm time{.tm_min = minute, .tm_hour = hour, .tm_mday = day, .tm_mon = 5, .tm_year = 126, .tm_isdst = -1};
    return std::mktime(&time);
  }

  // The device's clock is wrong, as it often is.
  static void setServerTime(i64 now) {
    GlobelValue::s_serverTimeDeltaT = 7000;
    clocks::freeze(now - 7000);
  }
};

TEST_F(Rules, TypesHaveTheirDefaultsWithoutTheTable) {
  EXPECT_EQ(getPositionHarvestCount(1), -1);
  EXPECT_EQ(getCropsMemberPositionId(""), -1);
  EXPECT_EQ(GetMaxLimitBase(1), -1);
  EXPECT_EQ(getBattleFlagUpgradeValue(1), 1.0);
  EXPECT_EQ(getIntensifyCostCoefficient(1), 0);
  EXPECT_FALSE(getAttackQuotiety(1));
  EXPECT_FALSE(getTrainTimeTypeInfo(5));
  EXPECT_EQ(getQualityColor1(1), kWhite);
}

TEST_F(Rules, TypesAreFoundByBand) {
  putTypes(R"(<AttackCount><Type ident="1" minAttackCount="1" maxAttackCount="5"/></AttackCount>
    <AttackQuotiety><Type ident="1" min="0.5" max="1.1"/><Type ident="2" min="1.1" max="2"/><NOType ident="9"/></AttackQuotiety>
    <RecoveryQuotiety><Type ident="1" min="1"/><Type ident="2" min="0.5"/></RecoveryQuotiety>
    <ItemQuality><Type ident="1" color="one"/><Type ident="4" color="four"/></ItemQuality>
    <ThreeGrowUp><Type ident="2" minValue="0.05" maxValue="2"/><Type ident="9" minValue="3" maxValue="4"/></ThreeGrowUp>
    <ThreeValue><Type ident="0" minValue="1" maxValue="9"/><Type ident="10" minValue="9" maxValue="20"/></ThreeValue>)");
  EXPECT_TRUE(getAttackCount(5) && !getAttackCount(6));
  EXPECT_EQ(getAttackQuotiety(1.1f).ident(), 2);
  EXPECT_EQ(getAttackQuotiety(2).ident(), 9);
  EXPECT_EQ(getRecoveryQuotiety(0.7f).ident(), 2);
  EXPECT_FALSE(getRecoveryQuotiety(0.4f));
  EXPECT_EQ((Texts{getIncreaseValueColor(0), getIncreaseValueColor(2.5), getIncreaseValueColor(4)}),
            (Texts{"one", "", "four"}));
  EXPECT_EQ((Texts{getBaseValueColor(0), getBaseValueColor(9), getBaseValueColor(20)}), (Texts{"", "one", "four"}));
}

TEST_F(Rules, HighVipLevelsTrainForFreeFromThenOn) {
  putTypes(R"(<TrainingTime><Type ident="5" cost="8"/><Type ident="6" cost="9"/></TrainingTime>
              <TrainingIntensity><Type ident="5" cost="7"/></TrainingIntensity>)");
  const std::pair<int, const char*> cases[] = {{6, "897"},  {7, "097"},  {9, "097"},
                                               {10, "007"}, {11, "000"}, {0, "000"}};
  for (auto [vip, costs] : cases) {
    player.vipLevel = vip;
    EXPECT_EQ(
        getTrainTimeTypeInfo(5).text("cost") + getTrainTimeTypeInfo(6).text("cost") + getTrainTypeInfo(5).text("cost"),
        costs);
  }
  forgetLastPlayer();
  player.vipLevel = 7;
  EXPECT_EQ(getTrainTimeTypeInfo(5).text("cost") + getTrainTimeTypeInfo(6).text("cost"), "09") << "the next role pays";
}

TEST_F(Rules, RewardsWithAnIconScaleWithTheCity) {
  putTypes(R"(<Cost><Type ident="7" icon96="a.png"/><Type ident="8" icon=""/></Cost>)");
  mainBuilding.level = 45;
  EXPECT_EQ(getRewardCanXLvlExt("7", "3"), 135);
  EXPECT_EQ(getRewardCanXLvlExt("8", "3"), 3);
}

TEST_F(Rules, AmountsComeFromTheirOwnCounters) {
  player.silver = 5000000001, player.gold = 4000000002, player.merit = 3, player.prestige = 4, player.food = 10;
  player.generalSoul = 12, player.towerPoints = -13, player.orders = 14, player.cityBattleCredit = 5000,
  player.feats = 37;
  GlobelValue::s_cityBattleShowCredit.credit = 33;  // that of the login doesn't change
  GlobelValue::clientPurpleNum = 15, GlobelValue::clientOrangeNum = 16;
  GlobelValue::g_RewardGeneralResourceInfo.counts = {26, 27, 28, 36, 39, 40, 41, 55, 56, 57};
  GlobelValue::epiphanyInfo.count = {1, 1, 1, 1, 1, 1, 67, 68, 69, 1, 1, 1};
  for (int type : {3, 4, 10, 12, 14, 15, 16, 26, 27, 28, 33, 36, 37, 39, 40, 41, 55, 56, 57, 67, 68, 69}) {
    EXPECT_EQ(getResourceNum(type), type);
  }
  EXPECT_EQ(getResourceNum(13), -13);
  EXPECT_EQ(getResourceNum(70), 0);
  EXPECT_EQ(getCostValueByCostType(1), 5000000001u);
  EXPECT_EQ(getCostValueByCostType(2), 0u);
  EXPECT_TRUE(getCostInfoEnough(2, 4000000002) && !getCostInfoEnough(2, 4000000003));
  EXPECT_EQ(getEpiphanyMaterialNumById(39), 39);
  EXPECT_EQ(getEpiphanyMaterialNumById(36), -1);
}

TEST_F(Rules, UnlistedEntriesHaveTheirDefaults) {
  GlobelValue::s_worldCityList.cities = {{.cityId = 4, .defence = 9}};
  EXPECT_EQ(getWorldCityInfo(4).defence, 9);
  EXPECT_EQ(getWorldCityInfo(4 + 65536).cityId, kNoWorldCity);
  GlobelValue::s_redPacketsInfo.packets = {{.count = 3}};
  EXPECT_EQ((Ints{getRedEnvelopeInfoNumByIndex(-1), getRedEnvelopeInfoNumByIndex(0), getRedEnvelopeInfoNumByIndex(1)}),
            (Ints{0, 3, 0}));
  EXPECT_EQ(judegeIsHaveGeneral("12"), -1);
}

TEST_F(Rules, ResettingFormationsForgetsThemAndAsksAgain) {
  RobotLink link;
  GlobelValue::allFormationInfo.defaultFormationId = 2;
  GlobelValue::allFormationInfo.formationList = {{.formationId = 1, .members = {{1, 5}}},
                                                 {.formationId = 2, .members = {{1, 6}}}};
  roster::indexFormations();
  EXPECT_TRUE(isGeneralIdOnFormation(6) && !isGeneralIdOnFormation(5));
  ResetFormations();
  EXPECT_FALSE(isGeneralIdOnFormation(6));
  EXPECT_EQ(link.timesSent<Protocol::Packet_C2S_AllFormationInfo>(), 1);
}

TEST_F(Rules, LimitsGrowWithLevels) {
  for (auto [level, flags, price] : {std::tuple{80, 50, 50000},
                                     {81, 50, 100000},
                                     {150, 50, 100000},
                                     {180, 50, 200000},
                                     {181, 50, 500000},
                                     {224, 50, 500000},
                                     {225, 55, 500000},
                                     {231, 60, 500000},
                                     {243, 70, 500000}}) {
    mainBuilding.level = level;
    EXPECT_EQ(maxFlagNum(), flags) << level;
    EXPECT_EQ(CalCityDevelopMoney(0), price) << level;
    EXPECT_EQ(CalCityDevelopMoney(1), 100) << level;
  }
  for (auto [vip, caravans, trainings] :
       {std::tuple{0, 1, 3}, {5, 10, 15}, {6, 20, 20}, {9, 20, 40}, {11, 30, 99999}}) {
    player.vipLevel = vip;
    EXPECT_EQ(getBusinessDiapatchMaxNum(), caravans) << vip;
    EXPECT_EQ(getTrainNumByVIPLevel(vip), trainings) << vip;
  }
  GlobelValue::ActInfo.kind = 3;
  EXPECT_EQ(getBuildRewardValue(24, 5) * 100 + getBuildRewardValue(15, 5), 1005);
}

TEST_F(Rules, DaysFollowTheServersClock) {
  for (auto [hour, minute, state] : {std::tuple{7, 59, 0}, {8, 0, 1}, {23, 54, 1}, {23, 55, 3}}) {
    setServerTime(inJune(15, hour, minute));
    EXPECT_EQ(getWorldBossState(), state);
  }
  for (auto [stampDay, day, hour, inside] :
       {std::tuple{15, 15, 3, false}, {15, 15, 4, true}, {15, 16, 3, true}, {30, 31, 3, true}, {30, 31, 4, false}}) {
    setServerTime(inJune(day, hour));
    EXPECT_EQ(getStateIsHaveOneDay(inJune(stampDay, 2)), inside) << day << " " << hour;
  }
}

TEST_F(Rules, RedEnvelopesComeInWaves) {
  const struct {
    Ints startsIn;
    bool grabbedFirst, firstGone;
    int state, index;
  } cases[] = {
      {{}, false, false, 0, 77},        {{10}, false, false, 1, 0},     {{-599}, false, false, 2, 0},
      {{-600, 50}, false, false, 1, 1}, {{0}, false, false, 1, 0},      {{-5, 500}, false, true, 1, 1},
      {{-5}, true, false, 4, -1},       {{-5, 121}, true, false, 3, 0}, {{-5, 120}, true, false, 1, 1},
      {{-5, 0}, true, false, 1, 1},     {{-5, -1}, true, false, 2, 1},
  };
  const i64 now = inJune(15, 12);
  setServerTime(now);
  for (const auto& c : cases) {
    GlobelValue::s_redPacketsConfigInfo.clear();
    for (int seconds : c.startsIn) GlobelValue::s_redPacketsConfigInfo[now + seconds] = {1, 2, 30};
    GlobelValue::s_redPacketsRewardInfo.rewards = {{0, c.grabbedFirst ? 8u : 0u}};
    GlobelValue::s_redPacketsInfo.packets = {{c.firstGone ? 30u : 29u}};
    int index = 77;
    EXPECT_EQ(getRedEnvelopeState(index), c.state) << "case " << &c - cases;
    EXPECT_EQ(index, c.index) << "case " << &c - cases;
  }
  EXPECT_EQ(getRedEnvelopeConfigByIndex(1), (Ints{1, 2, 30, -1}));
  EXPECT_EQ(getRedEnvelopeConfigByIndex(2), Ints{});
}

TEST_F(Rules, AssistantSettingsAreEditedInTheChosenText) {
  setAssistantSettingConfigById(12, 3, "25x", false);
  setAssistantSettingIsOpen(12, 1, false);
  EXPECT_EQ(GlobelValue::assistantSetting_sendData, "{\"12\":{\"cfg\":{\"s3\":\"25x\"},\"open\":1}}\n");
  EXPECT_EQ(getAssistantSettingConfigById(12, 3, false), 25);
  EXPECT_EQ(getAssistantSettingIsOpen(12, false), 1);
  EXPECT_EQ(getAssistantSettingIsOpen(12, true), 0);

  GlobelValue::assistantSetting_sendData_Temp = R"({"06":{"cfg":{"s1":["4"],"s2":["4"]}}})";
  EXPECT_EQ(getAssistantSettingConfigById(6, 1, true)[0], 4);
  EXPECT_EQ(getAssistantSettingConfigById(6, 2, true)[0], "4");
}

TEST_F(Rules, ActivityDataIsTakenFromJson) {
  setIntegateExchangeList("[[1,2],[3],5]");
  EXPECT_EQ(GlobelValue::s_integateExchangeList, (std::vector<Ints>{{1, 2}, {3}}));

  setSignInActivityReawrdInfo(R"({"vipLv":3,"vipGold":50,"sginDay":2,"1":[[6,101,2],[1]],"2":7})");
  EXPECT_EQ((Ints{GlobelValue::g_activitySignInNeedLvl, GlobelValue::g_activitySignInNeedGold,
                  GlobelValue::g_activitySignInSginDay}),
            (Ints{3, 50, 2}));
  EXPECT_EQ(GlobelValue::g_signInActivityRewardInfo,
            (std::map<std::string, std::vector<Ints>>{{"1", {{6, 101, 2}, {1, 0, 0}}}, {"2", {}}}));

  EXPECT_EQ(
      parseJson(R"({"a":[[1,"x"],[3,4]],"b":5,"flat":[1,2],"none":[]})"),
      (std::map<std::string, Texts>{{"a", {"\n1,\"x\"", ",\n3,4"}}, {"b", {"5\n"}}, {"flat", {"1,2"}}, {"none", {}}}));
}

TEST_F(Rules, JsonOfTheWrongShapeCountsAsAbsent) {
  for (std::string json : Texts{"", "{", "7", "[[\"x\",1e99,{}]]", R"({"1":5})",
                                R"({"1":{"cfg":[],"open":"x"},"vipLv":[]})", std::string(5000, '[')}) {
    setIntegateExchangeList(json);
    setSignInActivityReawrdInfo(json);
    parseJson(json);
    GlobelValue::assistantSetting_sendData = json;
    EXPECT_TRUE(getAssistantSettingConfigById(1, 1, false).isNull());
    EXPECT_EQ(getAssistantSettingIsOpen(1, false), 0);
    setAssistantSettingConfigById(1, 1, 9, false);
    EXPECT_EQ(getAssistantSettingConfigById(1, 1, false), 9);
  }
}

}  // namespace
