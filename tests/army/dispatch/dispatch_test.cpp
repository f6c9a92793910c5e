#include "army/dispatch/dispatch_window.h"
#include "army/dispatch/task_list.h"
#include "army/dispatch/task_pieces.h"
#include "config/lookups/store_lookups.h"
#include "host/server/sample.h"
#include "protocol/requests/generals.h"
#include "protocol/requests/military_office.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "support/late_answers.h"
#include "support/own_city.h"
#include "support/window_tour.h"

TOUR_WINDOWS("src/army/dispatch");

using army::CMilitaryDispatch;

namespace {

Robot& openTasks(Robot& r) { return r.logIn().open("CMilitaryDispatchBase").answered(); }

void giveTasks(Robot& r, std::vector<SingleDispatchTask> tasks) {
  r.answer<Packet_S2C_ExtraMilitaryMasionDispatchList>(u32{0}, u32{0}, list16(tasks)).frame();
}

SingleDispatchTask running(u32 id, i64 seconds) {
  return {.taskId = id,
          .quality = 1,
          .kind = 1,
          .state = CMilitaryMgr::kRunning,
          .endTime = u32(player::serverNow() + seconds)};
}

SingleDispatchTask asking(std::vector<u32> types) {
  SingleDispatchTask task{.taskId = 1, .quality = u32(types.size()), .kind = 1};
  for (size_t i = 0; i < types.size(); ++i) task.slots[i].soldierType = types[i];
  return task;
}

Robot& tapCell(Robot& r, int index) { return r.tapAt({408 + 107 * (index % 4), 357 - 87 * (index / 4)}); }

}  // namespace

TEST(Dispatch, SendsFourGeneralsOutAndCollectsTheReward) {
  Robot r;
  // One who leads two types of soldier would meet two needs alone.
  r.logIn([](Lord& lord) {
    for (auto& general : lord.generals) general.soldierId2 = general.activeSoldierId = general.soldierId1;
  });
  r.enterCity().tapBuilding(player::kMilitaryOffice).tap("派遣").answered();
  r.tap("MilitaryDispatch.getReward").answered().tapTag(1).tap("MilitaryDispatch.chooseGeneral.qucik");
  EXPECT_TRUE(r.snapshot("chosen").sees("奖励比例100%"));
  r.tap("MilitaryDispatch.chooseGeneral.start").answered().snapshot("sent");
  const auto party = r.sent<Packet_C2S_ExtraMilitaryMasionDispatch>().generalIds;
  EXPECT_EQ(std::count_if(party.begin(), party.end(), [](u32 id) { return id && military().getHasDispatched(id); }), 4);

  const int books = military().materialsOwned(63);
  r.run(61, 0.25).tap("MilitaryDispatch.getReward").answered();
  const int paid = int(army::materialPaid(100));
  EXPECT_TRUE(r.toasted(strf("兵书*%d", paid)));
  EXPECT_EQ(military().materialsOwned(63), books + paid);
  EXPECT_FALSE(military().getHasDispatched(party[3]));
}

TEST(Dispatch, WhoCanPayForOneNewTaskOnlyKeepsThemAll) {
  Robot r;
  r.logIn([](Lord& lord) { lord.character.gold = 7; });
  const auto tasks = [&r] {
    Packet_C2S_ExtraMilitaryMasionDispatchList().send();
    r.answered();
    std::vector<u32> ids;
    for (const SingleDispatchTask& task : military().tasks) ids.push_back(task.taskId);
    return ids;
  };
  const auto before = tasks();
  Packet_C2S_ExtraTrainMilitaryMasionFluhsTask().send();
  EXPECT_EQ(tasks(), before);
}

TEST(Dispatch, ATaskOfItsQualityFollowsTheOneThatWasCollected) {
  Robot r;
  const auto qualities = [] {
    std::multiset<u32> all;
    for (const auto& task : military().tasks) {
      if (task.state != CMilitaryMgr::kCollected) all.insert(task.quality);
    }
    return all;
  };
  openTasks(r);
  const auto before = qualities();
  r.tap("MilitaryDispatch.getReward").answered();
  EXPECT_EQ(qualities(), before);
}

TEST(Dispatch, PaysTheShareThatTheChoiceHasNamed) {
  Robot r;
  openTasks(r).tapTag(1).tap("MilitaryDispatch.chooseGeneral.qucik");
  EXPECT_TRUE(r.sees("奖励比例100%"));
  EXPECT_TRUE(r.tap("MilitaryDispatch.chooseGeneral.start").answered().run(0.1).sees("奖励比例100%"));
}

TEST(Dispatch, TheOfficesLevelAddsToTheMaterialsPaid) {
  for (auto [level, paid] : {std::pair{0, 250}, {3, 250}, {4, 251}, {200, 300}}) {
    setBuildingLevel(player::kMilitaryOffice, level);
    EXPECT_EQ(army::materialPaid(250), paid) << level;
  }
}

