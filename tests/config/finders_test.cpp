#include "lookup_fixture.h"

namespace {

bool found(XmlRecord record) { return bool(record); }
bool found(int number) { return number > 0; }
bool found(const auto& textOrList) { return !textOrList.empty(); }

struct Finder {
  const char* call;
  bool (*finds)();
};
#define ASK(call)                            \
  {                                          \
#call, [] { return found(Tools::call); } \
  }

// The plain look-ups, each with a question that the sample world answers.
// clang-format off
const Finder kFinders[] = {
  ASK(getGeneralQualityByGeneralId(1)), ASK(getGeneralInfoExt(3201)), ASK(getGeneralIconById(1)),
  ASK(getGeneralCardItems()), ASK(getGeneralAppointData(1)), ASK(getTavernCityNameById(1)), ASK(getExPowerByConfig(1)),
  ASK(getGeneralSuper(31)), ASK(getGeneralSuperIdent(1)), ASK(getGeneralLinkCfgByIdent(1)), ASK(getGeneralDesById(1)),
  ASK(getSkillCardInfoById(1)), ASK(getSkillUpgradeInfoById(1)), ASK(getSkillUpgradeCostByLvl(1)),
  ASK(getBuffInfoById(1)), ASK(getSkillType()), ASK(getAttackStarCost(0)), ASK(getSoulAddValue(20, 1)),
  ASK(getCampainMapId(1)), ASK(getCampaginTitle(1)), ASK(getTroopBackImage(1, "邓茂")), ASK(getEliteMapId(1)),
  ASK(getCardPriceById(1)), ASK(getAncientBattleSpecialRewardInfo()), ASK(getAutoEnterTowerGeste(1)),
  ASK(getTowerTroopInfo(2)), ASK(getKingTowerBossXML(1)), ASK(getKnightTowerBossProperty(1, 0)),
  ASK(getKnightTowerBossGoods(1, 0)), ASK(getGameBuildings()), ASK(getGameBuilding(101)),
  ASK(getMainCityDialogItem("9")), ASK(getMainCityDialogInfo(1)), ASK(getCityShapes()), ASK(getMoveNpcInfo(1)),
  ASK(getBusinessman(1)), ASK(getTaskInfoByTypeAndLevel(10)), ASK(getVitalityItems()), ASK(getDefaultSettings()),
  ASK(getShareNodeProperty(1)), ASK(getAssistantData(1)), ASK(getFindTypeXmlNode(1)), ASK(getNewBieGuides()),
  ASK(getPatrolAllArea()), ASK(getPatrolAllLocation()), ASK(getPatrolAllPerson()), ASK(getHorseBloodCfgByIdent(1)),
  ASK(getArmiesLevelXml(1)), ASK(getSeniorArmiesLevelXml(201)), ASK(getEliteForceConnectSoldierId(1)),
  ASK(getElitePosUnlockInfo(1, 2)), ASK(getEliteSoldierLevelUpInfo(1, 2)), ASK(getAttStoneInfoById(11)),
  ASK(getEnchantNameByEffectType(12)), ASK(getEnchantByEquipmentType(1)), ASK(getBattleFlagComposeInfos()),
  ASK(getExclusiveWeaponByDrawingID(101)), ASK(getExclusiveWeaponByGeneral(601)), ASK(getExclusiveWeaponUnlockCost(1)),
  ASK(getExclusiveWeaponUpgradeStone(2, 1)), ASK(getAllArenaShopItem()), ASK(getRwardByRankRwardTornament(1)),
  ASK(getRwardByIntegralRwardTournament(0)), ASK(getNameByIntegralRwardTournament(0)), ASK(getWorldBossNameByIdent(1)),
  ASK(getWorldBossAchieveRewadByIdent(1)), ASK(getWorldBossAchieveRewadByIdent(-1)), ASK(getPlunderSkillCostById(1)),
  ASK(getActivity(1)), ASK(getBuiltInCfg(1)), ASK(getInvestmentTypeXmlNode(1)), ASK(getBoatInfoByLevel(1)),
  ASK(getPlayJarJugs()), ASK(getPlayJarJugsByType(2)), ASK(getSeveDaySimpleTextByIdent("sevenDayRegister.label.taskId.7")),
  ASK(getDrawSevenTaskRewardById(1)), ASK(getDrawSevenDayRewardByDay(2)), ASK(getSevenLoginInfo(7)),
  ASK(getBackActivityCheckinInfoByDays(1)), ASK(getBackActivityItemsInfoById(1)), ASK(getMasterHeadByType(0)),
  ASK(getMasterInfoById(5)), ASK(getNobilityReward()), ASK(getNobilityText("1")), ASK(getOfficerRight(1)),
  ASK(getOfficerName(1)), ASK(getOfficerColor(1)), ASK(getMaxSalary(1)), ASK(getMaxSalary1(100)),
  ASK(getSeriesNameById(1)), ASK(getDetailSeriesNameById(5)), ASK(getChildTrainById(1)), ASK(getHobbyById(1)),
  ASK(getEffectNameById(1)), ASK(getTemperaById(1)), ASK(getBaseByValue(74)), ASK(getIncreaseByValue(1.5f)),
  ASK(getTrainSkill(2, 5)), ASK(getInheritInfoBySkillId(5)), ASK(getAwakenInfoById(1)), ASK(getSpecialEvtInfoById(1)),
  ASK(getEventInfo(1)), ASK(getEventRewardInfo(1)), ASK(getYellowGirlIds()), ASK(getFamousProperty(1)),
  ASK(getEffectById("7", true)), ASK(getPlaceIconById(1)), ASK(getPlaceUrlById(1)), ASK(getExpByLvl(2, 1)),
  ASK(getIntimacyScoreById(1)), ASK(getWomenSpeak("12")), ASK(getShipSkill(1)), ASK(getShipSoldierId(1)),
  ASK(getShipNavyLevel(4)), ASK(getSeaShipIdent(1)), ASK(getShipCostGold(1)), ASK(getShipCost(1)), ASK(getNavyLevel(0)),
  ASK(getSeaShipName(1)), ASK(getSeaShipIdentByIdent("轻骑兵")), ASK(getMaterialName(1)), ASK(getMaterialContent(1)),
  ASK(getSeaTradeGoodName(4)), ASK(getSeaTradeInfo(0)), ASK(getShopItemInfoById(1)),
  ASK(getSingleMaterialExchangeInfo(1, true)), ASK(getMaterialExchangeInfo(false)), ASK(getVipConfig(1)),
  ASK(getVipGiftInfo(1)), ASK(getVipShopGiftByVipLevelConf(1)), ASK(getCSBattleGateInfo(1)), ASK(getCSBattleCamp(2)),
  ASK(getCSBattleWaterTile(3)), ASK(getCSBattleMoveAbleTile(4)), ASK(getCSBattleReborns(5)), ASK(getCSBattleObserve(7)),
  ASK(getSmallMapInfo(1)), ASK(getCSBattleSkill(1)), ASK(getCSBattleTask()), ASK(getCityWaterTile()),
  ASK(getCityMoveAbleTile()), ASK(getCityBattleHomes(false)), ASK(getCityBattleGates()), ASK(getCityBattleRobbers()),
  ASK(getCityBattleRobbersById(1)), ASK(getCityBattleSoldier(1)), ASK(getCityBattleItemsByType(1)),
  ASK(getWorldName(1)), ASK(getCropType(1)), ASK(getCountryMaxLvl(1)), ASK(getCountryId(2)), ASK(getAreaBattleBack(1)),
  ASK(getAreaItems(1)), ASK(getAreaItems(5)), ASK(getResourceItems()), ASK(getWorldFightCityInfoById(1)),
  ASK(getWorldMapPlots()), ASK(getWorldMapPlotById(1, true)), ASK(getScourgeTypeInfoById(1)), ASK(getEmojiCfg(10)),
  ASK(getRewardInfoName(1)), ASK(getRewardNameAndImg(1)), ASK(getItemsNameAndImg(101)), ASK(getFamousNameAndImg(1)),
  ASK(getMaterialNameAndImg(1)), ASK(getMaterialNameAndImg(2, 25)), ASK(getMedalInfo(1)), ASK(getMedalInfo(101)),
  ASK(getSeniorMedalById(101)), ASK(getJunYinEXPByLevel(3)), ASK(getMasterHead(7, 2)),
};
// clang-format on

using Finders = LookupTest;

TEST_F(Finders, FindTheirRowsInTheSampleWorld) {
  files::setPackageRoot(paths::world());
  tables::loadSampleWorld();
  for (const Finder& finder : kFinders) EXPECT_TRUE(finder.finds()) << finder.call;
  EXPECT_EQ(timesLogged("can not be read"), 0);
}

TEST_F(Finders, FindNothingWithoutTables) {
  for (const Finder& finder : kFinders) EXPECT_FALSE(finder.finds()) << finder.call;
}

TEST_F(Finders, HaveTheirOwnAnswersForWhatIsMissing) {
  for (auto lookUp : {Tools::getGeneralQualityByGeneralId, Tools::judegeGenerralIsHaveLinkById,
                      Tools::getPlunderSkillCostById, Tools::getExclusiveWeaponUnlockCost,
                      Tools::getLimitLevelByIdentForMajestySkillCfg5, Tools::getShipSkill, Tools::getShipSoldierId,
                      Tools::getShipNavyLevel, Tools::getVipFunc, Tools::getGeneralSkillDamageTypeByGeneralId}) {
    EXPECT_EQ(lookUp(5), -1);
  }
  EXPECT_EQ(Tools::getExclusiveWeaponUpgradeStone(1, 1), -1);
  EXPECT_EQ(Tools::getCountryId(5), -1);
  EXPECT_EQ(Tools::getCountryMaxLvl(5), -1);
  EXPECT_EQ(Tools::getSeaShipIdent(5), 0);
  EXPECT_EQ(Tools::getShipTypeId(5), 1);
  EXPECT_EQ(Tools::getHorseAllLevelByBlood(5), 1);
  EXPECT_EQ(Tools::getAssitantLvLimit(99), 9999);
  EXPECT_EQ(Tools::getHorseQuality(5, "color"), "0xffffff");
  EXPECT_EQ(Tools::getHorseGrowth(5), "E");
  EXPECT_EQ(Tools::getShipImagePath(5), "error");
  EXPECT_EQ(Tools::getMasterHeadIconPath(), "Image/");
  EXPECT_EQ(Tools::getLoveLvlByRank(5, false), Texts(2));
  EXPECT_EQ(Tools::getWifeTalkContent(1, 1, 1), "");
  EXPECT_FALSE(Tools::getPrestigeInfo(5));
}

TEST_F(Finders, SomeTakeTheLastOfTwoRowsWithOneKey) {
  put(ActivitiesText, R"(<SimpleText ident="a">1</SimpleText><SimpleText ident="a">2</SimpleText>
      <HyperText ident="h"><String>1</String><String>1b</String></HyperText><HyperText ident="h"><String>2</String></HyperText>)");
  EXPECT_EQ(Tools::getActivitiesText("a"), "2");
  EXPECT_EQ(Tools::getActivitiesHyperTextStr("h", 0), "2");
  EXPECT_EQ(Tools::getActivitiesHyperTextStr("h", 1), "");

  put(ReinforcedSoldier, R"(<Reinforced oriId="1" toId="6"><Item ident="1"/></Reinforced>
      <Reinforced oriId="1" toId="7"><Item ident="2"/></Reinforced>)");
  EXPECT_EQ(idents(Tools::getReinforcedMaterials(1)), Ints{2});
  EXPECT_EQ(Tools::getReinforcedSoldierIds(), (std::map<int, int>{{1, 6}}));

  put(ArmiesLevel, R"(<Effect level="3" ident="1"/><Effect level="3" ident="2"/>)");
  EXPECT_EQ(Tools::getArmiesLevelXml(3).ident(), 2);

  put(NobilityData, R"(<Levels><Level level="1" needExp="7"/><Level level="1" needExp="100"/></Levels>)");
  expectEach([](int overall) { return Tools::getNobilityData(1, overall); },
             {{30, 100}, {31, 400}, {70, 400}, {71, 1200}});

  put(NationPosCfg,
      R"(<Position ident="0" right="7"/><Position ident="2" salaryLevel="1"/><Position ident="2" salaryLevel="2"/>)");
  put(NationPosSalLevel,
      R"(<Type level="0" achievement="5"/><Type level="1" achievement="10"/><Type level="2" achievement="20"/>)");
  expectEach(Tools::getOfficerMaxSalary, {{2, 20}, {9, 5}});
  EXPECT_EQ(Tools::getOfficerRight(0), 0);

  put(Soldier, R"(<Soldier ident="0" file="none"/><Soldier ident="8" file="old"/><Soldier ident="9" file="BZ9"/>)");
  put(Ship,
      R"(<Ship ident="1" soldierId="8"><Materials><Material type="24"/></Materials></Ship><Ship ident="1" soldierId="9"/>
      <Ship ident="2" soldierId="4"><Materials><Material type="25"/></Materials></Ship>)");
  expectEach<std::string>(Tools::getShipsPath, {{1, "Image/Soldier/BZ9"}, {2, ""}, {3, ""}});
  expectEach(Tools::getShipTypeId, {{1, 1}, {2, 25}});

  put(VipFunc, R"(<VipFunc ident="4">1,1,1</VipFunc><VipFunc ident="4">5,10,,20,x,0</VipFunc>)");
  expectEach(Tools::getVipFunc, {{0, -1}, {1, 5}, {3, 20}, {4, -1}, {5, 0}, {6, -1}});
}

TEST_F(Finders, BandsEndWhereTheTablesSay) {
  put(QxRankReward, R"(<Rewards ident="1" rewardRankLimit="1"/><Rewards ident="2" rewardRankLimit="3"/>)");
  expectEach([](int rank) { return Tools::getRankRwardTornament(rank).ident(); },
             {{0, 0}, {1, 1}, {2, 2}, {3, 2}, {4, 0}});
  put(QxIntegralReward, R"(<Rewards integralLimit="100" toplimit="1"/><Rewards integralLimit="500" toplimit="2"/>)");
  expectEach(Tools::gettoplimitByByIntegralRwardTournament, {{0, 1}, {100, 1}, {101, 2}, {501, 0}});
  put(WorldBossReward, R"(<BossReward rewardRankLimit="1"><Reward ident="1"/></BossReward>
      <BossReward rewardRankLimit="5"><Reward ident="2"/></BossReward>)");
  expectEach([](int rank) { return Tools::getWorldBossRewardByIdent(rank).first().ident(); },
             {{-1, 0}, {0, 0}, {1, 1}, {5, 2}, {6, 0}});
  put(AttStone,
      R"(<AttStone ident="9" effectType="1" maxLimit="999"/><AttStone ident="1" effectType="2" maxLimit="100"/>
      <AttStone ident="2" effectType="2" minLimit="100" maxLimit="200"/>)");
  expectEach([](int value) { return Tools::getAttStoneInfoByTypeAndNum(2, value).ident(); },
             {{99, 1}, {100, 2}, {200, 0}});
  put(PrestigeCfg,
      R"(<Official ident="1" prestige="10"/><Official ident="2" prestige="20"/><Official ident="3" prestige="30"/>)");
  expectEach([](int n) { return Tools::getPrestigeInfo(n).ident(); }, {{9, 0}, {10, 1}, {29, 2}, {30, 3}, {99, 3}});
  expectEach([](int n) { return Tools::getNextPrestigeInfo(n).ident(); }, {{9, 1}, {10, 2}, {29, 3}, {30, 0}});
  for (
      const char* gifts :
      {R"(<LegionGift giftLevel="5"/><LegionGift giftLevel="999"/><LegionGift giftLevel="10"/><LegionGift giftLevel="15"/>)",
       R"(<LegionGift giftLevel="15"/><LegionGift giftLevel="10"/><LegionGift giftLevel="5"/>)"}) {
    put(LegionGift, gifts);
    expectEach([](int level) { return Tools::getLoginGiftInfoByLvl(level).integer("giftLevel"); },
               {{0, 5}, {5, 5}, {9, 5}, {12, 10}, {20, 15}});
  }
  put(KingTower, R"(<Boss lvLimit="40"/><Boss lvLimit="20"/><Boss lvLimit="30"/>)");
  expectEach(Tools::getKnightTowerBossNum, {{19, 0}, {30, 2}});
  put(Types,
      R"(<ArenaRewardRank><Type ident="1" min="1" max="1"/><Type ident="2" min="2" max="10"/></ArenaRewardRank>)");
  expectEach(Tools::getArenaRewardRank, {{1, 1}, {10, 2}, {11, 0}});
}

}  // namespace
