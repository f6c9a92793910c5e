#include "generals/recruit/candidates_panel.h"
#include "host/server/sample.h"
#include "host/server/samples/family_children.h"
#include "protocol/requests/arena.h"
#include "protocol/requests/equipment.h"
#include "protocol/requests/generals.h"
#include "protocol/training.h"
#include "state/containers.h"
#include "state/generals.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "support/late_answers.h"
#include "support/window_tour.h"
#include "ui/generals/generals_panel.h"
#include "ui/generals/info_column.h"
#include "ui/generals/info_list.h"
#include "ui/kit/catalogue.h"
#include "ui/widgets/text_input.h"

TOUR_WINDOWS("src/generals/recruit");

namespace {

constexpr u32 kCaoCao = 21, kGuoJia = 27;

u32 chosen(Robot& r) { return r.find<generals::NewRecruitePanel>()->selectGeneralId; }

Robot& dismiss(Robot& r, int id) {
  auto isRow = [id](MenuItem* item) { return item->tag() == id && item->ancestor<CCGeneralsPanel>(); };
  const auto buttons = r.buttons();
  return r.tap(*std::find_if(buttons.begin(), buttons.end(), isRow)).tap("dialog.recruit.dismiss");
}

TEST(Recruiting, NeedsAChoiceTheSilverAndRoom) {
  Robot r;
  r.logIn([](Lord& lord) { lord.character.silver = 24'999; }).open("CCRecruitDialog").answered();
  EXPECT_TRUE(r.tap("招募").sees("dialog.recruit.rcruit.error1"));
  EXPECT_TRUE(r.tap("曹操").answered().snapshot("chosen").tap("招募").sees("dialog.recruit.rcruit.error2"));

  r.tell([](Reply& reply) { reply.lord.character.silver = 25'000; }).answer<Packet_S2C_AddGeneralNums>(12);
  EXPECT_TRUE(r.tap("招募").sees("dialog.recruit.dismiss.text4"));
  EXPECT_EQ(r.timesSent<Packet_C2S_RecruitGeneral>(), 0);

  r.tap("comfirm").answer<Packet_S2C_AddGeneralNums>(13);
  r.tap("招募").tap("招募").answered();
  EXPECT_EQ(r.timesSent<Packet_C2S_RecruitGeneral>(), 1);
  EXPECT_TRUE(roster::findListed(kCaoCao));
  EXPECT_EQ(player::silver(), 0);
  EXPECT_TRUE(r.sees("13/13"));
}

TEST(Recruiting, FiltersSearchesAndTurnsPages) {
  Robot r;
  r.logIn([](Lord& lord) { lord.kept<Children>() = {}; }).open("CCRecruitDialog").answered();
  EXPECT_TRUE(r.sees("1/2") && r.sees("张辽") && r.sees("d1369.png")) << "the recommended come first";

  r.tap(r.find<TextFieldTTFDefaultTest>()->field()).type("guoj\n").answered();
  EXPECT_TRUE(r.sees("2/2"));
  EXPECT_EQ(chosen(r), kGuoJia);
  EXPECT_EQ(r.find<CCGeneralInfoPanelNew>()->generalId, kGuoJia);

  r.tap("d359.png");
  EXPECT_EQ(chosen(r), 0u);
  EXPECT_EQ(chosen(r.tap("郭嘉")), kGuoJia) << "a page that did not turn leaves no dead cell";

  const Vec fourthQuality{301 + 330, 320}, fifthQuality{301 + 410, 320};
  EXPECT_TRUE(r.tapAt(fourthQuality).sees("1/1") && r.sees("曹操") && !r.sees("张辽"));
  EXPECT_TRUE(r.tap("dialog.cg.search").toasted("dialog.recruit.error111"));
  EXPECT_TRUE(r.tapAt(fifthQuality).tap("d359.png").sees("1/0"));
  EXPECT_TRUE(r.tapAt(fifthQuality).sees("1/2"));
}

TEST(Recruiting, TheCandidateComesBackToTheCard) {
  Robot r;
  r.logIn().open("CCRecruitDialog").answered().tap("曹操").answered().tap("张飞").tap("曹操").answered();
  EXPECT_EQ(r.find<CCGeneralInfoPanelNew>()->generalId, kCaoCao);
}

TEST(Recruiting, OpensOnTheGeneralItIsGiven) {
  Robot r;
  r.logIn().open("CCRecruitDialog", {.p = jsonOf({{"generalId", kGuoJia}})}).answered();
  EXPECT_EQ(chosen(r), kGuoJia);
  EXPECT_TRUE(r.sees("16000"));
}

TEST(Recruiting, WhoeverHasRisenIsNotOfferedAgain) {
  constexpr u32 kGuanPing = 9, kTwiceRisen = 3210;
  Robot r;
  r.logIn([](Lord& lord) { lord.general(kGuanPing)->generalId = kTwiceRisen; });
  Packet_C2S_GetRecruitGeneral_Ids().send();
  r.answered();
  EXPECT_FALSE(holds(GlobelValue::recruitGeneralList, kGuanPing));
}

TEST(Recruiting, WhomTheArenaHasSoldIsNotOfferedAgain) {
  constexpr u32 kGood = 6;
  Robot r;
  r.logIn([](Lord& lord) { lord.gain(practice::stock::kArenaPoints, 12'000); }).open("CCRecruitDialog").answered();
  ASSERT_TRUE(holds(GlobelValue::recruitGeneralList, kCaoCao));
  Packet_C2S_AthleticsExchangeItem::of(kGood, 1).send();
  r.answered();
  ASSERT_TRUE(roster::findListed(kCaoCao));
  EXPECT_FALSE(holds(GlobelValue::recruitGeneralList, kCaoCao));
}

TEST(Dismissing, SparesTheEquippedAndTheAppointed) {
  Robot r;
  r.logIn([](Lord& lord) {
    lord.generals.resize(3);
    lord.addGeneral(6).appointmentMark = 1;
    for (practice::Item& piece : lord.bag) piece.generalId = piece.generalId == 3 ? 0 : piece.generalId;
  });
  r.open("CCRecruitDialog").answered();
  EXPECT_TRUE(dismiss(r, 6).toasted("generalAppoint.error.dismiss"));
  EXPECT_TRUE(dismiss(r, 1).tap("comfirm").sees("dialog.recruit.dismiss.text3"));
  r.tap("comfirm");
  EXPECT_EQ(r.timesSent<Packet_C2S_DismissGeneral>(), 0);

  dismiss(r, 3).tell([](Reply& reply) {
    reply.lord.mainGeneral = 3;
    reply.lord.general(3)->level = 199;
    reply.general(3);
  });
  r.tap("comfirm").answered();
  EXPECT_EQ(r.sent<Packet_C2S_DismissGeneral>().generalId, 3u) << "he who was named, wherever he stands now";
  EXPECT_FALSE(r.answered().run(0.3).find<CCGeneralInfoPanelNew>()->infoList->visible()) << "nobody is chosen";
  EXPECT_FALSE(roster::findListed(3));
  EXPECT_EQ(r.lord().mainGeneral, 0u) << "who has left duels for him no more";
  EXPECT_TRUE(r.sees("3/20") && r.sees("张飞"));
}

TEST(Dismissing, WhoIsTakenBackIsWhoHeWas) {
  constexpr u32 kRisenLiuBei = 3201;
  Robot r;
  r.logIn([](Lord& lord) {
    lord.generals.clear();
    lord.addGeneral(3);
    SGeneralInfo& liuBei = lord.addGeneral(kRisenLiuBei, 90);
    liuBei.trainLeftSeconds = 600;
    liuBei.eliteForceId = 1;
    lord.character.trainingCount = 1;
  });
  dismiss(r.open("CCRecruitDialog").answered(), kRisenLiuBei).tap("comfirm").answered();
  EXPECT_FALSE(roster::findListed(kRisenLiuBei));
  EXPECT_FALSE(holds(GlobelValue::recruitGeneralList, 1u)) << "he has risen";
  r.open("CCRecruitDialog", {.p = jsonOf({{"generalId", kRisenLiuBei}})}).answered().tap("招募").answered();
  const SGeneralInfo* back = roster::findListed(kRisenLiuBei);
  ASSERT_TRUE(back);
  EXPECT_EQ(back->level, 90);
  EXPECT_EQ(back->eliteForceId, 0u) << "another may command it by now";
  r.tell([](Reply& reply) { EXPECT_EQ(reply.lord.character.trainingCount, 0); });
}

TEST(Dismissing, WaitsUntilItIsKnownWhoIsEquipped) {
  Robot r;
  r.withhold<Packet_C2S_EquipmentLoadAll>().logIn().open("CCRecruitDialog").run(0.5).tap("张飞");
  EXPECT_FALSE(r.tap("dialog.recruit.dismiss").asked());
  answersCome<Packet_C2S_EquipmentLoadAll>(r).tap("dialog.recruit.dismiss").tap("comfirm");
  EXPECT_TRUE(r.sees("dialog.recruit.dismiss.text3"));
}

TEST(Recruiting, WhoJoinsAboveTheChosenOneTakesNotHisPlace) {
  Robot r;
  r.logIn().open("CCRecruitDialog").answered().tap("张飞").answered().tap("曹操").answered();
  r.tap("dialog.recruit.rcruit").answered().run(0.3);
  EXPECT_TRUE(roster::findListed(21));
  EXPECT_EQ(r.find<CCGeneralsPanel>()->selectGeneralId, 3u);
  EXPECT_EQ(r.find<CCGeneralInfoPanelNew>()->generalId, 3u) << "below the card stands the button that dismisses him";
}

TEST(Dismissing, LeavesTheCandidateOnTheCard) {
  Robot r;
  r.logIn([](Lord& lord) { lord.bag.clear(); }).open("CCRecruitDialog").answered();
  r.tap("张飞").tap("曹操").answered().tap("dialog.recruit.dismiss").tap("comfirm").answered().run(0.3);
  ASSERT_FALSE(roster::findListed(3));
  EXPECT_EQ(chosen(r), kCaoCao);
  EXPECT_EQ(r.find<CCGeneralInfoPanelNew>()->generalId, kCaoCao) << "for whom he has made room";
}

TEST(Recruiting, TheChosenCandidateStaysChosenWhileOthersComeAndGo) {
  Robot r;
  r.logIn().open("CCRecruitDialog", {.p = jsonOf({{"generalId", kGuoJia}})}).answered();
  const u32 newcomer = GlobelValue::recruitGeneralList.front();
  std::erase(GlobelValue::recruitGeneralList, newcomer);
  r.answer<Packet_S2C_AddCruitedGenaral>(newcomer).run(1.1);
  EXPECT_EQ(chosen(r), kGuoJia);
  EXPECT_TRUE(r.sees("16000"));
  r.tap("dialog.recruit.rcruit").answered().run(0.3);
  EXPECT_TRUE(roster::findListed(kGuoJia));
  EXPECT_EQ(chosen(r), 0u);
  EXPECT_FALSE(r.sees("16000")) << "nobody is on offer";
}

TEST(Recruiting, WhomTheTavernBringsOnceMoreStandsThereOnce) {
  Robot r;
  r.logIn().open("CCRecruitDialog").answered();
  const auto candidates = GlobelValue::recruitGeneralList;
  r.answer<Packet_S2C_AddCruitedGenaral>(candidates.front());
  EXPECT_EQ(GlobelValue::recruitGeneralList, candidates);
}

TEST(Recruiting, ATapOnWhoHasJustMovedUpChoosesNobody) {
  constexpr Vec kSecondCell{508, 204};
  Robot r;
  r.logIn().open("CCRecruitDialog").answered().tap("曹操").answered();
  r.tap("dialog.recruit.rcruit").answered().press(kSecondCell).lift();
  EXPECT_EQ(chosen(r), 0u);
  EXPECT_NE(chosen(r.run(0.6).tapAt(kSecondCell)), 0u);
}

TEST(Recruiting, NewsOfHisOwnGeneralLeaveTheCandidateOnTheCard) {
  Robot r;
  r.logIn().open("CCRecruitDialog").answered().tap("曹操").answered();
  r.tell([](Reply& reply) { reply.general(3); }).run(0.2);
  EXPECT_EQ(r.find<CCGeneralInfoPanelNew>()->generalId, kCaoCao);
  EXPECT_EQ(r.tap("张飞").find<CCGeneralInfoPanelNew>()->generalId, 3u);
}

}  // namespace
