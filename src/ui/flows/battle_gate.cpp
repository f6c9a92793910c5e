#include "ui/flows/battle_gate.h"

#include "config/seasons.h"
#include "config/texts.h"
#include "protocol/battle.h"
#include "protocol/character.h"
#include "protocol/requests/city.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/flows/clear_wait.h"
#include "ui/flows/orders.h"
#include "ui/kit/catalogue.h"
#include "ui/resources/resource_manager.h"

namespace gate {
namespace {

constexpr int kEquipmentQuestion = 67, kSoldiersLevel = 16;
constexpr int kDraftTab = 8, kEquipmentTab = 82;
constexpr int kWaitBoxZ = 60, kRefusalZ = 100, kWarningZ = 150;

void call(const Next& hook) {
  if (hook) hook();
}

// `then` follows a purchase that the server has granted.
void buyOrder(Node* owner, const Next& then, AskOpt locks) {
  askThen(
      owner, Protocol::Packet_C2S_BuyMilitryOrders(),
      [then] {
        if (orderWasBought()) call(then);
      },
      locks);
}

}  // namespace

i64 waitPrice() { return ClearWait{.kind = kFightWaitKind}.price(); }

void pass(Node* owner, std::vector<Step> steps, Next send) {
  if (!std::ranges::all_of(steps, [](const Step& step) { return !step.allows || step.allows(); })) return;
  if (steps.empty()) return send();
  const Step first = std::move(steps.front());
  steps.erase(steps.begin());
  const Next next = [=] { pass(owner, steps, send); };
  first.ask ? first.ask(owner, next) : next();
}

Step wait(Vec costAt) {
  return {.ask = [costAt](Node* owner, const Next& next) {
    ClearWait fight{.kind = kFightWaitKind};
    const i64 price = fight.price();
    fight.ask = {.kind = kFightWaitQuestion,
                 .box = {.z = kWaitBoxZ},
                 .fill = [price](CCOKDialog& box) { box.costNoticeExt("lk.attack.error1", price); },
                 .lack = Spend::Box,
                 .lackText = "playerinfo.buyorder.error2",
                 .spent = "sysset.notice.text15",
                 .spentAt = costAt};
    fight.sent = next;
    if (!offerToClear(owner, std::move(fight))) next();
  }};
}

Step season(const char* colour, Vec at) {
  return check([=] {
    const bool closed = GlobelValue::gameTime.season == kWinter;
    if (closed) toast("area.talk.canNotBattle", colour, at);
    return !closed;
  });
}

Step orders(Orders how) {
  const auto suffice = [needed = how.needed] { return needed <= 0 || player::orders() >= needed; };
  const auto allows = [=] {
    const i64 wait = how.waits ? waitPrice() : 0;
    if (suffice() || (wait > 0 ? canPayOrder(wait) : mayBuyOrder())) return true;
    call(how.lacking);
    return false;
  };
  const auto ask = [=](Node* owner, const Next& next) {
    if (suffice()) return next();
    call(how.lacking);
    if (how.tick && dontAskAgain(kOrderQuestion) && player::orders() + 1 >= how.needed) {
      if (!canPayOrder()) return;
      tellUnasked(kOrderQuestion, orderPrice(), "sysset.notice.text19", how.costAt);
      buyOrder(owner, how.bought, {});
      return next();
    }
    auto yes = [=](bool ticked) {
      if (ticked) setDontAskAgain(kOrderQuestion);
      if (canPayOrder()) buyOrder(owner, how.bought ? how.bought : next, {.layer = true});
    };
    askToBuyOrder(owner, yes, how.tick);
  };
  return {allows, ask};
}

Step soldiers(Soldiers how) {
  return {.ask = [how](Node* owner, const Next& next) {
    if (player::cityLevel() < kSoldiersLevel || player::soldiers() != 0) return next();
    call(how.lacking);
    auto draft = [z = how.draftZ] {
      if (z != 0) openTab(kDraftTab, {.z = z, .tag = kDraftTab});
    };
    question(owner, {.text = how.text, .z = kWarningZ, .yes = [next](bool) { next(); }, .no = draft});
  }};
}

Step equipment(Equipment how) {
  return {.ask = [how](Node* owner, const Next& next) {
    if (GlobelValue::isFormationHaveItem(false) || dontAskAgain(kEquipmentQuestion)) return next();
    call(how.lacking);
    question(owner, {.text = "dialog.af.error8",
                     .z = how.z,
                     .tick = true,
                     .ok = how.plainCaptions ? Text() : Text("dialog.af.text11"),
                     .cancel = how.plainCaptions ? Text() : Text("dialog.af.text12"),
                     .yes =
                         [next](bool ticked) {
                           if (ticked) setDontAskAgain(kEquipmentQuestion);
                           next();
                         },
                     .no = [] { openTab(kEquipmentTab); }});
  }};
}

Step check(std::function<bool()> passes) { return {.allows = std::move(passes)}; }

void askBattle(Node* self, const Protocol::Packet& request, TimerId poll, AskOpt options) {
  ask(self, request, {kFought, kRefused}, std::move(poll), std::move(options));
}

u32 takeBattle(Node* self) {
  const u32 answer = take(self, {kFought, kRefused}, {.any = true});
  if (answer == kFought) CCReourceManager::s_waitBattleTime = 0;
  if (answer == kRefused) tellRefusal();
  return answer;
}

void tellRefusal() {
  notice(gameText("battle.failed.text" + std::to_string(GlobelValue::battleFailed.failCode)), kRefusalZ);
}

void raiseBattleFailedGuide() {
  if (player::cityLevel() < GlobelValue::battleFailedGuideLvl && GlobelValue::isNeedToShowBattleFailedGuide)
    GlobelValue::showBattleFailedGuide = true;
}

}  // namespace gate
