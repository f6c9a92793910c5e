#include "engine/label.h"
#include "host/server/sample.h"
#include "protocol/requests/activities.h"
#include "support/tables.h"
#include "support/window_tour.h"

TOUR_WINDOWS("src/activity/offers");

TEST(Offers, MayCostGold) {
  Robot r;
  tables::put(XML_NAME::BuiltIn, R"(<R><BuiltIn ident="1">
      <Rank ident="1" costType="2" rank="10" total="5"><Reward costType="1" value="1"/></Rank></BuiltIn></R>)");
  r.logIn().open("CCActivityDialog").answered().run(0.2).tapAt({711, 340}).answered();
  EXPECT_EQ(r.timesSent<Packet_C2S_DrawActivityReward>(), 1);
}

TEST(Offers, TheTasksThatPayDoubleAreNamed) {
  Robot r;
  EXPECT_FALSE(r.logIn().open("CCActivityDialog").answered().run(0.2).sees("*2")) << "none do";
  tables::put(XML_NAME::BuiltIn, R"(<R><BuiltIn ident="1"><Double taskType="1" double="2"/></BuiltIn></R>)");
  EXPECT_TRUE(r.open("CCActivityDialog").answered().run(0.2).sees("征战*2"));
}

TEST(Offers, ALongDescriptionEndsAboveTheTimeThatIsLeft) {
  Robot r;
  std::string words;
  for (int i = 0; i < 12; ++i) words += "活动期间征收银币翻倍，";
  tables::put(XML_NAME::BuiltIn, R"(<R><BuiltIn ident="1" name="x"><Content>)" + words + "</Content></BuiltIn></R>");
  r.logIn().open("CCActivityDialog").answered().run(0.2).snapshot("offers_words");
  const auto labels = r.all<Label>();
  const auto found = std::ranges::find(labels, words, &Label::text);
  ASSERT_NE(found, labels.end());
  EXPECT_LE((*found)->height(), 140);
}

TEST(Offers, AreDrawnWhileTheyLastAndCanBePaid) {
  Robot r;
  r.logIn([](Lord& lord) { lord.character.merit = 99; }).open("CCActivityDialog").answered().run(0.2);
  const auto draw = [&](int row) -> Robot& { return r.tapAt({711, 340 - 90 * row}).answered(); };
  EXPECT_TRUE(draw(0).toasted("军功不足"));
  EXPECT_TRUE(draw(1).toasted("获得黄金*20") && r.sees("0/1"));
  draw(1);
  EXPECT_EQ(r.timesSent<Packet_C2S_DrawActivityReward>(), 1);
}

TEST(Offers, TheNextTapMeetsTheSameOne) {
  Robot r;
  std::string offers;
  for (int i = 1; i <= 8; ++i)
    offers += strf(R"(<Rank ident="%d" costType="1" rank="10" total="5"><Reward costType="2" value="1"/></Rank>)", i);
  tables::put(XML_NAME::BuiltIn, R"(<R><BuiltIn ident="1">)" + offers + "</BuiltIn></R>");
  r.logIn().open("CCActivityDialog").answered().run(0.3);
  for (int i = 0; i < 2; ++i) r.drag({600, 100}, {600, 400}).run(1);
  for (int i = 0; i < 2; ++i) r.tapAt({711, 90}).answered().run(3);
  const auto sent = r.allSent<Packet_C2S_DrawActivityReward>();
  ASSERT_EQ(sent.size(), 2u);
  EXPECT_EQ(sent[0].offerId, sent[1].offerId);
}
