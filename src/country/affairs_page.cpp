/*
 * Shows the four affairs and lets the player give silver to one of them with a slider. Cards,
 * buttons and dragging all end in choose() or setChoice(), which keep the chosen state and the
 * widgets in step. Requests go out through send(), and their answers come back to cheakRes, which
 * shows the totals held in GlobelValue. The slider's widgets have to exist before the first
 * setChoice().
 */
#include "country/politics_page.h"
#include "protocol/requests/country.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/kit/figures.h"
#include "ui/kit/list.h"

namespace country {
namespace {

using namespace Protocol;

constexpr u32 kAffairsAnswer = Packet_S2C_LoadAffairs::kId, kContributedAnswer = Packet_S2C_ContributeAffairs::kId;
constexpr int kAffairs = 4, kLeastPerCityLevel = 1000, kSteps = 10;
constexpr float kSliderY = 60, kKnobLeft = 120, kTravel = 257, kEmptyBar = 65, kFullBar = 371;
// Starts behind the affairs: tags 0 to 3 are cards and 4 to 6 are buttons, which menuCallback
// relies on.
enum Action { kMinus = kAffairs, kPlus, kContribute };

std::string affairName(int affair) { return gameText(strf("politics.typename%d", affair)); }

// The four affairs of the country, to which everybody may give money.
class CCCountryPolitics : public CCPoliticsDialog {
  using Self = CCCountryPolitics;

 public:
  CCCountryPolitics() : CCPoliticsDialog(kAffairsPage) {
    picture(this, "UI/a/a391.png", {400, 222});
    title_ = label(this, "", {30, 152}, 18, kPaleYellow, kBottomLeft);
    prompt_ = textBlock(this, "", {80, 123}, 18, kWhite, {650, 0, Align::Left}, kBottomLeft);
    for (int affair = 0; affair < kAffairs; ++affair) addAffair(affair);
    // Needs the cards, the title and the prompt made above.
    choose(0);
    addSelector();
    resetAmount();
    send(Packet_C2S_LoadAffairs(), kAffairsAnswer);
  }

  void cheakRes(float) {
    const u32 answer = take(this, {kContributedAnswer, kAffairsAnswer}, {.any = true});
    if (answer) updataInfo();
    if (answer != kContributedAnswer) return;  // what he has chosen meanwhile stays
    resetAmount();
    say(gameText("politics.devotegainfeat") + std::to_string(GlobelValue::politicsGainFeat), kToastGreen);
  }

  void updataInfo() {
    // In the order of the affair numbers, which also index names_ and totals_.
    const i64 totals[kAffairs] = {GlobelValue::politicsSecurity, GlobelValue::politicsWater, GlobelValue::politicsCast,
                                  GlobelValue::politicsFete};
    for (int affair = 0; affair < kAffairs; ++affair) {
      names_[affair]->setColour(affair == GlobelValue::politicsDoubleId ? kRed : kPaleYellow);
      totals_[affair]->setText(std::to_string(totals[affair]));
    }
  }

  void menuCallback(Object* sender) {
    const int tag = static_cast<Node*>(sender)->tag();
    if (tag < kAffairs) return choose(tag);
    if (tag == kContribute) return contribute();
    // While a finger holds the knob the buttons do nothing, as the next move would overwrite their
    // change.
    if (grabbed_) return;
    const int sign = tag == kPlus ? 1 : -1;
    // Whole silver, rounded down: with 95 a step is 9.
    const i64 step = money() / kSteps;
    // When less than a step is left, goes exactly to the end. With 95 silver and 90 chosen, plus
    // gives 95; with 5 chosen, minus gives 0.
    if (step > (tag == kPlus ? money() - choice_.amount : choice_.amount)) return setChoice(endOfSlider(tag == kPlus));
    setChoice({choice_.amount + sign * step, std::clamp(choice_.share + float(sign) / kSteps, 0.f, 1.f)});
  }

  bool onTouchBegan(const Touch& touch) override {
    // Remembers the choice at the start, because onTouchMoved measures the whole way from there
    // and not from the last move.
    if (knob_->containsWorldPoint(touch.location)) grabbed_ = Grab{touch.id, choice_};
    return CCPoliticsDialog::onTouchBegan(touch);
  }

  void onTouchMoved(const Touch& touch) override {
    if (!grabbed_ || grabbed_->finger != touch.id) return;
    // The finger's way as a part of the knob's way: 64.25 points of 257 are a quarter. From 500 of
    // 1000 silver at the middle, that gives 750 at three quarters.
    const float moved = inDesignPoints(touch.location - touch.start).x / kTravel, share = grabbed_->from.share + moved;
    if (share <= 0 || share >= 1) return setChoice(endOfSlider(share >= 1));
    const i64 from = grabbed_->from.amount;
    // The limits keep the amount between 0 and the present silver, even if the silver has changed
    // during the drag.
    setChoice({from + std::clamp(i64(double(money()) * moved), -from, money() - from), share});
  }

