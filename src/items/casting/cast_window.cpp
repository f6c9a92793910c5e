#include "config/lookups/store_lookups.h"
#include "engine/notifications.h"
#include "items/casting/cast_list.h"
#include "items/casting/cast_rules.h"
#include "items/icon_drag.h"
#include "protocol/bag.h"
#include "protocol/city_defense.h"
#include "protocol/etching.h"
#include "protocol/requests/ancient_city.h"
#include "protocol/requests/equipment.h"
#include "state/bag.h"
#include "state/globel_value.h"
#include "state/item_tools.h"
#include "state/player.h"
#include "state/window_statics.h"
#include "ui/items/item_cells.h"
#include "ui/items/item_popup.h"
#include "ui/kit/animations.h"
#include "ui/kit/asking_for.h"
#include "ui/kit/door_names.h"
#include "ui/kit/figures.h"
#include "ui/kit/kit.h"
#include "ui/kit/sounds.h"
#include "ui/kit/with_files.h"

using namespace Protocol;

namespace items {
namespace {

constexpr int kWindowTag = 12346, kPurchaseZ = 255;
constexpr int kEnchantLevel = 250;
constexpr int kSilverCost = 1, kPurpleJadeCost = 15, kOrangeJadeCost = 16;
constexpr Colour kOrange{255, 104, 0}, kLink{0, 255, 0};
constexpr DragRule kCastDrag{.start = 16, .scale = 1.2f, .opacity = 100};

enum SlotIndex { kResult, kTarget, kFirstMaterial, kSecondMaterial, kSlots };
constexpr int kMaterialSlots[] = {kFirstMaterial, kSecondMaterial};
constexpr Vec kSlotPlaces[kSlots] = {{359, 321}, {506, 331}, {596, 331}, {686, 331}};
constexpr Vec kPopupPlaces[kSlots] = {{420, 50}, {550, 50}, {640, 50}, {490, 50}};

struct CastCurrency {
  int costType;
  const char *icon, *lacking;
  Colour colour;
  i64 (*held)();
};
constexpr CastCurrency kCurrencies[] = {
    {kPurpleJadeCost,
     "d753_1.png",
     "etched.zhuzao.text12",
     {211, 54, 239},
     []() -> i64 { return u32(GlobelValue::clientPurpleNum); }},
    {kOrangeJadeCost, "d754_1.png", "etched.zhuzao.text12", kOrange,
     []() -> i64 { return u32(GlobelValue::clientOrangeNum); }},
    {kSilverCost, "d906_2.png", "etched.zhuzao.text17", kWhite, player::silver},
};

const CastCurrency* currencyOf(XmlRecord cast) {
  for (const CastCurrency& each : kCurrencies) {
    if (each.costType == cast.integer("costType")) return &each;
  }
  return nullptr;
}

int materialOf(XmlRecord cast, int slot) { return cast.integer(slot == kFirstMaterial ? "itemId1" : "itemId2"); }

int previewLevel(u32 uid) {
  const bag::Detail* detail = bag::findDetail(uid);
  if (!detail) return 1;
  return levelAfterCast(kindOfItem(uid), StoreLookups::getItemInfo(castOf(uid).integer("toItemId")), detail->level);
}

void addAmount(Node* parent, const char* icon, i64 amount, Vec at, Colour colour) {
  picture(parent, icon, at);
  TextNode* figure = figureLabel(parent, std::to_string(amount), at + Vec{20, 0});
  figure->setAnchor(kLeft);
  figure->setColour(colour);
}

// Casts a piece of equipment into a better one, for materials and jade or silver.
class CCItemCastDialog : public ModalLayer, public ItemCastStatics {
 public:
  CCItemCastDialog(u32 uid, Object* parent) : ModalLayer({"UI/a/a107.png"}), openItemId(uid), parentDialog(parent) {
    castState = 0;
    setTag(kWindowTag);
    sheets_.load("Image/Anim/kw_zz.plist");
    sheets_.load("Image/Anim/kw_zz2.plist");
    addTabs();
    addBench();
    list_ = add(make<CCItemCastScroll>(Callback<u32>(this, &CCItemCastDialog::autoShowItemCast)), {12, 10});
    if (!GlobelValue::isLoadItems) Packet_C2S_EquipmentLoadAll().send();
    ask<Packet_S2C_ShowJadesNum>(this, Packet_C2S_Show_jades_num(), &CCItemCastDialog::updateLongyu);
    schedule(&CCItemCastDialog::loadItems);
    notifications::observe("CCItemCastScroll::BattleDropCallBack", {this, &CCItemCastDialog::refill});
  }

