#include "host/stand_ins/stand_ins.h"

#include "engine/director.h"
#include "engine/files.h"
#include "engine/painter.h"
#include "engine/stand_ins.h"
#include "host/stand_ins/painter.h"
#include "support/robot.h"
#include "ui/kit/kit.h"

using namespace standIns;

namespace {

TEST(StandIns, TheNarrowestRowSpeaksFirstAndWiderOnesFillItsGaps) {
  const Rows rows("x* 1 1 button #102030\nx1_*.png 2 2\nx1_2.png 名\nold/x1_2.png 3 3\nx2.png title\n");
  EXPECT_EQ(rows.of("new/x1_2.png"), lookIn("2 2 button #102030 名"));
  EXPECT_EQ(rows.of("old/x1_2.png"), lookIn("3 3 button #102030 名"));
  EXPECT_EQ(rows.of("x2.png"), lookIn("1 1 title"));
  EXPECT_EQ(rows.of("y.png"), Look{});
}

TEST(StandIns, OnlyPicturesThatNothingSizesAreReported) {
  Robot r;
  standIns::expectWindow("a99998.png");
  EXPECT_GT(spriteOf("UI/a/a99998.png")->width(), 600);
  for (const char* name : {"a141.png", "c99999_1.png", "Image/General/guanyu.png", "a99999.png"}) spriteOf(name);
  EXPECT_EQ(unsized(), std::set<std::string>{"a99999.png"});
}

TEST(StandIns, NamesakesHaveDifferentCharactersOnTheirHeads) {
  Robot r;
  const Rows rows(*files::read(Rows::kFile));
  EXPECT_EQ(rows.of("Image/General/zhangfei.png").words, "飞");
  EXPECT_EQ(rows.of("Image/General/zhangliao.png").words, "辽");
}

TEST(StandIns, EveryKindIsPaintedAtOddSizesAndFramesAndEffectsCoverNothing) {
  for (int kind = 0; kind <= int(Kind::Blank); ++kind) {
    for (auto [width, height] : {std::pair{1, 1}, {3, 300}, {300, 3}, {60, 60}}) {
      const Pixels pixels = painted({"x_2.png", {width, height, Kind(kind)}});
      const int cover = pixels.at(pixels.width / 2, pixels.height / 2)[3];
      if (width == 60 && (Kind(kind) == Kind::Frame || Kind(kind) == Kind::Effect)) EXPECT_EQ(cover, 0);
      if (width == 60 && Kind(kind) == Kind::Panel) EXPECT_EQ(cover, 255);
    }
  }
}

TEST(StandIns, WordsStayReadableOnAMirroredOrGreyPicture) {
  Robot r;
  int letters = 0;
  painter().onBatch = [&](Texture* texture, std::span<Painter::Vertex> quads) {
    for (size_t i = 0; texture->name() == "glyphs" && i < quads.size(); i += 4, ++letters) {
      EXPECT_LT(quads[i].x, quads[i + 1].x);
    }
  };
  r.scene()->add(spriteOf("c454_1.png")->greyCopy(), {400, 240})->setScaleX(-1);
  director().frame(0, true);
  painter().onBatch = nullptr;
  EXPECT_GT(letters, 0);
}

TEST(StandIns, InksGetARimUnlessTheyAreBright) {
  Robot r;
  int quads = 0;
  painter().onBatch = [&](Texture*, std::span<Painter::Vertex> vertices) { quads += vertices.size() / 4; };
  for (auto [ink, quadsALetter] : {std::pair{Colour{0, 128, 0}, 5}, {kRed, 5}, {kGreen, 5}, {kYellow, 1}, {kWhite, 1}}) {
    Label* text = r.scene()->add(labelOf(std::string("军"), 20, ink), kScreenCentre);
    quads = 0;
    director().frame(0, true);
    EXPECT_EQ(quads, quadsALetter) << int(ink.r) << ' ' << int(ink.g);
    text->removeFromParent();
  }
  painter().onBatch = nullptr;
}

}  // namespace
