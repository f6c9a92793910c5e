/*
 * Provides the base of the payment screens, with their order links and signatures, and the panel
 * on which the player picks a way to pay. The panel reads its channels from a comma-separated text
 * supplied by the platform layer and makes a button for each. A tap first asks the pay service for
 * what is needed: an account id, after which an order link is opened, or a list of amounts, with
 * which PayMobile replaces the panel.
 */
#include "platform/settings.h"
#include "recharge/pay_screens.h"
#include "ui/kit/kit.h"
#include "ui/sys_tools.h"

namespace recharge {
namespace {

// The values of a channel's mode that payMobile acts on; with another value its button does
// nothing.
constexpr char kByOrderLink[] = "0", kByCardForm[] = "1";

const Door kDoor = door("PayChannel", [](const Open& open) -> Node* {
  return make<PayChannel>(jsonInt(open.p, "monthCard", PayChannel::kNoMonthCard));
});

}  // namespace

PayForm::PayForm() : KitForm("UI/a/a114.png") {
  addLabel("pay.text8", middleAt(6), 22, kFormYellow, kAlignTop);
  addCloseButton({760, 40});
}

void PayForm::openOrderLink(const std::string& query) {
  CCGameSysTools::toPay(settings::text("payment.order_host") + "/mobilepay/order?" + query);
}

std::string PayForm::orderSign(const std::string& signedFields) {
  return CCGameSysTools::getMD5String(signedFields + settings::text("payment.order_salt"));
}

PayChannel::PayChannel(int monthCardType) : monthCardType_(monthCardType) {
  const std::string offer = CCGameSysTools::getInfo("getChanelPlatFormPay");
  logDebug("getChanelPlatFormPay=%s", offer.c_str());
  const std::vector<std::string> words = TextTools::mySplit(offer, ',');
  // Four words make a channel: title, card type, mode and parameter. An incomplete group at the
  // end is dropped, so 9 words give 2 channels.
  for (size_t i = 0; i + 4 <= words.size(); i += 4)
    channels_.push_back({words[i], words[i + 1], words[i + 2], words[i + 3]});

  for (int i = 0; i < int(channels_.size()); ++i) {
    // Two columns, filled row by row: button 3 stands in the second row, at 100 + 75 = 175, and
    // 170 to the right of the middle.
    const Vec at = middleAt(100 + 75 * (i / 2)) + Vec(i % 2 ? 170 : -170, 0);
    onTap(addButton("c222", at, channels_[i].title, 24), [this, i] { payMobile(i); });
  }
}

void PayChannel::payMobile(int index) {
  if (busy() || size_t(index) >= channels_.size()) return;
  const Channel& channel = channels_[index];
  if (channel.mode == kByOrderLink) {
    askService([](UserHttp& client) { return client.getVornId(client.userName, client.serverId); },
               [this, channel](const UserHttp& client, const std::string& account) {
                 // If the service gives no account id, the order is made out to the user name
                 // instead.
                 order(channel, client, account.empty() ? client.userName : account);
               });
  } else if (channel.mode == kByCardForm) {
    askService([channel](UserHttp& client) { return client.payMoneyList(channel.parameter, channel.cardType); },
               [this, channel](const UserHttp& client, const std::string& amounts) {
                 // After a failed request the panel stays, and the player can choose again.
                 if (client.isOK()) replaceWith(make<PayMobile>(std::atoi(channel.cardType.c_str()), amounts));
               });
  }
}

void PayChannel::order(const Channel& channel, const UserHttp& client, const std::string& account) {
  const std::string amount = "100", &agent = client.agent;
  // This channel's service takes no order without the account's password.
  const bool withPassword = agent == "lewan";
  // Empty for the other agents, so appending it to the signed text below adds nothing for them.
  const std::string password = withPassword ? CCGameSysTools::getInfo("getVornPw") : "";

  std::string query = web::formOf({{"agent", agent},
                                   {"game", web::kGameCode},
                                   {"server_id", client.serverId},
                                   {"username", account},
                                   {"login_name", client.userName},
                                   {"amount", amount},
                                   {"paytype", agent},
                                   {"cardtype", channel.cardType}});
  if (withPassword) query += "&privatefield=" + web::escapeValue(password);
  // Joins the plain values in the order of the query's fields. The agent appears a second time as
  // the paytype, and the password comes last.
  query += "&sign=" + orderSign(agent + web::kGameCode + client.serverId + account + client.userName + amount + agent +
                                channel.cardType + password);
  // Other agents get this field even without a month card, as -1; the one that needs the password
  // gets it only when a month card is bought.
  if (!withPassword || monthCardType_ != kNoMonthCard) query += strf("&month_card_type=%d", monthCardType_);
  openOrderLink(query);
  removeFromParent();
}

}  // namespace recharge
