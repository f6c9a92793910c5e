/*
 * Opens windows on an empty stage, finds and taps their buttons, and tells what came of it. What a
 * player can reach follows from the order in which touches are offered: swallowingLayers reads it,
 * coverOf picks the layer that blocks the window, and buttonsInReach drops the buttons that are
 * asked after that layer. Buttons are told apart by signatures instead of pointers, because a
 * rebuilt window has new ones.
 */
#include "support/tour_tools.h"

#include "activity/wish_lantern/wish_data.h"
#include "config/xml_config.h"
#include "host/player/sight.h"
#include "host/server/lord.h"
#include "recharge/payment.h"
#include "state/activity_data.h"
#include "ui/dialog/dialog_template.h"
#include "ui/dialog/tabs.h"
#include "ui/entries/shortcuts.h"
#include "ui/kit/kit.h"

namespace tour {
namespace {

// Some panels leave the touches beside them to the window below.
bool isPanel(Node* layer) {
  auto* dialog = dynamic_cast<DialogCore*>(layer);
  return dialog && !dialog->OnSwallowsTouches({});
}

// The topmost layer beside the window that takes touches.
Node* coverOf(const Node* window) {
  for (Node* layer : swallowingLayers()) {
    if (layer != window && isPanel(layer)) continue;
    // Layers inside the window belong to it, unless they are a ModalLayer, which blocks the rest
    // of the window. Outside it, a layer that contains the window is no cover either.
    if (isWithin(layer, window) ? !dynamic_cast<ModalLayer*>(layer) : isWithin(window, layer)) continue;
    // A modal window that comes first has nothing above it that blocks it.
    return layer == window ? nullptr : layer;
  }
  return nullptr;
}

}  // namespace

// Climbs through the parents, so a node lies within itself, and null lies within nothing.
bool isWithin(const Node* node, const Node* root) { return node && (node == root || isWithin(node->parent(), root)); }

std::vector<Node*> swallowingLayers() {
  std::vector<Node*> layers;
  for (auto [owner, swallows] : touches().order()) {
    auto* node = dynamic_cast<Node*>(owner);
    // Menus are left out, since they take touches for their own buttons.
    if (swallows && node && !dynamic_cast<Menu*>(node) && node->visibleWithAncestors()) layers.push_back(node);
  }
  return layers;
}

bool takesTouches(const Node* window) {
  const auto layers = swallowingLayers();
  return std::any_of(layers.begin(), layers.end(), [&](Node* layer) { return isWithin(layer, window); });
}

bool hasLeft(const Node* window) { return director().ended() || !window || !window->onStage() || !window->visible(); }

bool isAskedBefore(const MenuItem* item, const Node* layer) {
  for (auto [owner, swallows] : touches().order()) {
    const auto* node = dynamic_cast<Node*>(owner);
    // Whichever of the two comes first in the order decides. If neither is in it, the loop ends
    // and the answer is no.
    if (node == item->parent() || node == layer) return node != layer;
  }
  return false;
}

std::vector<MenuItem*> buttonsInReach(const Node* window) {
  if (director().ended()) return {};
  std::vector<MenuItem*> items = sight::buttons();
  if (const Node* top = coverOf(window))
    std::erase_if(items, [&](MenuItem* item) { return !isAskedBefore(item, top); });
  return items;
}

// An item with tag 3 at 120.4,58.6 gives: tag 3 at 120,59 "OK". The place is relative to the
// parent, and two items that agree in all of this cannot be told apart.
std::string signatureOf(const MenuItem* item) {
  const Label* caption = captionOf(item);
  return strf("tag %d at %.0f,%.0f \"%s\"", item->tag(), item->position().x, item->position().y,
              caption ? caption->text().c_str() : "");
}

MenuItem* findButton(const Node* window, const std::string& signature) {
  for (MenuItem* item : buttonsInReach(window)) {
    if (signatureOf(item) == signature) return item;
  }
  return nullptr;
}

std::string lookOf(const Node* window) {
  if (hasLeft(window)) return "left";
  std::string look;
  for (const MenuItem* item : buttonsInReach(window)) look += signatureOf(item);
  return look;
}

bool isOutsideTheGame(const Door& door) {
  const auto lies = [&](const char* folder) { return std::strstr(door.file, folder) != nullptr; };
  return lies("src/login/") || lies("src/app/") || lies("src/battle/");
}

void makeLastingNodes() {
  recharge::CCRechargeManage::getInstance();
  ActivityData::getInstance();
  activity::ActivityWishLanterData::getInstance();  // a city may only come to it during the tour
}

void clearStage(Robot& r) {
  // A tap may have ended the director, and the calls below need a running one.
  if (director().ended()) director().start(nullptr);
  CCProgress::closeProgress();
  settleOrders();                        // else the wheel would turn on the next scene, too
  MyFunctionOpen::sharedFunctionOpen();  // lives on once made, and is no leak of the window that first needs it
  director().replaceAllScenes(make<Scene>());
  r.settle().frame().frame();
}

Node* openAt(const TourStop& stop, Robot& r) {
  // Must come before the opening, as it sets up what the window is to find.
  if (stop.tour.prepare) stop.tour.prepare(r, stop.window);
  // The window must be in the catalogue, for the result is used without a check.
  const Open how = catalogue::find(stop.window)->exampleOpening();
  const int menuId = menuIdOfWindow(stop.window);
  // A window without a menu id, which is 0 then, is opened directly instead of as a tab.
  return menuId ? openTab(menuId, how) : openWindow(stop.window, how);
}

void tapButton(Robot& r, MenuItem* item) {
  // A real tap goes to whatever item the menu finds at that point, so it is used only if that is
  // this one.
  if (item->ancestor<Menu>()->itemAt(item->worldBox().centre()) == item) return void(r.tap(item));
  item->activate();  // under a neighbour: stand-in pictures may overlap where the real ones don't
  r.frame();
}

const FramedBox* boxOver(const Robot& r, const Node* window) {
  const auto* box = director().ended() ? nullptr : r.find<FramedBox>();
  // The window may be a box itself; then it does not count as lying over itself.
  return box == window ? nullptr : box;
}

void confirmBox(Robot& r, const Node* window) {
  const auto* box = boxOver(r, window);
  if (!box) return;
  for (MenuItem* item : r.buttons()) {
    if (item->tag() != FramedBox::kOkTag || !isWithin(item, box)) continue;
    r.tap(item).frame();
    // The tap may have closed the box and its buttons, so the list must not be walked any further.
    return;
  }
}

std::string wordsOf(const Robot& r, const Node* node) {
  std::string words;
  for (const TextNode* text : r.all<TextNode>()) {
    if (isWithin(text, node)) words += (words.empty() ? "" : "/") + text->text();
  }
  return words;
}

void answerAll(Robot& r, const std::vector<std::string>& requests) {
  for (const std::string& request : requests) {
    for (const std::string& each : r.sampleAnswersTo(request)) {
      // Asked anew for each answer, because the one before may have ended the director.
      if (!director().ended()) deliverBytes(each), r.frame();
    }
  }
}

std::string costOf(Robot& r, const std::vector<std::string>& requests) {
  const auto purse = [&r] {
    std::map<int, i64> owned;
    for (XmlRecord kind : config::uncheckedTypes("Cost")) owned[kind.ident()] = r.lord().owns(kind.ident());
    return owned;
  };
  const auto before = purse();
  // Only the server's side runs here: the answers are dropped, so the client never learns of them.
  for (const std::string& request : requests) r.sampleAnswersTo(request);
  std::string text;
  for (auto [kind, amount] : purse()) {
    // Gains are left out. If kind 2 falls from 100 to 90, this adds " 10 of kind 2".
    if (amount < before.at(kind)) text += strf(" %lld of kind %d", (long long)(before.at(kind) - amount), kind);
  }
  return text;
}

}  // namespace tour
