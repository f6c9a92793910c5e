/*
 * Puts together the list of folders the game needs on the storage, from fixed names, numbered
 * weapon folders and the configured paths for maps, static data and XML. It only returns names;
 * creating the folders is up to the caller.
 */
#include "app/storage_layout.h"

#include "config/table_files.h"
#include "platform/log.h"

namespace {

// clang-format off
constexpr const char* kFoldersBeforeWeapons[] = {
    "apk", "fonts", "", "Image", "Image/Activity/spinwin", "Image/Activity", "Image/Anim", "Image/Anim/hunting",
    "Image/Anim/npc_anim", "Image/CityBattle", "Image/Appoint", "Image/AreaMap", "Image/AreaMap2", "Image/BattleUI",
    "Image/BigBeatyBody", "Image/Campaign", "Image/ChildTrain", "Image/Dialog", "Image/General",
    "Image/GroupBattle", "Image/Item", "Image/CityFightItem", "Image/Material", "Image/AttStone", "Image/medal",
    "Image/TaskIcon", "Image/SkillCard", "Image/PlunderWar", "Image/PlunderCross", "Image/MapBg",
    "Image/MapBg/CamEnter", "Image/MapBg2", "Image/Patrol", "Image/Patrol/Area", "Image/Patrol/Location",
    "Image/Patrol/Peason", "Image/PersonalBattle", "Image/ResType", "Image/SkillEffect", "Image/Soldier",
    "Image/Tech", "Image/WarBg", "Image/WarBg2", "Image/CrossBattle", "Image/RichMan", "Image/WorldFight",
    "Image/AncientCity", "maincity", "TowerUI", "UI/a", "UI/f", "UI/emoji", "Image/Horses", "Image/WorldBoss",
    "Image/BuffIcon", "Image/RedChild", "Image/RedChild/Achivement", "Image/RedChild/Building",
    "Image/RedChild/CityIcon", "Image/RedChild/CityBg", "Image/RedChild/CityBg/blue",
    "Image/RedChild/CityBg/changan", "Image/RedChild/CityBg/luoyang", "Image/RedChild/CityBg/white",
    "Image/RedChild/CityBg/yecheng", "Image/skins", "Image/SuperGeneral", "Image/PassportIcon", "Image/BorrowArrow",
    "Image/ExWeapon", "Image/ExWeapon/SkillIcon"};
constexpr const char* kFoldersAfterWeapons[] = {
    "Image/ExWeapon/ExclusiveWeaponIcon", "Image/ExWeapon/PList", "Image/ZhanLi", "Image/Token",
    "Image/EightMatrix", "Image/Enchant", "Image/RedLand", "Image/Enchant", "Sound", "Map"};
// clang-format on
constexpr int kWeaponFolders = 77;
// These are appended to the map path once its separator is gone. The empty entry stands for the
// map folder itself.
constexpr const char* kMapFolders[] = {"", "/Area", "/Campaign", "/Tower", "/War", "/Elite", "/Raid", "/RedLandRes"};

// Cuts off the last character without looking at it, so the path must end in a separator. An empty
// path stays empty, since size() - 1 wraps round and substr then takes all there is.
std::string withoutSeparator(const std::string& folder) { return folder.substr(0, folder.size() - 1); }

}  // namespace

// The result is no set and not sorted by depth: "Image/Enchant" occurs twice, one name is empty,
// and "Image/Activity/spinwin" stands before "Image/Activity". A caller has to cope with all
// three.
std::vector<std::string> app::resourceFolders() {
  std::vector<std::string> folders(std::begin(kFoldersBeforeWeapons), std::end(kFoldersBeforeWeapons));
  // Three digits with leading zeros give "SB000" to "SB076".
  for (int weapon = 0; weapon < kWeaponFolders; ++weapon) folders.push_back(strf("Image/ExWeapon/SB%03d", weapon));
  folders.insert(folders.end(), std::begin(kFoldersAfterWeapons), std::end(kFoldersAfterWeapons));
  for (const char* kind : kMapFolders) folders.push_back(withoutSeparator(mapPath) + kind);
  folders.push_back(withoutSeparator(staticDataPath));
  folders.push_back(withoutSeparator(xmlPath));
  return folders;
}
