#include "shops/jade/jade_merchant.h"
#include "ui/data_tools.h"
#include "ui/kit/door_names.h"

namespace shops {
namespace {

enum Tag { kBuy = 1, kConvert = 2, kEquipmentTab = 666, kMaterialTab = 888, kIronTab = 999 };
constexpr int kTypes[] = {1, 2, 3, 5, 4, 6};

// Sells equipment of six types for jade.
class CCSuperBusinessDialog : public JadeMerchant {
 public:
  CCSuperBusinessDialog()
      : JadeMerchant({"UI/a/a811.png", "d755_2.png", "superbusiness.describe", 315, 608, kBuy, kConvert, 10010, 100,
                      Question::LeftBlock, "?"}) {
    static constexpr Piece kTabs[] = {
        button("c201", "superbusiness.equipExchange", {90, 435}).tagged(kEquipmentTab),
        button("c200", "superbusiness.materialExchange", {195, 435}).tagged(kMaterialTab),
        button("c200", "superbusiness.yuntieExchange", {300, 435}).tagged(kIronTab),
    };
    addPieces(this, kTabs, {.menu = menu, .byTag = {this, &CCSuperBusinessDialog::menuExchangeCallback}});

    Menu* types = addMenuTo(this, 2);
    for (int i = 1; i <= std::ssize(kTypes); ++i) {
      MenuItem* item = button(types, {.looks = strf("d749_%d.png", i), .at = {35, 392 - 61 * i}, .tag = kTypes[i - 1]},
                              {this, &CCSuperBusinessDialog::updataItem});
      item->setAnchor(kBottomLeft);
      if (i == 1) item->activate();
    }
  }

  void menuExchangeCallback(Object* sender) {
    const int tag = static_cast<Node*>(sender)->tag();
    if (tag == kEquipmentTab) return;
    removeFromParent();
    openWindow(tag == kMaterialTab ? "CCMaterialExchangeDialog"_door : "CCYunTieExchangeDialog"_door);
  }

 private:
  void updataItem(Object* sender) {
    auto* type = static_cast<Node*>(sender);
    if (typeMark_) typeMark_->removeFromParent();
    typeMark_ = picture(type, "d750.png", type->contentSize().centre(), kCentre, 1);
    std::vector<Good> goods;
    for (const XmlRecords& items : {CCDataTools::getPurpleCostItems(), CCDataTools::getOrangeCostItems()}) {
      for (XmlRecord item : items.where("type", type->tag())) goods.push_back({item.ident(), itemPicture(item)});
    }
    showGoods(goods);
  }

  Node* typeMark_ = nullptr;
};

const Door kDoor = door<CCSuperBusinessDialog>("CCSuperBusinessDialog");

}  // namespace
}  // namespace shops
