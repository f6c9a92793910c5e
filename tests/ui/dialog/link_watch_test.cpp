/*
 * Enters each listed scene from the city, cuts the link once its requests are answered, and
 * expects that two seconds later the same scene still runs and shows the notice of the lost link.
 */
#include "support/robot.h"
#include "ui/kit/kit.h"

namespace {

struct LiveScene : testing::TestWithParam<const char*> {};

TEST_P(LiveScene, TellsThatTheLinkIsLost) {
  Robot r;
  r.enterCity();
  go(GetParam(), {.fade = 0});
  r.frame().settle().answered().offline().run(2);
  EXPECT_TRUE(runningSceneIs(GetParam()));
  EXPECT_TRUE(r.sees("notice.socket.error"));
}

INSTANTIATE_TEST_SUITE_P(, LiveScene,
                         testing::Values("CCPlunderSence", "CCKjhdScene", "CCSeaTradeSence", "WarFightBattleFieldScene",
                                         "CCPVPBattleSence"),
                         [](const auto& scene) { return std::string(scene.param); });

}  // namespace
