#include "army/formation/before_battle.h"
#include "army/formation/binding_view.h"
#include "army/formation/formation_grid.h"
#include "army/formation/formation_list.h"
#include "army/formation/formation_window.h"
#include "campaign/attack/army.h"
#include "config/fight_power.h"
#include "config/lookups/store_lookups.h"
#include "host/player/sight.h"
#include "host/server/sample.h"
#include "protocol/beauties.h"
#include "protocol/ranking.h"
#include "protocol/requests/campaign.h"
#include "protocol/requests/city.h"
#include "protocol/requests/equipment.h"
#include "protocol/requests/family.h"
#include "protocol/requests/formations.h"
#include "protocol/requests/generals.h"
#include "state/generals.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "support/late_answers.h"
#include "support/tables.h"
#include "support/window_tour.h"
#include "ui/data_tools.h"
#include "ui/generals/info_column.h"
#include "ui/widgets/text_input.h"

TOUR_WINDOWS("src/army/formation");

namespace {

using Places = std::map<int, u32>;

Places placesOf(const army::Members& members) {
  Places places;
  for (const auto& [position, id] : members) places[position] = id;
  return places;
}
Places generalsOf(int formationId) { return placesOf(roster::findFormation(formationId)->members); }

Vec onGrid(int position) { return {382 + 100 * ((position - 1) % 3), 336 - 100 * ((position - 1) / 3)}; }
Vec onField(int position) {
  const int row = (position - 1) / 3;
  return {100 + 110 * ((position - 1) % 3) - 15 * row, 235 - 85 * row};
}
Vec listRow(int row) { return {77, 374 - 90 * row}; }
constexpr Vec kBesideTheGrid{720, 150}, kGeneralsArrow{20, 380}, kFormationsArrow{780, 380};

// Sideways first, as a player does who doesn't want the list to scroll.
void carry(Robot& r, Vec from, Vec to) {
  r.press(from).moveTo(from + Vec{30, 0}).moveTo(to).lift().answered().run(0.2);
}

void openFormations(Robot& r) { r.open("CCFormationDialog").answered().run(0.5); }

// Leaves only generals 1, 2 and 3 in the first formation, at 2, 4 and 6; and 4 and 5 in the second, at 1 and 9.
void thinOut(Lord& lord) {
  lord.formation(1)->members.resize(3);
  std::erase_if(lord.formation(2)->members, [](auto& member) { return member.generalId < 4; });
}

}  // namespace

TEST(Formations, ThePlayerRearrangesAFormationAndMakesItTheDefault) {
  Robot r;
  r.logIn(thinOut).enterCity().tapBuilding(player::kTrainingGround).tapTag(4).answered().run(0.5);
  ASSERT_TRUE(r.find<army::CCFormationDialog>());
  EXPECT_FALSE(r.sees("dialog.formation.formation.default"));
  const i64 before = player::power();

  r.tap("UI/a/a211_2.png");
  const u32 first = GlobelValue::generalList[0]->generalId;
  carry(r, listRow(0), onGrid(5));
  carry(r, onGrid(9), kBesideTheGrid);
  EXPECT_EQ(generalsOf(2), (Places{{1, 4}, {5, first}}));
  EXPECT_EQ(player::power(), before);

  r.snapshot("rearranged").tap("dialog.formation.formation.default").answered().run(0.2);
  EXPECT_EQ(GlobelValue::allFormationInfo.defaultFormationId, 2u);
  EXPECT_FALSE(r.sees("dialog.formation.formation.default"));
  EXPECT_TRUE(r.sees("UI/a/a636.png"));
  EXPECT_LT(player::power(), before);
}

