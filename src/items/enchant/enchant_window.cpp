#include "config/lookups/equipment_lookups.h"
#include "config/lookups/store_lookups.h"
#include "engine/director.h"
#include "engine/notifications.h"
#include "items/enchant/enchant_help.h"
#include "protocol/requests/equipment.h"
#include "protocol/window_answers.h"
#include "state/globel_value.h"
#include "state/item_tools.h"
#include "state/window_statics.h"
#include "ui/items/item_cells.h"
#include "ui/items/piece_detail.h"
#include "ui/kit/animations.h"
#include "ui/kit/kit.h"
#include "ui/kit/list.h"
#include "ui/kit/with_files.h"

using namespace Protocol;

namespace items {
namespace {

constexpr u32 kDetailAnswer = Packet_S2C_LoadSingleEquipmentInfo::kId,
              kEnchantsAnswer = Packet_S2C_EquipmentEnchanting::kId,
              kWashLockAnswer = Packet_S2C_EquipmentWashingLock::kId;
constexpr int kMaterialKind = 763;
constexpr int kGlowZ = 100;
enum ButtonTag { kHelp = 0, kHold = 1, kEnchant = 2, kReplace = 3 };
constexpr float kFirstRowY = 138, kRowStep = 30;

// Of several stacks the oldest is used first.
const ItemData* material() {
  for (const auto& [uid, item] : GlobelValue::itemMap) {
    if (item && item->itemId == kMaterialKind) return item;
  }
  return nullptr;
}

std::string enchantName(u32 type) { return EquipmentLookups::getEnchantNameByEffectType(int(type)); }

// Puts enchants on high equipment, and washes them for others.
class CCEnchantDialog : public ModalLayer {
 public:
  CCEnchantDialog(int uid, Object* opener) : itemId(uid), opener_(opener) {
    ItemCastStatics::castState = 1;
    withFiles(this, {{"UI/a/a403_1.png", "UI/a/a135{3..6}.png", "Image/Enchant/QT258_0*", "Image/Enchant/QT258_1*"}},
              &CCEnchantDialog::resCheck);
  }

  void resCheck(bool ok, int) {
    if (!loaded(this, ok, Fail::Remove)) return;
    sheets_.load("Image/Enchant/QT258_0.plist");
    sheets_.load("Image/Enchant/QT258_1.plist");
    addFrame({"UI/a/a107.png"});
    addTabs();
    addWorkbench();
    addList();
    refresh();
    notifications::observe(std::to_string(kDetailAnswer), {this, &CCEnchantDialog::rebuild});
    notifications::observe(std::to_string(kEnchantsAnswer), {this, &CCEnchantDialog::refresh});
    notifications::observe(std::to_string(kWashLockAnswer), {this, &CCEnchantDialog::refresh});
  }

  void menuCloseCallback(Object* = nullptr) override {
    if (!busy) removeFromParent();
  }

  bool busy = false;  // the animation plays
  u32 itemId;

 private:
  // ---- What stands still

  void addTabs() {
    constexpr Looks kTab{"c200_1.png", "c201_1.png", "c201_1.png"};
    button(menu, {kTab, "politics.typename2", {67, 455}}, {this, &CCEnchantDialog::openCasting});
    button(menu, {kTab, "enchant.text1", {177, 455}}, {})->setEnabled(false);
  }

  void addList() {
    Sprite* panel = picture(this, "UI/a/a402.png", {12, 10}, kBottomLeft);
    label(panel, "enchant.text2", {panel->width() / 2, panel->height() - 11}, 14, kPaleYellow);
    std::vector<u32> uids;
    for (const ItemData* item : GlobelValue::getEnchantItems()) uids.push_back(item->dbId);
    auto choose = [this, uids](int i) {
      if (std::exchange(itemId, uids[i]) != uids[i]) refresh();
    };
    ListView* pieces = list(panel, {.pos = {3, 50},
                                    .view = {254, 340},
                                    .grid = {3, 78, 85, 49, 39},
                                    .count = int(uids.size()),
                                    .pickFirst = false,
                                    .cell = [uids](int i) { return itemCell(uids[i], {.wearer = true}); },
                                    .picked = choose});
    const auto shown = std::find(uids.begin(), uids.end(), itemId);
    if (shown != uids.end()) pieces->pick(int(shown - uids.begin()));
  }

