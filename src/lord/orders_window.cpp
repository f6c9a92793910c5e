#include "protocol/master.h"
#include "protocol/requests/city.h"
#include "state/containers.h"
#include "state/data_utils.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/flows/clear_wait.h"
#include "ui/flows/orders.h"
#include "ui/kit/figures.h"
#include "ui/kit/follow.h"
#include "ui/kit/kit.h"

namespace lord {
namespace {

constexpr int kBoxZ = 150, kOrdersTalent = 41, kMostToBuyMore = 1999;
enum Action { kClearWait = 1, kBuy = 2 };

int mostOrders() {
  const auto* talent =
      findBy(GlobelValue::s_loadMasterInfo.skills, &Protocol::MasterSkillInfo::skillType, kOrdersTalent);
  return 100 + 3 * (talent ? talent->skillCount : 0);
}

// The stock of military orders, with the two ways to get more for gold.
class CCPlayerOrdersInfoDialog : public ModalLayer {
  using Self = CCPlayerOrdersInfoDialog;

 public:
  CCPlayerOrdersInfoDialog() : ModalLayer({.back = "UI/a/a120.png", .at = {400, 300}, .closeAt = {760, 380}}) {
    const auto waits = [] { return player::left(Slot::Fight) > 0; };
    MenuItem* clear = button(menu, {.looks = {"c54_1_1.png", "c54_2_2.png"}, .at = {105, 310}, .tag = kClearWait},
                             {this, &Self::menuCallback});
    clear->enableWhile({this, waits});
    picture(clear, "d609.png", clear->contentSize().centre());
    picture(clear, "c09_1.png", clear->contentSize().corner() - Vec{10, 10})->showWhile({this, waits});
    label(this, "playerinfo.order.text1", {105, 260}, 16, kPaleYellow);
    BitmapLabel* refill = figureLabel(this, "", {105, 240});
    refill->setColour({51, 204, 255});
    follow(refill, [] {
      const i64 wait = player::left(Slot::Fight);
      return wait > 0 ? CCDataUitls::getTimeHourStr(wait) : "";
    });

    const Label* caption = label(this, "playerinfo.order.text2", {200, 305}, 20, kPaleYellow);
    BitmapLabel* stock = figureLabel(this, "", {200 + caption->width() / 2, 305});
    stock->setAnchor(kLeft);
    stock->setScale(1.1f);
    stock->setColour(kPaleYellow);
    follow(stock, [] { return strf("%d/%d", player::orders(), mostOrders()); });
    button(menu, {"c57", "playerinfo.order.text3", {400, 300}, kBuy, 20}, {this, &Self::menuCallback});
  }

  void menuCallback(Object* sender) { static_cast<Node*>(sender)->tag() == kBuy ? offerOrder() : offerClearing(); }

  void waitRes(float) {
    if (!take(this, {kOrderBoughtAnswer}) || !orderWasBought(kBoxZ)) return;
    toast("playerinfo.buyorder.error5", kToastGreen);
  }

 private:
  void offerClearing() {
    offerToClear(this, {.kind = kFightWaitKind,
                        .ask = {.kind = kFightWaitQuestion,
                                .box = {.z = kBoxZ},
                                .lack = Spend::Box,
                                .lackText = "playerinfo.buyorder.error2",
                                .spent = "sysset.notice.text15"},
                        .locks = {.layer = true}});
  }

  void offerOrder() {
    if (player::orders() > kMostToBuyMore) return void(notice("playerinfo.buyorder.error1", kBoxZ));
    if (!mayBuyOrder()) return;
    if (player::gold() < orderPrice()) return void(notice("playerinfo.buyorder.error2", kBoxZ));
    spend(this, {.kind = kOrderQuestion,
                 .price = orderPrice,
                 .purse = Spend::kOwnTest,
                 .pay = [this] { ask(this, Protocol::Packet_C2S_BuyMilitryOrders(), &Self::waitRes, {.layer = true}); },
                 .box = {.z = kBoxZ},
                 .fill = [](CCOKDialog& box) { box.buyNotice("playerinfo.order.text41", orderPrice()); },
                 .spent = "sysset.notice.text19"});
  }
};

const Door kDoor = door<CCPlayerOrdersInfoDialog>("CCPlayerOrdersInfoDialog");

}  // namespace
}  // namespace lord
