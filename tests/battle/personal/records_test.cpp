#include "battle/controls/strategy_card.h"
#include "battle/personal/buff_icon.h"
#include "state/globel_value.h"
#include "watching.h"

using namespace battle;

class Records : public Watching {
 protected:
  std::vector<int> figures(Node* troop) const {
    std::vector<int> tags;
    for (Node* figure : troop->children()) {
      if (figure->visible() && figure->tag() < kFiguresOfATroop) tags.push_back(figure->tag());
    }
    return tags;
  }
};

TEST_F(Records, HitsThinATroopOutAndARevivalBringsItBack) {
  watch(duel()
            .hit(kDefender, {{5, 450}})
            .hit(kDefender, {{5, 465}})
            .revive(kDefender, 5, 120)
            .hit(kAttacker, {{5, 0}})
            .end());
  Node* troop = field->rightGenerals[4];
  EXPECT_TRUE(r.sees("-450"));
  EXPECT_EQ(figures(troop), (std::vector{1, 3, 4, 5, 7}));
  toRecord(1);
  EXPECT_EQ(field->rightSoldiers[4], -15);
  EXPECT_FALSE(troop->visible());
  toRecord(3);
  EXPECT_TRUE(troop->visible() && r.sees("+120") && r.sees("+0"));
  EXPECT_EQ(figures(troop), (std::vector{3, 4}));
  EXPECT_TRUE(ends());
}

TEST_F(Records, BuiltInEffectsStandWhereTheirTablesSay) {
  const struct {
    int skill;
    Side hit;
    Texts launch, onTarget;
  } cases[] = {
      {268, kDefender, {"TX074_1 at 201,190", "TX084 at 201,175"}, {"TX074_3 at 595,185", "TX084 at 598,188"}},
      {248, kDefender, {"TX079_1 at 201,175"}, {"TX079_3 at 595,175", "TX002 at 595,175"}},
      {235, kAttacker, {"TX074_1 at 201,190"}, {"TX084 at 188,178 flipped", "TX074_3 at 191,185 flipped"}},
      {422, kAttacker, {}, {"TX149 at 191,175 flipped"}},
      {422, kDefender, {}, {"TX154 at 595,335"}},
      {362, kDefender, {"TX140_1 at 201,215"}, {"TX140_3 at 595,215"}},
      {182, kDefender, {"TX049 at 400,240"}, {"TX049 at 400,240"}},
      {643, kDefender, {"TX070_1 at 201,190"}, {"TX070_3 at 595,175"}},
      {428, kDefender, {}, {}},
  };
  for (const auto& each : cases) {
    SCOPED_TRACE(each.skill);
    putSkills(strf(R"(<Skill ident="%d" type="4"/>)", each.skill));
    watch(duel().launch(kAttacker, 5, each.skill).hit(kAttacker, {{5, 0}}).hit(each.hit, {{5, 10}}).end());
    EXPECT_EQ(effects(), each.launch);
    toRecord(2);
    EXPECT_EQ(effects(), each.onTarget);
  }
}

TEST_F(Records, ConfiguredEffectsFollowTheirAttributes) {
  tables::put(XML_NAME::BattleSoldier, R"(<B><Soldier filename="BZ01" BZ2="6" BZ3="3"/>
      <Skill skillname="TX307" type="1" framenum1="10" shiftX="30" shiftY="20"/>
      <Skill skillname="TX308" type="1" framenum1="10"/><Skill skillname="TX309" type="1" framenum1="10"/></B>)");
  putSkills(R"(<Skill ident="700" name="天火" type="1" launchIcon="SkillEffect/tx3071.png" launchSound="a.mp3"
      shotIcon="SkillEffect/TX308_full.png" effectIcon="SkillEffect/TX307_col.png" effectSound="c.mp3"
      effectBuffIcon="SkillEffect/TX309.png" moraleIcon="TX309.png" shotSound="b.mp3" moraleSound="d.mp3"/>)");
  watch(duel().launch(kDefender, 5, 700, 3).hit(kAttacker, {{5, 9}, {5, 0}}).morale(kDefender, {{5, 5}}).end());
  EXPECT_TRUE(r.sees("天火"));
  EXPECT_EQ(effects(), (Texts{"TX023 at 585,216", "TX024 at 585,246", "TX307 at 555,195 flipped"}));
  toRecord(1);
  EXPECT_EQ(effects().back(), "TX308 at 400,240 flipped");
  EXPECT_EQ(field->leftSoldiers[4], 900);
  ASSERT_TRUE(r.untilSees("-9"));
  EXPECT_EQ(effects(), (Texts{"TX307 at 221,195 flipped", "TX309 at 191,175 flipped"}));
  EXPECT_TRUE(ends());
  EXPECT_EQ(Texts(r.sounds.begin(), r.sounds.begin() + 4),
            (Texts{"Sound/a.mp3", "Sound/b.mp3", "Sound/c.mp3", "Sound/d.mp3"}));
}

