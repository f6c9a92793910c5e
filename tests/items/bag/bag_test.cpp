#include "state/bag.h"
#include "config/xml_config.h"
#include "host/server/sample.h"
#include "items/bag/bag_grid.h"
#include "items/bag/bag_window.h"
#include "items/bag/item_uses.h"
#include "protocol/activity_centre.h"
#include "protocol/city.h"
#include "protocol/master.h"
#include "protocol/requests/city.h"
#include "protocol/requests/equipment.h"
#include "protocol/requests/generals.h"
#include "protocol/requests/player.h"
#include "protocol/skin.h"
#include "protocol/warehouse.h"
#include "protocol/window_answers.h"
#include "state/general_data.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "support/late_answers.h"
#include "support/window_tour.h"
#include "ui/items/item_cells.h"

using namespace items;

TOUR_WINDOWS("src/items/bag");

namespace {

constexpr u32 kSword = 101, kFineArmour = 202, kSilverChest = 1011, kGift = 1012, kIron = 1021, kPortraitChest = 1081,
              kChoiceChest = 1091;

// The bag of a lord who owns nothing else; its items have the keys 1, 2, …
void openBagWith(Robot& r, std::vector<std::pair<u32, u32>> stacks, const std::function<void(Lord&)>& change = {}) {
  r.logIn([&](Lord& lord) {
    lord.bag.clear();
    lord.lastItemKey = 0;
    lord.character.bagCapacity = 8;
    for (const auto& [itemId, count] : stacks) lord.addItem(itemId, count);
    if (change) change(lord);
  });
  r.open("CCStorageDialog").answered();
}

ListView& grid(Robot& r) { return *r.find<ItemScroll1>()->child<ListView>(); }

Robot& choose(Robot& r, u32 itemId) {
  const auto shown = GlobelValue::getStorageItems();
  const int index =
      std::find_if(shown.begin(), shown.end(), [&](auto* item) { return item->itemId == itemId; }) - shown.begin();
  grid(r).scrollTo(index);
  return r.tap(grid(r).cell(index)).answered();
}

int held(u32 itemId) {
  int count = 0;
  for (const ItemData* item : GlobelValue::itemList) count += item->itemId == itemId ? item->count : 0;
  return count;
}

}  // namespace

TEST(Bag, AnAfternoonAtTheSmithy) {
  Robot r;
  r.enterCity().tapBuilding(player::kSmithy).run(0.5).tap("仓库").answered();
  const int armours = held(kFineArmour), iron = held(kIron), cells = player::bagSize();
  const i64 silver = player::silver(), gold = player::gold();

  choose(r, kChoiceChest).tap("useitem").tap("button.sure");
  EXPECT_EQ(r.timesSent<Packet_C2S_UseStoneChest>(), 0);
  r.tap("Image/Item/item202.png").tap("button.sure").answered();
  EXPECT_TRUE(r.toasted("明光铠"));
  EXPECT_EQ(held(kFineArmour), armours + 1);

  choose(r, kIron).tap("sell").tap("-10").tap("-10").tap("d388.png").tap("d388.png");
  const int sold = std::max(iron - 20, 1) + 2;
  EXPECT_TRUE(r.sees("*" + std::to_string(200 * sold)));
  r.tap("button.sure").answered();
  EXPECT_EQ(held(kIron), iron - sold);
  EXPECT_EQ(player::silver(), silver + 200 * sold);

  r.tap("add_sto").snapshot("buying a cell").tap("comfirm").answered();
  EXPECT_EQ(player::gold(), gold - 10);
  EXPECT_TRUE(r.sees("/" + std::to_string(cells + 1)));
}

TEST(Bag, CellsTakeLongerAndCostMoreAsItGrows) {
  for (auto [cell, minutes] : {std::pair{1, 5}, {4, 17}, {20, 385}, {27, 707}, {28, 720}})
    EXPECT_EQ(BagCells::getTimeByCellId(cell), minutes);
  for (auto [cells, gold] : {std::pair{199, 10}, {200, 50}, {399, 50}, {400, -1}})
    EXPECT_EQ(BagCells::getAddCellCost(cells), gold);
}

TEST(Bag, ATimedCellIsHurriedAndThenOpened) {
  Robot r;
  openBagWith(r, {});
  r.answer<Packet_S2C_LoadWarehouseCellInfo>(u32{10}, u32{95 * 30}, u32{30}).run(1.1);
  EXPECT_TRUE(r.sees("15" + gameText("gold")));
  r.tap("c307_1.png").tap("comfirm").answered();
  EXPECT_EQ(BagCells::nextCellCost(), 0);
  EXPECT_TRUE(r.tap("add_sto").sees("dialog.storage.unlock"));
  EXPECT_TRUE(r.tap("comfirm").answered().sees("0/9"));
  EXPECT_EQ(BagCells::openingSeconds(), 7 * 60);
  EXPECT_EQ(BagCells::nextCellCost(), 10);
}

