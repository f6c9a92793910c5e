#include "citywar/war_map/war_map.h"

#include "citywar/war_map/city_tooltip.h"
#include "citywar/war_map/war_bar.h"
#include "citywar/war_map/war_guide.h"
#include "citywar/war_map/war_prices.h"
#include "config/entity_manager.h"
#include "config/lookups/world_lookups.h"
#include "platform/threads.h"
#include "state/answers.h"
#include "ui/dialog/socket_error_layer.h"
#include "ui/kit/map_scene.h"
#include "ui/widgets/stretched.h"

namespace citywar {

namespace {

constexpr u32 kAliveMasters = Packet_S2C_WorldCityAliveMaster::kId, kCityList = Packet_S2C_WorldCityList::kId,
              kPlayerInfo = Packet_S2C_WorldCityPlayerInfo::kId, kArmyCount = Packet_S2C_WorldCityArmyNumNotify::kId,
              kChangeMaster = Packet_S2C_WorldCityChangeMaster::kId, kError = Packet_S2C_WorldCityErrInfo::kId;
constexpr int kUiTag = 891005, kChatTag = 880326, kSideChoiceZ = 49;
constexpr const char* kSheets[] = {"warFightCity",      "WorldFightUIEffect", "WorldFightEffects",
                                   "WorldFightPlunder", "WorldFightFastMove", "WorldFightHealth"};

std::atomic<bool> s_worldFightCfgLoaded = false;

void loadWorldFightCfgXml() {
  CCGameEntityManager::gameEntityManager->initWorldFightMapCfg();
  CCGameEntityManager::gameEntityManager->initWorldFightResMapCfg();
  s_worldFightCfgLoaded = true;
}

// The screen of the world city war.
class WarFightScene : public Scene {
 public:
  WarFightScene() {
    noteWarEntered();
    WarFightMapLayer::forgetWar();
    WarFightUILayer::s_warRewardShown = false;
    Answers::clear(Packet_S2C_WorldCityMasterLost::kId);
    addChild(make<WarFightMapLayer>(this));
    addChild(make<CCSocketErrorLayer>());
    addWayOut();
    Packet_C2S_WorldMapEnter().send();
  }
  ~WarFightScene() override { Packet_C2S_WorldCityMapExit().send(); }

