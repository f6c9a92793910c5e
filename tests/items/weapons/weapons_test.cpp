#include "host/server/sample.h"
#include "protocol/general.h"
#include "protocol/requests/equipment.h"
#include "protocol/requests/generals.h"
#include "protocol/window_answers.h"
#include "state/generals.h"
#include "state/player.h"
#include "support/late_answers.h"
#include "support/tables.h"
#include "support/window_tour.h"
#include "ui/items/weapon_panel.h"
#include "ui/kit/catalogue.h"
#include "ui/kit/list.h"

using namespace Protocol;

TOUR_WINDOWS("src/items/weapons");

namespace {

constexpr int kGuanYu = 601, kZhaoYun = 602, kLuBu = 603, kBladePieces = 21, kSpearPieces = 25;

Robot& served(Robot& r) {
  for (int round = 0; round < 3; ++round) r.answered().run(0.2);
  return r;
}

// Of the generals whose weapon is active.
int starsIn(const Robot& r) {
  constexpr int kStarTag = 1134;
  const std::vector<Node*> nodes = r.nodes();
  return int(std::count_if(nodes.begin(), nodes.end(), [](const Node* node) { return node->tag() == kStarTag; }));
}

}  // namespace

TEST(Weapons, ComposesADrawingActivatesTheWeaponAndQuenchesIt) {
  Robot r;
  served(r.enterCity().tapBuilding(player::kSmithy).run(0.5).tap("仓库").answered().tap("专属材料"));
  served(r.tapTag(kBladePieces)).snapshot("pieces").tap("exWeapon.text25").snapshot("compose").tap("comfirm");
  EXPECT_TRUE(served(r).toasted("青龙刀图纸"));

  // A spare drawing becomes a universal one, whose button leads on to the weapons.
  ListView* groups = r.find<ListView>();
  served(r.tap(groups->cell(groups->count() - 1))).tap("exWeapon.text26").tap("comfirm");
  served(served(r).tap(groups->cell(0))).tap("c441_1.png");
  served(r);
  served(r.tap("神关羽")).snapshot("inactive").tap("exWeapon.text7").tap("comfirm");
  EXPECT_EQ(r.sent<Packet_C2S_WeaponUpgrade>().rank, 0);
  EXPECT_EQ(starsIn(served(r)), 2);
  served(served(r).run(5).tap("exWeapon.text8"));
  EXPECT_TRUE(r.toasted("+5") && r.sees("2440/70"));
  EXPECT_EQ(weapon::stepOf(kGuanYu), (WeaponStep{1, 1}));
}

TEST(Weapons, ABreakUnlocksTheSecondSkillWhosePopupClosesAfterThreeSeconds) {
  Robot r;
  served(r.logIn().open("CExWeaponDlgBase"));
  for (int i = 0; i < 2; ++i) served(r.tap("exWeapon.text8"));
  served(r.tap("exWeapon.text23").snapshot("break").tap("comfirm")).snapshot("skill");
  const int upgrades = r.timesSent<Packet_C2S_WeaponUpgrade>();
  EXPECT_TRUE(r.tapAt({353, 72}).sees("d1232.png"));  // on the quench button, which has been drawn anew under it
  EXPECT_EQ(r.timesSent<Packet_C2S_WeaponUpgrade>(), upgrades);
  EXPECT_FALSE(r.run(3).tapAt({20, 20}).sees("d1232.png"));

  served(r.tapAt({639, 16}));
  EXPECT_EQ(weapon::owned(kZhaoYun)->skillId2, 2u);
  EXPECT_TRUE(r.press({539, 90}).snapshot("tooltip").sees("exWeapon.text17"));
  EXPECT_FALSE(r.lift().sees("exWeapon.text17"));
}

