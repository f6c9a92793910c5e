#pragma once

#include "engine/layer.h"

namespace crossserver {

class DragCell : public Node {
 public:
  explicit DragCell(int id) : m_id(id), m_index(id) {}

  const int m_id;
  int m_index;  // its place, 0 at the top
};

class DragViewListener : public virtual Alive {
 public:
  virtual void dragStarted(int position, int cellId) = 0;
  virtual void dragEnded(int position, int cellId) = 0;

 protected:
  ~DragViewListener() = default;
};

// A stack of equal cells that the player puts in order by holding one and dragging it.
class DragView : public Layer {
 public:
  static DragView* create(Size cell, int count) { return make<DragView>(cell, count); }
  DragView(Size cell, int count);

  void setDragListener(DragViewListener* listener) { m_listener = listener; }
  void setDragCount(int count) { m_dragCount = count; }  // the places below these keep their cells
  const std::vector<DragCell*>& getCells() const { return m_cells; }
  void setCellPosition(DragCell* cell);

  void update(float seconds) override;
  bool onTouchBegan(const Touch& touch) override;
  void onTouchMoved(const Touch& touch) override;
  void onTouchEnded(const Touch& touch) override;
  void onTouchCancelled(const Touch&) override { putDown(); }

 private:
  bool isHeld() const;
  void putDown();

  float m_pressTime = -1;
  DragCell* m_dragged = nullptr;
  Weak<DragViewListener> m_listener;
  std::vector<DragCell*> m_cells;
  int m_dragCount;
  size_t pulseStep_ = 0;
};

}  // namespace crossserver
