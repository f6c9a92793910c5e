/*
 * Checks what is laid over a scene: toasts and reward lines, hover tips, the queue of top layers
 * and the waiting layers. The robot moves time on by given seconds and reads back the visible
 * texts, so lifetimes are tested by looking shortly before and shortly after the expected end.
 * Several tests work through static state, such as CCProgress::isOpen and GlobelValue, which does
 * not go away with the scene; they set it up, and where it points at a local object they clear it
 * again.
 */
#include "protocol/activity_centre.h"
#include "protocol/city.h"
#include "state/events.h"
#include "state/globel_value.h"
#include "support/robot.h"
#include "support/tables.h"
#include "ui/dialog/tips.h"
#include "ui/dialog/top_overlay.h"
#include "ui/kit/kit.h"

namespace {

using Lines = std::vector<std::string>;

TEST(Toasts, ANewLinePushesTheOlderUpAndEachLivesFourSeconds) {
  Robot r;
  toast("one");
  r.run(2);
  // "0xfff" is too short for a colour and comes out as black.
  toast("two", "0xfff");
  const auto lines = r.all<Label>();
  EXPECT_NEAR(r.placeOf(lines[0]).y, 288, 0.01);
  EXPECT_NEAR(r.placeOf(lines[1]).y, 264, 0.01);
  EXPECT_EQ(lines[1]->colour(), kBlack);
  // The clock stands at 3.9 seconds here, at 4.1 on the next line, when "one" has had its four
  // seconds, and at 6.1 after that, when "two" has too.
  EXPECT_EQ(r.run(1.9).toasts(), Lines({"one", "two"}));
  EXPECT_EQ(r.run(0.2).toasts(), Lines{"two"});
  EXPECT_EQ(r.run(2).toasts(), Lines{});
}

TEST(Toasts, TheSharedLayerReplacesAStrangerUnderItsTag) {
  Robot r;
  // A plain Node holds the tag, so a lookup by tag alone would yield an object of the wrong type.
  // The shared layer has to take its place, leaving one child.
  r.scene()->addChild(make<Node>(), 0, CCNoticeLayer::kSharedTag);
  CCNoticeLayer* layer = CCNoticeLayer::sharedNoticeLayer();
  layer->setVisible(false);
  // Asking for the layer again also makes it visible again.
  EXPECT_EQ(CCNoticeLayer::sharedNoticeLayer(), layer);
  EXPECT_TRUE(layer->visible());
  EXPECT_EQ(r.scene()->children().size(), 1u);
}

TEST(Toasts, RowsReadInTheirOrder) {
  Robot r({.window = kDesignSize});
  auto* layer = CCNoticeLayer::sharedNoticeLayer();
  layer->showCostMsg("notice.delcdtime1", 20);
  // The third text is shown between the first and the second.
  events::post(events::kRowToast, events::RowToast{"得到", "一把", "青龙刀", "", "0x00ff00"});
  layer->showCollectionRes4(120);
  // This one does not count among the toasts, so it is looked for by its text below.
  layer->showBattleReward("击败", "，大胜", "黄巾军", "", "0xff0000", 400, 200);
  EXPECT_EQ(r.frame().snapshot("toasts").toasts(),
            Lines({"此操作需要花费20黄金", "得到青龙刀一把", "征收获得120银币，意外得到黄金，百姓另献120银币"}));
  EXPECT_TRUE(r.sees("黄巾军"));
  EXPECT_FALSE(r.run(3.1).sees("黄巾军"));
}

TEST(Toasts, OfTheTaxesLeaveTheirPlaceToTheNext) {
  Robot r({.window = {1280, 720}});
  auto* layer = CCNoticeLayer::sharedNoticeLayer();
  const auto heightOf = [&](const std::string& text) {
    layer->showMsgCont(text, "0xffffff", 400, 240);
    for (const TextNode* shown : r.frame().all<TextNode>()) {
      if (shown->text() == text) return shown->worldBox().centre().y;
    }
    // Stands for a text that was not found.
    return -1.f;
  };
  const float before = heightOf("first");
  // Had the twelve tax toasts moved the place of later messages, "last" would appear at another
  // height than "first".
  for (int levy = 0; levy < 12; ++levy) layer->showCollectionRes1(100);
  EXPECT_NEAR(heightOf("last"), before, 1);
}

TEST(Toasts, RewardLines) {
  Robot r;
  Protocol::CityBuilding palace;
  palace.level = 30;
  // The global points at a local object, so it has to be reset before this test returns.
  GlobelValue::buildings[0] = &palace;
  tables::put(XML_NAME::Famous, R"(<Famous><Famous ident="3" name="荀氏"/></Famous>)");
  // Type 1 is multiplied by the palace level unless multiplyLv is 0: 100000000 * 30 = 3000000000,
  // more than a signed 32-bit number holds. Type 2 is multiplied only if multiplyLv is 1: 7 * 30 =
  // 210. The last record's 987654 yields no name, so just the count "*2" is shown.
  const XmlRecords rewards = tables::put(XML_NAME::Horses, R"(<Rewards>
      <R costType="1" value="100000000"/><R costType="1" value="7" multiplyLv="0"/>
      <R costType="2" value="7"/><R costType="2" value="7" multiplyLv="1"/>
      <R costType="6" value="101"/><R costType="32" value="3"/><R costType="53" value="987654" num="2"/></Rewards>)")
                                 .children();
  auto* layer = CCNoticeLayer::sharedNoticeLayer();
  for (XmlRecord reward : rewards) layer->showReward(reward, 400, 240, true);
  layer->showReward(rewards[0], 400, 240, false);  // the first showing has not changed the record
  // The level counts here too: 5 * 30 = 150.
  layer->showReward(4, 5, 400, 240, true, 0);
  Protocol::PatrolReward found;
  found.rewardType = 6, found.rewardId = 101, found.rewardCount = 1;
  layer->showReward(found);
  EXPECT_EQ(r.snapshot("rewards").toasts(),
            Lines({"获得3000000000银币", "获得7银币", "获得7黄金", "获得210黄金", "获得[铁剑]", "获得[荀氏]", "获得*2",
                   "获得100000000银币", "获得150威望", "获得[铁剑]"}));
  GlobelValue::buildings[0] = nullptr;
}

TEST(Toasts, LinksStay) {
  Robot r;
  int tapped = 0;
  CCNoticeLayer::sharedNoticeLayer()->showMsgContByClickLeftAlignment(
      "report", "", 100, 100, {r.scene(), [&](Object* link) { tapped = static_cast<Node*>(link)->tag(); }}, 7);
  // Ten seconds are well past the life of an ordinary toast.
  r.run(10).tap("report");
  EXPECT_EQ(tapped, 7);
}

TEST(Toasts, PowerRollsInTheMiddleOfTheScreen) {
  Robot r;
  // Earlier toasts must not shift the panel, which belongs at 240, half the design height of 480.
  for (int i = 0; i < 20; ++i) toast("earlier");
  auto* layer = CCNoticeLayer::sharedNoticeLayer();
  r.run(5);
  layer->showFightForceIncrease(1, 1000, 80);
  EXPECT_NEAR(r.placeOf(layer->powerPanel).y, 240, 0.01);
  // On its way from 1000 to 1000 + 80 the number passes 1030.
  EXPECT_TRUE(r.run(0.35).snapshot("power").sees("1030"));
  EXPECT_TRUE(r.run(1).sees("1080"));

  // The new panel replaces the old one at once, and a loss is shown as well as a gain.
  events::post(events::kPowerChanged, events::PowerChange{1080, 1075});  // while the first one fades
  EXPECT_TRUE(r.run(0.9).sees("1075"));
  EXPECT_FALSE(r.sees("1080"));
  EXPECT_FALSE(r.run(0.5).sees("1075"));
}

TEST(Tips, AHoverTipStaysOnTheScreen) {
  Robot r;
  auto* tips = CCSuspensionLayer::sharedLayer();
  tips->showSuspensionMsg("一句靠边的提示", {1270, 360}, true);
  EXPECT_NEAR(tips->tipNode->child<Sprite>()->worldBox().right(), 1280, 0.01);
  tips->closeSuspensionMsg();
  // This point is in design units: 479 * 1.5 = 718.5, so close to the corner that the box has to
  // be pushed back inside on both axes.
  tips->showSuspensionMsgMultiLine("第一行\n第二行", {0, 479}, false);
  const Rect box = tips->tipNode->child<Sprite>()->worldBox();
  EXPECT_NEAR(box.x, 0, 0.01);
  EXPECT_NEAR(box.top(), 720, 0.01);
  r.show(make<CTipsNoticeLayer>("气泡提示", Vec{640, 300})).snapshot("tips");
  EXPECT_FALSE(r.sees("靠边"));
  EXPECT_FALSE(r.tap("气泡提示").sees("气泡提示"));
}

TEST(TopOverlay, ShowsOneAtATime) {
  Robot r;
  std::vector<Node*> layers;
  for (const char* name : {"A", "B", "C"}) {
    CTopShowLayer::getInstance()->addLayer(layers.emplace_back(make<Layer>()));
    label(layers.back(), std::string(name), kScreenCentre, 20);
  }
  EXPECT_EQ(r.texts(), Lines{"A"});
  layers[0]->removeFromParent();
  EXPECT_EQ(r.texts(), Lines{"B"});
  // C is still waiting its turn. Its removal has to take it out of the queue, where the visible B
  // remains as the one entry.
  layers[2]->removeFromParent();
  EXPECT_EQ(r.texts(), Lines{"B"});
  EXPECT_EQ(CTopShowLayer::getInstance()->queue.size(), 1u);
}

TEST(WaitingLayer, TimesOutAndLetsTheGuideGoOn) {
  struct Guide : Layer, GuideWaitingForLoad {
    void continueStep() override { ++steps; }
    int steps = 0;
  };
  Robot r;
  Guide* guide = r.scene()->add(make<Guide>(), {}, 0, Guide::kGuideTag);
  // The flag is static, so it is cleared first; openProgress does nothing while it is set.
  CCProgress::closeProgress();
  guide->waitLoad = true;
  CCProgress::openProgress();
  CCProgress::getProgress()->setText("notice", "3/5");
  // Still waiting at 29.5 seconds, given up by 30.5. The guide found under its tag is then moved
  // on exactly once.
  EXPECT_TRUE(r.run(29.5, 0.1).snapshot("waiting").waiting());
  EXPECT_FALSE(r.run(1, 0.1).waiting());
  EXPECT_FALSE(CCProgress::isOpen);
  EXPECT_EQ(guide->steps, 1);
}

TEST(WaitingLayer, ItsFlagOutlastsTheScene) {
  Robot r;
  CCProgress::openProgress();
  director().replaceScene(make<Scene>());
  r.settle();
  // The layer went with the old scene but the flag is still set, so nothing opens until
  // closeProgress clears it.
  CCProgress::openProgress();
  EXPECT_FALSE(r.waiting());
  CCProgress::closeProgress();
  CCProgress::openProgress();
  EXPECT_TRUE(r.waiting());
}

TEST(WaitingLayer, TheStopButtonEndsAOneKeyRun) {
  Robot r;
  GlobelValue::oneKeyFindStatus = 1;
  GlobelValue::oneKeyIds = {4};
  CNoTouchProgress::openProgress();
  // Opened twice, and with a second kind of layer on top, it must still take a single tap to clear
  // the scene.
  CNoTouchProgress::openProgress();
  CCProgress::openProgress();
  r.tap("wifeandson.onekeystop");
  EXPECT_TRUE(r.scene()->children().empty());
  EXPECT_EQ(GlobelValue::oneKeyFindStatus, 0);
  EXPECT_TRUE(GlobelValue::oneKeyIds.empty());
}

TEST(WaitingLayer, TheLoadingBarCountsDots) {
  Robot r;
  r.show(make<CCGameProgress>());
  EXPECT_EQ(r.run(2.2).snapshot("loading").texts(), Lines{"Loading...."});
  // At 2.7 seconds the row has started over with one dot instead of growing to five.
  EXPECT_EQ(r.run(0.5).texts(), Lines{"Loading."});
}

}  // namespace
