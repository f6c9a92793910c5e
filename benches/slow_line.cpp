// While the answer to an order is out, no button gives the next one. On a good line he must not feel that.

#include "bench.h"
#include "support/in_a_copy.h"
#include "support/tour_tools.h"
#include "ui/kit/kit.h"

namespace {

constexpr double kLine = 0.05, kFrame = 1.0 / 60, kLongest = 6;
constexpr size_t kMostButtons = 40, kSlowestShown = 5;

bool buttonsAreDead() {
  static const auto& any = *new Ref<MenuItem>(make<MenuItem>());
  return Menu::isDead(*any);
}

// Each answer comes that long after its request, and one a frame.
class SlowLine {
 public:
  explicit SlowLine(Robot& r) : r_(r) { r.serveByHand(); }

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

// How long the buttons are dead after this one was tapped and its question confirmed; 0 if it orders nothing.
double deadAfter(Robot& r, Node* window, MenuItem* item) {
  r.forgetSent();
  SlowLine line(r);
  tour::tapButton(r, item);
  for (int box = 0; box < 2 && !buttonsAreDead() && !director().ended(); ++box) tour::confirmBox(r, window);
  double seconds = 0;
  for (; buttonsAreDead() && !director().ended() && seconds < kLongest; seconds += kFrame) line.frame();
  return seconds;
}

// "seconds window: button" for each order that the window's buttons give.
std::string ordersOf(Robot& r, const Door& door) {
  const Weak<Node> window = tour::openAt({door.name}, r);
  r.answered();
  std::string orders;
  const size_t count = std::min(kMostButtons, tour::buttonsInReach(window).size());
  for (size_t i = 0; i < count && !tour::hasLeft(window); ++i) {
    orders += inACopy(r, [&] {
                MenuItem* item = tour::buttonsInReach(window)[i];
                const std::string name = tour::signatureOf(item);
                const double seconds = deadAfter(r, window, item);
                return seconds > 0 ? strf("%.3f %s: ", seconds, door.name) + name + "\n" : "";
              }).value_or("");
  }
  return orders;
}

}  // namespace

BENCH(slow_line) {
  Robot r({.window = kDesignSize});
  r.logIn();
  tour::clearStage(r);
  std::vector<std::pair<double, std::string>> orders;
  for (const Door* door : catalogue::doors()) {
    if (tour::isOutsideTheGame(*door)) continue;
    std::istringstream lines(inACopy(r, [&] { return ordersOf(r, *door); }).value_or(""));
    double seconds = 0;
    for (std::string button; lines >> seconds && std::getline(lines, button);) orders.emplace_back(seconds, button);
  }
  std::sort(orders.begin(), orders.end());
  if (orders.empty()) return bench::value("no button gives an order", 1, "", 0.5);
  const auto longestOf = [&](double share) { return orders[size_t((orders.size() - 1) * share)].first * 1e3; };
  bench::value("orders on a line of 50 ms", orders.size(), "");
  bench::value("buttons are dead after half of them, at most", longestOf(0.5), "ms");
  bench::value("after 95 of 100", longestOf(0.95), "ms", 100);
  for (size_t i = 0; i < std::min(kSlowestShown, orders.size()); ++i) {
    const auto& [seconds, button] = orders[orders.size() - 1 - i];
    bench::value(button.c_str(), seconds * 1e3, "ms");
  }
}
