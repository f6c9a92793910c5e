#pragma once

#include "config/xml_data.h"
#include "engine/node.h"

namespace shops {

inline constexpr Colour kStraw{244, 244, 146}, kHeading{244, 255, 146};

// One side of an exchange, with how much of it the player has.
struct Stock {
  // `materials`: the record is one of the epiphany materials, not of the deity stones.
  static Stock given(XmlRecord record, bool materials);
  static Stock received(XmlRecord record, bool materials);

  void addTo(Node* parent, Vec at, const std::string& count) const;

  bool known = false;
  i64 amount = 0;
  std::string picture{}, name{}, shortAmount{};
};

}  // namespace shops
