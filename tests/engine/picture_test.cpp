// Texts, pictures, sheets and clips, down to the pixels.
#include <zlib.h>

#include "engine/files.h"
#include "engine/fonts.h"
#include "engine/image_formats.h"
#include "engine/label.h"
#include "engine/painter.h"
#include "engine/sprite.h"
#include "host/window/surface.h"
#include "support/robot.h"

namespace {

// Left half `left`, right half `right`.
Pixels halves(int width, int height, Colour left, Colour right) {
  Pixels pixels(width, height);
  for (int y = 0; y < height; ++y) {
    for (int x = 0; x < width; ++x) {
      Colour c = x < width / 2 ? left : right;
      std::memcpy(pixels.at(x, y), std::array<u8, 4>{c.r, c.g, c.b, 255}.data(), 4);
    }
  }
  return pixels;
}

void writeSheet(Robot& r, const std::string& stem, const std::string& frame, Colour left, Colour right) {
  savePng(halves(40, 40, left, right), r.storage() + stem + ".pvr.ccz");
  files::write(stem + ".plist", "<plist><dict><key>frames</key><dict><key>f.png</key><dict>" + frame +
                                    "</dict></dict><key>metadata</key><dict><key>format</key><integer>2</integer>"
                                    "</dict></dict></plist>");
}

const std::string kWhole = "<key>frame</key><string>{{0,0},{40,40}}</string>";

Colour shownAt(Vec point) {
  ensureSurface(winSize());
  director().draw();
  Pixels screen = painter().readPixels();
  u8* pixel = screen.at(point.x, screen.height - 1 - point.y);
  return {pixel[0], pixel[1], pixel[2]};
}

struct Clip : Node {
  explicit Clip(Rect area) : area(area) {}
  std::optional<Rect> clipRect() const override { return area; }
  Rect area;
};

// The sample's font is a collection too. Its last face becomes the third, behind two that are none.
std::string withThreeFaces(std::string font) {
  constexpr size_t kCount = 8, kOffset = 4;
  const std::string last = font.substr(kCount + 2 * kOffset, kOffset), nowhere(kOffset, '\x7f');
  return font.replace(kCount, 4 * kOffset, std::string("\0\0\0\3", 4) + nowhere + nowhere + last);
}

}  // namespace

TEST(Fonts, OfACollectionTheSimplifiedChineseFaceIsTaken) {
  Robot r({.world = false, .scene = false});
  files::write("fonts/default.ttf", withThreeFaces(files::readFromPackage("fonts/default.ttf").value()));
  EXPECT_GT(fonts::render(U'国', 20, false).width, 0);
}

TEST(Label, KnowsItsSizeAtOnceAndAgreesWithMeasureText) {
  Robot r;
  auto* label = make<Label>("刘备", 20);
  EXPECT_EQ(label->width(), 40);
  label->setText("刘备 Liu 100%");
  EXPECT_GT(label->width(), 100);
  EXPECT_EQ(label->contentSize(), measureText("刘备 Liu 100%", 20));
}

TEST(Label, WrapsBetweenWordsAndCentresInItsBox) {
  Robot r;
  EXPECT_EQ(make<Label>("刘备", 20, Size(420, 100))->textArea().centre(), Vec(210, 50));
  float line = measureText("x", 20).height;
  EXPECT_EQ(make<Label>("三国志", 20, Size(1, 0))->height(), 3 * line);
  EXPECT_EQ(measureText("aa bbbb\nc", 20, kBoldFont, measureText("aa bb", 20).width + 9),
            Size(measureText("bbbb", 20).width, 3 * line));
}

TEST(Label, AFullStopTakesACharacterAlongToTheNextLine) {
  Robot r;
  EXPECT_EQ(measureText("分久必合。", 20, kBoldFont, 80).width, 60);
  EXPECT_EQ(measureText("合。", 20, kBoldFont, 20).width, 20);
}

TEST(Label, ChatMarkupTakesNoRoomAndEmojisDo) {
  Robot r;
  auto* label =
      make<Label>("<font color='#ff0000'>刘</font>begin@font @end备&12begin@/font@end<font", 20, Size(), Align::Left);
  label->setChatMarkup(true);
  EXPECT_EQ(label->emojiReport(), "12,40,0");
}

