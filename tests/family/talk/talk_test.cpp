#include "family/talk/beauty.h"
#include "family/talk/many_gifts.h"
#include "family/talk/talk_fees.h"
#include "family/talk/talk_screen.h"
#include "host/server/sample.h"
#include "protocol/beauties.h"
#include "protocol/children.h"
#include "protocol/master.h"
#include "protocol/requests/family.h"
#include "state/globel_value.h"
#include "support/tables.h"
#include "support/window_tour.h"
#include "ui/kit/catalogue.h"

using namespace family;

namespace {

void haveFamily(Robot& r, const std::string& = "") {
  Packet_C2S_BosomFriendNpcInfo().send();
  r.answered();
  GlobelValue::generalSchoolChildren.children = {{.name = "阿斗", .sex = 1}, {.name = "阿理", .sex = 1}};
}

}  // namespace

TOUR_WINDOWS("src/family/talk", .prepare = haveFamily);

TEST(Intimacy, GrowsThroughLevelsAndStopsWhereTheTableEnds) {
  Robot r;
  const Beauty beauty(5);  // level n costs 10 n + 40
  const struct {
    Intimacy from;
    i64 gain;
    int level;
    i64 points;
  } cases[] = {{{15, 170}, 29, 15, 199}, {{15, 170}, 30, 16, 0}, {{15, 170}, 245, 17, 5}, {{50, 0}, 9999, 50, 9999}};
  for (const auto& each : cases) {
    const Intimacy grown = beauty.grown(each.from, each.gain);
    EXPECT_EQ(std::pair(grown.level, grown.points), std::pair(each.level, each.points)) << each.gain;
  }
}

TEST(Talks, TheTenthOfADayIsTheLastFreeOne) {
  Robot r;
  int talks = 0;
  for (const auto& [used, made] : {std::pair{9u, 1}, {10u, 1}}) {
    GlobelValue::bosomFriendInfo.talksUsed = used;
    payForTalk(r.scene(), talkFee(), [&] { ++talks; });
    EXPECT_EQ(talks, made) << used;
  }
  EXPECT_TRUE(r.asked());
}

TEST(ManyGifts, AreOfferedUpToTheTopLevel) {
  Robot r;
  const Beauty beauty(5);
  tables::put(XML_NAME::WomanLevel, strf(R"(<T><Effect level="179" levelType="%d" exp="100"/>
      <Effect level="180" levelType="%d" exp="150"/></T>)",
                                         beauty.quality(), beauty.quality()));
  tables::put(XML_NAME::Famous, R"(<T><Famous ident="2" name="g" icon="x" famousType="0" effect="40"/></T>)");
  beauty.store({178, 30});
  for (const auto& [owned, most] : {std::pair{10u, 6}, {4u, 4}}) {
    GlobelValue::bosomFriendFamousInfo.famous = {{2, owned}};
    EXPECT_EQ(make<OneKeySendGiftLayer>(nullptr, beauty)->getGiftMaxCount(), most);
  }
}

TEST(Intimates, ATalentOfTheLordMakesRoomForMore) {
  for (const auto& [level, room] : {std::pair{4, 6}, {5, 7}, {14, 8}}) {
    GlobelValue::s_loadMasterInfo.skills = {{.skillType = 39, .skillCount = u16(level)}};
    EXPECT_EQ(BeatyTalkLayer::getTotalBosomFNNum(), room) << level;
  }
}

TEST(LinkedCards, TakeAnyNumbers) {
  Robot r;
  for (const char* card : {"WifeInfoLayer", "FriendInfoLayer"}) {
    EXPECT_EQ(makeWindow(card, {.p = jsonOf({{"id", 777}})}), nullptr);
    r.open(card, {.p = jsonOf({{"id", 1}, {"level", 99999}, {"happy", -5}})});
    EXPECT_TRUE(r.sees("180"));
    r.tap("c52_1.png");
    EXPECT_FALSE(catalogue::isOpen(card));
  }
}

TEST(ChildFaces, AFaceIsWornOnlyOnce) {
  Robot r;
  tables::put(XML_NAME::General,
              R"(<General><General ident="9001" type="6" qualityType="2" icon="General/son.png"/></General>)");
  haveFamily(r.logIn());
  auto& children = GlobelValue::generalSchoolChildren.children;
  r.open("SendGiftLayer", {.p = jsonOf({{"child", 0}})}).tap("wifeandson.choosePre");
  EXPECT_TRUE(r.toasted("wifeandson.nonoitce7"));
  r.tapAt({365, 321}).tap("wifeandson.choosePre").answered();
  EXPECT_EQ(children[0].generalId, r.sent<Packet_C2S_GeneralSchoolChildHead>().headId);
  EXPECT_EQ(children[0].stage, 4u);

  r.open("SendGiftLayer", {.p = jsonOf({{"child", 1}})}).tapAt({365, 321}).tap("wifeandson.choosePre");
  EXPECT_TRUE(r.toasted("wifeandson.chooseHead.error1"));
  EXPECT_EQ(r.timesSent<Packet_C2S_GeneralSchoolChildHead>(), 1);
}
