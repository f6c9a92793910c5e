#pragma once

#include "engine/menu.h"
#include "engine/sprite.h"
#include "engine/texture.h"
#include "protocol/sea_trade.h"

namespace sea {

// The trade ships that cross the voyage scene from left to right, one of which the player may have picked.
class SeaLanes : public Node {
 public:
  // Both get the ship's id. A tap is told after the ship has been picked.
  SeaLanes(Callback<u64, bool /* pickedBefore */> tapped, Callback<u64> arrived);

  Node* show(const Protocol::SeaShip& ship);  // null for a lane that is not there
  void showChanged(const Protocol::SeaShip& ship);
  void sendRobber(Vec target);

  SpriteItem* find(u64 shipId) const;
  u64 picked() const { return picked_; }  // 0 for none

 private:
  struct Voyage {
    SpriteItem* item;
    i64 arrivesAt;
  };

  Sprite* makeShip(int look);
  void animate(Node* ship, int look);
  void cross(u64 shipId);
  void followClock(float);
  void addSelectedPic(u64 shipId);
  void robShipCallBack(u64 shipId);

  Callback<u64, bool> tapped_;
  Callback<u64> arrived_;
  Menu* menu_;
  std::map<u64, Voyage> ships_;
  std::map<int, Ref<Animation>> animations_;  // by look
  u64 picked_ = 0;
  Weak<Node> marker_;
};

}  // namespace sea