TEST(Sheets, ASpriteOutlivesItsSheetAndFollowsItsFrame) {
  Robot r({.standIns = false});
  writeSheet(r, "a", kWhole, kRed, kBlue);
  ASSERT_TRUE(frames::loadSheet("a.plist"));
  Sprite* sprite = r.scene()->add(Sprite::fromFrame("f.png"), {100, 100});
  frames::unloadSheet("a.plist"), director().dropUnusedTextures(), r.frame();
  EXPECT_EQ(shownAt({90, 100}), kRed);
  frames::find("f.png")->texture = make<Texture>("real", halves(40, 40, kGreen, kGreen));
  EXPECT_EQ(shownAt({90, 100}), kGreen);

  sprite->removeFromParent(), director().dropUnusedTextures(), r.frame();
  EXPECT_EQ(textures::count(), 0);
  r.expectError("null child").scene()->addChild(Sprite::fromFrame("f.png"));
}

TEST(Sheets, TheNewestWinsAnEqualNameAndGivesItBack) {
  Robot r;
  writeSheet(r, "a", kWhole, kRed, kRed), writeSheet(r, "b", kWhole, kBlue, kBlue);
  frames::loadSheet("a.plist"), frames::loadSheet("b.plist");
  EXPECT_EQ(frames::find("f.png")->texture->name(), "b.pvr.ccz");
  frames::unloadSheet("b.plist"), director().dropUnusedTextures(), r.frame();
  EXPECT_EQ(frames::find("f.png")->texture->name(), "a.pvr.ccz");
}

TEST(Sheets, AFramePackedTurnedAndTrimmedShowsUprightInItsPlace) {
  Robot r;
  writeSheet(r, "a",
             kWhole +
                 "<key>rotated</key><true/><key>offset</key><string>{20,0}</string>"
                 "<key>sourceSize</key><string>{80,40}</string>",
             kRed, kBlue);
  frames::loadSheet("a.plist");
  Sprite* sprite = r.scene()->add(Sprite::fromFrame("f.png"), {100, 100});
  EXPECT_EQ(shownAt({120, 110}), kBlue);
  EXPECT_EQ(shownAt({120, 90}), kRed);
  EXPECT_EQ(shownAt({80, 100}), kBlack);
  r.scene()->add(sprite->greyCopy(), {300, 100});
  EXPECT_EQ(shownAt({320, 90}), Colour(76, 76, 76));
}

TEST(NineSlice, KeepsItsCornersUnscaled) {
  Robot r;
  auto* slice = make<NineSlice>(make<SpriteFrame>(make<Texture>("box", Pixels(30, 30))), Rect(10, 10, 10, 10));
  slice->setContentSize({100, 50});
  std::vector<Size> pieces;
  painter().onBatch = [&](Texture*, std::span<const Painter::Vertex> v) {
    for (size_t i = 0; i < v.size(); i += 4) pieces.emplace_back(v[i + 2].x - v[i].x, v[i].y - v[i + 2].y);
  };
  r.show(slice), director().draw();
  ASSERT_EQ(pieces.size(), 9u);
  EXPECT_EQ(pieces[0], Size(10, 10));
  EXPECT_EQ(pieces[4], Size(80, 30));
  EXPECT_EQ(pieces[8], Size(10, 10));
}

TEST(Clips, AnInnerOneIsCutWithTheOuterWhichThenReturns) {
  Robot r;
  Node* outer = r.scene()->add(make<Clip>(Rect(100, 100, 200, 200)), {});
  outer->add(make<Clip>(Rect(200, 200, 400, 400)), {})->addChild(make<ColourLayer>(kRed, 255));
  outer->addChild(make<ColourLayer>(kGreen, 255, Size(150, 720)));
  r.scene()->add(make<ColourLayer>(kBlue, 255, Size(10, 10)), {600, 600});
  EXPECT_EQ(shownAt({250, 250}), kRed);
  EXPECT_EQ(shownAt({350, 350}), kBlack);
  EXPECT_EQ(shownAt({120, 120}), kGreen);
  EXPECT_EQ(shownAt({120, 350}), kBlack);
  EXPECT_EQ(shownAt({605, 605}), kBlue);
}

