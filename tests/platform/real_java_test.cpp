// The library inside a real Java machine. The machine starts in the test's process, which holds the sanitizer.

#include <thread>

#include "engine/text_field.h"
#include "platform/java_tools.h"
#include "platform/log.h"
#include "state/containers.h"
#include "state/store/device.h"
#include "state/user_data.h"
#include "support/paths.h"
#include "support/real_java.h"
#include "ui/kit/kit.h"

namespace {

void expectEveryTypeToCross() {
  const std::string text = std::string("刘备 😀\0!", 13);
  JavaTools::setInfo("setStored", text);
  EXPECT_EQ(JavaTools::getInfo("getStored"), text);
  EXPECT_EQ(JavaTools::jniGetValue("😀"), 0x1f600);
  EXPECT_EQ(JavaTools::subStr("三国演义", 1, 2), "国演");
  EXPECT_EQ(JavaTools::measureText("abc", "font", 10), 7.5f);
  EXPECT_FALSE(JavaTools::isUserNameRight("b"));
  JavaTools::checkAddTime(-5'000'000'000);
  EXPECT_EQ(JavaTools::getInfo("getStored"), "-5000000000");
  JavaTools::setIsNumOnly(true);
  EXPECT_EQ(JavaTools::getInfo("getStored"), "true");
}

void expectFaultsToBeHarmless() {
  EXPECT_EQ(JavaTools::getInfo("getFailure"), "");
  EXPECT_TRUE(JavaTools::isUserNameRight("")) << "it throws, so the name cannot be checked";
  EXPECT_EQ(JavaTools::getInfo("getNull"), "");
  EXPECT_EQ(JavaTools::getInfo("noSuchMethod"), "");
  EXPECT_EQ(JavaTools::userJavaMethodEx("inNoSuchClass", "kept"), "kept");
  EXPECT_EQ(JavaTools::getInfo("getHalfAPair"), "a\uFFFD");
  JavaTools::setInfo("setStored", "a\xf0\x9f");
  EXPECT_EQ(JavaTools::getInfo("getStored"), "a\uFFFD\uFFFD");
}

struct InputProbe : Layer {
  InputProbe() {
    claimTouches(-1000, true);
    setBackKeyEnabled(true);
  }
  bool onTouchBegan(const Touch&) override { return true; }
  void onTouchEnded(const Touch& touch) override { tapped = touch.location; }
  void onBackKey() override { ++backs; }

  Vec tapped;
  int backs = 0;
};

void javaCalls(const char* method, const std::string& argument = {}) { JavaTools::setInfo(method, argument); }
bool frame() { return JavaTools::getInfo("frame") == "true"; }

void expectInputToArrive() {
  auto* probe = runningScene()->add(make<InputProbe>(), {});
  javaCalls("tap", "10 20");
  javaCalls("key", "4");
  frame();
  EXPECT_EQ(probe->tapped, Vec(10, 220));
  EXPECT_EQ(probe->backs, 1);

  auto* field = probe->add(make<TextField>("", 20), {});
  field->attachKeyboard();
  javaCalls("type", "赵云");
  javaCalls("key", "67");
  EXPECT_EQ(field->text(), "赵");

  javaCalls("pause");
  EXPECT_TRUE(director().paused());
  javaCalls("resume");
  EXPECT_FALSE(director().paused());
}

void expectAccountNewsToArrive() {
  EXPECT_EQ(JavaTools::getInfo("knowsServer"), "false");
  GameUserData::s_serverInfo = GameServerInfo({"1", "桃园", "127.0.0.1"});
  EXPECT_EQ(JavaTools::getInfo("knowsServer"), "true");

  CCProgress::openProgress();
  javaCalls("regionalLogin");
  EXPECT_TRUE(GameUserData::s_isLogined && GameUserData::s_isVNSdkLogined && !CCProgress::getProgress());
  EXPECT_EQ(std::exchange(GameUserData::s_loginname, "old"), "刘备");

  DeviceStore::current_chanel_flag = "360tg";
  javaCalls("switchAccount");
  EXPECT_EQ(GameUserData::s_loginname, "old") << "there a dialog leads through the switch";
  DeviceStore::current_chanel_flag = "zad";
  javaCalls("switchAccount");
  EXPECT_EQ(GameUserData::s_loginname, "刘备");
  frame();
  EXPECT_TRUE(runningSceneIs("CCGameChanglePlayerSence"));
}

}  // namespace

TEST(RealJava, RunsTheGameThroughItsNatives) {
  setenv("SDL_AUDIODRIVER", "dummy", true);
  ASSERT_NO_FATAL_FAILURE(realJava::launch(paths::build() + "libkingdoms.so"));
  javaCalls("setStored", paths::scratch());
  javaCalls("start", paths::world());
  ASSERT_TRUE(frame());
  ASSERT_TRUE(runningSceneIs("StartLogo"));
  const Application* game = director().application();
  javaCalls("start", paths::world());
  EXPECT_EQ(director().application(), game);
  EXPECT_EQ(DeviceStore::scaleX, 0.5f);

  expectInputToArrive();
  expectAccountNewsToArrive();
  javaCalls("end");
  EXPECT_FALSE(frame());
}

TEST(RealJava, CallsAndIsCalledFromAnyThread) {
  ASSERT_NO_FATAL_FAILURE(realJava::launch(paths::build() + "libkingdoms.so"));
  std::vector<std::string> log;
  logs::setDebug(true);
  logs::setSink([&](logs::Level, const std::string& line) { log.push_back(line); });
  const auto converse = [&] {
    expectEveryTypeToCross();
    expectFaultsToBeHarmless();
    EXPECT_TRUE(
        holds(log, "Java method com/vorn/mopas/maingame/Zad_Vorn.getFailure threw java.lang.IllegalStateException"));
    log.clear();
    JavaTools::setInfo("callNatives", "关羽🐎");
    log.resize(2);
    EXPECT_EQ(log, (std::vector<std::string>{"keplo test native:-7", "keplo test native str:关羽🐎"}));
  };
  converse();
  std::thread(converse).join();
  logs::setSink({});
}
