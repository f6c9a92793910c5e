// How the war map shows the cities and the player's forces.
#include "citywar/war_map/war_map.h"
#include "platform/clock.h"

namespace citywar {

namespace {

constexpr const char* kStatusIcons[] = {"f186_09_1.png", "f186_08_1.png", "f186_06_1.png"};
constexpr Vec kStatusSlots[] = {{-5, 45}, {-5, 15}, {-5, 75}};
constexpr const char* kMonsters[] = {"QT100_%02d.png", "QT101_%02d.png", "QT102_%02d.png"};  // each for three events
enum Damage { kWhole, kLight, kHeavy };
enum Siege { kPeace, kOfOwnCity, kOfForeignCity };

Damage damageOf(const WorldCityInfo& city) {
  const double full = cityRecord(city.cityId).number("defend");
  if (full <= 0 || city.defence > 0.75 * full) return kWhole;
  return city.defence <= 0.3 * full ? kHeavy : kLight;
}

}  // namespace

bool WarFightMapLayer::Variant::changesTo(int wanted) {
  if (std::exchange(kind, wanted) == wanted) return false;
  if (sprite) sprite->removeFromParent();
  return wanted != 0;
}

void WarFightMapLayer::updateCityBattleFeildInfo() {
  std::set<int> drawn;
  for (const WorldCityInfo& city : GlobelValue::s_worldCityList.cities) {
    const auto look = m_cities.find(city.cityId);
    if (look == m_cities.end() || !drawn.insert(city.cityId).second) continue;
    updateSingleCityStatus(city, look->second);
    updateSingleBattleFeildInfo(city, look->second);
    updateStatusIcons(city, look->second);
  }
}

void WarFightMapLayer::updateSingleCityStatus(const WorldCityInfo& city, CityLook& look) {
  look.item->setVisible(true);
  if (look.flag.changesTo(city.master + 1)) look.flag.sprite = addOwnerFlag(look.item, city.master);
}

void WarFightMapLayer::updateSingleBattleFeildInfo(const WorldCityInfo& city, CityLook& look) {
  const Rect box = look.item->boundingBox();
  if (look.damage.changesTo(damageOf(city))) {
    const char* frames = look.damage.kind == kHeavy ? "QT049_%02d.png" : "QT051_00%02d.png";
    look.damage.sprite = playForever(m_panZoom, {frames, 8, 0.8f}, box.centre() + Vec{5, 40}, 1);
  }
  if (look.battle.changesTo(!inBattle(city) ? kPeace : city.master == ownSide() ? kOfOwnCity : kOfForeignCity)) {
    const char* frames = look.battle.kind == kOfOwnCity ? "QT043_%02d.png" : "QT042_%02d.png";
    look.battle.sprite = playForever(m_panZoom, {frames, 11, 0.6f}, {box.centre().x - 5, box.top()}, 1);
  }
}

void WarFightMapLayer::updateStatusIcons(const WorldCityInfo& city, CityLook& look) {
  const u32 ends[] = {city.plot8EndTime, city.plot9EndTime, city.plot10EndTime};
  for (size_t status = 0, slot = 0; status < std::size(ends); ++status) {
    Weak<Node>& icon = look.statuses[status];
    if (clocks::now() >= ends[status]) {
      if (icon) std::exchange(icon, nullptr)->removeFromParent();
      continue;
    }
    if (!icon) icon = picture(look.item, kStatusIcons[status], {}, kCentre, 1);
    icon->setScale(0.5f);
    icon->setPosition(kStatusSlots[slot++]);
  }
}

void WarFightMapLayer::endMarches() {
  bool anyArrived = false;
  for (WorldCityArmyInfo& army : ownArmies()) {
    if (army.moveSecondsLeft == 0 || army.getDelTimeStamp() > 0) continue;
    if (army.state == kArmyMarching || army.state == kArmyReturning) army.state = kArmyIdle;
    army.moveSecondsLeft = 0;
    army.receivedAt = {};
    if (army.targetCity > 0) army.currentCity = std::exchange(army.targetCity, 0);
    toastArrival(army, army.currentCity);
    anyArrived = true;
  }
  updateArmyInfo();  // a reserve may have stepped in elsewhere for a fallen one
  if (anyArrived) notifications::post(kArmyArrivedEvent);
}

void WarFightMapLayer::updateArmyInfo() {
  for (size_t i = 0; i < m_armyMarkers.size(); ++i) {
    const Node* item = i < ownArmies().size() ? cityItem(ownArmies()[i].currentCity) : nullptr;
    m_armyMarkers[i]->setVisible(item);
    if (item) m_armyMarkers[i]->setPosition(item->position() + Vec{item->width() - 30, 30 - item->height()});
  }
}

void WarFightMapLayer::updateBaseInfo() {
  for (size_t i = 0; i < m_baseMarkers.size(); ++i) {
    const Node* item = i < ownBases().size() ? cityItem(ownBases()[i].cityId) : nullptr;
    m_baseMarkers[i]->setVisible(item);
    if (item) m_baseMarkers[i]->setPosition(item->boundingBox().centre());
  }
}

void WarFightMapLayer::updateCityMsgInfo() {
  m_msgMarkers->removeAllChildren();
  for (const WorldCityMsgInfo& message : sideMessages()) {
    const Node* item = cityItem(message.cityId);
    if (!item) continue;
    button(m_msgMarkers, {.looks = "c280", .at = item->position() + Vec{item->width(), 0}},
           {this, [this, message] { showCityMessage(message); }});
  }
}

Sprite* WarFightMapLayer::runForeverAnimation(int cityId, const char* sheet, const Frames& frames) {
  Node* item = cityItem(cityId);
  if (!item) return nullptr;
  m_sheets.load(sheet);
  return playForever(item, frames, middleOf(item), 10);
}

void WarFightMapLayer::worldCityScourgeListener(float) {
  if (!m_listed || !take<Packet_S2C_WorldCityScourgeInfo>(this)) return;
  for (Node* sprite : std::exchange(m_scourgeSprites, {})) sprite->removeFromParent();
  for (const WorldCityScourgeInfo& scourge : GlobelValue::s_worldCityScourgeInfo.scourges) {
    m_scourgeSprites.push_back(
        runForeverAnimation(scourge.cityId, "Image/WorldFight/worldFightAnimal2.plist", {"QT095_%02d.png", 9, 1}));
    if (const u32 monster = (scourge.eventId - 1) / 3; monster < std::size(kMonsters))
      m_scourgeSprites.push_back(
          runForeverAnimation(scourge.cityId, "Image/WorldFight/worldFightAnimal1.plist", {kMonsters[monster], 12, 1}));
  }
  std::erase(m_scourgeSprites, nullptr);
}

}  // namespace citywar
