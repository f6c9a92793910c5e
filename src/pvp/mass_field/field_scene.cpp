#include "config/entity_manager.h"
#include "protocol/battle.h"
#include "protocol/requests/guild.h"
#include "pvp/mass_field/formation.h"
#include "pvp/mass_field/schedule.h"
#include "state/answers.h"
#include "state/data_utils.h"
#include "state/player.h"
#include "ui/kit/door_names.h"
#include "ui/kit/figures.h"
#include "ui/kit/follow.h"
#include "ui/kit/map_scene.h"
#include "ui/kit/replay.h"
#include "ui/kit/sounds.h"

namespace pvp {
namespace {

using G = GlobelValue;

enum Tag { kDraft = 1, kInspireFirst, kInspireSecond, kChat, kLeave };
constexpr int kDraftTab = 8, kDraftWindowTag = 10, kChatZ = 55;

void leaveField() {
  if (const u32 joined = std::exchange(G::mutiBattleInfo.battleId, 0)) {
    Protocol::Packet_C2S_RequestMutiBattleExit::of(joined).send();
  }
  goBack();
}

std::string waitText(const Protocol::Countdown& wait) {
  return wait.left() > 0 ? CCDataUitls::getTimeMiniteStr(wait.left()) : "";
}

// The server lists only players, so a city's own troops come from the tables.
void enlistGarrison(u32 cityId) {
  const XmlRecord city = CCDataTools::getWorldItem(cityId);
  const int campaign = city.integer("premiseCampaignId");
  if (campaign == 0) return;
  CCGameEntityManager& store = *CCGameEntityManager::gameEntityManager;
  store.initCampaignCfg(campaign, true);
  const auto found = store.campaignMaps.find(CCDataTools::getCampainMapId(campaign));
  if (found == store.campaignMaps.end()) return;
  const auto& map = found->second;
  const auto troops = CCDataTools::mySplit(map.object(city.integer("premiseObjectId")).text("troops"), ',');
  for (int i = 0; i < city.integer("npcCount"); ++i) {
    for (const std::string& troop : troops) {
      const std::string name = map.troop(config::toInt(troop)).text("name");
      logDebug("npc name = %s", name.c_str());
      G::defenseTeams.push_back({name});
    }
  }
}

// The field's header, counters and buttons.
class CCPVPBattleUILayer : public Layer {
  using Self = CCPVPBattleUILayer;

 public:
  CCPVPBattleUILayer(CCPVPBattleTeamLayer* left, CCPVPBattleTeamLayer* right) : teams_{left, right} {
    fitToScreen(this);
    picture(this, "a125.png", {400, 440});
    follow(figureAfter(mass::attackerName(), {190, 455}, 15, 20), [] { return strf("%zu/50", G::attackTeams.size()); });
    follow(figureAfter(mass::defenderName(), {490, 455}, 15, 20),
           [] { return strf("%zu/50", G::defenseTeams.size()); });
    follow(figureAfter("dialog.pvp.text17", {330, 400}, 16, 10),
           [] { return waitText(G::mutiBattleInfo.waitSeconds); });
    BitmapLabel* soldiers = figureLabel(this, "", {100, 390});
    soldiers->setAnchor(kLeft);
    follow(soldiers, [] {
      return std::to_string(player::soldiers()) + "/" +
             std::to_string(CCDataUitls::getMaxArmyCount(player::buildingLevel(player::kBarracks)));
    });
    follow(figureLabel(this, "", {100, 250}), [] { return waitText(G::mutiBattleInfo.inspireCdSeconds); });
    for (int i = 0; i < int(indicators_.size()); ++i) {
      indicators_[i] = picture(this, "d665.png", {17 + 32 * i, 448});
      textBlock(indicators_[i], gameText(strf("dialog.pvp.text%d", i + 6)), {6, 48}, 18, kWhite, {20}, kTopLeft);
    }
    Sprite* panel = picture(this, "UI/a/a355.png", {107, 337});
    follow(addBoost(panel, "d391.png", "dialog.pvp.text11", 15),
           [] { return std::to_string(G::mutiBattleInfo.attackBoost); });
    follow(addBoost(panel, "d392.png", "dialog.pvp.text12", 105),
           [] { return std::to_string(G::mutiBattleInfo.defenceBoost); });
    addButtons();

    showIndicators();
    Answers::clear(Protocol::Packet_S2C_BattleRes::kId);
    watchAnswers<Protocol::Packet_S2C_BattleRes>(this, &Self::waitBattle, 0.1f);
  }

