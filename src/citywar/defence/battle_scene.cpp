#include "citywar/defence/battle_map.h"
#include "citywar/defence/battle_strip.h"
#include "state/globel_value.h"
#include "ui/dialog/socket_error_layer.h"
#include "ui/kit/door_names.h"
#include "ui/kit/map_scene.h"

namespace citywar::defence {
namespace {

// The running city defence battle.
class CityBattleFightScene : public Scene {
 public:
  CityBattleFightScene() {
    const bool armed = std::exchange(GlobelValue::s_isAutoStartCityBattleHangUp, false);
    const Protocol::Player* own = ownFighter();
    if (!own) {
      scheduleOnce("leave", 0, [this] { noticeThen("cities.battle.notInBattle", {this, [] { leaveForCity(); }}); });
      return;
    }
    auto* map = add(make<CityBattleFightLayer>(*own), {});
    map->menuLayer = add(make<CityBattleMenuLayer>(map), {});
    addChild(make<CCSocketErrorLayer>());
    if (Node* chat = makeWindow("CCPublicChatLayer"_door, {.p = jsonOf({{"noTouch", true}})}))
      addChild(chat, MapSceneParts::kChatZ, MapSceneParts::kChatTag);
    if (armed) GlobelValue::s_isStartCityBattleHangUp = true;
  }
};

const Door kDoor = door<CityBattleFightScene>("CityBattleFightScene");

}  // namespace
}  // namespace citywar::defence
