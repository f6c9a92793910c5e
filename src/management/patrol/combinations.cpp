#include "config/lookups/patrol_lookups.h"
#include "ui/kit/kit.h"
#include "ui/kit/list.h"

namespace management {
namespace {

Node* rowOf(const PatrolCombie& meeting) {
  static constexpr Piece kSigns[] = {
      label("dialog.patrol.combination.text6", {80, 0}, 16, kCream),
      label("dialog.patrol.combination.text6", {220, 0}, 16, kCream),
      label("dialog.patrol.combination.text7", {345, 0}, 16, kCream),
  };
  auto* row = make<Node>();
  addPieces(row, kSigns);
  label(row, meeting.area, {0, 0}, 16, kCream, kLeft);
  label(row, meeting.location, {130, 0}, 16, kCream, kLeft);
  label(row, meeting.person, {260, 0}, 16, kCream, kLeft);
  const bool silver = meeting.costType == 1;
  label(row, meeting.rewardText + (silver ? meeting.rewardValue : ""), {390, 0}, 16,
        silver ? kCream : colourOf(meeting.rewardValue), kLeft);
  return row;
}

// All meetings that a patrol is rewarded for.
class PatrolCombinationPanel : public ModalLayer {
 public:
  PatrolCombinationPanel() : ModalLayer({.back = "UI/a/a368.png", .dim = 180, .closeInset = 0}) {
    static constexpr Piece kLayout[] = {
        picture("UI/a/a151.png", kScreenCentre, kCentre, -1),
        label("dialog.patrol.combination", {400, 418}, 16, kPaleYellow),
        label("dialog.patrol.combination.text1", {400, 385}, 16, kCream),
        label("dialog.patrol.combination.text2", {115, 350}, 16, kPaleYellow, kLeft),
        label("dialog.patrol.combination.text3", {245, 350}, 16, kPaleYellow, kLeft),
        label("dialog.patrol.combination.text4", {375, 350}, 16, kPaleYellow, kLeft),
        label("dialog.patrol.combination.text5", {505, 350}, 16, kPaleYellow, kLeft),
    };
    addPieces(this, kLayout);
    for (const auto& [y, turn] : {std::pair{271.f, 90.f}, {143.f, -90.f}}) {
      Sprite* hint = picture(this, "c56_1.png", {666, y});
      picture(hint, "d724.png", {hint->width() / 2, hint->height() / 2})->setRotation(turn);
    }
    const auto meetings = PatrolLookups::getPatrolCombInfos();
    list(this, {.pos = {115, 80},
                .view = {510, 256},
                .grid = {.dy = 30, .y0 = 20},
                .count = int(meetings.size()),
                .cell = [meetings](int i) { return rowOf(meetings[i]); }});
  }
};

const Door kDoor = door<PatrolCombinationPanel>("PatrolCombinationPanel");

}  // namespace
}  // namespace management
