/*
 * Shows the window for sweeping an ancient city automatically, from the paid start to the taking
 * of the treasure. Payment begins the sweep, and each finished floor adds a row of rewards and
 * asks for the next one. Encounters open windows of their own on the way. From the secret floor
 * on, the walking stops and the treasure panel shows its reward rate.
 */
#include "campaign/ancient_city/automatic/battle_window.h"

#include "campaign/ancient_city/treasure_panel.h"
#include "state/globel_value.h"

namespace campaign::ancient {
namespace {

constexpr TreasurePanel::Places kTreasurePlaces{{580, 220}, {585, 165}, {705, 165}, {580, 90}, 0.6f};
constexpr int kGoldUnit = 1, kStartBoxZ = 60;

}  // namespace

// What each floor has brought.
class CCAncientCityRewardList : public GrowingList {
 public:
  CCAncientCityRewardList() : GrowingList({0, 70}, {421, 300}, {.dy = 75, .x0 = 180, .y0 = 90}) {}

  void createRewardItem(const Bag& rewards, int floor) {
    Sprite* row = spriteOf("UI/a/a615.png");
    textBlock(row, gameText("dialog.ancientCity.text101", floor), {75, 45}, 18, kBrightYellow, {100, 20, Align::Left});
    textBlock(row, rewardsLine(rewards), {213, 15}, 18, kBrightYellow, {400, 20, Align::Left});
    append(row);
    scrollToStart();
  }
};

CCAncientCityAutoBattleDialog::CCAncientCityAutoBattleDialog(int cityId, CCAncientCityDialog* parent)
    : Sweep(cityId, parent) {
  addFrame({.back = "UI/a/a555.png", .closeAt = {725, 425}});
  floors_ = make<CCAncientCityRewardList>();
  picture(this, "UI/a/a552_10.png", {210, 220})->addChild(floors_);
  treasure_ =
      add(make<TreasurePanel>(kTreasurePlaces, TapCallback{this, &CCAncientCityAutoBattleDialog::takeTreasure}), {});
  // The rate stays hidden until the sweep ends or a secret room is met that isn't open.
  treasure_->setRewardRateVisiable(false);
  Sprite* title = picture(this, "UI/a/a552_5.png", {400, 430});
  label(title, gameText("dialog.ancientCity.text96", cityRecord(cityId).text("name")), title->contentSize().centre(),
        20);
  startButton_ = button(menu, {"c281", "dialog.ancientCity.text97", {580, 240}, kNoTag, 15, kBrightYellow},
                        {this, &CCAncientCityAutoBattleDialog::offerStart});
}

void CCAncientCityAutoBattleDialog::offerStart() {
  spend(this, {.kind = kSweepQuestion,
               .price = [] { return kSweepPrice; },
               .pay =
                   [this] {
                     // Set on payment and not on the tap, so that the window still closes without
                     // a question if the player declines.
                     started_ = true;
                     // With the button hidden, the same window can't offer a second paid start.
                     startButton_->setVisible(false);
                     beginSweep(false);
                   },
               .box = {.z = kStartBoxZ, .caption = "wifeandson.nonoitce222"},
               .fill = [](CCOKDialog& box) { box.costNotice1("dialog.ancientCity.text100", kSweepPrice, kGoldUnit); },
               .lackText = "rider.label.goldNotEnough",
               .assignsTick = true});
}

u8 CCAncientCityAutoBattleDialog::secretRoomByte() const { return GlobelValue::s_isHasSecretRoom; }

// The row is added before the next floor is requested, while the floor number and rewards are
// still those just finished. After floor 3, if that is below `kSecretFloor`, the row says 3 and
// the request says 4.
void CCAncientCityAutoBattleDialog::floorDone() {
  updateLeftPanelInfo();
  treasure_->updateRightPanelInfo(0);
  currentFloor() >= kSecretFloor ? autoBattleEnd() : sendEnterAncientCitySenceMsg(currentFloor() + 1);
}

void CCAncientCityAutoBattleDialog::updateLeftPanelInfo() { floors_->createRewardItem(lastRewards(), currentFloor()); }

// At most one encounter is handled in a call, in this order of precedence; news further down is
// not looked at until a later call. The result is true even when no window opens, as with a secret
// room that is not open.
bool CCAncientCityAutoBattleDialog::meetSomebody() {
  if (takeNews(kMetMerchant)) {
    openEncounter("CCAncientCityMeetMerchantDialog");
  } else if (takeNews(kMetSecretRoom)) {
    secretRoomIsOpen() ? openEncounter("CCAncientCityMeetSecretRoomDialog") : treasure_->setRewardRateVisiable(true);
  } else if (takeNews(kMetGoldMerchant)) {
    openEncounter("CCAncientCityMeetGoldMerchantDialog", kPageZ);
  } else if (takeNews(kMetPlayer)) {
    openEncounter("CCAncientCityMeetPlayerDialog");
  } else {
    return false;
  }
  return true;
}

void CCAncientCityAutoBattleDialog::openEncounter(const char* door, int z) {
  // Kept so that closing the sweep can remove the encounter's window as well.
  encounter_ = openWindow(door, {.z = z, .p = jsonOf({{"value", cityId}}), .opener = this});
}

void CCAncientCityAutoBattleDialog::autoBattleEnd() {
  stopWalking();
  treasure_->setRewardRateVisiable(true);
}

void CCAncientCityAutoBattleDialog::takeTreasure() {
  askThen(this, Packet_C2S_AncientCityGetReward::of(0), [this] {
    // The rewards are read inside the callback, so the toast shows them as they stand then, not as
    // they were at the tap.
    toastGains(lastRewards());
    backToCities();
  });
}

void CCAncientCityAutoBattleDialog::menuCloseCallback(Object*) {
  // Before payment there is nothing to lose, so the window goes at once; a started sweep asks
  // first.
  if (!started_) return removeFromParent();
  question(this, {.text = "dialog.ancientCity.text65", .z = kBoxZ, .yes = [this](bool) {
                    if (encounter_) encounter_->removeFromParent();  // it has come under the question
                    quit();
                  }});
}

static const Door kDoor = door("CCAncientCityAutoBattleDialog", cityPage<CCAncientCityAutoBattleDialog>, kExampleCity);

}  // namespace campaign::ancient
