#include "ui/kit/countdown.h"

#include "config/texts.h"
#include "engine/label.h"
#include "platform/clock.h"
#include "platform/log.h"
#include "protocol/keep_alive.h"
#include "state/store/arena.h"
#include "state/store/session.h"

namespace {

constexpr const char* kTimer = "countdown";
constexpr u32 kSecondsMask = 0x7fffffff;

std::string withHourDigits(int digits, i64 seconds) {
  seconds = std::max<i64>(seconds, 0);
  return strf("%0*lld:%02d:%02d", digits, (long long)seconds / 3600, int(seconds / 60 % 60), int(seconds % 60));
}

}  // namespace

i64 now(Clock clock) {
  if (clock == Clock::KeepAlive) return SessionStore::s_keepActive.serverTime;
  if (clock == Clock::Arena) return clocks::now() + ArenaStore::s_athleticsFixServerTimeDelta;
  return clocks::now() + (clock == Clock::Server ? SessionStore::s_serverTimeDeltaT : 0);
}

i64 Stamped::left(i64 now, bool floor0) const {
  i64 seconds = i64(secs & kSecondsMask) - (now - at);
  return floor0 ? std::max<i64>(seconds, 0) : seconds;
}

std::string clockText(i64 seconds) { return withHourDigits(2, seconds); }
std::string shortClockText(i64 seconds) { return withHourDigits(1, seconds); }
std::string spanText(std::string_view key, i64 seconds) {
  return gameText(key, seconds / 86400, seconds / 3600 % 24, seconds / 60 % 60, seconds % 60);
}

void countdown(TextNode* label, std::function<i64()> left, TimeFormat format, std::function<void()> atZero,
               float every) {
  auto show = [=] {
    i64 seconds = std::max<i64>(left(), 0);
    label->setText(format(seconds));
    return seconds;
  };
  show();
  stopCountdown(label);
  label->schedule(kTimer, every, [show, atZero, ended = std::make_shared<bool>()](float) {
    bool over = show() == 0;
    if (!std::exchange(*ended, over) && over && atZero) atZero();
  });
}

void stopCountdown(TextNode* label) { label->unschedule(kTimer); }