TEST(Formations, DoubleTapsPlaceAndRemoveAndAMoveChangesNoPower) {
  Robot r;
  openFormations(r.logIn(thinOut));
  const i64 full = player::power();
  ASSERT_EQ(GlobelValue::generalList[3]->generalId, 3u);

  r.tapAt(onGrid(6)).tapAt(onGrid(6)).answered().run(0.2);
  EXPECT_EQ(generalsOf(1), (Places{{2, 1}, {4, 2}}));
  EXPECT_LT(player::power(), full);

  r.tapAt(listRow(3)).tapAt(listRow(3)).answered().run(0.2);
  EXPECT_EQ(generalsOf(1)[6], 3u);
  const i64 restored = player::power();
  r.tapAt(listRow(3)).tapAt(listRow(3));  // he stands there already
  EXPECT_EQ(r.timesSent<Packet_C2S_FormationGenaralBattle>(), 1);

  r.tapAt(onGrid(8)).tapAt(onGrid(8));  // nobody to remove
  r.tapAt(listRow(3)).tapAt(listRow(3)).answered().run(0.2);
  EXPECT_EQ(generalsOf(1), (Places{{2, 1}, {4, 2}, {8, 3}}));
  EXPECT_EQ(player::power(), restored);
  EXPECT_EQ(r.timesSent<Packet_C2S_FormationRemoveGenaral>(), 1);
}

TEST(Formations, QuickChangesAllShowAndCount) {
  Robot r;
  openFormations(r.logIn(thinOut).withhold<Packet_C2S_FormationRemoveGenaral>());
  r.tapAt(onGrid(2)).tapAt(onGrid(2)).tapAt(onGrid(4)).tapAt(onGrid(4));
  for (u32 id : {1, 2})
    r.answer<Packet_S2C_FormationGenaralChangeRes>(u32{1}, u8{0}, id, u8{255}, u32{0xFFFFFFFF}, u8{255}).run(0.1);
  EXPECT_EQ(r.find<army::FormationArrangement>()->selectedId(), 0u);
  EXPECT_EQ(GlobelValue::rankPowerAtriInfo.generals.size(), 1u);
}

TEST(Formations, ChangesCountThoughTheWindowHasClosed) {
  Robot r;
  openFormations(
      r.logIn(thinOut).withhold<Packet_C2S_FormationRemoveGenaral>().withhold<Packet_C2S_SetDafaultFormation>());
  FightPower::refreshPower();  // the practice server's figure is an estimate
  i64 before = player::power();
  const auto expectFall = [&](Robot& answered) {
    EXPECT_LT(player::power(), std::exchange(before, player::power()));
    openFormations(answered);
  };
  r.tapAt(onGrid(6)).tapAt(onGrid(6)).tap("c52_1.png");
  expectFall(answersCome<Packet_C2S_FormationRemoveGenaral>(r));
  r.tap("UI/a/a211_2.png").run(0.1).tap("dialog.formation.formation.default").tap("c52_1.png");
  expectFall(answersCome<Packet_C2S_SetDafaultFormation>(r));
}

TEST(Formations, GrowWithTheirArt) {
  constexpr int kFishScales = 11;
  Robot r;
  r.logIn([](Lord& lord) { lord.technologies[kFishScales] = lord.formation(1)->formationByte = 4; });
  Packet_C2S_TechnologyIntersify::of(kFishScales, 4).send();
  r.answered();
  EXPECT_EQ(roster::findFormation(1)->formationByte, 5);
}

TEST(Formations, AGeneralIsNotHisOwnNamesake) {
  Robot r;
  openFormations(r.logIn(thinOut));
  carry(r, listRow(3), onGrid(5));  // general 3, who stands at 6
  EXPECT_EQ(generalsOf(1)[5], 3u);
  EXPECT_FALSE(r.toasted("speacial.general.samename"));
}

TEST(Formations, WhoIsToldOfANamesakeCanPlaceAnother) {
  constexpr u32 kOtherLiuBei = 31;
  Robot r;
  openFormations(r.logIn([](Lord& lord) {
    thinOut(lord);
    lord.addGeneral(kOtherLiuBei, 100);
  }));
  const auto place = [&](u32 id) {
    r.find<army::CCFormationDialog>()->generalsPanel()->selectGeneralId = id;
    r.run(0.5).tap("dialog.formation.formation.on").answered();
  };
  r.tapAt(onGrid(5));
  place(kOtherLiuBei);
  EXPECT_TRUE(r.toasted("speacial.general.samename"));
  EXPECT_EQ(generalsOf(1).count(5), 0u);
  place(4);
  EXPECT_EQ(generalsOf(1)[5], 4u);
}

