#include "platform/clock.h"
#include "protocol/account.h"
#include "protocol/character.h"
#include "protocol/daily_rewards.h"
#include "state/globel_value.h"
#include "support/robot.h"
#include "ui/data_tools.h"
#include "ui/kit/countdown.h"
#include "ui/kit/pieces.h"
#include "ui/widgets/animation_maker.h"
#include "ui/widgets/button_factories.h"
#include "ui/widgets/coloured_label.h"
#include "ui/widgets/count_down_widgets.h"
#include "ui/widgets/dimming_layer.h"
#include "ui/widgets/html_label.h"
#include "ui/widgets/property_row.h"
#include "ui/widgets/slider.h"
#include "ui/widgets/text_input.h"
#include "ui/widgets/tooltip.h"

namespace {

struct Widgets : testing::Test {
  Robot r;
  Layer* window = make<Layer>();
  Menu* menu = addMenuTo(window);
  int taps = 0;

  Widgets() {
    fitToScreen(window);
    r.show(window);
  }
  MenuItem* addButton() {
    return button(menu, {"c47", std::string("Invite"), {400, 100}}, {window, [this] { ++taps; }});
  }
};

TEST_F(Widgets, TooltipFitsItsLinesAndHidesOnATouchThatStillCounts) {
  addButton();
  CCDescriptionLayer::sharedDescriptionLayer()->ShowDescription("old", {400, 300}, 1);
  CCDescriptionLayer::sharedDescriptionLayer()->ShowDescription(std::vector<std::string>{"一二", "一二三四"},
                                                                {400, 300});
  auto* box = r.find<NineSlice>();
  int line = measureText("一", 16).height;
  EXPECT_EQ(box->contentSize(), Size(64 + 20, 2 * (line + 5) + 10));
  EXPECT_EQ(box->children()[1]->position(), Vec(42, line / 2.f + 7));
  EXPECT_TRUE(r.run(5).sees("一二"));
  EXPECT_FALSE(r.tap("Invite").sees("一二"));
  EXPECT_EQ(taps, 1);
}

TEST_F(Widgets, TooltipTimerRestartsAndTheTooltipFollowsToAPushedScene) {
  CCDescriptionLayer::sharedDescriptionLayer()->ShowDescription("tip", {400, 300}, 3);
  director().pushScene(make<Scene>());
  r.run(2);
  CCDescriptionLayer::sharedDescriptionLayer()->ShowDescription("tip", {400, 300}, 3);
  r.run(2);
  CCDescriptionLayer::sharedDescriptionLayer()->ShowDescription("tip", {400, 300}, 3);
  EXPECT_TRUE(r.run(2.9).sees("tip"));
  EXPECT_FALSE(r.run(0.2).sees("tip"));
}

TEST_F(Widgets, CountDownEndsASecondAfterZero) {
  struct : OnCount {
    int ends = 0;
    void OnCountEnd() override { ++ends; }
  } listener;
  window->add(CountDownLab::node(62, &listener), {400, 240});
  EXPECT_TRUE(r.sees("00:01:02"));
  clocks::advance(60);  // with the phone in the pocket
  EXPECT_TRUE(r.run(2.9).sees("00:00:00"));
  EXPECT_EQ(listener.ends, 0);
  window->add(CountDownLab::node(-1, &listener), {400, 240});
  r.run(3);
  EXPECT_EQ(listener.ends, 2);
  EXPECT_FALSE(r.find<CountDownLab>());
}

TEST_F(Widgets, AWaitingButtonComesBackWithItsCaption) {
  MenuItem* item = addButton();
  PBWaitNode::addWait(item, 1);
  PBWaitNode::addWait(item, 3);
  r.run(1.1).tapAt({400, 100});
  EXPECT_EQ(r.texts(), std::vector{gameText("button.wait") + "(2)"});
  r.run(2).tap("Invite");
  EXPECT_EQ(r.texts(), std::vector<std::string>{"Invite"});
  EXPECT_EQ(taps, 1);
}

TEST_F(Widgets, KitCountdownFiresOnceForEachEnd) {
  GlobelValue::s_serverTimeDeltaT = 500;
  Stamped wait{0x80000000 | 3661, now(Clock::Server)};
  EXPECT_EQ(wait.at, Robot::kStartTime + 500);
  Label* time = CCDataTools::addLabel(window, "", 18);
  countdown(
      time, [&] { return wait.left(now(Clock::Server), false); }, shortClockText, [this] { ++taps; });
  EXPECT_EQ(time->text(), "1:01:01");
  clocks::advance(3660);
  r.run(5);
  EXPECT_EQ(time->text(), "0:00:00");
  EXPECT_EQ(taps, 1);
  wait = {3, now(Clock::Server)};
  r.run(6);
  EXPECT_EQ(taps, 2);
}

TEST_F(Widgets, DimmingLayerBlocksAndReplacesAStrangerUnderItsTag) {
  addButton();
  r.scene()->addChild(make<Node>(), 0, CCAnimLayer::kTag);
  auto* dim = CCAnimLayer::sharedNoticeLayer(90);
  EXPECT_EQ(CCAnimLayer::sharedNoticeLayer(90), dim);
  r.tapAt({400, 100});
  EXPECT_EQ(taps, 0);
}

TEST_F(Widgets, SliderStopsAtTheAllowedValue) {
  auto* slider = window->add(CCControlSlider::create("UI/b09.png", "UI/b10.png", "thumb.png"), {100, 200});
  slider->setMaximumValue(100);
  slider->setMaximumAllowedValue(80);
  slider->setCallBack({window, [this] { ++taps; }});
  float length = slider->getBackgroundSprite()->width();
  r.press({100 + length / 4, 210});
  EXPECT_NEAR(slider->getValue(), 25, 0.1);
  EXPECT_NEAR(slider->getProgressSprite()->width(), length / 4, 0.1);
  r.moveTo({790, 400}).lift();
  EXPECT_NEAR(slider->getValue(), 80, 0.001);
  slider->setEnabled(false);
  r.tapAt({110, 210});
  EXPECT_EQ(taps, 3);
}

TEST_F(Widgets, RedDotIsMadeOnceAndFollowsItsFlag) {
  Node* item = addButton();
  auto dots = [item] {
    return std::count_if(item->children().begin(), item->children().end(), [](Node* n) { return n->tag() == 1018; });
  };
  CCDataTools::CheckRedpointTip(item, 7, {5, 5});
  EXPECT_EQ(dots(), 0);
  EXPECT_TRUE(GlobelValue::s_redpointtips.empty());
  GlobelValue::s_redpointtips[7].value = 1;
  CCDataTools::CheckRedpointTip(item, 7, {5, 5});
  EXPECT_TRUE(r.sees("d1049"));

  for (auto [vip, bought, shown] :
       {std::tuple{1, 0u, false}, {3, 0b0110, false}, {3, 0b1011, true}, {200, ~0u, false}}) {
    GlobelValue::accinfo.vipLevel = vip;
    GlobelValue::s_buyVipRewardGift.result = bought;
    CCDataTools::CheckVipLvlTip(item, {5, 5});
    EXPECT_EQ(r.sees("d1049"), shown) << vip << " " << bought;
  }
  EXPECT_EQ(dots(), 1);
}

TEST_F(Widgets, GoldCheckSpeaksOnlyWhenShort) {
  GlobelValue::charInfo.gold = 4000000000;
  EXPECT_TRUE(CCDataTools::CheckGoldIsEnough(4000000000));
  EXPECT_FALSE(r.sees("goldNotEnough"));
  EXPECT_FALSE(CCDataTools::CheckGoldIsEnough(4000000001));
  EXPECT_TRUE(r.sees(gameText("goldNotEnough")));
}

TEST_F(Widgets, QualityMarks) {
  for (auto [quality, mark] : {std::pair{0, ""}, {3, "d1008_3.png"}, {4, "d1008_3.png"}, {5, "d1008_4.png"}, {6, ""}}) {
    Node* portrait = make<Node>();
    CDialogButtonWidget::addGeneralTag(portrait, quality);
    EXPECT_EQ(portrait->child<Sprite>() ? portrait->child<Sprite>()->pictureName() : "", mark);
  }
}

TEST_F(Widgets, ColouredLabelNeedsPairs) {
  EXPECT_EQ(CCMutableLabel::create(3, "a", "0xff0000", "b"), nullptr);
  auto& parts = CCMutableLabel::create(4, "一二", "0xFFff00", "三", "0xffff")->children();
  EXPECT_EQ(parts[0]->colour(), kYellow);
  EXPECT_EQ(parts[1]->colour(), kBlack);
  EXPECT_EQ(parts[1]->position().x, 36);
}

TEST(MissingPictures, GiveNullOrEmptyButNeverCrash) {
  Robot r{{.standIns = false}};
  frames::add("there.png", make<SpriteFrame>(make<Texture>("there", Pixels(10, 20))));
  EXPECT_EQ(CCDataTools::createMenuItem("there.png", "gone.png", {}), nullptr);
  EXPECT_EQ(CCDataTools::createMenuItem1("gone.png", "gone.png", {}), nullptr);
  SpriteItem* sized = CCDataTools::createMenuItemSize("there.png", "there.png", {}, {30, 30}, "gone.png");
  EXPECT_EQ(sized->contentSize(), Size(30, 30));
  EXPECT_EQ(sized->normalImage()->scaleY(), 1.5f);
  EXPECT_TRUE(CDialogButtonWidget::getSCButtonItemExt("a", "b", "c", "OK", 18, 0, 0, 0)->child<Label>(10));
}

TEST(Animations, SkipMissingFramesAndAreKeptByPrefixAlone) {
  Robot r{{.standIns = false}};
  for (const char* name : {"run01.png", "run03.png", "jump0001.png"}) {
    frames::add(name, make<SpriteFrame>(make<Texture>(name, Pixels(1, 1))));
  }
  Animation* run = AnimationMaker::getAnimationByFrame("run", "", 3, 0.2f);
  r.frame();
  EXPECT_EQ(run->frames.size(), 2u);
  EXPECT_EQ(AnimationMaker::getAnimationByFrame4("run", "", 1, 1), run);
  EXPECT_EQ(AnimationMaker::getAnimationByFrame4("jump", "", 2, 1)->frames.size(), 1u);
  EXPECT_TRUE(AnimationMaker::getAnimationByFrame4ByFile("none", "", 2, 1)->frames.empty());
}

struct Gallery : testing::TestWithParam<Size> {};
INSTANTIATE_TEST_SUITE_P(BothSizes, Gallery, testing::Values(Size{800, 480}, Size{1280, 720}));

TEST_P(Gallery, EveryWidgetShowsItsText) {
  Robot r{{.window = GetParam()}};
  auto* window = make<Layer>();
  fitToScreen(window);
  r.show(window);
  CDialogProPertyWidget row;
  row.setSprite("UI/b09.png");
  row.setPropertyName("繁荣度");
  row.setPropertyValue("1200");
  window->add(row.getSprite(), {30, 460});
  picture(window, "UI/a/a318.png", {30, 350}, kBottomLeft);
  window->addChild(TextFieldTTFDefaultTest::create(77, 20, {30, 345}, {150, 40}));
  window->add(make<TextFieldTTFDefaultTest>(20), {})->place({250, 370}, kLeft, {250, 350, 150, 40});
  window->add(CCMutableLabel::create(4, "获得", "0xffffff", "金币", "0xffff00"), {30, 310});
  window->add(CCDataTools::textAddStroke("描边", kBoldFont, 24, kWhite, kRed, 1), {250, 310});
  window->add(CCDataTools::createLabels({"装备之后，", "全军的攻击和防御都有提升"}, {kWhite, kGreen}, 0, 150),
              {30, 230});
  window->add(CCDataTools::getChatSprite(CCDataTools::getReportData("战报,7,关羽,吕布", 0, 6), 18, {}, 150, 2, kCream),
              {330, 250});
  window->add(make<HtmlLabel>("<font color='0x66ccff'>第一行</font>\n第二行", kBoldFont, 18, Size{150, 0}), {550, 250});
  window->add(CCControlSlider::create("UI/b09.png", "UI/b10.png", "thumb.png"), {30, 150})->setValue(2);
  addMenuTo(window)->add(CDialogButtonWidget::getButtonItem1("c47_1.png", "c47_2.png", "c47_3.png", "确定"), {30, 100});
  window->add(CountDownLab::node(3725, nullptr), {300, 80});
  CCDescriptionLayer::sharedDescriptionLayer()->ShowDescription(std::vector<std::string>{"青龙偃月刀", "攻击 +120"},
                                                                {650, 90});
  r.snapshot(strf("widgets_%.0f", GetParam().width));
  for (auto* word : {"繁荣度", "77", "金币", "描边", "装备之后", "关羽", "第二行", "确定", "01:02:05", "攻击 +120"}) {
    EXPECT_TRUE(r.sees(word)) << word;
  }
}

}  // namespace
