/*
 * Shows which bonuses one skin gives a general and what his skins give together, in a box that
 * closes at the first touch. The door takes both ids from JSON, and initUI gathers two lists of
 * Bonus: the skin's from its config record, the sums from s_extraGeneralSkinList. addSection then
 * draws each list as one centred line below its heading. No packet is sent here, so the sums are
 * those already held when initUI runs.
 */
#include "config/lookups/child_lookups.h"
#include "state/general_data.h"
#include "ui/dialog/file_checked_dialog.h"
#include "ui/kit/kit.h"

namespace generals {
namespace {

constexpr int kGap = 5;
constexpr Colour kNameInk{242, 245, 218}, kValueInk{237, 117, 22};

struct Bonus {
  int effect;
  std::string value;
};

// What one skin adds, and what all of a general's skins add together. Any touch closes it.
class GeneralSkinAddEffectDialog : public PBDialogBase {
 public:
  GeneralSkinAddEffectDialog(int generalId, int skinId) : m_generalId(generalId), m_skinId(skinId) {
    addDownloadFiles();
  }

  void addDownloadFiles() final {
    withFiles(this, {{"UI/a/a928.png", "UI/a/a935.png", "UI/a/a956_1.png"}}, &PBDialogBase::resCheck);
  }
  void initUI() override;
  bool onTouchBegan(const Touch&) override {
    removeFromParent();
    return true;
  }

 private:
  void addSection(const char* title, float titleY, const std::vector<Bonus>& bonuses, float rowY);

  int m_generalId, m_skinId;
};

const Door kDoor = door(
    "GeneralSkinAddEffectDialog",
    [](const Open& o) -> Node* {
      return make<GeneralSkinAddEffectDialog>(jsonInt(o.p, "generalId"), jsonInt(o.p, "skinId"));
    },
    R"({"generalId": 1, "skinId": 2})");

void GeneralSkinAddEffectDialog::initUI() {
  addBlackBg();
  addBackGround("UI/a/a956_1.png", false, false);
  const float middle = m_bgSize.width / 2;
  picture(m_pBackground, "d1426.png", {middle, m_bgSize.height + 5}, {0.5f, 0});
  picture(m_pBackground, "d1105.png", {middle, -40});

  std::vector<Bonus> ofSkin, ofAll;
  for (XmlRecord effect : GeneralData::getGeneralSkinInfo(m_skinId).children("Effect"))
    ofSkin.push_back({effect.ident(), effect.text("value")});
  const auto& told = GeneralData::s_extraGeneralSkinList;
  // A general with no entry gets an empty second list: the heading is still drawn, with nothing
  // below it.
  if (const auto sums = told.find(m_generalId); sums != told.end()) {
    for (const auto& sum : sums->second.effects)
      ofAll.push_back({int(sum.effectType), std::to_string(sum.effectValue)});
  }
  addSection("collected.general.addProperty", 140, ofSkin, 95);
  addSection("collected.general.addAllProperty", 60, ofAll, 25);
}

void GeneralSkinAddEffectDialog::addSection(const char* title, float titleY, const std::vector<Bonus>& bonuses,
                                            float rowY) {
  const float middle = m_bgSize.width / 2;
  picture(m_pBackground, "UI/a/a928.png", {middle, titleY});
  label(m_pBackground, title, {middle, titleY}, 16);
  Node* row = make<Node>();
  // The widths add up while the row is filled from its left end, as the row can only be centred
  // once its length is known. With a name 60 wide, a value 30 wide and the gap of 5, x ends at 95
  // and the row starts 47 left of the middle.
  int x = 0;
  for (const Bonus& bonus : bonuses) {
    x += label(row, ChildLookups::getEffectNameById(bonus.effect), {x, 0}, 16, kNameInk, kLeft)->width();
    x += label(row, "+" + bonus.value, {x, 0}, 16, kValueInk, kLeft)->width() + kGap;
  }
  m_pBackground->add(row, {middle - x / 2, rowY});
}

}  // namespace
}  // namespace generals