TEST(Formations, WhoeverPlacesANamesakeIsTold) {
  constexpr u32 kOtherLiuBei = 31;
  for (const bool beforeBattle : {false, true}) {
    Robot r;
    r.logIn([](Lord& lord) {
      thinOut(lord);
      lord.generals.resize(3);
      lord.addGeneral(kOtherLiuBei, 100);
    });
    if (beforeBattle) {
      r.open("ChangeFormationDialog").answered().tapAt(kGeneralsArrow);
      carry(r, r.placeOf(sight::button("昭烈帝刘备")), onField(5));
    } else {
      openFormations(r);
      r.tapAt(onGrid(5)).run(0.7);
      const Vec him = r.placeOf(sight::button("昭烈帝刘备"));
      r.tapAt(him).tapAt(him).answered();
    }
    EXPECT_TRUE(r.toasted("speacial.general.samename")) << beforeBattle;
    EXPECT_EQ(generalsOf(1).count(5), 0u);
  }
}

TEST(Formations, WhoIsTappedOnTheFieldCanBeFed) {
  constexpr u32 kZhaoYun = 4;
  Robot r;
  openFormations(r.logIn([](Lord& lord) { lord.formation(1)->members = {{2, 1}, {4, kZhaoYun}}; }));
  r.tapAt(onGrid(4)).run(0.5).tap("c242_1.png").answered();
  EXPECT_TRUE(r.sees("dialog.epiphqny.text28"));
}

TEST(Formations, TheCardStaysWithWhomHeHasChangedOnTheField) {
  constexpr u32 kGuanPing = 9, kNextStage = 3209;
  Robot r;
  openFormations(r.logIn([](Lord& lord) {
    for (int food : {26, 27, 28}) lord.stocks[{food, 0}] = 300;
    lord.formation(1)->members = {{2, 1}, {4, kGuanPing}};
  }));
  const auto* card = r.tapAt(onGrid(4)).run(0.5).find<CCGeneralInfoPanelNew>();
  const std::string full = std::to_string(roster::findGeneral(kGuanPing)->soldierMax);
  r.tap(full + "/" + full).tap(r.find<TextFieldTTFDefaultTest>()->field()).type("\b\b\b\b\b250\n");
  r.tap("dialog.general.soldierLock4").tap("comfirm").answered().run(0.3);
  EXPECT_EQ(card->generalId, kGuanPing);
  EXPECT_TRUE(r.sees("250/" + full));

  r.tap("c242_1.png").answered();
  for (const char* food : {"包子", "烤肉", "美酒", "珍珠", "美玉", "香炉"}) r.tap(food).tap("comfirm").answered();
  r.tapAt({328, 348}).answered();
  EXPECT_EQ(card->generalId, kNextStage);
}

TEST(Formations, WhoTakesAnothersPlaceTakesTheCardToo) {
  constexpr u32 kZhangFei = 3, kGuanPing = 9;
  Robot r;
  openFormations(r.logIn([](Lord& lord) { lord.formation(1)->members = {{2, 1}, {4, kGuanPing}}; }));
  r.tap("张飞").tapAt(onGrid(4)).run(0.5).tap("dialog.formation.formation.on").answered().run(0.2);
  EXPECT_EQ(generalsOf(1), (Places{{2, 1}, {4, kZhangFei}}));
  EXPECT_EQ(r.find<CCGeneralInfoPanelNew>()->generalId, kZhangFei);
}

TEST(Formations, TwoOfHisChildrenStandTogether) {
  constexpr u32 kSon = 9102, kDaughter = 9101;
  Robot r;
  openFormations(r.logIn([](Lord& lord) {
    thinOut(lord);
    for (u32 child : {kSon, kDaughter}) lord.addGeneral(child);
  }));
  Packet_C2S_FormationGenaralBattle::of(1, kSon, 5).send();
  Packet_C2S_FormationGenaralBattle::of(1, kDaughter, 8).send();
  r.answered();
  EXPECT_EQ(generalsOf(1)[5], kSon);
  EXPECT_EQ(generalsOf(1)[8], kDaughter);
}

TEST(Formations, WhoIsDismissedCountsNoMore) {
  Robot r;
  r.logIn();
  FightPower::refreshPower();  // the practice server's figure is an estimate
  Packet_C2S_DismissGeneral::of(roster::defaultFormation()->members.back().generalId).send();
  r.answered();
  EXPECT_EQ(player::power(), FightPower::resetFormationPower());
}

