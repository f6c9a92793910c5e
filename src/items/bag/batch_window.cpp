#include "config/lookups/reward_lookups.h"
#include "items/bag/bag_window.h"
#include "items/bag/item_uses.h"
#include "protocol/item.h"
#include "protocol/requests/equipment.h"
#include "state/bag.h"
#include "state/item_tools.h"
#include "ui/dialog/file_checked_dialog.h"
#include "ui/items/item_cells.h"
#include "ui/items/rewards.h"
#include "ui/kit/count_field.h"

namespace items {
namespace {

constexpr i64 kMostUsedAtOnce = 30;
constexpr float kStepperY = 150;

// Asks how many of a stack are to be used or sold.
class StorageOneKeyUseDialog : public PBDialogBaseEX<StorageOneKeyUseDialog> {
 public:
  StorageOneKeyUseDialog(u32 uid, bool sale) : uid_(uid), kind_(kindOfItem(uid)), sale_(sale) { addDownloadFiles(); }

  void addDownloadFiles() final { withFiles(this, {{"UI/a/a318.png", "UI/a/a1332.png"}}, &PBDialogBase::resCheck); }

  void initUI() final {
    addBlackBg();
    addBackGround("UI/a/a1332.png", true, true);
    addTitle(gameText(sale_ ? "storage.onekey.sell" : "storage.onekey.use"), 16);
    static constexpr Piece kLayout[] = {
        picture("d1387.png", {250, 320}),
        picture("d1315.png", {250, 320}),
        picture("UI/a/a318.png", {285, kStepperY}),
    };
    addPieces(m_pBackground, kLayout);
    m_pBackground->add(rewardCell({.picture = itemPicture(kind_)}, {68, 68}), {250, 320}, 1);
    label(m_pBackground, kind_.text("name"), {400, 350}, 20, {255, 153, 51});
    label(m_pBackground, gameText("storage.onekey.ownnum") + ":" + std::to_string(held()), {400, 315}, 20,
          {255, 255, 176});
    gainLabel = label(m_pBackground, {}, {m_bgSize.width / 2, 230}, 20);
    addStepper();
    button(m_pMenu, {"c47", "button.sure", {m_bgSize.width * 0.25f, 40}, 5, 16},
           {this, &StorageOneKeyUseDialog::confirm});
    button(m_pMenu, {"c47", "button.cancel", {m_bgSize.width * 0.75f, 40}, 6, 16},
           {this, &PBDialogBase::ItemCloseCallBack});
  }

 private:
  void addStepper() {
    amountField = countField(m_pBackground, {.most = [this] { return held(); }});
    amountField->addInput({285, kStepperY}, {205, kStepperY - 22, 160, 44}, 26, kCentre);
    amountField->addStep(m_pMenu, {"c63", "-10", {45, kStepperY}, 3, 16}, -10);
    amountField->addMinus(m_pMenu, {"c63", {}, {115, kStepperY}, 1});
    amountField->addPlus(m_pMenu, {"c63", {}, {455, kStepperY}, 0});
    amountField->addStep(m_pMenu, {"c63", "+10", {525, kStepperY}, 2, 16}, 10);
    amountField->addMost(m_pMenu, {"c62", "button.max", {590, kStepperY}, 4, 16});
    amountField->most();
    amountField->onChange({this, [this](i64 amount) { sale_ ? refreshPrice(amount) : limitUse(amount); }});
  }

  i64 held() const {
    const ItemData* item = bag::findItem(uid_);
    return item ? item->count : 0;
  }

  void limitUse(i64 amount) {
    if (amount <= kMostUsedAtOnce) return;
    amountField->set(kMostUsedAtOnce);
    toast("storage.onekey.use.limit", kToastGreen);
  }

  void refreshPrice(i64 amount) {
    const ItemTools::Price each = ItemTools::getItemSellPrice(kind_.ident());
    gainLabel->setText(gameText("storage.onekey.sell.get") + ":" + RewardLookups::getRewardInfoName(each.currency) +
                       "*" + std::to_string(cappedProduct(amount, each.amount)));
  }

  void confirm() {
    if (amountField->value() > 0 && isInBag(uid_)) send(u32(amountField->value()));
    removeFromParent();
  }

  // An open bag sends it, so as to show the answer.
  void send(u32 amount) const {
    if (CCStorageDialog* storage = CCStorageDialog::Self())
      return sale_ ? storage->sellItem(uid_, amount) : storage->useItem(uid_, amount);
    sale_ ? Protocol::Packet_C2S_SaleEquipmentFromWareHouse::of(uid_, amount).send()
          : Protocol::Packet_C2S_UseChest::of(uid_, amount).send();
  }

  u32 uid_;
  XmlRecord kind_;
  bool sale_;
  CountField* amountField = nullptr;
  Label* gainLabel = nullptr;
  ScreenName name_{"StorageOneKeyUseDialog", this};
};

const Door kDoor = door(
    "StorageOneKeyUseDialog",
    [](const Open& open) -> Node* {
      return make<StorageOneKeyUseDialog>(u32(jsonInt64(open.p, "uid")), jsonBool(open.p, "sale"));
    },
    [](Open& open) {
      open.p = jsonOf({{"uid", firstItemFor(Use::Plain)}, {"sale", true}});
    });

}  // namespace
}  // namespace items
