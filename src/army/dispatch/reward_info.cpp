/*
 * Shows the two kinds of reward for tasks of one quality, a material and a bonus, each as a
 * picture with a line of text beside it. The lines come from the records of taskRewards() and
 * share their heights with the pictures.
 */
#include "army/dispatch/task_pieces.h"
#include "state/player.h"
#include "ui/data_tools.h"
#include "ui/dialog/file_checked_dialog.h"

namespace army {
namespace {

constexpr Colour kInk{255, 255, 176};
constexpr float kMaterialY = 127, kBonusY = 43;

// Explains the rewards of the tasks of one quality.
class CDispatchRewardInfoLayer : public PBDialogBase {
 public:
  explicit CDispatchRewardInfoLayer(int quality) : quality_(quality) {
    withFiles(this, {{"UI/a/a1314_1.png", "Image/Material/JRBD_001.png", "Image/Material/JRBD_020.png"}},
              &PBDialogBase::resCheck);
  }

  void initUI() override {
    static constexpr Piece kLayout[] = {
        picture("Image/Material/JRBD_001.png", {45, kMaterialY}).scaled(0.6f),
        picture("Image/Material/JRBD_020.png", {45, kBonusY}).scaled(0.6f),
    };
    addBackGround("UI/a/a1314_1.png", true, true);
    if (m_pCloseItem) m_pCloseItem->setY(m_pCloseItem->position().y + 20);
    addPieces(m_pBackground, kLayout);
    const XmlRecords rewards = taskRewards(quality_);
    // With any other number of records the pictures stand without text.
    if (rewards.size() != 2) return;
    for (XmlRecord reward : rewards) {
      // The record's costType decides its line, so the order of the two records doesn't matter.
      if (reward.integer("costType") == kMaterialReward) addLine(materialText(reward), kMaterialY);
      if (reward.integer("costType") == kBonusReward) {
        // The rate is a fraction: 0.05 is shown as 5.
        addLine(gameText("MilitaryDispatch.reward2", reward.number("rate") * 100), kBonusY);
      }
    }
  }

 private:
  static std::string materialText(XmlRecord reward) {
    // A tenth of a percent for each level of the military office: level 25 gives 2.5.
    const std::string percent = strf("%.1f", player::buildingLevel(player::kMilitaryOffice) * 0.1);
    return CCDataTools::getMaterialName(reward.integer("value")) + "*" + reward.text("num") +
           gameText("MilitaryDispatch.reward1", percent);
  }

  void addLine(const std::string& text, float y) { label(m_pBackground, text, {90, y}, 16, kInk, kLeft); }

  int quality_;
};

const Door kDoor = door(
    "CDispatchRewardInfoLayer",
    [](const Open& o) -> Node* { return make<CDispatchRewardInfoLayer>(jsonInt(o.p, "quality")); },
    R"({"quality": 3})");

}  // namespace
}  // namespace army
