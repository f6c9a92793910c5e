#include "family/training/comment_card.h"

#include "family/school/school_looks.h"

namespace family {
namespace {

constexpr int kCardTag = 880705;
constexpr float kSeconds = 2;

// A remark on the training. The first goes by itself or at a touch, a second only at a touch.
class showConmentLayer : public ModalLayer {
 public:
  showConmentLayer(const Child& child, ChildComment first, std::optional<ChildComment> second)
      : ModalLayer({.back = "UI/a/a326.png", .close = nullptr}), name_(child.name), second_(std::move(second)) {
    setTag(kCardTag);
    frame_ = picture(background, "UI/a/a113.png", {80, 90});
    frame_->setScale(1.1f);
    text_ = textBlock(background, {}, {150, 140}, 16, kWhite, {310, 0, Align::Left}, kTopLeft, 100);
    if (first.portrait.empty()) first.portrait = childPortraitFile(child);
    say(first);
    scheduleOnce("closeSchedule", kSeconds, [this] { closeCallback(); });
  }

  void onTouchEnded(const Touch&) override { closeCallback(); }

 private:
  void say(ChildComment comment) {
    TextTools::replaceStr(comment.text, "XX", name_);
    text_->setText(comment.text);
    if (comment.portrait.empty()) return;
    frame_->removeAllChildren();
    schoolIcon(frame_, comment.portrait, frame_->contentSize().centre(), 0.8f);
  }

  void closeCallback() {
    unschedule("closeSchedule");
    second_ ? say(*std::exchange(second_, std::nullopt)) : removeFromParent();
  }

  const std::string name_;
  std::optional<ChildComment> second_;
  Sprite* frame_;
  Label* text_;
};

}  // namespace

void commentOnChild(const Child& child, ChildComment first, std::optional<ChildComment> second) {
  runningScene()->removeChildByTag(kCardTag);
  showOnScene(make<showConmentLayer>(child, std::move(first), std::move(second)), kSchoolZ);
}

}  // namespace family
