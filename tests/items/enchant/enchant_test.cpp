#include "host/server/lord.h"
#include "platform/json_values.h"
#include "protocol/bag.h"
#include "protocol/requests/equipment.h"
#include "protocol/window_answers.h"
#include "state/bag.h"
#include "state/globel_value.h"
#include "support/late_answers.h"
#include "support/window_tour.h"
#include "ui/items/item_popup.h"
#include "ui/kit/catalogue.h"
#include "ui/kit/pieces.h"

using namespace Protocol;

TOUR_WINDOWS("src/items/enchant");

namespace {

constexpr u16 kSword = 150, kJade = 750, kStone = 763;

const ItemData& owned(u16 kind) {
  return **std::find_if(GlobelValue::itemList.begin(), GlobelValue::itemList.end(),
                        [&](const ItemData* item) { return item->itemId == kind; });
}

// As a player does it: from the piece's pop-up.
Robot& openFor(Robot& r, u16 kind) {
  r.logIn();
  auto* popup = make<ItemInfoPanel>();
  fitToScreen(popup);
  r.show(popup);
  popup->showItem(owned(kind).dbId, {320, 50});
  return r.answered().run(0.1).tap("c244_1.png").answered().run(0.1);
}

Robot& enchant(Robot& r) { return r.tapAt({538, 40}); }

}  // namespace

TEST(Enchanting, EnchantsASwordThenWashesItAndTakesTheResult) {
  Robot r;
  enchant(openFor(r, kSword)).answered().run(1).tap("c52_1.png");
  EXPECT_FALSE(r.sees("锋锐"));
  EXPECT_TRUE(r.run(3.5).sees("锋锐") && r.sees("1/19"));

  enchant(r).answered().run(0.1).snapshot("washed");
  r.tap("enchant.text5").answered().run(0.1);
  EXPECT_TRUE(r.sees("灵动") && !r.sees("锋锐"));
  EXPECT_TRUE(r.tap("c423_1.png").snapshot("help").sees("睿智"));
}

TEST(Enchanting, TheBagBelowCountsTheStonesAnew) {
  Robot r;
  r.logIn([](practice::Lord& lord) {
    lord.bag.clear();
    lord.addItem(kSword);
    lord.addItem(kStone, 37);
  });
  r.open("CCStorageDialog").answered().open("CCEnchantDialog").answered().run(0.1);
  enchant(r).answered().run(4.5).tap("c52_1.png").run(0.1);
  EXPECT_TRUE(r.sees("36") && !r.sees("37"));
}

TEST(Enchanting, TwoEnchantsNeedALockAndASecondTapWastesNoStone) {
  Robot r;
  EXPECT_TRUE(enchant(openFor(r, kJade)).toasted("enchant.text11"));
  r.tap("d1424.png").answered().run(0.1).withhold<Packet_C2S_EquipmentWashing>();
  enchant(enchant(r));
  EXPECT_EQ(r.timesSent<Packet_C2S_EquipmentWashing>(), 1);
  EXPECT_EQ(owned(kStone).count, 19u);

  r.answer<Packet_S2C_EquipmentEnchanting>(owned(kJade).dbId,
                                           Enchants{.enchant1 = 11, .enchant2 = 12, .washResult = 8, .washLock = 1})
      .run(0.1);
  EXPECT_TRUE(r.snapshot("two").sees("威仪") && r.sees("enchant.text3") && !r.sees("enchant.text8"));
}

TEST(Enchanting, TheLastStoneWorksOnThePieceThatHeChose) {
  u32 uid = 0;
  Robot r;
  r.logIn([&](practice::Lord& lord) {
    lord.bag.clear();
    lord.addItem(kStone);
    uid = lord.addItem(kSword).dbId;
    lord.addItem(kSword);
  });
  Packet_C2S_EquipmentEnchanting::of(uid, 1).send();
  r.answered();
  EXPECT_NE(r.lord().item(uid)->detail.enchants.enchant1, 0u);
  EXPECT_EQ(r.lord().bag.back().detail.enchants.enchant1, 0u);
}

TEST(Enchanting, AWashedResultWaitsThoughTheWindowHasClosed) {
  Robot r;
  enchant(openFor(r, kSword)).answered().run(4.5).withhold<Packet_C2S_EquipmentWashing>();
  enchant(r).tap("c52_1.png");
  answersCome<Packet_C2S_EquipmentWashing>(r);
  EXPECT_TRUE(
      r.open("CCEnchantDialog", {.p = jsonOf({{"uid", int(owned(kSword).dbId)}})}).answered().sees("enchant.text5"));
}
