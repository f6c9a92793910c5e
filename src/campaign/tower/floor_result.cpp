#include "campaign/tower/floor_result.h"

#include "campaign/tower/floor_scene.h"
#include "campaign/tower/tower.h"
#include "config/lookups/reward_lookups.h"
#include "protocol/requests/towers.h"
#include "protocol/trials_tower.h"
#include "state/globel_value.h"
#include "ui/kit/kit.h"
#include "ui/widgets/property_row.h"

namespace campaign {
namespace {

constexpr int kFreeDefeats = 3, kContinueQuestion = 21, kContinuePrice = 20, kRowZ = 10, kBoxZ = 301;
constexpr float kRowY[] = {310, 340};

}  // namespace

CTowerFinishedDialog::CTowerFinishedDialog(bool passed, int defeats, CTowerLayer* layer)
    : ModalLayer({.back = "a90.png", .at = {400, 215}, .close = nullptr}), defeats_(defeats), layer_(layer) {
  setScale(1);  // the floor has the screen's scale already
  picture(this, passed ? "d344_1.png" : "d344_3.png", {400, 368});
  button(menu, {"c47", "tower.enter.notice16", {460, 70}, kNoTag, 21}, {this, &CTowerFinishedDialog::exitScene});
  if (passed) {
    schedule(&CTowerFinishedDialog::loadInfo);
    return;
  }
  button(menu, {"c47", "tower.enter.notice27", {340, 70}, kNoTag, 21}, {this, &CTowerFinishedDialog::itemCon});
  addRow(0, gameText("tower.enter.notice30"), 0);
  addRow(1, gameText("tower.enter.notice31"), 0);
}

void CTowerFinishedDialog::loadInfo(float) {
  if (!take<Protocol::Packet_S2C_PassTrialsTowerLayer>(this)) return;
  unschedule(&CTowerFinishedDialog::loadInfo);
  const auto& rewards = GlobelValue::passTrialsTowerLayer.rewards;
  for (size_t row = 0; row < std::min(rewards.size(), std::size(kRowY)); ++row)
    addRow(row, RewardLookups::getRewardInfoName(rewards[row].rewardType), rewards[row].rewardValue);
}

void CTowerFinishedDialog::addRow(int row, const std::string& name, u32 amount) {
  CDialogProPertyWidget strip;
  strip.setSpriteFrame("a91.png");
  strip.setPropertyName(name);
  strip.setPropertyValue(std::to_string(amount));
  strip.getPropertyName()->setPosition(strip.getSprite()->contentSize().centre() - Vec{60, 0});
  strip.getPropertyName()->setColour(kCream);
  add(strip.getSprite(), {295, kRowY[row]}, kRowZ + row);
}

void CTowerFinishedDialog::itemCon() {
  if (defeats_ < kFreeDefeats) return askToContinue();
  spend(this, {.kind = kContinueQuestion,
               .price = [] { return kContinuePrice; },
               .pay = [this] { askToContinue(); },
               .box = {.z = kBoxZ},
               .fill = [](CCOKDialog& box) { box.buyNotice("dialog.general.error14", kContinuePrice); },
               .lack = Spend::Box,
               .lackText = "dialog.general.error15"});
}

void CTowerFinishedDialog::askToContinue() {
  ask(this, Protocol::Packet_C2S_ContinueRushTower(), &CTowerFinishedDialog::waitConRes);
}

void CTowerFinishedDialog::waitConRes(float) {
  if (!take<Protocol::Packet_S2C_ContinueRushTower>(this) || GlobelValue::continueRushTower.result != 0) return;
  layer_->setFinishDialog();
  removeFromParent();
}

void CTowerFinishedDialog::exitScene() {
  layer_->setFinishDialog();
  goBack();
}

}  // namespace campaign
