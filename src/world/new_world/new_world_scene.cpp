#include "engine/notifications.h"
#include "state/new_world_data.h"
#include "state/player.h"
#include "ui/kit/door_names.h"
#include "ui/kit/follow.h"
#include "ui/kit/map_scene.h"
#include "world/new_world/legion_map.h"

namespace world {
namespace {

constexpr int kLegionWorldBar = 1;

// The new world's top bar: phone, purse, portrait and fight power.
class NewWorldWidget : public Layer {
 public:
  NewWorldWidget();

  void resCheck(bool ok, int code);
};

// The map that legions fight over. While it is open it takes the place of the world map.
class NewWorldScene : public Scene {
 public:
  NewWorldScene();
  static void enterScene();

  void onEntranceFinished() override;

 private:
  Weak<Node> toolBar_;
};

const Door kDoor = door<NewWorldScene>("NewWorldScene");

[[maybe_unused]] const bool kOpensWhenTheServerAgrees = [] {
  notifications::observe(NewWorldData::kEnteredEvent,
                         Callback<Object*>::unowned([](Object*) { NewWorldScene::enterScene(); }));
  return true;
}();

NewWorldWidget::NewWorldWidget() {
  fitToScreen(this);
  withFiles(this, {{"UI/a/a122.png", "UI/a/a1396.png"}}, &NewWorldWidget::resCheck);
}

void NewWorldWidget::resCheck(bool ok, int) {
  if (!loaded(this, ok, Fail::Remove)) return;
  if (Node* phone = makeWindow("MobilePhoneInfoLayer")) add(phone, {400, 466});
  if (Node* purse = makeWindow("MyMoneyWidget")) add(purse, {90, 465});
  auto* menu = addMenuTo<MyMenu>(this, 255);
  if (Node* head = makeWindow("MyHeadIcon")) menu->add(head, {14, 458})->setAnchor(kTopLeft);

  MenuItem* power =
      button(menu, {.looks = "c308", .at = {15, 380}}, {this, [] { openWindow("CCFightForceDialog"_door); }});
  power->setAnchor(kTopLeft);
  const Vec middle = power->contentSize().centre();
  picture(power, "d924.png", middle);
  follow(textBlock(power, {}, middle - Vec{0, 11}, 20, kYellow, {200, 21}),
         [] { return std::to_string(player::power()); });
}

NewWorldScene::NewWorldScene() {
  addLinkWatchAndChat(this);
  addChild(make<NewWorldMapBackLayer>());
  addChild(make<NewWorldWidget>());
  add(make<NewWorldMiniMapLayer>(), Vec{700, 390} * screenScale());
}

void NewWorldScene::enterScene() {
  withFiles({{"Image/NewWorld/gz_{0..5}.png", "Image/RedLand/redlandCityIcon*"}},
            CheckCallback::unowned([](bool ok, int) {
              if (ok) go(kDoor.name);
            }));
}

void NewWorldScene::onEntranceFinished() {
  Scene::onEntranceFinished();
  if (toolBar_) return;
  toolBar_ = makeWindow("MainToolsBarBottom", {.p = jsonOf({{"mode", kLegionWorldBar}})});
  if (toolBar_) fitToScreen(add(toolBar_.get(), {}, 2));
}

}  // namespace
}  // namespace world
