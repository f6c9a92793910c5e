#include "config/fight_power.h"
#include "host/server/reply.h"
#include "host_window.h"
#include "protocol/ranking.h"
#include "protocol/requests/chat.h"
#include "protocol/requests/generals.h"
#include "support/tables.h"
#include "ui/generals/info_card.h"
#include "ui/generals/info_column.h"
#include "ui/generals/info_list.h"
#include "ui/generals/skill_pop_up.h"

using namespace Protocol;
using practice::Lord;

namespace {

CCGeneralInfoPanelNew* showCard(Robot& r, bool restricted = false) {
  auto* window = make<HostWindow>();
  auto* card = window->add(make<CCGeneralInfoPanelNew>(false, window, restricted), {143, 11}, 5);
  window->generals->setInfoPanel(card);
  r.show(window->listing({1, 2, 3, 4, 5})).run(0.6);
  return card;
}

TEST(NewerCard, AddsUpHisAttributesAndKeepsNoneOfThemForAStranger) {
  Robot r;
  r.logIn([](Lord& lord) {
    lord.general(1)->leader = 700;
    lord.general(1)->tavernAttrPoints = {0, 0, 20, 0};
    lord.general(1)->skillLevel = 57;
  });
  GlobelValue::rankPowerAtriInfo.horseEffect27 = 3;
  auto* card = showCard(r);
  r.snapshot("newer_card");
  EXPECT_TRUE(r.sees("738")) << "with 15 of his links";
  EXPECT_EQ(std::ranges::count(r.texts(), "57"), 1);

  card->updateGeneralInfo(30, false, nullptr);
  EXPECT_EQ(std::ranges::count(r.texts(), "57"), 0);
  EXPECT_FALSE(r.sees("eq9"));
}

TEST(NewerCard, ShowsHimOffInAChannel) {
  Robot r;
  r.logIn();
  showCard(r);
  r.tap("关羽").tap("eq9").snapshot("show_area").tap("chat.country");
  EXPECT_EQ(r.sent<Packet_C2S_ShowGeneral>().channel, 2);
  EXPECT_EQ(r.sent<Packet_C2S_ShowGeneral>().generalId, 2u);
  EXPECT_FALSE(r.sees("chat.showgenerals"));
  EXPECT_FALSE(catalogue::isOpen("CGeneralExtraAttrLayer"));
}

TEST(NewerCard, LeadsToHisOtherWindowsAndPointsAtTheLinksBelow) {
  Robot r;
  r.logIn();
  const std::pair<const char*, const char*> kWays[] = {{"c242_1.png", "CCThirdEpiphqnyDialog"},
                                                       {"dialog.general.skillUpGrade", "GeneralSkillUpgradePanel"}};
  for (const auto& [button, window] : kWays) {
    showCard(r);
    r.tap(button).answered();
    EXPECT_TRUE(catalogue::isOpen(window)) << window;
    director().replaceAllScenes(make<Scene>());
    r.settle();
  }

  auto* card = showCard(r);

  EXPECT_TRUE(r.sees("d1249.png"));
  card->infoList->setContentOffset({});
  r.run(0.6).tap("general.link.text06");
  EXPECT_FALSE(r.sees("d1249.png"));
  EXPECT_TRUE(catalogue::isOpen("CCGeneralLinkPanle"));
  EXPECT_TRUE(r.answered().run(0.2).sees(std::to_string(FightPower::getGeneralForceById(card->generalId))))
      << "with what the links add";
}

TEST(NewerCard, OffersNeitherLinksNorUpgradesToARestrictedHost) {
  Robot r;
  r.logIn();
  auto* list = showCard(r, CCGeneralInfoPanelNew::kRestricted)->infoList;
  const Vec top = list->contentOffset();
  r.drag({220, 60}, {220, 200}).run(1);
  EXPECT_EQ(list->contentOffset(), top);
  EXPECT_FALSE(r.sees("d1249.png")) << "it would point at nothing";
  EXPECT_FALSE(r.sees("dialog.general.skillUpGrade"));
}

TEST(NewerCard, ShowsTheGrowthInAShopWhileTheHeadIsPressed) {
  Robot r;
  r.logIn();
  auto* window = make<HostWindow>();
  auto* card = window->add(make<CCGeneralInfoPanelNew>(CCGeneralInfoPanelNew::Exchange::Points), {128, 79});
  card->updateGeneralInfo(2, false, nullptr);
  r.show(window).press({708, 300}).snapshot("exchange_card");
  EXPECT_TRUE(r.sees("1.9"));
  EXPECT_FALSE(r.lift().sees("1.9"));
}

TEST(NewerCard, ADemonstrationOfHisSkillClosesTheWindow) {
  Robot r;
  r.logIn();
  Weak<Node> window = showCard(r)->parent();
  r.tap("破军").tapAt({780, 100});
  EXPECT_FALSE(r.find<CCSkillInfoDialog>());

  r.tap("破军").tap("dialog.general.showSkill100").answered().run(0.2);
  EXPECT_EQ(r.sent<Packet_C2S_GeneralBattleDemo>().demonstrationLevel, 100u);
  EXPECT_FALSE(window);
}

TEST(OlderCard, WorksOutHisFiguresAndThoseOfAStranger) {
  Robot r;
  r.logIn([](Lord& lord) {
    lord.general(1)->reincarnationTimes = 2;
    lord.general(1)->tavernAttrPoints = {0, 0, 500, 0};
    lord.general(1)->appointmentMark = 1;
  });
  auto* window = make<HostWindow>();
  auto* card = window->add(make<CCGeneralInfoPanel>(false, nullptr), {633, 53});
  window->generals->setInfoPanel(card);
  r.show(window->listing({1})).tap("c242_1.png");
  EXPECT_TRUE(r.sees("585"));  // 82 + 2 x 1.6 + 500
  EXPECT_TRUE(r.toasted("generalAppoint.error.dunwu"));

  r.press({713, 94}).snapshot("older_card");
  for (const Label* text : r.all<Label>()) {
    if (text->visibleWithAncestors() && text->text().find("伤害") != std::string::npos)
      EXPECT_LE(text->worldBox().right(), 1280);
  }
  EXPECT_TRUE(r.sees("伤害"));
  EXPECT_FALSE(r.lift().sees("伤害"));

  card->showGeneral(1, 30, "·改", 1, 2, 3, -1, -1, 7, 0);
  EXPECT_TRUE(r.sees("刘备·改30级"));
  EXPECT_TRUE(r.sees("0/720"));  // 140 + 29 x 20
  EXPECT_TRUE(r.sees("7级"));
  card->showGeneral150(2, 2, 40, {}, "", 0, 0, 9, 0);  // a link without its bonuses
  EXPECT_TRUE(r.sees("98"));
  EXPECT_FALSE(r.sees("7级"));
}

TEST(NewerCard, TheNextGeneralIsNotShownOffAsTheOneBefore) {
  Robot r;
  r.logIn();
  showCard(r);
  r.tap("关羽").tap("eq9").tap("刘备");
  EXPECT_FALSE(r.sees("chat.showgenerals"));
  r.tap("eq9").tap("chat.country");
  EXPECT_EQ(r.sent<Packet_C2S_ShowGeneral>().generalId, 1u);
}

TEST(NewerCard, ADragFromALineScrollsAndOpensNothing) {
  Robot r;
  r.logIn();
  auto* list = showCard(r)->infoList;
  const Vec top = list->contentOffset();
  r.drag({260, 195}, {260, 315}).run(1);
  EXPECT_NE(list->contentOffset(), top);
  EXPECT_FALSE(catalogue::isOpen("CGeneralExtraAttrLayer"));
}

TEST(OlderCard, WrapsALongSkill) {
  Robot r;
  std::string text;
  for (int sign = 0; sign < 70; ++sign) text += "焰";
  tables::put(XML_NAME::Skill, R"(<S><Skill ident="1" name="x" tooltip=")" + text + R"("/></S>)");
  r.logIn();
  auto* window = make<HostWindow>();
  window->generals->setInfoPanel(window->add(make<CCGeneralInfoPanel>(false, nullptr), {633, 53}));
  r.show(window->listing({1})).press({713, 94});
  ASSERT_TRUE(r.sees(text));
  for (const Label* each : r.all<Label>()) {
    if (each->text() == text) EXPECT_LE(each->worldBox().right(), 1280);
  }
}

}  // namespace