  void loadItems(float) {
    if (!GlobelValue::isLoadItems) return;
    unschedule(&CCItemCastDialog::loadItems);
    adornSound_.preload();
    list_->updateItemList();
    autoShowItemCast(openItemId);
  }

  void updateLongyu(float) {
    if (take<Packet_S2C_ShowJadesNum>(this)) showBalance();
  }

  void waitCastRes(const Packet_S2C_EtchedHouseCasting& made) {
    if (openItemId == made.oldDbId) openItemId = made.newDbId;
    playOnce(this, {"kw_zz_01_%02d.png", 19, 1.2f}, {488, 322}, 20, {this, &CCItemCastDialog::animEndCallback});
  }

  void waitExchangeStone(float) {
    if (!take<Packet_S2C_BuyEquipment>(this)) return;
    if (GlobelValue::buyEquipment.result != 0) return toast("etched.zhuzao.text28", kToastGreen);
    toast("etched.zhuzao.text27", kToastGreen);
    refill();
  }

  // ---- Pop-ups and dragging

  bool onTouchBegan(const Touch& touch) override {
    dragItemUid = list_->getOnSelectItem();
    Vec popupAt{inDesignPoints(touch.location).x + 50, 50};
    for (int slot = kTarget; slot < kSlots; ++slot) {
      if (!slots_[slot].item->isSelected()) continue;
      dragItemUid = uidIn(slot);
      popupAt = kPopupPlaces[slot];
    }
    if (slots_[kResult].item->isSelected()) showResult();
    if (bag::findItem(dragItemUid)) popup()->showItem(dragItemUid, popupAt);
    drag_.arm(touch, kindOfItem(dragItemUid) ? itemPicture(kindOfItem(dragItemUid)) : "", kCastDrag);
    return true;
  }

  void onTouchMoved(const Touch& touch) override {
    if (!drag_.follow(touch)) return;
    list_->touchStoped();
    closePopup();
  }

  void onTouchEnded(const Touch& touch) override {
    closePopup();
    if (const std::optional<Vec> at = drag_.drop(touch)) dropItem(dragItemUid, *at);
  }

  void onTouchCancelled(const Touch&) override {
    closePopup();
    drag_.cancel();
  }

  void onLeave() override {
    closePopup();
    ModalLayer::onLeave();
  }

 private:
  struct CastSlot {
    MenuItem* item;  // tagged with the uid that it holds, or 0
    Sprite* icon;
    Label* name;
    Weak<Node> glow;
  };

  // ---- What stands still

  void addTabs() {
    constexpr Looks kTab{"c200_1.png", "c201_1.png", "c201_1.png"};
    button(menu, {kTab, "politics.typename2", {67, 455}}, {})->setEnabled(false);
    if (player::cityLevel() >= kEnchantLevel)
      button(menu, {kTab, "enchant.text1", {177, 455}, 1}, {this, &CCItemCastDialog::menuCallback});
  }

  void addBench() {
    static constexpr Piece kLayout[] = {
        picture("d786.png", {400, 447}),
        picture("UI/a/a403.png", {523, 220}),
        label("etched.zhuzao.text2", {323, 180}, 16, kCream, kLeft),
        label("etched.zhuzao.text3", {323, 150}, 16, kCream, kLeft),
        label("etched.zhuzao.text4", {280, 60}, 16, kCream, kLeft),
        label("etched.zhuzao.text5", {280, 40}, 16, kCream, kLeft),
        label("etched.zhuzao.text6", {280, 20}, 16, kCream, kLeft),
        button("c232", "etched.zhuzao.text10", {660, 180}, calls<&CCItemCastDialog::menuItemZZCallback>),
    };
    addPieces(this, kLayout);
    Menu* slots = addMenuTo<MyMenu>(this, 1);
    for (int slot = 0; slot < kSlots; ++slot) {
      Sprite* icon = iconOf("");
      MenuItem* item = slots->add(make<SpriteItem>(icon), kSlotPlaces[slot]);
      item->setScale(slot == kResult ? 0.82f : 0.64f);
      slots_[slot] = {item, icon, label(this, {}, {kSlotPlaces[slot].x, 260}, 14), {}};
      emptySlot(slot);
    }
    links_ = addMenuTo(this, 1);
    cost_ = add(make<Node>(), {}, 1);
    balance_ = add(make<Node>(), {}, 1);
  }

  void showBalance() {
    balance_->removeAllChildren();
    addAmount(balance_, "d754_1.png", GlobelValue::clientOrangeNum, {430, 150}, kOrange);
    addAmount(balance_, "d906_2.png", player::silver(), {610, 150}, kWhite);
  }

