#include "citywar/war_map/war_guide.h"
#include "citywar/war_map/war_pieces.h"
#include "ui/dialog/window_bases.h"

namespace citywar {

namespace {

constexpr WarRowList::Look kRows{{0, 0, 800, 385}, {767, 55}, {400, 27}, "UI/a/a544_5.png", "UI/a/a544_6.png"};

// The cities that are being fought over.
class WarFightBattleFiledInfo : public CCDialogBase1 {
 public:
  WarFightBattleFiledInfo() {
    addCaptions(plate(this, "UI/a/a544_1.png", {400, 410}, {767, 52}), 60, 65, {60, 26}, 127, 16);
    addChild(m_rows);
    fill();
    askThen<Packet_S2C_WorldCityBattleFieldInfo>(this, Packet_C2S_WorldCityFieldInfo(), [this] { fill(); });
    scheduleOnce("guide", 0, [] { showWarGuide(WarGuide::Battles); });
  }

 private:
  void fill() {
    m_rows->reset(GlobelValue::s_worldCityFightBattleFieldInfo.fields.size());
    for (const WorldCityBattleFieldInfo& field : GlobelValue::s_worldCityFightBattleFieldInfo.fields) {
      const int cityId = field.cityId;
      const WorldCityInfo* city = listedCity(cityId);
      Node* row = m_rows->addRow();
      m_rows->addColumns(row, 58.5f, 127, 18,
                         {{cityName(cityId)},
                          {sideName(field.fieldMaster)},
                          {city ? sideName(city->master) : gameText("worldfight.label.text132")},
                          {figure(field.battleFigure)}});
      m_rows->addButton(row, 566.5f,
                        button(nullptr, {"c47", "worldfight.label.text131"},
                               {this, [this, cityId] { menuDispatchCallback(cityId); }}));
      m_rows->addButton(row, 693.5f,
                        button(nullptr, {"c47", "worldfight.label.text28"},
                               {this, [this, cityId] { menuCheckFightCallback(cityId); }}));
    }
  }

  void menuDispatchCallback(int cityId) {
    openCityWindow(cityId);
    removeFromParent();
  }

  void menuCheckFightCallback(int cityId) {
    push("WarFightBattleFieldScene", 0, {.p = jsonOf({{"cityId", cityId}})});
    director().dropUnusedTextures();
    removeFromParent();
  }

  WarRowList* m_rows = make<WarRowList>(kRows);
};

const Door kDoor = door<WarFightBattleFiledInfo>("WarFightBattleFiledInfo");

}  // namespace

}  // namespace citywar
