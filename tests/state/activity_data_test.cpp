#include "state/activity_data.h"

#include "platform/clock.h"
#include "protocol/requests/activities.h"
#include "state/reset.h"
#include "support/own_city.h"
#include "support/robot_link.h"

using namespace Protocol;
using namespace std::string_literals;

namespace {

template <int Id>
struct Page : ActivityDataBaseEx<Page<Id>> {
  void initData() override { read = this->info.content; }
  std::string read;
};

Packet_S2C_ActivityDay scheduled(int id, u32 endTime) {
  Packet_S2C_ActivityDay day;
  day.type = id;
  day.endTime = endTime;
  return day;
}

Packet_S2C_ActivityInfo content(int id, std::string text) {
  Packet_S2C_ActivityInfo info;
  info.activityType = id;
  info.content = std::move(text);
  return info;
}

TEST(Activities, AScheduleEntryOpensOneAndFetchesItsContent) {
  RobotLink link;
  clocks::freeze(1000);
  auto& activities = *ActivityData::getInstance();
  activities.addData(200, Page<200>::getInstance());
  activities.addData(201, Page<201>::getInstance());
  Page<201>::getInstance()->requestInfo = false;

  for (int id : {200, 201, 202}) activities.initData(scheduled(id, id == 200 ? 1010 : 2000));
  EXPECT_EQ(link.timesSent<Packet_C2S_ActivityInfo>(), 1);
  EXPECT_EQ(link.sent<Packet_C2S_ActivityInfo>().activityId, 200u);
  activities.initActivityInfo(content(200, "{}"));
  EXPECT_EQ(Page<200>::getInstance()->read, "{}");

  EXPECT_TRUE(activities.getActivityIsOpen(200));
  EXPECT_FALSE(activities.getActivityIsOpen(202));
  clocks::advance(10);
  EXPECT_FALSE(activities.getActivityIsOpen(200));
  EXPECT_TRUE(activities.getActivityIsOpen(201));
  activities.clearData();
  EXPECT_FALSE(activities.getActivityIsOpen(201));
}

TEST(Activities, TheWishLanternComesAtLevel100) {
  clocks::freeze(1000);
  ActivityData::offer<Page<1>>(ActivityData::kWishLantern);
  auto& activities = *ActivityData::getInstance();
  setBuildingLevel(0, 99);
  activities.initData(scheduled(ActivityData::kWishLantern, 2000));
  EXPECT_FALSE(activities.getActivityIsOpen(ActivityData::kWishLantern));
  setBuildingLevel(0, 100);
  EXPECT_TRUE(activities.getActivityIsOpen(ActivityData::kWishLantern));
  forgetLastPlayer();
  setBuildingLevel(0, 100);
  EXPECT_FALSE(activities.getActivityIsOpen(ActivityData::kWishLantern));
}

TEST(Activities, TheTavernListsItsSpecialGeneralsAndSurvivesNonsense) {
  auto& activities = *ActivityData::getInstance();
  for (const std::string& text : {R"({"a":5,"b":[1],"c":"x","d":6})"s, "[7]"s, "{"s, std::string(5000, '[')})
    activities.initActivityInfo(content(ActivityData::kTavern, text));
  EXPECT_EQ(activities.specialGenerals, (std::vector{5, 6}));
  activities.initActivityInfo(content(ActivityData::kTavern, R"({"a":6})"));
  EXPECT_FALSE(activities.getIsSpecialGeneral(5)) << "he has left the list";
}

}  // namespace
