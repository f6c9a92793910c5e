/*
 * Lets the player lift a cell out of a vertical stack by holding it for a tenth of a second, then
 * reorders the stack as he drags. onTouchBegan picks the cell, update counts the hold,
 * onTouchMoved acts once isHeld is true, and putDown ends it all. A cell's m_index, not its slot
 * in m_cells, decides where it lies.
 */
#include "crossserver/raid_battle/drag_view.h"

namespace crossserver {
namespace {

constexpr int kTouchPriority = -512;
constexpr float kHoldSeconds = 0.1f;
constexpr float kPulse[] = {1.1167f, 1.1333f, 1.15f, 1.1333f, 1.1167f, 1.1f};

}  // namespace

DragView::DragView(Size size, int count) : m_dragCount(count) {
  claimTouches(kTouchPriority, false);
  for (int id = 0; id < count; ++id) {
    DragCell* cell = m_cells.emplace_back(add(make<DragCell>(id), size.centre()));
    cell->setContentSize(size);
    cell->setAnchor(kCentre);
  }
  // Placed in a second pass, because setCellPosition needs the final size of m_cells.
  for (DragCell* cell : m_cells) setCellPosition(cell);
  scheduleUpdate();
}

// Index 0 is highest: of three cells 60 high, it gets y 150 and index 2 gets 30.
void DragView::setCellPosition(DragCell* cell) {
  cell->setY(cell->height() * (int(m_cells.size()) - cell->m_index - 0.5f));
}

bool DragView::isHeld() const { return m_dragged && m_pressTime >= kHoldSeconds; }

void DragView::update(float seconds) {
  if (!m_dragged) return;
  if (isHeld()) {
    if (pulseStep_ < std::size(kPulse)) m_dragged->setScale(kPulse[pulseStep_++]);
    return;
  }
  // The cap makes isHeld true in one pass only, since later passes return above, so dragStarted is
  // sent once per hold.
  m_pressTime = std::min(m_pressTime + seconds, kHoldSeconds);
  m_dragged->setScale(1 + 0.1f * m_pressTime / kHoldSeconds);
  if (isHeld() && m_listener) m_listener->dragStarted(m_dragged->m_index, m_dragged->m_id);
}

bool DragView::onTouchBegan(const Touch& touch) {
  if (m_dragged) return false;
  for (DragCell* cell : m_cells) {
    if (!cell->containsWorldPoint(touch.location)) continue;
    m_dragged = cell;
    m_pressTime = 0;
    pulseStep_ = 0;
    cell->setZ(1);
    return true;
  }
  return false;
}

void DragView::onTouchMoved(const Touch& touch) {
  if (!isHeld()) return;
  m_dragged->setY(m_dragged->position().y + fromWorld(touch.location).y - fromWorld(touch.previous).y);
  const int height = m_dragged->height();
  // Positions are cell middles, so the half height added here makes the test below ask whether the
  // dragged middle lies inside the other cell: with height 60 and the other at 90, between 60 and
  // 120.
  const float centre = m_dragged->position().y + height / 2;
  for (DragCell* other : m_cells) {
    const float y = other->position().y;
    if (other == m_dragged || other->m_index >= m_dragCount || centre <= y || centre >= y + height) continue;
    std::swap(other->m_index, m_dragged->m_index);
    return setCellPosition(other);
  }
}

void DragView::onTouchEnded(const Touch&) {
  // Must be read before putDown, which resets the press time and m_dragged.
  const DragCell* moved = isHeld() ? m_dragged : nullptr;
  putDown();
  if (moved && m_listener) m_listener->dragEnded(moved->m_index, moved->m_id);
}

void DragView::putDown() {
  m_pressTime = -1;
  DragCell* cell = std::exchange(m_dragged, nullptr);
  if (!cell) return;
  setCellPosition(cell);
  cell->setScale(1);
  cell->setZ(0);
}

}  // namespace crossserver
