/*
 * Ties menu ids to window names and to the rows of tabs in which they stand. Lookups are plain
 * scans of constant tables in which the first match wins, so the order of the rows matters.
 * `tabRowOf` tries the default rows, then the guild case, then the other rows. The rules work
 * separately, on a row whose ids are texts, and change it in place.
 */
#include "ui/dialog/tabs.h"

#include "state/containers.h"
#include "state/globel_value.h"
#include "state/player.h"

// Each row has ten places, and those not written out are 0: {7, 8} is followed by eight zeros. No
// id stands in two of these rows, so their order doesn't matter.
const int defautMenuIds[8][10] = {
    {9, 10, 70, 83, 11, 12, 61},
    {13, 14, 78, 82, 15, 16, 17, 53},
    {7, 8},
    {1, 63, 3, 5, 6, 4, 77},
    {37, 38, 39, 68},
    {18, 20},
    {76},
    {84, 85},
};

namespace {

// Ids and names must each be unique, or the two lookups would no longer be each other's reverse.
// The ids 21 and 60 have no window.
struct MenuWindow {
  int id;
  const char* name;
};

// clang-format off
constexpr MenuWindow kWindows[] = {
    {1, "CCStorageDialog"},               {2, "CCShopDialog"},                  {3, "CCNewMallDialog"},
    {4, "CCGenralFightEq"},               {5, "CCIntensifyDialog"},             {6, "CCNewAppointDialog"},
    {7, "CCTechDialog"},                  {8, "CCDraftDialog"},                 {9, "CCCollectionDialog"},
    {10, "CCOfficialDialog"},             {11, "CCMarketDialog"},               {12, "CCWorkShopDialogNew"},
    {13, "CCGeneralDialog"},              {14, "CCTrainDialog"},                {15, "CCFormationDialog"},
    {16, "CCRecruitDialog"},              {17, "CCMedalDialog"},                {18, "CCTowerFightDialog"},
    {19, "CCSmeltDilaog"},                {20, "CCGeneralChooseDialog"},        {22, "CCCropsGroupWorldDialog"},
    {23, "CCCropInfoDialog"},             {24, "CCCropTechDialog"},             {25, "CCCropApplyListDialog"},
    {26, "CCMainTaskDialog"},             {27, "CCNewDaylyTaskDialog"},         {28, "CCAchievementDialog"},
    {29, "CCVitalityDialog"},             {30, "CCRankDialog"},                 {31, "CCActivityDialog"},
    {32, "CCMailAllDialog"},              {33, "CCMailSysDialog"},              {34, "CCMailPlayerDialog"},
    {35, "CCMailBattleDialog"},           {36, "CCFetisvalDialog"},             {37, "CTravelDialog"},
    {38, "CCEtchedsStorageDialog"},       {39, "CEtchItemDialog"},              {40, "CCSeaShipBuildingDilaog"},
    {41, "CCSeaTechDialog"},              {42, "CCSeaShipFormationDialog"},     {43, "CCSeaTrainDialog"},
    {44, "CCityBattleEqDialog"},          {45, "CCityBattleResourceDialog"},    {46, "CCityBattleEtch"},
    {47, "CCityBattleMP"},                {48, "CCityBattleStatusLeft"},        {49, "CCityBattleStatusRight"},
    {50, "IntimateDialog"},               {51, "AttributeDialog"},              {52, "BeautyListDialog"},
    {53, "CCAwardDialog"},                {54, "CropWarApplyDialog"},           {55, "WarFightBaseInfo"},
    {56, "WarFightBattleFiledInfo"},      {57, "WarFightArmyInfo"},             {58, "WarFightReserveArmyInfo"},
    {59, "WarFightPlotInfo"},             {61, "CSmeltingDialog"},              {62, "WarFightDisaster"},
    {63, "CCResStorageDialog"},           {64, "CCMasterAttackDialog"},         {65, "CCMasterDefenseDialog"},
    {66, "CCMasterEconomicDialog"},       {67, "CCMasterUniversalDialog"},      {68, "CCEtchedsUpgradeDialog"},
    {69, "CCHardAchievementDialog"},      {70, "UnderlingsDialog"},             {71, "CCMasterStrategyDialog"},
    {72, "CExchangemilitaryDialog"},      {73, "CExchangeAthleticDialog"},      {74, "CEnemySoilderInfoDialog"},
    {75, "CEnemySkillInfoDiglog"},        {76, "SeaTradeDialog"},               {77, "CExWeaponResDlg"},
    {78, "CExWeaponDlgBase"},             {79, "CIntegralExChangeBase"},        {80, "CPointExchangeBase"},
    {81, "CBattleFlagBase"},              {82, "CCEquipmentDialog"},            {83, "GeneralAppointStageDialog"},
    {84, "CMilitaryOfficeBase"},          {85, "CMilitaryDispatchBase"},
};
// clang-format on

constexpr int kGuildListId = 22, kBattleFlagLevel = 220;

// For ids in no default row. The first row that holds the id counts.
const std::vector<int> kOtherRows[] = {
    {18, 19, 20},
    {22, 23, 24, 25, 54},
    {26, 27},
    {28, 69, 30, 31},
    {28, 69, 30, 31, 36},
    {32, 33, 34, 35},
    {40, 41, 42, 43},
    {44, 45, 46, 47},
    {48, 49},
    {50, 51, 52},
    {55, 56, 57, 58, 59},
    {55, 56, 57, 58, 59, 62},
    {64, 65, 66, 67, 71},
    {72, 73},
    {74, 75},
    {80},
    {79, 80},
};

}  // namespace