TEST_F(Records, OnlyTheFirstHitOfASkillFlies) {
  watch(duel().launch(kAttacker, 5, 101).hit(kDefender, {{5, 1}}).hit(kDefender, {{5, 2}}).end());
  toRecord(1);
  EXPECT_EQ(effects(), Texts{"TX001_2 at 201,175"});
  r.run(384.0 / 1500 * 0.8 - 0.03);
  EXPECT_EQ(field->rightSoldiers[4], 900);
  r.run(0.06);
  EXPECT_EQ(field->rightSoldiers[4], 899);
  toRecord(2);
  EXPECT_EQ(effects(), Texts{"TX001_3 at 595,185"});
}

TEST_F(Records, AnInstantSkillSkipsNoRecordAndShootsFromItsGeneral) {
  putSkills(R"(<Skill ident="102" type="2" shotIcon="SkillEffect/TX001.png"/>)");
  watch(duel().launch(kDefender, 5, 102).hit(kAttacker, {{5, 1}}).hit(kAttacker, {{5, 2}}).end());
  EXPECT_EQ(field->curRound, 1);
  EXPECT_EQ(field->launchPoint, Vec(585, 175));
  EXPECT_TRUE(effects().back().starts_with("TX001_2 at 5"));
  ASSERT_TRUE(ends());
  EXPECT_EQ(field->leftSoldiers[4], 897);
}

TEST_F(Records, WithoutEffectsTheTroopsOnlyLunge) {
  GlobelValue::isOpenTX = false;
  watch(duel().launch(kAttacker, 5, 101).hit(kDefender, {{5, 1}}).end());
  r.run(0.14);
  EXPECT_NEAR(field->leftGenerals[4]->position().x, 125.5, 0.6);
  toRecord(1);
  r.run(0.1);
  EXPECT_NEAR(field->rightGenerals[4]->position().x, 510, 0.9);
  EXPECT_EQ(effects(), Texts{});
}

TEST_F(Records, FullMoraleShowsTheAura) {
  putSkills(R"(<Skill ident="105" type="4" moraleIcon="SkillEffect/TX025.png"/>)");
  watch(duel()
            .morale(kAttacker, {{5, 75}})
            .launch(kAttacker, 5, 105)
            .morale(kAttacker, {{5, 20}, {5, 5}})
            .morale(kAttacker, {{5, -105}})
            .end());
  EXPECT_EQ(std::pair(field->leftMorale[4], field->rightMorale[8]), std::pair(i64{75}, i64{75}));
  toRecord(2);
  r.frame();
  EXPECT_EQ(effects(), (Texts{"TX026 at 201,186", "TX011 at 201,195", "TX011 at 201,195"}));
  ASSERT_TRUE(ends());
  EXPECT_EQ(effects(), Texts{});
  EXPECT_EQ(field->leftMorale[4], 0);
}

TEST_F(Records, ExtraSoldiersComeAndGoWithTheirBuff) {
  putSkills(R"(<Skill ident="470" type="4"/>
      <Skill ident="368" type="4"><Buff buffType="3" effectValue="9"/><Buff buffType="40" effectValue="0.5"/></Skill>)");
  watch(duel()
            .launch(kAttacker, 5, 368)
            .buff(kAttacker, 40, {5})
            .launch(kAttacker, 5, 470)
            .hit(kAttacker, {{5, 0}})  // no shield while the buff shows
            .buff(kAttacker, 40, {5}, 0)
            .launch(kAttacker, 5, 470)
            .hit(kAttacker, {{5, -7}})
            .end());
  toRecord(3);
  EXPECT_EQ(field->leftSoldiers[4], 1350);
  EXPECT_TRUE(field->generalBuffLeft[4][40]->visible());
  toRecord(5);
  EXPECT_EQ(field->leftSoldiers[4], 900);
  EXPECT_FALSE(field->generalBuffLeft[4][40]->visible());
  toRecord(6);
  EXPECT_EQ(field->leftSoldiers[4], 900 + 7 + 180);
  EXPECT_TRUE(r.sees("+180") && r.sees("+7"));
}

