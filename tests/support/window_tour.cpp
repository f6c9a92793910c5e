#include "support/window_tour.h"

#include <regex>

#include "support/dress_check.h"
#include "support/hasty_tour.h"
#include "support/head_start.h"
#include "support/odd_tour.h"
#include "support/purse_check.h"
#include "support/tour_tools.h"
#include "ui/kit/kit.h"
#include "ui/old_kit/form.h"
#include "ui/widgets/text_input.h"

using namespace tour;

namespace {

constexpr double kMoment = 0.3, kLongestShow = 35, kCoarseStep = 0.1;
constexpr size_t kMostLaterButtons = 24;

bool showsSomething(const Node* node) {
  if (!node->visible()) return false;
  const bool isContent = !dynamic_cast<const Layer*>(node) && !dynamic_cast<const MenuItem*>(node);
  if (isContent && node->width() > 0) return true;
  return std::any_of(node->children().begin(), node->children().end(), showsSomething);
}

// Whether a layer round the button is asked for touches before the button's menu, and may keep them.
bool comesAfterItsOwnWindow(const MenuItem* item) {
  for (auto [owner, swallows] : touches().order()) {
    auto* node = dynamic_cast<Node*>(owner);
    if (node == item->parent()) break;
    if (swallows && node && isWithin(item, node)) return true;
  }
  return false;
}

class Visit {
 public:
  explicit Visit(const TourStop& stop) : stop_(stop), door_(*catalogue::find(stop.window)), r_({.window = stop.size}) {}

  void run() {
    if (stop_.tour.veteran) r_.logIn();
    clearStage(r_);
    makeLastingNodes();
    const int nodesBefore = Node::liveCount();
    if (!open()) return;
    EXPECT_TRUE(!stop_.tour.drawn || showedAtFirst_ || (window_ && showsSomething(window_))) << "it shows nothing";
    r_.snapshot(stop_.testName());

    const bool needsWayOut = isModal();
    const bool isKitForm = dynamic_cast<KitForm*>(window_.get());
    if (!(isKitForm ? tapEveryKitButton() : tapEveryButton()) && needsWayOut) {
      EXPECT_TRUE(leavesOtherwise()) << "no way out:\n" << r_.describe();
    }
    if (stop_.size == kDesignSize) dress_.report();
    clearStage(r_);
    EXPECT_EQ(Node::liveCount(), nodesBefore) << "nodes have outlived their scene";
  }

 private:
  // Lets the window react and the server answer. A waiting layer that is still up would time out.
  void letItAct() {
    r_.run(kMoment);
    if (r_.loggedIn()) r_.answered();
    if (stop_.tour.serve) {
      stop_.tour.serve(r_, stop_.window);
      r_.forgetSent().run(kMoment);
    }
    if (director().ended()) return;
    r_.settle();
    if (r_.waiting()) CCProgress::closeProgress();
  }

  bool open() {
    clearStage(r_);
    r_.forgetSent();
    dress_.beforeOpening();
    window_ = openAt(stop_, r_);
    if (!window_) {
      ADD_FAILURE() << "it did not open";
      return false;
    }
    // A window that fills a scene and moves on by itself is judged by what it showed first.
    r_.frame();
    showedAtFirst_ = window_ && showsSomething(window_);
    letItAct();
    dress_.opened(window_);
    const auto reachable = r_.buttons();
    buttons_.assign(reachable.begin(), reachable.end());
    const auto layers = swallowingLayers();
    layersAtFirst_.assign(layers.begin(), layers.end());
    return true;
  }

  bool hasLeft() const { return tour::hasLeft(window_); }

  bool isModal() const { return !door_.scene && takesTouches(window_); }

  bool isCovered() const {
    const auto layers = swallowingLayers();
    return std::any_of(layers.begin(), layers.end(), [&](Node* layer) {
      return std::find(layersAtFirst_.begin(), layersAtFirst_.end(), layer) == layersAtFirst_.end();
    });
  }

  bool canReach(size_t index) const {
    if (hasLeft() || index >= buttons_.size() || isCovered()) return false;
    const auto reachable = r_.buttons();
    return std::find(reachable.begin(), reachable.end(), buttons_[index].get()) != reachable.end();
  }

  // Whether one of them was a way out.
  bool tapEveryButton() {
    bool wayOut = hasLeft();
    for (MenuItem* item : r_.buttons()) known_.insert(signatureOf(item));
    for (size_t i = 0, count = buttons_.size(); i < count; ++i) {
      if (!canReach(i) && !(open() && canReach(i))) continue;
      wayOut |= tap(buttons_[i]);
      noteLaterButtons(i);
    }
    for (const auto& [opener, signature] : laterButtons_) {
      if (!findButton(signature) && open() && canReach(opener)) tap(buttons_[opener]);
      if (MenuItem* item = findButton(signature)) wayOut |= tap(item);
    }
    return wayOut;
  }

