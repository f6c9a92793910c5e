/*
 * Runs the window of a returning player: check-in boxes for the days reached, a scrolling list of
 * goals, and a clock that closes the window when time is up. A click only sends a request. The
 * answer comes to OnCmdIdObserverImmediately, which notes the draw in the shared GlobelValue
 * state, toasts the rewards and refreshes the window. The boxes and goals are drawn from that
 * state and the configuration, so the state has to be changed before the refresh.
 */
#include "activity/looked_up.h"
#include "config/lookups/activity_lookups.h"
#include "protocol/requests/activities.h"
#include "state/containers.h"
#include "state/data_utils.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/dialog/dialog_template.h"
#include "ui/kit/countdown.h"
#include "ui/kit/kit.h"

namespace activity {
namespace {

using namespace Protocol;
using G = GlobelValue;

constexpr int kEventDrawnAnswer = Packet_S2C_BackActivityDrawEventReward::kId,
              kDayDrawnAnswer = Packet_S2C_BackActivityDrawDaysReward::kId,
              kEventsAnswer = Packet_S2C_BackActivityEventInfo::kId, kDaysAnswer = Packet_S2C_BackActivityDaysInfo::kId;
// A box's tag is 1000 plus its days, so day 7 has tag 1007 and can't be mistaken for the close
// button.
constexpr int kCloseTag = 1, kFirstBoxTag = 1000, kListTag = 0, kMenuZ = 50;
constexpr Colour kStraw{251, 255, 160}, kLime{9, 248, 0};

struct BoxLook {
  const char* picture;
  Colour ink;
};
// createBoxItem tells these apart by address, so each must remain a single object.
constexpr BoxLook kDrawnBox{"d633.png", kStraw}, kReadyBox{"d632.png", kLime}, kBoxAhead{"d632_1.png", {181, 179, 182}};

// Compared as i64 so that neither side is converted to unsigned.
bool dayReached(int days) { return i64{G::s_backActivityDaysInfo.reachedDay} >= days; }
bool dayDrawn(int days) { return holds(G::s_backActivityDaysInfo.drawnDays, days); }
// Null when the server has listed no such event. The pointer leads into the events' own storage,
// so it must not be kept across an insertion.
BackEvent* getBackEventNum(u32 ident) { return findBy(G::s_backActivityEventInfo.events, &BackEvent::eventId, ident); }

void showRewardStr(XmlRecord record) {
  for (XmlRecord reward : record.children("Reward")) {
    RewardRow row = lookedUp(reward.integer("costType"), reward.integer("value"));
    // A multiplyLv of 0 leaves the count as looked up, 1 multiplies by the city's level, and any
    // other number is the factor itself. A value of 200 at city level 30 gives 6000 for 1 and 600
    // for 3.
    if (const int factor = reward.integer("multiplyLv")) {
      // For a thing, "value" is its id and not an amount, so the multiplying starts from 1.
      const i64 count = row.thing ? 1 : reward.integer("value");
      row.count = std::to_string(count * (factor == 1 ? player::cityLevel() : factor));
    }
    if (row) toast(gameText("continue.charge.text31", row.text()), kToastGreen);
  }
}

}  // namespace

// The goals of a returning player, each with its reward's button.
class CCPlayerBackRewardView : public CCDialogViewUiExt {
 public:
  void OnInit(float& extent, bool&) override {
    Menu* menu = addMenuTo<MyMenu>(m_pContentNode, kMenuZ);
    for (XmlRecord goal : ActivityLookups::getBackActivityItems()) {
      // Goals above the player's noted level are skipped before extent grows, so they leave no
      // gap.
      if (i64{G::s_backActivityDaysInfo.level} < goal.integer("needLevel")) continue;
      // Rows go downwards as extent grows: starting from 0 they sit at 85, 20, -45 and so on. The
      // sum stays in extent for the caller.
      createItem(menu, goal, 85 - extent);
      extent += 65;
    }
  }

