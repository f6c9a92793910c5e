#include "citywar/battlefield/field_bar.h"
#include "state/answers.h"
#include "state/own_player.h"
#include "ui/dialog/socket_error_layer.h"
#include "ui/kit/map_layer.h"
#include "ui/kit/with_files.h"

namespace citywar {

namespace {

constexpr u32 kHosts = Packet_S2C_WorldCityBattlePlayer::kId, kBattleOver = Packet_S2C_WorldCityBattleOver::kId,
              kChangeMaster = Packet_S2C_WorldCityChangeMaster::kId, kDuel = Packet_S2C_WorldCityBattleResult::kId,
              kStepIn = Packet_S2C_WorldCityBattlePlayerAlternate::kId,
              kWallHit = Packet_S2C_WorldCityBattleAttackWall::kId,
              kFrontStep = Packet_S2C_WorldCityBattleStepSync::kId;
constexpr Vec kCrowds[2][9] = {
    {{30, 175}, {90, 145}, {150, 115}, {210, 85}, {270, 55}, {30, 125}, {90, 95}, {150, 65}, {210, 35}},
    {{910, 440}, {850, 470}, {790, 500}, {730, 530}, {670, 560}, {950, 490}, {890, 520}, {830, 550}, {770, 580}},
};
constexpr Vec kRoad[] = {{740, 420}, {720, 375}, {650, 385}, {660, 325}, {595, 300},
                         {550, 265}, {439, 270}, {360, 215}, {270, 225}, {270, 175}};
constexpr Vec kWall{750, 470};

// Each side counts its steps from its own end. Who has no place stands on the nearest.
Vec roadPlace(BattleSide side, i64 step) {
  return kRoad[std::clamp<i64>(side == kDefenders ? step - 1 : 10 - step, 0, 9)];
}

std::vector<std::string> sheetsOf(bool navy) {
  return {navy ? "Image/WarBg/tz_d_12" : "Image/WarBg/tz_d_11",
          navy ? "Image/GroupBattle/TZ07" : "Image/GroupBattle/TZ01",
          navy ? "Image/GroupBattle/TZ08" : "Image/GroupBattle/TZ02",
          "Image/Anim/BattleGroupBegin",
          "Image/Anim/BattleGroupRes1",
          "Image/Anim/BattleGroupRes2"};
}

void updateWorldCityArmyInfo(const std::string& server, const std::string& name, u32 generalId, u32 fights) {
  WorldCityArmyInfo* army = isMe(name, server) ? armyOf(generalId) : nullptr;
  if (!army) return;
  army->battleNum = std::min(army->battleNum, fights);
  army->battleNumOver = fights - army->battleNum;
}

// The road to a city's wall, with the armies that fight on it.
class WarFightBattleFieldLayer : public Layer {
 public:
  WarFightBattleFieldLayer(Scene* scene, WarFightBattleFieldUILayer* bar, int cityId)
      : bar(bar), cityId(cityId), isNavy(cityRecord(cityId).integer("isNavy")) {
    withSheetsOn(scene, sheetsOf(isNavy), {this, &WarFightBattleFieldLayer::resCheck});
  }

  ~WarFightBattleFieldLayer() override {
    if (panZoom) Packet_C2S_WorldCityBattleExit::of(cityId).send();
  }

 private:
  using Army = WarFightBattleFieldArmy;
  struct Host {
    std::deque<Army*> waiting, fighting;  // front first
    bool mustMove = false;
  };

  void resCheck() {
    for (const std::string& sheet : sheetsOf(isNavy)) sheets.load(sheet + ".plist");
    panZoom = make<MapLayer>(MapSpec{.map = {960, 640}, .top = 1, .start = MapSpec::Mean});
    addChild(panZoom);
    picture(panZoom, isNavy ? "tz_d_12.png" : "tz_d_11.png", {}, kBottomLeft);
    for (u32 id : {kStepIn, kFrontStep, kDuel, kWallHit, kBattleOver}) Answers::clear(id);
    // Each as it comes. Under a replay, or after a stall, several come before the next frame.
    for (u32 id : {kHosts, kStepIn, kFrontStep, kDuel, kWallHit, kBattleOver, kChangeMaster})
      notifications::observe(figure(id), {this, &WarFightBattleFieldLayer::takeBattleNews});
    Packet_C2S_WorldCityBattleEnter::of(cityId).send();
  }

