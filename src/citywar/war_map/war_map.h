#pragma once
#include "citywar/war_map/war_pieces.h"
#include "state/window_statics.h"
#include "ui/kit/map_layer.h"
#include "ui/kit/with_files.h"

namespace citywar {

class WarFightUILayer;

inline constexpr Size kWarMapSize{4000, 2400};
inline constexpr char kWarMapScene[] = "WarFightScene";

// Glides so that the item comes to the middle, as far as the map's edges allow. Returns where the map will stand.
Vec centreMapOn(MapLayer* map, const Node* item);

// The great map of the war with its cities.
class WarFightMapLayer : public Layer, public WarMapStatics, public LiveInstance<WarFightMapLayer> {
 public:
  explicit WarFightMapLayer(Scene* scene);
  static WarFightMapLayer* sharedFightMapLayer() { return pThis; }
  static void forgetWar();
  Scene* scene() const { return m_scene; }
  void leaveSide();

  // ---- Taps and choices.
  void cityItemCallback(Object* sender);
  // The page hides until it shows itself again. Without a map nothing happens.
  static void chooseToCity(const std::vector<int>& cityIds, Node* page, std::function<void(int)> chosen);
  static void chooseMarch(u32 fromCity, Node* page, std::function<void(int)> chosen);  // among those within reach
  static void resetMap();
  static std::vector<int> getNowAllPath(int type);
  Vec centerCityItem(const Node* item) { return centreMapOn(m_panZoom, item); }
  void centerCityById(int cityId);
  void showCityMessage(const WorldCityMsgInfo& message);

  // ---- The effects of plots.
  void cityFasthealth() { playOverScreen({"QT058_00%02d.png", 14, 1}); }
  void cityFastmove() { playOverScreen({"QT057_00%02d.png", 15, 1}); }
  void cityPlunder() { playOverScreen({"QT059_00%02d.png", 15, 1}); }
  void cityRepair(int cityId) { playOnCity(cityId, {"QT056_00%02d.png", 15, 1}); }
  void cityFire(int cityId) { playOnCity(cityId, {"QT055_00%02d.png", 16, 1}); }

  // ---- Drawing.
  void updateCityBattleFeildInfo();
  void endMarches();
  void updateArmyInfo();
  void updateBaseInfo();
  void updateCityMsgInfo();
  MenuItem* cityItem(i64 cityId) const;

 private:
  // One of several loops that may stand at the same place.
  struct Variant {
    int kind = 0;
    Weak<Node> sprite;
    bool changesTo(int wanted);  // removes the sprite if so
  };
  struct CityLook {
    MenuItem* item = nullptr;
    Variant flag, damage, battle;
    std::array<Weak<Node>, 3> statuses{};
  };

  void loadTables();
  void reloadMap();
  void noteError();
  void waitXmlLoading(float);
  void waitPlayerInfo(float);
  void addBars();
  void askForForces();
  void waitWorldCityListInfo(float);
  void waitWorldCityBaseInfo(float);
  void showBaseGuide(const Node* item, Vec mapAt);
  void worldCityListener(float);
  void worldBaseListener(float) { updateBaseInfo(); }
  void worldCityScourgeListener(float);
  void noteArmyCount(Object* answer);
  void noteDisasterFought();

  void updateSingleCityStatus(const WorldCityInfo& city, CityLook& look);
  void updateSingleBattleFeildInfo(const WorldCityInfo& city, CityLook& look);
  void updateStatusIcons(const WorldCityInfo& city, CityLook& look);
  Sprite* runForeverAnimation(int cityId, const char* sheet, const Frames& frames);
  void playOverScreen(const Frames& frames);
  void playOnCity(int cityId, const Frames& frames);
  void showChoice(bool choosing);

  Scene* m_scene;
  Sheets m_sheets;
  MapLayer* m_panZoom;
  Menu *m_cityMenu, *m_msgMarkers;
  Node* m_chooseHints;
  std::map<int, CityLook> m_cities;
  std::vector<Node*> m_baseMarkers, m_armyMarkers, m_scourgeSprites;
  bool m_listed = false, m_chooseMode = false, m_leaving = false;
  Callback<int> m_chosen;
  Weak<Node> m_uiLayer, m_chooseBar, m_sideChoice;
};

}  // namespace citywar
