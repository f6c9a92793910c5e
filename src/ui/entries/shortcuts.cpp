#include "ui/entries/shortcuts.h"

#include <variant>

#include "state/containers.h"
#include "ui/entries/place.h"
#include "ui/kit/navigation.h"

namespace {

constexpr int kOverList = 51;  // the z of a window that may open while its list is still there

// Where some numbers lead: to a window, into a feature, or through a member of the shortcut.
template <class Host>
struct Way {
  std::vector<int> numbers;
  std::variant<Place, Feature, std::function<void(Host&)>> to;
};

template <class Host>
void follow(std::span<const Way<Host>> ways, int number, Host& host) {
  for (const auto& [numbers, to] : ways) {
    if (!holds(numbers, number)) continue;
    if (auto* place = std::get_if<Place>(&to)) place->open();
    if (auto* feature = std::get_if<Feature>(&to)) enter(*feature, &host);
    if (auto* member = std::get_if<std::function<void(Host&)>>(&to)) (*member)(host);
  }
}

Place buildingPlace(int id) { return {.window = "CCMainCtiyDialog"_door, .p = jsonOf({{"id", id}})}; }

void enterTavern(Shortcut& host) { enter(Feature::Tavern, &host, {&host, &Shortcut::enterTavernDialog}); }
void enterHome(Shortcut& host) { enter(Feature::Home, &host, {&host, &Shortcut::homeresCheck}); }
void enterAncientCity(Shortcut& host) { enter(Feature::AncientCity, &host, {&host, &Shortcut::sendAncientCityMsg}); }
void enterTravel(MyFunctionOpen& host) { enter(Feature::Travel, &host, {&host, &MyFunctionOpen::travelCallback}); }

std::span<const Way<MyFunctionOpen>> functionWays() {
  static const Way<MyFunctionOpen> ways[] = {
      {{1, 77}, Feature::Campaign},
      {{2}, buildingPlace(17)},
      {{3, 4, 12}, Feature::WorldMap},
      {{5}, Feature::ResourceMap},
      {{6, 40, 76}, tabPlace(5, kOverList)},  // intensify
      {{7}, tabPlace(9, kOverList)},          // levy
      {{10}, tabPlace(14, kOverList)},        // training
      {{13, 34, 68}, Feature::MainCity},
      {{20, 89}, enterTavern},
      {{28}, tabPlace(6, kOverList)},  // appointment
      {{32, 39, 79}, tabPlace(13)},    // generals
      {{42}, Place{"CCPlayJarDialog"_door, kOverList}},
      {{43}, Place{"CCHuntingDialog"_door, kOverList}},
      {{45}, Place{"CCPatrolDialog"_door, kOverList, 21}},
      {{46, 61, 65, 66}, &MyFunctionOpen::loadHaveDailyActivity},
      {{62}, enterAncientCity},
      {{63, 83}, enterHome},
      {{64}, enterTravel},
      {{72}, buildingPlace(19)},
      {{78}, &Shortcut::millprisonCallback},
      {{82}, Place{"CCPlayerOrdersInfoDialog"_door}},
      {{84}, tabPlace(53)},             // awards
      {{85, 86, 87}, tabPlace(76)},     // sea trade
      {{88}, tabPlace(3)},              // mall
      {{90}, tabPlace(12, kOverList)},  // workshop
      {{91}, tabPlace(70, kOverList)},  // underlings
      {{92}, tabPlace(37, kOverList)},  // caravans
      {{93}, Feature::MilitaryOffice},
  };
  return ways;
}

std::span<const Way<CGotoGamePanleTask>> taskWays() {
  using Task = CGotoGamePanleTask;
  const std::vector<int> noTabs{0};
  static const Way<Task> ways[] = {
      {{3}, tabPlace(70, kOverList)},                       // underlings
      {{6, 76}, tabPlace(5, kOverList)},                    // intensify
      {{7}, tabPlace(9, kOverList)},                        // levy
      {{13}, buildingPlace(0)},                             // the main building
      {{34}, tabPlace(7, kOverList)},                       // research
      {{68}, Feature::MainCity},                            //
      {{16}, tabPlace(22)},                                 // guilds
      {{19, 21, 69, 70, 71, 79}, tabPlace(13, kOverList)},  // generals
      {{20, 95}, &Task::loadTavernRes},
      {{41}, tabPlace(37, kOverList)},  // caravans
      {{43}, Place{"CCHuntingDialog"_door, kOverList}},
      {{46}, Feature::ChallengeCup},
      {{55, 94}, tabPlace(17, kOverList)},  // medals
      {{62}, &Task::loadAncientCityRes},
      {{63, 83}, &Task::menuHomeCallback},
      {{66}, &Task::enterWorldBoss},
      {{72}, tabPlace(18, kOverList)},  // trials tower
      {{73}, Place{"CVIPPay"_door}},
      {{74, 101}, tabPlace(38, kOverList)},  // etched items
      {{75}, Place{"CCItemCastDialog"_door}},
      {{77}, Feature::Campaign},
      {{78}, &Shortcut::millprisonCallback},
      {{80}, &Task::enterArena},
      {{81, 99}, tabPlace(43, kOverList, noTabs)},  // sea training
      {{82}, Place{"CCPlayerOrdersInfoDialog"_door}},
      {{84, 100}, tabPlace(53)},        // awards
      {{92}, tabPlace(14, kOverList)},  // training
  };
  return ways;
}

}  // namespace

