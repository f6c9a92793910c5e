// The library inside a real Java machine. The machine starts in the test's process, which holds the sanitizer.

#include <dlfcn.h>
#include <jni.h>

#include <thread>

#include "engine/text_field.h"
#include "platform/java_tools.h"
#include "platform/log.h"
#include "state/store/device.h"
#include "state/user_data.h"
#include "support/paths.h"
#include "ui/kit/kit.h"

namespace {

void compileJavaSide(const std::string& launcher, const std::string& application) {
  const std::string javac = "'" + paths::javaHome() + "/bin/javac' -d ";
  const std::string command = "cd '" + paths::source() + "tests/platform/java' && " + javac + launcher +
                              " Launcher.java && " + javac + application + " $(find */ -name '*.java')";
  ASSERT_EQ(std::system(command.c_str()), 0);
}

/// Starts a machine that checks every JNI call, and lets it load the library.
void launchJava() {
  const std::string launcher = paths::scratch() + "launcher/", application = paths::scratch() + "application/";
  ASSERT_NO_FATAL_FAILURE(compileJavaSide(launcher, application));

  void* library = dlopen((paths::javaHome() + "/lib/server/libjvm.so").c_str(), RTLD_NOW);
  ASSERT_TRUE(library) << dlerror();
  std::string texts[] = {
      "-Djava.class.path=" + launcher, "-Xcheck:jni", "-Xint", "-Xmx32m", "-XX:+UseSerialGC", "-XX:-UsePerfData"};
  std::vector<JavaVMOption> options;
  for (std::string& text : texts) options.push_back({text.data()});
  JavaVMInitArgs arguments{JNI_VERSION_1_8, static_cast<jint>(options.size()), options.data()};
  JavaVM* machine = nullptr;
  JNIEnv* env = nullptr;
  const auto create = reinterpret_cast<decltype(&JNI_CreateJavaVM)>(dlsym(library, "JNI_CreateJavaVM"));
  ASSERT_EQ(create(&machine, reinterpret_cast<void**>(&env), &arguments), JNI_OK);

  const jclass type = env->FindClass("Launcher");
  const jmethodID launch = env->GetStaticMethodID(type, "launch", "(Ljava/lang/String;Ljava/lang/String;)V");
  env->CallStaticVoidMethod(type, launch, env->NewStringUTF(application.c_str()),
                            env->NewStringUTF((paths::build() + "libkingdoms.so").c_str()));
  const bool threw = env->ExceptionCheck();
  env->ExceptionDescribe();
  ASSERT_FALSE(threw);
}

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
  javaCalls("tapTopLeft");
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
  setenv("SDL_VIDEODRIVER", "offscreen", true);
  setenv("SDL_AUDIODRIVER", "dummy", true);
  ASSERT_NO_FATAL_FAILURE(launchJava());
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
  ASSERT_NO_FATAL_FAILURE(launchJava());
  std::vector<std::string> log;
  logs::setDebug(true);
  logs::setSink([&](logs::Level, const std::string& line) { log.push_back(line); });
  const auto converse = [&] {
    expectEveryTypeToCross();
    expectFaultsToBeHarmless();
    log.clear();
    JavaTools::setInfo("callNatives", "关羽🐎");
    log.resize(2);
    EXPECT_EQ(log, (std::vector<std::string>{"keplo test native:-7", "keplo test native str:关羽🐎"}));
  };
  converse();
  std::thread(converse).join();
  logs::setSink({});
}
