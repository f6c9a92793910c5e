#include "activity/special_battle/rebel_board.h"
#include "net/my_thread.h"
#include "state/data_utils.h"
#include "state/draw_run.h"
#include "state/globel_value.h"
#include "ui/dialog/dialog_template.h"
#include "ui/kit/countdown.h"
#include "ui/kit/kit.h"
#include "ui/kit/with_files.h"

namespace activity {

// The log of the last battles.
class CCSpecialBattleActivityView : public CCDialogViewUiExt {
 public:
  explicit CCSpecialBattleActivityView(std::deque<std::string> lines) : lines_(std::move(lines)) {}

  using CCDialogViewUiExt::OnInit;
  void OnInit(float& extent, bool&) override {
    constexpr float lineHeight = 40;
    extent = 0;
    for (const std::string& line : lines_) {
      const Label* text =
          textBlock(m_pContentNode, line, {410, -10 - extent}, 16, kWhite, {295, 0, Align::Left}, kTopLeft);
      extent += std::max(lineHeight, text->height());
    }
  }

 private:
  std::deque<std::string> lines_;
};

// The special battle in a window of its own. A series that it leaves unfinished goes on under the HUD.
class CCSpecialBattleActivityDialog : public CCDialogUiExt<CCSpecialBattleActivityDialog> {
 public:
  CCSpecialBattleActivityDialog();
  ~CCSpecialBattleActivityDialog() override;

  void OnInit() override;
  void OnInitScrollView(std::vector<InitViewStu>& views) override;
  void OnTick() override;
  void onResourceLoaded(bool ok, int code);
  void addRewardInfo(const std::string& line);

 private:
  enum Tag { kClose = 1, kBattle, kBuy, kFirstChest, kStop = 9, kRules, kFirstSlot = 1000 };
  static constexpr int kLogTag = 0, kPopUpZ = 60;
  static constexpr Colour kCaption{255, 249, 162};

  void OnInitUi();
  void addLeftPanels(Node* back);
  void addRightPanel(Node* back);
  void addButtons();

  Sheets sheets_;
  Ref<RebelBoard> board_;
  Weak<Label> countdownLabel;
  std::deque<std::string> rewardLines;
};

CCSpecialBattleActivityDialog::CCSpecialBattleActivityDialog() {
  sheets_.load("Image/TowerPicture.plist");
  draw_run::end();
}

CCSpecialBattleActivityDialog::~CCSpecialBattleActivityDialog() {
  if (board_ && board_->battlesLeft() > 0 && MyThread::isSocketOk) draw_run::begin(false, board_->battlesLeft());
}

void CCSpecialBattleActivityDialog::OnInit() {
  withFiles(
      this,
      {{"UI/a/a413.png", "UI/a/a{731..739}.png", "UI/a/a741.png", "UI/a/a518.png", "UI/a/a145.png", "UI/a/a318.png"}},
      &CCSpecialBattleActivityDialog::onResourceLoaded);
}

void CCSpecialBattleActivityDialog::onResourceLoaded(bool ok, int) { ok ? OnInitUi() : Close(); }

void CCSpecialBattleActivityDialog::OnInitUi() {
  Sprite* back = picture(this, "UI/a/a413.png", kScreenCentre);
  board_ = add(make<RebelBoard>(this, kPopUpZ), {320, 369});
  board_->addToLog = {this, &CCSpecialBattleActivityDialog::addRewardInfo};
  Sprite* title = picture(back, "UI/a/a731.png", {back->width() / 2, back->height() - 20});
  picture(title, "d956.png", title->contentSize().centre());
  picture(back, "UI/a/a739.png", {520, 95});
  addLeftPanels(back);
  addRightPanel(back);
  addButtons();
  board_->load();
}

void CCSpecialBattleActivityDialog::addLeftPanels(Node* back) {
  static constexpr Piece kField[] = {picture("UI/a/a732.png", {170, 80}), picture("UI/a/a734.png", {170, 40}),
                                     picture("UI/a/a741.png", {250, 170})};
  Sprite* field = picture(back, "UI/a/a735.png", {180, 285});
  addPieces(field, kField);
  board_->storyLabel = label(field, "dialog.specialBattle.text0", {170, 80}, 25, kCaption);
  countdownLabel = label(field, "dialog.specialBattle.text12", {170, 220}, 16, {0, 255, 0});

  Sprite* heading = picture(picture(back, "UI/a/a736.png", {180, 80}), "UI/a/a733.png", {170, 155});
  label(heading, "dialog.specialBattle.text3", heading->contentSize().centre(), 16, kCaption);
}

void CCSpecialBattleActivityDialog::addRightPanel(Node* back) {
  static constexpr Piece kOrders[] = {picture("UI/a/a737.png", {110, 160}), picture("d957.png", {110, 160}),
                                      label("dialog.specialBattle.text7", {50, 160}, 20)};
  Sprite* panel = picture(back, "UI/a/a738.png", {525, 285});
  addPieces(panel, kOrders);
  board_->countLabel = addLabel(panel, "X0", {498, 160}, {238, 215, 49}, Align::Left, 20);
  board_->nextChestLabel = label(panel, {}, {170, 30}, 16, {60, 255, 191});
  Sprite* frame = picture(panel, "b47.png", {165, 105});
  ProgressTimer* bar = addProgress(frame, "b46.png", frame->contentSize().centre() + Vec{2, 3},
                                   ProgressTimer::Kind::LeftToRight, 100, true);
  board_->showBar = {bar, [bar](float share) { bar->setPercent(int(share * 100)); }};
}

void CCSpecialBattleActivityDialog::addButtons() {
  RebelBoard* board = board_;
  Menu* btnMenu = addMenuTo(this, 1000);
  board->addBattleButtons(btnMenu, {"c292", {}, {240, 220}, kBattle, 16, kCaption}, kStop);
  button(btnMenu, {"c235", "dialog.specialBattle.text4", {669, 355}, kBuy, 16, kCaption},
         {board, &RebelBoard::buyOrders});
  button(btnMenu, {.looks = "c52", .at = {722, 438}, .tag = kClose}, {this, &DialogCore::Close});
  button(btnMenu, {.looks = "c322", .at = {50, 438}, .tag = kRules}, {board, &RebelBoard::showRules});
  board->chests = {addMenuTo(this, 1000), {480, 265}, kFirstChest};
  board->slots = {addMenuTo(this, 1000), {100, 130}, kFirstSlot};
}

void CCSpecialBattleActivityDialog::OnInitScrollView(std::vector<InitViewStu>& views) {
  views.push_back(
      {.pos = {418, 33}, .size = {310, 163}, .pView = make<CCSpecialBattleActivityView>(rewardLines), .nTag = kLogTag});
}

void CCSpecialBattleActivityDialog::OnTick() {
  const i64 left = countdownLabel ? board_->content().end - now() : 0;
  if (left > 0) countdownLabel->setText(gameText("dialog.specialBattle.text12") + CCDataUitls::getTimeDayStr(left));
}

void CCSpecialBattleActivityDialog::addRewardInfo(const std::string& line) {
  constexpr size_t kMostLines = 10;
  rewardLines.push_back(line);
  if (rewardLines.size() > kMostLines) rewardLines.pop_front();
  RefreshView(kLogTag);
}

static const Door kDoor = door<CCSpecialBattleActivityDialog>("CCSpecialBattleActivityDialog");

}  // namespace activity