TEST(Bag, AfterTheLastTimedCellGoldBuysTheNext) {
  Robot r;
  r.logIn().withhold<Packet_C2S_Unbind_Warehouse_Cell>().open("CCStorageDialog").answered();
  r.answer<Packet_S2C_LoadWarehouseCellInfo>(50u, 720 * 60u, 10u).run(1.1).tap("add_sto").tap("comfirm");
  r.answer<Packet_S2C_UnbindWarehouseCell>(51u).run(0.6);
  EXPECT_FALSE(r.tap("add_sto").sees("dialog.storage.unlock"));
}

TEST(Bag, HoldsNothingThatIsGoodForNothing) {
  constexpr int kFirstThing = 101, kEnchantStone = 763, kFamilyBook = 608;
  Robot r;
  std::set<int> needed{kEnchantStone, kFamilyBook};
  for (XmlRecord cast : config::table(XML_NAME::ItemCast).children("Cast"))
    needed.insert({cast.integer("itemId1"), cast.integer("itemId2")});
  for (XmlRecord kind : config::table(XML_NAME::Items).children("Item")) {
    if (kind.integer("type") < kFirstThing || needed.contains(kind.ident())) continue;
    EXPECT_NE(useOf(kind), Use::None) << kind.text("name");
  }
}

TEST(Chests, WhatHePicksIsHis) {
  constexpr u32 kCityLooks = 1103, kGeneralLooks = 1121;
  Robot r;
  r.logIn().open("CCStorageDialog").answered();
  choose(r, kPortraitChest).tap("useitem").answered().tapAt({340, 300}).tap("button.sure").answered();
  choose(r, kCityLooks).tap("useitem").answered().tap(r.all<ListView>().back()->cell(1)).tap("button.sure").answered();
  choose(r, kGeneralLooks).tap("useitem").answered().tap("button.sure").answered();
  Packet_C2S_AskChestMasterHeadList().send();
  Packet_C2S_CitySkinInfo().send();
  r.answered();
  EXPECT_EQ(GlobelValue::s_masterHeadpicChestList.headIds.size(), 2u);
  EXPECT_TRUE(GlobelValue::s_citySkinInfo.owned.find(",2") != std::string::npos);
  EXPECT_NE(GeneralData::s_extraGeneralSkinActive.skinId, 0u);
}

TEST(Chests, ALookThatHeHasTurnsIntoGold) {
  constexpr u32 kGeneralLooks = 1121;
  Robot r;
  r.logIn();
  const u32 chest = r.lord().itemOfKind(kGeneralLooks)->dbId;
  const i64 gold = player::gold();
  for (i64 gained : {0, 200}) {
    Packet_C2S_UseGeneralSkinChest::of(chest, 0).send();
    EXPECT_EQ((r.answered(), player::gold()), gold + gained);
  }
  EXPECT_TRUE(r.toasted("黄金*200"));
}

TEST(Chests, ASoldOneBringsWhatTheBagPays) {
  Robot r;
  r.logIn().open("CCStorageDialog").answered();
  const int jade = GlobelValue::clientOrangeNum;
  choose(r, kPortraitChest).tap("useitem").answered().tap("Image/meiri06.png").tap("button.sure").answered();
  EXPECT_EQ(GlobelValue::clientOrangeNum, jade + 200);
}

TEST(Bag, TellsItsPlacesThoughTheChosenStackIsUsedUp) {
  constexpr u32 kWeaponChest = 1051;
  Robot r;
  r.logIn().open("CCStorageDialog").answered();
  choose(r, kWeaponChest).tap("useitem").tap("button.sure").answered();
  EXPECT_TRUE(r.sees(strf("%d/%d", int(player::bagUsed()), int(player::bagSize()))));
}

TEST(Bag, ListsWhatHeBuysInAWindowOverIt) {
  Robot r;
  openBagWith(r, {{kSword, 1}});
  Packet_C2S_BuyEquipment::of(kSilverChest).send();
  EXPECT_TRUE(r.answered().sees("item1011"));
}