TEST(Dispatch, TwoTasksOfOneKindEachCountDown) {
  Robot r;
  giveTasks(openTasks(r), {running(1, 100), running(2, 200)});
  EXPECT_TRUE(r.untilSees("0:01:35"));
  EXPECT_TRUE(r.sees("0:03:15"));
}

TEST(Dispatch, ATaskThatEndsWhileGeneralsAreChosenShowsItsRewardAfterwards) {
  Robot r;
  giveTasks(openTasks(r), {asking({1}), running(2, 3)});
  r.tap("MilitaryDispatch.Diapatch1").run(5).tap("c272");
  EXPECT_TRUE(r.untilSees("MilitaryDispatch.getReward", 2));
}

TEST(Dispatch, AWishIsMadeOnlyOnTheOpenPanelAndOnlyIfItIsNew) {
  Robot r;
  const Vec gold{138, 317};
  openTasks(r).tapAt(gold);
  EXPECT_EQ(r.timesSent<Packet_C2S_ExtraTrainMilitaryMasionWish>(), 0);
  for (int i = 0; i < 2; ++i) r.tap("c501").snapshot("wishes").tapAt(gold).answered();
  EXPECT_EQ(military().wishedItem, 73);
  EXPECT_EQ(r.timesSent<Packet_C2S_ExtraTrainMilitaryMasionWish>(), 1);

  // Back before the answer: it stays at what the server knows.
  r.withhold<Packet_C2S_ExtraTrainMilitaryMasionWish>().tap("c501").tapAt(gold - Vec{77, 77}).tap("c501").tapAt(gold);
  EXPECT_TRUE(r.answer<Packet_S2C_ExtraMilitaryMasionRewardWish>(u32{1}, u32{74}).run(0.1).sees("木符"));
}

TEST(Dispatch, NewTasksCostGoldAndTheBestOneIsAskedAbout) {
  Robot r;
  EXPECT_TRUE(openTasks(r).tap("MilitaryDispatch.refreshTasks").sees("10黄金"));
  EXPECT_TRUE(r.tap("c206_1.png").tap("comfirm").sees("MilitaryDispatch.refreshTasks.notice.quality"));
  r.tap("comfirm").answered();
  giveTasks(r, {asking({1})});
  r.withhold<Packet_C2S_ExtraTrainMilitaryMasionFluhsTask>();
  for (int i = 0; i < 2; ++i) r.tap("MilitaryDispatch.refreshTasks");
  EXPECT_EQ(r.timesSent<Packet_C2S_ExtraTrainMilitaryMasionFluhsTask>(), 2);
}

TEST(Dispatch, ASecondQuickTapPaysForNoTasksUnseen) {
  Robot r;
  openTasks(r).tap("MilitaryDispatch.refreshTasks").tap("c206_1.png").tap("comfirm").tap("comfirm").answered();
  giveTasks(r, {asking({1})});
  r.run(1).forgetSent().withhold<Packet_C2S_ExtraTrainMilitaryMasionFluhsTask>();
  constexpr Vec kRefresh{490, 40};
  for (int tap = 0; tap < 2; ++tap) {
    r.press(kRefresh).lift();
    giveTasks(r, {asking({2})});
    r.run(0.1);
  }
  EXPECT_EQ(r.timesSent<Packet_C2S_ExtraTrainMilitaryMasionFluhsTask>(), 1);
}

TEST(Dispatch, EachTypeOfAGeneralMeetsOneNeedAndSlotsKeepTheirGaps) {
  Robot r;
  giveTasks(openTasks(r), {asking({2, 2, 3})});
  for (auto [cell, first, second] : {std::tuple{0, 1, 1}, {1, 2, 5}, {2, 2, 3}}) {
    GlobelValue::generalList[cell]->soldierId1 = first;
    GlobelValue::generalList[cell]->soldierId2 = second;
  }
  tapCell(r.tap("MilitaryDispatch.Diapatch1"), 0).tap("MilitaryDispatch.chooseGeneral.start");
  EXPECT_TRUE(r.toasted("MilitaryDispatch.chooseGeneral.soldier.notenough"));
  EXPECT_TRUE(r.tap("MilitaryDispatch.chooseGeneral.qucik").sees("奖励比例100%"));
  EXPECT_TRUE(tapCell(tapCell(r, 0), 1).sees("奖励比例66%"));
  r.tap("MilitaryDispatch.chooseGeneral.start");
  EXPECT_EQ(r.sent<Packet_C2S_ExtraMilitaryMasionDispatch>().generalIds,
            (std::array<u32, 4>{0, GlobelValue::generalList[2]->generalId, 0, 0}));
}

