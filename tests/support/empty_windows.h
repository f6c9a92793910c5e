#pragma once

#include "ui/kit/catalogue.h"

// Puts an empty window or scene behind every name that is marked `_door` or stands behind a tab, so that a test sees
// where a button leads whether or not that feature is built, and without its state.
class EmptyWindows {
 public:
  explicit EmptyWindows(std::initializer_list<std::string_view> except = {});

  // What has been opened since the last call: "CVIPPay z255", "CCTrainDialog z51 tab14", "CWorldScene scene".
  std::string opened();
  const Json::Value& parameters() const;  // of the latest
  std::vector<std::string> tabs() const;  // likewise
};
