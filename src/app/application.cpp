/*
 * Brings the game from an empty process to its first scene and handles pause, return and end. The
 * start is a chain in which each step feeds later ones through the static fields of GlobelValue:
 * the storage path comes first, then the folders, the facts about the build, the sprite sheets
 * copied according to those facts, and the stored volumes the sound needs. The first scene is
 * opened once all this is in place. Steps should therefore not be moved without checking which
 * fields they read.
 */
#include "app/application.h"

#include "app/launch_layer.h"
#include "app/storage_layout.h"
#include "config/loading.h"
#include "config/lookups/state_lookups.h"
#include "engine/audio.h"
#include "net/my_thread.h"
#include "platform/java_tools.h"
#include "platform/memory.h"
#include "protocol/city_defense.h"
#include "protocol/festival.h"
#include "protocol/world_city_battle.h"
#include "state/channel.h"
#include "state/globel_value.h"
#include "ui/kit/kit.h"
#include "ui/resources/file_update_check.h"
#include "ui/resources/get_file.h"
#include "ui/resources/resource_manager.h"

namespace {

constexpr double kFrameInterval = 1.0 / 60;

// Paths are joined to sdcardPath without a separator, so it has to end in one. Each resource
// folder is requested twice, in its own place and below "Update", whose own folder is requested
// first.
void prepareStorage() {
  logDebug("sdcardPath=%s", GlobelValue::sdcardPath.c_str());
  GlobelValue::gameApkDownLoadPath = GlobelValue::sdcardPath + "apk/zad_vorn.apk";
  files::setStorageRoot(GlobelValue::sdcardPath);
  files::removeUnfinished();
  JavaTools::useJavaMethod("createDir", "Update");
  for (const std::string& folder : app::resourceFolders()) {
    JavaTools::useJavaMethod("createDir", folder);
    JavaTools::useJavaMethod("createDir", "Update/" + folder);
  }
}

void readBuildFacts() {
  GlobelValue::s_isOpenDebug = JavaTools::useJavaMethod("isDebugAble");
  // No answer counts as "false", and only the exact text "true" turns debugging on.
  if (GlobelValue::s_isOpenDebug.empty()) GlobelValue::s_isOpenDebug = "false";
  logs::setDebug(GlobelValue::s_isOpenDebug == "true");
  GlobelValue::gameVersionName = JavaTools::getGameVerson();
  if (JavaTools::getInfo("getChanelPlatForm") == "ZADdhor") {
    GlobelValue::true_version = JavaTools::getInfo("getTrueVersion");
  }
  GlobelValue::gameVersionCode = "0";
  GlobelValue::s_gameIsSamll = JavaTools::useJavaMethod("isSmall");
  // Despite its name this is no yes or no: gameFileInits compares it with the version name to
  // decide whether the versioned sheets are copied again.
  GlobelValue::s_isNeedCheck = JavaTools::useJavaMethod("isNeedCheck");
  logDebug("GlobelValue::s_isNeedCheck=%s", GlobelValue::s_isNeedCheck.c_str());
}

// The two files of a sheet are checked one by one, so a missing half is copied without its
// partner. In a small package nothing is copied, whatever evenIfPresent says.
void copySheets(std::span<const char* const> sheets, bool evenIfPresent) {
  for (const std::string sheet : sheets) {
    for (const std::string& file : {sheet + ".plist", sheet + ".pvr.ccz"}) {
      logDebug("CheckFile %s", file.c_str());
      if (isSmallPackage() || (!evenIfPresent && GetFile::FileExist(file, GlobelValue::sdcardPath))) continue;
      logDebug("CopySingleFile %s", file.c_str());
      JavaTools::useJavaMethod("CopySingleFile", file);
    }
  }
}

// Text without a number gives 0. strtof also accepts words such as "nan" and "inf", which the
// finite check turns into 0 before they reach the audio engine.
float storedVolume(const char* method) {
  const float volume = std::strtof(JavaTools::getInfo(method).c_str(), nullptr);
  return std::isfinite(volume) ? volume : 0;
}

void readChannelAndVolumes() {
  GlobelValue::current_chanel_flag = JavaTools::getInfo("getChanelPlatForm");
  logInfo("current_chanel_flag=%s", GlobelValue::current_chanel_flag.c_str());
  GlobelValue::current_server_flag = JavaTools::getInfo("getServerFlag");
  GlobelValue::current_chanel_modify_pwd.clear();
  GlobelValue::effecSoundVoice = storedVolume("getEffectSound");
  GlobelValue::backSoundVoice = storedVolume("getBackSound");
}

// The volumes are set before the music starts, so that it does not begin at another loudness. They
// must have been read by readChannelAndVolumes.
void startSound() {
  audio::setEffectsVolume(GlobelValue::effecSoundVoice);
  audio::setMusicVolume(GlobelValue::backSoundVoice);
  audio::preloadEffect(GlobelValue::game_resource_root_path + "Sound/click.mp3");
  const std::string music = GlobelValue::game_resource_root_path + "Sound/startgame.mp3";
  audio::preloadMusic(music);
  audio::playMusic(music, true);
}

}  // namespace

