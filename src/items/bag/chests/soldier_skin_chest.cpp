#include "items/bag/bag_grid.h"
#include "items/bag/item_uses.h"
#include "protocol/general.h"
#include "protocol/requests/generals.h"
#include "protocol/skin.h"
#include "state/globel_value.h"
#include "ui/data_tools.h"
#include "ui/items/item_cells.h"
#include "ui/kit/kit.h"
#include "ui/kit/rules.h"
#include "ui/kit/with_files.h"

namespace items {
namespace {

constexpr int kGive = 0, kSell = -1;
constexpr int kMarkTag = 1908191503, kColumns = 4, kPerPage = 16;
constexpr int kGiveTag = 1, kSellTag = 2, kBackTag = 3, kOnTag = 4;

// A skin for one kind of soldier: the player picks the general who gets it, or sells it.
class SoldierSkinChestLayer : public ModalLayer {
 public:
  explicit SoldierSkinChestLayer(u32 uid) : uid(uid), kind_(kindOfItem(uid)) {
    initSkinGenerals();
    withFiles(this, {{"UI/a/a653_1.png", "UI/a/a669.png", "UI/a/a1156.png"}}, &SoldierSkinChestLayer::resCheck);
  }

  void resCheck(bool ok, int) {
    if (loaded(this, ok, Fail::Remove)) initUI();
  }

  void waitChestUseCallback(float) {
    if (!take<Protocol::Packet_S2C_SoldierSkinsChestUse>(this)) return;
    const auto& answer = GlobelValue::s_soldierSkinsChestUse;
    if (answer.mode != kGive && answer.mode != kSell) return;
    if (answer.mode == kGive && answer.given == 0) return toast("dialog.storage.soldier.skin.use.exist", kToastGreen);
    toast(answer.mode == kSell ? gameText("dialog.storage.soldier.skin.sell.suc", kind_.text("sell"))
                               : gameText("dialog.storage.soldier.skin.use.suc"),
          kToastGreen);
    refreshBagGrid();
    removeFromParent();
  }

 private:
  void initSkinGenerals() {
    const XmlRecord skinned = CCDataTools::getSoldierInfo(kind_.child("Reward").integer("value"));
    const auto fits = [&](int soldierId) {
      const XmlRecord soldier = CCDataTools::getSoldierInfo(soldierId);
      return skinned && soldier && soldier.integer("type") == skinned.integer("type");
    };
    for (const Protocol::SGeneralInfo* general : GlobelValue::generalList) {
      if (fits(general->soldierId1) || fits(general->soldierId2)) skinGenerals.push_back(general->generalId);
    }
    pager_.setCount(skinGenerals.size());
  }

  void initUI() {
    addFrame({.back = "UI/a/a1156.png", .dim = 120, .closeInset = 5});
    const auto [w, h] = background->contentSize();
    label(background, "dialog.storage.soldier.skin.chest", {w / 2, h - 5}, 14, kWhite, kTop);
    Menu* buttons = addMenuTo(background, 255);
    const TapCallback tap{this, &SoldierSkinChestLayer::ItemMenuCallback};
    button(buttons, {{"c47_1.png", "c47_2.png", "c47_3.png"}, "button.sure", {w / 2, 40}, kGiveTag, 16}, tap)
        ->enableWhile({this, [this] { return selectedEntry != nullptr; }});
    button(buttons, {"c48", "dialog.storage.soldier.skin.sell", {w - 80, 40}, kSellTag, 16}, tap);
    for (int tag : {kBackTag, kOnTag}) {
      MenuItem* turn = button(buttons, {"c209", {}, {w / 2 + (tag == kOnTag ? 100 : -100), 110}, tag}, tap);
      picture(turn, "d724.png", turn->contentSize().centre(), kCentre, 1)->setRotation(tag == kOnTag ? 180 : 0);
    }

    Sprite* plate = picture(background, "UI/a/a653_1.png", {w / 2, h / 2 + 20});
    Sprite* banner = picture(plate, "UI/a/a669.png", {plate->width() / 2, plate->height() - 10}, kTop);
    label(banner, "dialog.storage.soldier.skin.select", banner->contentSize().centre(), 18);
    picture(plate, "d938.png", {plate->width() / 2, 40});
    pageLabel = label(plate, {}, {plate->width() / 2, 40}, 14);
    generalMenu = addMenuTo(plate, 255);
    refershGenerals();
  }

  void refershGenerals() {
    pageLabel->setText(pager_.text());
    generalMenu->removeAllChildren();
    selectedEntry = nullptr;
    for (int i = 0; pager_.first() + i < pager_.end(); ++i) {
      const int id = skinGenerals[pager_.first() + i];
      const XmlRecord general = CCDataTools::getGeneralInfo(id);
      const Vec at{i % kColumns * 130 + 70, 230 - i / kColumns * 40};
      button(generalMenu, {"c203", general.text("name"), at, id, 14, qualityColour(general.integer("qualityType"))},
             {this, &SoldierSkinChestLayer::ItemGeneralCallback});
    }
  }

  void ItemGeneralCallback(Object* sender) {
    if (selectedEntry) selectedEntry->removeChildByTag(kMarkTag);
    selectedEntry = static_cast<Node*>(sender);
    selectedEntry->add(spriteOf("c203_2.png"), selectedEntry->contentSize().centre(), 1, kMarkTag);
  }

  void ItemMenuCallback(Object* sender) {
    const int tag = static_cast<Node*>(sender)->tag();
    if (tag == kGiveTag) use(kGive, selectedEntry->tag());
    if (tag == kSellTag) use(kSell, 0);
    if ((tag == kBackTag || tag == kOnTag) && pager_.turn(tag == kOnTag ? 1 : -1)) refershGenerals();
  }

  void use(int mode, int generalId) {
    ask(this, Protocol::Packet_C2S_SoldierSkinsChestUse::of(uid, u32(mode), generalId),
        &SoldierSkinChestLayer::waitChestUseCallback);
  }

  u32 uid;
  XmlRecord kind_;
  std::vector<int> skinGenerals;
  Pager pager_{.per = kPerPage};
  Label* pageLabel = nullptr;
  Menu* generalMenu = nullptr;
  Node* selectedEntry = nullptr;
};

const Door kDoor = itemDoor<SoldierSkinChestLayer, Use::SoldierSkinChest>("SoldierSkinChestLayer");

}  // namespace
}  // namespace items
