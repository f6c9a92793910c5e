#include "platform/clock.h"
#include "protocol/character.h"
#include "protocol/formation.h"
#include "protocol/item.h"
#include "state/item_tools.h"
#include "support/own_city.h"
#include "support/tables.h"

using G = GlobelValue;
using Ids = std::vector<int>;

namespace {

enum Kind { kSword = 9001, kBlade, kUtensil, kFlag, kBetterFlag, kChest, kStone, kGem, kUnsellable, kUnknown };

class Bag : public testing::Test {
 protected:
  Bag() {
    clocks::freeze(1000);
    tables::put(XML_NAME::Items, R"(<Items>
      <Item ident="9001" type="1" needLevel="10" sell="7" qualityType="2"/>
      <Item ident="9002" type="7" needLevel="130" hasNotch="1" qualityType="2"/>
      <Item ident="9003" type="8" qualityType="5"/>
      <Item ident="9004" type="11" sell="3"/><Item ident="9005" type="11"/>
      <Item ident="9006" type="100" boxType="1"/>
      <Item ident="9007" type="102" level="9" sell="4" needLevel="200"/>
      <Item ident="9008" type="102" level="10" sell="5"/>
      <Item ident="9009" type="111"/></Items>)");
    tables::put(XML_NAME::ItemCast, R"(<Casts><Cast oriItemId="9001" levelLimit="-1"/>
      <Cast oriItemId="9002" levelLimit="50"/></Casts>)");
  }
  ~Bag() override {
    for (ItemData* item : G::itemList) delete item;
  }

  // Keys count up from 1.
  static ItemData& add(int kind, int wearer = 0) {
    auto* item = G::itemList.emplace_back(new ItemData);
    item->dbId = G::itemList.size();
    item->itemId = kind;
    item->generalId = wearer;
    item->receivedTime.setNow();
    return *(G::itemMap[item->dbId] = item);
  }
  static Ids keys(const G::Items& items) {
    Ids ids;
    for (ItemData* item : items) ids.push_back(item->dbId);
    return ids;
  }
};

TEST_F(Bag, EachScreenGetsItsOwnItems) {
  add(kSword);
  add(kSword, 40);
  add(kBlade).expireSeconds = 60;
  add(kBlade).bindState = 2;
  add(kUtensil);
  G::charInfo.utensilIds[4] = add(kUtensil).dbId;
  add(kFlag);  // 7
  add(kBetterFlag);
  add(kFlag, 40);
  add(kChest);  // 10
  add(kChest);
  add(kUnknown);

  EXPECT_EQ(keys(G::getEqItems()), (Ids{1, 4}));
  EXPECT_EQ(keys(G::getEqItemsSameType(1)), (Ids{1}));
  EXPECT_EQ(keys(G::getIntensifyItems()), (Ids{1, 2, 4, 7, 8, 9}));
  EXPECT_EQ(keys(G::getIntensifyItemsWithoutRebuild(1, -1)), (Ids{2, 4}));
  EXPECT_EQ(keys(G::getEnchantItems()), (Ids{4}));
  EXPECT_EQ(keys(G::getCanCastItems()), (Ids{1, 2}));
  EXPECT_EQ(keys(G::getUtensilsItems()), (Ids{5}));
  EXPECT_EQ(keys(G::getEtchedHouseItems()), (Ids{3, 4}));
  EXPECT_EQ(keys(G::getGeneralItems(40)), (Ids{2, 9}));
  EXPECT_EQ(keys(G::getGeneralItemsWithoutBattleFlag(40)), (Ids{2}));
  EXPECT_EQ(keys(G::getBattleFlags()), (Ids{8, 7}));
  EXPECT_EQ(keys(G::getStorageItems()), (Ids{11, 10, 1, 3, 4, 5}));
  EXPECT_EQ(G::getStorageDBIdById(kUtensil), (Ids{5}));
  EXPECT_EQ(G::getStorageItemsNumById(kBlade), 2);
  G::correctStoreageNums();
  EXPECT_EQ(G::charInfo.bagUsed, 7u);

  setBuildingLevel(0, 50);
  clocks::advance(60);
  EXPECT_EQ(keys(G::getCanCastItems()), (Ids{1, 2, 3, 4}));
}

TEST_F(Bag, SortsByQualityThenType) {
  for (int kind : {kUnknown, kSword, kBlade, kUtensil}) add(kind);
  std::sort(G::itemList.begin(), G::itemList.end(), G::eqComp);
  EXPECT_EQ(keys(G::itemList), (Ids{4, 3, 2, 1}));
}

TEST_F(Bag, AFormationIsCompleteWithFiveGeneralsInSevenPieces) {
  auto& formation = G::allFormationInfo.formationList.emplace_back();
  EXPECT_TRUE(G::isFormationHaveItem(false));
  setBuildingLevel(0, 230);
  for (u8 general = 1; general <= 5; ++general) {
    EXPECT_FALSE(G::isFormationHaveItem(false));
    formation.members.push_back({general, general});
    for (int piece = 0; piece < 7; ++piece) add(kSword, general);
  }
  EXPECT_TRUE(G::isFormationHaveItem(false));
  G::itemList.back()->itemId = kFlag;
  setBuildingLevel(0, 1);
  EXPECT_FALSE(G::isFormationHaveItem(true));
}

TEST_F(Bag, AnItemLeavesWithItsLastPiece) {
  G::charInfo.bagCapacity = 10;
  G::charInfo.bagUsed = 1;
  add(kStone).count = 5;
  ItemTools::deleteItem(2, 9);
  ItemTools::deleteItem(1, 4);
  EXPECT_EQ(G::itemMap.at(1)->count, 1u);
  ItemTools::deleteItem(1, 2);
  EXPECT_TRUE(G::itemList.empty());
  EXPECT_EQ(G::charInfo.bagUsed, 0u);
}

TEST_F(Bag, PricesDependOnTheKindOfItem) {
  const std::pair<int, ItemTools::Price> cases[] = {{kSword, {1, 7}}, {kBlade, {16, 20}}, {kFlag, {65, 3}},
                                                    {kStone, {1, 4}}, {kGem, {16, 5}},    {kUnknown, {1, 0}}};
  for (const auto& [kind, price] : cases) EXPECT_EQ(ItemTools::getItemSellPrice(kind), price) << kind;
  EXPECT_TRUE(ItemTools::getCanSell(kSword));
  for (int kind : {kChest, kUnsellable, kUnknown}) EXPECT_FALSE(ItemTools::getCanSell(kind)) << kind;
}

}  // namespace
