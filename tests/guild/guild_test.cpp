#include "protocol/guild.h"
#include "guild/technology/donation.h"
#include "host/server/sample.h"
#include "protocol/guild_war.h"
#include "protocol/requests/account.h"
#include "protocol/requests/guild.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "state/reset.h"
#include "support/late_answers.h"
#include "support/robot.h"
#include "support/tool_bar.h"
#include "support/window_tour.h"
#include "ui/dialog/window_bases.h"
#include "ui/kit/catalogue.h"

// The other tabs are reached through the list, which brings the guilds' names and their battles.
static void passTheList(Robot& r, const std::string& window) {
  if (window == "CCCropsGroupWorldDialog") return;
  Packet_C2S_LoadCrops().send();
  r.answered();
}

TOUR_WINDOWS("src/guild", .prepare = passTheList);

namespace {

using Texts = std::vector<std::string>;

void withoutGuild(Lord& lord) { lord.character.guildId = lord.character.guildState = 0; }

class Guild : public testing::Test {
 protected:
  // The listeners look only now and then.
  Robot& heard() { return r.answered().run(1.1, 0.05).answered(); }
  Robot& tap(std::string_view word) { return r.tap(word), heard(); }
  Robot& openHall() { return openTab(22), heard(); }
  Texts tabs() { return r.find<CCDialogBase1>()->m_vecTagIds; }
  bool offers(std::string_view key) {
    const auto buttons = r.buttons();
    return std::any_of(buttons.begin(), buttons.end(), [&](MenuItem* item) {
      return captionOf(item) && captionOf(item)->text() == Text(key.data()).str();
    });
  }

