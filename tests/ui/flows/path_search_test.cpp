#include "ui/flows/auto_play.h"

namespace {

// '#' is a wall.
AStar searchOver(unsigned width, std::string_view picture) {
  std::vector<bool> grid;
  for (char cell : picture) grid.push_back(cell != '#');
  AStar search;
  EXPECT_TRUE(search.loadMap(width, grid.size() / width, grid));
  return search;
}

}  // namespace

TEST(PathSearch, WalksRoundWallsAndBetweenCorners) {
  AStar search = searchOver(4,
                            "##.."
                            ".#.#"
                            "#.#.");
  EXPECT_TRUE(search.findPath(0, 0, 3, 2)) << "it may start on a wall";
  EXPECT_EQ(search.getPath(), (std::list<int>{0, 4, 9, 6, 11}));
  EXPECT_TRUE(search.findPath(2, 0, 2, 0));
  EXPECT_EQ(search.getPath(), std::list<int>{2});
  EXPECT_FALSE(search.findPath(2, 0, 1, 1));
  EXPECT_FALSE(search.findPath(2, 0, 4, 0));
  EXPECT_TRUE(search.getPath().empty());

  AStar open = searchOver(5, std::string(25, '.'));
  EXPECT_TRUE(open.findPath(0, 0, 4, 2));
  EXPECT_EQ(open.getPath(), (std::list<int>{0, 6, 12, 13, 14})) << "first aslant";

  EXPECT_FALSE(search.loadMap(4, 3, std::vector<bool>(5, true)));
  EXPECT_FALSE(search.findPath(0, 0, 1, 0));
}

TEST(PathSearch, TheGroundGivesTheFirstStepOnly) {
  using autoplay::Cell;
  autoplay::Ground ground(3, 2);
  ground.setWalkable(autoplay::cellsOf({"0,0", "1,0", "1,1", "2,0", "7,7", "-1,0", "2"}), true);
  EXPECT_EQ(ground.firstStep({0, 0}, {2, 0}), (Cell{1, 0}));
  ground.setWalkable({{1, 0}}, false);
  EXPECT_EQ(ground.firstStep({0, 0}, {2, 0}), (Cell{1, 1}));
  EXPECT_FALSE(ground.firstStep({0, 0}, {0, 0}));
  EXPECT_FALSE(ground.firstStep({0, 0}, {2, 1}));
  EXPECT_FALSE(ground.firstStep({200, 0}, {2, 0}));
}
