#include "protocol/activity_schedule.h"
#include "protocol/festival.h"
#include "protocol/requests/activities.h"
#include "recharge/parts.h"
#include "state/data_utils.h"
#include "state/globel_value.h"
#include "ui/dialog/dialog_template.h"
#include "ui/flows/charge_days.h"
#include "ui/kit/hud_controls.h"

using namespace Protocol;

namespace recharge {
namespace {

using G = GlobelValue;

constexpr int kBoxClaimed = Packet_S2C_ActivityDailyRechargeRewardDraw::kId, kClosed = -1, kRowLength = 528;
constexpr int kCloseTag = 1, kRechargeTag = 2, kFirstBoxTag = 3;
constexpr Colour kLemon{251, 255, 160};

// The rewards of the chosen box.
class CCCumulativeChargeRewardView : public CCDialogViewUiExt {
 public:
  explicit CCCumulativeChargeRewardView(std::vector<RewardRow> rewards) : m_rewardList(std::move(rewards)) {}

  using CCDialogViewUiExt::OnInit;
  void OnInit(float& extent, bool&) override {
    for (const RewardRow& reward : m_rewardList) {
      Sprite* cell = picture(m_pContentNode, "c51.png", {135 + extent, -40});
      extent += 100;
      if (!reward) continue;
      fittedIcon(cell, reward.picture, 60);
      label(cell, reward.text(), {45, 20}, 14);
    }
  }

 private:
  std::vector<RewardRow> m_rewardList;
};

// A box of rewards for each day of recharging, and a grand reward with the last.
class CCCumulativeChargeDialog : public CCDialogUiExt<CCCumulativeChargeDialog> {
 public:
  CCCumulativeChargeDialog() { Packet_C2S_ActivityDailyRechargeInfo::of(0).send(); }

  void OnInit() override {
    AddCmdIdObserver(Packet_S2C_ActivityDailyRechargeInfo::kId, kBoxClaimed);
    Sprite* back = picture(this, "UI/a/a413.png", kScreenCentre);
    addOrnaments(back);
    addRules(back);
    addGrandReward(picture(back, "UI/a/a799.png", {225, 330}));
    addProgressBar(back);

    Menu* menu = addMenuTo(this, 50);
    button(menu, {.looks = "c52", .at = {755, 448}, .tag = kCloseTag}, getHandler());
    button(menu, {"c235", "continue.charge.text30", {650, 320}, kRechargeTag, 16, kLemon}, getHandler());
    const int step = kRowLength / std::max(days_.count() - 1, 1);
    for (int box = 0; box < days_.count(); ++box)
      menu->add(days_.createSingleBox(box, 16, getHandler()), {135 + box * step, 200}, 0, kFirstBoxTag + box);
  }

  void OnInitScrollView(std::vector<InitViewStu>& views) override {
    auto* strip = make<CCCumulativeChargeRewardView>(days_.boxes.empty() ? std::vector<RewardRow>()
                                                                         : days_.boxes[selected_].rewards);
    views.push_back({.pos = {110, 40}, .size = {580, 80}, .direction = ScrollView::kHorizontal, .pView = strip});
  }

  void OnClick(int tag) override {
    if (tag == kCloseTag) return Close();
    if (tag == kRechargeTag) {
      if (!HudControls::on(runningScene())) return;
      PayGoods::getInstance()->Charge();
      return Close();
    }
    const int box = tag - kFirstBoxTag;
    if (box >= ChargeDays::kMostBoxes) return;
    if (days_.beginClaim(box)) Packet_C2S_ActivityDailyRechargeDrawReward::of(days_.boxes[box].key).send();
    if (std::exchange(selected_, box) != box) Refresh();
  }

  bool OnCmdIdObserver(int id) override {
    if (id == kBoxClaimed) {
      G::g_activityContunityPay.value = G::g_activityDailyRechargeInfo.value =
          G::s_activityDailyRechargeRewardDraw.value;
      days_.finishClaim(true);
    }
    Refresh();
    return true;
  }

  void OnTick() override {
    const i64 left = G::s_activityContunityPayInfo.getLeftTime();
    if (G::g_activityContunityPay.value == kClosed || left == 0) return Close();
    if (m_timeLabel) m_timeLabel->setText(CCDataUitls::getTimeDayStr(left));
  }

 private:
  static void addOrnaments(Node* back) {
    const auto [width, height] = back->contentSize();
    const Piece ornaments[] = {
        picture("UI/a/a788.png", {width / 2, 325}),
        picture("UI/a/a727.png", {10, height - 50}),
        picture("UI/a/a727.png", {width - 10, height - 50}),
        picture("UI/a/a793_1.png", {-28, height - 178}),
        picture("UI/a/a793_2.png", {width + 28, height - 178}),
        picture("UI/a/a798.png", {95, 360}),
        picture("UI/a/a792.png", {425, 300}),
        picture("UI/a/a789.png", {width / 2, 135}),
        picture("UI/a/a790.png", {width / 2, 58}),
        label("continue.charge.text1", {width / 2, height - 20}, 20, kLemon),
    };
    addPieces(back, ornaments);
  }

  void addRules(Node* back) {
    addLabel(back, gameText("continue.charge.text2"), {650, 380}, kLemon, Align::Left, 20);
    m_timeLabel = addLabel(back, "00:00:00", {810, 380}, {9, 248, 0}, Align::Left, 20);
    addMultiLineLabel(back, gameText("continue.charge.text3", days_.money), 350, {300, 370}, kLemon, Align::Left, 15,
                      kTopLeft);
    addMultiLineLabel(back, gameText("continue.charge.text32"), 350, {330, 350}, kPureRed, Align::Left, 15, kTopLeft);
    addLabel(back, gameText("continue.charge.text4"), {650, 300}, {255, 154, 10}, Align::Left, 20);
    addLabel(back, gameText("continue.charge.text5", G::g_activityDailyRechargeInfo.rechargeGold), {785, 300},
             {255, 228, 0}, Align::Left, 20);
  }

  void addGrandReward(Node* frame) const {
    if (days_.superReward.size() != 1 || !days_.superReward[0]) return;
    const RewardRow& reward = days_.superReward[0];
    label(fittedIcon(frame, reward.picture, 85, frame->contentSize().centre() + Vec{0, 10}), reward.text(), {30, 10},
          20);
  }

  void addProgressBar(Node* back) const {
    Sprite* banner = picture(back, "UI/a/a791.png", {210, 240});
    Sprite* heading = picture(banner, "d1005.png", banner->contentSize().centre());
    picture(heading, days_.getNumImgByNum(), {105, heading->height() / 2});

    Sprite* bar = picture(back, "b27.png", {back->width() / 2, 180});
    const int days = days_.getPayDays(), last = days_.count() - 1;
    picture(bar, "b28.png", {3, bar->height() / 2}, {0.012f, 0.5f})
        ->setScaleX(days > last ? 1 : float(days) / std::max(last, 1));
  }

  ChargeDays days_{G::s_activityContunityPayInfo.content, G::g_activityContunityPay.value};
  int selected_ = 0;
  Weak<Label> m_timeLabel;
};

const Door kDoor = door<CCCumulativeChargeDialog>("CCCumulativeChargeDialog");

}  // namespace
}  // namespace recharge