  // ---- The slots

  u32 uidIn(int slot) const { return u32(slots_[slot].item->tag()); }

  void emptySlot(int slot) {
    slots_[slot].item->setVisible(false);
    slots_[slot].item->setTag(0);
    if (Node* glow = std::exchange(slots_[slot].glow, nullptr)) glow->removeFromParent();
  }

  void changeItemSprite(int slot, const std::string& file) {
    changeIcon(slots_[slot].icon, file);
    slots_[slot].item->setVisible(true);
  }

  void changelItemName(int slot, XmlRecord kind) {
    slots_[slot].name->setText(kind.text("name"));
    slots_[slot].name->setColour(qualityColour(kind.integer("qualityType")));
  }

  void itemReady(int slot, u32 uid) {
    changeItemSprite(slot, itemPicture(kindOfItem(uid)));
    slots_[slot].item->setTag(int(uid));
    if (!slots_[slot].glow)
      slots_[slot].glow = playForever(this, {"kw_zz_02_%02d.png", 14, 1}, {kSlotPlaces[slot].x, 295}, 2);
  }

  void autoShowItemCast(u32 uid) {
    for (int slot = 0; slot < kSlots; ++slot) {
      emptySlot(slot);
      changelItemName(slot, {});
    }
    cost_->removeAllChildren();
    links_->removeAllChildren();
    const XmlRecord cast = castOf(uid);
    if (!cast) return;

    if (const CastCurrency* currency = currencyOf(cast))
      addAmount(cost_, currency->icon, cast.integer64("jugValue"), {430, 180}, currency->colour);
    changeItemSprite(kResult, itemPicture(StoreLookups::getItemInfo(cast.integer("toItemId"))));
    itemReady(kTarget, uid);
    changelItemName(kTarget, kindOfItem(uid));
    for (int slot : kMaterialSlots) addLinks(slot, materialOf(cast, slot));
    if (cast.integer("costType") != kSilverCost) return fillMaterials(cast);
    changeItemSprite(kFirstMaterial, "Image/jl002.jpg");
    slots_[kFirstMaterial].name->setText(gameText("dialog.challenge.text30"));
  }

  void refill() { autoShowItemCast(uidIn(kTarget)); }  // stones have come

  void fillMaterials(XmlRecord cast) {
    for (int slot : kMaterialSlots) {
      changelItemName(slot, StoreLookups::getItemInfo(materialOf(cast, slot)));
      for (const ItemData* stone : getCastStones()) {
        if (stone->itemId != materialOf(cast, slot) || isUsedUp(*stone)) continue;
        itemReady(slot, stone->dbId);
        break;
      }
    }
  }

  bool isUsedUp(const ItemData& stone) const { return stone.count == 1 && uidIn(kFirstMaterial) == stone.dbId; }

  void addLinks(int slot, int itemId) {
    auto addLink = [&](const char* key, TapCallback tap) {
      links_->add(make<LabelItem>(labelOf(key, 15, kLink), tap), {kSlotPlaces[slot].x, 230}, 0, slot - kTarget);
    };
    auto getMethod = [this, itemId] {
      openWindow("CCGetMethodDialog"_door, {.z = z(), .p = jsonOf({{"itemId", itemId}})});
    };
    if (isShowGetMethod(itemId)) addLink("etched.zhuzao.text15", {this, getMethod});
    if (ShowExchangeStone(itemId))
      addLink("etched.zhuzao.text21", {this, [this, itemId] { menuItemExchangeStoneCallback(itemId); }});
  }

  ItemInfoPanel* popup() { return popup_ = ItemInfoPanel::sharedItemInfoPanel(); }

  void closePopup() {
    if (popup_) popup_->close();
  }

  void showResult() {
    const u32 uid = uidIn(kTarget);
    if (!castOf(uid)) return;
    const bag::Detail* known = bag::findDetail(uid);
    const bag::Detail detail = known ? *known : bag::Detail{};
    popup()->showItem(castOf(uid).integer("toItemId"), known ? previewLevel(uid) : 0, detail.rebuildValue1,
                      detail.rebuildValue2, detail.rebuildValue3, int(detail.etchStamp1), int(detail.etchStamp2),
                      int(detail.etchStamp3), kPopupPlaces[kResult]);
  }

