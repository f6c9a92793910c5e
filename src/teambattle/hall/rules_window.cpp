#include "teambattle/hall/hall.h"

namespace teambattle {

// The text of the rules, which begins with what the own team and every rank would earn.
class CCMultiBattleInstructionView : public CCMultiBattleViewUi {
 public:
  void OnInit(float& extent, bool&) override {
    for (const Text& paragraph :
         {Text(rewardsText()), Text("multibattle.instruction.text3"), Text("multibattle.instruction.text4")}) {
      const Label* block =
          textBlock(m_pContentNode, paragraph, {30, 10 - extent}, 16, kWhite, {705, 0, Align::Left}, kTopLeft);
      extent += block->height() + 35;
    }
    extent -= 5;
  }

 private:
  static std::string rewardsText() {
    const Json::Value& team = CCMultiBattleDialog::known("signed_info");
    const i64 rank = jsonInt64(team, "team_rank");
    const ItemRangeStu own = rewardOfRank(rank);
    std::string text;
    if (rank > 0)
      text = gameText("multibattle.instruction.text2", jsonInt64(team, "team_score"), rank, own.ribbons,
                      own.achievement, own.leaderRibbons, own.leaderAchievement);
    const char* gap = "";
    for (const ItemRangeStu& range : rewardRanges()) {
      text += std::exchange(gap, "\n");
      text +=
          range.first == range.last
              ? gameText("multibattle.instruction.text5", range.first, range.ribbons, range.achievement)
              : gameText("multibattle.instruction.text6", range.first, range.last, range.ribbons, range.achievement);
    }
    return text;
  }
};

// The rules and rewards of the team battle.
class CCMultiBattleInstructionDialog : public CCMultiBattleDialogUi<CCMultiBattleInstructionDialog> {
 public:
  void OnInit() override {
    static constexpr Piece kButtons[] = {button("c272", "", {768, 423}).tagged(kCloseTag)};
    holdOpener();
    addPanelTitle(picture(this, "UI/a/a654.png", kScreenCentre), "multibattle.instruction.text1", 13);
    addButtons(kButtons);
  }

  void OnInitScrollView(std::vector<InitViewStu>& views) override {
    views.push_back({.pos = {40, 60}, .size = {725, 343}, .pView = make<CCMultiBattleInstructionView>()});
  }

  void OnClick(int tag) override {
    if (tag == kCloseTag) Close();
  }

 private:
  static constexpr int kCloseTag = 1;
};

static const Door kDoor = door<CCMultiBattleInstructionDialog>("CCMultiBattleInstructionDialog");

}  // namespace teambattle
