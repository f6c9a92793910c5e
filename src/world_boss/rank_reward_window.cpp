#include "config/lookups/contest_lookups.h"
#include "config/lookups/reward_lookups.h"
#include "protocol/world_boss.h"
#include "state/globel_value.h"
#include "ui/dialog/dialog_template.h"
#include "ui/items/item_cells.h"
#include "ui/kit/kit.h"

namespace world_boss {

// What the player's rank earns him.
class WorldBossRwardLayer : public CCDialogUiExt<WorldBossRwardLayer> {
 public:
  void OnInit() override {
    const XmlRecords rewards =
        ContestLookups::getWorldBossRewardByIdent(GlobelValue::s_crossServerWorldBossRankInfo.ownRank);
    panel_ = picture(this, "UI/a/a498.png", kScreenCentre);
    const float middle = panel_->width() / 2;
    picture(panel_, rewards.empty() ? "d778_3.png" : "d778_1.png", {middle, panel_->height()});
    button(addMenuTo(panel_, 524),
           {.looks = "c68", .text = "world.boss.battle.text22", .at = {middle, 60}, .size = 20, .colour = kWhite},
           {this, &WorldBossRwardLayer::menuCallBack});
    label(panel_, "world.boss.battle.text23", {middle, 20}, 14, {32, 239, 76});
    if (rewards.empty()) return;
    addHeadlines();
    addRewards(rewards);
  }

  void menuCallBack() { Close(); }

 private:
  void addHeadlines() {
    const auto& ranks = GlobelValue::s_crossServerWorldBossRankInfo;
    const Vec centre = panel_->contentSize().centre();
    labelRow(panel_,
             {{"world.boss.battle.text31"},
              {ContestLookups::getWorldBossNameByIdent(1), kRed},
              {"world.boss.battle.text32"},
              {std::to_string(ranks.ownDamage), {205, 140, 77}},
              {"world.boss.battle.text33"}},
             centre + Vec{0, 120}, 18);
    labelRow(panel_,
             {{"world.boss.battle.text34"},
              {gameText("world.boss.battle.text36") + std::to_string(ranks.ownRank), {156, 159, 42}}},
             centre + Vec{0, 90}, 18);
    textBlock(panel_, "world.boss.battle.text35", centre + Vec{0, 60}, 18, {241, 242, 162}, {400, 200});
  }

  void addRewards(const XmlRecords& rewards) {
    std::map<std::pair<int, int>, int> groups;
    for (XmlRecord each : rewards) ++groups[{each.integer("costType"), each.integer("value")}];
    float x = 290 - 45.f * groups.size();
    for (const auto& [kind, count] : groups) {
      Sprite* frame = picture(panel_, "UI/a/a554.png", {std::exchange(x, x + 90), 170});
      frame->setScale(0.8f);
      const auto reward = RewardLookups::getRewardIconPathAndNameAndCount(kind.first, kind.second);
      if (reward.size() < 2) continue;
      frame->add(iconOf(reward[0]), frame->contentSize().centre())->stretchTo({64, 64});
      label(frame, reward[1] + "*" + std::to_string(count), {frame->width() / 2, -10}, 16, {255, 250, 207});
    }
  }

  Sprite* panel_ = nullptr;
};

static const Door kDoor = door<WorldBossRwardLayer>("WorldBossRwardLayer");

}  // namespace world_boss
