#include "items/appointment/auto_sell.h"
#include "items/appointment/merchant_panels.h"
#include "items/bag/item_uses.h"
#include "protocol/requests/equipment.h"
#include "protocol/requests/generals.h"
#include "state/globel_value.h"
#include "state/item_tools.h"
#include "state/player.h"
#include "ui/dialog/window_bases.h"
#include "ui/flows/clear_wait.h"
#include "ui/items/item_cells.h"
#include "ui/items/item_popup.h"
#include "ui/items/piece_detail.h"
#include "ui/kit/countdown.h"
#include "ui/kit/figures.h"
#include "ui/kit/kit.h"
#include "ui/kit/rules.h"
#include "ui/kit/sounds.h"

using namespace Protocol;

namespace items {
namespace {

constexpr u32 kPaidInSilver = 1;
constexpr int kWaitKind = 3, kWaitQuestion = 13, kLastPlainQuality = 3, kAutoSellVip = 3, kSettingZ = 60;

// The older way to equipment: a merchant fetches a piece, which the player keeps or sells back.
class CCAppointDialog : public CCDialogBase1 {
 public:
  CCAppointDialog() {
    static constexpr Piece kLayout[] = {
        picture("UI/a/a313.png", {20, 32}, kBottomLeft),
        picture("UI/a/a313.png", {20, 8}, kBottomLeft),
        label("lk.appiont.hf", {58, 43}, 16),
        label("lk.appiont.lq", {58, 19}, 16),
    };
    addPieces(this, kLayout);
    popup_ = add(make<ItemInfoPanel>(), {632, 58});
    popup_->setIsShopUse(true);
    add(make<AppointTopPanel>(), {12, 300});
    add(make<AppointDownPanel>(), {12, 58});
    wait_ = figureLabel(this, "", {160, 19}, kLabelZ);

    Menu* buttons = addMenuTo(this, 1);
    button(buttons, {"c09", {}, {265, 28}, 1}, {this, [this] { clearWait(-1); }})
        ->showWhile({this, [] { return player::left(Slot::Appointment) > 0; }});
    button(buttons, {"c48", "lk.appiont.wp", {350, 34}, 2}, {this, &CCAppointDialog::appoint});
    button(buttons, {"c47", "dialog.appoint.autosell.text1", {710, 34}, 5},
           {this, [] { openWindow("CCSellSetting", {.z = kSettingZ}); }})
        ->setVisible(player::vip() >= kAutoSellVip);
    MenuItem* sell = button(buttons, {"c48", "lk.appiont.mc", {590, 34}, 3}, {this, &CCAppointDialog::onSell});
    Label* priceCaption = label(this, "lk.appiont.mc1", {445, 34}, 16);
    price_ = figureLabel(this, "", {485, 34}, kLabelZ);
    for (Node* part : std::initializer_list<Node*>{sell, priceCaption, price_})
      part->showWhile({this, [this] { return isInBag(uid_); }});

    coins_.preload();
    updateTimer(0);
    schedule(&CCAppointDialog::updateTimer, 1);
  }

  void updateTimer(float) {
    const i64 left = player::left(Slot::Appointment);
    wait_->setText(left > 0 ? clockText(left) : "");
    wait_->setColour(mustWait(Slot::Appointment) ? Colour{51, 204, 255} : Colour{51, 204, 0});
  }

  void waitRes(float) {
    if (!take<Packet_S2C_AppointItem_Result>(this)) return;
    updateTimer(0);
    const auto& drawn = GlobelValue::appointItemsInfo.items;
    if (drawn.empty()) return;
    const auto& [type, uid, count, marker] = drawn.front();
    if (type != kItemReward || !isInBag(uid)) return;

    uid_ = uid;
    const XmlRecord kind = kindOfItem(uid_);
    withDetail(this, uid_, [this](const bag::Detail&) { popup_->updateInfos(uid_); });
    price_->setText(std::to_string(ItemTools::getItemSellPrice(kind.ident()).amount));
    if (autoSellQuality != kSellNothing && kind.integer("qualityType") < autoSellQuality) sell();
  }

 private:
  void clearWait(int questionKind, std::function<void()> sent = {}) {
    const Spend asking{.kind = questionKind, .lackText = "lk.appiont.error4", .spent = "sysset.notice.text27"};
    const auto answered = [this] { updateTimer(0); };
    if (!offerToClear(this, {.kind = kWaitKind, .ask = asking, .sent = std::move(sent), .answered = answered}))
      toast("lk.appiont.error3", kToastRed, {250, 50});
  }

  // Who is asked about the wait taps again afterwards; who has ticked the question away appoints in the same go.
  void appoint() {
    const auto send = [this] { ask(this, Packet_C2S_AppointItem::of(kPaidInSilver, 1), &CCAppointDialog::waitRes); };
    if (!mustWait(Slot::Appointment)) return send();
    dontAskAgain(kWaitQuestion) ? clearWait(kWaitQuestion, send) : clearWait(kWaitQuestion);
  }

  void onSell() {
    const XmlRecord kind = kindOfItem(uid_);
    if (!kind) return;
    if (kind.integer("qualityType") <= kLastPlainQuality) return sell();
    question(this, {.yes = [this](bool) { sell(); }})->setItemOp("lk.appiont.text1", kind.ident(), "lk.appiont.text2");
  }

  void sell() {
    const XmlRecord kind = kindOfItem(uid_);
    if (!kind) return;
    if (!saleFits(kind)) return toast("lk.appiont.error5", kToastRed, {400, 50});
    askThen(this, Packet_C2S_SaleEquipmentFromWareHouse::of(uid_, 1), [this, kind] {
      toastSale(kind.ident(), GlobelValue::saleEqRes);
      if (!GlobelValue::saleEqRes) return;
      uid_ = 0;
      coins_.play();
    });
  }

  ItemInfoPanel* popup_;
  TextNode *wait_, *price_;
  u32 uid_ = 0;  // of the piece last fetched, until it is sold
  ScreenSound coins_{"Sound/5-Collect.mp3"};
};

const Door kDoor = door<CCAppointDialog>("CCAppointDialog");

}  // namespace
}  // namespace items
