#include "shops/stores/catalogue_window.h"
#include "state/for_player.h"
#include "state/globel_value.h"
#include "ui/data_tools.h"

namespace shops {
namespace {

struct IdRange {
  int first, last;
};
constexpr IdRange kCatalogue[] = {{1, 10}, {34, 43}, {67, 72}, {95, 100}, {123, 128}, {151, 156}, {179, 184}};

// Sells plain equipment for silver.
class CCShopDialog : public CatalogueWindow {
 public:
  CCShopDialog() {
    Sprite* plate = addPlate("lk.xyyl", 215);
    price_ = label(plate, {}, valuePlace(plate), 16);
    std::vector<Entry> entries;
    for (const auto [first, last] : kCatalogue) {
      for (int id = first; id <= last; ++id) entries.push_back({id, itemPicture(CCDataTools::getItemInfo(id))});
    }
    grid_ = addCatalogue(std::move(entries), {.pos = {12, 70}, .view = {600, 339}, .grid = {7, 84, 90, 15, 5}},
                         GlobelValue::shopIndex);
    if (lastPoint) grid_->setContentOffset(*lastPoint);
  }

 private:
  void showChoice() override {
    price_->setText(chosen.text("cost"));
    if (grid_) lastPoint = grid_->restingOffset(grid_->contentOffset());
  }

  bool mayBuy() override {
    const char* refusal = bagIsFull()                                   ? "lk.notice.error1"
                          : player::silver() < chosen.integer64("cost") ? "lk.notice.error2"
                                                                        : nullptr;
    if (refusal) toast(refusal);
    return !refusal;
  }

  static inline ForPlayer<std::optional<Vec>> lastPoint;  // where the grid stood at the last choice
  ListView* grid_ = nullptr;
  Label* price_;
};

const Door kDoor = door<CCShopDialog>("CCShopDialog");

}  // namespace
}  // namespace shops
