#include "campaign/tower/rush_window.h"

#include "campaign/tower/tower_window.h"
#include "protocol/requests/towers.h"
#include "protocol/trials_tower.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/data_tools.h"
#include "ui/kit/asking_for.h"
#include "ui/kit/kit.h"

namespace campaign {
namespace {

constexpr int kMeritReward = 3, kQuestionZ = 500, kNoticeZ = 601;
constexpr i64 kMostRushes = 100;
constexpr float kCaptionX = 310, kValueX = 450, kFontSize = 21;
constexpr Vec kLimitToastAt{400, 350};

constexpr Piece caption(const char* key, float y) { return label(key, {kCaptionX, y}, kFontSize, kCream); }

constexpr Piece kLayout[] = {
    picture("d759.png", {400, 358}),
    label("tower.enter.notice18", {400, 358}, kFontSize, kPaleYellow),
    picture("d758.png", {400, 323}),
    caption("tower.enter.notice19", 290),
    caption("tower.enter.notice20", 260),
    picture("d759.png", {400, 230}),
    label("tower.enter.notice21", {400, 230}, kFontSize, kPaleYellow),
    caption("tower.enter.notice22", 200),
    caption("tower.enter.notice24", 170),
    caption("tower.enter.notice25", 140),
};

i64 affordable() { return std::max(player::towerPoints(), 0) / kFloorPrice; }

i64 withinLimits(i64 typed) {
  if (typed > kMostRushes) toast("dialog.general.error12", kToastRed, kLimitToastAt);
  typed = std::min(typed, kMostRushes);
  if (typed > affordable()) toast("dialog.general.error13", kToastRed, kLimitToastAt);
  return std::min(typed, affordable());
}

std::map<std::string, i64> totalsByName(const std::vector<Protocol::TowerRewardEntry>& rewards) {
  std::map<std::string, i64> totals;
  logDebug("rewardCount:%d", int(rewards.size()));
  for (const auto& [type, value] : rewards) {
    logDebug("type:%d, value:%d", type, int(value));
    const bool item = type == kItemReward;
    const std::string name = item ? CCDataTools::getItemInfo(value).text("name") : CCDataTools::getRewardInfoName(type);
    if (name.empty()) continue;
    logDebug("name:%s", name.c_str());
    totals[name] += item ? 1 : type == kMeritReward ? i64(CCDataTools::getBuildRewardValue(type, value)) : value;
  }
  return totals;
}

void tellGains(const std::vector<Protocol::TowerRewardEntry>& rewards) {
  std::string gains;
  for (const auto& [name, total] : totalsByName(rewards)) {
    logDebug("1111name:%s, value:%d", name.c_str(), int(total));
    gains += (gains.empty() ? "" : ".") + name + ":" + std::to_string(total);
  }
  logDebug("tempStr:%s", gains.c_str());
  toast(gameText("tower.enter.notice26") + gains, kToastGreen);
}

}  // namespace

CAutoEnterTowerDialog::CAutoEnterTowerDialog(CCTowerFightDialog* towerWindow)
    : ModalLayer({.back = "a90.png", .at = {400, 215}, .close = nullptr}), towerWindow_(towerWindow) {
  addPieces(this, kLayout);
  priceLabel_ = label(this, {}, {kValueX, 290}, kFontSize);
  labelLayerNoValue = label(this, {}, {kValueX, 260}, kFontSize);
  meritLabel_ = label(this, {}, {kValueX, 170}, kFontSize);
  label(this, CCDataTools::getTowerDropGood(GlobelValue::curTowerLayerId), {kValueX, 140}, kFontSize);
  showFloor();
  okButton_ = button(menu, {{"c48_1.png", "c48_2.png", "c47_3.png"}, "dialog.cg.text4", {340, 70}, kNoTag, kFontSize},
                     {this, &CAutoEnterTowerDialog::menuOkCallBack});
  button(menu, {"c47", "dialog.cg.text5", {460, 70}, kNoTag, kFontSize},
         {this, &CAutoEnterTowerDialog::menuExitCallBack});

  count_ = countField(
      this, {.start = 0, .least = 0, .most = [] { return std::min(kMostRushes, affordable()); }, .digits = 3});
  count_->whenTyped = withinLimits;
  count_->addInput({305, 323}, {297, 313, 205, 23});
  count_->clear();
  count_->onChange({this, &CAutoEnterTowerDialog::inputListener});
}

void CAutoEnterTowerDialog::showFloor() {
  if (labelLayerNoValue && GlobelValue::curTowerLayerId != kNoFloor)
    labelLayerNoValue->setText(std::to_string(GlobelValue::curTowerLayerId) + gameText("tower.str2"));
}

void CAutoEnterTowerDialog::inputListener(i64 count) {
  const int merit = CCDataTools::getAutoEnterTowerGeste(GlobelValue::curTowerLayerId).sum("baseMerit");
  okButton_->setEnabled(count > 0);
  priceLabel_->setText(count > 0 ? gameText("tower.enter.notice29") + std::to_string(rushPrice(count)) : "");
  meritLabel_->setText(count > 0 ? std::to_string(count * CCDataTools::getBuildRewardValue(kMeritReward, merit)) : "");
}

void CAutoEnterTowerDialog::menuOkCallBack() {
  if (GlobelValue::curTowerLayerId == kNoFloor) return toast("tower.enter.notice");
  question(this, {.text = "tower.enter.notice28", .z = kQuestionZ, .yes = [this](bool ticked) { onOk(ticked); }});
}

void CAutoEnterTowerDialog::onOk(bool) {
  const i64 count = count_->value();
  if (count == 0) return;
  if (player::gold() < rushPrice(count)) {
    notice("dialog.workshop.error1", kNoticeZ);
    return;
  }
  // The tower's window waits: he may close this one before the answer.
  askFor(towerWindow_, Protocol::Packet_C2S_AutoRushTowerExchange::of(GlobelValue::curTowerLayerId, count),
         [tower = towerWindow_](const Protocol::Packet_S2C_AutoRushTowerExchange& answer) {
           tellGains(answer.rewards);
           tower->RefreshOrderNum();
         });
}

}  // namespace campaign
