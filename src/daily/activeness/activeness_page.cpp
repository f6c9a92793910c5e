#include "config/lookups/store_lookups.h"
#include "config/xml_config.h"
#include "daily/activeness/activeness.h"
#include "daily/activeness/check_in.h"
#include "daily/parts.h"
#include "platform/clock.h"
#include "protocol/requests/tasks.h"
#include "protocol/tasks.h"
#include "state/player.h"
#include "ui/entries/shortcuts.h"
#include "ui/kit/animations.h"
#include "ui/kit/countdown.h"
#include "ui/kit/list.h"

using namespace Protocol;

namespace daily {
namespace {

constexpr u32 kTaskPaid = Packet_S2C_VitalityRewardGet::kId;
constexpr int kUnlisted = 2, kRewardTaken = 255, kFullBar = 120, kRowHeight = 120, kPopUpZ = 100;
constexpr int kStateTag = 111, kHelpTag = 11;
constexpr Size kTaskView{720, 260};
constexpr Colour kAmber{255, 204, 62};

const Files kFiles{{"UI/a/a221.png", "UI/a/a325.png", "UI/a/a393.png", "UI/a/a668_1.png", "UI/a/a668_2.png",
                    "UI/a/a832.png", "UI/a/a937.png", "UI/a/a938.png", "Image/qt197*", "Image/Horses/QT162*",
                    "Image/Anim/QT093QT094*"}};

bool isPaid(int box) { return boxReached(box) && boxTaken(box); }

Frames glow(const char* format) { return {format, 12, 2.4f}; }

// The function that a task's "go" opens; 0 for none.
int getTaskType(int ident) {
  constexpr int kFirstIdent = 2;
  constexpr int kFunctions[] = {7, 1, 2, 0, 10, 0, 6,  90, 5,  0,  3,  20, 43, 0,  72, 46, 45, 0, 82,
                                0, 0, 0, 0, 91, 0, 92, 83, 88, 28, 64, 42, 61, 63, 66, 62, 65, 0, 28};
  return ident >= kFirstIdent && ident < kFirstIdent + int(std::size(kFunctions)) ? kFunctions[ident - kFirstIdent] : 0;
}

Standing standingOf(XmlRecord task) {
  if (doneCount(task) == kRewardTaken) return Standing::Taken;
  return doneCount(task) >= task.integer("total") ? Standing::Ready : Standing::InProgress;
}

bool isLocked(XmlRecord task) { return player::cityLevel() < task.integer("needlevel"); }

std::vector<XmlRecord> getVitalityItems() {
  const XmlRecords tasks = config::table(XML_NAME::Liveness).section("ItemList", "LivenessTask");
  return sortedByStanding(tasks.whereIf([](XmlRecord task) { return task.integer("type") != kUnlisted; }), standingOf);
}

i64 secondsToMidnight() {
  const std::tm time = clocks::local(now());
  return 86400 - (time.tm_hour * 3600 + time.tm_min * 60 + time.tm_sec);
}

// Explains activeness, until the next touch.
class CCDialyActiveIntroLayer : public ModalLayer {
 public:
  CCDialyActiveIntroLayer() : ModalLayer({.close = nullptr}) {
    add(make<ColourLayer>(kBlack, 180, Size{500, 200}), {150, 140});
    textBlock(this, "dailyactive.text13", kScreenCentre, 18, kWhite, {480});
  }

  bool onTouchBegan(const Touch&) override {
    removeFromParent();
    return true;
  }
};

// The day's activeness: its tasks, the boxes that their points open, and the check-in.
class CCDailyActiveLayer : public ModalLayer {
  using Self = CCDailyActiveLayer;

 public:
  CCDailyActiveLayer() { withFiles(this, kFiles, &Self::loadRes); }

  void loadRes(bool ok, int) {
    if (loaded(this, ok)) InitUI();
  }

