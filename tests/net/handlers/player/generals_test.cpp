#include "state/generals.h"

#include "config/fight_power.h"
#include "config/lookups/store_lookups.h"
#include "fixture.h"
#include "net/my_thread.h"
#include "protocol/appointment_stage.h"
#include "protocol/children.h"
#include "protocol/evaluation.h"
#include "protocol/exclusive_weapon.h"
#include "protocol/formation.h"
#include "protocol/horse.h"
#include "protocol/item.h"
#include "protocol/ranking.h"
#include "protocol/result.h"
#include "protocol/skin.h"
#include "protocol/tavern.h"
#include "state/bag.h"
#include "state/general_data.h"
#include "state/reset.h"

namespace {

using roster::findGeneral;

class Generals : public Handled {
 protected:
  Generals() {
    tables::put(XML_NAME::General, R"(<Generals><General ident="901" qualityType="1" leader="50" leaderIncrease="2.6"/>
        <General ident="902" qualityType="3"/><General ident="903" qualityType="2"/></Generals>)");
    rosterPart(false, {{.generalId = 901, .leader = 100, .soldierId1 = 11, .activeSoldierId = 11}, {.generalId = 902}});
    deliver(2247, 1u, u8{1}, Formation_Info{.formationId = 1, .members = {{5, 901}}});
  }
  static void rosterPart(bool moreFollow, std::vector<SGeneralInfo> part) {
    deliver(2207, u8{0}, 0u, 0u, 0u, moreFollow, list8(part));
  }
  static Ids roster() { return each(G::generalList, &SGeneralInfo::generalId); }
  static ItemData* wornBy(u16 generalId) {
    ItemData* item = bag::appendItem(bag::newItem(1, 1));
    item->generalId = generalId;
    return item;
  }
};

TEST_F(Generals, ARosterInPartsReplacesTheLastOne) {
  G::generalSchoolChildren.children = {{.name = "Shan", .generalId = 903, .skillId = 44}};
  rosterPart(true, {{.generalId = 901}});
  EXPECT_FALSE(G::isloadGenerals);
  rosterPart(false, {{.generalId = 903}});
  EXPECT_EQ(roster(), (Ids{903, 901}));
  EXPECT_TRUE(G::isloadGenerals && !findGeneral(902));
  EXPECT_EQ(StoreLookups::getGeneralInfo(903).text("name"), "Shan");
  EXPECT_EQ(StoreLookups::getGeneralInfo(903).integer("skillId"), 44);
}

TEST_F(Generals, ANewGeneralIsListedFromRecruitingToDismissal) {
  deliver(2215, u8{0}, SGeneralInfo{.generalId = 903});
  deliver(2215, u8{0}, SGeneralInfo{.generalId = 901, .level = 9});
  EXPECT_EQ(roster(), (Ids{902, 901}));
  EXPECT_EQ(G::generalList[1]->level, 9);
  for (int twice = 0; twice < 2; ++twice) deliver(2213, u8{0}, 903u);
  EXPECT_EQ(roster(), (Ids{902, 903, 901}));
  deliver(2214, u8{0}, 903u);
  EXPECT_EQ(roster(), (Ids{902, 901}));
  EXPECT_EQ(G::recruitGeneralList, Ids{903});
  EXPECT_EQ(link.sentIds(), Ids{224});
}

TEST_F(Generals, UpdatesAndReincarnationChangeTheirFields) {
  const SGeneralInfo& general = *findGeneral(901);
  deliver(2216, u8{3}, GeneralUpdate{901, 1, 0x10007}, GeneralUpdate{901, 6, 500}, GeneralUpdate{5, 0, 1});
  EXPECT_EQ((Ids{general.level, general.soldierMax}), (Ids{7, 500}));
  EXPECT_TRUE(G::updateGeneralTag && !G::generalMap.contains(5));
  deliver(2211, 901u, u8{1}, u16{51}, u8{0});
  EXPECT_EQ(general.level, 1);
  deliver(2211, 901u, u8{3}, u16{61}, u8{1});
  EXPECT_EQ((Ids{general.level, general.rebirthLevel, general.leader}), (Ids{51, 61, 57}));
}

TEST_F(Generals, TrainingRunsFromItsStart) {
  deliver(2238, 901u, u8{1}, u8{0}, u8{2});
  clocks::advance(80);
  EXPECT_EQ(findGeneral(901)->getTrainNavyLeftTime(), 7 * 24 * 3600 - 80);
  EXPECT_EQ(findGeneral(901)->getTrainLeftTime(), 0);
  deliver(2239, 901u, u8{1}, u8{0});
  EXPECT_EQ(findGeneral(901)->getTrainNavyLeftTime(), 0);
  EXPECT_EQ(G::charInfo.seaTrainingCount, 1);
}

TEST_F(Generals, ASoldierSkinTakesThePlaceOfItsSoldierOnly) {
  tables::put(XML_NAME::Soldier, R"(<Soldiers><Soldier ident="811" connectSoldier="11"/></Soldiers>)");
  const SGeneralInfo& general = *findGeneral(901);
  const auto soldiers = [&] { return Ids{general.soldierId1, general.soldierId2, general.activeSoldierId}; };
  deliver(4019, 901u, 811u, 0u, 0u, 1u);
  EXPECT_EQ(soldiers(), (Ids{811, 0, 811}));
  EXPECT_EQ(G::s_generalExtraSoldierSkinsInfo.soldierSkinIds, Ids{811});
  deliver(4019, 901u, 11u, 811u, 811u, 0u);
  EXPECT_EQ(soldiers(), (Ids{11, 0, 11}));
  EXPECT_TRUE(G::s_generalExtraSoldierSkinsInfo.soldierSkinIds.empty());

  deliver(2210, 901u, u8{0}, u16{21}, u16{22});
  EXPECT_EQ(soldiers(), (Ids{21, 22, 21})) << "rebuilt, the first soldiers lead no more";
}

TEST_F(Generals, ASkinOwnedTwiceIsAnnouncedAsItsRewards) {
  tables::put(XML_NAME::Items, R"(<Items><Item ident="900" name="Silk"/></Items>)");
  tables::put(XML_NAME::GeneralSkin, R"(<Skins><General ident="5"><Reward costType="6" value="900" num="3"/>
      <Reward costType="81" value="900" num="3"/></General></Skins>)");
  tables::putText("allactivity.haixian.exchange.text5", "Got {0}");
  const auto& toasts = heard<events::Toast>(events::kToast);
  const auto& gained = heard<u32>(events::kSkinGained);
  deliver(4057, 5u, u8{1});
  deliver(4057, 5u, u8{0});
  EXPECT_EQ(gained, Ids{5});
  EXPECT_EQ(GeneralData::s_extraGeneralAllSkinList.skinIds, Ids{5}) << "the shops would sell it again";
  ASSERT_EQ(toasts.size(), 1u);
  EXPECT_EQ(toasts[0].text, "Got Silk*3,Silk*1");
}

TEST_F(Generals, ASuccessorInheritsEquipmentPlaceAndLinks) {
  const ItemData* sword = wornBy(901);
  G::s_sAllGeneralLinkData[901].links = {{1, 1}};
  deliver(4030, InheritGeneralCell{.originGeneralId = 901}, SGeneralInfo{.generalId = 903});
  EXPECT_EQ(roster(), (Ids{902, 903}));
  EXPECT_EQ(sword->generalId, 903);
  EXPECT_EQ(G::formations.at(1)->members[0].generalId, 903u);
  EXPECT_EQ(G::s_sAllGeneralLinkData[903].links.size(), 1u);
  deliver(4030, InheritGeneralCell{.originGeneralId = 903}, SGeneralInfo{.generalId = 903, .level = 4});
  EXPECT_EQ(G::generalList.at(1)->level, 4);

  deliver(2275, 903u, 901u, SGeneralInfo{.generalId = 901});
  EXPECT_EQ(roster(), (Ids{902, 901}));
  EXPECT_EQ(G::generalMap.size(), 2u);
  EXPECT_EQ(sword->generalId, 901);

  link.forgetSent();
  ItemData* pills = bag::appendItem(bag::newItem(2, 1));
  pills->count = 2;
  deliver(2685, 2u, 901u, 0u, GeneralImage{.generalId = 903});
  EXPECT_EQ(pills->count, 1u);
  EXPECT_EQ(sword->generalId, 903);
  EXPECT_TRUE(G::generalMap.empty());
  EXPECT_EQ(link.sentIds(), (Ids{184, 224}));
}

TEST_F(Generals, FormationMembersArePlacedSwappedReplacedAndRemoved) {
  for (u32 id = 2; id < 9; ++id) deliver(2247, id, u8{1}, Formation_Info{.formationId = id});
  EXPECT_EQ(G::allFormationInfo.defaultFormationId, 1u);
  const struct {
    u32 general;
    u8 position;
    u32 other;
    int operation;
    Ids generals, positions;
  } steps[] = {
      {902, 2, kNoId, 3, {901, 902}, {5, 2}}, {902, 5, 901, 2, {901, 902}, {9, 5}},
      {903, 9, 901, 3, {903, 902}, {9, 5}},   {903, 255, kNoId, 1, {902}, {5}},
      {902, 1, 777, 1, {902}, {1}},
  };
  for (const auto& step : steps) {
    deliver(2248, 1u, u8{0}, step.general, step.position, step.other, u8{9});
    EXPECT_EQ(G::formationOpType, step.operation);
    EXPECT_EQ(each(G::formations.at(1)->members, &FormationMember::generalId), step.generals);
    EXPECT_EQ(each(G::formations.at(1)->members, &FormationMember::position), step.positions);
    EXPECT_TRUE(came(2248));
  }
  EXPECT_TRUE(G::rankPowerAtriInfo.generals.empty());
  deliver(2248, 1u, u8{1}, 902u, u8{255}, kNoId, u8{0});
  EXPECT_FALSE(came(2248));
}

TEST_F(Generals, PowerFollowsTheFormulaAndItsChangeIsShown) {
  tables::put(XML_NAME::GeneralLinkCfg, R"(<L><GeneralLink ident="1" general="7|901"/></L>)");
  tables::put(XML_NAME::GeneralLinkData, R"(<L><GeneralLink ident="4" generalId="1"><Effect effectType="27" value="10"/>
      <Effect value="20"/><Effect value="40"/></GeneralLink></L>)");
  tables::put(XML_NAME::PointGeneralLvUp, R"(<L><Requirement level="2" effectAttack="100"/></L>)");
  EXPECT_EQ(each(G::rankPowerAtriInfo.generals, &GeneralPower::power), Ids{100});

  SGeneralInfo& general = *findGeneral(901);
  general.skillLevel = 25;
  general.soldierMax = 1000;
  general.battleAttrs = {300, 0, 0, 0, 0, 0, 16, 0, 0, 999};
  deliver(2374, 901u, 1u, 4u, 2u);
  G::rankPowerAtriInfo.power = 100;
  const auto& changes = heard<events::PowerChange>(events::kPowerChanged);
  deliver(4032, 2u, 0u);
  ASSERT_EQ(changes.size(), 1u);
  EXPECT_EQ(changes[0].before, 100);
  EXPECT_EQ(changes[0].after, (100 + 30 + 2 + 4 + 4) * 3 / 2 + 660);
}

TEST_F(Generals, TheLordsPowerIsThatOfHisFormationAfterEachChange) {
  const auto worth = [] {
    int sum = 0;
    for (const auto& member : roster::defaultFormation()->members)
      sum += FightPower::getGeneralForceById(int(member.generalId));
    return sum;
  };
  deliver(2247, 2u, u8{1}, Formation_Info{.formationId = 2, .members = {{5, 901}}});
  FightPower::refreshPower();
  const std::pair<const char*, std::function<void()>> changes[] = {
      {"a reincarnation", [] { deliver(2211, 901u, u8{3}, u16{61}, u8{1}); }},
      {"points from the bank", [] { deliver(2444, 901u, 27u, 4u); }},
      {"another general in a formation that doesn't count",
       [] { deliver(2248, 2u, u8{0}, 902u, u8{5}, 901u, u8{9}), FightPower::refreshPower(); }},
      {"a new id on the stage",
       [] { deliver(4030, InheritGeneralCell{.originGeneralId = 901}, SGeneralInfo{.generalId = 903, .leader = 70}); }},
  };
  for (const auto& [what, change] : changes) {
    change();
    EXPECT_EQ(G::rankPowerAtriInfo.power, worth()) << what;
    EXPECT_EQ(FightPower::resetFormationPower(), worth()) << what;
  }
}

TEST_F(Generals, ABattleNamesItsReportAndServer) {
  deliver(2527, u8{0}, Str<30>("s2"), Str<48>("Two"), Str<60>("127.0.0.2"));
  deliver(2263, u8{1}, u64{0x190a'0304'0506'0101}, 20u, Str<30>("s2"));
  EXPECT_TRUE(came(2263));
  EXPECT_EQ(MyThread::REPORT_SEA_IP, "127.0.0.2");
  deliver(2263, u8{2}, u64{0}, 30u, Str<30>());
  EXPECT_FALSE(came(2263));
  EXPECT_EQ(G::reportId, "250a03040506257");
  EXPECT_EQ(MyThread::REPORT_SEA_IP, "");
  EXPECT_EQ(cooldownLeft(Slot::Fight), 30);
}

TEST_F(Generals, TavernPointsComeOutOfThePool) {
  deliver(2870, 10, 0, 0, -3);
  deliver(2444, 901u, 27u, 4u);
  deliver(2444, 555u, 27u, 4u);
  deliver(2443, 901u, u8{29}, 8u, 0u);
  EXPECT_EQ(findGeneral(901)->tavernAttrPoints, (std::array<u32, 4>{0, 8, 4, 0}));
  EXPECT_EQ(G::s_mapGeneralAttAdd, (std::map<i32, i32>{{7, 0}, {27, 6}, {28, 0}, {29, 0}}));
}

TEST_F(Generals, TheTavernSeatsThreeAndCountsVisits) {
  std::vector<TavernNpcInfo> guests = {{0, 1}, {0, 2}, {0, 3}, {0, 4}};
  const auto& toasts = heard<events::Toast>(events::kToast);
  deliver(2439, 0u, 0u, 0u, 0u, list8(guests));
  deliver(2441, u8{0}, u16{6}, u8{0}, 2u);
  EXPECT_EQ(G::charInfo.talkCount, 6) << "the assistant would talk on";
  EXPECT_EQ(each(G::s_tavernLoadTavernInfo.npcs, &TavernNpcInfo::npcId), (Ids{1, kNoId, 3}));
  for (u8 state : {0, 1}) deliver(4055, state, 901u, 0u);
  EXPECT_EQ(each(G::s_tavernLoadTavernInfo.immortals, &TavernImmortalNpcInfo::visitTimes), Ids{2});
  EXPECT_EQ(toasts.size(), 1u);
}

TEST_F(Generals, UsagePagesMergeAndOnlyTheLastIsFlagged) {
  deliver(3857, 0, 2u, GeneralUsedInfo{1, 5}, GeneralUsedInfo{2, 7});
  EXPECT_FALSE(came(3857));
  deliver(3857, -1, 2u, GeneralUsedInfo{3, 8}, GeneralUsedInfo{1, 9});
  EXPECT_TRUE(came(3857));
  EXPECT_EQ(each(G::s_allGeneralUsedInfo, &GeneralUsedInfo::generalId), (Ids{1, 3, 2}));
  for (u32 tag : {1, 2, 2}) deliver(3858, 901u, tag);
  EXPECT_EQ(each(G::s_generalEvaluateInfo.tags, &GeneralEvaluateInfo::tagId), (Ids{2, 1}));
  EXPECT_EQ(G::s_generalEvaluate.generalIds, Ids{901});
}

TEST_F(Generals, AGrownHorseGoesOnTraining) {
  deliver(3841, 0u, 0u, 0u, 0u, u64{0}, u16{1}, HorseInfo{4, 0, 1});
  for (int twice = 0; twice < 2; ++twice) deliver(3845, 5u, 0u, u64{70}, 0u);
  EXPECT_EQ(each(G::s_horseInfo.horses, &HorseInfo::isTraining), (Ids{1, 1}));
  EXPECT_EQ(G::s_horseId, 5);

  G::s_horseId = 9;  // he has turned to another one
  deliver(3845, 6u, 0u, u64{70}, 0u);
  EXPECT_EQ(G::s_horseId, 9);
}

TEST_F(Generals, WeaponMaterialsComeInPartsAndWeaponsChangeHands) {
  const auto materials = [] { return each(G::s_exWeaponMaterial.materials, &exclusiveWeaponObject::materialId); };
  for (u32 id : {1, 2}) deliver(3978, u16{1}, id, 9u);
  EXPECT_FALSE(came(3978));
  deliver(3983, 40u);
  EXPECT_TRUE(came(3978) && !came(3983));
  EXPECT_EQ(materials(), (Ids{1, 2}));
  deliver(3978, u16{1}, 3u, 9u);
  EXPECT_EQ(materials(), Ids{3});
  forgetLastLogin();  // the link has broken in the middle of the list
  for (u32 id : {3, 4}) deliver(3978, u16{1}, id, 9u);
  EXPECT_EQ(materials(), (Ids{3, 4}));

  deliver(3980, 1u, 6u, u16{2}, u16{3});
  deliver(4022, 6u, 3u, 901u, 902u, 903u);
  const exclusiveWeaponInfo& weapon = G::s_exWeaponInfo.weapons.at(0);
  EXPECT_EQ((Ids{weapon.stage, weapon.skillId1, weapon.skillId2}), (Ids{3, 901, 903}));
}

}  // namespace
