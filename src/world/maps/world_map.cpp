/*
 * Shows the world areas as buttons on one map, along with the gates of the prison and the raids.
 * All buttons are created hidden with the area's ident as their tag, and that tag is how answers
 * and taps find their way between button and area. The list of opened areas then reveals and
 * dresses them, and may come repeatedly. A tap on an area opens its dialog, a raid gate checks
 * time and level before asking to enter, and the prison goes through a chain of file check and
 * requests that ends in one of two scenes.
 */
#include "platform/clock.h"
#include "platform/utf8.h"
#include "protocol/area.h"
#include "protocol/npc_teams.h"
#include "protocol/requests/towers.h"
#include "state/globel_value.h"
#include "state/raid_entry.h"
#include "state/window_statics.h"
#include "ui/data_tools.h"
#include "ui/entries/entries.h"
#include "ui/kit/animations.h"
#include "ui/kit/countdown.h"
#include "ui/kit/door_names.h"
#include "ui/kit/kit.h"
#include "ui/kit/map_layer.h"
#include "ui/kit/map_scene.h"
#include "ui/kit/sounds.h"
#include "world/areas.h"

namespace world {
namespace {

using namespace Protocol;

constexpr u32 kPrisonTeamAnswer = Packet_S2C_KnightTowerReconnect::kId,
              kPrisonMoveAnswer = Packet_S2C_KnightTowerPlayerMove::kId;
// Idents of areas that are treated apart from the others; they are compared with record idents and
// button tags.
constexpr int kPrison = 34, kFirstRaid = 35, kSecondRaid = 36;
constexpr int kPrisonStage = 19, kRaidLevel = 220;
constexpr int kMenuTag = 11, kFlagTag = 10, kInitialTag = 20, kEffectTag = 555;
constexpr Size kMapSize{1920, 1280};

// Open on Monday, Wednesday and Saturday, as tm_wday counts from Sunday as 0. The hour test
// includes 21, so the raid is open from 12:00 to 21:59.
bool raidIsOpen() {
  const std::tm time = clocks::local(now(Clock::KeepAlive));
  const bool raidDay = time.tm_wday == 1 || time.tm_wday == 3 || time.tm_wday == 6;
  return raidDay && time.tm_hour >= 12 && time.tm_hour <= 21;
}

// All world areas on one picture, with the gates of the prison and of the team raid.
class CWorldLayer : public GuidedMap {
 public:
  CWorldLayer();

  void onEnter() override;
  void onEntranceFinished() override;
  void loadInfo(float);
  void menuAreaCallback(Object* sender);
  void menuRaidCallback(Object* sender);
  void menuPrisonCallback() { withFiles(this, filesOf(Feature::Prison), &CWorldLayer::prisonCheck); }
  void prisonCheck(bool ok, int code);
  void waitPrisonTeams(float);
  void waitPrisonReconnect(float);

 private:
  // Null if no button has this ident, which callers must test.
  SpriteItem* itemOf(int area) const { return dynamic_cast<SpriteItem*>(menu_->childByTag(area)); }
  SpriteItem* makeRaidGate();
  void addArea(XmlRecord area, int z);
  void showArea(SpriteItem* item, const WorldData& area);
  void showHolder(SpriteItem* item, const WorldData& area, const std::string& freeIcon);