TEST_F(Records, ExtraSoldiersAreSeenAtOnce) {
  putSkills(R"(<Skill ident="368" type="4"><Buff buffType="40" effectValue="0.5"/></Skill>)");
  watch(duel()
            .hit(kAttacker, {{5, 450}})
            .launch(kAttacker, 5, 368)
            .buff(kAttacker, 40, {5})
            .hit(kDefender, {{5, 0}})
            .end());
  toRecord(3);
  EXPECT_EQ(figures(field->leftGenerals[4]).size(), 9u);
}

TEST_F(Records, ExtraSoldiersFillATroopOnlyUpToItsCap) {
  putSkills(R"(<Skill ident="368" type="4"><Buff buffType="40" effectValue="0.25"/></Skill>)");
  for (auto [before, after] : {std::pair{900, 1150}, {1100, 1250}}) {
    GeneralInfo troop = general(5);
    troop.maxSoldiers = 1000, troop.soldiers = before;
    watch(Script().add(kAttacker, troop).defender(5).launch(kAttacker, 5, 368).buff(kAttacker, 40, {5}).end());
    ASSERT_TRUE(ends());
    EXPECT_EQ(field->leftSoldiers[4], after);
  }
}

TEST_F(Records, TheBannerSpellsTheRound) {
  watch(duel().mark(10).hit(kAttacker, {{5, 1}}).end());
  Texts pictures;
  for (Node* piece : field->roundBanner->children()) pictures.push_back(static_cast<Sprite*>(piece)->pictureName());
  EXPECT_EQ(pictures, (Texts{"d871_01.png", "d871_10.png", "d916_2.png", "d916_3.png"}));
  watch(duel().hit(kAttacker, {{5, 1}}).end());
  EXPECT_FALSE(field->roundBanner);
}

TEST_F(Records, NonsenseIsPassedOver) {
  putSkills(R"(<Skill ident="900" type="1" shotIcon="SkillEffect/TX025" moraleIcon="TX025"/>
      <Skill ident="50" type="1" shotIcon="SkillEffect/TX025.png"/>)");
  GeneralInfo unknown = general(2, 9999, 4000000000);
  unknown.soldierType = -1;
  Script script = duel().add(kAttacker, general(0)).add(kAttacker, general(5, 2, 1)).add(kDefender, general(200));
  script.add(kDefender, unknown).launch(kAttacker, 10, 101).launch(kAttacker, 1, 101).hit(kDefender, {{0, 5}, {9, 5}});
  script.launch(kDefender, 2, -1, 200).hit(kDefender, {}).hit(kDefender, {{2, INT_MIN}}).revive(kDefender, 2, INT_MAX);
  script.launch(kAttacker, 5, 900).morale(kAttacker, {{5, 9}, {77, 9}}).revive(kAttacker, 0, 5);
  script.launch(kAttacker, 5, 50).hit(kDefender, {{5, 1}}).buff(kAttacker, -1, {5, 255}).buff(kAttacker, 999, {5});
  script.report.rounds.push_back({.actionStart = 1, .actionType = 255});
  for (int i = 0; i < 20000; ++i) script.separator();
  watch(script.end());
  r.run(0.5).press({560, 260});
  EXPECT_FALSE(field->infoPanel);
  r.lift();
  ASSERT_TRUE(ends());
  EXPECT_EQ(std::pair(field->leftSoldiers[4], field->rightSoldiers[4]), std::pair(i64{900}, i64{899}));

  open(Script().end());
  EXPECT_TRUE(ends());
}

