#pragma once

#include "engine/layer.h"
#include "platform/json_values.h"

// Windows and scenes by name, so that features never include each other. In the window's own .cpp:
//
//   static const Door kRanks = door<CCRankDialog>("CCRankDialog");
//   static const Door kMail = door(
//       "CCMailAllDialog", [](const Open& o) -> Node* { return make<CCMailAllDialog>(jsonText(o.p, "to")); },
//       R"({"to": "Li"})");

// How a window is to be opened.
struct Open {
  int z = 50;
  int tag = 0;               // 0: the window keeps its own
  std::vector<int> row{};    // menu ids of its tabs, where the caller decides them
  Json::Value p{};           // its parameters
  Object* opener = nullptr;  // valid during the opening; a window that keeps it holds it weakly
  Object* with = nullptr;    // what JSON can't carry, as a Boxed<T>; likewise

  template <class T>
  const T* carried() const {
    auto* box = dynamic_cast<Boxed<T>*>(with);
    return box ? &box->value : nullptr;
  }
};

// Parameters with which a window can be opened by someone who doesn't know it: JSON, or a function that fills them in.
struct Example {
  Example(const char* json = nullptr) : json(json) {}
  template <class F>
  requires std::is_convertible_v<F, void (*)(Open&)> Example(F fill) : fill(fill) {}

  const char* json = nullptr;
  void (*fill)(Open&) = nullptr;
};

// One row of the catalogue.
struct Door {
  // Makes the window with `make<T>`, or returns null to refuse. It may add the window somewhere itself.
  using Maker = Node* (*)(const Open&);

  const char* name;
  Maker maker;
  Example example;
  const char* file;  // that registered it
  bool scene;        // it is, or fills, a scene of its own

  Open exampleOpening() const;
};

Door door(const char* name, Door::Maker maker, Example example = {}, const char* file = __builtin_FILE());
// For a Scene, or a layer that gets a new scene to itself.
Door sceneDoor(const char* name, Door::Maker maker, Example example = {}, const char* file = __builtin_FILE());

// For template dialogs, dialogs with `addToScene`, and classes whose constructor takes nothing.
template <class T>
Door door(const char* name, Example example = {}, const char* file = __builtin_FILE()) {
  Door::Maker maker = []([[maybe_unused]] const Open& open) -> Node* {
    if constexpr (requires { T::openedBy(open.opener, open.p, open.z); }) {
      return T::openedBy(open.opener, open.p, open.z);
    } else if constexpr (requires { T::addToScene(nullptr); }) {
      return T::addToScene(nullptr);
    } else {
      return make<T>();
    }
  };
  return std::is_base_of_v<Scene, T> ? sceneDoor(name, maker, example, file) : door(name, maker, example, file);
}

// Puts the window on the running scene; a scene replaces the running one at once. A name without a window is one line
// in the log, and null.
Node* openWindow(std::string_view name, const Open& open = {});
// Only makes it, for a caller that gives it another parent.
Node* makeWindow(std::string_view name, const Open& open = {});
// Opens the window of a menu id with its row of tabs, that tab being the current one.
Node* openTab(int menuId, const Open& open = {});

namespace catalogue {

const Door* find(std::string_view name);
bool isOpen(std::string_view name);      // the window last made under this name still has a parent
std::vector<const Door*> doors();        // by name
const std::set<std::string>& missing();  // names that were asked for and have no window

}  // namespace catalogue
