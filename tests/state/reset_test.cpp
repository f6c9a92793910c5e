#include "state/reset.h"
#include "net/my_thread.h"
#include "state/activity_data.h"
#include "state/activity_logs.h"
#include "state/raid_entry.h"
#include "state/red_child_data.h"
#include "state/store/all_members.h"
#include "support/store_state.h"

using namespace Protocol;
using G = GlobelValue;

namespace {

void fillBag() {
  G::itemList = {new ItemData};
  G::itemMap[1] = G::itemList[0];
  G::itemEquipmentInfoMap = {{1, new Packet_S2C_LoadSingleEquipmentInfo}, {2, nullptr}};
  G::itemEquipmentBindInfoMap[1] = new Packet_S2C_EquipBind;
}

// The leak checker sees to it that every record is freed, and none twice.
TEST(Reset, FreesWhatTheLastLoginOwned) {
  fillBag();
  G::isLoadItems = true;
  G::generalList = {G::generalMap[7] = new SGeneralInfo};
  G::techMap[3] = new TechnologyInfo;
  G::cropsIdNamesVector = {G::cropsIdNamesMap[9] = new CropsIdName};
  G::cropsInfos = {{9, new CropsInfo}, {10, nullptr}};
  G::cropsMemberInfoMap[123456] = new CropsMemberInfo;
  G::mailIdTypes = {G::mailIdTypesMap[5] = new MailIdTypes};
  G::mailInfoMap[5] = new MailInfo;
  G::challengePlayers[1] = new ChallengerInfo;
  G::citysInfo.buildings.resize(1);
  G::buildings[0] = &G::citysInfo.buildings[0];

  MyThread::reSetData();
  MyThread::reSetData();

  EXPECT_FALSE(G::isLoadItems);
  EXPECT_EQ(G::itemList.size() + G::itemMap.size() + G::itemEquipmentInfoMap.size(), 0u);
  EXPECT_EQ(G::generalList.size() + G::generalMap.size() + G::techMap.size(), 0u);
  EXPECT_EQ(G::cropsIdNamesMap.size() + G::cropsInfos.size() + G::cropsMemberInfoMap.size(), 0u);
  EXPECT_EQ(G::mailIdTypes.size() + G::mailIdTypesMap.size() + G::mailInfoMap.size(), 0u);
  EXPECT_EQ(G::buildings[0], nullptr);
}

TEST(Reset, LeavesABagAndMailThatWereNeverLoaded) {
  fillBag();
  G::mailInfoMap[5] = new MailInfo;
  MyThread::reSetData();
  EXPECT_EQ(G::itemList.size(), 1u);
  EXPECT_EQ(G::mailInfoMap.size(), 1u);
  EXPECT_TRUE(G::itemEquipmentBindInfoMap.empty());
  delete G::itemList[0];
  delete G::itemEquipmentInfoMap[1];
  delete G::mailInfoMap[5];
}

TEST(Reset, AppliesEachKindOfRuleAndKeepsTheRest) {
  EXPECT_EQ(G::chatType, 4);
  G::kingCupStatus = G::curRecruitPage = G::areaPage = G::s_serverTimeDeltaT = 9;
  G::s_isFirstInGame = false;
  G::s_supperFirstPay = sample<Packet_S2C_ActivityDay>();
  G::s_athleticsStatus.master = sample<Packet_S2C_AthleticsStatus>();
  G::s_findInfoState.fill(1);
  G::s2c_msg = {{3072, true}, {3641, true}, {2162, true}};
  YellowTurbanLog::rewardsGet = {"won"};
  RedChildData::m_rc_policydata[1][1] = RedChildData::m_rc_eventdata[1][1] = 1;
  ActivityData::getInstance()->idMap[1] = 1;
  CBMgr::getInstance()->m_members.resize(1);

  MyThread::reSetData();

  EXPECT_EQ(G::chatType, 1);
  EXPECT_EQ(G::kingCupStatus, 3);
  EXPECT_EQ(G::curRecruitPage, 1);
  EXPECT_TRUE(G::s_isFirstInGame);
  EXPECT_EQ(G::s_supperFirstPay.value, 0);
  EXPECT_EQ(G::g_activityContunityPay.value, -1);
  EXPECT_EQ(G::s_athleticsStatus.master.value, 1);
  EXPECT_EQ(G::s_athleticsStatus.getMasterServer(), "");
  EXPECT_EQ(G::s_findInfoState[14], 0);
  EXPECT_EQ(G::s2c_msg, (std::map<u32, bool>{{3072, false}, {3641, false}, {2162, true}}));
  EXPECT_TRUE(YellowTurbanLog::rewardsGet.empty());
  EXPECT_TRUE(RedChildData::m_rc_policydata.empty());
  EXPECT_TRUE(ActivityData::getInstance()->idMap.empty());
  EXPECT_FALSE(CBMgr::getInstance()->hasTeam()) << "he could join no other";

  EXPECT_NE(G::s_supperFirstPay.endTime, 0u);
  EXPECT_EQ(G::areaPage, 9);
  EXPECT_EQ(G::s_serverTimeDeltaT, 9);
  EXPECT_FALSE(RedChildData::m_rc_eventdata.empty());
}

TEST(Reset, AnotherPlayerFindsEveryMemberAsAtTheStart) {
  forgetLastPlayer();
  const StoreState atFirst = storeState();
  fillStore();
  const StoreState filled = storeState();
  forgetLastPlayer();
  for (const auto& [member, value] : storeState()) {
    const bool lasts = lastingMembers().contains(member);
    EXPECT_EQ(value, (lasts ? filled : atFirst).at(member)) << member << (lasts ? " must last" : " is left over");
  }
}

// The leak checker sees to it that every record is freed, and none twice.
TEST(Reset, AnotherPlayerFindsNoRecordOfTheLastOne) {
  fillBag();  // as if it had only come in part
  G::mailInfoMap[5] = new MailInfo;
  G::medalList = {G::medalMap[7] = new MedalInfo};
  G::followerIdNameList = {G::followerIdNameMap[9] = new FollowerIDName};
  G::s2c_msg[2162] = true;
  forgetLastPlayer();
  EXPECT_TRUE(G::itemList.empty() && G::itemMap.empty() && G::mailInfoMap.empty());
  EXPECT_TRUE(G::medalList.empty() && G::medalMap.empty() && G::followerIdNameMap.empty());
  EXPECT_FALSE(Answers::isRaised(Packet_S2C_CharInfo::kId));
}

}  // namespace