TEST(Bag, ThePriceIsWhatASaleBrings) {
  constexpr u32 kFineSword = 150;  // sold for jade
  Robot r;
  openBagWith(r, {{kFineSword, 1}});
  EXPECT_TRUE(choose(r, kFineSword).sees("20") && !r.sees("20000"));
  EXPECT_TRUE(r.tap("sell").sees("晶石：20"));
}

TEST(Bag, ACellCostsWhatStandsBesideItsButton) {
  constexpr int kCells = 4;
  GlobelValue::activityIsOpen = GlobelValue::s_isDiscountActivity = true;
  GlobelValue::s_activityIdAndDiscount[kCells] = {true, 50};
  const std::string price = "5" + gameText("gold"), none = "-1" + gameText("gold");
  Robot r;
  r.logIn([](Lord& lord) { lord.character.bagCapacity = 150; }).open("CCStorageDialog").answered();
  EXPECT_TRUE(r.run(1.1).sees(price));
  GlobelValue::charInfo.bagCapacity = BagCells::kMostCells;
  EXPECT_FALSE(r.run(1.1).sees(none));
}

TEST(Bag, ASecondQuickTapBuysNoDearerCell) {
  constexpr int kQuestion = 7;
  Robot r;
  openBagWith(r, {});
  r.answer<Packet_S2C_LoadWarehouseCellInfo>(51u, 0u, 0u).run(1.1);
  setDontAskAgain(kQuestion);
  const auto buysCells = [](const MenuItem* item) {
    const auto* caption = item->child<TextNode>();
    return caption && caption->text() == gameText("add_sto");
  };
  const auto buttons = r.buttons();
  const Vec place = r.placeOf(*std::ranges::find_if(buttons, buysCells));
  for (int tap = 0; tap < 2; ++tap) r.press(place).lift().answered().run(0.1);
  EXPECT_EQ(r.timesSent<Packet_C2S_AddWareHouseNum>(), 1);
}

TEST(Bag, ACellIsHurriedOnceThoughTheBagHasClosed) {
  Robot r;
  openBagWith(r, {});
  r.answer<Packet_S2C_LoadWarehouseCellInfo>(u32{10}, u32{95 * 30}, u32{30}).run(1.1);
  r.withhold<Packet_C2S_Accelerate_Warehouse_Cell>().tap("c307_1.png").tap("comfirm").tap("c52_1.png");
  answersCome<Packet_C2S_Accelerate_Warehouse_Cell>(r);
  EXPECT_TRUE(r.open("CCStorageDialog").answered().tap("add_sto").sees("dialog.storage.unlock"));
}

TEST(Bag, ARefusedCellIsNotAskedForAgainAndAnEmptyCellAsksNothing) {
  Robot r;
  openBagWith(r, {});
  setDontAskAgain(7);
  r.withhold<Packet_C2S_AddWareHouseNum>().tap("c307_1.png").answer<Packet_S2C_AddWareHouseNum_Result>(u8{1}).run(0.5);
  EXPECT_TRUE(r.toasted("dialog.storage.error2"));
  EXPECT_EQ(r.timesSent<Packet_C2S_AddWareHouseNum>(), 1);
  EXPECT_EQ(r.timesSent<Packet_C2S_LoadSingleEquipmentInfo>(), 0);
}

TEST(Bag, OneKeyGetTakesAllInAndStopsAtARefusal) {
  Robot r;
  openBagWith(r, {{kIron, 1}, {kSword, 1}, {kSword, 1}, {kSword, 1}}, [](Lord& lord) {
    for (u32 uid : {2, 3, 4}) lord.item(uid)->expireSeconds = 3600;
  });
  choose(r, kIron).withhold<Packet_C2S_DrawEquipment>().tap("dialog.storage.oneKeyGet");
  r.answer<Packet_S2C_DrawEquipment>(u8{0}, u32{2}).run(0.1).answer<Packet_S2C_DrawEquipment>(u8{1}, u32{3}).run(1);
  EXPECT_EQ(r.timesSent<Packet_C2S_DrawEquipment>(), 2);
  EXPECT_EQ(r.sent<Packet_C2S_DrawEquipment>().uid, 3u);
}

TEST(Bag, WithNothingSelectedNoPriceIsNamedAndAllElseCanBeTakenIn) {
  Robot r;
  openBagWith(r, {{kSword, 1}, {kSword, 1}}, [](Lord& lord) {
    for (auto& item : lord.bag) item.expireSeconds = 3600;
  });
  grid(r).pick(3);  // a free cell
  EXPECT_TRUE(r.tap("dialog.storage.oneKeyGet").answered().timesSent<Packet_C2S_DrawEquipment>() > 0);
}