TEST(Formations, AnEpiphanyLeavesTheMarksOfThePlaced) {
  Robot r;
  openFormations(r.logIn([](Lord& lord) {
    lord.formation(1)->members = {{2, 5}};
    for (int food : {26, 27, 28}) lord.stocks[{food, 0}] = 300;
  }));
  ASSERT_TRUE(r.sees("d470.png"));
  r.tap("赵云").run(0.3).tap("c242_1.png").answered();
  for (const char* food : {"包子", "烤肉", "美酒"}) r.tap(food).tap("comfirm").answered();
  r.tapAt({328, 348}).answered().run(0.1);
  EXPECT_TRUE(r.sees("d470.png"));
}

TEST(Formations, WhoIsTakenOutTwiceIsOut) {
  Robot r;
  openFormations(r.logIn(thinOut).withhold<Packet_C2S_FormationRemoveGenaral>());
  for (int i = 0; i < 2; ++i) Packet_C2S_FormationRemoveGenaral::of(1, 3, ~0u).send();
  answersCome<Packet_C2S_FormationRemoveGenaral>(r);
  EXPECT_EQ(generalsOf(1), (Places{{2, 1}, {4, 2}}));
}

TEST(Formations, AFingerOnAnEmptyPlaceHoldsNobody) {
  Robot r;
  openFormations(r.logIn(thinOut));
  const Places before = generalsOf(1);
  r.tapAt(onGrid(4)).run(0.7).tapAt(onGrid(5)).run(0.3).tapAt(onGrid(4)).answered().run(0.7);
  EXPECT_EQ(generalsOf(1), before);
  carry(r, onGrid(5), kBesideTheGrid);
  EXPECT_EQ(generalsOf(1), before);
}

TEST(Formations, DragsThatLeadNowhereSendNothing) {
  Robot r;
  r.logIn([](Lord& lord) {
    thinOut(lord);
    lord.formation(1)->formationByte = 7;
  });
  XmlRecord effect = army::technologyOf(1).child("Effect");
  effect.set("baseValue", "0.05"), effect.set("increase", "0.01");
  openFormations(r);
  EXPECT_TRUE(r.sees("0.120")) << "its bonus at level 7";
  r.forgetSent();
  carry(r, onGrid(4), onGrid(4));
  carry(r, listRow(0), kBesideTheGrid);
  carry(r, listRow(0), onGrid(1));  // locked
  r.press(listRow(1)).moveTo(listRow(0)).moveTo(onGrid(5)).lift();
  EXPECT_EQ(r.timesSent<Packet_C2S_FormationGenaralBattle>() + r.timesSent<Packet_C2S_FormationRemoveGenaral>(), 0);
}

TEST(Formations, ARefusalLeavesTheGridAndTheButton) {
  Robot r;
  openFormations(r.logIn().withhold<Packet_C2S_FormationRemoveGenaral>());
  const Places before = generalsOf(1);
  r.tapAt(listRow(1))
      .run(0.5)
      .tap("dialog.formation.formation.off")
      .answer<Packet_S2C_FormationGenaralChangeRes>(u32{1}, u8{1}, u32{1}, u8{255}, u32{0xFFFFFFFF}, u8{0})
      .run(1);
  r.tap("dialog.formation.formation.off");
  EXPECT_EQ(r.timesSent<Packet_C2S_FormationRemoveGenaral>(), 2);
  EXPECT_EQ(generalsOf(1), before);
}

TEST(Beauties, TakeEachOthersPlaces) {
  const army::Members seated{{2, 10}, {4, 20}};
  const std::tuple<u32, int, Places> cases[] = {
      {30, 2, {{2, 30}, {4, 20}}}, {20, 2, {{2, 20}, {4, 10}}},          {20, 4, {{2, 10}, {4, 20}}},
      {20, 6, {{2, 10}, {6, 20}}}, {30, 6, {{2, 10}, {4, 20}, {6, 30}}},
  };
  for (const auto& [id, position, places] : cases) EXPECT_EQ(placesOf(army::withBeauty(seated, id, position)), places);
}

