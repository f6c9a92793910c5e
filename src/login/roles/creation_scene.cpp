#include "login/roles/creation_scene.h"

#include "login/roles/country_choice.h"
#include "ui/dialog/socket_error_layer.h"
#include "ui/kit/kit.h"

namespace login {

static const Door kDoor =
    sceneDoor("CCreateCharacterScene", [](const Open&) -> Node* { return CCreateCharacterScene::node(); });

CCreateCharacterScene* CCreateCharacterScene::node() {
  auto* scene = make<CCreateCharacterScene>();
  scene->addChild(make<CCSocketErrorLayer>());
  scene->checkFiles();
  return scene;
}

void CCreateCharacterScene::checkFiles() {
  // Not `withFiles`: the check must show on this scene, which doesn't run yet.
  auto* check = CCResourceDownload::sharedResourceDownload(this, true);
  for (const std::string& path : Files{{"Image/Anim/QT181_0{1..9}*"}}.paths()) check->addCheckFile(path);
  check->beginCheck({this, &CCreateCharacterScene::resCheckResreateCharacter});
}

void CCreateCharacterScene::resCheckResreateCharacter(bool ok, int) {
  if (ok) return addChild(make<CCCreateCharacterNewLayer184>(this));
  // An empty scene would leave the player nothing to do: he may try again.
  auto* box = make<CCComfirmDialog>();
  box->setStr2(gameText("download.texttext1"));
  box->whenConfirmed = {this, &CCreateCharacterScene::checkFiles};
  addChild(box, 100);
}

}  // namespace login
