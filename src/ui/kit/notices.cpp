#include "ui/kit/notices.h"

#include "config/texts.h"
#include "engine/director.h"
#include "state/events.h"
#include "state/player.h"
#include "state/store/device.h"
#include "ui/kit/asking.h"
#include "ui/kit/navigation.h"

namespace {

constexpr float kWidestLine = 445;  // that fits the box's frame

template <class T>
void observe(const char* event, void (*show)(CCNoticeLayer&, const T&)) {
  notifications::observe(event, Callback<Object*>::unowned([show](Object* object) {
                           show(*CCNoticeLayer::sharedNoticeLayer(), events::payload<T>(object));
                         }));
}

// Handlers lie below the screens, and ask for their toasts by event.
[[maybe_unused]] const bool kShowsToastsOfHandlers = [] {
  observe<events::Toast>(events::kToast, [](auto& layer, auto& t) { layer.showMsgCont(t.text, t.colour); });
  observe<events::RowToast>(events::kRowToast, [](auto& layer, auto& t) {
    layer.showRoundMsg2(t.lead, t.tail, t.name, t.colour, t.nameColour, kScreenCentre.x, kScreenCentre.y);
  });
  observe<events::PowerChange>(events::kPowerChanged, [](auto& layer, auto& power) {
    // Of two generals who swap their pieces the news come one after the other: it goes on from what he sees.
    const i64 from = layer.powerPanel ? layer.powerShown : power.before, change = power.after - from;
    if (change == 0) return layer.powerPanel ? layer.actionEnd(layer.powerPanel) : void();
    const int kind = change > 0 ? CCNoticeLayer::kPowerRises : CCNoticeLayer::kPowerFalls;
    layer.showFightForceIncrease(kind, int(from),
                                 int(std::min<i64>(std::abs(change), std::numeric_limits<int>::max())));
  });
  return true;
}();

template <class... Args>
Callback<Args...> boundTo(Object* owner, std::function<void(Args...)> function) {
  if (!function) return {};
  return owner ? Callback<Args...>(owner, std::move(function)) : Callback<Args...>::unowned(std::move(function));
}

i64 priceOf(const Spend& spend) { return spend.price ? spend.price() : 0; }

// What he ticks away for nothing would let a price through unasked.
bool offersTick(const Spend& spend) { return spend.kind >= 0 && !(spend.price && spend.price() == 0); }

// Tells the player if not.
bool canPay(const Spend& spend) {
  if (spend.purse == Spend::kOwnTest) return true;
  if (player::amount(spend.purse) >= (spend.tested ? spend.tested() : priceOf(spend))) return true;
  const Text lack = spend.lackText.empty() ? Text("goldNotEnough") : spend.lackText;
  if (spend.lack == Spend::Red) toast(lack, kToastRed, spend.lackAt);
  if (spend.lack == Spend::Box) notice(lack, spend.box.z);
  return false;
}

void payAfterQuestion(const Spend& spend, bool ticked) {
  auto storeTick = [&] {
    if (offersTick(spend) && (ticked || spend.assignsTick)) setDontAskAgain(spend.kind, ticked);
  };
  if (!spend.tickLast) storeTick();
  if (!canPay(spend)) return;
  if (spend.tickLast) storeTick();
  if (spend.pay) spend.pay();
}

void payAtOnce(const Spend& spend) {
  if (!canPay(spend)) return;
  tellUnasked(spend.kind, priceOf(spend), spend.spent, spend.spentAt);
  if (spend.pay) spend.pay();
}

}  // namespace

void toast(const Text& text, std::string_view colour, Vec at, CCNoticeLayer* on) {
  (on ? on : CCNoticeLayer::sharedNoticeLayer())->showMsgCont(text.str(), std::string(colour), at.x, at.y);
}

CCComfirmDialog* notice(const Text& text, int z, OnComfirm* receiver) {
  auto* box = make<CCComfirmDialog>(receiver);
  measureText(text.str(), 20).width > kWidestLine ? box->setStr2(text.str()) : box->setStr(text.str());
  showOnScene(box, z);
  settleOrders();
  return box;
}

CCComfirmDialog* noticeThen(const Text& text, Callback<> then, int z) {
  CCComfirmDialog* box = notice(text, z);
  box->whenConfirmed = std::move(then);
  return box;
}

CCOKDialog* question(Object* owner, Question question) {
  auto* box = make<CCOKDialog>(nullptr, question.tick, question.caption);
  using Write = std::function<void(CCOKDialog&)>;
  const Write write = [text = question.text, form = question.form, fill = question.fill](CCOKDialog& on) {
    constexpr std::array kSetters{&CCOKDialog::setStr, &CCOKDialog::setStr1, &CCOKDialog::setStr2};
    if (const std::string said = text.str(); !said.empty()) (on.*kSetters[form])(said);
    if (fill) fill(on);
  };
  box->say(boundTo(owner, write));
  if (!question.ok.empty()) box->setOkStr(question.ok.str());
  if (!question.cancel.empty()) box->setCancelStr(question.cancel.str());
  box->whenOk = boundTo(owner, std::move(question.yes));
  box->whenCancelled = boundTo(owner, std::move(question.no));
  if (owner) box->closeWith(owner);
  box->setTag(question.tag);
  showOnScene(box, question.z);
  return box;
}

bool dontAskAgain(int kind) {
  auto found = DeviceStore::isHasCostNotice.find(kind);
  return found != DeviceStore::isHasCostNotice.end() && found->second;
}

void setDontAskAgain(int kind, bool ticked) { DeviceStore::isHasCostNotice[kind] = ticked; }

bool tellUnasked(int kind, i64 price, const char* key, Vec at) {
  if (!dontAskAgain(kind)) return false;
  if (price > 0 && price <= player::gold())
    toast((key ? gameText(key) : "-") + std::to_string(price) + gameText("sysset.notice.text11"), "0xf0f000", at);
  return true;
}

CCOKDialog* spend(Object* owner, Spend spend) {
  if (spend.kind >= 0 && dontAskAgain(spend.kind)) {
    payAtOnce(spend);
    return nullptr;
  }
  Question asked = spend.box;
  asked.tick = offersTick(spend);
  asked.yes = [spend](bool ticked) { payAfterQuestion(spend, ticked); };
  if (spend.fill) {
    asked.fill = spend.fill;
  } else if (asked.text.empty()) {
    // A wait may run out meanwhile: what has become free is no other offer.
    asked.fill = [spend, told = std::make_shared<i64>(0)](CCOKDialog& box) {
      if (const i64 due = priceOf(spend); due != 0) *told = due;
      box.costNotice(*told);
    };
  }
  return question(owner, asked);
}
