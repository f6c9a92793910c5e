#include "config/lookups/store_lookups.h"
#include "config/xml_config.h"
#include "protocol/character.h"
#include "protocol/city.h"
#include "sea/icons.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/kit/animations.h"
#include "ui/kit/door_names.h"
#include "ui/kit/kit.h"
#include "ui/kit/map_layer.h"
#include "ui/kit/map_scene.h"
#include "ui/kit/sounds.h"
#include "ui/kit/with_files.h"

namespace sea {
namespace {

constexpr u32 kBuildingsChanged = Protocol::Packet_S2C_CitysInfo::kId,
              kBuildingRaised = Protocol::Packet_S2C_CityLvlUp::kId;
constexpr int kFirstBuilding = 21, kLastAtEntry = 29, kLastBuilding = 39, kWithoutLevel = 27;
constexpr int kMenuTag = 11, kLevelTag = 12, kSeaCampaign = 3, kSeaType = 2;
constexpr Size kMapSize{1920, 1280};

struct PortSeason {
  const char *name, *frame;
};
constexpr PortSeason kSeasons[] = {
    {"spring", "hgzcc.png"}, {"Summer", "hgzcx.png"}, {"Autum", "hgzcq.png"}, {"Winter", "hgzcd.png"}};
constexpr const char* kIconSheets[] = {"maincity/SeaCityIconSpring1", "maincity/SeaCityIconSummer1",
                                       "maincity/SeaCityIconAutum1", "maincity/SeaCityIconWinter1"};

// The harbour town, with the player's sea buildings and the way to the sea campaign.
class CCSeaCityLayer : public GuidedMap {
  using Self = CCSeaCityLayer;

 public:
  CCSeaCityLayer() {
    if (GlobelValue::gameTime.season < std::size(kSeasons)) season_ = GlobelValue::gameTime.season;
    sheets_.load(strf("maincity/hgzcc%s.plist", kSeasons[season_].name));
    sheets_.load("Image/Anim/CityLvlup.plist");
    map = make<MapLayer>(MapSpec{.map = kMapSize, .start = MapSpec::Mean, .at = {-0.9, -0.9}, .mayShowEdges = true});
    addChild(map);
    GlobelValue::g_sJniGuideId = int(map->scale());
    picture(map, kSeasons[season_].frame, {}, kBottomLeft)->stretchTo(kMapSize);
    buildings_ = map->add(make<MyMenu>(), {}, 2, kMenuTag);
    withFiles(this, {{std::string(kIconSheets[season_]) + "*", "Image/Anim/haigangxuanwo*"}}, &Self::resCheck);
    watchAnswers(this, {kBuildingsChanged, kBuildingRaised}, &Self::listener, 0.1f);
  }

  void onEnter() override {
    GuidedMap::onEnter();
    raised_.preload();
    playSceneMusic("Sound/zhucheng.mp3");
  }

  void resCheck(bool ok, int) {
    if (!loaded(this, ok, Fail::Leave)) return;
    sheets_.load(std::string(kIconSheets[season_]) + ".plist");
    sheets_.load("Image/Anim/haigangxuanwo.plist");
    SpriteItem* whirl =
        button(buildings_, {.looks = "zc028_01.png", .at = {700, 350}, .z = 10}, {this, &Self::menuCamEnterCallback});
    whirl->normalImage()->runAction(act::forever(Frames{"zc028_%02d.png", 11, 0.5f}.action()));
    label(whirl, "dialog.seacity.text11", {whirl->width() / 2, 20}, 28, kPaleYellow);
    int z = 0;
    for (XmlRecord record : config::table(XML_NAME::HarborMap).children("Object")) addBuilding(record, z++);
    showBuildings(kLastAtEntry);
  }

  void listener(float) {
    if (take(this, {kBuildingsChanged})) showBuildings(kLastBuilding);
    if (take(this, {kBuildingRaised})) celebrate(GlobelValue::build_id);
  }

  void menuBuildingCallback(Object* sender) {
    openWindow("CCMainCtiyDialog"_door, {.p = jsonOf({{"id", static_cast<Node*>(sender)->tag()}})});
  }

  void menuCamEnterCallback() {
    const Json::Value place = jsonOf({{"campaignId", seaCampaign()}, {"type", kSeaCampaign}, {"value", -1}});
    go("CCGameCampainSence"_door, {.open = {.p = place}});
  }

 private:
  void addBuilding(XmlRecord record, int z) {
    MenuItem* item = button(buildings_,
                            {.looks = {record.chars("icon"), record.chars("iconOnclick")},
                             .at = {record.integer("x"), record.integer("y")},
                             .tag = record.ident(),
                             .z = z},
                            {this, &Self::menuBuildingCallback});
    item->add(make<BitmapLabel>("", "fonts/Arial_Money.fnt"), middleOf(item), 1, kLevelTag)->setScale(0.5f);
    item->setVisible(false);
  }

  // The one that he was last in, else the first that is open.
  static int seaCampaign() {
    if (player::lastSeaStage() != 0) return player::lastSeaStage();
    for (int id : GlobelValue::charInfo.openInstanceIds) {
      if (StoreLookups::getCampaginCfg(id).integer("type") == kSeaType) return id;
    }
    return player::lastStage();
  }

  static void showLevel(Node* item) {
    item->child<TextNode>(kLevelTag)->setText(strf("Lv%d", player::buildingLevel(item->tag())));
  }

  void showBuildings(int last) {
    for (int id = kFirstBuilding; id <= last; ++id) {
      Node* item = buildings_->childByTag(id);
      if (!item) continue;
      item->setVisible(player::hasBuilding(id));
      if (id != kWithoutLevel) showLevel(item);
    }
  }

  void celebrate(int id) {
    Node* item = id >= 0 ? buildings_->childByTag(id) : nullptr;
    if (!item) return;
    raised_.play();
    playOnce(map, {"QT001_%02d.png", 11, 1}, item->position(), 10)->setScale(1.5f);
    showLevel(item);
  }

  size_t season_ = 0;
  Sheets sheets_;
  ScreenSound raised_{"Sound/10-Levelup1.mp3"};
  Menu* buildings_;
};

// The port map under the usual HUD.
class CCSeaCityScene : public Scene {
 public:
  CCSeaCityScene() {
    addChild(make<CCSeaCityLayer>(), 0, GuidedMap::kTag);
    addMapSceneParts(this, {.hudZ = 0, .inCity = true});
  }
};

const Door kDoor = door<CCSeaCityScene>("CCSeaCityScene");

}  // namespace
}  // namespace sea
