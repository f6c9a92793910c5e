#include "config/lookups/store_lookups.h"
#include "protocol/general.h"
#include "protocol/requests/generals.h"
#include "protocol/requests/sea.h"
#include "protocol/ships.h"
#include "sea/icons.h"
#include "sea/ships/ship_choice_window.h"
#include "state/generals.h"
#include "state/globel_value.h"
#include "ui/dialog/window_bases.h"
#include "ui/generals/heads.h"
#include "ui/generals/info_card.h"
#include "ui/kit/kit.h"

namespace sea {
namespace {

using namespace Protocol;

constexpr int kPlaces = 9, kFormationTab = 15, kEquipmentTab = 82, kChoiceZ = 100;
constexpr u32 kFirstShip = 1;

bool isPlace(int position) { return position >= 1 && position <= kPlaces; }
Vec placeOf(int position) { return {240 + 140 * ((position - 1) % 3), 350 - 130 * ((position - 1) / 3)}; }

// The formation at sea: which general commands which ship.
class CCSeaShipFormationDialog : public CCDialogBase1 {
  using Self = CCSeaShipFormationDialog;

 public:
  CCSeaShipFormationDialog() {
    card_ = add(make<CCGeneralInfoPanel>(true, nullptr), {612, 10}, 5);
    Sprite* board = picture(this, "UI/a/a454.png", {12, 10}, kBottomLeft, 1);
    picture(board, "UI/a/a456.png", {}, kBottomLeft);
    label(board, "seatrade.shipmaker", {320, 415}, 14, kPaleYellow);
    label(board, "seatrade.shipformation.sync", {108, 105}, 18);
    static constexpr Piece kButtons[] = {
        button("c47", "dialog.intensify.text5", {85, 280}, calls<&Self::equipmentCallBack>).font(18, kYellow),
        button("c47", "dialog.formation.formationlist.title", {85, 195}, calls<&Self::formationCallBack>)
            .font(18, kYellow),
    };
    sync_ = addPieces(this, kButtons)->add(make<TickBox>(false, TapCallback{this, &Self::syncCallBack}), {40, 113});
    for (int position = 1; position <= kPlaces; ++position) picture(this, "d826.png", placeOf(position), kCentre, 1);
    generals_ = addMenuTo(this, 2);
    watchAnswers<Packet_S2C_GeneralEpiphany>(this, &Self::enlightened);
    load();
  }

  void shipInfoSchedule(float) {
    if (!take<Packet_S2C_ShipLoadInfo>(this)) return;
    if (!GlobelValue::isloadGenerals) Packet_C2S_AllGeneralInfo().send();
    schedule(&Self::loadGeneralsSchedule);
  }

  void loadGeneralsSchedule(float) {
    if (!GlobelValue::isloadGenerals) return;
    unschedule(&Self::loadGeneralsSchedule);
    ask(this, Packet_C2S_ShipFormationLoadInfo(), &Self::shipFormationLoadInfoSchedule, {.layer = !checked_});
  }

  // The first answer is only checked for generals on ships above their level; the second is shown.
  void shipFormationLoadInfoSchedule(float) {
    if (!take<Packet_S2C_ShipFormationLoadInfo>(this)) return;
    if (std::exchange(checked_, true)) return showFormation();
    for (const ShipFormationPosInfo& entry : GlobelValue::shipFormationItemInfos) {
      if (isPlace(entry.position) && roster::findGeneral(entry.generalId) && !mayCommand(entry.generalId, entry.shipId))
        illegal_.insert(entry.position);
    }
    sendRecoveryData();
  }

  void sendRecoveryData() {
    if (illegal_.empty()) return load();
    const u8 position = illegal_.extract(illegal_.begin()).value();
    ask(this, Packet_C2S_ShipFormationChooseShip::of(position, kFirstShip), &Self::recoveryIllegalData,
        {.layer = true});
  }

  void recoveryIllegalData(float) {
    if (take<Packet_S2C_ShipFormationChooseShip>(this)) sendRecoveryData();
  }

  void showGenaealInfo(u32 generalId) { card_->updateGeneralInfo(generalId, true, nullptr); }

  // He has another number now.
  void enlightened(float) {
    if (!take<Packet_S2C_GeneralEpiphany>(this)) return;
    if (!roster::findListed(card_->generalId))
      showGenaealInfo(StoreLookups::getGeneralInfo(card_->generalId).integer("nextId"));
    load();
  }

  void showAllShips(u32 generalId, u8 position) {
    const Callback<u32> chosen{this, [this, position](u32 shipId) { chooseOtherShip(position, shipId); }};
    showOnScene(make<ShipChooseDialog>(generalId, chosen), kChoiceZ);
  }

  void chooseOtherShip(u8 position, u32 shipId) {
    ask(this, Packet_C2S_ShipFormationChooseShip::of(position, shipId), &Self::chooseShipSchedule, {.layer = true});
  }

  void chooseShipSchedule(float) {
    if (!take<Packet_S2C_ShipFormationChooseShip>(this)) return;
    const auto& answer = GlobelValue::shipFormationChooseShip;
    if (Label* name = shipNames_[answer.position]) name->setText(shipName(answer.shipId));
  }

  void syncCallBack() {
    Packet_C2S_ShipFormationSync::of(!sync_->ticked()).send();
    checked_ = false;
    load();  // it may have brought others aboard
  }
  void formationCallBack() { leaveFor(kFormationTab); }
  void equipmentCallBack() { leaveFor(kEquipmentTab); }

 private:
  void load() { ask(this, Packet_C2S_ShipLoadInfo(), &Self::shipInfoSchedule, {.layer = !checked_}); }

  void leaveFor(int tab) {
    removeFromParent();
    openTab(tab);
  }

  void showFormation() {
    sync_->setTicked(!GlobelValue::shipFormationLoadinfo.syncOff);
    generals_->removeAllChildren();
    shipNames_.clear();
    for (const ShipFormationPosInfo& entry : GlobelValue::shipFormationItemInfos) {
      if (!isPlace(entry.position) || shipNames_[entry.position]) continue;
      constexpr float kScale = 0.8f;
      const Vec at = placeOf(entry.position);
      generals_->add(generalHeadButton(entry.generalId, {.scale = kScale, .mark = 0, .name = false, .asOwned = false},
                                       {this, [this, entry] { showGenaealInfo(entry.generalId); }}),
                     at);
      MenuItem* ship = button(generals_, {.looks = "c204", .at = at + Vec{-2, -62}, .z = 1},
                              {this, [this, entry] { showAllShips(entry.generalId, entry.position); }});
      ship->setScale(kScale);
      picture(ship, "d361.png", middleOf(ship) + Vec{35, 0});
      shipNames_[entry.position] = label(ship, shipName(entry.shipId), middleOf(ship) - Vec{10, 0}, 18, kCream);
    }
  }

  CCGeneralInfoPanel* card_;
  TickBox* sync_;
  Menu* generals_;
  std::map<int, Label*> shipNames_;  // by position
  std::set<u8> illegal_;
  bool checked_ = false;
};

const Door kDoor = door<CCSeaShipFormationDialog>("CCSeaShipFormationDialog");

}  // namespace
}  // namespace sea
