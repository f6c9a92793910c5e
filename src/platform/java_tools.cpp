/*
 * Wraps the static Java methods that the game uses. Where the caller names the method, the call
 * goes through `query`, `tell` or straight to `java::call`, and the log tells whether it was
 * found, with values hidden when a name marks them as secret. Methods with a fixed name go through
 * the local `call`, which gives a default when Java has no answer. Nothing is kept between calls,
 * and failures are not thrown: the caller sees a default, an empty text or its own text again.
 */
#include "platform/java_tools.h"

#include <algorithm>

#include "platform/cipher.h"
#include "platform/java.h"
#include "platform/log.h"

using java::kMainGame;
using java::kMainTools;
using java::kTools;
using std::string;

namespace {

using Text = JavaTools::Text;
using Arguments = std::vector<java::Value>;

/// `value` as the log may show it: hidden when the name of its method or key tells that it is a secret.
const char* shown(string name, Text value) {
  // In lower case, so that "getPassWord" is caught by the mark "password".
  for (char& letter : name) letter = static_cast<char>(std::tolower(static_cast<unsigned char>(letter)));
  for (const char* mark : {"pw", "password", "token"})
    if (name.find(mark) != string::npos) return "***";
  // Points into `value`, so it is good only while the caller's text lives unchanged.
  return value.c_str();
}

void logMissingQuery(Text method) {
  logDebug("jni:此函数%s不存在", method.c_str());
  logDebug("jni-java函数%s执行完毕", method.c_str());
}

/// Asks a method that the caller names for a text.
string query(const char* classPath, Text method, Arguments arguments = {}) {
  // No value also stands for a method that threw or whose signature differs, so "不存在" in the log
  // does not prove that the name is missing.
  const auto answer = java::call<string>(classPath, method, std::move(arguments));
  if (!answer) {
    logMissingQuery(method);
    return {};
  }
  logDebug("jni:此函数%s存在", method.c_str());
  logDebug("获取信息%s，%s", method.c_str(), shown(method, *answer));
  return *answer;
}

/// Hands a text to a method that the caller names, and tells whether it was there.
bool tell(const char* classPath, Text method, Text value) {
  // Looked up as "(Ljava/lang/String;)V", so a Java method of that name that returns something
  // counts as missing.
  const bool found = java::call(classPath, method, {value}).has_value();
  if (found)
    logDebug("jni:此函数存在 %s value=%s", method.c_str(), shown(method, value));
  else
    logDebug("jni:此函数不存在");
  return found;
}

/// A method with a wrapper of its own.
struct Fixed {
  const char* classPath;
  const char* name;
  // Logged after the method has answered, not before the call; null logs nothing.
  const char* entryLine = nullptr;
};

// Without a template argument `Result` follows from `whenMissing`: passing true makes it bool, so
// the signature ends in "Z". With neither it is `Void`. The default of a number is 0, of a text
// the empty one.
template <class Result = java::Void>
Result call(const Fixed& method, Arguments arguments = {}, Result whenMissing = {}) {
  const auto answer = java::call<Result>(method.classPath, method.name, std::move(arguments));
  if (!answer)
    logDebug("jni:此函数不存在%s", method.name);
  else if (method.entryLine)
    logDebug("%s", method.entryLine);
  logDebug("jni-java函数执行完毕");
  return answer.value_or(whenMissing);
}

}  // namespace

string JavaTools::getInfo(Text method) { return query(kMainGame, method); }

string JavaTools::useJavaMethod(Text method) { return query(kTools, method); }

string JavaTools::getToolInfo(Text method) { return query(kMainTools, method); }

string JavaTools::getToolInfo(Text method, Text value) {
  logDebug("maintools %s %s", method.c_str(), shown(method, value));
  return query(kMainTools, method, {value});
}

void JavaTools::setInfo(Text method, Text value) {
  if (tell(kMainGame, method, value)) {
    logDebug("setInfo success");
    logDebug("载入信息成功 %s", shown(method, value));
  }
  logDebug("jni-java函数执行完毕 %s", method.c_str());
}

void JavaTools::useJavaMethod(Text method, Text value) {
  if (tell(kTools, method, value)) logDebug("useJavaMethod success");
  logDebug("jni-java函数执行完毕 %s", method.c_str());
}

string JavaTools::userJavaMethodEx(Text method, Text value) {
  // Without an answer the caller gets its own text back, where `getToolInfo` would give an empty
  // one.
  const auto answer = java::call<string>(kTools, method, {value});
  if (!answer) logMissingQuery(method);
  return answer.value_or(value);
}

void JavaTools::callFunctionReturnVoid(Text className, Text method) {
  // The class name is relative to the game's package: "GameTools" gives the same path as `kTools`.
  const string classPath = java::kGamePackage + className;
  if (java::call(classPath, method)) {
    logDebug("jni: %s 此函数存在 %s", classPath.c_str(), method.c_str());
    logDebug("callFunctionReturnVoid success");
  } else {
    logDebug("jni:此函数不存在");
  }
  logDebug("jni-java函数执行完毕 %s", method.c_str());
}

string JavaTools::jniGetValueByClassNameKey(Text method, Text key) {
  const auto answer = java::call<string>(kMainGame, method, {key});
  if (!answer) {
    logDebug("jni:此函数%s不存在%s", method.c_str(), key.c_str());
    logDebug("jni-java函数%s执行完毕", method.c_str());
    return {};
  }
  logDebug("jni:此函数%s存在%s", method.c_str(), key.c_str());
  // Method and key are joined for the search, so a key such as "userPw" hides the value even when
  // the method's name is harmless.
  logDebug("获取信息%s，%s", method.c_str(), shown(method + " " + key, *answer));
  return *answer;
}

