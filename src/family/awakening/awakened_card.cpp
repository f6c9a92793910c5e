#include "family/school/child_panel.h"
#include "family/school/school_looks.h"
#include "protocol/requests/family.h"

namespace family {
namespace {

std::string roundedGrowth(double value) { return TextTools::doubleToString(std::floor(value * 10 + 0.5) / 10); }

// The card of a child that has awakened or finished in its city, and has only its skill left to choose.
class CCAwakeShowAttDialog : public Layer {
 public:
  explicit CCAwakeShowAttDialog(int childIndex) : childIndex_(childIndex) {
    picture(this, "UI/a/a475.png", kSchoolPanelAt);
    Sprite* card = picture(this, "UI/a/a479.png", kSchoolPanelAt);
    const Child* child = childAt(childIndex);
    if (!child) return;
    addChildNumbers(card, *child, roundedGrowth);
    const TapCallback tap{this, &CCAwakeShowAttDialog::showSkillInfo};
    MenuItem* link = addMenuTo<MyMenu>(card, 10)->add(
        make<LabelItem>(labelOf("wifeandson.awaken.text37", 16, kGreen), tap), kChildSkillAt);
    // Until the answer the stored skills may be another child's.
    if (child->stage != ChildStage::kInCity)
      askThen(this, Protocol::Packet_C2S_GeneralSchoolAwakeInfo::of(child->slot, 0), nullptr, {.off = link});
  }

 private:
  void showSkillInfo() {
    openWindow("CCAwakeSkillListBack", forChild(childIndex_, kSchoolZ, ancestor<SchoolDialog>()));
  }

  const int childIndex_;
};

const Door kDoor = door(
    "CCAwakeShowAttDialog", [](const Open& open) -> Node* { return make<CCAwakeShowAttDialog>(childIndexOf(open)); },
    R"({"child": 1})");

}  // namespace
}  // namespace family
