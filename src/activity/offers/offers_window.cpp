/*
 * Shows the running activity in two panels: what it is about, what it doubles and its time left on
 * one side, and its limited offers on the other. The dialog asks the server for the activity when
 * it is built, and each answer taken refreshes both panels. Neither panel keeps activity data:
 * they read GlobelValue::ActInfo and look up the configuration by its kind whenever they fill
 * themselves. Buying an offer checks the price locally, asks the server, then toasts the reward
 * and reloads the offers alone.
 */
#include "activity/looked_up.h"
#include "config/lookups/activity_lookups.h"
#include "config/lookups/state_lookups.h"
#include "config/lookups/type_lookups.h"
#include "protocol/requests/activities.h"
#include "state/containers.h"
#include "state/globel_value.h"
#include "ui/dialog/tips.h"
#include "ui/dialog/window_bases.h"
#include "ui/kit/countdown.h"
#include "ui/kit/kit.h"
#include "ui/kit/list.h"

namespace activity {
namespace {

using namespace Protocol;

// The height the description may take before its letters are made smaller.
constexpr float kContentRoom = 140;
constexpr Size kLeftPanel{273, 410}, kRightPanel{492, 422}, kOfferRow{466, 78};

constexpr Piece kColumnTitles[] = {
    label("dialog.activity.activityright.reward.text6", {75, 400}, 20),
    label("dialog.activity.activityright.reward.text7", {245, 400}, 20),
    label("dialog.activity.activityright.reward.text8", {410, 400}, 20),
};

// Looked up afresh on each call, because the kind is whatever the last answer said. The record may
// be null, which ActivityLeft tests before use.
XmlRecord runningActivity() { return ActivityLookups::getBuiltInCfg(GlobelValue::ActInfo.kind); }

// The one "value" is an id or an amount depending on the type, and lookedUp sorts out which.
RewardRow rewardOfOffer(XmlRecord offer) {
  const XmlRecord reward = offer.child("Reward");
  return lookedUp(reward.integer("costType"), reward.integer("value"));
}

// One line for each doubled task, as its name, a star and the factor, for example "name*2". No
// line break follows the last.
std::string doublesText(XmlRecord record) {
  constexpr int kBattles = 4;
  std::string text;
  for (XmlRecord doubled : record.children("Double")) {
    const int type = doubled.integer("taskType");
    if (!text.empty()) text += "\n";
    // Battles have a text of their own here; the other task types are named by the look-up.
    text += type == kBattles ? gameText("dialog.activity.activityright.reward.battle")
                             : TypeLookups::getTaskType(type).text("name");
    text += "*" + doubled.text("double");
  }
  return text;
}

// Splits the seconds into four parts and shows them all, zeros included. 93784 seconds give 1 day,
// 2 hours (26 % 24), 3 minutes (1563 % 60) and 4 seconds.
std::string timeLeftText(i64 seconds) {
  const std::pair<i64, const char*> parts[] = {
      {seconds / 86400, "day"}, {seconds / 3600 % 24, "hour"}, {seconds / 60 % 60, "minute"}, {seconds % 60, "second"}};
  std::string text = gameText("dialog.activity.activityleft.remind");
  for (const auto& [count, unit] : parts)
    text += std::to_string(count) + gameText(strf("dialog.activity.activityleft.%s", unit));
  return text;
}

}  // namespace

// What the activity is about, what it doubles, and how long it runs.
class ActivityLeft : public Node {
 public:
  ActivityLeft() {
    picture(this, "UI/a/a630.png", {}, kBottomLeft)->setContentSize(kLeftPanel);
    picture(this, "UI/a/a633.png", {190, 60})->setContentSize({111, 77});
    // Everything that changes hangs on this node, so UpdateData can clear it and leave the two
    // pictures alone.
    words_ = add(make<Node>(), {});
  }

  void UpdateData() {
    // Cleared before the record is tested, so that without a running activity the panel is left
    // without words.
    words_->removeAllChildren();
    const XmlRecord record = runningActivity();
    if (!record) return;
    const float middle = kLeftPanel.width / 2;
    label(words_, record.text("name"), {middle, kLeftPanel.height - 10}, 18, kPaleYellow);
    Label* content =
        textBlock(words_, record.child("Content").content(), {50, 360}, 20, kWhite, {185, 0, Align::Left}, kTopLeft);
    while (content->height() > kContentRoom && content->fontSize() > 10) content->setFontSize(content->fontSize() - 1);
    label(words_, doublesText(record), {middle, 150}, 18, kGold);
    // Worked out from the time of arrival at each call instead of being counted down, so missed
    // ticks don't add up: 600 seconds received 45 seconds ago leave 555.
    const auto left = [] { return GlobelValue::ActInfo.receivedAt.at + GlobelValue::ActInfo.secondsLeft - now(); };
    countdown(label(words_, "", {middle, 210}, 18, {102, 255, 255}), left, timeLeftText);
  }

