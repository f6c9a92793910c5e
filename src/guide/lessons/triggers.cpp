#include "guide/lessons/triggers.h"

#include "config/lookups/guide_lookups.h"
#include "guide/lessons/guided_maps.h"
#include "guide/lessons/lesson_overlay.h"
#include "guide/lessons/progress.h"
#include "net/my_thread.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/kit/hud_controls.h"
#include "ui/kit/kit.h"

namespace guide {

namespace {

using progress::setStage;
using progress::stageOf;

constexpr int kOverlayZ = 1010;
constexpr float kPollSeconds = 0.5f;

struct Start {
  int guide;
  int step = 0, lesson = 0;
  int as = guide;  // the number that the overlay's special cases go by
};

bool start(const Start& what) {
  const XmlRecords steps = GuideLookups::getStepXmlInfo(std::to_string(what.guide), what.lesson);
  if (!steps[what.step] || !runningScene()) return false;
  runningScene()->addChild(make<NewBieGuideLayer>(steps, what.as, what.lesson, what.step), kOverlayZ,
                           GuideWaitingForLoad::kGuideTag);
  return true;
}

bool inChain(int guide) {
  const auto& chain = GlobelValue::g_vGroupsInfo;
  return std::any_of(chain.begin(), chain.end(), [&](const auto& ident) { return config::toInt(ident) == guide; });
}

bool justPassed(int stage) { return GlobelValue::passNPCId == stage && GlobelValue::instanceId == 1; }

void openBottomMenu() {
  if (auto* hud = HudControls::on(runningScene())) hud->openMenu();
}

void quietHud() {
  auto* hud = HudControls::on(runningScene());
  if (!hud) return;
  hud->showsRecruits = false;
  hud->openMenu();
  hud->closeRecuriteNotice();
}

// A lesson that began over an open window, or over another lesson, would point at what lies below.
bool sceneIsFree() {
  const auto& all = runningScene()->children();
  return std::none_of(all.begin(), all.end(), [](Node* each) {
    return each->tag() == GuideWaitingForLoad::kGuideTag || dynamic_cast<ModalLayer*>(each);
  });
}

// Where a map must stand for one of its points to lie at this share of the screen.
Vec bringing(Vec point, Vec share) { return kDesignSize.corner() * screenScale() * share - point; }

void moveCity(Vec point) {
  if (CityMap* map = cityMap()) map->moveMainCity(point);
}

// A part of a guide that starts on the campaign map. It raises the guide's stage by one.
struct CampaignPart {
  bool (*due)();
  int stage;
  Start start;
  void (*before)() = nullptr;
  bool keepsWatching = false;
};

void showMapCorner() {
  GuidedMap* map = campaignMap();
  if (!map) return;
  map->stopAllActions();
  map->moveCampagin({});
}

bool beforeFirstBattle() {
  return GlobelValue::passNPCId == 0 && progress::guide() == 1 && player::cityLevel() <= 1 &&
         stageOf(progress::kSkipped) != 1;
}

// clang-format off
constexpr CampaignPart kCampaignParts[] = {
    {beforeFirstBattle,                                        1, {.guide = 1, .step = 2, .as = 3}},
    {[] { return justPassed(77); },                            0, {5},     openBottomMenu},
    {[] { return player::cityLevel() > 4; },                   2, {5, 13}, showMapCorner},
    {[] { return justPassed(75); },                            0, {28},    quietHud, true},
    {[] { return justPassed(81); },                            0, {48},    quietHud, true},
    {[] { return justPassed(82); },                            0, {25},    quietHud},
    {[] { return justPassed(83); },                            0, {24}},
    {[] { return justPassed(83) && player::lastStage() == 2; }, 1, {24, 2}, quietHud},
};
// clang-format on

const Door kDoor = door<NewBieGuideDialog>("NewBieGuideDialog");

}  // namespace

NewBieGuideDialog::NewBieGuideDialog() {
  schedule(&NewBieGuideDialog::initSchedule, 0.1f);
  if (runningSceneIs(kCityScene)) schedule(&NewBieGuideDialog::mainSchedule, kPollSeconds);
  if (runningSceneIs(kCampaignScene)) schedule(&NewBieGuideDialog::campainSchedule, kPollSeconds);
  if (runningSceneIs(kWorldScene)) schedule(&NewBieGuideDialog::worldSchedule, kPollSeconds);
}

void NewBieGuideDialog::groups1Step(const std::string& ident, int lesson) {
  const int guide = config::toInt(ident);
  if (inChain(guide)) start({.guide = guide, .lesson = lesson});
}

void NewBieGuideDialog::initSchedule(float) {
  JavaTools::jniInitValue(MyThread::username, MyThread::SERVER_ID);
  // Until his buildings have come, every lord looks like a newcomer.
  if (!player::hasBuilding(player::kMainBuilding)) return;
  unschedule(&NewBieGuideDialog::initSchedule);

  const int guide = GlobelValue::g_sJniGuideId = progress::guide();
  const int lesson = GlobelValue::g_sJniLessonId = progress::lesson();
  const bool firstGame = player::cityLevel() <= 1 && guide == 1;
  if (firstGame) {
    openBottomMenu();
    GlobelValue::g_vGroupsInfo = GuideLookups::getGroupsInfo("groups1");
  }
  if (stageOf(guide) != 0) return;
  if (firstGame) {
    if (start({.guide = guide, .lesson = lesson})) setStage(guide, 1);
  } else if (inChain(guide) && stageOf(progress::kSkipped) != 1) {
    openBottomMenu();
    start({.guide = guide, .lesson = lesson});
  }
}

void NewBieGuideDialog::campainSchedule(float) {
  // The armies that a lesson points at can't be tapped before.
  if (!campaignMap() || !campaignMap()->stagesLoaded || !sceneIsFree()) return;
  for (const CampaignPart& part : kCampaignParts) {
    if (!part.due() || stageOf(part.start.guide) != part.stage) continue;
    unschedule(&NewBieGuideDialog::campainSchedule);
    setStage(part.start.guide, part.stage + 1);
    if (part.before) part.before();
    if (start(part.start) && part.keepsWatching) schedule(&NewBieGuideDialog::campainSchedule);
    return;
  }
}

void NewBieGuideDialog::mainSchedule(float) {
  if (!sceneIsFree()) return;
  if (stageOf(5) == 1) {
    GlobelValue::guideId5lesson1 = 1;
    unschedule(&NewBieGuideDialog::mainSchedule);
    setStage(5, 2);
    if (!start({5, 3})) return;
    openBottomMenu();
    if (auto* hud = HudControls::on(runningScene())) hud->openTopMenu(false);
    moveCity(bringing({1460, 1000}, {0.76, 0.78}));
  } else if (justPassed(82) && stageOf(25) == 1) {
    unschedule(&NewBieGuideDialog::mainSchedule);
    quietHud();
    moveCity(bringing({750, 700}, {0.39, 0.54}));
    setStage(25, 2);
    start({25, 2});
  }
}

void NewBieGuideDialog::worldSchedule(float) {
  if (!justPassed(83) || stageOf(24) != 2 || !sceneIsFree()) return;
  unschedule(&NewBieGuideDialog::worldSchedule);
  setStage(24, 3);
  if (start({.guide = 24, .step = 4, .as = 11})) moveWorldMap(bringing({700, 860}, {0.36, 0.67}));
}

}  // namespace guide
