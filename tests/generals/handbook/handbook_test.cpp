#include "city/hud/hud.h"
#include "generals/handbook/evaluations.h"
#include "host/server/sample.h"
#include "protocol/requests/generals.h"
#include "state/player.h"
#include "support/tables.h"
#include "support/window_tour.h"
#include "ui/kit/kit.h"
#include "ui/widgets/text_input.h"

TOUR_WINDOWS("src/generals/handbook");

namespace {

constexpr char kPage[] = "CCNewHandBookFormationEvaluateLayer", kWriter[] = "CCNewHandBookMakeEvaluateLayer";
constexpr Vec kSearchBox{580, 340}, kFourthCamp{380, 340}, kFirstPraise{700, 230}, kWriteButton{690, 365};

Packet_S2C_FormationEvaluateRequestBack commentsOf(u32 hot, int count, u32 total = 0) {
  Packet_S2C_FormationEvaluateRequestBack page;
  page.hotCount = hot;
  page.total = total;
  for (int i = 0; i < count; ++i) page.comments.push_back({(i64{1} << 32) + i, 5, 0, "writer", strf("text%d", i)});
  return page;
}

Robot& openUnansweredPage(Robot& r) { return r.logIn().withhold<Packet_C2S_RequestFormationEvaluate>().open(kPage); }

}  // namespace

TEST(Handbook, ThePlayerLooksUpAGeneralAndEvaluatesAFormation) {
  Robot r;
  r.enterCity().find<city::CCGamePublicWidget>()->handBookItem->setVisible(true);  // the HUD keeps it hidden
  r.run(1).tap("f236.png").answered().run(1).snapshot("handbook_grid");
  EXPECT_TRUE(r.sees("曹操"));

  r.tapAt(kFourthCamp).run(0.5);
  EXPECT_TRUE(r.sees("神吕布"));
  r.tapAt(kSearchBox).type("xiong\n").tap("newhandbook.text8").run(0.5);
  EXPECT_FALSE(r.sees("神吕布"));
  EXPECT_TRUE(r.sees("20.00%"));  // his four stages together

  r.tap("华雄");
  EXPECT_TRUE(r.sees("破军") && r.sees("酒馆招募") && r.sees("骑将（骑兵、骑兵）"));
  r.tap("d1028_4.png");
  EXPECT_TRUE(r.sees("箭雨") && r.sees("三次顿悟") && r.sees("96"));
  r.tapAt({60, 240});
  EXPECT_FALSE(r.sees("箭雨"));

  r.tap("newhandbook.text3").snapshot("handbook_formations").tapAt({540, 270});
  EXPECT_TRUE(r.sees("适合初入乱世"));
  r.tap("newhandbook.formation5").tapAt({680, 270}).answered();
  r.tap("newhandbook.evaluate2").tapAt(kScreenCentre).type("名不虚传\n").tap("newhandbook.evaluate8").answered();
  EXPECT_FALSE(catalogue::isOpen(kWriter));
  EXPECT_TRUE(r.sees("名不虚传"));
  EXPECT_TRUE(r.tap("newhandbook.evaluate2").toasted("newhandbook.evaluate10"));

  r.tapAt(kFirstPraise).answered();
  EXPECT_TRUE(r.sees("d1120_2.png") && r.sees("80"));
  EXPECT_EQ(r.sent<Packet_C2S_PraiseFormationEvaluate>().evaluationId, 7);
  EXPECT_EQ(r.sent<Packet_C2S_PraiseFormationEvaluate>().formationId, 3u * player::country() - 2);
}

TEST(Handbook, AHiddenPageTakesNoTouches) {
  Robot r;
  r.logIn().open("CCNewHandBookDialog").answered().run(1).tap("newhandbook.text3").tapAt(kSearchBox);
  EXPECT_FALSE(r.find<TextFieldTTFDefaultTest>()->isKeyboardOn);

  r.tap("newhandbook.text2").tapAt({680, 270});
  EXPECT_FALSE(catalogue::isOpen(kPage));
  EXPECT_TRUE(catalogue::isOpen("CCNewHandBookGeneralLayer"));
}

TEST(Handbook, LateStatisticsTurnNoPageBack) {
  Robot r;
  r.logIn().withhold<Packet_C2S_GeneralUsedInfo>().open("CCNewHandBookDialog").tap("newhandbook.text3");
  Packet_S2C_GeneralUsedInfo usage;
  usage.pageMark = -1;
  r.answer(usage).answer<Packet_S2C_GeneralUserNum>(u32{200}).run(0.5);
  EXPECT_TRUE(r.sees("newhandbook.formation4"));
  EXPECT_FALSE(r.sees("曹操"));
  EXPECT_TRUE(r.tap("newhandbook.text2").sees("曹操"));
}

TEST(Handbook, AGeneralHasNoUsersBeforeTheyAreCounted) {
  Robot r;
  EXPECT_TRUE(r.open("CCNewHandBookGeneralLayer").sees("0.00%"));
}

