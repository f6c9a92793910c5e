#include <sys/resource.h>
#include <sys/wait.h>
#include <unistd.h>

#include <filesystem>

#include "app/entry.h"
#include "app/launch_layer.h"
#include "engine/audio.h"
#include "engine/files.h"
#include "engine/image_formats.h"
#include "net/my_thread.h"
#include "net/web/game_http.h"
#include "platform/settings.h"
#include "protocol/world_city_battle.h"
#include "state/globel_value.h"
#include "support/paths.h"
#include "support/web_server.h"
#include "support/window_tour.h"
#include "ui/kit/kit.h"

TOUR_WINDOWS(
    "src/app",
    .prepare = [](Robot& r, const std::string&) { GlobelValue::gameApkDownLoadPath = r.storage() + "new.apk"; },
    .veteran = false);

namespace {

constexpr RobotSetup kFreshPhone{.world = false, .scene = false};

std::vector<std::string> argumentsOf(Robot& r, const char* method) {
  std::vector<std::string> texts;
  for (const java::Call& call : r.java().calls(method)) texts.push_back(call.text());
  return texts;
}

bool reachedEntry() { return runningSceneIs("CCGameEnter"); }

}  // namespace

TEST(StartUp, LeadsFromTheFirstCallToTheLoginEntry) {
  WebServer web;
  Robot r(kFreshPhone);
  GlobelValue::scaleX = GlobelValue::scaleY = 1;
  files::setStorageRoot("/nowhere/");
  r.java().answer("getEffectSound", "0.25").answer("getBackSound", "abc").remove("isDebugAble");
  r.launch();

  EXPECT_EQ(files::storageRoot(), r.storage());
  EXPECT_EQ(GlobelValue::gameApkDownLoadPath, r.storage() + "apk/zad_vorn.apk");
  EXPECT_EQ(screenScale(), Vec(1.6f, 1.5f));
  EXPECT_EQ(GlobelValue::s_isOpenDebug, "false");
  EXPECT_EQ(audio::effectsVolume(), 0.25f);
  EXPECT_EQ(audio::musicVolume(), 0);
  EXPECT_EQ(audio::currentMusic(), "Sound/startgame.mp3");
  EXPECT_EQ(i32(GlobelValue::s_worldCitySLReward.rewardType), -1);
  EXPECT_EQ(MyThread::SERVER_PORT, 9118);
  EXPECT_EQ(gameText("pretext.updategame.skip"), "暂不更新");
  EXPECT_EQ(settings::text("web.accountHost"), web.url()) << "what the host has set stays";
  EXPECT_TRUE(runningSceneIs("StartLogo"));

  const auto folders = argumentsOf(r, "createDir");
  ASSERT_EQ(folders.size(), 337u);
  EXPECT_EQ(folders[0], "Update");
  EXPECT_EQ(folders[1 + 2 * 147], "Image/ExWeapon/SB076");
  EXPECT_EQ(folders[2 + 2 * 159], "Update/Map/Map_zh_CN/Area");
  EXPECT_EQ(folders.back(), "Update/Xml/Xml_zh_CN");

  r.launch();
  EXPECT_EQ(r.java().timesCalled("gameBegin"), 1) << "a second start leaves the game alone";
  ASSERT_TRUE(r.until([&] { return r.find<CCGameLanch>(); }));
  EXPECT_TRUE(r.snapshot("splash").sees("UI/i_03.png"));
  ASSERT_TRUE(r.until(reachedEntry));
  ASSERT_FALSE(web.requests().empty());
  EXPECT_NE(web.requests()[0].target.find("5f1c0a7be2d94c36"), std::string::npos) << "the device report";
}

TEST(StartUp, StopsWithoutAStorage) {
  Robot r(kFreshPhone);
  r.java().answer("getSdCardPath", "");
  r.launch().run(1).back();
  EXPECT_EQ(r.alerts, std::vector<std::string>{"Error: sdcardPath=NULL"});
  EXPECT_EQ(r.java().calls().size(), 1u);
  EXPECT_FALSE(r.scene());
}

TEST(StartUp, StandsStillInTheBackground) {
  Robot r(kFreshPhone);
  r.launch();
  director().application()->enteredBackground();
  r.run(20, 0.1);
  EXPECT_TRUE(audio::paused());
  EXPECT_FALSE(r.find<CCGameLanch>() || reachedEntry());
  director().application()->returnedToForeground();
  EXPECT_FALSE(audio::paused());
  EXPECT_TRUE(r.until(reachedEntry));
}

