#pragma once

#include "pvp/arena/arena.h"
#include "ui/kit/kept.h"

namespace pvp {

// The players whom the arena offers, side by side.
class ArenaOpponents : public Node {
 public:
  explicit ArenaOpponents(Callback<int> challenge) : challenge_(std::move(challenge)) {}

  void showThreeChallangers();
  std::optional<size_t> portraitAt(Vec screenPoint) const;

 private:
  void addPortrait(const Protocol::AthleticsPlayerInfo& opponent, float x);
  void addFigures(const Protocol::AthleticsPlayerInfo& opponent, float x);

  Callback<int> challenge_;
  std::vector<Sprite*> portraits_;
  MovingRows places_;
};

}  // namespace pvp
