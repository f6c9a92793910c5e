#include "lookup_fixture.h"

namespace {

struct Rewards : LookupTest {
  Rewards() {
    mainBuilding.level = 30;
    put(Types,
        R"(<Cost><Type ident="1" name="Silver" icon1="s.png"/><Type ident="6"/><Type ident="29"/><Type ident="91" name="Skins"/></Cost>
        <ItemQuality><Type ident="2" color="0x20ef4c"/></ItemQuality>)");
    put(Items, R"(<Item ident="101" name="Sword" icon="i.png" qualityType="2"/>)");
    put(Etcheds,
        R"(<Etched type="29"><Level ident="0" value="9"/><Level ident="7" level="5" quality="1" name="E" icon="e.png"/></Etched>
        <Etched type="29"><Level ident="8" level="5" quality="2"/></Etched><Etched type="53"><Level ident="7" level="3" quality="1"/></Etched>
        <Etched type="40"><Level ident="7" level="2" quality="2"/></Etched>)");
    tables::putText("etched.text6", "plain");
    tables::putText("etched.text9", "high");
  }
};

TEST_F(Rewards, AnUnknownResourceShowsNothing) {
  EXPECT_EQ(Tools::getRewardIconPathAndNameAndCount(99, 5, true), (Texts{"", "", "", "0"}));
}

TEST_F(Rewards, ASetOfDrawingsIsHeadedByOneThatExists) {
  put(ExclusiveWeaponDrawing, R"(<Drawing ident="12" icon="a_01"/><Drawing ident="20" needDrawing="11,12,"/>
      <Drawing ident="21" needDrawing="9"/>)");
  EXPECT_EQ(Tools::getExclusiveWeaponInfo(12).text("belong"), "12");
  EXPECT_EQ(Tools::getExclusiveWeaponInfo(12).text("iconGray"), "a_05");
}

TEST_F(Rewards, AFullBagCountsOnAndFlagsHaveNoLowerBound) {
  put(Items, R"(<Item ident="1" type="1"/><Item ident="2" type="11"/>)");
  me.bagCapacity = 100;
  const auto after = [&](auto change) {
    return [&, change](int used) {
      me.bagUsed = used;
      change(1);
      return int(me.bagUsed);
    };
  };
  expectEach(after(Tools::increaseWareHouse), {{0, 1}, {99, 100}, {100, 101}});
  expectEach(after(Tools::reduceWareHouse), {{0, 0}, {99, 98}, {100, 99}});
  EXPECT_FALSE(Tools::reduceWareHouse(3));

  Tools::reduceWareHouse(2);
  EXPECT_EQ(int(me.battleFlagCount), -1);
  Tools::increaseWareHouse(2);
  EXPECT_EQ(me.battleFlagCount, 0u);
  me.battleFlagCount = 50;
  Tools::increaseWareHouse(2);
  EXPECT_EQ(me.battleFlagCount, 51u) << "a worn one has come off over a full house";
}

TEST_F(Rewards, EachTypeOfThingIsTakenFromItsTable) {
  const struct {
    Ints types;
    XML_NAME table;
    std::string tag, folder;
    std::string countOfThree;
  } kinds[] = {
      {{6}, Items, "Item", "Image/", "3"},
      {{81}, Items, "Item", "Image/", "1"},
      {{24, 25, 34, 59, 42, 82, 83, 84}, Material, "Material", "Image/", "3"},
      {{32}, Famous, "Famous", "Image/", "3"},
      {{50}, AttStone, "AttStone", "Image/", "3"},
      {{53}, SkillCard, "SkillCard", "Image/", "3"},
      {{61}, ExclusiveWeaponDrawing, "Drawing", "Image/ExWeapon/", "3"},
      {{64}, GeneralSuper, "General", "Image/", "1"},
      {{80}, Token, "Token", "Image/", "3"},
      {{91}, GeneralSkin, "General", "Image/", "1"},
  };
  for (const auto& kind : kinds) {
    const std::string name = Tools::getXmlName(kind.table);
    put(kind.table, "<" + kind.tag + R"( ident="4" icon="p.png" name=")" + name + R"("/>)");
    for (int type : kind.types) {
      SCOPED_TRACE(type);
      EXPECT_EQ(Tools::getRewardIconPathAndNameAndCount(type, 4, true), (Texts{kind.folder + "p.png", name, "1", "1"}));
      EXPECT_EQ(Tools::getRewardIconPathAndNameAndCount(type, 5, true), (Texts{"", "", "", "1"}));
      EXPECT_EQ(Tools::getRewardIconPathAndNameAndCount1(type, 4, 3)[2], kind.countOfThree);
    }
  }
}

TEST_F(Rewards, TheFormsDifferInTypesAndAbbreviation) {
  expectEach<std::string>([](int n) { return Tools::getRewardIconPathAndNameAndCount(1, n)[2]; },
                          {{9999, "9999"}, {10000, "1W"}, {25999, "2W"}});
  expectEach<std::string>([](int n) { return Tools::getRewardIconPathAndNameAndCount2(1, n)[2]; },
                          {{10000, "10000"}, {10001, "1W"}});
  EXPECT_EQ(Tools::getRewardIconPathAndNameAndCount3(1, 50'000'000'000, true),
            (Texts{"s.png", "Silver", "5000000W", "0"}));
  EXPECT_EQ(Tools::getRewardIconPathAndNameAndCount1(1, 1, 5000)[2], "150000");
  EXPECT_EQ(Tools::getRewardIconPathAndNameAndCount1(1, 0, 5)[2], "5");
  EXPECT_EQ(Tools::getRewardIconPathAndNameAndCount1(23, 101, 0), (Texts{"Image/i.png", "Sword", "1"}));
  EXPECT_EQ(Tools::getRewardIconPathAndNameAndCount(29, 7), (Texts{"Image/Item/e.png", "5plain", "1"}));

  put(General, R"(<General ident="2" name="Guan" icon="g.png"/>)");
  put(Famous, R"(<Famous ident="2" effect="wise"/>)");
  EXPECT_EQ(Tools::getRewardIconPathAndNameAndCount2(7, 2), (Texts{"Image/g.png", "Guan", "1", ""}));
  EXPECT_EQ(Tools::getRewardIconPathAndNameAndCount2(91, 2), (Texts{"", "Skins", "2", ""}));
  EXPECT_EQ(Tools::getRewardIconPathAndNameAndCount2(32, 2)[3], "wise");
}

TEST_F(Rewards, RepeatedOnesAreMerged) {
  expectEach<Texts, Texts>(Tools::spliteRepeatReward,
                           {
                               {{"6x101x2", "3x0x100", "6x101x3", "6x102x1"}, {"6x101x5", "3x0x100", "6x102x1"}},
                               {{"1x50", "1x0x7", "1x3"}, {"1x50x60"}},
                               {{"1x1x2", "1x1x3", "1x0x1"}, {"1x1x151"}},
                               {{"61x11x1", "61x12x1", "61x11x1"}, {"61x11x2", "61x12x1"}},
                               {{"", "x", "6"}, {}},
                           });
}

TEST_F(Rewards, ScourgesScaleWithTheMainBuilding) {
  put(ScourgeEvent, R"(<Event ident="1"><Reward costType="1" value="0.5"/><Reward costType="1" value="1000"/>
      <GoldReward><Reward costType="1" value="2"/></GoldReward></Event><Event ident="2"/>)");
  expectEach<Texts>(Tools::getScourgeRewardInfoById, {{1, {"15Silver 3WSilver", "60Silver"}}, {2, {"", ""}}, {3, {}}});
}

TEST_F(Rewards, TheBossTowerHasThreeModes) {
  const auto shown = [](int kind, int mode, int id) {
    return Tools::getKnightTowerRewardImagePath(kind, mode, id) + "|" +
           Tools::getKnightTowerRewardString(kind, mode, id);
  };
  EXPECT_EQ(shown(6, 1, 101), "Image/i.png|Sword");
  EXPECT_EQ(shown(29, 2, 7), "Image/Item/e.png|5plain");
  EXPECT_EQ(shown(1, 0, 300), "s.png|Silver * 300");
  EXPECT_EQ(shown(6, 1, 5), "|");
  EXPECT_EQ(shown(77, 1, 101), "|");
}

TEST_F(Rewards, EtchesAreNamedByLevelKindAndQuality) {
  expectEach<std::string>([](int type) { return Tools::getEtchName(type, 7); },
                          {{29, "5plain"}, {53, "3high"}, {40, "2"}, {30, ""}});
  EXPECT_EQ(Tools::getEtchName(29, 8), "5high");
  expectEach([](int type) { return Tools::getEtchXmlInfoByTypeAndLvl(type, 5).ident(); }, {{29, 7}, {53, 8}});
  EXPECT_TRUE(Tools::getEtchXmlInfoByTypeAndLvl(40, 2));
  EXPECT_EQ(Tools::getEtchValue(29, 0), 0);
  EXPECT_EQ(Tools::getEtchedsPath(29, 7), (Texts{"E", "e.png"}));
  expectEach<Texts>([](int ident) { return Tools::getSealNameAndImg(29, ident); },
                    {{7, {"E", "Image/Item/e.png"}}, {8, {}}});
}

TEST_F(Rewards, PatrolCombinationsNeedAnArea) {
  tables::putText("dialog.gift.text6", "coins");
  put(Patrol, R"(<Areas><Area ident="1" name="East"/></Areas><Locations><Location ident="2" name="Inn"/></Locations>
      <Persons><Person name="Li"><Bonus areaId="1" locationId="2"><Reward costType="1" value="5"/></Bonus>
      <Bonus areaId="0"><Reward costType="1"/></Bonus><Bonus areaId="1"/><Bonus areaId="1"><Reward costType="6" value="101"/></Bonus>
      <Bonus areaId="1"><Reward costType="3" value="101"/></Bonus></Person></Persons>)");
  Texts lines;
  for (const auto& c : Tools::getPatrolCombInfos())
    lines.push_back(c.person + "," + c.area + "," + c.location + "," + c.rewardText + "," + c.rewardValue);
  EXPECT_EQ(lines, (Texts{"Li,East,Inn,coins,150", "Li,East,,Sword,0x20ef4c", "Li,East,,,"}));
}

TEST_F(Rewards, DrawingsLearnTheirSetOnce) {
  put(ExclusiveWeaponDrawing, R"(<Drawing ident="11" icon="a_01.png"/><Drawing ident="13" icon="c.png"/>
      <Drawing ident="20" icon="w.png" needDrawing="13,11,12"/>)");
  const auto set = [](int ident) {
    const XmlRecord d = Tools::getExclusiveWeaponInfo(ident);
    return Texts{d.text("belong"), d.text("iconInList"), d.text("iconGray"), d.text("targetObject")};
  };
  expectEach<Texts>(set, {{13, {"11", "a_01.png", "a_05.png", "20"}}, {20, {"20", "w.png", "", "20"}}});
  Tools::getExclusiveWeaponInfo(11).set("icon", "other.png");
  EXPECT_EQ(set(13)[1], "a_01.png");
}

}  // namespace
