#include "city/city_map.h"

#include "city/building_dialog.h"
#include "city/hud/first_requests.h"
#include "city/hud/hud.h"
#include "city/season.h"
#include "net/sdk_calls.h"
#include "protocol/city.h"
#include "protocol/patrol.h"
#include "protocol/ranking.h"
#include "protocol/requests/city.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/data_tools.h"
#include "ui/kit/animations.h"
#include "ui/kit/door_names.h"
#include "ui/kit/kit.h"
#include "ui/kit/sounds.h"
#include "ui/kit/with_files.h"
#include "ui/widgets/button_factories.h"

namespace city {
namespace {

constexpr u32 kBuildingsAnswer = Protocol::Packet_S2C_CitysInfo::kId,
              kLevelUpAnswer = Protocol::Packet_S2C_CityLvlUp::kId,
              kWalkerAnswer = Protocol::Packet_S2C_PatrolNpcAdd::kId;
constexpr int kHuntingGround = 20, kSeaCityPier = 27;
constexpr int kPictureHeight = 1280;  // the table measures from the top
constexpr float kPollSeconds = 0.1f;
constexpr const char* kMusic = "Sound/zhucheng.mp3";
constexpr const char *kLevelUpSheet = "Image/Anim/CityLvlup.plist", *kLevelUpSound = "Sound/10-Levelup1.mp3";

struct Scenery {
  const char* prefix;
  int frames;
  float seconds;
  Vec at;
  float scale = 1;
  bool dryInSummer = false;
};
constexpr Scenery kScenery[] = {
    {"zc_flag_00", 70, 2, {968, 815}},
    {"zc_flag_00", 70, 2, {1308, 658}},
    {"zc_water_00", 12, 2, {650, 480}, 0.8f, true},
    {"zc_water_00", 12, 2, {800, 400}, 0.8f},
    {"zc_water_00", 12, 2, {1000, 500}, 0.8f},
    {"zc_waterfall_01_00", 6, 1, {1065, 725}},
    {"zc_waterfall_02_00", 6, 1, {1200, 638}},
};

}  // namespace

CCGameMapBackLayer::CCGameMapBackLayer() {
  const std::string back = CCDataTools::getMainCityBack().text("background");
  logDebug("加载主城背景地图%s！", back.c_str());
  background_ = frameOrEmpty(back);
  logDebug("加载主城背景地图%s成功！", back.c_str());
  background_->setAnchor(kBottomLeft);

  map_ = make<MapLayer>(MapSpec{.map = background_->contentSize(), .at = {-0.9, -0.9}});
  logInfo("minScale:%f,maxScale:%f,middleScale:%f", map_->minScale(), map_->maxScale(), map_->meanScale());
  GlobelValue::g_GuideScale = map_->minScale();
  map_->addChild(background_);
  buildingMenu_ = addMenuTo<MyMenu>(map_);
  buildingMenu_->setTag(kBuildingMenuTag);
  purseMenu_ = addMenuTo(map_);
  walkerMenu_ = addMenuTo(map_);
  addChild(map_);

  builtBeforeBuildings_ = !player::hasBuilding(player::kMainBuilding);
  patrolsMet_ = int(GlobelValue::patrolNpcInfos.size());
  addScenery();
  addBuildings();
  levelUpNotice();
  addHarbour();

  // The walkers are set up before the first poll, which would otherwise add a herald of its own.
  schedule(&CCGameMapBackLayer::npcListener, kPollSeconds);
  for (u32 id : {kWalkerAnswer, kLevelUpAnswer, kBuildingsAnswer}) Answers::clear(id);
  watchAnswers(this, {kBuildingsAnswer, kLevelUpAnswer, kWalkerAnswer}, &CCGameMapBackLayer::listener, kPollSeconds);
  schedule(&CCGameMapBackLayer::walletListener, kPollSeconds);
  if (!GlobelValue::isLoadWorkShop) Protocol::Packet_C2S_WorkShopInfo().send();
}

void CCGameMapBackLayer::onEnter() {
  Layer::onEnter();
  logDebug("%s", soundFile(kMusic).c_str());
  playSceneMusic(kMusic);
  frames::loadSheet(kLevelUpSheet);
  audio::preloadEffect(soundFile(kLevelUpSound));
  // Back from a battle, the purses go on counting.
  if (!purseMenu_->children().empty()) schedule(&CCGameMapBackLayer::walletShowTimeUpRepeat, 1);
  entered = true;
}

void CCGameMapBackLayer::onEntranceFinished() {
  Layer::onEntranceFinished();
  frames::loadSheet(kLevelUpSheet);  // a map that has left meanwhile has unloaded it
}

void CCGameMapBackLayer::onLeave() {
  unschedule(&CCGameMapBackLayer::walletShowTimeUpRepeat);
  frames::unloadSheet(kLevelUpSheet);
  audio::unloadEffect(soundFile(kLevelUpSound));
  Layer::onLeave();
}

void CCGameMapBackLayer::moveMainCity(Vec point) {
  logDebug("moveMainCity x=%f,y=%f", point.x, point.y);
  map_->setScale(GlobelValue::g_GuideScale);
  map_->setPosition(point);
}

Sprite* CCGameMapBackLayer::createAnimal(Node* parent, Vec at, int frames, const std::string& prefix,
                                         const char* format, float seconds) {
  const Ref<Animation> animation = CDialogButtonWidget::createAnimal(frames, prefix, format);
  if (!animation) return nullptr;
  Sprite* sprite = parent->add(make<Sprite>(), at);
  sprite->runAction(act::forever(act::animateOver(seconds, animation)));
  return sprite;
}

void CCGameMapBackLayer::addScenery() {
  if (season() == Season::Winter) return;
  for (const Scenery& each : kScenery) {
    if (each.dryInSummer && season() == Season::Summer) continue;
    createAnimal(background_, each.at, each.frames, each.prefix, "%s%02d.png", each.seconds)->setScale(each.scale);
  }
}

void CCGameMapBackLayer::addBuildings() {
  int z = 0;
  for (XmlRecord record : CCDataTools::getGameBuildings()) {
    const Vec at{record.real("x"), kPictureHeight - record.real("y")};
    MenuItem* item = button(
        buildingMenu_,
        {.looks = {record.chars("icon"), record.chars("iconOnclick")}, .at = at, .tag = record.ident(), .z = z++},
        {this, &CCGameMapBackLayer::menuBuildingCallback});
    item->add(make<Label>("", 50), item->contentSize().centre(), 0, kLevelLabelTag)->setScale(0.5f);
  }
  showBuildings(kAppointStage);
}

void CCGameMapBackLayer::showBuildings(int unlabelledSlot) {
  for (int slot = 0; slot < int(GlobelValue::buildings.size()); ++slot) {
    MenuItem* item = building(slot);
    if (!item) continue;
    item->setVisible(player::hasBuilding(slot));
    if (item->visible() && slot != unlabelledSlot) showLevel(slot);
  }
}

// The hunting ground has none and shows its name.
void CCGameMapBackLayer::showLevel(int slot) {
  const auto& owned = *GlobelValue::buildings[slot];
  building(slot)
      ->child<Label>(kLevelLabelTag)
      ->setText(slot == kHuntingGround ? CCDataTools::getMainCityDialogInfo(owned.buildingId).text("title")
                                       : strf("Lv%d", owned.level));
}

void CCGameMapBackLayer::addHarbour() {
  if (harbour_ || !player::hasBuilding(kSeaCityPier)) return;
  harbour_ = playForever(map_, {"hgjt_%02d.png", 12, 0.7f}, {320, 410});
  harbour_->setScale(1.5f);
  picture(map_, "d680.png", {320, 460})->setScaleY(0.7f);
  label(map_, "dialog.seacity.text1", {320, 460}, 20, kPaleYellow, kCentre, 0);
}

void CCGameMapBackLayer::levelUpNotice() {
  constexpr Vec kUp{1460, 1028}, kDown{1460, 988};
  Sprite* arrow = picture(map_, "d1009.png", kUp);
  // How high he may go takes a look at all stages, so it is asked once for each level.
  arrow->showWhile({this, [level = -1, mayRise = false]() mutable {
                      const int now = player::cityLevel();
                      if (std::exchange(level, now) != now) mayRise = now < CCDataTools::getCurMaxLvl();
                      return mayRise && !cityIsLocked();
                    }});
  arrow->runAction(act::forever(act::sequence({act::moveTo(0.5f, kDown), act::moveTo(0.5f, kUp)})));
}

void CCGameMapBackLayer::menuBuildingCallback(Object* sender) {
  const int slot = static_cast<Node*>(sender)->tag();
  if (slot == kHuntingGround) {
    openWindow("CCHuntingDialog"_door);
  } else if (slot == player::kHarbour) {
    Files icons;
    if (seasonName()) icons.list = {strf("maincity/SeaCityIcon%s1*", seasonName())};
    withFiles(this, icons, &CCGameMapBackLayer::resCheck);
  } else {
    CCMainCtiyDialog::open(slot);
  }
}

void CCGameMapBackLayer::resCheck(bool ok, int) {
  if (ok) CCMainCtiyDialog::open(player::kHarbour);
}

void CCGameMapBackLayer::listener(float) {
  if (take(this, {kBuildingsAnswer})) {
    addHarbour();
    showBuildings(kSeaCityPier);
    // The end of the load has overtaken the buildings, so the HUD was made for a city without a level.
    auto* hud = runningScene()->child<CCGamePublicWidget>();
    if (std::exchange(builtBeforeBuildings_, false) && hud) {
      hud->updateMenuBar1();
      askWhatWindowsNeed();
    }
  }
  if (take(this, {kLevelUpAnswer})) celebrate(GlobelValue::build_id);
  followWalkerNews();
}

void CCGameMapBackLayer::celebrate(int slot) {
  audio::playEffect(soundFile(kLevelUpSound));
  // The sea city's buildings have no picture here.
  if (MenuItem* item = slot < 0 ? nullptr : building(slot)) {
    playOnce(map_, {"QT001_%02d.png", 11, 1}, item->position(), 10, {this, &CCGameMapBackLayer::lvlupCallback})
        ->setScale(1.5f);
  }
  showBuildings(kAppointStage);  // some take their level from another
  if (slot == player::kMainBuilding) {
    logInfo("GlobelValue::build_id==0");
    if (auto* hud = runningScene()->child<CCGamePublicWidget>(CCGamePublicWidget::kTag)) {
      hud->updateMenuBar1();
      logInfo("GlobelValue::build_id==0 updateMenuBar1");
    }
    SdkCalls::reportRole(SdkCalls::kCityLevelRose);
  }
}

}  // namespace city
