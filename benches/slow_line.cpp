// While the answer to an order is out, no button gives the next one. On a good line he must not feel that.

#include "bench.h"
#include "support/declared_requests.h"
#include "support/in_a_copy.h"
#include "support/tour_tools.h"
#include "ui/kit/kit.h"

namespace {

constexpr double kLine = 0.05, kFrame = 1.0 / 60, kLongest = 6;
constexpr double kMostMilliseconds = 100;
constexpr size_t kMostButtons = 40;

bool buttonsAreDead() {
  static const auto& any = *new Ref<MenuItem>(make<MenuItem>());
  return Menu::isDead(*any);
}

// Each answer comes that long after its request, and one a frame.
class SlowLine {
 public:
  explicit SlowLine(Robot& r) : r_(r) {}

  void frame() {
    const std::vector<std::string> requests = r_.sentBytes();
    r_.forgetSent();
    for (const std::string& request : requests) {
      for (const std::string& answer : r_.sampleAnswersTo(request)) onTheWay_.emplace_back(now_ + kLine, answer);
    }
    if (!onTheWay_.empty() && onTheWay_.front().first <= now_) {
      deliverBytes(onTheWay_.front().second);
      onTheWay_.pop_front();
    }
    r_.frame();
    now_ += kFrame;
  }

 private:
  Robot& r_;
  double now_ = 0;
  std::deque<std::pair<double, std::string>> onTheWay_;
};

// Taps on until a button has ordered something or changed the window: "seconds request" if it was an order.
Steps tapOn(Robot& r, const Node* window, const std::vector<std::string>& buttons, size_t from) {
  for (size_t i = from; i < buttons.size(); ++i) {
    MenuItem* item = tour::findButton(window, buttons[i]);
    if (!item && i > from) return {i, ""};
    if (!item) continue;
    const std::string before = tour::lookOf(window);
    r.forgetSent();
    tour::tapButton(r, item);
    for (int box = 0; box < 2 && !buttonsAreDead() && !director().ended(); ++box) tour::confirmBox(r, window);
    if (!buttonsAreDead() && tour::lookOf(window) == before) continue;
    std::string order;
    for (const std::string& request : r.sentBytes()) {
      if (declarationOf(request).isOrder) order = declarationOf(request).name;
    }
    SlowLine line(r);
    double seconds = 0;
    for (; buttonsAreDead() && !director().ended() && seconds < kLongest; seconds += kFrame) line.frame();
    return {i + 1, seconds > 0 ? strf("%.3f ", seconds) + order + "\n" : ""};
  }
  return {buttons.size(), ""};
}

// A line for each order that the window's buttons give.
std::string ordersOf(Robot& r, const Door& door) {
  const Weak<Node> window = tour::openAt({door.name}, r);
  r.answered();
  r.serveByHand();
  std::vector<std::string> buttons;
  for (MenuItem* item : tour::buttonsInReach(window)) {
    if (buttons.size() < kMostButtons) buttons.push_back(tour::signatureOf(item));
  }
  std::string orders;
  inCopies(
      r, buttons.size(), [&](size_t from) { return tapOn(r, window, buttons, from); },
      [&](size_t, const auto& said) { orders += said.value_or(""); });
  return orders;
}

}  // namespace

BENCH(slow_line) {
  Robot r({.window = kDesignSize});
  r.logIn();
  tour::clearStage(r);
  declarationOf("0000");  // reads them once for all copies
  std::vector<double> waits;
  std::map<std::string, std::vector<double>> slow;  // of each request
  for (const Door* door : catalogue::doors()) {
    if (tour::isOutsideTheGame(*door)) continue;
    std::istringstream lines(inACopy(r, [&] { return ordersOf(r, *door); }).value_or(""));
    double seconds = 0;
    for (std::string order; lines >> seconds && std::getline(lines, order);) {
      waits.push_back(seconds * 1e3);
      if (waits.back() > kMostMilliseconds) slow[order].push_back(waits.back());
    }
  }
  std::sort(waits.begin(), waits.end());
  bench::value("orders on a line of 50 ms", waits.size(), "");
  if (waits.empty()) return;
  bench::value("buttons are dead after half of them, at most", waits[(waits.size() - 1) / 2], "ms");
  bench::value("after 95 of 100", waits[(waits.size() - 1) * 95 / 100], "ms", kMostMilliseconds);
  for (const auto& [order, times] : slow) {
    bench::value(strf("  %zu after%s, at most", times.size(), order.c_str()).c_str(), std::ranges::max(times), "ms");
  }
}