  void takeBattleNews() {
    if (take(this, {kHosts})) showPlayers();
    if (take(this, {kStepIn})) stepIn(GlobelValue::s_worldCityBattlePlayerAlternate);
    if (take(this, {kFrontStep})) advance();
    if (take(this, {kDuel})) showDuel(GlobelValue::s_worldCityBattleResult);
    if (take(this, {kWallHit})) showWallHit(GlobelValue::s_worldCityBattleAttackWall);
    if (take(this, {kBattleOver}) && GlobelValue::s_worldCityBattleOver.cityId == u32(cityId))
      bar->showOutcome(GlobelValue::s_worldCityBattleOver.result);
  }

  static void removeFront(std::deque<Army*>& armies) {
    if (armies.empty()) return;
    armies.front()->removeFromParent();
    armies.pop_front();
  }

  Army* addArmy(BattleSide side, const std::string& name, const std::string& server) {
    return panZoom->add(make<Army>(side, isNavy, name, bar->serverLabelOf(side, server)), {}, Army::kZ);
  }

  void createAudiencePlayer(const WorldCityPlayer& player, BattleSide side) {
    hosts[side].waiting.emplace_back(addArmy(side, player.name, player.server))->createAudienceArmy();
  }

  Army* createBattlePlayer(const WorldCityBattlePlayer& fighter, BattleSide side) {
    Army* army = hosts[side].fighting.emplace_back(addArmy(side, fighter.name, fighter.server));
    army->createBattleArmy(fighter);
    army->setPosition(roadPlace(side, fighter.step));
    hosts[side].mustMove = true;
    return army;
  }

  void showPlayers() {
    for (BattleSide side : {kAttackers, kDefenders}) {
      while (!hosts[side].waiting.empty()) removeFront(hosts[side].waiting);
      while (!hosts[side].fighting.empty()) removeFront(hosts[side].fighting);
      const auto stored = GlobelValue::s_worldCityBattlePlayer.find(side);
      if (stored == GlobelValue::s_worldCityBattlePlayer.end()) continue;
      bar->updateTitleLabel(stored->second, stored->second.playersLeft);
      for (const auto& player : stored->second.players) createAudiencePlayer(player, side);
      for (const auto& fighter : stored->second.fighters) createBattlePlayer(fighter, side);
    }
    updatePlayerBufferPos();
  }

  void stepIn(const Packet_S2C_WorldCityBattlePlayerAlternate& news) {
    size_t fighter = 0, newcomer = 0;
    for (BattleSide side : {kAttackers, kDefenders}) {
      if (news.fighterMask <= 3 && news.fighterMask >> side & 1) {
        createBattlePlayer(news.fighters[fighter++], side)->showCreateBattleArmy();
        removeFront(hosts[side].waiting);
      }
      if (news.playerMask <= 3 && news.playerMask >> side & 1) createAudiencePlayer(news.players[newcomer++], side);
    }
    updatePlayerBufferPos();
  }

  void updatePlayerBufferPos() {
    for (BattleSide side : {kAttackers, kDefenders}) {
      for (size_t i = 0; Army * army : hosts[side].waiting)
        army->setPosition(kCrowds[side][std::min(i++, std::size(kCrowds[side]) - 1)]);
    }
  }

  void advance() {
    if (GlobelValue::s_worldBattlePlayerStep == 0) GlobelValue::s_worldBattlePlayerStep = step;
    if (GlobelValue::s_worldBattlePlayerStep > step) hosts[kAttackers].mustMove = hosts[kDefenders].mustMove = true;
    step = GlobelValue::s_worldBattlePlayerStep;
    updatePlayerBattlePos();
  }

  void updatePlayerBattlePos() {
    for (BattleSide side : {kAttackers, kDefenders}) {
      if (!hosts[side].mustMove) continue;
      for (i64 behind = 0; Army * army : hosts[side].fighting) army->moveTo(roadPlace(side, step - behind++));
    }
  }

  void playAttackAction(BattleSide side) {
    if (onStage() && !hosts[side].fighting.empty()) hosts[side].fighting.front()->playAttackAction();
  }

