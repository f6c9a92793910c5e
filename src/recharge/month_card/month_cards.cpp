/*
 * Shows two month cards side by side, each with its rewards and one button that either buys the
 * card or draws its reward. Prices and rewards are parsed from the activity content in G, and the
 * running time and claims come from the month card info there. A click becomes a tag, the tag a
 * card index, and then an offer or a claim; a confirmed offer leads to a payment. Server packets
 * come back through OnCmdIdObserver, which redraws both cards or announces the rewards.
 */
#include "protocol/activity_schedule.h"
#include "protocol/character.h"
#include "protocol/requests/tasks.h"
#include "recharge/parts.h"
#include "state/globel_value.h"
#include "ui/dialog/dialog_template.h"
#include "ui/kit/countdown.h"
#include "ui/kit/with_files.h"
#include "ui/sys_tools.h"

namespace recharge {
namespace {

using G = GlobelValue;

constexpr int kSecondsADay = 86400, kInRow = 3;
constexpr int kCloseTag = 1, kPayNoticeBox = 1, kPurchaseBox = 3;
constexpr Colour kStraw{232, 234, 169};

struct CardLook {
  const char *panel, *title, *question;
  float x, buttonOff;
  int buyTag, claimTag;
};
// The position in this table is the card index used everywhere below. OnClick tells buttons apart
// by tag alone, so the tags must differ from one another and from kCloseTag.
constexpr CardLook kCardLooks[] = {
    {"UI/a/a769.png", "d991.png", "monthcard.text11", 185, -170, 2, 3},
    {"UI/a/a770.png", "d992.png", "monthcard.text12", 520, 170, 4, 5},
};
constexpr int kCards = std::size(kCardLooks);

struct CardTerms {
  int price = 0, gold = 0;
  std::vector<RewardRow> rewards;  // one that can't be read is empty, and keeps its place
};

// Expects an array of exactly three integers. Anything else gives an empty row rather than an
// error, which the readers of the rewards test for and skip.
RewardRow rowOf(const Json::Value& numbers) {
  if (!numbers.isArray() || numbers.size() != 3 || !std::all_of(numbers.begin(), numbers.end(), isJsonInteger))
    return {};
  return rewardRow({intIn(numbers[0]), intIn(numbers[1]), intIn(numbers[2])}, Show::MonthCard, Shorten::Never);
}

CardTerms termsOf(int card) {
  const Json::Value all = parseJson(G::s_activityMonthCardInfo.content);
  // The content is keyed by the card's wire number as text, so card 0 is found under "1" and card
  // 1 under "2".
  const Json::Value& own = jsonMember(all, std::to_string(card + 1));
  CardTerms terms{jsonInt(own, "money"), jsonInt(own, "gold"), {}};
  for (const Json::Value& numbers : jsonList(own, "reward")) terms.rewards.push_back(rowOf(numbers));
  return terms;
}

// Sells the two month cards and pays out their daily rewards. Cards count from 0 here, and from 1 on the wire.
class CCMonthCardDialog : public CCDialogUiExt<CCMonthCardDialog> {
 public:
  void OnInit() override {
    withFiles(this, {{"UI/a/a{768..770}.png", "UI/a/a728.png", "UI/a/a731.png"}}, &CCMonthCardDialog::onResourceLoaded);
  }

  void onResourceLoaded(bool ok, int) {
    if (loaded(this, ok)) OnInitUI();
  }

  void OnInitUI() {
    AddCmdIdObserver(Protocol::Packet_S2C_MonthCardDrawReward::kId);
    AddCmdIdObserver(Protocol::Packet_S2C_MonthCardInfo::kId);
    showCards();
  }

  // Draws the whole window anew, after taking off the previous picture with its buttons. It runs
  // once the files are loaded and again on each month card info, and through addCard it also reads
  // the prices and rewards afresh.
  void showCards() {
    if (back_) back_->removeFromParent();
    Sprite* back = picture(this, "UI/a/a768.png", kScreenCentre);
    back_ = back;
    Sprite* bar = picture(back, "UI/a/a731.png", {back->width() / 2, back->height() - 20});
    picture(bar, "d990.png", bar->contentSize().centre());
    Menu* menu = addMenuTo(back, 10);
    for (int card = 0; card < kCards; ++card) addCard(card, back, menu);
    button(menu, {.looks = "c52", .at = back->contentSize().corner() - Vec{20, 20}, .tag = kCloseTag}, getHandler());
  }

  void OnClick(int tag) override {
    if (tag == kCloseTag) return Close();
    for (int card = 0; card < kCards; ++card) {
      if (tag == kCardLooks[card].buyTag) offer(card);
      if (tag == kCardLooks[card].claimTag) claim(card);
    }
  }