  void OnClick(int ident) override { Packet_C2S_BackActivityDrawEventReward::of(ident).send(); }

 private:
  void createItem(Menu* menu, XmlRecord goal, float y) {
    const BackEvent* event = getBackEventNum(goal.ident());
    // A goal without an event counts as neither drawn nor complete, and its progress shows as 0.
    const bool drawn = event && event->drawn, complete = event && i64{event->progress} >= goal.integer("total");
    Sprite* row = addSprite(m_pContentNode, drawn ? "UI/a/a796_1.png" : "UI/a/a796_2.png", {380, y});
    addLabel(row, goal.text("name"), {420, row->height() / 2}, {255, 192, 47}, Align::Left, 18);
    addLabel(row, std::to_string(event ? event->progress : 0) + "/" + goal.text("total"), {770, row->height() / 2},
             kStraw, Align::Left, 20);
    // The other text appears only when the goal is both complete and drawn; the button works only
    // between the two, when it is complete but not yet drawn.
    addTextBtn(menu, "c48_1.png", "c48_2.png", "c47_3.png",
               gameText(complete && drawn ? "oldplayer.back.text2" : "dialog.mail.text10"), {630, y}, kStraw,
               goal.ident())
        ->setEnabled(complete && !drawn);
  }
};

// Rewards for a player who has come back: for the days since, and for goals.
class CCPlayerBackDialog : public CCDialogUiExt<CCPlayerBackDialog> {
 public:
  CCPlayerBackDialog() { Packet_C2S_BackActivityInfo().send(); }

  void OnInit() override {
    // Both info answers are observed along with the two draws, because the window may be built
    // before they arrive and must then be refreshed.
    AddCmdIdObserver(kEventDrawnAnswer, kDayDrawnAnswer, kDaysAnswer, kEventsAnswer);
    Sprite* back = addSprite(this, "UI/a/a794.png", kScreenCentre);
    const auto [width, height] = back->contentSize();
    Sprite* titleBar = addSprite(back, "UI/a/a793_3.png", {width / 2, height - 10});
    addSpriteFrame(titleBar, "d1007.png", titleBar->contentSize().centre() + Vec{0, 5});
    addSprite(back, "UI/a/a793_1.png", {-28, height - 178});
    addSprite(back, "UI/a/a793_2.png", {width + 28, height - 178});
    Sprite* banner = addSprite(back, "UI/a/a795.png", {width / 2, height - 50});
    addLabel(banner, gameText("cropsBattlesGift.text8"), {550, banner->height() / 2}, {255, 228, 0}, Align::Left, 20);
    timeLeft_ = addLabel(banner, "", {700, banner->height() / 2}, kLime, Align::Left, 20);

    Menu* menu = addMenuTo(back, kMenuZ);
    addCheckIns(back, menu);
    addTextBtn(menu, "c52_1.png", "c52_2.png", "", {width - 10, height - 10}, kWhite, kCloseTag, 16);
  }

  void OnInitScrollView(std::vector<InitViewStu>& views) override {
    views.push_back({.bRestoreOffset = true,
                     .pos = {73, 155},
                     .size = {650, 218},
                     .pView = make<CCPlayerBackRewardView>(),
                     .nTag = kListTag});
  }

  void OnClick(int tag) override {
    if (tag == kCloseTag) return Close();
    // Tags below 1000 give negative days and are turned away. Reached and drawn are tested again
    // at the click, so no request goes out for a box that isn't ready.
    const int days = tag - kFirstBoxTag;
    if (days >= 0 && dayReached(days) && !dayDrawn(days)) Packet_C2S_BackActivityDrawDaysReward::of(days).send();
  }

  void OnTick() override {
    // endTime is measured against the server's clock, so a device set to the wrong time doesn't
    // close the window early or late.
    const i64 left = G::s_backActivityEventInfo.endTime - now(Clock::Server);
    if (left <= 0) return Close();
    if (timeLeft_) timeLeft_->setText(CCDataUitls::getTimeDayStr(left));
  }