  void InitUI() {
    static constexpr Piece kLayout[] = {
        picture("UI/a/a393.png", {400, 245}).scaled(0.98f, 0.92f),
        label("dailyactive.text1", {400, 473}, 20, {254, 254, 154}, kTop),
        label("dailyactive.text3", {100, 30}, 16),
        label("dailyactive.text4", {600, 30}, 16),
        button("c318", "dialog.achievement.oneKeyGet", {724, 33}, calls<&Self::OneKeyRewardCallBack>)
            .font(18, {255, 247, 28}),
    };
    for (const char* sheet : {"qt197", "Horses/QT162", "Anim/QT093QT094"}) sheets_.load(strf("Image/%s.plist", sheet));
    addFrame({.back = "UI/a/a325.png", .closeInset = 20});
    addPieces(this, kLayout, {.menu = menu});
    addPoints();
    addBoxes();
    addCheckIn();
    addHelpLink();
    countdown(label(this, {}, {220, 30}, 16), secondsToMidnight);
    MenuItem* choice = button(menu, {"c206_3.png", {}, {500, 30}}, {this, &Self::DoubleCallBack});
    picture(choice, "d603.png", choice->contentSize().centre())->showWhile({this, [] { return doubleRewardChosen(); }});
    taskView_ = add(make<CCScrollViewFix>(kTaskView), {50, 55});
    taskView_->setDirection(ScrollView::kVertical);
    taskMenu_ = listMenu(taskView_);

    watchAnswers(this, {kActivenessTold, kTaskPaid}, &Self::waitVitalityInfo);
    loadState();
    Packet_C2S_LoadNewDayTask().send();
  }

  void waitVitalityInfo(float) {
    switch (take(this, {kActivenessTold, kTaskPaid}, {.any = true})) {
      case kActivenessTold:
        RefreshInfo();
        RefreshTasks();
        break;
      case kTaskPaid: loadState(); break;
    }
  }

  void RefreshInfo() {
    points_->setText(std::to_string(activeness().vitality));
    fill_->setScaleX(std::min(float(activeness().vitality) / kFullBar, 1.f));
    for (Node* box : boxes_->children()) {
      const bool reached = boxReached(box->tag());
      box->child<Sprite>(kStateTag)->setFrameNamed(isPaid(box->tag()) ? "d633.png"
                                                   : reached          ? "d632.png"
                                                                      : "d632_1.png");
    }
  }

  // The rows keep their first order while the page is open.
  void RefreshTasks() {
    if (tasks_.empty()) {
      tasks_ = getVitalityItems();
      taskView_->setContentSize({kTaskView.width, std::max<float>(kRowHeight * tasks_.size(), kTaskView.height)});
      for (size_t row = 0; row < tasks_.size(); ++row) CreateSpriteTask(tasks_[row], row);
      taskView_->scrollToStart();
    }
    taskMenu_->removeAllChildren();
    for (size_t row = 0; row < tasks_.size(); ++row) CreateItemTask(tasks_[row], row);
  }

  void GoToCallBack(Object* sender) {
    MyFunctionOpen::sharedFunctionOpen()->OpenFunction(getTaskType(static_cast<Node*>(sender)->tag()));
    removeFromParent();
  }

  void GetRewardCallBack(Object* sender) {
    if (claimIsOut()) return;
    claimedByOneKey_.reset();  // a run that was refused would go on with this claim's answer
    lacksGoldForDoubleReward() ? toast("goldNotEnough") : claim(static_cast<Node*>(sender)->tag());
  }

  void ActiveBoxCallBack(Object* sender) {
    const int box = static_cast<Node*>(sender)->tag();
    if (claimIsOut() || boxTaken(box) || !boxReached(box)) return;
    takeBox(box);
    RefreshInfo();
    ShowReward(StoreLookups::getVitalityScoreReward(box).text("rewards"));
  }

  void OneKeyRewardCallBack() {
    if (claimIsOut()) return;
    claimedByOneKey_.emplace();
    claimNext();
  }

