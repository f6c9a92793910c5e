#include "activity/list/days_left.h"

#include "ui/kit/countdown.h"
#include "ui/kit/figures.h"

namespace activity {
namespace {

constexpr Colour kCyan{0, 255, 255};
constexpr i64 kDay = 86400;

}  // namespace

DaysLeftLine::DaysLeftLine(const Look& look, std::function<i64()> left)
    : look_(look),
      left_(std::move(left)),
      days_(label(this, "", look.daysAt, look.size, kCyan)),
      clock_(figureLabel(this, "", look.clockAt)) {
  clock_->setColour(kCyan);
  clock_->setScale(1.2f);
  updateActivityTime(0);
  schedule(&DaysLeftLine::updateActivityTime, 0.1f);
}

void DaysLeftLine::updateActivityTime(float) {
  const i64 seconds = left_();
  setVisible(seconds > 0);
  if (seconds <= 0) return;
  days_->setText(gameText(look_.before) + std::to_string(seconds / kDay) + gameText(look_.after));
  clock_->setText(shortClockText(seconds % kDay));
}

}  // namespace activity
