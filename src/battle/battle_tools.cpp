#include "battle/battle_tools.h"

#include "engine/audio.h"
#include "ui/kit/kit.h"

namespace battle {
namespace {

constexpr int kReportWaitZ = 1004;
constexpr int kMostFrames = 200;  // whatever a table claims
constexpr int kRecordsAFrame = 200;
constexpr char kGateTimer[] = "next records";

// Gives the back key a meaning on a scene that has nothing to show yet.
class WayOut : public Node {
 public:
  WayOut() { setBackKeyEnabled(true); }
  void onBackKey() override { leaveReplay(this); }
};

}  // namespace

BattleMusic::BattleMusic() : former_(audio::currentMusic()) { audio::playMusic(kBattleMusic, true); }

BattleMusic::~BattleMusic() {
  if (former_ == kBattleMusic || audio::currentMusic() != kBattleMusic) return;
  former_.empty() ? audio::stopMusic() : audio::playMusic(former_, true);
}

void leaveReplay(Node* inScene) {
  Scene* next = director().nextScene();
  if (next && (next == inScene || next == inScene->ancestor<Scene>())) goBack();
}

void showReportWait(Node* scene) {
  auto* progress = make<CCProgress>();
  progress->setText("battle.download");
  scene->addChild(progress, kReportWaitZ, kReportWaitTag);
  scene->addChild(make<WayOut>());  // outlasts the wheel, which gives up by itself
}

void closeReportWait(Node* scene) {
  scene->removeChildByTag(kReportWaitTag);
  if (auto* wayOut = scene->child<WayOut>()) wayOut->removeFromParent();
}

void showReportFailure(Node* scene, TapCallback exit) {
  auto* screen = make<Layer>();
  fitToScreen(screen);
  label(screen, "battle.download.error", kScreenCentre, 20);
  button(addMenuTo<Menu>(screen), {"c47", "battle.menuitem.exit", {400, 180}}, std::move(exit));
  screen->addChild(make<WayOut>());
  scene->addChild(screen, 0, kReportWaitTag);
}

SoldierSteps soldierSteps(i64 maxSoldiers) {
  SoldierSteps steps;
  for (int k = 0; k < kFiguresOfATroop; ++k) steps[k] = k * (maxSoldiers / kFiguresOfATroop);
  return steps;
}

int showSoldierFigures(Node* troop, i64 soldiers, const SoldierSteps& steps) {
  constexpr int kLongestStanding[kFiguresOfATroop] = {4, 3, 1, 7, 5, 6, 0, 8, 2};
  const int standing = std::count_if(steps.begin(), steps.end(), [=](i64 step) { return soldiers > step; });
  for (int k = 0; k < kFiguresOfATroop; ++k) {
    if (Node* figure = troop->childByTag(kLongestStanding[k])) figure->setVisible(k < standing);
  }
  return standing;
}

Animation* frameAnimation(const std::string& name, int count, const char* format) {
  auto* animation = make<Animation>();
  for (int number = 1; number <= std::min(count, kMostFrames); ++number) {
    if (SpriteFrame* frame = frames::find(strf(format, name.c_str(), number))) animation->frames.push_back(frame);
  }
  return animation;
}

Action playOver(float seconds, Animation* animation) {
  return animation && !animation->frames.empty() ? act::animateOver(seconds, animation) : act::delay(seconds);
}

Node* showRisingNumber(Node* parent, const RisingNumber& number, int z) {
  Label* shown = label(parent, number.text, number.from, number.size, number.colour, kCentre, z);
  shown->setScale(1.5f);
  shown->runAction(act::sequence({act::scaleTo(number.shrinkSeconds, 1), act::moveTo(number.riseSeconds, number.to),
                                  act::hide(), number.whenOver ? act::call(number.whenOver) : act::remove()}));
  return shown;
}

Action RecordGate::ifCurrent(std::function<void()> then) {
  return act::call({owner_, [this, record = record_, then = std::move(then)] {
                      if (record == record_) then();
                    }});
}

void RecordGate::pass() {
  ++record_;
  due_ = true;
  if (showing_) return;
  showing_ = true;
  for (int shown = 0; due_ && shown < kRecordsAFrame; ++shown) {
    due_ = false;
    showNext_();
  }
  showing_ = false;
  if (due_) owner_->scheduleOnce(kGateTimer, 0, [this] { pass(); });
}

void RecordGate::cancel() {
  ++record_;
  due_ = false;
  owner_->unschedule(kGateTimer);
}

}  // namespace battle