  void addWorkbench() {
    bench_ = picture(this, "UI/a/a403_1.png", {523, 220});
    const float middle = bench_->width() / 2;
    bench_->add(iconOf(itemPicture(StoreLookups::getItemInfo(kMaterialKind))), {370, 312})->setScale(0.64f);
    label(bench_, "enchant.text6", {middle, 180}, 16, {255, 255, 176});
    hint_ = label(bench_, "enchant.text7", {middle, 140}, 16, {242, 245, 218});
    cost_ = bench_->add(make<Node>(), {middle, 80});
    label(cost_, "enchant.text8", {-50, 0}, 16, kGold);
    cost_->add(iconOf("Image/Item/FMS_001.png"), {})->setScale(0.4f);
    stock_ = label(cost_, {}, {50, 0}, 16, kGold);
    changing_ = bench_->add(make<Node>(), {}, 1);

    const TapCallback tap{this, &CCEnchantDialog::onButton};
    locks_ = addMenuTo(bench_, 2);
    actions_ = addMenuTo(bench_, 2);
    button(actions_, {.looks = "c423", .at = {370, 180}, .tag = kHelp}, tap);
    for (int tag : {kHold, kEnchant, kReplace})
      button(actions_, {"c48", gameText("enchant.text" + std::to_string(tag + 2)), {25 + 120 * tag, 30}, tag, 16}, tap);
  }

  // ---- The chosen piece

  void refresh() {
    rebuild();
    withDetail(this, itemId, [](const bag::Detail&) {});  // its arrival rebuilds
  }

  // Without the detail the bench is bare, so that no button acts on what another piece showed.
  void rebuild() {
    if (busy) return;
    const bag::Detail* detail = bag::findDetail(itemId);
    const XmlRecord kind = kindOfItem(itemId);
    const Enchants enchants = detail ? detail->enchants : Enchants{};
    const bool pending = enchants.washResult != 0;
    const bool fit = detail && kind.integer("needLevel") >= ItemType::kEnchantNeedLevel;

    for (int tag : {kHold, kEnchant, kReplace}) actions_->childByTag(tag)->setVisible((tag == kEnchant) != pending);
    actions_->child<MenuItem>(kEnchant)->setEnabled(fit);
    cost_->setVisible(!pending);
    stock_->setText(gameText("enchant.text9", material() ? material()->count : 0));
    hint_->setVisible(enchants.enchant1 == 0 && enchants.enchant2 == 0);

    changing_->removeAllChildren();
    locks_->removeAllChildren();
    if (fit) showPiece(kind, detail->level);
    if (enchants.enchant2 != 0) {
      for (u32 slot : {1, 2}) showSlot(enchants, slot);
    } else if (enchants.enchant1 != 0) {
      showSingle(enchants);
    }
  }

  void showPiece(XmlRecord kind, int level) {
    Sprite* icon = changing_->add(iconOf(itemPicture(kind)), {192, 313});
    icon->setScale(0.82f);
    label(icon, "+" + std::to_string(level), {10, icon->height() - 10}, 20, {6, 255, 6}, kLeft);
    label(icon, kind.text("name"), {icon->width() / 2, -20}, 20);
  }

  void showSingle(const Enchants& enchants) {
    const Vec middle{bench_->width() / 2, kFirstRowY};
    const Vec apart{enchants.washResult != 0 ? 80 : 0, 0};
    label(changing_, "enchant.text4", {90, kFirstRowY}, 18);
    label(changing_, enchantName(enchants.enchant1), middle - apart, 18);
    if (enchants.washResult == 0) return;
    picture(changing_, "d1422.png", middle);
    label(changing_, enchantName(enchants.washResult), middle + apart, 18);
  }

