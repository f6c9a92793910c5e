#include "config/cost_types.h"
#include "config/lookups/contest_lookups.h"
#include "config/lookups/reward_lookups.h"
#include "protocol/requests/cross_server.h"
#include "protocol/world_boss.h"
#include "state/for_player.h"
#include "state/globel_value.h"
#include "ui/dialog/dialog_template.h"
#include "ui/items/item_cells.h"
#include "ui/kit/kit.h"
#include "ui/kit/list.h"
#include "world_boss/achievements.h"

namespace world_boss {

namespace {

constexpr u32 kClaimAnswer = Protocol::Packet_S2C_CrossServerWorldBossAchieveReward::kId;
constexpr int kFirstClaimTag = 520;
constexpr float kRowHeight = 81;
constexpr Colour kLemon{252, 255, 83};

// The rewards for damage done to the boss.
class WorldBossAcheieveReward : public CCDialogUiExt<WorldBossAcheieveReward> {
 public:
  static inline ForPlayer<bool> sel_double;

  void OnInit() override {
    Sprite* panel = picture(this, "UI/a/a882.png", kScreenCentre);
    const auto [w, h] = panel->contentSize();
    picture(panel, "UI/a/a886.png", {100, 250});
    Sprite* title = picture(panel, "UI/a/a883.png", {w / 2 + 100, 290});
    label(title, "world.boss.battle.text46", title->contentSize().centre(), 16, {252, 251, 164});
    label(panel, "world.boss.battle.text45", {w / 2 + 180, h - 45}, 16, {252, 255, 85});
    label(panel, " :" + std::to_string(damageTotal()), {w / 2 + 245, h - 45}, 16, {252, 255, 85});
    Sprite* header = picture(panel, "UI/a/a884.png", {w / 2, h / 2 - 63});
    for (const auto& [key, x] : {std::pair{"world.boss.battle.text47", 75},
                                 {"world.boss.battle.text48", 280},
                                 {"world.boss.battle.text49", 540}}) {
      label(header, key, {x, header->height() - 14}, 16, {216, 213, 219});
    }

    Menu* menu = addMenuTo(panel, 1);
    button(menu, {.looks = "c272", .at = {w - 5, h - 5}}, {this, [this] { Close(); }});
    addDoubling(menu, {w - 200, 20});
    AddCmdIdObserver(kClaimAnswer, kStatusAnswer);
  }

  void OnInitScrollView(std::vector<InitViewStu>& views) override;

  bool OnCmdIdObserver(int id) override {
    if (id == kClaimAnswer) {
      tellClaim();
      Protocol::Packet_C2S_CrossServerWorldBossLoad().send();
    }
    Refresh();
    return true;
  }

 private:
  void addDoubling(Menu* menu, Vec at) {
    MenuItem* box = button(menu, {.looks = {"c206_3.png", "c206_4.png"}, .at = at},
                           {this, [this] { tick_->setVisible(sel_double = !sel_double); }});
    tick_ = picture(box, "d603.png", box->contentSize().centre(), kCentre, 1);
    tick_->setVisible(sel_double);
    label(box, "world.boss.battle.text69", {110, box->height() / 2}, 16, kLemon);
  }

  static void tellClaim() {
    const auto& claim = GlobelValue::s_crossServerWorldBossAchieveReward;
    const Achievement achievement{ContestLookups::getWorldBossAchieveRewadByIdent(claim.achievementId)};
    if (!achievement.record.has("ident")) return;
    toast("world.boss.battle.text68", kGoodNews);
    for (const auto& [type, amount] :
         {std::pair{cost_type::kSilver, achievement.coins()}, {cost_type::kGeneralSoul, achievement.souls()}}) {
      const auto reward = RewardLookups::getRewardIconPathAndNameAndCount(type, 1);
      if (reward.size() > 1) toast(reward[1] + "*" + std::to_string(claim.doubled ? 2 * amount : amount), kGoodNews);
    }
  }

  Sprite* tick_ = nullptr;
};

// Those still to be claimed come first.
class WorldBossAchieveRewardListView : public CCDialogViewUiExt {
 public:
  using CCDialogViewUiExt::OnInit;

  void OnInit(float& extent, bool&) override {
    std::vector<Achievement> achievements = Achievement::all();
    std::stable_partition(achievements.begin(), achievements.end(), [](const auto& each) { return !each.claimed(); });
    for (const Achievement& each : achievements) {
      fillRow(picture(m_pContentNode, "UI/a/a885.png", {376, -extent}), each);
      extent += kRowHeight;
    }
  }

  void OnClick(int tag) override {
    Protocol::Packet_C2S_WorldBossAchieveReward::of(tag - kFirstClaimTag, WorldBossAcheieveReward::sel_double).send();
  }

 private:
  void fillRow(Node* row, const Achievement& achievement) {
    const float y = row->height() / 2;
    label(row, gameText("world.boss.battle.text67", achievement.threshold()), {20, y}, 16, kLemon, kLeft);
    addAmount(row, {220, y}, "Image/jl002.jpg", achievement.coins());
    addAmount(row, {290, y}, "Image/meiri02.png", achievement.souls());
    const bool claimed = achievement.claimed();
    button(listMenu(row),
           {.looks = {"c281_1.png", "c281_2.png", "c281_3.png"},
            .text = claimed ? "world.boss.battle.text66" : "world.boss.battle.text57",
            .at = {540, y},
            .tag = kFirstClaimTag + achievement.record.ident(),
            .size = 16,
            .colour = kLemon},
           getHandler())
        ->setEnabled(!claimed && damageTotal() >= achievement.threshold());
  }

  static void addAmount(Node* row, Vec at, const char* icon, i64 amount) {
    Sprite* frame = picture(row, "UI/a/a887.png", at);
    frame->add(iconOf(icon), frame->contentSize().centre())->stretchTo({35, 35});
    label(frame, std::to_string(amount), {frame->width() / 2, 7}, 16);
  }
};

void WorldBossAcheieveReward::OnInitScrollView(std::vector<InitViewStu>& views) {
  views.push_back(
      {.bRestoreOffset = true, .pos = {90, 82}, .size = {620, 170}, .pView = make<WorldBossAchieveRewardListView>()});
}

const Door kDoor = door<WorldBossAcheieveReward>("WorldBossAcheieveReward");

}  // namespace

}  // namespace world_boss
