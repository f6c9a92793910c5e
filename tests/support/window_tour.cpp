#include "support/window_tour.h"

#include "ui/dialog/tabs.h"
#include "ui/kit/kit.h"
#include "ui/old_kit/form.h"

namespace {

constexpr double kMoment = 0.3, kLongestShow = 35, kCoarseStep = 0.1;
constexpr size_t kMostLaterButtons = 24;

bool showsSomething(const Node* node) {
  if (!node->visible()) return false;
  const bool isContent = !dynamic_cast<const Layer*>(node) && !dynamic_cast<const MenuItem*>(node);
  if (isContent && node->width() > 0) return true;
  return std::any_of(node->children().begin(), node->children().end(), showsSomething);
}

bool isWithin(const Node* node, const Node* root) { return node && (node == root || isWithin(node->parent(), root)); }

// The layers that keep touches from what lies below them.
std::vector<Node*> swallowingLayers() {
  std::vector<Node*> layers;
  for (auto [owner, swallows] : touches().order()) {
    auto* node = dynamic_cast<Node*>(owner);
    if (swallows && node && !dynamic_cast<Menu*>(node) && node->visibleWithAncestors()) layers.push_back(node);
  }
  return layers;
}

// Tells a button again after its window has been rebuilt or opened anew.
std::string signatureOf(const MenuItem* item) {
  const Label* caption = captionOf(item);
  return strf("tag %d at %.0f,%.0f \"%s\"", item->tag(), item->position().x, item->position().y,
              caption ? caption->text().c_str() : "");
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
    clearStage();
    const int nodesBefore = Node::liveCount();
    if (!open()) return;
    EXPECT_TRUE(showedAtFirst_ || (window_ && showsSomething(window_))) << "it shows nothing";
    r_.snapshot(stop_.testName());

    const bool needsWayOut = isModal();
    const bool isKitForm = dynamic_cast<KitForm*>(window_.get());
    if (!(isKitForm ? tapEveryKitButton() : tapEveryButton()) && needsWayOut) {
      EXPECT_TRUE(leavesOtherwise()) << "no way out:\n" << r_.describe();
    }
    clearStage();
    EXPECT_EQ(Node::liveCount(), nodesBefore) << "nodes have outlived their scene";
  }

 private:
  void clearStage() {
    if (director().ended()) director().start(nullptr);
    CCProgress::closeProgress();
    director().replaceAllScenes(make<Scene>());
    r_.settle().frame().frame();
  }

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
    clearStage();
    r_.forgetSent();
    if (stop_.tour.prepare) stop_.tour.prepare(r_, stop_.window);
    const int menuId = menuIdOfWindow(stop_.window);
    window_ = menuId ? openTab(menuId, door_.exampleOpening()) : openWindow(stop_.window, door_.exampleOpening());
    if (!window_) {
      ADD_FAILURE() << "it did not open";
      return false;
    }
    // A window that fills a scene and moves on by itself is judged by what it showed first.
    r_.frame();
    showedAtFirst_ = window_ && showsSomething(window_);
    letItAct();
    const auto reachable = r_.buttons();
    buttons_.assign(reachable.begin(), reachable.end());
    const auto layers = swallowingLayers();
    layersAtFirst_.assign(layers.begin(), layers.end());
    return true;
  }

  bool hasLeft() const { return director().ended() || !window_ || !window_->onStage() || !window_->visible(); }

  bool isModal() const {
    const auto layers = swallowingLayers();
    return !door_.scene && std::any_of(layers.begin(), layers.end(), [&](Node* n) { return isWithin(n, window_); });
  }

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
    if (comesAfterItsOwnWindow(item)) {
      r_.press(r_.placeOf(item));
      EXPECT_TRUE(!item || item->isSelected()) << "its own window keeps the touch from this button";
      r_.lift();
    } else if (item->ancestor<Menu>()->itemAt(item->worldBox().centre()) != item) {
      item->activate();  // under a neighbour: stand-in pictures may overlap where the real ones don't
      r_.frame();
    } else {
      r_.tap(item.get());
    }
    confirmBox();
    letItAct();
    confirmBox();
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

  void confirmBox() {
    auto* box = r_.find<FramedBox>();
    if (!box || box == window_) return;
    for (MenuItem* item : r_.buttons()) {
      if (item->tag() != FramedBox::kOkTag || !isWithin(item, box)) continue;
      r_.tap(item).frame();
      return;
    }
  }

  // By the back key, a tap beside its buttons, or with time.
  bool leavesOtherwise() {
    if (!open()) return false;
    r_.back();
    confirmBox();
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
    if (tour.except && std::string_view(door->file).find(tour.except) != std::string_view::npos) continue;
    for (Size size : {kDesignSize, Size{1280, 720}}) stops.push_back({door->name, size, tour});
  }
  return stops;
}

std::string TourStop::testName() const {
  std::string name = strf("%s_%d", window.c_str(), int(size.width));
  std::replace_if(
      name.begin(), name.end(), [](char c) { return !std::isalnum(u8(c)); }, '_');
  return name;
}

void TourStop::visit() const { Visit(*this).run(); }

void PrintTo(const TourStop& stop, std::ostream* out) { *out << stop.testName(); }
