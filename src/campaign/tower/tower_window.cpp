#include "campaign/tower/tower_window.h"

#include "campaign/tower/floor_list.h"
#include "campaign/tower/rush_window.h"
#include "config/lookups/tower_lookups.h"
#include "protocol/trials_tower.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/kit/kit.h"
#include "ui/resources/resource_manager.h"

namespace campaign {
namespace {

constexpr char kName[] = "CCTowerFightDialog";
constexpr int kListZ = 20, kMenuZ = 30, kQuestionZ = 500, kRushZ = 600;
constexpr Size kFloorPictureSize{399, 240};
constexpr TowerRanking kRanking{{580, 670, 762}, 387};

const Door kDoor = door<CCTowerFightDialog>(kName);

void addTitledPanel(Node* parent, const char* file, Vec at, const char* title, float size, float belowTop) {
  const Sprite* panel = picture(parent, file, at);
  label(parent, title, at + Vec{0, panel->height() / 2 - belowTop}, size, kTowerTitleInk);
}

}  // namespace

CCTowerFightDialog::CCTowerFightDialog() : TowerEntrance(kName) { loadWidgets(); }

void CCTowerFightDialog::loadWidgets() {
  constexpr Looks kPlain{"c47_1.png", "c47_2.png", "c47_3.png"}, kRed{"c48_1.png", "c48_2.png", "c47_3.png"};
  static constexpr Piece kLayout[] = {
      picture("UI/a/a374.png", {346, 222}),
      label("tower.str3", {160, 120}, 18, kTowerTitleInk, kLeft),
      label("tower.str4", {160, 95}, 18, kPaleYellow, kLeft),
      label("tower.str5", {160, 75}, 18, kPaleYellow, kLeft),
      button(kPlain, "tower.enterTower", {560, 63}, calls<&CCTowerFightDialog::menuEnterCallBack>),
      button(kRed, "tower.autoEnterTower", {680, 63}, calls<&CCTowerFightDialog::menuAutoEnterCallBack>),
      button(kRed, "lk.gl", {230, 63}, calls<&CCTowerFightDialog::menuGlCallBack>),
  };
  addTitledPanel(this, "UI/a/a108.png", {75, 222}, "tower.title", 16, 10);
  addTitledPanel(this, "UI/a/a375.png", {671, 251}, "tower.title1", 18, 18);
  addPieces(this, kLayout, {.menu = addMenuTo(this, kMenuZ)});
  floorPicture_ = picture(this, "UI/a/a377_1.png", {346, 285});
  troop_ = add(make<Node>(), {}, 3);
  ranking_ = add(make<Node>(), {}, 3);
  pointsLabel_ = label(this, {}, {290, 120}, 18, kTowerTitleInk, kLeft);
  RefreshOrderNum();
  addChild(make<CTowerFightScrollPanel>(this), kListZ);
}

void CCTowerFightDialog::RefreshOrderNum() { pointsLabel_->setText(std::to_string(player::towerPoints())); }

void CCTowerFightDialog::showFloor(int floor) {
  if (const std::string file = TowerLookups::getTowerBackIcon(floor); !file.empty()) {
    resources().spriteChangeFile(floorPicture_, file);
    floorPicture_->stretchTo(kFloorPictureSize);
  }
  troop_->removeAllChildren();
  const XmlRecord troop = TowerLookups::getTowerTroopInfo(floor);
  if (!troop) return;
  picture(troop_, "UI/a/a376_" + troop.text("formationId") + ".png", {480, 85});
  addTroopNames(troop_, troop, {444, 121}, 36);
}

void CCTowerFightDialog::showRanking() {
  const auto& best = GlobelValue::loadTrialsTowerInfo.ranking;
  ranking_->removeAllChildren();
  kRanking.addHeaders(ranking_);
  for (int row = 0; row < std::ssize(best); ++row) {
    kRanking.addRow(ranking_, row, best[row].floor, best[row].name, best[row].country,
                    best.size() > 2 ? getRankColor(row) : kCream);
  }
}

void CCTowerFightDialog::menuEnterCallBack() {
  if (GlobelValue::curTowerLayerId == kNoFloor) return toast("tower.enter.notice");
  question(this,
           {.text = [] { return player::towerPoints() < kFloorPrice ? "tower.enter.notice3" : "tower.enter.notice1"; },
            .z = kQuestionZ,
            .yes = [this](bool ticked) { onOk(ticked); }});
}

// It takes the screen's scale from this window.
void CCTowerFightDialog::menuAutoEnterCallBack() { add(make<CAutoEnterTowerDialog>(this), {}, kRushZ)->setScale(1); }

}  // namespace campaign
