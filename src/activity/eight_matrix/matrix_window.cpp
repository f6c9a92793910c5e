#include <numbers>

#include "activity/eight_matrix/matrix_rewards.h"
#include "protocol/requests/activities.h"
#include "state/containers.h"
#include "state/globel_value.h"
#include "ui/kit/animations.h"
#include "ui/kit/kit.h"
#include "ui/kit/with_files.h"

namespace activity {
namespace {

using namespace Protocol;

constexpr u32 kCanDraw = 1, kFinished = 2;
constexpr int kCells = 16, kSlots = 8, kLeastSteps = 31;
constexpr Colour kPale{255, 255, 176};

const Files kFiles{{"UI/a/a1323.png", "UI/a/a{1327..1330}.png", "Image/EightMatrix/BZTDJ*", "Image/EightMatrix/BZTTB*",
                    "Image/EightMatrix/BZTXJ1*"}};

Packet_S2C_EightMatrixDiagramInfo& boardState() { return GlobelValue::s_ActivityNewEightMatrixDiagramInfo; }

// By its number from 1; null for one that the board does not have.
Node* pieceOf(const std::vector<Node*>& pieces, u32 number) {
  return number >= 1 && number <= pieces.size() ? pieces[number - 1] : nullptr;
}

}  // namespace

// The eight-matrix board: a light runs round the cells not yet won, and stops on the one drawn.
class CCEightMatrixDialog : public ModalLayer, public EightMatrixRewards {
 public:
  CCEightMatrixDialog() { withFiles(this, kFiles, &CCEightMatrixDialog::ResCheck); }

  void ResCheck(bool ok, int) {
    if (!loaded(this, ok, Fail::Remove)) return;
    for (const char* sheet : {"BZTDJ", "BZTTB", "BZTXJ1"}) sheets_.load(strf("Image/EightMatrix/%s.plist", sheet));
    initUI();
    ask(this, Packet_C2S_ActivityDailyEightMatrixDiagramInfo(), &CCEightMatrixDialog::loadEightMartixInfo);
  }

  void onLeave() override {
    // A scene that comes over this one only halts the light.
    while (!untold_.empty() && ancestor<Scene>() == runningScene()) tellNext(CCNoticeLayer::sharedNoticeLayer());
    ModalLayer::onLeave();
  }

  void loadEightMartixInfo(float) {
    if (take<Packet_S2C_EightMatrixDiagramInfo>(this, {.keep = true}) && !playing_) refreshUI();
  }

  void loadEightMartixDraw(float) {
    if (!take<Packet_S2C_EightMatrixDiagramDraw>(this, {.keep = true})) return;
    draw_ = GlobelValue::s_ActivityNewEightMatrixDiagramDraw;
    if (draw_.cell == 0) return refreshUI();
    showStatus();
    untold_ = {map_common_rewards[draw_.cell - 1]};
    if (draw_.slot != 0) untold_.push_back(map_extra_rewards[draw_.slot - 1]);
    if (draw_.slot != 0 && draw_.great) untold_.push_back(great_rewards);
    playing_ = true;
    boardState().wonCells.push_back(draw_.cell);
    candidates_ = cells_;
    std::erase_if(candidates_, [](Node* cell) { return cell->visible(); });
    // The light would run for ever in search of a cell that is lit already, or of none.
    if (!holds(candidates_, pieceOf(cells_, draw_.cell))) return afterSpin();
    step_ = 0;
    schedule(&CCEightMatrixDialog::drawAnimation, 0.1f);
  }

  void drawAnimation(float) {
    const Node* lit = candidates_[step_ % candidates_.size()];
    for (Node* cell : candidates_) cell->setVisible(cell == lit);
    if (step_++ < kLeastSteps || lit != pieceOf(cells_, draw_.cell)) return;
    unschedule(&CCEightMatrixDialog::drawAnimation);
    afterSpin();
  }

