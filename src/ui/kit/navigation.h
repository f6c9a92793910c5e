#pragma once

#include "engine/director.h"
#include "ui/kit/catalogue.h"

// Changes of scene. Each takes effect at the end of the frame and frees the textures that nobody holds any more.

inline constexpr float kSceneFade = 1.2f;
inline constexpr char kCityScene[] = "CCMainCtiyScene";

struct Go {
  float fade = kSceneFade;
  bool unlessThere = false;      // by name only: nothing happens if that scene runs or is about to
  bool keepBelow = false;        // replaces only the top of the stack; by default covered scenes go too
  std::function<void()> then{};  // the request that fills the new scene
  Open open{};                   // by name only
};

// By catalogue name. False, and no `then`, if nothing happened.
bool go(std::string_view scene, const Go& how = {});
// A node that is no Scene gets a new one to itself.
void go(Node* scene, const Go& how = {});

// Covers the running scene, whose timers stand still until `goBack`.
bool push(std::string_view scene, float fade = 0, const Open& open = {});
void push(Node* scene, float fade = 0);
// Uncovers the scene below; if there is none, goes to the named one.
void goBack(std::string_view otherwise = kCityScene, float fade = 0);

// Adds the node to the running scene, if there is one.
void showOnScene(Node* node, int z);
// Where to open what a button of the node brings up: at its usual z, but not below the node's own window.
int overWindowOf(const Node* node, int usual);

// Whether the running scene was made under this catalogue name.
bool runningSceneIs(std::string_view name);
// Gives that name to a scene, or to the layer that fills one. The catalogue does it for what it makes.
void nameScene(Node* scene, std::string_view name);
