#include "fixture.h"
#include "protocol/cross_server_battle.h"
#include "protocol/master.h"
#include "protocol/requests/cross_server.h"
#include "protocol/requests/sea.h"
#include "protocol/requests/world_city.h"
#include "protocol/sea_aggression.h"
#include "protocol/world_city_battle.h"
#include "state/user_data.h"
#include "support/web_server.h"

namespace {

TEST_F(HudTest, WorldWarRewardsAreWorkedOutFromTheRank) {
  tables::putText("worldfight.label.text325", "joined {1};");
  tables::putText("worldfight.label.text326", "rank {1} {2};");
  tables::putText("worldfight.label.text327", "gave {0} {1};");
  tables::putText("worldfight.label.text328", "won {2} {3};");
  arrive(30);
  const std::array records{&G::s_worldCityLHReward, &G::s_worldCityTYReward, &G::s_worldCitySLReward};
  const std::array icons{hud->warFightRewardLHItem, hud->warFightRewardTYItem, hud->warFightRewardSLItem};
  for (auto [kind, rank, count, text] : {std::tuple{1, 1, 0, "rank 1 4000;"},
                                         {1, 101, 0, "joined 1000;"},
                                         {2, 100, 0, "won 312 2080;"},
                                         {2, 0, 0, "won 300 2000;"},
                                         {0, 1, 48, "gave 0 0;"},
                                         {0, 3, 49, "gave 300 20000;"},
                                         {0, 10, 500, "gave 285 18500;"},
                                         {0, 11, 49, "gave 260 17000;"},
                                         {0, 30, 49, "gave 250 15500;"},
                                         {0, 40, 49, "gave 240 14000;"},
                                         {0, 50, 49, "gave 230 13000;"},
                                         {0, 51, 49, "gave 217 11860;"},
                                         {0, 0, 49, "gave 70 5000;"}}) {
    records[kind]->rewardType = kind, records[kind]->rank = rank, records[kind]->contribution = count;
    poll().run(0.5).tap(icons[kind]);
    EXPECT_TRUE(r.sees(text)) << text;
    records[kind]->rewardType = kind;  // told again, with what was left after the one before
    r.tapTag(FramedBox::kOkTag);
    EXPECT_EQ(r.sent<Packet_C2S_WorldCityRewardGain>().rewardKind, kind);
    EXPECT_TRUE(r.waiting());
    r.answer(Packet_S2C_WorldCityRewardGain());
    poll();
    EXPECT_TRUE(r.toasted("worldfight.label.text351"));
    EXPECT_FALSE(r.waiting() || icons[kind]->visible());
  }
}

TEST_F(HudTest, ADoubleTapClaimsOnce) {
  bringAllIcons();
  arrive(30);
  for (auto [slot, request] : {std::pair{12, 656u}, {55, 93u}, {46, 1463u}, {40, 545u}}) {
    G::s_crossServerCorpsBattleReward.kind = 0;
    poll(), poll();
    const Vec at = r.placeOf(hud->iconSlots[slot]);
    r.forgetSent().tapAt(at).tapAt(at);
    if (slot != 46) r.run(31, 0.1).tapAt(at);  // the icon is still there while the server stalls
    EXPECT_EQ(r.timesSent(request), 1) << slot;
    r.run(31, 0.5);
    arrive(30);
  }
}

TEST_F(HudTest, TheTeamBattleRewardHandsOverItsRecord) {
  arrive(130);
  r.answer<Packet_S2C_CrossServerCorpsBattleReward>(0, 4, 250, 1);
  poll().run(0.5).tap(hud->multiBattleRewardItem);
  EXPECT_EQ(windows.parameters(), jsonOf({{"is_leader", true}, {"rank", 4}, {"score", 250}}));
  EXPECT_EQ(r.sent<Packet_C2S_CrossServerCorpsBattleReward>().value, 1);
  poll();
  EXPECT_FALSE(hud->multiBattleRewardItem->visible());
}

TEST_F(HudTest, TheCompensationNamesWhatCame) {
  G::s_globalCompensationInfo.value = inTwoHours();
  r.tap(arrive(30).globalRewardItem);
  Packet_S2C_GlobalCompensationDraw drawn;
  drawn.amounts[0] = 100, drawn.amounts[1] = -1, drawn.amounts[19] = 7;
  r.answer(drawn);
  poll();
  const std::string lead = gameText("golbale.reward.text20");
  EXPECT_EQ(r.toasts(),
            (Texts{lead + gameText("golbale.reward.text1") + "*100", lead + gameText("golbale.reward.text21") + "*7"}));
  EXPECT_FALSE(hud->globalRewardItem->visible());
}

TEST_F(HudTest, VipGiftsAreToldForEachNewLevel) {
  tables::put(XML_NAME::VipGift, R"(<V><VipGift viplevel="1"><Reward costType="2" value="999"/></VipGift>
      <VipGift viplevel="3"><Reward costType="1" value="2" multiplyLv="1"/><Reward costType="6" value="101" num="4"/>
      </VipGift></V>)");
  G::charInfo.vipLevel = 3, G::charInfo.levelGiftValue = 1;
  r.tap(arrive(50).vipGiftItem);
  Answers::shared().raise(Packet_S2C_DrawOnlineVipReward::kId);
  poll();
  ASSERT_EQ(r.toasts().size(), 3u);
  EXPECT_TRUE(r.toasts()[1].ends_with("银币*100"));
  EXPECT_TRUE(r.toasts()[2].ends_with("*4"));
  EXPECT_FALSE(r.waiting() || hud->vipGiftItem->visible());
}

TEST_F(HudTest, TheCityBattleRewardStaysUntilItIsGranted) {
  G::charInfo.battleRewardFlag = 1;
  arrive(90);
  r.tap(hud->cityBattleRewardItem).answer<Packet_S2C_CityDefenseBattleTakeRewardRes>(u8{1}, u32{0}, u32{0});
  poll();
  EXPECT_FALSE(r.waiting());
  r.tap(hud->cityBattleRewardItem).answer<Packet_S2C_CityDefenseBattleTakeRewardRes>(u8{0}, u32{11}, u32{22});
  EXPECT_TRUE(poll().sees(gameText("cities.battle.text142", 22, 11)));
  EXPECT_FALSE(hud->cityBattleRewardItem->visible());
}

TEST_F(HudTest, TheCrossServerBattleAdmitsInTwoSteps) {
  arrive(99).menuGZCallback();
  EXPECT_TRUE(r.sees("cs.battle.text0_1"));
  auto answer = [&](int result) {
    G::s_csAttendResponse.ret = result;
    Answers::shared().raise(Packet_S2C_CrossServerBattleAttendResponse::kId);
    r.run(0.1);
  };
  for (auto [result, text] : {std::pair{2, "cs.battle.text49"}, {3, "cs.battle.text18"}}) {
    arrive(100).menuGZCallback();
    answer(result);
    EXPECT_TRUE(r.sees(text) && !r.waiting());
  }
  arrive(100);
  r.forgetSent();
  hud->menuGZCallback();
  answer(0);
  EXPECT_EQ(r.sentIds(), (std::vector<u32>{569, 573, 569}));
  EXPECT_FALSE(opened("CSBattleEnterScene"));
  answer(0);
  EXPECT_TRUE(opened("CSBattleEnterScene") && G::s_isChangeMap);
}

TEST_F(HudTest, NewTalentPointsLeadToTheFirstPageInUse) {
  G::s_isNeedShowTip = true;
  r.tap(arrive(30).masterInfoItem);
  Packet_S2C_LoadMasterInfo master;
  master.attackPoints = -1, master.economyPoints = 3, master.universalPoints = 1;
  r.answer(master).frame();
  EXPECT_TRUE(opened("CCMasterEconomicDialog z50 tab66"));
  EXPECT_FALSE(hud->masterInfoItem->visible());
}

TEST_F(HudTest, DiscountsAreFetchedOnceAndNotReadFromAnotherActivity) {
  G::activityIsOpen = G::s_isDiscountActivity = true;
  runActivity(G::s_activityDiscount);
  arrive(30);
  auto content = [&](u32 type, std::string json) {
    r.answer<Packet_TEMP_ActivityInfo>(u32{0}, type, u64{0}, u64{0}, json).frame();
  };
  content(23, R"({"lvllimit": 30})");
  content(18, R"({"5": 20, "7": "x"})");
  poll();
  EXPECT_EQ(G::s_activityIdAndDiscount[5], std::pair(true, 20));
  EXPECT_FALSE(G::s_activityIdAndDiscount[0].first || G::s_activityIdAndDiscount[7].first);
  EXPECT_EQ(r.timesSent(722), 1);
}

TEST_F(HudTest, TheQuestionnaireOpensUntilItIsAnswered) {
  WebServer web;
  G::s_isQuestionnareOpen = 1;
  GameUserData::s_pelmarId = "a&b";
  web.answer("", {"0"});
  r.tap(arrive(30).questionnaireItem);
  ASSERT_TRUE(r.until([&] { return r.java().timesCalled("toPay") == 1; }));
  EXPECT_TRUE(r.java().lastTexts("toPay")[0].ends_with("/zad/zhuanti/wjdt/mobile.html?uid=a%26b"));
  web.answer("", {"1"});
  r.tap(hud->questionnaireItem);
  EXPECT_TRUE(r.until([&] { return !hud->questionnaireItem->visible(); }));
}

TEST_F(HudTest, ThePiratesPanelSendsTheChosenOption) {
  arrive(30).menuKjhdCallback();
  r.answer<Packet_S2C_SeaAggressionHangUpInfo>(u8{1}).frame();
  EXPECT_TRUE(r.sees("kjhd.text11"));
  arrive(30).menuKjhdCallback();
  r.answer<Packet_S2C_SeaAggressionHangUpInfo>(u8{0})
      .frame()
      .tapAt({260, 240})
      .tapAt({260, 200})
      .tap("kjhd.text28")
      .tap("kjhd.text28");
  EXPECT_EQ(r.sent<Packet_C2S_SeaAggressionHangUp>().option, 3);
  EXPECT_EQ(r.timesSent(815), 1);
  Answers::shared().raise(Packet_S2C_SeaAggressionResult::kId);
  r.frame();
  EXPECT_TRUE(opened("CCKjhdResultLayer") && !r.sees("kjhd.text33"));
}

TEST_F(HudTest, WhatThePiratesFightHasBroughtIsToldThoughThePanelHasClosed) {
  r.open("KjhdLayer").tapAt({260, 240}).tap("kjhd.text28").run(31, 0.1).tapAt({260, 240}).tap("kjhd.text28").run(0.1);
  ASSERT_FALSE(r.sees("kjhd.text33"));
  Answers::shared().raise(Packet_S2C_SeaAggressionResult::kId);
  r.frame();
  EXPECT_TRUE(opened("CCKjhdResultLayer"));
}

TEST_F(HudTest, ThePiratesPanelStartsOnTheRunningOption) {
  G::hangUpInfo.hangUp = 0x43;
  EXPECT_FALSE(r.open("KjhdLayer").sees("d603.png"));
  r.tap("kjhd.text28");
  G::hangUpInfo.hangUp = 0x42;
  EXPECT_TRUE(r.open("KjhdLayer").sees("d603.png"));
  r.tapAt({260, 240}).tap("kjhd.text28");
  EXPECT_FALSE(r.sees("kjhd.text33") || r.timesSent(815));
}

}  // namespace
