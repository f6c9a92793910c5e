#include "activity/list/days_left.h"

#include "ui/kit/countdown.h"
#include "ui/kit/figures.h"
#include "ui/kit/follow.h"

namespace activity {
namespace {

constexpr Colour kCyan{0, 255, 255};
constexpr i64 kDay = 86400;

}  // namespace

DaysLeftLine::DaysLeftLine(const Look& look, std::function<i64()> left) {
  follow(label(this, "", look.daysAt, look.size, kCyan),
         [look, left] { return gameText(look.before) + std::to_string(left() / kDay) + gameText(look.after); });
  TextNode* clock = figureLabel(this, "", look.clockAt);
  clock->setColour(kCyan);
  clock->setScale(1.2f);
  follow(clock, [left] { return shortClockText(left() % kDay); });
  showWhile({this, [left] { return left() > 0; }});
}

}  // namespace activity