TEST(Beauties, AreRefusedToASmallCity) {
  Robot r;
  openFormations(r.logIn([](Lord& lord) { lord.levels[player::kMainBuilding] = 119; }));
  EXPECT_TRUE(r.tap("dialog.formation.formation.bosom.type").toasted("dialog.formation.formation.bosom.error1"));
  EXPECT_EQ(army::CCFormationDialog::s_formation_type, army::CCFormationDialog::kGenerals);
}

TEST(Beauties, AreFilteredSeatedAndBound) {
  Robot r;
  openFormations(r.logIn());
  r.tapAt(listRow(3)).tap("dialog.formation.formation.bosom.type").tap("dialog.formation.formation.general.type");
  EXPECT_EQ(r.find<army::CCFormationDialog>()->generalsPanel()->selectGeneralId,
            GlobelValue::generalList[3]->generalId);
  r.tap("dialog.formation.formation.bosom.type").answered().run(0.3).snapshot("beauties");
  r.tap("d1275_5.png");
  carry(r, listRow(0), onGrid(6));
  EXPECT_EQ(placesOf(army::beautiesOf(1)->members), (Places{{2, 1}, {4, 2}, {6, 3}}));

  const auto& rows = GlobelValue::s_bosomFriendBindGeneral.binds;
  constexpr Vec kThirdRow{400, 165};
  r.tap("bosm.friend.formation.list.text02").snapshot("bindings");
  carry(r, listRow(1), kThirdRow);
  EXPECT_TRUE(r.toasted("bosm.friend.formation.list.text06"));
  carry(r, {715, 374}, kThirdRow);
  carry(r, listRow(1), kThirdRow);
  EXPECT_EQ(rows[2].generalId, GlobelValue::generalList[0]->generalId);
  EXPECT_NE(rows[2].beautyId, 0u);

  r.tapAt(kThirdRow).run(2.5).tapAt(kThirdRow).answered();  // too slow to undo it
  EXPECT_NE(rows[2].generalId, 0u);
  r.tapAt(kThirdRow).answered();
  EXPECT_EQ(rows[2].generalId, 0u);

  const i64 gold = player::gold();
  r.drag({400, 150}, {400, 350}).run(2).tap("c354.png").tap("comfirm").answered().answered();
  EXPECT_EQ(rows.size(), 4u);
  EXPECT_EQ(player::gold(), gold - 200);
  GlobelValue::s_bosomFriendBindGeneralNum.bindNum = 0;  // as after the next login
  EXPECT_TRUE(r.drag({400, 150}, {400, 350}).run(2).tap("c354.png").sees("400"));
  GlobelValue::charInfo.gold = 399;
  EXPECT_TRUE(r.tap("comfirm").toasted("horse.error.text01"));

  r.tap("dialog.formation.formation.general.type");
  EXPECT_FALSE(r.sees("bosm.friend.formation.list.text04"));
  EXPECT_TRUE(r.sees("dialog.formation.formationlist.title"));
}

TEST(Beauties, ABindingFollowsWhomHeEnlightens) {
  constexpr u32 kLiaoHua = 10, kRisen = 3211;
  Robot r;
  openFormations(r.logIn());
  Packet_C2S_BosomFriendBindGeneral::of(kLiaoHua, 1, 0).send();
  Packet_C2S_GeneralEpiphany::of(kLiaoHua).send();
  r.answered();
  EXPECT_EQ(GlobelValue::s_bosomFriendBindGeneral.binds[0].generalId, kRisen);
}

TEST(Beauties, TheBindingsStayWhereHeHasScrolledTo) {
  Robot r;
  openFormations(r.logIn());
  r.tap("dialog.formation.formation.bosom.type").answered().tap("bosm.friend.formation.list.text02").answered();
  r.drag({400, 150}, {400, 350}).run(2).tap("c354.png").tap("comfirm").answered().answered().run(0.2);
  EXPECT_GT(r.find<army::BosmFriendFormationList>()->scrolledBy().y, 0);
}

