#include "items/appointment/merchant_panels.h"

#include "protocol/rebuild.h"
#include "protocol/requests/equipment.h"
#include "state/globel_value.h"
#include "ui/items/rewards.h"
#include "ui/kit/figures.h"
#include "ui/kit/kit.h"

namespace items {
namespace {

constexpr int kMerchantQuestion = 17, kMerchantDiscount = 5, kMerchantGold = 20, kPiecesNeeded = 30,
              kMerchantsInARow = 4;
constexpr const char* kCollected[] = {"ZM025", "ZM027", "SJ026", "SJ028", "PF025", "PF027", "DP026", "DP028"};

int merchantPrice() { return GlobelValue::s_getDiscountedValue(kMerchantDiscount, kMerchantGold); }

void addRowCaption(Node* panel, const char* key, Vec at) {
  picture(panel, "UI/a/a309.png", at);
  textBlock(panel, key, at, 18, kPaleYellow, {18});
}

}  // namespace

// No answer tells how many have been collected, so every count stands at 0.
AppointTopPanel::AppointTopPanel() {
  picture(this, "UI/a/a310.png", {}, kBottomLeft);
  addRowCaption(this, "lk.appiont.wpjl", {32, 70});
  Menu* menu = addMenuTo(this, 1);
  for (int i = 0; const char* name : kCollected) {
    const float x = 86 + 70 * i;
    MenuItem* piece = rewardButton({.picture = strf("Image/Item/%s.jpg", name)}, {96, 96}, {},
                                   {this, [] {
                                      toast("lk.appiont.error7", kToastRed, {330, 10});
                                    }});
    picture(piece, "d472.png", piece->contentSize().centre(), kCentre, 1)->setScale(1.65f);
    menu->add(piece, {x, 73}, 0, i++)->setScale(0.62f);
    figureLabel(this, strf("%d/%d", 0, kPiecesNeeded), {x, 30}, kLabelZ);
  }
}

// Nor does any tell which merchants the player has, so their cells stay empty.
AppointDownPanel::AppointDownPanel() {
  picture(this, "UI/a/a311.png", {}, kBottomLeft);
  Menu* menu = addMenuTo(this, 1);
  for (int tag = 10; const auto& [key, y] : {std::pair{"dialog.appoint.text1", 183}, {"dialog.appoint.text2", 75}}) {
    addRowCaption(this, key, {32, y});
    for (int i = 1; i <= kMerchantsInARow; ++i) picture(this, "UI/a/a312.png", {130 * i, y});
    button(menu, {"c48", "lk.appiont.text6", {390, y}, tag++}, {this, &AppointDownPanel::buyBusinessMan});
  }
}

void AppointDownPanel::buyBusinessMan() {
  spend(this, {.kind = kMerchantQuestion,
               .price = merchantPrice,
               .pay = [] { Protocol::Packet_C2S_BuyBussinessMan().send(); },
               .fill = [](CCOKDialog& box) { box.buyNotice("lk.appiont.text7", merchantPrice()); },
               .lack = Spend::Box,
               .lackText = "lk.appiont.error11",
               .spent = "sysset.notice.text28"});
}

}  // namespace items
