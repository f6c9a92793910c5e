#include "daily/parts.h"
#include "protocol/activity_schedule.h"
#include "protocol/festival.h"
#include "protocol/requests/activities.h"
#include "state/client_records.h"
#include "state/data_utils.h"
#include "state/globel_value.h"
#include "ui/kit/activity_list.h"
#include "ui/kit/list.h"

namespace daily {
namespace {

constexpr u32 kDayClaimed = 3073;
constexpr int kLoginActivity = 40;

const auto& records() { return GlobelValue::g_sevenDaysLoginRewardInfo.rewards; }

std::vector<RewardRow> rewardsOfDay(int day) {
  const auto& days = GlobelValue::s_activityMoreDayLoginRewardConfigInfo;
  const auto found = days.find(day);
  if (found == days.end()) return {};
  std::vector<RewardRow> rows;
  for (const auto& [type, amount, id] : found->second) {
    // An id of 1 marks an amount for each level of the city; from 2 on it names a thing, which is counted as it stands.
    const Reward reward{.type = type, .id = id, .count = amount, .flag = id};
    if (RewardRow row = rewardRow(reward, id >= 2 ? Show::Plain : Show::MultiDay, Shorten::Never)) rows.push_back(row);
  }
  return rows;
}

// The activity centre's page for logging in on several days: its time, its terms and its headings.
class MoreLoginReward : public Node {
 public:
  MoreLoginReward() {
    constexpr Colour kHeading{255, 200, 100};
    static constexpr Piece kLayout[] = {
        picture("UI/a/a823.png", {478, 362}),
        label("more.login.reward.text02", {238, 272}, 18, kCream, kLeft),
        label("more.login.reward.text03", {285, 233}, 18, kHeading),
        label("more.login.reward.text04", {478, 233}, 18, kHeading),
        label("more.login.reward.text05", {670, 233}, 18, kHeading),
    };
    add(stretchedRow("UI/a/a518.png", {512, 392}), {478, 216});
    add(stretchedRow("UI/a/a519.png", {502, 217}), {478, 136});
    addPieces(this, kLayout);
    const auto& activity = GlobelValue::s_activityMoreDayLoginRewardInfo;
    label(this,
          gameText("more.login.reward.text01") + CCDataUitls::getTimeYearStr(activity.startTime) +
              gameText("allactivity.to") + CCDataUitls::getTimeYearStr(activity.endTime),
          {238, 298}, 18, kGold, kLeft);
  }
};

// Its days, each with its rewards and its button.
class MoreLoginMid : public Node {
 public:
  MoreLoginMid(int type, Vec at, ActivityList* centre, Node* page) : type_(type), centre_(centre), page_(page) {
    days_ = list(this, {.pos = at,
                        .view = {497, 195},
                        .grid = {1, 0, 65, 248, 32.5f},
                        .count = int(GlobelValue::s_activityMoreDayLoginRewardConfigInfo.size()),
                        .cell = [this](int i) { return rowOf(i); }});
  }

  void buttonCallback(Object* sender) {
    claimedRecord_ = static_cast<Node*>(sender)->tag();
    ask(this, Protocol::Packet_C2S_GetSevenDaysLoginReward::of(claimedRecord_), {kDayClaimed},
        &MoreLoginMid::waitforreceive, {.layer = true});
  }

  void waitforreceive(float) {
    if (!take(this, {kDayClaimed})) return;
    for (size_t i = 0; i < records().size() && claimedRecord_ != 0; ++i) {
      if (records()[i].day != claimedRecord_) continue;
      const std::string rewards = rewardsText(rewardsOfDay(i + 1));
      if (!rewards.empty()) toast(gameText("seven.login.text40") + rewards + ",", kToastGreen);
      break;
    }
    removeLastLayer();
  }

  void removeLastLayer() {
    if (!centre_) return days_->reload(days_->count());
    if (page_) page_->removeFromParent();
    removeFromParent();
    centre_->getContentInfo(type_);
  }

 private:
  Node* rowOf(size_t index) {
    Node* row = stretchedRow("UI/a/a519_1.png", {496, 65});
    label(row, gameText("more.login.reward.text09", index + 1), {55, 32}, 16);
    for (int i = 0; const RewardRow& reward : rewardsOfDay(index + 1)) {
      row->add(rewardCell(reward, {44, 44}, {.count = CellStyle::AfterName, .nameSize = 11.5f}), {150 + 60 * i++, 40});
    }
    const bool reached = index < records().size(), open = reached && records()[index].drawn != 1;
    const char* caption = open      ? "seven.login.text13"
                          : reached ? "more.login.reward.text07"
                                    : "more.login.reward.text08";
    button(listMenu(row),
           {{"c68_1.png", "c68_2.png", "c68_3.png"},
            caption,
            {440, 32},
            int(reached ? records()[index].day : index),
            18,
            kCream},
           {this, &MoreLoginMid::buttonCallback})
        ->setEnabled(open);
    return row;
  }

  int type_;
  Weak<ActivityList> centre_;
  Weak<Node> page_;
  ListView* days_;
  u32 claimedRecord_ = 0;
};

// Within the centre a part is scaled with it; opened alone it scales itself.
Node* partOf(const Open& open, Node* part) {
  if (!open.opener) fitToScreen(part);
  return part;
}

const Door kPage = door("MoreLoginReward", [](const Open& open) { return partOf(open, make<MoreLoginReward>()); });
const Door kDays = door("MoreLoginMid", [](const Open& open) {
  const Vec at{jsonInt(open.p, "x", 230), jsonInt(open.p, "y", 28)};
  return partOf(open, make<MoreLoginMid>(jsonInt(open.p, "type", kLoginActivity), at,
                                         dynamic_cast<ActivityList*>(open.opener), dynamic_cast<Node*>(open.with)));
});

}  // namespace
}  // namespace daily
