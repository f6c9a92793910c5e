/*
 * Tries the common window bases with Page, an empty subclass: the row of tabs, replacing one
 * window by another, closing and recording. A tab row is read back as a list of menu ids, so a
 * test can compare order, gaps and choice in one go. Which tabs appear depends on the row passed,
 * the current id and the MainCityDialogConfig table, which some tests replace before they build a
 * page.
 */
#include "ui/dialog/window_bases.h"

#include "protocol/requests/generals.h"
#include "state/globel_value.h"
#include "state/window_statics.h"
#include "support/robot.h"
#include "support/tables.h"
#include "ui/dialog/tabs.h"
#include "ui/kit/kit.h"

namespace {

using Ids = std::vector<int>;

struct Page : CCDialogBase1 {};

// Lets a plain page stand behind a tab, unless the game has the real window.
void provide(int menuId) {
  if (!catalogue::find(windowOfMenuId(menuId))) door<Page>(windowOfMenuId(menuId));
}

// The chosen tab counts as negative.
Ids tabsOf(const CCDialogBase1* window) {
  Ids ids;
  for (Node* tab : window->m_pCloseMenu->children()) {
    // A tab's tag is its menu id, so children without a positive tag are passed over. The chosen
    // tab is the one whose item is disabled.
    if (tab->tag() > 0) ids.push_back(static_cast<MenuItem*>(tab)->enabled() ? tab->tag() : -tab->tag());
  }
  return ids;
}

Page* pageWith(Robot& r, std::vector<std::string> ids, std::string current) {
  auto* page = make<Page>();
  page->setDialogTopTag(ids, current);
  r.show(page);
  return page;
}

TEST(Tabs, ADefaultRowReplacesWhatWasPassed) {
  Robot r;
  // With 17 as current id the passed 13 and 14 give way to the default row; 27 further down has
  // none and keeps what was passed.
  EXPECT_EQ(tabsOf(pageWith(r, {"13", "14"}, "17")), Ids({13, 14, 78, 82, 15, 16, -17, 53}));
  r.snapshot("tabs");
  // A "0" in the row is dropped, and "0" or an empty current id chooses no tab.
  EXPECT_EQ(tabsOf(pageWith(r, {"13", "0", "14"}, "0")), Ids({13, 14}));
  EXPECT_EQ(tabsOf(pageWith(r, {"13", "14"}, "")), Ids({13, 14}));
  EXPECT_EQ(tabsOf(pageWith(r, {"26", "27"}, "27")), Ids({26, -27}));
}

TEST(Tabs, LockedOnesLeaveNoGap) {
  Robot r;
  // 32 fails its level limit, 33 its passcam, and 34 has no entry at all. So 35 moves up to the
  // first place, at x = 67.
  tables::put(XML_NAME::MainCityDialogConfig, R"(<Menu>
      <MenuItem id="32" lvlLimit="5"/><MenuItem id="33" passcam="9"/><MenuItem id="35" label="x" color="0x0000ff"/></Menu>)");
  Page* page = pageWith(r, {"32", "33", "34", "35"}, "0");
  EXPECT_EQ(tabsOf(page), Ids{35});
  Node* tab = page->m_pCloseMenu->childByTag(35);
  EXPECT_EQ(tab->position(), Vec(67, 455));
  EXPECT_EQ(captionOf(tab)->colour(), kBlue);
}

TEST(Tabs, ATapReplacesTheWindowAndHandsOnRowAndZ) {
  Robot r;
  provide(33);
  tables::put(XML_NAME::MainCityDialogConfig,
              R"(<Menu><MenuItem id="32"/><MenuItem id="33"/><MenuItem id="21"/></Menu>)");
  Weak<Page> first = pageWith(r, {"32", "33", "21"}, "32");
  // The successor takes its z order from this field, not from the page's own z, and passes it on
  // in turn.
  first->m_nOpenZOrder = 70;
  EXPECT_TRUE(r.tapTag(21).frame().find<CCDialogBase1>() == first);  // no window stands behind 21
  auto* second = r.tapTag(33).frame().find<CCDialogBase1>();
  EXPECT_FALSE(first);
  EXPECT_EQ(tabsOf(second), Ids({32, -33, 21}));
  EXPECT_EQ(std::tuple(second->z(), second->tag(), second->m_nOpenZOrder), std::tuple(70, 12345, 70));
}

TEST(Tabs, OpeningByMenuIdBringsTheUsualRow) {
  Robot r;
  provide(19), provide(22);
  EXPECT_EQ(tabsOf(static_cast<CCDialogBase1*>(openTab(19))), Ids({18, -19, 20}));
  EXPECT_EQ(tabsOf(static_cast<CCDialogBase1*>(openTab(22))), Ids{-22});  // without a guild
  // The result can be null, so a caller has to test it before use.
  EXPECT_EQ(openTab(86), nullptr);
}

TEST(FullScreenWindow, AsksForTheRebuildNewsAndResetsTheGeneralListOnClosing) {
  Robot r;
  GlobelValue::s_demoteState = true;
  // Made with false, the window sends no request; the Page below sends one, and closing it adds
  // none.
  make<CCDialogBase1>(false);
  EXPECT_EQ(r.timesSent<Protocol::Packet_C2S_RebuildGeneralInfo>(), 0);
  GeneralsPanelStatics::index_shared = 4;
  r.show(make<Page>()).tapAt({769, 449});
  EXPECT_EQ(r.timesSent<Protocol::Packet_C2S_RebuildGeneralInfo>(), 1);
  EXPECT_EQ(r.find<Page>(), nullptr);
  EXPECT_EQ(GeneralsPanelStatics::index_shared, 0);
  EXPECT_TRUE(GeneralListStatics::offset_clean);
}

TEST(FullScreenWindow, RecordedOnesCloseTogetherEvenIfOneHasDied) {
  Robot r;
  // Opened before the recording began, so it must survive.
  Page* before = pageWith(r, {}, "0");
  CCDialogBase1::beginRecordDlg();
  Page* dying = pageWith(r, {}, "0");
  pageWith(r, {}, "0");
  CCDialogBase1::endRecordDlg();
  // The record still lists this page when it is already gone, and destroyRecordDlgs has to pass
  // over it.
  dying->removeFromParent();
  r.frame();
  CCDialogBase1::destroyRecordDlgs();
  EXPECT_EQ(r.all<Page>(), std::vector{before});
}

TEST(SmallWindows, CloseByTheirOwnButtonAlsoAfterASceneHasCoveredThem) {
  Robot r;
  r.show(make<CCDialogBase2>()).show(make<CCDialogLayer>());
  // The scene is covered and then runs again; the buttons of both windows must still react to
  // taps.
  push(make<Scene>());
  r.settle();
  goBack();
  r.settle().tap("UI/c01_1.png").tap("c52_1.png");
  EXPECT_TRUE(r.scene()->children().empty());
}

TEST(BlockTouchLayer, SwallowsOnlyInsideItsRectangle) {
  Robot r;
  Page* page = pageWith(r, {"32", "33"}, "0");
  std::vector<int> tapped;
  for (int id : {32, 33})
    page->m_pCloseMenu->child<MenuItem>(id)->setCallback({page, [&, id] { tapped.push_back(id); }});
  // The rectangle spans x 0 to 110 and y 400 to 480. The tab at x = 67 lies inside and gets no
  // tap, the one at x = 155 does.
  r.show(make<BlockTouchLayer>(kBlack, 0, kDesignSize, Rect{0, 400, 110, 80}));
  r.tapAt({67, 455}).tapAt({155, 455});
  EXPECT_EQ(tapped, Ids{33});
}

}  // namespace