  void showDuel(const Packet_S2C_WorldCityBattleResult& duel) {
    bar->updatePlayerNum(duel);
    bar->showReportLink(duel);
    updateWorldCityArmyInfo(duel.attackerServer, duel.attackerName, duel.attackerGeneral, duel.attackerFights);
    updateWorldCityArmyInfo(duel.defenderServer, duel.defenderName, duel.defenderGeneral, duel.defenderFights);
    for (BattleSide side : {kAttackers, kDefenders}) playAttackAction(side);
    playArmyHeart(duel.attackerDamage, duel.attackerGeneral, kAttackers);
    playArmyHeart(duel.defenderDamage, duel.defenderGeneral, kDefenders);

    Host& winner = hosts[duel.attackerWon ? kAttackers : kDefenders];
    const u32 fightsLeft = duel.attackerWon ? duel.attackerFights : duel.defenderFights;
    winner.mustMove = fightsLeft == 0;
    if (fightsLeft == 0) {
      removeFront(winner.fighting);
    } else if (!winner.fighting.empty()) {
      winner.fighting.front()->fighter.battleNum = u8(fightsLeft);
    }
    removeFront(hosts[duel.attackerWon ? kDefenders : kAttackers].fighting);
    if (duel.attackerWon) hosts[kDefenders].mustMove = true;
    for (Host& host : hosts) host.mustMove &= !host.fighting.empty();
    updatePlayerBattlePos();
  }

  void showWallHit(const Packet_S2C_WorldCityBattleAttackWall& hit) {
    auto& line = hosts[kAttackers].fighting;
    hosts[kAttackers].mustMove = !line.empty();
    hosts[kDefenders].mustMove = false;
    playAttackAction(kAttackers);
    if (!line.empty())
      updateWorldCityArmyInfo(hit.attackerServer, hit.attackerName, hit.generalId,
                              std::max(line.front()->fighter.battleNum - 1, 0));
    removeFront(line);
    updatePlayerBattlePos();
    playHeartEffect(gameText("worldfight.battle.label.text6") + figure(hit.damage), kWall);
  }

  void playArmyHeart(u32 damage, u32 generalId, BattleSide side) {
    if (Army** army = findIf(hosts[side].fighting, [&](Army* each) { return each->fighter.generalId == generalId; }))
      playHeartEffect(figure(damage), (*army)->position());
  }

  void playHeartEffect(const std::string& text, Vec at) {
    if (!onStage()) return;
    Node* number = label(panZoom, text, at, 16, {255, 10, 10}, kCentre, 20);
    number->setScale(1.5f);
    number->runAction(act::sequence({act::scaleTo(0.2f, 1), act::moveTo(0.3f, at + Vec{10, 50}), act::remove()}));
  }

  WarFightBattleFieldUILayer* bar;
  int cityId, step = 0;
  bool isNavy;
  Sheets sheets;
  MapLayer* panZoom = nullptr;
  Host hosts[2];
};

// The screen on which a city's battle is watched.
class WarFightBattleFieldScene : public Scene {
 public:
  explicit WarFightBattleFieldScene(int cityId) : cityId(cityId) {
    Answers::clear(Packet_S2C_WorldCityBattlePlayer::kId);
    GlobelValue::s_worldCityBattlePlayer.clear();
    GlobelValue::s_cityInfo = listedCity(cityId) ? *listedCity(cityId) : WorldCityInfo{};
    defenceAtEntry = GlobelValue::s_cityInfo.defence;
    auto* bar = make<WarFightBattleFieldUILayer>();
    addChild(make<WarFightBattleFieldLayer>(this, bar, cityId));
    addChild(bar);
    addChild(make<CCSocketErrorLayer>());
    for (u32 id : {kBattleOver, kChangeMaster})
      notifications::observe(
          figure(id), {this, [this] { over |= GlobelValue::s_worldCityBattleOver.cityId == u32(this->cityId); }});
  }

  // Only the blows against the wall are news to the map; the battle's end has told it more.
  ~WarFightBattleFieldScene() override {
    WorldCityInfo* city = listedCity(cityId);
    if (city && !over && GlobelValue::s_cityInfo.cityId == cityId)
      city->defence -= std::min<int>(city->defence, defenceAtEntry - GlobelValue::s_cityInfo.defence);
  }

 private:
  int cityId, defenceAtEntry;
  bool over = false;
};

const Door kDoor = sceneDoor(
    "WarFightBattleFieldScene",
    [](const Open& open) -> Node* { return make<WarFightBattleFieldScene>(jsonInt(open.p, "cityId")); },
    R"({"cityId": 6})");

}  // namespace

}  // namespace citywar
