#include "daily/parts.h"
#include "protocol/activity_schedule.h"
#include "protocol/daily_rewards.h"
#include "protocol/requests/tasks.h"
#include "state/globel_value.h"
#include "ui/dialog/dialog_template.h"
#include "ui/kit/countdown.h"

namespace daily {
namespace {

constexpr int kCloseTag = 1, kClaimTag = 2;

// The ids and counts under one reward type: [A, B], [[A, B], …], [{"id": A}, …] or {"id": A}.
std::vector<Reward> amountsIn(const Json::Value& value) {
  if (value.isObject())
    return value.isMember("id") ? std::vector<Reward>{{.id = jsonInt(value, "id")}} : std::vector<Reward>{};
  const Json::Value& entries = listIn(value);
  if (entries[0].isNumeric()) return {{.id = intIn(entries[0]), .count = intIn(entries[1])}};
  std::vector<Reward> all;
  for (const Json::Value& entry : entries) {
    for (const Reward& each : amountsIn(entry)) all.push_back(each);
  }
  return all;
}

// Types and amounts are paired by position, so an entry without an id shifts the later ones.
std::vector<Reward> stageRewards() {
  const Json::Value stages = parseJson(GlobelValue::s_onlineRewardActivityInfo.content);
  const Json::Value& stage = jsonMember(stages, std::to_string(GlobelValue::onlineRewardStatus.requiredMinutes));
  if (!stage.isObject()) return {};
  std::vector<int> types;
  std::vector<Reward> rewards;
  for (const std::string& type : stage.getMemberNames()) {
    const std::vector<Reward> amounts = amountsIn(stage[type]);
    types.insert(types.end(), std::max<size_t>(amounts.size(), 1), config::toInt(type));
    rewards.insert(rewards.end(), amounts.begin(), amounts.end());
  }
  for (size_t i = 0; i < rewards.size(); ++i) rewards[i].type = types[i];
  return rewards;
}

// The reward for the current stretch of time online.
class CCOnlineRewardDialog : public CCDialogUiExt<CCOnlineRewardDialog> {
 public:
  void OnInit() override {
    AddCmdIdObserver(Protocol::Packet_S2C_DrawOnlineReward::kId);
    Sprite* back = addSprite(this, "UI/a/a340.png", kScreenCentre);
    const auto [width, height] = back->contentSize();
    label(back, "dialog.reward.title2", {width / 2, height - 25}, 20, kPaleYellow);
    Menu* menu = addMenuTo(back, 8);
    button(menu, {"c52", {}, {width - 20, height - 20}, kCloseTag}, getHandler());
    button(menu, {kConfirmLooks, "dialog.reward.text1", {width / 2, 50}, kClaimTag, 16}, getHandler())
        ->enableWhile({this, [] { return isDue(); }});
    for (int i = 0; const Reward& reward : stageRewards()) {
      const Vec at{i % 2 ? 320 : 100, 220 - 65 * (i / 2)};
      if (const RewardRow row = rewardRow(reward, Show::Online, Shorten::Never)) createRewardItem(back, row, at);
      ++i;
    }
  }

  void OnClick(int tag) override {
    if (tag == kCloseTag) return Close();
    Protocol::Packet_C2S_DrawOnlineReward().send();
  }

  bool OnCmdIdObserver(int) override {
    toast("worldfight.label.text351", kToastGreen);
    Close();
    return true;
  }

 private:
  static bool isDue() {
    const auto& status = GlobelValue::onlineRewardStatus;
    return status.elapsedSeconds + (now() - status.receivedAt) >= i64{status.requiredMinutes} * 60;
  }

  static void createRewardItem(Node* parent, const RewardRow& row, Vec at) {
    if (!row.picture.empty()) fittedIcon(parent, row.picture, 60, at);
    label(parent, row.text(), at + Vec{40, 0}, 18, kWhite, kLeft);
  }
};

const Door kDoor = door<CCOnlineRewardDialog>("CCOnlineRewardDialog");

}  // namespace
}  // namespace daily
