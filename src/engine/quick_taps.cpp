#include "engine/quick_taps.h"

#include "engine/director.h"
#include "engine/label.h"
#include "engine/menu.h"
#include "engine/scroll_view.h"
#include "engine/sprite.h"
#include "platform/clock.h"

namespace quickTaps {
namespace {

constexpr float kWobble = 1 / 48.f;  // of the screen's height; more is a drag
constexpr double kLongestTouch = 0.6, kAiming = 0.35;

using Look = std::multiset<std::string>;

struct {
  Vec at;
  double time = -kRest;       // when it had done what it does
  std::vector<Look> buttons;  // that it has found, or the quick ones before it
} lastTap;

struct {
  Touch touch;
  std::vector<Look> buttons;
  bool foundRest = false;
  std::optional<double> since;  // while it lies on the screen
} finger;

struct Newcomer {
  Weak<const Node> button;
  double since;
};
auto& newcomers = *new std::deque<Newcomer>;  // to the stage, in the last half second

bool isRecent(double now) { return now - lastTap.time < kRest; }

bool isNew(const MenuItem& item, double now) {
  return std::ranges::any_of(
      newcomers, [&](const Newcomer& each) { return each.button.get() == &item && now - each.since < kRest; });
}

std::string withoutFigures(std::string text) {
  std::erase_if(text, [](u8 letter) { return letter < 0x80 && !std::isalpha(letter); });
  return text;
}

// An animation shows another picture at each look, so the first one leaves out what moves.
void addLook(const Node& node, bool alsoMoving, Look& look) {
  std::string shown;
  if (auto* text = dynamic_cast<const TextNode*>(&node)) {
    shown = withoutFigures(text->text());
  } else if (alsoMoving || node.runningActions() == 0) {
    if (auto* sprite = dynamic_cast<const Sprite*>(&node)) shown = sprite->pictureName();
    if (auto* slice = dynamic_cast<const NineSlice*>(&node)) shown = slice->pictureName();
  }
  if (!shown.empty()) look.insert(std::move(shown));
  for (const Node* child : node.children()) addLook(*child, alsoMoving, look);
}

bool isLike(const Node* node, const Node* other) {
  return node != other && typeid(*node) == typeid(*other) && node->contentSize() == other->contentSize();
}

bool holdsMoreThanButtons(const Node& node) {
  if (dynamic_cast<const MenuItem*>(&node)) return false;
  if (dynamic_cast<const TextNode*>(&node) || dynamic_cast<const Sprite*>(&node)) return true;
  return std::any_of(node.children().begin(), node.children().end(), [](Node* c) { return holdsMoreThanButtons(*c); });
}

// One of several alike, which tells what the button on it is for.
const Node* rowOf(const MenuItem& item) {
  for (const Node* node = item.parent(); node && node->parent(); node = node->parent()) {
    if (dynamic_cast<const ScrollView*>(node->parent())) break;
    const auto& all = node->parent()->children();
    const bool hasTwin = std::any_of(all.begin(), all.end(), [node](Node* other) { return isLike(node, other); });
    if (hasTwin && holdsMoreThanButtons(*node)) return node;
  }
  return nullptr;
}

// What a list that has no nodes for its rows shows beside the button.
void addLine(const Node& node, const ScrollView& list, Vec middle, bool alsoMoving, Look& look) {
  const Rect box = node.worldBox();
  const bool beside =
      list.direction() == ScrollView::kHorizontal ? box.contains({middle.x, box.y}) : box.contains({box.x, middle.y});
  if (dynamic_cast<const MenuItem*>(&node)) return;
  if (dynamic_cast<const TextNode*>(&node) || dynamic_cast<const Sprite*>(&node)) {
    if (beside) addLook(node, alsoMoving, look);
    return;
  }
  for (const Node* child : node.children()) addLine(*child, list, middle, alsoMoving, look);
}

Look lookOf(const MenuItem& item, bool alsoMoving) {
  Look look{typeid(item).name(), std::to_string(item.tag())};
  if (const Node* row = rowOf(item)) {
    addLook(*row, alsoMoving, look);
    return look;
  }
  addLook(item, alsoMoving, look);
  if (const auto* list = item.ancestor<ScrollView>())
    addLine(*list->container(), *list, item.worldBox().centre(), alsoMoving, look);
  return look;
}

// Marks may have been added meanwhile.
bool isFamiliar(const MenuItem& item) {
  const Look now = lookOf(item, true);
  return std::any_of(lastTap.buttons.begin(), lastTap.buttons.end(), [&now](const Look& before) {
    return std::includes(now.begin(), now.end(), before.begin(), before.end());
  });
}

// A button beside the place of the last tap may have been there all the time.
bool restsAt(double time, const MenuItem& item) {
  return (isRecent(time) || isNew(item, time)) && item.containsWorldPoint(lastTap.at) && !isFamiliar(item);
}

}  // namespace

bool rests(const MenuItem& item) { return restsAt(clocks::steady(), item); }

void cameUp() {
  lastTap.buttons.clear();
  finger.buttons.clear();
  lastTap.time = clocks::steady();
}

bool isTouching() { return finger.since && clocks::steady() - *finger.since < kLongestTouch; }

double aimedAt() { return finger.since.value_or(clocks::steady()) - kAiming; }

void fingerDown(const Touch& touch) { finger = {touch, {}, false, touchedAt}; }

bool mayPress(const MenuItem& item) {
  if (restsAt(touchedAt, item)) return finger.foundRest = true, false;
  finger.buttons.push_back(lookOf(item, false));
  return true;
}

void fingerUp(const Touch& touch) {
  if (touch.id != finger.touch.id) return;
  finger.since.reset();
  if (finger.foundRest) return;
  // While the answer to a tap is out, its button may be dead or gone: the next tap finds nothing, and forgets nothing.
  if (!finger.buttons.empty() || !isRecent(touchedAt)) lastTap.buttons = std::move(finger.buttons);
  lastTap.at = touch.start;
  lastTap.time = (touch.location - touch.start).length() > kWobble * winSize().height ? -kRest : clocks::steady();
}

void entered(const Node& node) {
  if (!dynamic_cast<const MenuItem*>(&node)) return;
  const double now = clocks::steady();
  while (!newcomers.empty() && now - newcomers.front().since >= kRest) newcomers.pop_front();
  newcomers.push_back({&node, now});
}

}  // namespace quickTaps