TEST(Clips, RowsOutOfSightAreSkippedUntilTheyMoveIn) {
  Robot r;
  Node* rows = r.scene()->add(make<Clip>(Rect(0, 0, 100, 95)), {})->add(make<Node>(), {});
  for (int i = 0; i < 500; ++i)
    rows->add(make<Node>(), {0, i * 10})->addChild(make<ColourLayer>(kRed, 255, Size(9, 9)));
  size_t drawn = 0;
  painter().onBatch = [&](Texture*, std::span<const Painter::Vertex> corners) { drawn = corners.size() / 4; };
  director().draw();
  EXPECT_EQ(drawn, 10u);
  rows->children()[400]->children()[0]->setY(-4000);
  director().draw();
  EXPECT_EQ(drawn, 11u);
}

TEST(Pictures, AreKnownByTheirFirstBytesAndBrokenOnesAreMissing) {
  Robot r({.standIns = false});
  std::string pvr(52, '\0');
  pvr[4] = pvr[8] = 1, pvr[16] = 0x12, pvr.replace(44, 4, "PVR!"), pvr += "\x01\x02\x03\x04";
  std::string packed(200, '\0');
  uLongf length = packed.size();
  compress(reinterpret_cast<Bytef*>(packed.data()), &length, reinterpret_cast<Bytef*>(pvr.data()), pvr.size());
  std::string container = "CCZ!" + std::string(11, '\0') + char(pvr.size()) + packed.substr(0, length);
  EXPECT_EQ(decodeImage(container).value().bytes, (std::vector<u8>{1, 2, 3, 4}));

  savePng(Pixels(4097, 1), r.storage() + "huge.png");
  savePng(halves(9, 9, kRed, kBlue), r.storage() + "good.png");
  for (const std::string& whole : {container, pvr, files::read("good.png").value().substr(0, 50)}) {
    for (size_t cut = 0; cut < whole.size(); ++cut) EXPECT_FALSE(decodeImage(whole.substr(0, cut))) << cut;
  }
  EXPECT_EQ(Sprite::fromFile("huge.png"), nullptr);
  EXPECT_TRUE(r.logged("huge.png"));
}

TEST(Pictures, PackedOnesNameTheirChannels) {
  using namespace std::string_literals;
  const std::tuple<std::string, std::string, std::vector<u8>> cases[] = {
      {"rgba\x08\x08\x08\x08", "\x01\x02\x03\x04", {1, 2, 3, 4}},
      {"bgra\x08\x08\x08\x08", "\x01\x02\x03\x04", {3, 2, 1, 4}},
      {"rgb\0\x05\x06\x05\0"s, "\0\xf8"s, {255, 0, 0, 255}},
      {"bgr\0\x05\x06\x05\0"s, "\0\xf8"s, {0, 0, 255, 255}},
  };
  for (const auto& [channels, point, shown] : cases) {
    std::string pvr = "PVR\3" + std::string(48, '\0') + point;
    pvr.replace(8, 8, channels);
    pvr[24] = pvr[28] = 1;
    EXPECT_EQ(decodeImage(pvr).value().bytes, shown) << channels;
  }
}

TEST(Pictures, ARealFileWinsOverItsStandInAndIsReadAnewWhenReplaced) {
  Robot r;
  EXPECT_TRUE(textures::load("late.png")->isStandIn());
  for (int width : {7, 300}) {
    savePng(Pixels(width, 7), r.storage() + "late.png");
    EXPECT_EQ(Sprite::fromFile("late.png")->width(), width);
  }
}

TEST(BitmapLabel, MeasuresByItsFontFileAndIsEmptyWithoutOne) {
  Robot r({.standIns = false});
  savePng(Pixels(32, 32), r.storage() + "n.png");
  files::write("n.fnt",
               "common lineHeight=20\npage id=0 file=\"n.png\"\nchar id=49 x=0 y=0 width=8 height=16 xadvance=9\n");
  EXPECT_EQ(make<BitmapLabel>("1?1", "n.fnt")->contentSize(), Size(18, 20));
  files::write("broken.fnt", "common lineHeight=\npage file=\"");
  EXPECT_EQ(make<BitmapLabel>("11", "broken.fnt")->contentSize(), Size());
  EXPECT_TRUE(r.logged("broken.fnt"));
}