TEST(Dispatch, TheActionsWithoutAButtonWork) {
  Robot r;
  auto* page = openTasks(r).find<CMilitaryDispatch>();
  page->ItemMultiCallback(2);
  page->ItemMenuCallback(CMilitaryDispatch::kCollectAll);
  EXPECT_TRUE(r.frame().sees("150黄金领取5倍"));
  const i64 gold = player::gold();
  EXPECT_FALSE(r.tap("comfirm").answered().sees("MilitaryDispatch.getReward"));
  EXPECT_EQ(player::gold(), gold - 150);
  EXPECT_TRUE(r.toasted(strf("兵书*%d", 5 * int(army::materialPaid(25)))));

  r.find<army::CMilitaryDispatchList>()->ItemBackCallback(2);
  r.frame().tap("comfirm").answered();
  EXPECT_FALSE(military().getHasDispatched(11));
  page->ItemMenuCallback(CMilitaryDispatch::kDispatchAll);
  EXPECT_FALSE(r.answered().sees("MilitaryDispatch.Diapatch1"));
}

TEST(Dispatch, TheListOfTasksKeepsItsPlace) {
  Robot r;
  std::vector<SingleDispatchTask> tasks;
  for (u32 id = 1; id <= 8; ++id) tasks.push_back(running(id, 100 * id));
  giveTasks(openTasks(r), tasks);
  r.drag({400, 100}, {400, 300}).run(1);
  const auto* list = r.find<army::CMilitaryDispatchList>();
  const float before = list->contentOffset().y;
  giveTasks(r, tasks);
  EXPECT_EQ(list->contentOffset().y, before);
  giveTasks(r, {tasks[0], tasks[1]});
  EXPECT_TRUE(r.frame().sees("0:01:3"));
}

TEST(Dispatch, ATaskIsSentOffOnce) {
  Robot r;
  giveTasks(openTasks(r), {asking({1})});
  r.withhold<Packet_C2S_ExtraMilitaryMasionDispatch>().withhold<Packet_C2S_ExtraMilitaryMasionDispatchList>();
  r.tap("MilitaryDispatch.Diapatch1");
  r.tap("MilitaryDispatch.chooseGeneral.qucik").tap("MilitaryDispatch.chooseGeneral.start").run(0.6);
  EXPECT_EQ(r.timesSent<Packet_C2S_ExtraMilitaryMasionDispatch>(), 1);
  EXPECT_FALSE(r.tap("MilitaryDispatch.Diapatch1").sees("MilitaryDispatch.chooseGeneral.qucik"));
}

TEST(Dispatch, WhoRisesWhileHeIsOutStaysOut) {
  constexpr u32 kGeneral = 4;
  Robot r;
  openTasks(r);
  Packet_C2S_ExtraMilitaryMasionDispatch::of(1u, std::array{kGeneral, 0u, 0u, 0u}).send();
  Packet_C2S_GeneralEpiphany::of(kGeneral).send();
  Packet_C2S_ExtraMilitaryMasionDispatchList().send();
  r.answered();
  EXPECT_TRUE(military().getHasDispatched(StoreLookups::getGeneralInfo(kGeneral).integer("nextId")));
}

TEST(Dispatch, WhoHasJustBeenSentOffIsNotOfferedAgain) {
  Robot r;
  openTasks(r).withhold<Packet_C2S_ExtraMilitaryMasionDispatchList>().tapTag(1);
  r.tap("MilitaryDispatch.chooseGeneral.qucik").tap("MilitaryDispatch.chooseGeneral.start").run(0.2).tapTag(3);
  EXPECT_FALSE(r.sees("MilitaryDispatch.chooseGeneral.qucik")) << "the tasks are on their way";
  answersCome<Packet_C2S_ExtraMilitaryMasionDispatchList>(r).tapTag(3);
  EXPECT_TRUE(r.sees("MilitaryDispatch.in.dispatch"));
}

TEST(Dispatch, WhoCantPayForNewTasksIsTold) {
  Robot r;
  openTasks(r);
  GlobelValue::charInfo.gold = 4;
  r.tap("MilitaryDispatch.refreshTasks").tap("comfirm");
  if (r.asked()) r.tap("comfirm");
  EXPECT_TRUE(r.toasted("goldNotEnough"));
  EXPECT_EQ(r.timesSent<Packet_C2S_ExtraTrainMilitaryMasionFluhsTask>(), 0);
}

TEST(Dispatch, WhoWantsNoQuestionIsToldWhatNewTasksCost) {
  Robot r;
  openTasks(r);
  CMilitaryDispatch::not_OK_RefreshTask = true;
  giveTasks(r, {asking({1}), asking({2}), asking({3})});
  EXPECT_TRUE(r.tap("MilitaryDispatch.refreshTasks").toasted("刷新任务花费15"));
}