  void dropItem(u32 uid, Vec at) {
    const bool onBench = at.x > kScreenCentre.x && at.y > kScreenCentre.y;
    const XmlRecord kind = kindOfItem(uid);
    if (kind.integer("type") <= ItemType::kLastEquipment) {
      if (onBench) adornSound_.play();
      return autoShowItemCast(onBench ? uid : 0);
    }
    for (int slot : kMaterialSlots) {
      if (uidIn(slot) != uid) continue;
      const bool overList = at.x < kScreenCentre.x && at.y < kScreenCentre.y;
      return overList ? emptySlot(slot) : toast("etched.zhuzao.text9", kToastYellow);
    }
    if (!onBench) return;
    const XmlRecord cast = castOf(uidIn(kTarget));
    if (!cast) return toast("etched.zhuzao.text7");
    for (int slot : kMaterialSlots) {
      if (kind.ident() != materialOf(cast, slot)) continue;
      adornSound_.play();
      return itemReady(slot, uid);
    }
    toast("etched.zhuzao.text8");
  }

  // ---- Buttons

  void menuCallback() {
    const u32 uid = uidIn(kTarget) ? uidIn(kTarget) : openItemId;
    openWindow("CCEnchantDialog", {.z = z(), .p = jsonOf({{"uid", int(uid)}}), .opener = parentDialog});
    removeFromParent();
  }

  void menuItemZZCallback() {
    const u32 uid = uidIn(kTarget);
    const XmlRecord cast = castOf(uid);
    if (!cast) return toast("etched.zhuzao.text13");
    const CastCurrency* currency = currencyOf(cast);
    if (currency && currency->held() < cast.integer64("jugValue")) return toast(currency->lacking);
    for (int slot : kMaterialSlots) {
      if (materialOf(cast, slot) != 0 && !bag::findItem(uidIn(slot))) return toast("etched.zhuzao.text11");
    }

    levelBeforeCast = bag::findDetail(uid) ? bag::findDetail(uid)->level : 0;
    levelAfter_ = previewLevel(uid);
    awaitAnswers<Packet_S2C_ShowJadesNum>(this, &CCItemCastDialog::updateLongyu);
    askFor(this, Packet_C2S_EtchedHouseCasting::of(uid, uidIn(kFirstMaterial), uidIn(kSecondMaterial)),
           [this](const Packet_S2C_EtchedHouseCasting& made) { waitCastRes(made); });
  }

  void animEndCallback(Node* animation) {
    if (levelBeforeCast > kLastPlainLevel)
      toast(gameText("etched.zhuzao.text14", worthOfLostLevels(levelBeforeCast, levelAfter_)));
    animation->removeFromParent();
    showBalance();                    // no jade count follows a cast for silver
    const u32 next = uidIn(kTarget);  // he may have chosen another one meanwhile
    list_->updateItemList();
    autoShowItemCast(next);
  }

  void menuItemExchangeStoneCallback(int itemId) {
    const XmlRecord stone = StoreLookups::getItemInfo(itemId);
    const int credit = int(GlobelValue::s_cityBattleShowCredit.credit);
    auto buy = [this, itemId, creditEnough = credit >= stone.integer("cost")](bool) {
      if (!creditEnough) return toast("etched.zhuzao.text26", kToastGreen);
      if (player::bagUsed() >= player::bagSize()) return toast("cities.battle.text89", kToastGreen);
      ask<Packet_S2C_BuyEquipment>(this, Packet_C2S_BuyEquipment::of(itemId), &CCItemCastDialog::waitExchangeStone);
    };
    CCOKDialog* box = question(this, {.text = gameText("etched.zhuzao.text22", stone.text("cost"), stone.text("name")),
                                      .form = Question::Line,
                                      .z = kPurchaseZ,
                                      .ok = "etched.zhuzao.text24",
                                      .cancel = "etched.zhuzao.text25",
                                      .yes = buy});
    textBlock(box, gameText("etched.zhuzao.text23") + ":" + std::to_string(credit), kScreenCentre, 14, kWhite, {420});
  }

  u32 openItemId;
  Weak<Object> parentDialog;
  IconDrag drag_{this};
  u32 dragItemUid = 0;
  int levelBeforeCast = 0, levelAfter_ = 0;
  std::array<CastSlot, kSlots> slots_;
  Node *cost_, *balance_;
  Menu* links_;
  CCItemCastScroll* list_;
  Weak<ItemInfoPanel> popup_;
  Sheets sheets_;
  ScreenSound adornSound_{"Sound/26-Adorn.mp3"};
};

// The example is the first piece that can be cast.
const Door kDoor = door(
    "CCItemCastDialog", [](const Open& o) -> Node* { return make<CCItemCastDialog>(jsonInt(o.p, "uid"), o.opener); },
    [](Open& o) {
      const auto pieces = GlobelValue::getCanCastItems();
      o.p["uid"] = pieces.empty() ? 0 : int(pieces.front()->dbId);
    });

}  // namespace
}  // namespace items
