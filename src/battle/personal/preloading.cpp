// Everything that a report needs is fetched and loaded before its first record, so that the battle never waits.

#include "battle/personal/battle_layer.h"
#include "battle/personal/effect_name.h"
#include "battle/personal/effect_tables.h"
#include "engine/audio.h"
#include "state/containers.h"
#include "state/globel_value.h"
#include "ui/data_tools.h"
#include "ui/kit/kit.h"
#include "ui/resources/get_file.h"
#include "ui/sys_tools.h"

namespace battle {
namespace {

using Field = CCPersonerBattleLayer;

constexpr char kDefaultBackground[] = "zc001";
constexpr int kRecordsAFrame = 80;
constexpr int kLoadingZ = 99, kFailureZ = 100;

bool addOnce(std::vector<std::string>& list, const std::string& entry) {
  const bool isNew = !holds(list, entry);
  if (isNew) list.push_back(entry);
  return isNew;
}

std::string effectSheet(const std::string& name) { return "Image/SkillEffect/" + name + ".plist"; }

// "zc012" of "WarBg/zc012.jpg".
std::string backgroundIn(const std::string& path) {
  constexpr size_t kFolderLetters = 6, kNameLetters = 5;
  return path.size() > kFolderLetters ? path.substr(kFolderLetters, kNameLetters) : kDefaultBackground;
}

std::string backgroundOf(const PersonalBattleData& report) {
  enum Kind {
    kStage = 1,
    kPlayers = 2,
    kTower = 3,
    kSoul = 4,
    kSecondStage = 7,
    kThirdStage = 8,
    kChampions = 9,
    kElite = 10,
    kSpecialCampaign = 12,
    kAncientCity = 14,
    kArena = 16,
    kSecondAncientCity = 22,
  };
  constexpr std::pair<int, const char*> kFixed[] = {
      {kSoul, "zc020"},        {kChampions, "zc025"}, {kSpecialCampaign, "zc026"},
      {kAncientCity, "zc031"}, {kArena, "zc010"},     {kSecondAncientCity, "zc050"}};
  auto ofArea = [&] { return backgroundIn(CCDataTools::getAreaBattleBack(report.areaId)); };
  switch (report.type) {
    case kStage:
    case kSecondStage:
    case kThirdStage:
      if (report.subKind == 2 || report.subKind == 3) return ofArea();
      if (report.subKind != 1) return kDefaultBackground;
      if (report.stageId) return backgroundIn(CCDataTools::getTroopBackImage(report.stageId, report.defenderName));
      return report.type == kStage ? kDefaultBackground : "zc021";
    case kPlayers: return report.areaId ? ofArea() : kDefaultBackground;
    case kTower: {
      const XmlRecord troop = CCDataTools::getTowerTroopInfo(report.stageId);
      return troop ? backgroundIn(troop.text("battleBg")) : "zc012";
    }
    case kElite: return report.stageId == 1 ? "zc025" : report.stageId == 2 ? "zc028" : kDefaultBackground;
  }
  for (auto [kind, name] : kFixed) {
    if (kind == report.type) return name;
  }
  return kDefaultBackground;
}

bool downloadFailed(const std::string& plist) {
  return GetFile::state(plist) == GetFile::kFailed ||
         GetFile::state(GetFile::textureOfSheet(plist)) == GetFile::kFailed;
}

}  // namespace

// ---- The background.

void CCPersonerBattleLayer::beginLoading(Node* scene) {
  usedBuffTypes[kMoraleAura] = true;
  sheets_.load(effectSheet("SkillName"));
  for (const char* name : {"TX023", "TX024", "TX026"}) requireSheet(effectSheet(name), loadedPlists, missingPlists);

  backImageName = backgroundOf(*battleData);
  backFrameName = backImageName + ".png";
  backPlistCopy = backPlist = "Image/WarBg/" + backImageName + ".plist";
  backTextureCopy = backTexture = GetFile::textureOfSheet(backPlist);
  backPlist2 = "Image/WarBg2/" + backImageName + ".plist";
  backTexture2 = GetFile::textureOfSheet(backPlist2);

  const bool comesWithTheGame = among(backImageName, {kDefaultBackground, "zc007", "zc008"});
  if (comesWithTheGame) return resCheckRes(true, 0);
  auto* check = CCResourceDownload::sharedResourceDownload(scene);
  check->addCheckFile(backPlist2);
  check->addCheckFile(backTexture2);
  check->beginCheck({this, &Field::resCheckRes});
}

void CCPersonerBattleLayer::resCheckRes(bool ok, int) {
  if (ok) {
    isBackChecked = true;
    logDebug("动态加载 %s", backPlist.c_str());
    logDebug("动态加载 %s", backTexture.c_str());
    hasFullBack = GetFile::FileExist(backPlist) && GetFile::FileExist(backTexture);
    if (hasFullBack) logDebug("both exist");
    placeBackground(0);
  }
  schedule(&Field::actionPreLoading);
}

void CCPersonerBattleLayer::placeBackground(int z) {
  if (backSprite) backSprite->removeFromParent();
  sheets_.load(hasFullBack ? backPlist : backPlist2);
  backSprite = picture(this, backFrameName, {}, kBottomLeft, z);
  backSprite->stretchTo(kDesignSize);
}

void CCPersonerBattleLayer::fetchFullBackground() {
  if (hasFullBack) return;
  logDebug("缺少资源");
  if (!CCGameSysTools::isInWifiStaus() && !GlobelValue::isAllowedDownload) return;
  if (!GetFile::FileExist(backPlist)) GetFile::DownloadFile(backPlist, backPlistCopy);
  if (!GetFile::FileExist(backTexture)) GetFile::DownloadFile(backTexture, backTextureCopy);
  schedule(&Field::downloadListener, 0.2f);
}

void CCPersonerBattleLayer::downloadListener(float) {
  if (!GetFile::FileExist(backPlist) || !GetFile::FileExist(backTexture)) return;
  unschedule(&Field::downloadListener);
  sheets_.unload(backPlist2);
  hasFullBack = true;
  placeBackground(-1);
  logDebug("下载完成！！！");
}

// ---- Reading through the report.

void CCPersonerBattleLayer::requireSheet(const std::string& plist, std::vector<std::string>& present,
                                         std::vector<std::string>& missing) {
  if (!GetFile::checkPlistExistAndDownLoad(plist)) {
    addOnce(missing, plist);
  } else if (addOnce(present, plist)) {
    sheets_.load(plist);
  }
}

void CCPersonerBattleLayer::showLoading(const char* key, const std::string& progress) {
  if (auto* loading = scene()->child<CCProgress>(kLoadingTag)) loading->setText(key, progress);
}

void CCPersonerBattleLayer::closeLoading() {
  if (auto* loading = scene()->child<CCProgress>(kLoadingTag)) loading->removeFromParent();
}

void CCPersonerBattleLayer::actionPreLoading(float) {
  const int records = battleData->rounds.size();
  if (curRound == -1) {
    scene()->addChild(make<CCProgress>(), kLoadingZ, kLoadingTag);
    // For the result, and not waited for.
    GetFile::checkPlistExistAndDownLoad("Image/BattleUI/QT184.plist");
    for (const char* file : {"UI/a/a891.png", "UI/a/a892.png"}) {
      if (!GetFile::FileExist(file)) GetFile::DownloadFile(file);
    }
    preloadTroops();
  }
  showLoading("battle.step.load", strf("%1.0f%%", records ? (curRound + 1) * 100.0 / records : 100));

  for (preloadStep = 1; preloadStep <= kRecordsAFrame && curRound + 1 < records; ++preloadStep) {
    preloadRecord(battleData->rounds[++curRound]);
  }
  if (curRound + 1 < records) return;
  unschedule(&Field::actionPreLoading);
  curRound = -1;
  schedule(&Field::waitDownloadRes);
}

void CCPersonerBattleLayer::preloadTroops() {
  for (bool left : {true, false}) {
    logDebug(left ? "战报攻方部队" : "战报守方部队");
    for (const GeneralInfo& general : battleData->generals(left)) {
      logDebug("Attack SoldierId=%d", general.soldierType);
      const std::string file = CCDataTools::getSoldierInfo(general.soldierType).text("file");
      if (file.empty() || !addOnce(soldierFiles, file)) continue;
      requireSheet("Image/PersonalBattle/" + file + ".plist", soldierSheets, missingFiles);
    }
  }
}

void CCPersonerBattleLayer::preloadRecord(const BattleSingleRound& round) {
  if (round.isBuff()) {
    const std::string effect = buffEffectName(round.buffId);
    if (round.buffId >= 0 && round.buffId <= kLastBuffType) usedBuffTypes[round.buffId] = true;
    if (!effect.empty()) requireSheet(effectSheet(effect), loadedPlists, missingPlists);
  }
  if (!round.isAction() || round.actionType != BattleSingleRound::kLaunch) return;

  logDebug("preload skillId=%d", round.skillId);
  const XmlRecord skill = CCDataTools::getSkillInfo(round.skillId);
  if (!skill) return logDebug("skillData==NULL,skillId=%d", round.skillId);
  for (const char* icon : {"launchIcon", "shotIcon", "moraleIcon", "effectIcon", "effectBuffIcon"}) {
    loadSkillEffect(skill.text(icon));
  }
  for (const char* attribute : {"launchSound", "shotSound", "effectSound", "moraleSound"}) {
    const std::string sound = skill.text(attribute);
    if (sound.empty() || !addOnce(preloadedSounds, "Sound/" + sound)) continue;
    logDebug("加载音效%s", preloadedSounds.back().c_str());
    audio::preloadEffect(preloadedSounds.back());
  }
}

void CCPersonerBattleLayer::loadSkillEffect(std::string icon) {
  if (icon.empty()) return;
  const EffectName effect(std::move(icon));
  const std::string folder = "Image/" + effect.folder;
  loadSpriteCache(effect.name, folder + "/" + effect.name, folder);
}

void CCPersonerBattleLayer::loadSpriteCache(const std::string& name, const std::string&, const std::string& folder) {
  if (!loadedEffects.emplace(name, true).second) return;
  logDebug("load effects %s", name.c_str());
  effectsToCreate.push_back(name);
  auto require = [&](const char* ending) { requireSheet(folder + "/" + name + ending, loadedPlists, missingPlists); };
  if (!among(name, {"TX001", "TX004", "TX006", "TX027", "TX035", "TX043", "TX387"})) return require(".plist");
  for (const char* stage : {"_1.plist", "_2.plist", "_3.plist"}) require(stage);
}

// ---- Waiting for what was missing.

void CCPersonerBattleLayer::waitDownloadRes(float) {
  std::vector<std::string> awaited = missingPlists;
  awaited.insert(awaited.end(), missingFiles.begin(), missingFiles.end());
  if (std::any_of(awaited.begin(), awaited.end(), downloadFailed)) {
    unschedule(&Field::waitDownloadRes);
    closeLoading();
    notice("dialog.dynamic.text5", kFailureZ, this);
    return;
  }
  const int ready =
      std::count_if(awaited.begin(), awaited.end(), [](auto& plist) { return GetFile::checkPlistExist(plist); });
  showLoading("battle.res.load", strf("%d/%d", ready, int(awaited.size())));
  if (ready < std::ssize(awaited)) return;

  unschedule(&Field::waitDownloadRes);
  for (const std::string& plist : awaited) sheets_.load(plist);
  isResReady = true;
  createAnimations();
  buildField();
  closeLoading();
  logDebug("战报播放");
  startPlay(false);
  fetchFullBackground();
}

void CCPersonerBattleLayer::createAnimations() {
  for (const std::string& name : effectsToCreate) {
    logDebug("Wait for create TX=%s", name.c_str());
    preLoadJNTX(name);
  }
  for (const std::string& file : soldierFiles) {
    logDebug("Wait for create BZ=%s", file.c_str());
    const XmlRecord frames = CCDataTools::getGameBattleSoldier(file);
    soldierAnimations.emplace(file + "_HITTED", frameAnimation(file, frames.integer("BZ3"), "%s_3_%02d.png"));
    soldierAnimations.emplace(file + "_ATTACKTED", frameAnimation(file, frames.integer("BZ2"), "%s_2_%02d.png"));
  }
}

void CCPersonerBattleLayer::preLoadJNTX(const std::string& name) {
  const XmlRecord effect = CCDataTools::getGameBattleSkill(name);
  if (!effect) return director().alert("Could not find config of Skill(" + name + ")!", "Error");

  if (effect.integer("type") == CCSkillTxInfo::kSingleType) {
    const char* format = among(name, {"TX095", "TX387"}) ? "%s_00%02d.png" : "%s_%02d.png";
    m_TXAnimation.emplace(name, frameAnimation(name, effect.integer("framenum1"), format));
  } else if (effect.integer("type") == CCSkillTxInfo::kThreeStageType) {
    for (int stage = 1; stage <= 3; ++stage) {
      const std::string stageName = strf("%s_%d", name.c_str(), stage);
      const int count = effect.integer(strf("framenum%d", stage));
      // The pictures of this one lose their leading zero after the fifth.
      const int padded = stageName == "TX001_3" ? std::min(count, 5) : count;
      Animation* animation = frameAnimation(stageName, padded);
      for (int number = padded + 1; number <= count; ++number) {
        if (auto* frame = frames::find(strf("%s_3_%d.png", name.c_str(), number))) animation->frames.push_back(frame);
      }
      m_TXAnimation.emplace(stageName, animation);
    }
  }
}

Action CCPersonerBattleLayer::preLoadBuffTX(const std::string& name, float duration, int frames) {
  return act::forever(playOver(duration, frameAnimation(name, frames)));
}

}  // namespace battle