  void showSlot(const Enchants& enchants, u32 slot) {
    if (enchants.washLock > 2) return;
    const bool locked = enchants.washLock == slot;
    const bool washed = enchants.washResult != 0 && enchants.washLock != 0 && !locked;
    const Vec at{bench_->width() / 2 - (washed ? 80 : 0), kFirstRowY - kRowStep * (slot - 1)};
    Sprite* row = picture(changing_, "UI/a/a1353.png", at);
    label(changing_, enchantName(slot == 1 ? enchants.enchant1 : enchants.enchant2), at + Vec{washed ? 10 : 0, 0}, 18);
    if (washed) {
      picture(changing_, "d1422.png", at + Vec{80, 0});
      label(changing_, enchantName(enchants.washResult), at + Vec{150, 0}, 18);
    }
    auto lock = [this, slot] {
      if (!busy) Packet_C2S_EquipmentWashingLock::of(itemId, slot).send();
    };
    const Vec lockAt = row->boundingBox().origin() + Vec{20, 17};
    button(locks_, {.looks = locked ? "d1423.png" : "d1424.png", .at = lockAt, .tag = int(slot)}, {this, lock})
        ->setEnabled(!locked && !washed);
  }

  // ---- Taps and answers

  void openCasting() {
    if (busy) return;
    openWindow("CCItemCastDialog", {.z = z(), .p = jsonOf({{"uid", int(itemId)}}), .opener = opener_});
    menuCloseCallback();
  }

  void onButton(Object* sender) {
    if (busy) return;
    switch (static_cast<Node*>(sender)->tag()) {
      case kHelp: return director().runningScene()->addChild(ShowEnchantLayer::node(int(itemId)), z());
      case kHold: return order(Packet_C2S_EquipmentWashingHold::of(itemId));
      case kReplace: return order(Packet_C2S_EquipmentWashingRepalce::of(itemId));
      case kEnchant: return enchantOrWash();
    }
  }

  void order(const Packet& request) { askThen(this, request, {kEnchantsAnswer}, {}); }

  void enchantOrWash() {
    const bag::Detail* detail = bag::findDetail(itemId);
    if (!detail) return;
    const ItemData* stack = material();
    if (!stack || stack->count < 1) return toast("enchant.text12", kToastGreen);

    const Enchants has = detail->enchants;
    const bool twoSlots = kindOfItem(itemId).integer("type") == ItemType::kTwoEnchants;
    const bool slotIsFree = has.enchant1 == 0 || (twoSlots && has.enchant2 == 0);
    if (!slotIsFree && has.enchant2 != 0 && has.washLock == 0) return toast("enchant.text11", kToastGreen);

    ItemTools::deleteItem(int(stack->dbId), 1);
    if (!slotIsFree) return order(Packet_C2S_EquipmentWashing::of(itemId, 1));
    order(Packet_C2S_EquipmentEnchanting::of(itemId, 1));
    busy = true;
    playOnce(bench_, {"QT258_%04d.png", 45, 4}, {bench_->width() / 2, 318}, kGlowZ,
             {this, &CCEnchantDialog::onGlowEnd});
  }

  void onGlowEnd(Node* glow) {
    glow->removeFromParent();
    busy = false;
    rebuild();
  }

  Weak<Object> opener_;
  Sheets sheets_;
  Sprite* bench_ = nullptr;
  Node *hint_ = nullptr, *cost_ = nullptr, *changing_ = nullptr;
  Menu *actions_ = nullptr, *locks_ = nullptr;
  Label* stock_ = nullptr;
};

// The example is the first piece that can be enchanted.
const Door kDoor = door(
    "CCEnchantDialog", [](const Open& o) -> Node* { return make<CCEnchantDialog>(jsonInt(o.p, "uid"), o.opener); },
    [](Open& o) {
      const auto pieces = GlobelValue::getEnchantItems();
      o.p["uid"] = pieces.empty() ? 0 : int(pieces.front()->dbId);
    });

}  // namespace
}  // namespace items
