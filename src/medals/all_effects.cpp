#include "state/medal_data.h"
#include "ui/dialog/file_checked_dialog.h"
#include "ui/kit/kit.h"
#include "ui/widgets/scroll_views.h"

namespace medals {

// What the worn medals add up to: amounts on the left, rates on the right.
class MedalAllEffectInfoDialog : public PBDialogBase {
 public:
  MedalAllEffectInfoDialog() { initUI(); }

  void initUI() final {
    addBackGround("UI/a/a1009.png", false, false);
    if (m_pBackground) {
      Label* title = label(m_pBackground, "secondMedal.label.allinfo", {}, 14, kPaleYellow);
      title->setPosition({m_bgSize.width / 2, m_bgSize.height - title->height() / 2 - 2});
    }
    addColumn(false, {225, 130}, 80);
    addColumn(true, {415, 130}, 110);
  }

  bool onTouchBegan(const Touch& touch) override {
    if (!m_pBackground || !m_pBackground->containsWorldPoint(touch.location)) removeFromParent();
    return true;
  }

 private:
  void addColumn(bool rates, Vec at, float valueOffset) {
    constexpr Size kView{180, 200};
    constexpr float kLabelWidth = 140, kGap = 5;
    Node* rows = make<Node>();
    float height = 0;
    for (const MedalEffct& effect : MedalData::getAllMedalEquipAttr()) {
      if (effect.isRate() != rates) continue;
      const EffectInfo words = MedalData::worded(effect);
      Label* name = textBlock(rows, words.label, {}, 14, {254, 252, 226}, {kLabelWidth, 0, Align::Left});
      name->setPosition({kLabelWidth / 2, -height - name->height() / 2});
      textBlock(rows, words.value, name->position() + Vec{valueOffset, 0}, 14, {239, 145, 2}, {100, 0, Align::Left});
      height += name->height() + kGap;
    }
    height = std::max(height, kView.height);
    ScrollViewControl::scrollLayerCreate(this, kView, {kView.width, height}, at, ScrollView::kVertical)
        ->add(rows, {0, height});
  }
};

static const Door kDoor = door<MedalAllEffectInfoDialog>("MedalAllEffectInfoDialog");

}  // namespace medals
