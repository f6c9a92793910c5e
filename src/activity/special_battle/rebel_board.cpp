#include "activity/special_battle/rebel_board.h"

#include "protocol/requests/activities.h"
#include "ui/kit/animations.h"
#include "ui/kit/countdown.h"
#include "ui/kit/door_names.h"
#include "ui/kit/kit.h"

namespace activity {

namespace {

constexpr int kFightTag = 123, kMarkTag = 666, kChestRowLength = 200;

}  // namespace

void RebelBoard::addBattleButtons(Menu* menu, Button look, int stopTag) {
  look.text = "dialog.specialBattle.text2";
  battleButton_ = button(menu, look, {this, &RebelBoard::askForSeries});
  look.text = "dialog.specialBattle.text15";
  look.tag = stopTag;
  stopButton_ = button(menu, look, {this, [this] { battlesLeft_ = 0; }});
  changeBattleBtnState(true);
}

void RebelBoard::changeBattleBtnState(bool idle) {
  battleButton_->setVisible(idle);
  stopButton_->setVisible(!idle);
}

void RebelBoard::showState(int) {
  countLabel->setText("X" + std::to_string(drawsLeft()));
  showChests();
  showSlots();
}

void RebelBoard::showChests() {
  const ChestProgress progress(content(), state());
  const int step = kChestRowLength / std::max(progress.count - 1, 1);
  chests.menu->removeAllChildren();
  for (int chest = 0; chest < progress.count; ++chest) {
    const Button look{.looks = "d958", .at = chests.first + Vec{chest * step, 0}, .tag = chests.firstTag + chest};
    SpriteItem* item = button(chests.menu, look, {this, [=, this] { chestTapped(chest); }});
    item->setEnabled(progress.waits(chest));
    if (chest >= progress.reached) continue;
    picture(item, progress.waits(chest) ? "c323.png" : "d958_3.png", item->contentSize().centre(), kCentre, 1)
        ->setTag(kMarkTag);
  }
  nextChestLabel->setText(gameText("dialog.specialBattle.text5", progress.missing));
  nextChestLabel->setVisible(!progress.complete());
  showBar(float(progress.reached) / std::max(progress.count, 1));
}

void RebelBoard::showSlots() {
  slots.menu->removeAllChildren();
  for (int slot = 0; slot < kDrawSlots; ++slot) {
    const RewardRow* prize = chosenPrize(slot);
    if (!prize) continue;
    logDebug("reward_%d_%s_%s", slot, prize->name.c_str(), prize->count.c_str());
    const Vec at = slots.first + Vec{65 * (slot % 5), -65 * (slot / 5)};
    SpriteItem* item = button(slots.menu, {.looks = "d600.png", .at = at, .tag = slots.firstTag + slot},
                              {this, [=, this] { slotTapped(slot); }});
    item->add(rewardCell(*prize, {50, 50}, {.name = false, .count = CellStyle::Nowhere}), item->contentSize().centre(),
              1, kMarkTag);
  }
}

// ---- Battles.

void RebelBoard::askForSeries() {
  if (!ready()) return;
  if (drawsLeft() < 1) return toast("dialog.specialBattle.text10");
  openWindow("CCSpecialBattleAutoBattleDialog"_door, {.z = popUpZ_, .opener = opener_});
}

void RebelBoard::beginBattle(int battles) {
  if (!battleButton_) return;
  battlesLeft_ = std::max(battles, 0);
  changeBattleBtnState(battlesLeft_ == 0);
  removeChildByTag(kFightTag);
  if (battlesLeft_ == 0) return;
  playForever(this, {"slt_zd_%02d.png", 8, 0.9f}, {})->setTag(kFightTag);
  schedule(&RebelBoard::runBattleAnimal, 1);
}

void RebelBoard::runBattleAnimal(float) {
  if (anyDrawOut()) return;
  unschedule(&RebelBoard::runBattleAnimal);
  if (drawsLeft() < 1 || !inFront()) return beginBattle(0);
  --battlesLeft_;
  sendDraw();
}

void RebelBoard::showResult(int, const RewardRow& prize) {
  const std::string story = storyLabel->text();
  srand48(now());
  storyLabel->setText(gameText("dialog.specialBattle.text10" + std::to_string(lrand48() % 10)));
  toast(gameText("lucydial.getreward") + prize.text(), kToastGreen);
  addToLog(gameText("dialog.specialBattle.text14", story, joinedAwards(content().fixedAwards), prize.text()));
  beginBattle(battlesLeft_);
  // For the chests. The next draw is made where the server was asked last, so another screen's must not be disturbed.
  if (battlesLeft_ == 0 && inFront()) Protocol::Packet_C2S_ActivityRotaryDrawLoad::of(activity()).send();
}

// ---- Chests, choices, purchases.

void RebelBoard::chestTapped(int chest) {
  openChest(chest, [orders = std::to_string(content().chests[chest].draws)] {
    toast(gameText("dialog.specialBattle.text13") + orders, kToastGreen);
  });
}

void RebelBoard::slotTapped(int slot) {
  currentSlot_ = slot;
  Json::Value choice = jsonOf({{"curIndex", std::to_string(state().rewardChoices[slot])}});
  for (const RewardRow& option : content().slots[slot])
    choice["rwardStr"].append(jsonOf({{"img", option.picture}, {"name", option.name}, {"num", option.count}}));
  openWindow("CCSpecialBattleSelectRewardDialog"_door, {.z = popUpZ_, .p = choice, .opener = opener_});
}

void RebelBoard::changeReward(int choice) {
  if (choose(currentSlot_, choice)) sendChoices();
}

void RebelBoard::showRules() { openWindow("CCSpecialBattleExplainDialog"_door, {.z = popUpZ_, .opener = opener_}); }

void RebelBoard::buyOrders() {
  if (ready()) openWindow("CCSpecialBattleActivityBuyOrderDialog"_door, {.z = popUpZ_, .opener = opener_});
}

}  // namespace activity
