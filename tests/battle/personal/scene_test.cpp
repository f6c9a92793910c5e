#include "engine/audio.h"
#include "net/my_thread.h"
#include "state/globel_value.h"
#include "support/report_service.h"
#include "support/window_tour.h"
#include "ui/kit/replay.h"
#include "watching.h"

TOUR_WINDOWS("src/battle/personal");

class ReplayScene : public Watching {
 protected:
  struct Opener : Object {
    std::vector<int> results;
  };

  void play(const std::string& id, const std::string& host = "") {
    playReport(
        {.id = id, .host = host, .onResult = {&opener, [this](int result) { opener.results.push_back(result); }}});
    r.frame();
  }
  bool starts() {
    return r.until([&] { return (field = r.find<CCPersonerBattleLayer>()) && field->isPlaying; });
  }
  bool hasLeft() { return r.settle().frame().scene() == home; }

  ReportService service;
  Opener opener;
  Scene* home = r.scene();
};

TEST_F(ReplayScene, DownloadsPlaysAndTellsItsOpenerTheResult) {
  play(service.put(fight({.result = kBattleWon})));
  EXPECT_TRUE(r.sees("battle.download"));
  ASSERT_TRUE(starts());
  EXPECT_EQ(audio::currentMusic(), "Sound/zhandou.mp3");
  EXPECT_EQ(GlobelValue::s_BattleResult, 1);

  field->isOpenTX = false;
  r.back().back();
  EXPECT_TRUE(opener.results.empty());
  r.tap("cancel");
  EXPECT_FALSE(r.asked());
  r.back().tap("comfirm");
  EXPECT_TRUE(hasLeft());
  EXPECT_EQ(opener.results, std::vector{3});
  EXPECT_FALSE(GlobelValue::isOpenTX);
}

TEST_F(ReplayScene, AFailedOrStalledDownloadCanBeLeft) {
  GlobelValue::s_isHasResItem = false;  // for this battle
  play("nothing there");
  ASSERT_TRUE(r.untilSees("battle.download.error"));
  r.snapshot("failure").tap("battle.menuitem.exit");
  EXPECT_TRUE(hasLeft());
  EXPECT_TRUE(GlobelValue::s_isHasResItem) << "the next one can be skipped";

  service.hold();
  play(service.put(fight()));
  r.back();
  EXPECT_TRUE(hasLeft());
  EXPECT_EQ(opener.results, (std::vector{-1, -1}));
}

TEST_F(ReplayScene, AReplayOverAnotherLeavesItItsReportAndHost) {
  MyThread::REPORT_SEA_IP = "elsewhere";
  play(service.put(fight({.result = kBattleLost})));
  ASSERT_TRUE(starts());
  play(service.put(fight({.result = kBattleWon})), "localhost");
  ASSERT_TRUE(starts());
  EXPECT_EQ(service.last().header("host"), strf("localhost:%d", service.port()));
  r.back().tap("comfirm").settle().frame();
  EXPECT_EQ(MyThread::REPORT_SEA_IP, service.host());

  ASSERT_TRUE(ends(0.1));
  r.tap(r.find<BattleResultDialog>()->exitItem);
  EXPECT_TRUE(hasLeft());
  EXPECT_EQ(opener.results, (std::vector{3, 4}));
  EXPECT_EQ(MyThread::REPORT_SEA_IP, "elsewhere");
}

TEST_F(ReplayScene, ABattleIdNamesItsFileAndAGroupBattleKeepsItsMusic) {
  service.answer("/BattleReport/262b60/262b607700057.dat", {bytes(fight())});
  MyThread::isInGroupBattle = true;
  audio::playMusic("group.mp3", true);
  BattleHelper::getInstance()->startPersonalBattle(0x1A2B3C4D00050007, "127.0.0.1");
  ASSERT_TRUE(starts());
  EXPECT_EQ(audio::currentMusic(), "group.mp3");
}

TEST_F(ReplayScene, WhatPlayedBeforeIsBackAfterwards) {
  for (const char* before : {"city.mp3", ""}) {
    *before ? audio::playMusic(before, true) : audio::stopMusic();
    play(service.put(fight()));
    ASSERT_TRUE(starts());
    play(service.put(fight()));  // one over another
    ASSERT_TRUE(starts());
    goBack();
    r.settle().frame();
    EXPECT_EQ(audio::currentMusic(), "Sound/zhandou.mp3");
    goBack();
    ASSERT_TRUE(hasLeft());
    EXPECT_EQ(audio::currentMusic(), before);
  }
}

TEST_F(ReplayScene, ALookUpIsReportedToTheForum) {
  playReport({.id = service.put(fight()), .lookup = true, .lookupId = "4711"});
  ASSERT_TRUE(starts());
  EXPECT_TRUE(r.until([&] { return (service.last().target + service.last().body).find("4711") != std::string::npos; }));
}

TEST_F(ReplayScene, AReportInHandIsTakenOrOnlyBorrowed) {
  PersonalBattleData duelOfAGroup = fight();
  push(make<CCPersonerBattleScene>(&duelOfAGroup));
  ASSERT_TRUE(starts());
  EXPECT_EQ(audio::currentMusic(), "");
  goBack();
  ASSERT_TRUE(hasLeft());

  GlobelValue::data = new PersonalBattleData(duelOfAGroup);
  playReport({.downloaded = true});
  ASSERT_TRUE(starts());
  EXPECT_FALSE(GlobelValue::data);
  EXPECT_TRUE(service.requests().empty());
}

TEST_F(ReplayScene, TheKindOfBattleChoosesTheBackground) {
  const struct {
    u8 type, subKind;
    u32 stageId;
    const char* name;
  } cases[] = {{1, 1, 0, "zc001"},    {7, 1, 0, "zc021"},  {8, 1, 999, "zc001"}, {1, 2, 0, "zc001"},
               {3, 0, 9999, "zc012"}, {10, 0, 2, "zc028"}, {22, 0, 0, "zc050"},  {11, 0, 0, "zc001"}};
  for (const auto& each : cases) {
    PersonalBattleData report = duel().end();
    std::tie(report.type, report.subKind, report.stageId) = std::tie(each.type, each.subKind, each.stageId);
    open(report);
    EXPECT_EQ(field->backSprite->pictureName(), each.name + std::string(".png")) << int(each.type);
  }
}
