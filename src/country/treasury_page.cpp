/*
 * Shows the country's treasury and lets officers pay gold into it or hand it out. The constructor
 * builds the page, starts watching for answers and asks for the figures; cheakRes then passes them
 * to showTreasury. Holding a finger on the inject button repeats a request until the finger lifts,
 * the gold runs out or the server refuses. The figures live in GlobelValue::loadTreasury, which
 * outlasts the page, so the visible gauge serves as the sign that this visit's answer has come.
 */
#include "country/politics_page.h"
#include "protocol/country.h"
#include "protocol/requests/country.h"
#include "state/for_player.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/kit/figures.h"
#include "ui/resources/resource_manager.h"

namespace country {
namespace {

using namespace Protocol;

constexpr u32 kInjectedAnswer = Packet_S2C_InjectFunds::kId, kTreasuryAnswer = Packet_S2C_LoadTreasury::kId;
constexpr u32 kFullLevel = 1000, kLevelForLargess = 200;
constexpr float kSecondsPerInjection = 0.2f, kMarkerX = 71;
constexpr Vec kAboveInjectButton{562, 65};
constexpr Colour kDescriptionColour{255, 250, 190};

// The country's treasury, which officers fill with gold and the king hands out.
class CCCountryTreasury : public CCPoliticsDialog {
  using Self = CCCountryTreasury;

 public:
  // True as long as the question still has to be asked before paying in. It is static, so a ticked
  // box also counts the next time the page is opened.
  static inline ForPlayer<bool> hasNoticeJuanxian{true};

  CCCountryTreasury() : CCPoliticsDialog(kTreasuryPage) {
    Sprite* panel = picture(this, "UI/a/a393.png", {400, 221});
    panel->add(resources().spriteWithFile("UI/a/a387.png"), {264, 243});
    description_ = textBlock(panel, "", {270, 50}, 18, kDescriptionColour, {500, 55, Align::Left});
    // The gauge has to exist before the buttons below, because their conditions read fill_ through
    // mayGive.
    addGauge(picture(panel, "d761.png", {551, 243}));
    addBoard(picture(panel, "d760.png", {683, 292}));
    label(this, "politics.text08", {690, 91}, 18);

    // The page itself follows the finger on this one.
    inject_ = button(addMenuTo<MyMenu>(this), {.looks = "c233", .at = {562, 51}}, {});
    // Appears only for someone with the right, once the figures are in and the level is at least
    // 200.
    button(menu, {kWideButton, "politics.largrasspeople", {700, 51}}, {this, &Self::offerLargess})
        ->showWhile({this, [this] { return mayGive() && GlobelValue::loadTreasury.resourceVal >= kLevelForLargess; }});
    MenuItem* automatic = button(menu, {.looks = "c393", .at = {700, 170}}, {this, &Self::switchAutomatic});
    automatic->showWhile({this, &Self::mayGive});
    automaticCaption_ = label(automatic, "", {automatic->width() / 2, 10}, 17, kDescriptionColour);
    showAutomatic();

    // Watching starts before the request goes out.
    watchAnswers(this, {kTreasuryAnswer, kInjectedAnswer}, &Self::cheakRes);
    preLoadInfo();
  }

  void preLoadInfo() { Packet_C2S_LoadTreasury().send(); }

  void cheakRes(float) {
    // The two answers are tested one after the other, since both may be waiting when this runs.
    if (take(this, {kTreasuryAnswer})) showTreasury();
    if (!take(this, {kInjectedAnswer})) return;
    const int result = GlobelValue::politicsRet;
    if (result != 0) stopInjecting();
    const char* text = result == 0   ? "politics.wealthrecharge"
                       : result == 1 ? "politics.fullwealth"
                                     : "politics.failth";
    say(text, result == 0 ? kToastPale : kToastRed, kAboveInjectButton);
    // The number is renewed even when the payment was refused, but the stored treasury and the
    // gauge change only on success.
    level_->setText(std::to_string(GlobelValue::politicsResourceVal));
    if (result != 0) return;
    GlobelValue::loadTreasury.resourceVal = GlobelValue::politicsResourceVal;
    showTreasury();
  }

  void updateAutoCmd(float) {
    if (take<Packet_S2C_AutoLargess>(this)) showAutomatic();
  }

  void BeginTouchAddmoney() {
    // The tests run from right to gold to question, so a player who may not pay or cannot pay is
    // never asked to confirm.
    if (!getHasRight(kInjectGold)) return say("politics.notrecharge", kToastRed, kAboveInjectButton);
    if (!hasGold()) return;
    if (hasNoticeJuanxian) {
      question(this,
               {.text = "politics.notice", .z = kBoxZ, .tick = true, .yes = [this](bool ticked) { onOk(ticked); }});
      return;
    }
    // The first payment goes out at once and the rest follow every 0.2 seconds, so holding for one
    // second sends about six.
    LongPressAddmoney(0);
    schedule(&Self::LongPressAddmoney, kSecondsPerInjection);
  }

