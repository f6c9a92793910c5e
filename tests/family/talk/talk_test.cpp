#include "family/talk/beauty.h"
#include "host/server/sample.h"
#include "protocol/children.h"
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
