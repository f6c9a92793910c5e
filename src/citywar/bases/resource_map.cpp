#include "citywar/bases/base_offer.h"
#include "citywar/war_map/war_bar.h"
#include "citywar/war_map/war_map.h"
#include "config/entity_manager.h"
#include "config/xml_config.h"
#include "platform/clock.h"
#include "state/answers.h"
#include "ui/kit/map_scene.h"
#include "ui/widgets/stretched.h"

namespace citywar {

namespace {

constexpr Size kMapSize{1556, 1036};
constexpr const char* kSheets[] = {"Image/WorldFight/WorldFightResItemNew", "Image/WorldFight/WorldFightResBack"};

// A place of the resource map, empty or with its holder.
class WarResourcePlace : public SpriteItem {
 public:
  WarResourcePlace(XmlRecord record, TapCallback tap)
      : SpriteItem(make<Sprite>(), make<Sprite>(), nullptr, std::move(tap)), m_frames(frameBase(record, 26)) {
    showPeopleOnItem(false);
    setContentSize(normalImage()->contentSize());
    setAnchor(kTopLeft);
    m_flag = picture(this, "zyt_q.png", {30, height() / 2 - 5}, kBottomLeft, 1);
    m_badge = label(m_flag, {}, {27, 38}, 16, kBlack);
    protection = playForever(this, {"QT062_00%02d.png", 9, 1}, middleOf(this), 1);
    m_plate = picture(this, "f92.png", {width() / 2 - 15, 10}, kCentre, 1);
    m_name = label(this, {}, m_plate->position(), 16);
  }

  void showPeopleOnItem(bool occupied) {
    const std::string base = m_frames + (occupied ? "-1" : "");
    static_cast<Sprite*>(normalImage())->setFrameNamed(base + "_2.png");
    static_cast<Sprite*>(selectedImage())->setFrameNamed(base + "_1.png");
  }

  // The flag bears the first character of `holder`.
  void updateItemName(const std::string& name, const std::string& holder) {
    for (Node* part : std::initializer_list<Node*>{m_flag, m_plate, m_name}) part->setVisible(!name.empty());
    if (name.empty()) return;
    m_name->setText(name);
    fitPlate(m_plate, m_name);
    m_badge->setText(firstCharacter(holder));
  }

  Node* protection;

 private:
  std::string m_frames;
  Sprite *m_flag, *m_plate;
  Label *m_badge, *m_name;
};

// The places round a city, and who holds them.
class WarFightResMapLayer : public Layer {
 public:
  WarFightResMapLayer(Scene* scene, int cityId) : m_cityId(cityId) {
    withSheetsOn(scene, {kSheets[0], kSheets[1]}, {this, &WarFightResMapLayer::resCheck});
  }

 private:
  void resCheck() {
    for (const char* sheet : kSheets) m_sheets.load(sheet + std::string(".plist"));
    m_panZoom = make<MapLayer>(MapSpec{.map = kMapSize, .top = 1, .start = MapSpec::Mean});
    addChild(m_panZoom);
    picture(m_panZoom, "SSZC01.png", {}, kBottomLeft);
    m_resMenu = addMenuTo<MyMenu>(m_panZoom, 1);
    m_resMenu->setVisible(false);
    loadingRes();
  }

  void loadingRes() {
    CCGameEntityManager::gameEntityManager->initWorldFightResMapCfg();
    for (XmlRecord record : config::loadedTable(XML_NAME::WorldFightResource).children("Object")) {
      const int id = record.ident();
      auto* place = make<WarResourcePlace>(record, TapCallback{this, [this, id] { cityItemCallback(id); }});
      m_resItems[id] =
          m_resMenu->add(place, {record.real("x") * 1.5, kMapSize.height - record.real("y") * 1.65}, 0, id);
      if (record.integer("type") == kBaseSite) m_baseSite = place;
    }
    m_posMarker = playForever(m_panZoom, {"QT013_0%d.png", 8, 1}, {}, 1);
    m_posMarker->setScale(1.5f);
    m_posMarker->setVisible(false);
    schedule(&WarFightResMapLayer::waitEnterInfo);
  }

