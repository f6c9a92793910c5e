#include "pvp/arena/daily_reward.h"

#include "ui/kit/animations.h"
#include "ui/kit/countdown.h"

using namespace Protocol;

namespace pvp {
namespace {

constexpr u32 kClaimedAnswer = Packet_S2C_DrawReward::kId, kPointsAnswer = Packet_S2C_AthleticsGetIntegral::kId;
constexpr u32 kDay = 24 * 3600;

// The numbers between commas; those that are missing read 0.
std::array<int, 3> numbersIn(std::string_view text) {
  std::array<int, 3> numbers{};
  const auto parts = TextTools::mySplit(text, ',');
  for (size_t i = 0; i < std::min(parts.size(), numbers.size()); ++i) numbers[i] = config::toInt(parts[i]);
  return numbers;
}

i64 untilSettlement() { return i32(GlobelValue::s_rewardEndTimestamp - now(Clock::Arena)); }

}  // namespace

ArenaDailyReward::ArenaDailyReward(Node* clockPanel, Callback<> explain, Callback<> pointsChanged)
    : pointsChanged_(std::move(pointsChanged)) {
  Menu* menu = addMenuTo(this);
  const auto addButton = [menu](const char* caption, TapCallback tap) {
    return button(menu, {.looks = "c208", .text = caption, .at = {75, 310}, .colour = {255, 218, 0}}, std::move(tap));
  };
  const auto nothingWaits = [this] { return pending_.empty(); };
  addButton("athletics.res.text5", {this, [explain] { explain(); }})->showWhile({this, nothingWaits});
  MenuItem* claim = addButton("athletics.res.text22", {this, &ArenaDailyReward::offer});
  claim->showWhile({this, std::not_fn(nothingWaits)});
  playForever(claim, {"QT125_00%02d.png", 11, 0.9f}, {52, 22}, 1);

  label(clockPanel, "athletics.res.text16", {407, 287}, 16, kSand);
  timeLeft_ = label(clockPanel, clockText(std::max<i64>(untilSettlement(), 0)), {407, 267}, 16, kLime);
  toasts_ = add(make<CCNoticeLayer>(), {}, 100);
  askWhatWaits({.layer = true});
  schedule(&ArenaDailyReward::tick, 0.5f);
}

// "rank,points:type,count,flag;type,count,flag#…"
std::vector<ArenaDailyReward::rewardStu> ArenaDailyReward::parse(std::string_view text) {
  std::vector<rewardStu> rewards;
  for (const std::string& entry : TextTools::mySplit(text, '#')) {
    auto halves = TextTools::mySplit(entry, ':');
    halves.resize(2);
    const auto head = numbersIn(halves[0]);
    rewardStu& reward = rewards.emplace_back(rewardStu{head[0], head[1], {}});
    for (const std::string& item : TextTools::mySplit(halves[1], ';')) {
      const auto [type, count, flag] = numbersIn(item);
      reward.items.push_back({type, count, flag != 0});
    }
  }
  return rewards;
}

void ArenaDailyReward::tick(float) {
  if (const i64 left = untilSettlement(); left < 0) {
    GlobelValue::s_rewardEndTimestamp = i32(GlobelValue::s_rewardEndTimestamp + (-left / kDay + 1) * kDay);
    askWhatWaits({.every = 1});
  }
  timeLeft_->setText(clockText(untilSettlement()));
}

void ArenaDailyReward::askWhatWaits(AskOpt how) {
  pending_.clear();
  const auto told = [this] { pending_ = parse(GlobelValue::s_athleticsViewReward.rewardText); };
  askThen<Packet_S2C_AthleticsViewReward>(
      this, arena::request<Packet_C2S_AthleticsViewReward, Packet_C2S_CrossServerAthleticsViewReward>(), told, how);
}

void ArenaDailyReward::offer() {
  const rewardStu reward = pending_.front();
  std::string items;
  for (const auto& item : reward.items) items += (items.empty() ? "" : ",") + item.text();
  const auto draw = [this, reward](bool) {
    // Else it has come under the question: the points, told at once, had already counted as the order's answer.
    if (!pending_.empty() && pending_.front() == reward) claim(reward);
  };
  question(this, {.text = gameText("athletics.res.text25", reward.rank, items, reward.points), .yes = draw});
}

void ArenaDailyReward::claim(const rewardStu& reward) {
  const auto claimed = [this, reward] {
    arena::info().integral = GlobelValue::s_athleticsGetIntegral.points;
    pointsChanged_();
    if (!GlobelValue::s_drawReward.result) return;
    announce(reward);
    askWhatWaits({});
  };
  askThen(this, arena::request<Packet_C2S_AthleticsDrawReward, Packet_C2S_CrossServerAthleticsDrawReward>(),
          {kClaimedAnswer, kPointsAnswer}, claimed, {.layer = true});
  Packet_C2S_AthleticsGetIntegral().send();
}

void ArenaDailyReward::announce(const rewardStu& reward) {
  const auto say = [this](const std::string& name, i64 amount) {
    toasts_->showRoundMsg2(gameText("athletics.res.text26"), name, "*" + std::to_string(amount), kToastGreen,
                           "0xffffff", 400, 240);
  };
  say(gameText("athletics.res.text27"), reward.points);
  for (const auto& item : reward.items) say(item.name(), item.amount());
}

}  // namespace pvp
