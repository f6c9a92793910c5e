#include "daily/parts.h"
#include "protocol/activity_schedule.h"
#include "protocol/festival.h"
#include "protocol/requests/activities.h"
#include "state/client_records.h"
#include "state/globel_value.h"
#include "ui/flows/activity_list_page.h"

namespace daily {
namespace {

const auto& records() { return GlobelValue::g_sevenDaysLoginRewardInfo.rewards; }

std::vector<RewardRow> rewardsOfDay(int day) {
  const auto& days = GlobelValue::s_activityMoreDayLoginRewardConfigInfo;
  const auto found = days.find(day);
  if (found == days.end()) return {};
  std::vector<RewardRow> rows;
  for (const auto& [type, amount, id] : found->second) {
    // An id of 1 marks an amount for each level of the city; from 2 on it names a thing, which is counted as it stands.
    // Only an item is named first; its level follows.
    const bool isItem = type == kItemReward;
    const Reward reward{.type = type, .id = isItem ? amount : id, .count = amount, .flag = id};
    const Show rule = !isItem && id >= 2 ? Show::Plain : Show::MultiDay;
    if (RewardRow row = rewardRow(reward, rule, Shorten::Never)) rows.push_back(row);
  }
  return rows;
}

// The activity centre's page for logging in on several days: its time, its terms and its headings.
class MoreLoginReward : public ActivityListFrame {
  static constexpr Look kLook{"UI/a/a823.png",
                              "more.login.reward.text01",
                              {"more.login.reward.text03", "more.login.reward.text04", "more.login.reward.text05"}};

 public:
  explicit MoreLoginReward(const Open& open)
      : ActivityListFrame(open, kLook, GlobelValue::s_activityMoreDayLoginRewardInfo.startTime,
                          GlobelValue::s_activityMoreDayLoginRewardInfo.endTime) {
    textBlock(this, "more.login.reward.text02", {kTextLeft, kTermsTop}, 18, kCream, {480, 0, Align::Left}, kTopLeft);
  }
};

// Its days, each with its rewards and its button.
class MoreLoginMid : public ActivityListRows {
 public:
  explicit MoreLoginMid(const Open& open) : ActivityListRows(open) {
    showRows(GlobelValue::s_activityMoreDayLoginRewardConfigInfo.size(), [this](int i) { return rowOf(i); });
  }

  void buttonCallback(Object* sender) {
    claimedRecord_ = static_cast<Node*>(sender)->tag();
    ask(this, Protocol::Packet_C2S_GetSevenDaysLoginReward::of(claimedRecord_), &MoreLoginMid::waitforreceive,
        {.layer = true});
  }

  void waitforreceive(float) {
    if (!take<Protocol::Packet_S2C_GetSevenDaysLoginReward>(this)) return;
    for (size_t i = 0; i < records().size() && claimedRecord_ != 0; ++i) {
      if (records()[i].day != claimedRecord_) continue;
      const std::string rewards = rewardsText(rewardsOfDay(i + 1));
      if (!rewards.empty()) toast(gameText("seven.login.text40") + rewards + ",", kToastGreen);
      break;
    }
    removeLastLayer();
  }

 private:
  Node* rowOf(size_t index) {
    Node* row = rowGround();
    label(row, gameText("more.login.reward.text09", index + 1), {55, 32}, 16);
    for (int i = 0; const RewardRow& reward : rewardsOfDay(index + 1)) {
      row->add(rewardCell(reward, {44, 44}, {.count = CellStyle::AfterName, .nameSize = 11.5f}), {150 + 60 * i++, 40});
    }
    const bool reached = index < records().size(), open = reached && records()[index].drawn != 1;
    const char* caption = open      ? "seven.login.text13"
                          : reached ? "more.login.reward.text07"
                                    : "more.login.reward.text08";
    addClaimButton(row, caption, reached ? records()[index].day : index, {this, &MoreLoginMid::buttonCallback})
        ->setEnabled(open);
    return row;
  }

  u32 claimedRecord_ = 0;
};

const Door kDoors[] = {
    door("MoreLoginReward", [](const Open& open) -> Node* { return make<MoreLoginReward>(open); }),
    door("MoreLoginMid", [](const Open& open) -> Node* { return make<MoreLoginMid>(open); }),
};

}  // namespace
}  // namespace daily
