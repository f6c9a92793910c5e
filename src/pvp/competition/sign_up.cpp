#include "pvp/competition/sign_up.h"

#include "platform/clock.h"
#include "state/player.h"
#include "ui/kit/countdown.h"

namespace pvp {
namespace {

constexpr int kVipForAutoSignUp = 10;

std::string levelBand(CompetitionType zone) {
  switch (zone) {
    case kLowZone: return "81-180";
    case kMiddleZone: return "181-250";
    case kHighZone: return "251-999";
    default: return "";
  }
}

void addStanding(Node* page) {
  const CompetitionMgr& state = competition();
  if (state.isLocal) {
    label(page, state.signedUp ? "multibattle.text21" : "multibattle.text29", {400, 40}, 16,
          state.signedUp ? kGreen : kRed);
    return;
  }
  constexpr Colour kGrey{200, 200, 200};
  const int first = state.signedUp ? 178 : 176;
  colouredLine(page,
               {{competitionText(first), kGrey},
                {levelBand(state.getPlayerType()), {200, 0, 0}},
                {competitionText(first + 1), kGrey}},
               {190, 40}, 14);
}

void addDay(Node* page, Vec at, const std::string& stage, const std::string& dateText, const std::string& timeText) {
  const auto date = TextTools::mySplit(dateText, '-'), time = TextTools::mySplit(timeText, ':');
  const std::tm today = clocks::local(now(Clock::KeepAlive));
  const bool isToday =
      date.size() == 3 && config::toInt(date[1]) == today.tm_mon + 1 && config::toInt(date[2]) == today.tm_mday;
  Sprite* cell = picture(page, isToday ? "UI/a/a1066_2.png" : "UI/a/a1066_1.png", at);
  label(cell, stage, {cell->width() / 2, 97}, 14, kSand);
  if (date.size() == 3) label(cell, gameText("worldfight.label.text82", date[1], date[2]), middleOf(cell), 14);
  if (time.size() == 3) label(cell, time[0] + ":" + time[1], {cell->width() / 2, 20}, 14, kLime);
}

}  // namespace

SignUpCards::SignUpCards(Callback<> signUp) : signUp_(std::move(signUp)) {
  picture(this, "UI/a/a1069.png", {}, kBottomLeft);
  for (int i = 0; i < std::ssize(kZones); ++i) {
    const bool own = kZones[i] == competition().getPlayerType();
    Sprite* card = picture(this, own ? "UI/a/a1068_2.png" : "UI/a/a1068_1.png", {180 + 220 * i, 220});
    label(card, competitionText(98 + i), {card->width() / 2, card->height() - 34}, 16, kDarkInk);
    label(card, competitionText(101), middleOf(card) + Vec{0, 35}, 18, kDarkInk);
    counts_.push_back(label(card, "0", middleOf(card) + Vec{0, 10}, 18, kDarkInk));
    if (own) addOwnParts(card);
  }
  refresh();
}

void SignUpCards::addOwnParts(Sprite* card) {
  const float middle = card->width() / 2;
  Menu* menu = addMenuTo(card, 1);
  button(menu, {.looks = "c48", .text = competitionText(32), .at = {middle, 85}, .colour = kSand},
         {this, [this] { signUp_(); }})
      ->showWhile({this, [] { return !competition().signedUp; }});
  picture(card, "d1216.png", {130, 100})->showWhile({this, [] { return competition().signedUp; }});
  picture(card, "d1218.png", {5, 190});
  if (player::accountVip() < kVipForAutoSignUp) return;
  MenuItem* box = button(menu, {.looks = "c206_1.png", .at = {middle - 50, 40}}, {this, [] { hub().sendMsg_1238(); }});
  box->setScale(0.7f);
  picture(box, "d603.png", middleOf(box), kCentre, 1)->showWhile({this, [] { return competition().autoSignUp; }});
  label(card, competitionText(180), {60, 40}, 16, {80, 80, 80}, kLeft);
  hub().sendMsg_1237();
}

void SignUpCards::refresh() {
  for (size_t i = 0; i < counts_.size(); ++i) counts_[i]->setText(std::to_string(competition().signupNums[i]));
}

Node* initGameSchedule(const Json::Value& schedule) {
  Node* page = make<Node>();
  addStanding(page);
  // A stage that is left out hands its name on to the next one that has a date.
  for (int place = 0, named = kSignUp; place < kSignUp; ++place) {
    const auto parts = TextTools::mySplit(jsonText(schedule, std::to_string(kSignUp - place)), ' ');
    if (parts.size() == 2)
      addDay(page, {175 + 150 * (place % 4), place < 4 ? 240 : 120}, stageName(named--), parts[0], parts[1]);
  }
  return page;
}

}  // namespace pvp
