#pragma once

#include "protocol/plunder_war.h"
#include "pvp/parts.h"

namespace pvp {

// The players who march along the plunder war's five channels.
class PlunderMarchers : public Node {
 public:
  enum Side { kSponsor = 1, kEnemy = 2 };

  PlunderMarchers(int sponsorCountry, int enemyCountry) : countries_{sponsorCountry, enemyCountry} {}

  void show(int channel, const Protocol::ChannelInfo& state);
  void knockOut(const std::string& name);
  void dismiss(const std::string& name);

 private:
  void place(int slot, int channel, Side side, const std::string& name);
  Sprite* addNewHero(int slot, int channel, Side side, const std::string& name);
  std::string framesOf(Side side, int motion) const;

  std::array<int, 2> countries_;
  std::map<std::string, Sprite*> heroes_;
};

}  // namespace pvp
