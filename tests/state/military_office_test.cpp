#include "state/military_office.h"

#include "platform/clock.h"
#include "protocol/character.h"
#include "protocol/general.h"
#include "state/draft.h"
#include "state/generals.h"
#include "support/own_city.h"
#include "support/robot.h"
#include "support/tables.h"

using namespace Protocol;

namespace {

// The player is of camp 1. Soldiers 1 and 6 are infantry, 2 and 7 cavalry.
class MilitaryOffice : public testing::Test {
 protected:
  MilitaryOffice() {
    GlobelValue::charInfo.country = 1;
    tables::put(XML_NAME::EliteForce, R"(<E>
      <EliteForce ident="1" campId="1" connectSoldier="6" skillId1="11|12" skillId2="20|21|22" exclusiveItems="74,76"/>
      <EliteForce ident="2" campId="4" connectSoldier="7"/>
      <EliteForce ident="3" campId="2" connectSoldier="6"/>
      <EliteForce ident="4" campId="3" connectSoldier="7"/></E>)");
    tables::put(XML_NAME::EliteForcePos,
                R"(<P><Soldier type="1"><ActivationPos pos="0" soldierId="1"/><ActivationPos pos="2"/></Soldier></P>)");
    tables::put(XML_NAME::EliteForceLvUp, R"(<L><Level eliteForceId="1" level="1" needTime="20"/></L>)");
  }

  void own(std::initializer_list<std::pair<u32, int>> idsAndStates, u32 elapsed = 0) {
    Packet_S2C_ExtraEliteForceSoldierList list;
    list.unlockCount = 1;
    for (auto [id, state] : idsAndStates)
      list.soldiers.push_back({.id = id, .state = state, .elapsed = elapsed, .level = 1});
    r.answer<Packet_S2C_ExtraEliteForceSoldierList>(list);
  }

  Robot r;
  CMilitaryMgr& office = military();
};

SingleDispatchTask task(u32 id, int state, u32 quality) { return {.taskId = id, .quality = quality, .state = state}; }

}  // namespace

TEST_F(MilitaryOffice, ListsOwnPositionsThenForeignForcesAndPricesTheRest) {
  own({});
  std::vector<EliteForcePos> positions{{.soldierId = 1}, {.pos = 2, .soldierId = 4}, {.pos = 3}};
  r.answer<Packet_S2C_ExtraEliteForcePosList>(list16(positions));
  EXPECT_EQ(office.getPosElites(), (CMilitaryMgr::Positions{{0, 1, 1}, {2, 1, 0}, {2, 3, 4}}));
  EXPECT_EQ(office.getLockElite(), (CMilitaryMgr::Positions{{0, 2, 3}, {1, 4, 2}}));
  EXPECT_EQ(office.getUnlockMilitarySoldierCostBook(2), 500);
  EXPECT_EQ(office.getUnlockMilitarySoldierCostGold(2), 1000);
  EXPECT_EQ(office.getUnlockMilitarySoldierCostBook(3), 2000);
  EXPECT_EQ(office.getUnlockMilitarySoldierCostGold(3), 2200);

  office.unlockCount = office.camp4UnlockCount = 2;
  EXPECT_EQ(office.getUnlockMilitarySoldierCostBook(2), 1500);
  EXPECT_EQ(office.getUnlockMilitarySoldierCostGold(2), 1200);
  EXPECT_EQ(office.getUnlockMilitarySoldierCostBook(3), 3000);
  EXPECT_EQ(office.getUnlockMilitarySoldierCostGold(3), 2400);
}

TEST_F(MilitaryOffice, AResetGivesTheSkillPointsBack) {
  own({{1, CMilitaryMgr::kReady}});
  const auto& force = *office.getSoldier(1);
  r.answer<Packet_S2C_ExtraMilitaryMasionResetSkill>(u32{1}, u32{12}, u32{5000});
  for (const auto& skill : force.skills) EXPECT_EQ(skill.level, 1u);
  EXPECT_EQ(std::tuple(force.skillPoints, force.resetTime), std::tuple(12, 5000));
  r.answer<Packet_S2C_ExtraMilitaryMasionLevelUpSoldierAttr>(u32{1}, u32{5}, u32{3});
  EXPECT_EQ(force.skillPoints, 15);
}

TEST_F(MilitaryOffice, CountsDownFromTheArrival) {
  own({{1, CMilitaryMgr::kTraining}, {3, CMilitaryMgr::kUnlocking}}, 599);
  EXPECT_EQ(office.getCDLeftTime(3), 86400 - 599);
  for (auto [passed, cost] : {std::pair{0, 10}, {600, 5}, {1, 0}, {50, 0}}) {
    clocks::advance(passed);
    EXPECT_EQ(office.getClearCDCost(1), cost);
  }
}

