/*
 * Tells a special event page by page and then shows its result. The constructor gathers the
 * event's own pages and, if there is an entry for the child's temperament, a last page with the
 * child's portrait. A tap turns the page, and during a one-key run a timer does so too. After the
 * last page finish plays an effect, and animationEnd shows the gain, closes the window and lets
 * the awakening panel go on.
 */
#include "family/awakening/awakening_panel.h"
#include "ui/kit/animations.h"

namespace family {
namespace {

constexpr const char* kEffects[] = {"QT140_00%02d.png", "QT139_00%02d.png", "QT138_00%02d.png"};  // by rate
constexpr float kOneKeyPageSeconds = 0.4f;

// What befell the child during a study, a page a tap.
class CCAwakenSpecialEvtDilog : public ModalLayer {
 public:
  CCAwakenSpecialEvtDilog(int eventId, const Child& child, CCAwakenDialog* owner)
      : ModalLayer({.back = "UI/a/a311.png", .close = nullptr}), owner_(owner) {
    const XmlRecord event = CCDataTools::getSpecialEvtInfoById(eventId);
    frame_ = picture(background, "UI/a/a168.png", {90, 120});
    frame_->setScale(1.2f);
    textBlock(background, "<" + event.text("name") + ">", {420, 180}, 20, {255, 226, 151}, {500, 20, Align::Left});
    text_ = textBlock(background, {}, {370, 120}, 18, kWhite, {400, 200, Align::Left});
    for (XmlRecord page : event.children("Content"))
      pages_.push_back({"Image/ChildTrain/xl049.jpg", page.text("content")});
    result_ = event.children("Type").find("type", child.temperamentId);
    if (result_) pages_.push_back({childPortraitFile(child), result_.text("content")});
    // Without pages turnPage would go straight to finish and could remove the window while it is
    // still being constructed, so that turn is left to the scheduler.
    pages_.empty() ? scheduleOnce("autoShow", 0, [this] { turnPage(); }) : turnPage();
  }

  void onTouchEnded(const Touch&) override { turnPage(); }

 private:
  struct Page {
    std::string picture, text;
  };

  void turnPage() {
    if (shown_ >= pages_.size()) return finish();
    const Page& page = pages_[shown_++];
    frame_->removeAllChildren();
    schoolIcon(frame_, page.picture, frame_->contentSize().centre(), 0.8f);
    text_->setText(page.text);
    // The timer is also set on the last page, so a one-key run reaches finish without a tap 0.4
    // seconds later.
    if (GlobelValue::oneKeyTrainStatus == 1) scheduleOnce("autoShow", kOneKeyPageSeconds, [this] { turnPage(); });
  }

  void finish() {
    // Taps can still arrive while the effect plays. Only the first call passes, so the effect
    // starts once and the panel is told once.
    if (std::exchange(finishing_, true)) return;
    // Rate 1 is index 0. A rate of 0, which becomes -1, wraps to a huge size_t, so the single
    // comparison below turns away both 0 and rates above 3 and skips the effect.
    const size_t effect = result_.integer("rate") - 1;
    if (effect >= std::size(kEffects)) return animationEnd();
    playOnce(frame_, {kEffects[effect], 15, 0.75f}, {200, 200}, 2, {this, [this] { animationEnd(); }});
  }

  void animationEnd() {
    if (result_) toast(gameText("wifeandson.awaken.text35", "+" + result_.text("maxValue")), kToastGreen);
    removeFromParent();
    // The panel is held weakly and may have closed before the story ended; otherwise this call
    // carries its study on.
    if (owner_) owner_->waitstudyCallBackExt();
  }

  Weak<CCAwakenDialog> owner_;
  Sprite* frame_;
  Label* text_;
  std::vector<Page> pages_;
  XmlRecord result_;
  size_t shown_ = 0;
  bool finishing_ = false;
};

const Door kDoor = door(
    "CCAwakenSpecialEvtDilog",
    [](const Open& open) -> Node* {
      return make<CCAwakenSpecialEvtDilog>(jsonInt(open.p, "event"), childOrBlank(childIndexOf(open)),
                                           dynamic_cast<CCAwakenDialog*>(open.opener));
    },
    R"({"child": 1, "event": 1})");

}  // namespace
}  // namespace family
