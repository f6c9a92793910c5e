#include "activity/festival/festival_gifts.h"
#include "activity/list/days_left.h"
#include "protocol/festival.h"
#include "protocol/requests/activities.h"
#include "state/answers.h"
#include "state/globel_value.h"
#include "ui/dialog/window_bases.h"

namespace activity {
namespace {

using namespace Protocol;

constexpr const char* kBonusNames[] = {"festival.collectionUp", "festival.trainUp", "festival.battleUp",
                                       "festival.orderUp"};
constexpr int kWordsZ = 15;

constexpr Piece kLayout[] = {
    picture("UI/a/a371.png", {400, 322}).atZ(1),
    picture("UI/a/a372.png", {205, 108}).atZ(2),
    picture("UI/a/a372.png", {596, 108}).atZ(3),
    picture("d717.png", {205, 180}).atZ(6),
    picture("d717.png", {596, 180}).atZ(12),
    label("festival.notice", {596, 100}, 16, kCream).boxed(300, 0, Align::Left).atZ(11),
    label("festival.clear", {596, 50}, 16, {255, 36, 36}).atZ(12),
};

std::string bonusText(double rate) {
  return rate < 1 ? std::to_string(std::lround(rate * 100)) + "%"
                  : std::to_string(int(std::min(rate, 1e9))) + gameText("festival.count");
}

}  // namespace

// The festival's tab: what earns more meanwhile, and the gifts that its points have brought.
class CCFetisvalDialog : public CCDialogBase1 {
 public:
  CCFetisvalDialog() {
    addPieces(this, kLayout);
    FestivalStanding::addRow(standing_.gifts, this, "festival.currGift", {40, 57}, 4);
    FestivalStanding::addRow(standing_.points, this, "festival.currPoint", {40, 87}, 5);
    button(addMenuTo(this, 30), {{"c47_1.png", "c47_2.png", "c47_3.png"}, "festival.get", {315, 60}, kNoTag, 16},
           {this, &CCFetisvalDialog::menuGetCallBack})
        ->enableWhile({this, hasFestivalGift});
    const DaysLeftLine::Look look{{536, 180}, {656, 179}, 21, "festival.remainTime", "festival.day"};
    add(make<DaysLeftLine>(look, festivalSecondsLeft), {}, kWordsZ);
    bonuses_ = add(make<Node>(), {}, kWordsZ);
    notices_ = add(make<CCNoticeLayer>(), {}, 50);

    Answers::clear(kFestivalGiftAnswer);  // of a gift that he opened before
    watchAnswers(this, {kFestivalInfoAnswer, kFestivalGiftAnswer}, &CCFetisvalDialog::loadInfo, 0.1f);
    Packet_C2S_LoadFestivalInfo().send();
  }

  void loadInfo(float) {
    const u32 answer = take(this, {kFestivalInfoAnswer, kFestivalGiftAnswer}, {.any = true});
    if (answer == kFestivalInfoAnswer) showBonuses();
    if (answer == kFestivalGiftAnswer && !takeFestivalGift(notices_)) return;
    if (answer) standing_.show();
  }

 private:
  void showBonuses() {
    const auto& festival = GlobelValue::loadFestivalInfo;
    bonuses_->removeAllChildren();
    label(bonuses_, std::string(festival.festivalName), {205, 180}, 21, kPaleYellow);
    for (size_t kind = 0; kind < std::min(festival.bonuses.size(), std::size(kBonusNames)); ++kind) {
      if (!(festival.bonuses[kind] > 0)) continue;
      const float y = 148 - 20.f * kind;
      label(bonuses_, kBonusNames[kind], {40, y}, 16, kCream, kBottomLeft);
      label(bonuses_, bonusText(festival.bonuses[kind]), {250, y}, 16, {51, 255, 51}, kBottomLeft);
    }
  }

  void menuGetCallBack() { Packet_C2S_DrawFestivalGift().send(); }

  FestivalStanding standing_;
  Node* bonuses_;
  CCNoticeLayer* notices_;
};

static const Door kDoor = door<CCFetisvalDialog>("CCFetisvalDialog");

}  // namespace activity