  Robot r;
};

TEST_F(Guild, NobodyGivesMoreSilverThanHeHas) {
  r.logIn([](Lord& lord) { lord.character.silver = 20'000; });
  openTab(24), heard();
  tap("lk.croptech.develop").tap("dialog.cg.text16");
  EXPECT_TRUE(tap("dialog.cg.text4").sees("lk.croptech.text1"));
  EXPECT_EQ(r.sent<Packet_C2S_Contribute>().silver, 20'000u);
}

TEST_F(Guild, SearchesJoinsDonatesAndLeaves) {
  r.logIn(withoutGuild).enterCity();
  tapTool(r, ToolBar::kGuild);
  heard();
  EXPECT_EQ(tabs(), Texts{"22"});
  EXPECT_EQ(GlobelValue::cropsInfos.size(), 14u);
  r.tap("虎");
  EXPECT_TRUE(tap("dialog.cg.join").sees("dialog.cg.error1"));
  r.tap("comfirm").tapAt({45, 39}).type("白马\n");
  EXPECT_TRUE(tap("dialog.cg.search").sees("白马义从") && r.sees("1/1"));
  tap("dialog.cg.join").tap("comfirm");
  EXPECT_TRUE(tap("dialog.cg.text2").sees("dialog.cg.text23"));
  r.tap("comfirm");
  EXPECT_TRUE(tap("dialog.cg.cancelSearch").sees("1/2"));

  tap("dialog.cg.join").tap("comfirm");
  EXPECT_EQ(tabs(), Texts({"22", "23", "24", "25"}));

  const i64 silver = player::silver();
  const int most = 200 * r.lord().cityLevel();
  tap("军团科技");
  tap("lk.croptech.develop").tap("dialog.cg.text16");
  EXPECT_TRUE(tap("dialog.cg.text4").sees(strf("%d/240000", 36000 + most)));
  EXPECT_EQ(player::silver(), silver - most);
  r.tap("comfirm").tap("tech22.png");
  tap("lk.croptech.goldDevelop").tap("+").tap("+").tap("-");
  tap("seatrade.sure").tap("comfirm");
  EXPECT_EQ(r.sent<Packet_C2S_GoldContribute>().gold, 10u);

  tap("军团列表").tap("dialog.cg.exit");
  EXPECT_TRUE(tap("comfirm").sees("dialog.cg.text9"));
  tap("comfirm");
  EXPECT_EQ(tabs(), Texts{"22"});
  EXPECT_FALSE(offers("dialog.cg.join"));
  r.run(10, 0.25);
  EXPECT_TRUE(offers("dialog.cg.join"));
}

TEST_F(Guild, OfEachCountryOneTakesANewcomerInAtOnce) {
  r.logIn([](Lord& lord) { lord = Lord::newcomer(lord.character.charId, "新兵", 2); });
  openHall().tap("虎");
  tap("dialog.cg.join").tap("comfirm");
  EXPECT_EQ(tabs(), Texts({"22", "23", "24", "25"}));
  EXPECT_TRUE(r.sees("14/30"));
  EXPECT_TRUE(tap("军团信息").sees("虎贲") && r.sees("翼德") && r.sees("新兵") && r.sees("14/30"));
  EXPECT_FALSE(offers("dialog.ci.advance")) << "who has given nothing yet doesn't rise";
}

TEST_F(Guild, WhoIsMadeItsLeaderIsOneThoughHeHasNeverLookedAtTheMembers) {
  r.logIn([](Lord& lord) { lord = Lord::newcomer(lord.character.charId, "新兵", 2); });
  openHall().tap("虎");
  tap("dialog.cg.join").tap("comfirm");
  r.answer<Packet_S2C_TransferCropsPosition>(u64{101}, player::myId(), u8{3});
  tap("军团科技").tap("军团列表");
  EXPECT_TRUE(offers("dialog.cg.text24")) << "the declaration";
  EXPECT_TRUE(r.tap("dialog.cg.exit").sees("dialog.cg.error2")) << "he can't leave it to itself";
}

TEST_F(Guild, WhoIsRefusedMayApplyElsewhereAtOnce) {
  r.logIn(withoutGuild);
  openHall().tap("丹");
  tap("dialog.cg.join").tap("comfirm");
  r.answer<Packet_S2C_ApplyExitCrops>(u8{0}, u8{1}, player::myId());
  EXPECT_TRUE((heard(), offers("dialog.cg.join")));
}

TEST_F(Guild, WhoIsTakenInBeforeHeHasOpenedTheHallIsAMember) {
  r.logIn(withoutGuild);
  r.answer<Packet_S2C_ConfirmApply>(0u, 1u, 0u, CropsMemberInfo{player::myId(), player::name(), 3});
  openHall();
  EXPECT_EQ(tabs(), Texts({"22", "23", "24", "25", "54"}));
}

TEST(GuildTechnology, TakesTheGoldThatItsPointsStillNeed) {
  const struct {
    int ceiling, level;
    u32 points;
    int gold;
  } cases[] = {{11, 9, 1000, 127}, {4, 3, 59'999, 1}, {4, 3, 57'001, 1},
               {4, 3, 57'000, 2},  {4, 3, 60'001, 0}, {3, 3, 0, 0}};
  for (const auto& [ceiling, level, points, gold] : cases)
    EXPECT_EQ(guild::goldToReach(ceiling, level, points), gold) << points;
}

TEST_F(Guild, TheLastPageOfApplicantsAsksForTheRest) {
  r.logIn().withhold<Packet_C2S_LoadAllCropsApplyMemberId>().withhold<Packet_C2S_LoadCropsApplyMemberInfoPerPage>();
  Packet_S2C_LoadAllCropsApplyMemberId all;
  for (u64 id = 101; id <= 137; ++id) all.applicantIds.push_back(id);
  r.open("CCCropApplyListDialog").answered().answer(all).run(0.2).tap("d359_1.png").tap("d359_1.png");
  EXPECT_TRUE(r.sees("3/3"));
  EXPECT_EQ(r.sent<Packet_C2S_LoadCropsApplyMemberInfoPerPage>().applicantIds.size(), 7u);
}

TEST_F(Guild, FoundsOneThinksBetterOfDisbandingItAndDisbandsItAfterAll) {
  r.logIn([](Lord& lord) {
    withoutGuild(lord);
    lord.character.silver = 2000;
  });
  openHall();
  // Until it is founded, his words stay in their fields.
  const auto found = [&](const char* name, const char* declaration) -> Robot& {
    r.tapAt({400, 330}).type(name).tapAt({400, 225}).type(declaration);
    return tap("dialog.cg.text4");
  };
  r.tap("dialog.cg.text1");
  GlobelValue::charInfo.silver = 1999;
  EXPECT_TRUE(found("虎 贲\n", " \n").sees("dialog.cg.text19"));
  GlobelValue::charInfo.silver = 2000;
  r.tap("comfirm");
  EXPECT_TRUE(tap("dialog.cg.text4").sees("dialog.cg.text21"));
  r.tap("comfirm");
  EXPECT_TRUE(found("\b\b\b卧 龙\n", "\n").sees("dialog.cg.error5"));
  r.tap("comfirm");
  EXPECT_TRUE(found("\n", "来\n").sees("dialog.cg.text20") && r.sees("卧龙"));
  tap("comfirm");
  EXPECT_EQ(tabs(), Texts({"22", "23", "24", "25"}));
  r.tap("dialog.cg.exit");
  EXPECT_TRUE(tap("comfirm").sees("dialog.cg.text27"));
  EXPECT_FALSE(tap("dialog.cg.text28").sees("dialog.cg.text27") || r.waiting());

  r.tap("dialog.cg.exit"), tap("comfirm").run(60, 0.25);
  Packet_C2S_KeepActive().send();
  EXPECT_TRUE(heard().sees("dialog.cg.text9"));
  EXPECT_FALSE(tap("comfirm").sees("卧龙"));
  EXPECT_EQ(tabs(), Texts{"22"});
}

TEST_F(Guild, ANewOneTakesNobodysNumber) {
  r.logIn();
  Packet_C2S_ExitCrops().send();
  r.answered().run(61);
  Packet_C2S_KeepActive().send();
  r.answered();
  Packet_C2S_CreateCrops::of("常山盟", "").send();
  r.answered();
  EXPECT_EQ(r.lord().character.guildId, 15u);
}

TEST_F(Guild, TheLeaderRunsIt) {
  r.logIn();
  openHall();
  EXPECT_EQ(tabs(), Texts({"22", "23", "24", "25", "54"}));
  EXPECT_TRUE(r.tap("dialog.cg.exit").sees("dialog.cg.error2"));
  r.tap("comfirm");

  tap("申请列表").tap("文伟").snapshot("applicant");
  EXPECT_FALSE(tap("lk.cropapply.ratify").sees("文伟"));
  EXPECT_FALSE(r.sees("1650")) << "the next one has moved into his place, but is not under the buttons";
  EXPECT_FALSE(offers("lk.cropapply.ratify"));
  r.tap("lk.cropapply.autoreceive").tapAt({534, 310});
  tap("seatrade.sure");
  EXPECT_EQ(r.sent<Packet_C2S_CropsAutoJionSetting>().setting, "11,0");
  EXPECT_TRUE(tap("lk.cropapply.closeauto").sees("lk.cropapply.autoreceive"));

  tap("军团战");
  tap("20:00");
  EXPECT_TRUE(tap("dialog.crop.apply.text6").snapshot("signed_up").sees("(4/50)"));
  EXPECT_EQ(r.sent<Packet_C2S_RequestJoinOrQuitMutilBattle>().minute, 30);
  EXPECT_FALSE(tap("dialog.crop.apply.text5").sees("云长"));
  EXPECT_FALSE(offers("dialog.crop.apply.text5"));
  tap("dialog.crop.apply.text7").tapAt({360, 270}).snapshot("positions").tap("见习").tap("seatrade.sure");
  EXPECT_EQ(r.sent<Packet_C2S_SetMutilBattleLimit>().positionId, 7u);

  tap("军团信息");
  EXPECT_FALSE(offers("dialog.ci.delete") || offers("dialog.cg.text13") || offers("dialog.ci.advance"));
  r.tap("汉升");
  EXPECT_FALSE(tap("dialog.ci.delete").sees("汉升"));
  EXPECT_TRUE(r.sees("14/30"));
  r.tap("云长");
  tap("dialog.cg.text13");
  // He is the vice leader now.
  EXPECT_TRUE((r.tapAt({116, 293}), offers("dialog.ci.advance")));
  EXPECT_FALSE((r.tapAt({286, 293}), offers("dialog.ci.delete")));
  EXPECT_TRUE((r.tap("孔明"), offers("dialog.ci.delete") && !offers("dialog.cg.text13")));
  r.tapAt({116, 293});
  tap("dialog.ci.advance").tap("云长");
  EXPECT_TRUE(offers("dialog.cg.text13")) << "he leads again, and there is only one leader";
}

TEST_F(Guild, ItsViceLeaderMayDismissOnWhateverPageTheListOpens) {
  r.logIn();
  openHall();
  tap("军团信息").tap("云长");
  tap("dialog.cg.text13");  // he is the vice leader now
  tap("d359_1.png").tap("公祐");
  EXPECT_TRUE(offers("dialog.ci.delete"));
  tap("军团列表"), tap("军团信息").tap("公祐");
  EXPECT_TRUE(offers("dialog.ci.delete"));
}

TEST_F(Guild, ASecondQuickTapSignsNobodyOff) {
  constexpr Vec kSignUp{498, 40};
  r.logIn();
  openHall();
  tap("军团战");
  for (int tap = 0; tap < 2; ++tap) r.press(kSignUp).lift().answered();
  EXPECT_EQ(r.timesSent<Packet_C2S_RequestJoinOrQuitMutilBattle>(), 1);
}

TEST_F(Guild, SendsWholeIdsAndNothingForWhoIsGone) {
  constexpr u64 kLarge = 0x1'8000'0001;
  r.logIn();
  openHall();
  tap("军团信息");
  r.withhold<Packet_C2S_FireMember>().answer<Packet_S2C_LoadAllCropsMemberId>(player::myId(), 1u, kLarge);
  r.answer<Packet_S2C_ConfirmApply>(0u, 1u, 0u, CropsMemberInfo{kLarge, "远客", 3});
  heard().tap("远客").tap("dialog.ci.delete");
  EXPECT_EQ(r.sent<Packet_C2S_FireMember>().memberId, kLarge);
  r.answer<Packet_S2C_DeleteCropsMember>(kLarge).run(6).forgetSent().tapAt({730, 39});
  EXPECT_EQ(r.timesSent<Packet_C2S_FireMember>(), 0);

  tap("申请列表").tap("公琰");
  tap("lk.cropapply.refuse").tap("lk.cropapply.refuse").tap("lk.cropapply.ratify");
  EXPECT_EQ(r.timesSent<Packet_C2S_RefuseApply>() + r.timesSent<Packet_C2S_ConfirmApply>(), 1);
}

TEST_F(Guild, AsksOnceForARecordThatNeverComes) {
  r.logIn(withoutGuild);
  openHall().forgetSent();
  r.tapAt({45, 39}).type("虎\n").tap("dialog.cg.search");
  Packet_S2C_LoadAllCropsIdName ghost;
  ghost.guilds = {{99, "无踪"}};
  r.answer(ghost).answer<Packet_S2C_DisbandCrops>(2u);
  EXPECT_FALSE(heard().waiting() || r.sees("虎贲"));
  tap("dialog.cg.join");
  tap("dialog.cg.cancelSearch");
  EXPECT_EQ(r.sentIds(), std::vector<u32>{272});
}

TEST_F(Guild, BeingThrownOutEndsADonationButARefusedExitDoesNot) {
  r.logIn();
  openHall();
  tap("军团科技").tap("tech23.png");
  r.answer<Packet_S2C_Contribute>(19u, 11u, 0u).answer<Packet_S2C_Contribute>(23u, 9u, 1000u);
  r.withhold<Packet_C2S_PerDayContribute>();
  tap("lk.croptech.goldDevelop").tap("seatrade.max");
  EXPECT_FALSE(r.sees("127黄金")) << "he may have given it today";
  r.answer<Packet_S2C_PerDayContribute>(0u, 0u).frame().tap("seatrade.max");
  EXPECT_TRUE(r.sees("127黄金"));  // levels 9 and 10
  GlobelValue::charInfo.gold = 12;
  EXPECT_TRUE(r.tap("seatrade.max").sees("12黄金")) << "he has no more";
  r.answer<Packet_S2C_ExitCrops>(u8{0}, u8{1}, 0u);
  EXPECT_FALSE(heard().sees("dialog.cg.text9"));
  r.answer<Packet_S2C_ExitCrops>(u8{1}, u8{0}, 0u);
  EXPECT_TRUE(heard().sees("dialog.cg.text10"));
  EXPECT_FALSE(r.sees("seatrade.max"));
  tap("comfirm");
  EXPECT_EQ(tabs(), Texts{"22"});
}

// Answers in the server's place: members or applicants with names such as "N218".
template <class Record, class Page>
void tellPage(Robot& r, std::vector<Record> Page::*records, const std::vector<u64>& ids) {
  Page page;
  for (u64 id : ids) {
    Record record;
    record.playerId = id;
    record.name = "N" + std::to_string(id);
    (page.*records).push_back(record);
  }
  r.answer(page).run(0.6);
}

TEST_F(Guild, NewsOfOthersPutNobodyElseUnderTheLeadersButtons) {
  r.logIn();
  openHall();
  r.withhold<Packet_C2S_LoadAllCropsMemberId>().withhold<Packet_C2S_LoadCropsMemberInfoPerPage>();
  r.withhold<Packet_C2S_TransferCropsPosition>().withhold<Packet_C2S_FireMember>();
  tap("军团信息");
  Packet_S2C_LoadAllCropsMemberId all;
  all.selfId = player::myId();
  all.memberIds = {all.selfId};
  for (u64 id = 201; id <= 223; ++id) all.memberIds.push_back(id);
  r.answer(all).run(0.2);
  const auto tell = [&] {
    const auto asked = r.sent<Packet_C2S_LoadCropsMemberInfoPerPage>().memberIds;
    tellPage(r, &Packet_S2C_LoadCropsMemberInfoPerPage::members, {asked.begin(), asked.end()});
  };
  tell();
  r.tap("d359_1.png").run(0.2);
  tell();

  r.tap("N217").tap("dialog.ci.delete").answer<Packet_S2C_FireMember>(u64{217}).run(0.6).tapAt({730, 39});
  EXPECT_EQ(r.timesSent<Packet_C2S_FireMember>(), 1);
  r.tap("N218").answer<Packet_S2C_DeleteCropsMember>(u64{203}).run(0.6);
  tell();
  r.tap("dialog.cg.text13");
  EXPECT_EQ(r.sent<Packet_C2S_TransferCropsPosition>().memberId, 218u);
}

TEST_F(Guild, WhoHasJoinedStandsOnThePageThatTheServerNames) {
  r.logIn().withhold<Packet_C2S_LoadAllCropsMemberId>().withhold<Packet_C2S_LoadCropsMemberInfoPerPage>();
  openHall();
  Packet_S2C_LoadAllCropsMemberId all;
  all.selfId = player::myId();
  for (u64 id = 201; id <= 220; ++id) all.memberIds.push_back(id);
  for (int opening = 0; opening < 2; ++opening) {
    r.open("CCCropInfoDialog").run(0.1, 0.02).answer(all).run(0.2);
    const auto asked = r.sent<Packet_C2S_LoadCropsMemberInfoPerPage>().memberIds;
    tellPage(r, &Packet_S2C_LoadCropsMemberInfoPerPage::members, {asked.begin(), asked.end()});
    all.memberIds.insert(all.memberIds.begin(), 150);  // it lists them by their ids
  }
  EXPECT_TRUE(r.sees("N150"));
}

TEST_F(Guild, TheApplicantWhomHeReadsAboutIsTheOneHeTakesIn) {
  r.logIn().withhold<Packet_C2S_LoadAllCropsApplyMemberId>().withhold<Packet_C2S_LoadCropsApplyMemberInfoPerPage>();
  r.withhold<Packet_C2S_ConfirmApply>().open("CCCropApplyListDialog").answered();
  Packet_S2C_LoadAllCropsApplyMemberId all;
  for (u64 id = 101; id <= 120; ++id) all.applicantIds.push_back(id);
  const auto tell = [&] {
    const auto asked = r.run(0.2).sent<Packet_C2S_LoadCropsApplyMemberInfoPerPage>().applicantIds;
    tellPage(r, &Packet_S2C_LoadCropsApplyMemberInfoPerPage::applicants, {asked.begin(), asked.end()});
  };
  r.answer(all), tell();
  r.tap("d359_1.png"), tell();
  all.applicantIds.insert(all.applicantIds.begin(), 100);
  r.tap("N119").answer(all), tell();
  r.tap("lk.cropapply.ratify");
  EXPECT_EQ(r.sent<Packet_C2S_ConfirmApply>().applicantId, 119u);
}

TEST_F(Guild, NewsLeaveTheChosenGuildTechnologyAndFighterChosen) {
  r.logIn(withoutGuild);
  openHall().withhold<Packet_C2S_ApplyJoinCrops>();
  Packet_S2C_CreateCrops made;
  made.cropsId = 999, made.name = "新军", made.ownerName = "somebody";
  r.tap("丹").run(0.1).answer(made).run(0.6).tap("dialog.cg.join");
  EXPECT_EQ(r.sent<Packet_C2S_ApplyJoinCrops>().guildId, 10u);
}

TEST_F(Guild, ADonationGoesToTheTechnologyThatHeHasChosen) {
  r.logIn();
  openHall();
  tap("军团科技").withhold<Packet_C2S_DefaultContribute>();
  r.tap("tech22.png").tap("lk.croptech.default").run(6.5, 0.05).tap("tech23.png");
  answersCome<Packet_C2S_DefaultContribute>(r).tap("lk.croptech.develop").answered();
  r.tap("dialog.cg.text16").tap("dialog.cg.text4");
  EXPECT_EQ(r.sent<Packet_C2S_Contribute>().technologyId, 23u);
}

TEST_F(Guild, WhoSignsUpTakesNobodysPlaceAndANewMemberNoText) {
  r.logIn();
  openHall();
  r.tap("dialog.cg.text24").run(0.2).answer<Packet_S2C_ConfirmApply>(0u, 1u, 0u, CropsMemberInfo{900, "远客", 3});
  EXPECT_TRUE(r.run(1, 0.05).sees("dialog.cg.text25")) << "the declaration that he is writing";
  r.tap("dialog.cg.text5");

  tap("军团战").tap("汉升").answered();
  r.answer<Packet_S2C_AddMemberMutilBattle>(5u, u8{3}, u8{20}, u8{0}, u64{777}, Str<36>("远客")).run(0.3);
  r.tap("dialog.crop.apply.text5");
  EXPECT_EQ(r.sent<Packet_C2S_RemoveMemberFromMutilBattle>().playerId, 104u);
}

TEST_F(Guild, ALeaderIsOneAlsoAfterALostLink) {
  r.logIn().enterCity();
  tapTool(r, ToolBar::kGuild);
  heard().tap("d359_1.png");
  heard().tapAt({769, 449}).run(0.3);
  forgetLastLogin();
  tapTool(r, ToolBar::kGuild);
  EXPECT_TRUE(heard().tap("dialog.cg.exit").run(0.2).sees("dialog.cg.error2"));
}

TEST_F(Guild, SignsUpForTheBattleThatHeHasChosenAndListsItsFighters) {
  r.logIn();
  openHall();
  tap("军团战");
  r.answer<Packet_S2C_AddMemberMutilBattle>(8u, u8{3}, u8{21}, u8{30}, u64{778}, Str<36>("他人")).run(0.3);
  EXPECT_FALSE(r.sees("他人"));
  r.answer<Packet_S2C_DelMemberMutiBattle>(u64{104}, 8u, u8{21}, u8{30}).run(0.3);
  EXPECT_TRUE(r.sees("汉升"));

  r.withhold<Packet_C2S_HasJoinedMutiBattle>().tap("dialog.crop.apply.text6").tap("20:00");
  answersCome<Packet_C2S_HasJoinedMutiBattle>(r).answered();
  EXPECT_EQ(r.sent<Packet_C2S_RequestJoinOrQuitMutilBattle>().minute, 0);
}

TEST_F(Guild, WhoSignsUpForOneBattleStandsOnItsListAlone) {
  r.logIn();
  Packet_C2S_RequestJoinOrQuitMutilBattle::of(0, 1, 5, 20, 0).send();
  for (auto [area, fighters] : {std::pair{8, 3}, {5, 4}}) {
    Packet_C2S_LoadAllMemberInfoFromMutilBattle::of(1, area, 20, 0).send();
    EXPECT_EQ((r.answered(), GlobelValue::g_loadMemberInfoFromMuilBattle.players.size()), fighters) << area;
  }
}

}  // namespace
