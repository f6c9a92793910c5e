#include "state/draft.h"

#include "host/server/sample.h"
#include "protocol/city.h"
#include "protocol/requests/city.h"
#include "state/globel_value.h"
#include "state/open_requests.h"
#include "state/player.h"
#include "state/window_statics.h"
#include "support/window_tour.h"
#include "ui/widgets/text_input.h"

TOUR_WINDOWS("src/army/draft");

namespace {

constexpr int kMinus = 1, kPlus = 2, kDraft = 4, kFreeDraft = 5, kAutomatic = 6;

Robot& typeCount(Robot& r, const char* digits) { return r.tapAt({250, 338}).type("\b\b\b\b\b\b").type(digits); }

Robot& openWithFood(Robot& r, int food) {
  return r.logIn([=](Lord& lord) { lord.character.food = food; }).open("CCDraftDialog");
}

}  // namespace

TEST(Draft, ATypedNumberThenTheFreeBatchAndItsWait) {
  Robot r;
  r.enterCity().tapBuilding(player::kBarracks).tap("征兵");
  const i64 soldiers = player::soldiers(), food = player::food();
  typeCount(r, "12000").snapshot("typed").tapTag(kDraft).answered();
  EXPECT_EQ(player::soldiers(), soldiers + 12000);
  EXPECT_EQ(player::food(), food - 3000);
  EXPECT_EQ(GlobelValue::draftNum, 0);

  setCooldown(Slot::Appointment, 500);
  r.tapTag(kFreeDraft).answered();
  EXPECT_TRUE(r.toasted(std::to_string(100 * player::buildingLevel(player::kBarracks))));
  EXPECT_TRUE(r.untilSees("00:00:10"));
  EXPECT_TRUE(r.untilSees("今日还可征2次"));
  EXPECT_GT(player::left(Slot::Appointment), 400);
  r.tapTag(kFreeDraft).answered();
  EXPECT_EQ(GlobelValue::freeDraftTimes, 1);
}

TEST(Draft, OneForFoodIsDoneAtOnceAlsoAfterTheFreeBatch) {
  Robot r;
  openWithFood(r, 100'000).answered().tapTag(kFreeDraft).answered().run(0.5);
  typeCount(r, "12000").tapTag(kDraft).answered();
  EXPECT_EQ(GlobelValue::draftNum, 0);
  EXPECT_FALSE(OpenRequests::shared().holdButtons());
}

TEST(Draft, TheCountStaysWithinTheFoodAndIsPaidOnce) {
  Robot r;
  GlobelValue::draftNum = 90000;
  EXPECT_TRUE(openWithFood(r, 6250).sees("25000/25000"));
  EXPECT_TRUE(r.tapTag(kMinus).tapTag(kMinus).sees("5000/25000"));
  EXPECT_TRUE(r.tapTag(kMinus).tapTag(kPlus).sees("10000/25000"));

  r.withhold<Packet_C2S_Draft>();
  typeCount(r, "9999999999").tapTag(kDraft).tapTag(kDraft).tapTag(kFreeDraft);
  EXPECT_EQ(r.timesSent<Packet_C2S_Draft>(), 1);
  EXPECT_EQ(r.sent<Packet_C2S_Draft>().count, 25000u);
  // The purse may be told later.
  EXPECT_TRUE(r.answer<Packet_S2C_DraftRes>(u32(player::soldiers()) + 25000, u64{0}, u8{0}).run(0.1).sees("0/0"));
}

TEST(Draft, SaysWhyThereIsNothingToDraft) {
  Robot r;
  EXPECT_TRUE(openWithFood(r, 0).tapTag(kPlus).sees("Dialog.draft.text1"));
  r.tap("comfirm").tapTag(kAutomatic);
  EXPECT_TRUE(DraftDialogStatics::isAutoDraft);

  r.tap("c52").tell([](Reply& reply) {
    reply.lord.character.food = 100;
    reply.lord.character.soldiers = draft::room(0) + 1;
  });
  EXPECT_TRUE(r.open("CCDraftDialog").tapTag(kPlus).sees("Dialog.draft.text2"));
}
