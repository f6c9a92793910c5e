#include "ui/flows/orders.h"

#include "protocol/character.h"
#include "protocol/requests/city.h"
#include "state/globel_value.h"
#include "state/open_requests.h"
#include "state/player.h"
#include "ui/kit/asking.h"
#include "ui/kit/notices.h"

namespace {

constexpr int kOrderDiscount = 0, kBoxZ = 150;

}  // namespace

int orderPrice() { return GlobelValue::s_getDiscountedValue(kOrderDiscount, GlobelValue::getBuyOrderCost()); }

bool mayBuyOrder() {
  if (GlobelValue::isCanBuyOrder()) return true;
  toast("playerinfo.buyorder.error4");
  return false;
}

bool canPayOrder(i64 besides) {
  if (!mayBuyOrder()) return false;
  if (player::gold() >= orderPrice() + besides) return true;
  notice("playerinfo.buyorder.error2", kBoxZ);
  return false;
}

bool orderWasBought(int noticeZ) {
  if (GlobelValue::buyOrderRes.result == 0) return true;
  notice("playerinfo.buyorder.error3", noticeZ);
  return false;
}

CCOKDialog* askToBuyOrder(Object* owner, std::function<void(bool)> yes, bool withTick) {
  const auto offer = [](CCOKDialog& box) {
    box.buyNoticeExt("lk.attack.error2", "playerinfo.order.text41", orderPrice());
  };
  return question(owner, {.z = kBoxZ, .tick = withTick && orderPrice() > 0, .yes = std::move(yes), .fill = offer});
}

void MilitoryOrderBuyDioalog::offer() {
  if (OpenRequests::shared().isOut({kOrderBoughtAnswer}) || !mayBuyOrder()) return;
  if (tellUnasked(kOrderQuestion, orderPrice(), "sysset.notice.text19")) return onOk(true);
  askToBuyOrder(this, [this](bool ticked) { onOk(ticked); });
}

void MilitoryOrderBuyDioalog::onOk(bool doNotAskAgain) {
  if (doNotAskAgain) setDontAskAgain(kOrderQuestion);
  if (!canPayOrder()) return;
  Answers::shared().expect(this, kOrderBoughtAnswer);
  Protocol::Packet_C2S_BuyMilitryOrders().send();
  scheduler().schedule(this, &MilitoryOrderBuyDioalog::update);
}

void MilitoryOrderBuyDioalog::update(float) {
  if (!Answers::shared().has(this, kOrderBoughtAnswer)) return;
  Answers::shared().use(this, kOrderBoughtAnswer);
  scheduler().unschedule(this, &MilitoryOrderBuyDioalog::update);
  owner();
}
