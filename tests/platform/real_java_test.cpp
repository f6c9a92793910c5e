// The library inside a real Java machine. The machine starts in the test's process, which holds the sanitizer.

#include <dlfcn.h>
#include <jni.h>

#include <thread>

#include "platform/java_tools.h"
#include "platform/log.h"
#include "support/paths.h"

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

}  // namespace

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
