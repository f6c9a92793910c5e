/*
 * Lets the player set up a run of automatic studies: a typed count, one of three modes and two
 * independent options. One table describes the tick boxes, and its tags double as the mode values.
 * Confirming checks the count and the mode, closes the window, raises the global one-key status
 * and hands the choices to the awakening panel that opened it, which then starts the run.
 */
#include "family/awakening/awakening_panel.h"
#include "ui/widgets/text_input.h"

namespace family {
namespace {

using Panel = CCAwakenDialog;
// Tags from 200 up are independent options and lower ones are modes. Both selectItemCallback and
// the caption colour split at kStudySkill, so a new option needs a tag of at least 200.
constexpr int kStudySkill = 200, kUnlockSpecial = 201;

struct Setting {
  int tag;
  const char* caption;
  float y;
};
constexpr Setting kSettings[] = {
    {Panel::kFirstSlot, "wifeandson.awaken.text56", 350},  {Panel::kBestOnly, "wifeandson.awaken.text47", 320},
    {Panel::kGoodOrBest, "wifeandson.awaken.text48", 290}, {kStudySkill, "wifeandson.awaken.text50", 235},
    {kUnlockSpecial, "wifeandson.awaken.text52", 180},
};

// How many studies a one-key awakening makes, and which.
class OneKeyTrainAwakeLayer : public ModalLayer {
 public:
  explicit OneKeyTrainAwakeLayer(Panel* panel)
      : ModalLayer({.back = "UI/a/a378.png", .close = nullptr}), panel_(panel) {
    static constexpr Piece kLayout[] = {
        label("wifeandson.awaken.text46", {25, 375}, 20, {244, 231, 129}, kLeft),
        label("wifeandson.awaken.text49", {25, 260}, 20, {255, 102, 0}, kLeft),
        label("wifeandson.awaken.text51", {25, 205}, 20, {255, 102, 0}, kLeft),
        label("wifeandson.awaken.text53", {23, 140}, 20, kWhite, kLeft),
        schoolButton("c47", "wifeandson.awaken.text54", {100, 35}, calls<&OneKeyTrainAwakeLayer::sureCallback>,
                     kSchoolInk),
        schoolButton("c47", "wifeandson.awaken.text55", {240, 35}, calls<&ModalLayer::menuCloseCallback>, kSchoolInk),
    };
    boxes_ = addPieces(background, kLayout, {.owner = this});
    for (const Setting& each : kSettings) {
      const TapCallback tap{this, [this, tag = each.tag] { selectItemCallback(tag); }};
      TickBox* box = boxes_->add(make<TickBox>(false, tap), {40, each.y}, 0, each.tag);
      box->setScale(0.7f);
      label(box, each.caption, {50, box->height() / 2}, 23, each.tag < kStudySkill ? kWhite : kYellow, kLeft);
    }
    const Vec at = picture(background, "UI/a/a618.png", {background->width() / 2, 100})->position();
    count_ = background->add(make<TextFieldTTFDefaultTest>(), {}, 1);
    // The rectangle starts 150 left of and 15 below the picture's centre and measures 300 by 30,
    // so it is centred on the picture.
    count_->place(at, kCentre, {at - Vec{150, 15}, {300, 30}});
    count_->setIsOnlyNum(true);
    count_->setTextCount(10);
    count_->field()->setColour({198, 195, 117});
  }

 private:
  bool ticked(int tag) const { return boxes_->child<TickBox>(tag)->ticked(); }

  void selectItemCallback(int tag) {
    // An option is left as its box shows it; only the modes exclude one another.
    if (tag >= kStudySkill) return;
    mode_ = tag;
    // Setting every mode box, the tapped one included, means that a second tap on the chosen mode
    // leaves it ticked instead of leaving none.
    for (int each : {Panel::kFirstSlot, Panel::kBestOnly, Panel::kGoodOrBest})
      boxes_->child<TickBox>(each)->setTicked(each == tag);
  }

  void sureCallback() {
    if (count_->number() < 1) return toast("wifeandson.awaken.text57");
    // No mode is preset, so the player has to tap one before a run can start.
    if (!mode_) return toast("wifeandson.awaken.text58");
    removeFromParent();
    // The panel is null if it has gone or if something else opened this window; then the global
    // status stays untouched.
    if (!panel_) return;
    // Raised before the run begins, because the special event window reads it to decide whether
    // its pages turn by themselves.
    GlobelValue::oneKeyTrainStatus = 1;
    CNoTouchProgress::openProgress();
    panel_->setAutoAwakenInfo(count_->number(), *mode_, ticked(kUnlockSpecial), ticked(kStudySkill));
    panel_->beginAutoAwaken();
  }

  Weak<Panel> panel_;
  Menu* boxes_;
  TextFieldTTFDefaultTest* count_;
  std::optional<int> mode_;
};

const Door kDoor = door("OneKeyTrainAwakeLayer", [](const Open& open) -> Node* {
  return make<OneKeyTrainAwakeLayer>(dynamic_cast<Panel*>(open.opener));
});

}  // namespace
}  // namespace family
