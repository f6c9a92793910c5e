/*
 * Lists the tower's floors beside the tower window and keeps the chosen floor and the scroll
 * position in GlobelValue, so that both survive the list. It asks the server how far the player
 * has climbed, builds the rows from the answer, and then restores position and choice. Rows count
 * from 0 and floors from 1.
 */
#include "campaign/tower/floor_list.h"

#include "campaign/tower/rush_window.h"
#include "campaign/tower/tower_window.h"
#include "protocol/requests/towers.h"
#include "protocol/trials_tower.h"
#include "state/globel_value.h"
#include "ui/kit/kit.h"

namespace campaign {
namespace {

constexpr Vec kNotSaved{-1, -1};

Node* floorButton(int row) {
  MenuItem* item =
      button(nullptr, {{"c60_1.png", "c60_2.png", "c60_2.png"}, floorName(row + 1), {}, row + 1, 18, kCream}, {});
  item->setAnchor(kTopLeft);
  return item;
}

}  // namespace

// The base is built before window_ is set, so picked must not run during its construction. Picking
// the first row is turned off, as waitRes() makes the choice itself.
CTowerFightScrollList::CTowerFightScrollList(CCTowerFightDialog* window)
    : ListView({.pos = {10, 30},
                .view = {129, 380},
                .grid = {.dy = 62, .x0 = 8},
                .mark = nullptr,
                .disableChosen = true,
                .pickFirst = false,
                .cell = floorButton,
                .picked = [this](int row) { menuItemCallBack(row + 1); }}),
      window_(window) {
  reload();
}

void CTowerFightScrollList::reload() {
  ask(this, Protocol::Packet_C2S_LoadTrialsTowerInfo(), &CTowerFightScrollList::waitRes);
}

void CTowerFightScrollList::waitRes(float) {
  if (!take<Protocol::Packet_S2C_LoadTrialsTowerInfo>(this)) return;
  const int floors = floorAfter(GlobelValue::loadTrialsTowerInfo.towerLayer);
  // Named in full because the reload() of this class, which sends the request, hides the one that
  // takes a row count.
  ListView::reload(floors);
  setContentOffset(restingOffset(GlobelValue::curTowerPoint == kNotSaved ? Vec{} : GlobelValue::curTowerPoint));
  window_->showRanking();
  // The floor last chosen may be one of another role, who had climbed higher.
  const int last = GlobelValue::curTowerLayerId;
  // With 10 floors, a remembered floor 7 picks row 6, while 12 or 0 falls back to the highest
  // floor, row 9.
  pick((last >= 1 && last <= floors ? last : floors) - 1);
}

void CTowerFightScrollList::menuItemCallBack(int floor) {
  GlobelValue::curTowerLayerId = floor;
  window_->showFloor(floor);
  CAutoEnterTowerDialog::showFloor();
}

void CTowerFightScrollList::onLeave() {
  // If the player leaves before the answer has come, the list is still empty and its offset must
  // not replace the saved one.
  if (count() > 0) GlobelValue::curTowerPoint = contentOffset();
  ListView::onLeave();
}

}  // namespace campaign
