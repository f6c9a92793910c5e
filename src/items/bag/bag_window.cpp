#include "items/bag/bag_window.h"

#include "engine/notifications.h"
#include "items/bag/bag_grid.h"
#include "items/bag/item_uses.h"
#include "items/intensify_curve.h"
#include "protocol/activity_centre.h"
#include "protocol/bag.h"
#include "protocol/character.h"
#include "protocol/requests/activities.h"
#include "protocol/requests/equipment.h"
#include "protocol/season_pass.h"
#include "protocol/warehouse.h"
#include "state/bag.h"
#include "state/events.h"
#include "state/globel_value.h"
#include "state/item_tools.h"
#include "state/player.h"
#include "state/window_statics.h"
#include "ui/data_tools.h"
#include "ui/dialog/waiting_layers.h"
#include "ui/items/item_cells.h"
#include "ui/items/item_popup.h"
#include "ui/kit/door_names.h"
#include "ui/kit/follow.h"

using namespace Protocol;

namespace items {
namespace {

constexpr u32 kItemGoneAnswer = Packet_S2C_Equipment_Delete::kId, kBoughtAnswer = Packet_S2C_BuyEquipment::kId,
              kUsedAnswer = Packet_S2C_ActivityChest::kId;
constexpr int kCostTag = 325, kOverBagZ = 51, kTopZ = 255;
constexpr int kCellsForAGift = 3;
constexpr u8 kFastDegrade = 3, kAdvancedLock = 2;
constexpr float kDegradeRefund = 0.8f;
constexpr int kFirstLordItem = 539, kLastLordItem = 541;  // they change the lord's record, which must have come first
constexpr const char* kDoneGreen = "0x33cc00";
constexpr Vec kRefusalAt{490, 200}, kSaleRefusalAt{400, 400};

struct Opener {
  Use use;
  const char* window;
  int z;
};
constexpr Opener kOpeners[] = {
    {Use::AvatarChest, "AvatarChestLayer", 50}, {Use::SoldierSkinChest, "SoldierSkinChestLayer", 50},
    {Use::ChoiceChest, "ChooseChestLayer", 50}, {Use::CitySkinGift, "NineYearGiftLayer", 50},
    {Use::TokenBox, "CTokenBox", 50},           {Use::GeneralSkinBox, "GeneralSkinBox", kTopZ},
    {Use::LevelGift, "CCLvlGift", kOverBagZ},
};

struct CellOffer {
  int question;  // the number of its "do not ask again" tick
  const char *text, *lack, *spent;
};
constexpr CellOffer kBoughtCell{7, "dialog.storage.addslot", "dialog.storage.error1", "sysset.notice.text20"};
constexpr CellOffer kAcceleration{73, "dialog.storage.accelerate_cell", "dialog.storage.error5",
                                  "sysset.notice.text33"};

// The purse is tested here, since the bag's refusals have a place of their own.
void offerForGold(CCStorageDialog* storage, CellOffer offer, std::function<void()> send) {
  const auto pay = [offer, send, unasked = dontAskAgain(offer.question)] {
    const i64 price = BagCells::nextCellCost();
    if (player::gold() < price) return toast(offer.lack, kToastRed, kRefusalAt);
    send();
    if (unasked) CCNoticeLayer::sharedNoticeLayer()->showCostMsg(offer.spent, price);
  };
  spend(storage, {.kind = offer.question, .purse = Spend::kOwnTest, .pay = pay, .fill = [offer](CCOKDialog& box) {
                    box.buyNotice(offer.text, BagCells::nextCellCost());
                  }});
}

// Some items are sold for something else than coins, and the question says how much of it.
std::string saleNotice(XmlRecord kind) {
  const int type = kind.integer("type"), needLevel = kind.integer("needLevel");
  const std::string lead = gameText("lk.appiont.text8");
  if (type == 107 || type == 108 || (type == ItemType::kMaterial && kind.integer("level") >= 10))
    return lead + kind.text("sell");
  return needLevel >= 120 ? lead + std::to_string(needLevel - 110) : "";
}

std::vector<PatrolReward> merged(const std::vector<PatrolReward>& rewards) {
  std::vector<PatrolReward> sums;
  for (const PatrolReward& reward : rewards) {
    const auto same = std::find_if(sums.begin(), sums.end(), [&](const PatrolReward& sum) {
      return sum.rewardType == reward.rewardType && sum.rewardId == reward.rewardId;
    });
    same == sums.end() ? sums.push_back(reward) : void(same->rewardCount += reward.rewardCount);
  }
  return sums;
}

// He may have closed the bag meanwhile.
[[maybe_unused]] const bool kTellsWhatAChestHeld = [] {
  notifications::observe(std::to_string(kUsedAnswer), Callback<Object*>::unowned([](Object*) {
                           for (const PatrolReward& reward : merged(GlobelValue::activityChest.rewards))
                             CCNoticeLayer::sharedNoticeLayer()->showReward(reward);
                         }));
  return true;
}();

// Timed items wait outside the bag until they are taken in.
const ItemData* waitingItem() {
  for (const auto& [uid, item] : GlobelValue::itemMap) {
    if (item && item->expireSeconds != 0 && item->getExpireTime() > 0 &&
        kindOfItem(uid).integer("type") != ItemType::kBattleFlag)
      return item;
  }
  return nullptr;
}

void openBatch(u32 uid, bool sale) {
  openWindow("StorageOneKeyUseDialog", {.z = kTopZ, .p = jsonOf({{"uid", uid}, {"sale", sale}})});
}

const Door kDoor = door<CCStorageDialog>("CCStorageDialog");

}  // namespace

CCStorageDialog::CCStorageDialog() {
  notifications::observe(events::kPieceCast, {this, [this] { loadItems(0); }});
  notifications::observe(std::to_string(kBoughtAnswer), {this, &CCStorageDialog::refreshItems});  // over this window
  initUI();
  coins_.preload();
  watchAnswers(this, {kItemGoneAnswer}, &CCStorageDialog::waitRes);
  if (GlobelValue::isLoadItems) {
    refreshItems();
    return;
  }
  CCProgress::openProgress();
  Packet_C2S_EquipmentLoadAll().send();
  schedule(&CCStorageDialog::loadItems);
}

void CCStorageDialog::initUI() {
  const auto addBox = [this](const char* caption, float y) {
    Sprite* box = picture(this, "UI/a/a154.png", {124, y});
    label(box, caption, {38, 11}, 16);
    return label(box, {}, {125, 11}, 16);
  };
  priceLabel = addBox("price", 46);
  capacityLabel = addBox("sto.position", 22);
  Label* cost = label(this, {}, {240, 34}, 16, {255, 255, 99});
  cost->setTag(kCostTag);
  follow(cost, [] { return nextCellCost() < 0 ? "" : std::to_string(nextCellCost()) + gameText("gold"); });

  Menu* buttons = addMenuTo(this, 1);
  const auto addButton = [&](Looks looks, const char* key, float x, int tag, void (CCStorageDialog::*tap)()) {
    return button(buttons, {looks, key, {320 + x, 34}, tag, 18, kCream}, {this, tap});
  };
  constexpr Looks kPlain{"c47_1.png", "c47_2.png", "c47_3.png"}, kStrong{"c48_1.png", "c48_2.png", "c47_3.png"};
  addButton(kPlain, "add_sto", 0, 1, &CCStorageDialog::doAddCell);
  addButton(kPlain, "get", 130, 2, &CCStorageDialog::onGet)->showWhile({this, &CCStorageDialog::isTimed});
  MenuItem* getAll = addButton(kPlain, "dialog.storage.oneKeyGet", 130, 6, &CCStorageDialog::onOneKeyGet);
  getAll->showWhile({this, [this] { return !isTimed(); }});
  getAll->enableWhile({this, [] { return waitingItem() != nullptr; }});
  addButton(kStrong, "sell", 260, 3, &CCStorageDialog::onSell)
      ->enableWhile({this, [this] { return selected() && ItemTools::getCanSell(selected()->itemId); }});
  MenuItem* degrade = addButton(kStrong, "dialog.intensify.yjjj", 390, 4, &CCStorageDialog::onDegrade);
  degrade->showWhile({this, [this] { return selected() && selectedUse() == Use::None; }});
  degrade->enableWhile({this, &CCStorageDialog::mayDegrade});
  MenuItem* use = addButton(kStrong, "useitem", 390, 5, &CCStorageDialog::onUse);
  use->showWhile({this, [this] { return selectedUse() != Use::None; }});
  use->enableWhile({this, [this] { return !isTimed(); }});
  useLabel = captionOf(use);

  itemScroll = make<ItemScroll1>(Vec{12, 60}, GlobelValue::storageIndex);
  addChild(itemScroll);
  itemScroll->setItemInfoPanel(add(make<ItemInfoPanel>(), {632, 60}));
  itemScroll->whenSelected = {this, &CCStorageDialog::showSelected};
  itemScroll->whenNextCellTapped = {this, &CCStorageDialog::doAddCell};
}

void CCStorageDialog::loadItems(float) {
  if (!GlobelValue::isLoadItems) return;
  unschedule(&CCStorageDialog::loadItems);
  refreshItems();
  CCProgress::closeProgress();
}

void CCStorageDialog::refreshItems() { itemScroll->updateItemList(GlobelValue::getStorageItems()); }

void CCStorageDialog::waitRes(float) {
  if (take(this, {kItemGoneAnswer})) refreshItems();
}

void CCStorageDialog::onLeave() {
  CCDialogBase1::onLeave();
  GlobelValue::storageIndex = itemScroll->selectedIndex;
}

// ---- The selected item

const ItemData* CCStorageDialog::selected() const { return bag::findItem(itemScroll->selectedItemId); }

Use CCStorageDialog::selectedUse() const { return useOf(kindOfItem(itemScroll->selectedItemId)); }

bool CCStorageDialog::isTimed() const { return selected() && selected()->getExpireTime() > 0; }

bool CCStorageDialog::mayDegrade() const {
  const bag::Detail* detail = bag::findDetail(itemScroll->selectedItemId);
  const int type = kindOfItem(itemScroll->selectedItemId).integer("type");
  return detail && detail->level > 1 && type != ItemType::kBattleFlag && !ItemType::isUtensil(type);
}

void CCStorageDialog::showSelected() {
  GlobelValue::storageIndex = itemScroll->selectedIndex;
  capacityLabel->setText(strf("%d/%d", player::bagUsed(), player::bagSize()));
  const ItemData* item = selected();
  priceLabel->setText(item ? std::to_string(ItemTools::getItemSellPrice(item->itemId).amount) : "");
  useLabel->setText(gameText(selectedUse() == Use::LevelGift ? "useitemOpen" : "useitem"));
}

// ---- More cells

void CCStorageDialog::doAddCell() {
  if (!oneIsOpening()) return offerBoughtCell();
  if (nextCellCost() > 0) return offerAcceleration();
  question(this, {.text = "dialog.storage.unlock", .form = Question::Line, .yes = [this](bool) {
                    askThen<Packet_S2C_UnbindWarehouseCell>(this, Packet_C2S_Unbind_Warehouse_Cell(),
                                                            [this] { refreshItems(); });
                  }});
}

void CCStorageDialog::offerBoughtCell() {
  if (player::bagSize() >= kMostCells) return toast("dialog.storage.error7", kToastGreen);
  offerForGold(this, kBoughtCell, [this] {
    askThen<Packet_S2C_AddWareHouseNum_Result>(this, Packet_C2S_AddWareHouseNum(), [this] { onCellBought(); });
  });
}

void CCStorageDialog::offerAcceleration() {
  offerForGold(this, kAcceleration, [this] {
    askThen<Packet_S2C_AccelerateWarehouseCell>(this, Packet_C2S_Accelerate_Warehouse_Cell(),
                                                [this] { onAccelerated(); });
  });
}

void CCStorageDialog::onCellBought() {
  refreshItems();
  if (!GlobelValue::isAddSuc) return toast("dialog.storage.error2");
  toast("dialog.storage.text1", kDoneGreen);
}

void CCStorageDialog::onAccelerated() {
  if (GlobelValue::s_accelerateWarehouseCell.accelerated > 0) toast("dialog.storage.text3", kDoneGreen);
  refreshItems();
}

// ---- Timed items

void CCStorageDialog::onGet() {
  const ItemData* item = bag::findItem(itemScroll->selectedItemId);
  if (!item || item->getExpireTime() == 0) return;
  if (freeCells() == 0) return toast("dialog.storage.error3");
  takeIn(item->dbId, false);
}

void CCStorageDialog::onOneKeyGet() {
  if (freeCells() == 0) return toast("dialog.storage.error3");
  if (const ItemData* item = waitingItem()) takeIn(item->dbId, true);
}

void CCStorageDialog::takeIn(u32 uid, bool thenTheNext) {
  const auto drawn = [this, uid, thenTheNext] {
    toast(GlobelValue::drawItemRet ? "dialog.storage.text2" : "dialog.storage.error4", kDoneGreen);
    refreshItems();
    // An item that still waits would be asked for again and again.
    const ItemData* item = bag::findItem(uid);
    if (thenTheNext && GlobelValue::drawItemRet && !(item && item->getExpireTime() > 0)) onOneKeyGet();
  };
  // No tap gives the next order, so buttons don't wait for it.
  askThen(this, Packet_C2S_DrawEquipment::of(uid), drawn, {.busy = &takingIn_});
}

// ---- Selling. A question keeps its item's key, since the selection may move under it.

void CCStorageDialog::onSell() {
  const u32 uid = itemScroll->selectedItemId;
  const ItemData* item = bag::findItem(uid);
  const bag::Detail* detail = bag::findDetail(uid);
  if (!item || !detail) return;
  if (detail->getLeavetime() != 0) return toast("eq.locking.error1", kToastRed, kRefusalAt);
  if (item->count != 1) return openBatch(uid, true);
  CCOKDialog* box = question(this, {.yes = [this, uid](bool) { sellOne(uid); }});
  box->setItemOp("lk.appiont.text1", item->itemId, "lk.appiont.text2");
  box->OkNoticeExt2(saleNotice(kindOfItem(uid)));
}

void CCStorageDialog::sellOne(u32 uid) {
  const bag::Detail* detail = bag::findDetail(uid);
  if (!detail) return;
  // A utensil has the level of its kind.
  if (detail->level > 1 && !ItemType::isUtensil(kindOfItem(uid).integer("type")))
    return toast("lk.appiont.error6", kToastRed, kSaleRefusalAt);
  sellItem(uid, 1);
}

void CCStorageDialog::sellItem(u32 uid, u32 count) {
  const ItemData* item = bag::findItem(uid);
  if (!item) return;
  if (!saleFits(kindOfItem(uid), count)) return toast("lk.appiont.error5", kToastRed, kSaleRefusalAt);
  const auto sold = [this, soldItemId = item->itemId] {
    toastSale(soldItemId, GlobelValue::saleEqRes);
    if (!GlobelValue::saleEqRes) return;
    coins_.play();
    refreshItems();
  };
  askThen(this, Packet_C2S_SaleEquipmentFromWareHouse::of(uid, count), sold);
}

// ---- Back to level 1

void CCStorageDialog::onDegrade() {
  const u32 uid = itemScroll->selectedItemId;
  const ItemData* item = bag::findItem(uid);
  const bag::Detail* detail = bag::findDetail(uid);
  if (!item || !detail) return;
  const float returned = intensifyCurve(kindOfItem(uid), i16(detail->level)) * kDegradeRefund;
  if (returned + float(player::silver()) > float(coinCapacity()))
    return toast("dialog.intensify.error3", kToastRed, kRefusalAt);
  if (i16(detail->level) <= 1) return toast("dialog.intensify.error7", kToastRed, kRefusalAt);
  if (detail->getLeavetime() != 0) return toast("eq.locking.error1", kToastRed, kRefusalAt);
  if (item->bindState == kAdvancedLock) return toast("eq.locking.advancelock.downlevel");

  const auto degrade = [this, uid, itemId = item->itemId](bool) {
    askThen(this, Packet_C2S_EquipmentAction::of(uid, kFastDegrade, 0, 0), [this, itemId] { onDegraded(itemId); },
            {.layer = true});
  };
  question(this, {.text = "dialog.intensify.text19", .yes = degrade});
}

void CCStorageDialog::onDegraded(int itemId) {
  const Packet_S2C_EquipmentAction& answer = GlobelValue::eqAct;
  if (answer.result != 0 || answer.actionType != kFastDegrade) return;
  const XmlRecord kind = CCDataTools::getItemInfo(itemId);
  CCNoticeLayer* lines = CCNoticeLayer::sharedNoticeLayer();
  lines->Intensify("dialog.intensify.text5", "dialog.intensify.text6", "[" + kind.text("name") + "]", kDoneGreen,
                   CCDataTools::getQualityColor(kind.integer("qualityType")));
  lines->Intensify("dialog.intensify.text20", "dialog.intensify.text21", std::to_string(answer.coins), kDoneGreen,
                   "0xFFFFFF");
  itemScroll->updateItem();
}

// ---- Using

void CCStorageDialog::onUse() {
  const u32 uid = itemScroll->selectedItemId;
  const Use use = useOf(kindOfItem(uid));
  if (use == Use::Plain) return usePlainly(uid);
  if (use == Use::LevelGift && freeCells() < kCellsForAGift) return toast("dialog.storage.error3");
  if (use == Use::SeasonPass) {
    return askThen<Packet_S2C_PassportUpgradeByItem>(this, Packet_C2S_PassportUpgradeByItem::of(uid),
                                                     [this] { onPassUpgraded(); }, {.layer = true});
  }
  if (use == Use::Demotion) {
    openWindow("CCGeneralDemoteDialog"_door, {.p = jsonOf({{"epDbId", uid}})});
    return menuCloseCallback();
  }
  for (const Opener& opener : kOpeners) {
    if (opener.use == use) openWindow(opener.window, {.z = std::max(opener.z, z()), .p = jsonOf({{"uid", uid}})});
  }
}

void CCStorageDialog::usePlainly(u32 uid) {
  const ItemData& item = *bag::findItem(uid);
  if (item.itemId >= kFirstLordItem && item.itemId <= kLastLordItem && GlobelValue::s_isFirstGetInfo)
    return toast("notice.socket.error2", kToastYellow);
  item.count >= 2 ? openBatch(uid, false) : useItem(uid, 1);
}

void CCStorageDialog::userItem(u32 uid) {
  freeCells() < kCellsForAGift ? toast("dialog.storage.error6") : useItem(uid, 1);
}

void CCStorageDialog::useItem(u32 uid, u32 count) {
  if (isInBag(uid)) askThen(this, Packet_C2S_UseChest::of(uid, count), [this] { refreshItems(); });
}

void CCStorageDialog::onPassUpgraded() {
  menuCloseCallback();
  PassportStatics::toShowAnimUpgrade = true;
  openWindow("PassportTZDialog"_door);
}

}  // namespace items
