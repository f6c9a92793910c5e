#include "activity/festival/festival_page.h"

#include "activity/list/days_left.h"
#include "protocol/festival.h"
#include "protocol/requests/activities.h"
#include "state/globel_value.h"

namespace activity {
namespace {

using namespace Protocol;

constexpr Size kFrame{502, 217};

constexpr Piece kWords[] = {
    label("allactivity.happyfestival", {110, 205}, 18, kCream),
    label("allactivity.describetion1", {252, 165}, 13, {255, 255, 150}).boxed(497, 60, Align::Left),
    label("allactivity.describetion15", {330, 125}, 16, {255, 0, 0}),
};

// Prices are told as the percentage that is paid, all else as a factor.
i64 bonusPercent(size_t kind, double rate) {
  rate = std::min(rate, 1e9);
  return kind == 4 || kind == 5 ? 100 - i64(rate) : std::lround(rate * 100);
}

}  // namespace

FestivalActivityContent::FestivalActivityContent(CCNoticeLayer* notices) : notices_(notices) {
  Sprite* panel = picture(this, "UI/a/a518.png", {480, 222});
  picture(panel, "UI/a/a371_1.png", {255, 310});
  Sprite* frame = picture(panel, "UI/a/a519.png", {255, 110});
  frame->setContentSize(kFrame);
  addPieces(frame, kWords);
  FestivalStanding::addRow(standing_.points, frame, "allactivity.curintegrate", {310, 118});
  FestivalStanding::addRow(standing_.gifts, frame, "allactivity.giftnum", {310, 88});
  button(addMenuTo(frame),
         {{"c47_1.png", "c47_2.png", "c47_3.png"}, "allactivity.buttonlabel", kFrame.centre() + Vec{165, -75}},
         {this, &FestivalActivityContent::buttonCallback})
      ->enableWhile({this, hasFestivalGift});
  const DaysLeftLine::Look look{{kFrame.width / 2 + 45, 205}, {kFrame.width / 2 + 150, 205}, 18};
  frame->add(make<DaysLeftLine>(look, festivalSecondsLeft), {});
  bonuses_ = frame->add(make<Node>(), {});

  watchAnswers(this, {kFestivalInfoAnswer}, &FestivalActivityContent::loadInfo, 0.1f);
  Packet_C2S_LoadFestivalInfo().send();
}

void FestivalActivityContent::loadInfo(float) {
  if (!take(this, {kFestivalInfoAnswer})) return;
  standing_.show();
  showBonuses();
}

void FestivalActivityContent::showBonuses() {
  const auto& festival = GlobelValue::loadFestivalInfo;
  bonuses_->removeAllChildren();
  label(bonuses_, std::string(festival.festivalText), {0, 140}, 15, {197, 209, 23}, kLeft);
  int number = 0;
  for (size_t kind = 0; kind < festival.bonuses.size(); ++kind) {
    if (!(festival.bonuses[kind] > 0)) continue;
    const std::string line =
        gameText("allactivity.describetion" + std::to_string(kind + 4), bonusPercent(kind, festival.bonuses[kind]));
    label(bonuses_, std::to_string(number + 1) + line, {5, 120 - 15 * number}, 13, {32, 239, 76}, kLeft);
    ++number;
  }
}

void FestivalActivityContent::buttonCallback() {
  ask(this, Packet_C2S_DrawFestivalGift(), &FestivalActivityContent::waitGift, {.every = 0.1f, .layer = true});
}

void FestivalActivityContent::waitGift(float) {
  if (!take(this, {kFestivalGiftAnswer}) || !takeFestivalGift(notices_.get())) return;
  standing_.show();
  if (hasFestivalGift()) buttonCallback();
}

}  // namespace activity