  void LongPressAddmoney(float) {
    // Checked anew at each repeat, because the gold shrinks while the finger stays down.
    if (!hasGold()) return stopInjecting();
    Packet_C2S_InjectFunds().send();
  }

  void onOk(bool ticked) {
    if (ticked) hasNoticeJuanxian = false;
    // Pays once and does not start the repeat; for that the player has to press again with the
    // question turned off.
    LongPressAddmoney(0);
  }

  bool onTouchBegan(const Touch& touch) override {
    // The button has no callback of its own. The press is caught here because paying starts when
    // the finger goes down, and the touch is still handed on to the base class.
    if (inject_->containsWorldPoint(touch.location)) BeginTouchAddmoney();
    return CCPoliticsDialog::onTouchBegan(touch);
  }
  void onTouchEnded(const Touch&) override { stopInjecting(); }
  void onTouchCancelled(const Touch&) override { stopInjecting(); }

  void onLeave() override {
    // A page that goes away with the finger still down gets no touch end, so the repeat is stopped
    // here too.
    stopInjecting();
    CCPoliticsDialog::onLeave();
  }

 private:
  // Before the answer the store speaks of his last visit.
  bool mayGive() const { return fill_->visible() && getHasRight(kLargess); }

  // Says so if not.
  bool hasGold() {
    // One piece of gold is not enough: the test asks for at least 2. Besides answering, it shows
    // the toast, so each failed call is seen by the player.
    if (player::gold() <= 1) say("politics.notgoal", kToastRed, kAboveInjectButton);
    return player::gold() > 1;
  }

  void stopInjecting() { unschedule(&Self::LongPressAddmoney); }

  void addGauge(Sprite* gauge) {
    fill_ = picture(gauge, "d761_1.png", {25, 39}, kBottomLeft);
    // Hidden until showTreasury runs; mayGive uses this as its sign that the figures are current.
    fill_->setVisible(false);
    level_ = figureLabel(gauge, "", {gauge->width() / 2, 30});
    level_->setColour(kPaleYellow);
    for (Sprite*& marker : markers_) marker = picture(gauge, "d765.png", {kMarkerX, 200});
  }

  void addBoard(Sprite* board) {
    const float x = board->width() / 2;
    label(board, "politics.rewards", {x, 150}, 21, kPaleYellow);
    money_ = label(board, "", {x, 110}, 16);
    goal_ = label(board, "", {x, 85}, 16, kPaleYellow);
    food_ = label(board, "", {x, 60}, 16, kCream);
    soul_ = label(board, "", {x, 35}, 16, kCream);
  }

  void showTreasury() {
    const auto& treasury = GlobelValue::loadTreasury;
    money_->setText(gameText("politics.money") + std::to_string(treasury.money));
    goal_->setText(gameText("politics.wealth.goal") + std::to_string(treasury.wealthGoal));
    food_->setText(gameText("politics.food") + std::to_string(treasury.food));
    soul_->setText(gameText("politics.soul") + std::to_string(treasury.soul));

    // Turns a level into a height on the gauge, with 1000 as the full height. At level 250 the
    // fill is scaled to 0.25, the first marker stands a quarter of the way up and the second stays
    // at 200, a fifth of the way. At 150 both stand together at the level.
    const auto heightOf = [this](u32 level) { return fill_->position().y + fill_->height() * level / kFullLevel; };
    fill_->setScaleY(float(treasury.resourceVal) / kFullLevel);
    fill_->setVisible(true);
    markers_[0]->setY(heightOf(treasury.resourceVal));
    markers_[1]->setY(heightOf(std::min(treasury.resourceVal, kLevelForLargess)));
    level_->setText(std::to_string(treasury.resourceVal));

    showAutomatic();
  }

  void showAutomatic() {
    const bool on = GlobelValue::loadTreasury.autoLargess != 0;
    automaticCaption_->setText(gameText(on ? "politics.text05" : "politics.text01"));
    description_->setText(on ? gameText("politics.text02", gameText("politics.text03"))
                             : gameText("politics.text07", gameText("politics.text04")));
  }

  void offerLargess() {
    const auto reload = [this] {
      // The figures are asked for again only if the largess was handed out; otherwise the toast is
      // all that happens.
      if (tellLargess(toasts)) preLoadInfo();
    };
    question(this, {.text = "politics.iscangivemoney", .z = kBoxZ, .yes = [this, reload](bool) {
                      askThen(this, Packet_C2S_LargessPlayers(), reload);
                    }});
  }

  void switchAutomatic() { ask(this, Packet_C2S_AutoLargess(), &Self::updateAutoCmd, {.every = 1, .layer = true}); }

  Label *description_, *automaticCaption_, *money_, *goal_, *food_, *soul_;
  Sprite* fill_;
  std::array<Sprite*, 2> markers_;
  BitmapLabel* level_;
  MenuItem* inject_;
};

const Door kDoor = door<CCCountryTreasury>("CCCountryTreasury");

}  // namespace
}  // namespace country
