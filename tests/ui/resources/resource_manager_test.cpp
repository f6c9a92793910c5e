/*
 * Asks the resource manager for pictures that are not there yet and checks what the sprites show
 * before and after the download. Each sprite starts with a placeholder or blank, arrives() waits
 * for the file and the swap, and the test then reads name, size or pixels. Sheets, masks, broken
 * files and pictures from another address follow the same course. The last test is separate and
 * times the pause between battles.
 */
#include "ui/resources/resource_manager.h"

#include "engine/menu.h"
#include "mirrors.h"

namespace {

struct Pictures : WithMirrors {
  Pictures() {
    files::write("wait.png", png(50, 50));
    web.answer("/one/head.png", {png(100, 100)});
  }
  void arrives(const std::string& path) {
    ASSERT_TRUE(settles(path));
    // settles() only says that the download has ended. The extra frames give the sprites time to
    // change over.
    r.run(0.8);
  }
  void writeSheet(const std::string& file, int format) {
    files::write(file, strf(R"(<plist><dict><key>frames</key><dict><key>coin.png</key><dict>
        <key>frame</key><string>{{0,10},{8,6}}</string><key>offset</key><string>{0,0}</string>
        <key>sourceSize</key><string>{8,6}</string></dict></dict>
        <key>metadata</key><dict><key>format</key><integer>%d</integer></dict></dict></plist>)",
                            format));
  }
};

TEST_F(Pictures, TheRealOneTakesThePlaceAndSizeOfThePlaceholder) {
  Ref<Sprite> sized = resources().spriteWithFile("head.png", "wait.png", false);
  Ref<Sprite> empty = resources().spriteWithFile("head.png");
  // Nobody owns this sprite, so it must be gone after the wait: a pending download does not keep
  // it alive.
  Weak<Sprite> dropped = resources().spriteWithFile("head.png");
  EXPECT_EQ(sized->pictureName(), "wait.png");
  arrives("head.png");
  EXPECT_EQ(sized->pictureName(), "head.png");
  // The 100-point picture is scaled by 0.5 to fill the 50 points of its placeholder. The sprite
  // without a placeholder takes the full 100 instead.
  EXPECT_EQ(sized->scaleY(), 0.5f);
  EXPECT_EQ(empty->boundingBox().size(), Size(100, 100));
  EXPECT_FALSE(dropped);
  EXPECT_EQ(resources().spriteWithFile("head.png", "wait.png", false)->width(), 100);
  // Three waiting sprites shared one request, and the later call found the file in storage.
  EXPECT_EQ(asked().size(), 1u);
}

TEST_F(Pictures, AButtonGrowsWithItsLookUnlessAskedNotTo) {
  web.answer("/one/other.png", {png(100, 100)});
  Ref<SpriteItem> grows = SpriteItem::create(resources().spriteWithFile("head.png"));
  Ref<SpriteItem> stays = SpriteItem::create(resources().spriteWithFileExt("other.png"));
  stays->setContentSize({70, 70});
  arrives("head.png");
  arrives("other.png");
  EXPECT_EQ(grows->width(), 100);
  EXPECT_EQ(stays->width(), 70);
}

TEST_F(Pictures, ALatePictureDoesNotReplaceANewerChoice) {
  Ref<Sprite> sprite = resources().spriteWithFile("head.png");
  resources().spriteChangeFile(sprite, "wait.png");
  arrives("head.png");
  // The download of head.png still finishes, but the sprite has since been given another picture
  // and must keep it.
  EXPECT_EQ(sprite->pictureName(), "wait.png");
}

