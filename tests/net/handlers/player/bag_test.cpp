/*
 * Checks that the bag, the details of its items, their wearers and the count of used places stay
 * in step through the messages that change them. The fixture's tables define five kinds of item;
 * load sends a list between 2218 and 2220 and then one detail for each item. The count starts at
 * 10 and is moved by the later messages, not by loading. The last two tests cover reward and
 * drawing lookups, which read tables instead.
 */
#include "state/bag.h"

#include "config/lookups/equipment_lookups.h"
#include "config/lookups/reward_lookups.h"
#include "fixture.h"
#include "protocol/bag.h"
#include "protocol/general.h"
#include "protocol/rebuild.h"
#include "state/generals.h"

namespace {

using bag::findDetail;
using bag::findItem;

constexpr u16 kSword = 901, kBetterSword = 902, kSeal = 903, kUtensil = 904, kFlag = 905;

class Bag : public Handled {
 protected:
  Bag() {
    tables::put(XML_NAME::Items, R"(<Items>
        <Item ident="901" name="Sword" type="1" qualityType="1" effectValue="10"><SubEffect value="3" increase="2"/></Item>
        <Item ident="902" type="1" qualityType="2" effectValue="20" level="4"/>
        <Item ident="903" type="7" qualityType="1" effectValue="30"/><Item ident="904" type="10" qualityType="1"/>
        <Item ident="905" type="11" qualityType="1"/></Items>)");
    tables::put(XML_NAME::Intensify, R"(<I><Type qualityType="1" itemType="1" increase="5.9"/>
        <Type qualityType="1" itemType="7" increase="1"/></I>)");
    G::charInfo.bagCapacity = 50;
    G::charInfo.bagUsed = 10;
    for (u32 id : {7, 8}) roster::storeGeneral({.generalId = id});
  }

