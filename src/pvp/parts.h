#pragma once

// What the screens of all contests between players share.

#include "protocol/wire.h"
#include "ui/kit/kit.h"
#include "ui/widgets/stretched.h"

namespace pvp {

inline constexpr Colour kSand{255, 255, 176}, kLime{102, 255, 0}, kOrange{255, 153, 0}, kMint{32, 239, 76};
inline constexpr u8 kDim = 150;

// A request that has one form for the player's own server and one for contests across servers.
template <class Local, class Across>
class EitherForm {
 public:
  template <class... Fields>
  explicit EitherForm(bool local, const Fields&... fields)
      : isLocal_(local), local_(Local::of(fields...)), across_(Across::of(fields...)) {}

  operator const Protocol::Packet&() const {
    if (isLocal_) return local_;
    return across_;
  }
  void send() const { static_cast<const Protocol::Packet&>(*this).send(); }

 private:
  bool isLocal_;
  Local local_;
  Across across_;
};

inline Vec middleOf(const Node* node) { return node->contentSize().centre(); }

// A line in several colours, placed by its left middle.
inline Node* colouredLine(Node* parent, const std::vector<Run>& runs, Vec left, float size) {
  Node* line = parent->add(make<MultiColourLabel>(runs, size), left, kLabelZ);
  line->setAnchor(kLeft);
  return line;
}

inline MenuItem* textButton(Menu* menu, const Text& text, Vec at, float size, Colour colour, TapCallback tap) {
  return menu->add(make<LabelItem>(labelOf(text, size, colour), std::move(tap)), at);
}

}  // namespace pvp
