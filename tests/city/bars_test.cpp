#include "city/hud/hud.h"
#include "city/money_bar.h"
#include "city/tool_bar.h"
#include "net/web/game_http.h"
#include "protocol/country.h"
#include "protocol/new_world.h"
#include "state/new_world_data.h"
#include "tests/city/town.h"
#include "ui/kit/pieces.h"
#include "ui/widgets/builders.h"

using namespace city;

using Bar = MainToolsBarBottom;

namespace {

struct Bars : Town {
  template <class T>
  T* show(T* bar) {
    auto* holder = make<Layer>();
    fitToScreen(holder);
    holder->addChild(bar);
    r.show(holder);
    return bar;
  }
  std::vector<int> shownItems(Bar* bar) {
    std::vector<int> ids;
    for (int id = 1; id <= Bar::kHomeQuarters; ++id) {
      if (bar->item(id)->visible()) ids.push_back(id);
    }
    return ids;
  }
};

TEST_F(Bars, ItemsComeWithTheLevelAndCloseUp) {
  setBuildingLevel(0, 1);
  Bar* bar = show(Bar::create(0, true));
  EXPECT_EQ(shownItems(bar), (std::vector{1, 2, 3, 4, 5, 7, 10}));
  EXPECT_EQ(bar->item(Bar::kChat)->position(), Vec(243, 88));
  setBuildingLevel(0, 120);
  bar->updateMenuBar1();
  EXPECT_EQ(shownItems(bar).size(), 14u);
  EXPECT_EQ(bar->item(Bar::kHomeQuarters)->position(), Vec(619, 172));
}

TEST_F(Bars, TheArrowFoldsAndUnfoldsAndIsDeafMeanwhile) {
  Bar* bar = show(Bar::create(0, true));
  const auto all = shownItems(bar);
  r.tap(bar->item(Bar::kArrow)).tapAt(r.placeOf(bar->item(Bar::kArrow))).run(0.6);
  EXPECT_TRUE(shownItems(bar).empty());
  r.tap("f71.png").run(0.6);
  EXPECT_EQ(shownItems(bar), all);
  EXPECT_EQ(bar->item(Bar::kCity)->position(), Vec(619, 88));
}

TEST_F(Bars, FoldingDuringAnUnfoldingWins) {
  Bar* bar = show(Bar::create(0, false));
  bar->openMenu();
  r.run(0.3);
  bar->closeMenu();
  r.run(1);
  EXPECT_TRUE(shownItems(bar).empty());
  r.tap(bar->item(Bar::kArrow));
  EXPECT_TRUE(bar->isOpen());
}

TEST_F(Bars, EachItemLeadsToItsFeature) {
  setBuildingLevel(0, 120);
  const std::pair<int, const char*> cases[] = {{2, "CampaginDialog z255"},
                                               {3, "CCMainTaskDialog z50 tab26"},
                                               {4, "CCGeneralDialog z50 tab13"},
                                               {5, "CCIntensifyDialog z50 tab5"},
                                               {6, "CCTechDialog z50 tab7"},
                                               {7, "CCChatDialog z55"},
                                               {8, "CCCropsGroupWorldDialog z50 tab22"},
                                               {9, "CCPoliticsBackLayer z50"},
                                               {10, "CCSysDialog z50"},
                                               {11, "CAreaScene scene"},
                                               {12, "CWorldScene scene"},
                                               {13, "CResourceScene scene"},
                                               {14, "SeraglioSence scene"}};
  for (auto [id, opens] : cases) {
    Bar* bar = show(Bar::create(0, true));
    r.tap(bar->item(id));
    Answers::shared().raise(Protocol::Packet_S2C_LoadMainInfo::kId);
    r.frame().settle();
    EXPECT_EQ(windows.opened(), opens);
  }
  Bar* inLegionWorld = show(Bar::create(1, true));
  NewWorldData::newWorld_status.status = 3;
  r.forgetSent().tap(inLegionWorld->item(Bar::kGuild)).tap(inLegionWorld->item(Bar::kWorldMap));
  EXPECT_EQ(windows.opened(), "NewWorldLegionLayer z255");
  EXPECT_EQ(r.sentIds(), std::vector<u32>{2000});
}

TEST_F(Bars, TheHomeQuartersHintFollowsTheServer) {
  setBuildingLevel(0, 120);
  const MenuItem* home = show(Bar::create(0, true))->item(Bar::kHomeQuarters);
  for (bool hint : {true, false}) {
    r.answer<Protocol::Packet_S2C_RedPointTip>(u32{0}, u32{hint});
    EXPECT_EQ(home->childByTag(UiBuilders::kRedPointTag)->visible(), hint);
  }
}

TEST_F(Bars, MoneyFlashesOnAChangeAndTheRowFollows) {
  auto* bar = show(MyMoneyWidget::create());
  r.run(0.1);
  EXPECT_EQ(bar->goldLabel->colour(), kYellow);
  const float before = bar->silverLabel->position().x;
  GlobelValue::charInfo.gold = 1'000'000;
  GlobelValue::charInfo.silver += i64{1} << 32;
  r.run(0.1);
  EXPECT_TRUE(r.sees("5294967296"));
  EXPECT_GT(bar->silverLabel->position().x, before);
  EXPECT_NE(bar->silverLabel->colour(), kWhite);
  r.run(0.5);
  EXPECT_EQ(bar->goldLabel->colour(), kYellow);
  EXPECT_EQ(bar->silverLabel->colour(), kWhite);

  director().pushScene(make<Scene>());
  r.run(0.1);
  GlobelValue::charInfo.gold = 777;
  director().popScene();
  EXPECT_TRUE(r.run(0.1).sees("777")) << "back from a battle";
}

TEST_F(Bars, TheVipButtonStopsGlowingOnceTapped) {
  CCGamePublicWidget::isShowVip = true;
  auto* bar = show(MyMoneyWidget::create());
  bar->setPosition({90, 465});
  r.frame().tap("V0").frame();
  EXPECT_EQ(windows.opened(), "CVIPPay z255");
  EXPECT_FALSE(bar->vipGlow->visible());
}

TEST_F(Bars, MinorsMaySpendOnlyUpToTheirLimit) {
  show(MyMoneyWidget::create())->setPosition({90, 465});
  auto& person = CCGameHttp::m_authInfo;
  for (auto [rules, age, spent, refusal] : {std::array{0, 5, 999, 0},
                                            {1, 7, 0, 3},
                                            {1, 8, 199, 0},
                                            {1, 8, 200, 4},
                                            {1, 16, 399, 0},
                                            {1, 17, 400, 5},
                                            {1, 18, 9999, 0}}) {
    person.xzflag = rules;
    person.age = age;
    person.authInfo = spent;
    const size_t calls = r.java().calls().size();
    r.tap("public.layer.charge");
    EXPECT_EQ(windows.opened().empty() ? 0 : jsonInt(windows.parameters(), "kind"), refusal) << age;
    EXPECT_EQ(r.java().calls().size() > calls, refusal == 0) << age;
  }
}

}  // namespace
