#include "support/window_tour.h"

#include "ui/dialog/tabs.h"
#include "ui/kit/kit.h"
#include "ui/old_kit/form.h"

namespace {

constexpr double kMoment = 0.3, kLongestShow = 35, kCoarseStep = 0.1;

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

class Visit {
 public:
  explicit Visit(const TourStop& stop) : stop_(stop), door_(*catalogue::find(stop.window)), r_({.window = stop.size}) {}

  void run() {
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
    for (size_t i = 0, count = buttons_.size(); i < count; ++i) {
      if (!canReach(i) && !(open() && canReach(i))) continue;
      SCOPED_TRACE(strf("button %zu, tag %d", i, buttons_[i]->tag()));
      r_.tap(buttons_[i].get());
      confirmBox();
      letItAct();
      confirmBox();
      wayOut |= hasLeft();
      expectNoInvisibleLayer();
    }
    return wayOut;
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
