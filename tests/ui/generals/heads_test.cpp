#include "ui/generals/heads.h"

#include "support/robot.h"

TEST(Heads, QualitiesThreeAndFourShareAMarkAndANewMarkReplacesTheOld) {
  Robot r;
  Node* head = generalHead(1);
  const std::pair<int, std::string> cases[] = {
      {1, "d1008_1.png"}, {3, "d1008_3.png"}, {4, "d1008_3.png"}, {6, "d1008_5.png"}, {7, ""}, {0, ""}};
  for (const auto& [quality, expected] : cases) {
    setQualityMark(head, quality);
    const Sprite* mark = head->child<Sprite>(Head::kMarkTag);
    EXPECT_EQ(mark ? mark->pictureName() : "", expected) << quality;
  }
}

TEST(Heads, UnknownGeneralsAndSoldiersGetTheStandByAtTheSizeAskedFor) {
  Robot r;
  for (Node* head : {generalHead(987654, {.fit = 60}), soldierHead(987654, {.fit = 60})}) {
    EXPECT_EQ(head->child<Sprite>()->pictureName(), "d756.png");
    EXPECT_NEAR(head->boundingBox().width, 60, 0.01);
  }
}
