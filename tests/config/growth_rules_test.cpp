#include "lookup_fixture.h"
#include "protocol/bag.h"
#include "protocol/item.h"
#include "protocol/master.h"
#include "state/bag.h"

namespace {

using Growth = LookupTest;

TEST_F(Growth, PortraitsComeFromHeadsGeneralsAndSkins) {
  put(General,
      R"(<General ident="30" type="1" qualityType="2" icon="g30"/><General ident="28" type="1" icon="g28"/><General ident="2" type="2" qualityType="2"/>)");
  put(MajestyHead, R"(<Head ident="27" icon="h27"/><Head ident="28" icon="h28"/><Head ident="30" icon="h30"/>)");
  put(GeneralSkin, R"(<General ident="28" icon="s28"/>)");
  const auto chosen = [](Ints portrait) {
    GlobelValue::s_sendMasterImg.headType = portrait[0];
    GlobelValue::s_sendMasterImg.headId = portrait[1];
    return Tools::getMasterHeadIconPath().substr(6);
  };
  expectEach<std::string, Ints>(chosen, {{{7, 0}, "h27"},
                                         {{1, 28}, "h28"},
                                         {{2, 28}, "g28"},
                                         {{1, 30}, "g30"},
                                         {{5, 30}, "h30"},
                                         {{7, 28}, "s28"},
                                         {{8, 28}, ""}});
  expectEach([](int n) { return Tools::getHeadPathIcon(1, n); }, {{0, 28}, {1, 30}, {2, 0}});
  EXPECT_EQ(Tools::getChooseIconByType(1), Texts{"g30"});

  put(Soldier, R"(<Soldier ident="1" file="ABZBZ"/>)");
  expectEach<std::string>([](int id) { return Tools::getSoldierIconPath(Tools::getSoldierInfo(id)); },
                          {{1, "Image/Soldier/Abzbz.png"}, {2, ""}});
}

TEST_F(Growth, AGeneralsLinkIsHisFirstOrHisFirstWithEffects) {
  put(GeneralLinkCfg, R"(<GeneralLink ident="1" general="12abc||7"/><GeneralLink ident="2" general="7|8"/>)");
  put(GeneralLinkData, R"(<GeneralLink generalId="2"/>)");
  expectEach([](int id) { return Tools::getGeneralLinkCfg(id).ident(); }, {{12, 1}, {0, 1}, {7, 1}, {8, 2}, {9, 0}});
  expectEach(Tools::judegeGenerralIsHaveLinkById, {{7, 2}, {12, -1}});
  put(GeneralLinkCfg, R"(<GeneralLink ident="3" general="7"/>)");
  EXPECT_EQ(Tools::getGeneralLinkCfg(7).ident(), 3);

  put(Types,
      R"(<GeneralLinkType><qualityType ident="1" name="q1"/><Type ident="1" name="t1"/><Type ident="5" name="t5"/></GeneralLinkType>)");
  expectEach<std::string>([](int id) { return Tools::getGeneralLinkTypeForType(id, true); }, {{1, "q1"}, {5, "t5"}});
  EXPECT_EQ(Tools::getGeneralLinkTypeForType(1, false), "t1");
}

TEST_F(Growth, TokensServeTheirCampsCountry) {
  put(Token, R"(<Token ident="1" generalId="1"/><Token ident="2" generalId="9"/>)");
  const auto countriesOf = [&](int camp) {
    put(General, strf(R"(<General ident="1" camp="%d"/>)", camp));
    Ints countries;
    for (me.country = 0; me.country < 4; ++me.country) {
      if (Tools::tokenCampAllowed(1)) countries.push_back(me.country);
      EXPECT_FALSE(Tools::tokenCampAllowed(2) || Tools::tokenCampAllowed(3));
    }
    return countries;
  };
  expectEach<Ints>(countriesOf, {{1, {3}}, {2, {1}}, {3, {2}}, {4, {0, 1, 2, 3}}, {0, {0}}, {9, {0}}});
  GlobelValue::s_tokenGenerals = {2};
  expectEach<bool>(Tools::tokenExchanged, {{1, false}, {2, true}, {3, true}});
}

TEST_F(Growth, SkillDescriptionsShowTheValuesOfTheLevel) {
  const std::string effects = R"(<Effect effectId="1"><Level value1="0.5" value2="-0.0015"/><Level value1="2"/></Effect>
      <Effect effectId="2"><Level value1="0.01"/><Level value1="0.01"/></Effect><Effect effectId="3"><Level value1="9"/></Effect>)";
  put(SkillUpgrade, R"(<Skill skillId="1">)" + effects + R"(</Skill><Skill skillId="388">)" + effects + "</Skill>");
  put(Skill, R"(<Skill ident="1"><Buff ident="1" effectValue="0"/><Buff ident="2" effectValue="1.5"/></Skill>)");
  expectEach<std::string, std::string>(
      [](const std::string& text) { return Tools::getSkillTotalDesByIdAndLvl(1, 25, text); },
      {{"{1} and {1}", "15.5 and 15.5"},
       {"{1%}", "1550"},
       {"{2}", "0.023"},
       {"{3} {3%}", "0.25 37.5"},
       {"{5}", "0"},
       {"{7} {-1} {", "{7} {-1} {"}});
  EXPECT_EQ(Tools::getSkillTotalDesByIdAndLvl(1, 0, "{1}"), "0");
  EXPECT_EQ(Tools::getSkillTotalDesByIdAndLvl(2, 25, "{1}"), "{1}");
  EXPECT_EQ(Tools::getSkillTotalDesByIdAndLvl(388, 20, "(7+{1})"), Tools::getSpecialDesByIdAndTag("(7+13)"));
}

