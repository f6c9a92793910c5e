#pragma once

#include <cstdint>
#include <string>
#include <string_view>

/// What the game asks of the phone. Every call is synchronous and harmless when Java lacks the method: a query then
/// gives empty, 0 or false unless its comment says otherwise. Part of `CCGameSysTools`.
struct JavaTools {
  using Text = const std::string&;

  // Methods of the main-game class, by name.
  static std::string getInfo(Text method);
  static void setInfo(Text method, Text value);
  static std::string jniGetValueByClassNameKey(Text method, Text key);
  static void jniSetValueByClassNameKeyValue(Text method, Text key, Text value);

  // Methods of the tools class, by name.
  static std::string useJavaMethod(Text method);
  static void useJavaMethod(Text method, Text value);
  /// Gives `value` back when the method is missing.
  static std::string userJavaMethodEx(Text method, Text value);

  // Methods of the main tools class, by name.
  static std::string getToolInfo(Text method);
  static std::string getToolInfo(Text method, Text value);

  /// Calls a method of any class in the main-game package.
  static void callFunctionReturnVoid(Text className, Text method);

  /// Opens the stored numbers of one account on one server.
  static void jniInitValue(Text userName, Text serverId);
  static int jniGetValue(Text key);
  static void jniSetValue(Text key, int value);
  static void jniRemoveValue(Text key);

  // The stored texts of the device.
  static std::string jniGetStrValue(Text key);
  static void jniSetStrValue(Text key, Text value);
  static void jniRemoveStrValue(Text key);

  static std::string jnigetEncodeString(Text first, Text second);
  static std::string jnigetNoEncodeString(Text first, Text second);
  static void jnigetAccessToken(Text text);
  /// `length` characters from `start` on; without Java, bytes.
  static std::string subStr(Text text, int start, int length);
  /// Decodes \uXXXX escapes.
  static std::string getUTF8(Text text);
  /// The width of a text in pixels.
  static float measureText(Text text, Text fontName, int size);

  // Whether what the player typed may be used; true when Java cannot check.
  static bool isUserNameRight(Text name);
  static bool isPassWordRight(Text password);
  static bool isAreaFlagNameRight(Text name);
  static bool isArmyGroupNameRight(Text name);

  static bool isInWifiStaus();
  static bool isConnectWIFI();
  static void gotoWIFISetting();
  /// Installs the downloaded package.
  static void installGameAPK();
  /// Tells Java the release time of the package about to be downloaded.
  static void checkAddTime(std::int64_t time);
  static std::string getGameVerson();
  static std::string getGameVersionCode();

  // Limits of the next text input.
  static void setIsNumOnly(bool digitsOnly);
  static constexpr int kUnlimitedInput = 10000;
  static void setEditNum(int characters);

  /// Writes bytes to the debug log, in hexadecimal.
  static void showMsg(Text title, std::string_view bytes);
};
