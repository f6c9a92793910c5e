#include "crossserver/raid_battle/drag_view.h"

#include "support/robot.h"

using namespace crossserver;

TEST(DragView, AHeldCellChangesPlacesAboveTheFixedOnes) {
  struct Listener final : DragViewListener {
    void dragStarted(int, int) override { ++started; }
    void dragEnded(int position, int cellId) override { ended.emplace_back(position, cellId); }
    int started = 0;
    std::vector<std::pair<int, int>> ended;
  } heard;
  Robot r({.window = {800, 480}});
  DragView* view = DragView::create({100, 50}, 3);
  view->setDragListener(&heard);
  view->setDragCount(2);
  r.show(view).tapAt({50, 125});
  EXPECT_EQ(heard.started, 0);

  r.press({50, 125}).run(0.2).moveTo({50, 80}).moveTo({50, 30}).lift();
  EXPECT_EQ(heard.ended, (std::vector<std::pair<int, int>>{{1, 0}}));
  for (int id = 0; float y : {75, 125, 25}) EXPECT_EQ(view->getCells()[id++]->position().y, y);
}
