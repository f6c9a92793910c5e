#include "city/city_scene.h"

#include "city/city_map.h"
#include "city/hud/hud.h"
#include "city/season.h"
#include "state/events.h"
#include "ui/dialog/socket_error_layer.h"
#include "ui/kit/door_names.h"
#include "ui/kit/kit.h"

namespace city {
namespace {

constexpr int kChatZ = 48;

const Door kDoor = sceneDoor(kCityScene, [](const Open& open) -> Node* {
  auto* city = make<CCMainCtiyScene>();
  city->setToOpenDialog(jsonInt(open.p, "dialog", -1));
  return city;
});

}  // namespace

CCMainCtiyScene::CCMainCtiyScene() {
  nameScene(this, kCityScene);
  if (const char* name = seasonName()) {
    sheets_.load(strf("maincity/zc%c%s.plist", std::tolower(name[0]), name + 1));
    sheets_.load(strf("maincity/MainCity%s.plist", name));
  }
  if (season() != Season::Winter) {
    for (const char* name : {"waterfall2", "waterfall", "water", "flag"})
      sheets_.load(strf("maincity/zc_%s.plist", name));
  }
  sheets_.load("Image/Anim/hgjt.plist");

  add(make<CCGameMapBackLayer>(), {}, 0, CityMap::kTag)->setAnchor(kBottomLeft);
  addChild(make<CCGamePublicWidget>(true, false), 0, CCGamePublicWidget::kTag);
  addChild(make<CCSocketErrorLayer>());
  if (Node* chat = makeWindow("CCPublicChatLayer"_door)) addChild(chat, kChatZ, kChatTag);
  addChild(make<CCLoginCheckLayer>());
}

void CCMainCtiyScene::onEnter() {
  Scene::onEnter();
  // Only once: the scene enters again whenever a battle that covered it ends.
  if (std::exchange(to_open_dialog, -1) == kMedalTab) openTab(kMedalTab);
}

void CCMainCtiyScene::onEntranceFinished() {
  Scene::onEntranceFinished();
  events::post(events::kCityEntered);
  m_isEnterFinish = true;
}

}  // namespace city