TEST(Bag, ASaleIsOfTheItemThatWasAskedAbout) {
  Robot r;
  openBagWith(r, {{kFineArmour, 1}, {kSword, 1}});
  choose(r, kSword).tap("sell");
  r.tell([](Reply& reply) { reply.take(1); }).run(0.1);  // the selection is on an empty cell now
  r.tap("comfirm").answered();
  EXPECT_EQ(r.sent<Packet_C2S_SaleEquipmentFromWareHouse>().uid, 2u);
  EXPECT_TRUE(r.sees("0/8"));
}

TEST(Bag, NoSilverIsEarnedThatTheStoreCannotHold) {
  Robot r;
  openBagWith(r, {{kIron, 5}, {kPortraitChest, 1}});
  GlobelValue::charInfo.silver = coinCapacity() - 500;
  EXPECT_TRUE(choose(r, kIron).tap("sell").tap("button.sure").toasted("lk.appiont.error5"));
  EXPECT_EQ(r.timesSent<Packet_C2S_SaleEquipmentFromWareHouse>(), 0);
  choose(r, kIron).tap("sell").tap("d386.png").tap("d386.png").tap("d386.png").tap("button.sure").answered();
  EXPECT_EQ(held(kIron), 3);

  choose(r, kPortraitChest).tap("sell").tap("comfirm").answered();
  EXPECT_EQ(held(kPortraitChest), 0) << "it is sold for jade";
}

TEST(Bag, AnIntensifiedPieceIsDegradedBeforeItIsSold) {
  Robot r;
  openBagWith(r, {{kSword, 1}}, [](Lord& lord) { lord.item(1)->level = 10; });
  EXPECT_TRUE(r.tap("sell").tap("comfirm").toasted("lk.appiont.error6"));

  r.withhold<Packet_C2S_EquipmentAction>().tap("dialog.intensify.yjjj").tap("comfirm");
  r.answer<Packet_S2C_EquipmentAction>(u8{1}, u32{1}, u8{3}, u32{0}, u32{10}, u64{0}).run(0.1);
  EXPECT_FALSE(r.toasted("dialog.intensify.text6") || r.waiting());

  r.withhold<Packet_C2S_EquipmentAction>(false).tap("dialog.intensify.yjjj").tap("comfirm").answered();
  EXPECT_TRUE(r.toasted("dialog.intensify.text6"));
  r.tap("sell").tap("comfirm").answered();
  EXPECT_EQ(held(kSword), 0);
}

TEST(Bag, ThirtyAreUsedAtOnceAndTheirRewardsToldAsOne) {
  Robot r;
  openBagWith(r, {{kSilverChest, 45}});
  EXPECT_TRUE(r.tap("useitem").toasted("storage.onekey.use.limit"));
  r.tap("+10").tap("button.sure").answered();
  EXPECT_EQ(held(kSilverChest), 15);
  EXPECT_TRUE(r.toasted("300000"));
}

TEST(Bag, WhatAChestHeldIsToldThoughTheBagHasClosed) {
  Robot r;
  openBagWith(r, {{kSilverChest, 1}});
  r.withhold<Packet_C2S_UseChest>().tap("useitem").tap("c52_1.png");
  EXPECT_TRUE(answersCome<Packet_C2S_UseChest>(r).toasted("10000"));
}

TEST(Bag, AStackThatLeavesUnderItsDialogIsNotSold) {
  Robot r;
  openBagWith(r, {{kIron, 5}});
  r.tap("sell")
      .answer<Packet_S2C_EquipmentLoadAllBegin>()
      .answer<Packet_S2C_EquipmentLoadAllEnd>()
      .tap("button.sure")
      .run(1);
  EXPECT_EQ(r.timesSent<Packet_C2S_SaleEquipmentFromWareHouse>(), 0);
}

TEST(Bag, AnItemThatAReloadTookAndBroughtBackIsDescribedAgain) {
  Robot r;
  openBagWith(r, {{kChoiceChest, 1}, {kSword, 1}});
  r.withhold<Packet_C2S_LoadSingleEquipmentInfo>();
  const u32 uid = choose(r, kSword).find<ItemScroll1>()->selectedItemId;
  const ItemData sword = *bag::findItem(uid);
  const int asked = r.timesSent<Packet_C2S_LoadSingleEquipmentInfo>();
  r.answer<Packet_S2C_EquipmentLoadAllBegin>().run(0.1);
  bag::addItem(sword);
  r.find<ItemScroll1>()->updateItem();
  EXPECT_EQ(r.run(0.1).timesSent<Packet_C2S_LoadSingleEquipmentInfo>(), asked + 1);
}

