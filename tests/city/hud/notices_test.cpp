#include "city/city_scene.h"
#include "city/hud/marquee.h"
#include "city/hud/medal_notice.h"
#include "fixture.h"
#include "protocol/chat.h"
#include "protocol/medals.h"
#include "protocol/training.h"
#include "state/events.h"

using namespace city;

namespace {

struct Marquee : HudTest {
  void broadcast(std::string text, u32 lifetime = 600, u32 spacing = 0) {
    r.answer<Packet_S2C_BroadMsg>(u32{0}, lifetime, spacing, Str<910>(text));
  }
  CCPublicNoticeMoveLayer* moving() { return r.find<CCPublicNoticeMoveLayer>(); }
  // The notices that start within that time.
  Texts watch(double seconds) {
    Texts started;
    Weak<Node> last;
    for (; seconds > 0; seconds -= 0.25) {
      if (moving() && moving() != last) started.push_back(moving()->m_noticeLabel->text());
      last = moving();
      r.run(0.25, 0.25);
    }
    return started;
  }
};

TEST_F(Marquee, NoticesTakeTurnsUntilTheyExpire) {
  broadcast("a", 35), broadcast("b", 15), broadcast("c", 35);
  arrive(10);
  EXPECT_EQ(watch(34), (Texts{"a", "b", "a", "c"}));
  r.run(3, 0.25);
  EXPECT_FALSE(moving() || r.sees("f68.png"));
}

TEST_F(Marquee, ANoticeWaitsOutItsSpacing) {
  broadcast("a", 600, 60);
  arrive(10);
  EXPECT_EQ(watch(130).size(), 3u);
}

TEST_F(Marquee, TheNextMapGoesOnWhereTheLastStopped) {
  broadcast("a", 600, 60), broadcast("b");
  arrive(10);
  r.run(3, 0.25);
  EXPECT_NEAR(moving()->position().x, 450, 3);
  arrive(10);
  ASSERT_TRUE(moving());
  EXPECT_EQ(moving()->m_noticeLabel->text(), "a");
  EXPECT_NEAR(moving()->position().x, 450, 6);
}

TEST_F(Marquee, ALinkOpensOnlyInsideTheBox) {
  broadcast("<a href='http://127.0.0.1/" + std::string(300, 'x') + "'>" + std::string(500, 'W') + "</a>");
  arrive(10);
  r.run(2, 0.25).tapAt({640, 390});
  EXPECT_EQ(r.java().timesCalled("toPay"), 0);
  r.tapAt({560, 390});
  ASSERT_EQ(r.java().timesCalled("toPay"), 1);
  EXPECT_EQ(r.java().lastTexts("toPay")[0].size(), 199u);
}

TEST_F(HudTest, ARecruitIsAnnouncedLetterByLetter) {
  arrive(10);
  auto recruit = [&](int id) {
    G::addres.generalId = id;
    Answers::shared().raise(Packet_S2C_AddCruitedGenaral::kId);
    r.run(0.35);
  };
  recruit(4711);
  EXPECT_EQ(hud->recruitText, "[]" + gameText("notice.fighting.text7"));
  recruit(1);
  EXPECT_FALSE(r.sees("notice.fighting.text7"));
  EXPECT_TRUE(r.untilSees(hud->recruitText));
  r.snapshot("recruit").tap("c212_1.png");
  EXPECT_FALSE(r.sees("UI/a/a326.png"));
  EXPECT_FALSE(hud->isScheduled(&Hud::recruitTx));
}

TEST_F(HudTest, RewardsThatCameAreToasted) {
  arrive(10);
  G::largessBenifit.benefit1 = 1, G::largessBenifit.benefit2 = 2;
  G::s_activityBroadCast.items = {{1, 1, 30}, {3, 0, 5}};
  G::s_onlineRewardOK.rewardType = 5;
  for (u32 id : {2841, 2913, 2668}) Answers::shared().raise(id);
  poll();
  EXPECT_TRUE(r.sees(gameText("politics.common.text4") + "*2," + gameText("politics.common.text5") + "*1,"));
  EXPECT_TRUE(r.sees(gameText("lucydial.newseven.text4") + "银币*300") && r.sees("军功*5"));
  EXPECT_TRUE(!r.sees("dialog.reward.text2") && Answers::isRaised(Packet_S2C_OnlineRewardOK::kId));
  G::s_onlineRewardOK.rewardType = 1;
  EXPECT_TRUE(poll().sees("dialog.reward.text2"));
}

TEST_F(HudTest, TheAdviceAfterADefeatOpensItsWindow) {
  for (auto [advice, window] : {std::pair{5, "CCTrainDialog"},
                                {1, "CCTrainDialog"},
                                {2, "CCIntensifyDialog z50 tab5"},
                                {3, "CCTechDialog"},
                                {4, "CCFormationDialog"}}) {
    arrive(10);
    EXPECT_FALSE(opened(window));
    G::isBattleFailed = true, G::battleFailedGuideType = advice;
    poll();
    EXPECT_EQ(opened(window), advice != 5);
    EXPECT_FALSE(G::isBattleFailed);
  }
}

struct Medal : HudTest {
  Medal() {
    tables::put(XML_NAME::Medal, R"(<Medals>
        <Medal ident="1" name="勇" icon="Image/xz001.png"><Effects><Effect effectType="11" value="0.05"/></Effects></Medal>
        <Medal ident="2" name="智" icon="x"><Effects><Effect effectType="7" value="300" techId="1"/></Effects></Medal>
        </Medals>)");
  }
  Robot& earn(int id) {
    G::s_getMedal.medalId = id;
    events::post(events::kMedalObtained);
    return r.run(0.1);
  }
};

TEST_F(Medal, ShowsItsEffectAndLeadsToItsPage) {
  arrive(90);
  EXPECT_TRUE(earn(1).sees("+5%") && r.sees("暴击率") && r.sees("xz001.png"));
  r.tap("c52_1.png");
  EXPECT_TRUE(earn(2).sees("+300") && r.sees(")兵力"));
  r.tap("dialog.medal.text19");
  EXPECT_TRUE(opened("CCMedalDialog"));
  EXPECT_FALSE(r.find<CCMedalGetNotice>());
}

TEST_F(Medal, AsksBeforeLeavingAScreenWithoutHud) {
  setBuildingLevel(0, 90);
  earn(1).tap("dialog.medal.text19").tap("cancel");
  EXPECT_FALSE(r.find<CCMedalGetNotice>());
  earn(1).tap("dialog.medal.text19").tap("comfirm").settle().frame();
  EXPECT_TRUE(r.find<CCMainCtiyScene>() && opened("CCMedalDialog"));
}

TEST_F(Medal, OnlyClosesOverTheMedalPage) {
  r.scene()->addChild(make<Node>(), 50, 12181433);
  earn(1).tap("cities.battle.text28");
  EXPECT_FALSE(r.find<CCMedalGetNotice>() || r.asked());
}

TEST_F(Medal, AnUnknownOneLeavesNothingBehind) { EXPECT_FALSE(earn(99).find<CCMedalGetNotice>()); }

}  // namespace