 private:
  void initUI() {
    addFrame({.back = "UI/a/a1323.png", .at = {380, 240}, .close = "c521"});
    const auto [width, height] = background->contentSize();
    closeButton->setPosition(background->boundingBox().origin() + Vec{width - 35, height - 20});
    status_ = label(background, "eight.matrix.text3", {width / 2, 20}, 14, kPale);
    picture(background, "d1376.png", {width / 2, height - 20});
    board_ = picture(background, "UI/a/a1327.png", {width / 2, height / 2 + 15});
    addBoardPieces();

    Menu* buttons = addMenuTo(background);
    button(buttons, {.looks = "c520", .at = {width - 55, 373}}, {this, [] { openWindow("CCEightMatrixIntroDialog"); }});
    button(buttons, {{"c510_1.png", "c510_2.png", "c510_1.png"}, "eight.matrix.text1", {width / 2, 55}, kNoTag, 20},
           {this, &CCEightMatrixDialog::askToDraw})
        ->enableWhile({this, [] { return boardState().status == kCanDraw; }});
    MenuItem* preview = button(buttons, {.looks = "c522", .at = {width - 60, 30}},
                               {this, [] { openWindow("CCEightMatrixReWardDialog"); }});
    Sprite* plate = picture(preview, "UI/a/a1330.png", preview->contentSize().centre());
    label(plate, "eight.matrix.text2", plate->contentSize().centre(), 14, kPale);
    notices_ = add(make<CCNoticeLayer>(), {}, 100);
  }

  void addBoardPieces() {
    const Vec centre = board_->contentSize().centre();
    const auto addHidden = [this](const std::string& name, Vec at) {
      Sprite* piece = picture(board_, name, at);
      piece->setVisible(false);
      return piece;
    };
    for (int cell = 1; cell <= kCells; ++cell) cells_.push_back(addHidden(strf("cj_%02d.png", cell), centre));
    for (int slot = 0; slot < kSlots; ++slot) {
      const double angle = (2 - slot) * std::numbers::pi / 4;
      slots_.push_back(addHidden("d1377.png", centre + Vec{128 * std::cos(angle), 128 * std::sin(angle)}));
    }
    greatPiece_ = addHidden("UI/a/a1328.png", centre);
    picture(greatPiece_, "d1378.png", greatPiece_->contentSize().centre());
  }

  void askToDraw() {
    if (playing_) return;
    ask(this, Packet_C2S_ActivityDailyEightMatrixDiagramDrww(), &CCEightMatrixDialog::loadEightMartixDraw);
  }

  void showStatus() {
    if (boardState().status == kFinished) status_->setText(gameText("eight.matrix.text4"));
  }

  void refreshUI() {
    showStatus();
    greatPiece_->setVisible(boardState().greatTaken);
    for (u32 number : boardState().wonCells) {
      if (Node* cell = pieceOf(cells_, number)) cell->setVisible(true);
    }
    for (u32 number : boardState().wonSlots) {
      if (Node* slot = pieceOf(slots_, number)) slot->setVisible(true);
    }
  }

  // ---- A draw is played in three steps: the cell, perhaps an outer slot, and after that perhaps the great reward.

  void afterSpin() {
    refreshUI();
    tellNext(notices_);
    playing_ = draw_.slot != 0;
    if (!playing_) return;
    boardState().wonSlots.push_back(draw_.slot);
    playCJAnimation("zxj_1_", 23, (draw_.slot - 1) % kSlots, &CCEightMatrixDialog::afterSlot);
  }

  void afterSlot() {
    refreshUI();
    tellNext(notices_);
    playing_ = draw_.great;
    if (!playing_) return;
    boardState().greatTaken = true;
    playCJAnimation("zdj_", 26, 0, &CCEightMatrixDialog::afterGreat);
  }

  void afterGreat() {
    refreshUI();
    tellNext(notices_);
    playing_ = false;
  }

  void playCJAnimation(const std::string& prefix, int frames, int slot, void (CCEightMatrixDialog::*then)()) {
    if (animation_) animation_->removeFromParent();
    animation_ = playOnce(board_, {prefix + "%04d.png", frames, frames * 0.1f}, board_->contentSize().centre(), 100,
                          {this, [this, then] { (this->*then)(); }});
    animation_->setRotation(slot * 45);
  }

  void tellNext(CCNoticeLayer* notices) {
    if (untold_.empty()) return;
    for (const RewardData& reward : untold_.front()) notices->showReward(reward);
    untold_.pop_front();
  }

  Sheets sheets_;
  CCNoticeLayer* notices_ = nullptr;
  Node *board_ = nullptr, *greatPiece_ = nullptr;
  Weak<Node> animation_;
  Label* status_ = nullptr;
  std::vector<Node*> cells_, slots_, candidates_;
  Packet_S2C_EightMatrixDiagramDraw draw_;
  std::deque<std::vector<RewardData>> untold_;  // of its steps that he hasn't seen yet
  int step_ = 0;
  bool playing_ = false;
};

static const Door kDoor = door<CCEightMatrixDialog>("CCEightMatrixDialog");

}  // namespace activity
