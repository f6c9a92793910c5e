#pragma once

#include "ui/kit/catalogue.h"
#include "ui/kit/door_names.h"

// A window that a button opens at once.
struct Place {
  static constexpr int kNoTabs = -1;

  const char* window = nullptr;
  int z = 50;
  int tab = kNoTabs;       // the menu id of the current tab; 0 for a row of which none is current
  std::vector<int> row{};  // by default the usual row of that tab
  Json::Value p{};

  Node* open() const;  // null for no window, or one that is not registered
};

// The window of a menu id.
Place tabPlace(int menuId, int z = 50, std::vector<int> row = {});
