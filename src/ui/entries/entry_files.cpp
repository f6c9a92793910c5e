// The pictures and sheets that each feature needs on the device before it opens.

#include "config/texts.h"
#include "state/globel_value.h"
#include "ui/entries/entries.h"

namespace {

// Short names, separated by spaces, inside one folder.
struct Folder {
  const char* path;
  std::string_view names;
  const char* ending;
};

Folder pictures(std::string_view names) { return {"UI/a/", names, ".png"}; }
Folder sheets(const char* folder, std::string_view names) { return {folder, names, "*"}; }

Files filesIn(std::initializer_list<Folder> folders) {
  Files files;
  for (const Folder& folder : folders) {
    for (const std::string& name : TextTools::mySplit(folder.names, ' ')) {
      files.list.push_back(folder.path + name + folder.ending);
    }
  }
  return files;
}

// clang-format off
const std::map<Feature, Files> kFiles = {
    {Feature::AncientBattle, filesIn({
        pictures("a114 a550 a652 a654 a659 a705 a731 a{743..752} a{755..757} a888 a889 a890_1 a890_2"),
        sheets("Image/Anim/", "ancientBattleAnimal ancientBattleAnimal1")})},
    {Feature::AncientCity, filesIn({
        pictures("a113 a131 a340 a412 a552_{1..6} a552_8_{1..4} a552_{9..16} a555 a556 a614 a615"),
        sheets("Image/AncientCity/", "enterSence secretBox itemSprite secretRoom")})},
    {Feature::Arena, filesIn({
        pictures("a113 a505 a542_01 a571 a626 a{644..663} a667"),
        sheets("Image/", "Anim/QT125 WorldBoss/QT221")})},
    {Feature::CampaignOrChoice, filesIn({pictures("a318 a1233 a1292")})},
    {Feature::Competition, filesIn({
        pictures("a111 a113 a152 a193 a200 a409 a542_01 a562 a566 a568 a570_{1..3} a571 a640 a1020 a1064 a1065_1 "
                 "a1065_1_1 a1065_2 a1065_2_1 a1066_{1..2} a1068_{1..2} a1069 a1070 a1071_{1..2} a1072 a1072_1 a1073 "
                 "a1074_{1..3} a1075 a1076_{1..2} a{1077..1081} a1083 a1095 a1095_1 a{1096..1100} a1120 a1146 a1146_1 "
                 "a1147 a1147_1 a1148_{1..5} a1149_{1..3} a1150_{1..2} a1151 a1152 a{1159..1161} a1279_{1..3} "
                 "a1280_{1..3}")})},
    {Feature::CorpsBattleGift, filesIn({pictures("a410 a413 a626 a{725..728}")})},
    {Feature::CrossPlunder, filesIn({
        pictures("a491 a498 a654 a709_{1..2} a{710..716}"),
        sheets("Image/PlunderWar/", "KFLD_01 LD_BLUE LD_BLUE_2 LD_CSZ LD_DCR_1 LD_DCR_2 LD_GREEN LD_GREEN_2 LD_JT "
                                    "LD_RED LD_RED_2 LD_TJ_01 LD_TJ_02 crossPlunderWar"),
        {"Image/PlunderCross/", "JN00{1..4}", ".jpg"}})},
    {Feature::DailyMission, filesIn({pictures("a546_2 a{807..809}")})},
    {Feature::Home, filesIn({
        pictures("a472_{1..2} a{473..475} a475_{1..2} a{476..481} a482_{1..2} a{483..485} a512 a513 a536 a537 a618 "
                 "xtmj a787 a804 a893 a894_{1..3} a895 a896_{1..6} a897 a898 a918 a957 a1153"),
        sheets("Image/ChildTrain/", "ax jyt childAwake1 childAwake2 tqsb xlcg xlsb zdcg"),
        sheets("Image/", "RedChild/ChildAchivementGet Tech/beautyEnjoy Horses/xiaoma")})},
    {Feature::Investment, filesIn({pictures("a145 a{573..575} tz{1..5}")})},
    {Feature::MultiBattle, filesIn({
        pictures("a572 a626 a636 a654 a684 a685 a686_{1..3} a687 a688 a689_{1..2} a{690..699}"),
        {"Image/Soldier/", "TZWJ_1_0001 QZ001", ".png"},
        sheets("Image/", "WarBg/TDZX WarBg/TDZBS GroupBattle/GroupBattle")})},
    {Feature::PlayerBack, filesIn({pictures("a793_{1..3} a794 a795 a796_{1..2} a797")})},
    {Feature::Prison, filesIn({pictures("a462 a464 a158 a463"), sheets("Image/", "knighttower197")})},
    {Feature::RedEnvelope, filesIn({pictures("a626 a{761..766}")})},
    {Feature::Rider, filesIn({pictures("a538 a539 a539_1"), sheets("Image/Anim/", "PlayJar1 riderAnimalNew")})},
    {Feature::SevenDayDraw, filesIn({pictures("a{939..941} a409 a668_3 a668_4"), sheets("Image/Horses/", "QT162")})},
    {Feature::Tavern, filesIn({
        pictures("a556 a566 a570_1 a571 a{582..587} a588_{1..3} a{617..620} a621_{01..04} a628"),
        sheets("Image/", "travernAnimal")})},
    {Feature::Travel, filesIn({
        pictures("a129 a144 a145 a327 a355 a358 a463"),
        sheets("Image/RichMan/", "travelSmallImg travelHeroMove QT026027 QT028029 richManItems QT030-033 QT034-037 "
                                 "QT038-041 sj123456 sy123456")})},
    {Feature::WorldBoss, filesIn({
        pictures("worldboss a158 a498 a554 a855 a855_2 a{881..887}"),
        sheets("Image/WorldBoss/", "lvbu_attack1 lvbu_attack2 lvbu_die lvbu_wait wanjia lvbu_skill1 lvbu_skill2 bing1 "
                                   "bing2 QT221")})},
    {Feature::WorldWar, filesIn({
        {"Image/WorldFight/", "SSZC_{1..4}", ".jpg"},
        sheets("Image/WorldFight/", "warFightCity WorldFightEffects WorldFightPlunder WorldFightFastMove "
                                    "WorldFightHealth WorldFightUIEffect worldFightAnimal1 worldFightAnimal2")})},
};

const Files kCampaignWithSharing = filesIn({
    pictures("a318 a1233 a1292 share0 share1 share_11 share_a845 share_bar share_bg share_glBg share_gonglue "
             "share_menu1 share_menu2"),
    {"UI/a/", "share_111", ".jpg"}});
// clang-format on

}  // namespace

const Files& filesOf(Feature feature) {
  static const Files none;
  if (feature == Feature::CampaignOrChoice && GlobelValue::s_isShare) return kCampaignWithSharing;
  const auto found = kFiles.find(feature);
  return found == kFiles.end() ? none : found->second;
}