void JavaTools::jniSetValueByClassNameKeyValue(Text method, Text key, Text value) {
  const char* logged = shown(method + " " + key, value);
  if (java::call(kMainGame, method, {key, value}))
    logDebug("jni:此函数%s存在%s  %s", method.c_str(), key.c_str(), logged);
  else
    logDebug("jni:此函数%s不存在%s  %s", method.c_str(), key.c_str(), logged);
  logDebug("jni-java函数%s执行完毕", method.c_str());
}

void JavaTools::jniInitValue(Text userName, Text serverId) {
  call({kMainGame, "initPreferences", "进入jniInitValue"}, {userName, serverId});
}

// 0 when Java gives no answer, which a caller cannot tell from a stored 0.
int JavaTools::jniGetValue(Text key) { return call<int>({kMainGame, "getValuePreferences"}, {key}); }

// The type of `value` is part of the lookup: int makes the signature "(Ljava/lang/String;I)V", and
// a wider type would ask for another method.
void JavaTools::jniSetValue(Text key, int value) {
  call({kMainGame, "setValuePreferences", "进入jniSetValue"}, {key, value});
}

void JavaTools::jniRemoveValue(Text key) { call({kMainGame, "removePreferences", "进入jniRemoveValue"}, {key}); }

// The calls for text values go to `kMainTools`, those for numbers to `kMainGame`.
string JavaTools::jniGetStrValue(Text key) { return call<string>({kMainTools, "getStrValuePreferences"}, {key}); }

void JavaTools::jniSetStrValue(Text key, Text value) {
  call({kMainTools, "setStrValuePreferences", "进入jniSetStrValue"}, {key, value});
}

void JavaTools::jniRemoveStrValue(Text key) { call({kMainTools, "removeStrPreferences"}, {key}); }

string JavaTools::jnigetEncodeString(Text first, Text second) {
  return call<string>({kMainGame, "getEncodeString", "进入getEncodeString"}, {first, second});
}

string JavaTools::jnigetNoEncodeString(Text first, Text second) {
  return call<string>({kMainGame, "getNoEncodeString", "进入getNoEncodeString"}, {first, second});
}

void JavaTools::jnigetAccessToken(Text text) { call({kMainGame, "getAccessToken", "进入jnigetAccessToken"}, {text}); }

string JavaTools::subStr(Text text, int start, int length) {
  // `substr` throws when the start lies beyond the end, so it is held within the text: for 5
  // bytes, -2 becomes 0 and 9 becomes 5, which gives an empty result. This serves only the
  // fallback, which counts in bytes; Java gets `start` as it came.
  const size_t from = std::min<size_t>(std::max(start, 0), text.size());
  return call({kMainGame, "getSubStr"}, {text, start, length}, text.substr(from, length));
}

string JavaTools::getUTF8(Text text) { return call<string>({kMainGame, "decodeUnicode"}, {text}); }

// 0 when Java gives no answer, so a caller that divides by the width has to check it.
float JavaTools::measureText(Text text, Text fontName, int size) {
  return call<float>({kMainGame, "measureText"}, {text, fontName, size});
}

// Without an answer from Java the name counts as right; the three checks below do the same.
bool JavaTools::isUserNameRight(Text name) { return call({kMainGame, "isUserNameRight"}, {name}, true); }

bool JavaTools::isPassWordRight(Text password) { return call({kMainGame, "isPassWordRight"}, {password}, true); }

bool JavaTools::isAreaFlagNameRight(Text name) { return call({kMainGame, "isAreaFlagNameRight"}, {name}, true); }

bool JavaTools::isArmyGroupNameRight(Text name) { return call({kMainGame, "isArmyGroupNameRight"}, {name}, true); }

// Here no answer reads as false, unlike in the name checks above.
bool JavaTools::isInWifiStaus() { return call<bool>({kMainGame, "isInWifiStaus"}); }

bool JavaTools::isConnectWIFI() { return call<bool>({kMainGame, "isConnectWifi"}); }

void JavaTools::gotoWIFISetting() { call({kMainGame, "goToWifi"}); }

void JavaTools::installGameAPK() { call({kMainGame, "installGameAPK"}); }

// The 64-bit type makes the signature "(J)V"; with a 32-bit one it would be "(I)V" and the lookup
// would ask for another method.
void JavaTools::checkAddTime(std::int64_t time) { call({kMainGame, "checkAddTime"}, {time}); }

// The log line is written even when Java gave no answer, and then shows an empty name.
string JavaTools::getGameVerson() {
  const string name = call<string>({kMainGame, "getGameVersionName"});
  logDebug("获取信息getGameVersionName，%s", name.c_str());
  return name;
}

string JavaTools::getGameVersionCode() {
  const string code = call<string>({kMainGame, "getGameVersionCode"});
  logDebug("获取信息getGameVersionCode，%s", code.c_str());
  return code;
}

void JavaTools::setIsNumOnly(bool digitsOnly) { call({kMainGame, "setIsNumOnly"}, {digitsOnly}); }

void JavaTools::setEditNum(int characters) { call({kMainGame, "setEditNum"}, {characters}); }

// Logged as hex, since `bytes` may hold zero bytes, at which "%s" would stop.
void JavaTools::showMsg(Text title, std::string_view bytes) {
  logDebug("%s = %s", title.c_str(), Cipher::hex(bytes).c_str());
}
