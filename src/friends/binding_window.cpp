/*
 * Shows a button for each microblog and keeps its picture and label in step with whether the phone
 * is bound. A check twice a second asks the Java side for the state of every platform; for one
 * that is newly bound it requests the reward, and a second poll reads the answer. The array
 * settled_ ties the two together: a platform leaves the first poll's concern once its entry is
 * true.
 */
#include "friends/platforms.h"
#include "net/web/game_http.h"
#include "state/globel_value.h"
#include "ui/kit/door_names.h"
#include "ui/kit/kit.h"

namespace friends {
namespace {

constexpr int kStateTag = 325;
constexpr Vec kToastAt{400, 350};

// Binds the microblogs. Each that is bound while it is open brings a reward.
class CCSharedWeiBoDialog : public ModalLayer {
 public:
  CCSharedWeiBoDialog()
      : ModalLayer({.back = "UI/a/a416_2.png", .title = "gameshared.text1", .titleAt = Vec{400, 423}}) {
    for (int i = 0; i < kPlatformCount; ++i) {
      // The index doubles as the button's tag, from which menuWeiboCallback finds the platform
      // again. The x positions come to 200, 400 and 600.
      buttons_[i] = button(menu, {kPlatforms[i].looks, {}, {200 + 200 * i, 260}, i},
                           {this, &CCSharedWeiBoDialog::menuWeiboCallback});
      label(buttons_[i], {}, {buttons_[i]->width() / 2, 0}, 20)->setTag(kStateTag);
      settled_[i] = kPlatforms[i].bound();
      showState(i, settled_[i]);
    }
    labelRow(this, {{"gameshared.text7", kGreen}, {"gameshared.text8", kYellow}, {"gameshared.text9", kGreen}},
             {400, 90}, 20);
    if (!allSettled()) schedule(&CCSharedWeiBoDialog::checkStatus, 0.5f);
  }

  void onEnter() override {
    logDebug("CCSharedWeiBoDialog::onEnter");
    ModalLayer::onEnter();
  }

  void onLeave() override {
    logDebug("CCSharedWeiBoDialog::onExit");
    ModalLayer::onLeave();
  }

  void menuWeiboCallback(Object* sender) {
    JavaTools::setInfo(kPlatforms[static_cast<Node*>(sender)->tag()].bind, "__");
  }

  void checkStatus(float) {
    for (int i = 0; i < kPlatformCount; ++i) {
      const bool bound = kPlatforms[i].bound();
      showState(i, bound);
      // The entry takes the request's own outcome, so a refusal leaves it false. If two platforms
      // become bound between checks, the first asks and the second stays unsettled until
      // waitRewardInfo has stopped.
      if (bound && !settled_[i]) settled_[i] = askForReward(kPlatforms[i]);
    }
    // This ends the watch for bindings only; the poll for the last reward may still be running.
    if (allSettled()) unschedule(&CCSharedWeiBoDialog::checkStatus);
  }

  void waitRewardInfo(float) {
    const std::string& outcome = CCGameHttp::bindRewardRes;
    if (outcome.empty()) return;
    unschedule(&CCSharedWeiBoDialog::waitRewardInfo);
    CCProgress::closeProgress();
    // "false" has a fixed text, while an outcome other than "true" and "false" is itself the
    // message to show.
    if (outcome != "true")
      return toast(outcome == "false" ? gameText("gameshared.text13") : outcome, kToastRed, kToastAt);
    CCNoticeLayer::sharedNoticeLayer()->showRoundMsg("gameshared.text10", "gameshared.text12",
                                                     gameText("gameshared.text11"), kToastGreen, kToastYellow,
                                                     kToastAt.x, kToastAt.y);
  }

  void menuCloseCallback(Object*) override {
    removeFromParent();
    // The exchange reads the flag and clears it in one step. Opened from the share window, which
    // sets it, this window closes without opening CCSysDialog; the next closing opens it again.
    if (!std::exchange(GlobelValue::isShareNodeWeibo, false)) openWindow("CCSysDialog"_door);
  }

 private:
  bool allSettled() const { return std::count(settled_.begin(), settled_.end(), false) == 0; }

  // False while another request runs or its result is unread; the next check tries again.
  bool askForReward(const Platform& platform) {
    if (isScheduled(&CCSharedWeiBoDialog::waitRewardInfo)) return false;
    if (!CCGameHttp::sharedGameHttp()->bindWeiboReward(platform.agent)) return false;
    CCProgress::openProgress();
    schedule(&CCSharedWeiBoDialog::waitRewardInfo);
    return true;
  }

  void showState(int index, bool bound) {
    SpriteItem* item = buttons_[index];
    // For looks "c257" this gives "c257_1.png" when bound and "c257_3.png" when not.
    item->setNormalImage(spriteOf(strf("%s_%d.png", kPlatforms[index].looks, bound ? 1 : 3)));
    auto* state = item->child<Label>(kStateTag);
    state->setText(gameText(bound ? "gameshared.text4" : "gameshared.text5"));
    state->setColour(bound ? kPaleYellow : Colour{179, 179, 179});
  }

  std::array<SpriteItem*, kPlatformCount> buttons_;
  std::array<bool, kPlatformCount> settled_;  // it was bound before, or its reward has been asked for
};

const Door kDoor = door<CCSharedWeiBoDialog>("CCSharedWeiBoDialog");

}  // namespace
}  // namespace friends