  void onTouchEnded(const Touch& touch) override {
    // Another finger that is lifted must not let go of the knob.
    if (grabbed_ && grabbed_->finger == touch.id) grabbed_.reset();
  }
  void onTouchCancelled(const Touch& touch) override { onTouchEnded(touch); }

 private:
  // The amount is what will be sent, in whole silver; the share only places the knob and the bar.
  struct Choice {
    i64 amount = 0;
    float share = 0;  // of the knob's way
  };
  struct Grab {
    int finger;
    Choice from;
  };

  void addAffair(int affair) {
    MenuItem* card = button(
        menu, {.looks = {"c234_1.png", "c234_1.png", "c234_2.png"}, .at = {112 + 190 * affair, 285}, .tag = affair},
        {this, &Self::menuCallback});
    picture(card, strf("d762_%d.png", affair + 1), card->contentSize().centre() + Vec{0, 13});
    cards_.push_back(card);
    names_[affair] = label(card, affairName(affair), {54, 30}, 17, kPaleYellow);
    totals_[affair] = figureLabel(card, "0", {130, 30});
  }

  void addSelector() {
    const Sprite* track = picture(this, "b09.png", {248, kSliderY});
    // Fixed at the left edge of the track, so that it fills to the right as setChoice shows more
    // of it.
    bar_ = picture(this, "b10.png", {track->boundingBox().origin().x, kSliderY}, kLeft);
    iconButton(menu, "c63", "d386.png", {55, kSliderY}, kMinus, {this, &Self::menuCallback});
    iconButton(menu, "c63", "d388.png", {442, kSliderY}, kPlus, {this, &Self::menuCallback});
    knob_ = picture(this, "c63_1.png", {kKnobLeft, kSliderY});
    picture(knob_, "d387.png", knob_->contentSize().centre());

    Sprite* box = picture(this, "UI/a/a202.png", {575, kSliderY});
    label(box, "politics.contribution", box->contentSize().centre() - Vec{55, 0}, 18);
    amountLabel_ = figureLabel(box, "0", {125, box->height() / 2});
    button(menu, {"c58", "politics.devote", {730, kSliderY}, kContribute}, {this, &Self::menuCallback});
  }

  void choose(int affair) {
    affair_ = chooseOne(cards_, affair_, affair);
    title_->setText(affairName(affair));
    prompt_->setText(gameText(strf("politics.prompt%d", affair)));
  }

  // Never below 0, because std::clamp in onTouchMoved needs its lower limit not to exceed the
  // upper one.
  static i64 money() { return std::max<i64>(player::silver(), 0); }
  Choice endOfSlider(bool right) const { return right ? Choice{money(), 1} : Choice{}; }

  // The only place that writes choice_. At half way the knob stands at 120 + 128.5 = 248.5 and the
  // bar shows 218 points.
  void setChoice(Choice choice) {
    choice_ = choice;
    knob_->setX(kKnobLeft + choice.share * kTravel);
    bar_->showLeftPart({std::lerp(kEmptyBar, kFullBar, choice.share), bar_->height()});
    amountLabel_->setText(std::to_string(choice.amount));
  }

  void resetAmount() {
    // Without this, a finger still on the knob would bring back the old amount with its next move.
    grabbed_.reset();
    setChoice({});
  }

  void contribute() {
    // The least gift grows with the city: level 5 has to give 5000.
    const int least = player::cityLevel() * kLeastPerCityLevel;
    if (choice_.amount < least) return say(gameText("politics.lackdevote") + std::to_string(least));
    if (choice_.amount > player::silver()) {  // part of it has been spent or taken meanwhile
      resetAmount();
      // Nothing is sent in this case. The slider shows all that is left, and the player has to
      // press again to agree to the new amount.
      return setChoice(endOfSlider(true));
    }
    send(Packet_C2S_ContributeAffairs::of(affair_, choice_.amount), kContributedAnswer);
  }

  void send(const Packet& request, u32 answer) { ask(this, request, {answer}, &Self::cheakRes); }

  std::vector<MenuItem*> cards_;
  std::array<Label*, kAffairs> names_;
  std::array<BitmapLabel*, kAffairs> totals_;
  Label *title_, *prompt_;
  Sprite *bar_, *knob_;
  BitmapLabel* amountLabel_;
  int affair_ = 0;
  Choice choice_;
  // Empty while no finger holds the knob.
  std::optional<Grab> grabbed_;
};

const Door kDoor = door<CCCountryPolitics>("CCCountryPolitics");

}  // namespace
}  // namespace country