TEST_F(Growth, TheDamageTypeFollowsTheSkillsFirstEffect) {
  put(General, R"(<General ident="1" skillId="1"/><General ident="2" skillId="2"/><General ident="3" skillId="387"/>)");
  put(Skill, R"(<Skill ident="1"><Effect damageType="4"/><Effect damageType="0"/></Skill><Skill ident="2"/>)");
  put(Types, R"(<Damage><Type ident="0" type="1"/><Type ident="4" type="2"/></Damage>)");
  expectEach(Tools::getGeneralSkillDamageTypeByGeneralId, {{1, 2}, {2, -1}, {3, 3}});
}

TEST_F(Growth, TheLordsSkillsAreSearchedInOneType) {
  put(MajestySkill,
      R"(<SkillType><Skill ident="3"/><Skill ident="4"><LvlSkill gSkillId="9"/></Skill></SkillType><SkillType/><SkillType/><SkillType/>
      <SkillType><Skill ident="7"><LvlSkill ident="2" levelLimit="90"/></Skill><Skill ident="7"><LvlSkill ident="1" levelLimit="60"/></Skill></SkillType>)");
  expectEach([](int type) { return Tools::getIdentBySkillIdForMajestySkillCfg(9, type); },
             {{0, 0}, {1, 4}, {2, 0}, {6, 0}});
  expectEach(Tools::getLimitLevelByIdentForMajestySkillCfg5, {{7, 60}, {4, -1}});
}

TEST_F(Growth, SoulsCountTheirExperience) {
  std::string longSoul;
  for (int level = 1; level <= 18; ++level) longSoul += strf(R"(<Level value="%d"/>)", level);
  put(Souls,
      R"(<Soul ident="1"><Level ident="1" exp="100"/><Level ident="2" exp="200"/><Level ident="6" exp="1000.5"/></Soul>
      <Soul ident="2" costType="5">)" +
          longSoul + "</Soul>");
  expectEach([](int exp) { return Tools::getGeneralSoulLvl(exp, 1); }, {{50, 0}, {100, 1}, {999, 5}, {1000, 30}});
  EXPECT_EQ(Tools::getGeneralSoulLvl(50, 3), 0);
  expectEach(Tools::getSoulValue, {{5 | 300 << 8 | 1 << 24, 700}, {6, 0}});
  EXPECT_NEAR(Tools::getSoulPreBill(5 | 300 << 8), 0.29985, 1e-5);
  EXPECT_EQ(Tools::getSoulPreBill(6 | 300 << 8), 0);
  expectEach([](int level) { return Tools::getSoulAddValue(5, level); }, {{0, 0}, {1, 1}, {17, 17}, {18, 0}});
}

TEST_F(Growth, SeniorArmyLevelsAddUp) {
  put(SeniorArmiesLevel, R"(<Level><Effect effectType="27" value="1"/><Effect effectType="7" value="50"/></Level>
      <Level><Effect effectType="28" value="2"/><Effect effectType="28" value="3"/></Level><Level><Effect effectType="29" value="4"/></Level>)");
  expectEach<Ints>(Tools::getNewSeniorArmiesLevelXml,
                   {{7, {0, 0, 0}}, {200, {0, 0, 0}}, {202, {1, 5, 0}}, {999, {1, 5, 4}}});
}

TEST_F(Growth, HighQualitiesIntensifyFromTheirOwnRows) {
  const auto row = [](int quality, const char* increase) {
    return strf(R"(<Type qualityType="%d" itemType="1" increase="%s"/>)", quality, increase);
  };
  std::string rows = row(3, "0.25");
  for (int i = 1; i < 42; ++i) rows += row(7, "99");
  rows += row(7, "4.5");
  for (int i = 43; i < 49; ++i) rows += row(8, "99");
  put(Intensify, rows + row(8, "6.9"));
  expectEach<float>([](int quality) { return Tools::getIntensifyIncreace(quality, 1); },
                    {{3, 0.25}, {7, 4}, {8, 6}, {9, 0}});
}