 private:
  // Until the bar takes its place, which it never does if the server stays silent.
  void addWayOut() {
    Node* standIn = add(make<Layer>(), {}, 0, kUiTag);
    fitToScreen(standIn);
    button(addMenuTo(standIn), {.looks = "c48", .text = "worldfight.label.text1", .at = {730, 40}, .colour = kWhite},
           {this, [] { WarFightUILayer::backToMainCity(); }});
  }
};

// Stands in for the war's bars while the player picks a city.
class WarFightPlotChooseLayer : public Layer {
 public:
  WarFightPlotChooseLayer() {
    fitToScreen(this);
    setVisible(false);
    label(this, "worldfight.label.text148", {400, 460}, 18, kRed);
    button(addMenuTo(this),
           {.looks = "c48", .text = "worldfight.label.text149", .at = {400, 40}, .size = 22, .colour = kCream},
           {this, &WarFightPlotChooseLayer::exitChoose});
  }
  void exitChoose() { WarFightMapLayer::resetMap(); }
};

const Door kDoor = door<WarFightScene>(kWarMapScene);

}  // namespace

WarFightMapLayer::WarFightMapLayer(Scene* scene) : m_scene(scene) {
  for (const char* sheet : kSheets) m_sheets.load(strf("Image/WorldFight/%s.plist", sheet));
  m_panZoom = make<MapLayer>(MapSpec{.map = kWarMapSize, .top = 1, .start = MapSpec::Mean, .mayShowEdges = true});
  addChild(m_panZoom);
  for (int tile = 0; tile < 4; ++tile) {
    const std::string file = strf("Image/WorldFight/SSZC_%d.jpg", tile + 1);
    logDebug("strTemp = %s", file.c_str());
    picture(m_panZoom, file, {tile / 2 * 1999, tile % 2 ? 1 : 1200}, kBottomLeft);
    logDebug("add m_spritesBack[%d]", tile);
  }
  m_cityMenu = addMenuTo<MyMenu>(m_panZoom, 1);
  m_chooseHints = m_panZoom->add(make<Node>(), {}, 2);
  m_msgMarkers = addMenuTo(m_panZoom, 2);
  m_panZoom->add(make<WarFightMapTouchLayer>(m_cityMenu), {}, 10);

  notifications::observe(figure(kArmyCount), {this, &WarFightMapLayer::noteArmyCount});
  notifications::observe(figure(kError), {this, &WarFightMapLayer::noteError});
  notifications::observe(figure(Packet_S2C_WorldCityBattleScourge::kId), {this, &WarFightMapLayer::noteDisasterFought});
  watchAnswers<Packet_S2C_WorldCityScourgeInfo>(this, &WarFightMapLayer::worldCityScourgeListener, 1);
  if (!s_worldFightCfgLoaded) loadTables();
  schedule(&WarFightMapLayer::waitXmlLoading);
}

void WarFightMapLayer::loadTables() {
  CCProgress::openProgress(m_scene);
  if (threads::start(loadWorldFightCfgXml)) return;
  logDebug("create thread error");
  loadWorldFightCfgXml();
}

void WarFightMapLayer::forgetWar() {
  GlobelValue::s_worldCityList.listHead = 0xffff;
  GlobelValue::s_worldCityList.cities.clear();
  GlobelValue::s_isMyChangeLeaveMsg = false;
  GlobelValue::s_worldCityPlotlist.plots.clear();
  GlobelValue::s_worldCityLeaveMsg.clear();
  for (u32 id : {kCityList, kPlayerInfo, kAliveMasters, kChangeMaster}) Answers::clear(id);
}

// The server tells the war anew, and his side with it, once he has agreed to another.
void WarFightMapLayer::leaveSide() {
  CCProgress::openProgress(m_scene);
  reloadMap();
  m_leaving = true;
  Packet_C2S_WorldCityBetrayalMaster().send();
}

// For every window that has the waiting layer up: most wait only for the answer whose place a refusal takes.
void WarFightMapLayer::noteError() {
  const bool leaving = std::exchange(m_leaving, false);
  if (!leaving && !CCProgress::getProgress()) return;
  toastWarError();
  if (leaving) return void(Packet_C2S_WorldMapEnter().send());  // he stays, and the map has forgotten all
  endRefused(kError);
  CCProgress::closeProgress();
}

void WarFightMapLayer::reloadMap() {
  forgetWar();
  resetMap();
  for (auto& [id, look] : m_cities) {
    for (Variant* shown : {&look.flag, &look.damage, &look.battle}) shown->changesTo(0);
    updateStatusIcons({}, look);
  }
  schedule(&WarFightMapLayer::waitPlayerInfo);
}

void WarFightMapLayer::waitXmlLoading(float) {
  if (!s_worldFightCfgLoaded) return;
  unschedule(&WarFightMapLayer::waitXmlLoading);
  for (size_t i = 0; i < kMostBases; ++i)
    m_baseMarkers.push_back(playForever(m_panZoom, {"QT061_00%02d.png", 13, 1}, {}));
  for (size_t i = 0; i < kMostArmies; ++i)
    m_armyMarkers.push_back(playForever(m_panZoom, {"QT052_00%02d.png", 3, 0.5f}, {}, 1));
  for (const auto& markers : {m_baseMarkers, m_armyMarkers}) {
    for (Node* marker : markers) marker->setVisible(false);
  }
  for (XmlRecord city : WorldLookups::getWorldFightMapXml()) {
    if (m_cities.contains(city.ident())) continue;
    SpriteItem* item = cityButton(city.ident(), {this, &WarFightMapLayer::cityItemCallback});
    fitPlate(picture(item, "f92.png", captionOf(item)->position(), kCentre, 1), captionOf(item));
    item->setAnchor(kTopLeft);
    item->setVisible(false);
    m_cities[city.ident()].item = m_cityMenu->add(item, {city.real("x"), kWarMapSize.height - city.real("y")});
  }
  schedule(&WarFightMapLayer::waitPlayerInfo);
}

void WarFightMapLayer::waitPlayerInfo(float) {
  if (take(this, {kPlayerInfo})) {
    unschedule(&WarFightMapLayer::waitPlayerInfo);
    m_leaving = false;
    addBars();
    askForForces();
  }
  if (!take(this, {kAliveMasters})) return;
  m_leaving = false;
  CCProgress::closeProgress(m_scene);
  const auto& alive = GlobelValue::s_worldCityAliveMater;
  logDebug("preMasterId = %d, count = %d", alive.aliveHead, int(alive.masters.size()));
  for (size_t i = 0; i < alive.masters.size(); ++i) logDebug("chooseIds[%d] = %d", int(i), alive.masters[i]);
  Json::Value how = jsonOf({{"choose", true}});
  if (m_sideChoice) {
    how["side"] = m_sideChoice->tag();  // what he has chosen so far
    m_sideChoice->removeFromParent();
  }
  m_sideChoice = makeWindow("WarFightMasterChooseLayer", {.p = how});
  m_scene->addChild(m_sideChoice, kSideChoiceZ);
}

void WarFightMapLayer::addBars() {
  m_scene->removeChildByTag(kUiTag);
  m_scene->removeChildByTag(kChatTag);
  if (m_chooseBar) m_chooseBar->removeFromParent();
  m_uiLayer = m_scene->add(make<WarFightUILayer>(true), {}, 0, kUiTag);
  m_chooseBar = m_scene->add(make<WarFightPlotChooseLayer>(), {});
  if (Node* chat = makeWindow("CCPublicChatLayer"_door)) m_scene->addChild(chat, MapSceneParts::kChatZ, kChatTag);
  // The newest layer gets the touches, and an open choice of sides must keep them.
  if (Node* choice = m_sideChoice; choice && choice->parent()) {
    choice->removeFromParent(false);
    m_scene->addChild(choice);
  }
}

void WarFightMapLayer::askForForces() {
  schedule(&WarFightMapLayer::waitWorldCityListInfo);
  ask(this, Packet_C2S_WorldCityBaseInfo(), &WarFightMapLayer::waitWorldCityBaseInfo);
  askThen(this, Packet_C2S_WorldCityArmyInfo(), [this] { updateArmyInfo(); });
  Packet_C2S_WorldCityFieldInfo().send();
  Packet_C2S_WorldCityReserveArmyList().send();
  Packet_C2S_WorldCityLeaveMsgInfo().send();
  askThen(this, Packet_C2S_WorldCityPlotList(), [this] { CCProgress::closeProgress(m_scene); });
  Packet_C2S_WorldCityRankList::of(ownSide(), 1).send();
}

void WarFightMapLayer::waitWorldCityListInfo(float) {
  if (!take(this, {kCityList})) return;
  unschedule(&WarFightMapLayer::waitWorldCityListInfo);
  m_listed = true;
  updateCityBattleFeildInfo();
  schedule(&WarFightMapLayer::worldCityListener, 1);
}

void WarFightMapLayer::worldCityListener(float) {
  updateCityBattleFeildInfo();
  if (!s_needOpenCity || CCProgress::getProgress(m_scene)) return;
  if (const int cityId = std::exchange(s_needOpenCity, 0); cityRecord(cityId)) openCityWindow(cityId);
}

void WarFightMapLayer::waitWorldCityBaseInfo(float) {
  if (!take<Packet_S2C_WorldCityBaseInfo>(this)) return;
  updateBaseInfo();
  if (const Node* item = ownBases().empty() ? nullptr : cityItem(ownBases().front().cityId))
    showBaseGuide(item, centerCityItem(item));
  schedule(&WarFightMapLayer::worldBaseListener, 1);
}

void WarFightMapLayer::showBaseGuide(const Node* item, Vec mapAt) {
  Node* guide = showWarGuide(WarGuide::FirstBase, m_scene, [&](GuideScript& script) {
    script.steps[0].talkAt = item->position() + Vec{-100, 120};
    script.steps[0].marks[0].at = item->boundingBox().centre();
    script.talkScale = std::min(screenScale().x, screenScale().y) / m_panZoom->scale();
    script.then = {m_uiLayer.get(), [bar = m_uiLayer.get()] { static_cast<WarFightUILayer*>(bar)->loadNewBieGuide(); }};
  });
  if (!guide) return;
  guide->setAnchor(kBottomLeft);
  guide->setPosition(mapAt);
  guide->setScale(m_panZoom->scale());
}

// Here, since the window with the disaster may have closed before the answer.
void WarFightMapLayer::noteDisasterFought() {
  auto& disasters = GlobelValue::s_worldCityScourgeInfo.scourges;
  const auto* fought = findBy(disasters, &WorldCityScourgeInfo::cityId, GlobelValue::s_worldCityBattleScourge.cityId);
  if (!fought) return;
  GlobelValue::s_worldCityBattleOrderBuy.orders = u32(std::max<i64>(0, warOrders() - kDisasterOrders));
  eraseEntry(disasters, fought);
  Answers::shared().raise(Packet_S2C_WorldCityScourgeInfo::kId);  // the map shows it too
}

// No handler keeps this answer.
void WarFightMapLayer::noteArmyCount(Object* answer) {
  const auto news = read<Packet_S2C_WorldCityArmyNumNotify>(dynamic_cast<Dedude::Buffer&>(*answer));
  const auto apply = [&](auto& city) {
    if (city.zoneId == news.zoneId && city.cityId == news.cityId) city.armyNum = news.count;
  };
  apply(GlobelValue::s_worldCityEnter);
  apply(GlobelValue::s_worldCityInfo);
  if (auto* base = baseIn(news.cityId)) base->armyNum = news.count;
  Answers::shared().raise(kArmyCount);
}

}  // namespace citywar