TEST_F(MilitaryOffice, OneGeneralCommandsAtATimeAndOnlyHisOwnKind) {
  Packet_S2C_AllGeneralInfo all;
  all.generals = {{.generalId = 1, .soldierId1 = 1, .soldierId2 = 3},
                  {.generalId = 2, .soldierId1 = 1, .soldierId2 = 2}};
  r.answer(all);
  own({{1, CMilitaryMgr::kReady}, {2, CMilitaryMgr::kReady}, {3, CMilitaryMgr::kUnlocking}});
  EXPECT_EQ(office.getCanAssumeElites(1), (CMilitaryMgr::Positions{{0, 1, 1}}));

  r.answer<Packet_S2C_ExtraMilitaryMansionGeneral>(u32{1}, u32{1})
      .answer<Packet_S2C_ExtraMilitaryMansionGeneral>(u32{2}, u32{2})
      .answer<Packet_S2C_ExtraMilitaryMansionGeneral>(u32{99}, u32{1});
  EXPECT_EQ(roster::findGeneral(1)->eliteForceId, 0u);
  EXPECT_EQ(office.getSoldier(1)->commander, 0u);
  EXPECT_EQ(roster::findGeneral(2)->eliteForceId, 2u);
  r.answer<Packet_S2C_ExtraMilitaryMasionGeneralDown>(u32{2});
  EXPECT_EQ(office.getSoldier(2)->commander, 0u);
  EXPECT_TRUE(Answers::isRaised(Packet_S2C_ExtraMilitaryMansionGeneral::kId) &&
              Answers::isRaised(Packet_S2C_ExtraMilitaryMasionGeneralDown::kId));
}

TEST_F(MilitaryOffice, SkillsCountFromOneInTheFirstSlotAndEndAtTheLast) {
  const XmlRecord force = config::table(XML_NAME::EliteForce).child("EliteForce");
  for (auto [slot, level, id] : {std::tuple{0, 0, 11}, {0, 2, 12}, {0, 9, 12}, {1, 0, 20}, {1, 2, 22}, {2, 1, 0}}) {
    EXPECT_EQ(office.getEliteSkillId(force, slot, level), id);
  }
  tables::put(XML_NAME::EliteForceSkill, R"(<S><Skill pos="0" level="2" itemNum="3" exclusiveItemNum="8"/></S>)");
  EXPECT_EQ(office.getEliteSkillLVUpMaterialNum(1, 0, 2),
            (std::map<int, int>{{73, 3}, {74, 8}, {75, 3}, {76, 8}, {77, 3}}));
}

TEST_F(MilitaryOffice, SortsTasksAndFreesAllFourGenerals) {
  std::vector tasks{task(1, 1, 4), task(2, 2, 1), task(3, 0, 3), task(4, 2, 3)};
  tasks[0].slots[3].generalId = 7;
  tasks[1].slots[3].generalId = 8;
  r.answer<Packet_S2C_ExtraMilitaryMasionDispatchList>(u32{0}, u32{0}, list16(tasks));
  std::vector<u32> order;
  for (const auto& each : office.tasks) order.push_back(each.taskId);
  EXPECT_EQ(order, (std::vector<u32>{4, 2, 3, 1}));
  EXPECT_EQ(office.getOnekeyTaskRewardMultiCost(5), 950);
  EXPECT_TRUE(office.getHasDispatched(7) && office.getHasDispatched(8));

  r.answer<Packet_S2C_ExtraMilitaryMasionCallbackDispatch>(u32{1}).answer<Packet_S2C_ExtraMilitaryMasionRewardDispatch>(
      u32{2}, u32{0}, u16{0});
  EXPECT_FALSE(office.getHasDispatched(7) || office.getHasDispatched(8));
  EXPECT_EQ(office.getRefreshTaskCost(), 10);
  EXPECT_DOUBLE_EQ(office.getDispatchRewardCount(3, 2), 0.66);
  EXPECT_EQ(office.getDispatchRewardCount(0, 2), 0);
}

TEST(DispatchRewards, TakenSeveralTimesCostGoldByTheTasksQuality) {
  for (auto [quality, once, twice, fivefold] :
       {std::array{0, 0, 0, 0}, {1, 0, 25, 150}, {2, 0, 80, 450}, {3, 0, 150, 800}, {4, 0, 300, 1600}, {5, 0, 0, 0}}) {
    const auto cost = [q = quality](int times) { return CMilitaryMgr::getTaskRewardMultiCostByQuality(q, times); };
    EXPECT_EQ((std::array{cost(1), cost(2), cost(5)}), (std::array{once, twice, fivefold})) << quality;
  }
}

TEST(Draft, OffersWhatFitsAndCanBeFed) {
  setBuildingLevel(7, 10);
  const i64 cap = draft::room(0);
  EXPECT_EQ(draft::most(cap - 1000, 100), 400);
  EXPECT_EQ(draft::most(cap - 1000, 900), 1000);
  EXPECT_EQ(draft::most(cap + 1, 900), 0);
}
