#include "support/real_java.h"

#include <dlfcn.h>
#include <jni.h>

#include "support/paths.h"

namespace realJava {
namespace {

JNIEnv* env = nullptr;

void compile(const std::string& launcher, const std::string& application) {
  const std::string javac = "'" + paths::javaHome() + "/bin/javac' -encoding UTF-8 -d ";
  const std::string command = "cd '" + paths::source() + "tests/platform/java' && " + javac + launcher +
                              " Launcher.java && " + javac + application + " $(find */ -name '*.java')";
  ASSERT_EQ(std::system(command.c_str()), 0);
}

/// Of the launcher; all its methods take two texts and give one.
std::string callLauncher(const char* method, const std::string& first, const std::string& second) {
  const jclass type = env->FindClass("Launcher");
  const jmethodID id = env->GetStaticMethodID(type, method, "(Ljava/lang/String;Ljava/lang/String;)Ljava/lang/String;");
  const auto result = static_cast<jstring>(
      env->CallStaticObjectMethod(type, id, env->NewStringUTF(first.c_str()), env->NewStringUTF(second.c_str())));
  if (env->ExceptionCheck()) {
    env->ExceptionDescribe();
    env->ExceptionClear();
    ADD_FAILURE() << "Java threw an exception";
    return {};
  }
  if (!result) return {};
  const char* text = env->GetStringUTFChars(result, nullptr);
  const std::string copy = text;
  env->ReleaseStringUTFChars(result, text);
  return copy;
}

}  // namespace

void launch(const std::string& library) {
  const std::string launcher = paths::scratch() + "launcher/", application = paths::scratch() + "application/";
  ASSERT_NO_FATAL_FAILURE(compile(launcher, application));

  void* machineLibrary = dlopen((paths::javaHome() + "/lib/server/libjvm.so").c_str(), RTLD_NOW);
  ASSERT_TRUE(machineLibrary) << dlerror();
  std::string texts[] = {
      "-Djava.class.path=" + launcher, "-Xcheck:jni", "-Xint", "-Xmx32m", "-XX:+UseSerialGC", "-XX:-UsePerfData"};
  std::vector<JavaVMOption> options;
  for (std::string& text : texts) options.push_back({text.data()});
  JavaVMInitArgs arguments{JNI_VERSION_1_8, static_cast<jint>(options.size()), options.data()};
  JavaVM* machine = nullptr;
  const auto create = reinterpret_cast<decltype(&JNI_CreateJavaVM)>(dlsym(machineLibrary, "JNI_CreateJavaVM"));
  ASSERT_EQ(create(&machine, reinterpret_cast<void**>(&env), &arguments), JNI_OK);
  callLauncher("launch", application, library);
}

std::string call(const std::string& method, const std::string& argument) {
  env->PushLocalFrame(8);
  const std::string result = callLauncher("call", method, argument);
  env->PopLocalFrame(nullptr);
  return result;
}

}  // namespace realJava
