#include "battle/challenge/challenge_battle.h"
#include "battle/verdict.h"
#include "engine/notifications.h"
#include "support/report_service.h"
#include "support/window_tour.h"
#include "ui/kit/kit.h"
#include "ui/kit/replay.h"

using namespace battle;

TOUR_WINDOWS("src/battle/challenge");

namespace {

constexpr char kClose[] = "d629.png", kSkip[] = "d611.png", kReplay[] = "d628.png", kSend[] = "d714.png";

struct Challenge : testing::Test {
  void open(const ChallengeBattle& report, Json::Value p = {}) {
    playReport({.id = service.put(report), .kind = Replay::Challenge, .p = p});
    layer = CChallengeBattleSence::challengeBattleLayer;
    ASSERT_TRUE(r.untilSees(kSkip));
  }
  void expectEnd(const std::string& effect, const std::string& leftHealth, const std::string& rightHealth) {
    ASSERT_TRUE(r.until([&] { return layer->endEffect; }, 120));
    EXPECT_TRUE(r.run(1).sees(kReplay));
    EXPECT_TRUE(layer->endEffect->pictureName().starts_with(effect)) << layer->endEffect->pictureName();
    EXPECT_EQ(layer->leftHealthLabel->text(), leftHealth);
    EXPECT_EQ(layer->rightHealthLabel->text(), rightHealth);
  }
  static ChallengeBattle exchange(u32 healthA, u32 healthB, std::vector<BattleAction> blows) {
    ChallengeBattle report = reports::challenge(1, healthA, healthB);
    report.actions = std::move(blows);
    return report;
  }

  Robot r;
  ReportService service;
  Weak<CChallengeBattleSence> layer;
};

TEST_F(Challenge, MadeReportsEndWithTheirResult) {
  for (unsigned seed = 1; seed <= 20; ++seed) {
    const ChallengeBattle report = reports::challenge(seed);
    i64 health[] = {1000, 1000};
    for (size_t i = 0; i < report.actions.size(); ++i) health[1 - i % 2] -= report.actions[i].value;
    auto shown = [&](int side) { return std::to_string(std::max<i64>(health[side], 0)) + "/1000"; };
    open(report);
    if (seed == 1) r.run(0.5).snapshot("challenge1").run(1.6).snapshot("challenge2");
    expectEnd(report.result == kBattleWon ? kVictoryEffect : kDefeatEffect, shown(0), shown(1));
    if (seed == 1) r.tap(kSend).snapshot("challenge3");
  }
  EXPECT_EQ(r.all<CChallengeBattleSence>().size(), 1u);
}

TEST_F(Challenge, SkippingAtAnyMomentGivesTheSameEnd) {
  open(exchange(100, 100, {{1, 10}, {2, 90}, {200, 20}, {3, 5}, {5, 500}}));
  for (double moment : {0.1, 1.1, 1.4, 1.75, 2.0, 3.5}) {
    SCOPED_TRACE(moment);
    r.run(moment).tap(kSkip);
    expectEnd(kVictoryEffect, "5/100", "0/100");
    EXPECT_EQ(layer->roundLabel->text(), "3");
    r.tap(kReplay).frame();
    EXPECT_EQ(layer->rightBar->scaleX(), 1);
    EXPECT_FALSE(layer->endEffect || r.sees(kSend));
  }
}

TEST_F(Challenge, OddReportsEndToo) {
  open(exchange(100, 100, {}));
  expectEnd(kDefeatEffect, "100/100", "100/100");
  open(exchange(0, 0, {{1, 0}}));
  expectEnd(kBothFallenEffect, "0/0", "0/0");
  open(exchange(10, 10, {{1, 4000000000}, {1, 10}}));
  expectEnd(kVictoryEffect, "0/10", "0/10");
}

TEST_F(Challenge, TellsItsOpenerAndKeepsTouchesFromTheSceneBelow) {
  int closed = 0, tapsBelow = 0;
  notifications::observe("closed", {r.scene(), [&] { ++closed; }});
  button(addMenuTo(r.scene()), {.looks = "c47", .at = {300, 200}}, {r.scene(), [&] { ++tapsBelow; }});
  open(exchange(10, 10, {{1, 10}}), jsonOf({{"notice", "rank 3"},
                                            {"noticeColour", "0x00ff00"},
                                            {"closeNotification", "closed"},
                                            {"backImagePath", "UI/a/a371.png"}}));
  r.tapAt({200, 133});
  EXPECT_TRUE(r.sees("UI/a/a371.png"));
  EXPECT_TRUE(r.untilSees("rank 3"));
  r.tap(kClose).frame();
  EXPECT_EQ(closed, 1);
  EXPECT_EQ(tapsBelow, 0);
  EXPECT_FALSE(layer || CChallengeBattleSence::challengeBattleLayer);
}

TEST_F(Challenge, AMissingReportOrAStalledServerLetsThePlayerOut) {
  int closed = 0;
  notifications::observe("closed", {r.scene(), [&] { ++closed; }});
  playReport({.id = "262b607700057", .kind = Replay::Challenge, .p = jsonOf({{"closeNotification", "closed"}})});
  ASSERT_TRUE(r.untilSees("battle.download.error"));
  EXPECT_FALSE(r.tap("comfirm").find<CChallengeBattleSence>());
  EXPECT_EQ(closed, 1) << "the opener has more to show";

  service.hold();
  playReport({.id = service.put(reports::challenge()), .kind = Replay::Challenge});
  r.run(0.3).tap(kClose);
  service.release();
  EXPECT_FALSE(r.run(0.5).find<CChallengeBattleSence>());
}

}  // namespace
