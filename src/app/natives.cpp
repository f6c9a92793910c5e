// What the application's Java side calls directly, on the thread that runs the frames.

#include "platform/java_machine.h"
#include "platform/java_tools.h"
#include "state/channel.h"
#include "state/store/device.h"
#include "state/user_data.h"
#include "ui/kit/door_names.h"
#include "ui/kit/kit.h"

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

// The player has switched accounts inside the channel's SDK.
JNIEXPORT void Java_com_vorn_jni_tool_ZadVornJniTool_ExchangeAcc(JNIEnv*, jobject) {
  if (on360Channel()) {
    openWindow("CCExchangeAccountDialog"_door);
    return;
  }
  logDebug("current_chanel_flag==%s", DeviceStore::current_chanel_flag.c_str());
  GameUserData::s_loginname = JavaTools::getInfo("getAccountInfo");
  logDebug("keplo exchange name:%s", GameUserData::s_loginname.c_str());
  go("CCGameChanglePlayerSence"_door, {.fade = 0});
}

// Whether a game server has been chosen.
JNIEXPORT jboolean Java_com_vorn_jni_tool_ZadVornJniTool_GetConnectServer(JNIEnv*, jobject) {
  const std::string address = GameUserData::s_serverInfo.getServerInfo(GameServerInfo::kAddress);
  logDebug("keplo server:%s", address.c_str());
  return !address.empty();
}

JNIEXPORT void Java_com_vorn_jni_tool_ZadVornJniTool_DirectorEnd(JNIEnv*, jobject) {
  logDebug("qvx native game DirectorEnd");
  director().end();
}

// The regional SDK has logged the player in; the login screens watch the two flags.
JNIEXPORT void Java_vn_prux_kestravilo_ZadVornJniTool_CppVnLoginGame(JNIEnv*, jobject) {
  CCProgress::closeProgress();
  GameUserData::s_isVNSdkLogined = GameUserData::s_isLogined = true;
  GameUserData::s_loginname = JavaTools::getInfo("getAccountInfo");
  logDebug("nr.wepi vn java call cpp loginname:%s", GameUserData::s_loginname.c_str());
}

}  // extern "C"
