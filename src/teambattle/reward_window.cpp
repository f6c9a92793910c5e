#include "teambattle/common.h"
#include "teambattle/dialog.h"

namespace teambattle {

// What the rank of the player's team has earned him.
class CCMultiBattleRewardDialog : public CCMultiBattleDialogUi<CCMultiBattleRewardDialog> {
 public:
  void OnInit() override {
    static constexpr Piece kButtons[] = {textButton("c232", "multibattle.reward3", {400, 140}, kCloseTag, kStraw)};
    m_pMaskLayer->setVisible(false);
    addPanelTitle(picture(this, "UI/a/a141.png", kScreenCentre), "multibattle.reward4", 20, kWhite);
    textBlock(this, rewardText(), {200, 270}, 16, kWhite, {400}, kTopLeft);
    addButtons(kButtons);
  }

  void OnClick(int tag) override {
    if (tag == kCloseTag) Close();
  }

 private:
  static constexpr int kCloseTag = 1;

  std::string rewardText() const {
    const int score = jsonInt(m_json, "score"), rank = jsonInt(m_json, "rank");
    const ItemRangeStu reward = rewardOfRank(rank);
    if (!jsonBool(m_json, "is_leader"))
      return gameText("multibattle.reward2", score, rank, reward.ribbons, reward.achievement);
    return gameText("multibattle.reward1", score, rank, reward.ribbons, reward.achievement, reward.leaderRibbons,
                    reward.leaderAchievement);
  }
};

static const Door kDoor =
    door<CCMultiBattleRewardDialog>("CCMultiBattleRewardDialog", R"({"is_leader": true, "rank": 3, "score": 120})");

}  // namespace teambattle