// The first start was cut off while a sheet was copied out of the package.
TEST(StartUp, HalfACopyHidesNoPictures) {
  const std::string package = paths::scratch() + "package/", sheet = "Image/BattleUI/BattleUI";
  std::filesystem::copy(paths::world(), package, std::filesystem::copy_options::recursive);
  files::write(package + sheet + ".plist",
               "<plist><dict><key>frames</key><dict><key>battle.png</key><dict><key>frame</key>"
               "<string>{{0,0},{20,20}}</string></dict></dict></dict></plist>");
  savePng(Pixels(20, 20), package + sheet + ".pvr.ccz");
  for (const char* half : {".plist", ".pvr.ccz"}) {
    Robot r({.standIns = false, .world = false, .scene = false});
    for (const char* ending : {".plist", ".pvr.ccz"}) {
      const std::string whole = files::read(package + sheet + ending).value();
      files::write(sheet + ending, whole.substr(0, whole.size() / (ending == half ? 2 : 1)));
    }
    app::start(winSize(), package);
    EXPECT_TRUE(frames::findReal("battle.png")) << half;
    frames::unloadSheet(sheet + ".plist"), textures::dropUnused();
  }
}

TEST(StartUp, RemovesWhatABrokenWriteHasLeft) {
  Robot r(kFreshPhone);
  if (fork() == 0) {
    const rlimit little{1 << 20, 1 << 20};
    setrlimit(RLIMIT_FSIZE, &little);
    files::write("UI/large.png", std::string(3 << 20, 'x'));  // ends the process
    _exit(0);
  }
  int status = 0;
  wait(&status);
  ASSERT_TRUE(WIFSIGNALED(status));
  r.launch();
  for (const auto& entry : std::filesystem::recursive_directory_iterator(r.storage())) {
    EXPECT_FALSE(entry.is_regular_file() && entry.file_size() >= 1 << 20) << entry.path();
  }
}

struct Copies {
  const char *small, *checkedVersion;
  size_t count;
};
class SheetCopies : public testing::TestWithParam<Copies> {};

TEST_P(SheetCopies, AreMadeOfWhatIsMissingOrOld) {
  Robot r({.standIns = false, .world = false, .scene = false});
  files::write("Image/QT234.pvr.ccz", "there");
  files::write("UI/c_1.pvr.ccz", "there");
  r.java().answer("isSmall", GetParam().small).answer("isNeedCheck", GetParam().checkedVersion);
  r.launch();
  EXPECT_EQ(argumentsOf(r, "CopySingleFile").size(), GetParam().count);
}
INSTANTIATE_TEST_SUITE_P(StartUp, SheetCopies,
                         testing::Values(Copies{"true", "", 0}, Copies{"false", "1.8.5.0", 31 + 25},
                                         Copies{"false", "1.7", 31 + 26}));

struct Splash {
  const char *channel, *account;
  double sdkLoginAt, entryAt;  // seconds; the SDK has an account as soon as its login has opened
};
class Splashes : public testing::TestWithParam<Splash> {};

TEST_P(Splashes, LastAsLongAsTheChannelNeeds) {
  const Splash& splash = GetParam();
  Robot r;
  GlobelValue::current_chanel_flag = splash.channel;
  double seconds = 0, sdkLoginAt = 0;
  r.java().answer("getAccountInfo", splash.account).answerWith("loginSdk", [&](const java::Call&) {
    sdkLoginAt = seconds;
    r.java().answer("getAccountInfo", "liubei");
    return "";
  });
  r.open("CCGameLanch").snapshot(splash.channel);
  EXPECT_EQ(r.sees("UI/i_01_Indonesia.png"), splash.channel == std::string("xiongmaowan"));
  for (; !reachedEntry() && seconds < 20; seconds += 0.05) r.run(0.05, 0.05);
  EXPECT_NEAR(sdkLoginAt, splash.sdkLoginAt, 0.3);
  EXPECT_NEAR(seconds, splash.entryAt, 0.3);
}
INSTANTIATE_TEST_SUITE_P(Launch, Splashes,
                         testing::Values(Splash{"xiongmaowan", "", 0, 2}, Splash{"xiaomi", "known", 0, 4},
                                         Splash{"xiaoqi", "", 3, 6}, Splash{"zadyxfan", "", 6, 9}));

TEST(Launch, AMessageOfTheServiceEndsTheGame) {
  Robot r;
  r.open("CCGameLanch");
  CCGameHttp::checkServerEnd = "维护中";
  r.find<CCGameLanch>()->checkService(0);
  EXPECT_TRUE(r.frame().sees("维护中"));
  r.tapTag(FramedBox::kOkTag);
  EXPECT_TRUE(director().ended());
}
