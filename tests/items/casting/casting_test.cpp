#include "config/lookups/state_lookups.h"
#include "config/lookups/store_lookups.h"
#include "config/xml_config.h"
#include "host/server/sample.h"
#include "items/casting/cast_rules.h"
#include "items/smithy/work_list.h"
#include "protocol/requests/equipment.h"
#include "state/bag.h"
#include "state/events.h"
#include "state/globel_value.h"
#include "support/late_answers.h"
#include "support/tables.h"
#include "support/window_tour.h"
#include "ui/items/item_cells.h"
#include "ui/items/item_popup.h"
#include "ui/kit/catalogue.h"

TOUR_WINDOWS("src/items/casting");

namespace {

constexpr u32 kIronSword = 101, kSword = 102, kBetterSword = 150, kJadeDisc = 702, kDarkIron = 361;
constexpr Vec kFirstMaterial{596, 331}, kOverList{150, 150};
constexpr char kCast[] = "etched.zhuzao.text10";

Robot& openWith(Robot& r, u32 itemId) {
  const int uid = r.lord().itemOfKind(itemId)->dbId;
  return r.open("CCItemCastDialog", {.p = jsonOf({{"uid", uid}})}).answered().run(0.1);
}

TEST(Casting, TurnsAWornSwordIntoABetterOneAndTellsItsOpener) {
  Robot r;
  int reloads = 0;
  notifications::observe(events::kPieceCast, {r.logIn().scene(), [&reloads] { ++reloads; }});
  const u32 sword = r.lord().itemOfKind(kSword)->dbId;
  openWith(r, kSword).press({506, 331}).answered().lift();
  EXPECT_TRUE(r.press({359, 321}).snapshot("preview").sees("倚天剑") && r.sees("53级"));
  r.lift().tap(kCast).answered().run(1.5);

  EXPECT_FALSE(bag::findItem(sword));
  const ItemData* cast = bag::findItem(r.lord().lastItemKey);
  ASSERT_TRUE(cast);
  EXPECT_TRUE(cast->itemId == kBetterSword && cast->generalId == 1 && cast->level == 53);
  EXPECT_EQ(bag::findItem(r.lord().itemOfKind(kDarkIron)->dbId)->count, 3u);
  EXPECT_TRUE(r.sees("60") && r.tap(kCast).toasted("etched.zhuzao.text13"));
  r.tapAt({769, 449});
  EXPECT_EQ(reloads, 1);
}

TEST(Casting, ThePieceStaysOnTheBenchWhileItsStonesAreWon) {
  Robot r;
  r.logIn([](Lord& lord) { lord.removeItem(lord.itemOfKind(kDarkIron)->dbId, 5); });
  openWith(r, kSword).tap("etched.zhuzao.text15").answered().tap("skill.upgrade.text12").answered().run(0.5);
  EXPECT_TRUE(r.toasted("玄铁") && r.tap("skill.upgrade.text6").sees("青釭剑"));
}

TEST(Casting, ThePieceThatHeChoosesDuringTheGlowStaysOnTheBench) {
  Robot r;
  r.logIn([](Lord& lord) { lord.addItem(kIronSword); });
  openWith(r, kSword).tap(kCast).answered().run(0.2);
  const u32 next = r.lord().itemOfKind(kIronSword)->dbId;
  auto* cells = r.find<ListView>();
  int at = 0;
  while (u32(cells->cell(at)->tag()) != next) ++at;
  cells->scrollTo(at);
  r.tap(cells->cell(at)).run(1.5);
  EXPECT_TRUE(r.sees(kindOfItem(next).text("name")));
}

TEST(Casting, ForSilverShowsWhatIsLeft) {
  Robot r;
  r.logIn([](Lord& lord) {
    lord.addItem(kIronSword);
    lord.character.silver = 123456;
  });
  EXPECT_TRUE(openWith(r, kIronSword).tap(kCast).answered().run(1.5).sees("103456"));
}

TEST(Casting, TurnsEveryPlainPieceIntoABetterOneForSilver) {
  for (u32 kind : {101, 201, 301, 401, 501, 601, 701}) {
    Robot r;
    r.logIn([kind](Lord& lord) { lord.addItem(kind); });
    const u32 piece = r.lord().itemOfKind(kind)->dbId;
    openWith(r, kind).tap(kCast).answered().run(0.2);
    EXPECT_FALSE(bag::findItem(piece)) << kind;
  }
}

TEST(Casting, ReturnsTheJadesOfTheLevelsThatItTakesAway) {
  Robot r;
  r.logIn([](Lord& lord) { lord.itemOfKind(kIronSword)->level = 203; });
  const i64 before = r.lord().owns(cost_type::kOrange);
  openWith(r, kIronSword).press({506, 331}).answered().lift();
  EXPECT_TRUE(r.tap(kCast).answered().run(1.5).toasted("606 橙晶"));
  EXPECT_EQ(r.lord().owns(cost_type::kOrange) - before, 201 + 202 + 203);
}

TEST(Casting, TheTabBesideItShowsWhatHeHasJustCastWithItsEnchants) {
  constexpr u32 kSharpness = 11;
  Robot r;
  r.logIn([](Lord& lord) { lord.itemOfKind(kSword)->detail.enchants.enchant1 = kSharpness; });
  openWith(r, kSword).tap(kCast).answered().run(1.5);
  EXPECT_EQ(bag::findDetail(r.lord().lastItemKey)->enchants.enchant1, kSharpness);
  EXPECT_TRUE(r.tap("enchant.text1").answered().run(0.1).snapshot("after_cast").sees("倚天剑"));
}

TEST(Casting, TheNewPieceCanBeLockedAsTheOldOneWas) {
  Robot r;
  r.logIn([](Lord& lord) { lord.itemOfKind(kSword)->detail.bindSeconds = ~u32{0}; });
  openWith(r, kSword).tap(kCast).answered();
  const u32 made = r.lord().lastItemKey;
  ASSERT_EQ(bag::findDetail(made)->getLeavetime(), 0);
  Packet_C2S_EquipBind::of(made, 1).send();
  r.answered();
  EXPECT_EQ(bag::findDetail(made)->getLeavetime(), -1);
}

TEST(Casting, LiesOverASmithyThatATaskHasOpened) {
  Robot r;
  r.logIn().open("CCIntensifyDialog", {.z = 51}).answered();
  auto* popup = r.find<ItemInfoPanel>();
  popup->updateInfos(r.lord().itemOfKind(kSword)->dbId);
  popup->itemCastCallback();
  const Node* casting = r.answered().scene()->childByTag(12346);
  ASSERT_TRUE(casting);
  EXPECT_GE(casting->z(), 51);
}

TEST(Casting, NeedsItsJadeAndBothMaterials) {
  Robot r;
  r.logIn([](Lord& lord) {
    lord.itemOfKind(kDarkIron)->count = 1;
    lord.stocks[{cost_type::kOrange, 0}] = 299;
  });
  EXPECT_TRUE(openWith(r, kSword).tap(kCast).toasted("etched.zhuzao.text12"));
  GlobelValue::clientOrangeNum = 300;
  EXPECT_TRUE(r.tap(kCast).toasted("etched.zhuzao.text11")) << "a single stone fills only one slot";
  EXPECT_EQ(r.timesSent<Packet_C2S_EtchedHouseCasting>(), 0);
}

TEST(Casting, BuysAMissingStoneAndLetsOneBeDraggedBack) {
  Robot r;
  r.logIn([](Lord& lord) { lord.addItem(kJadeDisc); });
  openWith(r, kJadeDisc).tap("etched.zhuzao.text21").snapshot("purchase").tap("etched.zhuzao.text24").answered();
  EXPECT_TRUE(r.toasted("etched.zhuzao.text27") && r.sees("item3610.png"));
  EXPECT_TRUE(r.drag(kFirstMaterial, kOverList).tap(kCast).toasted("etched.zhuzao.text11"));
}

TEST(CastRules, KeepTheLevelThatTheSpentSilverBuys) {
  Robot r;
  const XmlRecord plain = StoreLookups::getItemInfo(101), fine = StoreLookups::getItemInfo(kSword);
  EXPECT_EQ(items::levelAfterCast(fine, fine, 80), 80);
  EXPECT_EQ(items::levelAfterCast(plain, fine, 1), 1);
  EXPECT_EQ(items::levelAfterCast(fine, plain, 80), 79);

  // The next quality takes twice the silver a level.
  config::types("ItemQuality").byIdent(1).set("coef", "1");
  config::types("ItemQuality").byIdent(2).set("coef", "2");
  tables::put(XML_NAME::Intensify, R"(<I><Type qualityType="1" itemType="1" increase="10"/>
      <Type qualityType="2" itemType="1" increase="10"/></I>)");
  const XmlRecords kinds = tables::put(XML_NAME::AncientTrader, R"(<T><K qualityType="1" type="1"/>
      <K qualityType="2" type="1"/></T>)")
                               .children("K");
  for (auto [before, after] : {std::pair{10, 7}, {50, 41}})
    EXPECT_EQ(items::levelAfterCast(kinds[0], kinds[1], before), after);

  EXPECT_EQ(items::worthOfLostLevels(203, 150), 201 + 202 + 203);
  EXPECT_EQ(items::worthOfLostLevels(203, 202), 203);
}

TEST(Casting, TheListBelowLearnsOfItThoughTheWindowHasClosed) {
  Robot r;
  r.logIn().open("CCIntensifyDialog").answered();
  const u32 sword = r.lord().itemOfKind(kSword)->dbId;
  openWith(r, kSword).withhold<Packet_C2S_EtchedHouseCasting>().tap(kCast).tapAt({769, 449});
  answersCome<Packet_C2S_EtchedHouseCasting>(r).answered();
  auto* grid = r.find<items::IntensifyItemScroll>()->child<ListView>();
  for (int i = 0; i < grid->count(); ++i) EXPECT_NE(u32(grid->cell(i)->tag()), sword);
}

}  // namespace