  // At once: two draws that come close together would overwrite each other.
  bool OnCmdIdObserverImmediately(int answer) override {
    // The draw is noted before Refresh, since the rebuilt boxes and goals read the state changed
    // here. The info answers need no noting and go straight to the refresh.
    if (answer == kEventDrawnAnswer) noteEventDrawn(G::s_backActivityDrawEventReward.eventId);
    if (answer == kDayDrawnAnswer) noteDayDrawn(G::s_backActivityDrawDaysReward.day);
    Refresh(true);
    return true;
  }

 private:
  void addCheckIns(Node* back, Menu* menu) {
    addSprite(back, "UI/a/a797.png", {back->width() / 2, 65});
    Sprite* groove = addSpriteFrame(back, "b27.png", {back->width() / 2, 75});
    Sprite* fill = addSpriteFrame(groove, "b28.png", {12, groove->height() / 2}, {0.012f, 0.5f});
    const XmlRecords checkIns = ActivityLookups::getBackActivityCheckin();
    // Four check-ins have 3 gaps. The floor of 1 avoids dividing by zero when there is one
    // check-in or none.
    const int gaps = std::max(checkIns.count() - 1, 1);
    int done = 0;
    for (int i = 0; i < checkIns.count(); ++i) {
      const int days = checkIns[i].integer("days");
      // The division is in whole numbers: 3 gaps are 170 apart, while 4 gaps are 127 apart and put
      // the last box at 588 instead of 590.
      createBoxItem(menu, {80 + i * (510 / gaps), 75}, days);
      done += dayReached(days);
    }
    // With all days reached, done is one more than the gaps, 4 / 3 for four boxes, so the scale is
    // capped at 1.
    fill->setScaleX(std::min(float(done) / gaps, 1.f));
  }

  void createBoxItem(Menu* menu, Vec at, int days) {
    // Reached is tested before drawn, so a day still ahead looks so whatever the drawn list says.
    const BoxLook& look = !dayReached(days) ? kBoxAhead : dayDrawn(days) ? kDrawnBox : kReadyBox;
    MenuItem* box = addTextBtn(menu, "d634.png", "d634.png", "", at, kWhite, kFirstBoxTag + days);
    box->setScale(0.9f);
    // Compares addresses, which works because look is a reference to one of the three constants;
    // with a copy the button would never be enabled.
    box->setEnabled(&look == &kReadyBox);
    addSpriteFrame(box, look.picture, box->contentSize().centre());
    Sprite* plate = addSpriteFrame(box, "d1003.png", {box->width() / 2, -15});
    label(plate, gameText("oldplayer.back.text1", days), plate->contentSize().centre(), 16, look.ink);
  }

  static void noteEventDrawn(u32 ident) {
    const XmlRecord goal = ActivityLookups::getBackActivityItemsInfoById(ident);
    if (!goal) return;
    // An event not yet listed is added. Either way its progress becomes the goal's total and it is
    // marked drawn, so a goal of 5 shows 5/5 with its button disabled.
    BackEvent* event = getBackEventNum(ident);
    (event ? *event : G::s_backActivityEventInfo.events.emplace_back()) = {ident, u32(goal.integer("total")), 1};
    showRewardStr(goal);
  }

  static void noteDayDrawn(u32 days) {
    const XmlRecord checkIn = ActivityLookups::getBackActivityCheckinInfoByDays(days);
    if (!checkIn) return;
    // From here on dayDrawn is true for this day, so the refresh shows its box as drawn and a
    // second click sends nothing.
    G::s_backActivityDaysInfo.drawnDays.push_back(days);
    showRewardStr(checkIn);
  }

  // Empty until OnInit has made the label, and again once that label is gone, so OnTick tests it
  // before use.
  Weak<Label> timeLeft_;
};

static const Door kDoor = door<CCPlayerBackDialog>("CCPlayerBackDialog");

}  // namespace activity