void Shortcut::millprisonCallback() { enter(Feature::Prison, this, {this, &Shortcut::resWKGTCheck}); }
void Shortcut::resWKGTCheck(bool ok, int) { afterFiles(Feature::Prison, this, ok, &Shortcut::waitLoadTeamNumRes); }
void Shortcut::waitLoadTeamNumRes(float) { afterAnswer(Feature::Prison, this, &Shortcut::waitIsReconnect); }
void Shortcut::waitIsReconnect(float) { afterAnswer(Feature::PrisonFight, this); }

void Shortcut::enterTavernDialog(bool ok, int) { afterFiles(Feature::Tavern, this, ok); }
void Shortcut::homeresCheck(bool ok, int) { afterFiles(Feature::Home, this, ok); }

void Shortcut::sendAncientCityMsg(bool ok, int) {
  afterFiles(Feature::AncientCity, this, ok, &Shortcut::ancientCityCallBack);
}
void Shortcut::ancientCityCallBack(float) { afterAnswer(Feature::AncientCity, this); }

// ---- By function id.

MyFunctionOpen::MyFunctionOpen() { resume(); }

MyFunctionOpen* MyFunctionOpen::sharedFunctionOpen() {
  if (!m_func) m_func = new MyFunctionOpen;
  return m_func;
}

void MyFunctionOpen::OpenFunction(int id) { follow(functionWays(), id, *this); }

void MyFunctionOpen::loadHaveDailyActivity() {
  enter(Feature::DailyMission, this, {this, &MyFunctionOpen::enterDailyMissionIcon});
}
void MyFunctionOpen::enterDailyMissionIcon(bool ok, int) { afterFiles(Feature::DailyMission, this, ok); }

void MyFunctionOpen::travelCallback(bool ok, int) {
  afterFiles(Feature::Travel, this, ok, &MyFunctionOpen::travelEnter);
}
void MyFunctionOpen::travelEnter(float) { afterAnswer(Feature::Travel, this); }

// ---- By task type.

// The tapped window lies on the running scene, which the entries look at anyway.
void CGotoGamePanleTask::GotoGamePanleByTaskId(Node*, int type) { follow(taskWays(), type, *this); }

void CGotoGamePanleTask::loadTavernRes() { enterTavern(*this); }
void CGotoGamePanleTask::loadAncientCityRes() { enterAncientCity(*this); }
// This way home asks the server nothing.
void CGotoGamePanleTask::menuHomeCallback() { withFiles(filesOf(Feature::Home), {this, &Shortcut::homeresCheck}); }

void CGotoGamePanleTask::enterWorldBoss() {
  enter(Feature::WorldBoss, this, {this, &CGotoGamePanleTask::worldBossBattleResource});
}
void CGotoGamePanleTask::worldBossBattleResource(bool ok, int) { afterFiles(Feature::WorldBoss, this, ok); }

void CGotoGamePanleTask::enterArena() { enter(Feature::Arena, this, {this, &CGotoGamePanleTask::enterArenaDialog}); }

void CGotoGamePanleTask::enterArenaDialog(bool ok, int) {
  constexpr float kTimeForTheBag = 1.5f;
  if (ok) schedule(&CGotoGamePanleTask::waitEnterArenaChangeDialog, kTimeForTheBag);
}

void CGotoGamePanleTask::waitEnterArenaChangeDialog(float) {
  constexpr int kArenaExchangeTab = 73;
  unschedule(&CGotoGamePanleTask::waitEnterArenaChangeDialog);
  openTab(kArenaExchangeTab);
}
