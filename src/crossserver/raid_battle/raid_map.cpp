#include "crossserver/raid_battle/raid_map.h"

#include "crossserver/raid/raid_parts.h"
#include "crossserver/raid_battle/drop_pop_ups.h"
#include "crossserver/raid_battle/raid_hud.h"
#include "crossserver/raid_battle/team_formation.h"
#include "state/player.h"
#include "ui/dialog/socket_error_layer.h"
#include "ui/kit/animations.h"
#include "ui/kit/with_files.h"
#include "ui/widgets/scroll_views.h"

namespace crossserver {
namespace {

constexpr int kHudZ = 1, kDropsZ = 2, kDropsTag = 9;
constexpr i64 kMarkPause = 20;

// Where the player is while his team fights.
class CBScene : public Scene {
 public:
  CBScene() {
    const Files files{{"UI/a/a{1214..1218}.png", "UI/a/a1219_{1..2}.png", "UI/a/a{1220..1226}.png", "UI/a/a209.png",
                       "UI/a/a113.png", "UI/a/a111.png", "UI/a/a1220_1.png", "UI/a/a{1255..1256}.png"}};
    withFiles(this, files, &CBScene::resCheck);
  }

  void resCheck(bool ok, int) {
    if (!loaded(this, ok, Fail::Say)) return CBMsg::returnToWorld();
    addChild(make<BattleLayer>());
    addChild(make<CCSocketErrorLayer>());
  }

  void onEntranceFinished() override {
    Scene::onEntranceFinished();
    raidHub().showReward();
    raidHub().tryBattle();
  }

 private:
  ScreenName name_{"CBScene", this};
};

const Door kDoor = door<CBScene>("CBScene");

int ableToAttack(int npcIdent) {
  const auto& members = raidState().m_members;
  return std::count_if(members.begin(), members.end(), [&](const auto& member) {
    return std::none_of(member.attackCounts.begin(), member.attackCounts.end(),
                        [&](const auto& left) { return left.npcIdent == npcIdent && left.count == 0; });
  });
}

}  // namespace

BattleLayer::BattleLayer() {
  createArmy();
  refresh();
  addChild(make<BattleLayerUI>(), kHudZ);
}

void BattleLayer::onEntranceFinished() {
  Layer::onEntranceFinished();
  const int beaten = std::exchange(raidHub().m_pendingDropObject, -1);
  if (beaten == -1) return;
  raidHub().m_dropFromResult = true;
  CBMsg::dropReq(beaten);
}

void BattleLayer::createArmy() {
  Node* frame = add(make<Node>(), {});
  fitToScreen(frame);
  Node* container = make<Node>();
  const CfgType::RaidMap& map = raidMap();
  Node* ground = map.background.empty() ? container->add(make<Node>(), {})
                                        : picture(container, "Image/" + map.background, {}, kBottomLeft);
  container->setContentSize(ground->contentSize());
  for (const auto& object : map.objects) {
    armies_.push_back(addArmy(ground, armies_.size(), {object.x, ground->height() - object.y}));
  }
  arrow_ = playForever(ground, {"slt_ts_%02d.png", 8, 1}, {}, 1);
  frame->add(make<CCScrollViewFix>(kDesignSize, container), {})->setBounces(false);
}

BattleLayer::Army BattleLayer::addArmy(Node* ground, size_t index, Vec at) {
  Army army;
  army.button = button(addMenuTo(ground), {.looks = {"FBicon_02.png", "FBicon_02_2.png"}, .at = at, .tag = int(index)},
                       {this, [=, this] { armyClick(index); }});
  army.button->setAnchor(kTopLeft);
  army.button->setScale(0.8f);
  const Vec middle = army.button->contentSize().centre();
  army.flag = button(nullptr, {.looks = {"FBicon_06.png", "FBicon_06.png", "FBicon_07.png"}}, {});
  army.button->add(army.flag, middle + Vec{10, 15}, 1);

  Node* plate = picture(army.button, "UI/a/a1031.png", middle + Vec{-5, 60}, kCentre, 1);
  army.count = label(plate, {}, plate->contentSize().centre(), 14);
  army.firstFight = picture(plate, "d1310.png", {30, plate->height() / 2}, kLeft);
  textBlock(army.firstFight, "crossBattle.text109", army.firstFight->contentSize().centre(), 14, raid::kCaption, {14});
  return army;
}

void BattleLayer::refresh() {
  const CBMgr& state = raidState();
  if (!state.hasTeam()) return;
  const u32 leaderMask = state.getTeamLeader() ? state.getTeamLeader()->firstClearMask : 0;
  for (size_t i = 0; i < armies_.size(); ++i) {
    const Army& army = armies_[i];
    const bool beaten = CBMgr::hasBit(state.m_team.passMask, i);
    army.firstFight->setVisible(!CBMgr::hasBit(leaderMask, i));
    army.button->setNormalImage(spriteOf(beaten ? "FBicon_03.png" : "FBicon_02.png"));
    army.button->setSelectedImage(spriteOf(beaten ? "FBicon_03_2.png" : "FBicon_02_2.png"));
    army.flag->setEnabled(!beaten);
    if (i == state.m_team.markIndex) {
      arrow_->setPosition(army.button->position() + army.button->contentSize().corner() * Vec{0.5, 0.25});
    }
    const int able = ableToAttack(raidMap().object(i).ident);
    army.count->setText(able ? gameText("crossBattle.text65", able) : gameText("crossBattle.text66"));
    army.count->setColour(able ? raid::kPlain : raid::kBrightGreen);
  }
}

void BattleLayer::armyClick(size_t index) {
  const CBMgr& state = raidState();
  if (!state.hasTeam()) return;
  if (CBMgr::hasBit(state.m_team.passMask, index)) {
    if (const CBMgr::Drop* drop = state.findDrop(index)) return showDrops(make<DropDlg>(*drop, false));
    raidHub().m_dropFromResult = false;
    return CBMsg::dropReq(index);
  }
  if (index != state.m_team.markIndex) return mark(index);
  if (!child<TeamFormation>()) addChild(make<TeamFormation>(index), 0);
}

void BattleLayer::mark(size_t index) {
  if (!raidState().isTeamLeader()) return toast("crossBattle.text67");
  const i64 now = player::serverNow();
  if (m_lastMarkTime && now - *m_lastMarkTime <= kMarkPause) {
    return toast(gameText("crossBattle.text64", *m_lastMarkTime - now + kMarkPause));
  }
  m_lastMarkTime = now;
  CBMsg::markReq(index);
}

void BattleLayer::showDrops(Node* popUp) {
  removeChildByTag(kDropsTag);
  if (popUp) addChild(popUp, kDropsZ, kDropsTag);
}

}  // namespace crossserver