TEST(Handbook, ASkillIsDescribedWithItsFigures) {
  Robot r;
  r.logIn().open("CCNewHandBookDialog").answered();
  std::string skills, growths;
  for (int id = 1; id <= 20; ++id) {
    skills += strf(R"(<Skill ident="%d" name="x" tooltip="提高{1}点"/>)", id);
    growths +=
        strf(R"(<Skill skillId="%d"><Effect effectId="1"><Level value1="1"/><Level value1="2"/></Effect></Skill>)", id);
  }
  tables::put(XML_NAME::Skill, "<S>" + skills + "</S>");
  tables::put(XML_NAME::SkillUpgrade, "<S>" + growths + "</S>");
  EXPECT_TRUE(r.open("CCNewHandBookGeneralLayer").sees("提高0点"));
}

TEST(FormationEvaluations, TheLastSlotShowsTheFirstThatIsNotHot) {
  const struct {
    u32 hot;
    int count;
    std::string shown;
  } kCases[] = {{2, 4, "012"}, {3, 3, "012"}, {4, 6, "0124"}, {0, 2, "0"}, {3, 1, "0"}, {1, 0, ""}};
  Robot r;
  openUnansweredPage(r);
  for (const auto& c : kCases) {
    r.find<generals::CCNewHandBookFormationEvaluateLayer>()->RequestInfo();
    r.answer(commentsOf(c.hot, c.count)).run(0.1);
    std::string shown;
    for (int i = 0; i < 6; ++i) shown += r.sees(strf("text%d", i)) ? std::to_string(i) : "";
    EXPECT_EQ(shown, c.shown) << c.hot << " hot of " << c.count;
  }
}

TEST(FormationEvaluations, TheFullListIsCollectedAndThePageBelowFollows) {
  Robot r;
  openUnansweredPage(r).tap("newhandbook.evaluate3");
  EXPECT_FALSE(r.sees("newhandbook.evaluate5"));  // the page's own answer is out

  r.answer(commentsOf(3, 4)).run(0.1).forgetSent().tap("newhandbook.evaluate3");
  for (int count : {5, 5, 2}) r.answer(commentsOf(0, count, 12)).run(0.1);
  std::vector<u32> starts;
  for (const auto& request : r.allSent<Packet_C2S_RequestFormationEvaluate>()) starts.push_back(request.start);
  EXPECT_EQ(starts, (std::vector<u32>{1, 6, 11}));

  EXPECT_TRUE(r.tapAt({620, 265}).sees("d1120_2.png"));
  EXPECT_EQ(r.sent<Packet_C2S_PraiseFormationEvaluate>().evaluationId, (i64{1} << 32) + 1);
  EXPECT_FALSE(r.tapAt({620, 265}).sees("d1120_2.png"));

  r.forgetSent().tapAt({730, 445}).run(0.1);
  EXPECT_EQ(r.timesSent<Packet_C2S_RequestFormationEvaluate>(), 1) << "the page follows what was praised";
  r.tapAt(kFirstPraise);
  EXPECT_EQ(r.sent<Packet_C2S_PraiseFormationEvaluate>().evaluationId, i64{1} << 32);
  EXPECT_TRUE(r.sees("text2") && r.sees("text3"));
}

TEST(FormationEvaluations, WritingIsModalAndRefusesLongTexts) {
  Robot r;
  r.logIn().open(kPage).answered().tapAt(kWriteButton).tapAt(kWriteButton);
  EXPECT_EQ(r.all<TextFieldTTFDefaultTest>().size(), 1u);

  auto* input = r.find<TextFieldTTFDefaultTest>();
  input->setText(std::string(151, 'a'));
  EXPECT_TRUE(r.tap("newhandbook.evaluate8").sees("newhandbook.evaluate9"));
  EXPECT_EQ(r.timesSent<Packet_C2S_FormationEvaluate>(), 0);
  input->setText(std::string(150, 'a'));
  r.tap("comfirm").tap("newhandbook.evaluate8");
  EXPECT_EQ(std::string(r.sent<Packet_C2S_FormationEvaluate>().text), std::string(150, 'a'));
}

TEST(FormationEvaluations, ASmallCityMayNotWrite) {
  Robot r;
  EXPECT_TRUE(r.open(kPage).tap("newhandbook.evaluate2").toasted("newhandbook.evaluate11"));
}

TEST(FormationEvaluations, OneThatHeHasEvaluatedLeavesTheNextFree) {
  Robot r;
  auto done = commentsOf(0, 1);
  done.evaluated = 1;
  EXPECT_TRUE(
      openUnansweredPage(r).answer(done).run(0.1).tap("newhandbook.evaluate2").toasted("newhandbook.evaluate10"));
  r.tap("c52_1.png").run(0.1).open(kPage, {.p = jsonOf({{"formationId", 2}})}).tap("newhandbook.evaluate2");
  EXPECT_TRUE(catalogue::isOpen(kWriter));
}
