#include "sea/trade/sea_lanes.h"

#include "ui/kit/countdown.h"
#include "ui/kit/kit.h"

namespace sea {
namespace {

constexpr float kLaneHeights[] = {325, 275, 225, 175, 125};
constexpr int kStartX = 130, kEndX = 750;
constexpr u32 kFullProgress = 820;
constexpr int kMoveTag = 4999, kRobberLook = 7;

// Each country has a look, and the next one is that ship sped up.
int lookOf(int country, bool spedUp) { return (country == 1 ? 1 : country == 2 ? 3 : 5) + spedUp; }
i64 arrivalOf(const Protocol::SeaShip& ship) { return ship.receivedAt + ship.secondsAtSea; }
std::string frameOf(int look, int number) { return strf("haiganghy_%d_00%02d.png", look, number); }

}  // namespace

SeaLanes::SeaLanes(Callback<u64, bool> tapped, Callback<u64> arrived)
    : tapped_(std::move(tapped)), arrived_(std::move(arrived)), menu_(addMenuTo<MyMenu>(this)) {
  schedule(&SeaLanes::followClock, 1);
}

SpriteItem* SeaLanes::find(u64 shipId) const {
  const auto found = ships_.find(shipId);
  return found == ships_.end() ? nullptr : found->second.item;
}

Node* SeaLanes::show(const Protocol::SeaShip& ship) {
  const u64 id = ship.ownerId;
  if (ship.lane >= std::size(kLaneHeights) || find(id)) return nullptr;
  auto* item = make<SpriteItem>(makeShip(lookOf(ship.country, ship.spedUp)), nullptr, nullptr,
                                TapCallback{this, [this, id] { addSelectedPic(id); }});
  const int x = kStartX + std::min(ship.progress, kFullProgress) * (kEndX - kStartX) / kFullProgress;
  ships_[id] = {menu_->add(item, {x, kLaneHeights[ship.lane]}, 2), arrivalOf(ship)};
  cross(id);
  return item;
}

void SeaLanes::showChanged(const Protocol::SeaShip& ship) {
  SpriteItem* item = find(ship.ownerId);
  if (!item) {
    show(ship);
    return;
  }
  animate(item->normalImage(), lookOf(ship.country, true));
  ships_[ship.ownerId].arrivesAt = arrivalOf(ship);
  cross(ship.ownerId);
}

void SeaLanes::sendRobber(Vec target) {
  constexpr Vec kRunUp{100, 0};
  add(makeShip(kRobberLook), target + kRunUp, 100)->runAction(act::sequence({act::moveBy(1, -kRunUp), act::remove()}));
}

Sprite* SeaLanes::makeShip(int look) {
  Sprite* ship = spriteOf(frameOf(look, 1));
  animate(ship, look);
  return ship;
}

void SeaLanes::animate(Node* ship, int look) {
  constexpr int kLastFrame = 15;
  Ref<Animation>& animation = animations_[look];
  if (!animation) {
    animation = make<Animation>();
    animation->delay = 0.03f;
    for (int number = 1; number <= kLastFrame; number += 2) {
      if (SpriteFrame* frame = frames::find(frameOf(look, number))) animation->frames.emplace_back(frame);
    }
  }
  ship->stopAllActions();
  ship->runAction(act::forever(act::animate(animation)));
}

void SeaLanes::cross(u64 shipId) {
  const auto& [item, arrivesAt] = ships_.at(shipId);
  item->stopAction(kMoveTag);
  item->runAction(act::sequence({act::moveTo(std::max<i64>(arrivesAt - now(), 0), {kEndX, item->position().y}),
                                 act::call({this, [this, shipId] { robShipCallBack(shipId); }})}),
                  kMoveTag);
}

// Ships stand still while the phone is put away or a replay covers them, and the voyage goes on.
void SeaLanes::followClock(float) {
  for (const auto& [id, voyage] : ships_) cross(id);
}

void SeaLanes::addSelectedPic(u64 shipId) {
  Node* item = find(shipId);
  if (!item) return;
  const bool pickedBefore = std::exchange(picked_, shipId) == shipId;
  if (marker_) marker_->removeFromParent();
  marker_ = picture(item, "d815.png", {75, 35});
  tapped_(shipId, pickedBefore);
}

void SeaLanes::robShipCallBack(u64 shipId) {
  if (picked_ == shipId) picked_ = 0;
  ships_.extract(shipId).mapped().item->removeFromParent();
  arrived_(shipId);
}

}  // namespace sea