TEST_F(Growth, FlagsAndSpecialEquipmentAreReadFromTheBag) {
  put(Items,
      R"(<Item ident="1" battleFlag="2" effectType="3" effectValue="5"/><Item ident="2" effectType="3" effectValue="7"/>)");
  put(Types, R"(<BattleFlag><Type ident="2" value="1.5"/></BattleFlag>)");
  put(BattleFlagUpgrade, R"(<Level upgradeLevel="1" costCloth="25"/><Level upgradeLevel="2" costCloth="40"/>)");
  bag::appendItem(bag::newItem(10, 1));
  bag::appendItem(bag::newItem(11, 2));
  EXPECT_EQ(Tools::getBattleFlagUpgradeCost(10), 0);
  bag::Detail detail;
  detail.dbId = 10;
  bag::Detail* stored = bag::storeDetail(detail);
  EXPECT_EQ(Tools::getBattleFlagUpgradeCost(10), 37);
  stored->level = 9;
  EXPECT_EQ(Tools::getBattleFlagUpgradeCost(10), 60);

  me.utensilIds = {10, 10, 10, 99, 11};
  expectEach<double>(Tools::getGeneralEquipAddition, {{3, 12}, {4, 0}});
}

TEST_F(Growth, AWeaponCollectsAllStarsBelowItsOwn) {
  put(ExclusiveWeapon, R"(<Weapon ident="1" attackType="2" attr3="27"/>)");
  put(ExclusiveWeaponAttrs,
      R"(<Attr><L ident="1"><S ident="0"><E effectType="3" value="1"/></S><S ident="9"><E effectType="3" value="2"/></S>
      <S ident="10"><E effectType="3" value="99"/></S></L><L ident="2"><S ident="0"><E effectType="3" value="4"/></S>
      <S ident="1"><E effectType="3" value="8"/></S></L></Attr>
      <Eff ident="1"><L><S><E effectType="5" value="99"/></S></L></Eff><Eff ident="2"><L ident="2"><S><E effectType="3" value="0.5"/></S></L></Eff>)");
  using Sums = std::map<int, float>;
  EXPECT_EQ(Tools::getExclusiveWeaponEffects(1, 1, 0), (Sums{{27, 1}}));
  EXPECT_EQ(Tools::getExclusiveWeaponEffects(1, 2, 0), (Sums{{27, 7}, {3, 0.5}}));
  EXPECT_EQ(Tools::getExclusiveWeaponEffects(2, 2, 0), Sums());
}

TEST_F(Growth, AChildsSkillBelongsToOneSeries) {
  put(ChildSkill, R"(<Skill countryId="1" skillId="1" seriesId="4"/><Skill countryId="1" skillId="2" seriesId="5"/>
      <Skill countryId="2" skillId="3" seriesId="1"/><Skill countryId="1" skillId="3" seriesId="12"/><Skill countryId="1" skillId="4" seriesId="13"/>)");
  put(ChildAwakeSkill,
      R"(<Skill countryId="1" skillId="1" seriesId="3"/><Skill countryId="1" skillId="5" seriesId="2"/>)");
  const auto checks = [](int id) {
    return Ints{Tools::checkSkillTypeById(id, 1), Tools::checkPhysicsSkillTypeById(id, 1),
                Tools::checkAttackSkillTypeById(id, 1), Tools::checkMentalSkillTypeById(id, 1)};
  };
  expectEach<Ints>(checks, {{1, {1, 0, 0, 0}},
                            {2, {0, 1, 0, 0}},
                            {3, {0, 0, 1, 0}},
                            {4, {0, 0, 0, 1}},
                            {5, {0, 1, 0, 0}},
                            {6, {0, 0, 0, 0}}});

  put(RedChildrenSkill,
      R"(<Skill countryId="1" skillId="1" seriesId="0"/><Skill countryId="1" skillId="5" seriesId="4"/>)");
  put(Types,
      R"(<DetailSeries><Type ident="0" seriesId="9"/><Type ident="6" seriesId="2"/><Type ident="5" seriesId="2"/></DetailSeries>)");
  expectEach([](int id) { return Tools::getTranTypeById(1, id); }, {{5, 4}, {1, 3}, {2, 2}, {6, 0}});

  put(ChildTrainSeries,
      R"(<Type ident="5"><Before>a</Before><After>b</After></Type><Type ident="1"/><Type ident="6"/>)");
  EXPECT_EQ(idents(Tools::getDetailSeriesById(2)), (Ints{5, 6}));
  EXPECT_EQ(Tools::getDetailSeriesVectorById(5), (Texts{"a", "b"}));
}

