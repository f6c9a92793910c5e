#include "army/office/elite_skill.h"
#include "army/office/force_card.h"
#include "army/office/orders.h"
#include "ui/dialog/file_checked_dialog.h"

namespace army {
namespace {

// A skill as it is and as it would be, side by side.
class MilitarySkillInfoLayer : public PBDialogBase {
 public:
  explicit MilitarySkillInfoLayer(EliteSkill skill) : skill_(skill) {
    withFiles(this, {{"UI/a/a1277.png"}}, &PBDialogBase::resCheck);
  }

  void initUI() override {
    addBackGround("UI/a/a1277.png", true, true);
    addTitle(gameText("MilitarySkill.lvup"), 16);
    columns_ = m_pBackground->add(make<Node>(), {});
    button(m_pMenu, {{"c47_1.png", "c47_2.png", "c47_3.png"}, "lvlup", {m_bgSize.width / 2, 35}},
           {this, [this] { order_.offer(skill_.soldierId, skill_.position); }})
        ->enableWhile({this, [this] { return skill_.mayRise(); }});
    notifications::observe(events::kEliteSkillRaised, {this, &MilitarySkillInfoLayer::refresh});
    refresh();
  }

 private:
  void refresh() {
    const int level = skill_.level();
    columns_->removeAllChildren();
    addColumn(0.25f, skill_.title(level), skill_.at(level).text("tooltip"));
    if (skill_.isTop(level)) {
      addColumn(0.75f, gameText("MilitarySkill.lvup.max"), "");
    } else {
      addColumn(0.75f, skill_.title(level + 1), skill_.at(level + 1).text("tooltip"));
    }
  }

  void addColumn(float share, const std::string& title, const std::string& effect) {
    const Vec at{m_bgSize.width * share, m_bgSize.height - 70};
    label(columns_, title, at, 18, kTitleYellow);
    textBlock(columns_, effect, at - Vec{0, 25}, 16, kParchment, {m_bgSize.width / 2 - 40, 0, Align::Left}, kTop);
  }

  EliteSkill skill_;
  Node* columns_ = nullptr;
  SkillLevelUpDioalog order_{this};
  ScreenName name_{"MilitarySkillInfoLayer", this};
};

const Door kDoor = door(
    "MilitarySkillInfoLayer", [](const Open& o) -> Node* { return make<MilitarySkillInfoLayer>(EliteSkill::of(o)); },
    EliteSkill::kExample);

}  // namespace
}  // namespace army