  void CheckinCallBack() { showOnScene(make<CCDailyCheckinLayer>(), kPopUpZ); }
  void ItemHelpCallBack() { runningScene()->addChild(make<CCDialyActiveIntroLayer>(), kPopUpZ, kHelpTag); }
  void DoubleCallBack() { Packet_C2S_TaskSelectDoubleReward().send(); }

  bool onTouchBegan(const Touch& touch) override {
    if (!checkIn_) return true;
    const Rect inner{30, 30, checkIn_->width() - 70, checkIn_->height() - 70};
    if (inner.contains(checkIn_->fromWorld(touch.location)) && !claimIsOut()) CheckinCallBack();
    for (const Node* box : boxes_->children()) {
      if (box->containsWorldPoint(touch.location))
        DisplayReward(StoreLookups::getVitalityScoreReward(box->tag()).text("rewards"));
    }
    return true;
  }

  void onTouchEnded(const Touch&) override { hideReward(); }
  void onTouchCancelled(const Touch&) override { hideReward(); }

 private:
  void addPoints() {
    Sprite* panel = picture(this, "UI/a/a938.png", {30, 450}, kTopLeft);
    picture(panel, "d1108.png", panel->contentSize().centre() + Vec{0, 18});
    points_ = label(panel, "0", panel->contentSize().centre() - Vec{0, 18}, 20, kAmber);
    Sprite* bar = picture(this, "b55_1.png", {400, 450 - panel->height() / 2});
    fill_ = picture(bar, "b55_2.png", {3, bar->height() / 2}, kLeft);
    fill_->setScaleX(0);
  }

  // Their menu lets the touch go on to the page, which shows what a box holds.
  void addBoxes() {
    constexpr const char* kFrames[kPointBoxes] = {"d635.png", "d634.png", "d637.png",
                                                  "d638.png", "d636.png", "d636.png"};
    boxes_ = addMenuTo<MyMenu>(this, 255);
    for (int i = 0; i < kPointBoxes; ++i) {
      MenuItem* box = button(boxes_, {kFrames[i], {}, {220 + 75 * i, 385}, i + 1}, {this, &Self::ActiveBoxCallBack});
      box->setScale(0.8f);
      const Vec middle = box->contentSize().centre();
      box->add(spriteOf("d632_1.png"), middle, 1, kStateTag);
      box->add(spriteOf("d470.png"), middle, 2)->showWhile({this, [i] { return isPaid(i + 1); }});
      label(box, StoreLookups::getVitalityScoreReward(i + 1).text("credit"), {middle.x, 0}, 18, kWhite, kTop);
      Sprite* shine = playForever(box, glow("QT162_%04d.png"), middle, 3);
      shine->setScaleXY(0.85f, 2);
      shine->showWhile({this, [i] { return boxReached(i + 1) && !isPaid(i + 1); }});
    }
  }

  void addCheckIn() {
    checkIn_ = picture(this, "c400_1.png", {710, 380});
    Sprite* shine = playForever(checkIn_, glow("QT197_%04d.png"), {67, 88});
    shine->setScale(0.62f);
    shine->showWhile({this, [] { return activeness().canCheckIn == 1; }});
  }

  void addHelpLink() {
    auto* link = make<LabelItem>(labelOf("dailyactive.text2", 14, kAmber), TapCallback{this, &Self::ItemHelpCallBack});
    menu->add(link, {30 + link->width() / 2, 330});
    label(link, std::string("__________________"), link->contentSize().centre(), 14, kAmber);
  }

  float bottomOf(int row) const { return taskView_->contentSize().height - kRowHeight * (row + 1); }