TEST(BeforeBattle, ThePlayerChangesHisLineUpAndAttacks) {
  Robot r;
  r.logIn([](Lord& lord) {
    thinOut(lord), lord.passed[2] = {201};
    lord.levels[0] = 200;  // later on a formation with gaps is warned of
  });
  const Open nextArmy{.p = jsonOf({{"instanceId", 2}, {"armyId", 202}})};
  campaign::chooseArmy(nextArmy);
  XmlRecord(GlobelValue::army).set("passStatus", std::to_string(campaign::kTarget));
  r.open("CCArmyDialog", nextArmy).answered().tap("lk.armydialog.bz").answered();
  carry(r, onField(6), onField(1));  // closed, so he leaves
  EXPECT_EQ(generalsOf(1), (Places{{2, 1}, {4, 2}}));

  r.tapAt(kGeneralsArrow).tapAt(kFormationsArrow).snapshot("drawers");
  carry(r, {65, 63}, onField(5));
  EXPECT_EQ(generalsOf(1)[5], GlobelValue::generalList[3]->generalId);
  EXPECT_TRUE(r.sees("changeformation.tip1"));

  r.tap("UI/a/a211_2.png").answered().run(0.4);
  const int power = FightPower::getGeneralForceById(4) + FightPower::getGeneralForceById(5);
  EXPECT_EQ(player::power(), power);
  EXPECT_TRUE(r.sees(std::to_string(power)));

  r.tap("c444_1.png").answered();
  EXPECT_EQ(r.sent<Packet_C2S_RequestBattle_PVE>().npcId, 202);
  EXPECT_FALSE(r.find<army::ChangeFormationDialog>());
}

TEST(BeforeBattle, ExchangedOutfitsShowInTheList) {
  Robot r;
  r.logIn([](Lord& lord) {
    thinOut(lord);
    for (practice::Item& piece : lord.bag) piece.generalId = piece.generalId <= 2 ? piece.generalId : 0;
  });
  r.open("ChangeFormationDialog").answered();
  EXPECT_FALSE(r.tapAt(kGeneralsArrow).sees("d1061_3.png"));  // those who wear a whole outfit are further down
  r.tap("赵云").answered().run(0.2);
  r.tapAt({700, 225}).tap("eq.eqexchange").answered().run(0.2);
  EXPECT_EQ(r.sent<Packet_C2S_ExchangeItem>().leftGeneralId, 4);
  EXPECT_TRUE(r.sees("d1061_3.png"));
}

TEST(BeforeBattle, ARefusedFormationIsNotShown) {
  Robot r;
  r.logIn(thinOut).withhold<Packet_C2S_SetDafaultFormation>().open("ChangeFormationDialog");
  r.tapAt(kFormationsArrow).tap("UI/a/a211_2.png").answer<Packet_S2C_SetDefaultFormationRes>(u8{1}, u32{2}).run(0.1);
  EXPECT_TRUE(r.sees("关羽"));
  EXPECT_FALSE(r.sees("赵云"));
}

TEST(BeforeBattle, OnlyASwitchedSoldierIsSent) {
  Robot r;
  r.logIn().open("ChangeFormationDialog");
  const XmlRecord troop = army::ChangeFormationDialog::getTroopInfo(0, 2, 205);
  const int enemyId = troop.children("Army").find("index", 4).integer("generalId");
  const std::string enemy = StoreLookups::getGeneralInfo(enemyId).text("name");
  const auto named = [&] { return std::ranges::count(r.texts(), enemy); };
  const auto before = named();
  r.tapAt({715, 150});  // the enemy's position 4, mirrored
  EXPECT_EQ(named(), before + 1);
  EXPECT_FALSE(r.sees("d1224.png"));
  r.tap("c52_1.png").tapAt(onField(4)).tap("c52_1.png");
  EXPECT_EQ(r.timesSent<Packet_C2S_SetGenaralBattleSoldier>(), 0);

  const SGeneralInfo general = *roster::findGeneral(2);
  r.tapAt(onField(4)).tap("d1224.png").tap("c52_1.png");
  EXPECT_EQ(r.sent<Packet_C2S_SetGenaralBattleSoldier>().soldierId, general.soldierId2);
}