  void menuCallback(Object* sender) {
    switch (const int tag = static_cast<Node*>(sender)->tag()) {
      case kDraft: return void(openTab(kDraftTab, {.tag = kDraftWindowTag}));
      case kChat: return void(openWindow("CCChatDialog"_door, {.z = kChatZ}));
      case kLeave: return leaveField();
      default:
        ask(this, Protocol::Packet_C2S_RequestMutiBattleInspire::of(G::mutiBattleInfo.battleId, tag - kInspireFirst),
            &Self::waitRes);
    }
  }

  void waitRes(float) {
    if (!take<Protocol::Packet_S2C_MutiBattleInspire>(this)) return;
    if (G::inspireRes != 0) return toast("dialog.pvp.text16");
    toast("dialog.pvp.text15", "0x33cc00");
    showIndicators();
    for (CCPVPBattleTeamLayer* team : teams_) team->runTXAction();
  }

  void waitBattle(float) {
    if (!take<Protocol::Packet_S2C_BattleRes>(this)) return;
    unschedule(&Self::waitBattle);
    charge_.play();
    go("CCGroupBattleSence"_door, {.keepBelow = true});
  }

  void onEnter() override {
    Layer::onEnter();
    charge_.preload();
    playSceneMusic("Sound/zhandou.mp3");
  }

 private:
  BitmapLabel* figureAfter(const Text& caption, Vec at, float size, float gap) {
    at.x += label(this, caption, at, size, kWhite, kLeft)->width() + gap;
    BitmapLabel* figure = figureLabel(this, "", at, kLabelZ);
    figure->setAnchor(kLeft);
    return figure;
  }

  static BitmapLabel* addBoost(Sprite* panel, const char* icon, const char* caption, float x) {
    const float y = panel->height() / 2;
    picture(panel, icon, {x, y});
    label(panel, gameText(caption) + ":", {x + 35, y}, 16);
    return figureLabel(panel, "", {x + 65, y});
  }

  void addButtons() {
    Menu* menu = addMenuTo(this, 1);
    const auto withIcon = [&](const Button& look, const char* icon) {
      MenuItem* item = button(menu, look, {this, &Self::menuCallback});
      picture(item, icon, middleOf(item), kCentre, 1);
      return item;
    };
    button(menu, {"c65", "dialog.pvp.text10", {50, 390}, kDraft, 20}, {this, &Self::menuCallback});
    const Condition mayInspire{this, [] { return G::mutiBattleInfo.inspireCdSeconds.left() == 0; }};
    withIcon({{"c65_1.png", "c65_2.png", "c65_3.png"}, "dialog.pvp.text13", {50, 290}, kInspireFirst, 16}, "d389.png")
        ->enableWhile(mayInspire);
    withIcon({{"c62_1.png", "c62_2.png", "c65_3.png"}, "dialog.pvp.text14", {150, 290}, kInspireSecond, 16}, "d390.png")
        ->enableWhile(mayInspire);
    withIcon({.looks = "c210", .at = {680, 45}, .tag = kChat}, "d668.png");
    withIcon({.looks = "c210", .at = {755, 45}, .tag = kLeave}, "d667.png");
  }

  void showIndicators() {
    for (size_t i = 0; i < indicators_.size(); ++i) {
      indicators_[i]->setFrameNamed(G::mutiBattleInfo.inspireFlags[i] == 1 ? "d393.png" : "d665.png");
    }
  }

  std::array<CCPVPBattleTeamLayer*, 2> teams_;
  std::array<Sprite*, 4> indicators_{};
  ScreenSound charge_{"Sound/33-Attack1.mp3"};
};

// Where two teams gather and inspire themselves until the server fights their battle.
class CCPVPBattleSence : public Scene {
 public:
  CCPVPBattleSence() {
    withFiles(this, {{"Image/WarBg/tzdu*", "Image/GroupBattle/GroupBattle*"}}, &CCPVPBattleSence::resCheck);
  }

  void resCheck(bool ok, int) {
    if (!ok) return scheduleOnce("leave", 0, leaveField);  // a scene can pop itself only once it runs
    for (const char* sheet :
         {"Image/WarBg/tzdu.plist", "Image/GroupBattle/GroupBattle.plist", "Image/Anim/TZGW.plist"}) {
      sheets_.load(sheet);
    }
    if (mass::isAgainstGarrison()) enlistGarrison(mass::chosenCity()->groupId);
    Layer* field = add(make<Layer>(), {});
    fitToScreen(field);
    picture(field, "tzdu.png", kScreenCentre);
    auto *left = make<CCPVPBattleTeamLayer>(false), *right = make<CCPVPBattleTeamLayer>(true);
    field->addChild(left);
    field->addChild(right);
    addChild(make<CCPVPBattleUILayer>(left, right));
    addLinkWatchAndChat(this);
  }

 private:
  Sheets sheets_;
};

const Door kDoor = door<CCPVPBattleSence>("CCPVPBattleSence");

}  // namespace
}  // namespace pvp
