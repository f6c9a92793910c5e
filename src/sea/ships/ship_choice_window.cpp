#include "sea/ships/ship_choice_window.h"

#include "config/lookups/ship_lookups.h"
#include "protocol/general.h"
#include "protocol/ships.h"
#include "sea/icons.h"
#include "state/generals.h"
#include "state/store/sea.h"
#include "ui/kit/kit.h"

namespace sea {

std::string shipName(u32 shipId) { return ShipLookups::getSeaShipName(ShipLookups::getSeaShipIdent(shipId)); }

bool mayCommand(u32 generalId, u32 shipId) {
  const Protocol::SGeneralInfo* general = roster::findGeneral(generalId);
  return i64{general ? general->navyLevel : 0} >= ShipLookups::getShipNavyLevel(shipId);
}

ShipChooseDialog::ShipChooseDialog(u32 generalId, Callback<u32> chosen)
    : ModalLayer({.back = "UI/a/a457.png", .close = nullptr}), chosen_(std::move(chosen)) {
  constexpr int kCards = 9;
  Menu* cards = addMenuTo(background, 200);
  button(cards, {.looks = "c52", .at = {420, 430}, .z = 100}, {this, &ShipChooseDialog::menuCloseCallback});
  int place = 0;
  for (const auto& [shipId, durability] : SeaStore::shipInfos) {
    if (place == kCards || !mayCommand(generalId, shipId)) break;
    MenuItem* card = button(cards, {.looks = "c205", .at = {90 + 125 * (place % 3), 340 - 130 * (place / 3)}, .z = 20},
                            {this, [this, id = shipId] { chooseShip(id); }});
    card->setScaleY(0.9f);
    tableIcon(card, ShipLookups::getShipsPath(shipId) + ".png", {58, 85}, 0.8f)->setScaleY(0.9f / 0.8f);
    label(card, shipName(shipId), {58, 25}, 16, durability == 0 ? kRed : kCream);
    ++place;
  }
}

void ShipChooseDialog::chooseShip(u32 shipId) {
  chosen_(shipId);
  removeFromParent();
}

}  // namespace sea
