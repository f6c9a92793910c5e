#include "walk/moves.h"

#include <cxxabi.h>

#include <typeindex>

#include "engine/keyboard.h"
#include "engine/scroll_view.h"
#include "host/player/sight.h"
#include "support/tour_tools.h"
#include "ui/dialog/dialog_template.h"
#include "ui/items/item_popup.h"
#include "ui/items/resource_popup.h"
#include "ui/kit/kit.h"
#include "ui/widgets/text_input.h"

namespace walk {
namespace {

constexpr double kStep = 0.1, kMoment = 0.6, kLongestBlock = 12, kLongestLoading = 60, kLongWait = 40;
constexpr size_t kItemNameBytes = 40;
constexpr float kSmallestTarget = 30, kLargestTarget = 260, kSameSpot = 4;

const std::string& classOf(const Node* node) {
  static std::map<std::type_index, std::string> names;
  auto [entry, isNew] = names.try_emplace(typeid(*node));
  if (isNew) {
    char* name = abi::__cxa_demangle(typeid(*node).name(), nullptr, nullptr, nullptr);
    entry->second = name;
    std::free(name);
  }
  return entry->second;
}

std::string shortClassOf(const Node* node) {
  const std::string name = classOf(node).substr(0, classOf(node).find('<'));
  return name.substr(name.rfind(':') + 1);
}

// The window, page or panel that the node belongs to.
const Node* ownerOf(const Node* node) {
  const Node* owner = node->parent();
  while (owner->parent() && owner->parent()->parent() && classOf(owner).find("::") == std::string::npos) {
    owner = owner->parent();
  }
  return owner;
}

void addWords(const Node* node, std::string& words) {
  if (!node->visible()) return;
  if (auto* label = dynamic_cast<const TextNode*>(node)) words += label->text();
  for (const Node* child : node->children()) addWords(child, words);
}

// Without the figures, which change as the game goes on.
std::string wordsOn(const Node* node) {
  std::string words;
  addWords(node, words);
  std::erase_if(words, [](u8 c) { return c < ' ' || std::isdigit(c); });
  return words;
}

std::string pictureOn(const Node* node) {
  std::string picture = sight::pictureOf(node);
  for (const Node* child : node->children()) {
    if (picture.empty() && child->visible()) picture = pictureOn(child);
  }
  return picture.substr(picture.rfind('/') + 1);
}

// Counted in the content of a list, wherever that is scrolled to.
Vec placeIn(const Node* owner, const Node* node) {
  Vec place;
  for (; node != owner; node = node->parent()) {
    if (!dynamic_cast<const ScrollView*>(node->parent())) place = place + node->position();
  }
  return place;
}

// Its place, frame and speech change all the time: "npc_nwg_up_0004.png".
bool isAnimated(const std::string& picture) {
  const size_t number = picture.rfind('_') + 1;
  return picture.size() - number == std::strlen("0001.png") &&
         std::all_of(&picture[number], &picture[number] + 4, [](u8 c) { return std::isdigit(c); });
}

using Cards = std::vector<const Node*>;

Cards itemCards() {
  Cards cards;
  for (const Node* node : sight::everyNode()) {
    const bool isCard = dynamic_cast<const ItemInfoPanel*>(node) || dynamic_cast<const ResStorageItemInfoPanel*>(node);
    if (isCard && node->visibleWithAncestors() && !node->children().empty()) cards.push_back(node);
  }
  return cards;
}

// The buttons above and below an item's card do something else for each item.
std::string itemOf(const Node* button, const Cards& cards) {
  for (const Node* card : cards) {
    const Rect frame = card->children().front()->worldBox();
    const float x = button->worldBox().centre().x;
    if (x > frame.x && x < frame.right()) return wordsOn(card).substr(0, kItemNameBytes);
  }
  return "";
}

Move moveOn(Node* node, Move::Way way, const Cards& cards) {
  const Node* owner = ownerOf(node);
  const std::string words = wordsOn(node), picture = pictureOn(node);
  std::string kind = classOf(owner) + " " + picture + " " + words;
  const std::string& said = picture.empty() || words.size() > std::strlen("Lv") ? words : picture;
  if (auto* box = node->ancestor<FramedBox>()) kind += " " + wordsOn(box);
  if (way == Move::Button && isAnimated(picture)) {
    const std::string key = strf("%s figure %d", classOf(owner).c_str(), node->tag());
    return {way, key, key, strf("(figure %d)", node->tag()), node, key};
  }
  const Vec place = placeIn(owner, node) / 8;
  const std::string spot = strf(" %d %.0f,%.0f ", node->tag(), place.x, place.y) + itemOf(node, cards);
  return {way, kind, kind + spot, said, node, classOf(owner) + " " + words + spot};
}

bool keepsEveryTouch(Node* layer) {
  if (auto* dialog = dynamic_cast<DialogCore*>(layer)) return dialog->OnSwallowsTouches({1, 1});
  return dynamic_cast<ModalLayer*>(layer) || dynamic_cast<TouchBlocker*>(layer) || dynamic_cast<FramedBox*>(layer);
}

// What is offered touches after this layer gets none.
Node* topmostModal() {
  const std::vector<Node*> layers = tour::swallowingLayers();
  const auto modal = std::find_if(layers.begin(), layers.end(), keepsEveryTouch);
  return modal == layers.end() ? nullptr : *modal;
}

// Maps and boards find out by themselves which of their pictures was hit.
void addPictures(Node* node, std::vector<Move>& moves) {
  if (!node->visible() || dynamic_cast<Menu*>(node)) return;
  const Rect box = node->worldBox();
  const bool fitsAFinger =
      std::min(box.width, box.height) >= kSmallestTarget && std::max(box.width, box.height) <= kLargestTarget;
  if (fitsAFinger && !sight::pictureOf(node).empty()) {
    moves.push_back(moveOn(node, Move::Picture, {}));
    moves.back().key = moves.back().kind = classOf(ownerOf(node)) + " " + pictureOn(node);
    return;
  }
  for (Node* child : node->children()) addPictures(child, moves);
}

bool bringIntoSight(Robot& r, Node* node) {
  auto* view = node->ancestor<ScrollView>();
  if (!view || view->viewRect().contains(node->worldBox().centre())) return false;
  const Vec scale = view->toWorldTransform()(Vec{1, 1}) - view->toWorldTransform()(Vec{});
  const Vec way = view->viewRect().centre() - node->worldBox().centre();
  view->setContentOffset(view->restingOffset(view->contentOffset() + Vec{way.x / scale.x, way.y / scale.y}));
  r.frame();
  return true;
}

bool fillIn(Robot& r) {
  bool filled = false;
  for (Weak<TextFieldTTFDefaultTest> field : r.all<TextFieldTTFDefaultTest>()) {
    if (!field || !field->text().empty() || !field->visibleWithAncestors()) continue;
    const Vec at = field->toWorld(field->rect.centre());
    r.tapAt({at.x / screenScale().x, at.y / screenScale().y});
    if (field && keyboard::client() == field->field()) r.type(std::string(kEntry) + "\n");
    filled = true;
  }
  return filled;
}

bool tapButton(Robot& r, Weak<MenuItem> item) {
  if (sight::shown(item)) {
    r.press(sight::shownPart(item).centre());
    if (!item || item->isSelected()) return r.lift(), true;
    const auto buttons = r.buttons();
    if (std::none_of(buttons.begin(), buttons.end(), [](MenuItem* other) { return other->isSelected(); })) return false;
    touches().cancelAll();
  }
  // Far out on a map, or under a neighbour: a player would drag the map, and real pictures don't overlap.
  if (item) item->activate();
  r.frame();
  return true;
}

// The frame, the glow and the tick of what is chosen.
bool hasChoiceMark(const Node* node) {
  constexpr std::string_view kMarks[] = {"d473.png", "d385.png", "d1266.png", "d603.png"};
  if (!node->visible()) return false;
  return std::find(std::begin(kMarks), std::end(kMarks), sight::pictureOf(node)) != std::end(kMarks) ||
         std::any_of(node->children().begin(), node->children().end(), hasChoiceMark);
}

Vec lastTap;

void letTimePass(Robot& r, double seconds, std::set<std::string>& seen) {
  for (double passed = 0; passed < seconds && !director().ended(); passed += kMoment) {
    r.answered().run(kMoment, kStep);
    noteDoors(seen);
  }
}

}  // namespace

bool Move::isInList() const { return node && node->ancestor<ScrollView>(); }

bool Move::mayRest() const {
  auto* item = dynamic_cast<const MenuItem*>(node);
  return item && (said.empty() || item->isSelected() || !item->callback() || hasChoiceMark(item) ||
                  (item->worldBox().centre() - lastTap).length() < kSameSpot);
}

std::vector<Move> movesOnStage() {
  std::vector<Move> moves;
  if (director().ended()) return moves;
  const Node* modal = topmostModal();
  const Cards cards = itemCards();
  Node* front = nullptr;
  for (auto [owner, swallows] : touches().order()) {
    auto* node = dynamic_cast<Node*>(owner);
    if (!node || !node->parent() || !node->visibleWithAncestors()) continue;
    if (auto* menu = dynamic_cast<Menu*>(node)) {
      for (Node* child : menu->children()) {
        auto* item = dynamic_cast<MenuItem*>(child);
        if (item && menu->enabled() && item->enabled() && item->visible())
          moves.push_back(moveOn(item, Move::Button, cards));
      }
    } else if (classOf(node).find("::") != std::string::npos || node == modal) {
      if (!front) front = node;
      if (!dynamic_cast<ModalLayer*>(node) && !dynamic_cast<FramedBox*>(node)) addPictures(node, moves);
    }
    if (node == modal) break;
  }
  if (!front && !moves.empty()) front = director().runningScene();
  if (front) {
    moves.push_back({Move::Beside, classOf(front), classOf(front) + " beside", "(beside)"});
    moves.push_back({Move::Wait, classOf(front), classOf(front) + " wait", "(wait)"});
  }
  std::map<std::string, int> twins;
  for (Move& move : moves) {
    if (move.said.empty()) continue;
    if (const int twin = ++twins[move.said]; twin > 1) move.said += strf(" #%d", twin);
  }
  return moves;
}

void noteDoors(std::set<std::string>& seen) {
  for (const Door* door : catalogue::doors()) {
    if (catalogue::isOpen(door->name)) seen.insert(door->name);
  }
  // A window makes its own pop-ups without the catalogue.
  std::set<std::type_index> classes;
  for (const Node* node : sight::everyNode()) {
    if (!node->visibleWithAncestors() || !classes.insert(typeid(*node)).second) continue;
    if (const std::string name = shortClassOf(node); catalogue::find(name)) seen.insert(name);
  }
}

bool prepare(Robot& r, const Move& move) {
  const bool scrolled = move.node && bringIntoSight(r, move.node);
  return (move.way == Move::Button && fillIn(r)) || scrolled;
}

void standStill(Robot& r) {
  std::set<std::string> seen;
  r.frame().frame();
  letTimePass(r, kMoment, seen);
}

size_t lookOf(Robot& r) {
  std::string look = strf("%zu %zu", r.sentBytes().size(), r.java().calls().size());
  if (director().ended()) return std::hash<std::string>()(look + " ended");
  for (const Node* node : sight::everyNode()) {
    const auto [red, green, blue] = node->colour();
    look += strf(" %d,%d,%d,%d,%.0f", red, green, blue, node->opacity(), node->rotation());
  }
  return std::hash<std::string>()(look + r.describe());
}

bool play(Robot& r, const Move& move, std::set<std::string>& seen) {
  const Weak<Node> node = move.node;
  prepare(r, move);
  if (node) lastTap = node->worldBox().centre();
  switch (move.way) {
    case Move::Button:
      if (!node || !tapButton(r, static_cast<MenuItem*>(node.get()))) return false;
      break;
    case Move::Picture:
      if (!node || !sight::shown(node)) return false;
      r.tap(node.get());
      break;
    case Move::Beside: r.tapAt({5, 240}); break;
    case Move::Wait: letTimePass(r, kLongWait, seen); break;
  }
  noteDoors(seen);
  letTimePass(r, kMoment, seen);
  const auto isBlocked = [] {
    return director().switching() || dynamic_cast<TouchBlocker*>(topmostModal()) || movesOnStage().empty();
  };
  if (!r.loggedIn()) (void)r.until([&] { return director().ended() || !isBlocked(); }, kLongestLoading);
  for (double waited = 0; waited < kLongestBlock && !director().ended() && isBlocked(); waited += kMoment) {
    letTimePass(r, kMoment, seen);
  }
  if (!director().ended()) director().draw();
  return true;
}

}  // namespace walk
