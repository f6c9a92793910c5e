#include "support/hidden_buttons.h"

#include "host/player/sight.h"
#include "support/tour_tools.h"
#include "ui/dialog/waiting_layers.h"

namespace {

constexpr int kMostTried = 30;
constexpr float kSmallestCover = 60;
constexpr u8 kLeastSolid = 180;

class Screen {
 public:
  Screen() {
    for (const Node* node : sight::everyNode()) place_.emplace(node, place_.size());
    for (Node* layer : tour::swallowingLayers()) {
      if (place_.contains(layer)) layers_.push_back(layer);
    }
  }

  // The window that is drawn over all others.
  Node* top() const {
    const auto found = std::ranges::max_element(layers_, {}, [this](const Node* layer) { return place_.at(layer); });
    return found == layers_.end() ? nullptr : *found;
  }

  // The later window whose pictures hide the place from the button.
  Node* coverOf(const MenuItem* item, Vec at) const {
    for (Node* layer : layers_) {
      if (place_.at(layer) > place_.at(item) && !tour::isWithin(item, layer) && isSolidAt(layer, at)) return layer;
    }
    return nullptr;
  }

 private:
  static bool isSolidAt(const Node* node, Vec at) {
    if (!node->visible()) return false;
    const bool isPicture = !sight::pictureOf(node).empty() || dynamic_cast<const ColourLayer*>(node);
    const Rect box = isPicture && node->opacity() >= kLeastSolid ? sight::shownPart(node) : Rect{};
    if (std::min(box.width, box.height) > kSmallestCover && box.contains(at)) return true;
    return std::ranges::any_of(node->children(), [at](const Node* child) { return isSolidAt(child, at); });
  }

  std::map<const Node*, size_t> place_;
  std::vector<Node*> layers_;
};

struct Hidden {
  MenuItem* item;
  Vec at;
  std::string name;
};

// Those that are asked before the window that hides them.
std::vector<Hidden> hiddenButtons() {
  const Screen screen;
  std::vector<Hidden> found;
  for (MenuItem* item : sight::buttons()) {
    const Vec at = sight::shownPart(item).centre();
    const Node* cover = screen.coverOf(item, at);
    if (cover && tour::isAskedBefore(item, cover))
      found.push_back({item, at, std::string(typeid(*cover).name()) + " over " + tour::signatureOf(item)});
  }
  return found;
}

bool feelsAFinger(Robot& r, Weak<MenuItem> item, Vec at) {
  director().postTouches(TouchDispatcher::Phase::Began, {{0, {at.x, winSize().height - at.y}}});
  r.frame();
  const bool feels = item && item->isSelected();
  touches().cancelAll();
  return feels;
}

}  // namespace

std::string hiddenButtonsThatFeel(Robot& r, const std::set<std::string>& known) {
  std::string told;
  std::set<std::string> tried = known;
  while (tried.size() < known.size() + kMostTried) {
    const auto all = hiddenButtons();  // anew, since the finger may have changed the screen
    const auto next = std::ranges::find_if(all, [&](const Hidden& each) { return tried.insert(each.name).second; });
    if (next == all.end()) break;
    if (feelsAFinger(r, next->item, next->at)) told += "  unseen, and feels a finger: " + next->name + "\n";
  }
  return told;
}

std::set<std::string> hiddenButtonsAskedFirst() {
  std::set<std::string> names;
  for (const Hidden& each : hiddenButtons()) names.insert(each.name);
  return names;
}

std::string deadButtonsOnTop(Robot& r) {
  const Screen screen;
  const Node* top = screen.top();
  if (!top || dynamic_cast<const TouchBlocker*>(top)) return "";
  const std::string name = typeid(*top).name();
  std::vector<Weak<MenuItem>> own;
  for (MenuItem* item : sight::buttons()) {
    const Vec at = sight::shownPart(item).centre();
    const bool isClear = item->ancestor<Menu>()->itemAt(at) == item && !screen.coverOf(item, at);
    if (isClear && tour::isWithin(item, top)) own.push_back(item);
  }
  const auto isDead = [&r](Weak<MenuItem>& item) {
    return item && !feelsAFinger(r, item, sight::shownPart(item).centre());
  };
  return !own.empty() && std::ranges::all_of(own, isDead) ? "  on top, and all its buttons are dead: " + name + "\n"
                                                          : "";
}
