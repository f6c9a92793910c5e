/*
 * Shows how far a child's awakening has come: an overall bar, seven rows of values and a list of
 * gained skills whose names give a tip when tapped. Everything is read once, in the constructor,
 * so the figures do not follow later changes. Progress and skills come from the global awakening
 * answer while the other values come from the child at the given index, so both have to belong to
 * the same child.
 */
#include "family/awakening/awakening_panel.h"
#include "ui/kit/figures.h"
#include "ui/kit/list.h"

namespace family {
namespace {

// The value most fills the bar completely. With whole set the figure loses its fraction, otherwise
// it is cut to tenths, which a growth bar needs as its full value is 3.2.
struct BarKind {
  const char* looks;
  float x;
  double most;
  bool whole;
};
constexpr BarKind kProgressBar{"b42", 255, 100, true}, kValueBar{"b43", 295, 103, true},
    kGrowthBar{"b45", 262, 3.2, false}, kBonusBar{"b43", 295, 35000, true};

// How far a child's awakening has come, and the skills that it has brought.
class CCAwakenProgressDialog : public ModalLayer {
 public:
  explicit CCAwakenProgressDialog(int childIndex) : ModalLayer({.back = "UI/a/a674.png", .close = nullptr}) {
    static constexpr Piece kLayout[] = {
        label("wifeandson.awaken.text12", {262, 375}, 20, kSchoolInk),
        label("wifeandson.awaken.text12", {380, 345}, 18, {250, 157, 47}).boxed(500, 20, Align::Left),
        label("wifeandson.awaken.text11", {260, 289}, 18, kSchoolInk),
        label("wifeandson.awaken.text10", {460, 347}, 18, kSchoolInk),
        schoolButton("c47", "wifeandson.awaken.text13", {227, 42}, calls<&ModalLayer::menuCloseCallback>, kSchoolInk),
    };
    addPieces(background, kLayout, {.owner = this});
    const Child child = childOrBlank(childIndex);
    Sprite* frame = picture(background, "UI/a/a113.png", {65, 300});
    schoolIcon(frame, childPortraitFile(child), frame->contentSize().centre(), 0.8f);

    // A progress of 450 gives 450 * 100 / 600 = 75. The cap at 100 is needed for the printed
    // figure, since createProcess caps only the bar's length.
    createProcess(kProgressBar, 323,
                  std::min(GlobelValue::generalSchoolAwakeInfo.progress * 100.0 / kFullAwakening, 100.0));
    const std::pair<BarKind, double> rows[] = {{kValueBar, child.leader},       {kGrowthBar, child.leaderIncrease},
                                               {kValueBar, child.strength},     {kGrowthBar, child.strengthIncrease},
                                               {kValueBar, child.intellect},    {kGrowthBar, child.intellectIncrease},
                                               {kBonusBar, child.awakenedBonus}};
    // The order of the rows is tied to the caption numbers 16 to 22. Row 2, for example, stands at
    // 263 - 58 = 205 and takes text18, so a moved row needs its text moved too.
    for (int i = 0; const auto& [kind, value] : rows) {
      const float y = 263 - 29 * i;
      label(background, gameText(strf("wifeandson.awaken.text%d", 16 + i++)), {120, y}, 16, kWhite, kLeft);
      createProcess(kind, y, value);
    }
    createSkillListByIndex();
  }

 private:
  void createProcess(const BarKind& kind, float y, double exact) {
    // The value is cut and not rounded, so a progress of 99.9 shows as 99 and does not look
    // complete too early.
    const double value = kind.whole ? std::trunc(exact) : cutToTenths(exact);
    Sprite* groove = picture(background, kind.looks + std::string("_1.png"), {kind.x, y}, kCentre, 2);
    // The anchor is close to the left edge, so scaling makes the bar grow to the right. A value of
    // 206 with a most of 103 gives a full bar, while the label still shows 206.
    picture(groove, kind.looks + std::string("_2.png"), {3, groove->height() / 2}, {0.012f, 0.5f})
        ->setScaleX(value > 0 ? std::min(value / kind.most, 1.0) : 0);
    figureLabel(groove, TextTools::doubleToString(value) + "/" + TextTools::doubleToString(kind.most),
                groove->contentSize().centre() - Vec{10, 0}, 1)
        ->setColour(kCream);
  }

  void skillCallback(int skillId) {
    // While a tip is showing, further taps are ignored, so tips do not pile up.
    if (!showsSkillTip(this)) flashSkillTip(this, skillId, {145, 250});
  }

  void createSkillListByIndex() {
    std::vector<int> skills;
    for (u32 id : GlobelValue::generalSchoolAwakeInfo.skills) {
      // Ids without a skill record are dropped here, before the count and the cell indices are
      // taken from the vector.
      if (CCDataTools::getSkillInfo(id)) skills.push_back(id);
    }
    // The skills are captured by value because the local vector ends with this method, while the
    // list may ask for cells later.
    const auto cell = [this, skills](int i) {
      const TapCallback tap{this, [this, id = skills[i]] { skillCallback(id); }};
      return schoolButton(nullptr, "c318", childSkillName(skills[i]), {}, tap);
    };
    list(this,
         {.pos = {530, 60}, .view = {120, 310}, .grid = {1, 0, 38, 60, 22}, .count = int(skills.size()), .cell = cell},
         2);
  }
};

const Door kDoor = door(
    "CCAwakenProgressDialog",
    [](const Open& open) -> Node* { return make<CCAwakenProgressDialog>(childIndexOf(open)); }, R"({"child": 1})");

}  // namespace
}  // namespace family
