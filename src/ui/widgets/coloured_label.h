#pragma once

#include "engine/node.h"

// One line of text in several colours, which starts at the node's position.
struct CCMutableLabel {
  // Pairs of a text and a colour such as "0xffff00". Null if one lacks its partner.
  static Node* create(const std::vector<std::string>& textsAndColours);
  template <class... Texts>
  static Node* create(int count, const Texts&... textsAndColours) {
    std::vector<std::string> given{std::string(textsAndColours)...};
    given.resize(std::max(count, 0));
    return create(given);
  }

  static void getColorCCC3(std::string_view text, Colour& colour);  // a text of another form changes nothing
};