TEST(BeforeBattle, ACommanderLeadsHisForceOnTheCardToo) {
  Robot r;
  r.logIn();
  roster::findGeneral(2)->eliteForceId = 1;
  r.open("ChangeFormationDialog").answered().tapAt(onField(4));
  const int force = CCDataTools::getEliteForceConnectSoldierId(1);
  EXPECT_TRUE(r.sees(StoreLookups::getSoldierInfo(force).text("name") + ": "));
  EXPECT_FALSE(r.sees("d1224.png")) << "what he can't change";
  const std::string figure = StoreLookups::getSoldierInfo(force).text("file") + "_1_01.png";
  const auto figures = [&] { return std::ranges::count(r.nodes(), figure, sight::pictureOf); };
  const auto onTheField = (r.tap("c52_1.png"), figures());
  r.press(onField(4)).moveTo(onField(4) + Vec{40, 0});
  EXPECT_GT(figures(), onTheField) << "under his finger, too";
}

TEST(BeforeBattle, NobodyIsTakenFromBehindTheList) {
  Robot r;
  r.logIn().open("ChangeFormationDialog").answered().tapAt(kGeneralsArrow);
  const Places before = generalsOf(1);
  for (int y = 60; y < 380; y += 10) carry(r, {110, float(y)}, {400, 300});
  EXPECT_EQ(generalsOf(1), before);
}

TEST(Formation, StaysOnShowWhenAnotherHasBecomeTheDefault) {
  Robot r;
  r.logIn().open("CCFormationDialog").answered().run(0.5);
  r.tap("UI/a/a211_2.png").withhold<Packet_C2S_SetDafaultFormation>().tap("dialog.formation.formation.default");
  r.run(30.5, 0.1).tap("UI/a/a211_3.png").press({77, 374}).moveTo({107, 374}).moveTo({482, 236});
  answersCome<Packet_C2S_SetDafaultFormation>(r).lift();
  EXPECT_EQ(r.sent<Packet_C2S_FormationGenaralBattle>().formationId, 3u);
  EXPECT_EQ(GlobelValue::allFormationInfo.defaultFormationId, 2u);
}

TEST(Formation, WhatItOpensIsSeenAlsoOverTheArena) {
  Robot r;
  r.enterCity().open("CCAthleticsDialog").answered().tapAt({100, 50}).answered();
  const auto* formation = r.find<ModalLayer>();
  EXPECT_NE(r.tapAt({224, 222}).answered().run(0.3).find<ModalLayer>(), formation);  // his leadership
}

TEST(BeforeBattle, ADragChangesTheFormationThatShows) {
  Robot r;
  r.logIn().withhold<Packet_C2S_SetDafaultFormation>().open("ChangeFormationDialog").answered().run(0.3);
  r.tapAt(kFormationsArrow).tap("UI/a/a211_2.png");
  r.press(onField(4)).moveTo(onField(4) + Vec{30, 0}).moveTo({400, 300}).lift();
  EXPECT_EQ(r.sent<Packet_C2S_FormationRemoveGenaral>().formationId, 1u);
}

TEST(Beauties, ABoughtRowShowsThoughABindingIsAnsweredMeanwhile) {
  Robot r;
  openFormations(r.logIn());
  r.tap("dialog.formation.formation.bosom.type").answered().tap("bosm.friend.formation.list.text02").answered();
  r.withhold<Packet_C2S_BosomFriendBindNumAdd>().drag({400, 150}, {400, 350}).run(2).tap("c354.png").tap("comfirm");
  r.answer(GlobelValue::s_bosomFriendBindGeneral).run(0.2);
  answersCome<Packet_C2S_BosomFriendBindNumAdd>(r).answered();
  EXPECT_EQ(GlobelValue::s_bosomFriendBindGeneral.binds.size(), 4u);
}

TEST(BeforeBattle, AWeakDefenceHasItsGradeAsOnTheSoldiersCard) {
  Robot r;
  r.logIn().answered();
  tables::put(XML_NAME::Soldier, R"(<Soldiers><Soldier ident="990" leaderAtkRate="1" leaderDefRate="0.3"
      strengthAtkRate="1" strengthDefRate="1" intellectAtkRate="1" intellectDefRate="1"/></Soldiers>)");
  r.open("ChangeFormationGeneralInfo", {.p = jsonOf({{"generalId", 1}, {"soldierId", 990}})}).run(0.1);
  EXPECT_TRUE(r.sees("0.30"));
  const std::vector<std::string> texts = r.texts();
  EXPECT_TRUE(std::ranges::count(texts, "D") == 1) << "it reads as an attack without a grade";
}
