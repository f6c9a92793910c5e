// What a finger does in the formation window: tips, drags and double taps.

#include "army/formation/binding_view.h"
#include "army/formation/formation_grid.h"
#include "army/formation/formation_list.h"
#include "army/formation/formation_window.h"
#include "protocol/beauties.h"
#include "protocol/requests/family.h"
#include "state/globel_value.h"
#include "ui/data_tools.h"
#include "ui/items/item_cells.h"
#include "ui/kit/kit.h"

using namespace Protocol;

namespace army {
namespace {

constexpr Rect kLeftList{20, 20, 100, 380}, kRightList{660, 20, 100, 385}, kBindingArea{158, 92, 500, 310};
constexpr float kScrollFrom = 30, kListDragFrom = 20, kGridDragFrom = 6;
constexpr float kDoubleTapSeconds = 0.5f, kCarriedScale = 1.2f, kOverTargetScale = 0.75f;
constexpr int kFigureZ = 6;

}  // namespace

void CCFormationDialog::showTip() {
  const int formationId = formations_->getOnTouchFomationId();
  tipBack_->setVisible(formationId != 0);
  tipText_->setVisible(formationId != 0);
  if (formationId == 0) return;
  tipText_->setText(technologyOf(formationId).text("desc"));
  if (tipBack_->width() > 0) tipBack_->setScaleX(tipText_->width() / tipBack_->width());
}

CCFormationDialog::Grip CCFormationDialog::gripAt(Vec screenPoint) {
  const Vec at = inDesignPoints(screenPoint);
  const bool binding = s_formation_type == kBinding;
  if (binding && kRightList.contains(at)) return {Source::RightList, right_->getFingerOnGeneral()};
  if (kLeftList.contains(at)) return {Source::LeftList, left_->getFingerOnGeneral()};
  startPosition_ = binding ? 0 : grid_->openPositionAt(screenPoint);
  if (startPosition_ == 0) return {};
  const bool chosen = startPosition_ == grid_->selectedPosition();  // which can't be pressed
  return {Source::Grid, chosen ? grid_->selectedId() : grid_->getSelectGeneralId()};
}

bool CCFormationDialog::onTouchBegan(const Touch& touch) {
  onTouchCancelled(touch);
  showTip();
  touchStart_ = touch.location;
  held_ = gripAt(touch.location);
  if (held_.id == 0) {
    held_ = firstTap_ = {};
  } else if (s_formation_type != kBinding && isSecondTap()) {
    const Grip tapped = std::exchange(held_, {});
    if (tapped.source == Source::Grid) {
      takeOut(tapped.id);
    } else if (tapped.id != grid_->selectedId()) {
      logDebug("general %d pos is %d", int(tapped.id), grid_->selectedPosition());
      place(tapped.id, grid_->selectedPosition());
    }
  }
  return true;
}

bool CCFormationDialog::isSecondTap() {
  const bool second = firstTap_ == held_;
  checkDoubleClick(0);
  if (second) return true;
  firstTap_ = held_;
  schedule(&CCFormationDialog::checkDoubleClick, kDoubleTapSeconds);
  return false;
}

void CCFormationDialog::checkDoubleClick(float) {
  unschedule(&CCFormationDialog::checkDoubleClick);
  firstTap_ = {};
}

void CCFormationDialog::onTouchMoved(const Touch& touch) {
  if (held_.source == Source::None) return;
  if (!figure_) {
    const Vec moved = inDesignPoints(touch.location - touchStart_);
    const float across = std::abs(moved.x), along = std::abs(moved.y);
    if (held_.source == Source::LeftList && along > kScrollFrom) {
      held_ = {};
    } else if (held_.source == Source::LeftList
                   ? across > kListDragFrom
                   : held_.source != Source::Grid || std::max(across, along) > kGridDragFrom) {
      checkFigureOnTimer();
    }
  }
  if (figure_) moveFigure(touch.location);
}

void CCFormationDialog::checkFigureOnTimer() {
  const bool general = s_formation_type == kGenerals || held_.source == Source::RightList;
  Sprite* figure =
      iconOf(general ? "Image/" + CCDataTools::getGeneralInfo(held_.id).text("icon") : beautyPicture(held_.id));
  figure->setOpacity(210);
  figure_ = add(figure, inDesignPoints(touchStart_), kFigureZ);
  left_->setIsInRect(false);
  checkDoubleClick(0);  // a drag is no first tap
}

void CCFormationDialog::moveFigure(Vec screenPoint) {
  const Vec at = inDesignPoints(screenPoint);
  const bool binding = s_formation_type == kBinding;
  if (binding) logDebug("point x=%lf  y=%lf", screenPoint.x, screenPoint.y);
  const bool overTarget = binding ? kBindingArea.contains(at) : grid_->openPositionAt(screenPoint) != 0;
  figure_->setPosition(at);
  figure_->setScale(overTarget ? kOverTargetScale : kCarriedScale);
}

void CCFormationDialog::onTouchEnded(const Touch& touch) {
  const Grip carried = figure_ ? held_ : Grip{};
  onTouchCancelled(touch);
  if (carried.id == 0) return;
  if (s_formation_type == kBinding) {
    dropOnRow(carried, bindings_->rowAt(touch.location));
  } else {
    dropOnGrid(carried, grid_->openPositionAt(touch.location));
  }
}

void CCFormationDialog::onTouchCancelled(const Touch&) {
  tipBack_->setVisible(false);
  tipText_->setVisible(false);
  if (figure_) figure_->removeFromParent();
  figure_ = nullptr;
  held_ = {};
}

void CCFormationDialog::dropOnGrid(Grip grip, int position) {
  if (position == 0) {
    if (grip.source == Source::Grid) takeOut(grip.id);
  } else if (grip.source == Source::LeftList) {
    logDebug("general %d pos is %d", int(grip.id), position);
    place(grip.id, position);
  } else if (position != startPosition_) {
    logDebug("fromGeneralList pos is %d", position);
    place(grip.id, position);
  }
}

void CCFormationDialog::dropOnRow(Grip grip, int row) {
  logDebug("m_bosmFirendFormationIdent=%d", row);
  const auto& rows = GlobelValue::s_bosomFriendBindGeneral.binds;
  if (row < 0 || row >= std::ssize(rows)) return;
  if (grip.source == Source::RightList) {
    Packet_C2S_BosomFriendBindGeneral::of(grip.id, rows[row].beautyId, row).send();
  } else if (rows[row].generalId == 0) {
    toast("bosm.friend.formation.list.text06");
  } else {
    Packet_C2S_BosomFriendBindGeneral::of(rows[row].generalId, grip.id, row).send();
  }
}

}  // namespace army
