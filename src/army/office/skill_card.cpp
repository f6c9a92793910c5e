#include "army/office/elite_skill.h"

namespace army {
namespace {

constexpr float kMargin = 10, kFontSize = 14;

// What a skill does at its present, next and top level. Any touch closes it, and goes on.
class CMilitarySkillShowInfoLayer : public Layer {
 public:
  explicit CMilitarySkillShowInfoLayer(EliteSkill skill) : skill_(skill) {
    fitToScreen(this);
    claimTouches(0, false);
    const Sprite* plate = spriteOf("UI/a/a906.png");
    const Rect middle{kMargin, kMargin, plate->width() - 2 * kMargin, plate->height() - 2 * kMargin};
    frame_ = add(make<NineSlice>(plate->frame(), middle), {600, 240});
    frame_->setAnchor(kCentre);
    content_ = frame_->add(make<Node>(), {});
    if (skill.force()) showSkillInfo();
  }

  bool onTouchBegan(const Touch&) override {
    removeFromParent();
    return false;
  }

 private:
  void showSkillInfo() {
    const int present = skill_.level();
    int top = present;
    while (!skill_.isTop(top)) ++top;
    addLine(skill_.title(present));
    addLine(skill_.at(present).text("tooltip"), true);
    if (top > present) addComingLevel(present + 1, true);
    if (top > present + 1) addComingLevel(top, false);
  }

  void addComingLevel(int level, bool isNext) {
    height_ += kMargin;
    const Label* title = addLine(skill_.title(level));
    if (isNext) {
      const Vec at = title->position() + Vec{title->width() + 20, 0};
      addLabel(labelOf("MilitarySkill.lvup.next", kFontSize, kRed), at, 0);
    }
    addLine(gameText("MilitarySkill.lvup.max.need", skill_.forceLevelFor(level)));
    addLine(skill_.at(level).text("tooltip"), true);
  }

  Label* addLine(const std::string& text, bool wrapped = false) {
    Label* line = labelOf(text, kFontSize, kWhite, {wrapped ? width_ : 0, 0, Align::Left});
    addLabel(line, {kMargin, -height_}, line->height());
    return line;
  }

  void addLabel(Label* line, Vec at, float height) {
    content_->add(line, at)->setAnchor(kTopLeft);
    width_ = std::max(width_, at.x + line->width() + kMargin);
    height_ += height;
    frame_->setContentSize({width_, height_ + kMargin});
    content_->setY(height_ + kMargin);
  }

  EliteSkill skill_;
  NineSlice* frame_;
  Node* content_;
  float width_ = 200, height_ = kMargin;
};

const Door kDoor = door(
    "CMilitarySkillShowInfoLayer",
    [](const Open& o) -> Node* { return make<CMilitarySkillShowInfoLayer>(EliteSkill::of(o)); }, EliteSkill::kExample);

}  // namespace
}  // namespace army