  // Whether the window has left.
  bool tap(Weak<MenuItem> item) {
    SCOPED_TRACE("button with " + signatureOf(item));
    purse_.beforeTap();
    if (comesAfterItsOwnWindow(item)) {
      r_.press(r_.placeOf(item));
      EXPECT_TRUE(!item || item->isSelected()) << "its own window keeps the touch from this button";
      r_.lift();
    } else {
      tapButton(r_, item);
    }
    dress_.look();
    purse_.readBox(window_);
    confirmBox(r_, window_);
    letItAct();
    dress_.look();
    // A box that leads to another, or to a window that first asks for a text, says nothing of what is paid in the end.
    const bool asksForText = isCovered() && r_.find<TextFieldTTFDefaultTest>();
    if (!r_.asked() && !asksForText) purse_.judge();
    confirmBox(r_, window_);
    if (!director().ended()) director().draw();
    expectNoInvisibleLayer();
    return hasLeft();
  }

  // Those that a tap has brought up inside the window: on another page, in a folded row.
  void noteLaterButtons(size_t opener) {
    if (hasLeft() || isCovered()) return;
    for (MenuItem* item : r_.buttons()) {
      if (laterButtons_.size() == kMostLaterButtons) return;
      if (!isWithin(item, window_) || !known_.insert(signatureOf(item)).second) continue;
      laterButtons_.emplace_back(opener, signatureOf(item));
    }
  }

  MenuItem* findButton(const std::string& signature) const {
    if (hasLeft() || isCovered()) return nullptr;
    for (MenuItem* item : r_.buttons()) {
      if (signatureOf(item) == signature) return item;
    }
    return nullptr;
  }

  // The buttons of the older forms are in no menu.
  bool tapEveryKitButton() {
    bool wayOut = false;
    for (Vec place : static_cast<KitForm&>(*window_).buttonPlaces()) {
      open();
      r_.tapAt(place);
      letItAct();
      wayOut |= hasLeft();
    }
    return wayOut;
  }

  // By the back key, a tap beside its buttons, or with time.
  bool leavesOtherwise() {
    if (!open()) return false;
    r_.back();
    confirmBox(r_, window_);
    for (Vec at : {Vec{5, 5}, kScreenCentre}) {
      if (!hasLeft()) r_.tapAt(at).run(kMoment);
    }
    for (double waited = 0; waited < kLongestShow && !hasLeft(); ++waited) r_.run(1, kCoarseStep);
    return hasLeft();
  }

  void expectNoInvisibleLayer() {
    if (director().ended()) return;
    for (Node* layer : swallowingLayers()) {
      // While its window is there, a blocker may be waiting for an answer.
      const bool mayWait = dynamic_cast<TouchBlocker*>(layer) && !hasLeft();
      if (layer->parent() != r_.scene() || mayWait || showsSomething(layer)) continue;
      ADD_FAILURE() << "an invisible layer takes the touches:\n" << r_.describe();
    }
  }

  const TourStop& stop_;
  const Door& door_;
  Robot r_;
  DressCheck dress_{r_, door_};
  PurseCheck purse_{r_, stop_.window};
  Weak<Node> window_;
  std::vector<Weak<MenuItem>> buttons_;
  std::vector<Weak<Node>> layersAtFirst_;
  std::set<std::string> known_;                               // signatures
  std::vector<std::pair<size_t, std::string>> laterButtons_;  // each with the button that brings it up
  bool showedAtFirst_ = false;
};

}  // namespace

std::vector<TourStop> TourStop::inFolder(std::string_view folder, Tour tour) {
  std::vector<TourStop> stops;
  for (const Door* door : catalogue::doors()) {
    if (std::string_view(door->file).find(std::string(folder) + "/") == std::string_view::npos) continue;
    if (tour.except && std::regex_search(door->file, std::regex(tour.except))) continue;
    for (Size size : {kDesignSize, Size{1280, 720}}) stops.push_back({door->name, size, tour});
    stops.push_back({door->name, kDesignSize, tour, TourStop::Oddly});
    if (isOutsideTheGame(*door)) continue;
    stops.push_back({door->name, kDesignSize, tour, TourStop::Hastily});
    if (!tour.veteran) stops.back().tour.prepare = nullptr;  // it stands in for the login
  }
  for (const TourStop& stop : stops) {
    if (tour.veteran || stop.way == Hastily) headStart::want(stop.testName());
  }
  return stops;
}

std::string TourStop::testName() const {
  std::string name = window + (way == Oddly ? "_odd" : way == Hastily ? "_hasty" : strf("_%d", int(size.width)));
  std::replace_if(
      name.begin(), name.end(), [](char c) { return !std::isalnum(u8(c)); }, '_');
  return name;
}

void TourStop::visit() const {
  way == Oddly ? visitOddly(*this) : way == Hastily ? visitHastily(*this) : Visit(*this).run();
}

void PrintTo(const TourStop& stop, std::ostream* out) { *out << stop.testName(); }
