#include "family/talk/beauty.h"
#include "host/server/samples/family_home.h"
#include "protocol/children.h"
#include "protocol/requests/family.h"
#include "state/globel_value.h"
#include "support/window_tour.h"
#include "ui/kit/kit.h"

namespace {

using G = GlobelValue;

void greetAndHaveChildren(Robot& r, const std::string& = "") {
  Packet_S2C_BosomFriendSendWelcome welcome;
  welcome.greeterId = 99;
  welcome.welcomes = {99, 100};
  r.answer(welcome);
  G::generalSchoolChildren.children = {{.name = "阿斗", .sex = 1, .stage = 2, .skillId = 7},
                                       {.name = "阿香", .slot = 5, .stage = 7, .occupationType = 1}};
}

}  // namespace

TOUR_WINDOWS("src/family/harem", .prepare = greetAndHaveChildren);

TEST(Harem, ShowsOnlyTheWaysThatAreOpenAndTellsOfABirthOnce) {
  Robot r;
  r.logIn([](Lord& lord) {
    lord.kept<Home>() = {};
    lord.levels[0] = 159;
  });
  G::generalSchoolChildren.children = {{.birthSecondsLeft = 86400}};
  r.open("SeraglioSence").settle().answered();
  EXPECT_TRUE(r.sees("还有 2 个季节"));
  r.snapshot("birth_notice").tap("c52_1.png");
  EXPECT_TRUE(r.sees("horse.info.text00"));
  for (const char* way : {"d857_1.png", "d857_2.png", "d857_4.png"}) EXPECT_FALSE(r.sees(way)) << way;

  for (const auto& [wife, child] : {std::pair{6u, 0u}, {0u, 1u}, {0u, 0u}}) {
    r.answer<Packet_S2C_BosomFriendSysInfo>(wife, child).run(1.1);
    EXPECT_EQ(bool(r.sees("d857_1.png")), wife || child);
    EXPECT_EQ(bool(r.sees("d857_2.png")), bool(child));
  }
  G::upForceFlag = 1;
  r.open("SeraglioSence").settle().answered().run(1.6).answered();
  EXPECT_FALSE(r.sees("还有 2 个季节"));
  EXPECT_TRUE(catalogue::isOpen("AttributeDialog"));
}

TEST(Greeting, WaitsUnseenForTheServerAndLetsAnotherBeautyBeChosen) {
  Robot r;
  r.enterCity().tell([](Reply& reply) { reply.kept<Home>().intimates = {99, 100}; });
  Packet_C2S_BosomFriendInfo().send();
  EXPECT_FALSE(r.answered().sees("a1238.png"));
  greetAndHaveChildren(r);
  r.run(0.2).tap("c487_1.png").tapTag(100).tap("c272_1.png");
  EXPECT_EQ(r.sent<Packet_C2S_BosomFriendSetWelcome>().beautyId, 100u);
  r.open("BeautyWelcomeSetLayer").run(0.2).tapTag(99).tap("c272_1.png");
  EXPECT_EQ(r.sent<Packet_C2S_BosomFriendSetWelcome>().beautyId, 99u) << "he has thought better of it";

  r.answer(Packet_S2C_BosomFriendSendWelcome()).open("RedBeautyWelcomeLayer").run(0.2).snapshot("plain_greeting");
  EXPECT_TRUE(r.sees("WJ896.jpg"));
  EXPECT_FALSE(r.tapAt({400, 240}).sees("WJ896.jpg"));
}

TEST(Greeting, IsThatOfTheFamousBeautyWhomHeHasChosen) {
  constexpr u32 kFirst = family::kFirstFamousBeauty, kSecond = kFirst + 1;
  Robot r;
  r.logIn([](Lord& lord) {
    Home& home = lord.kept<Home>();
    for (u32 id : {kFirst, kSecond}) home.loves[id].level = 20, home.intimates.push_back(id);
    home.greeterId = kSecond;
  });
  EXPECT_EQ(GlobelValue::s_bosomFriendSendWelcome.greeterId, kSecond);
  EXPECT_EQ(GlobelValue::s_bosomFriendSendWelcome.welcomes.size(), 2u);
}

TEST(ChildSkillItem, IsNotSpentOnAChildWhoHasTheSkill) {
  Robot r;
  greetAndHaveChildren(r.logIn().withhold<Packet_C2S_GeneralSchoolAwakeInfo>());
  r.open("CChildSkillItemDialog").tapTag(0).tap("c68_1.png");
  EXPECT_TRUE(r.toasted("childskillitem.notice1"));

  Packet_S2C_GeneralSchoolAwakeInfo awakening;
  awakening.skills = {7};
  r.tapTag(1).tap("c68_1.png").answer(awakening).run(0.1);
  EXPECT_EQ(r.sent<Packet_C2S_GeneralSchoolAwakeInfo>().childSlot, 5u);
  EXPECT_EQ(r.timesSent<Packet_C2S_RedChildUseItem>(), 0);

  r.tap("c68_1.png").answer(Packet_S2C_GeneralSchoolAwakeInfo()).run(0.1).answered();
  EXPECT_EQ(r.sent<Packet_C2S_RedChildUseItem>().childIndex, 1u);
  EXPECT_FALSE(catalogue::isOpen("CChildSkillItemDialog"));
}