 private:
  Node* words_;
};

// The activity's offers, each paid in a currency and limited in number.
class ActivityRight : public Node {
 public:
  ActivityRight() {
    picture(this, "UI/a/a631.png", {}, kBottomLeft)->setContentSize(kRightPanel);
    addPieces(this, kColumnTitles);
    // The cell finds its offer by index at the time it is drawn, so the indices must stay below
    // the count that loadInfo gives to reload.
    offers_ = list(this,
                   {.pos = {5, 45},
                    .view = {kRightPanel.width - 10, 335},
                    .grid = {.dy = 90, .x0 = 10, .y0 = 50},
                    .cell = [this](int i) { return offerRow(runningActivity().children("Rank")[i]); }},
                   10);
  }

  void loadInfo() { offers_->reload(runningActivity().children("Rank").count()); }

 private:
  Node* offerRow(XmlRecord offer) {
    Sprite* row = spriteOf("UI/a/a632.png");
    row->setContentSize(kOfferRow);
    row->setAnchor(kLeft);
    const float y = kOfferRow.height / 2;
    const auto* drawn = findBy(GlobelValue::ActInfo.rewardCounts, &ActivityRewardCount::ident, offer.ident());
    // An offer without an entry has not been drawn yet. A total of 50 with 12 drawn leaves 38, and
    // the floor of 0 covers a total lower than the count drawn.
    const i64 left = std::max<i64>(offer.integer64("total") - (drawn ? drawn->count : 0), 0);
    // The price is kept under "rank": it is the amount of the currency in "costType", and
    // menuCallback checks the same two.
    const RewardRow price = lookedUp(offer.integer("costType"), offer.integer("rank"));
    label(row,
          gameText("dialog.activity.activityright.reward.text4") + price.text() + "\n" + std::to_string(left) + "/" +
              offer.text("total"),
          {230, y}, 18);

    auto* icons = row->add(make<InScrollView<MyTouchEventMenu>>(), {});
    const RewardRow reward = rewardOfOffer(offer);
    // Holds its own copy of the reward because it runs after offerRow has returned. The old tip is
    // closed first, and a new one appears only while a touch is down, so letting go just hides it.
    const auto rewardInfoCallback = [icons, reward](Object* icon) {
      CCSuspensionLayer* tips = CCSuspensionLayer::sharedLayer();
      tips->closeSuspensionMsg();
      if (icons->getIsTouchBegin())
        tips->showSuspensionMsg(reward.text(), static_cast<Node*>(icon)->toWorld({140, 35}), true);
    };
    icons->add(
        rewardButton(reward, {70, 70}, {.name = false, .count = CellStyle::Nowhere}, {icons, rewardInfoCallback}),
        {60, y});

    // The button captures the offer's record and not its row number, and is disabled once nothing
    // is left.
    button(listMenu(row),
           {{"c48_1.png", "c48_2.png", "c47_3.png"},
            "dialog.activity.activityright.reward.text5",
            {400, y},
            offer.ident(),
            20,
            {255, 255, 176}},
           {this, [this, offer] { menuCallback(offer); }})
        ->setEnabled(left > 0);
    return row;
  }

  void menuCallback(XmlRecord offer) {
    const int currency = offer.integer("costType");
    // A player who can't pay is told which currency is short, and no request is sent.
    if (!StateLookups::getCostInfoEnough(currency, offer.integer64("rank")))
      return toast(
          gameText("dialog.activity.activityright.reward.text9", TypeLookups::getRewardInfo(currency).text("name")));
    // Runs once the draw is answered; the reload makes the rows read their remaining numbers
    // again.
    const auto drawn = [this, offer] {
      toast(gameText("sign.in.activity.text7") + rewardOfOffer(offer).text(), kToastGreen);
      loadInfo();
    };
    askThen(this, Packet_C2S_DrawActivityReward::of(offer.ident()), drawn, {.layer = true});
  }

  ListView* offers_;
};

// The tab of the one activity that the server has given the player.
class CCActivityDialog : public CCDialogBase1 {
 public:
  // Both panels are built in the initialiser list because UpdateData uses them, and the watch for
  // answers starts in the body.
  CCActivityDialog() : left_(add(make<ActivityLeft>(), {15, 15}, 1)), right_(add(make<ActivityRight>(), {296, 10})) {
    watchAnswers<Packet_S2C_LoadPlayerActivityInfo>(this, &CCActivityDialog::UpdateData, 0.1f);
    // No callback is given, as the watch above already passes the answer to UpdateData.
    askThen(this, Packet_C2S_LoadPlayerActivityInfo(), nullptr, {.every = 0.1f, .layer = true});
  }

  void UpdateData(float) {
    if (!take<Packet_S2C_LoadPlayerActivityInfo>(this)) return;
    left_->UpdateData();
    right_->loadInfo();
  }

 private:
  ActivityLeft* left_;
  ActivityRight* right_;
};

static const Door kDoor = door<CCActivityDialog>("CCActivityDialog");

}  // namespace activity