TEST_F(Pictures, FailedAndBrokenFilesLeaveThePlaceholder) {
  web.answer("junk.png", {"no picture"});
  for (auto* path : {"junk.png", "nowhere.png"}) {
    Ref<Sprite> sprite = resources().spriteWithFile(path, "wait.png", false);
    arrives(path);
    EXPECT_EQ(sprite->pictureName(), "wait.png");
    // The junk did arrive, but a file that is no picture may not stay in storage, or it would
    // count as present.
    EXPECT_FALSE(GetFile::FileExist(path));
  }
  files::write("head.png", "cut off");
  // A broken file already in storage shows the placeholder and is fetched anew, so the sprite made
  // next ends up with the real picture.
  EXPECT_EQ(resources().spriteWithFile("head.png", "wait.png", false)->pictureName(), "wait.png");
  Ref<Sprite> again = resources().spriteWithFile("head.png");
  arrives("head.png");
  EXPECT_EQ(again->width(), 100);
}

TEST_F(Pictures, AMaskedOneArrivesUprightAndMovedDown) {
  Ref<Sprite> sprite = resources().spriteWithFile("head.png", "wait.png", false, "wait.png", 10);
  arrives("head.png");
  Pixels pixels = sprite->frame()->pixels();
  EXPECT_FALSE(sprite->flipY());
  // The mask leaves out the top 10 rows and the picture starts below them, so row 5 is clear. Red,
  // rows 0 to 49 in the file, now covers 10 to 59, and blue starts at 60.
  EXPECT_EQ(pixels.at(50, 5)[3], 0);
  EXPECT_EQ(pixels.at(50, 55)[0], 255);
  EXPECT_EQ(pixels.at(50, 65)[2], 255);
}

TEST_F(Pictures, AFriendsPictureComesFromItsOwnAddress) {
  web.answer("/faces/7", {png(55, 55)});
  Ref<Sprite> face = resources().spriteWithFileKakao("friend7.png", {}, web.url() + "/faces/7", "none.png");
  arrives("friend7.png");
  // The 55-point picture is shown at twice its size.
  EXPECT_EQ(face->boundingBox().size(), Size(110, 110));
  EXPECT_EQ(face->pictureName(), "friend7.png");
}

TEST_F(Pictures, FramesOfASheetAreBlankUntilItsTextureArrives) {
  writeSheet("coins.plist", 2);
  web.answer("/one/coins.pvr.ccz", {png(16, 16)});
  resources().addSpriteFramesWithFile("coins.plist");
  Ref<Sprite> coin = resources().spriteWithSpriteFrameName("coin.png");
  // The size comes from the sheet alone, so layout works before the texture is there.
  EXPECT_EQ(coin->contentSize(), Size(8, 6));
  arrives("coins.pvr.ccz");
  // Stops here on failure, since the next line dereferences the result.
  ASSERT_TRUE(frames::findReal("coin.png"));
  EXPECT_EQ(coin->texture(), frames::findReal("coin.png")->texture.get());
  resources().removeSpriteFramesFromFile("coins.plist");
  EXPECT_FALSE(frames::sheetLoaded("coins.plist"));
}

TEST_F(Pictures, AnUnknownFrameIsReported) {
  // The same sheet as above but with format 4, which yields no frame, so the lookup fails and is
  // reported.
  writeSheet("coins.plist", 4);
  resources().addSpriteFramesWithFile("coins.plist");
  EXPECT_EQ(resources().spriteWithSpriteFrameName("coin.png"), nullptr);
  EXPECT_EQ(r.frame().alerts.at(0), "Notification: Can not find spriteFrame(coin.png) failed!");
}

TEST_F(Pictures, ASecondBattleMustWaitAMoment) {
  EXPECT_TRUE(CCReourceManager::getIsCanBattle());
  CCReourceManager::s_waitBattleTime = 0;
  r.run(1.7);
  // At 1.7 seconds it is still too early and at 2.2 it is not. Asking once a second afterwards
  // must not start a new wait.
  EXPECT_FALSE(CCReourceManager::getIsCanBattle());
  r.run(0.5);
  for (int second = 0; second < 15; ++second) EXPECT_TRUE((r.run(1), CCReourceManager::getIsCanBattle()));
}

}  // namespace