TEST_F(Records, ThePanelFollowsTheFingerAndTheBattle) {
  Script script = duel();
  for (int buff : {1, 3, 4}) script.buff(kDefender, buff, {5}, 2, buff == 3 ? 7 : 0);
  script.buff(kDefender, 1, {5}, 0).hit(kAttacker, {{5, 0}}).hit(kAttacker, {{5, 1}}).hit(kAttacker, {{5, 1}});
  watch(script.hit(kDefender, {{5, 225}}).hit(kAttacker, {{5, 1}}).end());
  r.run(0.35).press({400, 100});
  EXPECT_FALSE(field->infoPanel);
  r.lift().press({560, 180}).moveTo({500, 250});
  ASSERT_TRUE(field->infoPanel);
  EXPECT_NEAR(field->infoPanel->boundingBox().right(), 500, 0.1);
  for (const char* word : {"LV30", "步", "900/900", "0/100", "铁壁", "振奋", "7"}) EXPECT_TRUE(r.sees(word)) << word;
  EXPECT_EQ(r.all<NodeBuff>().size(), 2);
  ASSERT_TRUE(r.untilSees("675/900"));
  EXPECT_EQ(field->soldierBar->width(), 120);
  r.snapshot("panel").lift();
  EXPECT_FALSE(r.sees("LV30"));
}

TEST_F(Records, AFallenTroopHasNobodyLeft) {
  Script script = duel().hit(kDefender, {{5, 925}});
  for (int blow = 0; blow < 5; ++blow) script.hit(kAttacker, {{5, 0}});
  watch(script.end());
  r.run(0.6).press({560, 180});
  EXPECT_TRUE(r.sees("0/900"));
  EXPECT_FALSE(r.sees("-25/900"));
}

TEST_F(Records, BuffIconsStayOnTheirPlate) {
  std::string types;
  Script script = duel();
  for (int id = 1; id <= 26; ++id) {
    types += strf(R"(<Type ident="%d" buffIcon="b.png" isBuff="%d"/>)", id, id <= 12 ? 1 : id <= 19 ? 2 : 3);
    script.buff(kAttacker, id, {5});
  }
  tables::put(XML_NAME::Types, "<Types><Buff>" + types + "</Buff></Types>");
  watch(script.hit(kDefender, {{5, 1}}).end());
  r.show(field->getGeneralInfo(general(5), true));
  std::set<std::pair<float, float>> places;
  for (NodeBuff* icon : r.all<NodeBuff>()) {
    EXPECT_TRUE(Rect({}, icon->parent()->contentSize()).contains(icon->position()));
    places.emplace(icon->position().x, icon->position().y);
  }
  EXPECT_EQ(places.size(), 10 + 7 + 5);
}

TEST_F(Records, SkippingTheLastRecordGivesOneResult) {
  watch(duel().hit(kDefender, {{5, 900}}).end());
  r.tap("battle.menuitem.result").run(2);
  EXPECT_EQ(results(), 1);
}

TEST_F(Records, AReplayStartsAfreshWhereverTheRunWasSkipped) {
  Script script = duel().buff(kAttacker, 1, {5});
  for (int loss : {100, 200}) script.launch(kAttacker, 5, 101).hit(kDefender, {{5, loss}}).separator();
  for (double skipAfter : {0.05, 0.25, 0.5}) {
    watch(script.end());
    r.run(skipAfter).tap("battle.menuitem.result");
    r.tap(r.find<BattleResultDialog>()->replayItem).run(0.05);
    EXPECT_EQ(std::pair(field->curRound, field->rightSoldiers[4]), std::pair(1, i64{900}));
    ASSERT_TRUE(ends());
    EXPECT_EQ(field->rightSoldiers[4], 600);
    EXPECT_EQ(effects(), Texts{"TX015 at 201,226"});
  }
}

TEST_F(Records, StrategyCardsComeFirstUnlessSwitchedOff) {
  tables::put(XML_NAME::MajestySkill, R"(<M><SkillType/><SkillType/><SkillType/><SkillType/><SkillType>
      <Skill ident="1"><LvlSkill gSkillId="801"/></Skill><Skill ident="2"><LvlSkill gSkillId="802"/></Skill>
      </SkillType></M>)");
  PersonalBattleData report = duel().hit(kDefender, {{5, 1}}).end();
  report.attackerMasterSkill = 801;
  report.defenderMasterSkill = 802;
  open(report);
  r.run(0.5);
  EXPECT_TRUE(r.find<MasterStrategAction>()->isLeft);
  r.run(1.7);
  EXPECT_FALSE(r.find<MasterStrategAction>()->isLeft || field->isPlaying);
  ASSERT_TRUE(ends());

  GlobelValue::isOpenMasterAction = true;
  open(report);
  r.run(0.3);
  EXPECT_TRUE(field->isPlaying && !r.find<MasterStrategAction>());
}