// The name is a literal, so the pointer stays valid and the caller must not free it.
const char* windowOfMenuId(int menuId) {
  for (const MenuWindow& window : kWindows) {
    if (window.id == menuId) return window.name;
  }
  return nullptr;
}

int menuIdOfWindow(std::string_view name) {
  for (const MenuWindow& window : kWindows) {
    // A `string_view` compares the characters, not the addresses, so a name built at run time is
    // found too.
    if (window.name == name) return window.id;
  }
  // No window has the id 0, so it can stand for "unknown".
  return 0;
}

std::vector<int> defaultTabRowOf(int menuId) {
  for (const auto& row : defautMenuIds) {
    // Without the test for 0, that id would match the padding of the first row. The whole row is
    // copied: 7 gives 7, 8 and eight zeros, which the caller has to skip.
    if (menuId != 0 && holds(row, menuId)) return {std::begin(row), std::end(row)};
  }
  return {};
}

std::vector<int> tabRowOf(int menuId) {
  constexpr int kStoreRoomId = 1, kBattleFlagId = 81;
  // The battle flags stand in no row of their own, so they borrow the store room's: 1, 63, 3, 5,
  // 6, 4, 77 and three zeros. The id 81 isn't in that result; `BattleFlagTagRule` can add it.
  if (auto row = defaultTabRowOf(menuId == kBattleFlagId ? kStoreRoomId : menuId); !row.empty()) return row;
  // This has to come before the loop, which would give the guild list its full row. Without a
  // guild it stands alone.
  if (menuId == kGuildListId && !player::hasGuild()) return {menuId};
  for (const auto& row : kOtherRows) {
    // Where rows overlap, the earlier one wins: 28 gets the row without 36, and only 36 itself
    // gets the longer one. Likewise 80 stands alone, while 79 brings 80 along. Since default rows
    // go first, 18 never gets here, but 19 does and gets 18, 19, 20.
    if (holds(row, menuId)) return row;
  }
  // An id found nowhere forms a row of its own, so the result is never empty.
  return {menuId};
}

void BattleFlagTagRule::match(std::vector<std::string>& ids) {
  // The test for "81" makes a second run harmless: the tab is not added twice.
  if (!holds(ids, "1") || holds(ids, "81")) return;
  // Either is enough, level 220 or a flag already owned. The new tab goes to the end of the row.
  if (player::cityLevel() >= kBattleFlagLevel || !GlobelValue::getBattleFlags().empty()) ids.push_back("81");
}

// The built-in rule is added here, so it is in place before any caller can reach the manager and
// runs before rules added later.
RuleControlMgr::RuleControlMgr() { addRule(std::make_unique<BattleFlagTagRule>()); }

RuleControlMgr* RuleControlMgr::getInstance() {
  static RuleControlMgr manager;
  return &manager;
}

// The manager owns the rule from here on and has no way to remove it. Adding a rule of the same
// kind twice makes it run twice.
void RuleControlMgr::addRule(std::unique_ptr<TagRule> rule) { rules_.push_back(std::move(rule)); }

void RuleControlMgr::match(std::vector<std::string>& ids) {
  // Each rule sees the row as the earlier ones left it, so the order of adding can change the
  // result.
  for (auto& rule : rules_) rule->match(ids);
}
