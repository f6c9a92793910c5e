// What the application's Java side calls directly.

#include "platform/java_machine.h"
#include "platform/log.h"

extern "C" {

JNIEXPORT jint JNI_OnLoad(JavaVM* machine, void*) {
  java::useMachine(machine);
  return JNI_VERSION_1_4;
}

JNIEXPORT void Java_com_vorn_jni_tool_ZadVornJniTool_KeploSdkTest(JNIEnv*, jobject, jint number) {
  logDebug("keplo test native:%d", number);
}

JNIEXPORT void Java_com_vorn_jni_tool_ZadVornJniTool_KeploTestStr(JNIEnv* env, jobject, jstring text) {
  logDebug("keplo test native str:%s", java::toUtf8(env, text).c_str());
}

}  // extern "C"
