#include "ui/entries/entries.h"

#include "config/fixed_rules.h"
#include "config/lookups/store_lookups.h"
#include "protocol/activity_kinds.h"
#include "protocol/ancient_city.h"
#include "protocol/city_defense.h"
#include "protocol/country.h"
#include "protocol/cross_instance.h"
#include "protocol/daily_rewards.h"
#include "protocol/master.h"
#include "protocol/npc_teams.h"
#include "protocol/pay_activities.h"
#include "protocol/requests/activities.h"
#include "protocol/requests/ancient_city.h"
#include "protocol/requests/city_defense.h"
#include "protocol/requests/country.h"
#include "protocol/requests/cross_server.h"
#include "protocol/requests/equipment.h"
#include "protocol/requests/formations.h"
#include "protocol/requests/mini_games.h"
#include "protocol/requests/player.h"
#include "protocol/requests/tasks.h"
#include "protocol/requests/towers.h"
#include "protocol/requests/world.h"
#include "protocol/travel.h"
#include "protocol/world_city_battle.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "state/window_statics.h"
#include "ui/entries/area_maps.h"
#include "ui/entries/place.h"
#include "ui/kit/kit.h"

using namespace Protocol;

namespace {

constexpr int kChallengeCupLevel = 60, kWorldBossLevel = 125, kMilitaryOfficeLevel = 180;
constexpr const char* kCampaignScene = "CCGameCampainSence"_door;

using PacketPtr = std::unique_ptr<Packet>;

// What is asked of the server between the files and the opening.
struct Exchange {
  PacketPtr (*request)() = nullptr;
  AnswerIds answers{};
  bool waitingLayer = false;
  bool keepFlags = false;
};

// The steps of one entry, in their order. Any may be missing.
struct Entry {
  Feature feature;
  bool (*gate)() = nullptr;
  void (*beforeFiles)() = nullptr;
  void (*duringFiles)() = nullptr;
  Fail fail = Fail::Nothing;
  bool (*goesOn)() = nullptr;  // with the files there; false if it ends here
  Exchange exchange{};
  Place place{};
  void (*open)() = nullptr;  // where a place is not enough
};

template <class Request>
PacketPtr bare() {
  return std::make_unique<Request>();
}

template <class Request>
PacketPtr boxed(Request request) {
  return std::make_unique<Request>(std::move(request));
}

// ---- Maps.

void goToWorldMap() {
  go("CWorldScene"_door, {.unlessThere = true, .then = [] { Packet_C2S_WorldData().send(); }});
}

// He may be looking at another area's.
bool showsHome(const char* map) { return runningSceneIs(map) && GlobelValue::currWorldId == player::ownArea(); }

void goToAreaMap() {
  if (!showsHome(kAreaScene)) openAreaMap(player::ownArea(), player::areaPage());
}

void goToResourceMap() {
  if (!showsHome(kResourceScene)) openResourceMap(player::ownArea());
}

void askForNewWorld() {
  if (!runningSceneIs("NewWorldScene"_door)) Packet_C2S_NewWorld_Enter().send();
}

void goToCampaign() {
  constexpr int kFirstCampaign = 1, kOrdinary = 1, kOwnKind = 4;
  const int id = StoreLookups::getCampaginCfg(player::lastStage()) ? player::lastStage() : kFirstCampaign;
  const int type = StoreLookups::getCampaginCfg(id).integer("type") == kOwnKind ? kOwnKind : kOrdinary;
  go(kCampaignScene, {.open = {.p = jsonOf({{"campaignId", id}, {"type", type}, {"value", -1}})}});
}

void goToCampaignOrChoice() {
  if (runningSceneIs(kCampaignScene)) {
    openWindow("CampaginDialog"_door);
  } else {
    goToCampaign();
  }
}

// ---- Gates.

bool challengeCupAdmits() {
  if (player::cityLevel() >= kChallengeCupLevel) return true;
  notice("dialog.challenge.error4");
  return false;
}

bool militaryOfficeAdmits() {
  if (player::cityLevel() >= kMilitaryOfficeLevel) return true;
  toast(gameText("dailyMission.text", kMilitaryOfficeLevel), kToastGreen);
  return false;
}

bool worldBossAdmits() {
  const char* refusal = player::cityLevel() < kWorldBossLevel                 ? "world.boss.battle.text11"
                        : FixedRules::getWorldBossState() == kWorldBossAsleep ? "world.boss.battle.text10"
                                                                              : nullptr;
  if (refusal) toast(refusal);
  return !refusal;
}

bool worldWarAdmits() {
  const char* refusal = GlobelValue::s_worldCityPrepare.getDelTime() > 0     ? "worldfight.label.text338"
                        : GlobelValue::s_worldCityIsStart.getStartTime() > 0 ? "worldfight.label.text339"
                                                                             : nullptr;
  if (refusal) notice(refusal, 50);
  return !refusal;
}

// ---- Single features.

// Without an instance of his own the player gets the window where he chooses one.
bool hasAncientBattle() {
  const auto& instance = GlobelValue::s_crossInstanceInfo;
  if (instance.enterReady > 0 && instance.matchResult != -1) return true;
  openWindow("CCEnterAncientBattleDialog"_door);
  return false;
}

void askForFamily() {
  Answers::clear(Packet_S2C_LoadMasterInfo::kId);
  Packet_C2S_MasterLoadAllInfo().send();
}

void goHome() {
  for (const char* sheet : {"ChildTrain/ax", "ChildTrain/jyt", "ChildTrain/tqsb", "ChildTrain/xlcg", "ChildTrain/xlsb",
                            "ChildTrain/zdcg", "Tech/beautyEnjoy", "Horses/xiaoma"}) {
    frames::loadSheet(strf("Image/%s.plist", sheet));
  }
  go("SeraglioSence"_door);
}

void openPolitics() {
  constexpr const char* kRefusals[] = {nullptr, "politics.lacklevel", "politics.lackking", "politics.notinpolitics"};
  const size_t status = GlobelValue::loadmainInfo.ret;
  if (status == 0) {
    openWindow("CCPoliticsBackLayer"_door);
  } else {
    notice(status < std::size(kRefusals) ? kRefusals[status] : "politics.kingfail", 55);
  }
}

void goToPrison() {
  GlobelValue::knightAttackInfo.bossBlood = -1;
  go("CCMilleniumPrisonScene"_door, {.fade = 0});
}

void askForSevenDayTasks() {
  Answers::clear(Packet_S2C_DrawSevenTaskInfo::kId);
  Packet_C2S_DrawSevenTaskInfo().send();
}

void goTravelling() {
  CampaignSceneStatics::isInActivity = false;
  push("CTravelScene"_door);
}

// clang-format off
const Entry kEntries[] = {
    {.feature = Feature::MainCity, .open = [] { go("CCMainCtiyScene"_door, {.unlessThere = true}); }},
    {.feature = Feature::WorldMap, .open = goToWorldMap},
    {.feature = Feature::AreaMap, .open = goToAreaMap},
    {.feature = Feature::ResourceMap, .open = goToResourceMap},
    {.feature = Feature::Campaign, .open = goToCampaign},
    {.feature = Feature::CampaignOrChoice, .open = goToCampaignOrChoice},
    {.feature = Feature::NewWorld, .open = askForNewWorld},

    {.feature = Feature::AncientBattle, .goesOn = hasAncientBattle,
     .exchange = {bare<Packet_C2S_CrossInstanceEnter>, {Packet_S2C_CrossInstancePlayerInfo::kId}}, .place = {"CCAncientBattleDialog"_door}},
    {.feature = Feature::AncientCity, .exchange = {bare<Packet_C2S_AncientCityEnter>, {Packet_S2C_EnterAncientCity::kId}},
     .place = {.window = "CCAncientCityDialog"_door, .p = jsonOf({{"value", 0}})}},
    {.feature = Feature::Arena, .beforeFiles = loadBagAndFormations, .place = {"CCAthleticsDialog"_door}},
    {.feature = Feature::ChallengeCup, .gate = challengeCupAdmits,
     .place = {.window = "CCChallengeCupDialog"_door, .p = jsonOf({{"value", 0}})}},
    {.feature = Feature::CityBattle, .open = [] { go("CityEnterScene"_door, {.fade = 0}); }},
    {.feature = Feature::CityBattleFight, .goesOn = [] { return GlobelValue::s_cityDefenseBattleStatus.status == 0; },
     .exchange = {bare<Packet_C2S_CityDefenseBattleReEnter>, {Packet_S2C_CityDefenseBattleField::kId, Packet_S2C_CityDefenseBattleFormation::kId}, true, true},
     .open = [] { go("CityBattleFightScene"_door, {.fade = 0}); }},
    {.feature = Feature::Competition, .place = {"CCompetitionDlg"_door}},
    {.feature = Feature::CorpsBattleGift, .place = {"CCCorpsBattlesGiftDialog"_door, 58}},
    {.feature = Feature::CrossPlunder, .place = {"CCCrossPlunderDialog"_door}},
    {.feature = Feature::DailyMission, .place = {"CCDailyMissionIcon"_door}},
    {.feature = Feature::Home, .beforeFiles = askForFamily, .fail = Fail::Say, .open = goHome},
    {.feature = Feature::Investment,
     .exchange = {[] { return boxed(Packet_C2S_Investment_Info::of(ActivityKind::kGoldInvestment)); }, {Packet_S2C_InvestmentInfo::kId}},
     .place = {.window = "CCInvestmentDialog"_door, .z = 57, .p = jsonOf({{"kind", ActivityKind::kGoldInvestment}})}},
    {.feature = Feature::MilitaryOffice, .gate = militaryOfficeAdmits, .place = {"CMilitaryOfficeBase"_door, 255, 84}},
    {.feature = Feature::MultiBattle, .place = {"CCMultiBattleDialog"_door}},
    {.feature = Feature::PlayerBack, .place = {"CCPlayerBackDialog"_door}},
    {.feature = Feature::Politics, .exchange = {bare<Packet_C2S_LoadMainInfo>, {Packet_S2C_LoadMainInfo::kId}}, .open = openPolitics},
    {.feature = Feature::Prison, .fail = Fail::Say,
     .exchange = {[] { return boxed(Packet_C2S_KnightTowerTeamNum::of(PrisonStatics::preBossIdent)); }, {Packet_S2C_KnightTowerTeamNum::kId}, true},
     .open = goToPrison},
    {.feature = Feature::PrisonFight,
     .exchange = {bare<Packet_C2S_KnightTowerTeamPlayerInfo>, {Packet_S2C_KnightTowerReconnect::kId, Packet_S2C_KnightTowerPlayerMove::kId}, true},
     .open = [] { go("CCKnightTowersFightScene"_door, {.fade = 0}); }},
    {.feature = Feature::RedEnvelope, .place = {"RedEnvelope"_door}},
    {.feature = Feature::Rider, .exchange = {bare<Packet_C2S_LOAD_ACTIVITY_SHAKE_INFO>, {Packet_S2C_LoadActivityShakeInfo::kId}},
     .place = {"CRiderLayer"_door, 58}},
    {.feature = Feature::SevenDayDraw, .duringFiles = askForSevenDayTasks, .place = {"CDrawSevenRewardDialog"_door}},
    {.feature = Feature::Tavern, .place = {"CCTarvernDialog"_door, 58}},
    {.feature = Feature::Travel, .exchange = {bare<Packet_C2S_EnterTravelWorld>, {Packet_S2C_EnterTravelWorld::kId}}, .open = goTravelling},
    {.feature = Feature::WorldBoss, .gate = worldBossAdmits, .place = {"WorldBossBattle"_door}},
    {.feature = Feature::WorldWar, .gate = worldWarAdmits, .fail = Fail::Say, .open = [] { go("WarFightScene"_door); }},
};
// clang-format on

const Entry& entryOf(Feature feature) {
  return *std::find_if(std::begin(kEntries), std::end(kEntries), [&](auto& entry) { return entry.feature == feature; });
}

// A player who still belongs to a prison team is taken back to it.
bool rejoinsPrisonTeam() {
  const auto& teams = GlobelValue::KnightTowerNumInfo;
  PrisonStatics::preBossIdent = teams.bossIdent;
  if (teams.isReConnect != 1) return false;
  GlobelValue::isFirstInConnectKnightTower = true;
  return true;
}

// Where two buttons lead to one feature and both were tapped before the answer, the later one opens it.
Weak<Node>& latestHost(Feature feature) {
  static auto& hosts = *new std::map<Feature, Weak<Node>>;
  return hosts[feature];
}

void arrive(const Entry& entry, Node* host, std::optional<TimerId> nextPoll = {}) {
  if (entry.feature == Feature::Prison && rejoinsPrisonTeam()) {
    afterFiles(Feature::PrisonFight, host, true, std::move(nextPoll));
  } else if (entry.open) {
    entry.open();
  } else {
    entry.place.open();
  }
}

}  // namespace