  // A life above 0 makes a timed item, which takes no place in the bag.
  static ItemData item(u32 dbId, u16 kind, u16 wearer = 0, u32 life = 0) {
    ItemData made = bag::newItem(dbId, kind);
    made.generalId = wearer;
    made.expireSeconds = life;
    made.count = 1;
    return made;
  }
  static void load(std::vector<ItemData> items) {
    deliver(2218);
    deliver(2219, block<1800>(items));
    deliver(2220);
    for (const ItemData& loaded : items) {
      bag::Detail detail;
      detail.dbId = loaded.dbId;
      deliver(2224, detail);
    }
  }
  static Ids keys() { return each(G::itemList, &ItemData::dbId); }
};

TEST_F(Bag, LoadsSortedAndOnlyThenTakesNewItems) {
  const auto buy = [](u32 count) { deliver(2229, u8{0}, u8{0}, 5u, u32{kSword}, count, 1.5, 0.0, 0.0); };
  buy(1);
  EXPECT_TRUE(came(2229) && keys().empty());
  load({item(9, kSword)});
  // Kind 60000 is in no table and the second 1 is a duplicate, so both are dropped; 9 goes with
  // the old list. The better quality is sorted first.
  load({item(1, kSword), item(2, 60000), item(3, kBetterSword), item(1, kSword)});
  EXPECT_EQ(keys(), (Ids{3, 1}));

  buy(1);
  // Item 5 again: its count becomes 4, not 5, and no second place is used.
  buy(4);
  EXPECT_EQ(keys(), (Ids{3, 1, 5}));
  EXPECT_EQ(findItem(5)->count, 4u);
  EXPECT_EQ(std::tuple(findDetail(5)->mainValue, findDetail(5)->subValue, findDetail(5)->rebuildValue1),
            std::tuple(10.0, 3u, 1.5));
  EXPECT_EQ(G::charInfo.bagUsed, 11u);

  Packet_S2C_AddNewEquipment timed;
  timed.dbId = 6;
  timed.itemId = kSword;
  timed.expireSeconds = 60;
  deliver(2222, timed);
  EXPECT_EQ(G::charInfo.bagUsed, 11u);
  // Makes item 6 a lasting one, so it takes its place now and 11 becomes 12.
  deliver(2236, u8{0}, 6u);
  EXPECT_EQ(G::charInfo.bagUsed, 12u);
}

TEST_F(Bag, OnlyLastingItemsFreeAPlace) {
  load({item(1, kSword), item(2, kSword, 0, 60), item(3, kSword)});
  deliver(2226, 2u, 3u);
  EXPECT_EQ(findItem(2)->count, 1u);
  // Item 2 is timed and goes without freeing a place, the message for 3 is refused, and 99 is
  // unknown, so the count stays at 10.
  deliver(2228, u8{0}, 2u, 0u);
  deliver(2228, u8{1}, 3u, 0u);
  deliver(2226, 99u, 0u);
  EXPECT_EQ(G::charInfo.bagUsed, 10u);
  deliver(2226, 1u, 0u);
  EXPECT_EQ(G::charInfo.bagUsed, 9u);
  EXPECT_EQ(keys(), Ids{3});
  EXPECT_EQ(G::itemMap.size() + G::itemEquipmentInfoMap.size(), 2u);
}

TEST_F(Bag, IntensifyingWorksOutTheValues) {
  load({item(1, kSword), item(2, kSeal)});
  // Level 1 is the base, so level 5 adds four steps, with 5.9 cut to 5: 10 + 4 * 5 = 30 and 3 + 4
  // * 2 = 11. The seal counts in subValue: 30 + 4 * 1 = 34.
  for (u32 dbId : {1, 2}) deliver(2217, u8{0}, dbId, u8{1}, 45u, 5u, u64{0});
  EXPECT_EQ(std::tuple(findDetail(1)->mainValue, findDetail(1)->subValue), std::tuple(30.0, 11u));
  EXPECT_EQ(findDetail(2)->subValue, 34u);
  EXPECT_EQ(findItem(1)->level, 5);
  EXPECT_EQ(cooldownLeft(Slot::Intensify), 45);

  tables::putText("dialog.intensify.text29", "broken");
  const auto& toasts = heard<events::RowToast>(events::kRowToast);
  deliver(2191, 7u, 1u, 2u);
  ASSERT_EQ(toasts.size(), 1u);
  EXPECT_EQ(toasts[0].name + toasts[0].tail + toasts[0].colour, "Swordbroken0xff0000");
}

TEST_F(Bag, WearingAndSwappingKeepTheCount) {
  const auto wearers = [] { return each(std::vector{findItem(1), findItem(2), findItem(3)}, &ItemData::generalId); };
  const auto change = [](u8 result, u32 general, u32 dbId, u32 replaced) {
    deliver(2221, result, general, dbId, u8{0}, replaced, u8{0});
  };
  load({item(1, kSword), item(2, kSword), item(3, kFlag, 7)});
  change(0, 7, 1, kNoId);
  // Wearing 2 in place of 1 leaves the count alone; the changes before and after it each free a
  // place, from 10 to 8.
  change(0, 7, 2, 1);
  EXPECT_EQ(wearers(), (Ids{0, 7, 7}));
  change(0, 8, 1, kNoId);
  EXPECT_EQ(G::charInfo.bagUsed, 8u);

  const auto exchange = [](bool withFlags) {
    G::epGeneralLeft = 7;
    G::epGeneralRight = 8;
    G::exchangeFlag = withFlags;
    deliver(2187, u8{0});
  };
  exchange(false);
  EXPECT_EQ(wearers(), (Ids{7, 8, 7}));
  exchange(true);
  EXPECT_EQ(wearers(), (Ids{8, 7, 8}));
  // Result 2 strips general 8 of items 1 and 3. The sword takes a place again and the flag takes
  // none, so 8 becomes 9. General 0 means no wearer, and the second message strips nothing.
  change(2, 8, kNoId, kNoId);
  change(2, 0, kNoId, kNoId);
  EXPECT_EQ(wearers(), (Ids{0, 7, 0}));
  EXPECT_EQ(G::charInfo.bagUsed, 9u);
}

TEST_F(Bag, CompositesReplaceTheirIngredients) {
  load({item(1, kSword), item(2, kSword), item(3, kSword), item(4, kSword)});
  G::charInfo.utensilIds = {1, 2};
  deliver(2184, u8{0}, 9u);
  EXPECT_EQ(keys(), (Ids{9, 3, 4}));
  EXPECT_EQ(findItem(9)->itemId, kBetterSword);
  EXPECT_EQ(findDetail(9)->level, 4);
  EXPECT_EQ(G::charInfo.utensilIds, (std::array<u32, 5>{9}));

  // The text comes in parts, the last marked 255, and a cut may fall inside a number: joined it
  // reads 3,4;12,902,13, so 3 and 4 give way to item 12 of kind 902.
  deliver(2190, u8{0}, std::string("3,4;1"));
  EXPECT_FALSE(came(2190));
  deliver(2190, u8{255}, std::string("2,902,13"));
  EXPECT_TRUE(came(2190));
  EXPECT_EQ(keys(), (Ids{9, 12}));
  EXPECT_EQ(findItem(12)->count, 1u);  // none could not be sold
  EXPECT_EQ(G::charInfo.bagUsed, 9u);
}

TEST_F(Bag, ARollUsesTheStoneAndIsAcceptedOnce) {
  load({item(1, kSword, 7), item(2, kUtensil)});
  findDetail(1)->rebuildValue2 = 2;
  auto& attrs = roster::findGeneral(7)->battleAttrs;
  attrs[7] = 3;
  deliver(2677, u64{1}, u8{4}, i64{2}, 0.0, 0.0, 0.0, 0u, 0u);
  deliver(2678, u8{0}, 4.5, -5.0, 0.0, 0u, 0u, 0u);
  EXPECT_EQ(keys(), Ids{1});
  // The roll is a difference: 0 + 4.5 = 4.5, while 2 - 5 is held at 0. A second acceptance that
  // counted would make 9.
  for (int twice = 0; twice < 2; ++twice) deliver(2680, u8{0});
  EXPECT_EQ(std::tuple(findDetail(1)->rebuildValue1, findDetail(1)->rebuildValue2), std::tuple(4.5, 0.0));
  EXPECT_EQ((Ids{attrs[6], attrs[7]}), (Ids{4, 0}));
  // attrs moves by the new value minus the old: 4 + (10.5 - 4.5) = 10 and 0 + 20 = 20.
  deliver(2686, u8{0}, 10.5, 20.0, 0.0);  // the piece's new values, for silver
  EXPECT_EQ((Ids{attrs[6], attrs[7]}), (Ids{10, 20}));
}

TEST_F(Bag, ACastPieceKeepsWearerAndStamps) {
  load({item(1, kSeal, 7), item(2, kUtensil), item(3, kUtensil)});
  findItem(3)->count = 2;
  deliver(3093, 1u, 54u, 66u);
  // Item 9 takes wearer and stamps from item 1, which then goes, so they must be read first. Item
  // 3 has one left of two and stays. Level 3 is two steps: 10 + 2 * 5 = 20.
  deliver(3092, 1u, 2u, 3u, 9u, u32{kSword}, u16{3});
  EXPECT_EQ(keys(), (Ids{3, 9}));
  EXPECT_EQ(std::tuple(findItem(9)->generalId, findItem(9)->level), std::tuple(7, 3));
  EXPECT_EQ(std::tuple(findDetail(9)->etchStamp2, findDetail(9)->mainValue), std::tuple(66u, 20.0));
  EXPECT_FALSE(findDetail(1));
}

TEST_F(Bag, RewardsAreNamedAndLargeAmountsShortened) {
  using Rewards = RewardLookups;
  using Texts = Rewards::Texts;
  tables::put(XML_NAME::Etcheds,
              R"(<E><Etched type="30"><Level ident="2" level="5" quality="2" icon="e.png"/></Etched></E>)");
  tables::putText("etched.text10", "Tiger");
  build(0, 20);
  EXPECT_EQ(Rewards::getRewardIconPathAndNameAndCount(30, 2, true), (Texts{"Image/Item/e.png", "5Tiger", "1", "1"}));
  EXPECT_EQ(Rewards::getRewardIconPathAndNameAndCount1(6, 60000, 4), Texts(3));
  EXPECT_EQ(Rewards::getRewardIconPathAndNameAndCount(1, 10000, false)[2], "1W");
  EXPECT_EQ(Rewards::getRewardIconPathAndNameAndCount2(1, 10000)[2], "10000");
  // The amount does not fit 32 bits and must not be cut: 50,000,000,000 / 10,000 = 5,000,000.
  EXPECT_EQ(Rewards::getRewardIconPathAndNameAndCount3(1, 50'000'000'000, false)[2], "5000000W");
  EXPECT_EQ(Rewards::getRewardIconPathAndNameAndCount1(1, 1, 1000)[2], "20000");
}

TEST_F(Bag, ADrawingKnowsItsSet) {
  tables::put(XML_NAME::ExclusiveWeaponDrawing,
              R"(<D><Drawing ident="1" icon="a_01.png"/><Drawing ident="2" icon="b.png"/>
      <Drawing ident="3" icon="c.png" needDrawing="2,9,1"/></D>)");
  const XmlRecord part = EquipmentLookups::getExclusiveWeaponInfo(2);
  // Drawing 3 lists 2 as a part, along with 9, which has no record and must be passed over. The
  // grey icon comes from a_01.png of drawing 1, not from b.png.
  EXPECT_EQ(part.text("belong") + part.text("iconGray") + part.text("targetObject"), "1a_05.png3");
  EXPECT_EQ(EquipmentLookups::getExclusiveWeaponInfo(3).text("iconInList"), "c.png");
}

}  // namespace
