#pragma once

#include "support/window_tour.h"

struct Door;
class FramedBox;

// What the sound and the odd tour share.
namespace tour {

bool isWithin(const Node* node, const Node* root);
// The layers that keep touches from what lies below them, the topmost first.
std::vector<Node*> swallowingLayers();
bool takesTouches(const Node* window);
bool hasLeft(const Node* window);
// Whether the button's menu is offered a touch before the layer.
bool isAskedBefore(const MenuItem* item, const Node* layer);
// The enabled buttons that no layer beside the window keeps from the player.
std::vector<MenuItem*> buttonsInReach(const Node* window);
// Tells a button again after its window has been rebuilt or opened anew.
std::string signatureOf(const MenuItem* item);

MenuItem* findButton(const Node* window, const std::string& signature);  // among those in reach
// What shows that a tap has changed the window.
std::string lookOf(const Node* window);
// Windows that open before the login, and battles.
bool isOutsideTheGame(const Door& door);

void clearStage(Robot& r);
// Some nodes are made on first use and then stay for good. They must be there before nodes are counted.
void makeLastingNodes();
Node* openAt(const TourStop& stop, Robot& r);  // null if the window refuses
void tapButton(Robot& r, MenuItem* item);
// Taps OK if a box other than the window is up.
void confirmBox(Robot& r, const Node* window);
const FramedBox* boxOver(const Robot& r, const Node* window);  // that box
std::string wordsOf(const Robot& r, const Node* node);         // all that it says

// ---- For tests that serve by hand.
void answerAll(Robot& r, const std::vector<std::string>& requests);  // one answer a frame
// What the server takes for these requests, as " 10 of kind 2".
std::string costOf(Robot& r, const std::vector<std::string>& requests);

}  // namespace tour
