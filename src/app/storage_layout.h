#pragma once

// What the game keeps on the storage. Sheets are named without their ".plist" and ".pvr.ccz".
namespace app {

std::vector<std::string> resourceFolders();

// clang-format off
// Copied from the package when they are missing.
inline constexpr const char* kLastingSheets[] = {
    "Image/Anim/ProcessBar", "Image/CropsIcon", "Image/BattleUI/BattleUI", "UI/loading1", "UI/loading2",
    "Image/AreaMap/AreaItemEffect", "Image/CampaignIcon", "Image/Campaign/slt", "UI/Guide_JT", "Image/Anim/tsfg",
    "Image/Anim/NewMail", "Image/Anim/qt172", "Image/Anim/QT177", "Image/Anim/QT179", "Image/Anim/QT180",
    "Image/QT234"};

// Copied anew until this version of the game has been entered once.
inline constexpr const char* kVersionedSheets[] = {
    "UI/c_1", "UI/c_2", "UI/d_1", "UI/d_2", "UI/d_3", "UI/MainUI", "UI/b", "UI/allsoldier", "Image/Medal",
    "Image/MainCitySpring", "Image/MainCitySummer", "Image/MainCityAutum", "Image/MainCityWinter"};

// Of equal frame names, the later sheet's wins.
inline constexpr const char* kSheetsLoadedAtLaunch[] = {
    "UI/loading2", "Image/Anim/ProcessBar", "UI/b", "Image/BattleUI/BattleUI", "Image/CropsIcon", "UI/loading1",
    "Image/AreaMap/AreaItemEffect", "Image/CampaignIcon", "Image/Campaign/slt", "UI/Guide_JT", "Image/Anim/tsfg",
    "Image/Anim/NewMail", "Image/Anim/qt172", "Image/Anim/QT177", "Image/Anim/QT179", "Image/Anim/QT180",
    "Image/QT234"};

inline constexpr const char* kSheetsUnloadedAtExit[] = {
    "UI/MainUI", "Image/Anim/ProcessBar", "UI/c_1", "UI/c_2", "UI/d_1", "UI/d_2", "UI/d_3", "UI/b",
    "Image/BattleUI/BattleUI", "Image/CropsIcon", "UI/loading1", "UI/loading2", "Image/AreaMap/AreaItemEffect",
    "Image/CampaignIcon", "Image/Campaign/slt", "UI/Guide_JT", "Image/Anim/tsfg", "Image/Anim/NewMail",
    "Image/Anim/qt172", "Image/Anim/QT177", "Image/Anim/QT179", "Image/Anim/QT180", "Image/QT234"};
// clang-format on

}  // namespace app