TEST_F(Growth, ChainsOfEventsOfferTheirNextOne) {
  put(EventHit,
      R"(<EventHit event1="1" event2="2" event3="3"/><EventHit event1="1" event2="2" event3="4"/><EventHit event1="1" event2="5"/>
      <EventHit event1="9" event2="9" event3="9" event4="9" event5="9"/>)");
  expectEach<Ints, Ints>(Tools::getEventIds, {{{}, {}},
                                              {{1}, {2, 2, 5}},
                                              {{1, 2}, {3, 4}},
                                              {{1, 2, 3}, {0}},
                                              {{7}, {}},
                                              {{9, 9, 9, 9}, {9}},
                                              {{9, 9, 9, 9, 9}, {}}});
}

TEST_F(Growth, IntimacyHasGrades) {
  put(Types,
      R"(<DearType><Type ident="1" name="a" rank="0"/><Type ident="2" name="b" rank="100"/><Type ident="3" name="c" rank="300"/>
      <Type ident="4" name="d" rank="600"/><Type ident="9" name="e" rank="1000"/></DearType>)");
  expectEach<Texts>([](int score) { return Tools::getLoveLvlByRank(score, false); },
                    {{-1, {"a", "a", "1", "1"}}, {100, {"b", "c", "2", "3"}}, {1000, {"d", "e"}}});
  EXPECT_EQ(Tools::getLoveLvlByRank(1000, true), (Texts{"c", "d"}));
  expectEach(Tools::getDearByLvl, {{100, 2}, {150, 3}, {2000, 5}});
}

TEST_F(Growth, AWifeShowsThisLevelAndTheNext) {
  std::string rows = R"(<Effect level="1" levelType="1" effect="0.05"/><Effect level="1" levelType="1" effect="0.125"/>
      <Effect level="2" levelType="1" effect="0.3333333"/>)";
  for (int i = 3; i <= 121; ++i) rows += strf(R"(<Effect level="%d" effect="%d"/>)", i, i);
  put(WifeEffect, rows);
  expectEach<Texts>([](int level) { return Tools::getWifeEffect(level, 1); },
                    {{1, {"+5%", "+12.5%", "+33.3333%"}}, {2, {"+33.3333%"}}});
  EXPECT_EQ(Tools::getWifeEffect(120, 0), Texts{"+12000%"});
  EXPECT_FLOAT_EQ(Tools::getWifeEffectFloat(1, 1), 5);

  put(WomanLevel,
      R"(<Effect level="1" exp="500"/><Effect level="1" levelType="1" exp="10"/><Effect level="2" levelType="1" exp="20"/>)");
  expectEach<std::string>([](int level) { return Tools::getTotalExpByLvl(level, 1); }, {{1, "10"}, {2, "30"}, {3, ""}});
}

TEST_F(Growth, BeautiesSayWhatFits) {
  put(WomenTalk, R"(<Talk dear="1" functionType="2" sendTo="3" talkType="1" temperaType="1"><Content>a</Content></Talk>
      <Talk dear="1" functionType="2" sendTo="3" talkType="1" temperaType="2"><Content>b</Content></Talk>
      <Talk dear="1" functionType="2" sendTo="4"><Content>c</Content></Talk><Talk dear="2" functionType="2" sendTo="3"><Content>d</Content></Talk>)");
  std::set<std::string> said;
  for (int i = 0; i < 64; ++i) said.insert(Tools::getWifeTalkContent(1, 2, 3));
  EXPECT_EQ(said, (std::set<std::string>{"a", "b"}));
  EXPECT_EQ(Tools::getTalkContent(1, 2, 1, 2), "b");

  put(Types, R"(<Cost><Type ident="1" name="Silver"/></Cost>)");
  put(Women,
      R"(<Woman ident="4"><Event ident="1"><Talk>hi</Talk><Reward costType="1" value="9" multiplyLv="0"/></Event><Event ident="2"/></Woman>)");
  expectEach<Texts>([](int event) { return Tools::talkWithNormalMan(4, event); },
                    {{1, {"hi", "Silver*", "9", "0", "1"}}, {2, {"", "*", "", "", ""}}, {3, {}}});

  put(SevenDayRegister, R"(<HyperText ident="a"><String>A</String></HyperText>
      <HyperText ident="b"><String>A</String><String>B</String><String>C</String></HyperText>)");
  expectEach<std::string, std::string>(Tools::getSevenDayHyperTextByIdent, {{"a", "A"}, {"b", "A{0}B"}, {"c", ""}});
}

}  // namespace
