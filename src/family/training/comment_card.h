#pragma once

#include "family/school/children.h"

namespace family {

// What is said about a child; "XX" stands for its name. Without a portrait the earlier one stays, at first the child's.
struct ChildComment {
  std::string text, portrait{};
};

// Shows a speech card in place of an earlier one.
void commentOnChild(const Child& child, ChildComment first, std::optional<ChildComment> second = {});

}  // namespace family
