#include "protocol/requests/equipment.h"
#include "shops/stores/catalogue_window.h"
#include "state/globel_value.h"
#include "ui/kit/figures.h"

namespace shops {
namespace {

constexpr int kFirstItem = 185, kItems = 20, kFirstPicture = 7;

// Sells treasures for gold, of each only so many. The server keeps the count.
class CCMallDialog : public CatalogueWindow {
 public:
  CCMallDialog() {
    label(this, "lk.sx", {560, 33}, 18);
    Sprite* limit = addPlate("lk.spsl", 100);
    limit_ = figureLabel(limit, "", valuePlace(limit));
    Sprite* price = addPlate("lk.xyjb", 300);
    price_ = label(price, {}, valuePlace(price), 16, kBrightYellow);

    std::vector<Entry> entries;
    for (int i = 0; i < kItems; ++i)
      entries.push_back({kFirstItem + i, strf("Image/Item/BW%03d.jpg", kFirstPicture + i)});
    addCatalogue(std::move(entries), {.pos = {12, 60}, .view = {600, 340}, .grid = {6, 96, 85, 22, 1}},
                 GlobelValue::mallIndex)
        ->setBounces(false);
    itemNumCheck(0);
    schedule(&CCMallDialog::itemNumCheck, 1);
  }

  void itemNumCheck(float) {
    showChoice();
    Protocol::Packet_C2S_LoadLimitEquipmentNum().send();
  }

 private:
  void showChoice() override {
    if (!chosen) return;
    price_->setText(chosen.text("cost"));
    limit_->setText(strf("%d/%d", GlobelValue::mallItemNums[chosen.ident()], chosen.integer("qtyLimit")));
  }

  bool mayBuy() override {
    const char* refusal = player::gold() < chosen.integer("cost") ? "lk.error.text1"
                          : bagIsFull()                           ? "lk.notice.error1"
                                                                  : nullptr;
    if (refusal) notice(refusal);
    return !refusal;
  }

  void afterAnswer() override { itemNumCheck(0); }

  TextNode *limit_, *price_;
};

const Door kDoor = door<CCMallDialog>("CCMallDialog");

}  // namespace
}  // namespace shops
