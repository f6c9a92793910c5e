/*
 * Feeds server messages by id to the handlers and checks what they leave in the G statics, in the
 * Answers flags and among the requests recorded by link. The suite names are aliases of Server, so
 * each test starts from its frozen clock and its player; Medals adds a loaded set of medals. Order
 * inside a test matters, because later messages act on the state that earlier ones left.
 */
#include "protocol/activity_schedule.h"
#include "protocol/daily_rewards.h"
#include "protocol/elite_instance.h"
#include "protocol/master.h"
#include "protocol/medals.h"
#include "protocol/patrol.h"
#include "protocol/tasks.h"
#include "server.h"
#include "state/events.h"

using Master = Server;
using Tasks = Server;
using Elite = Server;
using Patrol = Server;
using Rewards = Server;

TEST_F(Master, OnlyALevelGainedAfterTheLoginShowsTheTip) {
  deliver(3700, u16{5}, 10u);
  deliver(3700, u16{5}, 20u);
  EXPECT_FALSE(G::s_isNeedShowTip);
  EXPECT_TRUE(G::s_isNeedUpdateExp);
  deliver(3700, u16{6}, 0u);
  EXPECT_TRUE(G::s_isNeedShowTip);
}

TEST_F(Tasks, RewardSwapsATaskForItsFollowersAndSortsFinishedOnesFirst) {
  // Finished task 3 leads although it came last; 2 precedes 1, so ids do not decide the order.
  deliverList<u8, TaskInfo>(2397, {{1, 0, 2}, {2, 0, 1}, {3, 1, 2}});
  EXPECT_EQ(column(G::taskInfos, &TaskInfo::taskId), (Ints{3, 2, 1}));
  deliverList<u8, TaskInfo>(2399, {{4, 1, 2}}, u16{3});
  EXPECT_EQ(column(G::taskInfos, &TaskInfo::taskId), (Ints{4, 2, 1}));
  EXPECT_FALSE(G::taskInfoMap.contains(3));
  EXPECT_EQ(G::taskInfoMap.at(4).finished, 1);
}

TEST_F(Tasks, DailyTaskThroughItsDay) {
  const auto& task = G::dayTask;
  deliver(2398, u8{4}, u16{7}, u8{3}, u8{1}, u8{1}, u8{1});
  EXPECT_EQ(G::s_findInfoState[10], 1);
  deliver(2401, u8{1}, u8{9});
  EXPECT_TRUE(took(2401));
  EXPECT_EQ(task.progress, 1);
  // The leading 1 above left the progress at 1; a leading 0 takes it to the target of 3, not to
  // 11.
  deliver(2401, u8{0}, u8{11});
  EXPECT_EQ((Ints{task.progress, task.taskGrade}), (Ints{3, 4}));
  // One of each count is left at the start, so the second round would take an unsigned 0 below
  // zero.
  for (int twice = 0; twice < 2; ++twice) {
    deliver(2402, u16{8}, u8{5});
    deliver(2400, u8{2}, 100u, u8{3}, 50u, u16{9}, u8{6}, u8{2});
  }
  EXPECT_EQ((Ints{task.taskId, task.targetCount, task.progress, task.taskGrade}), (Ints{9, 6, 0, 2}));
  EXPECT_EQ((Ints{task.leftTimes, task.freeRefreshes}), (Ints{0, 0})) << "neither wraps round";
  EXPECT_EQ(G::daylyTaskEtchedRewardValue, 50);
}

TEST_F(Elite, KindsAreKeptApart) {
  deliver(3248, 2u, 3u, 0u, 0u);
  deliver(3248, 6u, 9u, 0u, 0u);
  EXPECT_EQ(G::s_eliteInstaceInfo_id2.attemptsLeft, 3);
  EXPECT_EQ(G::s_eliteInstanceInfo.eliteType, 6u);
  EXPECT_EQ((Ints{G::s_findInfoState[11], G::s_findInfoState[12]}), (Ints{0, 1}));
  deliver(3253, 2u, 0u, 2u);  // two sweeps
  // No 3248 has told of kind 4, so its count must stay at 0.
  deliver(3253, 4u, 0u, 1u);
  EXPECT_EQ(G::s_eliteInstanceInfos[2].attemptsLeft, 1);
  EXPECT_EQ(G::s_eliteInstanceInfos[4].attemptsLeft, 0);
}