  Sheets sheets_;
  MyMenu* menu_;
  // A child of the map, held weakly, and replaced each time the player's own area is shown.
  Weak<Sprite> homeMarker_;
};

// The world map. Whoever opens it asks for the opened areas.
class CWorldScene : public Scene {
 public:
  CWorldScene() {
    addChild(make<CWorldLayer>(), 1, GuidedMap::kWorldTag);
    addMapSceneParts(this);
  }
};

const Door kDoor = door<CWorldScene>("CWorldScene");

CWorldLayer::CWorldLayer() {
  map = make<MapLayer>(MapSpec{.map = kMapSize});
  addChild(map);
  map->addChild(make<MapBackground>(MapPicture{"Image/worldPicture.plist", "Image/worldPicture2.plist",
                                               CCDataTools::getWorldBack().text("background"), kMapSize}),
                1);
  logInfo("minScale:%f,maxScale:%f,middleScale:%f", map->minScale(), map->maxScale(), map->meanScale());
  GlobelValue::g_GuideScale = map->minScale();

  for (const char* sheet : {"Image/WordCity.plist", "Image/WorldEffect.plist", "Image/QT190_1_0.plist"}) {
    sheets_.load(sheet);
  }
  // addArea puts its buttons into this menu, so it must exist before the loop. The watch for
  // answers starts last, when itemOf can find them all.
  menu_ = addMenuTo<MyMenu>(map, 3);
  menu_->setTag(kMenuTag);
  int z = 0;
  for (XmlRecord area : CCDataTools::getWorldItems()) addArea(area, z++);
  watchAnswers<Packet_S2C_WorldArea_Opend>(this, &CWorldLayer::loadInfo, 0.25f);
}

void CWorldLayer::onEnter() {
  Layer::onEnter();
  playSceneMusic("Sound/fuben.mp3");
}

void CWorldLayer::onEntranceFinished() {
  Layer::onEntranceFinished();
  RaidRequests::sendPendingInvite();
}

// The normal and the pressed look are separate sprites, and only the normal one carries the
// animation. The tap callback is set here, so the one chosen in addArea is not used for the gates.
SpriteItem* CWorldLayer::makeRaidGate() {
  auto look = [](const char* sign, bool glows) {
    Sprite* gate = spriteOf("UI/a/a1225.png");
    const Vec at = gate->contentSize().centre() + Vec{0, 20};
    if (glows) playForever(gate, {"QT190_1_00%02d.png", 11, 1}, at);
    picture(gate, sign, at);
    gate->setScale(1.4f);
    return gate;
  };
  return make<SpriteItem>(look("c493_1.png", true), look("c493_2.png", false), nullptr,
                          TapCallback{this, &CWorldLayer::menuRaidCallback});
}

void CWorldLayer::addArea(XmlRecord area, int z) {
  const int ident = area.ident();
  const TapCallback tap = ident == kPrison ? TapCallback{this, &CWorldLayer::menuPrisonCallback}
                                           : TapCallback{this, &CWorldLayer::menuAreaCallback};
  const std::string normal = area.text("icon") + "_1.png", pressed = area.text("icon") + "_2.png";
  SpriteItem* item =
      ident == kFirstRaid || ident == kSecondRaid ? makeRaidGate() : button(nullptr, {.looks = {normal, pressed}}, tap);
  // Shifts the record to map coordinates and turns y over: 100, 200 becomes 550, 730. The first
  // raid gate is moved by a further 40 left and 60 down, to 510, 670.
  const Vec at{area.real("x") + 450, 930 - area.real("y")}, middle = item->contentSize().centre();
  menu_->add(item, ident == kFirstRaid ? at - Vec{40, 60} : at, z, ident)->setVisible(false);

  const Vec nameAt = ident == kPrison ? Vec{-30, 15} : ident == kFirstRaid ? Vec{25, 35} : Vec{-9, 10};
  label(item, area.text("name"), nameAt + Vec{middle.x, 0}, 24);
  // Flag and initial are added to every button, but showHolder reveals them just for held resource
  // areas.
  item->add(spriteOf("d384.png"), middle + Vec{-50, 10}, 10, kFlagTag)->setVisible(false);
  item->add(labelOf({}, 15), middle + Vec{-52, 17}, 11, kInitialTag)->setVisible(false);
}

void CWorldLayer::loadInfo(float) {
  if (!take<Packet_S2C_WorldArea_Opend>(this)) return;
  // The prison and the first raid gate depend on the player's progress, not on being in the list.
  // The second gate appears only if the list names it.
  if (SpriteItem* prison = itemOf(kPrison); prison && player::pass(kPrisonStage)) prison->setVisible(true);
  if (SpriteItem* raid = itemOf(kFirstRaid); raid && player::cityLevel() >= kRaidLevel) raid->setVisible(true);
  int index = 0;
  for (const WorldData& area : GlobelValue::worldInfos.areas) {
    logDebug("GlobelValue::worldInfos.world_data[%d].world_area_id=%d", index++, int(area.areaId));
    // Listed areas without a button are passed over.
    if (SpriteItem* item = itemOf(area.areaId)) showArea(item, area);
  }
  stagesLoaded = true;
  // Comes after the loop, and moves the map only while focusAllowed is set.
  if (const SpriteItem* home = itemOf(player::ownArea()); home && focusAllowed) map->focusOn(home->position());
  CCProgress::closeProgress(parent());
}

void CWorldLayer::showArea(SpriteItem* item, const WorldData& area) {
  item->setVisible(true);
  const XmlRecord record = CCDataTools::getWorldItem(area.areaId);
  // Only areas whose record has country type 0 change their look with the holder; the others keep
  // the icon from addArea.
  if (record.integer("initCountryType") == 0) showHolder(item, area, record.text("icon"));

  // The player's own area gets the marker and never the glow, even if it is highlighted. The
  // marker's z of 2 puts it between the background at 1 and the menu at 3.
  if (int(area.areaId) == player::ownArea()) {
    if (homeMarker_) homeMarker_->removeFromParent();
    homeMarker_ = playForever(map, {"QT014_0%d.png", 8, 1}, item->position() - Vec{7, 5}, 2);
  } else if (area.highlight != 0 && !isResourceArea(area.areaId)) {
    // The list may arrive again, and without this each arrival would add another glow.
    item->removeChildByTag(kEffectTag);
    Sprite* glow = playForever(item, {"QT061_%04d.png", 13, 1}, item->contentSize().centre() - Vec{5, 5}, -1);
    glow->setScale(1.2f);
    glow->setTag(kEffectTag);
  }
}

// A later list may say that the area is free again.
void CWorldLayer::showHolder(SpriteItem* item, const WorldData& area, const std::string& freeIcon) {
  // An area counts as held when it has a name. Held by country 3, it shows that country's icon;
  // with an empty name it returns to the free icon, whatever the country says. If the chosen icon
  // is empty, the present pictures stay.
  const bool held = !area.name.empty();
  const std::string heldIcon = held && area.country != 0 ? CCDataTools::getCountryIcon(area.country) : "";
  if (const std::string& icon = heldIcon.empty() ? freeIcon : heldIcon; !icon.empty()) {
    item->setNormalImage(spriteOf(icon + "_1.png"));
    item->setSelectedImage(spriteOf(icon + "_2.png"));
  }
  if (!isResourceArea(area.areaId)) return;
  logDebug("constr:%s", area.name.c_str());
  item->childByTag(kFlagTag)->setVisible(held);
  auto* initial = item->child<Label>(kInitialTag);
  // Takes the first character, not the first byte, so a multi-byte letter stays whole. An empty
  // name gives an empty label, which is hidden as well.
  initial->setText(std::string(utf8::substr(area.name, 0, 1)));
  initial->setVisible(held);
}

void CWorldLayer::menuAreaCallback(Object* sender) {
  openWindow("CWorldInfoDialog", {.p = jsonOf({{"area", static_cast<Node*>(sender)->tag()}})});
}

void CWorldLayer::menuRaidCallback(Object* sender) {
  // Checked at the tap, as the gate stays visible outside the opening hours.
  if (!raidIsOpen()) return toast("crossBattle.text55", kToastGreen);
  // Tag 35 is raid 1, and the only other gate, 36, is raid 2.
  const int raid = static_cast<Node*>(sender)->tag() == kFirstRaid ? 1 : 2;
  int needLevel = 0;
  // canEnter reports the level needed through its second argument, which the refusal text then
  // shows.
  if (!CBMgr::getInstance()->canEnter(raid, needLevel)) return toast(gameText("crossBattle.text45", needLevel));
  CCProgress::openProgress();
  RaidRequests::enterBattleReq(raid);
}

// Starts the prison's requests only when its files are there. The request carries the boss number
// that belongs to the player's city level.
void CWorldLayer::prisonCheck(bool ok, int) {
  if (!loaded(this, ok, Fail::Say)) return;
  ask(this, Packet_C2S_KnightTowerTeamNum::of(CCDataTools::getKnightTowerBossNum(player::cityLevel())),
      &CWorldLayer::waitPrisonTeams, {.layer = true});
}

void CWorldLayer::waitPrisonTeams(float) {
  if (!take<Packet_S2C_KnightTowerTeamNum>(this)) return;
  const auto& teams = GlobelValue::KnightTowerNumInfo;
  PrisonStatics::preBossIdent = teams.bossIdent;
  // Anything but 1 means there is no fight to return to: the boss's blood is reset to -1 and the
  // prison scene opens. For a reconnect the boss level and the report flag are stored first, then
  // the team's data is requested before the change of scene.
  if (teams.isReConnect != 1) {
    GlobelValue::knightAttackInfo.bossBlood = -1;
    go("CCMilleniumPrisonScene"_door, {.fade = 0});
    return;
  }
  PrisonStatics::m_bossLvl = teams.bossLevel;
  GlobelValue::isKnightInReport = true;
  ask(this, Packet_C2S_KnightTowerTeamPlayerInfo(), {kPrisonTeamAnswer, kPrisonMoveAnswer},
      &CWorldLayer::waitPrisonReconnect, {.layer = true});
}

void CWorldLayer::waitPrisonReconnect(float) {
  // Does nothing until take succeeds for the requested answers, so the fight scene isn't opened
  // before the team's data has come.
  if (take(this, {kPrisonTeamAnswer, kPrisonMoveAnswer})) go("CCKnightTowersFightScene"_door, {.fade = 0});
}

}  // namespace
}  // namespace world