TEST(Weapons, ABetterSkillTakesOnlyThePlaceOfTheOneInItsSlot) {
  constexpr u32 kSecondSlot = 2, kBetterFirstSlot = 3;
  Robot r;
  served(r.logIn().open("CExWeaponDlgBase"));
  for (u32 skill : {kSecondSlot, kBetterFirstSlot}) {
    Packet_C2S_GeneralSetWeapon::of(kZhaoYun, skill, 0).send();
    r.answered();
  }
  const auto& own = *weapon::owned(kZhaoYun);
  EXPECT_EQ(std::set({own.skillId1, own.skillId2}), std::set({kSecondSlot, kBetterFirstSlot}));
}

TEST(Weapons, AQuenchStrengthensItsBearer) {
  constexpr size_t kLeadership = 6;
  Robot r;
  served(r.logIn().open("CExWeaponDlgBase"));
  const auto leadership = [] { return roster::findGeneral(kZhaoYun)->battleAttrs[kLeadership]; };
  const int before = leadership();
  EXPECT_TRUE(served(r.tap("exWeapon.text8")).toasted("+5"));
  EXPECT_EQ(leadership(), before + 5);
}

TEST(Weapons, AStepBringsTheBestSkillOfEachSlot) {
  const XmlRecord weapon = tables::put(XML_NAME::ExclusiveWeapon, R"(<W>
      <Rank ident="1"><Star ident="0" skillPos="1" skillId="1"/></Rank>
      <Rank ident="2"><Star ident="3" skillPos="2" skillId="2"/></Rank>
      <Rank ident="4"><Star ident="0" skillPos="1" skillId="3"/></Rank>
      <Rank ident="6"><Star ident="5" skillPos="2" skillId="4"/></Rank></W>)");
  std::vector<int> ids;
  for (const WeaponSkill& skill : weapon::slotsAt(weapon, WeaponStep{6, 4})) ids.push_back(skill.skillId);
  EXPECT_EQ(ids, (std::vector{3, 2}));
}

TEST(Weapons, WithoutADrawingTheSourcesOpenAndAMissingGeneralGetsNoButton) {
  Robot r;
  served(r.logIn().open("CExWeaponDlgBase"));
  r.find<CExWeaponDetail>()->refresh(kLuBu);
  EXPECT_FALSE(r.sees("c235_1.png"));  // it would act on a weapon whose pictures are still loading
  EXPECT_FALSE(served(r).sees("c235_1.png"));
  served(r.tap("神关羽")).tap("c235_1.png");
  EXPECT_TRUE(r.toasted("etched.zhuzao.text11"));
  r.tap("dailyactive.text8");
  EXPECT_FALSE(catalogue::isOpen("CExWeaponDlgBase"));
  EXPECT_EQ(r.timesSent<Packet_C2S_WeaponUpgrade>(), 0);
}

TEST(Weapons, AClosedPreviewGivesTheUpgradesBackToThePage) {
  Robot r;
  served(r.logIn().open("CExWeaponDlgBase"));
  CExWeaponDetail* preview = CExWeaponDetail::node(kWeaponOfChat);
  preview->refresh(kGuanYu, std::numeric_limits<int>::max(), -1);
  served(r.show(preview));
  preview->removeFromParent();
  EXPECT_TRUE(served(r.frame().tap("exWeapon.text8")).toasted("+5"));
}

TEST(Drawings, ASubstituteCompletesTheSetUntilTheNextReload) {
  Robot r;
  served(r.logIn().open("CExWeaponResDlg"));
  EXPECT_TRUE(served(r.tapTag(kSpearPieces)).snapshot("missing").sees("3/4"));
  EXPECT_TRUE(served(r.tap("exWeapon.text51").tap("comfirm")).sees("4/4"));
  served(r.tap("exWeapon.text25").tap("comfirm"));
  EXPECT_TRUE(r.sees("1/4"));  // of the universal pieces, whose last has just been used
}

