#include "shops/stores/catalogue_window.h"

#include "protocol/bag.h"
#include "protocol/requests/equipment.h"
#include "state/globel_value.h"
#include "ui/data_tools.h"

namespace shops {

CatalogueWindow::CatalogueWindow() {
  picture(this, "UI/a/a200.png", {12, 60}, kBottomLeft);
  panel_ = addItemPanel(this, {632, 60});
  button(menu, {.looks = "c47", .text = "lk.gm", .at = {713, 34}, .colour = {255, 255, 156}},
         {this, &CatalogueWindow::menuBuyCallback});
}

ListView* CatalogueWindow::addCatalogue(std::vector<Entry> entries, List shape, i32& remembered) {
  shape.count = entries.size();
  shape.pickFirst = false;
  shape.cell = [entries](int place) -> Node* {
    if (!CCDataTools::getItemInfo(entries[place].itemId)) return nullptr;
    auto* item = make<SpriteItem>(iconOf(entries[place].picture));
    item->setScale(0.75f);
    item->setAnchor(kTopLeft);
    item->setTag(entries[place].itemId);
    return item;
  };
  shape.picked = [this, entries, &remembered](int place) {
    remembered = place;
    chosen = CCDataTools::getItemInfo(entries[place].itemId);
    panel_->updateLocalInfos(chosen.ident());
    showChoice();
  };
  ListView* view = list(this, std::move(shape), 1);
  view->pick(remembered);
  return view;
}

Sprite* CatalogueWindow::addPlate(const char* caption, float x) {
  Sprite* plate = picture(this, "UI/a/a129.png", {x, 25}, kBottomLeft);
  label(plate, caption, plate->contentSize().centre() - Vec{50, 0}, 16);
  return plate;
}

void CatalogueWindow::menuBuyCallback() {
  if (!chosen || !mayBuy()) return;
  ask(this, Protocol::Packet_C2S_BuyEquipment::of(chosen.ident()), {kItemBoughtAnswer}, &CatalogueWindow::waitRes);
}

void CatalogueWindow::waitRes(float) {
  if (!take(this, {kItemBoughtAnswer})) return;
  afterAnswer();
  const auto& answer = GlobelValue::buyEquipment;
  if (answer.result != 0 || answer.buyByte != 0) return;
  const std::string name = CCDataTools::getItemInfo(answer.itemId).text("name");
  toast(gameText("lk.notice.buyOk1") + "[" + name + "]" + gameText("lk.notice.buyOk2"), kToastGreen);
}

}  // namespace shops