  void OnOKDialog(int id, bool, bool cancelled) override {
    // The card is checked again because the box may have stayed open while an info packet arrived:
    // a card that has become active meanwhile must not be paid for twice.
    if (cancelled || isActive(selected_) || cards_[selected_].price <= 0) return;
    if (id == kPurchaseBox) {
      buyMonthCard();
    } else if (id == kPayNoticeBox) {
      Close();
      launchChannelPayment({.monthCard = selected_ + 1, .cardPrice = cards_[selected_].price});
    }
  }

  void buyMonthCard() {
    CCGameSysTools::payFromSdk(std::to_string(selected_ + 1), std::to_string(cards_[selected_].price));
  }

  bool OnCmdIdObserver(int cmd) override {
    if (cmd == int(Protocol::Packet_S2C_MonthCardInfo::kId)) {
      showCards();  // else he could pay again for the card that he has just bought
      return true;
    }
    // Wire numbers count from 1. A result of 0 wraps round to the largest u32, so the single
    // comparison below turns away both 0 and numbers above the last card.
    const u32 card = G::s_monthCardDrawReward.result - 1;
    if (card >= kCards) return true;
    // Of the reply only the card number is used; the rewards named are those read when the window
    // was last drawn.
    for (const RewardRow& row : cards_[card].rewards)
      if (row) toast(gameText("monthcard.text9") + row.text(), kToastGreen);
    return true;
  }

  static i64 getLastTime(i64 endTime) { return endTime - now(Clock::Server); }
  // Exactly 0 seconds left already counts as over.
  static bool checkTimeIsOver(i64 endTime) { return getLastTime(endTime) < 1; }
  // Whole days, rounded down: 90000 seconds left give 1, and 3600 seconds give 0 though the card
  // is still active.
  static i64 getLastDays(i64 endTime) { return getLastTime(endTime) / kSecondsADay; }

 private:
  static bool isActive(int card) { return !checkTimeIsOver(G::s_monthCardInfo.endTime[card]); }

  void addCard(int card, Node* back, Menu* menu) {
    const CardLook& look = kCardLooks[card];
    cards_[card] = termsOf(card);
    Sprite* panel = picture(back, look.panel, {look.x, 200});
    picture(panel, look.title, {100, 330});
    addLabel(panel, gameText("monthcard.text5"), {365, 290}, kStraw, Align::Left, 20);

    const bool active = isActive(card);
    if (active) {
      label(panel, "monthcard.text3", {275, 355}, 22, {0, 255, 26});
      label(panel, gameText("monthcard.text4", getLastDays(G::s_monthCardInfo.endTime[card])), {275, 335}, 15, kStraw);
    } else {
      label(panel, "monthcard.text10", {275, 345}, 16, kPureRed);
    }
    // Each card has one button in one place. Its tag decides what a click does: an active card can
    // be claimed but not bought, and an inactive one the reverse.
    button(menu,
           {"c281",
            active ? "monthcard.text1" : "monthcard.text2",
            {back->width() / 2 + look.buttonOff, 50},
            active ? look.claimTag : look.buyTag,
            16,
            kStraw},
           getHandler());

    createRewardList(panel, cards_[card].rewards);
    Sprite* banner = picture(panel, "d988.png", {120, 370});
    label(banner, std::to_string(cards_[card].gold), {190, banner->height() / 2}, 30, kPureYellow);
  }

  // Fills rows of three from left to right and downwards. Index 4 is column 1 of row 1, so its
  // slot is at x = 60 + 98 = 158 and y = 230 - 98 = 132.
  static void createRewardList(Node* panel, const std::vector<RewardRow>& rewards) {
    for (int i = 0; i < int(rewards.size()); ++i) {
      // The index still advances, so an unreadable reward leaves a gap and the others keep their
      // places.
      if (!rewards[i]) continue;
      Sprite* slot = picture(panel, "UI/a/a728.png", {60 + 98 * (i % kInRow), 230 - 98 * (i / kInRow)});
      fittedIcon(slot, rewards[i].picture, 90);
      label(slot, rewards[i].text(), {46, 13}, 15);
    }
  }

  void offer(int card) {
    // OnOKDialog is told the id of the box but not the card, so the choice has to be remembered
    // here.
    selected_ = card;
    if (cards_[card].price > 0)
      addOkDialogToScene(kPurchaseBox, gameText(kCardLooks[card].question, cards_[card].price));
  }

  void claim(int card) {
    const auto& info = G::s_monthCardInfo;
    // This test must come first: an end time of 0 is also over by the clock, and would otherwise
    // get the message of the next line.
    if (info.endTime[card] <= 0) return toast("monthcard.error1");
    if (checkTimeIsOver(info.endTime[card])) return toast("monthcard.error2");
    if (info.claimed[card] == 1) return toast("monthcard.error3");
    Protocol::Packet_C2S_MonthCardDrawReward::of(card + 1).send();
  }

  // Filled by addCard on every redraw; offers, payments and reward messages read from here.
  std::array<CardTerms, kCards> cards_;
  int selected_ = 0;
  Weak<Node> back_;
};

const Door kDoor = door<CCMonthCardDialog>("CCMonthCardDialog");

}  // namespace
}  // namespace recharge
