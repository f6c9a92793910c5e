#include "generals/old_handbook/general_lists.h"
#include "generals/old_handbook/old_handbook_window.h"
#include "host/server/sample.h"
#include "protocol/evaluation.h"
#include "protocol/requests/generals.h"
#include "support/tables.h"
#include "support/window_tour.h"
#include "ui/kit/kit.h"

using generals::CCHandBookView;

TOUR_WINDOWS("src/generals/old_handbook");

TEST(OldHandbook, ThePlayerFindsAGeneralOfAnotherCampAndTagsHim) {
  Robot r;
  r.logIn().open("CCHandBookDialogExt").answered().run(0.3).answered();
  EXPECT_TRUE(r.sees("曹操"));

  r.tapAt({150, 37}).type("huax\n").run(0.3).answered();
  EXPECT_FALSE(r.sees("曹操"));
  EXPECT_TRUE(r.sees("使用率 20%"));
  EXPECT_EQ(r.sent<Packet_C2S_GeneralEvaluateInfo>().generalId, 1704);  // his last stage stands for him
  r.tapTag(1702).answered().run(0.2).snapshot("old_handbook_search");
  EXPECT_EQ(r.sent<Packet_C2S_GeneralEvaluateInfo>().generalId, 1702);

  r.tap("general.handbook.text31").tap("容易获得(33)").tap("general.handbook.text24").answered().run(0.3);
  EXPECT_EQ(r.sent<Packet_C2S_GeneralEvaluateAdd>().generalId, 1702);
  EXPECT_EQ(r.sent<Packet_C2S_GeneralEvaluateAdd>().evaluateId, 7);
  EXPECT_FALSE(catalogue::isOpen("CCEvaluateHandBookDialog"));

  r.tap("general.handbook.text31");
  EXPECT_TRUE(r.sees("容易获得(34)") && r.sees("general.handbook.text26"));
  EXPECT_FALSE(r.sees("general.handbook.text24"));
  r.tap("general.handbook.text25").run(0.1).drag({600, 100}, {600, 400}).run(1).snapshot("old_handbook_values");
  EXPECT_TRUE(r.sees("一次顿悟"));
  EXPECT_TRUE(r.tap("横扫").sees("对一排敌人"));
}

TEST(OldHandbook, TheHotLineRanksTwentyKnownGenerals) {
  Robot r;
  Packet_S2C_GeneralUsedInfo usage;
  usage.pageMark = -1;
  usage.usage.push_back({99999, 500});
  for (u32 id = 1; id <= 25; ++id) usage.usage.push_back({id, id});
  r.open("CCHandBookDialog").answer(usage).run(0.3);
  EXPECT_TRUE(r.sees("使用率 0%"));  // the players are not counted yet

  EXPECT_TRUE(r.answer<Packet_S2C_GeneralUserNum>(u32{200}).run(0.3).sees("使用率 12.5%"));
  r.tap("general.handbook.text28").run(0.1).snapshot("old_handbook_hot_line");
  EXPECT_TRUE(r.sees("12.5%"));
  EXPECT_EQ(r.sent<Packet_C2S_GeneralEvaluateInfo>().generalId, 25);
  EXPECT_EQ(generals::CCHotLineView::getGeneralInfoByGeneralType().size(), 20u);

  r.tapTag(23).answer(usage).run(0.3).answer<Packet_S2C_GeneralUserNum>(u32{100}).run(0.3);
  EXPECT_TRUE(r.sees("25%"));
  EXPECT_EQ(r.sent<Packet_C2S_GeneralEvaluateInfo>().generalId, 23) << "he stays chosen when news come";

  r.tap("general.handbook.text33").run(0.1);
  EXPECT_TRUE(r.find<CCHandBookView>());
}

TEST(OldHandbook, PercentagesDropTrailingZeros) {
  for (auto [rate, text] : {std::pair{0.1234f, "12.34%"}, {0.5f, "50%"}, {0.03333f, "3.33%"}, {1.f, "100%"}})
    EXPECT_EQ(CCHandBookView::addBili(rate), text);
}

TEST(OldHandbook, AGeneralOfManyStagesAndALongWayShowsWhole) {
  constexpr int kFirst = 901, kLast = 907;
  Robot r;
  std::string way, stages;
  for (int sign = 0; sign < 60; ++sign) way += "战";
  for (int id = kFirst; id <= kLast; ++id)
    stages += strf(R"(<General ident="%d" name="x" qualityType="2" accessMethod="%s"/>)", id, way.c_str());
  tables::put(XML_NAME::General, "<G>" + stages + "</G>");
  r.logIn().open("CCHandBookDialog").answered().run(0.3);
  r.find<generals::CCHandBookDialog>()->updateGeneralInfo(kFirst);
  r.run(0.1).snapshot("old_handbook_stages");
  for (const Label* text : r.all<Label>()) {
    if (text->text() != way) continue;
    const auto [width, height] = text->box();
    EXPECT_LE(measureText(way, text->fontSize(), kBoldFont, width).height, height);
  }
  const auto isPanelBelow = [](Sprite* each) { return each->pictureName() == "UI/a/a817_2.png"; };
  const auto sprites = r.all<Sprite>();
  const Rect below = (*std::find_if(sprites.begin(), sprites.end(), isPanelBelow))->worldBox();
  for (const MenuItem* head : r.all<MenuItem>()) {
    if (head->tag() >= kFirst && head->tag() <= kLast) EXPECT_GE(head->worldBox().y, below.top()) << head->tag();
  }
}