  void waitEnterInfo(float) {
    // The answer may be that for the last city that he entered.
    if (!take<Packet_S2C_WorldCityEnter>(this) || GlobelValue::s_worldCityEnter.cityId != u32(m_cityId)) return;
    unschedule(&WarFightResMapLayer::waitEnterInfo);
    infoUpdate(0);
    m_resMenu->setVisible(true);
    schedule(&WarFightResMapLayer::infoUpdate, 0.5f);
  }

  WarResourcePlace* placeOf(u32 id) const { return m_resItems.contains(id) ? m_resItems.at(id) : nullptr; }

  void infoUpdate(float) {
    const auto& city = GlobelValue::s_worldCityEnter;
    if (city.cityId != u32(m_cityId)) return;  // he comes back from another one
    WarResourcePlace* own = placeOf(city.ownResId);
    for (const auto& [id, place] : m_resItems) {
      const auto* holder = findIf(city.resources, [id = id](const auto& point) { return point.resId == id; });
      place->showPeopleOnItem(holder);
      const bool guarded = holder && clocks::now() < holder->receivedAt + holder->protectSeconds;
      place->protection->setVisible(guarded || (place == own && baseIsGuarded(city.cityId)));
      if (holder) {
        place->updateItemName(serverLabel(holder->occupantServer) + holder->occupantName, holder->occupantName);
      } else if (place == m_baseSite && (place == own || city.resources.size() < city.commonBaseNum)) {
        place->updateItemName(baseSiteName(), place == own ? player::name() : baseSiteName());
      } else {
        place->updateItemName("", "");
      }
    }
    markOwnPlace(own);
  }

  void markOwnPlace(const Node* own) {
    const u32 ownId = GlobelValue::s_worldCityEnter.ownResId;
    m_posMarker->setVisible(own);
    if (own) {
      m_posMarker->setPosition(own->position() + Vec{own->width() / 2 - 5, 0});
      if (std::exchange(m_lastOwnResId, ownId) != ownId) centreMapOn(m_panZoom, own);
    } else if (ownId == 0 && !m_offer && ownBases().size() < kMostBases) {
      // Above the chat strip, which would lie over its button.
      m_offer = parent()->add(make<WarFightCreateBaseNotice>(m_cityId), {}, kOfferZ);
    }
  }

  void cityItemCallback(int resId) {
    openWarWindow("WarFightResItemInfo", jsonOf({{"cityId", m_cityId}, {"resId", resId}}));
  }

  static constexpr int kOfferZ = MapSceneParts::kChatZ + 1;
  int m_cityId;
  u32 m_lastOwnResId = 0;
  Sheets m_sheets;
  MapLayer* m_panZoom = nullptr;
  Menu* m_resMenu = nullptr;
  Node *m_posMarker = nullptr, *m_baseSite = nullptr;
  std::map<u32, WarResourcePlace*> m_resItems;
  Weak<Node> m_offer;
};

// The screen of a city's resource map.
class WarFightResScene : public Scene {
 public:
  explicit WarFightResScene(int cityId) : m_cityId(cityId) {
    addChild(make<WarFightResMapLayer>(this, cityId));
    addChild(make<WarFightUILayer>(false));
    addLinkWatchAndChat(this);
  }
  ~WarFightResScene() override { Packet_C2S_WorldCityExit::of(m_cityId).send(); }

  // Also on the way back from the map of another city.
  void onEnter() override {
    Answers::clear(Packet_S2C_WorldCityEnter::kId);
    Packet_C2S_WorldCityEnter::of(m_cityId).send();
    Scene::onEnter();
  }

 private:
  int m_cityId;
};

const Door kDoor = sceneDoor(
    "WarFightResScene", [](const Open& open) -> Node* { return make<WarFightResScene>(jsonInt(open.p, "cityId")); },
    R"({"cityId": 1})");

}  // namespace

}  // namespace citywar
