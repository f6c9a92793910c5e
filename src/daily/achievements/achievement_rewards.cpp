#include "daily/achievements/achievement_rewards.h"

#include "config/lookups/store_lookups.h"
#include "daily/parts.h"
#include "protocol/ranking.h"
#include "protocol/requests/campaign.h"
#include "state/containers.h"
#include "state/globel_value.h"
#include "ui/kit/figures.h"
#include "ui/kit/list.h"

namespace daily {
namespace {

constexpr int kMostRows = 20, kRowsByOneKey = 10;  // beyond those a tap claims one
constexpr Colour kPaleGreen{204, 255, 153};
constexpr Vec kToastAt = AchievementReward::kAt + Vec{40, 50};

Run rewardLine(XmlRecord reward, bool hard) {
  const int type = reward.integer("costType"), value = reward.integer("value");
  const std::string times = "*" + std::to_string(value);
  switch (type) {
    case 1: return {gameText("dialog.achievement.yinbi") + times};
    case 2: return {gameText("dialog.achievement.jinbi") + times};
    case kItemReward: {
      const XmlRecord item = StoreLookups::getItemInfo(value);
      return {item.text("name"), qualityColour(item.integer("qualityType"))};
    }
    case 15:
    case 16: return {costName(type) + times};
    case 24:
    case 25: return {StoreLookups::getMaterialInfo(value).text("name")};
    default: return hard ? Run{oneOrAmount(type, value).name + "*" + reward.text("num"), {255, 102, 0}} : Run{};
  }
}

}  // namespace

AchievementReward::AchievementReward(bool hard) : hard_(hard) {
  static constexpr Piece kLayout[] = {
      picture("UI/a/a127.png", {}, kBottomLeft),
      label("dialog.achievement.score", {88, 13}, 18, kPaleGreen),
      button(kPlainLooks, "dialog.achievement.get", {106, -26}, calls<&AchievementReward::menuOneKeyCallback>),
  };
  addPieces(this, kLayout);
  score_ = figureLabel(this, "", {140, 13});
  score_->setColour(kPaleGreen);
  list_ = list(this, {.pos = {0, 30}, .view = {208, 310}, .grid = {1, 0, 44, 100, 20}, .cell = [this](int i) {
                        return addRow(rewards_[i]);
                      }});
}

void AchievementReward::updataReward(int campaignId, XmlRecords rewards) {
  unschedule(&AchievementReward::waitRes);  // a late answer would mean a row of the campaign before
  const bool another = std::exchange(campaignId_, campaignId) != campaignId;
  rewards_ = std::move(rewards);
  rows_.clear();
  const int rows = std::min(rewards_.count(), kMostRows);
  another ? list_->restart(rows) : list_->reload(rows);
  score_->setText(std::to_string(GlobelValue::achievementInfo.score));
}

Node* AchievementReward::addRow(XmlRecord reward) {
  Sprite* back = spriteOf("UI/a/a316.png");
  const Vec at = back->contentSize().centre() + Vec{25, 0};
  const int needScore = reward.integer("needScore");
  const Run line = rewardLine(reward, hard_);
  const Row& row = rows_.emplace_back(Row{
      needScore, figureLabel(back, std::to_string(needScore), {25, at.y}), label(back, line.text, at, 18, line.colour),
      button(listMenu(back), {{"c203_1.png", "c203_2.png", "c203_2.png"}, {}, at},
             {this, [this](Object* sender) { select(static_cast<MenuItem*>(sender)); }})});
  const auto& standing = GlobelValue::achievementInfo;
  row.select->setVisible(i64{standing.score} >= needScore);
  if (holds(standing.takenScores, u32(needScore))) row.markTaken();
  return back;
}

void AchievementReward::Row::markTaken() const {
  for (TextNode* text : {score, reward}) text->setColour({179, 179, 179});
  select->setVisible(false);
}

void AchievementReward::select(MenuItem* item) {
  for (const Row& row : rows_) row.select->setEnabled(row.select != item);
}

void AchievementReward::menuOneKeyCallback() {
  const auto due = std::find_if(rows_.begin(), rows_.end(), [](const Row& row) { return row.select->visible(); });
  if (due == rows_.end()) return;
  if (due->needScore == 0) return toast("dialog.achievement.text1", kToastRed, kToastAt);
  claimedRow_ = due - rows_.begin();
  oneKey_ = claimedRow_ < kRowsByOneKey;
  ask(this, Protocol::Packet_C2S_DrawAchievementReward::of(campaignId_, due->needScore), &AchievementReward::waitRes,
      {.layer = true});
}

void AchievementReward::waitRes(float) {
  if (!take<Protocol::Packet_S2C_DrawAchievementReward>(this)) return;
  if (GlobelValue::achieveBool != 0) return toast("dialog.achievement.getfaith", kToastRed, kToastAt);
  rows_[claimedRow_].markTaken();
  toast("dialog.achievement.getsuccess", kToastLeafGreen, kToastAt);
  if (oneKey_) menuOneKeyCallback();
}

}  // namespace daily
