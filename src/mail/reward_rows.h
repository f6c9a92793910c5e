#pragma once

#include "ui/kit/kit.h"
#include "ui/widgets/scroll_views.h"

namespace mail {

// One thing that a mail brings.
struct Attachment {
  static constexpr float kRowHeight = 74;

  std::string picture, name, count;
  Colour colour{240, 240, 192};

  std::string text() const { return name + "*" + count; }
};

// From a mail's JSON, without what the tables don't know.
std::vector<Attachment> attachmentsOf(const std::string& reward);

// One row each, downwards from `top`.
void createItems(Node* parent, const std::vector<Attachment>& attachments, float top);

// A mail's rewards without its text.
class RewardList : public CCScrollViewFix {
 public:
  RewardList(Vec at, const std::string& reward);
};

class RewardListContainerLayer : public Layer {
 public:
  RewardListContainerLayer(Vec at, const std::string& reward) { addChild(make<RewardList>(at, reward)); }
};

}  // namespace mail
