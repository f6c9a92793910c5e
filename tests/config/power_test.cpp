#include "lookup_fixture.h"
#include "protocol/beauties.h"
#include "protocol/formation.h"
#include "protocol/general.h"
#include "protocol/horse.h"
#include "protocol/item.h"
#include "protocol/medals.h"
#include "protocol/ranking.h"
#include "state/bag.h"
#include "state/containers.h"
#include "state/events.h"
#include "state/generals.h"

using namespace Protocol;

namespace {

struct Power : LookupTest {
  Packet_S2C_RankPowerAttriInfo& stored = GlobelValue::rankPowerAtriInfo;

  // While nothing else counts, his power is his leadership.
  static SGeneralInfo& hire(u32 id, u16 power) { return *roster::storeGeneral({.generalId = id, .leader = power}); }

  void lineUp() {
    hire(1, 100);
    hire(2, 200);
    hire(3, 400);
    stored.generals = {{1, 100}, {2, 200}};
    stored.power = 300;
  }

  Ints list() const {
    Ints flat;
    for (const GeneralPower& entry : stored.generals) flat.insert(flat.end(), {int(entry.generalId), entry.power});
    return flat;
  }

  static void wear(int slot, i16 id, i16 level) {
    GlobelValue::newMedalPos[slot] = id;
    replaceOwned(GlobelValue::medalMap, id, {.medalId = id, .level = level});
  }
};

TEST_F(Power, EveryPartOfTheFormulaCounts) {
  SGeneralInfo general;
  EXPECT_EQ(Tools::getGeneralForce(general), 0);
  general.skillLevel = 25;
  EXPECT_EQ(Tools::getGeneralForce(general), 660);

  general.leader = 10, general.strength = 20, general.intellect = 30;
  general.tavernAttrPoints = {999, 1, 2, 3};
  general.battleAttrs = {50, 50, 50, 50, 50, 50, 4, 8, 12, 999, 999, 999};
  general.soldierMax = 1000;
  EXPECT_EQ(Tools::getGeneralForce(general), 66 + 2 + 6 + 4 + 660);

  stored.horseEffect27 = 1, stored.horseEffect28 = 2, stored.horseEffect29 = 4;
  stored.horseAttrSum = 150, stored.soulValue = 300, stored.bosomFriendValue = 600, stored.medalValue = 1200;
  stored.horseEffects8To10 = 260;
  stored.techRate = 0.25, stored.medalRate = 0.75, stored.spareRate = 9;
  EXPECT_EQ(Tools::getGeneralForce(general), 78 + 7 + 15 + 65 + 35 + 660);

  put(PointGeneralLvUp, R"(<Requirement level="2" effectAttack="25"/><Requirement level="3" effectAttack="999"/>)");
  me.appointStage = 2;
  mainBuilding.level = 100;
  general.transferTimes = 5;
  stored.bosomFriendRate = 0.25, stored.prestigeRate = 2;
  EXPECT_EQ(Tools::getGeneralForce(general), 200 * (1 + 0.125 + 0.5 + 1 + 0.25 + 2) + 660);
}

TEST_F(Power, LinksCountAsFarAsTheyAreSworn) {
  put(GeneralLinkCfg, R"(<GeneralLink ident="5" general="1"/>)");
  std::string rows;
  for (int type : {27, 29, 44, 7, 9, 1}) {
    rows += strf(
        R"(<GeneralLink ident="%d" generalId="5"><Effect effectType="%d" value="100"/><Effect effectType="28" value="200"/></GeneralLink>)",
        type, type);
  }
  put(GeneralLinkData, rows);
  EXPECT_EQ(Tools::getGeneralLinkAddPower(1), Ints(7));
  GlobelValue::s_sAllGeneralLinkData[1].links = {{27, 1}, {29, 9}, {44, 2}, {7, 1}, {9, 2}, {1, 2}};
  EXPECT_EQ(Tools::getGeneralLinkAddPower(1), (Ints{400, 300, 300, 100, 100, 0, 300}));
  EXPECT_EQ(Tools::getGeneralForce(hire(1, 0)), 400 + 6 + 75);
}

TEST_F(Power, AChangeToOneGeneralGivesHisOwnDifference) {
  lineUp();
  stored.power = 7;
  for (auto update : {Tools::equipAboutFightForce, Tools::soliderAboutFightForce, Tools::resetGeneralEquipExtAttr}) {
    roster::findGeneral(2)->leader += 5;
    expectEach(update, {{2, 5}, {2, 0}, {3, 0}});
  }
  EXPECT_EQ(Tools::resetGeneralEpiphqnyPower(9, 3), 0);
  EXPECT_EQ(Tools::resetGeneralEpiphqnyPower(1, 3), 300);
  EXPECT_EQ(list(), (Ints{2, 215, 3, 400}));
}

TEST_F(Power, AnItemsAttributeGoesToItsWearer) {
  lineUp();
  ItemData* item = bag::appendItem(bag::newItem(10, 1));
  EXPECT_EQ(Tools::resetGeneralEquipAttr(10, 1, 150), 0);
  EXPECT_EQ(Tools::resetGeneralEquipAttr(11, 1, 150), 0);
  item->generalId = 1;
  expectEach([](int kind) { return Tools::resetGeneralEquipAttr(10, kind, 150 * kind); },
             {{1, 1}, {2, 2}, {3, 3}, {4, 4}, {5, 5}, {6, 6}, {7, 0}, {-1, 0}});
  EXPECT_EQ(roster::findGeneral(1)->battleAttrs, (std::array<u16, 12>{150, 300, 600, 900, 450, 750}));
}

TEST_F(Power, TheListFollowsTheFormation) {
  lineUp();
  stored.power = 290;
  EXPECT_EQ(Tools::formationAboutFightForce(3, 3), 0);
  EXPECT_EQ(Tools::formationAboutFightForce(3, 1), 410);
  EXPECT_EQ(Tools::formationAboutFightForce(1, 2), -100);
  EXPECT_EQ(Tools::changeFormationAboutForce(), 0);
  EXPECT_EQ(list(), (Ints{2, 200, 3, 400}));

  roster::findGeneral(2)->leader = 1;
  GlobelValue::allFormationInfo.defaultFormationId = 4;
  GlobelValue::allFormationInfo.formationList = {{.formationId = 4, .members = {{1, 1}, {2, 99}, {3, 2}}}};
  EXPECT_EQ(Tools::changeFormationAboutForce(), 10);
  EXPECT_EQ(list(), (Ints{1, 100, 2, 200}));
}

TEST_F(Power, ARefreshShowsOnlyAChange) {
  struct Watcher : Object {
    Ints shown;
    void changed(Object* event) {
      const auto& change = events::payload<events::PowerChange>(event);
      shown.insert(shown.end(), {change.before, change.after});
    }
  };
  const Ref<Watcher> watcher = make<Watcher>();
  notifications::observe(events::kPowerChanged, {watcher.get(), &Watcher::changed});
  stored.power = 5;
  Tools::refreshPower();
  EXPECT_EQ(stored.power, 5);

  lineUp();
  Tools::refreshPower();
  roster::findGeneral(1)->leader = 90;
  EXPECT_EQ(Tools::resetGeneralSoulValue(0), 0);
  EXPECT_EQ(Tools::resetGeneralSoulValue(300), -6);
  Tools::refreshPower();
  EXPECT_EQ(watcher->shown, (Ints{300, 294}));
  EXPECT_EQ(stored.power, 294);
}

TEST_F(Power, HorsesGiveByTheirStars) {
  put(Horses,
      R"(<Horse ident="1" blood="1" nextID="8" star="5" starExp="100"><Attrs baseLeaderAtk="10" addRateLeaderAtk="3" addRateStrengthDef="1"/>
      <ExtendAttr><Effect effectType="12" value="0.05"/><Effect effectType="13" value="2"/><Effect effectType="9" value="8"/><Effect effectType="27" value="7"/></ExtendAttr></Horse>
      <Horse ident="2" blood="1" level="3" star="4"><Attrs baseIntellectAtk="6" addRateIntellectAtk="1"/></Horse><Horse ident="3" blood="2" nextID="9"/>)");
  lineUp();
  stored.horseEffect28 = 1;
  auto& horses = GlobelValue::s_horseInfo.horses;
  horses = {{2, 50}, {1, 250}, {77, 1}};
  EXPECT_EQ(Tools::horseAboutForce(), 2 * (7 + 1 + 2));
  EXPECT_EQ(GlobelValue::s_horseSumAttrs, (std::array{16, 0, 6, 0, 0, 2}));
  EXPECT_EQ(GlobelValue::s_horseSumEffect, (std::map<int, int>{{9, 8}, {12, 5}, {13, 202}, {27, 7}}));
  EXPECT_EQ(stored.horseAttrSum, 24);
  horses[1].exp = 900;
  Tools::setHorseEffectValue();
  EXPECT_EQ(GlobelValue::s_horseSumAttrs[0], 25);
  horses.push_back({8});
  Tools::setHorseEffectValue();
  EXPECT_EQ(GlobelValue::s_horseSumAttrs[0], 0) << "the stage that a horse has outgrown still counts";
  horses.pop_back();

  expectEach(Tools::getHorseIdentByBlood, {{1, 2}, {2, 3}, {5, 0}});
  EXPECT_EQ(Tools::getHorseAllLevel(), 34);
  put(HorseBlood, R"(<Blood canShow="1"/><Blood/><Blood canShow="2"/>)");
  EXPECT_EQ(Tools::getHorseCountBloodCfg(), 2);
  put(HorseTraining, R"(<TrainingPayment><Type num="1" cost="10"/><Type num="2" cost="20"/></TrainingPayment>)");
  expectEach(Tools::getHorseTrainingPaymentByNum, {{1, 10}, {7, 20}});
}

TEST_F(Power, ResearchAndOfficeGiveRates) {
  put(Tech, R"(<Tech ident="3"><Effect increase="0.02"/></Tech><Tech ident="7"><Effect increase="1"/></Tech>)");
  for (u16 id : {3, 4, 7}) replaceOwned(GlobelValue::techMap, id, {id, 5});
  mainBuilding.level = 8;
  EXPECT_EQ(Tools::resetForceTechRate(), 0);
  mainBuilding.level = 9;
  EXPECT_NEAR(Tools::resetForceTechRate(), 0.1, 1e-7);

  put(PrestigeCfg, R"(<Official prestige="10" atkDamageRate="0.5"/>)");
  EXPECT_EQ(Tools::resetForceOfficialRate(), 0);
  me.prestige = 10;
  EXPECT_EQ(Tools::resetForceOfficialRate(), 0.25);
}

TEST_F(Power, MedalsGiveARateAndAValue) {
  const auto medal = [](int id, int type, double value) {
    return strf(R"(<Medal ident="%d"><Effects><Effect effectType="%d" value="%g"/></Effects></Medal>)", id, type,
                value);
  };
  put(Medal, medal(1, 12, 0.05) + medal(2, 12, 0.5) + medal(3, 1, 2.7) + medal(4, 30, 2.7) + medal(5, 7, 900) +
                 medal(6, 1, 900));
  put(SeniorMedal,
      R"(<SeniorMedal ident="7" attrType="19" effectValue="0.02" attrType2="2" actType="2" effectValue2="10|20" actAttr="100|200|400"/>)");
  for (i16 id = 1; id <= 5; ++id) wear(id, id, 0);
  GlobelValue::newMedalPos[6] = 6;  // not in the player's list
  mainBuilding.level = 79;
  EXPECT_EQ(Tools::resetForceMadalVal(), 0);
  mainBuilding.level = 80;
  const auto withSenior = [&](int level) {
    wear(8, 7, i16(level));
    Tools::medalAboutFightForce();
    return stored.medalValue;
  };
  expectEach(withSenior, {{1, 14}, {23, 324}, {90, 724}});
  EXPECT_NEAR(stored.medalRate, 0.07, 1e-7);
}

TEST_F(Power, BeautiesCountFromLevel120) {
  put(Women,
      R"(<Woman ident="1" iconType="1" effectValue="5|10|15" effectValue2="3|4"/><Woman ident="2" effectValue="1" effectValue2="0|100"/>)");
  GlobelValue::bosomFriendInfo.friends = {{1, 2, u32(-1)}, {2, 7, 1}, {9, 0, 0}};
  GlobelValue::bosomFriendSysInfo.wifeId = 1;
  for (int id : {1, 2}) GlobelValue::s_idBosomFriendPersonalInfo[id].level = 1000;
  lineUp();
  mainBuilding.level = 119;
  EXPECT_EQ(Tools::bosomFriendAboutForce(), 0);
  EXPECT_EQ(Tools::resetForceBosomFriendRate(), 0);

  mainBuilding.level = 120;
  EXPECT_EQ(Tools::marryAboutForce(), 866 + 1726 - 300);
  EXPECT_EQ(stored.bosomFriendValue, 118);
  EXPECT_FLOAT_EQ(stored.bosomFriendRate, 7);
  GlobelValue::bosomFriendSysInfo.wifeId = 2;
  Tools::wifeAboutForce();
  EXPECT_FLOAT_EQ(stored.bosomFriendRate, 5);
}

}  // namespace
