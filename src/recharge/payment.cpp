/*
 * Decides how a payment starts and hands it to the platform layer, the web page or the channel
 * panel. launchChannelPayment makes that choice from the mode reported by the platform and from
 * the current channel. CCRechargeManage and PayGoods are single shared objects that receive the
 * answers of dialog boxes and pass them on, each with its own options and z values. The general
 * recharge goes straight to the SDK, in PayGoods after a check of the minor's spending limit.
 */
#include "recharge/payment.h"

#include "net/my_thread.h"
#include "net/web/game_http.h"
#include "net/web/user_http.h"
#include "platform/clock.h"
#include "platform/settings.h"
#include "protocol/account.h"
#include "state/channel.h"
#include "state/globel_value.h"
#include "state/play_time.h"
#include "ui/kit/door_names.h"
#include "ui/kit/kit.h"
#include "ui/sys_tools.h"

namespace recharge {
namespace {

// What a minor may have paid in all before further payments are refused.
struct SpendingLimit {
  int belowAge, amount;
  PlayTimeStatics::Reason reason;
};
// Must stay sorted by age, since the first entry above the player's age decides. The lowest
// possible int as an amount is always reached, so a player under 8 is refused from the start.
constexpr SpendingLimit kSpendingLimits[] = {{8, std::numeric_limits<int>::min(), PlayTimeStatics::kPayUnder8},
                                             {16, 200, PlayTimeStatics::kPayUnder16},
                                             {18, 400, PlayTimeStatics::kPayUnder18}};

// Returns null if the player may pay. At age 15 the second entry applies: 199 paid so far gives
// null, and 200 gives the limit. A flag of 0, or an age of 18 or more, means no limit.
const SpendingLimit* reachedLimit(const UserAuthInfo& player) {
  if (player.xzflag == 0) return nullptr;
  for (const SpendingLimit& limit : kSpendingLimits) {
    if (player.age < limit.belowAge) return player.authInfo >= limit.amount ? &limit : nullptr;
  }
  return nullptr;
}

void payWhatThePlayerChooses() { CCGameSysTools::payFromSdk("0", "0"); }

void payThroughOtherSdk(bool lookUpAccount) {
  if (GlobelValue::current_chanel_flag == "baiduSdk") return CCGameSysTools::payBaiduSdk();
  if (!lookUpAccount) {
    return CCGameSysTools::useOtherPaySDK(CCGameSysTools::getInfo("getVornId"), MyThread::SERVER_ID,
                                          MyThread::username);
  }
  static bool lookingUp = false;
  // The flag is shared by all callers, so a second tap during a lookup starts no second payment.
  if (std::exchange(lookingUp, true)) return;
  CCProgress::openProgress();
  const auto pay = [](const UserHttp& client, const std::string& account) {
    // Cleared before the check of the account below; otherwise a change of account would block
    // later payments until the program restarts.
    lookingUp = false;
    CCProgress::closeProgress();
    // The player may have changed accounts or servers meanwhile.
    if (client.userName != MyThread::username || client.serverId != MyThread::SERVER_ID) return;
    CCGameSysTools::useOtherPaySDK(account, client.serverId, client.userName);
  };
  UserHttp().inBackground([](UserHttp& client) { return client.getVornId(client.userName, client.serverId); },
                          UserHttp::Done::unowned(pay));
}

// Opens the box that fits the mode, and none for kNothing. In kBindOrSwitch an empty s_vornPw
// leads to binding, otherwise to the exchange of accounts. The callers pass the z values that suit
// their own windows.
void promptForAccount(int mode, int bindOrSwitchZ, int bindZ) {
  if (mode == PayGoods::kBindOrSwitch) {
    openWindow(GameUserData::s_vornPw.empty() ? "CCLoginBindDialog"_door : "CCExchangeAccountDialog"_door,
               {.z = bindOrSwitchZ});
  } else if (mode == PayGoods::kBind) {
    openWindow("CCLoginBindDialog"_door, {.z = bindZ});
  }
}

}  // namespace

void openPaymentPage(const std::string& ending, bool payInfoFirst) {
  const std::string &account = GameUserData::s_vornId, &loginName = GameUserData::s_loginname;
  const std::string &channel = GlobelValue::current_chanel_flag, role = GlobelValue::accinfo.roleName;
  // The time is read once because the signature and the address must carry the same value.
  const std::string server = GameUserData::s_serverInfo.id(), time = std::to_string(clocks::phoneTime());
  const std::string sign = CCGameSysTools::getMD5String(account + loginName + role + web::kGameCode + server + time +
                                                        channel + "android" + settings::text("payment.page_key"));

  const std::string payInfo = account + "," + loginName + "," + server;
  // The role name is handed over here and fetched back encoded below, so this call must come
  // before that one. payInfoFirst only moves the payer's data before or after the fetch.
  CCGameSysTools::setInfo("setEncodeStr", role);
  if (payInfoFirst) CCGameSysTools::setInfo("setPayInfo", payInfo);
  const std::string encodedRole = CCGameSysTools::getInfo("getEncodeStr");
  if (!payInfoFirst) CCGameSysTools::setInfo("setPayInfo", payInfo);

  const auto piece = web::escapePathPiece;
  // The pieces are escaped for the address, while the signature was made from the plain values.
  // The role is not escaped again, as it comes back already encoded.
  CCGameSysTools::toPay(settings::text("payment.page_host") + "/Mobpay/index/serverid/" + piece(server) +
                        "/gameid/zad/username/" + piece(account) + "/login_name/" + piece(loginName) + "/role_name/" +
                        encodedRole + "/agent/" + piece(channel) + "/client/android/time/" + time + "/sign/" + sign +
                        ending);
}

// The order of the tests matters: "other_sdk" wins even on the 360 channel, and that channel wins
// over "webpay". Any other mode opens the panel, which reads the same text again as its list of
// channels.
void launchChannelPayment(const PaymentLaunch& launch) {
  const std::string mode = CCGameSysTools::getInfo("getChanelPlatFormPay");
  logDebug("getChanelPlatFormPay=%s", mode.c_str());
  if (mode == "other_sdk") {
    payThroughOtherSdk(launch.lookUpAccount);
  } else if (on360Channel()) {
    const std::string role = GlobelValue::accinfo.roleName;
    // Price first, then card number: card 1 at a price of 30 adds ",30,1". Without a month card
    // nothing is added.
    const std::string card = launch.monthCard ? strf(",%d,%d", launch.cardPrice, launch.monthCard) : "";
    CCGameSysTools::setInfo("openPaySdk",
                            GameUserData::s_loginname + "," + GameUserData::s_serverInfo.id() + "," + role + card);
  } else if (mode == "webpay") {
    openPaymentPage(launch.monthCard ? strf("/month_card_type/%d", launch.monthCard) : "", launch.payInfoFirst);
  } else {
    // Without a month card no parameter is passed, and the panel falls back on kNoMonthCard.
    openWindow("PayChannel",
               {.z = launch.panelZ, .p = launch.monthCard ? jsonOf({{"monthCard", launch.monthCard}}) : Json::Value()});
  }
}

// ---- CCRechargeManage

CCRechargeManage* CCRechargeManage::getInstance() {
  if (!_instance) {
    _instance = new CCRechargeManage;
    _instance->resume();  // it is on no stage, and its poll must run all the same
  }
  return _instance;
}

CCRechargeManage::~CCRechargeManage() {
  // Lets getInstance create a new object after this one is gone, instead of returning a dangling
  // pointer.
  if (_instance == this) _instance = nullptr;
}

void CCRechargeManage::recharge() { payWhatThePlayerChooses(); }

void CCRechargeManage::waitIsCanPayMsg(float) {
  // Polled until the answer is in. Reading the flag also clears it, so an old answer cannot end
  // the wait for the next request.
  if (!std::exchange(CCGameHttp::s_canPayResponse, false)) return;
  unschedule(&CCRechargeManage::waitIsCanPayMsg);
  // A status of 0 means that payments are accepted.
  CCGameHttp::s_canPayStatus != 0 ? toast("pay.text31") : recharge();
}

void CCRechargeManage::onOk(bool) { launchChannelPayment({.panelZ = 2250}); }

void CCRechargeManage::onComfirm() {
  promptForAccount(confirmMode, 2255, 2250);
  if (confirmMode == PayGoods::kBind) removeFromParent();
}

// ---- PayGoods

PayGoods* PayGoods::getInstance() {
  if (!mThis) mThis = new PayGoods;
  return mThis;
}

void PayGoods::Charge() {
  if (const SpendingLimit* limit = reachedLimit(CCGameHttp::m_authInfo)) {
    openWindow("GameTimeLimitDialog"_door, {.p = jsonOf({{"kind", limit->reason}})});
  } else {
    payWhatThePlayerChooses();
  }
}

// The SDK call takes the type before the amount, the reverse of the parameters here.
void PayGoods::GotoPay(int amount, int payType) {
  constexpr int kGameAgent = 110;
  logInfo("agent:%d", kGameAgent);
  CCGameSysTools::payFromSdk(std::to_string(payType), std::to_string(amount));
}

void PayGoods::toVornPay_OtherSDK() {
  CCOKDialog* box = question(nullptr, {.z = 55});
  // Makes the box report to this object, so that confirming the notice arrives in onOk, where the
  // payment is launched.
  box->onOkReceiver = this;
  box->prePayNotice();
}

void PayGoods::onOk(bool) { launchChannelPayment({.lookUpAccount = true, .panelZ = 255, .payInfoFirst = true}); }

void PayGoods::onComfirm() { promptForAccount(confirmMode, 55, 50); }

}  // namespace recharge
