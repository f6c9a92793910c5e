#include "campaign/tower/tower.h"
#include "config/lookups/tower_lookups.h"
#include "protocol/requests/towers.h"
#include "protocol/trials_tower.h"
#include "protocol/unfilled.h"
#include "state/globel_value.h"
#include "ui/kit/kit.h"
#include "ui/kit/with_files.h"

namespace campaign {
namespace {

constexpr char kName[] = "CCTowerFightDialogNew";
constexpr int kRewardsZ = 20;
constexpr Vec kFloorPanelAt{280, 222};
constexpr TowerRanking kRanking{{27, 117, 205}, 320};

// A second entrance of the tower, which offers only the next floor.
class CCTowerFightDialogNew : public TowerEntrance {
 public:
  CCTowerFightDialogNew() : TowerEntrance(kName) {
    withFiles(this,
              {{"UI/a/a{1387..1389}.png", "UI/a/a{1392..1393}.png", "UI/a/a1394_{1..5}.png", "UI/a/a1395_{1..10}.png"}},
              &CCTowerFightDialogNew::resCheck);
  }

  void resCheck(bool ok, int) {
    if (!loaded(this, ok, Fail::Remove)) return;
    ask(this, Protocol::Packet_C2S_LoadTrialsTowerInfo(), &CCTowerFightDialogNew::waitTowerInfo);
  }

  void waitTowerInfo(float) {
    if (take<Protocol::Packet_S2C_LoadTrialsTowerInfo>(this)) loadWidgets();
  }

  void loadWidgets() {
    constexpr Looks kLooks{"c47_1.png", "c47_2.png", "c47_3.png"};
    static constexpr Piece kLayout[] = {
        picture("UI/a/a1389.png", {290, 160}),
        label("tower.all.rewards", {290, 160}, 16),
        button("d1439.png", "", {500, 400}, calls<&CCTowerFightDialogNew::toggleRewards>),
        button(kLooks, "tower.enterTower", {60, 65}, calls<&CCTowerFightDialogNew::menuEnterCallBack>),
        button(kLooks, "lk.gl", {380, 65}, calls<&CCTowerFightDialogNew::menuGlCallBack>),
    };
    const auto& info = GlobelValue::loadTrialsTowerInfoNew;
    const int floor = GlobelValue::curTowerLayerId = floorAfter(info.towerLayer);
    addFloor(floor);
    addRewards(floor);
    // Into the frame's menu: a new one would be asked for touches before a window that has opened meanwhile.
    addPieces(this, kLayout, {.menu = menu});
    button(menu, {kLooks, "tower.autoEnterTower", {220, 65}}, {this, &CCTowerFightDialogNew::menuAutoEnterCallBack})
        ->setEnabled(info.canAutoRush != 0);
    refreshRankInfo();
  }

  void refreshRankInfo() {
    Sprite* panel = picture(this, "UI/a/a375.png", {671, 251}, kCentre, 2);
    label(panel, "tower.title1", {panel->width() / 2, panel->height() - 18}, 18, kTowerTitleInk);
    kRanking.addHeaders(panel);
    int row = 0;
    for (const auto& [floor, name, country] : GlobelValue::loadTrialsTowerInfoNew.ranking) {
      kRanking.addRow(panel, row, floor, name, country, getRankColor(row));
      ++row;
    }
  }

  void menuEnterCallBack() { onOk(true); }
  void menuAutoEnterCallBack() { openWindow("AutoTowerRewardChooseDialog"); }

 private:
  void addFloor(int floor) {
    const Sprite* panel = picture(this, "UI/a/a1387.png", kFloorPanelAt);
    const Vec heading = kFloorPanelAt + Vec{0, panel->height() / 2 - 18};
    picture(this, "UI/a/a1388.png", heading);
    label(this, floorName(floor), heading, 20);
    Sprite* view = picture(this, TowerLookups::getTowerBackIcon(floor), {kFloorPanelAt.x, 280});
    const XmlRecord troop = TowerLookups::getTowerTroopInfo(floor);
    if (!troop) return;
    Sprite* grid = picture(view, "UI/a/a1395_" + troop.text("formationId") + ".png", {view->width(), 0}, kBottomRight);
    addTroopNames(grid, troop, {18, 76}, 30);
  }

  void addRewards(int floor) {
    rewards_ = picture(this, "UI/a/a1393.png", {400, 340}, kCentre, kRewardsZ);
    const Vec top{rewards_->width() / 2, rewards_->height()};
    picture(rewards_, "UI/a/a1392.png", top);
    label(rewards_, gameText("tower.rewards.layer", floor), top, 16);
    rewards_->setVisible(false);
  }

  void toggleRewards() { rewards_->setVisible(!rewards_->visible()); }

  Node* rewards_ = nullptr;
};

const Door kDoor = door<CCTowerFightDialogNew>(kName);

}  // namespace
}  // namespace campaign
