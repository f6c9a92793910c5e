#include "platform/java_tools.h"

#include <filesystem>
#include <fstream>

#include "host/phone/java_side.h"
#include "platform/log.h"
#include "support/paths.h"

using Tools = JavaTools;

TEST(JavaTools, WithoutJavaEachGivesItsHarmlessResult) {
  EXPECT_EQ(Tools::getInfo("a") + Tools::useJavaMethod("a") + Tools::getToolInfo("a", "b") + Tools::getUTF8("a") +
                Tools::jniGetStrValue("a") + Tools::jniGetValueByClassNameKey("a", "b") + Tools::getGameVerson(),
            "");
  EXPECT_EQ(Tools::userJavaMethodEx("a", "kept"), "kept");
  EXPECT_EQ(Tools::jniGetValue("a"), 0);
  EXPECT_EQ(Tools::measureText("a", "font", 20), 0);
  EXPECT_TRUE(Tools::isUserNameRight("") && Tools::isPassWordRight("") && Tools::isAreaFlagNameRight("") &&
              Tools::isArmyGroupNameRight(""));
  EXPECT_FALSE(Tools::isInWifiStaus() || Tools::isConnectWIFI());
  EXPECT_EQ(Tools::subStr("abcdef", 2, 3), "cde");
  EXPECT_EQ(Tools::subStr("abcdef", 9, 3), "");
}

TEST(JavaTools, AskTheRightClassBySignature) {
  const std::string game = "com/vorn/mopas/maingame/", tools = "com/vorn/zadtools/MainTools.", s = "Ljava/lang/String;";
  const std::pair<std::function<void()>, std::string> cases[] = {
      {[] { Tools::getInfo("m"); }, game + "Zad_Vorn.m()" + s},
      {[] { Tools::useJavaMethod("m", "v"); }, game + "GameTools.m(" + s + ")V"},
      {[] { Tools::userJavaMethodEx("m", "v"); }, game + "GameTools.m(" + s + ")" + s},
      {[] { Tools::getToolInfo("m"); }, tools + "m()" + s},
      {[] { Tools::callFunctionReturnVoid("Other", "m"); }, game + "Other.m()V"},
      {[] { Tools::jniSetValue("k", 1); }, game + "Zad_Vorn.setValuePreferences(" + s + "I)V"},
      {[] { Tools::jniSetStrValue("k", "v"); }, tools + "setStrValuePreferences(" + s + s + ")V"},
      {[] { Tools::isConnectWIFI(); }, game + "Zad_Vorn.isConnectWifi()Z"},
  };
  JavaSide java(paths::scratch(), paths::world());
  for (const auto& [call, expected] : cases) {
    call();
    const java::Call made = java.calls().back();
    EXPECT_EQ(made.classPath + "." + made.method + made.signature, expected);
  }
}

TEST(JavaTools, LogOnlyWhileDebuggingAndNeverASecret) {
  JavaSide java(paths::scratch(), paths::world());
  std::string log;
  logs::setSink([&](logs::Level, const std::string& line) { log += line + "\n"; });
  Tools::setInfo("setVornId", "liu");
  EXPECT_EQ(log, "");
  logs::setDebug(true);
  Tools::getInfo("getVornId");
  Tools::setInfo("setVornPw", "hunter2");
  Tools::getInfo("getVornPw");
  Tools::useJavaMethod("setAccpwd", "hunter2");
  Tools::useJavaMethod("setTempAccToken", "hunter2");
  logs::setSink({});
  EXPECT_NE(log.find("获取信息getVornId，liu\n"), log.npos) << log;
  EXPECT_NE(log.find("获取信息getVornPw，***\n"), log.npos) << log;
  EXPECT_EQ(log.find("hunter2"), log.npos) << log;
}

TEST(JavaSide, KeepsPreferencesOverARestartAndPasswordsEncrypted) {
  {
    JavaSide java(paths::scratch(), paths::world());
    Tools::setInfo("setVornPw", "hunter2");
    Tools::jniSetStrValue("a key", "two \"quoted\"\nlines");
    Tools::jniInitValue("liu", "7");
    Tools::jniSetValue("guideIding", 3);
  }
  EXPECT_EQ(Tools::getInfo("getVornPw"), "") << "no Java side any more";
  std::ifstream file(paths::scratch() + "phone_preferences.txt");
  const std::string stored(std::istreambuf_iterator<char>(file), {});
  EXPECT_NE(stored.find("VornPw"), stored.npos);
  EXPECT_EQ(stored.find("hunter2"), stored.npos);

  JavaSide java(paths::scratch(), paths::world());
  EXPECT_EQ(Tools::getInfo("getVornPw"), "hunter2");
  EXPECT_EQ(Tools::jniGetStrValue("a key"), "two \"quoted\"\nlines");
  for (const auto& [server, progress] : {std::pair{"8", 0}, {"7", 3}}) {
    Tools::jniInitValue("liu", server);
    EXPECT_EQ(Tools::jniGetValue("guideIding"), progress);
  }
  Tools::setInfo("clearInfos", "__");
  EXPECT_EQ(Tools::getInfo("getVornPw"), "");
}

TEST(JavaSide, CopiesOutOfThePackageOnlyIntoTheStorage) {
  const std::string storage = paths::scratch() + "storage/";
  JavaSide java(storage, paths::source());
  EXPECT_EQ(Tools::getInfo("getSdCardPath"), storage);
  Tools::useJavaMethod("CopySingleFile", "src/prelude.h");
  Tools::useJavaMethod("createDir", "Update/UI");
  Tools::useJavaMethod("createDir", "../outside");
  EXPECT_TRUE(std::filesystem::is_regular_file(storage + "src/prelude.h"));
  EXPECT_TRUE(std::filesystem::is_directory(storage + "Update/UI"));
  EXPECT_FALSE(std::filesystem::exists(paths::scratch() + "outside"));
}

TEST(JavaSide, LetsATestReplaceOrRemoveOneAnswer) {
  JavaSide java(paths::scratch(), paths::world());
  EXPECT_EQ(Tools::subStr("三国演义", 1, 2), "国演");
  java.answer("getChanelPlatForm", "xiaomi").answer("isConnectWifi", false).remove("getSubStr");
  EXPECT_EQ(Tools::getInfo("getChanelPlatForm"), "xiaomi");
  EXPECT_FALSE(Tools::isConnectWIFI());
  EXPECT_EQ(Tools::subStr("三国演义", 3, 3), "国");
  EXPECT_EQ(java.lastTexts("getSubStr"), (std::vector<std::string>{"三国演义", "3", "3"}));
}
