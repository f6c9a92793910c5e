/*
 * Implements the payment form for one card type: a headline, a drop-down list of amounts and, for
 * phone cards, fields for number and password. The amounts arrive as text and are cut into pairs,
 * the first of which is chosen at the start. While the list is open it takes the touches,
 * otherwise they go to the base form. Confirming either opens a signed order link for a wallet or
 * sends the phone card in the background. Orders of phone cards are kept outside the form, so they
 * outlast it.
 */
#include "platform/clock.h"
#include "platform/settings.h"
#include "recharge/pay_screens.h"
#include "ui/kit/kit.h"

namespace recharge {
namespace {

struct CardKind {
  const char* name = "";
  const char* linkPayType = nullptr;  // a wallet, paid through an order link; else a phone card
};
// The index is the card type: 0 to 2 are phone cards and 3 to 5 are wallets. Inserting an entry in
// the middle would change the type of those after it.
constexpr CardKind kCardKinds[] = {{"pay.text3"},
                                   {"pay.text5"},
                                   {"pay.text7"},
                                   {"pay.text1", "alimobile"},
                                   {"pay.text2", "tenmobile"},
                                   {"pay.text4", "sdomobile"}};

// The cast turns a negative type into a huge number, so one comparison covers both ends. An
// unknown type gets an empty name, by which pay() recognises it.
CardKind kindOf(int cardType) { return size_t(cardType) < std::size(kCardKinds) ? kCardKinds[cardType] : CardKind{}; }

constexpr float kFontSize = 21;
constexpr const char* kFieldPicture = "UI/a/a351.png";

// While the order of a card is out, and after it was accepted, no form sends it again.
struct CardOrder {
  bool accepted = false;
  Callback<bool> tell;  // the form that last confirmed it
};
// Keyed by the type and all fields of the order. No entry means that nothing is out or that the
// last try failed; an entry that is not accepted is still awaiting its answer; an accepted one
// stays.
std::map<std::string, CardOrder> cardOrders;

const Door kDoor = door(
    "PayMobile",
    [](const Open& open) -> Node* { return make<PayMobile>(jsonInt(open.p, "cardType"), jsonText(open.p, "amounts")); },
    R"({"cardType": 0, "amounts": "[{rmb:10,gold:100},{rmb:50,gold:500}]"})");

}  // namespace

// ---- PayList1

std::string PayList1::itemText(const std::string& amount, const std::string& value) {
  return amount + gameText("pay.text17") + " : " + value + gameText("pay.text18");
}

void PayList1::addItem(const std::string& amount, const std::string& value) {
  items_.push_back(&addButton("c71", {}, itemText(amount, value), kFontSize));
}

// Puts the items one row height apart, starting at y, and returns the y that would follow the
// last. With no items it returns y unchanged.
float PayList1::layOut(float y) {
  for (MyButton* item : items_) item->setPosition(clip.centre().x, std::exchange(y, y + kRowHeight));
  return y;
}

// Returns the index of the item hit, or kNone if the touch did not end as a tap or hit nothing.
// The index also fits PayMobile's amounts_, because the items were added in that order.
int PayList1::onTouchUp(float x, float y) {
  if (!endsAsTap(x, y)) return kNone;
  const auto hit = std::find_if(items_.begin(), items_.end(), [&](MyButton* item) { return item->isTouch(x, y); });
  return hit == items_.end() ? kNone : hit - items_.begin();
}

// ---- The form

PayMobile::PayMobile(int cardType, const std::string& amountList) : cardType_(cardType) {
  logDebug("_cardtype=%d,JsonData=%s", cardType, amountList.c_str());
  amounts_ = amountsIn(amountList);

  const MyImage& line = addImage("UI/a/a362.png", middleAt(100));
  const Vec numberAt = line.position() + Vec(30, 110), confirmAt = middleAt(frame.height - 50);
  addHeadline();
  addRows(numberAt, line.area().x);
  onTap(addButton("c222", confirmAt, "pay.text8", 24), [this] { pay(); });
  addAmountChoice(numberAt - Vec(0, 50));
  addAlertLine(confirmAt - Vec(0, 30));
}

// The list is [{"rmb": 10, "gold": 100}, …]: without its punctuation and the letters of its keys, numbers remain.
std::vector<PayMobile::Amount> PayMobile::amountsIn(const std::string& list) {
  constexpr std::string_view kDropped = " \":[]{}bdglmor";
  constexpr size_t kMostAmounts = 200;
  // Without a '[' find gives npos, which substr would reject with an exception; capped at the
  // size, it leaves an empty string and so no amounts.
  std::string numbers = list.substr(std::min(list.find('['), list.size()));
  std::erase_if(numbers, [&](char c) { return kDropped.find(c) != kDropped.npos; });
  logDebug("t=%s", numbers.c_str());
  // For instance [{"rmb": 10, "gold": 100}, {"rmb": 50, "gold": 500}] has become 10,100,50,500,
  // which makes the pairs 10/100 and 50/500.
  const std::vector<std::string> tokens = TextTools::mySplit(numbers, ',');
  for (const std::string& token : tokens) logDebug("p=%s", token.c_str());

  std::vector<Amount> amounts;
  // Takes two tokens at a time, price before value; an odd one at the end is ignored.
  for (size_t i = 0; i + 2 <= tokens.size() && amounts.size() < kMostAmounts; i += 2) {
    amounts.push_back({tokens[i], tokens[i + 1]});
  }
  return amounts;
}

void PayMobile::addHeadline() {
  MyLabel* parts[] = {&addLabel("pay.text9", {}, kFontSize, kFormYellow, kAlignLeft),
                      &addLabel(kindOf(cardType_).name, {}, kFontSize, kWhite, kAlignLeft),
                      &addLabel("pay.text10", {}, kFontSize, kFormYellow, kAlignLeft)};
  // The three labels are centred as one line. Their widths are known only once they exist, so the
  // start is moved left by half of each: widths of 40, 60 and 100 start it 100 left of the middle.
  Vec next = middleAt(100);
  for (const MyLabel* part : parts) next.x -= part->getWidth() / 2;
  addImage("d603.png", next - Vec(30, 0));
  for (MyLabel* part : parts) {
    part->setPosition(next);
    next.x += part->getWidth();
  }
}

void PayMobile::addRows(Vec numberAt, float left) {
  const auto caption = [&](const char* key, float belowNumber, Colour colour = kFormYellow) {
    addLabel(key, {left, numberAt.y + belowNumber}, kFontSize, colour, kAlignLeft);
  };
  // This offset must agree with the constructor, which puts the amount box 50 above the number
  // field.
  caption("pay.text11", -50);
  caption("pay.text14", 85);
  caption("pay.text15", 115);
  caption("pay.text16", 145, {51, 204, 0});
  // A wallet needs no card number or password. Both field pointers then stay null, so payByCard
  // may run for phone cards only.
  if (kindOf(cardType_).linkPayType) return;

  caption("pay.text12", 0);
  caption("pay.text13", 50);
  number_ = &addField(kFieldPicture, numberAt, kFontSize, false);
  password_ = &addField(kFieldPicture, numberAt + Vec(0, 50), kFontSize, true);
  number_->setText(szcardid);
  password_->setText(szcardpw);
}

void PayMobile::addAmountChoice(Vec boxAt) {
  listBack_ = &addImage("UI/a/a363.png", {});
  list_ = add(make<PayList1>(), {});
  for (const Amount& amount : amounts_) list_->addItem(amount.price, amount.value);
  amountBox_ = &addImage(kFieldPicture, boxAt);
  amountLabel_ = &addLabel({}, boxAt, kFontSize, kFormYellow, kAlignCentre);
  addImage("d361.png", boxAt + Vec(200, 0));
  // Has to follow the creation of the list, its background and the amount box, all of which
  // setListOpen may use; choose needs the label as well.
  setListOpen(false);
  // With no amounts chosenPrice_ stays empty, and pay() refuses before it is used.
  if (!amounts_.empty()) choose(0);
}

// Keeps the price to be sent and the text on show in step. The index must lie within amounts_.
void PayMobile::choose(size_t index) {
  chosenPrice_ = amounts_[index].price;
  amountLabel_->setText(PayList1::itemText(chosenPrice_, amounts_[index].value));
}

void PayMobile::setListOpen(bool open) {
  list_->setVisible(open);
  if (!open) return listBack_->hide();
  const Rect box = amountBox_->area();
  const float height = listBack_->getHeight();
  listBack_->setPosition(amountBox_->getX() - 2, box.top() + height / 2 - 10);
  list_->setClip({box.x, box.top(), box.width, height - 20});
}

// ---- Touches

void PayMobile::fingerDown(Vec point) {
  // An open list takes the press whole: outside the list it merely closes it, and does not also
  // reach a button or field that lies there.
  if (list_->visible()) return list_->contains(point) ? list_->onTouchDown(point.x, point.y) : setListOpen(false);
  PayForm::fingerDown(point);
  if (strictlyInside(amountBox_->area(), point)) setListOpen(true);
}

void PayMobile::fingerMoved(Vec point) {
  list_->visible() ? list_->onTouchMove(point.x, point.y) : PayForm::fingerMoved(point);
}

void PayMobile::fingerUp(Vec point) {
  if (!list_->visible()) return PayForm::fingerUp(point);
  const int tapped = list_->onTouchUp(point.x, point.y);
  // The end of a scroll, or a tap beside the items, leaves the list open and the choice as it was.
  if (tapped == PayList1::kNone) return;
  setListOpen(false);
  choose(tapped);
}

// ---- Paying

std::string PayMobile::getVornid() {
  UserHttp client;
  return client.getVornId(client.userName, client.serverId);
}

void PayMobile::pay() {
  const CardKind kind = kindOf(cardType_);
  // An unknown card type or an empty list of amounts is reported as a failed payment, and nothing
  // is sent.
  if (amounts_.empty() || !*kind.name) return showResult(false);
  kind.linkPayType ? payByLink(kind.linkPayType) : payByCard();
}

void PayMobile::payByLink(const char* payType) {
  // Further taps within the configured number of seconds do nothing, so one impatient player does
  // not open several orders. The time belongs to this form; a new form starts without it.
  if (linkOpenedAt_ && clocks::steady() - *linkOpenedAt_ < settings::number("payment.repeat_seconds")) return;
  linkOpenedAt_ = clocks::steady();
  const UserHttp client;
  const std::string &agent = client.agent, &server = client.serverId, &user = client.userName;
  // The user stands here twice, once for the username field and once for login_name. The values
  // are joined in the order of the fields below.
  const std::string sign = orderSign(agent + web::kGameCode + server + user + user + chosenPrice_ + payType);
  openOrderLink(web::formOf({{"agent", agent},
                             {"game", web::kGameCode},
                             {"server_id", server},
                             {"username", user},
                             {"login_name", user},
                             {"amount", chosenPrice_},
                             {"paytype", payType},
                             {"sign", sign}}));
}

void PayMobile::payByCard() {
  // Stored before the checks, so that even an incomplete entry is filled in again when the form is
  // next opened.
  szcardid = number_->getText();
  szcardpw = password_->getText();
  if (szcardid.empty()) return setAlert("pay.text21");
  if (szcardpw.empty()) return setAlert("pay.text22");

  const UserHttp client;
  const std::string card = strf("%d ", cardType_) + web::formOf({{"number", szcardid},
                                                                 {"password", szcardpw},
                                                                 {"amount", chosenPrice_},
                                                                 {"user", client.userName},
                                                                 {"server", client.serverId}});
  // An existing entry is left untouched, and isNew then tells that this very order was sent
  // before. The same card with another amount has another key and counts as a new order.
  const auto [order, isNew] = cardOrders.try_emplace(card);
  if (order->second.accepted) return showResult(true);
  order->second.tell = {this, &PayMobile::showResult};
  setWaiting(true);
  // The order is already under way. This form now waits for its answer in place of the one that
  // confirmed it earlier.
  if (!isNew) return;

  // Captures the values and not the form, which may be closed before the background call is done.
  const auto send = [price = chosenPrice_, type = cardType_, number = szcardid, password = szcardpw](UserHttp& http) {
    http.payMobile(http.serverId, http.userName, http.userName, price, type, number, password);
    return "";
  };
  const auto settle = [card](const UserHttp& http, const std::string&) {
    cardOrders[card].accepted = http.isOK();
    cardOrders[card].tell(http.isOK());
    // A failed order is forgotten, so the player can try again. This comes last because it
    // destroys the entry whose callback has just been used.
    if (!http.isOK()) cardOrders.erase(card);
  };
  client.inBackground(send, UserHttp::Done::unowned(settle));
}

void PayMobile::showResult(bool accepted) {
  setWaiting(false);
  setAlert(accepted ? "pay.text19" : "pay.text20");
}

}  // namespace recharge
