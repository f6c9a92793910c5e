#include "citywar/defence/field_parts.h"

#include "engine/painter.h"
#include "ui/kit/animations.h"

namespace citywar::defence {
namespace {

constexpr float kStepSeconds = 0.5f;

int facingOf(Cell from, Cell to) {
  if (to.x > from.x && to.y >= from.y) return 1;
  if (to.x < from.x && to.y <= from.y) return 2;
  return to.x <= from.x && to.y > from.y ? 4 : 3;
}

}  // namespace

Vec getPosByTileXY(Cell cell) {
  constexpr int kHalfWidth = 76, kHalfHeight = 46, kLift = 24;
  return {(cell.x + cell.y + 1) * kHalfWidth - 60, 1803 - (cell.y - cell.x + kLift) * kHalfHeight};
}

void FieldTiles::draw(Painter& painter) {
  if (!frame_) return;
  const Rect window = painter.transform.inverse()(Rect{{}, winSize()}), whole{{}, size_};
  for (const Vec place : places) {
    const Rect tile{place - size_.centre(), size_};
    if (tile.intersects(window)) painter.picture(*frame_, whole, tile, kWhite, 255);
  }
}

void FieldFog::addSight(Cell cell, int count) {
  const auto change = [&](Cell seen) { sightCounts_.set(seen, sightCounts_[seen] + count); };
  change(cell);
  for (const Cell step : kDirections) change(neighbour(cell, step));
  stale_ = true;
}

void FieldFog::addCampSight(Cell cell) {
  addSight(cell, 1);
  for (const Cell step : kDirections) {
    if (onField(neighbour(cell, step))) addSight(neighbour(cell, step), 1);
  }
}

void FieldFog::draw(Painter& painter) {
  if (std::exchange(stale_, false)) {
    places.clear();
    for (int x = -1; x <= kColumns; ++x) {
      for (int y = -1; y <= kRows; ++y) {
        if (!uncovered({x, y})) places.push_back(getPosByTileXY({x, y}));
      }
    }
  }
  FieldTiles::draw(painter);
}

FieldFigure::FieldFigure(const Protocol::Player& fighter, bool own)
    : playerId_(fighter.playerId),
      serverName_(fighter.serverName),
      side_(fighter.side == 1 ? 1 : 2),
      facing_(side_),
      cell_(cellOf(fighter)),
      soldier_(add(make<Sprite>(), {}, 1)) {
  if (own) playForever(this, {"GZ009_%02d.png", 15, 1}, {0, -15});
  setPosition(getPosByTileXY(cell_));
  showLevel(fighter.shape);
}

void FieldFigure::walkTo(Cell cell, bool water, Callback<> arrived) {
  facing_ = facingOf(cell_, cell);
  cell_ = cell;
  onWater_ = water;
  walking_ = true;
  if (!water) showPose();
  const auto stand = [this, arrived] {
    walking_ = false;
    showPose();
    arrived();
  };
  stopAllActions();
  runAction(act::sequence({act::moveTo(kStepSeconds, getPosByTileXY(cell)), act::call({this, stand})}));
}

void FieldFigure::showLevel(int level) {
  level_ = std::clamp(level, 1, kTopSoldierLevel);
  showPose();
}

void FieldFigure::showPose() {
  soldier_->stopAllActions();
  if (onWater_) {
    soldier_->setFrameNamed(side_ == 1 ? "d815_2.png" : "d815_1.png");
  } else if (walking_) {
    const Frames steps{strf("ZD%d0%d_yd_%d_0%%d.png", side_, level_, facing_), 8, kStepSeconds};
    soldier_->runAction(act::forever(steps.action()));
  } else {
    soldier_->setFrameNamed(strf("ZD%d0%d_dj_%d_01.png", side_, level_, facing_));
  }
}

}  // namespace citywar::defence