TEST(Drawings, APieceIsSoldOnceAndItsCountStopsAtNone) {
  Robot r;
  served(r.logIn().open("CExWeaponResDlg")).withhold<Packet_C2S_ExWeaponAppointDecompsePatch>();
  served(r.tapTag(kSpearPieces)).tapAt({676, 357}).tap("d386.png");
  EXPECT_TRUE(r.snapshot("sale").sees("*120"));
  r.tap("milleniumprison.ok").tap("milleniumprison.ok");
  EXPECT_EQ(r.timesSent<Packet_C2S_ExWeaponAppointDecompsePatch>(), 1);
  EXPECT_TRUE(served(r.answer<Packet_S2C_ExclusvieWeaponDecomposePatch>(u32{25}, u32{99})).sees("2/4"));
  EXPECT_EQ(weapon::drawingsOwned(kSpearPieces), 0);
}

TEST(Drawings, ASetWhoseLastPieceHeHasSoldLeavesTheList) {
  Robot r;
  r.logIn([](Lord& lord) {
    for (u32 other : {26, 27}) lord.stocks.erase({practice::stock::kDrawing, other});
  });
  served(r.open("CExWeaponResDlg").answered().tapTag(kSpearPieces));
  served(r.tapAt({676, 357}).tap("milleniumprison.ok"));
  EXPECT_FALSE(r.sees("0/4"));
}

TEST(Weapons, ALateQuenchLeavesTheOneOnShowThatHeHasTurnedTo) {
  Robot r;
  served(r.logIn().open("CExWeaponDlgBase")).withhold<Packet_C2S_WeaponUpgrade>().tap("exWeapon.text8");
  served(r.run(7.2, 0.05).tap("神关羽"));
  EXPECT_TRUE(served(answersCome<Packet_C2S_WeaponUpgrade>(r)).sees("青龙刀图纸"));
}

TEST(Weapons, AQuenchCostsWhatTheButtonSays) {
  Robot r;
  served(r.logIn().open("CExWeaponDlgBase")).withhold<Packet_C2S_ExWeaponMeterial>().tap("exWeapon.text8").answered();
  r.run(0.5).tap("exWeapon.text8").answered();
  EXPECT_EQ(r.timesSent<Packet_C2S_WeaponUpgrade>(), 1);
}

TEST(Weapons, AnActivationNamesTheUniversalDrawingThatItTakes) {
  Robot r;
  r.logIn([](Lord& lord) { lord.stocks[{practice::stock::kDrawing, weapon::kUniversalDrawing}] = 1; });
  served(r.open("CExWeaponDlgBase"));
  EXPECT_TRUE(served(r.tap("神关羽")).tap("exWeapon.text7").snapshot("activation").sees("（专属*0，万能*1）"));
}

TEST(Weapons, ASecondQuickTapQuenchesNothingForMoreStones) {
  Robot r;
  served(r.logIn().open("CExWeaponDlgBase"));
  for (int tap = 0; tap < 2; ++tap) r.press({353, 72}).lift().answered();
  EXPECT_EQ(r.timesSent<Packet_C2S_WeaponUpgrade>(), 1);
  EXPECT_EQ(r.run(1).press({353, 72}).lift().timesSent<Packet_C2S_WeaponUpgrade>(), 2);
}

TEST(Drawings, ACancelledSaleTakesNothingFromAnotherPiece) {
  Robot r;
  served(r.logIn().open("CExWeaponResDlg")).withhold<Packet_C2S_ExWeaponAppointDecompsePatch>();
  served(r.tapTag(kSpearPieces)).tapAt({676, 357}).tap("milleniumprison.ok");
  served(r.tap("dialog.appoint.autosell.text10").run(5.1, 0.1).tapTag(kBladePieces)).tapAt({676, 357});
  const i64 held = weapon::drawingsOwned(kBladePieces);
  EXPECT_TRUE(answersCome<Packet_C2S_ExWeaponAppointDecompsePatch>(r).sees("milleniumprison.ok"));
  EXPECT_EQ(weapon::drawingsOwned(kBladePieces), held);
}