TEST(Bag, ARefilledGridStaysDeadUnderAWindow) {
  Robot r;
  openBagWith(r, {{kChoiceChest, 2}, {kIron, 5}});
  choose(r, kChoiceChest).tap("useitem").tell([](Reply& reply) { reply.take(2); }).run(0.1);
  r.tap(grid(r).cell(grid(r).count() - 1));
  EXPECT_FALSE(r.asked());
}

TEST(Bag, AGiftNeedsThreeFreeCells) {
  Robot r;
  openBagWith(r, {{kGift, 1}}, [](Lord& lord) { lord.character.bagCapacity = 3; });
  EXPECT_TRUE(r.tap("useitemOpen").toasted("dialog.storage.error3"));
  r.tap("add_sto").tap("comfirm").answered().tap("useitemOpen");
  EXPECT_TRUE(r.press({175, 295}).sees(strf("银币*%dW", 200 * r.lord().cityLevel() / 10000)));
  r.lift().tap("lvl.gift.text2").answered();
  EXPECT_EQ(held(kIron), 3);
}

TEST(Chests, OnlyWhatHeHasChosenIsDescribed) {
  Robot r;
  const u32 uid = r.logIn().lord().itemOfKind(kChoiceChest)->dbId;
  const std::string ofTheChest = kindOfItem(uid).child("Content").content();
  r.open("ChooseChestLayer", {.p = jsonOf({{"uid", uid}})});
  EXPECT_FALSE(r.tap("Image/Item/item1021.png").sees(ofTheChest));
  EXPECT_TRUE(r.tap("Image/Item/item202.png").sees(ofTheChest));
}

TEST(Chests, WhatIsOwnedCannotBePickedAndTheLastEntrySells) {
  Robot r;
  openBagWith(r, {{1081, 2}});
  r.tap("useitem").answered().tapAt({220, 300}).tap("button.sure");
  EXPECT_EQ(r.timesSent<Packet_C2S_MasterHeadChest>(), 0);
  EXPECT_TRUE(r.tapAt({340, 300}).tap("button.sure").answered().toasted("英主"));
  r.tap("useitem").answered().tap("Image/meiri06.png").tap("button.sure").answered();
  EXPECT_EQ(r.sent<Packet_C2S_MasterHeadChest>().chosenEntry, ~0u);
  EXPECT_TRUE(r.toasted("dialog.storage.avatar.sell"));
}

TEST(Chests, ASoldierSkinGoesToAGeneralWhoLacksIt) {
  Robot r;
  openBagWith(r, {{1082, 1}}, [](Lord& lord) { lord.general(1)->soldierId1 = 1; });
  r.withhold<Packet_C2S_SoldierSkinsChestUse>().tap("useitem").tap("刘备").tap("button.sure").tap("button.sure");
  EXPECT_EQ(r.timesSent<Packet_C2S_SoldierSkinsChestUse>(), 1);
  EXPECT_TRUE(r.answer<Packet_S2C_SoldierSkinsChestUse>(u32{0}, u32{0}, u32{0})
                  .run(0.1)
                  .toasted("dialog.storage.soldier.skin.use.exist"));
  r.withhold<Packet_C2S_SoldierSkinsChestUse>(false).tap("button.sure").answered();
  EXPECT_EQ(r.sent<Packet_C2S_SoldierSkinsChestUse>().generalId, 1u);
  EXPECT_FALSE(catalogue::isOpen("SoldierSkinChestLayer"));
}

TEST(Chests, ASoldierSkinThatHeOwnsTakesNoSecondChest) {
  Robot r;
  openBagWith(r, {{1082, 2}}, [](Lord& lord) { lord.general(1)->soldierId1 = 1; });
  r.tap("useitem").tap("刘备").tap("button.sure").answered();
  r.tap("useitem").tap("刘备").tap("button.sure").answered();
  EXPECT_TRUE(r.toasted("dialog.storage.soldier.skin.use.exist") && r.lord().itemOfKind(1082));
}

TEST(Chests, ATokenBoxTellsWhatWasAskedFor) {
  Robot r;
  openBagWith(r, {{1111, 1}});
  EXPECT_TRUE(r.tap("useitem").tap("milleniumprison.ok").toasted("token.text8"));
  r.withhold<Packet_C2S_UseTokenBox_Req>().tap("Image/Item/token2.png").tap("milleniumprison.ok");
  r.tap("Image/Item/token1.png").answer<Packet_S2C_UseTokenBox_Ack>(u32{1}, u32{0}).run(0.1);
  EXPECT_TRUE(r.toasted("赵云信物"));
}
