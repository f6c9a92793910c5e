#include "protocol/requests/towers.h"
#include "ui/dialog/file_checked_dialog.h"
#include "ui/kit/kit.h"

namespace campaign {
namespace {

constexpr int kPrices[] = {0, 200, 500};  // in gold

// The three rewards that a rush from the second entrance can bring.
class AutoTowerRewardChooseDialog : public PBDialogBaseEX<AutoTowerRewardChooseDialog> {
 public:
  void addDownloadFiles() override { withFiles(this, {{"UI/a/a{1390..1391}.png"}}, &PBDialogBase::resCheck); }

  void initUI() override {
    addBlackBg();
    addBackGround("UI/a/a1391.png", true, true);
    for (int choice = 0; choice < std::ssize(kPrices); ++choice) addCard(choice);
  }

  void ItemMenuCallback(Object* sender) {
    Protocol::Packet_C2S_AutoRushTowerExchangeNew::of(static_cast<Node*>(sender)->tag()).send();
    removeFromParent();
  }

 private:
  void addCard(int choice) {
    Sprite* card = picture(m_pBackground, "UI/a/a1390.png", {100 + 160 * choice, m_bgSize.height - 60}, kTop);
    const Vec middle = card->contentSize().centre();
    label(card, gameText(strf("tower.autoEnterTower.reward%d", choice)), {middle.x, card->height() - 20}, 16);
    picture(card, strf("d144%d.png", choice + 1), middle);
    const bool free = kPrices[choice] == 0;
    MenuItem* take = button(addMenuTo(card), {"c235", free ? Text("button.getreward") : Text(), {middle.x, 40}, choice},
                            {this, &AutoTowerRewardChooseDialog::ItemMenuCallback});
    if (free) return;
    const Vec centre = take->contentSize().centre();
    picture(take, "f69.png", centre - Vec{24, 0}, kCentre, 1);
    label(take, std::to_string(kPrices[choice]), centre + Vec{12, 0}, 20, {255, 255, 0});
  }
};

const Door kDoor = door<AutoTowerRewardChooseDialog>("AutoTowerRewardChooseDialog");

}  // namespace
}  // namespace campaign
