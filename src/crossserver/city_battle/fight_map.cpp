#include "crossserver/city_battle/fight_map.h"

#include "config/lookups/cross_server_lookups.h"
#include "config/xml_config.h"
#include "crossserver/city_battle/auto_player.h"
#include "crossserver/city_battle/info_panel.h"
#include "protocol/requests/cross_server.h"
#include "state/globel_value.h"
#include "ui/dialog/socket_error_layer.h"
#include "ui/kit/figures.h"
#include "ui/kit/map_layer.h"
#include "ui/kit/map_scene.h"

namespace crossserver {
namespace {

using namespace Protocol;
using G = GlobelValue;

constexpr u32 kNewsOfABattle[] = {
    Packet_S2C_CrossServerBattleResult::kId,         Packet_S2C_CrossServerBattleFinalReward::kId,
    Packet_S2C_CrossServerBattleFightNotice::kId,    Packet_S2C_CrossServerBattleBurnNotice::kId,
    Packet_S2C_CrossServerBattleContinuousBeat::kId, Packet_S2C_CrossServerBattleTerminateContinuousBeat::kId,
    Packet_S2C_CrossServerBattleSkillReward::kId};
constexpr Size kMapSize{2000, 1200};
constexpr float kPatience = 10;
constexpr int kPostZ = 2, kArmyZ = 3, kGateNameZ = 4, kGateArmyZ = 5, kMenuZ = 100, kMarksZ = 104;
constexpr Looks kObservationPosts[] = {
    {"GZST02.png", "GZST02_2.png"}, {"GZST01.png", "GZST01_2.png"}, {"GZST03.png", "GZST03_2.png"}};

// The battle of the three countries across servers, on one of its seven maps.
class CSBattleEnterScene : public Scene {
 public:
  explicit CSBattleEnterScene(int mapId) {
    auto* map = add(make<CSBattleFightLayer>(mapId), {});
    map->panel = add(make<CSBattleInfoAndMenuLayer>(map), {});
    addChild(make<CCSocketErrorLayer>());
  }
};

const Door kDoor = sceneDoor(
    "CSBattleEnterScene",
    [](const Open& open) -> Node* {
      const int mapId = jsonInt(open.p, "fieldId");
      return field::isMap(mapId) ? make<CSBattleEnterScene>(mapId) : nullptr;
    },
    R"({"fieldId": 1})");

// The last move may be late, or left from an earlier battle.
void startWhereAdmitted(int mapId) {
  auto& move = G::s_csUpdatePlayerResponse;
  if (move.isSelf && move.toMapId == mapId) return;
  move.fromMapId = move.toMapId = mapId;
  move.fromX = move.toX = G::s_csAttendResponse.x;
  move.fromY = move.toY = G::s_csAttendResponse.y;
  move.toSize = 1;
}

Node* backgroundOf(int mapId) {
  const std::string background = config::table(XML_NAME(int(XML_NAME::WarChengdu) + mapId - 1)).text("background");
  if (background.size() < 10) return make<Node>();
  const std::string name = background.substr(6, 4), sheet = "Image/CrossBattle/" + name;
  logDebug("m_backName=%s.png", name.c_str());
  logDebug("m_curMapPlist=%s.plist\nm_curMapPvr=%s.pvr.ccz", sheet.c_str(), sheet.c_str());
  return make<MapBackground>(
      MapPicture{sheet + ".plist", "Image/CrossBattle/GZSmallBgPic.plist", name + ".png", kMapSize});
}

}  // namespace

CSBattleFightLayer::CSBattleFightLayer(int mapId) : city(mapId) {
  if (G::s_isFirstLoadTask) {
    startWhereAdmitted(mapId);
    for (u32 news : kNewsOfABattle) Answers::clear(news);  // of an earlier one, which he had left
  }
  // Built before the panel, whose buttons must be the newer ones to get their touches first.
  view_ = make<MapLayer>(MapSpec{.map = kMapSize, .start = MapSpec::Mean, .at = {-0.9, -0.9}});
  menu_ = addMenuTo<MyMenu>(view_, kMenuZ);
  addChild(view_);
  schedule(&CSBattleFightLayer::preloadRes);
}

void CSBattleFightLayer::onEnter() {
  Layer::onEnter();
  G::s_isInCSBattle = true;
}

void CSBattleFightLayer::onLeave() {
  Layer::onLeave();
  G::s_isInCSBattle = false;
}

Vec CSBattleFightLayer::getPosByTileXY(Tile tile) {
  return {76 * (tile.x + tile.y + 1) + 85, 591 - 46 * (tile.y - tile.x)};
}

void CSBattleFightLayer::preloadRes(float) {
  unschedule(&CSBattleFightLayer::preloadRes);
  view_->addChild(backgroundOf(city.id));
  underArmies_ = view_->add(make<Node>(), {});
  overArmies_ = view_->add(make<Node>(), {}, kMarksZ);
  loadMapInfo();
  std::exchange(G::s_isFirstLoadTask, false) ? sendFirstRankPackage() : getInitArmyFormation();
}

void CSBattleFightLayer::loadMapInfo() {
  if (!city.observe.empty() && city.id <= field::kCapitals) {
    button(addMenuTo<MyMenu>(view_, kPostZ),
           {.looks = kObservationPosts[city.id - 1], .at = getPosByTileXY(city.observe.front())}, {});
  }
  for (const field::Gate& gate : city.gates) {
    if (!gate.exit) continue;
    addGateAnimation(gate);
    MenuItem* item = button(menu_, {.looks = "UI/xx2.png", .at = getPosByTileXY(*gate.exit)},
                            {this, &CSBattleFightLayer::menuGatesCallback});
    item->setEnabled(false);
    gates_.push_back({&gate, item, addArmy(*gate.exit, kGateArmyZ)});
  }
}

void CSBattleFightLayer::addGateAnimation(const field::Gate& gate) {
  const Vec at = getPosByTileXY(*gate.exit);
  playForever(view_, {"GZ015_%02d.png", 10, 1}, at + Vec{0, 46}, kArmyZ);
  label(view_, CrossServerLookups::getSmallMapInfo(gate.toMapId).text("name"), at, 24, kWhite, kCentre, kGateNameZ);
}

// The count lies a layer above its army, so that all armies are drawn in one go, and then all counts.
CSBattleFightLayer::Army CSBattleFightLayer::addArmy(Tile tile, int z) {
  const Vec at = getPosByTileXY(tile);
  const Army army{view_->add(make<Sprite>(), at, z), figureLabel(view_, {}, at - Vec{0, 41}, z + 1)};
  army.count->setColour(kYellow);
  show(army, 0, 0, false);
  return army;
}

void CSBattleFightLayer::sendFirstRankPackage() {
  logDebug("Enter sendFirstRankPackage");
  const auto begin = [this] {
    if (!gridBuilt()) getInitArmyFormation();
  };
  askThen(this, Packet_C2S_CrossServerBattleRank(),
          [=, this] { askThen(this, Packet_C2S_CrossServerBattleLoadTask(), begin); });
  scheduleOnce("answerLost", kPatience, begin);
}

void CSBattleFightLayer::sendRankPackagePer60s(float) {
  logDebug("Enter sendRankPackagePer60s");
  Packet_C2S_CrossServerBattleRank().send();
}

void CSBattleFightLayer::getInitArmyFormation() {
  for (Tile tile : field::allTiles()) {
    MenuItem* item = button(menu_, {.looks = "UI/xx2.png", .at = getPosByTileXY(tile), .tag = tile.x * 65536 + tile.y},
                            {this, [=, this] { menuItemCallback(tile); }});
    tiles_.push_back({item, addArmy(tile, kArmyZ)});
  }
  updateSelfPos();
  showArmies();
  if (std::exchange(G::s_isChangeMap, false)) {
    G::s_isNeedChangeMap = false;
    showOwnArmy(G::s_csUpdatePlayerResponse.toSize);
  }
  showChoices();
  view_->glideTo(winSize().centre() - getPosByTileXY(own_) * view_->scale());
  if (autoplay::armyIsWeak()) toast("cs.battle.text53");

  schedule(&CSBattleFightLayer::updatePlayersPosListenning);
  schedule(&CSBattleFightLayer::allSkillUseListenning);
  schedule(&CSBattleFightLayer::sendRankPackagePer60s, 60);
  startListening();
  addChild(make<CCCSBattleHangUpListennerLayer>(this));
}

}  // namespace crossserver