  void CreateSpriteTask(XmlRecord task, int index) {
    Sprite* row = picture(taskView_, "UI/a/a668_1.png", {0, bottomOf(index)}, kBottomLeft);
    const Vec icon{70, row->height() / 2};
    picture(row, "UI/a/a221.png", icon);
    fittedIcon(row, "Image/TaskIcon/" + task.text("icon"), 72, icon);
    label(row, task.text("name"), {130, 80}, 16, kWhite, kLeft);
    label(row, "(" + gameText("dailyactive.text5") + "+" + task.text("credit") + ")", {250, 80}, 16, {98, 245, 1});
    label(row, task.text("detail"), {130, 50}, 16, {255, 255, 176}, kLeft);
    label(row, "dailyactive.text6", {380, icon.y}, 16);
    for (int i = 0; XmlRecord reward : getVitalityRewards(task.integer("rewards"))) {
      row->add(rewardCell(rowOf(reward), {48, 48}, {.name = false}), {450 + 50 * i++, icon.y});
    }
  }

  void CreateItemTask(XmlRecord task, int row) {
    const Vec at{600, bottomOf(row) + kRowHeight / 2};
    const Standing standing = standingOf(task);
    if (standing == Standing::Ready && !isLocked(task)) {
      MenuItem* item =
          button(taskMenu_, {"c235", "dailyactive.text7", at, task.ident()}, {this, &Self::GetRewardCallBack});
      playForever(item, glow("QT093_%04d.png"), item->contentSize().centre());
      return;
    }
    const bool taken = standing == Standing::Taken && !isLocked(task);
    MenuItem* item =
        button(taskMenu_, {kPlainLooks, taken ? "dailyactive.text9" : "dailyactive.text8", at, task.ident()},
               {this, &Self::GoToCallBack});
    item->setEnabled(!taken && !isLocked(task));
    if (isLocked(task)) {
      label(item, gameText("dailyactive.text14", task.integer("needlevel")), {item->width() / 2, 0}, 18, {255, 0, 0},
            kTop);
    }
  }

  // A claim lasts until the state that follows it has come: before that, the task still looks unclaimed, and what he
  // takes meanwhile would do so afterwards.
  bool claimIsOut() const { return claiming_ || loading_; }

  void claim(int ident) {
    if (!claimIsOut()) askThen(this, Packet_C2S_VitalityGetReward::of(ident), nullptr, {.busy = &claiming_});
  }

  void loadState() {
    auto goOn = [this] {
      if (claimedByOneKey_ && !claiming_) claimNext();
    };
    askThen(this, Packet_C2S_LoadVitality(), goOn, {.busy = &loading_});
  }

  // One key takes the tasks one by one, then the boxes and the check-in.
  void claimNext() {
    const auto next = std::find_if(tasks_.rbegin(), tasks_.rend(), [this](XmlRecord task) {
      return standingOf(task) == Standing::Ready && !isLocked(task) && !claimedByOneKey_->contains(task.ident());
    });
    if (next != tasks_.rend() && !lacksGoldForDoubleReward()) {
      claimedByOneKey_->insert(next->ident());
      return claim(next->ident());
    }
    if (next != tasks_.rend()) toast("goldNotEnough");
    claimedByOneKey_.reset();
    for (Node* box : boxes_->children()) ActiveBoxCallBack(box);
    if (activeness().canCheckIn != 1) return;
    if (!findNamed<CCDailyCheckinLayer>(CCDailyCheckinLayer::kName)) CheckinCallBack();
    findNamed<CCDailyCheckinLayer>(CCDailyCheckinLayer::kName)->CheckINCallBack();
  }

  Label* points_ = nullptr;
  Sprite *fill_ = nullptr, *checkIn_ = nullptr;
  Menu *boxes_ = nullptr, *taskMenu_ = nullptr;
  ScrollView* taskView_ = nullptr;
  std::vector<XmlRecord> tasks_;
  std::optional<std::set<int>> claimedByOneKey_;  // while one key is at work
  bool claiming_ = false, loading_ = false;
  Sheets sheets_;
};

const Door kDoor = door<CCDailyActiveLayer>("CCDailyActiveLayer");

}  // namespace
}  // namespace daily
