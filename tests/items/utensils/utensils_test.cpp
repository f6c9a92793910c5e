#include "host/server/sample.h"
#include "items/utensils/utensil_list.h"
#include "protocol/requests/chat.h"
#include "protocol/requests/equipment.h"
#include "state/bag.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "support/late_answers.h"
#include "support/window_tour.h"

TOUR_WINDOWS("src/items/utensils");

namespace {

constexpr Vec kTopSlot{492, 300}, kLeftSlot{425, 190}, kLeftBench{425, 230}, kRightBench{563, 230};

void dragIn(Robot& r, int itemId, Vec slot) {
  const auto spare = GlobelValue::getUtensilsItems();
  const int index = std::ranges::find(spare, itemId, &ItemData::itemId) - spare.begin();
  const Vec from = r.placeOf(r.find<ListView>()->cell(index));
  r.press(from).moveTo(from + Vec{25, -10}).moveTo(slot).lift().answered();
}

int kindIn(int slot) {
  const ItemData* held = bag::findItem(player::utensils()[slot]);
  return held ? held->itemId : 0;
}

TEST(Utensils, AreWornAndTakenOffWhileTheBagHasRoom) {
  Robot r;
  r.logIn().open("CCGenralFightEq").answered();
  const int used = player::bagUsed();
  dragIn(r, 802, kTopSlot);
  EXPECT_EQ(kindIn(2), 802);
  EXPECT_EQ(player::bagUsed(), used - 1);

  const auto size = std::exchange(GlobelValue::charInfo.bagCapacity, used - 1);
  EXPECT_TRUE(r.tapAt(kTopSlot).tap("eq.uneqitem").toasted("eq.utensils.notice4"));
  GlobelValue::charInfo.bagCapacity = size;
  r.drag(kTopSlot, kTopSlot + Vec{25, 0}).answered();
  EXPECT_EQ(kindIn(2), 0);
  EXPECT_EQ(player::bagUsed(), used);

  r.open("CCGenralFightEq").answered().tap("eq.use").answered();
  EXPECT_NE(kindIn(2), 0) << "without a chosen place it goes into the first free one";
}

TEST(Utensils, TheNextOneIsWornByTheSameButton) {
  Robot r;
  r.logIn().open("CCGenralFightEq").answered().tap("eq.use").answered().run(0.6);
  r.tap(r.find<ListView>()->cell(0)).answered().tap("eq.use").answered();
  EXPECT_NE(kindIn(3), 0);
}

TEST(Utensils, IsWornThoughTheAnswerComesAfterTheWindowHasClosed) {
  Robot r;
  r.logIn().open("CCGenralFightEq").withhold<Packet_C2S_EquipGFItem>().answered();
  dragIn(r, 802, kTopSlot);
  r.run(31, 0.1).tap("c52_1.png").open("CCGenralFightEq").answered();
  const int used = player::bagUsed(), spare = r.find<ListView>()->count();
  answersCome<Packet_C2S_EquipGFItem>(r);
  EXPECT_EQ(kindIn(2), 802);
  EXPECT_EQ(player::bagUsed(), used - 1);
  EXPECT_EQ(r.find<ListView>()->count(), spare - 1);
}

TEST(Utensils, GoIntoNoPlaceThatIsNotMarked) {
  Robot r;
  r.logIn().open("CCGenralFightEq").answered().tapAt(kLeftSlot).tapTag(11).tapTag(10).tap("eq.use").answered();
  EXPECT_NE(kindIn(2), 0);
  EXPECT_EQ(kindIn(3), 0);
}

TEST(Utensils, AWornOneThatIsNotMarkedIsReplacedByNone) {
  Robot r;
  r.logIn([](Lord& lord) {
    for (u32 kind : {801, 802, 803, 901, 902}) lord.addItem(kind);
  });
  std::array<u32, 5> worn{};
  for (int i = 0; i < 4; ++i) {
    worn = player::utensils();
    r.open("CCGenralFightEq").answered().run(0.6).tap("eq.use").answered().tap("c52_1.png").run(0.3);
  }
  EXPECT_EQ(player::utensils(), worn);
}

TEST(Utensils, NothingIsShownInTheChatWhileNoneIsChosen) {
  Robot r;
  r.logIn().open("CCGenralFightEq").answered();
  r.tap("eq.use").answered().tap("eq9").tap("chat.area");
  EXPECT_EQ(r.timesSent<Packet_C2S_ShowEquipment>(), 0);
}

TEST(Utensils, OnlyTwoOfAKindBecomeABetterOne) {
  Robot r;
  r.logIn([](Lord& lord) { std::erase_if(lord.bag, [](const practice::Item& item) { return item.itemId == 802; }); })
      .open("CCGenralFightEq")
      .answered()
      .tapTag(11);
  dragIn(r, 801, kLeftBench);
  dragIn(r, 901, kRightBench);
  EXPECT_TRUE(r.toasted("eq.utensils.notice2"));
  dragIn(r, 801, kRightBench);
  r.snapshot("composing").tapAt(kLeftBench).answered().tapAt({420, 40}).answered();
  EXPECT_TRUE(r.sees("夔牛鼓")) << "the card no longer shows the one that he has used up";
  EXPECT_EQ(kindIn(0), 802);
  EXPECT_EQ(kindIn(1), 0);

  // It can be sold like one that he has found.
  const u32 made = player::utensils()[0];
  Packet_C2S_CompositeTakeOutItem::of(u8{0}).send();
  GlobelValue::charInfo.utensilIds[0] = 0;
  r.answered().open("CCStorageDialog").answered();
  r.tap("Image/Item/item802.png").answered().tap("sell").tap("comfirm").answered();
  EXPECT_FALSE(bag::findItem(made));
}

TEST(Utensils, AreAllPutOnAtOnce) {
  Robot r;
  r.logIn().open("CCGenralFightEq").answered().tapTag(11);
  r.tapTag(10).tap("eq.auto.use").tap("comfirm").answered();
  EXPECT_EQ(GlobelValue::getStorageItemsNumById(901), 0);
  EXPECT_EQ(r.find<ListView>()->count(), int(GlobelValue::getUtensilsItems().size()));
}

}  // namespace