bool enter(Feature feature, Node* host, CheckCallback checked) {
  const Entry& entry = entryOf(feature);
  if (entry.gate && !entry.gate()) return false;
  if (entry.beforeFiles) entry.beforeFiles();
  if (!checked) checked = {host, [feature, host](bool ok, int) { afterFiles(feature, host, ok); }};

  const Files& files = filesOf(feature);
  files.list.empty() ? checked(true, 0) : withFiles(files, std::move(checked));
  if (entry.duringFiles) entry.duringFiles();
  return true;
}

void afterFiles(Feature feature, Node* host, bool ok, std::optional<TimerId> poll) {
  const Entry& entry = entryOf(feature);
  if (!loaded(host, ok, entry.fail) || (entry.goesOn && !entry.goesOn())) return;
  const Exchange& exchange = entry.exchange;
  if (!exchange.request) return arrive(entry, host);

  const AskOpt options{.layer = exchange.waitingLayer};
  latestHost(feature) = host;
  if (poll) return ask(host, *exchange.request(), exchange.answers, *poll, options);
  auto answered = [&entry, host] {
    if (latestHost(entry.feature) == host) arrive(entry, host);
  };
  askThen(host, *exchange.request(), exchange.answers, answered, options);
}

void afterAnswer(Feature feature, Node* host, std::optional<TimerId> nextPoll) {
  const Entry& entry = entryOf(feature);
  if (take(host, entry.exchange.answers, {.keep = entry.exchange.keepFlags}) && latestHost(feature) == host)
    arrive(entry, host, std::move(nextPoll));
}

void loadBagAndFormations() {
  if (!GlobelValue::isLoadItems) Packet_C2S_EquipmentLoadAll().send();
  if (!GlobelValue::isloadFormationInfo) Packet_C2S_AllFormationInfo().send();
}
