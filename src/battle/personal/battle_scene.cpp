#include "battle/personal/battle_scene.h"

#include "battle/controls/battle_controls.h"
#include "battle/personal/battle_layer.h"
#include "net/my_thread.h"
#include "net/web/game_http.h"
#include "state/globel_value.h"
#include "ui/kit/door_names.h"
#include "ui/kit/kit.h"
#include "ui/resources/resource_manager.h"

namespace battle {
namespace {

constexpr int kNoReport = -1;

// Parameters as `playReport` gives them.
Node* makeReplay(const Open& open) {
  auto* scene = jsonBool(open.p, "downloaded") && GlobelValue::data
                    ? make<CCPersonerBattleScene>(GlobelValue::data, true)
                    : make<CCPersonerBattleScene>();
  scene->isLookupReport = jsonBool(open.p, "lookup");
  scene->lookupId = jsonText(open.p, "lookupId");
  if (auto* onResult = open.carried<Callback<int>>()) scene->resultSelector = *onResult;
  return scene;
}

const Door kDoor = sceneDoor("CCPersonerBattleScene", makeReplay);

}  // namespace

CCPersonerBattleScene::CCPersonerBattleScene() : ownsData(true) {
  download_.emplace(ReportKind::Personal).start();
  showReportWait(this);
  schedule(&CCPersonerBattleScene::download, 0.1f);
}

CCPersonerBattleScene::CCPersonerBattleScene(PersonalBattleData* data) {
  if (data) play(data);
}

CCPersonerBattleScene::CCPersonerBattleScene(PersonalBattleData* data, bool owns) : ownsData(owns) {
  if (!data) return;
  // Else the next download would free it under this scene.
  if (owns && data == GlobelValue::data) GlobelValue::data = nullptr;
  music_.emplace();
  play(data);
}

CCPersonerBattleScene::~CCPersonerBattleScene() {
  GlobelValue::s_isHasResItem = true;  // the next battle may be skipped, unless its opener says otherwise
  if (battleData) resources().removeSpriteFramesFromFile(uiSheet);
  if (resultSelector) resultSelector(battleData ? battleData->result : kNoReport);
  if (!ownsData || !battleData) return;
  logDebug("Delete PersonalBattleData");
  delete battleData;
  logDebug("Delete PersonalBattleData end");
}

void CCPersonerBattleScene::download(float) {
  if (!download_ || !download_->ended()) return;
  download_.reset();
  unschedule(&CCPersonerBattleScene::download);
  closeReportWait(this);
  MyThread::Downloading = false;

  PersonalBattleData* data = std::exchange(GlobelValue::data, nullptr);
  GlobelValue::s_BattleResult = data && data->result == kBattleWon;
  if (data) {
    if (!MyThread::isInGroupBattle) music_.emplace();
    play(data);
    if (isLookupReport) CCGameHttp::sharedGameHttp()->lookupReport(lookupId);
  } else {
    showReportFailure(this, {this, &CCPersonerBattleScene::menuCallback});
  }
  logDebug("scene load");
}

void CCPersonerBattleScene::play(PersonalBattleData* data) {
  battleData = data;
  uiSheet = strf("Image/BattleUI/QT0%02d.plist", data->grade + 2);
  resources().addSpriteFramesWithFile(uiSheet);
  logDebug("创建战斗场景");

  battleLayer = make<CCPersonerBattleLayer>(data, this);
  addChild(battleLayer, 0, kBattleLayerTag);
  if (Node* chat = makeWindow("CCPublicChatLayer"_door, {.p = jsonOf({{"narrow", true}, {"noTouch", false}})})) {
    addChild(chat, 0, kChatTag);
  }
  uiLayer = make<BattleUILayer>(data);
  addChild(uiLayer, 0, kUiLayerTag);
  battleLayer->uiLayer = uiLayer;
}

void CCPersonerBattleScene::menuCallback(Object*) { leaveReplay(this); }

}  // namespace battle
