#include "world/dialogs/development_dialog.h"

#include "config/fixed_rules.h"
#include "protocol/area.h"
#include "protocol/requests/world.h"
#include "state/player.h"
#include "state/store/world.h"
#include "world/dialogs/area_rules.h"

namespace world {
namespace {

constexpr const char* kBranches[] = {"world.dev.business", "world.dev.produce", "world.dev.military"};
constexpr const char* kStrengths[] = {"world.dev.developtype1", "world.dev.developtype2"};
constexpr const char* kStrip = "UI/a/a169.png";
constexpr int kWithGold = 1;

const Door kDoor = door<CWorldDevDialog>("CWorldDevDialog");

// The assistant writes both choices too, from settings that the server keeps.
int branch() { return std::clamp<int>(WorldStore::currWorldDevType, 0, std::size(kBranches) - 1); }
int strength() { return WorldStore::currWorldDevStrength == kWithGold; }

// A list that drops down from a row of the dialog.
class DevPicker : public Layer {
 public:
  void setWorldDev(CWorldDevDialog* dialog) { dialog_ = dialog; }

 protected:
  DevPicker(std::span<const char* const> keys, float top, float firstItem, float heightScale) {
    fitToScreen(this);
    picture(this, "UI/a/a171.png", {310, top}, kTopLeft, 1)->setScaleY(heightScale);
    auto* menu = addMenuTo(this, 2);
    for (int choice = 0; choice < int(keys.size()); ++choice) {
      const Button look{
          .looks = "c70", .text = keys[choice], .at = {365, firstItem - 50 * choice}, .tag = choice, .colour = kWhite};
      button(menu, look, {this, [this, choice] { picked(choice); }})->setAnchor(kTopLeft);
    }
  }

 private:
  virtual void store(int choice) = 0;

  void picked(int choice) {
    store(choice);
    if (dialog_) dialog_->RefreshData();
    removeFromParent();
  }

  Weak<CWorldDevDialog> dialog_;
};

class CWorldDevTypeDialog : public DevPicker {
 public:
  CWorldDevTypeDialog() : DevPicker(kBranches, 296, 280, 1) {}

 private:
  void store(int choice) override { WorldStore::currWorldDevType = choice; }
};

class CWorldDevStrengthDialog : public DevPicker {
 public:
  CWorldDevStrengthDialog() : DevPicker(kStrengths, 230, 230, 0.5f) {}

 private:
  void store(int choice) override {
    if (choice == kWithGold && !mayInvestGold()) return toast("world.dev.error1");
    WorldStore::currWorldDevStrength = choice;
  }
};

}  // namespace

CWorldDevDialog::CWorldDevDialog()
    : ModalLayer({.back = "UI/a/a331.png",
                  .title = "world.dev.dialog",
                  .titleAt = Vec{400, 360},
                  .titleSize = 14,
                  .close = nullptr,
                  .menuZ = 5}) {
  cornerButton(menu, kPlainButton, "comfirm", {230, 180}, {this, &CWorldDevDialog::menuOkCallBack});
  cornerButton(menu, kPlainButton, "cancel", {460, 180}, {this, &CWorldDevDialog::menuCloseCallback});
  rows_ = addPropertyRows(this, {.strip = kStrip, .first = {195, 335}, .step = 40, .z = 10},
                          {"world.dev.item", "world.dev.strength", "world.dev.needMoney", "world.dev.value"});
  addPickerSwitch<CWorldDevTypeDialog>(kBranch, {195, 330}, branchPicker_, 200);
  addPickerSwitch<CWorldDevStrengthDialog>(kStrength, {195, 280}, strengthPicker_, 210);
  toasts_ = add(make<CCNoticeLayer>(), {}, 20);
  RefreshData();
}

template <class Picker>
void CWorldDevDialog::addPickerSwitch(Row row, Vec at, Weak<Node>& picker, int z) {
  Sprite* strip = rows_[row].getSprite();
  picture(strip, "d361.png", {strip->width() - 30, strip->height() / 2});
  auto toggle = [this, &picker, z] {
    if (picker && picker->parent()) return picker->removeFromParent();
    auto* opened = make<Picker>();
    opened->setWorldDev(this);
    showOnScene(opened, z);
    picker = opened;
  };
  auto* cover = menu->add(make<MenuItem>(TapCallback{this, toggle}), at, 0, row + 1);
  cover->setContentSize(strip->contentSize());
  cover->setAnchor(kTopLeft);
}

void CWorldDevDialog::RefreshData() {
  const double current = WorldStore::worldAreaInfo.development[branch()];
  rows_[kBranch].setPropertyValue(gameText(kBranches[branch()]));
  rows_[kStrength].setPropertyValue(gameText(kStrengths[strength()]));
  rows_[kCost].setPropertyName(gameText(strength() == kWithGold ? "world.dev.needMoney1" : "world.dev.needMoney"));
  rows_[kCost].setPropertyValue(std::to_string(CalCost()));
  rows_[kGain].setPropertyValue(strf("%.2f", getDevValue(player::cityLevel(), current, strength())));
}

int CWorldDevDialog::CalCost() const { return FixedRules::CalCityDevelopMoney(strength()); }

double CWorldDevDialog::getDevValue(int level, double current, int strength) {
  constexpr std::pair<int, double> kUpToLevel[] = {{150, 0.25}, {200, 1}, {240, 20}, {280, 40}, {320, 60}};
  const auto* band =
      std::find_if(std::begin(kUpToLevel), std::end(kUpToLevel), [&](auto& b) { return level <= b.first; });
  const double base = band == std::end(kUpToLevel) ? 80 : band->second;
  const double share = current >= 6000 ? 0.25 : current >= 3000 ? 0.5 : 1;
  return base * share * (strength == kWithGold ? 10 : 1);
}

void CWorldDevDialog::menuOkCallBack() {
  const bool withGold = strength() == kWithGold;
  if ((withGold ? player::gold() : player::silver()) < CalCost()) {
    return toast(withGold ? "error.train.error3" : "error.train.error2", kToastRed, kScreenCentre, toasts_);
  }
  Protocol::Packet_C2S_WorldInvest::of(player::ownArea(), branch(), strength()).send();
  menuCloseCallback();
}

void CWorldDevDialog::menuCloseCallback(Object*) {
  if (branchPicker_) branchPicker_->removeFromParent();
  if (strengthPicker_) strengthPicker_->removeFromParent();
  removeFromParent();
}

}  // namespace world