TEST_F(Patrol, RedrawsOneChoiceAndGathersNpcs) {
  deliver(2499, 1u, 44u, 0u);
  // Position 3 is none of the three choices: refreshPos notes it, while the 44 stays.
  deliver(2499, 3u, 55u, 0u);
  EXPECT_EQ((Ints{G::patrolInfo.areaId, G::patrolInfo.locationId, G::patrolInfo.personId, G::refreshPos}),
            (Ints{0, 44, 0, 3}));
  deliverList<u32>(2498, std::vector<PatrolNpcInfo>(6, {1, 0, 0}));
  deliver(2502, PatrolNpcInfo{2, 0, 0});
  deliver(2500, 1u, 9u);
  EXPECT_EQ(column(G::patrolNpcInfos, &PatrolNpcInfo::chooseValue), (Ints{9, 0, 0, 0, 0}));
  EXPECT_FALSE(took(2498) || took(2500));
}

TEST_F(Rewards, VitalityIsIndexedByTaskAndTheLaterWins) {
  deliverList<u8, VitalityItem>(2887, {{9, 1}}, skip<u8>(26));
  // The second list replaces the first, so 9 is gone, and task 1 keeps the 5 of its later entry.
  deliverList<u8, VitalityItem>(2887, {{1, 2}, {1, 5}}, skip<u8>(26));
  ASSERT_EQ(G::vitalityOnDo.size(), 1u);
  EXPECT_EQ(G::vitalityOnDo[1]->doneCount, 5);
}

TEST_F(Rewards, TheNextIsAskedForUntilTheLast) {
  deliver(2667, 0u, 3u, 60u);
  deliver(2667, 3u, 4u, 0u);
  deliver(2667, 4u, 5u, 0u);
  clocks::advance(10);
  EXPECT_EQ(G::onceReward.left(), 50);
  EXPECT_EQ(G::loginReward.ident, 4u);
  // Types 0 and 1 each come with two neighbouring values, to meet both sides of their end: seven
  // answers cause three requests.
  for (auto [type, value] : {std::pair{0, 58}, {0, 59}, {1, 19}, {1, 20}, {3, 0}, {4, 0}, {5, 7}})
    deliver(2668, type, value);
  EXPECT_EQ(link.sentIds(), (std::vector<u32>{858, 541, 539}));
  EXPECT_EQ((Ints{G::loginReward.ident, G::s_firstPay.value, G::s_supperFirstPay.value}), (Ints{0, 3, 7}));
}

struct Medals : Server {
  // Medal 1 is worn in slot 2, medal 2 in slot 5; medal 3 is on the shelf.
  Medals() {
    Packet_S2C_MedalInfo all;
    all.firstMedals = {{1, 2, 0}};
    all.secondMedals = {{2, 4, 5}, {3, 1, 0}};
    deliver(2657, all);
  }
  static Ints slots() { return {G::medalMap.at(1)->slot, G::medalMap.at(2)->slot, G::medalMap.at(3)->slot}; }
  using Worn = std::array<i32, 9>;
};

TEST_F(Medals, SwapDisplaceAndComeOff) {
  EXPECT_EQ(column(G::medalList, &MedalInfo::medalId), (Ints{2, 3, 1}));
  // Medal 2 holds slot 5 and moves to the slot that medal 1 leaves. newMedalPos is indexed by slot
  // minus one, so slot 5 shows at index 4.
  deliver(2658, 1u, 5u);
  EXPECT_EQ(slots(), (Ints{5, 2, 0}));
  EXPECT_EQ(G::newMedalPos, (Worn{0, 2, 0, 0, 1}));
  // The low byte of 0x102 is the slot, 2. Its wearer goes to the shelf, as medal 3 has no slot to
  // give in return. Slot 10 lies beyond the nine and changes nothing.
  deliver(2658, 3u, 0x102u);
  deliver(2658, 2u, 10u);
  EXPECT_EQ(slots(), (Ints{5, 0, 2}));
  deliver(2658, 1u, 0u);
  EXPECT_EQ(slots(), (Ints{0, 0, 2}));
  EXPECT_EQ(G::newMedalPos, (Worn{0, 3}));
}

TEST_F(Medals, CombiningOneWithItselfTakesTheOnlyOne) {
  deliver(2660, u16{3}, u16{3}, u16{8});
  deliver(2661, u16{8}, u16{6});
  EXPECT_EQ(column(G::medalList, &MedalInfo::medalId), (Ints{2, 8, 1}));
  EXPECT_FALSE(G::medalMap.contains(3));
  EXPECT_EQ(G::medalMap.at(8)->level, 6);
}

TEST_F(Medals, ANewOneIsAnnouncedAndAllAreReloaded) {
  struct Listener : Object {
    u32 medal = 0;
    // Reads G at the moment of the call, so s_getMedal must be filled before the event goes out.
    void told(Object*) { medal = G::s_getMedal.medalId; }
  } listener;
  notifications::observe(events::kMedalObtained, {&listener, &Listener::told});
  deliver(2659, 12u);
  EXPECT_EQ(listener.medal, 12u);
  EXPECT_EQ(link.timesSent(529), 1);
}
