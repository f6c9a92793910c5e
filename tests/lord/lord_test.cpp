#include "engine/audio.h"
#include "host/server/sample.h"
#include "items/smelting/metal_prices.h"
#include "lord/heads/head_sheet.h"
#include "management/levy/income.h"
#include "protocol/account.h"
#include "protocol/activity_schedule.h"
#include "protocol/master.h"
#include "protocol/ranking.h"
#include "protocol/requests/account.h"
#include "protocol/requests/activities.h"
#include "protocol/requests/campaign.h"
#include "protocol/requests/city.h"
#include "protocol/requests/equipment.h"
#include "protocol/requests/player.h"
#include "protocol/requests/tasks.h"
#include "protocol/wishes.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "support/late_answers.h"
#include "support/own_city.h"
#include "support/robot.h"
#include "support/tables.h"
#include "support/tool_bar.h"
#include "support/window_tour.h"
#include "ui/kit/catalogue.h"
#include "ui/kit/notices.h"

using Texts = std::vector<std::string>;

TOUR_WINDOWS("src/lord");

TEST(Lord, ChangesHisHeadSpendsAPointAndTunesTheSettings) {
  Robot r;
  r.enterCity().tap("head27").answered().tap("d1080.png").answered();
  EXPECT_EQ(GlobelValue::s_masterTitleInfo.selectedTitle, 3u);
  EXPECT_TRUE(r.sees("640/1520"));

  r.tap("playerinfo.changeMasterHead").answered();
  EXPECT_TRUE(r.tap("playerinfo.sure").toasted("master.system.text8"));
  r.tap("c68_1.png").tap("head102").tap("master.system.text19").tap("comfirm").answered();
  EXPECT_EQ(player::gold(), 49'700);
  r.tap("head102").tap("playerinfo.sure").answered().run(1);
  EXPECT_EQ(r.sent<Packet_C2S_SetMasterHeadPortrait>().portraitType, 5);
  r.open("CCMasterHeadDialog").answered().tap("head102").tap("playerinfo.sure");
  EXPECT_TRUE(r.toasted("master.system.text9")) << "he wears it already";
  r.tap("c52_1.png");

  r.tap("head102").answered().tap("playerinfo.masterAtt").answered().tapTag(31).answered();
  EXPECT_TRUE(r.sees("13/25") && r.sees("+260") && r.sees("剩余天赋点：5"));
  r.tap("c52_1.png").tap("c52_1.png");

  tapTool(r, ToolBar::kSettings).tap("dialog.sys.text6").answered();
  EXPECT_TRUE(catalogue::isOpen("CVIPPay"));
  tapTool(r.tap("UI/c01_1.png"), ToolBar::kSettings)
      .tap("dialog.sys.text2")
      .drag({440, 350}, {790, 350})
      .tapAt({280, 135});
  EXPECT_EQ(audio::musicVolume(), 1);
  r.tap("sysset.notice.text1").run(0.6).tapTag(8).snapshot("cost_questions");
  EXPECT_EQ(r.java().lastTexts("setBackSound"), Texts{"1.00"});
  EXPECT_TRUE(GlobelValue::isAllowedDownload);
  EXPECT_TRUE(dontAskAgain(8) && !dontAskAgain(4));

  r.tap("c52_1.png").tap("f51_1.png").tap("playerinfo.order.text3").answered();
  EXPECT_TRUE(r.sees("61/100"));
}

TEST(Lord, AHeadFromAChestIsNotTheGeneralWhoHasItsNumber) {
  constexpr int kFromChests = 6, kGuoJia = 27;
  Robot r;
  r.logIn().open("CCPlayerInfoDialog").answered().tap("playerinfo.changeMasterHead").answered();
  ASSERT_EQ(std::ranges::count(GlobelValue::recruitGeneralList, kGuoJia), 1);
  r.find<lord::HeadSheet>()->setContentOffset({});  // its foot
  r.frame().tap("head27").tap("playerinfo.sure").answered();
  const auto& sent = r.sent<Packet_C2S_SetMasterHeadPortrait>();
  EXPECT_EQ(std::pair(int(sent.portraitType), int(sent.portraitId)), std::pair(kFromChests, kGuoJia));
}

TEST(Lord, RisesWithTheExperienceThatHisPageNames) {
  Robot r;
  r.logIn([](Lord& lord) { lord.level = 65; });
  for (int battle = 0; battle < 20; ++battle) Packet_C2S_RequestBattle_PVE::of(0, 2, 201, 1, 0).send(), r.answered();
  EXPECT_TRUE(r.open("CCPlayerInfoDialog").answered().sees("20/1640")) << "of level 66";
}

TEST(Lord, GetsMoreOrdersUntilTheyAreAsManyAsTheirWindowSays) {
  Robot r;
  r.logIn([](Lord& lord) { lord.character.orders = 99; }).open("CCPlayerOrdersInfoDialog");
  EXPECT_TRUE(r.sees("99/100"));
  for (int minute = 0; minute < 3; ++minute) Packet_C2S_KeepActive().send(), r.answered().run(61, 1);
  EXPECT_TRUE(r.sees("100/100"));
}

TEST(Lord, GetsTheOrdersForWhichHisTalentMakesRoom) {
  constexpr int kOrders = 41;
  Robot r;
  r.logIn([](Lord& lord) { lord.character.orders = 100; }).open("CCMasterUniversalDialog").answered().tapTag(kOrders);
  EXPECT_TRUE(r.answered().open("CCPlayerOrdersInfoDialog").sees("100/103"));
  for (int minute = 0; minute < 5; ++minute) Packet_C2S_KeepActive().send(), r.answered().run(61, 1);
  EXPECT_TRUE(r.sees("103/103"));
}

TEST(Lord, BuysAHeadFromItsVipLevelOn) {
  Robot r;
  r.logIn().open("CCVipHeadDialog");
  for (u8 vip : {2, 3}) {
    GlobelValue::charInfo.vipLevel = vip;
    EXPECT_EQ(r.tap("head102").tap("master.system.text19").asked(), vip == 3) << int(vip);
  }
}

TEST(Lord, FindsTheHeadsForSaleWhereHisOwnStand) {
  Robot r;
  r.logIn().open("CCMasterHeadDialog").answered();
  const Vec own = r.find<lord::HeadSheet>()->position();
  r.tap("c68_1.png").answered().run(0.2);
  EXPECT_EQ(r.find<lord::HeadSheet>()->position(), own);
}

TEST(Lord, BuysNoHeadAgainThoughTheShopOpensBeforeTheListOfHisOwn) {
  Robot r;
  r.logIn().withhold<Packet_C2S_MasterLoadHeadPortrait>().open("CCMasterHeadDialog").tap("c68_1.png");
  r.tap("head101").tap("master.system.text19");
  answersCome<Packet_C2S_MasterLoadHeadPortrait>(r).tap("comfirm");
  EXPECT_EQ(r.timesSent<Packet_C2S_MasterBuyHeadPortrait>(), 0);
}

TEST(Lord, NeedsMoreExperienceForEachLevel) {
  Robot r;
  r.logIn().withhold<Packet_C2S_MasterLoadAllInfo>();
  Packet_S2C_LoadMasterInfo master;
  master.exp = 12;
  for (auto [level, needed] : {std::pair{55, "12/1370"}, {3000, "12/19700"}}) {
    master.level = level;
    EXPECT_TRUE(r.open("CCPlayerInfoDialog").answered().answer<Packet_S2C_LoadMasterInfo>(master).run(0.1).sees(needed))
        << level;
    r.tap("c52_1.png");
  }
}

TEST(Orders, AreSoldForGoldUpTo2000) {
  Robot r;
  r.open("CCPlayerOrdersInfoDialog");
  for (auto [held, gold, shown] : {std::tuple{2000u, 50u, "playerinfo.buyorder.error1"},
                                   {1999u, 49u, "playerinfo.buyorder.error2"},
                                   {1999u, 50u, "50黄金"}}) {
    GlobelValue::charInfo.orders = held, GlobelValue::charInfo.gold = gold;
    GlobelValue::charInfo.ordersBought = 1;
    EXPECT_TRUE(r.tap("playerinfo.order.text3").sees(shown)) << shown;
    r.tapTag(FramedBox::kOkTag);
  }
  EXPECT_EQ(r.timesSent<Packet_C2S_BuyMilitryOrders>(), 1);
}

TEST(Orders, ASecondQuickTapBuysNoDearerOne) {
  Robot r;
  r.logIn().open("CCPlayerOrdersInfoDialog").run(1);
  constexpr int kQuestion = 8;
  setDontAskAgain(kQuestion);
  constexpr Vec kBuy{400, 300};
  for (int tap = 0; tap < 2; ++tap) r.press(kBuy).lift().answered().run(0.1);
  EXPECT_EQ(r.timesSent<Packet_C2S_BuyMilitryOrders>(), 1);
}

TEST(Orders, TheDaysLastOneIsBoughtLikeTheOthers) {
  Robot r;
  r.logIn().open("CCPlayerOrdersInfoDialog");
  while (GlobelValue::isCanBuyOrder()) ++GlobelValue::charInfo.ordersBought;
  --GlobelValue::charInfo.ordersBought;
  r.tap("playerinfo.order.text3").tap("comfirm").answered().run(0.1);
  EXPECT_TRUE(r.toasted("playerinfo.buyorder.error5"));
}

TEST(Settings, AQuestionThatHeSwitchesOffIsTheOneThatIsNamed) {
  Robot r;
  r.logIn().open("CCDefaltSettingsDialog").run(0.6);
  const auto boxBeside = [&](const char* name) {
    for (TickBox* box : r.all<TickBox>()) {
      if (Label* label = box->child<Label>(); label && label->text() == name) return box;
    }
    return static_cast<TickBox*>(nullptr);
  };
  for (const char* name : {"清除建造冷却", "作坊黄金生产"}) r.tap(boxBeside(name));
  r.tap("c52_1.png").open("CCCollectionDialog").answered();
  r.tapTag(1).answered().tapTag(1);
  EXPECT_TRUE(r.asked()) << "the wait for taxes is no building's";
  r.tap("cancel").tap("c52_1.png").open("CCWorkShopDialogNew").answered();
  setCooldown(Slot::Workshop, 60);
  EXPECT_FALSE(r.tap("lk.sc").asked());
}

TEST(Talents, PointsRunOutAndAResetBringsThemBack) {
  Robot r;
  r.logIn([](Lord& lord) { lord.levels[0] = 200; }).open("CCMasterUniversalDialog").answered();
  for (int point = 0; point < 6; ++point) r.tapTag(41).answered();
  EXPECT_FALSE(r.sees("c295_1.png"));
  EXPECT_TRUE(r.open("CCPlayerOrdersInfoDialog").sees("60/118"));

  r.tapAt({760, 380}).tapAt({630, 30}).withhold<Packet_C2S_ResetMasterSkill>().tap("重置6点").tap("comfirm");
  EXPECT_FALSE(r.tap("重置6点").asked());
  EXPECT_EQ(bytesOf(r.sent<Packet_C2S_ResetMasterSkill>()), bytesOf(Packet_C2S_ResetMasterSkill::of(4, 0, 1)));
  r.withhold<Packet_C2S_ResetMasterSkill>(false).answer(Packet_S2C_ResetSkill()).answered();

  r.tap("c52_1.png").open("CCMasterEconomicDialog").answered();
  EXPECT_TRUE(r.sees("+4%"));
  EXPECT_TRUE(r.tapTag(24).toasted("220"));
  GlobelValue::charInfo.gold = 99;
  EXPECT_TRUE(r.tap("重置4点").tap("comfirm").toasted("rider.label.goldNotEnough"));
  GlobelValue::charInfo.gold = 100;
  EXPECT_TRUE(r.tap("重置4点").tap("comfirm").answered().sees("剩余天赋点：10"));
}

TEST(Talents, AResetThatHasComeUnderTheQuestionIsNotPaidForAgain) {
  Robot r;
  r.logIn().open("CCMasterEconomicDialog").answered().withhold<Packet_C2S_ResetMasterSkill>();
  r.tap("重置4点").run(0.6).tap("comfirm").run(7.5, 0.1).tap("重置4点");
  EXPECT_TRUE(r.run(0.6).asked());
  EXPECT_FALSE(answersCome<Packet_C2S_ResetMasterSkill>(r).asked());
}

TEST(Talents, OfTheEconomyBringTheSilverThatTheyPromise) {
  constexpr int kSmelting = 23;
  Robot r;
  r.logIn([](Lord& lord) { lord.levels[0] = 200; });
  const i64 offer = items::metalOffer(items::kGoldQuality, 2), levy = management::expectedLevyIncome();
  r.open("CCMasterEconomicDialog").answered();
  for (int point = 0; point < 5; ++point) r.tapTag(kSmelting).answered();
  EXPECT_NEAR(items::metalOffer(items::kGoldQuality, 2), 1.05 * offer, 1);
  const i64 silver = player::silver();
  Packet_C2S_SellSmelt::of(1).send();
  r.answered();
  EXPECT_NEAR(player::silver() - silver, 1.05 * offer, 1);

  r.tap("c295_1.png").answered();
  Packet_C2S_LoadCollectionInfo().send();
  r.answered();
  EXPECT_NEAR(management::expectedLevyIncome(), levy * 1.05 / 1.04, 1);
}

TEST(Talents, APercentageIsNotCutShort) {
  Robot r;
  tables::put(XML_NAME::MajestySkill, R"(<M><SkillType id="3" name="x"><Skill ident="8" icon="talent8.png" content="c"
      desc="d" effectType="21" unitEffect="0.03" maxCount="25" levelLimit="1"/></SkillType></M>)");
  Packet_S2C_LoadMasterInfo master;
  master.openPages = 5;
  master.skills = {{3, 21, 11}};
  r.logIn().withhold<Packet_C2S_MasterLoadAllInfo>().open("CCMasterEconomicDialog").answered().answer(master).run(0.1);
  EXPECT_TRUE(r.sees("+33%"));
}

TEST(Talents, CountEverywhereThoughThePageHasClosed) {
  Robot r;
  r.logIn([](Lord& lord) { lord.levels[0] = 200; }).open("CCMasterUniversalDialog").answered();
  r.withhold<Packet_C2S_AllocMasterSkill>().withhold<Packet_C2S_ResetMasterSkill>().tapTag(41).run(31, 0.5);
  r.tap("c52_1.png").answer<Packet_S2C_AllocMasterSkill>(u8{4}, u16{41}, u16{6}, u16{0});
  EXPECT_TRUE(r.open("CCPlayerOrdersInfoDialog").sees("60/118"));

  r.tap("c52_1.png").open("CCMasterEconomicDialog").answered().tap("重置4点").tap("comfirm").forgetSent();
  r.tap("c52_1.png").run(0.1);
  EXPECT_EQ(r.timesSent<Packet_C2S_MasterLoadAllInfo>(), 1) << "the reset takes points away from there, too";
}

TEST(Talents, TacticsRiseByLevelsAndOneIsChosen) {
  Robot r;
  r.logIn().answer<Packet_S2C_LoadMasterExp>(u16{149}, u32{0}).open("CCMasterStrategyDialog").answered();
  EXPECT_TRUE(r.sees("主公150级时") && r.sees("2/3") && r.sees("d1074.png"));
  r.tapAt({700, 318}).answered();
  EXPECT_TRUE(r.sees("主公150级时") && r.sees("3/3") && r.sees("重置3点"));
  EXPECT_TRUE(r.tap("tactic2").answered().sees("a873"));
  EXPECT_FALSE(r.tap("tactic2").answered().sees("a873"));
  EXPECT_TRUE(r.tap("c52_1.png").open("CCMasterStrategyDialog").answered().sees("重置3点"));
}

TEST(Talents, APointForTacticsComesAtTheLevelThatTheirPageNames) {
  for (const auto& [level, points] : {std::pair{60, 0}, {99, 1}}) {
    Robot r;
    r.logIn([level = level](Lord& lord) { lord.level = level; }).open("CCMasterStrategyDialog").answered();
    EXPECT_TRUE(r.sees("主公100级时"));
    const int before = GlobelValue::s_loadMasterInfo.strategyPoints;
    for (int battle = 0; battle < 40; ++battle) Packet_C2S_RequestBattle_PVE::of(0, 2, 201, 1, 0).send(), r.answered();
    Packet_C2S_MasterLoadAllInfo().send();
    r.answered();
    ASSERT_EQ(r.lord().level, level + 1);
    EXPECT_EQ(GlobelValue::s_loadMasterInfo.strategyPoints, before + points) << level;
  }
}

TEST(Talents, TheDearOnesFiftyFirstPointCountsTwiceForTheReset) {
  Robot r;
  Packet_S2C_LoadMasterInfo master;
  master.openPages = 1;
  master.skills = {{1, 36, 52}};
  r.logIn().withhold<Packet_C2S_MasterLoadAllInfo>().open("CCMasterAttackDialog").answered().answer(master).run(0.1);
  EXPECT_TRUE(r.sees("重置54点"));
}

TEST(Rankings, KeepThePageWhenTheKindChanges) {
  Robot r;
  r.logIn().open("CCRankDialog").answered().tap("d358_1.png");
  for (int taps = 0; taps < 3; ++taps) r.tap("d359_1.png").answered();
  EXPECT_EQ(r.timesSent<Packet_C2S_LoadRankInfo>(), 3);
  EXPECT_TRUE(r.sees("3/3") && r.sees("45"));
  EXPECT_TRUE(r.tap("dialog.rank.zhanli").answered().sees("dialog.rank.tip4"));
  EXPECT_EQ(r.sent<Packet_C2S_LoadRankInfo>().page, 3);
}

TEST(Rankings, ShowHisOwnValueHoweverHighItIs) {
  Robot r;
  r.logIn().open("CCRankDialog").answered().answer<Packet_S2C_RankSelfInfo>(7u, 4000000000u).run(0.1);
  EXPECT_TRUE(r.sees("4000000000"));
}

TEST(Blessing, ProtectsByCityAndBlessingLevel) {
  Robot r;
  const std::tuple<int, u32, const char*, const char*> cases[] = {
      {150, 0, "500(", "81.4"},   {151, 0, "1000(", "80.9"},  {200, 0, "3000(", "61.4"},  {211, 19, "4000(", "73.6"},
      {270, 39, "6500(", "70.7"}, {271, 49, "6500(", "72.9"}, {300, 69, "6500(", "77.2"}, {300, 30, "6500(", "67.9"}};
  for (const auto& [city, level, protection, rate] : cases) {
    setBuildingLevel(0, city);
    Packet_S2C_Bless_Infos blessing;
    blessing.level = level;
    r.open("CCHuYouDialog").answer(blessing).frame();
    EXPECT_TRUE(r.sees(protection) && r.sees(rate)) << city;
    EXPECT_FALSE(r.sees("b>"));
    r.tap("c272_1.png");
  }
}

TEST(Blessing, BothWindowsNameTheSameRank) {
  Robot r;
  Packet_S2C_Bless_Infos blessing;
  blessing.level = 10;  // counted from 0: the first star of the second rank
  r.logIn().withhold<Packet_C2S_Bless_Infos>().open("CCBlessShow").answer(blessing).run(0.3);
  EXPECT_TRUE(r.sees("上造"));
  r.tap("c52_1.png").open("CCHuYouDialog").answer(blessing).run(0.3);
  EXPECT_TRUE(r.sees("1阶上造"));
}

TEST(SystemMenu, ShowsWhatTheChannelAllows) {
  Robot r;
  GlobelValue::current_chanel_flag = "ZADvivo";
  GlobelValue::s_announcement.type = 4;
  GlobelValue::s_announcement.endTime = Robot::kStartTime + 60;
  r.java().answer("getSysItemState", std::string("3;4;6;9"));
  r.open("CCSysDialog");
  EXPECT_FALSE(r.sees("个人中心") || r.sees("切换账号"));
  EXPECT_TRUE(r.sees("dialog.sys.text10"));
  r.tapAt({476, 335});
  EXPECT_TRUE(catalogue::isOpen("BugSubmit"));
}

TEST(Codes, AGiftIsRedeemedAndAPhoneIsBound) {
  Robot r;
  r.logIn().java().answer("getClipInfo", std::string(50, 'G'));
  r.open("CCPlayerInfoDialog").run(0.2);
  const std::string gold = std::to_string(player::gold() + 200);
  r.open("CCGiftDrawDialog").tap("dialog.gift.text2").tap("dialog.gift.text3").answered();
  EXPECT_EQ(r.sent<Packet_C2S_ExternalAccountGiftPay>().code, std::string(40, 'G'));
  EXPECT_TRUE(r.toasted("黄金200"));
  EXPECT_TRUE(r.run(1).sees(gold)) << "also on the player's page below";

  r.tap("c52_1.png").open("CCMobileBindDialog").tapAt({250, 272}).type("138a0000\n").tapAt({250, 186}).type("42\n");
  EXPECT_TRUE(r.tapAt({515, 80}).toasted("mobile.bind.error5"));
  r.tapAt({195, 80}).run(20);
  EXPECT_TRUE(r.sees("00:00:40") || r.sees("00:00:39"));
  EXPECT_TRUE(r.tapAt({195, 80}).toasted("mobile.bind.error6"));
  EXPECT_TRUE(r.tapAt({515, 80}).untilSees("mobile.bind.notice2"));
  EXPECT_FALSE(catalogue::isOpen("CCMobileBindDialog"));
}

TEST(Codes, OneGiftIsHis) {
  Robot r;
  r.logIn();
  const i64 gold = player::gold();
  for (auto [code, result] : {std::pair{"", 1}, {"A1", 0}, {"A1", 3}, {"B2", 3}}) {
    Packet_C2S_ExternalAccountGiftPay request;
    request.code = code;
    request.send();
    EXPECT_EQ((r.answered(), GlobelValue::giftPay.result), result) << code;
  }
  EXPECT_EQ(player::gold(), gold + 200);
}