void GameApplication::presetAnswers() {
  // As a u32 this is 4294967295, which keeps "no answer yet" apart from a reward type of 0.
  constexpr u32 kNoReward = -1;
  GlobelValue::festivalStat = {};
  GlobelValue::festivalStat.flag = 1;
  GlobelValue::s_cityBattleWaitPlayerList.players.clear();
  GlobelValue::s_worldCityTYReward.rewardType = kNoReward;
  GlobelValue::s_worldCitySLReward.rewardType = kNoReward;
  GlobelValue::s_worldCityLHReward.rewardType = kNoReward;
}

void GameApplication::launched() {
  director().setFrameInterval(kFrameInterval);
  GlobelValue::sdcardPath = JavaTools::getInfo("getSdCardPath");
  // Without a storage path the start stops here with an alert, and no scene is opened.
  if (GlobelValue::sdcardPath.empty()) return director().alert("sdcardPath=NULL", "Error");
  prepareStorage();
  readBuildFacts();

  logDebug("keplo begin load lua xml");
  config::loadPreTexts();
  gameFileInits();
  logInfo("932748932473294");
  for (const std::string sheet : app::kSheetsLoadedAtLaunch) frames::loadSheet(sheet + ".plist");

  GlobelValue::scaleX = winSize().width / kDesignSize.width;
  GlobelValue::scaleY = winSize().height / kDesignSize.height;
  readChannelAndVolumes();
  MyThread::useDefaultServer();
  presetAnswers();
  startSound();

  // A function is stored and not a finished layer, because the constructor of CCGameLanch already
  // starts its timers and sends the device data.
  MyCheckFilesUpdate::makeLaunchLayer = [] { return make<CCGameLanch>(); };
  go("StartLogo", {.fade = 0});
  JavaTools::setInfo("gameBegin", "__");
  JavaTools::setInfo("setScreenOn", "true");
  GlobelValue::ServiceMM = StateLookups::getServerMMinfo();
}

void GameApplication::gameFileInits() {
  logDebug("gameFileInits");
  copySheets(app::kLastingSheets, false);
  // With "1.2" stored and "1.3" running, the sheets are copied over those present; with equal
  // names, only missing files are.
  copySheets(app::kVersionedSheets, GlobelValue::s_isNeedCheck != GlobelValue::gameVersionName);
}

void GameApplication::enteredBackground() {
  textures::dropUnused();
  memory::giveBack();  // what is put away and small lives longest
  director().pause();
  audio::pause();
}

void GameApplication::returnedToForeground() {
  director().resume();
  audio::resume();
}

// The registry of tables stays: a detached worker may still be reading it.
void GameApplication::ending() {
  audio::end();
  CCReourceManager::releaseManager();
  if (isSmallPackage()) return;
  // The list goes beyond what launched loads: it also names sheets such as "UI/MainUI" and
  // "UI/c_1".
  for (const std::string sheet : app::kSheetsUnloadedAtExit) frames::unloadSheet(sheet + ".plist");
}
